#include "art/Row.h"
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <array>
#include <cmath>

namespace fernhill::art {
namespace {

constexpr Tone Azure{Rgb(0x8CCBF8), Rgb(0x3888DA), Rgb(0x1C478E)}, Sunny{Rgb(0xFFEE86), Rgb(0xFFC023), Rgb(0xB9640C)};

void DrawTicket(Canvas& canvas)
{
    const Inside turned(canvas, 0, 0, 1, -.3);
    const auto paper = [&] {
        canvas.Move(-62, -35).Line(62, -35).Line(62, -12).Curve(46, -12, 46, 12, 62, 12).Line(62, 35).Line(-62, 35);
        canvas.Line(-62, 12).Curve(-46, 12, -46, -12, -62, -12).Close();
    };
    DrawBody(canvas, Sunny, paper);
    for (double y = -27; y < 30; y += 13)
        canvas.Move(24, y).Line(24, y + 3).Stroke(Sunny.dark, 4.5);
    DrawBody(canvas, Lacquer, [&] { StarPath(canvas, -14, 2, 23); }, 5);
    for (const double y : {-14., 0., 14.})
        canvas.Move(36, y).Line(y == 0 ? 42 : 48, y).Stroke(Sunny.dark, 5);
}

void DrawMegaphone(Canvas& canvas)
{
    const Inside turned(canvas, -2, 2, 1, -.32);
    DrawCord(canvas, Iron, [&] { canvas.Move(-22, 16).Line(-16, 46).Line(-2, 44).Line(-2, 20); }, 9);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-66, -17, 26, 34}, 9); }, 6);
    DrawBody(
        canvas, Cream,
        [&] {
            canvas.Move(-46, -20)
                .Curve(-16, -22, 14, -34, 40, -54)
                .Line(40, 54)
                .Curve(14, 34, -16, 22, -46, 20)
                .Close();
        },
        14);
    DrawBody(canvas, Azure, [&] {
        canvas.Move(-26, -22).Curve(-18, -24, -6, -27, 4, -32).Line(4, 32).Curve(-6, 27, -18, 24, -26, 22).Close();
    });
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(42, 0, 20, 56); }, 5);
    canvas.Oval(45, 0, 12, 44).Fill(Lacquer.dark);
    DrawBody(canvas, Sunny, [&] { canvas.Oval(42, 0, 7, 11); }, 3);
}

void DrawCornerFlag(Canvas& canvas)
{
    DrawCord(canvas, Cream, [&] { canvas.Move(-42, -56).Line(-42, 58); }, 12);
    for (const double y : {24., 42.})
        canvas.Rect({-48, y, 12, 9}).Fill(Azure.main);
    const auto cloth = [&] {
        canvas.Move(-38, -60).Curve(-14, -74, 6, -48, 28, -50).Curve(46, -50, 56, -42, 70, -26);
        canvas.Curve(48, -18, 36, 6, 14, 10).Curve(-6, 12, -18, 16, -38, 18).Close();
    };
    DrawBody(canvas, {Rgb(0xFF8A72), Rgb(0xF23A38), Rgb(0x96182F)}, cloth, 12);
    DrawBody(canvas, Sunny, [&] { StarPath(canvas, -8, -20, 21); }, 4);
    DrawBall(canvas, Gilt, -42, -58, 9);
}

void DrawBoot(Canvas& canvas)
{
    const Inside here(canvas, 0, 2, 1, -.08);
    for (const double x : {-50., -28., 22., 44.})
        DrawBody(canvas, Iron, [&] { canvas.Lines({{x - 8, 34}, {x + 8, 34}, {x + 5, 52}, {x - 5, 52}}).Close(); }, 4);
    const auto upper = [&] {
        canvas.Move(-58, -38)
            .Curve(-44, -28, -30, -28, -20, -36)
            .Curve(-14, -50, 0, -52, 8, -42)
            .Curve(16, -22, 30, -14, 46, -8);
        canvas.Curve(64, -2, 68, 14, 66, 32).Line(-60, 32).Curve(-66, 8, -52, -12, -58, -38);
    };
    DrawBody(canvas, Azure, upper, 12);
    for (const double x : {-38., -22., -6.})
        canvas.Move(x, 26).Line(x + 13, -6).Stroke(White, 7);
    for (const double step : {0., 1., 2.})
        canvas.Move(6 + step * 12, -24 + step * 9).Line(16 + step * 12, -38 + step * 9).Stroke(Sunny.light, 6);
    DrawBody(canvas, Sunny, [&] { canvas.Rect({-64, 24, 132, 14}, 7); }, 5);
}

