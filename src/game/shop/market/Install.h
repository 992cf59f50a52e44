#pragma once

namespace fernhill {

struct GameHubs;

// Registers the shop window, the flash sale and the daily gifts.
void InstallMarket(GameHubs& hubs);

} // namespace fernhill
