#pragma once

namespace fernhill {

struct GameHubs;

// The happy hour: once a day, automatic orders carry an extra reward for a while.
void InstallOrderBonus(GameHubs& hubs);
void AddOrderBonusDevRows(); // its rows in the developer panels

} // namespace fernhill
