#pragma once

// The story actions of the map's characters, by family. Scripts know them by name only.

namespace fernhill {

void RegisterWalkActions();      // walks, stopping and waiting
void RegisterPlaceActions();     // position, facing, visibility, depth, idle scripts, cars
void RegisterAnimationActions(); // animations, things held, effects

} // namespace fernhill
