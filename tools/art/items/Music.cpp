/*
 * Paints musical instruments from vector shapes and pairs each picture with the emoji text it
 * stands for. A painter works from back to front on the Canvas it is given, so the order of its
 * statements is the layering, and a later shape often hides the raw end of an earlier one. An
 * Inside object shifts, scales and turns, or clips, whatever is drawn until its scope ends, so the
 * braces around it matter. The painters keep nothing between calls and are reached through the
 * table at the end.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

constexpr Tone Brass{Rgb(0xFFF5B0), Rgb(0xFBC02F), Rgb(0xA45F12)}, Varnish{Rgb(0xF9A45C), Rgb(0xC65A26), Rgb(0x6E2814)},
    Ebony{Rgb(0x8A6C8C), Rgb(0x4E3858), Rgb(0x281A34)}, Violet{Rgb(0xDCB6FA), Rgb(0x9B5FDC), Rgb(0x50308C)},
    Jade{Rgb(0xB4F4E0), Rgb(0x2FBBA6), Rgb(0x14686A)}, Cobalt{Rgb(0x9CD2FF), Rgb(0x2F86E4), Rgb(0x1A4494)},
    Skin{White, Rgb(0xFFF1D8), Rgb(0xBE8E5C)};

void DrawBell(Canvas& canvas)
{
    constexpr Tone Gold{Rgb(0xFFF9B0), Rgb(0xFFCB20), Rgb(0xB4660A)};
    const Inside here(canvas, 3, 3, 1.1, .2);
    // The clapper goes first so that the body covers its upper part: it spans y 30 to 58, and the
    // lower edge of the body bulges to about y 48, which leaves some 10 units showing.
    DrawBall(canvas, Gold, -9, 44, 14);
    const auto body = [&] {
        canvas.Move(0, -42)
            .Curve(32, -42, 37, -16, 39, 6)
            .Curve(41, 22, 58, 26, 57, 36)
            .Curve(56, 52, -56, 52, -57, 36);
        canvas.Curve(-58, 26, -41, 22, -39, 6).Curve(-37, -16, -32, -42, 0, -42);
    };
    DrawBody(canvas, Gold, body, 13);
    canvas.Move(-44, 21).Curve(-24, 31, 24, 31, 44, 21).Stroke(Gold.dark.Fade(.65), 4.5);
    canvas.Move(-22, -8).Curve(-25, 0, -26, 6, -28, 12).Stroke(White.Fade(.9), 9);
    DrawBow(canvas, 0, -35, 38, Lacquer);
}

void DrawMaraca(Canvas& canvas, double turn, const Tone& tone)
{
    // The origin moves to the foot of the handle, so `turn` swings the head about that point: at
    // .46 the head's centre, 74 units up, lands about 74 * 1.06 * sin(.46) = 35 units to the side.
    const Inside here(canvas, 0, 54, 1.06, turn);
    DrawCord(canvas, Timber, [&] { canvas.Move(0, 2).Line(0, -46); }, 12);
    const auto head = [&] { canvas.Oval(0, -74, 26, 32); };
    DrawBody(canvas, tone, head, 10);
    {
        // The band and the zigzag are 60 wide but the head only 52, so both are cut to its
        // outline. The block ends the clip before the collar, which lies partly below the head.
        const Inside clipped(canvas, head);
        canvas.Rect({-30, -84, 60, 20}).Fill(Brass.main);
        canvas.Lines({{-30, -68}, {-20, -80}, {-10, -68}, {0, -80}, {10, -68}, {20, -80}, {30, -68}});
        canvas.Stroke(tone.dark, 4);
    }
    DrawShine(canvas, -9, -95, 13);
    DrawBody(canvas, Brass, [&] { canvas.Rect({-10, -48, 20, 9}, 4); }, 3);
}

void DrawMaracas(Canvas& canvas)
{
    DrawMaraca(canvas, .46, Jade);
    DrawMaraca(canvas, -.46, Lacquer);
}

void DrawTambourine(Canvas& canvas)
{
    constexpr int Jingles = 8;
    const auto ring = [&](double y) { DrawBody(canvas, Violet, [&] { canvas.Oval(0, y, 55, 46); }); };
    const auto drawJingle = [&](double angle) {
        for (const double across : {0., 7.}) {
            const auto disc = [&] {
                canvas.Oval((53 + across) * std::cos(angle), 6 + (44 + across) * std::sin(angle), 8, 8);
            };
            DrawBody(canvas, Brass, disc, 4);
        }
    };
    ring(8);
    // The half step keeps the jingles off the axes: they sit at 22.5 degrees, 67.5 and so on. They
    // come between the two rings, so that the front one covers their inner parts.
    for (int jingle = 0; jingle < Jingles; ++jingle)
        drawJingle((jingle + .5) * 2 * Pi / Jingles);
    ring(0);
    DrawBody(canvas, Skin, [&] { canvas.Oval(0, -1, 43, 35); }, 8);
    canvas.Star(0, 0, 22).Fill(Lacquer.main.Fade(.8));
}

void DrawDrum(Canvas& canvas)
{
    const auto shell = [&] {
        canvas.Move(-55, -12).Line(-55, 36).Curve(-50, 60, 50, 60, 55, 36).Line(55, -12).Close();
    };
    DrawBody(canvas, Lacquer, shell, 12);
    canvas.Lines({{-54, 36}, {-36, 4}, {-18, 50}, {0, 8}, {18, 50}, {36, 4}, {54, 36}}).Stroke(Brass.light, 6);
    DrawCord(canvas, Cobalt, [&] { canvas.Move(-55, 37).Curve(-50, 61, 50, 61, 55, 37); }, 10);
    DrawBody(canvas, Skin, [&] { canvas.Oval(0, -14, 55, 20); }, 5);
    DrawCord(canvas, Cobalt, [&] { canvas.Oval(0, -12, 55, 19); }, 9);
    BothSides(canvas, [&] {
        DrawCord(canvas, Timber, [&] { canvas.Move(8, -18).Line(50, -58); }, 8);
        DrawBall(canvas, Timber, 8, -18, 8);
    });
}

void DrawTrumpet(Canvas& canvas)
{
    const Inside here(canvas, -1, -2, 1.03, -.5);
    DrawCord(canvas, Brass, [&] { canvas.Rect({-20, 2, 62, 26}, 13); }, 9);
    // Valves 15 apart and 12 wide leave gaps of 3. The casing comes last in each, since its top at
    // y -10 has to cover the end of the stem at -8.
    for (const double x : {-4., 11., 26.}) {
        DrawCord(canvas, Steel, [&] { canvas.Move(x, -20).Line(x, -8); }, 5);
        DrawBall(canvas, Lacquer, x, -23, 6);
        DrawBody(canvas, Brass, [&] { canvas.Rect({x - 6, -10, 12, 46}, 5); }, 4);
    }
    DrawCord(canvas, Brass, [&] { canvas.Move(-24, 2).Line(58, 2); }, 9);
    DrawCord(canvas, Steel, [&] { canvas.Move(58, 2).Line(64, 2); }, 13);
    const auto horn = [&] {
        canvas.Move(-64, -30).Curve(-52, -8, -38, -3, -14, -3).Line(-14, 7).Curve(-38, 7, -52, 12, -64, 34).Close();
    };
    DrawBody(canvas, Brass, horn, 8);
    // The rim fits the open end of the horn: that edge runs from y -30 to 34, so its middle is 2
    // and half its height 32.
    DrawBody(canvas, Brass, [&] { canvas.Oval(-64, 2, 8, 32); }, 4);
    canvas.Oval(-65, 2, 4, 25).Fill(Brass.dark);
}

void DrawViolin(Canvas& canvas)
{
    {
        // The bow has a block of its own so that its transform does not add to the violin's; the
        // same turn of .62 keeps the two parallel.
        const Inside bow(canvas, 0, 0, 1, .62);
        canvas.Move(36, -50).Line(37, 36).StrokeTwice(Cream.dark, 6, Cream.light, 3);
        DrawCord(canvas, Timber, [&] { canvas.Move(36, -54).Curve(44, -40, 44, 20, 43, 42).Line(36, 40); }, 6);
    }
    const Inside here(canvas, -8, 0, 1, .62);
    // Traced down the right side and up the left with the same points in reverse and x negated, as
    // (30, 8) and (-30, 8). A change on one side needs its twin on the other.
    const auto body = [&] {
        canvas.Move(0, -18).Curve(26, -20, 34, -8, 30, 8).Curve(27, 16, 20, 18, 20, 24).Curve(22, 30, 38, 32, 36, 48);
        canvas.Curve(34, 66, 14, 67, 0, 67).Curve(-14, 67, -34, 66, -36, 48).Curve(-38, 32, -22, 30, -20, 24);
        canvas.Curve(-20, 18, -27, 16, -30, 8).Curve(-34, -8, -26, -20, 0, -18);
    };
    DrawBody(canvas, Varnish, body, 12);
    BothSides(canvas, [&] { canvas.Move(13, 18).Curve(9, 24, 19, 31, 15, 39).Stroke(Varnish.dark, 4); });
    DrawBody(canvas, Ebony, [&] { canvas.Lines({{-4, 44}, {4, 44}, {8, 60}, {-8, 60}}).Close(); }, 4);
    for (const double y : {-60., -52.})
        DrawCord(canvas, Brass, [&] { canvas.Move(-11, y).Line(11, y); }, 5);
    DrawBody(canvas, Varnish, [&] { canvas.Rect({-5, -66, 10, 30}, 5).Oval(0, -66, 8, 7); }, 4);
    DrawBody(canvas, Ebony, [&] { canvas.Lines({{-5, -46}, {5, -46}, {7, 16}, {-7, 16}}).Close(); }, 4);
    canvas.Move(0, -44).Line(0, 46).Stroke(Cream.light, 3);
    canvas.Rect({-12, 31, 24, 6}, 2).Fill(Cream.light);
}

void DrawSaxophone(Canvas& canvas)
{
    DrawCord(canvas, Brass, [&] { canvas.Move(32, -38).Curve(34, -56, 40, -60, 50, -54); }, 9);
    DrawCord(canvas, Ebony, [&] { canvas.Move(50, -54).Line(61, -46); }, 11);
    const auto tube = [&] {
        canvas.Move(25, -42).Line(2, 16).Curve(-2, 28, -12, 28, -14, 16).Curve(-18, 0, -16, -14, -6, -28);
        canvas.Line(-63, -10).Curve(-50, 0, -48, 14, -46, 28).Curve(-40, 68, 12, 70, 22, 28).Line(40, -37).Close();
    };
    DrawBody(canvas, Brass, tube, 12);
    // The oval caps the slanted edge of the tube between (-6, -28) and (-63, -10): their middle is
    // (-34.5, -19), half their distance about 30, and the slope atan(18 / 57) = .31.
    DrawBody(canvas, Brass, [&] { canvas.Oval(-35, -19, 31, 11, -.31); }, 4);
    canvas.Oval(-35, -19, 23, 6, -.31).Fill(Brass.dark);
    // The first entry is spelt as std::pair to fix the element type, which the bare braces after
    // it then take. The keys step down parallel to the tube, about 6 left for 16 down.
    for (const auto& [x, y] : {std::pair(28., -22.), {22., -6.}, {16., 10.}, {9., 26.}}) {
        canvas.Move(x, y).Line(x + 14, y + 4).Stroke(Brass.dark, 5);
        DrawBall(canvas, Skin, x, y, 6.5);
    }
    DrawBall(canvas, Skin, -20, 40, 7);
    canvas.Move(-38, 6).Curve(-38, 18, -38, 26, -34, 34).Stroke(White.Fade(.85), 6);
}

void DrawGuitar(Canvas& canvas)
{
    constexpr Tone Azure{Rgb(0x9AE2FF), Rgb(0x1486F2), Rgb(0x10388C)};
    const Inside here(canvas, -3, -2, .94, .76);
    const auto body = [&] {
        canvas.Move(8, 12).Curve(12, 10, 10, -2, 17, -8).Curve(26, -14, 33, -6, 31, 4).Curve(29, 14, 25, 18, 28, 28);
        canvas.Curve(46, 52, 30, 78, 0, 78).Curve(-34, 78, -46, 54, -30, 30).Curve(-25, 18, -36, 10, -34, -6);
        canvas.Curve(-32, -20, -18, -20, -14, -8).Curve(-12, 0, -12, 10, -8, 12).Close();
    };
    DrawBody(canvas, Azure, body, 12);
    const auto guard = [&] {
        canvas.Move(-13, 16).Line(14, 16).Curve(14, 30, 28, 38, 24, 52).Curve(16, 60, 2, 56, -13, 56).Close();
    };
    DrawBody(canvas, Cream, guard, 4);
    DrawBody(canvas, Azure, [&] { canvas.Lines({{-7, -56}, {7, -56}, {13, -82}, {-2, -88}, {-11, -80}}).Close(); }, 4);
    for (const double y : {-62., -71., -80.})
        DrawBall(canvas, Brass, -13, y, 3.5);
    DrawBody(canvas, Grain, [&] { canvas.Lines({{-6, -58}, {6, -58}, {7, 24}, {-7, 24}}).Close(); }, 4);
    for (const double y : {-46., -33., -20., -7., 6.})
        canvas.Move(-5, y).Line(5, y).Stroke(Grain.dark, 3);
    for (const double y : {32., 44.})
        canvas.Rect({-10, y, 20, 7}, 2).Fill(Ebony.dark);
    DrawBody(canvas, Steel, [&] { canvas.Rect({-12, 59, 24, 7}, 3); }, 3);
    canvas.Move(-25, 44).Curve(-29, 50, -29, 56, -25, 62).Stroke(White.Fade(.85), 6);
}

void DrawAccordion(Canvas& canvas)
{
    // The parts are described upright around x 0, far above the origin, and the pivot at y 105
    // fans them out. The transform lasts just for the call to `draw`.
    const auto hinged = [&](double turn, const auto& draw) {
        const Inside here(canvas, 0, 105, .94, turn);
        draw();
    };
    // Nine pleats from -.312 to .312 radians; even folds are Jade, so both outer ones match. A
    // step of .078 moves a pleat 12.3 units at its top and 5.8 at its foot, less than its widths
    // of 14 and 8, so no gaps open.
    for (int fold = 0; fold < 9; ++fold)
        hinged((fold - 4) * .078, [&] {
            const auto pleat = [&] { canvas.Lines({{-7, -158}, {7, -158}, {4, -74}, {-4, -74}}).Close(); };
            DrawBody(canvas, fold % 2 ? Cream : Jade, pleat, 3);
        });
    for (const double turn : {-.4, .4})
        hinged(turn, [&] { DrawBody(canvas, Lacquer, [&] { canvas.Rect({-16, -166, 32, 102}, 8); }, 7); });
    hinged(-.4, [&] {
        DrawBody(canvas, Skin, [&] { canvas.Rect({-14, -156, 19, 82}, 3); }, 3);
        for (int key = 0; key < 6; ++key)
            canvas.Rect({-14, -146. + key * 12, 11, 6}, 1.5).Fill(Ebony.dark);
    });
    hinged(.4, [&] {
        // The remainder picks the column and the whole division the row: button 7 gives x 6 and y
        // -150 + 3 * 17 = -99.
        for (int button = 0; button < 10; ++button)
            DrawBall(canvas, Brass, button % 2 ? 6 : -6, -150. + button / 2 * 17, 4.5);
    });
}

void DrawPiano(Canvas& canvas)
{
    for (const double x : {-48., 48.}) {
        DrawBody(canvas, Ebony, [&] { canvas.Lines({{x - 7, 24}, {x + 7, 24}, {x + 4, 56}, {x - 4, 56}}).Close(); }, 4);
        DrawBall(canvas, Brass, x, 58, 6);
    }
    DrawCord(canvas, Brass, [&] { canvas.Move(-8, 30).Line(-8, 54).Move(8, 30).Line(8, 54); }, 5);
    DrawBody(canvas, Ebony, [&] { // its lid
        canvas.Move(-58, -10).Line(-44, -56).Curve(-20, -66, 10, -62, 22, -46).Curve(32, -32, 56, -40, 60, -10).Close();
    });
    const auto strings = [&] {
        canvas.Move(-50, -8).Line(-40, -44).Curve(-20, -54, 4, -50, 14, -36).Curve(26, -22, 48, -28, 52, -8).Close();
    };
    DrawBody(canvas, Brass, strings, 5);
    for (const double x : {-30., -18., -6., 6.})
        canvas.Move(x, -42).Line(x, -12).Stroke(Brass.dark.Fade(.5), 2.5);
    DrawBody(canvas, Ebony, [&] { canvas.Rect({-64, -12, 128, 42}, 9); });
    DrawBody(canvas, Skin, [&] { canvas.Rect({-54, 2, 108, 21}, 3); }, 3);
    // Eight gaps part the 108 units into nine white keys of 12. A black key is 7 wide and starts
    // 3.5 left of its gap, so it is centred there; gaps 3 and 7 have none, which groups the black
    // keys.
    for (int key = 1; key < 9; ++key) {
        canvas.Move(-54 + key * 12, 3).Line(-54 + key * 12, 22).Stroke(Skin.dark.Fade(.7), 2);
        if (key % 4 != 3)
            canvas.Rect({-57.5 + key * 12, 1, 7, 12}, 1.5).Fill(Ebony.dark);
    }
    DrawBody(canvas, Skin, [&] { canvas.Lines({{-20, -38}, {20, -38}, {23, -12}, {-23, -12}}).Close(); }, 3); // a score
    // Filling closes an open path, so the stem's three points become a thin triangle: for x -10 it
    // is (-6.5, -20), (-6.5, -31), (-2, -28).
    for (const auto& [x, y] : {std::pair(-10., -20.), {4., -23.}})
        canvas.Oval(x, y, 4.5, 3.5, -.4).Move(x + 3.5, y).Line(x + 3.5, y - 11).Line(x + 8, y - 8).Fill(Ebony.dark);
    DrawLeaf(canvas, 42, -14, 22, .9);
    DrawLeaf(canvas, 42, -14, 22, -.9);
    DrawBall(canvas, Lacquer, 42, -22, 11); // a rose
    canvas.Move(36, -21).Curve(38, -15, 48, -16, 47, -23).Curve(46, -28, 39, -27, 41, -22).Stroke(Lacquer.dark, 2.5);
}

// The key of the tambourine begins with that of the drum, so only the whole text tells them apart.
constexpr OwnEmoji Items[] = {
    {"🔔", DrawBell},   {"🪇", DrawMaracas},   {"🥁🔔", DrawTambourine}, {"🥁", DrawDrum},      {"🎺", DrawTrumpet},
    {"🎻", DrawViolin}, {"🎷", DrawSaxophone}, {"🎸", DrawGuitar},       {"🪗", DrawAccordion}, {"🎹", DrawPiano},
};

} // namespace

std::span<const OwnEmoji> MusicItems()
{
    return Items;
}

} // namespace fernhill::art
