#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/Land.h"
#include "art/town/Mountain.h"
#include "art/town/Scenery.h"

#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

// A disc that fills its picture but for a clear edge.
void DrawDisc(Canvas& canvas)
{
    const double radius = canvas.Width() / 2.;
    canvas.Oval(radius, radius, radius - 1, radius - 1).Fill(White);
}

void DrawPatch(Canvas& canvas)
{
    canvas.Cover(Glow(32, 32, 31, {White, White.Fade(0)}));
}

void DrawTuft(Canvas& canvas)
{
    DrawGrass(canvas, 26, 34, 2, White);
}

// High grass that bends to both sides, some of it in seed; darker towards its roots.
void DrawReeds(Canvas& canvas)
{
    constexpr double Middle = 51, Foot = 66;
    for (int i = 0; i < 11; ++i) {
        const double side = (i * 4 % 11 - 5) / 5., tall = 50 - 22 * side * side - i % 3 * 6;
        const double foot = Middle + side * 15, tip = Middle + side * 40;
        canvas.Move(foot - 2.6, Foot).Curve(foot - 2, Foot - tall * .5, foot + side * 8, Foot - tall, tip, Foot - tall);
        canvas.Curve(foot + side * 10 + 3, Foot - tall * .8, foot + 3, Foot - tall * .4, foot + 2.6, Foot).Close();
        canvas.Fill(Down(Foot - tall, Foot, {White, Mix(White, Ink, i % 2 ? .12 : .24)}));
        if (i % 4 == 2)
            canvas.Oval(tip - side * 3, Foot - tall - 1, 2.6, 6.5, side * 1.1).Fill(White);
    }
}

void DrawBlossoms(Canvas& canvas)
{
    for (int i = 0; i < 3; ++i)
        DrawFlower(canvas, 20 + i * 26, 20 + i % 2 * 18, 8.8, White);
}

void DrawRipple(Canvas& canvas)
{
    canvas.Move(6, 22).Curve(26, 4, 58, 4, 82, 22).Stroke(White, 10);
}

// A handful of smooth stones, lit from the upper left.
void DrawPebbles(Canvas& canvas)
{
    constexpr Colour Stones[] = {Rgb(0xC9C2B8), Rgb(0x9FB1B8), Rgb(0xE4D9C8),
                                 Rgb(0xCDA58B), Rgb(0x8497A3), Rgb(0xF3ECE0)};
    Dice dice(17);
    for (int i = 0; i < 15; ++i) {
        const double x = 12 + i * 7.6 + dice.Between(-4, 4), y = 32 + dice.Between(-22, 22), size = dice.Between(4, 9);
        canvas.Oval(x + 1.5, y + size * .42, size, size * .5).Fill(Rgb(0x8A6B48).Fade(.4));
        canvas.Oval(x, y, size, size * .62, dice.Between(-.4, .4)).Fill(Stones[i % 6]);
        canvas.Oval(x - size * .28, y - size * .2, size * .42, size * .18).Fill(White.Fade(.5));
    }
}

void DrawShells(Canvas& canvas)
{
    for (const auto& [x, y, size, colour] :
         {std::tuple(22., 40., 1., Rgb(0xF7B9A6)), {84., 24., .8, Rgb(0xFFE9D2)}, {66., 52., .6, Rgb(0xC9B4DA)}}) {
        Inside shell(canvas, x, y, size, size - .9);
        canvas.Oval(2, 4, 14, 6).Fill(Rgb(0x8A6B48).Fade(.3));
        canvas.Move(0, 8).Curve(-22, 0, -14, -16, 0, -16).Curve(14, -16, 22, 0, 0, 8).Fill(colour);
        for (const double rib : {-9., -3., 3., 9.})
            canvas.Move(0, 7).Line(rib, -13).Stroke(Mix(colour, Bark, .3), 1.8);
    }
    Inside star(canvas, 46, 20, 1, .3); // a starfish
    canvas.Star(1, 3, 15, 5, .42).Fill(Rgb(0x8A6B48).Fade(.3));
    canvas.Star(0, 0, 14, 5, .42).FillAndStroke(Rgb(0xF08A5C), Rgb(0xF08A5C), 4);
    for (int i = 0; i < 5; ++i)
        canvas.Oval(6 * std::sin(i * 2 * Pi / 5), -6 * std::cos(i * 2 * Pi / 5), 1.6, 1.6).Fill(Rgb(0xFFD3B0));
}

constexpr double LandScale = .8; // seen from afar, soft things need no more pixels