void DrawFootball(Canvas& canvas)
{
    constexpr Tone Leather{Rgb(0xFFFFFF), Rgb(0xEDF2F8), Rgb(0x5E728C)};
    constexpr Colour Patch = Rgb(0x2A3350);
    constexpr double Radius = 62;
    const auto ball = [&] { canvas.Oval(0, 0, Radius, Radius); };
    DrawBody(canvas, Leather, ball, 18);
    const Inside clipped(canvas);
    ball();
    canvas.Clip();
    const auto drawPatch = [&](double distance, double angle, double radius) {
        const Inside here(canvas, distance * std::cos(angle), distance * std::sin(angle), 1, angle - Pi / 2);
        std::array<Point, 5> corners;
        for (size_t i = 0; i < corners.size(); ++i)
            corners[i] = {radius * std::sin(i * 2 * Pi / 5), -radius * std::cos(i * 2 * Pi / 5)};
        SoftPath(canvas, corners, 4);
        canvas.StrokeAndKeep(Patch, 3);
        canvas.Fill(Patch);
    };
    const Inside turned(canvas, -3, -3, 1, .15);
    for (int i = 0; i < 5; ++i) {
        const double angle = -Pi / 2 + i * 2 * Pi / 5, beside = 2 * Pi / 10;
        canvas.Move(0, 0).Line(60 * std::cos(angle), 60 * std::sin(angle)).Stroke(Patch, 4);
        canvas.Move(46 * std::cos(angle), 46 * std::sin(angle))
            .Line(53 * std::cos(angle + beside), 53 * std::sin(angle + beside));
        canvas.Line(46 * std::cos(angle + 2 * beside), 46 * std::sin(angle + 2 * beside)).Stroke(Patch, 4);
        canvas.Move(53 * std::cos(angle + beside), 53 * std::sin(angle + beside));
        canvas.Line(80 * std::cos(angle + beside), 80 * std::sin(angle + beside)).Stroke(Patch, 4);
        drawPatch(64, angle, 21);
    }
    drawPatch(0, Pi / 2, 23);
    DrawShine(canvas, -27, -38, 20);
}

void DrawMedalOfHonour(Canvas& canvas)
{
    DrawBody(canvas, Azure, [&] { canvas.Lines({{-27, -58}, {27, -58}, {27, -24}, {0, -6}, {-27, -24}}).Close(); });
    canvas.Lines({{-10, -57}, {10, -57}, {10, -14}, {0, -8}, {-10, -14}}).Close().Fill(White);
    canvas.Lines({{-5, -57}, {5, -57}, {5, -12}, {0, -8}, {-5, -12}}).Close().Fill(Lacquer.main);
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-33, -64, 66, 12}, 6); }, 4);
    DrawBody(canvas, Gilt, [&] { StarPath(canvas, 0, 24, 47); }, 9);
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, 23, 17, 17); }, 5);
    canvas.Star(0, 24, 10).Fill(White);
}

void DrawCup(Canvas& canvas)
{
    BothSides(canvas,
              [&] { DrawCord(canvas, Sunny, [&] { canvas.Move(36, -44).Curve(76, -56, 70, -4, 30, 0); }, 10); });
    DrawBody(canvas, Sunny, [&] { canvas.Lines({{-9, 14}, {9, 14}, {16, 42}, {-16, 42}}).Close(); }, 6);
    const auto bowl = [&] {
        canvas.Move(-44, -54).Line(44, -54).Curve(46, -18, 30, 22, 0, 22).Curve(-30, 22, -46, -18, -44, -54);
    };
    DrawBody(canvas, Sunny, bowl, 14);
    DrawBody(canvas, Sunny, [&] { canvas.Oval(0, -54, 46, 10); }, 4);
    canvas.Oval(0, -53, 37, 5).Fill(Sunny.dark);
    DrawBody(canvas, Cream, [&] { StarPath(canvas, 0, -16, 20); }, 4);
    canvas.Move(-32, -38).Curve(-31, -22, -27, -8, -20, 0).Stroke(White.Fade(.85), 6);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-28, 42}, {28, 42}, {36, 63}, {-36, 63}}).Close(); }, 7);
    canvas.Rect({-15, 48, 30, 9}, 3).Fill(Sunny.light);
}

void DrawCrown(Canvas& canvas)
{
    constexpr Tone Velvet{Rgb(0xE07AA8), Rgb(0xB02F6C), Rgb(0x6A1646)};
    DrawBody(canvas, Velvet, [&] { canvas.Move(-48, 30).Curve(-56, -42, 56, -42, 48, 30).Close(); });
    const auto gold = [&] {
        canvas.Move(-50, 50).Line(-62, -26).Line(-32, 6).Line(0, -46).Line(32, 6).Line(62, -26).Line(50, 50);
        canvas.Curve(28, 62, -28, 62, -50, 50);
    };
    DrawBody(canvas, Sunny, gold, 12);
    canvas.Move(-49, 28).Curve(-26, 39, 26, 39, 49, 28).Stroke(Sunny.dark.Fade(.7), 4);
    for (const auto& [x, y, radius] : {std::tuple(-61., -32., 9.), {61., -32., 9.}, {0., -51., 11.}})
        DrawBall(canvas, Cream, x, y, radius);
    DrawBall(canvas, RedFruit, 0, 11, 12);
    for (const double x : {-29., 29.})
        DrawBall(canvas, Azure, x, 17, 8);
    for (const double x : {-36., -12., 12., 36.})
        DrawBall(canvas, Enamel, x, 46 - x * x * .003, 6);
}

constexpr OwnEmoji Items[] = {
    {"🎟️", DrawTicket},   {"📣", DrawMegaphone},     {"🚩", DrawCornerFlag}, {"👟", DrawBoot},
    {"⚽", DrawFootball}, {"🎖️", DrawMedalOfHonour}, {"🏆", DrawCup},        {"👑", DrawCrown},
};

} // namespace

std::span<const OwnEmoji> FootballItems()
{
    return Items;
}

} // namespace fernhill::art
