#pragma once

namespace fernhill {

struct GameHubs;

// The hot-air balloon, which offers items that an order lacks.
void InstallBalloon(GameHubs& hubs);

} // namespace fernhill
