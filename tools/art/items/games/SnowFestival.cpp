#include "art/Emoji.h"
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

constexpr Tone Snow{White, Rgb(0xE9F4FD), Rgb(0x6A93BE)}, Ice{Rgb(0xEAFBFF), Rgb(0x8FD6F5), Rgb(0x2F7FB8)},
    Frost{Rgb(0xB8ECFF), Rgb(0x46AEEE), Rgb(0x1E5CA6)}, Granite{Rgb(0xC6D2E6), Rgb(0x8393B4), Rgb(0x414F76)},
    Ribbon{Rgb(0xFFB4C8), Rgb(0xF25C86), Rgb(0x9C2852)}, Navy{Rgb(0x7F96DC), Rgb(0x3A4C94), Rgb(0x1E2656)},
    Sun{Rgb(0xFFF0A0), Rgb(0xFFC531), Rgb(0xB96C16)}, Carrot{Rgb(0xFFC46A), Rgb(0xFA8A2C), Rgb(0xB24A18)};

void DrawFlake(Canvas& canvas, double x, double y, double radius, double thickness, const Tone& tone)
{
    const Inside here(canvas, x, y, radius / 60);
    const double width = thickness * 60 / radius;
    DrawCord(
        canvas, tone,
        [&] {
            for (int arm = 0; arm < 6; ++arm) {
                const double along = arm * Pi / 3 + Pi / 6, dx = std::cos(along), dy = std::sin(along);
                canvas.Move(0, 0).Line(dx * 54, dy * 54);
                for (const double side : {-1., 1.}) {
                    const double out = along + side * .85;
                    canvas.Move(dx * 28, dy * 28).Line(dx * 28 + 20 * std::cos(out), dy * 28 + 20 * std::sin(out));
                }
            }
        },
        width);
}

void DrawSnowCloud(Canvas& canvas)
{
    const auto cloud = [&] {
        canvas.Move(-40, 18)
            .Curve(-68, 18, -70, -18, -42, -20)
            .Curve(-40, -44, -14, -48, -6, -38)
            .Curve(8, -64, 44, -54, 42, -22);
        canvas.Curve(68, -20, 66, 18, 42, 18).Close();
    };
    for (const auto& [x, y] : {std::pair(-34., 38.), {2., 46.}, {38., 37.}})
        DrawFlake(canvas, x, y, 17, 4.6, Frost);
    DrawBody(canvas, Snow, cloud, 16);
    for (const double x : {-15., 13.}) {
        DrawEye(canvas, x, -6, 5.5);
        canvas.Oval(x * 1.7, 4, 6, 4).Fill(Ribbon.main.Fade(.55));
    }
    DrawMouth(canvas, -1, 3, 11, Snow.dark);
}

void DrawIceBlock(Canvas& canvas)
{
    const auto block = [&] { canvas.Lines({{0, -60}, {54, -36}, {52, 32}, {0, 60}, {-52, 32}, {-54, -36}}).Close(); };
    DrawBody(canvas, Ice, block, 6);
    canvas.Lines({{0, -57}, {51, -35}, {0, -12}, {-51, -35}}).Close().Fill(Ice.light);
    canvas.Lines({{0, -12}, {51, -35}, {49, 31}, {0, 57}}).Close().Fill(Mix(Ice.main, Frost.main, .45));
    canvas.Move(-50, -34).Line(0, -12).Line(50, -34).Move(0, -12).Line(0, 56).Stroke(White.Fade(.9), 5);
    {
        const Together frozen(canvas, .85);
        DrawEmoji(canvas, "🐠", 0, 14, 72, 0);
    }
    canvas.Move(-43, -16).Line(-42, 8).Move(-42, 18).Line(-42, 21).Stroke(White, 6);
}

