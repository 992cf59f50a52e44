/*
 * Paints boats, birds, beach things and quay furniture, and turns a row of data into one picture
 * of them. PickOne chooses an entry of the table Sights for the row, and the entry's box and draw
 * function go into a standing picture at map scale. The drawings put (0, 0) on the ground or the
 * water, with negative y going up, and paint from back to front. Foam, hull, pot and flying bird
 * are helpers shared by several sights. The launch comes as hull and trim in separate pictures,
 * which have to fit onto each other.
 */
#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Garden.h"
#include "art/town/HouseParts.h"
#include "art/town/Scenery.h"
#include "art/town/Seaside.h"

#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

// The wider, fainter oval lies 4 lower and shows as a rim around the bright one: for a width of
// 150 its radii are 75 and 12, against 66 and 10.5.
void DrawFoam(Canvas& canvas, double width)
{
    canvas.Oval(0, 4, width / 2, width * .06 + 3).Fill(White.Fade(.4));
    canvas.Oval(0, 0, width * .44, width * .05 + 2).Fill(White.Fade(.85));
}

// Paints only the near side of a boat, so seats, oars and mast have to be drawn before the call
// for the hull to cover their lower parts. half is half the length, and the right end stands 4
// higher than the left.
void DrawHull(Canvas& canvas, double half, double height, Colour colour)
{
    canvas.Move(-half, -height).Curve(-half * .4, -height + 7, half * .4, -height + 7, half, -height - 4);
    canvas.Curve(half * .92, -height * .2, half * .6, 0, half * .5, 0).Line(-half * .5, 0);
    canvas.Curve(-half * .7, 0, -half * .94, -height * .3, -half, -height).Close();
    canvas.Fill(Down(-height, 0, {Mix(colour, White, .25), Mix(colour, Night, .18)}));
    canvas.Move(-half * .86, -height * .42)
        .Curve(-half * .4, -height * .28, half * .4, -height * .28, half * .86, -height * .46);
    canvas.Stroke(White.Fade(.8), 3.4);
    // The same curve as the upper edge of the fill; change both together, or the rail parts from
    // the hull.
    canvas.Move(-half, -height)
        .Curve(-half * .4, -height + 7, half * .4, -height + 7, half, -height - 4)
        .Stroke(Wood.light, 6);
}

void DrawRowboat(Canvas& canvas, Colour colour)
{
    DrawFoam(canvas, 116);
    canvas.Oval(0, -25, 46, 8).Fill(Wood.dark);
    for (const double x : {-16., 16.})
        canvas.Rect({x - 5, -33, 10, 14}, 3).Fill(Wood.light);
    canvas.Move(-34, -30).Line(40, -42).Stroke(Wood.main, 4);
    canvas.Oval(44, -43, 10, 4, -.16).Fill(Wood.light);
    DrawHull(canvas, 56, 26, colour);
}

void DrawSailboat(Canvas& canvas, Colour colour, Colour sail)
{
    DrawFoam(canvas, 150);
    canvas.Move(-2, -26).Line(-2, -166).Stroke(Wood.dark, 6);
    canvas.Move(4, -160).Curve(52, -126, 66, -74, 62, -42).Line(4, -38).Close().Fill(Down(-160, -38, {White, sail}));
    canvas.Move(-8, -146)
        .Curve(-34, -104, -50, -68, -52, -44)
        .Line(-8, -42)
        .Close()
        .Fill(Down(-146, -42, {White, Rgb(0xF3E8D4)}));
    canvas.Move(8, -92).Curve(34, -88, 54, -86, 62, -80).Stroke(colour.Fade(.8), 7);
    canvas.Lines({{0, -166}, {26, -158}, {0, -150}}).Close().Fill(colour);
    // Last, because its rail hides the foot of the mast: that ends at -26, and the middle of the
    // rail lies near -25 and is 6 wide.
    DrawHull(canvas, 70, 30, colour);
}

void DrawBuoy(Canvas& canvas)
{
    DrawFoam(canvas, 46);
    canvas.Lines({{-17, -2}, {-9, -44}, {9, -44}, {17, -2}}).Close().Fill(Down(-44, 0, {Rgb(0xF58A72), Rgb(0xCF3F45)}));
    canvas.Lines({{-14, -18}, {-11, -31}, {11, -31}, {14, -18}}).Close().Fill(White);
    canvas.Oval(0, -48, 6, 6).Fill(Glow(-1, -50, 8, {White, Honey.main}));
}

