/*
 * Draws small emblems for the tops of roofs and finds them by name. Each function paints one
 * emblem from back to front around x 0, with its foot near y 0 and negative values reaching
 * upwards. Depth comes from the order of painting: a darker copy of a shape is often laid down
 * first and a lighter one set slightly above it. Things ties the functions to their names, and
 * FindRoofThing searches it before the lists of MoreRoofThings, MountainThings and SeasideThings.
 */
#include "art/town/HouseParts.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace fernhill::art {
namespace {

// A slab for things with a solid foot. It reaches 8 below zero, so that it overlaps what it stands
// on. Callers draw it first and let their shape cover its top.
void DrawPlinth(Canvas& canvas, double half)
{
    canvas.Rect({-half, -6, 2 * half, 14}, 5).Fill(Down(-6, 8, {Wood.main, Wood.dark}));
}

// Two posts on a beam, which also holds on the tip of a gable.
void DrawStand(Canvas& canvas, double reach, double height)
{
    // The posts start at zero and the beam is painted over their feet. The beam sticks out 11
    // beyond each post: for a reach of 34 it runs from -45 to 45.
    for (const double side : Sides)
        canvas.Move(side * reach, 0).Line(side * reach, -height).Stroke(Wood.dark, 8);
    canvas.Rect({-reach - 11, -4, 2 * reach + 22, 11}, 4).Fill(Down(-4, 7, {Wood.main, Wood.dark}));
}

// The dark loaf lies 4 below the light one of the same size, so it shows only as the lower crust.
void DrawLoaf(Canvas& canvas)
{
    DrawStand(canvas, 34, 14);
    canvas.Rect({-66, -54, 132, 46}, 23).Fill(Rgb(0x9A5A22));
    canvas.Rect({-66, -58, 132, 46}, 23).Fill(Down(-58, -12, {Rgb(0xF8CE7C), Rgb(0xE29A3F), Rgb(0xC47728)}));
    // Three cuts, each a dark stroke with a light one to its upper left, which makes them look
    // deep.
    for (const double x : {-36., -8., 20.}) {
        canvas.Move(x + 5, -24).Line(x + 21, -44).Stroke(Rgb(0xB8702A), 9);
        canvas.Move(x, -26).Line(x + 16, -46).Stroke(Rgb(0xFFF0C4), 9);
    }
}

// The thread goes over the lower disc, the upper disc over the thread, and the needle in front of
// them all.
void DrawSpool(Canvas& canvas)
{
    canvas.Rect({-36, -14, 72, 15}, 6).Fill(Rgb(0xA86E3E));
    canvas.Rect({-27, -66, 54, 54}, 8).Fill(Down(-72, -14, {Rgb(0x5FA9D9), Rgb(0x3F86BC)}));
    // Six windings, 9 apart, each falling by 5 from left to right.
    for (int i = 0; i < 6; ++i)
        canvas.Move(-26, -60 + i * 9).Line(26, -55 + i * 9).Stroke(Rgb(0x2F6C9C), 2.5);
    canvas.Rect({-36, -80, 72, 16}, 6).Fill(Rgb(0xC98B55));
    canvas.Rect({-33, -78, 66, 5}, 3).Fill(Rgb(0xE8B47E));
    canvas.Move(-50, 0).Line(46, -98).StrokeTwice(Rgb(0x8A97A5), 8, Rgb(0xE6EDF2), 4);
    // The eye lies on the line of the needle, which is at about -93 where x is 41, and is turned
    // by .75 to follow it. Moving the needle means moving the eye and the start of the thread too.
    canvas.Oval(41, -93, 2.6, 6, .75).Fill(Rgb(0x5F7F9E));
    canvas.Move(44, -96).Curve(86, -120, 74, -52, 28, -40).Stroke(Rgb(0x3F86BC), 3.5);
}

void DrawTulip(Canvas& canvas)
{
    constexpr Colour Petals = Rgb(0xF2708A);
    canvas.Move(0, 0).Line(0, -50).Stroke(Rgb(0x3F8A3A), 8);
    // One leaf drawn twice: side mirrors the horizontal values. Both start at the foot of the
    // stem.
    for (const double side : Sides) {
        canvas.Move(0, 0).Curve(side * 31, -7, side * 35, -31, side * 29, -44);
        canvas.Curve(side * 13, -35, side * 2, -22, 0, 0).Fill(Rgb(0x5BA845));
    }
    canvas.Move(-26, -90).Curve(-31, -61, -22, -42, 0, -42).Curve(22, -42, 31, -61, 26, -90);
    canvas.Line(12, -75).Line(0, -98).Line(-12, -75).Close().Fill(Down(-98, -44, {Mix(Petals, White, .4), Petals}));
    // A front petal, half transparent, so the shading of the flower shows through.
    canvas.Move(0, -98).Curve(-15, -77, -13, -57, 0, -43).Curve(13, -57, 15, -77, 0, -98);
    canvas.Fill(Mix(Petals, Berry.dark, .3).Fade(.5));
}

void DrawLetter(Canvas& canvas)
{
    canvas.Move(0, 4).Line(0, -22).Stroke(Bark, 6);
    // Three feathers on each side, from the outermost inwards, each laid over the one before.
    // Their inner ends vanish behind the envelope, which is drawn later. The turn takes the sign
    // of the side, so the wings mirror each other.
    for (const double side : Sides) {
        canvas.Oval(side * 72, -66, 20, 9, side * -.55).Fill(White);
        canvas.Oval(side * 62, -56, 19, 9, side * -.55).Fill(Rgb(0xF1F6FA));
        canvas.Oval(side * 52, -47, 17, 9, side * -.55).Fill(Rgb(0xE3EEF5));
    }
    // This rectangle is 3 wider on each side than the paper that follows, which leaves a rim.
    canvas.Rect({-47, -80, 94, 62}, 9).Fill(Edge);
    canvas.Rect({-44, -78, 88, 56}, 7).Fill(Down(-78, -20, {White, Linen}));
    canvas.Lines({{-42, -74}, {0, -44}, {42, -74}}).Stroke(Edge, 4);
    // The seal is centred on the tip of the flap at -44 and hides the corner of its line.
    canvas.Oval(0, -44, 12, 12).Fill(Berry.main);
    canvas.Oval(-3, -47, 4, 4).Fill(Rgb(0xF2909A));
}

void DrawCarrot(Canvas& canvas)
{
    DrawStand(canvas, 23, 20);
    // The leaves fan out from one point at the thick end. Each oval is centred half its length
    // above that point, so its lower end stays there however far it is turned. The body is painted
    // afterwards and covers the joint.
    for (const auto& [turn, length] : {std::pair{.4, 40.}, {.8, 50.}, {1.25, 42.}}) {
        Inside leaf(canvas, 52, -56, 1, turn);
        canvas.Oval(0, -length / 2, 10, length / 2).Fill(Down(-length, 0, {Rgb(0x8CCB62), Rgb(0x3F8A3A)}));
    }
    canvas.Move(-78, -10).Curve(-50, -34, 10, -78, 44, -76).Curve(70, -70, 70, -40, 52, -32);
    canvas.Curve(16, -16, -40, -10, -78, -10).Close();
    canvas.Fill(Down(-78, -10, {Rgb(0xFFB04E), Rgb(0xF08A2C), Rgb(0xD96C1C)}));
    for (const auto& [x, y] : {std::pair{-22., -38.}, {8., -56.}, {30., -64.}, {2., -28.}, {34., -42.}})
        canvas.Move(x, y).Line(x + 10, y + 9).Stroke(Rgb(0xC45E16), 3.5);
}

void DrawCup(Canvas& canvas)
{
    // The two control points lie 14 to opposite sides of x, which bends each wisp of steam like an
    // S. The second number is its length above -82.
    for (const auto& [x, length] : {std::pair{-16., 30.}, {4., 42.}, {24., 28.}}) {
        canvas.Move(x, -82).Curve(x - 14, -82 - length * .4, x + 14, -82 - length * .6, x, -82 - length);
        canvas.Stroke(White.Fade(.65), 8);
    }
    // The ring of the handle is centred on the edge of the cup, at 48, so the body painted later
    // hides its inner half.
    canvas.Oval(48, -44, 17, 16).Stroke(White, 11);
    canvas.Oval(0, -2, 66, 9).Fill(Rgb(0xCDBB9C));
    canvas.Oval(0, -6, 66, 9).Fill(White);
    canvas.Move(-48, -74).Curve(-48, -24, -30, -6, 0, -6).Curve(30, -6, 48, -24, 48, -74).Close();
    canvas.Fill(Down(-76, -6, {White, Rgb(0xEFE4D0)}));
    canvas.Lines({{-47, -56}, {47, -56}, {44, -40}, {-44, -40}}).Fill(Rgb(0x3C93A0));
    canvas.Oval(0, -74, 48, 10).Fill(Rgb(0xE9D9BD));
    // The drink is a smaller oval within the rim, which remains visible around it.
    canvas.Oval(0, -73, 41, 7).Fill(Rgb(0x8A5330));
}

void DrawBlocks(Canvas& canvas)
{
    // The point is the middle around which the block turns, and the letter turns with it.
    struct Block {
        double x, y, turn;
        Colour colour;
        const char* letter;
    };
    // Painted in this order, so B comes last. Its lower edge at about -51 meets the tops of the
    // other two at -52.
    for (const Block& block : {Block{-27, -26, -.04, Rgb(0x4FA9C0), "A"}, Block{27, -26, .03, Rgb(0xF2B33C), "C"},
                               Block{0, -77, .1, Rgb(0xE4645A), "B"}}) {
        Inside here(canvas, block.x, block.y, 1, block.turn);
        // The dark square reaches 4 further down than the coloured face, which gives the block its
        // thickness.
        canvas.Rect({-26, -24, 52, 52}, 8).Fill(Mix(block.colour, Bark, .4));
        canvas.Rect({-26, -26, 52, 50}, 8).Fill(Down(-26, 24, {Mix(block.colour, White, .3), block.colour}));
        canvas.Rect({-19, -20, 38, 38}, 6).Fill(Paper);
        Write(canvas, block.letter, 0, -1, 32, Mix(block.colour, Bark, .35), Align::Middle);
    }
}

void DrawLollipop(Canvas& canvas)
{
    constexpr Colour Sugar = Rgb(0xE8618C);
    // Centre of the sugar disc. The dark disc behind it is centred 3 lower and 2 larger, and forms
    // the edge.
    constexpr double Middle = -73;
    canvas.Move(0, 6).Line(0, -40).Stroke(Rgb(0xE6D3AE), 10);
    canvas.Oval(0, -70, 43, 43).Fill(Mix(Sugar, Bark, .35));
    canvas.Oval(0, Middle, 41, 41).Fill(White);
    {
        // Moves the origin to the centre of the disc, so that the arms can be given by radius and
        // angle. The clip on the next line is needed because the arms reach out to 60 while the
        // disc ends at 41.
        Inside swirl(canvas, 0, Middle);
        canvas.Oval(0, 0, 41, 41).Clip();
        const auto at = [](double radius, double angle) {
            return std::pair{radius * std::cos(angle), radius * std::sin(angle)};
        };
        // Six arms, a sixth of a turn apart. At radius 60 an arm covers the angles a + 1.2 to a +
        // 1.75, which is .55 of the 1.05 between two arms, so pink and white are about equally
        // wide.
        for (int i = 0; i < 6; ++i) {
            const double a = i * Pi / 3;
            // Unpacks three points into the six numbers that Curve takes.
            const auto curve = [&](std::pair<double, double> p, std::pair<double, double> q,
                                   std::pair<double, double> r) {
                canvas.Curve(p.first, p.second, q.first, q.second, r.first, r.second);
            };
            canvas.Move(0, 0);
            curve(at(24, a), at(46, a + .5), at(60, a + 1.2));
            // Runs from one edge of the arm to the other outside the disc, where the clip hides
            // it.
            curve(at(60, a + 1.4), at(60, a + 1.6), at(60, a + 1.75));
            curve(at(40, a + 1.15), at(18, a + .7), {0, 0});
            canvas.Fill(Sugar);
        }
    }
    // The gloss comes after the block, so it is placed from the foot again and not from the centre
    // of the disc.
    canvas.Oval(-17, -92, 13, 7, -.6).Fill(White.Fade(.55));
}

// A hammer and a spanner, crossed.
void DrawTools(Canvas& canvas)
{
    DrawPlinth(canvas, 34);
    {
        // The braces end the tilt of the spanner before the hammer is drawn. Both turn around the
        // same point, by .62 in opposite directions, which makes them cross there.
        Inside spanner(canvas, 0, -56, 1, -.62);
        canvas.Move(0, 52).Line(0, -30).Stroke(Rgb(0x5F7F9E), 15);
        canvas.Move(-2, 50).Line(-2, -30).Stroke(Rgb(0xB9CBDA), 8);
        // An open ring for the jaw. It leaves out .75 to each side of straight up, so the gap is
        // 1.5 radians wide; the lighter ring above it leaves a little more.
        canvas.Arc(0, -44, 17, -Pi / 2 + .75, 1.5 * Pi - .75).Stroke(Rgb(0x5F7F9E), 14);
        canvas.Arc(-1, -45, 17, -Pi / 2 + .8, 1.5 * Pi - .8).Stroke(Rgb(0xB9CBDA), 8);
    }
    // Holds to the end of the function, so anything added below would be tilted as well.
    Inside hammer(canvas, 0, -56, 1, .62);
    canvas.Rect({-7, -44, 14, 104}, 6).Fill(Down(-44, 60, {Rgb(0xE0A45E), Rgb(0xA9673A)}));
    canvas.Lines({{-34, -66}, {18, -66}, {40, -54}, {18, -40}, {-34, -40}}).Fill(Rgb(0x7A3038));
    canvas.Lines({{-34, -69}, {18, -69}, {40, -58}, {18, -45}, {-34, -45}});
    canvas.Fill(Down(-69, -45, {Rgb(0xEE7B74), Rgb(0xD04757)}));
    canvas.Rect({-44, -71, 14, 30}, 5).Fill(Rgb(0xB33A45));
}

void DrawBell(Canvas& canvas)
{
    DrawStand(canvas, 38, 74);
    canvas.Rect({-50, -82, 100, 10}, 4).Fill(Wood.dark);
    canvas.Lines({{-56, -80}, {0, -118}, {56, -80}}).Fill(Down(-118, -80, {Rgb(0xEE8D7C), Rgb(0xD9604F)}));
    canvas.Oval(0, -119, 7, 7).Fill(Honey.main);
    // The clapper is painted before the bell, so only its lower end shows below the rim.
    canvas.Oval(0, -12, 8, 9).Fill(Rgb(0x9A5A12));
    canvas.Move(-30, -18).Curve(-20, -30, -24, -66, 0, -68).Curve(24, -66, 20, -30, 30, -18).Close();
    canvas.Fill(Down(-70, -16, {Rgb(0xFFE68A), Honey.main, Rgb(0xD98F1E)}));
    canvas.Rect({-33, -22, 66, 9}, 4).Fill(Honey.dark);
    canvas.Move(-11, -56).Curve(-16, -46, -14, -36, -18, -28).Stroke(White.Fade(.7), 5);
}

void DrawBook(Canvas& canvas)
{
    canvas.Move(0, 4).Line(0, -18).Stroke(Wood.dark, 9);
    // The cover is stroked in its own colour, which makes it 4 larger all round than the points
    // given.
    canvas.Lines({{-70, -74}, {0, -60}, {70, -74}, {70, -16}, {0, -4}, {-70, -16}})
        .Close()
        .FillAndStroke(Rgb(0x7B4FA6), Rgb(0x7B4FA6), 8);
    // Both pages come from the same curves, mirrored by side. The right one ends in a darker tone,
    // which sets the two apart at the fold.
    for (const double side : Sides) {
        canvas.Move(0, -66).Curve(side * 22, -88, side * 48, -86, side * 66, -80).Line(side * 66, -24);
        canvas.Curve(side * 48, -30, side * 22, -30, 0, -10).Close();
        canvas.Fill(Down(-88, -10, {White, side < 0 ? Linen : Rgb(0xF3E0BC)}));
        // Three lines of writing, 14 apart, which follow the bend of the page.
        for (int i = 0; i < 3; ++i) {
            const double y = -68 + i * 14;
            canvas.Move(side * 14, y + 3).Curve(side * 26, y - 6, side * 42, y - 7, side * 56, y - 4);
            canvas.Stroke(Rgb(0xC9A97A), 4);
        }
    }
    // A bookmark on the right page. The point at 35, -54 cuts the notch into its lower end.
    canvas.Lines({{28, -84}, {42, -85}, {42, -46}, {35, -54}, {28, -46}}).Fill(Berry.light);
}

void DrawHoneyPot(Canvas& canvas)
{
    // The plinth and then the dipper come before the pot, so the stick seems to stand inside it.
    DrawPlinth(canvas, 40);
    {
        Inside dipper(canvas, 18, -78, 1, .5);
        canvas.Move(0, 10).Line(0, -44).Stroke(Wood.dark, 7);
        canvas.Oval(0, -44, 9, 9).Fill(Wood.main);
    }
    canvas.Move(-34, -72).Curve(-64, -50, -56, 2, -30, 2).Line(30, 2).Curve(56, 2, 64, -50, 34, -72).Close();
    canvas.Fill(Down(-72, 2, {Rgb(0x8CC8DE), Rgb(0x4F9CBB)}));
    canvas.Rect({-40, -84, 80, 16}, 8).Fill(Rgb(0x3F86A6));
    // One closed run of honey: along the rim, then back from right to left in drops of different
    // length. It is painted over pot and rim.
    canvas.Move(-38, -78).Line(38, -78).Curve(42, -56, 30, -56, 28, -62).Curve(26, -36, 10, -36, 8, -56);
    canvas.Curve(6, -46, -8, -46, -10, -56).Curve(-12, -22, -28, -24, -28, -52).Curve(-32, -46, -42, -56, -38, -78);
    canvas.Fill(Down(-80, -26, {Rgb(0xFFD768), Rgb(0xF0A020)}));
    canvas.Oval(-30, -64, 3.5, 8).Fill(White.Fade(.7));
    canvas.Oval(20, -22, 14, 11).Fill(Rgb(0xFFD45C)); // a bee
    canvas.Move(16, -31).Line(16, -13).Move(24, -31).Line(24, -13).Stroke(Ink, 4);
    canvas.Oval(14, -36, 9, 6, .5).Oval(27, -37, 9, 6, -.5).Fill(White.Fade(.9));
}

void DrawMoon(Canvas& canvas)
{
    canvas.Move(0, 4).Line(0, -20).Stroke(Bark, 7);
    Inside moon(canvas, 0, -66, 1, -.3);
    // Builds the outline but does not paint it. The shift by lower ends when the lambda returns,
    // so the callers rely on the path staying where it was built. The dark copy 4 lower has to be
    // filled before the light one.
    const auto crescent = [&](double lower) {
        Inside edge(canvas, 0, lower);
        canvas.Arc(0, 0, 48, -1.1, Pi + .95).Curve(-16, -44, -6, -46, 2, -47).Curve(-22, -28, -22, 8, 2, 18);
        canvas.Curve(22, 24, 42, 0, 22, -43).Close();
    };
    crescent(4);
    canvas.Fill(Honey.dark);
    crescent(0);
    canvas.Fill(Down(-48, 48, {Rgb(0xFFF3B4), Honey.main}));
    canvas.Arc(-30, -4, 6, .2, Pi - .2).Stroke(Ink, 3.5); // it sleeps
    // The turn of the whole moon applies to the face as well, so these values do not lie level on
    // the roof.
    canvas.Arc(-17, 24, 6, -.2, Pi * .7).Stroke(Ink, 3.5);
    canvas.Oval(-32, 14, 7, 5).Fill(Rgb(0xEE6A5A).Fade(.45));
    canvas.Star(8, -14, 15, 5, .52).Fill(White);
}

// On posts, its bow in front of the strings.
void DrawViolin(Canvas& canvas)
{
    canvas.Move(0, 6).Line(0, -30).Stroke(Wood.dark, 10);
    // Lays the whole instrument on its side, turned by 1.15 radians or about 66 degrees. The
    // values below describe it upright, with the neck at the top, and bow and strings turn along.
    Inside violin(canvas, -4, -58, 1.06, 1.15);
    canvas.Rect({-5, -84, 10, 56}, 4).Fill(Rgb(0x4A2C1D));
    canvas.Oval(0, -86, 9, 9).Fill(Rgb(0x7E4526));
    // The right side of the body from top to bottom; the next curves return up the left with the
    // same numbers mirrored. A change on one side has to be made on the other.
    canvas.Move(0, -40).Curve(26, -42, 32, -18, 20, -6).Curve(14, 2, 20, 8, 26, 16).Curve(40, 40, 20, 52, 0, 52);
    canvas.Curve(-20, 52, -40, 40, -26, 16).Curve(-20, 8, -14, 2, -20, -6).Curve(-32, -18, -26, -42, 0, -40);
    canvas.StrokeAndFill(Rgb(0x7E3A1C), 7, Down(-40, 52, {Rgb(0xE98F45), Rgb(0xB85A24)}));
    canvas.Rect({-4, -36, 8, 50}, 3).Fill(Rgb(0x4A2C1D));
    canvas.Rect({-12, 18, 24, 5}, 2).Fill(Rgb(0xFFE3B0));
    for (const double side : Sides)
        canvas.Move(side * 13, 4).Curve(side * 18, 10, side * 9, 18, side * 14, 25).Stroke(Rgb(0x4A2C1D), 3.5);
    // The bow is last because it lies in front. The white stroke beside the brown one is its hair.
    canvas.Move(-40, 48).Line(38, -62).Stroke(Rgb(0x7E4526), 6);
    canvas.Move(-34, 50).Line(42, -56).Stroke(White, 3);
}

void DrawHeart(Canvas& canvas)
{
    canvas.Move(0, 4).Line(0, -16).Stroke(Bark, 8);
    // Only the points where the curves meet move down by drop; the control points stay. The heart
    // at 5 is painted first and shows below the one at 0 as its edge.
    const auto heart = [&](double drop) {
        canvas.Move(0, -10 + drop).Curve(-70, -44, -56, -98, -26, -98 + drop).Curve(-12, -98, -3, -90, 0, -80 + drop);
        canvas.Curve(3, -90, 12, -98, 26, -98 + drop).Curve(56, -98, 70, -44, 0, -10 + drop).Close();
    };
    heart(5);
    canvas.Fill(Rgb(0x8E2F3D));
    heart(0);
    canvas.Fill(Down(-98, -10, {Rgb(0xF79AA0), Rgb(0xE4525F)}));
    canvas.Oval(-32, -80, 9, 6, -.6).Fill(White.Fade(.7));
    // Two strips crossed around 4, -54. The second is lighter, so it stands out from the one
    // below, and the pad is centred on the same point.
    for (const double turn : {-.62, .62}) { // a plaster
        Inside strip(canvas, 4, -54, 1, turn);
        canvas.Rect({-30, -10, 60, 20}, 10).Fill(turn < 0 ? Rgb(0xEBC596) : Rgb(0xFFE3BF));
    }
    canvas.Rect({-6, -64, 20, 20}, 4).Fill(Rgb(0xF6D0A2));
    for (const auto& [x, y] : {std::pair{0., -58.}, {8., -58.}, {0., -50.}, {8., -50.}})
        canvas.Oval(x, y, 1.8, 1.8).Fill(Rgb(0xC9935E));
}

void DrawHen(Canvas& canvas)
{
    // The nest is painted in two parts: this oval lies behind the hen, and the loose straws at the
    // end go in front of her.
    canvas.Oval(0, -8, 62, 14).Fill(Rgb(0xB9822F));
    canvas.Move(-20, -46).Curve(-66, -50, -62, -84, -52, -88).Curve(-48, -76, -34, -66, -12, -60);
    canvas.Fill(Rgb(0xE9DCC4)); // the tail
    canvas.Move(-46, -40)
        .Curve(-52, -4, 26, 0, 38, -26)
        .Curve(46, -44, 44, -62, 44, -74)
        .Curve(40, -98, 12, -98, 10, -74);
    canvas.Curve(6, -56, -20, -62, -46, -40).Close().Fill(Down(-96, -6, {White, Rgb(0xF6E9D2)}));
    canvas.Oval(18, -95, 8, 9).Oval(29, -98, 8, 10).Oval(39, -92, 6, 8).Fill(Rgb(0xE4525F));
    canvas.Lines({{44, -80}, {62, -72}, {44, -66}}).Fill(Honey.main);
    canvas.Oval(45, -58, 5, 8).Fill(Rgb(0xE4525F));
    canvas.Oval(32, -78, 4.5, 5.5).Fill(Ink);
    canvas.Oval(33.5, -80, 1.6, 1.8).Fill(White);
    canvas.Move(-28, -42).Curve(-22, -18, 10, -18, 16, -40).Curve(4, -34, -12, -36, -28, -42).Fill(Rgb(0xE2CFAE));
    // Thirteen straws from -60 to 60. The remainders vary them without chance: the left end takes
    // one of three heights, and every second straw rises more steeply in the other colour.
    for (int i = 0; i < 13; ++i) {
        const double x = -60 + i * 10;
        canvas.Move(x - 6, -14 + i % 3 * 3)
            .Line(x + 9, -3 - i % 2 * 10)
            .Stroke(i % 2 ? Rgb(0xF3CB6B) : Rgb(0xD9A441), 5);
    }
}

void DrawFish(Canvas& canvas)
{
    DrawStand(canvas, 24, 18);
    // The tail is stroked in its own colour as well, which rounds its corners. Like the fin it is
    // drawn before the body, which hides where they join.
    canvas.Lines({{-42, -42}, {-80, -70}, {-74, -42}, {-80, -12}})
        .Close()
        .FillAndStroke(Rgb(0xF08A4B), Rgb(0xF08A4B), 6);
    canvas.Move(-14, -66).Curve(-4, -92, 22, -88, 30, -68).Fill(Rgb(0xF08A4B));
    canvas.Move(-52, -42).Curve(-28, -82, 40, -86, 70, -44).Curve(40, -6, -28, -4, -52, -42).Close();
    canvas.Fill(Down(-76, -12, {Rgb(0x7CCBDD), Rgb(0x3C93A0), Rgb(0xDDF1EE)}));
    // Three rows of three scales. The middle row moves by 8, about half the step of 17, so its
    // scales sit between those of the others.
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 3; ++i)
            canvas.Arc(-24 + i * 17 + row % 2 * 8, -56 + row * 13, 7, -1.2, 1.2).Stroke(White.Fade(.6), 3);
    canvas.Arc(26, -44, 21, -.95, .95).Stroke(Rgb(0x24768B), 4);
    canvas.Oval(52, -51, 7, 7).Fill(White);
    canvas.Oval(53, -51, 4, 4.5).Fill(Ink);
}

