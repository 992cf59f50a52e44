/*
 * Paints ten pictures of sewing things and clothes and hands them out as a table of emoji and
 * drawing functions. The parts are laid from back to front, and what appears twice, such as a
 * button, a sock or a glove, has a function of its own that is called with another place, size or
 * turn. Patterns such as stripes are drawn longer than the garment and cut to its outline by a
 * clipping Inside object. That object sits in a block of its own wherever later parts must reach
 * beyond the outline.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

constexpr Tone Sky{Rgb(0xC9F1FF), Rgb(0x5FB9E8), Rgb(0x21638F)}, Wool{Rgb(0xFFA6D8), Rgb(0xE42E94), Rgb(0x861058)},
    Sock{Rgb(0xC4F0B0), Rgb(0x58BC6A), Rgb(0x1E6E48)}, Mustard{Rgb(0xFFE27A), Rgb(0xF8AC26), Rgb(0xA85C12)},
    Straw{Rgb(0xFFF1B6), Rgb(0xF5CC69), Rgb(0xA8702A)}, Cloth{Rgb(0x8CE0DA), Rgb(0x1F9098), Rgb(0x0D4A5A)},
    Silk{Rgb(0xFFC6DC), Rgb(0xF0568F), Rgb(0x98215A)};

void DrawThread(Canvas& canvas)
{
    const Inside here(canvas, -1, -1, .97, .22);
    DrawBody(canvas, Timber, [&] { canvas.Rect({-40, 38, 80, 24}, 10); });
    DrawBody(canvas, Timber, [&] { canvas.Rect({-40, -56, 80, 22}, 10); });
    DrawBody(canvas, Timber, [&] { canvas.Oval(0, -52, 40, 12); }, 4);
    canvas.Oval(0, -52, 11, 4).Fill(Timber.dark);
    // Each turn of thread is 14 high but only 12.5 below the last, so they overlap by 1.5. The
    // last one runs from 26.5 to 40.5, over the edge of the lower disc at 38, and the loose end
    // starts on it.
    for (int winding = 0; winding < 6; ++winding)
        DrawBody(canvas, Lacquer, [&] { canvas.Rect({-34, -36. + winding * 12.5, 68, 14}, 7); }, 5);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(30, 30).Curve(48, 30, 60, 20, 52, 2); }, 5);
}

void DrawButton(Canvas& canvas, const Tone& tone, double x, double y, double radius)
{
    // The button is drawn with radius 40 and scaled as a whole, so rim, groove and holes keep
    // their proportions. A radius of 32 gives a scale of .8 and puts the groove at 21.6.
    const Inside here(canvas, x, y, radius / 40);
    DrawBody(canvas, tone, [&] { canvas.Oval(0, 0, 40, 40); }, 12);
    canvas.Oval(0, 0, 27, 27).Stroke(tone.dark.Fade(.55), 4);
    // The first element has to name std::pair, because the type of the whole braced list is
    // deduced from it.
    for (const auto& [holeX, holeY] : {std::pair(-9., -9.), {9., -9.}, {-9., 9.}, {9., 9.}})
        canvas.Oval(holeX, holeY, 5, 5).Fill(tone.dark);
}

void DrawButtons(Canvas& canvas)
{
    // The two buttons overlap, and the later one lies in front.
    DrawButton(canvas, Mustard, 31, -27, 32);
    DrawButton(canvas, Sky, -20, 16, 45);
}

void DrawYarn(Canvas& canvas)
{
    const Inside ball(canvas, -10, 9, .98);
    // The needles are drawn before the ball, which hides the place where they cross. Each turn
    // ends with its round of the loop, so the second is not added to the first.
    for (const double turn : {.56, 1.06}) { // knitting needles
        const Inside needle(canvas, 0, 0, 1, turn);
        DrawCord(canvas, Mustard, [&] { canvas.Move(0, 62).Line(0, -78); }, 9);
        DrawBall(canvas, Lacquer, 0, -79, 9);
    }
    DrawCord(canvas, Wool, [&] { canvas.Move(-2, 48).Curve(30, 54, 52, 56, 68, 38); }, 9);
    const auto round = [&] { canvas.Oval(0, 0, 51, 50); };
    DrawBody(canvas, Wool, round);
    // The outline is laid again to become the clip, which then holds for the rest of the function.
    // The strands run from -66 to 66 and would stick out of the ball without it.
    round();
    canvas.Clip();
    const auto wind = [&](double turn, double from, double to) {
        const Inside here(canvas, 0, 0, 1, turn);
        for (double x = from; x <= to; x += 17)
            DrawCord(canvas, Wool, [&] { canvas.Move(x - 18, -66).Curve(x + 10, -24, x + 10, 24, x - 18, 66); }, 13);
    };
    // The first layer has eight strands, from -58 to 61 in steps of 17, and covers the whole ball.
    // The second has four, from -62 to -11, and crosses them on one side only.
    wind(.75, -58, 68);
    wind(-.85, -62, -8);
}

void DrawSock(Canvas& canvas, double x, double y, double turn)
{
    const Inside here(canvas, x, y, 1, turn);
    const auto sock = [&] {
        canvas.Move(-18, -44).Line(16, -44).Line(16, 8).Curve(16, 18, 46, 14, 46, 32).Curve(46, 48, 20, 46, 4, 44);
        canvas.Curve(-18, 42, -20, 26, -18, 8).Close();
    };
    DrawBody(canvas, Sock, sock);
    {
        // The clip ends with this block because the cuff below is wider than the leg, -22 to 20
        // against -18 to 16, and would lose its sides.
        const Inside clipped(canvas, sock);
        for (const double stripe : {-26., -10., 6.})
            canvas.Rect({-24, stripe, 46, 7}).Fill(White);
        canvas.Oval(46, 34, 16, 22).Fill(Icing.main);
        canvas.Oval(-16, 42, 17, 18).Fill(Icing.main);
    }
    DrawBody(canvas, Icing, [&] { canvas.Rect({-22, -56, 42, 18}, 7); }, 5);
}

void DrawSocks(Canvas& canvas)
{
    DrawSock(canvas, 16, -6, -.12);
    DrawSock(canvas, -26, 8, .1);
}

void DrawGlove(Canvas& canvas)
{
    constexpr std::tuple<double, double, double> Fingers[] = {
        {-17, -43, -.13}, {-6, -52, -.04}, {6, -51, .05}, {17, -41, .14}};
    // Palm, fingers and thumb form one outline, so no seams show between them. A finger is 60 long
    // and reaches well into the palm: the one with its top at -52 ends at 8. The Inside objects
    // here place parts of the path while it is being laid, each undone before the next finger.
    const auto hand = [&] {
        canvas.Rect({-24, -12, 48, 50}, 10);
        for (const auto& [x, top, turn] : Fingers) {
            const Inside finger(canvas, x, 0, 1, turn);
            canvas.Rect({-7, top, 14, 60}, 7);
        }
        const Inside thumb(canvas, 16, 20, 1, .8);
        canvas.Rect({-8, -38, 16, 44}, 8);
    };
    DrawBody(canvas, Mustard, hand, 8);
    canvas.Star(0, 8, 11, 6).Fill(White);
    DrawBody(canvas, Cream, [&] { canvas.Rect({-29, 28, 58, 24}, 12); });
}

void DrawGloves(Canvas& canvas)
{
    // The right glove is drawn at (28, -5), then the left one at (-28, 11). The mirroring must
    // follow the shift, or it would turn the position round as well.
    for (const int side : {1, -1}) {
        const Inside here(canvas, side * 28, 3 - side * 8, .93, side * .12);
        canvas.Scale(side, 1);
        DrawGlove(canvas);
    }
}

void DrawScarf(Canvas& canvas)
{
    constexpr Tone Red{Rgb(0xFF8A62), Rgb(0xE8302A), Rgb(0x861219)};
    const auto drawEnd = [&](double x, double y, double length, double turn) {
        const Inside here(canvas, x, y, 1, turn);
        // The fringe starts at the end of the band and is drawn first, so the band covers its
        // upper ends. Stripes are measured from the same end: at length 60 they start at 30 and
        // 45.
        for (const double fringe : {-17., -6., 6., 17.})
            DrawCord(canvas, Red, [&] { canvas.Move(fringe, length).Line(fringe * 1.1, length + 10); }, 7);
        const auto band = [&] {
            canvas.Move(-15, 0).Curve(-8, -8, 8, -8, 15, 0).Curve(19, 20, 22, 40, 23, length).Line(-23, length);
            canvas.Curve(-22, 40, -19, 20, -15, 0);
        };
        DrawBody(canvas, Red, band, 8);
        for (const double stripe : {30., 15.})
            canvas.Rect({-22, length - stripe, 44, 9}).Fill(Cream.light);
    };
    drawEnd(18, -12, 60, -.34);
    const auto loop = [&] {
        canvas.Move(-50, -44).Curve(-46, -72, 46, -72, 50, -44).Curve(54, -22, 30, -2, 10, 6);
        canvas.Curve(-14, 6, -54, -16, -50, -44);
    };
    DrawBody(canvas, Red, loop, 9);
    {
        const Inside clipped(canvas, loop);
        for (const double x : {-34., -20., 36.})
            canvas.Move(x * .8, -44).Curve(x * .9, -30, x * 1.1, -16, x * 1.3, 4).Stroke(Cream.light, 8);
    }
    // The dark opening covers the upper part of the loop, so it must follow the stripes. The front
    // end comes after it and hangs over the loop, while the other end is already behind.
    canvas.Oval(0, -45, 36, 13.5).FillAndStroke(Down(-58, -32, {Rgb(0x5E1220), Rgb(0xA81E22)}), Red.dark, 3);
    drawEnd(4, -22, 72, .3);
    canvas.Move(2, -18).Curve(2, -6, -2, 4, -6, 12).Stroke(Red.dark.Fade(.7), 3.5);
}

void DrawSunHat(Canvas& canvas)
{
    const Inside here(canvas, 0, 4, 1, -.16);
    DrawBody(canvas, Straw, [&] { canvas.Oval(0, 18, 68, 30); }, 12);
    canvas.Oval(0, 18, 56, 22).Stroke(Straw.dark.Fade(.35), 3);
    const auto crown = [&] { canvas.Move(-38, 14).Curve(-40, -66, 40, -66, 38, 14).Curve(24, 26, -24, 26, -38, 14); };
    DrawBody(canvas, Straw, crown, 14);
    {
        // The ribbon is laid out to 44 on each side and cut to the crown, which is 38 wide at its
        // foot. The bow waits until the clip is gone, as it reaches past the edge.
        const Inside clipped(canvas, crown);
        canvas.Move(-44, -6).Curve(-24, 8, 24, 8, 44, -6).Line(44, 18).Curve(24, 30, -24, 30, -44, 18).Close();
        canvas.Fill(Down(0, 24, {Sky.main, Sky.dark}));
    }
    DrawBow(canvas, 24, 16, 26, Sky);
}

void DrawShirt(Canvas& canvas)
{
    const auto shirt = [&] {
        canvas.Move(-20, -56).Line(20, -56).Line(42, -48).Line(68, -14).Line(46, 4).Line(38, -6).Line(40, 58);
        canvas.Line(-40, 58).Line(-38, -6).Line(-46, 4).Line(-68, -14).Line(-42, -48).Close();
    };
    DrawBody(canvas, Sky, shirt, 12);
    {
        const Inside clipped(canvas, shirt);
        for (const double x : {14., 26., 38., 50., 62.})
            BothSides(canvas, [&] { canvas.Move(x, -60).Line(x, 60).Stroke(White.Fade(.6), 4); });
        BothSides(canvas, [&] { canvas.Move(38, -6).Line(35, -40).Stroke(Sky.dark.Fade(.6), 3); });
    }
    canvas.Rect({-8, -40, 16, 98}).Fill(Sky.light);
    for (const double y : {-16., 6., 28., 48.})
        DrawBall(canvas, Lacquer, 0, y, 5);
    // The collar comes last to cover the upper end of the button strip.
    BothSides(canvas, [&] {
        DrawBody(canvas, Cream, [&] { canvas.Lines({{0, -42}, {15, -62}, {30, -50}, {14, -26}}).Close(); }, 4);
    });
}

void DrawCoat(Canvas& canvas)
{
    BothSides(canvas, [&] {
        const auto sleeve = [&] {
            canvas.Move(24, -46).Curve(52, -42, 58, -10, 64, 30).Line(42, 36).Line(30, -4).Close();
        };
        DrawBody(canvas, Cloth, sleeve);
        DrawBody(canvas, Fur, [&] { canvas.Rect({38, 26, 30, 17}, 8); });
    });
    // The body hides the inner ends of the sleeves, which start at x = 24, inside its edge at 30.
    DrawBody(canvas, Cloth, [&] {
        canvas.Move(-30, -48).Line(30, -48).Curve(34, -10, 34, 20, 46, 58).Curve(20, 66, -20, 66, -46, 58);
        canvas.Curve(-34, 20, -34, -10, -30, -48);
    });
    canvas.Oval(0, -50, 18, 12).Fill(Cloth.dark);
    canvas.Move(0, -20).Line(0, 62).Stroke(Cloth.dark, 4);
    for (const double y : {-4., 18., 40.})
        for (const double x : {-14., 14.})
            DrawBall(canvas, Gilt, x, y, 6);
    BothSides(canvas, [&] {
        DrawBody(canvas, Fur, [&] { // its collar
            canvas.Move(0, -14).Curve(16, -16, 40, -30, 38, -48).Curve(36, -64, 16, -68, 12, -58);
            canvas.Curve(14, -44, 8, -38, 0, -32).Close();
        });
    });
}

void DrawDress(Canvas& canvas)
{
    const auto drawSkirt = [&](const Tone& tone, double half, double bottom, int waves) {
        DrawBody(canvas, tone, [&] {
            canvas.Move(-12, -16).Curve(-half * .5, -8, -half * .9, bottom - 34, -half, bottom);
            // The hem is split evenly, so the last wave ends exactly at `half`, where the right
            // side begins. Half 62 with 4 waves gives a step of 31 and joints at -31, 0 and 31.
            // `waves` must be above zero.
            const double step = 2 * half / waves;
            for (int wave = 0; wave < waves; ++wave) {
                const double x = wave * step - half;
                canvas.Curve(x + step * .15, bottom + 14, x + step * .85, bottom + 14, x + step, bottom);
            }
            canvas.Curve(half * .9, bottom - 34, half * .5, -8, 12, -16).Close();
        });
    };
    BothSides(canvas, [&] { DrawBody(canvas, Icing, [&] { canvas.Oval(26, -46, 14, 11, .5); }, 5); });
    drawSkirt(Icing, 68, 50, 8);
    drawSkirt(Silk, 62, 30, 4);
    // These three places are the joints between the waves of the upper skirt; they have to change
    // along with its width or number of waves.
    for (const double x : {-31., 0., 31.}) {
        canvas.Move(x * .3, -2).Curve(x * .5, 8, x * .9, 16, x, 28).Stroke(Silk.dark.Fade(.5), 3.5);
        DrawBall(canvas, Gilt, x, 32, 6);
    }
    // The bodice reaches down to -12 and covers the waist of both skirts at -16; the bow then
    // hides the seam.
    DrawBody(canvas, Silk, [&] {
        canvas.Move(-22, -58).Curve(-12, -46, -6, -52, 0, -46).Curve(6, -52, 12, -46, 22, -58);
        canvas.Line(16, -12).Line(-16, -12).Close();
    });
    DrawBow(canvas, 0, -13, 27, Gilt);
}

// A key may hold two emoji: the buttons have an entry apart from the plain thread.
constexpr OwnEmoji Items[] = {
    {"🧵", DrawThread}, {"🧵🔘", DrawButtons}, {"🧶", DrawYarn},  {"🧦", DrawSocks}, {"🧤", DrawGloves},
    {"🧣", DrawScarf},  {"👒", DrawSunHat},    {"👕", DrawShirt}, {"🧥", DrawCoat},  {"👗", DrawDress},
};

} // namespace

std::span<const OwnEmoji> SewingItems()
{
    return Items;
}

} // namespace fernhill::art