void DrawSeaRocks(Canvas& canvas)
{
    DrawFoam(canvas, 150);
    // The type of the list is deduced from its first entry alone, so the numbers there need their
    // decimal points to make it a tuple of doubles. The lowest rock comes last and stands in
    // front.
    for (const auto& [x, half, height] : {std::tuple(-30., 34., 56.), {36., 30., 40.}, {4., 26., 32.}}) {
        canvas.Move(x - half, 0).Curve(x - half, -height * .6, x - half * .5, -height, x - half * .1, -height);
        canvas.Curve(x + half * .5, -height, x + half, -height * .5, x + half, 0).Close();
        canvas.Fill(Down(-height, 0, {Rgb(0xCFC4B4), Rgb(0x7F7E86)}));
        canvas.Oval(x - half * .25, -height * .8, half * .36, 5).Fill(White.Fade(.4));
        canvas.Move(x - half * .9, -7).Line(x + half * .9, -7).Stroke(Rgb(0x5E8A62), 7);
    }
    canvas.Oval(-10, 2, 50, 5).Fill(White.Fade(.8));
    // Has no block of its own, so the shifted and shrunken canvas lasts to the end of the
    // function, and whatever uses the scale of the rocks has to come before it. The spot is the
    // top of the tallest rock, 56 high.
    Inside gull(canvas, -32, -56, .34); // rests there
    canvas.Move(-40, -18)
        .Curve(-10, -40, 20, -40, 26, -24)
        .Curve(34, -50, 58, -44, 54, -26)
        .Curve(40, 0, -10, 4, -40, -18)
        .Close()
        .Fill(White);
    canvas.Move(-44, -20).Curve(-10, -36, 14, -30, 18, -16).Curve(0, -4, -26, -8, -44, -20).Fill(Rgb(0x9FB1BD));
    canvas.Lines({{54, -36}, {72, -30}, {54, -26}}).Close().Fill(Honey.main);
}

// A crest that runs up the sand; clips of the map let it come and go.
void DrawWave(Canvas& canvas)
{
    canvas.Move(-120, 0).Curve(-80, -14, -40, -2, 0, -10).Curve(40, -18, 84, -2, 120, -8).Stroke(White.Fade(.85), 6);
    canvas.Move(-100, 10).Curve(-60, 0, -20, 10, 20, 2).Curve(56, -4, 84, 8, 104, 4).Stroke(White.Fade(.45), 4);
}

// ---- Who lives there

void DrawSittingGull(Canvas& canvas)
{
    // Borrows the gull made for roofs. The name has to be one that FindRoofThing knows, since the
    // result is used at once.
    Inside gull(canvas, 0, 3, .46);
    FindRoofThing("gull")->draw(canvas);
}

// High above its shadow.
void DrawFlyingBird(Canvas& canvas, const Tone& plumage, Colour tip, Colour belly)
{
    // The shadow stays on the ground, so it must come before Translate, which lifts everything
    // after it by 112: the wing tops at -46 end up at -158. Far wing, tail, body and near wing
    // then overlap in that order.
    canvas.Oval(0, 0, 24, 5).Fill(Night.Fade(.13));
    canvas.Translate(0, -112);
    canvas.Move(2, -4).Curve(6, -28, 24, -44, 48, -46).Curve(38, -32, 26, -16, 20, -2).Close();
    canvas.Fill(Down(-46, -2, {plumage.dark, plumage.light}));
    canvas.Lines({{-28, 2}, {-46, -4}, {-44, 8}}).Close().Fill(belly);
    canvas.Move(-32, 3).Curve(-14, -12, 14, -14, 26, -10).Curve(38, -14, 42, -2, 34, 3).Curve(16, 14, -14, 12, -32, 3);
    canvas.Fill(Down(-12, 12, {belly, Mix(belly, plumage.main, .35)}));
    canvas.Lines({{38, -6}, {50, -1}, {37, 1}}).Close().Fill(Honey.main);
    canvas.Oval(32, -6, 2, 2.4).Fill(Ink);
    canvas.Move(14, -6).Curve(4, -32, -26, -46, -58, -40).Curve(-40, -26, -20, -8, -8, 2).Close();
    canvas.Fill(Down(-46, 2, {plumage.main, Mix(plumage.light, White, .5)}));
    canvas.Move(-34, -42).Curve(-44, -43, -52, -42, -58, -40).Curve(-50, -34, -44, -30, -38, -25).Close().Fill(tip);
}

