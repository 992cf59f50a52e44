#pragma once

#include "art/Canvas.h"

namespace fernhill::art {

// What things by the sea are made of.
inline constexpr Colour ShipIron = Rgb(0x5A6675), ShipBrass = Rgb(0xF2B33C), Rope = Rgb(0xE2C28C),
                        RopeShade = Rgb(0xA97F4C);
inline constexpr Colour QuayPaint = Rgb(0x3FA9B8); // on lamps, railings and boats
inline constexpr Tone CastleSand{Rgb(0xFBE6B4), Rgb(0xEFCB88), Rgb(0xC99A58)};

// A white ring with red bands.
void DrawLifebuoy(Canvas& canvas, double x, double y, double radius, double thickness);

// The dark inside of the engine shed, from the middle of its threshold.
void DrawEngineBay(Canvas& canvas);

} // namespace fernhill::art
