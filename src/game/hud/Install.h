#pragma once

namespace fernhill {

struct GameHubs;

// The common windows take their places.
void InstallHud(GameHubs& hubs);

} // namespace fernhill