void DrawFlyingGull(Canvas& canvas)
{
    DrawFlyingBird(canvas, {Rgb(0xC5D0D7), Rgb(0x9DAFBC), Rgb(0x818F9B)}, Rgb(0x3F4650), White);
}

// The village has its name from them.
void DrawLark(Canvas& canvas)
{
    // Shrinks the shadow and the flying height as well: the lark is 112 * .8 = 89.6 above the
    // ground.
    Inside small(canvas, 0, 0, .8);
    DrawFlyingBird(canvas, {Rgb(0xD9B184), Rgb(0xB07E4E), Rgb(0x8C5F38)}, Rgb(0x6B4527), Rgb(0xFBE7C8));
}

// It looks whose boat that is.
void DrawSwimmingSeal(Canvas& canvas)
{
    {
        // Cuts the seal off at y = -2, the water line. The foam comes after the block because it
        // reaches below that line, where the clip would remove it, and it covers the cut.
        const Inside above(canvas, [&] { canvas.Rect({-50, -80, 100, 78}); });
        DrawEmoji(canvas, "🦭", 0, -20, 66, 0);
    }
    DrawFoam(canvas, 74);
}

void DrawBeachCrab(Canvas& canvas)
{
    canvas.Oval(1, 1, 15, 4).Fill(Bark.Fade(.25));
    DrawEmoji(canvas, "🦀", 0, -11, 32, 0);
}

void DrawRailing(Canvas& canvas)
{
    constexpr double Half = 75;
    // Posts stand at -75, -25, 25 and 75. The step of 50 is a third of 2 * Half and has to follow
    // if Half changes, or the rails no longer end at a post.
    for (int i = 0; i < 4; ++i) {
        const double x = -Half + i * 50;
        canvas.Oval(x + 3, 1, 8, 3).Fill(GroundShade.Fade(.25));
        canvas.Rect({x - 4, -36, 8, 37}, 3).Fill(Down(-36, 0, {White, Rgb(0xDCE3E6)}));
        canvas.Oval(x, -38, 6, 6).Fill(QuayPaint);
    }
    for (const double y : {-30., -16.})
        canvas.Rect({-Half, y, 2 * Half, 5}, 2).Fill(White);
}

void DrawBollard(Canvas& canvas)
{
    canvas.Oval(2, 1, 15, 5).Fill(GroundShade.Fade(.3));
    canvas.Rect({-9, -24, 18, 25}, 4).Fill(Down(-24, 0, {Rgb(0x6E8296), Rgb(0x3D4C5E)}));
    canvas.Oval(0, -25, 13, 7).Fill(Rgb(0x8BA0B4));
    for (const double y : {-14., -9.})
        canvas.Move(-10, y).Curve(-4, y + 4, 4, y + 4, 10, y).Stroke(Rope, 4);
}

void DrawPot(Canvas& canvas, double x, double y)
{
    // Moves the origin to the foot of the pot for the rest of the function, so callers stack pots
    // by x and y alone.
    Inside pot(canvas, x, y);
    const auto frame = [&]() -> Canvas& {
        return canvas.Move(-25, 0).Line(-25, -14).Curve(-22, -36, 22, -36, 25, -14).Line(25, 0).Close();
    };
    frame().Fill(Rgb(0x7A5A40).Fade(.55));
    {
        const Inside net(canvas, frame);
        // Each pass adds two crossing lines, and one Stroke paints them all. The start lies far
        // outside the frame because a line moves 36 sideways on its way up: the first one leaning
        // right gets no further than -24, just inside the left edge.
        for (double i = -60; i < 60; i += 9)
            canvas.Move(i, 4).Line(i + 36, -38).Move(i + 36, 4).Line(i, -38);
        canvas.Stroke(Rgb(0x5FB3A6), 1.8);
    }
    for (const double rib : {-23., 0., 23.})
        canvas.Move(rib, 0).Curve(rib, -20, rib * .8, -32, rib * .7, -33).Stroke(Wood.main, 4);
    canvas.Rect({-28, -4, 56, 7}, 3).Fill(Down(-4, 3, {Wood.light, Wood.dark}));
}

