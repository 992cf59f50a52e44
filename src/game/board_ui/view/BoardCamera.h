#pragma once

#include "engine/base/values/Math.h"

namespace fernhill {

// What the boards' cameras see of a landscape screen: the tray at the place that WideScreen gives it, as large as fits
// there. An upright one shows the board's world as it is. All is in the board's units.
inline constexpr engine::Vec2 MainTray{1008, 1278};
void AimAtTray(engine::Vec2 middle, engine::Vec2 size = MainTray);

// The width of the column that belongs to the tray, beside the bench; 0 on an upright screen.
float TrayColumn();

} // namespace fernhill
