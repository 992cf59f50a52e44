#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

constexpr Tone Eggshell{Rgb(0xFFE0B0), Rgb(0xF3A566), Rgb(0x9C4F26)},
    BlueShell{Rgb(0xD9F6FC), Rgb(0x74CBE8), Rgb(0x2A779C)}, Down{Rgb(0xFFF396), Rgb(0xFFCB2E), Rgb(0xC0720E)},
    Bill{Rgb(0xFFC66A), Rgb(0xF98A2A), Rgb(0xA94A12)}, Rust{Rgb(0xF5AE74), Rgb(0xCC6634), Rgb(0x74301A)},
    Emerald{Rgb(0x8FE6A0), Rgb(0x1F9C68), Rgb(0x0E5444)}, Oat{Rgb(0xFFF8E6), Rgb(0xE8D3B0), Rgb(0x8E6A48)},
    Plume{White, Rgb(0xF3F3FD), Rgb(0x7F84BE)}, Scarlet{Rgb(0xFF9276), Rgb(0xE8403A), Rgb(0x8C1A2A)},
    Azure{Rgb(0x92D4FF), Rgb(0x2B7FDC), Rgb(0x173F8C)}, Lime{Rgb(0xF8F7A0), Rgb(0xC4DC48), Rgb(0x5B8A22)},
    Royal{Rgb(0x6FB0FF), Rgb(0x2358CC), Rgb(0x152C7C)}, Feather{Rgb(0xDDAC7C), Rgb(0xAB704A), Rgb(0x5E3626)};

void DrawFoot(Canvas& canvas, double x, double y)
{
    for (const double toe : {-9., 0., 9.})
        DrawCord(canvas, Bill, [&] { canvas.Move(x, y - 12).Line(x, y - 3).Line(x + toe, y + 2); }, 5);
}

void DrawBlush(Canvas& canvas, double x, double y)
{
    canvas.Oval(x, y, 6.5, 4.5).Fill(Scarlet.main.Fade(.4));
}

void DrawEgg(Canvas& canvas)
{
    for (const auto& [x, turn] :
         {std::pair(-18., -1.35), {18., 1.35}, {-8., -1.75}, {8., 1.75}, {-24., -.95}, {24., .95}})
        DrawLeaf(canvas, x, 48, 44, turn, Grain, .3);
    const auto egg = [&] {
        canvas.Move(0, -60).Curve(28, -60, 46, -14, 46, 12).Curve(46, 42, 26, 58, 0, 58);
        canvas.Curve(-26, 58, -46, 42, -46, 12).Curve(-46, -14, -28, -60, 0, -60);
    };
    DrawBody(canvas, Eggshell, egg, 16);
    for (const auto& [x, y, size] : {std::tuple(-24., 22., 4.),
                                     {-8., 38., 3.},
                                     {12., 24., 4.5},
                                     {26., 2., 3.5},
                                     {6., -8., 3.},
                                     {22., 36., 3.},
                                     {14., -34., 3.5},
                                     {-30., 0., 3.}})
        canvas.Oval(x, y, size, size * .8).Fill(Eggshell.dark.Fade(.6));
    DrawShine(canvas, -20, -26, 26, -1.1);
    for (const auto& [x, turn] : {std::pair(-6., -1.25), {8., 1.3}, {2., -.9}})
        DrawLeaf(canvas, x, 60, 40, turn, Grain, .3);
}

void DrawHatchling(Canvas& canvas)
{
    const auto speckle = [&](std::initializer_list<Point> spots) {
        for (const auto& [x, y] : spots)
            canvas.Oval(x, y, 3.6, 3).Fill(BlueShell.dark.Fade(.75));
    };
    DrawBody(canvas, Down, [&] { canvas.Oval(0, -8, 39, 36).Rect({-38, 0, 76, 40}, 16); }, 12);
    const auto hat = [&] { // still on its head
        canvas.Move(-32, -32).Curve(-26, -70, 26, -70, 32, -32).Line(20, -24).Line(10, -35).Line(-2, -24);
        canvas.Line(-13, -35).Line(-23, -25).Close();
    };
    DrawBody(canvas, BlueShell, hat, 8);
    speckle({{-14, -44}, {4, -52}, {16, -40}});
    for (const double x : {-16., 16.}) {
        DrawEye(canvas, x, -8, 6.5);
        DrawBlush(canvas, x * 1.65, 3);
    }
    DrawBody(canvas, Bill, [&] { canvas.Move(-9, 0).Curve(-4, -6, 4, -6, 9, 0).Curve(5, 8, -5, 8, -9, 0); }, 4);
    const auto shell = [&] {
        canvas.Move(-50, 10).Line(-34, 24).Line(-20, 11).Line(-6, 25).Line(8, 11).Line(22, 25).Line(36, 11);
        canvas.Line(50, 20).Curve(50, 76, -50, 76, -50, 10);
    };
    DrawBody(canvas, BlueShell, shell, 14);
    speckle({{-34, 36}, {-20, 50}, {-12, 35}, {6, 46}, {18, 36}, {30, 44}, {36, 30}, {-2, 56}});
    BothSides(canvas, [&] { DrawLeaf(canvas, 46, 24, 26, -.9, Down, .8); });
}