void DrawPots(Canvas& canvas)
{
    DrawPot(canvas, -28, 0);
    DrawPot(canvas, 30, 2);
    // The arch of a pot peaks at about -30.5, so a third one lifted by 30 rests on the other two.
    // It is drawn after them to stand in front.
    DrawPot(canvas, 2, -30);
    canvas.Oval(56, -2, 13, 5).StrokeTwice(RopeShade, 6, Rope, 3.6);
    canvas.Oval(-58, -7, 8, 10).Fill(Down(-17, 3, {Rgb(0xFFB58A), Rgb(0xD9573C)}));
}

void DrawSandcastle(Canvas& canvas)
{
    canvas.Oval(0, 1, 58, 12).Fill(CastleSand.dark.Fade(.7));
    for (const auto& [x, half, height] : {std::tuple(0., 20., 62.), {-32., 16., 42.}, {32., 16., 42.}}) {
        canvas.Lines({{x - half, 2}, {x - half * .74, -height}, {x + half * .74, -height}, {x + half, 2}}).Close();
        canvas.Fill(Down(-height, 2, {CastleSand.light, CastleSand.main, CastleSand.dark}));
        // The three teeth are centred on the tower: for half = 20 they start at -16.8, -4.4 and 8
        // and are 8.8 wide, so the last ends at 16.8.
        for (int i = 0; i < 3; ++i)
            canvas.Rect({x - half * .84 + i * half * .62, -height - 7, half * .44, 10}, 2).Fill(CastleSand.light);
    }
    canvas.Rect({-26, -22, 52, 24}, 4).Fill(Down(-22, 2, {CastleSand.light, CastleSand.main}));
    canvas.Arc(0, -2, 8, Pi, 0).Close().Fill(Rgb(0x8A6238));
    canvas.Move(0, -66).Line(0, -94).Stroke(Wood.dark, 3);
    canvas.Lines({{1, -94}, {24, -86}, {1, -78}}).Close().Fill(Berry.light);
    for (const double x : {-30., 30.})
        canvas.Oval(x, -20, 4, 4).Fill(Rgb(0xF7B9A6));
}

void DrawTowel(Canvas& canvas)
{
    canvas.Lines({{-44, 0}, {-30, -34}, {46, -34}, {36, 0}}).Close().Fill(Bark.Fade(.25));
    // Each stripe is .1 wider than its step, 13.5 against 13.4 in front and 12.9 against 12.8
    // behind, so no gap shows between neighbours. The far edge is shorter and starts 14 further
    // right, which makes the towel lie flat.
    for (int i = 0; i < 6; ++i) {
        const double low = -46 + i * 13.4, high = -32 + i * 12.8;
        canvas.Lines({{low, -3}, {high, -36}, {high + 12.9, -36}, {low + 13.5, -3}})
            .Close()
            .Fill(i % 2 ? White : Rgb(0x5FBAC6));
    }
    canvas.Oval(56, -12, 15, 15).Fill(Glow(51, -18, 22, {White, Rgb(0xF58A72)})); // a ball
    // Radians, about 60 degrees apart. The turned canvas ends with each pass, so the turns do not
    // add up.
    for (const double turn : {0., 1.05, 2.1}) {
        Inside stripe(canvas, 56, -12, 1, turn);
        canvas.Oval(0, 0, 4.5, 15).Stroke(White.Fade(.85), 2.4);
    }
}

void DrawQuayLamp(Canvas& canvas)
{
    canvas.Oval(3, 1, 16, 5).Fill(GroundShade.Fade(.28));
    for (const double side : {-1., 1.})
        canvas.Oval(side * 25, -124, 34, 34)
            .Fill(Glow(side * 25, -124, 34, {Honey.light.Fade(.7), Honey.light.Fade(0)}));
    canvas.Rect({-11, -14, 22, 15}, 5).Rect({-4, -128, 8, 128}, 3).Fill(Down(-128, 0, {White, Rgb(0xCFDCE0)}));
    canvas.Rect({-4, -70, 8, 10}).Rect({-4, -40, 8, 10}).Fill(QuayPaint);
    // Peaks at -137.5, a quarter of -112 plus three quarters of -146, so the knob at -141 with its
    // radius of 6 rests on it.
    canvas.Move(-25, -112).Curve(-25, -146, 25, -146, 25, -112).Stroke(White, 6);
    for (const double side : {-1., 1.}) {
        canvas.Oval(side * 25, -112, 12, 13).Fill(Glow(side * 25 - 3, -116, 15, {White, Honey.light, Honey.main}));
        canvas.Arc(side * 25, -120, 13, Pi, 0).Close().Fill(QuayPaint);
    }
    canvas.Oval(0, -141, 6, 6).Fill(Honey.main);
}

