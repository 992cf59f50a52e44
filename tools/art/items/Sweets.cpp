/*
 * Draws eight sweets as vector pictures and offers them as a table that pairs an emoji with its
 * drawing function. Each function works from back to front: a lambda lays down a path, a helper
 * such as DrawBody paints it in a Tone, and later shapes cover the loose ends of earlier ones, so
 * the order of the calls is part of the picture. Inside puts a shift, scale and turn, or a clip,
 * on the canvas for as long as the object lives, which is why some steps sit in a block of their
 * own. Nothing is remembered between calls.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

// A Tone runs from light through main to dark, and the drawing code picks highlights, fills and
// edges by those three names. Keep that order in a new one, or its shading turns inside out.
constexpr Tone Caramel{Rgb(0xFFD072), Rgb(0xF59A2C), Rgb(0xA04E16)}, Candy{Rgb(0xFFB4C8), Rgb(0xF4507E), Rgb(0x9E2450)},
    Biscuit{Rgb(0xFFD996), Rgb(0xEBA452), Rgb(0x96531F)}, Wrapper{Rgb(0xCDA8F4), Rgb(0x8A55CC), Rgb(0x4A2A86)},
    Custard{Rgb(0xFFF6B8), Rgb(0xFFD658), Rgb(0xBE7E20)}, Pistachio{Rgb(0xE6F7B4), Rgb(0xACD868), Rgb(0x5E8E34)},
    Waffle{Rgb(0xFFCE80), Rgb(0xEB9A40), Rgb(0x9C531C)}, Burnt{Rgb(0xE08A3C), Rgb(0xAD4F18), Rgb(0x6C2C10)};

void DrawToffee(Canvas& canvas)
{
    const Inside here(canvas, 0, 0, 1, -.42);
    // The inner end is a point at x 26, while the body reaches x 40, so painting the body
    // afterwards hides the joint.
    const auto wing = [&] {
        canvas.Move(26, 0).Line(56, -40).Line(61, -24).Line(71, -16).Line(66, 0).Line(71, 16).Line(61, 24);
        canvas.Line(56, 40).Close();
    };
    BothSides(canvas, [&] {
        DrawBody(canvas, Caramel, wing);
        // The factors .5 and 1.3 make the two folds fan outwards: for y = 10 the line goes from
        // (44, 5) to (60, 13), and -10 gives its mirror image.
        for (const double y : {-10., 10.})
            canvas.Move(44, y * .5).Line(60, y * 1.3).Stroke(Caramel.dark.Fade(.55), 3.5);
    });
    const auto body = [&] { canvas.Rect({-40, -35, 80, 70}, 33); };
    DrawBody(canvas, Caramel, body, 14);
    {
        const Inside clipped(canvas, body);
        // The stripes run from y 38 to -38 though the body ends at 35 and -35, so the clip cuts
        // their ends along the outline.
        for (const double x : {-22., 2., 26.})
            canvas.Move(x - 10, 38).Curve(x - 12, 9, x + 8, -9, x + 8, -38).Stroke(Cream.light.Fade(.85), 10);
    }
    DrawShine(canvas, -15, -21, 25, -.2);
}

void DrawLollipop(Canvas& canvas)
{
    constexpr Colour Swirls[] = {Rgb(0xFF3F7E), Rgb(0xFFC91F), Rgb(0x1FBCD2)};
    constexpr double Radius = 54, Twist = 3.4;
    const Inside here(canvas, -9, -10, 1, -.6);
    DrawCord(canvas, Caramel, [&] { canvas.Move(0, 30).Line(0, 84); }, 11);
    const auto disc = [&] { canvas.Oval(0, 0, Radius, Radius); };
    DrawBody(canvas, Candy, disc, 14);
    {
        const Inside clipped(canvas, disc);
        // This white is what shows between the arms. With three swirls a step is about 2.09
        // radians, and an arm takes .66 of it, which leaves about a third of the way round
        // uncovered.
        canvas.Cover(White);
        const double step = 2 * Pi / std::size(Swirls);
        // Adds one point of a spiral edge. The angle grows with the distance from the centre, by
        // 3.4 radians over the full length, and the reach goes to 1.1 radii, about 59 for a disc
        // of 54, so the tips end beyond the clip.
        const auto arm = [&](double angle, double along) {
            const double turn = angle + Twist * along, reach = Radius * 1.1 * along;
            canvas.Line(reach * std::cos(turn), reach * std::sin(turn));
        };
        for (size_t swirl = 0; swirl < std::size(Swirls); ++swirl) {
            // One edge is followed outwards and the other back to the centre, so the points go
            // round the arm in order. Repeated steps of .05 are not exact in binary, but even if
            // the last one stopped at .95 the reach would be 56, still outside the disc.
            for (double along = 0; along <= 1; along += .05)
                arm(swirl * step, along);
            for (double along = 1; along >= 0; along -= .05)
                arm((swirl + .66) * step, along);
            canvas.Close().Fill(Swirls[swirl]);
        }
        // The line is centred on the edge of the disc and the clip is still on, so just the inner
        // half of its 8 units shows.
        canvas.Oval(0, 0, Radius, Radius).Stroke(Candy.dark.Fade(.35), 8);
    }
    DrawShine(canvas, -20, -30, 28, -.2);
}

void DrawCookie(Canvas& canvas)
{
    // The arc leaves out one radian at the upper right, from -1.15 to -.15. The three curves cross
    // that gap and end at (56, -8), next to the arc's start at about (56.4, -8.5), so Close has
    // almost nothing to bridge.
    const auto round = [&] {
        canvas.Arc(0, 0, 57, -.15, 2 * Pi - 1.15); // somebody had a bite
        canvas.Curve(16, -36, 24, -30, 29, -31).Curve(26, -18, 34, -14, 42, -17).Curve(42, -10, 48, -6, 56, -8).Close();
    };
    constexpr struct {
        double x, y, size, turn;
    } Chunks[] = {{-28, -24, 11, .3}, {2, -34, 9, -.4}, {-2, -4, 12, .2}, {-34, 12, 10, -.3},
                  {26, 12, 11, .5},   {-8, 34, 10, .1}, {22, 38, 7, -.5}};
    DrawBody(canvas, Biscuit, round, 14);
    // A chunk is drawn at a nominal size of 10 and scaled from there: size 11 gives a factor of
    // 1.1 and a width of 22. There is no clip, so place and size together must keep a chunk inside
    // the outline and away from the bite.
    for (const auto& [x, y, size, turn] : Chunks) {
        const Inside chunk(canvas, x, y, size / 10, turn);
        canvas.Rect({-10, -8, 20, 17}, 5.5).Fill(Cocoa.dark);
        canvas.Rect({-8, -6, 15, 12}, 4.5).Fill(Cocoa.main);
        canvas.Oval(-3, -3, 3.5, 2.2).Fill(Cocoa.light);
    }
}

void DrawChocolate(Canvas& canvas)
{
    const Inside here(canvas, 0, 0, 1, .5);
    DrawBody(canvas, Cocoa, [&] { canvas.Rect({-38, -62, 76, 90}, 7); });
    for (const double y : {-57., -30.})
        for (const double x : {-33., 2.})
            DrawBody(canvas, Cocoa, [&] { canvas.Rect({x, y, 31, 23}, 4); }, 6);
    // The zigzag peaks at y -20 and so covers the foot of the lower squares, which end at -7. Its
    // straight bottom at y 30 vanishes under the wrapper, which starts at 4.
    const auto foil = [&] {
        canvas.Lines({{-42, 30}, {-42, -6}, {-28, -18}, {-14, -6}, {2, -20}, {16, -8}, {30, -20}, {42, -8}, {42, 30}});
        canvas.Close();
    };
    DrawBody(canvas, Gilt, foil, 6);
    DrawBody(canvas, Wrapper, [&] { canvas.Rect({-43, 4, 86, 60}, 5); }, 12);
    // The label is 28 high from y 20, so its middle is 34, the height at which the star is
    // centred.
    canvas.Rect({-43, 20, 86, 28}).Fill(Cream.light);
    canvas.Star(0, 34, 12).Fill(Candy.main);
}

void DrawDoughnut(Canvas& canvas)
{
    const auto icing = [&] {
        canvas.Move(-59, -2).Curve(-58, -60, 58, -60, 59, -2).Curve(60, 18, 48, 14, 42, 22);
        canvas.Curve(36, 34, 22, 24, 14, 32).Curve(4, 42, -12, 38, -18, 30).Curve(-26, 24, -34, 34, -44, 24);
        canvas.Curve(-50, 16, -60, 18, -59, -2);
    };
    DrawBody(canvas, Crust, [&] { canvas.Oval(0, 8, 63, 50); }, 16);
    DrawBody(canvas, Icing, icing);
    // The three ovals share their lowest point, y 7, while their tops step down from -19 to -13 to
    // -5. That leaves crescents at the far side only, which makes the hole look deep; a change to
    // one centre or height needs the same sum in the others.
    canvas.Oval(0, -6, 20, 13).Fill(Icing.dark);
    canvas.Oval(0, -3, 17, 10).Fill(Crust.dark);
    canvas.Oval(0, 1, 14, 6).Fill(Crust.main);
    constexpr Colour Sprinkles[] = {White, Rgb(0xFFD84A), Rgb(0x58C8DC), Rgb(0x9BDC5A)};
    constexpr Point Places[] = {{-44, -6}, {-34, -24}, {-14, -34}, {8, -30}, {28, -28},
                                {44, -12}, {34, 4},    {16, 18},   {-6, 22}, {-28, 12}};
    // The counter sets both turn and colour, and it goes up in the last use, after the turn has
    // been read. Sprinkle 5, for example, is turned by 6.5 radians and takes colour 5 % 4 = 1.
    for (int next = 0; const auto& [x, y] : Places) {
        const Inside sprinkle(canvas, x, y, 1, next * 1.3);
        canvas.Rect({-7, -3, 14, 6}, 3).Fill(Sprinkles[next++ % std::size(Sprinkles)]);
    }
}

void DrawPudding(Canvas& canvas)
{
    const auto pudding = [&] {
        canvas.Move(-34, -20).Line(34, -20).Line(48, 36).Curve(30, 50, -30, 50, -48, 36).Close();
    };
    // It begins at x 36 on either side, a little wider than the pudding's top at 34, so it seems
    // to lie over the edge. The middle drip hangs to y 20 and the outer ones to 8.
    const auto caramel = [&] {
        canvas.Move(-36, -20).Curve(-34, -36, 34, -36, 36, -20).Curve(40, -4, 42, 8, 34, 8);
        canvas.Curve(26, 8, 28, -6, 20, -6).Curve(10, -6, 14, 20, 4, 20).Curve(-6, 20, -2, -4, -12, -4);
        canvas.Curve(-20, -4, -18, 8, -27, 8).Curve(-38, 8, -40, -8, -36, -20);
    };
    DrawPlate(canvas, 40, 66, Glaze);
    DrawBody(canvas, Custard, pudding, 16);
    DrawBody(canvas, Burnt, caramel, 6);
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, -30, 22, 10).Oval(0, -38, 14, 9); }, 6);
    DrawBall(canvas, RedFruit, 0, -50, 11);
    canvas.Move(-26, 14).Line(-33, 32).Stroke(White.Fade(.7), 6);
}

void DrawSoftIce(Canvas& canvas)
{
    const auto cone = [&] { canvas.Move(-32, 2).Line(32, 2).Line(5, 62).Curve(2, 66, -2, 66, -5, 62).Close(); };
    const auto peak = [&] {
        canvas.Move(-14, -44).Curve(-12, -58, 2, -56, 4, -66).Curve(16, -58, 16, -46, 10, -42);
        canvas.Curve(2, -38, -8, -38, -14, -44);
    };
    DrawBody(canvas, Waffle, cone);
    {
        const Inside clipped(canvas, cone);
        // Two sets of slanted lines, one per direction, cross to form the waffle pattern. They
        // start and end well outside the cone, and the clip trims them.
        for (const int side : {-1, 1})
            for (double x = -60; x <= 60; x += 16)
                canvas.Move(x, 0).Line(x + side * 34, 66).Stroke(Waffle.dark.Fade(.55), 3);
    }
    // The layers go from the widest at the bottom to the narrowest, each overlapping the one
    // before it. The first entry fixes the tuple type for the whole list, which is why its numbers
    // are written as doubles.
    for (const auto& [tone, y, width, height] :
         {std::tuple(Cream, 0., 44., 15.), {Icing, -14., 38., 14.}, {Cream, -27., 30., 13.}, {Icing, -39., 21., 11.}})
        DrawBody(canvas, tone, [&] { canvas.Oval(0, y, width, height, -.14); }, 8);
    DrawBody(canvas, Cream, peak, 6);
}

void DrawScoop(Canvas& canvas, double x, double y, double size, const Tone& tone)
{
    // The four small ovals form the ragged foot, and the outer ones sit higher to follow the ball.
    // With size 25 and along -.8 the offset is -20 across and 25 * .59 = 14.75 down.
    const auto scoop = [&] {
        canvas.Oval(x, y, size, size);
        for (const double along : {-.8, -.3, .25, .8})
            canvas.Oval(x + along * size, y + size * (.75 - std::abs(along) * .2), size * .34, size * .26);
    };
    DrawBody(canvas, tone, scoop, size * .5);
    DrawShine(canvas, x - size * .4, y - size * .45, size * .55);
}

void DrawSundae(Canvas& canvas)
{
    const auto wafer = [&] { canvas.Move(18, -10).Line(32, -60).Curve(46, -62, 58, -50, 60, -38).Close(); };
    const auto sauce = [&] {
        canvas.Move(-25, -32).Curve(-22, -58, 22, -58, 25, -32).Curve(26, -16, 15, -18, 14, -27);
        canvas.Curve(8, -34, 5, -26, 4, -18).Curve(0, -9, -9, -13, -9, -22).Curve(-11, -32, -17, -12, -25, -32);
    };
    const auto bowl = [&] {
        canvas.Move(-60, -2).Line(60, -2).Curve(54, 28, 32, 40, 0, 40).Curve(-32, 40, -54, 28, -60, -2);
    };
    // Paints from a wavy surface at y down to 44. The shape is wider and deeper than the bowl, so
    // it must be called with the bowl as the clip.
    const auto fillFrom = [&](double y, const Paint& paint) {
        canvas.Move(-70, y).Curve(-40, y - 9, -26, y + 7, 0, y).Curve(26, y - 7, 40, y + 8, 70, y - 1);
        canvas.Line(70, 44).Line(-70, 44).Fill(paint);
    };
    DrawBody(canvas, Waffle, wafer, 6);
    canvas.Move(30, -28).Line(44, -56).Stroke(Waffle.dark.Fade(.5), 3);
    canvas.Move(36, -24).Line(56, -44).Stroke(Waffle.dark.Fade(.5), 3);
    DrawScoop(canvas, -30, -12, 25, Icing);
    DrawScoop(canvas, 30, -12, 25, Pistachio);
    // The middle scoop comes last of the three to stand in front, and the sauce is shaped for it:
    // both have their top at about y -51.
    DrawScoop(canvas, 0, -24, 27, Custard);
    DrawBody(canvas, Cocoa, sauce, 5);
    DrawBall(canvas, RedFruit, -1, -54, 10);
    DrawBody(canvas, Gilt, [&] { canvas.Oval(0, 57, 34, 8); }, 5);
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-8, 34, 16, 20}, 5); }, 5);
    DrawBody(canvas, Glass, bowl, 12);
    {
        const Inside clipped(canvas, bowl);
        // Both fills reach the bottom, so the higher one has to come first; the second then covers
        // it from y 27 down.
        fillFrom(12, Down(4, 34, {Icing.light, Candy.main}));
        fillFrom(27, Candy.dark.Fade(.8));
    }
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-62, -6, 124, 9}, 4.5); }, 3);
    canvas.Move(-47, 11).Curve(-40, 23, -32, 28, -22, 31).Stroke(White.Fade(.9), 6);
}

constexpr OwnEmoji Items[] = {
    {"🍬", DrawToffee},   {"🍭", DrawLollipop}, {"🍪", DrawCookie},  {"🍫", DrawChocolate},
    {"🍩", DrawDoughnut}, {"🍮", DrawPudding},  {"🍦", DrawSoftIce}, {"🍨", DrawSundae},
};

} // namespace

// The view points into a constexpr array with static storage, so it stays valid for the whole run.
// A new sweet needs a drawing function and a row in Items.
std::span<const OwnEmoji> SweetItems()
{
    return Items;
}

} // namespace fernhill::art
