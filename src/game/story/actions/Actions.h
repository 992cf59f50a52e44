#pragma once

// The story actions of the town. Scripts know them by name only, so each family has just its registration here.

namespace fernhill {

void RegisterFlowActions();     // start, end, skip, rewards, names
void RegisterBuildingActions(); // buildings and debris
void RegisterMendingActions();  // a ruin becomes a building before the player's eyes
void RegisterCameraActions();   // camera and change of map
void RegisterSceneActions();    // effects, scene items, sound
void RegisterStoryScreens();    // captions and banners

} // namespace fernhill
