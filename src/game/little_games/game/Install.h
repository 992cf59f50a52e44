#pragma once

namespace fernhill {

struct GameHubs;

// The rotation and the little board's rules, without pictures and without any kind of game.
void InstallLittleGameRules(GameHubs& hubs);

} // namespace fernhill
