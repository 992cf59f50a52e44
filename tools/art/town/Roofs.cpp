/*
 * Draws the roofs of the town's houses, from plain slopes to boats and beehives. Each roof has its
 * own function of canvas, plan and rise, and the table Shapes ties these functions to a name, a
 * rise and placing numbers; Slopes() hands that table out. All of them take x 0 as the middle of
 * the house and y 0 as the eaves, with negative y going up, so a ridge lies near -rise. Paint goes
 * on from back to front, so the order of calls decides what covers what. Several roofs build on
 * DrawRoofSlope or DrawFlatRoof, and a ruined plan loses the livelier details.
 */
#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/town/HouseParts.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <tuple>

namespace fernhill::art {
namespace {

// Rows of scalloped tiles, drawn inside the clip of a roof.
void DrawTiles(Canvas& canvas, double halfWidth, double top, double bottom, int rows, Colour roof)
{
    // Rows must not be zero. A tile is a little wider than its row is high, so neighbouring
    // scallops stay broad and flat.
    const double height = (bottom - top) / rows, tile = height * 1.15;
    // The three spare tiles make up for the rounding down and for odd rows starting half a tile to
    // the left. With halfWidth 168 and rows 27.5 high, a tile is 31.6 wide, and 10 + 3 tiles reach
    // past the right edge.
    const int tiles = static_cast<int>(2 * halfWidth / tile) + 3;
    for (int row = 0; row < rows; ++row)
        for (int i = 0; i < tiles; ++i)
            canvas.Arc(-halfWidth + (i - .5 * (row % 2)) * tile, top + (row + .55) * height, tile / 2, .12, Pi - .12)
                .Stroke(Mix(roof, Bark, .34).Fade(.55), 3);
}

void DrawHip(Canvas& canvas, const HousePlan& plan, double rise)
{
    DrawRoofSlope(canvas, plan.width, 0, rise, plan.roof, 44, 18);
    for (const double side : Sides)
        DrawRoundWindow(canvas, plan, side * plan.width * .23, -rise * .35, 16);
    // A wide front has room for a third window between the two at the sides.
    if (plan.width > 300)
        DrawRoundWindow(canvas, plan, 0, -rise * .35, 16);
}

// Adds the outline of the thatch without painting it, so that the caller can fill it or clip to
// it. It hangs 20 beyond the wall on both sides.
Canvas& AddThatch(Canvas& canvas, double w, double rise)
{
    canvas.Move(-w / 2 - 20, 12).Curve(-w / 2 - 6, -rise * .5, -w * .38, -rise, -w * .24, -rise).Line(w * .24, -rise);
    // The lower edge runs back from right to left and lifts to y 3 in the middle, so the thatch
    // hangs lower towards its ends.
    canvas.Curve(w * .38, -rise, w / 2 + 6, -rise * .5, w / 2 + 20, 12).Curve(w * .3, 20, w * .2, 3, 0, 3);
    return canvas.Curve(-w * .2, 3, -w * .3, 20, -w / 2 - 20, 12).Close();
}

// Shared by thatch and turf, which differ in the colour they pass. The clip made here ends with
// the function, so what a caller adds afterwards is not cut to the outline.
void DrawStraw(Canvas& canvas, const HousePlan& plan, double rise, Colour straw)
{
    const double w = plan.width;
    DrawEavesShade(canvas, w);
    AddThatch(canvas, w, rise).Fill(Down(-rise, 12, {Mix(straw, White, .35), straw, Mix(straw, Bark, .18)}));
    Inside thatch(canvas);
    // The same outline again, this time to keep the blades from sticking out of the thatch.
    AddThatch(canvas, w, rise).Clip();
    Dice dice(5);
    const int blades = static_cast<int>(w / 5);
    for (int i = 0; i < blades; ++i) {
        // The feet spread over 1.2 times the width, past both edges, and the clip trims them. With
        // w 300 there are 60 blades, 6 apart, from -180 to 174.
        const double x = -w * .6 + i * w * 1.2 / blades;
        // Scaling x by .62 pulls the upper ends together, so the blades lean towards the ridge.
        // Two throws are taken per blade in a fixed order; one more throw in between would shift
        // all the blades after it.
        canvas.Move(x * .62, -rise + dice.Between(8, 38)).Line(x, dice.Between(0, 14));
        canvas.Stroke(Mix(straw, Bark, i % 2 ? .28 : .12), 2.2);
    }
    // Dividing by 9 puts the first and the last of the ten ovals exactly at -.28 w and .28 w.
    for (int i = 0; i < 10; ++i)
        canvas.Oval(-w * .28 + i * w * .56 / 9, -rise + 18, 15, 12).Fill(Mix(straw, Bark, .25));
    // Must follow the ovals: it covers them down to 17 below the ridge, and their lower parts,
    // which reach down to 30, stay visible as a scalloped edge.
    canvas.Rect({-w, -rise, 2 * w, 17}).Fill(Mix(straw, White, .2));
}

void DrawThatch(Canvas& canvas, const HousePlan& plan, double rise)
{
    DrawStraw(canvas, plan, rise, Mix(plan.roof, Rgb(0xD8A648), .85));
}

void DrawTurf(Canvas& canvas, const HousePlan& plan, double rise)
{
    constexpr Colour Blossoms[] = {White, Rgb(0xFFD45C), Rgb(0xF9A8BE), Rgb(0xF2708A)};
    DrawStraw(canvas, plan, rise, Rgb(0x6DAF51));
    Dice dice(8);
    // A ruin stops the loop before its first blossom. Otherwise there is one for every 6 units of
    // width, 50 on a house 300 wide.
    for (int i = 0; !plan.isRuin && i < static_cast<int>(plan.width / 6); ++i) {
        const double up = dice.Between(12, rise - 14), x = dice.Between(-.42, .42) * plan.width;
        // The spread shrinks with height to follow the narrowing roof. At up 82 the factor is
        // about .68, so a blossom thrown at x 126 lands near 86.
        canvas.Oval(x * (1 - up / 260), -up, 5.5, 5.5).Fill(Blossoms[i % 4]);
    }
}

void DrawMansard(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    const Colour roof = plan.roof;
    // Adds the outline afresh at each call, because it is needed once for the fill and once as the
    // clip for the tiles.
    const auto slope = [&]() -> Canvas& {
        canvas.Move(-w / 2 - 15, 4).Curve(-w / 2 + 6, -rise * .35, -w / 2 + 12, -rise * .7, -w / 2 + 16, -rise);
        canvas.Line(w / 2 - 16, -rise);
        return canvas.Curve(w / 2 - 12, -rise * .7, w / 2 - 6, -rise * .35, w / 2 + 15, 4).Close();
    };
    DrawEavesShade(canvas, w);
    slope().Fill(Down(-rise, 0, {Mix(roof, White, .28), roof}));
    {
        const Inside tiles(canvas, slope);
        // Starts one unit outside the outline's widest point and ends 2 below its foot, so the
        // clip, not the tile pattern, forms the edge.
        DrawTiles(canvas, w / 2 + 16, -rise, 6, 4, roof);
    }
    canvas.Rect({-w / 2 - 17, 0, w + 34, 9}, 4).Fill(Mix(roof, Bark, .35));
    canvas.Rect({-w / 2 + 8, -rise - 7, w - 16, 12}, 5).Fill(White);
    canvas.Rect({-w / 2 + 10, -rise + 1, w - 20, 4}).Fill(Rgb(0xE6D6BB));
    // Both arms must have the same type although their lengths differ, hence the vectors. The
    // middle place is written 0. because an int among doubles would keep the element type from
    // being deduced.
    for (const double place : w > 300 ? std::vector{-.33, 0., .33} : std::vector{-.28, .28}) {
        const double x = place * w;
        canvas.Arc(x, -rise * .5, 27, Pi, 0).Line(x + 27, -10).Line(x - 27, -10).Close().Fill(Mix(roof, Bark, .3));
        DrawRoofWindow(canvas, plan, x, -rise * .5 - 12, 32, 42);
    }
}

// The rise is unused, but the parameter stays so that the function fits the table beside the
// others. The deck's top is at y -24, which the parasols and crates rely on as their floor.
void DrawFlatRoof(Canvas& canvas, const HousePlan& plan, double /*rise*/)
{
    const Box edge{-plan.width / 2 - 12, -24, plan.width + 24, 30};
    // The darker copy goes first and lower, so that just its bottom edge shows as a shadow line.
    canvas.Rect(edge.Down(8), 7).Fill(Mix(plan.roof, Bark, .3));
    canvas.Rect(edge, 7).Fill(Down(-24, 6, {Mix(plan.roof, White, .3), plan.roof}));
}

void DrawParasol(Canvas& canvas, double x, Colour colour)
{
    // Moves the origin to the deck, so the foot of the pole is at 0, 0 in the lines below.
    Inside parasol(canvas, x, -24, 1.25);
    // The pole is stroked before the clip is set; afterwards everything below the canopy would be
    // cut away.
    canvas.Move(0, 0).Line(0, -60).Stroke(Wood.dark, 5);
    canvas.Move(-44, -52).Curve(-36, -88, 36, -88, 44, -52).Curve(22, -44, -22, -44, -44, -52).Close().Clip();
    // Six wedges fan out from a point above the canopy. Their feet run from -54 to 54, wider than
    // the canopy's 44 to each side, so the clip leaves no gap at the rim.
    for (int i = 0; i < 6; ++i)
        canvas.Lines({{0, -92}, {-54 + i * 18, -40}, {-36 + i * 18, -40}}).Fill(i % 2 ? colour : Paper);
}

void DrawTerrace(Canvas& canvas, const HousePlan& plan, double rise)
{
    DrawFlatRoof(canvas, plan, rise);
    DrawParasol(canvas, -plan.width * .28, Rgb(0xD9604F));
    DrawParasol(canvas, plan.width * .29, Rgb(0xE0A036));
}

// A flat roof where the shop keeps crates of its goods.
void DrawLoft(Canvas& canvas, const HousePlan& plan, double rise)
{
    DrawFlatRoof(canvas, plan, rise);
    for (const double place : {-.33, .33})
        for (int i = 0; i < 2; ++i) {
            // The two crates of a pair stand 44 apart, which leaves 2 between boxes 42 wide, and
            // the second one is 6 higher.
            const double x = place * plan.width + (i - .5) * 44, y = -24 - i % 2 * 6;
            // The test for empty goods comes before the remainder is taken, which would otherwise
            // divide by zero. The first crate shows goods 0 and 1, the second 1 and 2, wrapping
            // round when there are fewer. They are drawn before the crate so that its front
            // overlaps them.
            for (std::size_t k = 0; k < 2 && !plan.goods.empty(); ++k)
                DrawEmoji(canvas, plan.goods[(k + i) % plan.goods.size()], x - 9 + 18. * k, y - 34, 27, 0);
            canvas.Rect({x - 21, y - 28, 42, 30}, 3).Fill(Down(y - 28, y, {Wood.light, Wood.main}));
            canvas.Move(x - 18, y - 14).Line(x + 18, y - 14).Stroke(Wood.dark, 3);
        }
}

void DrawRail(Canvas& canvas, const HousePlan& plan, double /*rise*/)
{
    const double w = plan.width;
    for (const double side : Sides)
        DrawEmoji(canvas, "🪴", side * (w / 2 - 14), -42, 38, 0);
    canvas.Rect({-w / 2, -58, w, 7}, 3).Fill(White);
    const int bars = static_cast<int>(w / 21);
    // One post more than there are gaps. Using w - 6 makes the last post, 6 wide, end flush with
    // the wall: for w 210 there are 11 posts, and the last spans 99 to 105.
    for (int i = 0; i <= bars; ++i)
        canvas.Rect({-w / 2 + i * (w - 6) / bars, -56, 6, 36}, 2).Fill(White);
}

void DrawStripedDome(Canvas& canvas, const HousePlan& plan, double rise)
{
    // The inner heights of the curves are laid out for a rise of 136; k stretches them to any
    // other rise.
    const double w = plan.width, k = rise / 136;
    const auto dome = [&]() -> Canvas& {
        canvas.Move(-w / 2 - 18, 6).Curve(-w / 2 + 4, -16 * k, -w * .47, -84 * k, -w * .2, -104 * k);
        canvas.Curve(-w * .08, -114 * k, -10, -122 * k, 0, -rise)
            .Curve(10, -122 * k, w * .08, -114 * k, w * .2, -104 * k);
        return canvas.Curve(w * .47, -84 * k, w / 2 - 4, -16 * k, w / 2 + 18, 6).Close();
    };
    DrawEavesShade(canvas, w);
    dome().Fill(Down(-rise, 0, {Mix(plan.roof, White, .35), plan.roof}));
    {
        const Inside stripes(canvas, dome);
        // The stripes are laid out for a house 226 wide and scaled from there.
        const double wide = w / 226;
        for (const double i : {-3., -1., 1., 3.}) {
            // Pushes the outer edge of a stripe away from the middle on either side. At the eaves,
            // stripe 1 spans 34 to 65 and stripe 3 spans 102 to 133, mirrored on the left, while
            // the band between -34 and 34 keeps the roof's colour.
            const double out = i > 0 ? 1 : -1;
            canvas.Move(0, -rise - 2).Curve(i * 20 * wide, -100 * k, i * 33 * wide, -50 * k, i * 34 * wide, 8);
            canvas.Line((i * 34 + 31 * out) * wide, 8);
            canvas.Curve((i * 33 + 31 * out) * wide, -50 * k, (i * 20 + 16 * out) * wide, -104 * k, 0, -rise - 2);
            canvas.Fill(Rgb(0xFFF6EE).Fade(.92));
        }
    }
    // Eleven scallops hide the lower ends of the stripes. They sit (w + 24) / 10 apart, about 25
    // for w 226, and are about 30 wide, so they overlap.
    for (int i = 0; i < 11; ++i)
        canvas.Oval(-w / 2 - 12 + i * (w + 24) / 10, 6, w / 15, 12)
            .Fill(i % 2 ? Mix(plan.roof, White, .6) : Rgb(0xFFFDF6));
}

void DrawVault(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    const auto glass = [&]() -> Canvas& {
        // A cubic curve whose inner points share one height gets three quarters of the way there,
        // so the points are set 4/3 as high. For rise 98, high is -126, and the middle lies at .25
        // * -14 + .75 * -126 = -98, which is -rise.
        const double high = -14 - (rise - 14) * 4 / 3;
        return canvas.Move(-w / 2 + 8, -14).Curve(-w / 2 + 8, high, w / 2 - 8, high, w / 2 - 8, -14).Close();
    };
    glass().Fill(Down(-rise, -14, {Rgb(0xEFFBF8), Rgb(0xB4E0D8)}));
    {
        const Inside vault(canvas, glass);
        // Six places from -.3625 to .3625 of the width, symmetric about the middle. A short stock
        // repeats, and an empty one ends the loop before the remainder is taken.
        for (std::size_t i = 0; !plan.isRuin && !plan.stock.empty() && i < 6; ++i)
            DrawEmoji(canvas, plan.stock[i % plan.stock.size()], w * (-.3625 + .145 * i), -38, 46, 0);
        // Lies over the plants but under the bars, so that the plants seem to stand behind glass.
        canvas.Cover(White.Fade(.26));
        for (const double x : {-.36, -.18, 0., .18, .36})
            canvas.Move(x * w, -10).Line(x * w * .72, -rise - 6).Stroke(White, 4);
    }
    // Stroked once the clip has ended, so the full width of the line shows and not just its inner
    // half.
    glass().Stroke(White, 8);
    canvas.Move(-w * .3, -rise * .56).Curve(-w * .26, -rise * .72, -w * .2, -rise * .82, -w * .14, -rise * .88);
    canvas.Stroke(White.Fade(.8), 7);
    // Comes last because the deck, from -24 down, has to cover the foot of the glass at -14.
    DrawFlatRoof(canvas, plan, rise);
}

// Woven like a beehive, ring over ring.
void DrawSkep(Canvas& canvas, const HousePlan& plan, double rise)
{
    constexpr int Rings = 6;
    const Colour straw = Mix(plan.roof, Rgb(0xE8B04A), .5);
    const double ring = (rise + 12) / Rings;
    DrawEavesShade(canvas, plan.width);
    // From the top ring down, so that each lower ring laps over the foot of the one above it.
    for (int i = Rings - 1; i >= 0; --i) {
        // The outline follows a circle, flattened by .93 so that the top ring stays about half as
        // wide as the base. The top ring starts at -rise: with rise 118 a ring is 130 / 6 high,
        // and 12 - 130 = -118.
        const double up = (i + .35) / Rings, half = (plan.width / 2 + 22) * std::sqrt(1 - up * up * .93),
                     top = 12 - (i + 1) * ring;
        // Four units taller than the lighter ring painted over it, which leaves a dark seam below.
        canvas.Rect({-half, top - 1, 2 * half, ring + 5}, ring * .55).Fill(Mix(straw, Bark, .38));
        canvas.Rect({-half, top - 1, 2 * half, ring + 1}, ring * .55)
            .Fill(Down(top, top + ring, {Mix(straw, White, .4), straw}));
        for (double x = -half + 16; x < half - 12; x += 19)
            canvas.Move(x + i % 2 * 7, top + ring * .74).Line(x + 7 + i % 2 * 7, top + ring * .24);
        canvas.Stroke(Mix(straw, Bark, .3).Fade(.7), 3);
    }
    DrawRoundWindow(canvas, plan, 0, -rise * .38, 17);
}

// A boat's hull, keel up.
void DrawBoat(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    // The hull is lopsided on purpose of shape: it reaches 34 beyond the wall on the left and 18
    // on the right, so things centred on 0 are not centred on its foot.
    const auto hull = [&]() -> Canvas& {
        canvas.Move(-w / 2 - 34, 8).Curve(-w / 2 - 6, -rise * .4, -w * .32, -rise, 0, -rise);
        return canvas.Curve(w * .34, -rise, w / 2 - 2, -rise * .5, w / 2 + 18, 8).Close();
    };
    DrawEavesShade(canvas, w);
    hull().Fill(Down(-rise, 8, {Mix(plan.roof, White, .35), plan.roof}));
    {
        const Inside planks(canvas, hull);
        for (const double up : {.28, .5, .72}) {
            canvas.Move(-w / 2 - 30, 8 - rise * up * .8)
                .Curve(-w * .3, -rise * up * 1.2, w * .3, -rise * up * 1.2, w / 2 + 16, 8 - rise * up * .8);
            canvas.Stroke(Mix(plan.roof, Bark, .4).Fade(.7), 3);
        }
        // Painted over the planks, still inside the clip, so the pale band ends exactly at the
        // hull's edge. The dark line after it covers the band's upper rim.
        canvas.Rect({-w, -10, 2 * w, 24}).Fill(Paper);
        canvas.Rect({-w, -13, 2 * w, 5}).Fill(Mix(plan.roof, Bark, .4));
    }
    // Outside the clip, because the keel crests slightly above the hull: .25 * .88 + .75 * 1.06 is
    // about 1.015 times the rise.
    canvas.Move(-w * .3, -rise * .88).Curve(-w * .1, -rise * 1.06, w * .12, -rise * 1.06, w * .3, -rise * .88);
    canvas.Stroke(Mix(plan.roof, Bark, .4), 9);
    if (plan.isRuin)
        return;
    canvas.Oval(0, -rise * .44, 20, 20).Stroke(Paper, 12); // a lifebuoy
    for (int i = 0; i < 4; ++i)
        canvas.Arc(0, -rise * .44, 20, i * Pi / 2 + .1, i * Pi / 2 + .7).Stroke(Rgb(0xE4525F), 12);
}

// A barrel roof of corrugated sheets.
void DrawArch(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, low = w / 2 + 14;
    // Sets the curve in by the given amount and leaves it open at the foot. Fill and clip close
    // it, while the rim strokes it open so that no line runs along the eaves.
    const auto arch = [&](double in) -> Canvas& {
        const double high = -(rise - in) * 4 / 3;
        return canvas.Move(-low + in, 6).Curve(-low + in, high, low - in, high, low - in, 6);
    };
    DrawEavesShade(canvas, w);
    arch(0).Close().Fill(Down(-rise, 6, {Mix(plan.wall, White, .3), plan.wall}));
    {
        Inside boards(canvas);
        arch(0).Close().Clip();
        for (double x = -low + 18; x < low; x += 22)
            canvas.Move(x, 6).Line(x, -rise).Stroke(Mix(plan.wall, Bark, .3), 2.5);
    }
    // The first entry names the tuple and thereby fixes the type for the bare braces after it. The
    // darker, wider pass is shifted down by 5 and painted first, so it shows as the rim's shade.
    for (const auto& [colour, width, lower] : {std::tuple{Mix(plan.roof, Bark, .42), 26., 5.}, {plan.roof, 24., 0.}}) {
        Inside rim(canvas, 0, lower);
        arch(6).Stroke(colour, width);
    }
    for (int i = 1; i < 22; ++i) { // rivets along the same curve
        // These values must match arch(6), since the rivets are worked out from its cubic curve by
        // hand. At i 11, t is .5, so x is 0 and y is 1.5 + .75 * high; with rise 96 that is -88.5,
        // the crest of the rim. Starting at 1 and stopping at 21 leaves out both feet.
        const double t = i / 22., u = 1 - t, r = low - 6, high = -(rise - 6) * 4 / 3;
        const double x = r * (-u * u * u - 3 * u * u * t + 3 * u * t * t + t * t * t);
        const double y = 6 * (u * u * u + t * t * t) + high * 3 * u * t;
        canvas.Oval(x, y, 3, 3).Fill(Mix(plan.roof, White, .5));
    }
    DrawRoofWindow(canvas, plan, 0, -rise * .62, 56, 40);
}

// A gable in front of a slope; its wall hides the slope's eaves.
void DrawFrontGable(Canvas& canvas, const HousePlan& plan, double x, double width, double rise)
{
    Inside gable(canvas, x);
    // Needs the slope to be painted already: 14 is deep enough to cover its eaves line, which ends
    // at y 8, and its shade, which ends at y 12.
    canvas.Rect({-width / 2, 0, width, 14}).Fill(plan.wall);
    DrawGable(canvas, plan, width, rise);
    DrawRoofWindow(canvas, plan, 0, -rise * .5, 31, 37);
}

// Two gables with a slope between them.
void DrawWings(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    DrawRoofSlope(canvas, w - 20, 0, rise * .82, plan.roof, 20, 14);
    DrawRoundWindow(canvas, plan, 0, -rise * .34, 17);
    // Each gable spans .165 to .505 of the width from the middle, so its outer edge just passes
    // the wall. The slope is lower, at .82 of the rise, and runs in between.
    for (const double side : Sides)
        DrawFrontGable(canvas, plan, side * w * .335, w * .34, rise);
}

// A slope with one gable in its middle.
void DrawHall(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    DrawRoofSlope(canvas, w, 0, rise * .84, plan.roof, 30);
    DrawFrontGable(canvas, plan, 0, w * .46, rise * .9);
}

// A slope with a gable at its left end.
void DrawCottage(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    DrawRoofSlope(canvas, w, 0, rise * .8, plan.roof, 26, 18);
    DrawRoundWindow(canvas, plan, w * .3, -rise * .32, 14);
    // Covers -.48 to .08 of the width, which leaves the window at .3 free.
    DrawFrontGable(canvas, plan, -w * .2, w * .56, rise);
}

// A slope with a great round window, as in stations.
void DrawArcade(Canvas& canvas, const HousePlan& plan, double rise)
{
    // The window's size depends on the rise alone. At rise 112 the radius is 87 against a slope 81
    // high, so the arch stands above the ridge.
    const double w = plan.width, radius = rise * .78;
    DrawRoofSlope(canvas, w, 0, rise * .72, plan.roof, 30);
    for (const auto& [colour, width, lower] : {std::tuple{Mix(plan.roof, Bark, .42), 19., 6.}, {plan.roof, 17., 0.}})
        canvas.Arc(0, 6 + lower, radius + 8, Pi, 0).Close().StrokeAndFill(colour, width, Mix(plan.wall, White, .35));
    canvas.Arc(0, -2, radius - 10, Pi, 0)
        .Close()
        .FillAndStroke(plan.isRuin ? Paint(Gloom) : Down(-radius, 0, {Rgb(0xFFF3C4), Rgb(0xFAD27E)}), White, 5);
    // Five spokes, 30 degrees apart and from left to right; the flat ones at 0 and 6 would fall on
    // the base line. They use the same centre and radius as the pane.
    for (int i = 1; i < 6; ++i)
        canvas.Move(0, -2).Line((radius - 10) * -std::cos(i * Pi / 6), -2 - (radius - 10) * std::sin(i * Pi / 6));
    canvas.Stroke(White, 4);
    // The hub goes on last to cover the point where the spokes meet.
    canvas.Arc(0, -2, radius * .36, Pi, 0).Close().FillAndStroke(White, White, 4);
}

// The potter's kiln stands behind the shop like a great bottle.
void DrawKiln(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double x = plan.width * .27, top = -rise * .68;
    const auto bottle = [&]() -> Canvas& {
        canvas.Move(x - 70, 8).Curve(x - 74, top * .62, x - 30, top * .7, x - 24, top).Line(x + 24, top);
        return canvas.Curve(x + 30, top * .7, x + 74, top * .62, x + 70, 8).Close();
    };
    // The smoke comes before the bottle, so the kiln covers whatever reaches below its mouth.
    if (!plan.isRuin)
        for (const auto& [dx, dy, radius] : {std::array{6., -22., 12.}, {18., -40., 16.}, {32., -60., 19.}})
            canvas.Oval(x + dx, top + dy, radius, radius * .9).Fill(White.Fade(.66));
    bottle().Fill(Down(top, 0, {Rgb(0xE8AB86), Rgb(0xBD6E4B)}));
    {
        const Inside bricks(canvas, bottle);
        // A brick is left out where row and i agree modulo 4: row 0 lacks bricks 0 and 4, row 3
        // lacks brick 3. Fourteen rows of 13 suit a rise of 256, where the last one starts at
        // about y 1; a taller kiln needs more rows.
        for (int row = 0; row < 14; ++row)
            for (int i = 0; i < 7; ++i)
                if ((row * 5 + i * 3) % 4)
                    canvas.Rect({x - 74 + i * 22. + row % 2 * 11, top + 6 + row * 13., 17, 8}, 2)
                        .Fill(Rgb(0xF0C3A4).Fade(.42));
    }
    canvas.Rect({x - 30, top - 9, 60, 15}, 5).Fill(Rgb(0xF2E2C6));
    canvas.Rect({x - 36, top * .74, 72, 8}, 4).Fill(Rgb(0x7B5A50));
}

// The great cask stands behind the press, with the next load of apples on its lid.
void DrawCask(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double x = plan.width * .29, top = -rise * .74;
    // The apples lie in a zigzag, every second one 9 higher. They are drawn first so that the lid,
    // painted last, covers their undersides.
    for (int i = 0; !plan.isRuin && i < 7; ++i)
        canvas.Oval(x - 36 + i * 12, top - 12 - i % 2 * 9, 11, 11).Fill(i % 3 ? Rgb(0xE4574A) : Rgb(0xF3B944));
    const auto cask = [&]() -> Canvas& {
        canvas.Move(x - 62, 8).Curve(x - 84, top * .3, x - 84, top * .7, x - 58, top).Line(x + 58, top);
        return canvas.Curve(x + 84, top * .7, x + 84, top * .3, x + 62, 8).Close();
    };
    cask().Fill(Down(top, 8, {Rgb(0xE0A566), Rgb(0xA96A3C)}));
    {
        const Inside staves(canvas, cask);
        // Uses the numbers of the cask's own sides scaled by k, so the staves bulge with it and
        // would meet the outline at k 1.
        for (const double k : {-.72, -.43, -.14, .14, .43, .72})
            canvas.Move(x + k * 58, top).Curve(x + k * 84, top * .7, x + k * 84, top * .3, x + k * 62, 8);
        canvas.Stroke(Rgb(0x7C4A2C).Fade(.7), 3.5);
        for (const double up : {.12, .36, .64, .88}) {
            // Wider than the belly on purpose of the clip, which trims the hoops to the cask's
            // sides.
            canvas.Rect({x - 90, top * up - 7, 180, 14}).Fill(Rgb(0x6B7A86));
            canvas.Rect({x - 90, top * up - 6, 180, 4}).Fill(Rgb(0xA9B8C2));
        }
    }
    canvas.Rect({x - 62, top - 7, 124, 13}, 6).Fill(Down(top - 7, top + 6, {Rgb(0xF0C48A), Rgb(0xC98D50)}));
}

// One roof for three homes, with a gable each.
void DrawRowRoof(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    DrawRoofSlope(canvas, w, 0, rise * .78, plan.roof, 24, 16);
    for (const double place : {-1 / 3., 0., 1 / 3.})
        DrawFrontGable(canvas, plan, place * w, w * .2, rise * .7);
}

// Takes .3 of the rise because its entries in the table count the tall piece behind as well: with
// rise 224 the slope is 67 high while the cask's top is at about -166. The window keeps to the
// left, since cask and kiln stand on the right.
void DrawLowHip(Canvas& canvas, const HousePlan& plan, double rise)
{
    DrawRoofSlope(canvas, plan.width, 0, rise * .3, plan.roof, 40, 18);
    DrawRoundWindow(canvas, plan, -plan.width * .2, -rise * .12, 14);
}

// Fields must follow the order in which RoofShape declares them, and those left out take its
// defaults. The functions under before and behind have the same form as those under draw.
constexpr RoofShape Shapes[] = {
    {.name = "hip", .rise = 104, .draw = DrawHip, .hole = {.23, .36}},
    {.name = "thatch", .rise = 112, .draw = DrawThatch},
    {.name = "turf", .rise = 96, .draw = DrawTurf},
    {.name = "mansard", .rise = 92, .draw = DrawMansard, .thing = {0, 1.05}, .hole = {0, .5}, .chimney = 1.3},
    {.name = "terrace",
     .rise = 120,
     .draw = DrawTerrace,
     .thing = {0, .2},
     .thingSize = .95,
     .chimney = .6,
     .before = DrawRail},
    {.name = "balcony",
     .rise = 58,
     .draw = DrawFlatRoof,
     .thing = {0, .41},
     .hole = {.2, .06},
     .chimney = 1.2,
     .before = DrawRail},
    {.name = "loft", .rise = 90, .draw = DrawLoft, .thing = {0, .27}, .chimney = .8},
    {.name = "dome", .rise = 136, .draw = DrawStripedDome, .thing = {0, .95}},
    {.name = "vault", .rise = 98, .draw = DrawVault},
    {.name = "skep", .rise = 118, .draw = DrawSkep, .thing = {0, .97}, .hole = {.02, .42}},
    {.name = "boat", .rise = 98, .draw = DrawBoat, .thing = {0, 1}, .hole = {.2, .42}},
    {.name = "arch", .rise = 96, .draw = DrawArch, .thing = {0, 1.02}, .hole = {.26, .4}},
    {.name = "wings", .rise = 92, .draw = DrawWings, .thing = {0, .8}, .hole = {.01, .4}},
    {.name = "hall", .rise = 100, .draw = DrawHall, .hole = {.33, .42}},
    {.name = "cottage", .rise = 104, .draw = DrawCottage, .thing = {.2, .8}, .hole = {.28, .36}, .chimney = 1.1},
    {.name = "arcade", .rise = 112, .draw = DrawArcade, .thing = {0, .9}, .hole = {.33, .34}},
    {.name = "row", .rise = 92, .draw = DrawRowRoof, .thing = {-1 / 6., .8}, .hole = {.17, .42}, .chimney = 1.16},
    {.name = "cask", .rise = 224, .draw = DrawLowHip, .thing = {-.2, .3}, .hole = {.05, .15}, .behind = DrawCask},
    {.name = "kiln", .rise = 256, .draw = DrawLowHip, .thing = {-.2, .3}, .hole = {.05, .15}, .behind = DrawKiln},
};

} // namespace

// The eaves lie at y and the ridge at y - height. Narrower is taken off each end at the ridge, and
// overhang is added at each end at the foot.
void DrawRoofSlope(Canvas& canvas, double width, double y, double height, Colour colour, double narrower,
                   double overhang)
{
    // For width 300, narrower 44 and overhang 18, the foot reaches 168 to each side and the ridge
    // 106.
    const double low = width / 2 + overhang, high = width / 2 - narrower;
    DrawEavesShade(canvas, width, y);
    canvas.Lines({{-low, y + 4}, {-high, y - height}, {high, y - height}, {low, y + 4}}).Close();
    // Keeps the outline, because the clip below uses it again.
    canvas.FillAndKeep(Down(y - height, y, {Mix(colour, White, .28), colour}));
    {
        Inside slope(canvas);
        canvas.Clip();
        // One row for about every 26 units of height, but at least three: height 104 gives 4 rows,
        // and 67 would round to 3 as well.
        DrawTiles(canvas, low, y - height, y + 6, std::max(3, static_cast<int>(std::lround(height / 26))), colour);
    }
    // Ridge and eaves are stroked after the clip has ended, or their outer halves would be cut
    // off.
    canvas.Move(-high, y - height).Line(high, y - height).Stroke(Mix(colour, White, .45), 9);
    canvas.Move(-low, y + 4).Line(low, y + 4).Stroke(Mix(colour, Bark, .35), 8);
}

// Roofs call this before painting themselves, so that their foot overlaps the upper part of the
// shade on the wall.
void DrawEavesShade(Canvas& canvas, double width, double y)
{
    canvas.Rect({-width / 2, y, width, 12}).Fill(Night.Fade(.2));
}

void DrawBrickChimney(Canvas& canvas, double x, double top, double height)
{
    constexpr double Width = 46;
    canvas.Rect({x - Width / 2, top, Width, height}).Fill(Down(top, top + height, {Rgb(0xD98E6B), Rgb(0xB66A4C)}));
    // Rounding the rows down keeps the last one inside the shaft: height 60 gives 4 rows, ending
    // at 49. Sideways the bricks end at 39 of 46 even in shifted rows, so no clip is needed.
    for (int row = 0; row < static_cast<int>(height / 13); ++row)
        for (int i = 0; i < 2; ++i)
            canvas.Rect({x - Width / 2 + 3 + i * 18 + row % 2 * 7, top + 4 + row * 13, 11, 6}, 2)
                .Fill(Rgb(0xF0C3A4).Fade(.6));
    // The cap stands 11 above top and 7 out on both sides, so the chimney takes more room than the
    // arguments say.
    canvas.Rect({x - Width / 2 - 7, top - 11, Width + 14, 16}, 5).Fill(Rgb(0xF2E2C6));
}

// Each puff is higher, further right, larger and fainter than the last. No plan is passed in, so
// the caller decides whether a chimney smokes.
void DrawSmoke(Canvas& canvas, double x, double top)
{
    struct Puff {
        double x, y, radius, strength;
    };
    for (const Puff& puff : {Puff{6, -26, 12, .66}, {18, -50, 17, .51}, {34, -80, 21, .36}})
        canvas.Oval(x + puff.x, top + puff.y, puff.radius, puff.radius * .9).Fill(White.Fade(puff.strength));
}

// The span points into a table that lives as long as the program, so callers may keep it and own
// nothing.
std::span<const RoofShape> Slopes()
{
    return Shapes;
}

} // namespace fernhill::art
