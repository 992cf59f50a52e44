#pragma once

namespace fernhill {

struct GameHubs;

// Tile match and the pets take their places.
void InstallTileMatch(GameHubs& hubs);
void AddTileMatchDevRows(); // its rows in the developer panels

} // namespace fernhill
