#pragma once

namespace fernhill {

struct GameHubs;

// The mission and naming windows, and the answers that lower rooms get about missions.
void InstallMissions(GameHubs& hubs);

} // namespace fernhill
