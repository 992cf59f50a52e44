#pragma once

namespace fernhill {

struct GameHubs;

// The ranking races take their places.
void InstallRanking(GameHubs& hubs);
void AddRankingDevRows(); // their rows in the developer panels

} // namespace fernhill
