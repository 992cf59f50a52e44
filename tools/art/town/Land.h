#pragma once

#include "art/Canvas.h"

namespace fernhill::art {

// Fields and a pond, each in the middle of a box of this size, with a verge of grass that fades into the meadow.
inline constexpr double LandWidth = 480, LandHeight = 270;

void DrawWheat(Canvas& canvas);
void DrawLavender(Canvas& canvas);
void DrawCabbages(Canvas& canvas);
void DrawRape(Canvas& canvas);
void DrawPloughed(Canvas& canvas); // with its first seedlings
void DrawPoppies(Canvas& canvas);
void DrawPond(Canvas& canvas);
void DrawKnoll(Canvas& canvas);
void DrawLake(Canvas& canvas); // in a box twice as wide and high

} // namespace fernhill::art
