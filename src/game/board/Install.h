#pragma once

namespace fernhill {

struct GameHubs;

// The rules of the main board with all their managers. They need no screen.
void InstallBoard(GameHubs& hubs);

} // namespace fernhill
