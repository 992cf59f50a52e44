#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/Marks.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace fernhill::art {
namespace {

struct MarkLine {
    std::string_view mark;
    std::vector<Point> points; // in a square from -1 to 1
};

const std::vector<MarkLine>& MarkLines()
{
    static const std::vector<MarkLine> lines = {
        {"tick", {{-.8, .05}, {-.2, .65}, {.85, -.6}}},
        {"cross", {{-.7, -.7}, {.7, .7}}},
        {"cross", {{.7, -.7}, {-.7, .7}}},
        {"plus", {{-.8, 0}, {.8, 0}}},
        {"plus", {{0, -.8}, {0, .8}}},
        {"minus", {{-.8, 0}, {.8, 0}}},
        {"left", {{.35, -.8}, {-.45, 0}, {.35, .8}}},
        {"right", {{-.35, -.8}, {.45, 0}, {-.35, .8}}},
        {"up", {{-.8, .4}, {0, -.4}, {.8, .4}}},
        {"down", {{-.8, -.4}, {0, .4}, {.8, -.4}}},
        {"info", {{0, -.05}, {0, .8}}},
        {"info", {{0, -.75}, {0, -.74}}},
        {"play", {{-.35, -.6}, {-.35, .6}, {.6, 0}, {-.35, -.6}, {-.35, .6}}},
        {"play", {{-.1, -.2}, {-.1, .2}, {.2, 0}, {-.1, -.2}}},
    };
    return lines;
}

// ---- plain white shapes that the game tints

void DrawWhite(Canvas& canvas)
{
    canvas.Cover(White);
}

void DrawFade(Canvas& canvas)
{
    canvas.Cover(Down(0, 128, {White, White.Fade(0)}));
}

void DrawGlow(Canvas& canvas)
{
    canvas.Cover(Glow(128, 128, 128, {{0, White}, {.35, White.Fade(.55)}, {.7, White.Fade(.14)}, {1, White.Fade(0)}}));
}

void DrawDisc(Canvas& canvas)
{
    canvas.Oval(64, 64, 63, 63).Fill(White);
}

void DrawRing(Canvas& canvas)
{
    canvas.Oval(64, 64, 57, 57).Stroke(White, 12);
}

void DrawHoop(Canvas& canvas)
{
    canvas.Oval(128, 128, 123, 123).Stroke(White, 7);
}

void DrawBeams(Canvas& canvas)
{
    constexpr double Middle = 200;
    constexpr int Count = 16;
    const Paint light = Glow(Middle, Middle, Middle, {{0, White}, {.55, White.Fade(.6)}, {1, White.Fade(0)}});
    for (int i = 0; i < Count; ++i) {
        const double angle = i * 2 * Pi / Count;
        canvas.Move(Middle, Middle).Arc(Middle, Middle, Middle, angle, angle + Pi / Count).Close().Fill(light);
    }
}

void DrawStar(Canvas& canvas)
{
    canvas.Star(32, 34, 28).StrokeAndFill(White, 5, White);
}

void DrawSpark(Canvas& canvas)
{
    canvas.Star(32, 32, 31, 4, .22).Fill(White);
}

void DrawPaperScrap(Canvas& canvas)
{
    canvas.Rect({1, 1, 22, 12}, 4).Fill(White);
}

void DrawPuff(Canvas& canvas)
{
    for (const auto& [x, y, r] : {std::tuple(42., 74., 30.), {84., 72., 32.}, {62., 46., 34.}, {64., 78., 34.}})
        canvas.Oval(x, y, r, r).Fill(Glow(x, y, r, {{0, White.Fade(.75)}, {.7, White.Fade(.5)}, {1, White.Fade(0)}}));
}

// A thick cloud of dust, drawn with its shade: it hides what stands behind it.
void DrawCloud(Canvas& canvas)
{
    constexpr double Radius = 56;
    constexpr Colour Dust = Rgb(0xF7EBD2), Shadow = Rgb(0xC9A877);
    constexpr struct {
        double x, y, size, shade;
    } Puffs[] = {{0, 0, 1, 0}, {-.55, .16, .7, .05}, {.6, .1, .72, .05}, {.1, -.45, .72, 0}, {-.3, -.22, .6, 0}};
    Inside middle(canvas, 74, 70, Radius);
    for (const auto& [x, y, size, shade] : Puffs)
        canvas.Oval(x, y + .1, size, size * .86).Fill(Mix(Dust, Shadow, .3 + shade));
    for (const auto& [x, y, size, shade] : Puffs)
        canvas.Oval(x - .03, y - .04, size * .92, size * .82).Fill(Mix(Dust, White, .3 - shade));
}

void DrawFlyingPlank(Canvas& canvas)
{
    canvas.Rect({0, 1, 84, 17}, 3).Fill(Rgb(0x6E4A2C));
    canvas.Rect({0, 0, 84, 15}, 3).Fill(Down(0, 15, {Wood.light, Rgb(0xB9824C)}));
    for (const double x : {8., 76.})
        canvas.Oval(x, 7, 2.4, 2.4).Fill(Bark);
}

void DrawKnock(Canvas& canvas)
{
    canvas.Star(36, 38, 34, 5, .45).Fill(Honey.main);
    canvas.Star(36, 38, 20, 5, .45).Fill(Rgb(0xFFF6D6));
}

void DrawLeaf(Canvas& canvas)
{
    canvas.Move(6, 50).Curve(4, 18, 26, 4, 56, 6).Curve(58, 36, 40, 58, 6, 50).Fill(White);
    canvas.Move(8, 48).Curve(20, 36, 30, 26, 44, 18).Stroke(Rgb(0xD8D8D8), 3);
}

// ---- small interface parts of one size

void DrawTickBadge(Canvas& canvas)
{
    canvas.Shadow({0, 0, 56, 56}, 28, BadgeShade);
    canvas.Oval(28, 28, 31, 31).Fill(White);
    canvas.Oval(28, 28, 28, 28).Fill(Down(0, 56, {Rgb(0x5DB848), TickGreen}));
    DrawMark(canvas, "tick", 28, 28, 29, White, .5);
}

void DrawKnob(Canvas& canvas)
{
    canvas.Shadow({0, 0, 58, 58}, 29, {5, 12, .35});
    canvas.Oval(29, 29, 29, 29).Fill(Down(0, 58, {White, Biscuit}));
    canvas.Oval(29, 29, 10, 10).Fill(Fern.main);
}

// The level's medal and the ring around it, which the game fills clockwise. Twice the size of the resource row.
void DrawMedal(Canvas& canvas)
{
    canvas.Shadow({0, 0, 224, 224}, 112, {10, 28, .3});
    canvas.Oval(112, 112, 112, 112).Fill(White);
    canvas.Oval(112, 112, 94, 94).Stroke(Biscuit, 22);
    canvas.Oval(112, 112, 76, 76).Fill(Down(0, 224, {Fern.light, Fern.main}));
}

void DrawMedalRing(Canvas& canvas)
{
    canvas.Oval(112, 112, 94, 94).Stroke(Honey.main, 22);
}

// The medal of the level-up window: twice as large again, with its ring full.
void DrawFullMedal(Canvas& canvas)
{
    canvas.Scale(2, 2);
    DrawMedal(canvas);
    DrawMedalRing(canvas);
}

void DrawExperience(Canvas& canvas)
{
    canvas.Shadow({8, 8, 120, 120}, 60, {6, 12, .3});
    canvas.Oval(68, 68, 62, 62).Fill(Down(0, 136, {Honey.light, Honey.main}));
    canvas.Oval(68, 68, 50, 50).Fill(Down(0, 136, {Mix(Fern.light, White, .15), Fern.main}));
    canvas.Star(68, 71, 32).StrokeAndFill(White, 6, White);
}

// ---- celebrations

void DrawRays(Canvas& canvas)
{
    constexpr double Middle = 512;
    constexpr int Count = 16;
    const Paint light = Glow(Middle, Middle, Middle,
                             {{0, Rgb(0xFFC860).Fade(.75)}, {.4, Rgb(0xF59A48).Fade(.38)}, {1, Rgb(0xC24E58).Fade(0)}});
    for (int i = 0; i < Count; ++i) {
        const double angle = .1 + i * 2 * Pi / Count, half = Pi / Count * .475;
        canvas.Move(Middle, Middle).Arc(Middle, Middle, Middle, angle - half, angle + half).Close().Fill(light);
    }
    canvas.Cover(Glow(Middle, Middle, Middle * .62,
                      {{0, Rgb(0xFFDC86).Fade(.9)}, {.45, Rgb(0xEE9850).Fade(.4)}, {1, Rgb(0xC24E58).Fade(0)}}));
}

// Two branches of leaves around a medal of radius 224.
void DrawLaurel(Canvas& canvas)
{
    constexpr double Radius = 268;
    canvas.Translate(360, 300);
    const auto drawLeaf = [&](double turn, double width) {
        Inside leaf(canvas, 0, 0, 1, turn);
        canvas.Move(0, 0).Curve(-24 * width, -24, -16 * width, -62, 0, -84 * width);
        canvas.Curve(16 * width, -62, 24 * width, -24, 0, 0).Fill(Down(-84, 0, {Rgb(0xCDEB8E), Rgb(0x5FA83F)}));
    };
    BothSides(canvas, [&] {
        canvas.Arc(0, 0, Radius, -Pi * .28, Pi * .46).Stroke(Rgb(0x5FA83F), 9);
        for (int i = 0; i < 9; ++i) {
            const double angle = Pi * (.44 - i * .088);
            Inside stem(canvas, Radius * std::cos(angle), Radius * std::sin(angle), 1, angle);
            drawLeaf(.62, 1);
            drawLeaf(-.62, .9);
        }
    });
}

// The picture for the way to the merge board: a tiny wooden tray.
void DrawBoardIcon(Canvas& canvas)
{
    canvas.Rect({0, 6, 136, 130}, 28).Fill(Bark);
    canvas.Rect({0, 0, 136, 130}, 28).Fill(Down(0, 136, {Wood.light, Wood.main}));
    const char* items[] = {"🌱", "🌱", "🌷", "🥐"};
    for (int i = 0; i < 4; ++i) {
        const double x = 11 + i % 2 * 59, y = 9 + i / 2 * 57;
        canvas.Rect({x, y, 55, 54}, 13).Fill(Paper);
        DrawEmoji(canvas, items[i], x + 27.5, y + 27, 48, .2);
    }
}

const Drawing Drawings[] = {
    {"white", 8, 8, {}, DrawWhite},
    {"fade", 8, 128, {}, DrawFade},
    {"glow", 256, 256, {}, DrawGlow},
    {"disc", 128, 128, {}, DrawDisc},
    {"ring", 128, 128, {}, DrawRing},
    {"hoop", 256, 256, {}, DrawHoop},
    {"beams", 400, 400, {}, DrawBeams},
    {"star", 64, 64, {}, DrawStar},
    {"spark", 64, 64, {}, DrawSpark},
    {"scrap", 24, 14, {}, DrawPaperScrap},
    {"puff", 128, 118, {}, DrawPuff},
    {"cloud", 150, 126, {}, DrawCloud},
    {"flying plank", 84, 19, {}, DrawFlyingPlank},
    {"knock", 72, 72, {}, DrawKnock},
    {"leaf", 62, 60, {}, DrawLeaf},
    {"tick", 56, 56, {6, 4, 6, 8}, DrawTickBadge},
    {"knob", 58, 58, {7, 2, 7, 12}, DrawKnob},
    {"medal", 224, 224, {15, 5, 15, 25}, DrawMedal},
    {"medal ring", 224, 224, {15, 5, 15, 25}, DrawMedalRing},
    {"full medal", 448, 448, {30, 10, 30, 50}, DrawFullMedal},
    {"experience", 136, 136, {4, 2, 4, 6}, DrawExperience},
    {"rays", 1024, 1024, {}, DrawRays},
    {"laurel", 720, 650, {}, DrawLaurel},
    {"board icon", 136, 136, {}, DrawBoardIcon},
};

} // namespace

