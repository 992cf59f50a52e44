// What people hold in stories and portraits.

#include "art/Emoji.h"
#include "art/items/Bodies.h"
#include "art/people/Folk.h"

#include <algorithm>

namespace fernhill::art {
namespace {

// ---- Drawn for the hand, as large as items, with the grip below 0, 40

void DrawOpenBook(Canvas& canvas)
{
    constexpr Tone Page{White, Rgb(0xFBF0D8), Rgb(0xB08A5C)};
    // The cover goes first and reaches 62 to each side while the pages reach 56, so a rim of it
    // shows.
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-62, -42, 124, 88}, 9); });
    // Multiplying each x by `side` mirrors one page into two that meet at the spine, x = 0.
    for (const int side : {-1, 1}) {
        DrawBody(canvas, Page, [&] {
            canvas.Move(0, -38).Curve(side * 16, -52, side * 40, -50, side * 56, -44).Line(side * 56, 36);
            canvas.Curve(side * 40, 30, side * 16, 30, 0, 42).Close();
        });
        for (const double y : {-28., -14., 0., 14.})
            canvas.Move(side * 11, y - 1).Curve(side * 22, y - 7, side * 34, y - 7, side * 46, y - 4);
        // The four Moves and Curves gather in one path, so a single stroke draws all the lines of
        // a page.
        canvas.Stroke(Page.dark.Fade(.7), 4);
    }
}

void DrawMagnifyingGlass(Canvas& canvas)
{
    DrawCord(canvas, Timber, [&] { canvas.Move(0, 26).Line(0, 58); }, 15);
    DrawCord(canvas, Gilt, [&] { canvas.Move(0, 14).Line(0, 24); }, 10);
    canvas.Oval(0, -24, 35, 35).Fill(Glow(-10, -36, 52, {White, Glass.main, Rgb(0x9FD0E4)}));
    canvas.Arc(0, -24, 24, Pi * 1.05, Pi * 1.4).Stroke(White, 7);
    DrawCord(canvas, Gilt, [&] { canvas.Oval(0, -24, 36, 36); }, 9);
}

// Held by its ring, so that its bit shows.
void DrawKey(Canvas& canvas)
{
    // Needs at least one point, as it starts from the first without a check.
    const auto cord = [&](std::initializer_list<Point> points, double thickness) {
        DrawCord(
            canvas, Gilt,
            [&] {
                canvas.Move(points.begin()->x, points.begin()->y);
                for (const Point& point : points)
                    canvas.Line(point.x, point.y);
            },
            thickness);
    };
    // The teeth come before the shaft and the shaft before the ring, so that each covers the joint
    // of what it is fixed to.
    cord({{4, -50}, {30, -50}}, 13);
    cord({{4, -28}, {24, -28}}, 13);
    cord({{0, 22}, {0, -58}}, 14);
    cord({{-11, 2}, {11, 2}}, 9);
    DrawCord(canvas, Gilt, [&] { canvas.Oval(0, 40, 29, 25); }, 13);
}

void DrawPalette(Canvas& canvas)
{
    DrawCord(canvas, Timber, [&] { canvas.Move(14, 30).Line(46, -44); }, 7);
    DrawBody(canvas, BlueFruit, [&] { canvas.Oval(50, -52, 8, 13, .4); });
    DrawBody(canvas, Timber, [&] {
        canvas.Move(-56, -4).Curve(-56, -44, -12, -52, 16, -44).Curve(40, -38, 50, -16, 40, 2);
        canvas.Curve(32, 16, 18, 8, 14, 22).Curve(10, 44, -56, 42, -56, -4).Close();
    });
    // The first entry spells out the tuple, which gives the braced ones after it their type.
    for (const auto& [x, y, colour] : {std::tuple(-36., -10., Berry.light),
                                       {-20., -28., Honey.main},
                                       {6., -30., Fern.light},
                                       {26., -14., Teal.light},
                                       {-34., 12., White}})
        canvas.Oval(x, y, 9.5, 8).Fill(colour);
    canvas.Oval(-8, 18, 8, 7).Fill(Timber.dark);
}

