/*
 * Draws a set of small pictures, from a candle and a torch to a treasure map, and offers them as a
 * constant table that pairs an emoji string with a drawing function. Coordinates lie around 0, 0
 * with y growing downwards. Functions paint from back to front, so the order of calls decides what
 * hides what. Outlines are mostly lambdas that lay down a path, handed to shared helpers such as
 * DrawBody and DrawCord, while small details are filled or stroked directly. An Inside object
 * shifts, scales, turns or clips the drawing until its scope ends, and no state is kept between
 * functions.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

// The three colours run from light through main to dark, the fields the drawing code reads one by
// one for highlights and lines.
constexpr Tone Wax{Rgb(0xFFFDF0), Rgb(0xFFEFC4), Rgb(0xB98A4E)}, Flame{Rgb(0xFFF7A8), Rgb(0xFFA826), Rgb(0xC9501A)},
    Cobalt{Rgb(0x9CD2FF), Rgb(0x2F86E4), Rgb(0x1A4494)}, Signal{Rgb(0xFFF29A), Rgb(0xFFC526), Rgb(0xB0660E)},
    Ivory{Rgb(0xFFFFF4), Rgb(0xF8E2BC), Rgb(0x96673E)}, Jade{Rgb(0xB4F4E0), Rgb(0x2FBBA6), Rgb(0x14686A)},
    Parchment{Rgb(0xFFF2C6), Rgb(0xF5D592), Rgb(0xA8753A)}, Ruby{Rgb(0xFFA6B4), Rgb(0xF02D5A), Rgb(0x920F3C)},
    Rock{Rgb(0xEFE6DC), Rgb(0xB9ABA2), Rgb(0x665358)}, Moss{Rgb(0xCBE67A), Rgb(0x86B544), Rgb(0x487028)},
    Lizard{Rgb(0xC4F08A), Rgb(0x5DBE4E), Rgb(0x1F6E3C)}, Clay{Rgb(0xFFA27C), Rgb(0xDB5A3C), Rgb(0x8A2A20)};

// Burns upwards from 0, y.
void DrawFlame(Canvas& canvas, double y, double height)
{
    // The path below has its tip at -40, so dividing by 40 makes height the distance from y to the
    // tip. The candle's -24 and 40 put the tip at -64; the lantern's 27 and 38 give a scale of .95
    // and a tip at -11.
    const Inside here(canvas, 0, y, height / 40);
    const auto flame = [&] {
        canvas.Move(0, 2).Curve(-16, 2, -18, -12, -9, -22).Curve(-5, -27, 0, -30, 2, -40);
        canvas.Curve(8, -30, 16, -20, 14, -10).Curve(12, 0, 8, 2, 0, 2);
    };
    DrawBody(canvas, Flame, flame, 6);
    canvas.Move(0, 0).Curve(-8, -1, -8, -9, -1, -17).Curve(5, -11, 9, -2, 0, 0).Fill(Wax.light);
}

void DrawCandle(Canvas& canvas)
{
    DrawCord(canvas, Gilt, [&] { canvas.Oval(46, 38, 12, 12); }, 8);
    DrawBody(canvas, Gilt, [&] { canvas.Oval(-4, 46, 46, 15); }, 7);
    // A smaller dark oval, 4 higher than the dish, leaves a lit rim around it and makes the dish
    // look hollow.
    canvas.Oval(-4, 42, 37, 10).Fill(Gilt.dark);
    // The dish is centred on x = -4, so this shift lets the candle, wax, wick and flame be drawn
    // evenly around x = 0.
    const Inside here(canvas, -4, 0);
    const auto candle = [&] {
        canvas.Move(-24, 40)
            .Line(-24, -12)
            .Curve(-20, -24, 20, -24, 24, -12)
            .Line(24, 40)
            .Curve(14, 48, -14, 48, -24, 40);
    };
    DrawBody(canvas, Lacquer, candle, 9);
    // The wax starts 2 outside the candle's sides, 26 against 24, and so covers its edges. From
    // right to left the three runs reach down to about 16, 27 and 9; a curve from y = 10 with both
    // control points at 18 gets three quarters of the way, to 16.
    const auto drips = [&] {
        canvas.Move(-26, -11).Curve(-20, -25, 20, -25, 26, -11).Line(26, 10).Curve(26, 18, 14, 18, 14, 10).Line(14, 2);
        canvas.Curve(12, -3, 5, -3, 4, 2).Line(4, 20).Curve(4, 29, -8, 29, -8, 20).Line(-8, 4);
        canvas.Curve(-10, -2, -14, 0, -14, 4).Curve(-15, 11, -26, 11, -26, 4).Close();
    };
    DrawBody(canvas, Wax, drips, 5);
    // The wick ends at -28, above the flame's base at -24, so the flame painted next covers its
    // top.
    canvas.Move(0, -18).Line(0, -28).Stroke(Cocoa.dark, 4);
    DrawFlame(canvas, -24, 40);
}

void DrawTorch(Canvas& canvas)
{
    // Angles are in radians: -.78 is close to an eighth of a turn. The torch itself is laid out
    // upright, which keeps the numbers below parallel to the axes.
    const Inside here(canvas, 0, 0, 1, -.78);
    DrawBody(canvas, Cobalt, [&] { canvas.Rect({-17, -8, 34, 74}, 10); }, 9);
    for (const double y : {36., 45., 54.})
        canvas.Move(-15, y).Line(15, y).Stroke(Cobalt.dark.Fade(.7), 3.5);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-6, 2, 12, 20}, 6); }, 4);
    const auto head = [&] { canvas.Lines({{-17, -8}, {-32, -44}, {32, -44}, {17, -8}}).Close(); };
    DrawBody(canvas, Cobalt, head, 9);
    // The collar runs from -13 to -3 and hides the seam at -8, where the handle and the head meet
    // with the same half width of 17.
    DrawBody(canvas, Steel, [&] { canvas.Rect({-20, -13, 40, 10}, 5); }, 4);
    DrawBody(canvas, Steel, [&] { canvas.Oval(0, -47, 36, 16); }, 5);
    DrawBody(canvas, Signal, [&] { canvas.Oval(0, -48, 27, 10); }, 4);
    canvas.Oval(-4, -49, 15, 5).Fill(Wax.light);
}

void DrawHelmet(Canvas& canvas)
{
    const auto dome = [&] { canvas.Move(-50, 24).Curve(-54, -62, 54, -62, 50, 24).Curve(30, 32, -30, 32, -50, 24); };
    DrawBody(canvas, Signal, dome, 16);
    // x is used as a sign, so one curve gives both ribs: its end lies at 16, -36 for 1 and at -16,
    // -36 for -1.
    for (const double x : {-1., 1.})
        canvas.Move(x * 26, 18).Curve(x * 28, -10, x * 24, -26, x * 16, -36).Stroke(Signal.dark.Fade(.6), 4);
    // The ridge ends at y = 0, where the lamp housing, reaching from -23 to 27, later covers its
    // open foot.
    DrawBody(
        canvas, Signal, [&] { canvas.Move(-10, 0).Line(-9, -44).Curve(-6, -50, 6, -50, 9, -44).Line(10, 0).Close(); },
        4);
    // In the middle the brim spans about 15.5 to 41 and the dome ends near 30, so painting the
    // brim afterwards hides the dome's lower edge.
    const auto brim = [&] { canvas.Move(-62, 26).Curve(-50, 12, 50, 12, 62, 26).Curve(56, 46, -56, 46, -62, 26); };
    DrawBody(canvas, Signal, brim, 7);
    DrawBody(canvas, Iron, [&] { canvas.Oval(0, 2, 25, 25); }, 6);
    DrawBody(canvas, Glass, [&] { canvas.Oval(0, 1, 17, 17); }, 6);
    canvas.Oval(0, 1, 10, 10).Fill(Flame.light);
    DrawShine(canvas, -34, -14, 20, -1.1);
}

void DrawPickaxe(Canvas& canvas)
{
    const Inside here(canvas, -2, 2, 1, .72);
    DrawCord(canvas, Timber, [&] { canvas.Move(0, -42).Line(0, 62); }, 14);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(0, 40).Line(0, 62); }, 15);
    // Two arcs share their end points at -66, -12 and 66, -12. They pass through -56 and -32 in
    // the middle, so the head is 24 thick there and thins out to a point on both sides.
    const auto head = [&] {
        canvas.Move(-66, -12).Curve(-46, -46, -20, -56, 0, -56).Curve(20, -56, 46, -46, 66, -12);
        canvas.Curve(44, -28, 22, -32, 0, -32).Curve(-22, -32, -44, -28, -66, -12);
    };
    DrawBody(canvas, Steel, head, 8);
    // The block spans -60 to -28, 4 more than the head above and below, and covers the place where
    // the handle passes behind it.
    DrawBody(canvas, Iron, [&] { canvas.Rect({-14, -60, 28, 32}, 6); }, 6);
}

void DrawFirecracker(Canvas& canvas)
{
    const Inside here(canvas, -4, 6, 1, .2);
    DrawCord(canvas, Timber, [&] { canvas.Move(0, -30).Curve(0, -52, 22, -54, 30, -44); }, 6);
    // x is the stick's middle, but y is not: the stick reaches from y - 36 to y + 48, with its end
    // cap just inside the top.
    const auto drawStick = [&](double x, double y) {
        DrawBody(canvas, Lacquer, [&] { canvas.Rect({x - 16, y - 36, 32, 84}, 7); }, 9);
        DrawBody(canvas, Clay, [&] { canvas.Oval(x, y - 35, 16, 7); }, 3);
    };
    // The order runs from the back stick to the front one, and the tops step down from -40 over
    // -32 to -26. That leaves 14 of the back stick visible above the front one, which has the same
    // x.
    drawStick(0, -4);
    drawStick(-27, 4);
    drawStick(27, 4);
    drawStick(0, 10);
    // Both control points lie 10 below the ends, so the bands sag by 7.5 in the middle and seem to
    // wrap around the bundle.
    for (const double y : {0., 34.})
        DrawCord(canvas, Gilt, [&] { canvas.Move(-42, y).Curve(-20, y + 10, 20, y + 10, 42, y); }, 9);
    DrawBody(canvas, Flame, [&] { canvas.Star(38, -46, 24, 8, .5); }, 5);
    canvas.Star(38, -46, 12, 8, .5).Fill(Wax.light);
}

void DrawBone(Canvas& canvas)
{
    const Inside here(canvas, 0, 0, 1.13, -.7);
    // The outline is the same on both sides of both axes: it goes along the top edge, around the
    // right knobs, back along the bottom and around the left ones. A changed point needs its
    // mirrored partners changed too, or the bone turns lopsided.
    const auto bone = [&] {
        canvas.Move(-34, -12)
            .Curve(-12, -8, 12, -8, 34, -12)
            .Curve(26, -38, 56, -40, 56, -16)
            .Curve(72, -12, 72, 12, 56, 16);
        canvas.Curve(56, 40, 26, 38, 34, 12).Curve(12, 8, -12, 8, -34, 12).Curve(-26, 38, -56, 40, -56, 16);
        canvas.Curve(-72, 12, -72, -12, -56, -16).Curve(-56, -40, -26, -38, -34, -12);
    };
    DrawBody(canvas, Ivory, bone, 12);
    canvas.Move(-12, 4).Line(0, 1).Line(8, 5).Stroke(Ivory.dark.Fade(.6), 3);
}

void DrawSpoon(Canvas& canvas)
{
    const Inside here(canvas, 0, -1, 1.12, -.72);
    // The handle starts at 0, inside the bowl's outline, which reaches down to 8. The bowl is
    // painted later and hides the joint.
    DrawCord(canvas, Steel, [&] { canvas.Move(0, 0).Line(0, 50); }, 9);
    DrawBody(
        canvas, Steel, [&] { canvas.Move(-5, 30).Curve(-14, 50, -13, 66, 0, 66).Curve(13, 66, 14, 50, 5, 30).Close(); },
        5);
    DrawBall(canvas, Cobalt, 0, 53, 6);
    const auto bowl = [&] {
        canvas.Move(0, 8)
            .Curve(-20, 4, -28, -20, -26, -36)
            .Curve(-24, -74, 24, -74, 26, -36)
            .Curve(28, -20, 20, 4, 0, 8);
    };
    DrawBody(canvas, Steel, bowl, 8);
    // The shading gets lighter downwards and its range of -60 to 0 just encloses the oval, which
    // spans -59 to -3. The darker top makes the bowl look sunken.
    canvas.Oval(1, -31, 18, 28).Fill(Down(-60, 0, {Mix(Steel.main, Steel.dark, .35), Steel.light}));
    canvas.Move(-11, -22).Curve(-12, -34, -10, -44, -4, -50).Stroke(White, 5);
}

void DrawOneCoin(Canvas& canvas, double x, double y, double size, double turn)
{
    // The coin is drawn with radius 44, so size is the wanted radius: 47 gives a scale of about
    // 1.07. The turn applies to the thickness, star and shine as well.
    const Inside here(canvas, x, y, size / 44, turn);
    // A second disc shifted by 5, 4 lies behind the face and shows as the coin's thickness.
    DrawBody(canvas, Gilt, [&] { canvas.Oval(5, 4, 44, 44); }, 6);
    DrawBody(canvas, Gilt, [&] { canvas.Oval(0, 0, 44, 44); }, 6);
    canvas.Oval(0, 0, 34, 34).FillAndStroke(Mix(Gilt.main, Gilt.dark, .28), Gilt.dark.Fade(.6), 3);
    // StarPath only lays down the outline, so a Fill has to follow before the next path. The dark
    // copy, shifted by 1.5, 2.5, must come first to look like the shadow of the light star.
    StarPath(canvas, 1.5, 2.5, 25);
    canvas.Fill(Gilt.dark);
    StarPath(canvas, 0, 0, 25);
    canvas.Fill(Gilt.light);
    DrawShine(canvas, -27, -27, 20, -.8);
}

void DrawCoins(Canvas& canvas)
{
    // The smaller coin goes first, since the two overlap: their centres are about 54 apart, while
    // their radii add up to 77.
    DrawOneCoin(canvas, 31, -22, 30, .3);
    DrawOneCoin(canvas, -12, 10, 47, -.15);
}

void DrawUrn(Canvas& canvas)
{
    // The lambda describes the right handle, and BothSides adds its mirror image about x = 0. The
    // belly, painted later, covers the lower ends at 38, 8.
    BothSides(canvas, [&] { DrawCord(canvas, Gilt, [&] { canvas.Move(20, -24).Curve(58, -36, 58, 4, 38, 8); }, 8); });
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-22, 48, 44, 13}, 5); }, 4);
    const auto belly = [&] {
        canvas.Move(-17, -32).Curve(-17, -20, -46, -14, -44, 10).Curve(-42, 34, -20, 40, -16, 52).Line(16, 52);
        canvas.Curve(20, 40, 42, 34, 44, 10).Curve(46, -14, 17, -20, 17, -32).Close();
    };
    DrawBody(canvas, Jade, belly, 14);
    {
        // The band and its lines run from -50 to 50, wider than the belly, and the clip cuts them
        // to its curved sides. The block ends the clip before the lid and knob, which lie outside
        // the belly.
        const Inside clipped(canvas, belly);
        canvas.Rect({-50, -6, 100, 24}).Fill(Wax.main);
        for (const double y : {-6., 18.})
            canvas.Move(-50, y).Line(50, y).Stroke(Gilt.main, 5);
        canvas.Lines({{-48, 14}, {-36, -1}, {-24, 14}, {-12, -1}, {0, 14}, {12, -1}, {24, 14}, {36, -1}, {48, 14}})
            .Stroke(Clay.main, 5);
    }
    DrawShine(canvas, -24, -13, 12, -.5);
    // The lid starts at -38 and the belly at -32. The gilt rim after it runs from -40 to -29 and
    // closes that gap, and the knob, from -61 to -47, sits over the lid's top near -50.
    DrawBody(canvas, Jade, [&] { canvas.Move(-20, -38).Curve(-16, -54, 16, -54, 20, -38).Close(); }, 5);
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-25, -40, 50, 11}, 5); }, 4);
    DrawBall(canvas, Gilt, 0, -54, 7);
}

void DrawScroll(Canvas& canvas)
{
    const Inside here(canvas, 0, 0, 1, .1);
    DrawBody(canvas, Parchment, [&] { canvas.Rect({-36, -44, 72, 90}, 4); }, 8);
    // The first entry sets the type for the braced ones after it, so its decimal points matter:
    // they make the entries pairs of doubles. The second number is the line's right end, which
    // gives the text its ragged edge.
    for (const auto& [y, right] : {std::pair(-22., 24.), {-10., 18.}, {2., 24.}, {14., 6.}})
        canvas.Move(-24, y).Line(right, y).Stroke(Parchment.dark.Fade(.75), 4.5);
    // The rolls reach 11 to both sides of y, covering -58 to -36 and 36 to 58, and so hide the
    // sheet's edges at -44 and 46. The knobs at 55 cover the rod's ends at 52.
    for (const double y : {-47., 47.}) {
        DrawCord(canvas, Timber, [&] { canvas.Move(-52, y).Line(52, y); }, 11);
        DrawBody(canvas, Parchment, [&] { canvas.Rect({-41, y - 11, 82, 22}, 10); }, 7);
        for (const double x : {-55., 55.})
            DrawBall(canvas, Gilt, x, y, 7);
    }
    // The ribbon is mirrored about x = 16, the seal's middle, by the sign of side. For -1 the
    // lower corners fall at x = 7, 3 and -4. The seal comes last and covers the point where both
    // tails start.
    for (const double side : {-1., 1.}) {
        const auto tail = [&] {
            canvas.Lines({{16, 20}, {16 + side * 9, 46}, {16 + side * 13, 40}, {16 + side * 20, 42}}).Close();
        };
        DrawBody(canvas, Ruby, tail, 4);
    }
    DrawBody(canvas, Ruby, [&] { canvas.Star(16, 20, 16, 10, .86); }, 5);
    StarPath(canvas, 16, 20, 8);
    canvas.Fill(Ruby.light);
}

void DrawRing(Canvas& canvas)
{
    DrawCord(canvas, Gilt, [&] { canvas.Oval(0, 24, 34, 32); }, 13);
    DrawBody(canvas, Gilt, [&] { canvas.Lines({{-20, -16}, {20, -16}, {12, 2}, {-12, 2}}).Close(); }, 4);
    const auto gem = [&] { canvas.Lines({{-22, -60}, {22, -60}, {38, -42}, {0, -6}, {-38, -42}}).Close(); };
    DrawBody(canvas, Ruby, gem, 4);
    // The facets stay a little inside the gem's outline, with their lowest point at -9 against -6,
    // so its edge remains visible. The lower left and upper right facets are not painted and show
    // the gem's own colour.
    canvas.Lines({{-21, -58}, {21, -58}, {12, -42}, {-12, -42}}).Close().Fill(Ruby.light);
    canvas.Lines({{-12, -42}, {12, -42}, {0, -9}}).Close().Fill(Mix(Ruby.main, Ruby.light, .45));
    canvas.Lines({{12, -42}, {36, -42}, {0, -9}}).Close().Fill(Mix(Ruby.main, Ruby.dark, .4));
    canvas.Lines({{-35, -42}, {-21, -58}, {-12, -42}}).Close().Fill(Mix(Ruby.light, White, .5));
    BothSides(canvas, [&] { DrawCord(canvas, Gilt, [&] { canvas.Move(14, -4).Line(23, -26); }, 6); });
}

void DrawStoneFace(Canvas& canvas)
{
    const auto head = [&] {
        canvas.Move(-30, -50)
            .Curve(-10, -64, 18, -64, 32, -50)
            .Curve(38, -20, 34, 10, 42, 34)
            .Curve(44, 50, 32, 60, 20, 61);
        canvas.Line(-20, 61).Curve(-32, 60, -44, 50, -40, 34).Curve(-34, 10, -36, -20, -30, -50);
    };
    // The ears go first because the head overlaps their inner edges.
    BothSides(canvas, [&] { DrawBody(canvas, Rock, [&] { canvas.Rect({32, -22, 14, 50}, 7); }, 6); });
    DrawBody(canvas, Rock, head, 14);
    BothSides(canvas, [&] { // deep eyes below one heavy brow
        canvas.Move(7, -14).Line(32, -14).Curve(32, 4, 12, 4, 7, -2).Fill(Rock.dark);
    });
    // Brow and nose are one outline, so no line separates them: it crosses the forehead, comes in
    // to x = 9, runs down the nose to 23 and returns on the left with mirrored numbers.
    const auto brow = [&] {
        canvas.Move(-39, -24).Curve(-20, -34, 20, -34, 39, -24).Line(38, -11).Curve(26, -15, 16, -15, 9, -12);
        canvas.Curve(9, 4, 20, 14, 17, 23).Curve(10, 29, -10, 29, -17, 23).Curve(-20, 14, -9, 4, -9, -12);
        canvas.Curve(-16, -15, -26, -15, -38, -11).Close();
    };
    DrawBody(canvas, Rock, brow, 7);
    DrawBody(canvas, Rock, [&] { canvas.Rect({-20, 35, 40, 14}, 7); }, 4);
    canvas.Move(-17, 41).Curve(-8, 46, 8, 46, 17, 41).Stroke(Rock.dark, 3.4);
    const auto moss = [&] {
        canvas.Move(-36, -44)
            .Curve(-32, -68, 34, -68, 38, -44)
            .Curve(38, -34, 28, -34, 26, -44)
            .Curve(20, -38, 12, -38, 10, -46);
        canvas.Curve(2, -38, -8, -38, -10, -46).Curve(-12, -28, -26, -28, -26, -44).Curve(-28, -36, -36, -36, -36, -44);
    };
    DrawBody(canvas, Moss, moss, 5);
    // This shift lasts to the end of the function, so petals and centre are placed around 0, 0.
    // Drawing added below would move with the flower.
    const Inside flower(canvas, 22, -50);
    DrawPetals(canvas, 5, 15, 14, .9, Icing);
    canvas.Oval(0, 0, 5, 5).Fill(Gilt.main);
}

void DrawLongNeck(Canvas& canvas)
{
    for (const auto& [x, y] : {std::pair(-14., -20.), {-7., -3.}, {10., -6.}, {26., -5.}, {41., 1.}}) // along its back
        DrawBody(canvas, Flame, [&] { canvas.Oval(x, y, 8, 8); }, 4);
    // These are the far legs, painted before the body, which covers their tops. The near pair
    // follows after the body and ends at 60 instead of 56, which sets it in front.
    for (const double x : {6., 42.})
        DrawBody(canvas, Lizard, [&] { canvas.Rect({x - 9, 24, 18, 32}, 8); }, 6);
    const auto body = [&] {
        canvas.Move(-18, -34).Curve(-12, -12, -6, 0, 8, -1).Curve(40, -6, 50, 10, 62, 4).Curve(69, 2, 70, 10, 64, 16);
        canvas.Curve(56, 26, 54, 42, 30, 44).Curve(4, 50, -18, 44, -24, 18).Curve(-28, 4, -36, -16, -38, -30).Close();
    };
    DrawBody(canvas, Lizard, body, 12);
    for (const double x : {-8., 29.})
        DrawBody(canvas, Lizard, [&] { canvas.Rect({x - 11, 26, 22, 34}, 9); }, 6);
    DrawLeaf(canvas, -54, -30, 24, -2.3);
    // The head covers the neck's open end and the leaf's starting point at -54, -30, so it has to
    // follow both.
    DrawBody(canvas, Lizard, [&] { canvas.Oval(-36, -41, 26, 19); }, 8);
    for (const auto& [x, y, size] :
         {std::tuple(14., 11., 6.5), {30., 8., 5.}, {24., 21., 5.}, {43., 17., 4.}, {-17., -4., 4.}})
        canvas.Oval(x, y, size, size * .85).Fill(Lizard.dark.Fade(.55));
    DrawEye(canvas, -34, -45, 6.5);
    canvas.Oval(-24, -35, 5.5, 4).Fill(Icing.main.Fade(.8));
    canvas.Move(-56, -35).Curve(-50, -28, -42, -28, -36, -32).Stroke(Lizard.dark, 3);
    DrawBody(canvas, Lizard, [&] { canvas.Oval(-44, 26, 15, 14); }, 5); // its child
    for (const double x : {-50., -39.})
        DrawEye(canvas, x, 25, 3.6);
    // The jagged upper edge, between 31 and 38, crosses the little one's body, which spans 12 to
    // 40. Painted afterwards, the shell makes it look as if it sits inside.
    const auto shell = [&] {
        canvas.Move(-62, 36).Line(-54, 31).Line(-47, 38).Line(-40, 31).Line(-33, 38).Line(-26, 34).Curve(-22, 68, -66,
                                                                                                         68, -62, 36);
    };
    DrawBody(canvas, Ivory, shell, 7);
    for (const auto& [x, y] : {std::pair(-51., 47.), {-37., 50.}, {-44., 56.}})
        canvas.Oval(x, y, 3, 3).Fill(Cobalt.main);
}

void DrawBricks(Canvas& canvas)
{
    // Bricks are 25 high and rows are 28 apart, which leaves joints of 3. The widths keep the same
    // gap: the first brick ends at -55 + 50 = -5 and the next starts at -2. Rows alternate their
    // joints, and the upper two stop early at 23 and 44 to leave a broken corner.
    constexpr struct {
        double x, y, width;
    } Bricks[] = {{-55, -53, 50}, {-2, -53, 25}, {-55, -25, 24}, {-28, -25, 51}, {26, -25, 18},
                  {-55, 3, 50},   {-2, 3, 57},   {-55, 31, 24},  {-28, 31, 51},  {26, 31, 29}};
    // The outline stands about 3 outside the bricks and follows the broken corner in steps, at 26,
    // 47 and 58. It is not computed from Bricks, so both have to be changed together.
    const auto mortar = [&] {
        canvas.Lines({{-58, -56}, {26, -56}, {28, -28}, {47, -27}, {49, 0}, {58, 1}, {58, 59}, {-58, 59}}).Close();
    };
    DrawBody(canvas, Ivory, mortar, 6);
    for (const auto& brick : Bricks) {
        DrawBody(canvas, Clay, [&] { canvas.Rect({brick.x, brick.y, brick.width, 25}, 5); }, 6);
        canvas.Move(brick.x + 7, brick.y + 7).Line(brick.x + 14, brick.y + 7).Stroke(Clay.light, 4);
    }
}

void DrawChain(Canvas& canvas)
{
    const Inside here(canvas, 0, 0, 1.08, -.7);
    // A corner radius of 19 is half the height of 38, which makes the short ends fully round.
    for (const double x : {-41., 41.})
        DrawCord(canvas, Steel, [&] { canvas.Rect({x - 26, -19, 52, 38}, 19); }, 13);
    // The middle link is seen edge on. Its line from -24 to 24 passes over the inner ends of the
    // side links at -15 and 15, and so joins them.
    DrawCord(canvas, Iron, [&] { canvas.Move(-24, 0).Line(24, 0); }, 15);
}

void DrawLantern(Canvas& canvas)
{
    // The handle goes first, so the base and the glass cover its lower ends.
    DrawCord(canvas, Steel, [&] { canvas.Move(-34, 28).Curve(-64, -90, 64, -90, 34, 28); }, 6);
    DrawBody(
        canvas, Glass,
        [&] {
            canvas.Move(-20, -20).Curve(-42, 0, -34, 26, -24, 32).Line(24, 32).Curve(34, 26, 42, 0, 20, -20).Close();
        },
        8);
    DrawFlame(canvas, 27, 38);
    DrawShine(canvas, -20, -2, 18, -1.2);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-12, -46}, {12, -46}, {26, -20}, {-26, -20}}).Close(); }, 6);
    DrawBody(
        canvas, Lacquer,
        [&] {
            canvas.Move(-30, 32)
                .Line(30, 32)
                .Curve(40, 42, 40, 52, 36, 60)
                .Line(-36, 60)
                .Curve(-40, 52, -40, 42, -30, 32);
        },
        8);
    // The strip from 27 to 36 covers the seam between glass and base at 32, along with the foot of
    // the flame.
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-31, 27, 62, 9}, 4); }, 3);
    DrawBall(canvas, Gilt, 22, 48, 6);
}

void DrawShield(Canvas& canvas)
{
    // The same outline serves three times: for the gilt shield, for the smaller blue one, whose
    // scale of .78 leaves the rim, and as the clip for the quarters.
    const auto shield = [&] {
        canvas.Move(0, -62).Curve(16, -52, 36, -48, 54, -48).Curve(56, 4, 44, 40, 0, 62);
        canvas.Curve(-44, 40, -56, 4, -54, -48).Curve(-36, -48, -16, -52, 0, -62);
    };
    DrawBody(canvas, Gilt, shield, 8);
    const Inside inner(canvas, 0, -1, .78);
    DrawBody(canvas, Cobalt, shield, 10);
    {
        const Inside clipped(canvas, shield);
        // Both rectangles are one path and cover the upper right and lower left quarters; the
        // other two keep the blue below. They meet at 0, -4, where the gilt cross and the star are
        // centred.
        canvas.Rect({0, -70, 70, 66}).Rect({-70, -4, 70, 70}).Fill(Lacquer.main);
    }
    canvas.Move(0, -60).Line(0, 60).Move(-53, -4).Line(53, -4).Stroke(Gilt.main, 7);
    DrawBody(canvas, Gilt, [&] { StarPath(canvas, 0, -4, 32); }, 7);
}

void DrawTreasureMap(Canvas& canvas)
{
    // The end height of a fold has to equal the start height of the next, here 5 and then -5, or
    // the paper's edge would jump.
    constexpr struct {
        double left, from, to;
    } Folds[] = {{-61, -6, 5}, {-20, 5, -5}, {20, -5, 6}};
    const Inside here(canvas, 0, 0, 1, -.08);
    for (const auto& fold : Folds) {
        // With 41 per fold, the second ends at 21 while the third starts at 20, so they overlap by
        // 1 and leave no gap.
        const double right = fold.left + 41;
        DrawBody(
            canvas, Parchment,
            [&] {
                canvas.Lines({{fold.left, fold.from - 46},
                              {right, fold.to - 46},
                              {right, fold.to + 46},
                              {fold.left, fold.from + 46}});
                canvas.Close();
            },
            6);
    }
    canvas.Move(-58, -50).Curve(-30, -50, -40, -16, -58, -14).Close().Fill(Cobalt.light); // the sea
    for (const auto& [x, y, size] : {std::tuple(-24., -18., 17.), {-6., -14., 21.}}) {
        DrawBody(
            canvas, Moss,
            [&] { canvas.Lines({{x - size, y + size * .6}, {x, y - size * .9}, {x + size, y + size * .6}}).Close(); },
            6);
    }
    for (const auto& [x, y, turn] : {std::tuple(-46., 22., -.6),
                                     {-31., 14., .2},
                                     {-16., 21., .5},
                                     {0., 27., 0.},
                                     {15., 20., -.7},
                                     {24., 6., -1.2}}) {
        // The shift and turn end with each pass, so a footprint's position counts from the map and
        // not from the print before.
        const Inside step(canvas, x, y, 1, turn);
        canvas.Rect({-5, -3, 10, 6}, 2).Fill(Lacquer.main);
    }
    canvas.Move(27, -28).Line(49, -8).Move(49, -28).Line(27, -8).StrokeTwice(Lacquer.dark, 12, Lacquer.main, 7.5);
}

// The drawing functions are local to this file, so a new one has to be entered here to be reached
// from outside. The lantern's key joins two emoji, the second of which is also the candle's key.
constexpr OwnEmoji Items[] = {
    {"🕯️", DrawCandle},    {"🔦", DrawTorch},     {"⛑️", DrawHelmet},       {"⛏️", DrawPickaxe}, {"🧨", DrawFirecracker},
    {"🦴", DrawBone},      {"🥄", DrawSpoon},     {"🪙", DrawCoins},       {"⚱️", DrawUrn},     {"📜", DrawScroll},
    {"💍", DrawRing},      {"🗿", DrawStoneFace}, {"🦕", DrawLongNeck},    {"🧱", DrawBricks}, {"⛓️", DrawChain},
    {"🏮🕯️", DrawLantern}, {"🛡️", DrawShield},     {"🗺️", DrawTreasureMap},
};

} // namespace

std::span<const OwnEmoji> MiningItems()
{
    // The view points at an array that lives as long as the program, so callers may keep it.
    return Items;
}

} // namespace fernhill::art
