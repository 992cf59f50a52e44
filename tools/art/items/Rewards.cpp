// What is collected by a tap: energy, diamonds, stars, medals and rosettes. The counters and buttons of the whole game
// show them too, down to 24 pixels: few parts, strong outlines.

#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <array>
#include <cmath>

namespace fernhill::art {
namespace {

constexpr Tone Lightning{Rgb(0xFFF584), Rgb(0xFFC917), Rgb(0xC2620A)},
    Starlight{Rgb(0xFFF382), Rgb(0xFFCB24), Rgb(0xBF6C0E)}, Bronze{Rgb(0xFFCF9C), Rgb(0xE88B48), Rgb(0x8A3E18)},
    Silver{White, Rgb(0xC6D3DF), Rgb(0x5D7388)}, Azure{Rgb(0x8CCBF8), Rgb(0x3888DA), Rgb(0x1C478E)},
    Grape{Rgb(0xD2AEF0), Rgb(0x9560CC), Rgb(0x4F2C84)}, Rosy{Rgb(0xFFB3C8), Rgb(0xFB4F83), Rgb(0xA31B4E)},
    Orange{Rgb(0xFFC37A), Rgb(0xF7822C), Rgb(0xA33C10)};

void DrawBolt(Canvas& canvas)
{
    constexpr std::array<Point, 7> Corners{
        {{-8, -64}, {40, -64}, {18, -20}, {50, -20}, {-24, 64}, {-8, 10}, {-46, 10}}};
    DrawBody(canvas, Lightning, [&] { SoftPath(canvas, Corners, 8); }, 7);
    canvas.Move(0, -53).Line(-29, -1).Stroke(White.Fade(.85), 7);
}

void DrawDiamond(Canvas& canvas)
{
    constexpr Colour Edge = Rgb(0x17569C);
    constexpr Point Left{-66, -12}, Right{66, -12}, TopLeft{-36, -50}, Top{0, -50}, TopRight{36, -50},
        InnerLeft{-27, -12}, InnerRight{27, -12}, Tip{0, 60};
    // Neighbouring facets share named corners, so moving one point moves the facets that meet
    // there without opening a gap. Top lies on the straight edge between TopLeft and TopRight and
    // so is missing from the outline.
    constexpr struct {
        Point a, b, c;
        Colour colour;
    } Facets[] = {
        {Left, TopLeft, InnerLeft, Rgb(0xB4ECFF)},    {TopLeft, Top, InnerLeft, White},
        {Top, InnerLeft, InnerRight, Rgb(0xC9F3FF)},  {Top, TopRight, InnerRight, Rgb(0x8EDDFB)},
        {TopRight, Right, InnerRight, Rgb(0x49B4EE)}, {Left, InnerLeft, Tip, Rgb(0x74D4FA)},
        {InnerLeft, InnerRight, Tip, Rgb(0x38AEF0)},  {InnerRight, Right, Tip, Rgb(0x1B7BD0)},
    };
    const auto outline = [&] { SoftPath(canvas, std::array{TopLeft, TopRight, Right, Tip, Left}, 6); };
    outline();
    // Stroked before the clip is set: the facets then cover the inner half of the line, and Rim
    // units of it remain outside.
    canvas.Stroke(Edge, 2 * Rim);
    const Inside clipped(canvas, outline);
    for (const auto& [a, b, c, colour] : Facets) {
        canvas.Lines({{a.x, a.y}, {b.x, b.y}, {c.x, c.y}}).Close();
        canvas.StrokeAndFill(colour, 1, colour); // closes the seams
    }
}

void DrawStar(Canvas& canvas)
{
    DrawBody(canvas, Starlight, [&] { StarPath(canvas, 0, 6, 70); });
    canvas.Move(-7, -39).Line(-17, -17).Line(-39, -13).Stroke(White.Fade(.85), 7);
}

// The ball games' star: blue, so that it is never taken for a golden one.
void DrawGoalStar(Canvas& canvas)
{
    DrawBody(canvas, Azure, [&] { StarPath(canvas, 0, 6, 70); }, 5);
    StarPath(canvas, 0, 6, 57);
    canvas.StrokeAndFill(White, 9, Down(-50, 60, {Rgb(0x9FE6FF), Rgb(0x2FA4EA)}));
}

// A shield, since round things with pleats are the season pass's.
void DrawBadge(Canvas& canvas)
{
    // The scale touches only the path: `scaled` ends before DrawBody paints, and a cairo path
    // keeps its points when the transform is restored. So the inner shield's top moves from y -62
    // to -48.4 while its outline is not thinned.
    const auto shield = [&](double size) {
        const Inside scaled(canvas, 0, 0, size);
        canvas.Move(0, -62).Curve(16, -52, 36, -50, 54, -52).Curve(60, -4, 46, 42, 0, 64);
        canvas.Curve(-46, 42, -60, -4, -54, -52).Curve(-36, -50, -16, -52, 0, -62).Close();
    };
    DrawBody(canvas, Gilt, [&] { shield(1); });
    DrawBody(canvas, Enamel, [&] { shield(.78); });
    DrawBody(canvas, Cream, [&] { StarPath(canvas, 0, -4, 32); }, 5);
}

// A disc on two crossed ends of ribbon; `drawMark` stands in its middle.
void DrawMedal(Canvas& canvas, const Tone& metal, const Tone& ribbon, const Outline& drawMark)
{
    // A strip starts left of the axis at its foot and leans right, so it crosses its mirror image
    // in the middle. The disc, whose top is at 20 - 44 = -24, hides the feet.
    BothSides(canvas, [&] {
        DrawBody(canvas, ribbon, [&] { canvas.Lines({{-8, -8}, {14, -64}, {46, -64}, {24, 0}}).Close(); }, 5);
        canvas.Lines({{5, -16}, {23, -62}, {35, -62}, {17, -12}}).Close().Fill(White.Fade(.8));
    });
    DrawBody(canvas, metal, [&] { canvas.Oval(0, 20, 44, 44); });
    // Puts the origin on the disc's centre for the rest of the function, so `drawMark` can draw
    // around (0, 0).
    const Inside middle(canvas, 0, 20);
    // The light oval lies 1.5 units lower than the dark one, which leaves a thin light crescent at
    // the bottom and makes the middle look sunken.
    canvas.Oval(0, 1.5, 32, 32).Fill(Mix(metal.main, White, .45));
    canvas.Oval(0, 0, 32, 32).Fill(Mix(metal.main, metal.dark, .3));
    drawMark();
}

void DrawPrize(Canvas& canvas, const Tone& metal, const char* place)
{
    DrawMedal(canvas, metal, Azure, [&] {
        TextPath(canvas, place, 0, 0, 54, Align::Middle);
        // Keeping the path lets the second stroke reuse it. The dark line reaches 6 units beyond
        // the figure and the white one 2, so 4 units of dark remain; the wide one has to be first.
        canvas.StrokeAndKeep(metal.dark, 12);
        canvas.StrokeAndFill(White, 4, White);
    });
}

void DrawStarMedal(Canvas& canvas, const Tone& metal, const Tone& ribbon)
{
    DrawMedal(canvas, metal, ribbon, [&] { DrawBody(canvas, metal, [&] { StarPath(canvas, 0, 2, 24); }, 4); });
}

void DrawBingoBall(Canvas& canvas)
{
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, 0, 62, 62); });
    canvas.Oval(0, 0, 38, 38).Fill(White);
    TextPath(canvas, "B", 0, 0, 58, Align::Middle);
    canvas.Fill(Lacquer.dark);
}