void DrawVase(Canvas& canvas)
{
    constexpr Colour Clay = Rgb(0xD9784A), Pattern = Rgb(0x6E3A24);
    DrawPlinth(canvas, 32);
    // The handles start and end behind the body and the rim, which are painted after them.
    for (const double side : Sides)
        canvas.Move(side * 15, -88).Curve(side * 46, -94, side * 48, -60, side * 32, -52).Stroke(Rgb(0xB45A33), 9);
    canvas.Rect({-24, -8, 48, 10}, 4).Fill(Rgb(0xA44F2C));
    canvas.Move(-14, -92).Curve(-14, -74, -44, -70, -42, -46).Curve(-40, -22, -22, -18, -16, -6).Line(16, -6);
    canvas.Curve(22, -18, 40, -22, 42, -46).Curve(44, -70, 14, -74, 14, -92).Close();
    canvas.Fill(Down(-92, -6, {Mix(Clay, White, .35), Clay}));
    canvas.Rect({-22, -100, 44, 12}, 5).Fill(Mix(Clay, White, .25));
    canvas.Move(-41, -56).Line(41, -56).Move(-40, -36).Line(40, -36).Stroke(Pattern, 4);
    // Five peaks, each 14 wide and 14 apart, so that they join into one zigzag from -32 to 38. The
    // 14. has to be a double: a whole number computed from i would be a narrowing conversion
    // inside these braces.
    for (int i = 0; i < 5; ++i)
        canvas.Lines({{-32 + i * 14., -41}, {-25 + i * 14., -51}, {-18 + i * 14., -41}}).Stroke(Paper, 3.5);
}

