#pragma once

namespace fernhill {

struct GameHubs;

// Gives the main board its view, and registers the windows around it.
void InstallBoardUI(GameHubs& hubs);

} // namespace fernhill
