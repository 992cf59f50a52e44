/*
 * Paints seaside roofs and the ornaments that crown them, and hands both out as fixed tables. A
 * roof function works around x = 0 with the eaves near y = 0 and takes its heights as shares of
 * -rise, so up is negative and whatever hangs below the eaves is positive. Ornaments likewise grow
 * upwards from a foot near y = 0. Drawings are painted back to front, and the plan supplies width,
 * colours and the ruin flag, which darkens openings or leaves out signs of life. Callers reach the
 * drawings through the table rows, which tie a name to its function and measures.
 */
#include "art/town/HouseParts.h"
#include "art/town/Seaside.h"

#include <cmath>
#include <optional>
#include <tuple>

namespace fernhill::art {
namespace {

// ---- Roofs

// Rows of shining scales on a bellied roof.
void DrawScales(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    // One lambda, because the same outline is first filled and then bounds the scales; the two
    // must agree.
    const auto belly = [&]() -> Canvas& {
        canvas.Move(-w / 2 - 20, 8).Curve(-w / 2 + 2, -rise * .3, -w * .44, -rise * .86, -w * .26, -rise);
        canvas.Line(w * .26, -rise);
        return canvas.Curve(w * .44, -rise * .86, w / 2 - 2, -rise * .3, w / 2 + 20, 8).Close();
    };
    DrawEavesShade(canvas, w);
    belly().Fill(Down(-rise, 8, {Mix(plan.roof, White, .4), plan.roof, Mix(plan.roof, Bark, .15)}));
    {
        const Inside scales(canvas, belly);
        constexpr double Scale = 30;
        // A rise of 98 makes rows 6, so seven are drawn, the topmost at y = -100. The spare
        // columns carry the scales past both eaves, where the outline cuts them.
        const int rows = int(rise / 17) + 1, across = int(w / Scale) + 4;
        // From the ridge down, so that each row laps over the one above it.
        for (int row = rows; row >= 0; --row) {
            for (int i = 0; i < across; ++i) {
                const double x = -w / 2 - 30 + (i + .5 * (row % 2)) * Scale, y = -row * 17 + 2.;
                // Scales pale towards the ridge, from .12 of white in row 0 to .46 in the top row.
                // Every seventh scale in a row gets .3 more, and the factors 5 and 3 move it
                // about: it is i = 0 in row 0, 5 in row 1 and 3 in row 2.
                const double shine = .12 + .34 * row / rows + ((i * 5 + row * 3) % 7 == 0 ? .3 : 0);
                canvas.Oval(x, y, Scale * .52, Scale * .5)
                    .FillAndStroke(Mix(plan.roof, White, shine), Mix(plan.roof, Bark, .35).Fade(.6), 2.2);
            }
        }
    }
    // The ridge and eaves are stroked outside the block above, so they cover the cut edges at
    // their full thickness.
    canvas.Move(-w * .27, -rise).Line(w * .27, -rise).Stroke(Mix(plan.roof, White, .5), 9);
    canvas.Move(-w / 2 - 20, 7).Line(w / 2 + 20, 7).Stroke(Mix(plan.roof, Bark, .35), 8);
}

// A warehouse's gable: a beam sticks out below its tip, and a hook hangs from it before the hatch.
void DrawHoist(Canvas& canvas, const HousePlan& plan, double rise)
{
    DrawGable(canvas, plan, plan.width + 4, rise);
    // With a rise of 124 the hatch runs from -62 to about -10 and the rope ends at about -37. The
    // hook thus hangs in front of the hatch and has to be painted after its leaves.
    const Box hatch{-25, -rise * .5, 50, rise * .42};
    canvas.Rect(hatch.Inset(-5), 5).Fill(White);
    // Two leaves of 24 in an opening of 50 leave a white line of 2 between them. In a ruin the
    // right one gives way to darkness.
    for (const double side : Sides)
        canvas.Rect({side < 0 ? hatch.x : 1, hatch.y, 24, hatch.height}, 2)
            .Fill(plan.isRuin && side > 0 ? Paint(Gloom)
                                          : Down(hatch.y, hatch.Bottom(), {Mix(plan.door, White, .25), plan.door}));
    canvas.Rect({-9, -rise * .74, 18, 20}, 4).Fill(Down(-rise * .74, -rise * .74 + 20, {Wood.light, Wood.dark}));
    canvas.Oval(0, -rise * .74 + 24, 8, 8).Fill(Rgb(0x6B7480));
    canvas.Move(0, -rise * .74 + 26).Line(0, -rise * .3).Stroke(RopeShade, 4);
    canvas.Arc(5, -rise * .3 + 5, 7, -.4, Pi).Stroke(Rgb(0x6B7480), 4);
}

// Nets that dry over the front, with cork floats along their edge.
void DrawNetGable(Canvas& canvas, const HousePlan& plan, double rise)
{
    // The whole hoist gable comes first, as the nets lie over it and reach on past the eaves to y
    // = 96.
    DrawHoist(canvas, plan, rise);
    const double half = plan.width / 2 + 4;
    constexpr Colour Twine[] = {Rgb(0x7FD0C4), Rgb(0xF5C77A)};
    for (const double side : Sides) {
        const Colour twine = Twine[side < 0 ? 0 : 1];
        // Multiplying by side mirrors the net. Its free edge is typed out again for the rope
        // below, and the floats sit at fixed points along it, so all three must change together.
        const auto edge = [&]() -> Canvas& {
            canvas.Move(side * half, -4)
                .Line(side * 14, -10)
                .Curve(side * 26, 34, side * half * .6, 70, side * half, 96);
            return canvas.Close();
        };
        edge().Fill(twine.Fade(.2));
        {
            const Inside net(canvas, edge);
            // The diagonals run 110 across and 110 down, so the loop has to start 110 beyond the
            // left edge to fill the net's corners. They gather in one path, stroked once after the
            // loop.
            for (double x = -half - 110; x < half + 110; x += 13)
                canvas.Move(x, -12).Line(x + 110, 98).Move(x + 110, -12).Line(x, 98);
            canvas.Stroke(twine, 1.9);
        }
        canvas.Move(side * 14, -10).Curve(side * 26, 34, side * half * .6, 70, side * half, 96).Stroke(Rope, 4);
        for (const auto& [x, y] : {std::pair(.2, 12.), {.36, 36.}, {.58, 59.}, {.8, 80.}})
            canvas.Oval(side * half * x + side * 3, y, 7, 6).Fill(Down(y - 6, y + 6, {Rgb(0xFFB58A), Rgb(0xE0693C)}));
    }
}

void DrawBucketTower(Canvas& canvas, double x, double foot, double width, double height, std::optional<Colour> flag)
{
    Inside tower(canvas, x, foot);
    // Half widths at the foot and at the top: a width of 104 gives 52 and 39.52.
    const double low = width / 2, high = width * .38;
    canvas.Lines({{-low, 0}, {-high, -height}, {high, -height}, {low, 0}}).Close();
    canvas.Fill(Down(-height, 0, {CastleSand.light, CastleSand.main}));
    // The bands narrow with the walls. For a width of 104, the one at .3 of the height reaches 52
    // - 12.48 * .3 = 48.3 to either side.
    for (const double share : {.3, .66})
        canvas.Move(-low + (low - high) * share, -height * share).Line(low - (low - high) * share, -height * share);
    canvas.Stroke(CastleSand.dark.Fade(.5), 4);
    // Merlons 14 wide that overhang by 3 at both ends: for a width of 74 they start at -31.12, -7
    // and 17.12, and the last one ends at 31.12.
    for (int i = 0; i < 3; ++i)
        canvas.Rect({-high - 3 + i * (2 * high - 8) / 2., -height - 13, 14, 17}, 3)
            .Fill(Down(-height - 14, -height, {White, CastleSand.light}));
    // Without a colour the pole is left out as well.
    if (!flag)
        return;
    canvas.Move(0, -height).Line(0, -height - 52).Stroke(Wood.dark, 4);
    canvas.Lines({{1, -height - 52}, {36, -height - 41}, {1, -height - 29}}).Close().Fill(*flag);
}

// The backdrop to DrawSandcastle. Its towers start on the ground, plan.height below the eaves, and
// are taller by the same amount, so their walls end at -rise * .3 however high the house is.
void DrawSandTowers(Canvas& canvas, const HousePlan& plan, double rise)
{
    for (const double side : Sides)
        DrawBucketTower(canvas, side * (plan.width / 2 - 4), plan.height, 74, plan.height + rise * .3,
                        plan.isRuin ? std::nullopt : std::optional(side < 0 ? Berry.light : Teal.light));
}

// Walls as a child builds them, with a tower out of the largest bucket.
void DrawSandcastle(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double half = plan.width * .42;
    // The wall comes later and hides the tower's foot. The share .52 is repeated in this roof's
    // .thing in the table, so change both together.
    DrawBucketTower(canvas, 0, 0, 104, rise * .52, {});
    canvas.Rect({-half, -28, 2 * half, 42}, 6).Fill(Down(-28, 14, {CastleSand.light, CastleSand.main}));
    // Half circles of radius 15 from one end of the wall to the other. At a width of 200 they are
    // 23 apart and overlap; beyond 250 gaps would open between them.
    for (int i = 0; i < 7; ++i)
        canvas.Arc(-half + 15 + i * (2 * half - 30) / 6, -26, 15, Pi, 0)
            .Close()
            .Fill(Down(-42, -26, {White, CastleSand.light}));
    for (int i = 0; i < 6; ++i) { // shells
        const double x = -half + 28 + i * (2 * half - 56) / 5;
        canvas.Move(x, 6)
            .Curve(x - 13, 0, x - 8, -12, x, -12)
            .Curve(x + 8, -12, x + 13, 0, x, 6)
            .Fill(i % 2 ? Rgb(0xF7B9A6) : White);
    }
}

// A great ship seen from behind: windows from side to side, gilded scrolls and a lantern.
void DrawStern(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, low = w / 2 + 4, high = w / 2 + 20;
    // The outline is used three times: filled, as the bound for the planks, and stroked in brass.
    // Its top curve is only pulled towards -rise. The middle lies at .25 * .86 + .75 = .965 of the
    // rise, close to the .96 in the table.
    const auto stern = [&]() -> Canvas& {
        canvas.Move(-low, 8).Curve(-low - 4, -rise * .2, -high, -rise * .36, -high, -rise * .62);
        canvas.Curve(-w * .42, -rise * .6, -w * .3, -rise * .7, -w * .2, -rise * .86)
            .Curve(-w * .1, -rise, w * .1, -rise, w * .2, -rise * .86);
        return canvas.Curve(w * .3, -rise * .7, w * .42, -rise * .6, high, -rise * .62)
            .Curve(high, -rise * .36, low + 4, -rise * .2, low, 8)
            .Close();
    };
    DrawEavesShade(canvas, w);
    stern().Fill(Down(-rise, 8, {Mix(plan.roof, White, .28), plan.roof}));
    {
        const Inside planks(canvas, stern);
        // The plank lines and the pale strip run out to -w and w, beyond the stern, and rely on
        // the outline to cut them.
        for (double y = -rise + 12; y < 0; y += 13)
            canvas.Move(-w, y)
                .Curve(-w * .3, y + 8, w * .3, y + 8, w, y)
                .Stroke(Mix(plan.roof, Bark, .4).Fade(.5), 2.5);
        canvas.Rect({-w, -10, 2 * w, 24}).Fill(Mix(plan.wall, White, .4));
    }
    constexpr int Panes = 6;
    const double pitch = w * .9 / Panes;
    for (int i = 0; i < Panes; ++i) {
        // Centres the row: at a width of 200 the pitch is 30 and the panes stand from -75 to 75.
        // The 2. matters, as a whole-number half would push the row sideways by half a pitch.
        const double x = (i - (Panes - 1) / 2.) * pitch;
        canvas.Rect({x - pitch * .4, -rise * .52, pitch * .8, rise * .32}, 6).Fill(ShipBrass);
        canvas.Rect({x - pitch * .31, -rise * .48, pitch * .62, rise * .25}, 4)
            .Fill(plan.isRuin ? Paint(Gloom) : Down(-rise * .5, -rise * .2, {Rgb(0xFFF3C4), Rgb(0xFAD27E)}));
        canvas.Move(x, -rise * .48).Line(x, -rise * .23).Stroke(White, 3);
    }
    // Stroked only now, so that the brass covers the ends of the planks.
    stern().Stroke(ShipBrass, 6);
    for (const double side : Sides) {
        canvas.Oval(side * w * .3, -rise * .68, 8, 8).Fill(ShipBrass);
        canvas.Move(side * high, -rise * .6).Line(side * high, -rise * .84).Stroke(Bark, 4);
        canvas.Rect({side * high - 10, -rise * .84 - 24, 20, 26}, 6)
            .Fill(plan.isRuin ? Paint(Gloom) : Down(-rise - 10, -rise * .8, {White, Honey.main}));
    }
}

// It has turned its long back to the wind; stones on ropes hold it down.
void DrawCrouching(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    // The roof is lopsided: its left edge comes down to y = 24, 34 beyond the wall, while the
    // right one stops at 6, only 16 beyond it.
    const auto roof = [&]() -> Canvas& {
        canvas.Move(-w / 2 - 34, 24)
            .Curve(-w * .34, -rise * .42, -w * .1, -rise * .9, w * .12, -rise)
            .Line(w * .3, -rise * .98);
        return canvas.Curve(w * .4, -rise * .7, w / 2, -rise * .3, w / 2 + 16, 6)
            .Curve(w * .2, 0, -w * .2, 4, -w / 2 - 34, 24)
            .Close();
    };
    DrawEavesShade(canvas, w);
    roof().Fill(Down(-rise, 20, {Mix(plan.roof, White, .3), plan.roof}));
    {
        const Inside slates(canvas, roof);
        // Courses are 15 apart and drop by 14 towards the left, as the eaves do. The joints shift
        // by 9 in odd rows so they don't line up. The loop runs on to 22 because the left eaves
        // hang that low.
        for (double y = -rise + 14, row = 0; y < 22; y += 15, ++row) {
            canvas.Move(-w, y + 14).Curve(-w * .2, y + 6, w * .2, y, w, y);
            for (double x = -w * .7 + 9 * std::fmod(row, 2); x < w * .7; x += 22)
                canvas.Move(x, y - 9).Line(x - 2, y + 6);
            canvas.Stroke(Mix(plan.roof, Bark, .4).Fade(.55), 2.4);
        }
    }
    roof().Stroke(Mix(plan.roof, White, .55), 4);
    DrawRoundWindow(canvas, plan, w * .16, -rise * .44, 15);
    // The two tops are set by number to lie near the roof's edge at these places, so a new outline
    // needs new values here. The stones hang at y = 22, below the eaves.
    for (const double place : {-.2, .34}) {
        const double top = place < 0 ? -rise * .74 : -rise * .92, x = place * w;
        canvas.Move(x, top).Line(x - 5, 16).StrokeTwice(RopeShade, 5, Rope, 2.5);
        canvas.Oval(x - 5, 22, 13, 11).Fill(Down(10, 34, {Stone.light, Stone.dark}));
    }
}

// A chimney that leans one way and then the other.
void DrawCrookedChimney(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double x = plan.width * .3, top = -rise * 1.12;
    // This is an open line and gets its thickness from the stroke: 46 under 38 leaves 4 of the
    // darker brick on each side.
    const auto stack = [&]() -> Canvas& {
        canvas.Move(x, 10).Curve(x - 4, -rise * .5, x + 26, -rise * .6, x + 14, -rise * .92).Line(x + 4, top);
        return canvas;
    };
    stack().Stroke(Rgb(0xA85F45), 46);
    stack().Stroke(Rgb(0xC97E5E), 38);
    // The courses follow the bend through a sine and not through the curve itself: at up = .49
    // they shift by 16 * sin(1.47) = 15.9, at 1.01 by only 1.8. Bend the stack differently and
    // these numbers must follow. All of them are stroked together after the loop.
    for (double up = .1; up < 1.05; up += .13)
        canvas.Move(x - 12 + 16 * std::sin(up * 3), -rise * up).Line(x + 10 + 16 * std::sin(up * 3), -rise * up - 2);
    canvas.Stroke(Rgb(0xF0C3A4).Fade(.7), 4);
    canvas.Rect({x - 27, top - 12, 58, 17}, 5).Fill(Rgb(0xF2E2C6));
    // Puffs grow, fade and drift to the right as they rise. No smoke comes from a ruin.
    if (!plan.isRuin)
        for (const auto& [dx, dy, radius, strength] :
             {std::tuple(6., -26., 12., .7), {19., -46., 16., .55}, {36., -66., 18., .4}})
            canvas.Oval(x + dx, top + dy, radius, radius * .9).Fill(White.Fade(strength));
}

// Dark boards with slits, and the catch on rods behind them.
void DrawSmokeGable(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    DrawGable(canvas, plan, w + 4, rise);
    {
        // The clip lasts until this block closes. The rods and fish come after it, as the lower
        // fish hang past the gable's edge.
        Inside boards(canvas);
        canvas.Lines({{-w * .43, -6}, {0, -rise * .84}, {w * .43, -6}}).Close().Clip();
        canvas.Cover(Down(-rise, 0, {Rgb(0x8D5B3C), Rgb(0x6E4430)}));
        for (double x = -w / 2; x < w / 2; x += 17)
            canvas.Move(x, 0).Line(x, -rise).Stroke(Rgb(0x4E2F22).Fade(.7), 3);
    }
    // With a rise of 122 the rods lie at -61 and -24.4. The upper tails end 33 below their rod, at
    // -28, just clear of the lower one; with a rise under 110 they would cross it.
    for (const auto& [y, count] : {std::pair(-rise * .5, 3), {-rise * .2, 6}}) {
        const double reach = count * 15. + 6;
        canvas.Move(-reach, y).Line(reach, y).Stroke(Wood.light, 4);
        // Fish hang 29 apart around the middle: three from -29 to 29, six from -72.5 to 72.5. In a
        // ruin the condition fails at once and the rods stay bare.
        for (int i = 0; !plan.isRuin && i < count; ++i) {
            const double x = (i - (count - 1) / 2.) * 29;
            canvas.Oval(x, y + 15, 7, 13).Fill(Down(y, y + 30, {Rgb(0xFFD98A), Rgb(0xD98B33)}));
            canvas.Lines({{x - 7, y + 33}, {x, y + 23}, {x + 7, y + 33}}).Close().Fill(Rgb(0xC4752A));
        }
    }
}

// A round room's low cone with a scalloped edge.
void DrawRotunda(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    DrawEavesShade(canvas, w);
    const auto cone = [&]() -> Canvas& {
        canvas.Move(-w / 2 - 20, 4).Curve(-w * .36, -rise * .7, -w * .22, -rise, -w * .16, -rise).Line(w * .16, -rise);
        return canvas.Curve(w * .22, -rise, w * .36, -rise * .7, w / 2 + 20, 4).Close();
    };
    cone().Fill(Down(-rise, 4, {Mix(plan.roof, White, .4), plan.roof}));
    {
        const Inside panels(canvas, cone);
        // Each panel spans one step outwards from i, so -4 to -3, -2 to -1, 1 to 2 and 3 to 4 turn
        // pale and the roof shows between. The outer ones reach past the cone and are cut by it.
        for (const double i : {-3., -1., 1., 3.})
            canvas
                .Lines({{i * w * .045, -rise},
                        {i * w * .155, 8},
                        {(i + (i > 0 ? 1 : -1)) * w * .155, 8},
                        {(i + (i > 0 ? 1 : -1)) * w * .045, -rise}})
                .Close()
                .Fill(White.Fade(.45));
    }
    // The lowest bit makes the count odd, so both ends get the same colour: a width of 200 gives 8
    // | 1 = 9 scallops, 28 apart. The width has to be 48 or more, since the spacing divides by one
    // less than the count.
    const int scallops = int(w / 24) | 1;
    for (int i = 0; i < scallops; ++i)
        canvas.Oval(-w / 2 - 12 + i * (w + 24) / (scallops - 1), 5, w / scallops * .62, 12)
            .Fill(i % 2 ? White : Mix(plan.roof, White, .2));
}

// Designated initialisers must keep the order in which RoofShape declares its fields, and a field
// left out takes its default. Where .behind is set, it names the second half of a pair: towers for
// the sandcastle, the leaning stack for the smokehouse.
constexpr RoofShape Shapes[] = {
    {.name = "scales", .rise = 98, .draw = DrawScales, .thing = {0, .96}, .hole = {.2, .42}},
    {.name = "hoist", .rise = 124, .draw = DrawHoist, .thing = {0, 1.04}, .hole = {.2, .4}, .chimney = .8},
    {.name = "nets", .rise = 124, .draw = DrawNetGable, .thing = {0, 1.04}, .hole = {.2, .4}},
    {.name = "sandcastle",
     .rise = 128,
     .draw = DrawSandcastle,
     .thing = {0, .52},
     .hole = {.2, .1},
     .behind = DrawSandTowers},
    {.name = "stern", .rise = 138, .draw = DrawStern, .thing = {0, .96}, .hole = {.3, .36}},
    {.name = "crouching", .rise = 92, .draw = DrawCrouching, .thing = {.2, .97}, .hole = {.22, .4}, .chimney = 1.2},
    {.name = "smokehouse",
     .rise = 122,
     .draw = DrawSmokeGable,
     .thing = {-.02, 1.04},
     .hole = {.03, .5},
     .chimney = 1,
     .behind = DrawCrookedChimney},
    {.name = "rotunda",
     .rise = 62,
     .draw = DrawRotunda,
     .thing = {0, .94},
     .thingSize = 1.5,
     .hole = {.22, .36},
     .chimney = 1.4},
};

// ---- What stands on them

void DrawCatch(Canvas& canvas) // leaps out of the foam
{
    // The first entry names the tuple type and the bare braces after it take that type. The foam
    // comes before the fish, which therefore leaps in front of it.
    for (const auto& [x, y, radius] : {std::tuple(-40., -8., 15.), {-16., -4., 18.}, {14., -5., 17.}, {40., -8., 14.}})
        canvas.Oval(x, y, radius, radius * .7).Fill(Down(y - radius, y + radius, {White, Rgb(0xBFE6EE)}));
    // From here on the fish is drawn lying level around its own middle; this frame lifts and tilts
    // it as a whole.
    Inside fish(canvas, 0, -58, 1, -.42);
    constexpr Colour Back = Rgb(0xF07A5A);
    // Tail and back fin come before the body, which covers their roots.
    canvas.Lines({{-50, 0}, {-88, -30}, {-78, 0}, {-88, 30}})
        .Close()
        .FillAndStroke(Mix(Back, Bark, .15), Mix(Back, Bark, .15), 6);
    canvas.Move(-16, -30).Curve(-4, -56, 24, -54, 32, -34).Fill(Mix(Back, Bark, .1));
    canvas.Move(-58, 0).Curve(-34, -46, 44, -48, 76, -4).Curve(44, 40, -34, 40, -58, 0).Close();
    canvas.Fill(Down(-38, 36, {Mix(Back, White, .25), Back, Rgb(0xFFF0DC)}));
    // Three rows of four scales; the middle row is set 8 to the right.
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 4; ++i)
            canvas.Arc(-32 + i * 17 + row % 2 * 8, -16 + row * 14, 8, -1.2, 1.2).Stroke(White.Fade(.6), 3);
    canvas.Arc(30, -2, 24, -.95, .95).Stroke(Mix(Back, Bark, .4), 4);
    canvas.Oval(56, -10, 8, 8).Fill(White);
    canvas.Oval(58, -10, 4.5, 5).Fill(Ink);
    canvas.Move(0, 14).Curve(4, 34, -14, 40, -22, 36).Fill(Mix(Back, Bark, .1));
}

void DrawAnchor(Canvas& canvas)
{
    canvas.Move(0, 6).Line(0, -12).Stroke(Wood.dark, 10);
    // Called twice, dark and 5 thicker, then light, which leaves a rim of 2.5 around the strokes.
    // The flukes ignore more, so the second pass covers them completely.
    const auto anchor = [&](Colour colour, double more) {
        canvas.Oval(0, -112, 11, 11).Stroke(colour, 8 + more);
        canvas.Move(0, -100).Line(0, -16).Move(-26, -82).Line(26, -82).Stroke(colour, 13 + more);
        canvas.Move(-46, -44)
            .Curve(-40, -10, -16, -10, 0, -10)
            .Curve(16, -10, 40, -10, 46, -44)
            .Stroke(colour, 13 + more);
        for (const double side : Sides)
            canvas.Lines({{side * 46, -62}, {side * 32, -38}, {side * 62, -40}}).Close().Fill(colour);
    };
    anchor(Rgb(0x2E4A66), 5);
    anchor(Rgb(0x5F86AB), 0);
    canvas.Move(-5, -96).Line(-5, -26).Stroke(White.Fade(.45), 3);
    // The rope winds over the finished anchor and so has to come last.
    canvas.Move(8, -116).Curve(48, -112, 30, -70, 0, -66).Curve(-32, -62, -30, -36, 4, -34);
    canvas.StrokeTwice(RopeShade, 11, Rope, 7);
}

void DrawTeapot(Canvas& canvas)
{
    constexpr Colour Glaze = Rgb(0x6FC1C9);
    for (const auto& [x, length] : {std::pair(66., 26.), {78., 36.}})
        canvas.Move(x, -84)
            .Curve(x - 12, -84 - length * .4, x + 12, -84 - length * .6, x, -84 - length)
            .Stroke(White.Fade(.7), 7);
    // Handle and spout start inside the pot's outline, and the body painted after them hides the
    // joints. The handle's dark stroke of 14 shows as an edge around the lighter 9.
    canvas.Move(-46, -64).Curve(-88, -76, -90, -18, -42, -22).Stroke(Mix(Glaze, Bark, .25), 14);
    canvas.Move(-46, -64).Curve(-86, -74, -88, -20, -42, -24).Stroke(Glaze, 9);
    canvas.Move(38, -18).Curve(62, -26, 56, -58, 76, -74).Line(66, -80).Curve(42, -70, 50, -52, 34, -50).Close();
    canvas.Fill(Down(-80, -18, {Mix(Glaze, White, .3), Mix(Glaze, Bark, .12)}));
    canvas.Oval(0, -2, 34, 8).Fill(Mix(Glaze, Bark, .3));
    canvas.Oval(0, -38, 52, 38).Fill(Down(-76, 0, {Mix(Glaze, White, .5), Glaze, Mix(Glaze, Bark, .15)}));
    canvas.Move(-51, -40)
        .Curve(-24, -26, 24, -26, 51, -40)
        .Line(50, -28)
        .Curve(24, -14, -24, -14, -50, -28)
        .Close()
        .Fill(Paper);
    // The dots follow the sagging band: the middle one sits at -27, its neighbours at -29.5 and
    // the outer two at -32.
    for (int i = 0; i < 5; ++i)
        canvas.Oval(-34 + i * 17, -27 + std::abs(i - 2) * -2.5, 5, 5).Fill(i % 2 ? Honey.main : Rgb(0xF2708A));
    canvas.Oval(0, -72, 27, 9).Fill(Mix(Glaze, Bark, .2));
    canvas.Arc(0, -72, 24, Pi, 0).Close().Fill(Mix(Glaze, White, .35));
    canvas.Oval(0, -99, 9, 9).Fill(Rgb(0xF2708A));
    canvas.Oval(-22, -56, 8, 12, .5).Fill(White.Fade(.6));
}

void DrawBarberPole(Canvas& canvas)
{
    canvas.Rect({-26, -10, 52, 13}, 5).Fill(Down(-10, 3, {Honey.light, Honey.dark}));
    {
        // The frame is there only to hold the clip, which ends with the block so that cap and
        // globe can be wider than the pole.
        Inside pole(canvas);
        canvas.Rect({-18, -100, 36, 92}, 6).Clip();
        canvas.Cover(White);
        // Slanted stripes 9 thick and 18 apart. Starting at -1 fills the lower right corner, which
        // stripe 0 leaves white. There i % 2 is -1, which still counts as true, so the colours go
        // on alternating.
        for (int i = -1; i < 7; ++i)
            canvas.Lines({{-20, -12 - i * 18.}, {20, -38 - i * 18.}, {20, -29 - i * 18.}, {-20, -3 - i * 18.}})
                .Close()
                .Fill(i % 2 ? Rgb(0x3F6E9A) : Rgb(0xE04C56));
        canvas.Rect({-14, -100, 7, 92}).Fill(White.Fade(.5));
        canvas.Rect({10, -100, 8, 92}).Fill(Night.Fade(.13));
    }
    canvas.Rect({-24, -108, 48, 11}, 5).Fill(Honey.dark);
    canvas.Oval(0, -120, 17, 16).Fill(Down(-136, -104, {White, Honey.main}));
}

void DrawBucket(Canvas& canvas)
{
    {
        // The spade has its own block so that its tilt ends before the bucket, which is painted
        // over it.
        Inside spade(canvas, 34, -40, 1, .42);
        canvas.Move(0, 34).Line(0, -50).Stroke(Wood.main, 8);
        canvas.Move(-12, -52).Line(12, -52).Stroke(Wood.dark, 9);
        canvas.Rect({-15, 16, 30, 34}, 9).Fill(Down(16, 50, {Rgb(0xFFD45C), Rgb(0xE79A2C)}));
    }
    canvas.Move(-34, -70).Curve(-30, -116, 30, -116, 34, -70).Stroke(Rgb(0xDCE6EC), 5);
    canvas.Lines({{-38, -70}, {38, -70}, {27, 0}, {-27, 0}}).Close().Fill(Down(-70, 0, {Rgb(0xF58A72), Rgb(0xD9483F)}));
    canvas.Rect({-42, -76, 84, 13}, 6).Fill(Rgb(0xFFB59E));
    canvas.Star(0, -34, 19, 5, .48).Fill(Rgb(0xFFDC6B));
    canvas.Move(-28, -58).Line(-21, -10).Stroke(White.Fade(.45), 6);
}

// Three of them pull at one post.
void DrawKites(Canvas& canvas)
{
    canvas.Move(0, 6).Line(0, -30).Stroke(Wood.dark, 9);
    struct Kite {
        double x, y, size, turn;
        Colour a, b;
    };
    // Spelling out Kite once gives the whole list its type, so the other rows can be bare braces.
    for (const auto& [x, y, size, turn, a, b] : {Kite{-62, -94, .86, -.5, Rgb(0x3C93A0), Rgb(0xFFDC6B)},
                                                 {64, -100, .92, .55, Rgb(0xF2708A), Paper},
                                                 {4, -142, 1.08, .1, Rgb(0xE4525F), Rgb(0xFFDC6B)}}) {
        // The string is laid in the ornament's own coordinates and so must come before the frame
        // below. It ends at x, y, which becomes the kite's centre. The frame ends with each pass,
        // and the next string starts from the post again.
        canvas.Move(0, -28).Curve(x * .2, y * .6, x * .7, y * .7, x, y).Stroke(White, 2.6);
        Inside kite(canvas, x, y, size, turn);
        canvas.Move(0, 36).Curve(-14, 48, 12, 58, -2, 72).Stroke(a, 3);
        // The corners are listed crosswise, so the lines meet in the middle and make a bow instead
        // of a box.
        for (const double tail : {48., 62.})
            canvas.Lines({{-9, tail - 5}, {9, tail + 5}, {9, tail - 5}, {-9, tail + 5}}).Close().Fill(b);
        canvas.Lines({{0, -42}, {-29, -8}, {0, 36}}).Close().Fill(Mix(a, White, .2));
        canvas.Lines({{0, -42}, {29, -8}, {0, 36}}).Close().Fill(b);
        canvas.Move(0, -42).Line(0, 36).Move(-29, -8).Line(29, -8).Stroke(Bark.Fade(.5), 2.4);
    }
}

// Glass floats in a net.
void DrawFloats(Canvas& canvas)
{
    constexpr Colour Glass[] = {Rgb(0x62BFA8), Rgb(0x4F9CC9), Rgb(0xF0A04C), Rgb(0x8CCB62)};
    canvas.Rect({-52, -6, 104, 12}, 5).Fill(Down(-6, 6, {Wood.main, Wood.dark}));
    struct Float {
        double x, y, radius;
    };
    // Picks the glass in step with the floats. There are four of each, so a fifth float needs a
    // fifth colour or the index runs past the end.
    int i = 0;
    for (const auto& [x, y, radius] : {Float{-30, -28, 25}, {28, -26, 24}, {0, -62, 29}, {-2, -22, 19}}) {
        const Colour glass = Glass[i++];
        canvas.Oval(x, y, radius, radius)
            .Fill(Glow(x - radius * .3, y - radius * .4, radius * 1.5,
                       {Mix(glass, White, .75), glass, Mix(glass, Night, .3)}));
        // Narrow ovals as tall as the ball, turned about its centre, touch the rim and look like
        // cords around a sphere.
        for (const double turn : {-.7, 0., .7}) {
            Inside net(canvas, x, y, 1, turn);
            canvas.Oval(0, 0, radius * .45, radius).Stroke(Rope, 2.6);
        }
        canvas.Move(x - radius, y).Line(x + radius, y).Stroke(Rope, 2.6);
        canvas.Oval(x - radius * .4, y - radius * .45, radius * .2, radius * .14, -.6).Fill(White.Fade(.9));
    }
}

void DrawHelm(Canvas& canvas)
{
    canvas.Rect({-30, -8, 60, 12}, 5).Rect({-7, -22, 14, 22}, 3).Fill(Wood.dark);
    // Spokes are an eighth of a turn apart, and the extra .2 keeps them off the upright. Each is
    // drawn pointing up from the hub at y = -64, with its grip at 56, outside the rim.
    for (int i = 0; i < 8; ++i) {
        Inside spoke(canvas, 0, -64, 1, i * Pi / 4 + .2);
        canvas.Rect({-4, -58, 8, 58}, 4).Fill(Rgb(0xA9673A));
        canvas.Oval(0, -56, 6, 9).Fill(Rgb(0xD9965C));
    }
    // The rim goes over the spokes. Its lighter ring is thinner and 1 higher, so more of the dark
    // one shows below than above.
    canvas.Oval(0, -64, 36, 36).Stroke(Rgb(0x7E4526), 16);
    canvas.Oval(0, -65, 36, 36).Stroke(Rgb(0xCE8A50), 10);
    canvas.Oval(0, -64, 12, 12).Fill(Glow(-3, -68, 15, {Honey.light, Honey.dark}));
}

void DrawGull(Canvas& canvas)
{
    canvas.Rect({-28, -8, 56, 12}, 5).Fill(Down(-8, 4, {Stone.light, Stone.dark}));
    canvas.Move(-6, -8).Line(-6, -26).Move(8, -8).Line(8, -26).Stroke(Rgb(0xF08A3C), 5);
    canvas.Move(-66, -50)
        .Curve(-40, -72, -10, -74, 8, -72)
        .Curve(14, -102, 48, -104, 50, -82)
        .Curve(50, -70, 40, -64, 36, -56);
    canvas.Curve(28, -26, -14, -16, -38, -38)
        .Curve(-48, -40, -58, -44, -66, -50)
        .Close()
        .Fill(Down(-100, -20, {White, Rgb(0xE6ECEE)}));
    // The wing lies over the finished body, and the black tip then covers the wing's pointed end.
    canvas.Move(-68, -52)
        .Curve(-34, -70, 6, -66, 14, -48)
        .Curve(0, -32, -34, -36, -68, -52)
        .Close()
        .Fill(Down(-66, -36, {Rgb(0xB7C6D0), Rgb(0x8D9FAD)}));
    canvas.Lines({{-70, -54}, {-44, -56}, {-46, -46}}).Close().Fill(Ink);
    canvas.Lines({{49, -88}, {74, -79}, {49, -74}}).Close().Fill(Honey.main);
    canvas.Oval(36, -86, 4, 5).Fill(Ink);
    canvas.Oval(37, -88, 1.4, 1.6).Fill(White);
}

// The ten minutes are painted on it. They end at ten past four.
void DrawInnClock(Canvas& canvas)
{
    canvas.Move(0, 2).Line(0, -16).Stroke(Wood.dark, 12);
    canvas.Oval(0, -64, 54, 54).Fill(RopeShade);
    // Strands 15 degrees apart, each leaning by .6, make the ring look twisted. The face painted
    // next trims their inner ends.
    for (int i = 0; i < 24; ++i) {
        Inside twist(canvas, 0, -64, 1, i * Pi / 12);
        canvas.Oval(0, -50, 5, 8, .6).Fill(Rope);
    }
    canvas.Oval(0, -64, 43, 43).Fill(Down(-107, -21, {White, Linen}));
    // From -Pi / 2, twelve o'clock, to -Pi / 6, two o'clock: 60 degrees, or ten minutes. The marks
    // come afterwards so that they stay visible on it.
    canvas.Move(0, -64).Arc(0, -64, 40, -Pi / 2, -Pi / 6).Close().Fill(Rgb(0xF58A72));
    for (int hour = 0; hour < 12; ++hour) {
        Inside mark(canvas, 0, -64, 1, hour * Pi / 6);
        canvas.Oval(0, -35, hour % 3 ? 2.4 : 4, hour % 3 ? 2.4 : 4).Fill(InkSoft);
    }
    // The minute hand points 30 degrees above level, at ten minutes, along the wedge's end. The
    // hour hand points 35 degrees below level, 125 from the top, and 125 / 30 is a little over
    // four hours. Move the wedge and both hands must move too.
    canvas.Move(0, -64).Line(27, -79.5).Stroke(Ink, 6);
    canvas.Move(0, -64).Line(17, -52).Stroke(Ink, 7);
    canvas.Oval(0, -64, 6, 6).Fill(Honey.dark);
}

void DrawKippers(Canvas& canvas)
{
    for (const double side : Sides)
        canvas.Move(side * 46, 4).Line(side * 46, -70).Stroke(Wood.dark, 8);
    canvas.Move(-56, -68).Line(56, -68).Stroke(Wood.main, 8);
    // Bodies are 24 wide and 27 apart, and their tops at -64 just meet the lower edge of the rail.
    // The tails come first so that the bodies cover their tips.
    for (const double x : {-27., 0., 27.}) {
        canvas.Lines({{x - 11, -4}, {x, -24}, {x + 11, -4}}).Close().Fill(Rgb(0xB96A26));
        canvas.Oval(x, -40, 12, 24).Fill(Down(-64, -16, {Rgb(0xFFE09A), Rgb(0xE39A3C), Rgb(0xB96A26)}));
        canvas.Oval(x - 3, -55, 2.4, 2.8).Fill(Ink);
        canvas.Move(x - 8, -42).Line(x + 8, -42).Move(x - 7, -33).Line(x + 7, -33).Stroke(Rgb(0xA9591E).Fade(.7), 2.6);
    }
}

// The number beside a name goes with the drawing's size: the kites' highest tip is at about 142 +
// 42 * 1.08 = 187 against 190, the barber pole's globe ends at 136 against 138. Look at it again
// when a drawing grows.
constexpr RoofThing Things[] = {
    {"catch", 118, DrawCatch},    {"anchor", 128, DrawAnchor},
    {"teapot", 122, DrawTeapot},  {"barber pole", 138, DrawBarberPole},
    {"bucket", 108, DrawBucket},  {"kites", 190, DrawKites},
    {"floats", 94, DrawFloats},   {"helm", 140, DrawHelm},
    {"gull", 106, DrawGull},      {"inn clock", 134, DrawInnClock},
    {"kippers", 96, DrawKippers},
};

} // namespace

// The span looks straight into the table, which lives as long as the program, so nothing is copied
// and the caller has nothing to free. Its length follows the rows, so a new roof needs only a new
// row.
std::span<const RoofShape> SeasideRoofs()
{
    return Shapes;
}

std::span<const RoofThing> SeasideThings()
{
    return Things;
}

} // namespace fernhill::art
