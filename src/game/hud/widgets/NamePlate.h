#pragma once

#include "framework/Engine.h"
#include "game/core/text/TimeLeft.h"

namespace fernhill {

// Writes the second line of an entry's `name plate`.
void ShowTimeLeft(Label& line, const TimeLeft& left);

} // namespace fernhill