void DrawMark(Canvas& canvas, std::string_view mark, double x, double y, double size, Colour colour, double thickness)
{
    if (std::ranges::find(MarkLines(), mark, &MarkLine::mark) == MarkLines().end())
        throw std::runtime_error("no mark '" + std::string(mark) + "'");
    Inside here(canvas, x, y, size / 2);
    for (const MarkLine& line : MarkLines())
        if (line.mark == mark)
            for (const Point& point : line.points)
                &point == &line.points.front() ? canvas.Move(point.x, point.y) : canvas.Line(point.x, point.y);
    canvas.Stroke(colour, thickness);
}

void DrawTiedBow(Canvas& canvas, double x, double y, double scale, Colour ribbon, Colour shade)
{
    Inside here(canvas, x, y, scale);
    BothSides(canvas, [&] {
        canvas.Lines({{0, 0}, {20, 28}, {10, 30}, {4, 22}}).Close().Fill(shade);
        canvas.Move(0, 0).Curve(10, -22, 36, -20, 32, 0).Curve(36, 16, 10, 14, 0, 0);
        canvas.Fill(Down(-16, 16, {Mix(ribbon, White, .3), ribbon}));
        canvas.Move(4, 0).Curve(14, -6, 22, -6, 26, 0).Curve(20, 5, 12, 4, 4, 0).Fill(shade.Fade(.5));
    });
    canvas.Oval(0, 1, 9, 10).Fill(shade);
    canvas.Oval(0, -1, 8, 8).Fill(ribbon);
}

// White line marks, which the game tints.
Pictures Mark(const Row& row)
{
    return {{.name = row.Name(), .width = 64, .height = 64, .draw = [mark = row.Value()](Canvas& canvas) {
                 DrawMark(canvas, mark, 32, 32, 50, White);
             }}};
}

Pictures Shape(const Row& row)
{
    return PickDrawing(row, Drawings);
}

} // namespace fernhill::art