void DrawCurlingStone(Canvas& canvas)
{
    const auto stone = [&] {
        canvas.Move(-40, -8)
            .Curve(-20, -20, 20, -20, 40, -8)
            .Curve(74, 4, 72, 44, 38, 54)
            .Curve(20, 60, -20, 60, -38, 54);
        canvas.Curve(-72, 44, -74, 4, -40, -8);
    };
    DrawBody(canvas, Granite, stone, 14);
    {
        const Inside clipped(canvas, stone);
        canvas.Move(-68, 16).Curve(-40, 32, 40, 32, 68, 16).StrokeTwice(Granite.dark.Fade(.6), 19, Snow.main, 14);
    }
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, -5, 43, 14); }, 6);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(-24, -8).Curve(-26, -38, -12, -40, 4, -38).Line(42, -34); }, 18);
    DrawShine(canvas, -50, 10, 14, -1);
    for (const auto& [x, y] : {std::pair(-38., 44.), {-14., 48.}, {12., 45.}, {34., 46.}, {50., 34.}})
        canvas.Oval(x, y, 3, 2.2).Fill(Granite.dark.Fade(.6));
}

void DrawSledge(Canvas& canvas)
{
    const auto runner = [&](double y) { canvas.Move(58, y).Line(-34, y).Curve(-72, y, -68, y - 52, -44, y - 44); };
    DrawCord(canvas, Lacquer, [&] { runner(42); }, 8);
    for (const double x : {-24., 12., 44.})
        DrawCord(canvas, Timber, [&] { canvas.Move(x, 52).Line(x, 24); }, 8);
    DrawCord(canvas, Lacquer, [&] { runner(54); }, 10);
    DrawBody(canvas, Timber, [&] { canvas.Lines({{-46, 8}, {52, 8}, {62, 25}, {-38, 25}}).Close(); }, 5);
    DrawEmoji(canvas, "🎁", 30, -20, 64, 0);
    DrawEmoji(canvas, "🧸", -16, -22, 74, 0);
}

void DrawSnowflake(Canvas& canvas)
{
    DrawFlake(canvas, 0, 0, 66, 12, Frost);
    DrawBody(canvas, Ice, [&] { canvas.Star(0, 0, 17, 6, .8); }, 5);
}

void DrawSkate(Canvas& canvas)
{
    DrawCord(canvas, Steel, [&] { canvas.Move(-56, 42).Curve(-58, 54, -50, 56, -42, 56).Line(42, 56); }, 7);
    for (const double x : {-26., 24.})
        DrawBody(canvas, Steel, [&] { canvas.Rect({x - 6, 36, 12, 18}, 2); }, 3);
    const auto boot = [&] {
        canvas.Move(-6, -46)
            .Line(38, -46)
            .Curve(34, -16, 44, 6, 42, 34)
            .Line(-50, 34)
            .Curve(-58, 10, -34, 4, -12, -2)
            .Close();
    };
    DrawBody(canvas, Ribbon, boot, 12);
    DrawBody(canvas, Navy, [&] { canvas.Rect({-54, 31, 98, 9}, 4); }, 3);
    DrawBody(canvas, Snow, [&] { canvas.Rect({-14, -58, 60, 18}, 9); }, 6);
    for (const double y : {-28., -15., -2.})
        canvas.Move(-11, y + 3).Line(8, y - 3).Stroke(White, 5.5);
}

void DrawSkates(Canvas& canvas)
{
    {
        const Inside far(canvas, 17, -9, .84, .1);
        DrawSkate(canvas);
    }
    const Inside near(canvas, -11, 9, .88);
    DrawSkate(canvas);
}

