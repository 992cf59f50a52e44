#pragma once

namespace fernhill {

struct GameHubs;

void InstallChallenge(GameHubs& hubs);
void AddChallengeDevRows(); // its rows in the developer panels

} // namespace fernhill
