#pragma once

namespace fernhill {

struct GameHubs;

// Registers the store, the adverts and all offers.
void InstallShop(GameHubs& hubs);

} // namespace fernhill
