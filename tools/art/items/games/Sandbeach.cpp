/*
 * Draws beach pictures, from sun lotion to a whole island, and offers them as a constant table of
 * emoji strings and drawing functions. A picture is painted from back to front around 0, 0 with y
 * growing downwards, and later shapes hide the seams and open ends of earlier ones. Inside objects
 * move, turn or clip the drawing until their scope ends, so the blocks in the functions matter.
 * Some pictures are built from others: the island places the parasol and the palm at a smaller
 * scale, and the sandcastle repeats one tower in different sizes.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

// The tones are local to this file, so Flame can be an orange here without clashing with the tone
// of the same name in Mining.cpp.
constexpr Tone Sunny{Rgb(0xFFF08A), Rgb(0xFFC31E), Rgb(0xB8660E)}, Sand{Rgb(0xFFEDB4), Rgb(0xF2C46C), Rgb(0xA46A2C)},
    Sea{Rgb(0xC4F4FF), Rgb(0x3FBCEB), Rgb(0x1A6CA0)}, Flame{Rgb(0xFFCE7C), Rgb(0xFB8A2C), Rgb(0xAC4512)},
    Flamingo{Rgb(0xFFC4D4), Rgb(0xFA7FA4), Rgb(0xA8386A)}, Violet{Rgb(0xC9A8F8), Rgb(0x7E55D0), Rgb(0x3F2886)},
    Mint{Rgb(0xC6F8E4), Rgb(0x40C6B0), Rgb(0x166E6C)}, Husk{Rgb(0xC98C58), Rgb(0x8C5432), Rgb(0x4C2818)};

void DrawSun(Canvas& canvas, double x, double y, double radius)
{
    // The rays go first and the disc covers their middle. For a radius of 11 the star is given a
    // size of 19.25.
    canvas.Star(x, y, radius * 1.75, 10, .66).Fill(Sunny.main);
    canvas.Oval(x, y, radius, radius).Fill(Rgb(0xFFF6C0));
}

void DrawSunLotion(Canvas& canvas)
{
    const Inside here(canvas, 0, 2, 1, .12);
    DrawBody(canvas, Cream, [&] { canvas.Rect({-17, -64, 34, 24}, 6); }, 6);
    for (const double x : {-7., 1., 9.})
        canvas.Move(x, -57).Line(x, -47).Stroke(Cream.dark.Fade(.5), 3);
    const auto bottle = [&] {
        canvas.Move(-20, -38).Line(20, -38).Curve(40, -34, 42, -20, 42, -6).Line(38, 50).Curve(36, 62, 26, 62, 20, 62);
        canvas.Line(-20, 62).Curve(-26, 62, -36, 62, -38, 50).Line(-42, -6).Curve(-42, -20, -40, -34, -20, -38);
    };
    DrawBody(canvas, Flame, bottle, 14);
    // The label's border is a dark rectangle 3 larger on each side than the blue one painted over
    // it.
    canvas.Rect({-30, -14, 60, 58}, 14).Fill(Sea.dark);
    canvas.Rect({-27, -11, 54, 52}, 12).Fill(Sea.main);
    DrawSun(canvas, 0, 8, 11);
    canvas.Move(-25, 32).Curve(-14, 24, -8, 40, 2, 32).Curve(12, 26, 16, 38, 25, 32).Stroke(White, 5);
    canvas.Move(-33, -16).Line(-33, 4).Stroke(White.Fade(.75), 6);
}

void DrawSunglasses(Canvas& canvas)
{
    const Inside here(canvas, 0, -2, 1.06, -.1);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(-14, -10).Curve(-8, -18, 8, -18, 14, -10); }, 11);
    BothSides(canvas, [&] {
        const auto frame = [&] {
            canvas.Move(6, -14).Curve(14, -26, 46, -26, 66, -32).Curve(66, -20, 62, -14, 61, -4);
            canvas.Curve(58, 38, 12, 36, 6, -14);
        };
        DrawBody(canvas, Lacquer, frame, 8);
        canvas.Oval(57, -22, 3.4, 3.4).Fill(Sunny.light);
    });
    // The lenses are drawn in a loop and not mirrored like the frame, so their light streaks slant
    // the same way on both sides.
    for (const double x : {-34., 34.}) {
        // The oval has to stay the current path through fill and stroke, because Clip takes it
        // over afterwards.
        canvas.Oval(x, -1, 21, 19).FillAndKeep(Down(-18, 18, {Rgb(0x3A2C7C), Rgb(0x7A4CC0), Rgb(0xFF9A6C)}));
        canvas.StrokeAndKeep(Lacquer.dark, 3);
        // Opened before Clip, this scope ends the clip with each pass. Otherwise the second lens
        // would be cut by the first one's outline and vanish.
        const Inside clipped(canvas);
        canvas.Clip();
        canvas.Move(x - 16, 16).Line(x + 4, -22).Stroke(White.Fade(.6), 8);
    }
}

void DrawFlipFlops(Canvas& canvas)
{
    for (const auto& [x, y, turn, tone] : {std::tuple(-27., -2., -.2, Sunny), {27., 4., .16, Mint}}) {
        const Inside here(canvas, x, y, 1, turn);
        const auto sole = [&] {
            canvas.Move(0, -58).Curve(30, -58, 30, -20, 23, 6).Curve(20, 20, 26, 56, 0, 56);
            canvas.Curve(-26, 56, -20, 20, -23, 6).Curve(-30, -20, -30, -58, 0, -58);
        };
        {
            // The same outline, painted 5 lower in another tone, shows below the sole as its
            // thickness. The block ends the shift before the upper side is drawn.
            const Inside below(canvas, 0, 5);
            DrawBody(canvas, Flame, sole, 4);
        }
        DrawBody(canvas, tone, sole);
        for (const double stripe : {18., 30., 42.})
            canvas.Move(-13, stripe).Line(13, stripe).Stroke(White.Fade(.6), 5);
        DrawCord(
            canvas, Lacquer,
            [&] { canvas.Move(-23, 4).Curve(-20, -14, -8, -24, 0, -32).Curve(8, -24, 20, -14, 23, 4); }, 9);
        // The dark petals all go first and the smaller white ones over them, so the outline runs
        // around the whole flower and does not cross neighbouring petals.
        for (const auto& [colour, size] : {std::pair(Lacquer.dark, 9.), {White, 6.5}})
            for (int petal = 0; petal < 5; ++petal)
                canvas.Oval(9 * std::sin(petal * .4 * Pi), -32 - 9 * std::cos(petal * .4 * Pi), size, size)
                    .Fill(colour);
        canvas.Oval(0, -32, 5, 5).Fill(Flame.main);
    }
}

void DrawParasol(Canvas& canvas)
{
    DrawBody(canvas, Sand, [&] { canvas.Move(-56, 60).Curve(-36, 38, 30, 38, 58, 60).Close(); }, 5);
    // The turn begins after the sand, so the mound stays level while pole and roof lean.
    const Inside here(canvas, 0, 0, 1, .2);
    DrawCord(canvas, Cream, [&] { canvas.Move(0, -40).Line(10, 48); }, 8);
    const auto roof = [&] {
        canvas.Move(-64, 8).Curve(-60, -70, 60, -70, 64, 8);
        // The hem goes from right to left in five scallops of 25.6, a fifth of the width of 128. x
        // is the right end of a scallop, so the last one ends at -38.4 - 25.6 = -64, where the
        // roof began.
        for (const double x : {64., 38.4, 12.8, -12.8, -38.4})
            canvas.Curve(x - 6, -4, x - 20, -4, x - 25.6, 8);
    };
    DrawBody(canvas, Lacquer, roof, 12);
    {
        const Inside clipped(canvas, roof);
        // The light panels end at 12.8 and 38.4, the corners of the scallops, so the stripes match
        // the hem. They reach down to 12, past the hem's corners at 8, and the clip trims them to
        // its shape.
        for (const int side : {-1, 1}) {
            canvas.Move(0, -52).Curve(side * 16, -44, side * 38, -20, side * 38.4, 12).Line(side * 12.8, 12);
            canvas.Curve(side * 12, -20, side * 6, -44, 0, -52).Fill(Down(-50, 10, {Cream.light, Cream.main}));
        }
        canvas.Move(-48, -10).Curve(-40, -30, -26, -40, -14, -44).Stroke(White.Fade(.6), 6);
    }
    DrawBall(canvas, Sunny, 0, -54, 7);
}

void DrawCoconut(Canvas& canvas)
{
    DrawBody(canvas, Husk, [&] { canvas.Oval(-22, -14, 42, 42); }, 14);
    for (const auto& [x, y] : {std::pair(-40., -34.), {-22., -38.}, {-32., -20.}})
        canvas.Oval(x, y, 5, 6).Fill(Husk.dark);
    for (const auto& [x, y] : {std::pair(-56., -10.), {-50., 4.}, {-2., -46.}})
        canvas.Move(x, y).Line(x + 6, y + 9).Stroke(Husk.light, 3.5);
    // From here on the numbers belong to the open half, which lies in front of the whole nut and
    // is tilted on its own.
    const Inside half(canvas, 21, 16, 1, -.35);
    DrawBody(canvas, Husk, [&] { canvas.Move(-46, -4).Curve(-46, 54, 46, 54, 46, -4).Close(); }, 12);
    for (const double x : {-24., -6., 14., 30.})
        canvas.Move(x, 26).Line(x - 3, 34).Stroke(Husk.light, 3.5);
    // The rim has the same half width of 46 as the shell's upper edge, so it closes the shell
    // without a step. The white flesh and the shaded hollow then lie inside it as smaller ovals.
    DrawBody(canvas, Husk, [&] { canvas.Oval(0, -4, 46, 24); }, 4);
    canvas.Oval(0, -4, 40, 20).Fill(White);
    canvas.Oval(0, -2, 29, 13).Fill(Down(-15, 11, {Rgb(0xC8DCE6), Rgb(0xF4FBFD)}));
}

void DrawCrushedIce(Canvas& canvas)
{
    // The straw starts at -10, inside the ice, which is painted next and hides its lower end.
    DrawCord(canvas, Sunny, [&] { canvas.Move(16, -10).Line(34, -50).Line(50, -58); }, 9);
    const auto ice = [&] {
        canvas.Move(-46, 6).Curve(-58, -12, -46, -28, -34, -28).Curve(-32, -48, -16, -54, -4, -50);
        canvas.Curve(12, -58, 30, -44, 30, -30).Curve(48, -28, 56, -10, 46, 6).Close();
    };
    DrawBody(canvas, Flamingo, ice, 12);
    {
        // The side colours run out to 60, beyond the ice, and the clip cuts them to its bumpy
        // outline. The strip between them keeps the pink of the ice.
        const Inside clipped(canvas, ice);
        canvas.Move(-22, -60)
            .Curve(-30, -40, -14, -24, -20, 10)
            .Line(-60, 10)
            .Line(-60, -60)
            .Close()
            .Fill(Sunny.main.Fade(.85));
        canvas.Move(16, -60)
            .Curve(28, -40, 12, -24, 20, 10)
            .Line(60, 10)
            .Line(60, -60)
            .Close()
            .Fill(Sea.main.Fade(.85));
        for (const auto& [x, y, size] : {std::tuple(-38., -14., 6.),
                                         {-28., -30., 4.},
                                         {-12., -42., 7.},
                                         {-8., -20., 4.},
                                         {6., -34., 4.},
                                         {8., -10., 6.},
                                         {36., -16., 4.},
                                         {-27., -2., 4.},
                                         {28., -6., 5.},
                                         {24., -30., 6.}})
            canvas.Oval(x, y, size, size * .7, -.5).Fill(White.Fade(.8));
    }
    const auto cup = [&] { canvas.Lines({{-50, 4}, {50, 4}, {32, 61}, {-32, 61}}).Close(); };
    DrawBody(canvas, Cream, cup);
    {
        const Inside clipped(canvas, cup);
        // x is a share of the cup's half width, 50 at the top and 32 at the bottom, so the stripes
        // narrow with the cup: .72 runs from 36 to about 23. They start and end outside the cup
        // and are clipped.
        for (const double x : {-.72, -.24, .24, .72})
            canvas.Move(x * 50, 0).Line(x * 32, 64).Stroke(Sea.main, 9);
    }
    // The rim spans -1 to 12 and covers the seam where the ice ends at 6 and the cup starts at 4.
    DrawBody(canvas, Sea, [&] { canvas.Rect({-54, -1, 108, 13}, 6); }, 4);
}

void DrawSwimsuit(Canvas& canvas)
{
    const auto suit = [&] {
        canvas.Move(-30, -62).Line(-18, -62).Curve(-18, -40, -14, -26, 0, -26).Curve(14, -26, 18, -40, 18, -62);
        canvas.Line(30, -62).Curve(30, -40, 36, -30, 40, -22).Curve(28, -4, 30, 8, 44, 30);
        canvas.Curve(28, 34, 14, 44, 12, 62).Line(-12, 62).Curve(-14, 44, -28, 34, -44, 30);
        canvas.Curve(-30, 8, -28, -4, -40, -22).Curve(-36, -30, -30, -40, -30, -62);
    };
    DrawBody(canvas, Lacquer, suit, 12);
    {
        const Inside clipped(canvas, suit);
        // Odd rows move by 9.5, half the column distance of 19, so dots sit between those of the
        // row above. The grid is larger than the suit and relies on the clip.
        for (int row = 0; row < 6; ++row)
            for (int column = -2; column <= 2; ++column)
                canvas.Oval(column * 19 + (row % 2 ? 9.5 : 0), -34 + row * 17, 4.5, 4.5).Fill(White);
        canvas.Move(-40, 0).Curve(-20, 8, 20, 8, 40, 0).Stroke(Sunny.main, 10);
    }
    // The bow comes after the clip has ended, so it may stand out over the neckline.
    DrawBow(canvas, 0, -22, 17, Sunny);
}

void DrawFlyingDisc(Canvas& canvas)
{
    // The speed lines are drawn before the tilt below and keep their own direction. The second
    // number is the left end from which the whole curve is measured.
    for (const auto& [y, from] : {std::pair(10., -64.), {26., -60.}, {42., -44.}})
        canvas.Move(from, y + 6).Curve(from + 6, y + 10, from + 10, y + 13, from + 18, y + 16).Stroke(Sea.main, 5);
    const Inside here(canvas, 6, -4, 1, -.38);
    DrawBody(canvas, Violet, [&] { canvas.Move(-58, -6).Curve(-58, 50, 58, 50, 58, -6).Close(); }, 10);
    DrawBody(canvas, Violet, [&] { canvas.Oval(0, -6, 58, 30); }, 8);
    // The dark oval reaches up to -29 and the bright one over it to -25.5, while their lower edges
    // nearly meet. The dark edge therefore shows at the top, like the inside of a raised rim.
    canvas.Oval(0, -8, 45, 21).Fill(Violet.dark.Fade(.6));
    canvas.Oval(0, -6, 43, 19.5).Fill(Down(-26, 14, {Sunny.light, Sunny.main}));
    // The star is flattened to match the disc seen at a slant. The scale applies to its position
    // too: -13 * .46 is about -6, the middle of the bright oval. Shapes added after this line
    // would be flattened as well.
    canvas.Scale(1, .46);
    canvas.Star(0, -13, 34).Fill(Lacquer.main);
}

void DrawBeachBall(Canvas& canvas)
{
    const Inside here(canvas, 0, 0, 1, .35);
    const auto ball = [&] { canvas.Oval(0, 0, 58, 58); };
    DrawBody(canvas, Cream, ball, 18);
    {
        const Inside clipped(canvas, ball);
        constexpr Colour Parts[] = {Lacquer.main, Cream.light, Sea.main, Cream.light, Sunny.main, Cream.light};
        // Six parts give an angle of a third of Pi, or 60 degrees. The part count comes from the
        // colour list, so another entry narrows the panels by itself.
        constexpr double Part = 2 * Pi / std::size(Parts);
        for (size_t part = 0; part < std::size(Parts); ++part) {
            // The panels meet at -10, -16 and not in the ball's middle, which makes the ball look
            // turned towards the viewer.
            const Inside turned(canvas, -10, -16, 1, part * Part);
            // The edge runs to 100, well outside the ball. Its farthest rim is about 77 from the
            // meeting point, and the straight outer side of a panel passes at about 87, so the
            // clip and not the panel forms the round edge.
            canvas.Move(0, 0).Curve(30, -8, 60, -4, 100, 14);
            // Turning in the middle of the path keeps the first edge where it is and places the
            // points after it one part further. The same numbers, taken backwards, then give the
            // second edge, which is also the next panel's first.
            canvas.Turn(Part);
            canvas.Line(100, 14).Curve(60, -4, 30, -8, 0, 0).Fill(Parts[part]);
        }
        // One glow lays light and shade over the panels: white fades out by .45 of the radius of
        // 86, and the dark tone starts at .6. Between the two the panels keep their plain colours.
        // The oval is larger than the ball and is clipped.
        canvas.Oval(0, 0, 72, 72)
            .Fill(Glow(
                -18, -22, 86,
                {{0, White.Fade(.35)}, {.45, White.Fade(0)}, {.6, Violet.dark.Fade(0)}, {1, Violet.dark.Fade(.55)}}));
    }
    // The cap covers the point where the six panels meet and has to be moved along with it.
    DrawBody(canvas, Cream, [&] { canvas.Oval(-10, -16, 10, 9); }, 4);
    canvas.Move(-46, 6).Curve(-46, -10, -42, -22, -34, -31).Stroke(White.Fade(.85), 7);
}

void DrawSnorkel(Canvas& canvas)
{
    const auto tube = [&] { canvas.Move(2, 48).Curve(30, 62, 54, 46, 54, 14).Line(54, -44); };
    DrawCord(canvas, Flame, tube, 15);
    // This end piece is wider than the tube, 17 against 15, and reaches from -54 to -34, so it
    // covers the tube's upper end at -44.
    DrawCord(canvas, Sunny, [&] { canvas.Move(54, -54).Line(54, -34); }, 17);
    DrawBody(canvas, Iron, [&] { canvas.Rect({-12, 36, 28, 20}, 8); }, 5);
    DrawCord(canvas, Iron, [&] { canvas.Move(-52, -14).Line(-62, -20).Move(32, -14).Line(44, -20); }, 10);
    // The outline shrinks with in: 0 gives the frame and 10 the glass, whose upper left corner
    // moves from -56, -26 to -46, -16. The arch over the nose moves by .7 of it, from 16 to 9. It
    // is no even inset, so check the border when choosing other values.
    const auto mask = [&](double in) {
        canvas.Move(-56 + in, -26 + in)
            .Curve(-40, -42 + in, 20, -42 + in, 36 - in, -26 + in)
            .Curve(44 - in, -4, 42 - in, 28 - in, 22, 32 - in);
        canvas.Curve(6, 32 - in, 2, 16 - in * .7, -10, 16 - in * .7)
            .Curve(-22, 16 - in * .7, -26, 32 - in, -42, 32 - in);
        canvas.Curve(-62 + in, 28 - in, -64 + in, -4, -56 + in, -26 + in);
    };
    DrawBody(canvas, Sunny, [&] { mask(0); }, 10);
    // The path stays on the canvas through fill and stroke and finally becomes the clip for the
    // two light streaks, so no other path may come between these steps.
    mask(10);
    canvas.FillAndKeep(Down(-30, 26, {Rgb(0xD8F8FF), Rgb(0x54BDEB), Rgb(0x2C74C4)}));
    canvas.StrokeAndKeep(Sunny.dark, 3);
    const Inside clipped(canvas);
    canvas.Clip();
    canvas.Move(-42, 20).Line(-16, -36).Stroke(White.Fade(.7), 10);
    canvas.Move(-24, 20).Line(2, -36).Stroke(White.Fade(.5), 4);
}

void DrawFlamingo(Canvas& canvas)
{
    canvas.Oval(10, 59, 34, 7).Fill(Sea.dark);
    canvas.Oval(10, 58, 31, 5).Fill(Sea.light);
    DrawCord(canvas, Flamingo, [&] { canvas.Move(8, 26).Line(8, 57); }, 6);
    // The second leg is bent: it goes out to 32, 40 and back to 12, 44, close to the standing leg.
    // Both start inside the body, which is painted later and hides their tops.
    DrawCord(canvas, Flamingo, [&] { canvas.Move(22, 24).Line(32, 40).Line(12, 44); }, 6);
    for (const double turn : {1.35, 1.7})
        DrawLeaf(canvas, 32, 6, 34, turn, Flamingo, .5);
    const auto neck = [&] { canvas.Move(-26, -40).Curve(-14, -66, 14, -52, 2, -30).Curve(-8, -14, -30, -10, -20, 8); };
    DrawBody(
        canvas, Flamingo, [&] { canvas.Move(-30, 2).Curve(-20, -18, 40, -20, 50, 4).Curve(44, 36, -26, 38, -30, 2); },
        12);
    // The neck follows the body, so its lower end lies visibly on the breast. Its upper end at
    // -26, -40 disappears under the head.
    DrawCord(canvas, Flamingo, neck, 15);
    const auto beak = [&] {
        canvas.Move(-30, -52).Curve(-46, -54, -56, -42, -52, -24).Curve(-46, -26, -42, -34, -28, -36).Close();
    };
    DrawBody(canvas, Cream, beak, 4);
    // The dark tip repeats the beak's corner at -52, -24 and part of its lower edge, so the two
    // shapes have to be changed together.
    canvas.Move(-52, -40).Curve(-55, -34, -54, -28, -52, -24).Curve(-46, -26, -44, -32, -39, -34).Close().Fill(Ink);
    DrawBody(canvas, Flamingo, [&] { canvas.Oval(-20, -47, 17, 15); }, 6);
    DrawEye(canvas, -23, -49, 5.5);
    // The wing comes after the body and covers the middle of its back, while the tail feathers
    // were painted before the body and stay behind it.
    const auto wing = [&] { canvas.Move(-8, 2).Curve(8, -14, 36, -8, 52, 4).Curve(36, 26, 2, 28, -8, 2); };
    DrawBody(canvas, Flamingo, wing, 7);
    canvas.Move(8, 12).Curve(18, 16, 26, 14, 32, 10).Stroke(Flamingo.dark.Fade(.6), 3.5);
}

// With its foot at 0, 0, 100 high
void DrawPalm(Canvas& canvas)
{
    const auto trunk = [&] {
        canvas.Move(-13, 2).Curve(-4, -24, -2, -46, -12, -72).Line(4, -76).Curve(14, -48, 14, -24, 14, 2).Close();
    };
    DrawBody(canvas, Timber, trunk, 8);
    // The rings are 15 apart and bow downwards, which makes the trunk look round.
    for (const double y : {-12., -27., -42., -57.})
        canvas.Move(-6, y + 3).Curve(-1, y + 6, 5, y + 5, 10, y + 1).Stroke(Timber.dark.Fade(.7), 4);
    const auto frond = [&] { // hangs to the right
        canvas.Move(0, 0)
            .Curve(12, -28, 50, -26, 62, 16)
            .Line(48, 7)
            .Line(46, 17)
            .Line(34, 4)
            .Line(30, 13)
            .Line(20, 2)
            .Close();
    };
    // The list holds turn, side and scale, and its order is the order of painting: the two largest
    // fronds come last and lie on top. The first entry sets the types, with side as an int that is
    // either 1 or -1.
    for (const auto& [turn, side, scale] :
         {std::tuple(-.95, 1, .78), {-.62, -1, .9}, {.36, 1, .84}, {.24, -1, .8}, {-.24, 1, 1.}, {-.08, -1, .98}}) {
        const Inside here(canvas, -4, -76, scale);
        // A side of -1 flips the frond to the left. The turn comes after the flip and is mirrored
        // with it, so the same angle gives the same droop on both sides; swapping the two calls
        // would tilt the left fronds the other way.
        canvas.Scale(side, 1);
        canvas.Turn(turn);
        DrawBody(canvas, Foliage, frond, 7);
    }
    // The nuts come last and cover the crown, where the fronds meet at -4, -76.
    for (const auto& [x, y] : {std::pair(-13., -68.), {4., -68.}, {-5., -62.}})
        DrawBall(canvas, Husk, x, y, 8);
}

void DrawPalmTree(Canvas& canvas)
{
    DrawBody(canvas, Sand, [&] { canvas.Move(-46, 62).Curve(-30, 44, 26, 44, 46, 62).Close(); }, 5);
    // The mound's top is near 48.5, so a foot at 54 stands in the sand and not on its edge. At 1.1
    // the palm is 110 high.
    const Inside here(canvas, 4, 54, 1.1);
    DrawPalm(canvas);
}

// A tower of sand with its foot at x, y, and a flag
void DrawTower(Canvas& canvas, double x, double y, double width, double height, const Tone& flag)
{
    const double top = y - height, half = width / 2, notch = width / 5;
    // The pole starts exactly at the tower's top. The tower is painted after it and covers the
    // foot.
    DrawCord(canvas, Timber, [&] { canvas.Move(x, top).Line(x, top - 24); }, 4);
    DrawBody(
        canvas, flag, [&] { canvas.Lines({{x + 2, top - 26}, {x + 20, top - 19}, {x + 2, top - 11}}).Close(); }, 3);
    DrawBody(
        canvas, Sand,
        [&] {
            canvas.Move(x - half, y).Line(x - half - 3, top);
            // Five steps of notch + 1.2 add up to width + 6, so the top stands out by 3 on both
            // sides. A width of 46 gives steps of 10.4, from -26 to 26 around x. Odd parts lie 8
            // lower, which leaves three teeth, one of them in the middle below the flag.
            for (int part = 0; part < 5; ++part) {
                const double from = x - half - 3 + part * (notch + 1.2), up = part % 2 ? 8 : 0;
                canvas.Line(from, top + up).Line(from + notch + 1.2, top + up);
            }
            canvas.Line(x + half, y).Close();
        },
        8);
}

void DrawSandcastle(Canvas& canvas)
{
    DrawTower(canvas, 0, 40, 46, 68, Lacquer);
    canvas.Rect({-5, -14, 10, 15}, 5).Fill(Sand.dark);
    // The side towers stand 16 lower than the middle one and are painted after it, which brings
    // them forward. Their tops are at 56 - 62 = -6, against -28 for the middle.
    DrawTower(canvas, -40, 56, 36, 62, Sea);
    DrawTower(canvas, 40, 56, 36, 62, Sea);
    // The wall reaches from -26 to 26 and overlaps the inner edges of the side towers at -22 and
    // 22, so no gap is left.
    DrawBody(canvas, Sand, [&] { canvas.Rect({-26, 18, 52, 40}, 3); }, 6);
    canvas.Move(-13, 58).Line(-13, 42).Curve(-13, 26, 13, 26, 13, 42).Line(13, 58).Close().Fill(Sand.dark);
    for (const double x : {-40., 40.})
        canvas.Rect({x - 4.5, 10, 9, 14}, 4.5).Fill(Sand.dark);
    for (const auto& [x, y] : {std::pair(-48., 34.), {-34., 42.}, {34., 36.}, {46., 44.}, {-14., 6.}, {14., 10.}})
        canvas.Oval(x, y, 2.6, 2).Fill(Sand.dark.Fade(.55));
    DrawBody(
        canvas, Sand,
        [&] {
            canvas.Move(-66, 63).Curve(-50, 48, -24, 54, -14, 57).Line(14, 57).Curve(24, 54, 50, 48, 66, 63).Close();
        },
        4);
    DrawBody(canvas, Flamingo, [&] { canvas.Star(-34, 55, 11, 5, .55); }, 4);
    DrawBody(canvas, Cream, [&] { canvas.Move(26, 60).Curve(20, 42, 48, 42, 42, 60).Close(); }, 4);
    // The ribs draw together towards the shell's base: the distance from x = 34 shrinks to .4, so
    // 30 ends at 32.4 and 38 at 35.6.
    for (const double x : {30., 34., 38.})
        canvas.Move(x, 48).Line(34 + (x - 34) * .4, 58).Stroke(Cream.dark.Fade(.7), 2.4);
}

void DrawIsland(Canvas& canvas)
{
    DrawBody(canvas, Sea, [&] { canvas.Oval(0, 38, 67, 26); }, 8);
    canvas.Oval(0, 35, 58, 20).Fill(White.Fade(.85));
    DrawBody(
        canvas, Sand, [&] { canvas.Move(-53, 36).Curve(-36, 2, 32, 2, 53, 36).Curve(38, 54, -38, 54, -53, 36); }, 8);
    {
        // The parasol brings its own mound and its own turn of .2, which adds to the .12 here. At
        // .48 the mound's base lands near y = 33, on the island's sand.
        const Inside shade(canvas, 34, 4, .48, .12);
        DrawParasol(canvas);
    }
    {
        // Parasol and palm have a block each, because without it the palm would be placed and
        // shrunk within the parasol's frame.
        const Inside palm(canvas, -16, 24, .86);
        DrawPalm(canvas);
    }
    const Inside chest(canvas, 8, 34, 1.08);
    DrawBody(canvas, Husk, [&] { canvas.Move(-17, -8).Curve(-16, -24, 16, -24, 17, -8).Close(); }, 4);
    // The coins span -12 to 0. They cover the lid's lower edge at -8, and the box, starting at -3,
    // then hides their lower part, so they seem to lie inside.
    for (const double x : {-9., 0., 9.})
        DrawBall(canvas, Gilt, x, -6, 6);
    DrawBody(canvas, Husk, [&] { canvas.Rect({-17, -3, 34, 17}, 3); }, 4);
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-4, -5, 8, 9}, 2); }, 3);
}

// The functions above are local to this file and reach the outside through this table. DrawSun,
// DrawPalm and DrawTower are missing from it because they take other arguments or serve as parts.
constexpr OwnEmoji Items[] = {
    {"🧴", DrawSunLotion},  {"🕶️", DrawSunglasses}, {"🩴", DrawFlipFlops},  {"⛱️", DrawParasol},    {"🥥", DrawCoconut},
    {"🍧", DrawCrushedIce}, {"🩱", DrawSwimsuit},   {"🥏", DrawFlyingDisc}, {"🏐", DrawBeachBall}, {"🤿", DrawSnorkel},
    {"🦩", DrawFlamingo},   {"🌴", DrawPalmTree},   {"🏰", DrawSandcastle}, {"🏝️", DrawIsland},
};

} // namespace

std::span<const OwnEmoji> SandbeachItems()
{
    // The array outlives the call, so the returned view stays valid.
    return Items;
}

} // namespace fernhill::art