void DrawChick(Canvas& canvas)
{
    for (const double x : {-12., 14.})
        DrawFoot(canvas, x, 60);
    DrawLeaf(canvas, -34, 12, 27, -.95, Down, .8);
    for (const double turn : {-.6, 0., .6})
        DrawLeaf(canvas, 10, -46, 18, turn, Down, .55);
    DrawBody(canvas, Down, [&] { canvas.Oval(-4, 20, 43, 32).Oval(10, -18, 35, 33); }, 14);
    DrawBody(canvas, Down, [&] { canvas.Move(2, 10).Curve(2, 38, -36, 42, -46, 14).Curve(-34, 18, -20, 4, 2, 10); }, 7);
    DrawBody(canvas, Bill, [&] { canvas.Lines({{42, -23}, {60, -13}, {42, -6}}).Close(); }, 4);
    DrawEye(canvas, 24, -22, 7);
    DrawBlush(canvas, 16, -7);
}

void DrawHen(Canvas& canvas)
{
    const Inside here(canvas, -5, 3, .91);
    for (const double x : {-4., 18.})
        DrawFoot(canvas, x, 60);
    for (const double turn : {1.35, .95, .5})
        DrawLeaf(canvas, 26, 12, 54, turn, Emerald, .45);
    for (const auto& [x, y, size] : {std::tuple(-18., -50., 8.), {-42., -48., 8.}, {-30., -54., 10.}})
        DrawBody(canvas, Scarlet, [&] { canvas.Oval(x, y, size, size); }, 5);
    const auto body = [&] {
        canvas.Move(-30, -48).Curve(-8, -48, -10, -12, 8, -8).Curve(26, -6, 36, -12, 48, -20);
        canvas.Curve(58, 14, 42, 50, 4, 50).Curve(-34, 50, -52, 24, -50, -24).Curve(-50, -40, -42, -48, -30, -48);
    };
    DrawBody(canvas, Rust, body, 14);
    DrawBody(canvas, Bill, [&] { canvas.Move(-48, -32).Line(-65, -21).Line(-48, -14).Close(); }, 4);
    DrawBody(canvas, Scarlet, [&] { canvas.Oval(-46, -5, 6.5, 9); }, 4);
    for (const auto& [x, y] : {std::pair(-32., 10.), {-20., 10.}, {-26., 20.}})
        canvas.Move(x - 5, y).Curve(x - 3, y + 7, x + 3, y + 7, x + 5, y).Stroke(Rust.light, 3);
    const auto wing = [&] {
        canvas.Move(-10, 10).Curve(6, 0, 26, 2, 42, 2).Curve(40, 12, 36, 14, 38, 18).Curve(32, 24, 28, 24, 28, 30);
        canvas.Curve(10, 40, -12, 34, -10, 10);
    };
    DrawBody(canvas, Rust, wing, 7);
    DrawEye(canvas, -32, -26, 6.5);
    DrawBlush(canvas, -26, -13);
}

void DrawDuck(Canvas& canvas)
{
    const Inside here(canvas, 0, 2);
    const auto tail = [&] { canvas.Move(36, 12).Curve(50, 4, 56, -6, 54, -18).Curve(68, -10, 70, 12, 54, 26); };
    DrawBody(canvas, Iron, tail, 5);
    const auto breast = [&] { canvas.Move(-44, 0).Curve(-60, 26, -46, 54, -10, 54).Line(10, 10).Line(-10, -6); };
    DrawBody(canvas, Rust, breast, 10);
    const auto body = [&] {
        canvas.Move(-22, 14).Curve(6, -6, 40, 16, 60, 8).Curve(62, 40, 36, 56, 4, 56).Curve(-26, 56, -36, 34, -22, 14);
    };
    DrawBody(canvas, Oat, body, 12);
    const auto wing = [&] { canvas.Move(-8, 16).Curve(16, 4, 36, 16, 54, 14).Curve(44, 40, 0, 48, -8, 16); };
    DrawBody(canvas, Feather, wing, 8);
    const auto patch = [&] {
        canvas.Move(24, 16).Curve(36, 18, 44, 17, 54, 14).Curve(48, 26, 40, 32, 28, 35).Curve(30, 28, 28, 20, 24, 16);
    };
    DrawBody(canvas, Azure, patch, 4);
    DrawBody(canvas, Plume, [&] { canvas.Rect({-46, -10, 38, 14}, 7); }, 4);
    DrawBody(canvas, Emerald, [&] { canvas.Oval(-26, -32, 26, 27).Rect({-42, -24, 30, 18}, 6); }, 12);
    const auto bill = [&] {
        canvas.Move(-46, -38).Curve(-54, -30, -62, -28, -66, -24).Curve(-66, -12, -50, -12, -44, -18).Close();
    };
    DrawBody(canvas, Down, bill, 4);
    DrawEye(canvas, -30, -38, 7);
    DrawShine(canvas, -12, -48, 12, .6);
}