void DrawQuaySeat(Canvas& canvas)
{
    canvas.Oval(2, 1, 56, 8).Fill(GroundShade.Fade(.26));
    for (const double x : {-42., 42.})
        canvas.Rect({x - 4, -58, 8, 60}, 3).Fill(Down(-58, 0, {White, Rgb(0xCFDCE0)}));
    for (const double y : {-58., -45.})
        canvas.Rect({-52, y, 104, 10}, 4).Fill(Down(y, y + 10, {Rgb(0x7CCBD3), QuayPaint}));
    canvas.Rect({-54, -30, 108, 11}, 5).Fill(Down(-30, -19, {Rgb(0x7CCBD3), QuayPaint}));
    canvas.Rect({-52, -20, 104, 5}, 2).Fill(Rgb(0x2C7C88));
}

// Painted, and left to dry keel up.
void DrawKeel(Canvas& canvas)
{
    canvas.Oval(3, 1, 72, 10).Fill(GroundShade.Fade(.26));
    for (const double x : {-38., 38.})
        canvas.Rect({x - 5, -12, 10, 14}, 3).Fill(Wood.dark);
    const auto hull = [&]() -> Canvas& {
        canvas.Move(-74, -10).Curve(-62, -34, -34, -50, 0, -50).Curve(34, -50, 62, -34, 74, -10);
        return canvas.Close();
    };
    hull().Fill(Down(-50, -10, {Rgb(0xFFC9B0), Rgb(0xEE8466), Rgb(0xCF5F4B)}));
    {
        // The clip lets the white band be a plain rectangle, wider than the boat, and gives its
        // ends the curve of the hull.
        const Inside planks(canvas, hull);
        canvas.Rect({-80, -18, 160, 9}).Fill(White);
        for (const double up : {26., 37.})
            canvas.Move(-70, -up + 12)
                .Curve(-30, -up - 6, 30, -up - 6, 70, -up + 12)
                .Stroke(Rgb(0x9C4424).Fade(.5), 2.6);
    }
    // Follows the crest of the hull, which peaks at -50; this line peaks at -51 and, drawn after
    // the planks, lies on top.
    canvas.Move(-44, -42).Curve(-16, -54, 16, -54, 44, -42).Stroke(Rgb(0x9C4424), 6);
}

void DrawBeachGrass(Canvas& canvas)
{
    constexpr Colour Blades[] = {Rgb(0x9DB66A), Rgb(0xC9D08A), Rgb(0x7FA05A), Rgb(0xE0D79A)};
    Dice dice(14);
    canvas.Oval(0, -2, 50, 11).Fill(Rgb(0xF3E1B2));
    for (int i = 0; i < 34; ++i) {
        // Later values build on x. Blades get shorter towards the sides, at most 52 tall in the
        // middle and 32 at x = 40, and lean more to the right there: by 14 to 28, against 2 to 16
        // in the middle. Adding or moving a roll changes what the blades after it get.
        const double x = dice.Between(-40, 40), tall = dice.Between(20, 52 - std::abs(x) * .5),
                     lean = 8 + x * .3 + dice.Between(-6, 8);
        canvas.Move(x - 2, 3).Curve(x, -tall * .5, x + lean * .4, -tall * .9, x + lean, -tall);
        canvas.Curve(x + lean * .5 + 3, -tall * .8, x + 3, -tall * .4, x + 3, 3).Close().Fill(Blades[i % 4]);
    }
}

// ---- What lies in the way

