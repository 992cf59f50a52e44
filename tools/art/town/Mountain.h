#pragma once

#include "art/Canvas.h"

namespace fernhill::art {

inline constexpr Tone Larch{Rgb(0xE2AC74), Rgb(0xBE8150), Rgb(0x855434)}; // the wood of its houses and fences
inline constexpr Tone Brass{Rgb(0xFFE68A), Honey.main, Honey.dark};

// ---- Of a map's ground, with the upper left corner at 0, 0
void DrawSnowPatch(Canvas& canvas); // white, 200 x 110
inline constexpr double CliffWidth = 340, CliffHeight = 168;
template <int Kind>
void DrawCliff(Canvas& canvas); // a rock face; several side by side make a long one
template <int Kind>
void DrawRocks(Canvas& canvas); // 150 x 100
inline constexpr double PrecipiceWidth = 420, PrecipiceHeight = 300;
template <int Kind>
void DrawPrecipice(Canvas& canvas); // what hangs below the edge of the land
inline constexpr double ValleyWidth = 1580, ValleyHeight = 960;
void DrawValley(Canvas& canvas); // far below; its right end joins its left one
inline constexpr double PeakWidth = 900, PeakHeight = 560;
template <int Kind>
void DrawPeak(Canvas& canvas);
void DrawFrozenPond(Canvas& canvas); // fills LandWidth x LandHeight

// ---- Trees, with their foot at 0, 0
void DrawLarch(Canvas& canvas, const Tone& needles);
void DrawSnowyFir(Canvas& canvas, const Tone& needles);

// ---- Gardens, measured as in Garden.h
void DrawDryWall(Canvas& canvas, double x, double foot, double width, double height = 26);
void DrawSideWall(Canvas& canvas, double x, double back, double foot, double width);
void DrawRailFence(Canvas& canvas, double x, double foot, double width, bool broken = false);
void DrawSlabs(Canvas& canvas, const Box& box, double radius);

// ---- Beside ruins, with their foot at 0, 0
void DrawBuriedWall(Canvas& canvas);
void DrawBuriedRails(Canvas& canvas);
void DrawBuriedBed(Canvas& canvas);
void DrawBuriedBush(Canvas& canvas);
void DrawBareLarch(Canvas& canvas);

// ---- Small things that stand about there
void DrawGoat(Canvas& canvas, Colour coat = Rgb(0xFFFDF8)); // 146 high
void DrawMeadowGoat(Canvas& canvas);
void DrawKid(Canvas& canvas);
void DrawHayHut(Canvas& canvas);
void DrawSkis(Canvas& canvas);
void DrawSnowman(Canvas& canvas);
void DrawLanternPost(Canvas& canvas);

// ---- What lies in the way there
void DrawSnowHeap(Canvas& canvas);
void DrawIce(Canvas& canvas);
void DrawBrokenLadder(Canvas& canvas);
void DrawSmallTrain(Canvas& canvas);
template <bool AreTurned>
void DrawSmallTrainWheels(Canvas& canvas); // turned by half a spoke, to lie over the others while it moves
void DrawLoadedSledge(Canvas& canvas);

} // namespace fernhill::art
