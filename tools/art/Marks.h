#pragma once

#include "art/Canvas.h"

namespace fernhill::art {

// A line mark with round ends: tick, cross, plus, minus, left, right, up, down, info or play.
void DrawMark(Canvas& canvas, std::string_view mark, double x, double y, double size, Colour colour,
              double thickness = .42);

} // namespace fernhill::art
