#pragma once

namespace fernhill {

struct GameHubs;

// Registers the pets' manager, their windows and their card in the order row.
void InstallPets(GameHubs& hubs);

} // namespace fernhill
