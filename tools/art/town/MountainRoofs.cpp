/*
 * Draws the mountain roofs and offers them as a table, in which each shape's drawing function
 * stands beside its measures. The functions share one frame: x is 0 at the middle of the house, y
 * is 0 at the top of the wall, and a roof climbs to about `-rise`. Chalet and hood fill a gable
 * with boards first and stroke the roof's edge over it afterwards. Chalet and foundry also have a
 * part of their own in `.behind`, which takes the same arguments as `.draw`.
 */
#include "art/town/HouseParts.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace fernhill::art {
namespace {

constexpr Colour Larch = Rgb(0xB97B4A), OldLarch = Rgb(0x8A5A3C);

// Upright boards, with the grain of the wood.
void DrawBoardsIn(Canvas& canvas, const std::function<void()>& outline, double half, double top, double bottom,
                  Colour wood)
{
    // The outline is needed twice, once to fill and once to clip the grain, so `outline` must only
    // trace a path and give the same one each time. `half` has to reach at least as far as that
    // path, or the outer boards get no grooves.
    outline();
    canvas.Fill(Down(top, bottom, {Mix(wood, White, .16), wood}));
    const Inside boards(canvas, outline);
    for (double x = -half; x < half; x += 15)
        canvas.Move(x, bottom).Line(x, top).Stroke(Mix(wood, Bark, .55), 2.2);
}

// Three strokes give a roof's front edge its thickness.
template <class Outline>
void DrawEdge(Canvas& canvas, Colour roof, double width, const Outline& outline)
{
    // Painted from the bottom up: a dark stroke 6 lower, the roof's colour, then a thin light one
    // raised by .3 of the width. For width 19 they are about 20.1, 19 and 4.9 wide. The path is
    // traced anew each time, since each pass moves the origin.
    for (const auto& [colour, share, lower] :
         {std::tuple{Mix(roof, Bark, .42), 1.06, 6.}, {roof, 1., 0.}, {Mix(roof, White, .38), .26, -.3 * width}}) {
        Inside here(canvas, 0, lower);
        outline();
        canvas.Stroke(colour, width * share);
    }
}

// A rail of boards, with geraniums on it.
void DrawBalcony(Canvas& canvas, const HousePlan& plan, double half, double floor)
{
    canvas.Rect({-half, floor, 2 * half, 9}, 3).Fill(OldLarch);
    canvas.Rect({-half + 4, floor + 9, 2 * half - 8, 8}).Fill(Night.Fade(.2));
    // For half 86 this gives 13 boards, set 168 / 13 = 12.9 apart; each is 11 wide, so a gap of
    // nearly 2 remains.
    const int boards = int(2 * half / 13);
    for (int i = 0; i < boards; ++i) {
        if (plan.isRuin && i % 5 == 2)
            continue;
        const double x = -half + 2 + i * (2 * half - 4) / boards;
        canvas.Rect({x, floor - 27, 11, 28}, 2).Fill(Down(floor - 27, floor, {Rgb(0xD9A06A), Larch}));
        canvas.Oval(x + 4, floor - 15, 2, 2.4).Oval(x + 7, floor - 15, 2, 2.4).Fill(OldLarch);
        canvas.Lines({{x + 2.2, floor - 14}, {x + 5.5, floor - 9}, {x + 8.8, floor - 14}}).Fill(OldLarch);
    }
    canvas.Rect({-half - 3, floor - 31, 2 * half + 6, 7}, 3).Fill(OldLarch);
    if (plan.isRuin)
        return;
    constexpr Colour Blossoms[] = {Rgb(0xE4525F), Rgb(0xF58A8F), Rgb(0xE4525F), White};
    // The cast comes before the division, so `/ 9` is a whole-number one: x + half = 6, 15, 24
    // gives 0, 1, 2, and the greens alternate.
    for (double x = -half + 6; x < half - 4; x += 9)
        canvas.Oval(x, floor - 30, 7, 5.5).Fill(int(x + half) / 9 % 2 ? Rgb(0x5BA845) : Rgb(0x4B9440));
    int i = 0;
    // Same steps as the leaves, but in a second pass, so that no leaf covers a neighbour's
    // blossom.
    for (double x = -half + 6; x < half - 4; x += 9, ++i)
        canvas.Oval(x, floor - 33 - i % 2 * 3, 4.8, 4.8).Fill(Blossoms[i % 4]);
}

double Overhang(const HousePlan& plan)
{
    // Width 200 gives 22.4; from about 286 on, the cap of 32 holds. Brackets and chalet both ask
    // here, so they agree on where the eaves end.
    return std::min(32., plan.width * .112);
}

// Below the eaves
void DrawBrackets(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double half = plan.width / 2, out = Overhang(plan);
    for (const double side : Sides)
        canvas.Move(side * (half - 2), 22).Line(side * (half + out - 10), rise * out / half - 4).Stroke(OldLarch, 7);
}

// A wide, low gable of larch boards over a balcony. Its eaves keep the snow off the walls.
void DrawChalet(Canvas& canvas, const HousePlan& plan, double rise)
{
    // `fall` carries the slope of the gable on past the wall. For width 200 and rise 104 the
    // overhang is 22.4, so the eaves end 104 * 22.4 / 100 = 23.3 below the top of the wall.
    const double w = plan.width, half = w / 2, out = Overhang(plan), reach = half + out, fall = rise * out / half;
    const auto wall = [&] {
        canvas.Lines({{-half - 3, 10}, {-half - 3, -2}, {0, -rise}, {half + 3, -2}, {half + 3, 10}}).Close();
    };
    DrawBoardsIn(canvas, wall, half + 6, -rise, 10, Mix(Larch, plan.roof, .12));
    canvas.Rect({-half, 10, w, 10}).Fill(Night.Fade(.16));
    for (const double side : Sides)
        if (w > 240)
            DrawRoofWindow(canvas, plan, side * w * .21, -rise * .42, 25, 30);
    DrawRoofWindow(canvas, plan, 0, -rise * .58, 32, 44);
    DrawBalcony(canvas, plan, half * .86, 2);
    DrawEdge(canvas, plan.roof, 19, [&] { canvas.Lines({{-reach, fall}, {0, -rise - 4}, {reach, fall}}); });
    canvas.Oval(0, -rise - 2, 8, 8).Fill(Mix(plan.roof, White, .5));
}

// A round roof that comes down to the ground like a hood.
void DrawHood(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double half = plan.width / 2, foot = plan.height - 8;
    // A larger `in` gives a narrower and lower bow. The path stays open and the canvas is
    // returned, so the boards can close it while the edge is stroked as it is. With rise 98 the
    // edge's crown lies at -85, and half its stroke of 27 brings it back up to about -98.
    const auto bow = [&](double in) -> Canvas& {
        const double side = half + 20 - in, high = -rise * 1.28 + in * 1.15;
        canvas.Move(-side, foot).Curve(-side - 6 + in * .3, high * .46, -side * .62, -rise + in, 0, -rise + in);
        return canvas.Curve(side * .62, -rise + in, side + 6 - in * .3, high * .46, side, foot);
    };
    {
        // Only what lies above the wall: its windows are there already
        const Inside gable(canvas, [&] { canvas.Rect({-2 * half, -2 * rise, 4 * half, 2 * rise + 4}); });
        DrawBoardsIn(canvas, [&] { bow(16).Close(); }, half + 8, -rise, 6, Mix(Larch, plan.roof, .1));
    }
    DrawRoofWindow(canvas, plan, 0, -rise * .56, 34, 38);
    canvas.Rect({-half * .8, -5, half * 1.6, 8}, 3).Fill(OldLarch);
    DrawEdge(canvas, plan.roof, 27, [&] { bow(13); });
    for (const double side : Sides) { // shingles along the edge
        for (int i = 1; i < 7; ++i) {
            // `t` runs from 1/8 to 6/8 of the way up, so the crown stays free of shingles. The
            // cube hardly moves x near the ground and draws it in by about 5 at the top.
            const double t = i / 8., x = side * (half + 7 - 12 * t * t * t), y = foot - t * (foot + rise * .3);
            canvas.Move(x - 9, y).Line(x + 9, y + 3).Stroke(Mix(plan.roof, Bark, .4).Fade(.55), 2.6);
        }
    }
}

constexpr double FoundryGable = .36; // of the height with the chimney's smoke

// A furnace with a tall chimney, behind a gable.
void DrawFurnace(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double x = plan.width * .35, top = -rise * .7, foot = 10;
    canvas.Lines({{x - 31, foot}, {x - 21, top}, {x + 21, top}, {x + 31, foot}}).Close();
    canvas.Fill(Down(top, foot, {Rgb(0xD98E6B), Rgb(0xB66A4C)}));
    // In each row exactly one of the three bricks is left out, and the gap shifts by one place
    // from row to row.
    for (int row = 0; row < int((foot - top) / 13); ++row)
        for (int i = 0; i < 3; ++i)
            if ((row + i) % 3)
                canvas.Rect({x - 21 + i * 15. + row % 2 * 5, top + 5 + row * 13., 11, 6}, 2)
                    .Fill(Rgb(0xF0C3A4).Fade(.55));
    canvas.Rect({x - 29, top - 8, 58, 17}, 5).Fill(Rgb(0xF2E2C6));
    canvas.Rect({x - 26, top + 28, 52, 7}, 3).Fill(Rgb(0x7B5A50));
    if (plan.isRuin)
        return;
    for (const auto& [dx, dy, radius] : {std::tuple{6., -22., 12.}, {19., -42., 17.}, {36., -66., 21.}})
        canvas.Oval(x + dx, top + dy, radius, radius * .9).Fill(White.Fade(.68));
}

void DrawFoundry(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double half = plan.width / 2;
    DrawGable(canvas, plan, plan.width + 2, rise * FoundryGable);
    // The glow of the furnace behind a fan of panes
    const double y = -rise * FoundryGable * .2;
    canvas.Arc(0, y, half * .36, Pi, 0)
        .Close()
        .FillAndStroke(plan.isRuin ? Paint(Gloom) : Down(y - half * .36, y, {Rgb(0xFFE27A), Rgb(0xF58A3C)}), White, 6);
    // Four bars, 36 degrees apart, divide the half circle into five panes. They form one path,
    // stroked once after the loop.
    for (int i = 1; i < 5; ++i)
        canvas.Move(0, y).Line(-half * .36 * std::cos(i * Pi / 5), y - half * .36 * std::sin(i * Pi / 5));
    canvas.Stroke(White, 3.5);
}

// Like an onion on a low tower.
void DrawOnion(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, drum = rise * .44;
    DrawRoofSlope(canvas, w, 0, rise * .34, plan.roof, 34, 18);
    // From here on x is 0 at the middle of the tower, a fifth of the width left of the house's
    // middle. The collar comes last and covers the seam between drum and onion.
    Inside tower(canvas, -w * .2);
    canvas.Rect({-34, -drum - 12, 68, drum - rise * .2}, 4)
        .Fill(Down(-drum, -rise * .2, {Mix(plan.wall, White, .4), plan.wall}));
    DrawRoofWindow(canvas, plan, 0, -drum - 2, 24, 28);
    const double low = -drum - 10, high = -rise;
    canvas.Move(-30, low)
        .Curve(-66, low - 12, -58, low - 44, -24, low - 54)
        .Curve(-8, low - 60, -5, high + 14, 0, high);
    canvas.Curve(5, high + 14, 8, low - 60, 24, low - 54).Curve(58, low - 44, 66, low - 12, 30, low).Close();
    canvas.Fill(Down(high, low, {Mix(plan.roof, White, .42), plan.roof, Mix(plan.roof, Bark, .25)}));
    canvas.Move(-34, low - 12).Curve(-40, low - 30, -28, low - 40, -18, low - 46).Stroke(White.Fade(.5), 5);
    canvas.Rect({-38, low - 4, 76, 9}, 4).Fill(Mix(plan.roof, Bark, .4));
}

// Designated initialisers must keep the order of the struct's members; those left out take its
// defaults. The foundry's rise of 296 includes the chimney, and `DrawFoundry` takes .36 of it,
// about 107, for the gable.
constexpr RoofShape Shapes[] = {
    {.name = "chalet",
     .rise = 104,
     .draw = DrawChalet,
     .thing = {0, 1.08},
     .hole = {.2, .3},
     .chimney = .82,
     .behind = DrawBrackets},
    {.name = "hood", .rise = 98, .draw = DrawHood, .thing = {0, 1.02}, .hole = {.2, .6}, .chimney = .9},
    {.name = "foundry",
     .rise = 296,
     .draw = DrawFoundry,
     .thing = {-.07, .37},
     .hole = {.25, .1},
     .behind = DrawFurnace},
    {.name = "onion",
     .rise = 176,
     .draw = DrawOnion,
     .thing = {.22, .32},
     .thingSize = .84,
     .hole = {.28, .14},
     .chimney = .5},
};

} // namespace

std::span<const RoofShape> MountainRoofs()
{
    // The span only points at the static table, which lives as long as the program, so a caller
    // may keep it.
    return Shapes;
}

} // namespace fernhill::art
