#pragma once

namespace fernhill {

struct GameHubs;

// Registers the starter, novice, energy and weekly gifts.
void InstallGifts(GameHubs& hubs);

} // namespace fernhill
