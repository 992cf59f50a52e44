#pragma once

namespace fernhill {

struct GameHubs;

// Tile match and the pets take their places.
void InstallTileMatch(GameHubs& hubs);

} // namespace fernhill