void DrawBicycle(Canvas& canvas)
{
    DrawStand(canvas, 40, 8);
    for (const double x : {-40., 40.}) {
        // Four strokes through the hub make eight spokes, an eighth of a turn apart. They are 44
        // long and end under the tyre, which has a radius of 25.
        for (int i = 0; i < 4; ++i) {
            Inside spoke(canvas, x, -32, 1, i * Pi / 4 + .3);
            canvas.Move(-22, 0).Line(22, 0).Stroke(Rgb(0xD5DEE6), 2.5);
        }
        canvas.Oval(x, -32, 25, 25).StrokeTwice(Ink, 8, Rgb(0x8A97A5), 2);
        canvas.Oval(x, -32, 5, 5).Fill(Honey.main);
    }
    // The frame is drawn twice from the same points: first dark and wide, then 2 higher in a
    // lighter and narrower stroke. The pieces gather in one path until the stroke, and both sets
    // of points must change together.
    canvas.Lines({{-40, -32}, {-18, -72}, {28, -72}, {2, -32}, {-40, -32}}).Lines({{2, -32}, {-20, -80}});
    canvas.Lines({{40, -32}, {26, -86}}).Stroke(Rgb(0x9E3331), 10);
    canvas.Lines({{-40, -34}, {-18, -74}, {28, -74}, {2, -34}, {-40, -34}}).Lines({{2, -34}, {-20, -82}});
    canvas.Lines({{40, -34}, {26, -88}}).Stroke(Rgb(0xE8695E), 7);
    canvas.Rect({-36, -92, 32, 10}, 5).Fill(Ink);
    canvas.Move(26, -88).Curve(36, -96, 44, -92, 46, -82).Stroke(Ink, 6);
    canvas.Rect({32, -78, 28, 20}, 5).Fill(Wood.main); // its basket, full of flowers
    canvas.Oval(38, -80, 6, 6).Oval(54, -80, 6, 6).Fill(Rgb(0xF2708A));
    canvas.Oval(46, -84, 6, 6).Fill(Rgb(0xFFD45C));
    canvas.Oval(0, -33, 8, 8).Fill(Rgb(0x5F7F9E));
}