// With the ticket that it has just made a hole in.
void DrawTicketPunch(Canvas& canvas)
{
    constexpr Tone Card{Rgb(0xFFF6D8), Rgb(0xF6D98A), Rgb(0xB58A3C)};
    {
        // The block limits the shifted and turned frame to the ticket; the punch is then drawn
        // over the ticket's near edge in the frame of the hand.
        const Inside ticket(canvas, 22, -46, 1, .2);
        DrawBody(canvas, Card, [&] { canvas.Rect({-36, -20, 72, 40}, 6); });
        canvas.Oval(-20, 0, 6, 6).Fill(Rgb(0x7A5A2C));
        canvas.Move(-6, -7).Line(24, -7).Move(-6, 6).Line(16, 6).Stroke(Rgb(0xB58A3C), 5);
    }
    // The two handles cross, and their upper ends vanish under the head drawn next.
    DrawCord(canvas, Steel, [&] { canvas.Move(-20, 44).Curve(-34, 10, -26, -14, -4, -34); }, 13);
    DrawCord(canvas, Steel, [&] { canvas.Move(16, 46).Curve(26, 10, 4, -4, -26, -34); }, 13);
    DrawBody(canvas, Steel, [&] { canvas.Rect({-42, -58, 46, 26}, 9); });
    canvas.Oval(-14, -16, 6, 6).Fill(Honey.main);
}

// Pulled out to its full length.
void DrawSpyglass(Canvas& canvas)
{
    // Drawn upright and tipped as a whole by .62 radians, about 36 degrees. Going from the narrow
    // end to the wide one, each section overlaps the one before it, so no gap opens.
    const Inside tube(canvas, 0, 0, 1, -.62);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-15, 6, 30, 46}, 7); });
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-18, -26, 36, 36}, 7); });
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-22, -62, 44, 42}, 8); });
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-27, -76, 54, 18}, 8); });
    canvas.Oval(0, -74, 19, 6).Fill(Glass.main);
}

// A railway lamp, as one swings it on a platform.
void DrawRailwayLamp(Canvas& canvas)
{
    // The glow fades to nothing at 66, the radius of the oval itself, so it shows no edge.
    canvas.Oval(0, -14, 66, 66).Fill(Glow(0, -14, 66, {Honey.light.Fade(.75), Honey.light.Fade(0)}));
    DrawCord(canvas, Steel, [&] { canvas.Arc(0, -44, 25, Pi, 0); }, 7);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-20, -44}, {-12, -62}, {12, -62}, {20, -44}}).Close(); });
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-32, -46, 64, 84}, 11); });
    canvas.Oval(0, -8, 24, 24).Fill(Honey.dark);
    canvas.Oval(0, -8, 20, 20).Fill(Glow(-4, -12, 24, {White, Rgb(0xFFF0A8), Honey.main}));
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-36, 34, 72, 13}, 6); });
}

// ---- How each lies in the hand

struct Grip {
    // A view only: entries in the table look at literals, while the fallback in DrawHeld looks at
    // the caller's string and must not outlive the call.
    std::string_view thing;
    Point at; // its middle, from the fist's
    double size, turn = 0;
    void (*draw)(Canvas&) = nullptr; // else an emoji
};
// `size` is measured against the 136 at which things are drawn. The key's 116 gives a scale of
// .85, so its grip at 40 comes to 34 below its middle, and the -34 in `at` puts it on the fist,
// before the turn.
constexpr Grip Grips[] = {
    {"key", {2, -34}, 116, .22, DrawKey},
    {"book", {4, -48}, 108, .1, DrawOpenBook},
    {"magnifying glass", {4, -48}, 118, .2, DrawMagnifyingGlass},
    {"palette", {2, -40}, 112, -.1, DrawPalette},
    {"ticket punch", {4, -40}, 112, .1, DrawTicketPunch},
    {"spyglass", {6, -34}, 116, 0, DrawSpyglass},
    {"railway lamp", {2, -54}, 118, .06, DrawRailwayLamp},
    {"🥐", {-6, -50}, 104, -1.15},
    {"🔨", {-2, -46}, 116, .62},
    {"🌱", {0, -50}, 96, .05},
    {"🧵", {0, -44}, 88},
    {"🐟", {-4, -44}, 106, -.15},
    {"🎺", {-2, -36}, 108},
    {"📸", {0, -46}, 100},
    {"🥕", {0, -46}, 100, -.3},
};

} // namespace

void DrawHeld(Canvas& canvas, const std::string& thing)
{
    const auto* const found = std::ranges::find(Grips, thing, &Grip::thing);
    // Anything not listed is drawn as an emoji, upright and at a middling size, so a new thing
    // needs an entry only if that looks wrong.
    const Grip grip = found == std::end(Grips) ? Grip{thing, {0, -44}, 96} : *found;
    const Inside here(canvas, grip.at.x, grip.at.y, grip.size / 136, grip.turn);
    // An emoji is drawn 136 large inside the scaled frame, so it ends up at `size`: 104 for the
    // croissant.
    if (grip.draw)
        grip.draw(canvas);
    else
        DrawEmoji(canvas, thing, 0, 0, 136, .12);
}

} // namespace fernhill::art
