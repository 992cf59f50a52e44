#pragma once

namespace fernhill {

struct GameHubs;

// The common windows take their places.
void InstallHud(GameHubs& hubs);
void AddHudDevRows(); // its rows in the developer panels

} // namespace fernhill
