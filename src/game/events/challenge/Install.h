#pragma once

namespace fernhill {

struct GameHubs;

void InstallChallenge(GameHubs& hubs);

} // namespace fernhill
