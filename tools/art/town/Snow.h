#pragma once

#include "art/Canvas.h"

#include <functional>

namespace fernhill::art {

inline constexpr Colour Snow = Rgb(0xFBFDFF), SnowShade = Rgb(0xC6DCEC), DeepSnowShade = Rgb(0x9FBFD8);
inline constexpr Colour SlateShade = Rgb(0x34466E); // below what stands on snow or stone
inline constexpr Tone Rock{Rgb(0xD3D4E0), Rgb(0xAAACBF), Rgb(0x77748F)};

// Draws, and lays snow on whatever looks up at the sky, so many units thick. Its place and size don't matter.
// However thin a part is, its lowest `bare` units stay in view.
void DrawSnowed(Canvas& canvas, const std::function<void(Canvas&)>& draw, double thickness = 8, double bare = 0);

void DrawIcicles(Canvas& canvas, double x, double y, double width, double longest);
void DrawDrift(Canvas& canvas, double x, double foot, double width, double height); // heaped up against something
void DrawBoulder(Canvas& canvas, double x, double foot, double width, double height, unsigned seed, bool snowed = true);

} // namespace fernhill::art
