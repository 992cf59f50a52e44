#pragma once

namespace fernhill {

struct GameHubs;

// The town takes the place of the map scene, and its managers, components and windows are registered.
void InstallCity(GameHubs& hubs);

} // namespace fernhill