void DrawSkis(Canvas& canvas)
{
    BothSides(canvas, [&] {
        const Inside pole(canvas, 0, 0, 1, -.2);
        DrawCord(canvas, Steel, [&] { canvas.Move(46, -38).Line(46, 56); }, 5);
        DrawCord(canvas, Navy, [&] { canvas.Move(46, -48).Line(46, -30); }, 9);
        DrawBody(canvas, Sun, [&] { canvas.Oval(46, 42, 10, 4); }, 3);
    });
    for (const double side : {-1., 1.}) {
        const Inside here(canvas, 0, 2, 1, side * .42);
        const auto ski = [&] {
            canvas.Move(-11, 58)
                .Line(-12, -40)
                .Curve(-12, -58, -4, -66, 0, -66)
                .Curve(4, -66, 12, -58, 12, -40)
                .Line(11, 58)
                .Close();
        };
        DrawBody(canvas, Lacquer, ski, 6);
        canvas.Lines({{-10, -34}, {0, -44}, {10, -34}, {10, -24}, {0, -34}, {-10, -24}}).Close().Fill(Sun.main);
        DrawBody(canvas, Navy, [&] { canvas.Rect({-9, 14, 18, 26}, 5); }, 4);
    }
}

void DrawHockeyStick(Canvas& canvas)
{
    DrawCord(canvas, Sun, [&] { canvas.Move(46, -54).Line(-6, 34); }, 16);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(46, -54).Line(25, -18); }, 18);
    for (const double along : {.3, .6, .9}) // its grip
        canvas.Move(36 - along * 21, -54 + along * 36).Line(54 - along * 21, -50 + along * 36).Stroke(Lacquer.light, 4);
    const auto blade = [&] {
        canvas.Move(-16, 28)
            .Line(4, 36)
            .Curve(2, 52, -8, 57, -20, 57)
            .Line(-54, 57)
            .Curve(-64, 56, -64, 36, -54, 35)
            .Close();
    };
    DrawBody(canvas, Sun, blade, 7);
    for (const double x : {-50., -39., -28.})
        canvas.Move(x, 38).Line(x, 54).Stroke(Navy.main, 6);
    const auto puck = [&] { canvas.Move(10, 38).Line(10, 50).Curve(14, 64, 60, 64, 64, 50).Line(64, 38).Close(); };
    DrawBody(canvas, Navy, puck, 5);
    DrawBody(canvas, Navy, [&] { canvas.Oval(37, 38, 27, 11); }, 4);
}

void DrawSnowman(Canvas& canvas)
{
    for (const double side : {-1., 1.})
        DrawCord(
            canvas, Timber,
            [&] { canvas.Move(side * 30, 14).Line(side * 56, -6).Move(side * 46, 2).Line(side * 58, 8); }, 5);
    DrawBody(canvas, Snow, [&] { canvas.Oval(0, 28, 40, 34); }, 14);
    DrawBody(canvas, Snow, [&] { canvas.Oval(0, -18, 29, 27); }, 10);
    for (const double y : {26., 42.})
        DrawBall(canvas, Navy, 0, y, 5);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{8, 6}, {26, 4}, {30, 38}, {14, 40}}).Close(); }, 5);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(-25, 1).Curve(-14, 12, 14, 12, 25, 1); }, 13);
    for (const double x : {-11., 11.}) {
        DrawEye(canvas, x, -22, 5);
        canvas.Oval(x * 1.7, -12, 5, 3.5).Fill(Ribbon.main.Fade(.55));
    }
    DrawBody(canvas, Carrot, [&] { canvas.Lines({{2, -18}, {2, -8}, {-22, -10}}).Close(); }, 4);
    DrawBody(canvas, Navy, [&] { canvas.Rect({-20, -66, 40, 30}, 5); }, 7);
    canvas.Rect({-20, -46, 40, 8}).Fill(Lacquer.main);
    DrawBody(canvas, Navy, [&] { canvas.Oval(0, -37, 32, 6); }, 4);
}

