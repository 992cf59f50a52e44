#pragma once

namespace fernhill {

struct GameHubs;

void InstallCar(GameHubs& hubs);

} // namespace fernhill
