#pragma once

#include "art/Canvas.h"

namespace fernhill::art {

// A line mark with round ends: tick, cross, plus, minus, left, right, up, down, info or play.
void DrawMark(Canvas& canvas, std::string_view mark, double x, double y, double size, Colour colour,
              double thickness = .42);

// A bow of ribbon, 64 wide at scale 1, with its knot at x, y.
void DrawTiedBow(Canvas& canvas, double x, double y, double scale, Colour ribbon, Colour shade);

} // namespace fernhill::art