void DrawBigBow(Canvas& canvas)
{
    const Inside here(canvas, 0, -10);
    // The loops start at x 4, so the mirrored pair leaves 8 units open in the middle, which the
    // knot, 30 wide, closes last.
    BothSides(canvas, [&] {
        DrawBody(canvas, Rosy, [&] { canvas.Lines({{0, 6}, {22, 64}, {35, 52}, {52, 56}, {20, 2}}).Close(); });
        DrawBody(canvas, Rosy, [&] {
            canvas.Move(4, 0)
                .Curve(18, -36, 52, -56, 62, -40)
                .Curve(72, -22, 70, 18, 60, 26)
                .Curve(48, 34, 18, 18, 4, 6);
        });
        canvas.Move(17, -6).Curve(26, -12, 36, -16, 44, -16).Stroke(Rosy.dark.Fade(.6), 5);
        canvas.Move(17, 5).Curve(26, 7, 36, 11, 42, 14).Stroke(Rosy.dark.Fade(.6), 5);
    });
    DrawBody(canvas, Rosy, [&] { canvas.Rect({-15, -17, 30, 36}, 12); });
}

void DrawShowRibbon(Canvas& canvas)
{
    // Without a shift or turn, this only keeps the line cap below from lasting beyond the
    // function.
    const Inside here(canvas);
    // With flat ends the four strokes of different widths stop at the same line; round caps would
    // let the wider ones stick out further.
    cairo_set_line_cap(canvas.Cairo(), CAIRO_LINE_CAP_BUTT);
    for (const double side : {-1., 1.}) {
        const auto band = [&] {
            canvas.Move(side * 38, 62).Curve(side * 14, 14, side * -30, -6, side * -24, -38);
            canvas.Curve(side * -21, -54, side * -10, -56, side * 1, -56);
        };
        // Each stroke lies on the wider one before it: 32 and 26 leave 3 units of dark on either
        // side, then come 4 of main, 4.5 of light and 9 of cream in the middle.
        for (const auto& [colour, width] :
             {std::pair(Enamel.dark, 32.), {Enamel.main, 26.}, {Enamel.light, 18.}, {Cream.light, 9.}}) {
            band();
            canvas.Stroke(colour, width);
        }
    }
}