void DrawBuriedBucket(Canvas& canvas)
{
    canvas.Oval(2, 3, 64, 9).Fill(GroundShade.Fade(.25));
    canvas.Move(-62, 4).Curve(-52, -16, -34, -22, -18, -38).Curve(-2, -52, 20, -36, 34, -24);
    canvas.Curve(50, -16, 58, -4, 64, 4)
        .Close()
        .FillAndStroke(Down(-48, 4, {Rgb(0xFDF1CF), Rgb(0xF0D79C), Rgb(0xD9B673)}), Rgb(0xB98F50), 2);
    // Lower ripples start further left because the heap widens: -60 - y * .6 gives -43.2 at y =
    // -28 and -55.2 at y = -8.
    for (const double y : {-28., -18., -8.})
        canvas.Move(-34 - y * .6 - 26, y + 6)
            .Curve(-16, y - 4, 8, y + 6, 34, y + 4)
            .Stroke(Rgb(0xC9A05E).Fade(.7), 2.2);
    {
        // Halves and tilts the bucket. The block ends this before the last stroke, which is
        // measured on the scale of the heap.
        Inside bucket(canvas, 26, -18, .5, .5);
        canvas.Lines({{-28, -50}, {28, -50}, {20, 0}, {-20, 0}})
            .Close()
            .Fill(Down(-50, 0, {Rgb(0xF58A72), Rgb(0xD9483F)}));
        canvas.Rect({-32, -56, 64, 11}, 5).Fill(Rgb(0xFFB59E));
        canvas.Move(-26, -52).Curve(-22, -88, 22, -88, 26, -52).Stroke(Stone.light, 4);
    }
    canvas.Move(-52, -2).Curve(-36, -14, -24, -10, -8, -24).Stroke(Rgb(0xB9A184), 7);
}

void DrawTangledNets(Canvas& canvas)
{
    canvas.Oval(6, 3, 50, 9).Fill(GroundShade.Fade(.25));
    // Goes first, so that the heap of nets lies over its right side.
    DrawPot(canvas, -18, 0);
    const auto heap = [&]() -> Canvas& {
        canvas.Move(-30, 4).Curve(-24, -20, -4, -38, 14, -36).Curve(38, -34, 50, -16, 54, 4);
        return canvas.Close();
    };
    heap().FillAndStroke(Down(-36, 4, {Rgb(0x7FC7B8), Rgb(0x3F8C88)}), Rgb(0x2C6A68), 2);
    {
        const Inside net(canvas, heap);
        for (double i = -70; i < 70; i += 8)
            canvas.Move(i, 6)
                .Curve(i + 8, -14, i + 24, -26, i + 34, -40)
                .Move(i + 34, 6)
                .Curve(i + 26, -14, i + 8, -26, i, -40);
        canvas.Stroke(White.Fade(.5), 1.5);
    }
    for (const auto& [x, y] : {std::pair(-20., -4.), {2., -28.}, {26., -32.}, {44., -12.}, {20., -8.}})
        canvas.Oval(x, y, 7, 6).FillAndStroke(Down(y - 6, y + 6, {Rgb(0xFFB58A), Rgb(0xE0693C)}), Rgb(0x9C4424), 1.4);
}

void DrawSeaweed(Canvas& canvas)
{
    constexpr Colour Weed[] = {Rgb(0x5F8F4C), Rgb(0x8B8A3E), Rgb(0x74A85A), Rgb(0x9C6B3C)};
    Dice dice(6);
    canvas.Oval(3, 2, 54, 9).Fill(GroundShade.Fade(.25));
    canvas.Oval(0, -6, 46, 13).Fill(Rgb(0x4E7440));
    for (int i = 0; i < 22; ++i) {
        // The minus turns the roll into a height. Strands start up to 26 high in the middle but
        // only up to 8 at x = 40, which rounds the heap.
        const double x = dice.Between(-40, 40), y = -dice.Between(0, 26 - std::abs(x) * .45),
                     lean = dice.Between(-18, 18);
        canvas.Move(x, y + 4)
            .Curve(x + lean * .2, y - 8, x + lean * 1.2, y - 6, x + lean, y - 20)
            .StrokeTwice(Rgb(0x3E5F35), 8.6, Weed[i % 4], 6);
        // The same i % 4 picks the colour, so bubbles hang only on strands of the first one: i =
        // 0, 4, 8, 12, 16 and 20.
        if (i % 4 == 0)
            canvas.Oval(x + lean * .8, y - 13, 4, 5).Fill(Mix(Weed[i % 4], White, .4));
    }
    canvas.Star(18, -18, 11, 5, .45).FillAndStroke(Rgb(0xF08A5C), Rgb(0xB9552F), 1.6);
}