template <void (*Draw)(Canvas&)>
constexpr Drawing Land(std::string_view name, double size = 1)
{
    return {name, size * LandWidth * LandScale, size * LandHeight * LandScale, {}, [](Canvas& canvas) {
                canvas.Scale(LandScale, LandScale);
                Draw(canvas);
            }};
}

// Drawn in units of its own, larger or smaller.
template <void (*Draw)(Canvas&), int Width, int Height, int Percent>
constexpr Drawing Scaled(std::string_view name)
{
    return {name, Width * Percent / 100., Height * Percent / 100., {}, [](Canvas& canvas) {
                canvas.Scale(Percent / 100., Percent / 100.);
                Draw(canvas);
            }};
}

const Drawing GroundDrawings[] = {
    {"small disc", 80, 80, {}, DrawDisc},
    {"disc", 200, 200, {}, DrawDisc},
    {"large disc", 512, 512, {}, DrawDisc},
    {"patch", 64, 64, {}, DrawPatch},
    {"tuft", 52, 40, {}, DrawTuft},
    {"blossoms", 92, 58, {}, DrawBlossoms},
    {"pebbles", 128, 64, {}, DrawPebbles},
    {"shells", 106, 64, {}, DrawShells},
    {"ripple", 88, 28, {}, DrawRipple},
    {"reeds", 102, 70, {}, DrawReeds},
    Land<DrawWheat>("wheat"),
    Land<DrawLavender>("lavender"),
    Land<DrawCabbages>("cabbages"),
    Land<DrawRape>("rape"),
    Land<DrawPloughed>("earth"),
    Land<DrawPoppies>("poppies"),
    Land<DrawPond>("pond"),
    Land<DrawKnoll>("knoll"),
    Land<DrawLake>("lake", 2),
    Land<DrawFrozenPond>("frozen pond"),
    Scaled<DrawSnowPatch, 200, 110, 80>("snow"),
    Scaled<DrawCliff<1>, int(CliffWidth), int(CliffHeight), 125>("cliff 1"),
    Scaled<DrawCliff<2>, int(CliffWidth), int(CliffHeight), 125>("cliff 2"),
    Scaled<DrawCliff<3>, int(CliffWidth), int(CliffHeight), 125>("cliff 3"),
    Scaled<DrawValley, int(ValleyWidth), int(ValleyHeight), 70>("valley"),
    Scaled<DrawPrecipice<1>, int(PrecipiceWidth), int(PrecipiceHeight), 100>("precipice 1"),
    Scaled<DrawPrecipice<2>, int(PrecipiceWidth), int(PrecipiceHeight), 100>("precipice 2"),
    Scaled<DrawRocks<1>, 150, 100, 125>("rocks 1"),
    Scaled<DrawRocks<2>, 150, 100, 125>("rocks 2"),
    Scaled<DrawPeak<1>, int(PeakWidth), int(PeakHeight), 80>("peak 1"),
    Scaled<DrawPeak<2>, int(PeakWidth), int(PeakHeight), 80>("peak 2"),
    Scaled<DrawPeak<3>, int(PeakWidth), int(PeakHeight), 80>("peak 3"),
};

} // namespace

// The pictures from which a map's ground is put together: white ones, which it tints, fields and ponds.
Pictures Ground(const Row& row)
{
    return PickDrawing(row, GroundDrawings);
}

// One step of the ring that fills during a long press.
Pictures PressRing(const Row& row)
{
    const int steps = static_cast<int>(row.Number("steps", 6));
    Pictures pictures;
    for (int step = 1; step <= steps; ++step)
        pictures.push_back(
            StandingPicture(row.Name() + "_" + std::to_string(step), {-80, -80, 160, 160}, 1.25, [=](Canvas& canvas) {
                canvas.Oval(0, 0, 64, 64).StrokeTwice(Night.Fade(.3), 28, White, 22);
                canvas.Arc(0, 0, 64, -Pi / 2, -Pi / 2 + 2 * Pi * step / steps).Stroke(Honey.main, 14);
            }));
    return pictures;
}

// A picture for each letter that a sign on the map can show, named by the row and the letter.
Pictures Letters(const Row& row)
{
    Pictures pictures;
    for (const std::string& letter : row.Texts("letters"))
        pictures.push_back(
            StandingPicture(row.Name() + "_" + letter, {-12, -14, 24, 28}, MapScale,
                            [=](Canvas& canvas) { Write(canvas, letter, 0, 0, 19, Paper, Align::Middle); }));
    return pictures;
}

} // namespace fernhill::art
