#pragma once

namespace fernhill {

struct GameHubs;

// The support adapter with its local help centre, the reward codes, and the windows that lead there.
void InstallSupport(GameHubs& hubs);

} // namespace fernhill