// Draws a mask around its middle, so the caller can place and tilt it. The outline and colours are
// shared; laughs changes only the eyes, the brows and the mouth.
void DrawMask(Canvas& canvas, Colour colour, bool laughs)
{
    canvas.Move(-32, -30)
        .Curve(-12, -38, 12, -38, 32, -30)
        .Curve(36, 6, 20, 36, 0, 38)
        .Curve(-20, 36, -36, 6, -32, -30);
    canvas.StrokeAndFill(Mix(colour, Bark, .45), 6, Down(-36, 38, {Mix(colour, White, .5), colour}));
    for (const double side : Sides) {
        // The eyes are half discs: the upper half for a laughing mask, the lower half for a sad
        // one.
        canvas.Arc(side * 14, laughs ? -6 : -10, 7, laughs ? Pi : 0, laughs ? 0 : Pi).Close().Fill(Ink);
        // The inner ends of the sad brows are 8 higher than the outer ones, while the laughing
        // brows are nearly level.
        canvas.Move(side * 6, laughs ? -22 : -26).Line(side * 22, laughs ? -20 : -18).Stroke(Mix(colour, Bark, .6), 4);
    }
    if (laughs)
        canvas.Arc(0, 8, 15, 0, Pi).Close().Fill(Ink);
    else
        canvas.Arc(0, 24, 12, Pi, 0).Stroke(Ink, 6);
}

