// What is used by a tap, or dragged on to another item.

#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

void DrawBattery(Canvas& canvas)
{
    constexpr Tone Charge{Rgb(0xC8F88E), Rgb(0x5BD048), Rgb(0x1F7A30)};
    const auto drawDrum = [&](const Tone& tone, double top, double bottom) {
        DrawBody(canvas, tone, [&] {
            canvas.Move(-39, top).Curve(-39, top - 17, 39, top - 17, 39, top).Line(39, bottom);
            canvas.Curve(39, bottom + 17, -39, bottom + 17, -39, bottom).Close();
        });
    };
    drawDrum(Steel, 20, 49);
    drawDrum(Charge, -34, 36);
    DrawBody(canvas, Steel, [&] { canvas.Oval(0, -36, 39, 13); }, 5);
    DrawBody(canvas, Steel, [&] { canvas.Rect({-15, -62, 30, 26}, 9); }, 6);
    canvas.Lines({{4, -18}, {-20, 17}, {-3, 17}, {-8, 44}, {19, 6}, {3, 6}, {11, -18}}).Close();
    canvas.StrokeAndKeep(Charge.dark, 8);
    canvas.StrokeAndFill(White, 2, White);
}

void DrawScissors(Canvas& canvas)
{
    constexpr Tone Blade{White, Rgb(0x9CC8EA), Rgb(0x34608C)};
    for (const int side : {-1, 1}) {
        const Inside half(canvas, 0, -9, 1, side * .55);
        canvas.Scale(side, 1);
        const auto steel = [&] {
            canvas.Move(-8, -12).Line(9, -14).Curve(15, -2, 15, 26, 13, 44).Curve(11, 62, 4, 75, -5, 85);
            canvas.Curve(-11, 56, -11, 10, -8, -12);
        };
        DrawBody(canvas, Blade, steel, 6);
        canvas.Move(4, 16).Curve(6, 34, 5, 48, 1, 64).Stroke(White.Fade(.85), 5);
        DrawCord(canvas, Lacquer, [&] { canvas.Move(1, -14).Line(10, -27).Oval(20, -43, 17, 20, .3); }, 11);
    }
    DrawBall(canvas, Gilt, 0, -7, 9);
}

void DrawCamera(Canvas& canvas)
{
    constexpr Tone Leather{Rgb(0x7EE0D8), Rgb(0x28AAB0), Rgb(0x0F5A6C)};
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-52, -42, 24, 16}, 6); }, 4);
    DrawBody(canvas, Cream, [&] { canvas.Lines({{-22, -24}, {-14, -48}, {22, -48}, {30, -24}}).Close(); });
    DrawBody(canvas, Leather, [&] { canvas.Rect({-66, -31, 132, 90}, 17); });
    DrawBody(canvas, Cream, [&] { canvas.Rect({-66, -31, 132, 25}, 12); }, 6);
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, 17, 37, 37); }, 7);
    DrawBody(canvas, Iron, [&] { canvas.Oval(0, 17, 28, 28); }, 6);
    DrawBody(canvas, BlueFruit, [&] { canvas.Oval(0, 17, 18, 18); }, 8);
    canvas.Oval(-7, 9, 7, 6, -.6).Fill(White.Fade(.9));
    canvas.Star(42, -38, 30, 8, .5)
        .StrokeAndFill(Rgb(0xD4620E), 2 * Rim, Glow(42, -38, 28, {White, Rgb(0xFFE25A), Rgb(0xFFB320)}));
}