void DrawSwan(Canvas& canvas)
{
    const Inside here(canvas, 0, 4, .95);
    const auto feathers = [&](std::initializer_list<double> turns, double length) {
        for (const double turn : turns)
            DrawLeaf(canvas, -8, 34, length, turn, Plume, .42);
    };
    const auto body = [&] {
        canvas.Move(-46, 22).Curve(-20, 10, 30, 30, 66, 10).Curve(62, 46, 36, 60, 0, 60);
        canvas.Curve(-34, 60, -50, 46, -46, 22);
    };
    DrawBody(canvas, Plume, body, 12);
    feathers({.35, .65, .95}, 76);
    feathers({.85, 1.15, 1.4}, 60);
    const auto neck = [&] { canvas.Move(-36, -36).Curve(-32, -60, -2, -58, -6, -32).Curve(-10, -8, -44, -4, -36, 30); };
    DrawCord(canvas, Plume, neck, 18);
    const auto bill = [&] { canvas.Move(-40, -44).Line(-62, -22).Curve(-54, -18, -44, -20, -34, -28).Close(); };
    DrawBody(canvas, Bill, bill, 4);
    canvas.Move(-42, -42).Line(-47, -35).Line(-38, -27).Line(-32, -34).Close().Fill(Ink);
    DrawEye(canvas, -27, -42, 4.5);
    const auto crown = [&] {
        canvas.Lines({{-30, -53}, {-36, -66}, {-26, -61}, {-19, -71}, {-13, -60}, {-3, -63}, {-8, -51}}).Close();
    };
    DrawBody(canvas, Gilt, crown, 4);
}

void DrawParrot(Canvas& canvas)
{
    for (const auto& [turn, tone] : {std::pair(2.35, Azure), {2.65, Scarlet}})
        DrawLeaf(canvas, 18, 14, 66, turn, tone, .34);
    DrawCord(canvas, Timber, [&] { canvas.Move(-58, 48).Curve(-20, 40, 10, 44, 60, 40); }, 11);
    DrawLeaf(canvas, -44, 46, 26, -.5);
    for (const double turn : {-.5, 0., .55})
        DrawLeaf(canvas, -8, -44, 24, turn, Down, .5);
    const auto body = [&] {
        canvas.Move(-12, -56).Curve(24, -58, 44, -16, 36, 18).Curve(28, 46, -20, 48, -32, 18);
        canvas.Curve(-40, -2, -44, -54, -12, -56);
    };
    DrawBody(canvas, Scarlet, body, 14);
    DrawBody(canvas, Cream, [&] { canvas.Oval(-18, -26, 17, 16); }, 4);
    const auto beak = [&] {
        canvas.Move(-30, -36).Curve(-54, -38, -60, -14, -48, 2).Curve(-44, -8, -36, -10, -28, -12).Close();
    };
    DrawBody(canvas, Iron, beak, 5);
    DrawEye(canvas, -17, -28, 7);
    const auto wing = [&] { canvas.Move(8, -10).Curve(36, -18, 46, 10, 34, 44).Curve(14, 40, 0, 14, 8, -10); };
    DrawBody(canvas, Azure, wing, 6);
    DrawBody(canvas, Down, [&] { canvas.Move(8, -10).Curve(36, -18, 44, 2, 37, 26).Curve(16, 26, 2, 12, 8, -10); }, 5);
    const auto shoulder = [&] { canvas.Move(8, -10).Curve(34, -20, 42, -4, 37, 12).Curve(20, 14, 4, 4, 8, -10); };
    DrawBody(canvas, Emerald, shoulder, 5);
    for (const double x : {-14., 4.})
        DrawBody(canvas, Bill, [&] { canvas.Oval(x, 41, 8, 6); }, 4);
}

