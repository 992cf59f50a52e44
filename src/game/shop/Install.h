#pragma once

namespace fernhill {

struct GameHubs;

// Registers the store, the adverts and all offers.
void InstallShop(GameHubs& hubs);
void AddShopDevRows(); // its rows in the developer panels

} // namespace fernhill
