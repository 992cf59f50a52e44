/*
 * Paints ten sea and water animals as layered vector shapes and returns them as a table of emoji
 * and drawing functions. The drawings share a pattern: limbs, tails and fins that grow from behind
 * go down first, then the body hides their roots, and the face comes near the end. Where a belly,
 * stripes or scales must stop at the outline, the body's path is kept in a lambda and used twice,
 * once to paint and once as a clip, so both follow the same edge. DrawFin serves several animals,
 * and the whale carries a small copy of the crab, so edits to either show up in more than one
 * picture.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

constexpr Tone Shell{Rgb(0xFFE6F0), Rgb(0xF7A3C4), Rgb(0xA8497C)}, Prawn{Rgb(0xFFC48A), Rgb(0xFA7F45), Rgb(0xA83A1E)},
    Scales{Rgb(0xA6E0FF), Rgb(0x3E97E6), Rgb(0x1C4C96)}, Sunny{Rgb(0xFFF08A), Rgb(0xFFC21E), Rgb(0xB5640E)},
    Skin{Rgb(0xDDF08A), Rgb(0x8CC84A), Rgb(0x3A762E)}, Amber{Rgb(0xF7B765), Rgb(0xC9742E), Rgb(0x713614)},
    Violet{Rgb(0xE2B6FA), Rgb(0xA265DC), Rgb(0x563092)}, Snow{White, Rgb(0xF1F7FC), Rgb(0x6C8FB4)},
    Lagoon{Rgb(0xA4F4EA), Rgb(0x2CC0C4), Rgb(0x10707F)}, Deep{Rgb(0x7EA6F4), Rgb(0x3159C0), Rgb(0x1A2C78)},
    Spray{Rgb(0xF2FCFF), Rgb(0xA5E2F6), Rgb(0x3C92BC)};

// A flipper or half a fluke, from its root at x, y
void DrawFin(Canvas& canvas, double x, double y, double turn, const Tone& tone)
{
    const Inside here(canvas, x, y, 1, turn);
    const auto fin = [&] {
        // With no turn the fin points straight up, from a base 10 wide around the root to a tip 40
        // above it. The turn swings it about that root, so the base stays where the caller put it.
        canvas.Move(-5, 0).Curve(-16, -12, -16, -32, -2, -40).Curve(14, -36, 18, -12, 5, 0).Close();
    };
    DrawBody(canvas, tone, fin, 6);
}

void DrawShell(Canvas& canvas)
{
    const Inside here(canvas, 0, 44);
    BothSides(canvas, [&] {
        DrawBody(canvas, Shell, [&] { canvas.Lines({{0, -8}, {30, -10}, {24, 14}, {0, 16}}).Close(); }, 4);
    });
    // The ribs run from the outside in, so that the upright middle one ends up on top of its
    // neighbours. Another order would break the symmetry of the overlaps.
    for (const double rib : {-3., 3., -2., 2., -1., 1., 0.}) {
        // The frame lasts for one pass of the loop, so the turns do not add up. Rib 3 stands at 3
        // * .37 = 1.11 radians from the upright.
        const Inside turned(canvas, 0, 8, 1, rib * .37);
        // The outer ribs are shorter, which rounds the shell's rim: 108 in the middle, then 100,
        // 92 and 84.
        const double length = 108 - std::abs(rib) * 8;
        const auto part = [&] {
            canvas.Move(-5, 0).Line(-19, 16 - length).Curve(-18, -length - 4, 18, -length - 4, 19, 16 - length);
            canvas.Line(5, 0).Close();
        };
        DrawBody(canvas, Shell, part, 7);
    }
    // Covers the point at (0, 8) where the narrow ends of the ribs meet.
    DrawBody(canvas, Shell, [&] { canvas.Oval(0, 8, 15, 9); }, 4);
}

void DrawShrimp(Canvas& canvas)
{
    // Gives a point on a circle around (10, 10), the line along which the shrimp's back is curled.
    // Since y grows downwards, a growing angle runs clockwise on the picture.
    const auto onBack = [](double turn, double reach) {
        return Point{10 + reach * std::cos(turn), 10 + reach * std::sin(turn)};
    };
    for (const double turn : {-2.05, -1.2}) // the tail's fan
        DrawFin(canvas, 24, 45, turn, Prawn);
    // Counts down from the tail so that a segment nearer the head overlaps the one behind it. Part
    // 6 sits near (26, 43), over the roots of the tail fan, and part 0 near (-11, -20), where the
    // head will cover it.
    for (int part = 6; part >= 0; --part) {
        // A step of .55 on a radius of 37 moves about 20 along the curve, while a segment is 32
        // long that way, so neighbours overlap by some 12 and no gap opens. The size falls from 25
        // at the head to 13 at the tail.
        const double turn = 4.1 + part * .55, size = 25 - part * 2;
        const Point middle = onBack(turn, 37);
        // Turning the frame by the same angle makes its x axis point away from the circle's
        // centre, so the pale mark below, drawn at positive x, lands on the outer side of the
        // back.
        const Inside here(canvas, middle.x, middle.y, 1, turn);
        DrawBody(canvas, Prawn, [&] { canvas.Oval(0, 0, size, 16); }, 8);
        canvas.Move(size * .1, 9).Curve(size * .5, 10, size * .8, 8, size * .85, 2).Stroke(Cream.light.Fade(.75), 4.5);
    }
    for (const double x : {-42., -28., -14.})
        DrawCord(canvas, Prawn, [&] { canvas.Move(x, 10).Curve(x + 2, 20, x, 26, x - 8, 31); }, 5);
    // Both feelers leave from (-50, -14), which the head hides later. The bend pushes the second
    // one forward: its tip lies at (10, -49.8) instead of (-4, -61).
    for (const double bend : {0., 14.}) {
        const auto feeler = [&] {
            canvas.Move(-50, -14).Curve(-62 + bend, -44, -40 + bend, -62, -4 + bend, -61 + bend * .8);
        };
        DrawCord(canvas, Prawn, feeler, 4);
    }
    const auto head = [&] {
        canvas.Move(-60, -22).Curve(-40, -26, -20, -36, 2, -26).Curve(14, -10, 6, 16, -14, 22);
        canvas.Curve(-40, 28, -58, 14, -56, -6).Curve(-56, -12, -56, -16, -60, -22);
    };
    DrawBody(canvas, Prawn, head, 12);
    canvas.Oval(-34, -6, 10.5, 11).Fill(White);
    DrawEye(canvas, -35, -5, 8);
    canvas.Oval(-19, 7, 6, 4).Fill(Lacquer.main.Fade(.5));
    DrawMouth(canvas, -38, 12, 12, Prawn.dark);
}

void DrawFish(Canvas& canvas)
{
    DrawBody(canvas, Lagoon, [&] { // tail and fins
        canvas.Move(24, 2).Curve(40, -16, 50, -34, 64, -34).Curve(56, -12, 56, 14, 64, 38).Curve(48, 38, 38, 20, 24, 6);
    });
    DrawBody(canvas, Lagoon,
             [&] { canvas.Move(-26, -24).Curve(-18, -56, 14, -54, 30, -44).Curve(22, -36, 22, -26, 24, -12); });
    DrawBody(canvas, Lagoon, [&] { canvas.Move(-10, 30).Curve(-8, 46, 6, 54, 18, 54).Curve(14, 44, 16, 34, 18, 22); });
    const auto body = [&] { canvas.Move(-64, 4).Curve(-48, -46, 14, -44, 40, 2).Curve(14, 50, -46, 48, -64, 4); };
    DrawBody(canvas, Scales, body, 12);
    {
        const Inside clipped(canvas, body);
        // The belly's lower corners lie well outside the fish on purpose. The upper curve is the
        // edge that shows, and the clip cuts the rest along the body.
        canvas.Move(-70, 10).Curve(-40, 22, 0, 26, 44, 4).Line(20, 60).Line(-70, 60).Fill(Cream.light.Fade(.85));
        for (const auto& [x, y] : {std::pair(-8., -14.), {8., -14.}, {0., -1.}, {16., -1.}, {24., -12.}})
            canvas.Move(x, y - 6).Curve(x + 8, y - 5, x + 8, y + 5, x, y + 6).Stroke(Scales.dark.Fade(.6), 3);
    }
    // This fin lies on the near side, so it comes after the body and outside the clip, unlike the
    // three pieces at the start.
    DrawBody(canvas, Lagoon, [&] { canvas.Move(-16, 8).Curve(0, 2, 12, 12, 14, 24).Curve(2, 28, -12, 22, -16, 8); }, 4);
    canvas.Oval(-38, -8, 12, 12.5).Fill(White);
    DrawEye(canvas, -39, -7, 8.5);
    DrawMouth(canvas, -47, 13, 14, Scales.dark);
}

void DrawReefFish(Canvas& canvas)
{
    constexpr Colour Band = Rgb(0x3D2C8C);
    DrawBody(canvas, Sunny, [&] {
        canvas.Move(34, 0).Curve(44, -14, 56, -24, 64, -22).Curve(58, -8, 58, 10, 64, 26).Curve(54, 26, 44, 16, 34, 4);
    });
    const auto body = [&] {
        canvas.Move(-64, 4).Curve(-54, -6, -44, -30, -20, -42).Curve(0, -62, 30, -64, 52, -62);
        canvas.Curve(36, -46, 40, -24, 44, 0);
        canvas.Curve(40, 26, 36, 46, 50, 62).Curve(28, 64, 0, 62, -20, 46).Curve(-44, 34, -54, 14, -64, 4);
    };
    DrawBody(canvas, Sunny, body, 12);
    {
        const Inside clipped(canvas, body);
        // The stripes run from -70 to 70, past the body at both ends, and bow towards the head:
        // halfway down, a stripe stands at x - 3. A pale line fits between the first two, near
        // -12, where the dark ones leave room from -20.5 to -2.5.
        for (const auto& [x, width] : {std::pair(-24., 13.), {8., 15.}, {36., 9.}})
            canvas.Move(x + 6, -70).Curve(x - 6, -20, x - 6, 20, x + 6, 70).Stroke(Band, width);
        canvas.Move(-4, -70).Curve(-15, -20, -15, 20, -4, 70).Stroke(Cream.light, 6);
    }
    canvas.Oval(-36, -6, 11, 11.5).Fill(White);
    DrawEye(canvas, -37, -5, 8);
    DrawBody(canvas, Prawn, [&] { canvas.Move(-6, 4).Curve(8, -4, 20, 6, 22, 18).Curve(10, 22, -2, 16, -6, 4); }, 4);
}

void DrawCrab(Canvas& canvas)
{
    BothSides(canvas, [&] {
        // The legs share a start at (26, 18), under the body. The knee lies 8 inwards and 6 above
        // (x, y), and the foot drops below it: the first leg bends at (52, 12) and ends at (60,
        // 30).
        for (const auto& [x, y, drop] : {std::tuple(60., 18., 20.), {56., 36., 18.}, {42., 50., 12.}})
            DrawCord(canvas, Lacquer, [&] { canvas.Move(26, 18).Line(x - 8, y - 6).Line(x, y + drop * .6); }, 8);
        DrawCord(canvas, Lacquer, [&] { canvas.Move(30, 8).Curve(46, 4, 50, -6, 48, -20); }, 12);
        // Moves the origin to the end of the arm. The claw's base then falls near (48, -12), past
        // the arm's end at (48, -20), so the joint is covered.
        const Inside claw(canvas, 46, -32, 1, .1);
        DrawBody(canvas, Lacquer, [&] {
            canvas.Move(4, 20).Curve(-18, 18, -26, -8, -10, -28).Curve(-8, -16, -4, -10, 4, -4);
            canvas.Curve(6, -14, 6, -22, 4, -32).Curve(26, -26, 26, 14, 4, 20);
        });
    });
    BothSides(canvas, [&] { DrawCord(canvas, Lacquer, [&] { canvas.Move(13, -6).Line(14, -24); }, 7); });
    const auto body = [&] { canvas.Move(-46, 14).Curve(-44, -20, 44, -20, 46, 14).Curve(40, 50, -40, 50, -46, 14); };
    DrawBody(canvas, Lacquer, body, 14);
    // The eyes use a loop rather than BothSides because the pupils shift by +1 on both sides. A
    // mirrored shift would make the crab squint instead of looking one way.
    for (const double x : {-15., 15.}) {
        canvas.Oval(x, -27, 12, 12.5).Fill(Lacquer.dark);
        canvas.Oval(x, -27, 9.5, 10).Fill(White);
        DrawEye(canvas, x + 1, -26, 6.5);
        canvas.Oval(x * 1.8, 14, 6, 4).Fill(Icing.light.Fade(.6));
    }
    DrawMouth(canvas, 0, 13, 24, Lacquer.dark);
}

void DrawTurtle(Canvas& canvas)
{
    // The legs start at y 22, above the shell's lower edge at 26, and the band painted later from
    // 20 to 34 hides where they join.
    for (const double x : {-18., 34.})
        DrawBody(canvas, Skin, [&] { canvas.Rect({x - 12, 22, 24, 34}, 11); });
    DrawBody(canvas, Skin, [&] { canvas.Move(48, 20).Curve(58, 18, 66, 24, 67, 34).Curve(58, 38, 50, 36, 44, 32); }, 4);
    DrawBody(canvas, Skin, [&] {
        // Head and neck are one path, so they are painted as a single body and no outline has to
        // be hidden between them.
        canvas.Oval(-42, -4, 23, 22).Move(-52, 6).Line(-20, 0).Line(-10, 36).Curve(-34, 36, -44, 24, -52, 6);
    });
    const auto shell = [&] { canvas.Move(-30, 26).Curve(-30, -62, 58, -62, 60, 26).Close(); };
    DrawBody(canvas, Amber, shell, 14);
    {
        const Inside clipped(canvas, shell);
        const Colour groove = Amber.dark.Fade(.8);
        canvas.Lines({{4, -26}, {28, -26}, {38, -4}, {26, 14}, {4, 14}, {-8, -4}})
            .Close()
            .FillAndStroke(Amber.light.Fade(.55), groove, 4);
        // The first two numbers repeat the corners of the hexagon above, so the two lists have to
        // change together. The other ends lie beyond the shell and are cut by the clip.
        for (const auto& [x, y, toX, toY] : {std::tuple(4., -26., -4., -50.),
                                             {28., -26., 36., -50.},
                                             {38., -4., 64., -8.},
                                             {26., 14., 32., 30.},
                                             {4., 14., -2., 30.},
                                             {-8., -4., -32., -8.}})
            canvas.Move(x, y).Line(toX, toY).Stroke(groove, 4);
    }
    DrawBody(canvas, Sunny, [&] { canvas.Rect({-37, 20, 102, 14}, 7); }, 4);
    DrawEye(canvas, -49, -8, 6.5);
    canvas.Oval(-38, 3, 5, 3.5).Fill(Prawn.main.Fade(.6));
    DrawMouth(canvas, -53, 5, 14, Skin.dark);
}

void DrawOctopus(Canvas& canvas)
{
    // The arms go from the upper to the lower one, growing from 12 to 14 in width so that the
    // lowest seems nearest. Their inner ends lie under the head, which is why it follows.
    BothSides(canvas, [&] {
        const auto upper = [&] { canvas.Move(20, 14).Curve(40, 32, 62, 20, 56, 2).Curve(52, -6, 44, -4, 44, 2); };
        DrawCord(canvas, Violet, upper, 12);
        const auto middle = [&] { canvas.Move(18, 20).Curve(28, 44, 58, 54, 62, 36).Curve(62, 28, 54, 28, 52, 32); };
        DrawCord(canvas, Violet, middle, 13);
        const auto lower = [&] { canvas.Move(9, 24).Curve(8, 48, 22, 62, 36, 56).Curve(40, 52, 38, 47, 33, 47); };
        DrawCord(canvas, Violet, lower, 14);
        // These dots lie along the arms above by their coordinates alone; if an arm's curve moves,
        // they must be moved by hand.
        for (const auto& [x, y] : {std::pair(28., 37.), {39., 43.}, {50., 44.}, {13., 44.}, {19., 53.}})
            canvas.Oval(x, y, 3, 3).Fill(Shell.light);
    });
    const auto head = [&] {
        canvas.Move(0, -62).Curve(46, -62, 48, -26, 36, -4).Curve(32, 8, 32, 20, 24, 28);
        canvas.Curve(10, 34, -10, 34, -24, 28).Curve(-32, 20, -32, 8, -36, -4).Curve(-48, -26, -46, -62, 0, -62);
    };
    DrawBody(canvas, Violet, head, 14);
    for (const double x : {-15., 15.}) {
        canvas.Oval(x, -8, 11, 12).Fill(White);
        DrawEye(canvas, x + 1, -6, 8);
        canvas.Oval(x * 1.65, 8, 6, 4).Fill(Icing.main.Fade(.8));
    }
    DrawMouth(canvas, 0, 9, 14, Violet.dark);
    for (const auto& [x, y, size] : {std::tuple(14., -48., 5.), {25., -38., 3.5}, {4., -40., 3.}})
        canvas.Oval(x, y, size, size * .8).Fill(Violet.light);
}

void DrawSeal(Canvas& canvas)
{
    for (const double turn : {-.35, .55})
        DrawFin(canvas, 44, 16, turn, Snow);
    const auto body = [&] {
        canvas.Move(-44, 0).Curve(-50, 30, -48, 54, -20, 58).Curve(16, 62, 56, 52, 58, 14).Curve(54, 4, 46, 4, 40, 10);
        canvas.Curve(30, 22, 14, 4, 8, -12);
    };
    DrawBody(canvas, Snow, body, 14);
    const auto flipper = [&] { canvas.Move(-10, 38).Curve(8, 40, 18, 50, 20, 61).Curve(2, 66, -14, 58, -10, 38); };
    DrawBody(canvas, Snow, flipper, 5);
    const auto farFlipper = [&] {
        canvas.Move(-40, 38).Curve(-54, 42, -62, 52, -62, 60).Curve(-48, 66, -34, 58, -40, 38);
    };
    DrawBody(canvas, Snow, farFlipper, 5);
    DrawBody(canvas, Snow, [&] { canvas.Oval(-20, -6, 36, 31); }, 12);
    // This frame has no braces and holds to the end of the function, so whatever follows, the ball
    // included, is placed relative to the face.
    const Inside face(canvas, -22, -4);
    for (const double x : {-16., 16.}) {
        DrawEye(canvas, x, -4, 7.5);
        canvas.Oval(x * 1.4, 8, 6, 4).Fill(Icing.main.Fade(.6));
        // The whiskers spread outwards: they start 4.2 apart, at y 8 and 12.2, and end 7 apart, at
        // 9 and 16.
        for (const double y : {8., 15.})
            canvas.Move(x * .7, 8 + (y - 8) * .6).Line(x * 1.75, y + 1).Stroke(Snow.dark, 2);
    }
    canvas.Oval(0, 4, 6, 4.5).Fill(Ink);
    DrawMouth(canvas, -4, 11, 8, Ink);
    DrawMouth(canvas, 4, 11, 8, Ink);
    // In the seal's own coordinates the ball's centre is (-22 + 2, -4 - 46) = (-20, -50). Its
    // lower edge at -33 dips a little below the top of the head at -37, so it rests there without
    // a gap.
    const Inside ball(canvas, 2, -46, 1, -.3);
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, 0, 17, 17); }, 6);
    canvas.Move(0, -17).Curve(-14, -8, -14, 8, 0, 17).Curve(14, 8, 14, -8, 0, -17).Fill(Sunny.main);
    DrawShine(canvas, -5, -8, 9);
}

void DrawDolphin(Canvas& canvas)
{
    constexpr Tone Turquoise{Rgb(0x9CF6F2), Rgb(0x14B4D2), Rgb(0x0B5A88)};
    // The tail's upper end, at y 26 to 28, reaches into the body, which stops at 32. Painting the
    // body second hides the seam.
    const auto tail = [&] {
        canvas.Move(37, 28).Curve(34, 42, 22, 48, 6, 50).Curve(18, 64, 36, 64, 44, 54);
        canvas.Curve(52, 62, 62, 60, 69, 48).Curve(58, 46, 52, 38, 51, 26);
    };
    DrawBody(canvas, Turquoise, tail, 6);
    const auto fin = [&] { canvas.Move(4, -46).Curve(12, -60, 26, -66, 44, -64).Curve(36, -54, 36, -44, 42, -30); };
    DrawBody(canvas, Turquoise, fin, 6);
    const auto body = [&] {
        canvas.Move(-65, 8).Curve(-62, -4, -54, -7, -47, -11).Curve(-42, -38, -18, -54, 8, -52);
        canvas.Curve(44, -50, 62, -14, 52, 32).Line(36, 32).Curve(38, 10, 26, 0, 8, 8);
        canvas.Curve(-12, 20, -40, 22, -59, 18).Curve(-66, 16, -67, 12, -65, 8);
    };
    DrawBody(canvas, Turquoise, body, 10);
    {
        const Inside clipped(canvas, body);
        canvas.Move(-70, 10).Curve(-44, 10, -20, -8, 6, -4).Curve(26, -2, 40, 12, 40, 40).Line(-70, 40);
        canvas.Fill(Cream.light);
        // The mouth line starts at the same point as the belly's edge and is drawn after the fill,
        // which would otherwise cover part of it.
        canvas.Move(-70, 10).Curve(-54, 10, -42, 6, -34, -2).Stroke(Turquoise.dark, 3.5);
    }
    const auto flipper = [&] {
        canvas.Move(-18, 0).Curve(-18, 20, -6, 36, 14, 40).Curve(10, 28, 12, 12, 4, -2).Close();
    };
    DrawBody(canvas, Turquoise, flipper, 6);
    DrawEye(canvas, -29, -14, 7.5);
    canvas.Oval(-20, -2, 6, 4).Fill(Icing.main.Fade(.75));
    for (const auto& [x, y, size] : {std::tuple(-38., 42., 8.), {-18., 56., 6.}, {-54., 56., 5.}})
        DrawBall(canvas, Spray, x, y, size);
}

void DrawWhale(Canvas& canvas)
{
    // The spout is symmetrical around x = -14 and not around the middle of the picture, so the
    // sign is worked in by hand: the jets end at -34 and 6.
    for (const int side : {-1, 1}) {
        const auto jet = [&] {
            canvas.Move(-14, -22).Curve(-14, -44, -14 + side * 6, -60, -14 + side * 18, -56);
            canvas.Curve(-14 + side * 26, -52, -14 + side * 24, -44, -14 + side * 20, -42);
        };
        DrawCord(canvas, Spray, jet, 9);
    }
    for (const double turn : {-1.05, .4})
        DrawFin(canvas, 50, -20, turn, Deep);
    {
        // The crab keeps its own coordinates and is shrunk to a third here. It comes before the
        // whale's body, so the back hides its feet and it seems to sit behind the ridge. The
        // braces drop the frame again before the body is drawn.
        const Inside rider(canvas, 21, -26, .33, .25);
        DrawCrab(canvas);
    }
    const auto body = [&] {
        canvas.Move(-62, 10).Curve(-62, -34, -16, -38, 8, -20).Curve(24, -8, 40, -8, 44, -26).Line(57, -24);
        canvas.Curve(66, 16, 40, 56, -8, 56).Curve(-44, 56, -62, 38, -62, 10);
    };
    DrawBody(canvas, Deep, body, 14);
    {
        const Inside clipped(canvas, body);
        canvas.Move(-70, 14).Curve(-40, 28, -14, 24, 14, 40).Line(20, 70).Line(-70, 70).Fill(Cream.light);
        for (const double y : {26., 35.})
            canvas.Move(-64, y).Curve(-36, y + 10, -14, y + 6, 10, y + 14).Stroke(Snow.dark.Fade(.7), 3);
    }
    DrawEye(canvas, -38, 0, 7.5);
    canvas.Oval(-24, 10, 6, 4).Fill(Icing.main.Fade(.6));
    // The water comes after the whale and its clip, so it hides the belly's lower part and can
    // spread wider than the body.
    const auto waves = [&] {
        canvas.Move(-66, 44).Curve(-56, 30, -44, 30, -36, 42).Curve(-26, 30, -10, 30, -2, 42);
        canvas.Curve(8, 30, 24, 30, 32, 42).Curve(42, 30, 56, 30, 66, 44).Curve(60, 66, -60, 66, -66, 44);
    };
    DrawBody(canvas, Lagoon, waves, 6);
    // The foam line repeats the four crests a little lower; its points at x -36, -2 and 32 match
    // the troughs above and should move with them.
    canvas.Move(-58, 48).Curve(-50, 40, -44, 42, -36, 52).Curve(-26, 42, -10, 42, -2, 52);
    canvas.Curve(8, 42, 24, 42, 32, 52).Curve(42, 42, 50, 42, 58, 48).Stroke(White.Fade(.85), 4);
}

// The table stands after the functions because it stores their addresses, and constexpr has them
// checked and fixed at compile time.
constexpr OwnEmoji Items[] = {
    {"🐚", DrawShell},  {"🦐", DrawShrimp},  {"🐟", DrawFish}, {"🐠", DrawReefFish}, {"🦀", DrawCrab},
    {"🐢", DrawTurtle}, {"🐙", DrawOctopus}, {"🦭", DrawSeal}, {"🐬", DrawDolphin},  {"🐋", DrawWhale},
};

} // namespace

std::span<const OwnEmoji> WaterItems()
{
    return Items;
}

} // namespace fernhill::art
