#pragma once

#include "engine/base/Task.h"

namespace fernhill {

class GameApp;

// Makes this room's components known to layouts. Called once at start.
void InstallUi();

// Named animations, effects and flights work from then on. Their tables and the scene have to be there.
engine::Task<> StartAnimations(GameApp& app);

} // namespace fernhill