void DrawMasks(Canvas& canvas)
{
    DrawStand(canvas, 28, 30);
    {
        // The braces end this tilt before the other mask is placed. The glad one comes second and
        // overlaps it.
        Inside sad(canvas, 34, -56, 1.02, .2);
        DrawMask(canvas, Rgb(0x5FB0C0), false);
    }
    Inside glad(canvas, -28, -60, 1.12, -.16);
    DrawMask(canvas, Honey.main, true);
}

void DrawEngine(Canvas& canvas)
{
    constexpr Colour Paint = Rgb(0x3F8A4A), Iron = Rgb(0x3B3340);
    canvas.Rect({-78, -6, 156, 8}, 3).Fill(Wood.dark);
    // The puffs grow as they rise, and the first is partly hidden by the chimney painted next.
    for (const auto& [x, y, radius] : {std::array{48., -106., 9.}, {62., -122., 12.}, {82., -134., 14.}})
        canvas.Oval(x, y, radius, radius * .9).Fill(White.Fade(.75));
    canvas.Rect({36, -90, 18, 34}, 3).Rect({31, -97, 28, 10}, 4).Fill(Iron);
    canvas.Rect({-24, -64, 92, 40}, 18).Fill(Down(-64, -24, {Mix(Paint, White, .45), Paint}));
    canvas.Rect({0, -64, 7, 40}).Rect({34, -64, 7, 40}).Fill(Honey.main);
    canvas.Oval(16, -66, 11, 10).Fill(Honey.main);
    canvas.Rect({-66, -88, 46, 64}, 5).Fill(Down(-88, -24, {Rgb(0xEE7B74), Rgb(0xC94350)}));
    canvas.Rect({-56, -76, 26, 22}, 4).Fill(Butter);
    canvas.Rect({-74, -96, 62, 12}, 6).Fill(Iron);
    canvas.Rect({-70, -30, 142, 10}, 4).Fill(Iron);
    canvas.Lines({{66, -22}, {86, -6}, {62, -6}}).Fill(Rgb(0xC94350));
    // The centre lies one radius above -6, so wheels of both sizes stand on the top of the rail:
    // the large one is centred at -23, the others at -19.
    for (const auto& [x, radius] : {std::pair{-44., 17.}, {-6., 13.}, {24., 13.}, {52., 13.}}) {
        canvas.Oval(x, -6 - radius, radius, radius).Fill(Iron);
        canvas.Oval(x, -6 - radius, radius * .62, radius * .62).Fill(Rgb(0xE4645A));
        canvas.Oval(x, -6 - radius, 3, 3).Fill(Honey.light);
    }
    canvas.Oval(67, -44, 7, 10).Fill(Honey.light);
}