void DrawPolarBear(Canvas& canvas)
{
    DrawBody(
        canvas, Ice, [&] { canvas.Lines({{-64, 44}, {-40, 36}, {50, 36}, {66, 46}, {48, 62}, {-46, 62}}).Close(); }, 6);
    for (const double x : {-6., 40.})
        DrawBody(canvas, Snow, [&] { canvas.Rect({x - 10, 16, 22, 32}, 9); }, 6);
    DrawBody(
        canvas, Snow,
        [&] {
            canvas.Move(-30, 24).Curve(-32, -30, 20, -34, 42, -22).Curve(66, -10, 64, 30, 52, 34).Line(-20, 36).Close();
        },
        12);
    for (const double x : {-22., 24.})
        DrawBody(canvas, Snow, [&] { canvas.Rect({x - 12, 18, 25, 34}, 10); }, 6);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(-38, 22).Curve(-20, 30, 0, 22, 6, 2); }, 13);
    for (const double x : {-46., -6.})
        DrawBody(canvas, Snow, [&] { canvas.Oval(x, -40, 11, 11); }, 5);
    DrawBody(canvas, Snow, [&] { canvas.Oval(-26, -14, 36, 31); }, 11);
    DrawBody(canvas, Snow, [&] { canvas.Oval(-32, -2, 17, 13); }, 5);
    DrawBody(canvas, Navy, [&] { canvas.Oval(-33, -8, 7, 5); }, 3);
    DrawMouth(canvas, -33, 1, 12, Snow.dark);
    for (const double x : {-46., -12.})
        DrawEye(canvas, x, -19, 5.5);
}

void DrawPenguin(Canvas& canvas)
{
    for (const double x : {-16., 16.})
        DrawBody(canvas, Carrot, [&] { canvas.Oval(x, 56, 15, 7); }, 4);
    BothSides(canvas, [&] {
        DrawBody(
            canvas, Navy,
            [&] { canvas.Move(30, -6).Curve(48, 0, 62, 18, 58, 34).Curve(46, 34, 36, 28, 30, 20).Close(); }, 6);
    });
    const auto body = [&] {
        canvas.Move(0, -62)
            .Curve(32, -62, 36, -34, 34, -18)
            .Curve(46, 10, 48, 56, 0, 56)
            .Curve(-48, 56, -46, 10, -34, -18);
        canvas.Curve(-36, -34, -32, -62, 0, -62);
    };
    DrawBody(canvas, Navy, body, 12);
    canvas.Move(0, -38).Curve(10, -50, 28, -42, 25, -22).Curve(24, -12, 32, 4, 32, 18); // its front
    canvas.Curve(32, 56, -32, 56, -32, 18).Curve(-32, 4, -24, -12, -25, -22).Curve(-28, -42, -10, -50, 0, -38);
    canvas.Fill(Snow.light);
    for (const double x : {-13., 13.}) {
        DrawEye(canvas, x, -28, 6);
        canvas.Oval(x * 1.35, -16, 5.5, 4).Fill(Ribbon.main.Fade(.6));
    }
    DrawBody(canvas, Carrot, [&] { canvas.Lines({{-9, -21}, {9, -21}, {0, -10}}).Close(); }, 4);
    DrawBow(canvas, 0, 4, 20, Lacquer);
}

void DrawFairTree(Canvas& canvas)
{
    DrawEmoji(canvas, "🌲", 0, 7, 140, 0);
    for (const auto& [y, half] : {std::pair(-15., 24.), {10., 36.}, {36., 46.}}) {
        const auto garland = [&] {
            canvas.Move(-half, y).Curve(-half * .4, y + 13, half * .4, y + 10, half * .8, y - 7);
        };
        DrawCord(canvas, Gilt, garland, 4.5);
    }
    constexpr Tone Glows[] = {Lacquer, Sun, Frost, Ribbon};
    int ball = 0;
    for (const auto& [x, y] :
         {std::pair(-12., -22.), {11., -12.}, {-27., 5.}, {-3., 7.}, {21., 0.}, {-39., 30.}, {-17., 33.}, {8., 31.}})
        DrawBall(canvas, Glows[ball++ % 4], x, y, 6.5);
    DrawBody(canvas, Sun, [&] { StarPath(canvas, 0, -48, 17); }, 5);
    DrawEmoji(canvas, "🎁", 38, 45, 44, 0);
}