void DrawHulk(Canvas& canvas)
{
    canvas.Oval(2, 2, 74, 10).Fill(GroundShade.Fade(.25));
    // Tilts everything to the end of the function, the grass included. The shadow is drawn before
    // it and stays level.
    Inside boat(canvas, 0, 0, 1, -.1);
    canvas.Oval(0, -30, 62, 11).Fill(Rgb(0x5C4433));
    for (const double x : {-30., 0., 30.})
        canvas.Rect({x - 4, -39, 8, 18}, 3).Fill(Rgb(0xC9A57C));
    DrawHull(canvas, 74, 32, Rgb(0x8FB0B4));
    canvas.Lines({{-4, -24}, {8, -28}, {14, -20}, {30, -22}, {34, -10}, {20, -5}, {10, -9}, {-2, -6}, {-8, -14}})
        .Close()
        .Fill(Hollow);
    canvas.Move(6, -26).Line(8, -6).Move(22, -22).Line(22, -5).Stroke(OldBeam, 3.4);
    for (const double x : {-56., -40., 48.})
        DrawDryGrass(canvas, x, 4, .75);
}

// ---- A fishing boat under way, from the side, from ahead and from behind. Its hull is white here and tinted by the
// game.

void DrawLaunchSide(Canvas& canvas)
{
    // Holds nothing but the hull, since a tint reaches all that is painted here. Whatever has to
    // keep its own colour belongs in the trim.
    canvas.Move(-92, -34)
        .Line(90, -46)
        .Curve(84, -18, 70, 0, 58, 0)
        .Line(-74, 0)
        .Curve(-86, -6, -92, -20, -92, -34)
        .Close();
    canvas.Fill(Down(-46, 0, {White, Rgb(0xCFCBC8)}));
}

void DrawLaunchSideTrim(Canvas& canvas)
{
    canvas.Rect({-36, -82, 58, 44}, 5).Fill(Down(-82, -38, {White, Rgb(0xEFE4D0)}));
    canvas.Rect({-28, -74, 18, 18}, 3).Rect({-4, -74, 18, 18}, 3).Fill(Down(-74, -56, {Rgb(0xD3EEF6), Rgb(0x7FBBD3)}));
    canvas.Rect({-42, -89, 70, 9}, 4).Fill(QuayPaint);
    canvas.Move(46, -42).Line(46, -118).Move(46, -112).Line(84, -58).Stroke(Wood.dark, 4);
    canvas.Lines({{48, -118}, {72, -110}, {48, -102}}).Close().Fill(Honey.main);
    // Lies along the upper edge of the hull, from (-92, -34) to (90, -46), and reaches 2 to 3
    // beyond it, so it hides that edge. A change in DrawLaunchSide has to be repeated here.
    canvas.Move(-94, -34).Line(93, -46).Stroke(Paper, 6);
    canvas.Move(-86, -16).Line(76, -22).Stroke(White.Fade(.7), 4);
    DrawPot(canvas, -66, -34);
    canvas.Move(-104, 2).Curve(-60, -6, 40, -6, 84, 2).Stroke(White.Fade(.85), 7);
    canvas.Move(66, 0).Curve(84, -12, 98, -8, 112, 2).Stroke(White, 6);
}

void DrawLaunchEnd(Canvas& canvas)
{
    // Symmetrical, so one hull serves for both views; the trim tells bow from stern.
    canvas.Move(-37, -46)
        .Line(37, -46)
        .Curve(34, -20, 22, 0, 12, 0)
        .Line(-12, 0)
        .Curve(-22, 0, -34, -20, -37, -46)
        .Close();
    canvas.Fill(Down(-46, 0, {White, Rgb(0xCFCBC8)}));
}

// The choice is a template parameter because Sight::draw takes a canvas and nothing else: each
// value gives a function of its own that fits the table.
template <bool IsBow>
void DrawLaunchEndTrim(Canvas& canvas)
{
    canvas.Rect({-24, -90, 48, 44}, 5).Fill(Down(-90, -46, {White, Rgb(0xEFE4D0)}));
    canvas.Rect({-18, -82, 36, 18}, 4).Fill(Down(-82, -64, {Rgb(0xD3EEF6), Rgb(0x7FBBD3)}));
    canvas.Rect({-29, -97, 58, 9}, 4).Fill(QuayPaint);
    canvas.Move(0, -96).Line(0, -124).Stroke(Wood.dark, 4);
    canvas.Move(-39, -47).Line(39, -47).Stroke(Paper, 6);
    if (IsBow)
        canvas.Move(0, -44).Line(0, -4).Stroke(Rgb(0x8A7F78).Fade(.5), 4);
    else
        canvas.Oval(0, -26, 10, 10).Stroke(Rgb(0xE4525F), 6);
    for (const double side : {-1., 1.})
        canvas.Move(side * 8, 2).Curve(side * 26, -8, side * 40, -4, side * 52, 6).Stroke(White.Fade(.9), 6);
}