void DrawPlum(Canvas& canvas, double x, double y, double radius, double turn)
{
    // The plum is drawn with a half width of 30 and scaled from there, so radius / 30 is 1 for the
    // larger plum and about .87 for the smaller. Widths of strokes are given for the size of 30.
    Inside plum(canvas, x, y, radius / 30, turn);
    canvas.Oval(0, 3, 30, 33).Fill(Rgb(0x4B2D6C));
    canvas.Oval(0, 0, 30, 33).Fill(Down(-33, 33, {Rgb(0xB487DC), Rgb(0x7048A0)}));
    canvas.Move(4, -32).Curve(14, -12, 14, 12, 4, 32).Stroke(Rgb(0x5A3783).Fade(.8), 4);
    canvas.Oval(-12, -13, 6, 10, .4).Fill(White.Fade(.65));
}

void DrawPlums(Canvas& canvas)
{
    // Two stems that meet at 8, -98, where the leaf begins as well. The plums are painted over
    // their lower ends.
    canvas.Move(-22, -56).Curve(-18, -84, -4, -92, 8, -98).Move(24, -52).Curve(24, -76, 14, -90, 8, -98);
    canvas.Stroke(Rgb(0x7E4E30), 6);
    canvas.Move(8, -96).Curve(22, -124, 52, -112, 58, -94).Curve(40, -84, 20, -84, 8, -96).Fill(Rgb(0x6DB652));
    canvas.Move(10, -96).Curve(26, -104, 40, -102, 54, -95).Stroke(Rgb(0x3F8A3A), 3);
    // The smaller plum comes first, so the larger one overlaps it.
    DrawPlum(canvas, 25, -27, 26, .15);
    DrawPlum(canvas, -22, -31, 30, -.1);
}

