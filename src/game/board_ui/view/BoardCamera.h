#pragma once

#include "engine/base/Math.h"

namespace fernhill {

// What the boards' cameras see of a landscape screen: the tray at the place that WideScreen gives it. An upright one
// shows the board's world as it is, and so do boards that fill the whole screen with a scene of their own.
void AimAtTray(engine::Vec2 trayMiddle);
void AimAtScene();

} // namespace fernhill
