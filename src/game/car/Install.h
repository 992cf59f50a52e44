#pragma once

namespace fernhill {

struct GameHubs;

void InstallCar(GameHubs& hubs);
void AddCarDevRows(); // its rows in the developer panels

} // namespace fernhill