void DrawRose(Canvas& canvas)
{
    constexpr Colour Light = Rgb(0xF7959B), Petals = Rgb(0xE4525F), Shade = Rgb(0xB4304A);
    canvas.Move(0, 2).Line(0, -40).Stroke(Rgb(0x3F8A3A), 8);
    for (const double side : Sides) {
        canvas.Move(0, -4).Curve(side * 14, -34, side * 44, -34, side * 54, -26);
        canvas.Curve(side * 44, -6, side * 18, 4, 0, -4).Fill(Rgb(0x5BA845));
        canvas.Move(0, -5).Curve(side * 16, -18, side * 30, -22, side * 46, -24).Stroke(Rgb(0x3F8A3A), 3);
    }
    // The dark petals at the back are laid down first; the bud and the two outer petals leave only
    // parts of them visible.
    canvas.Move(-44, -78).Curve(-44, -44, -24, -28, 0, -28).Curve(24, -28, 44, -44, 44, -78);
    canvas.Curve(30, -88, -30, -88, -44, -78).Fill(Shade);
    canvas.Move(-30, -84).Curve(-28, -112, 28, -112, 30, -84).Curve(24, -50, -24, -50, -30, -84).Fill(Shade);
    canvas.Oval(0, -84, 26, 19).Fill(Down(-104, -66, {Light, Petals}));
    canvas.Move(-12, -84).Curve(-10, -96, 14, -96, 13, -83).Curve(11, -74, -4, -74, -3, -83).Stroke(Shade, 4);
    for (const double side : Sides) { // the outer petals close over the bud
        // The petal starts at the outer edge, runs down to the middle at -30 and returns over the
        // bud. Its second curve begins on the other side of the middle, so the two petals overlap,
        // and the one drawn second lies on top.
        canvas.Move(side * 46, -82).Curve(side * 50, -44, side * 26, -30, 0, -30);
        canvas.Curve(side * -14, -44, side * 8, -66, side * 24, -72)
            .Curve(side * 34, -76, side * 40, -86, side * 46, -82);
        canvas.FillAndStroke(Down(-84, -30, {Light, Petals}), Shade.Fade(.8), 3);
    }
}

