#pragma once

namespace fernhill {

struct GameHubs;

// Registers the purchase layer, the play-money store and the waiting window.
void InstallStore(GameHubs& hubs);

} // namespace fernhill
