#pragma once

namespace fernhill {

struct GameHubs;

// The Apple Ladder: an endless row of packs, of which every third is for sale.
void InstallLadder(GameHubs& hubs);

} // namespace fernhill