// A function only becomes reachable by getting a row here. Names should differ from each other,
// since a search stops at the first match.
constexpr RoofThing Things[] = {
    {"loaf", 60, DrawLoaf},        {"cup", 126, DrawCup},           {"tulip", 100, DrawTulip},
    {"spool", 112, DrawSpool},     {"letter", 84, DrawLetter},      {"carrot", 112, DrawCarrot},
    {"blocks", 108, DrawBlocks},   {"lollipop", 116, DrawLollipop}, {"tools", 144, DrawTools},
    {"bell", 128, DrawBell},       {"book", 92, DrawBook},          {"honey pot", 130, DrawHoneyPot},
    {"moon", 120, DrawMoon},       {"violin", 112, DrawViolin},     {"heart", 102, DrawHeart},
    {"hen", 110, DrawHen},         {"fish", 90, DrawFish},          {"vase", 102, DrawVase},
    {"bicycle", 100, DrawBicycle}, {"masks", 108, DrawMasks},       {"engine", 150, DrawEngine},
    {"plums", 118, DrawPlums},     {"rose", 110, DrawRose},
};

} // namespace

// Looks for an exact match, so case and spaces count: "honey pot" is found, "Honey pot" is not in
// Things. The lists are searched in the order given, and a name in an earlier one hides the same
// name in a later one. The result points into the list itself, and is null if no list has the
// name, so callers have to check it.
const RoofThing* FindRoofThing(std::string_view name)
{
    // Things is turned into a span by hand because all entries of the braces need one type. The
    // loop copies only the view, so the address returned from inside it does not depend on the
    // loop variable.
    for (const std::span<const RoofThing> list :
         {std::span<const RoofThing>(Things), MoreRoofThings(), MountainThings(), SeasideThings()})
        if (const auto found = std::ranges::find(list, name, &RoofThing::name); found != list.end())
            return &*found;
    return nullptr;
}

} // namespace fernhill::art
