/*
 * Paints ten school pictures, from a paper clip to a diploma cap, and hands them out as a table
 * that pairs an emoji with its drawing function. A drawing function lays its shapes from back to
 * front, so the order of the calls decides what covers what. Outlines go to helpers such as
 * DrawBody and DrawCord as lambdas, together with a Tone for the colours. Coordinates lie around
 * (0, 0) with y growing downwards, and an Inside object shifts, scales, turns or clips what is
 * drawn until it leaves its scope.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

// A Tone goes from pale through middle to deep. The unnamed namespace keeps these names local,
// which lets Surprises.cpp have a Violet of its own with other values.
constexpr Tone Varnish{Rgb(0xFFE87E), Rgb(0xFBB81E), Rgb(0xAC6210)},
    Acrylic{Rgb(0xB8F6EC), Rgb(0x3EC4BE), Rgb(0x12686E)}, Violet{Rgb(0xDCBFFA), Rgb(0x9560D6), Rgb(0x4E2C8C)},
    Sea{Rgb(0xA6E4FF), Rgb(0x2F9BE6), Rgb(0x17508E)}, Velvet{Rgb(0x7F86DC), Rgb(0x444AA6), Rgb(0x23265E)};

void DrawClip(Canvas& canvas)
{
    const Inside here(canvas, 3, 0, 1.02, .6);
    // One open path with three bends, starting at the inner end. Closing it would join the two
    // free ends of the wire.
    const auto wire = [&] {
        canvas.Move(-12, -16).Line(-12, 20).Curve(-12, 36, 13, 36, 13, 20);
        canvas.Line(13, -34).Curve(13, -62, -34, -62, -34, -34);
        canvas.Line(-34, 28).Curve(-34, 70, 35, 70, 35, 28).Line(35, -26);
    };
    DrawCord(canvas, Lacquer, wire, 11);
}

void DrawPencil(Canvas& canvas)
{
    const Inside here(canvas, -4, 4, 1.04, .75);
    DrawBody(canvas, Icing, [&] { canvas.Rect({-18, -76, 36, 34}, 12); });
    DrawBody(canvas, Crumb,
             [&] { canvas.Move(-18, 34).Line(18, 34).Line(4, 72).Curve(2, 77, -2, 77, -4, 72).Close(); });
    canvas.Lines({{-8, 60}, {8, 60}, {4, 71}, {0, 75}, {-4, 71}}).Close().Fill(Iron.dark);
    // The lower edge is three scallops, each 12 wide, meeting at x = 6 and x = -6, where the two
    // facet lines also end. They dip to 43.5, over the wooden cone that starts at 34, so no gap
    // shows between paint and wood.
    const auto shaft = [&] {
        canvas.Move(-18, -48).Line(18, -48).Line(18, 36).Curve(14, 46, 8, 46, 6, 36).Curve(2, 46, -4, 46, -6, 36);
        canvas.Curve(-8, 46, -14, 46, -18, 36).Close();
    };
    DrawBody(canvas, Varnish, shaft);
    for (const double x : {-6., 6.})
        canvas.Move(x, -44).Line(x, 36).Stroke(Varnish.dark.Fade(.4), 3);
    DrawBody(canvas, Steel, [&] { canvas.Rect({-20, -56, 40, 16}, 4); }, 5);
}

void DrawPaintBox(Canvas& canvas)
{
    const Inside here(canvas, -1, 1, .98, -.08);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-62, -56, 124, 50}, 12); }); // its lid
    DrawBody(canvas, Cream, [&] { canvas.Rect({-52, -47, 104, 38}, 6); }, 5);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-67, -12, 134, 72}, 14); });
    DrawBody(canvas, Cream, [&] { canvas.Rect({-57, -4, 114, 52}, 7); }, 5);
    constexpr Tone Paints[] = {RedFruit, Varnish, Foliage, Violet, Sea, Icing};
    // Three columns and two rows: paint 4 has remainder 1 and quotient 1, so it lands at (0, 35).
    // The division must stay in whole numbers to give a row, and the bound must match the length
    // of Paints.
    for (int paint = 0; paint < 6; ++paint)
        DrawBody(canvas, Paints[paint], [&] { canvas.Oval(-37 + paint % 3 * 37., 10 + paint / 3 * 25., 15, 10); }, 4);
    DrawCord(canvas, Timber, [&] { canvas.Move(-10, -28).Line(52, -56); }, 9);
    DrawBody(canvas, Sea, [&] { canvas.Oval(-23, -23, 16, 8, -.4); }, 4);
}

void DrawSetSquare(Canvas& canvas)
{
    const auto triangle = [&] {
        canvas.Move(-58, -52).Curve(-58, -66, -50, -66, -42, -56).Line(62, 46).Curve(70, 54, 66, 58, 56, 58);
        canvas.Line(-50, 58).Curve(-56, 58, -58, 56, -58, 50).Close();
        // The hole runs the other way round from the outer edge, so it stays open under a non-zero
        // fill rule too.
        canvas.Lines({{-26, -2}, {-26, 26}, {3, 26}}).Close();
    };
    DrawBody(canvas, Acrylic, triangle, 10);
    // Both rulers start near the right angle and step by 13, with long ticks on even marks. Mark 3
    // is 9 long and stands at x = 1 on the lower edge and at y = -1 on the left one.
    for (int mark = 0; mark < 7; ++mark) {
        const double length = mark % 2 ? 9 : 14;
        canvas.Move(-38 + mark * 13, 57).Line(-38 + mark * 13, 57 - length).Stroke(Acrylic.dark, 4);
        canvas.Move(-57, 38 - mark * 13).Line(length - 57, 38 - mark * 13).Stroke(Acrylic.dark, 4);
    }
    canvas.Move(-26, -28).Line(28, 26).Stroke(White.Fade(.75), 6);
}

void DrawNotebook(Canvas& canvas)
{
    const Inside here(canvas, 0, -1, .97, .12);
    DrawBody(canvas, Violet, [&] { canvas.Rect({-42, -52, 98, 114}, 9); });
    DrawBody(canvas, Crumb, [&] { canvas.Rect({-42, -56, 92, 112}, 6); });
    // The front cover ends at x = 46, the pages at 50 and the back cover at 56, so a strip of each
    // shows at the right and below.
    DrawBody(canvas, Violet, [&] { canvas.Rect({-46, -62, 92, 112}, 9); }, 14);
    DrawBody(canvas, Cream, [&] { canvas.Rect({-18, -40, 48, 34}, 6); }, 4);
    canvas.Star(6, -22, 13).Fill(Varnish.main);
    for (const double y : {-48., -28., -8., 12., 32.})
        DrawCord(canvas, Steel, [&] { canvas.Move(-34, y).Line(-54, y + 3); }, 6);
}

void DrawBooks(Canvas& canvas)
{
    // A book is drawn around its own middle, and its pages and line are measured from the width:
    // at 128 the cover spans -64 to 64 and the pages -46 to 62. The calls go from the bottom book
    // up, 31 apart for a height of 28.
    const auto drawBook = [&](const Tone& cover, double x, double y, double width, double turn) {
        const Inside here(canvas, x, y, 1, turn);
        DrawBody(canvas, cover, [&] { canvas.Rect({-width / 2, -14, width, 28}, 9); }, 7);
        DrawBody(canvas, Crumb, [&] { canvas.Rect({18 - width / 2, -7, width - 20, 14}, 4); }, 4);
        canvas.Move(24 - width / 2, 1).Line(width / 2 - 6, 1).Stroke(Crumb.dark.Fade(.6), 2.5);
    };
    drawBook(Sea, 0, 46, 128, 0);
    drawBook(Varnish, 4, 15, 108, -.03);
    drawBook(Enamel, -4, -16, 114, .03);
    DrawBody(canvas, RedFruit, [&] { // an apple for the teacher
        canvas.Move(4, -54).Curve(20, -62, 32, -50, 26, -38).Curve(22, -26, 14, -28, 4, -30);
        canvas.Curve(-6, -28, -14, -26, -18, -38).Curve(-24, -50, -12, -62, 4, -54);
    });
    DrawLeaf(canvas, 5, -54, 18, .9);
}

void DrawGlobe(Canvas& canvas)
{
    DrawBody(canvas, Timber, [&] {
        canvas.Move(-12, 44).Line(12, 44).Curve(16, 54, 44, 52, 44, 65).Line(-44, 65).Curve(-44, 52, -16, 54, -12, 44);
    });
    DrawCord(canvas, Gilt, [&] { canvas.Arc(-3, -10, 56, -1.1, 2.1); }, 9);
    const Inside here(canvas, -3, -10, 1, .3);
    const auto ball = [&] { canvas.Oval(0, 0, 49, 49); };
    DrawBody(canvas, Sea, ball, 16);
    // Eurasia reaches (54, -16), about 56 from the middle of a ball of radius 49, so the land has
    // to be clipped. The stand and the arc come before the tilt and stay upright.
    const Inside clipped(canvas, ball);
    const auto africa = [&] {
        canvas.Move(-26, -6).Curve(-28, -22, 0, -24, 14, -17).Curve(18, -5, 32, -2, 25, 7).Curve(14, 14, 16, 39, 2, 37);
        canvas.Curve(-9, 30, -2, 14, -11, 9).Curve(-20, 9, -25, 2, -26, -6);
    };
    const auto eurasia = [&] {
        canvas.Move(-18, -32).Curve(-22, -54, 46, -54, 54, -16).Curve(42, -2, 34, -18, 23, -23);
        canvas.Curve(9, -32, -5, -23, -18, -32);
    };
    DrawBody(canvas, Foliage, africa, 5);
    DrawBody(canvas, Foliage, eurasia, 5);
    DrawShine(canvas, -30, -20, 20, -1);
}

void DrawMicroscope(Canvas& canvas)
{
    const auto foot = [&] {
        canvas.Move(-52, 64).Curve(-52, 46, -30, 44, 0, 44).Curve(34, 44, 56, 48, 56, 64).Close();
    };
    DrawBody(canvas, Iron, foot);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(12, 46).Curve(64, 34, 60, -26, 14, -30); }, 19);
    DrawBall(canvas, Gilt, 48, 8, 10);
    DrawBody(canvas, Iron, [&] { canvas.Rect({-50, 23, 60, 13}, 6); }, 4);
    // From here on everything leans with the tube; foot, arm and stage had to be drawn before. The
    // barrel then covers the top of the steel part, and the eyepiece laps over the barrel.
    const Inside tube(canvas, -6, -18, 1, -.35);
    DrawBody(canvas, Steel, [&] { canvas.Rect({-8, 18, 16, 22}, 4); }, 5);
    DrawBody(canvas, China, [&] { canvas.Rect({-17, -30, 34, 52}, 7); });
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-21, 6, 42, 14}, 6); }, 4);
    DrawBody(canvas, Iron, [&] { canvas.Rect({-14, -48, 28, 21}, 6); }, 5);
}

void DrawTelescope(Canvas& canvas)
{
    for (const double foot : {0., -38., 38.})
        DrawCord(canvas, Timber, [&] { canvas.Move(foot * .15, 10).Line(foot, 60); }, 10);
    const Inside tube(canvas, 0, -8, 1, .42);
    DrawBody(canvas, Iron, [&] { canvas.Rect({52, -9, 16, 18}, 5); }, 5);
    // Neighbouring parts overlap by a few units, here 52 to 56, so that no gap opens at a joint.
    DrawBody(canvas, Gilt, [&] { canvas.Rect({22, -14, 34, 28}, 5); });
    DrawBody(canvas, Velvet, [&] { canvas.Lines({{-50, -24}, {24, -18}, {24, 18}, {-50, 24}}).Close(); });
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-64, -28, 18, 56}, 7); });
    DrawBody(canvas, Glass, [&] { canvas.Oval(-62, 0, 8, 24); }, 5);
    DrawBody(canvas, Gilt, [&] { canvas.Rect({12, -20, 12, 40}, 5); }, 5);
}

void DrawDiplomaCap(Canvas& canvas)
{
    DrawBody(canvas, Velvet,
             [&] { canvas.Move(-38, -20).Line(38, -20).Line(38, 12).Curve(24, 28, -24, 28, -38, 12).Close(); });
    // The board comes after the crown and hides its flat top edge at y = -20; cord, tassel and
    // button then lie on the board.
    DrawBody(canvas, Velvet, [&] { canvas.Lines({{-68, -28}, {0, -60}, {68, -28}, {0, 4}}).Close(); });
    DrawCord(canvas, Gilt, [&] { canvas.Move(0, -30).Line(50, -22).Line(52, 4); }, 5);
    DrawBody(canvas, Gilt, [&] { canvas.Lines({{46, 2}, {58, 2}, {64, 34}, {40, 34}}).Close(); });
    DrawBall(canvas, Gilt, 0, -30, 7);
    const Inside scroll(canvas, -6, 42, 1, -.1);
    DrawBody(canvas, Crumb, [&] { canvas.Rect({-56, -16, 112, 32}, 14); });
    DrawBody(canvas, Crumb, [&] { canvas.Oval(50, 0, 9, 16); }, 4);
    DrawBow(canvas, 0, -2, 26, Lacquer);
}

constexpr OwnEmoji Items[] = {
    {"📎", DrawClip},  {"✏️", DrawPencil}, {"🎨", DrawPaintBox},   {"📐", DrawSetSquare}, {"📒", DrawNotebook},
    {"📚", DrawBooks}, {"🌍", DrawGlobe}, {"🔬", DrawMicroscope}, {"🔭", DrawTelescope}, {"🎓", DrawDiplomaCap},
};

} // namespace

std::span<const OwnEmoji> SchoolItems()
{
    // The span only refers to Items, which has static storage, so it stays valid after the call.
    return Items;
}

} // namespace fernhill::art
