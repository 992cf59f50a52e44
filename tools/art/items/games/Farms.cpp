// What the apple farm and the vineyard share.

#include "art/Row.h"
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

void DrawBoot(Canvas& canvas)
{
    constexpr Tone Rubber{Rgb(0xA6E88C), Rgb(0x41AE5A), Rgb(0x185A3E)};
    const auto boot = [&] {
        canvas.Move(-44, -48).Line(8, -48).Line(10, 4).Curve(26, 14, 56, 12, 60, 42).Line(60, 52).Line(-46, 52).Close();
    };
    DrawBody(canvas, Rubber, boot, 14);
    {
        const Inside clipped(canvas);
        boot();
        canvas.Clip();
        canvas.Move(-54, 32)
            .Curve(-34, 14, -20, 36, -4, 28)
            .Curve(14, 18, 36, 40, 70, 26)
            .Line(70, 60)
            .Line(-54, 60)
            .Close();
        canvas.Fill(Down(20, 52, {Cocoa.light, Cocoa.main}));
    }
    canvas.Oval(-24, 8, 6, 5).Oval(6, 15, 5, 4).Fill(Cocoa.light);
    canvas.Move(-34, -30).Line(-34, 2).Stroke(White.Fade(.7), 7);
    DrawBody(canvas, Cocoa, [&] { canvas.Rect({-50, 47, 114, 15}, 6); }, 4);
    DrawBody(canvas, Grain, [&] { canvas.Rect({-49, -60, 62, 18}, 8); }, 5);
}

void DrawBroom(Canvas& canvas)
{
    const Inside turned(canvas, 2, -2, 1, .7);
    DrawCord(canvas, Timber, [&] { canvas.Move(0, -76).Line(0, 6); }, 11);
    const auto straw = [&] {
        canvas.Move(-13, 2)
            .Line(13, 2)
            .Curve(18, 22, 34, 40, 38, 66)
            .Line(24, 70)
            .Line(14, 64)
            .Line(2, 73)
            .Line(-12, 65);
        canvas.Line(-24, 70).Line(-38, 66).Curve(-34, 40, -18, 22, -13, 2);
    };
    DrawBody(canvas, Grain, straw, 12);
    for (const double side : {-1., -.35, .35, 1.})
        canvas.Move(side * 9, 24).Curve(side * 13, 36, side * 20, 44, side * 23, 58).Stroke(Grain.dark.Fade(.6), 3.5);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-18, 0, 36, 18}, 7); }, 5);
}

// Its goods hang on a sign above the door.
void DrawBarn(Canvas& canvas, const Tone& wall, const char* goods)
{
    const auto gable = [&](double out) {
        canvas.Lines({{-50 - out, 62},
                      {-50 - out, -14},
                      {-36 - out, -42 - out},
                      {0, -60 - out},
                      {36 + out, -42 - out},
                      {50 + out, -14},
                      {50 + out, 62}});
    };
    DrawBody(canvas, wall, [&] { gable(0), canvas.Close(); }, 8);
    for (double x = -37; x < 45; x += 12.5)
        canvas.Move(x, -16).Line(x, 60).Stroke(wall.dark.Fade(.4), 2.5);
    DrawBody(canvas, Cream, [&] { canvas.Rect({-30, 13, 60, 49}, 4); }, 4);
    canvas.Rect({-23, 20, 46, 42}, 2).Fill(wall.dark);
    canvas.Move(-20, 23).Line(20, 59).Stroke(Cream.light, 6);
    canvas.Move(20, 23).Line(-20, 59).Stroke(Cream.light, 6);
    DrawCord(canvas, Timber, [&] { canvas.Lines({{-60, -6}, {-42, -42}, {0, -58}, {42, -42}, {60, -6}}); }, 12);
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, -17, 24, 24); }, 5);
    DrawEmoji(canvas, goods, 0, -17, 38, 0);
}

constexpr OwnEmoji Items[] = {
    {"🥾", DrawBoot},
    {"🧹", DrawBroom},
    {"🛖🍎", [](Canvas& canvas) { DrawBarn(canvas, Lacquer, "🍎"); }},
    {"🛖🍇", [](Canvas& canvas) { DrawBarn(canvas, {Rgb(0x8EDCD0), Rgb(0x3F9C9C), Rgb(0x1C545E)}, "🍇"); }},
};

} // namespace

std::span<const OwnEmoji> FarmItems()
{
    return Items;
}

} // namespace fernhill::art