void DrawCableCar(Canvas& canvas)
{
    DrawCord(canvas, Granite, [&] { canvas.Move(-64, -50).Line(64, -60); }, 6);
    DrawCord(canvas, Granite, [&] { canvas.Move(0, -54).Line(0, -24); }, 9);
    for (const double x : {-12., 12.})
        DrawBall(canvas, Gilt, x, -55 - x * .08, 8);
    const auto cabin = [&] {
        canvas.Move(-46, -18).Line(46, -18).Curve(60, 0, 60, 40, 46, 58).Line(-46, 58).Curve(-60, 40, -60, 0, -46, -18);
    };
    DrawBody(canvas, Lacquer, cabin, 12);
    for (const double x : {-34., 0., 34.})
        DrawBody(canvas, Glass, [&] { canvas.Rect({x - 14, -6, 28, 30}, 7); }, 5);
    canvas.Move(-54, 36).Line(54, 36).Stroke(Cream.light, 8);
    DrawBody(
        canvas, Snow,
        [&] {
            canvas.Move(-52, -14)
                .Curve(-50, -32, 50, -32, 52, -14)
                .Curve(44, -6, 34, -8, 28, -14)
                .Curve(18, -4, 6, -6, 0, -13)
                .Curve(-10, -6, -22, -6, -28, -14)
                .Curve(-36, -4, -50, -6, -52, -14);
        },
        5);
}

void DrawWhitePeak(Canvas& canvas)
{
    DrawBody(canvas, Granite, [&] { canvas.Lines({{2, 48}, {38, -20}, {66, 48}}).Close(); }, 8);
    canvas.Lines({{25, 4}, {38, -18}, {49, 8}, {40, 2}, {33, 10}}).Close().Fill(Snow.light);
    DrawCord(canvas, Timber, [&] { canvas.Move(-10, -36).Line(-10, -62); }, 4);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-9, -63}, {18, -54}, {-9, -44}}).Close(); }, 4);
    const auto peak = [&] { canvas.Lines({{-62, 48}, {-16, -36}, {-4, -38}, {48, 48}}).Close(); };
    DrawBody(canvas, Granite, peak, 12);
    const auto cap = [&] {
        canvas.Lines({{-16, -36}, {-4, -38}, {21, 5}, {10, 0}, {2, 16}, {-9, 4}, {-20, 20}, {-28, 4}, {-40, 9}})
            .Close();
    };
    DrawBody(canvas, Snow, cap, 9);
    const auto drift = [&] {
        canvas.Move(-66, 50)
            .Curve(-50, 30, -20, 36, 0, 40)
            .Curve(24, 34, 54, 32, 66, 48)
            .Curve(60, 66, -60, 66, -66, 50);
    };
    DrawBody(canvas, Snow, drift, 7);
    DrawEmoji(canvas, "🌲", 48, 27, 40, 0);
    DrawEmoji(canvas, "🌲", 24, 32, 32, 0);
    DrawBody(canvas, Timber, [&] { canvas.Rect({-44, 26, 38, 26}, 3); }, 5); // a lodge
    canvas.Rect({-37, 33, 11, 10}, 2).Fill(Sun.light);
    canvas.Rect({-20, 34, 9, 18}, 2).Fill(Timber.dark);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(-50, 29).Line(-25, 10).Line(0, 29); }, 8);
}

constexpr OwnEmoji Items[] = {
    {"🌨️", DrawSnowCloud},    {"🧊", DrawIceBlock},
    {"🥌", DrawCurlingStone}, {"🛷", DrawSledge},
    {"❄️", DrawSnowflake},     {"⛸️", DrawSkates},
    {"🎿", DrawSkis},         {"🏒", DrawHockeyStick},
    {"⛄", DrawSnowman},      {"🐻‍❄️", DrawPolarBear},
    {"🐧", DrawPenguin},      {"🎄", DrawFairTree},
    {"🚠", DrawCableCar},     {"🏔️", DrawWhitePeak},
};

} // namespace

std::span<const OwnEmoji> SnowFestivalItems()
{
    return Items;
}

} // namespace fernhill::art