void DrawHourglass(Canvas& canvas)
{
    constexpr Tone Sand{Rgb(0xFFE681), Rgb(0xFFB52E), Rgb(0xC06A12)};
    constexpr Tone Bulb{Rgb(0xF4FEFF), Rgb(0xBFE9F8), Rgb(0x3F86AE)};
    const auto bulbs = [&] {
        canvas.Move(-42, -50).Line(42, -50).Curve(44, -12, 9, -16, 9, 0).Curve(9, 16, 44, 12, 42, 50);
        canvas.Line(-42, 50).Curve(-44, 12, -9, 16, -9, 0).Curve(-9, -16, -44, -12, -42, -50);
    };
    DrawBody(canvas, Bulb, bulbs, 6);
    {
        const Inside clipped(canvas, bulbs);
        canvas.Rect({-50, -31, 100, 33}).Fill(Down(-31, 0, {Sand.light, Sand.main}));
        canvas.Move(0, -4).Line(0, 30).Stroke(Sand.main, 6);
        canvas.Move(-46, 50).Curve(-26, 26, -12, 16, 0, 16).Curve(12, 16, 26, 26, 46, 50);
        canvas.Fill(Down(16, 50, {Sand.light, Mix(Sand.main, Sand.dark, .2)}));
    }
    canvas.Move(-32, -38).Curve(-31, -28, -27, -23, -20, -19).Stroke(White.Fade(.9), 6);
    for (const double y : {-64., 45.})
        DrawBody(canvas, Lacquer, [&] { canvas.Rect({-54, y, 108, 19}, 9); }, 7);
}

void DrawMagicHat(Canvas& canvas)
{
    constexpr Tone Silk{Rgb(0x9A83D6), Rgb(0x54409A), Rgb(0x2A1C56)};
    const auto band = [&](double top, double bottom) { // around the crown, which is wider at its top
        const auto half = [](double y) { return 38 - y * .13; };
        canvas.Move(-half(top), top).Curve(-half(top), top + 15, half(top), top + 15, half(top), top);
        canvas.Line(half(bottom), bottom)
            .Curve(half(bottom), bottom + 15, -half(bottom), bottom + 15, -half(bottom), bottom);
        canvas.Close();
    };
    DrawBody(canvas, Silk,
             [&] { canvas.Move(-68, 34).Curve(-60, 24, 60, 24, 68, 34).Curve(66, 68, -66, 68, -68, 34); });
    DrawBody(canvas, Silk, [&] { band(-48, 40); }, 14);
    DrawBody(canvas, Lacquer, [&] { band(14, 38); }, 6);
    DrawBody(canvas, Silk, [&] { canvas.Oval(0, -48, 44, 13); }, 4);
    canvas.Star(0, 37, 19).StrokeAndFill(Gilt.dark, 2 * Rim, Down(20, 54, {Gilt.light, Gilt.main}));
    canvas.Move(-30, -24).Line(-27, 8).Stroke(White.Fade(.45), 7);
}

void DrawJoker(Canvas& canvas)
{
    const Inside tilted(canvas, 0, 0, 1, .1);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-52, -63, 104, 126}, 14); }, 6);
    canvas.Rect({-43, -54, 86, 108}, 8).Fill(Down(-54, 54, {White, Cream.main}));
    const auto drawHorn = [&](const Tone& tone, double turn, double length) {
        const Inside horn(canvas, 0, 8, 1, turn);
        const auto cloth = [&] {
            canvas.Move(-24, 0).Curve(-26, -26, -10, -length, 0, -length).Curve(12, -length, 26, -26, 24, 0);
        };
        DrawBody(canvas, tone, cloth, 6);
        DrawBall(canvas, Gilt, 0, -length, 8);
    };
    drawHorn(Glaze, -.95, 55);
    drawHorn(Enamel, .95, 55);
    drawHorn(Icing, 0, 54);
    DrawBody(canvas, Crumb, [&] { canvas.Oval(0, 22, 26, 24); }, 6);
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-29, -5, 58, 13}, 6); }, 4);
    for (const double x : {-10., 10.})
        DrawEye(canvas, x, 20, 4.5);
    canvas.Move(-10, 31).Curve(-6, 38, 6, 38, 10, 31).Stroke(Lacquer.dark, 4);
}

constexpr OwnEmoji Items[] = {
    {"🔋", DrawBattery},   {"✂️", DrawScissors},  {"📸", DrawCamera},
    {"⏳", DrawHourglass}, {"🎩", DrawMagicHat}, {"🃏", DrawJoker},
};

} // namespace

std::span<const OwnEmoji> BoosterItems()
{
    return Items;
}

} // namespace fernhill::art
