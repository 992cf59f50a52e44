#pragma once

#include "engine/base/tasks/Task.h"

namespace fernhill {

class GameApp;

// Registers this room's components for layouts. Called once at the start.
void InstallUi();

// Starts named animations, effects and flights. Needs their tables and the main scene.
engine::Task<> StartAnimations(GameApp& app);

} // namespace fernhill