void DrawBookmark(Canvas& canvas)
{
    const Inside here(canvas, 0, 0, 1, .4);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-31, -60}, {31, -60}, {31, 62}, {0, 38}, {-31, 62}}).Close(); });
    // The notch puts the lower edge at y 38 + 24 * 22 / 31 = 55 here, so lines that end at 47 stay
    // inside.
    for (const double x : {-22., 22.})
        canvas.Move(x, -57).Line(x, 47).Stroke(Gilt.light, 5);
    DrawBody(canvas, Gilt, [&] { StarPath(canvas, 0, -18, 20); }, 4);
}

// Pleats around a disc, on two ends of ribbon; `drawMark` stands in its middle.
void DrawPleats(Canvas& canvas, const Tone& pleats, const Tone& ribbon, const Outline& drawMark)
{
    BothSides(canvas, [&] {
        DrawBody(canvas, ribbon, [&] { canvas.Lines({{2, 10}, {12, 66}, {24, 54}, {41, 60}, {26, 4}}).Close(); });
    });
    // Lifts pleats, disc and mark together, so they share one centre and `drawMark` can use (0,
    // 0); the ribbon ends above are placed without it.
    const Inside head(canvas, 0, -14);
    DrawPetals(canvas, 12, 52, 28, 1, pleats);
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, 0, 29, 29); }, 6);
    drawMark();
}

void DrawRosette(Canvas& canvas)
{
    DrawPleats(canvas, Orange, Orange, [&] { DrawBody(canvas, Orange, [&] { StarPath(canvas, 0, 2, 19); }, 4); });
}

// Of the village show. It turns into rosettes, and so it is one; medals are for experience.
void DrawShowPrize(Canvas& canvas, const Tone& metal, const char* place)
{
    DrawPleats(canvas, metal, Azure, [&] {
        TextPath(canvas, place, 0, 0, 54, Align::Middle);
        // The stroke in the fill's own colour makes the figure bolder by 1.5 units all round.
        canvas.StrokeAndFill(metal.dark, 3, metal.dark);
    });
}

// Some keys join two emoji and so begin with one that is a key by itself: only the whole text
// tells them apart.
constexpr OwnEmoji Items[] = {
    {"⚡", DrawBolt},
    {"💎", DrawDiamond},
    {"⭐", DrawStar},
    {"★", DrawGoalStar},
    {"🏅", DrawBadge},
    {"🏅🥉", [](Canvas& canvas) { DrawStarMedal(canvas, Bronze, Enamel); }},
    {"🏅🥈", [](Canvas& canvas) { DrawStarMedal(canvas, Silver, Lacquer); }},
    {"🏅🥇", [](Canvas& canvas) { DrawStarMedal(canvas, Gilt, Grape); }},
    {"🎱", DrawBingoBall},
    {"🎀", DrawBigBow},
    {"🎗️", DrawShowRibbon},
    {"🥉", [](Canvas& canvas) { DrawPrize(canvas, Bronze, "3"); }},
    {"🥈", [](Canvas& canvas) { DrawPrize(canvas, Silver, "2"); }},
    {"🥇", [](Canvas& canvas) { DrawPrize(canvas, Gilt, "1"); }},
    {"🏵️🥉", [](Canvas& canvas) { DrawShowPrize(canvas, Bronze, "3"); }},
    {"🏵️🥈", [](Canvas& canvas) { DrawShowPrize(canvas, Silver, "2"); }},
    {"🏵️🥇", [](Canvas& canvas) { DrawShowPrize(canvas, Gilt, "1"); }},
    {"🔖", DrawBookmark},
    {"🏵️", DrawRosette},
};

} // namespace

// The array has static storage, so the span stays valid after the return.
std::span<const OwnEmoji> RewardItems()
{
    return Items;
}

} // namespace fernhill::art
