#pragma once

namespace fernhill {

struct GameHubs;

void InstallPass(GameHubs& hubs);

} // namespace fernhill
