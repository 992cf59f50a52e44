#pragma once

#include "art/Canvas.h"

namespace fernhill::art {

inline constexpr Colour PetEye = Rgb(0x3A211C), PetTongue = Rgb(0xF08A85), PetCheek = Rgb(0xEE6A5A);

// The left and the right half of what is drawn for the right one.
template <class DrawHalf>
void BothSides(Canvas& canvas, const DrawHalf& draw)
{
    for (const int side : {-1, 1}) {
        Inside half(canvas);
        canvas.Scale(side, 1);
        draw();
    }
}

void DrawCheeks(Canvas& canvas, double x, double y, double radius);

// Three on each side, the middle one at `y`.
void DrawWhiskers(Canvas& canvas, double x, double y, double length, Colour colour);

} // namespace fernhill::art