// Binds the paint at compile time, so that one drawing fills several entries of the table. The
// underscore keeps the parameter from hiding the type Colour.
template <unsigned Colour_, unsigned Sail>
void DrawPaintedSailboat(Canvas& canvas)
{
    DrawSailboat(canvas, Rgb(Colour_), Rgb(Sail));
}

template <unsigned Colour_>
void DrawPaintedRowboat(Canvas& canvas)
{
    DrawRowboat(canvas, Rgb(Colour_));
}

// The box gives left, top, width and height in the units of the drawing, measured from the
// drawing's own (0, 0). draw is a plain function pointer, so a lambda with captures does not fit.
struct Sight {
    std::string_view name;
    Box box;
    void (*draw)(Canvas&);
};

// Hull and trim share a box, so their pictures have the same frame and can be laid over each
// other. Side runs from -110 to 118 across and from -126 to 12 down; it has to hold both drawings.
constexpr Box Side{-110, -126, 228, 138}, End{-58, -130, 116, 144};
constexpr Sight Sights[] = {
    {"launch side", Side, DrawLaunchSide},
    {"launch side trim", Side, DrawLaunchSideTrim},
    {"launch end", End, DrawLaunchEnd},
    {"launch bow trim", End, DrawLaunchEndTrim<true>},
    {"launch stern trim", End, DrawLaunchEndTrim<false>},
    {"red rowboat", {-66, -56, 132, 72}, DrawPaintedRowboat<0xE4645A>},
    {"blue rowboat", {-66, -56, 132, 72}, DrawPaintedRowboat<0x4F93CC>},
    {"red sailboat", {-84, -174, 168, 194}, DrawPaintedSailboat<0xD9483F, 0xFFE2B0>},
    {"blue sailboat", {-84, -174, 168, 194}, DrawPaintedSailboat<0x3F6E9A, 0xF7B9A6>},
    {"buoy", {-28, -58, 56, 70}, DrawBuoy},
    {"sea rocks", {-84, -86, 168, 110}, DrawSeaRocks},
    {"wave", {-126, -22, 252, 40}, DrawWave},
    {"sitting gull", {-36, -50, 74, 58}, DrawSittingGull},
    {"flying gull", {-62, -164, 116, 172}, DrawFlyingGull},
    {"lark", {-50, -132, 94, 138}, DrawLark},
    {"swimming seal", {-42, -62, 84, 74}, DrawSwimmingSeal},
    {"crab", {-18, -28, 36, 34}, DrawBeachCrab},
    {"railing", {-84, -48, 172, 54}, DrawRailing},
    {"bollard", {-20, -36, 40, 44}, DrawBollard},
    {"lobster pots", {-74, -70, 148, 82}, DrawPots},
    {"sandcastle", {-64, -102, 128, 118}, DrawSandcastle},
    {"towel", {-50, -42, 126, 50}, DrawTowel},
    {"quay lamp", {-62, -162, 124, 172}, DrawQuayLamp},
    {"quay seat", {-60, -66, 122, 78}, DrawQuaySeat},
    {"upturned boat", {-78, -58, 158, 72}, DrawKeel},
    {"beach grass", {-54, -60, 116, 72}, DrawBeachGrass},
    {"sand", {-72, -62, 144, 82}, DrawBuriedBucket},
    {"nets", {-54, -46, 118, 64}, DrawTangledNets},
    {"seaweed", {-62, -56, 124, 68}, DrawSeaweed},
    {"hulk", {-82, -58, 164, 74}, DrawHulk},
};

} // namespace

// Picks in the same way as Shoreline, but returns the drawing alone, without box or scale.
Draw ReadShoreline(const Row& row)
{
    return PickOne(row, Sights).draw;
}

// What floats on the sea, stands on its quays or has been washed up.
Pictures Shoreline(const Row& row)
{
    const Sight& sight = PickOne(row, Sights);
    // The picture is named after the row and not after the sight, so two rows can show the same
    // sight under different names.
    return {StandingPicture(row.Name(), sight.box, MapScale, sight.draw)};
}

} // namespace fernhill::art