void DrawOwl(Canvas& canvas)
{
    BothSides(canvas,
              [&] { DrawBody(canvas, Feather, [&] { canvas.Lines({{12, -40}, {40, -62}, {43, -24}}).Close(); }); });
    const auto body = [&] {
        canvas.Move(0, -54).Curve(56, -54, 54, -6, 48, 18).Curve(44, 50, 24, 60, 0, 60);
        canvas.Curve(-24, 60, -44, 50, -48, 18).Curve(-54, -6, -56, -54, 0, -54);
    };
    DrawBody(canvas, Feather, body, 14);
    DrawBody(canvas, Crumb, [&] { canvas.Oval(0, 28, 28, 28); }, 6);
    for (const auto& [x, y] : {std::pair(-12., 20.), {0., 20.}, {12., 20.}, {-6., 31.}, {6., 31.}, {0., 42.}})
        canvas.Move(x - 4, y).Curve(x - 3, y + 6, x + 3, y + 6, x + 4, y).Stroke(Feather.main, 3);
    BothSides(canvas, [&] {
        const auto wing = [&] { canvas.Move(46, -2).Curve(68, 14, 58, 44, 36, 50).Curve(30, 30, 34, 10, 46, -2); };
        DrawBody(canvas, Feather, wing, 6);
        DrawBody(canvas, Gilt, [&] { canvas.Oval(20, -18, 23, 23); }, 4); // its glasses
        DrawBody(canvas, Cream, [&] { canvas.Oval(20, -18, 16, 16); }, 4);
        DrawBall(canvas, Bill, 12, 60, 6);
    });
    for (const double x : {-17., 17.})
        DrawEye(canvas, x, -17, 10);
    DrawBody(canvas, Bill, [&] { canvas.Lines({{-8, -11}, {8, -11}, {0, 6}}).Close(); }, 4);
}

void DrawPeacock(Canvas& canvas)
{
    const auto fan = [&](int feathers, double reach, const Tone& tone) {
        for (int feather = 0; feather < feathers; ++feather) { // from the sides to the middle
            const double aside = 1 - double(feather / 2) / (feathers / 2), length = reach * (1 - .3 * aside * aside);
            const Inside here(canvas, 0, 32, 1, (feather % 2 ? 1.45 : -1.45) * aside);
            const auto outline = [&] {
                canvas.Move(0, 0).Curve(-8, -30, -22, -length, 0, -length).Curve(22, -length, 8, -30, 0, 0);
            };
            DrawBody(canvas, tone, outline, 6);
            for (const auto& [size, colour] : {std::pair(9.5, Gilt.main), {7., Azure.light}, {4.5, Azure.dark}})
                canvas.Oval(0, 15 - length, size * .85, size).Fill(colour);
        }
    };
    fan(11, 92, Emerald);
    fan(9, 64, Lime);
    for (const double x : {-8., 8.})
        DrawFoot(canvas, x, 62);
    for (const double turn : {-.55, 0., .55}) {
        const Inside crest(canvas, 0, -26, 1, turn);
        DrawCord(canvas, Royal, [&] { canvas.Move(0, 0).Line(0, -18); }, 3);
        DrawBall(canvas, Gilt, 0, -21, 4.5);
    }
    const auto body = [&] {
        canvas.Move(9, -12).Curve(8, 10, 27, 20, 26, 38).Curve(24, 58, -24, 58, -26, 38);
        canvas.Curve(-27, 20, -8, 10, -9, -12).Close().Oval(0, -18, 16, 15);
    };
    DrawBody(canvas, Royal, body, 10);
    for (const auto& [x, y] :
         {std::pair(-8., 22.), {8., 22.}, {-15., 33.}, {0., 33.}, {15., 33.}, {-8., 44.}, {8., 44.}})
        canvas.Move(x - 5, y).Curve(x - 4, y + 7, x + 4, y + 7, x + 5, y).Stroke(BlueShell.main, 3);
    for (const double x : {-7., 7.})
        DrawEye(canvas, x, -20, 4.8);
    DrawBody(canvas, Gilt, [&] { canvas.Lines({{-5, -14}, {5, -14}, {0, -4}}).Close(); }, 3);
}

constexpr OwnEmoji Items[] = {
    {"🥚", DrawEgg},  {"🐣", DrawHatchling}, {"🐤", DrawChick}, {"🐔", DrawHen},     {"🦆", DrawDuck},
    {"🦢", DrawSwan}, {"🦜", DrawParrot},    {"🦉", DrawOwl},   {"🦚", DrawPeacock},
};

} // namespace

std::span<const OwnEmoji> BirdItems()
{
    return Items;
}

} // namespace fernhill::art
