/*
 * Paints twenty items for a fishing game and lists them in a table that pairs an emoji with its
 * drawing function; a span over that table is the way in from outside. The functions work around
 * the origin with y growing downward and paint from back to front, so legs, fins and stalks come
 * before the bodies that hide their roots. Scoped Inside objects move, turn or clip the canvas,
 * and where their braces end matters as much as where they begin. One helper, the water line,
 * takes a height and isn't in the table.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <array>
#include <cmath>

namespace fernhill::art {
namespace {

constexpr Tone Rosy{Rgb(0xFFD2D6), Rgb(0xF58FA4), Rgb(0xA33F62)}, Lake{Rgb(0xC2F0FF), Rgb(0x4DB4EC), Rgb(0x1B5E9E)},
    Weed{Rgb(0xD6F08A), Rgb(0x7FC43C), Rgb(0x2F7530)}, Leather{Rgb(0xDFA06A), Rgb(0xA9623A), Rgb(0x5C2D1E)},
    Amber{Rgb(0xFFE48A), Rgb(0xFDB52C), Rgb(0xB05F12)}, Slime{Rgb(0xFFF3C4), Rgb(0xF3D27C), Rgb(0x9C6A2A)},
    Magenta{Rgb(0xFFB8DA), Rgb(0xEE5FA6), Rgb(0x93265E)}, Lagoon{Rgb(0xB8F8F0), Rgb(0x3CC8CC), Rgb(0x16707E)},
    Lilac{Rgb(0xEBD2FF), Rgb(0xB483EE), Rgb(0x5E3AA0)}, Slate{Rgb(0xB8D4EA), Rgb(0x5F8FBA), Rgb(0x2A4C74)},
    Swamp{Rgb(0xA9D86A), Rgb(0x4C9C42), Rgb(0x1B5636)}, Navy{Rgb(0x86B4F0), Rgb(0x2F66BC), Rgb(0x1B3470)},
    Reef{Rgb(0xFFB49A), Rgb(0xF8665A), Rgb(0xA32A3E)};

void DrawWorm(Canvas& canvas)
{
    // The body is an open line, not a closed shape: its thickness comes from the cord width of 25.
    const auto body = [&] {
        canvas.Move(-36, -24).Curve(-44, 24, -32, 48, -12, 44).Curve(14, 38, 0, -14, 26, -12);
        canvas.Curve(48, -10, 34, 40, 56, 42);
    };
    DrawCord(canvas, Rosy, body, 25);
    // The band retraces the top of the hump at width 27, two more than the body, so that it covers
    // the body's edges on both sides.
    DrawCord(canvas, Reef, [&] { canvas.Move(15, -7).Curve(20, -13, 32, -14, 37, -4); }, 27);
    for (const auto& [x, y, toX, toY] :
         {std::tuple(-48., 18., -26., 14.), {-40., 42., -22., 28.}, {-10., 55., -14., 33.}})
        canvas.Move(x, y).Line(toX, toY).Stroke(Rosy.dark.Fade(.45), 3.5);
    // The head comes after the body to cover its blunt start at (-36, -24). The face sits four
    // units left of the head's centre, so the worm looks that way.
    DrawBody(canvas, Rosy, [&] { canvas.Oval(-36, -30, 25, 24); }, 10);
    DrawFace(canvas, -40, -34, 22, Rosy.dark);
}

void DrawHook(Canvas& canvas)
{
    // Both feathers spring from (16, -22), which the hook's shank and the windings painted later
    // cover.
    DrawLeaf(canvas, 16, -22, 46, 2.5, Lake, .4); // the feathers that look like a fly
    DrawLeaf(canvas, 16, -22, 46, 1.9, Lacquer, .42);
    const auto hook = [&] { canvas.Move(14, -34).Line(14, 22).Curve(14, 62, -40, 62, -42, 14); };
    // The barb lies under the hook's line, which ends at (-42, 14) inside it, so the two look like
    // one piece of metal.
    DrawBody(canvas, Gilt, [&] { canvas.Lines({{-52, 22}, {-42, -14}, {-20, 18}, {-36, 16}}).Close(); }, 4);
    DrawCord(canvas, Gilt, hook, 13);
    DrawCord(canvas, Gilt, [&] { canvas.Oval(14, -46, 11, 11); }, 8);
    // The windings rise by two units from left to right, which makes them look wrapped around the
    // shank.
    for (const double y : {-28., -20., -12.})
        DrawCord(canvas, Lacquer, [&] { canvas.Move(7, y + 1).Line(21, y - 1); }, 5);
}

void DrawLifebuoy(Canvas& canvas)
{
    // A radius of 40 with a cord 34 wide makes a ring from 23 to 57. The seams below use those two
    // numbers directly, so a new radius or width has to be carried over to them.
    constexpr double Radius = 40;
    const auto ring = [&] { canvas.Oval(0, 0, Radius, Radius); };
    // The ropes go under the ring: their ends lie about 55 from the centre, hidden by its outer
    // edge at 57, while the middle bulges out to 60.
    for (int rope = 0; rope < 4; ++rope) {
        const Inside here(canvas, 0, 0, 1, rope * Pi / 2);
        DrawCord(canvas, Amber, [&] { canvas.Move(-36, -42).Curve(-22, -66, 22, -66, 36, -42); }, 6);
    }
    DrawCord(canvas, Cream, ring, 34);
    for (int part = 0; part < 4; ++part) {
        // The clip has to end with each pass. Clips add up by intersection, so without a fresh
        // scope the second wedge would meet the first and leave nothing to paint.
        const Inside clipped(canvas);
        const double turn = Pi / 4 + part * Pi / 2;
        // The wedge reaches out to 80, beyond the ring's 57, so its round end can't cut into the
        // red part.
        canvas.Move(0, 0).Arc(0, 0, 80, turn - .42, turn + .42).Close().Clip();
        DrawCord(canvas, Lacquer, ring, 34);
    }
    for (int edge = 0; edge < 8; ++edge) {
        // Edges come in pairs: edge / 2 drops the remainder and picks the wedge, and edge % 2
        // picks its side. Edges 0 and 1 give about .37 and 1.21, the two sides of the first wedge.
        // The .42 must match the half width used for the clip.
        const double turn = Pi / 4 + (edge / 2) * Pi / 2 + (edge % 2 ? .42 : -.42);
        canvas.Move(23 * std::cos(turn), 23 * std::sin(turn)).Line(57 * std::cos(turn), 57 * std::sin(turn));
        canvas.Stroke(Lacquer.dark, 3);
    }
}

void DrawCanoe(Canvas& canvas)
{
    const Inside here(canvas, 0, 8, 1.02);
    // The dark inside and the seats come before the hull. The seats reach down to y = 14, but the
    // hull's near edge, at about 8 in the middle, hides their lower part.
    canvas.Move(-62, -18).Curve(-40, 2, 40, 2, 62, -18).Curve(40, 26, -40, 26, -62, -18).Fill(Leather.dark);
    for (const double x : {-24., 18.})
        DrawBody(canvas, Amber, [&] { canvas.Rect({x - 9, 0, 18, 14}, 4); }, 4);
    const auto hull = [&] {
        canvas.Move(-67, -28)
            .Curve(-56, -20, -48, 2, -30, 6)
            .Curve(-10, 9, 10, 9, 30, 6)
            .Curve(48, 2, 56, -20, 67, -28);
        canvas.Curve(72, 10, 50, 40, 0, 40).Curve(-50, 40, -72, 10, -67, -28);
    };
    DrawBody(canvas, Leather, hull, 10);
    canvas.Move(-57, 4).Curve(-40, 24, 40, 24, 57, 4).Stroke(Amber.light, 6);
    // The paddle's frame is opened while the canoe's is still in force, so its position counts
    // from the canoe. It lies across the hull and therefore comes after it.
    const Inside paddle(canvas, 14, -4, 1, .72);
    DrawCord(canvas, Timber, [&] { canvas.Move(0, -58).Line(0, 20); }, 8);
    DrawCord(canvas, Timber, [&] { canvas.Move(-9, -60).Line(9, -60); }, 8);
    DrawBody(
        canvas, Lacquer,
        [&] { canvas.Move(-6, 14).Line(6, 14).Curve(18, 32, 16, 60, 0, 60).Curve(-16, 60, -18, 32, -6, 14); }, 6);
    canvas.Move(-9, 42).Line(9, 42).Stroke(Cream.light, 6);
}

void DrawSailingBoat(Canvas& canvas)
{
    DrawCord(canvas, Timber, [&] { canvas.Move(2, -56).Line(2, 26); }, 7);
    DrawBody(canvas, Lacquer, [&] { canvas.Move(2, -62).Line(26, -54).Line(2, -45).Close(); }, 4);
    // The outline paints the sail and then clips its stripes, which are straight bars running past
    // the cloth on the left.
    const auto mainSail = [&] { canvas.Move(-6, -52).Curve(-8, -20, -30, 4, -54, 18).Line(-6, 18).Close(); };
    DrawBody(canvas, Cream, mainSail, 8);
    {
        const Inside clipped(canvas, mainSail);
        for (const double y : {-28., -6., 16.})
            canvas.Move(-70, y + 4).Line(0, y - 4).Stroke(Lacquer.main, 10);
    }
    DrawBody(canvas, Amber, [&] { canvas.Move(10, -38).Curve(34, -24, 48, -2, 52, 18).Line(10, 18).Close(); }, 8);
    const auto hull = [&] {
        canvas.Move(-64, 24).Line(66, 20).Curve(62, 46, 50, 60, 34, 60).Line(-36, 60).Curve(-52, 60, -62, 46, -64, 24);
    };
    // The hull follows the mast and sails, so it covers the foot of the mast at y = 26.
    DrawBody(canvas, Navy, hull);
    {
        const Inside clipped(canvas, hull);
        // The band below the water line is a plain rectangle wider than the boat, and the hull's
        // clip gives it its curved ends.
        canvas.Rect({-70, 49, 140, 14}).Fill(Down(49, 62, {Lacquer.main, Lacquer.dark}));
        canvas.Move(-70, 48).Line(70, 48).Stroke(White, 4);
    }
    for (const double x : {-30., -4., 22.})
        DrawBall(canvas, Gilt, x, 35, 5.5);
}

void DrawOldBoot(Canvas& canvas)
{
    DrawBody(canvas, Cocoa, [&] { canvas.Oval(-18, -50, 30, 9); }, 4);
    // This dark wedge fills the gap between the upper and the drooping sole. It comes before both,
    // and they trim it to its final shape.
    canvas.Lines({{-10, 34}, {62, 22}, {60, 56}, {-10, 56}}).Close().Fill(Cocoa.dark); // its sole hangs down
    // The nails start at y = 30, and the boot painted next hides their upper ends. Its lower edge
    // is at about 35 for x = 34 but at 30 for x = 56, so more of the nails shows toward the toe,
    // where the gap is widest.
    for (const double x : {34., 45., 56.})
        canvas.Move(x, 30).Line(x + 1, 40).Stroke(Steel.light, 4);
    const auto boot = [&] {
        canvas.Move(-48, -50).Curve(-34, -38, -2, -38, 12, -50).Curve(8, -20, 10, -4, 14, 2);
        canvas.Curve(38, -2, 62, 6, 64, 28).Line(6, 42).Line(-48, 44).Curve(-46, 10, -44, -20, -48, -50);
    };
    DrawBody(canvas, Leather, boot, 14);
    const auto sole = [&] {
        canvas.Move(-52, 42).Line(8, 42).Curve(30, 42, 44, 46, 62, 48).Curve(66, 52, 64, 60, 56, 60).Line(2, 56);
        canvas.Line(-8, 62).Line(-50, 62).Close();
    };
    DrawBody(canvas, Cocoa, sole, 5);
    for (const double y : {-27., -13., 1.})
        canvas.Move(-12, y).Line(9, y + 8).Move(-12, y + 8).Line(9, y).StrokeTwice(Leather.dark, 8, Crumb.light, 4);
    const Inside patch(canvas, -29, 16, 1, -.12);
    DrawBody(canvas, Lake, [&] { canvas.Rect({-12, -12, 24, 24}, 4); }, 4);
    // The stitches are centred on 13, one unit outside the patch's edge at 12, and reach four
    // units each way, so they tie the patch to the leather.
    for (const double side : {-13., 13.})
        canvas.Move(side - 4, -5).Line(side + 4, -5).Move(side - 4, 5).Line(side + 4, 5).Stroke(Crumb.light, 3.2);
}

void DrawFrog(Canvas& canvas)
{
    // The frog is built from back to front: hind legs, trunk, belly, forelegs and then the head,
    // which covers the shoulders.
    BothSides(canvas, [&] { // hind legs
        DrawBody(canvas, Weed, [&] { canvas.Oval(42, 34, 22, 24, -.4); });
        DrawBody(canvas, Weed, [&] { canvas.Oval(50, 56, 17, 7); }, 4);
    });
    DrawBody(canvas, Weed, [&] { canvas.Oval(0, 26, 38, 34); });
    DrawBody(canvas, Crumb, [&] { canvas.Oval(0, 34, 25, 24); }, 5);
    BothSides(canvas, [&] {
        DrawCord(canvas, Weed, [&] { canvas.Move(27, 20).Curve(28, 36, 24, 46, 16, 54); }, 12);
        DrawBody(canvas, Weed, [&] { canvas.Oval(14, 57, 14, 6); }, 4);
    });
    // Head and eye bumps are ovals in one outline, so a single body is painted for the three.
    DrawBody(canvas, Weed, [&] { canvas.Oval(0, -10, 50, 32).Oval(-27, -38, 20, 20).Oval(27, -38, 20, 20); }, 12);
    for (const double x : {-27., 27.}) {
        canvas.Oval(x, -39, 13, 13.5).Fill(White);
        // Factors instead of offsets keep the face even: .95 draws both pupils toward the middle,
        // to 25.65 on either side, and 1.35 puts the cheeks at 36.45.
        DrawEye(canvas, x * .95, -37, 9);
        canvas.Oval(x * 1.35, 0, 7, 5).Fill(Icing.main.Fade(.75));
    }
    canvas.Move(-30, -6).Curve(-16, 12, 16, 12, 30, -6).Stroke(Weed.dark, 4);
    canvas.Oval(-5, -16, 2.5, 2).Oval(5, -16, 2.5, 2).Fill(Weed.dark);
}

void DrawSnail(Canvas& canvas)
{
    // The stalks start at (-38, -10), inside the head, and come before it so that their shared
    // root is hidden.
    for (const double x : {-52., -30.}) {
        DrawCord(canvas, Slime, [&] { canvas.Move(-38, -10).Line(x, -44); }, 8);
        DrawBody(canvas, Slime, [&] { canvas.Oval(x, -48, 11, 11); }, 4);
        DrawEye(canvas, x - 1, -47, 6.5);
    }
    const auto body = [&] {
        canvas.Move(-62, -2).Curve(-58, -28, -24, -26, -18, 0).Curve(-12, 30, 20, 40, 66, 54);
        canvas.Curve(40, 60, -20, 60, -36, 58).Curve(-62, 54, -64, 20, -62, -2);
    };
    DrawBody(canvas, Slime, body);
    canvas.Oval(-38, 10, 6, 4.5).Fill(Icing.main.Fade(.8));
    DrawMouth(canvas, -51, 9, 12, Slime.dark);
    DrawBody(canvas, Reef, [&] { canvas.Oval(16, -2, 44, 43); }, 16);
    // The spiral is one open line winding inward to (18, 10). It follows the shell and is stroked
    // twice, first dark and then at half the width in a pale colour.
    canvas.Move(-18, 22).Curve(-28, -14, 6, -40, 34, -20).Curve(56, 0, 38, 30, 14, 24);
    canvas.Curve(-6, 18, 0, -10, 18, -6).Curve(28, -2, 26, 10, 18, 10).StrokeTwice(Reef.dark, 9, Rgb(0xFFE2B8), 4.5);
}

void DrawLobster(Canvas& canvas)
{
    // The leaves fan out evenly around Pi, which points straight down. The middle one is last in
    // the list and so lies on top.
    for (const double turn : {2.5, -2.5, 2.82, -2.82, Pi})
        DrawLeaf(canvas, 0, 42, 24, turn, Lacquer, .9);
    BothSides(canvas, [&] {
        for (const double y : {-4., 8., 20.})
            DrawCord(canvas, Lacquer, [&] { canvas.Move(10, y).Curve(24, y - 6, 32, y, 38, y + 12); }, 6);
        DrawCord(canvas, Lacquer, [&] { canvas.Move(12, -12).Curve(34, -8, 44, -14, 42, -28); }, 10);
        DrawCord(canvas, Lacquer, [&] { canvas.Move(6, -30).Curve(8, -46, 12, -54, 20, -60); }, 3.5);
        // The claw has its own frame, so its outline can be drawn around a nearby origin. The
        // frame closes with the lambda, before the tail and the shell are painted.
        const Inside claw(canvas, 41, -36, 1.06, .08);
        DrawBody(canvas, Lacquer, [&] {
            canvas.Move(2, 18).Curve(-20, 16, -26, -8, -12, -26).Curve(-9, -15, -4, -9, 3, -5);
            canvas.Curve(6, -13, 6, -20, 6, -28).Curve(28, -22, 26, 14, 2, 18);
        });
    });
    // The segments run from the tip toward the body, from half width 14 up to 21. Painting in that
    // order lets each overlap the one behind it, and the shell then covers the widest.
    for (const auto& [y, width] : {std::pair(42., 14.), {31., 18.}, {19., 21.}})
        DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, y, width, 11); }, 6);
    DrawBody(canvas, Lacquer, [&] {
        canvas.Move(0, -38).Curve(24, -38, 26, -8, 22, 12).Curve(14, 20, -14, 20, -22, 12);
        canvas.Curve(-26, -8, -24, -38, 0, -38);
    });
    DrawFace(canvas, 0, -20, 24, Lacquer.dark);
}

void DrawPufferfish(Canvas& canvas)
{
    constexpr int Spikes = 16;
    for (int spike = 0; spike < Spikes; ++spike) {
        // The half step keeps the spikes off the vertical: they stand at 11.25 degrees, 33.75 and
        // so on. They turn around (-4, 2), the centre of the ball, and the two must move together.
        const Inside here(canvas, -4, 2, 1, (spike + .5) * 2 * Pi / Spikes);
        // A spike's base is 44 from the centre and its tip 60. The ball, with a radius of about
        // 49, hides the base and leaves some 11 units showing.
        DrawBody(canvas, Amber, [&] { canvas.Lines({{-8, -44}, {0, -60}, {8, -44}}).Close(); }, 4);
    }
    DrawBody(canvas, Reef, [&] { canvas.Move(38, 0).Curve(52, -20, 66, -18, 62, 2).Curve(66, 20, 52, 22, 38, 6); }, 5);
    const auto ball = [&] { canvas.Oval(-4, 2, 49, 48); };
    DrawBody(canvas, Amber, ball, 16);
    {
        // The belly and the markings stay within the ball because of this clip. It ends before the
        // side fin, the eyes and the mouth, which lie on top.
        const Inside clipped(canvas, ball);
        canvas.Move(-60, 16)
            .Curve(-36, 26, 24, 26, 50, 8)
            .Line(50, 60)
            .Line(-60, 60)
            .Close()
            .Fill(Cream.light.Fade(.9));
        for (const auto& [x, y, size] :
             {std::tuple(-10., -38., 6.), {12., -34., 7.}, {28., -20., 6.}, {-28., -34., 4.}})
            canvas.Oval(x, y, size, size * .8).Fill(Amber.dark.Fade(.7));
        for (const auto& [x, y] : {std::pair(-22., 36.), {-4., 40.}, {14., 36.}, {30., 26.}})
            canvas.Lines({{x - 5, y - 3}, {x, y + 5}, {x + 5, y - 3}}).Stroke(Amber.dark.Fade(.7), 3);
    }
    DrawBody(canvas, Reef, [&] { canvas.Move(20, 6).Curve(36, -6, 44, 8, 38, 22).Curve(28, 24, 20, 18, 20, 6); }, 4);
    for (const double x : {-33., -1.}) {
        canvas.Oval(x, -10, 13, 14).Fill(White);
        // The left pupil moves one unit right and the right one two units left, so both look
        // toward the mouth between them.
        DrawEye(canvas, x + (x < -20 ? 1 : -2), -8, 9);
    }
    DrawBody(canvas, Reef, [&] { canvas.Oval(-18, 12, 9, 7); }, 4);
    canvas.Oval(-18, 12, 4, 3).Fill(Reef.dark);
}

void DrawSquid(Canvas& canvas)
{
    // Fins and arms come before the mantle, which reaches down to y = 32 and so covers the roots
    // of the arms at 18 and 20.
    BothSides(canvas, [&] {
        DrawBody(
            canvas, Magenta, [&] { canvas.Move(4, -60).Curve(30, -56, 46, -38, 44, -20).Line(14, -18).Close(); }, 6);
        for (const auto& [x, y, toX, toY] : {std::tuple(24., 26., 60., 24.), {18., 34., 46., 50.}})
            DrawCord(
                canvas, Magenta,
                [&] {
                    // The first curve swings down and out to the tip, and the second curls back
                    // over it. For the upper arm that is from (18, 18) through handles (24, 46)
                    // and (54, 42) to (60, 24), then round to (50, 22).
                    canvas.Move(x - 6, 18)
                        .Curve(x, y + 20, toX - 6, toY + 18, toX, toY)
                        .Curve(toX + 2, toY - 8, toX - 8, toY - 10, toX - 10, toY - 2);
                },
                10);
        DrawCord(canvas, Magenta, [&] { canvas.Move(7, 20).Curve(8, 40, 4, 56, 16, 59); }, 11);
    });
    DrawBody(
        canvas, Magenta,
        [&] {
            canvas.Move(0, -64).Curve(22, -46, 30, -20, 30, 6).Curve(30, 30, 18, 32, 0, 32);
            canvas.Curve(-18, 32, -30, 30, -30, 6).Curve(-30, -20, -22, -46, 0, -64);
        },
        14);
    for (const auto& [x, y, size] : {std::tuple(-4., -42., 4.), {8., -32., 5.}, {-9., -26., 3.5}})
        canvas.Oval(x, y, size, size).Fill(Magenta.light);
    DrawFace(canvas, 0, 2, 29, Magenta.dark);
}

void DrawJellyfish(Canvas& canvas)
{
    // Outer arms come first and the middle one last, so the middle one lies in front. The pairs
    // have opposite bends, which makes them mirror images.
    for (const auto& [x, bend, length] :
         {std::tuple(-34., -12., 52.), {34., 12., 52.}, {-18., 10., 58.}, {18., -10., 58.}, {0., 8., 62.}}) {
        const auto arm = [&] {
            // The arm bends one way and then the other, passing through its own x again 22 units
            // above its end. With x = -34 and bend -12 the handles go out to -46, then over to
            // -22.
            canvas.Move(x, 6)
                .Curve(x + bend, 22, x + bend, 28, x, length - 22)
                .Curve(x - bend, length - 12, x - bend, length - 6, x, length);
        };
        // The exact comparison is sound here because x comes straight from the table and 18 is
        // stored without rounding.
        DrawCord(canvas, std::abs(x) == 18 ? Lagoon : Lilac, arm, 9);
    }
    const auto bell = [&] {
        canvas.Move(-54, 12).Curve(-62, -80, 62, -80, 54, 12);
        // Four scallops, 27 wide, start at 54, 27, 0 and -27. The last ends at (-54, 12), where
        // the outline began, so width and step must keep dividing evenly.
        for (double x = 54; x > -54; x -= 27)
            canvas.Curve(x - 4, 26, x - 23, 26, x - 27, 12);
    };
    DrawBody(canvas, Lilac, bell, 16);
    canvas.Move(-40, -14).Curve(-36, -34, -22, -44, -8, -46).Stroke(White.Fade(.8), 8);
    for (const auto& [x, y, size] : {std::tuple(14., -40., 7.), {32., -26., 5.}, {36., -8., 4.}})
        canvas.Oval(x, y, size, size * .85).Fill(Lagoon.light);
    DrawFace(canvas, -2, -12, 32, Lilac.dark);
}

void DrawShark(Canvas& canvas)
{
    // Tail and back fin come before the body, which hides their open or blunt inner edges.
    DrawBody(canvas, Slate, [&] { // tail
        canvas.Move(36, 12).Curve(48, 2, 52, -22, 66, -30).Curve(64, -8, 60, 10, 66, 34).Curve(54, 34, 46, 26, 36, 22);
    });
    DrawBody(canvas, Slate,
             [&] { canvas.Move(-12, -24).Curve(-4, -48, 10, -60, 26, -62).Curve(18, -44, 22, -28, 28, -14); });
    const auto body = [&] {
        canvas.Move(-66, -4).Curve(-50, -42, 10, -36, 46, 10).Curve(50, 16, 48, 22, 42, 24);
        canvas.Curve(10, 56, -40, 52, -52, 30).Curve(-46, 24, -48, 16, -54, 12).Curve(-62, 8, -68, 4, -66, -4);
    };
    DrawBody(canvas, Slate, body, 12);
    {
        // Belly and mouth are drawn larger than needed on the outer side, and the clip trims them
        // to the body. It ends before the gills, the side fin and the eye.
        const Inside clipped(canvas, body);
        canvas.Move(-60, 14).Curve(-30, 22, 10, 30, 48, 16).Line(30, 60).Line(-60, 60).Close().Fill(Cream.light);
        canvas.Move(-66, 8).Curve(-46, 14, -36, 14, -22, 8).Curve(-24, 32, -44, 36, -60, 30).Close();
        canvas.FillAndStroke(Rgb(0xA42A44), Slate.dark, 3);
        // The teeth hang from y = 11 to about 21 and are painted after the mouth, whose red they
        // need behind them.
        for (const double x : {-54., -44., -34.})
            canvas.Lines({{x - 5, 11}, {x, 21}, {x + 5, 12}}).Close().Fill(White);
    }
    for (const double x : {0., 9., 18.})
        canvas.Move(x, -8).Curve(x - 5, -2, x - 5, 6, x, 12).Stroke(Slate.dark, 3.5);
    DrawBody(canvas, Slate, [&] { canvas.Move(-8, 26).Curve(14, 26, 26, 40, 26, 60).Curve(6, 60, -8, 46, -8, 26); }, 6);
    canvas.Oval(-34, -10, 10, 10.5).Fill(White);
    DrawEye(canvas, -35, -9, 7.5);
}

void DrawCrocodile(Canvas& canvas)
{
    const auto tail = [&] {
        canvas.Move(20, 8).Curve(46, 12, 56, -10, 44, -40).Curve(74, -24, 80, 48, 26, 48).Close();
    };
    // Here and along the back, the spikes go down before the part they grow from, so that only
    // their points stand out.
    for (const auto& [x, y, turn] : {std::tuple(47., -20., -1.3), {48., -4., -.9}})
        DrawLeaf(canvas, x + 4, y, 20, turn, Amber, .8);
    DrawBody(canvas, Swamp, tail, 8);
    for (const double x : {0., 15., 30.})
        DrawLeaf(canvas, x, 12, 24, .1, Amber, .8);
    for (const double x : {-6., 30.})
        DrawBody(canvas, Swamp, [&] { canvas.Rect({x - 11, 30, 22, 30}, 9); }, 6);
    DrawBody(canvas, Swamp,
             [&] { canvas.Move(-24, 6).Curve(0, 0, 40, 2, 48, 22).Curve(46, 52, -20, 54, -30, 44).Close(); });
    canvas.Move(-12, 42).Curve(6, 48, 26, 46, 38, 38).Stroke(Slime.light.Fade(.8), 7);
    const auto jaw = [&] {
        canvas.Move(-10, 24).Line(-62, 26).Curve(-68, 42, -54, 46, -40, 46).Curve(-14, 48, 2, 42, -10, 24);
    };
    // The lower jaw comes before the head, and the teeth after both: their bases sit at y = 27 on
    // the edge of the upper jaw, their tips at 39 over the lower one.
    DrawBody(canvas, Slime, jaw, 6);
    const auto head = [&] {
        canvas.Move(2, -10).Curve(0, -36, -30, -38, -32, -12).Curve(-44, -6, -50, -6, -54, -4);
        canvas.Curve(-70, -6, -72, 24, -58, 28).Line(-8, 28).Curve(10, 22, 12, 0, 2, -10);
    };
    DrawBody(canvas, Swamp, head);
    for (const double x : {-56., -44., -32., -20.})
        canvas.Lines({{x - 5, 27}, {x, 39}, {x + 5, 27}}).Close().Fill(White);
    canvas.Oval(-16, -15, 11.5, 12).Fill(White);
    DrawEye(canvas, -18, -14, 8.5);
    canvas.Oval(-57, 4, 3, 2.5).Fill(Swamp.dark);
    canvas.Oval(-7, 10, 6.5, 4.5).Fill(Icing.main.Fade(.8));
}

void DrawWaves(Canvas& canvas, double y)
{
    const auto waves = [&] {
        // Four humps meet the given height at -66, -34, 0, 34 and 66. The handles lie 12 above it,
        // so a crest rises 9. The underside sinks about 16.5 at the middle, which for y = 48 puts
        // the water between 39 and 64.5.
        canvas.Move(-66, y).Curve(-56, y - 12, -44, y - 12, -34, y).Curve(-24, y - 12, -10, y - 12, 0, y);
        canvas.Curve(10, y - 12, 24, y - 12, 34, y).Curve(44, y - 12, 56, y - 12, 66, y);
        canvas.Curve(62, y + 22, -62, y + 22, -66, y);
    };
    DrawBody(canvas, Lake, waves, 5);
}

void DrawLakeDragon(Canvas& canvas)
{
    // The loop of the back ends at y = 42 on both sides, like the neck below. Those ends are left
    // blunt because the water is painted over them.
    DrawCord(canvas, Lagoon, [&] { canvas.Move(10, 42).Curve(12, 4, 44, 4, 46, 42); }, 20);
    DrawBody(
        canvas, Lagoon, [&] { canvas.Move(54, 46).Curve(52, 28, 54, 20, 62, 10).Curve(70, 26, 68, 36, 64, 46); }, 4);
    // The first three spikes sit on the loop and lean outward from its top, the other three run
    // down the neck. They come before the neck so that it covers their roots.
    for (const auto& [x, y, turn] :
         {std::tuple(18., 12., -.5), {29., 6., 0.}, {40., 12., .5}, {2., -30., 1.1}, {4., -14., 1.3}, {4., 4., 1.5}})
        DrawLeaf(canvas, x, y + 4, 18, turn, Gilt, .8);
    const auto neck = [&] { canvas.Move(-16, -36).Curve(16, -20, -16, 10, -20, 42); };
    DrawCord(canvas, Lagoon, neck, 28);
    for (const auto& [x, y] : {std::pair(-15., 4.), {-20., 18.}, {-23., 32.}})
        canvas.Move(x - 5, y).Line(x + 7, y + 3).Stroke(Gilt.light, 6);
    // The horns start inside the head and are painted before it for the same reason.
    for (const double turn : {.25, .8})
        DrawLeaf(canvas, -6, -44, 26, turn, Gilt, .45);
    const auto head = [&] {
        canvas.Move(4, -34).Curve(4, -60, -30, -62, -36, -44).Curve(-54, -44, -68, -36, -64, -22);
        canvas.Curve(-60, -10, -20, -8, -8, -12).Curve(2, -16, 4, -26, 4, -34);
    };
    DrawBody(canvas, Lagoon, head);
    canvas.Move(-62, -21).Curve(-48, -14, -34, -16, -26, -22).Stroke(Lagoon.dark, 3.2);
    canvas.Oval(-55, -33, 3, 2.5).Fill(Lagoon.dark);
    canvas.Oval(-22, -40, 10, 10.5).Fill(White);
    DrawEye(canvas, -23, -39, 7.5);
    canvas.Oval(-14, -24, 6, 4.5).Fill(Icing.main.Fade(.8));
    // The water has to come last: at the places where the neck and the loop end, its surface is at
    // about 40, just above their ends at 42.
    DrawWaves(canvas, 48);
}

void DrawDrop(Canvas& canvas)
{
    const auto drop = [&] {
        canvas.Move(0, -62)
            .Curve(12, -34, 44, -8, 44, 20)
            .Curve(44, 74, -44, 74, -44, 20)
            .Curve(-44, -8, -12, -34, 0, -62);
    };
    DrawBody(canvas, Lake, drop, 18);
    canvas.Move(-28, 18).Curve(-28, 34, -18, 44, -6, 47).Stroke(White.Fade(.85), 9);
    canvas.Oval(-14, -12, 6, 12, .5).Fill(White.Fade(.75));
}

void DrawBubbles(Canvas& canvas)
{
    for (const auto& [x, y, radius] : {std::tuple(-14., 10., 44.), {36., -34., 24.}, {46., 30., 16.}}) {
        // A bubble is drawn at radius 44 and scaled to size: 24 / 44 is about .55 and 16 / 44
        // about .36. The 44 in the shapes below and this divisor must stay equal.
        const Inside here(canvas, x, y, radius / 44);
        canvas.Oval(0, 0, 44, 44).Fill(Glow(0, 0, 44, {{0, Rgb(0xE9FAFF)}, {.6, Rgb(0xA6E6FA)}, {1, Rgb(0x58B6EA)}}));
        // The two coloured arcs share a radius and leave a gap of .2 between 1.5 and 1.7, so they
        // don't run into each other.
        canvas.Arc(0, 0, 33, .1, 1.5).Stroke(Rgb(0xFFB0DC).Fade(.9), 8);
        canvas.Arc(0, 0, 33, 1.7, 2.4).Stroke(Rgb(0xFFF0A0).Fade(.9), 8);
        canvas.Oval(0, 0, 44, 44).Stroke(Lake.dark, 5);
        canvas.Oval(-16, -18, 13, 8, -.7).Fill(White);
        canvas.Oval(-27, -2, 4, 4).Fill(White);
    }
}

void DrawCoral(Canvas& canvas)
{
    // A branch is a start, a bend and a tip. The side branches start on a main one, so moving a
    // main branch means moving theirs as well.
    constexpr std::array<Point, 3> Branches[] = {
        {{{0, 40}, {-44, 24}, {-44, -20}}}, {{{-44, 0}, {-60, 0}, {-60, -16}}}, {{{0, 44}, {46, 30}, {42, -14}}},
        {{{43, 6}, {60, 2}, {60, -12}}},    {{{0, 30}, {-4, 0}, {-4, -54}}},    {{{-3, 4}, {-26, -8}, {-26, -44}}},
        {{{-3, -4}, {20, -14}, {20, -44}}},
    };
    for (const auto& [from, bend, to] : Branches)
        DrawCord(
            canvas, Reef, [&] { canvas.Move(from.x, from.y).Curve(bend.x, bend.y, to.x, bend.y, to.x, to.y); }, 15);
    // The dots need a second pass: drawn along with the branches, some could be covered by a later
    // one. One sits at the tip and one halfway to the bend, at (-44, 2) for the first branch.
    for (const auto& [from, bend, to] : Branches)
        canvas.Oval(to.x, to.y, 3, 3).Oval((bend.x + to.x) / 2, (bend.y + to.y) / 2, 3, 3).Fill(Cream.light);
    // The mound comes after the branches to hide their lower ends.
    DrawBody(
        canvas, Slime,
        [&] { canvas.Move(-46, 60).Curve(-40, 36, -18, 44, -6, 38).Curve(10, 34, 42, 38, 48, 60).Close(); }, 6);
    DrawBody(canvas, Amber, [&] { canvas.Star(22, 46, 17, 5, .5); }, 4);
}

void DrawAnchor(Canvas& canvas)
{
    // The slight lean holds for the whole anchor, so the parts below are laid out upright and even
    // around x = 0.
    const Inside here(canvas, 0, 0, 1, .14);
    DrawCord(canvas, Gilt, [&] { canvas.Oval(0, -46, 12, 12); }, 8);
    DrawCord(canvas, Navy, [&] { canvas.Move(0, -30).Line(0, 46); }, 17);
    DrawCord(canvas, Navy, [&] { canvas.Move(-26, -18).Line(26, -18); }, 13);
    DrawCord(canvas, Navy, [&] { canvas.Move(-48, 16).Curve(-40, 62, 40, 62, 48, 16); }, 16);
    // The flukes are painted over the ends of the curved arm at (48, 16), which lie inside them.
    BothSides(canvas,
              [&] { DrawBody(canvas, Navy, [&] { canvas.Lines({{32, 18}, {52, -4}, {63, 24}}).Close(); }, 6); });
    // Two turns of rope share one path: the second Move lifts the pen, so no line joins them.
    DrawCord(canvas, Crumb, [&] { canvas.Move(-12, 2).Line(12, -4).Move(-12, 14).Line(12, 8); }, 7);
}

void DrawCompass(Canvas& canvas)
{
    DrawCord(canvas, Gilt, [&] { canvas.Oval(0, -54, 9, 8); }, 7);
    DrawBody(canvas, Gilt, [&] { canvas.Oval(0, 6, 56, 55); }, 14);
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, 6, 43, 42); }, 6);
    canvas.Star(0, 6, 36, 4, .3).Fill(Lake.main.Fade(.75));
    for (int mark = 0; mark < 8; ++mark) {
        const double turn = mark * Pi / 4;
        // Eight marks stand an eighth of a circle apart, starting at the right: mark 0 is at (37,
        // 6) and mark 2 at (0, 43). The 6 is the height of the dial's centre, shared by the case,
        // face, star and needle.
        canvas.Oval(37 * std::cos(turn), 6 + 37 * std::sin(turn), 2.6, 2.6).Fill(Cocoa.main);
    }
    // The needle's frame puts the origin at the centre of the dial, so both halves can share the
    // base from -9 to 9 and point opposite ways. It comes after the marks, which must not turn
    // with it.
    const Inside needle(canvas, 0, 6, 1, .7);
    DrawBody(canvas, Navy, [&] { canvas.Lines({{-9, 0}, {9, 0}, {0, 33}}).Close(); }, 4);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-9, 0}, {9, 0}, {0, -33}}).Close(); }, 4);
    // The pivot goes last to cover the line where the two halves of the needle meet.
    DrawBall(canvas, Gilt, 0, 0, 7);
}

// A new drawing can be reached from outside once it has a row here. Other files of this kind also
// name their table Items, and the unnamed namespace keeps them from clashing.
constexpr OwnEmoji Items[] = {
    {"🪱", DrawWorm},    {"🪝", DrawHook},      {"🛟", DrawLifebuoy}, {"🛶", DrawCanoe},     {"⛵", DrawSailingBoat},
    {"👢", DrawOldBoot}, {"🐸", DrawFrog},      {"🐌", DrawSnail},    {"🦞", DrawLobster},   {"🐡", DrawPufferfish},
    {"🦑", DrawSquid},   {"🪼", DrawJellyfish}, {"🦈", DrawShark},    {"🐊", DrawCrocodile}, {"🐉", DrawLakeDragon},
    {"💧", DrawDrop},    {"🫧", DrawBubbles},   {"🪸", DrawCoral},    {"⚓", DrawAnchor},    {"🧭", DrawCompass},
};

} // namespace

std::span<const OwnEmoji> FishingItems()
{
    return Items;
}

} // namespace fernhill::art
