#pragma once

#include "art/Canvas.h"

namespace fernhill::art {

inline constexpr Colour PetEye = Rgb(0x3A211C), PetTongue = Rgb(0xF08A85);

void DrawCheeks(Canvas& canvas, double x, double y, double radius);

// Three on each side, the middle one at `y`.
void DrawWhiskers(Canvas& canvas, double x, double y, double length, Colour colour);

} // namespace fernhill::art
