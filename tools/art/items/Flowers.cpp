#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

constexpr Tone Petal{White, Rgb(0xF4EFFA), Rgb(0x9C8DB8)}, Coral{Rgb(0xFFB3A0), Rgb(0xF5657A), Rgb(0xA52A4C)},
    Yellow{Rgb(0xFFEE80), Rgb(0xFFC022), Rgb(0xBF6E12)}, Crimson{Rgb(0xFF6F70), Rgb(0xD6213E), Rgb(0x7C1230)},
    Violet{Rgb(0xDDB8F7), Rgb(0xA06BDB), Rgb(0x583396)}, Blossom{Rgb(0xFFF0F4), Rgb(0xFBA9C4), Rgb(0xB8527F)},
    DeepLeaf{Rgb(0xB4EBC4), Rgb(0x4CB490), Rgb(0x1C6A5E)}, Soil{Rgb(0xB5774A), Rgb(0x84502F), Rgb(0x4E2B1B)};

void DrawSprout(Canvas& canvas)
{
    DrawBody(canvas, Soil,
             [&] { canvas.Move(-46, 56).Curve(-44, 30, -18, 28, 0, 28).Curve(18, 28, 44, 30, 46, 56).Close(); });
    for (const auto& [x, y] : {std::pair(-20., 44.), {6., 48.}, {24., 42.}})
        canvas.Oval(x, y, 4, 3).Fill(Soil.light);
    DrawCord(canvas, Foliage, [&] { canvas.Move(0, 36).Curve(-4, 18, 2, 8, 0, -8); }, 9);
    DrawLeaf(canvas, 0, -4, 62, -1, Foliage, .62);
    DrawLeaf(canvas, 0, -4, 68, .8, Foliage, .62);
}

void DrawLeaves(Canvas& canvas)
{
    constexpr Tone Fresh{Rgb(0x8FEFA0), Rgb(0x16AC6C), Rgb(0x07584A)};
    DrawCord(canvas, Fresh, [&] { canvas.Move(-34, 62).Curve(-22, 36, -4, 8, 8, -14); }, 10);
    for (const auto& [x, y, length, turn] :
         {std::tuple(-12., 24., 66., -1.02), {6., -6., 66., -.1}, {2., -2., 70., .98}, {-16., 34., 82., 1.46}})
        DrawLeaf(canvas, x, y, length, turn, Fresh, .6);
    const Inside ladybird(canvas, 28, 26, 1, 1.1);
    canvas.Oval(0, -15, 10, 8).Fill(Ink);
    canvas.Oval(0, 0, 17, 18).Fill(Ink);
    canvas.Oval(0, 1, 14.5, 15.5).Fill(Rgb(0xF5302E));
    canvas.Move(0, -14).Line(0, 16).Stroke(Ink, 3.5);
    BothSides(canvas, [&] { canvas.Oval(7.5, 2, 4, 4).Fill(Ink); });
    canvas.Oval(-8, -7, 3.5, 3).Fill(White);
}

void DrawClover(Canvas& canvas)
{
    DrawCord(canvas, Foliage, [&] { canvas.Move(2, 6).Curve(4, 28, 12, 46, 28, 58); }, 8);
    for (int leaf = 0; leaf < 4; ++leaf) {
        const Inside here(canvas, 0, -6, 1, Pi / 4 + leaf * Pi / 2);
        const auto heart = [&] {
            canvas.Move(0, 0).Curve(-44, -20, -36, -64, -14, -60).Curve(-5, -58, 0, -52, 0, -45);
            canvas.Curve(0, -52, 5, -58, 14, -60).Curve(36, -64, 44, -20, 0, 0);
        };
        DrawBody(canvas, Foliage, heart);
        const Inside mark(canvas, 0, -10, .55);
        heart();
        canvas.Fill(Rgb(0xF0FBC8).Fade(.4));
    }
}

// Blossoms alone, for the bouquet too

void DrawDaisyHead(Canvas& canvas)
{
    DrawPetals(canvas, 11, 59, 23, .8, Petal);
    DrawBody(canvas, Yellow, [&] { canvas.Oval(0, 0, 20, 19); }, 8);
    for (const auto& [x, y] : {std::pair(-6., -6.), {4., -8.}, {-2., 2.}, {8., 1.}, {2., 9.}, {-9., 5.}})
        canvas.Oval(x, y, 2, 2).Fill(Yellow.dark.Fade(.6));
}

void DrawTulipHead(Canvas& canvas, const Tone& tone)
{
    DrawBody(canvas, tone, [&] { canvas.Move(0, 14).Curve(-24, 0, -20, -46, 0, -62).Curve(20, -46, 24, 0, 0, 14); });
    BothSides(canvas, [&] {
        DrawBody(canvas, tone,
                 [&] { canvas.Move(0, 18).Curve(-6, -10, 14, -40, 34, -56).Curve(44, -26, 42, 16, 0, 18); });
    });
}

void DrawRoseHead(Canvas& canvas)
{
    DrawPetals(canvas, 5, 56, 62, .75, Crimson, .3);
    for (const auto& [x, y, width, height, turn] : {std::tuple(-15., -6., 27., 31., -.25),
                                                    {16., -4., 26., 30., .3},
                                                    {-2., 14., 32., 22., 0.},
                                                    {3., -12., 21., 20., .3},
                                                    {-5., -8., 16., 17., -.3},
                                                    {2., -12., 9., 10., .5}})
        DrawBody(canvas, Crimson, [&] { canvas.Oval(x, y, width, height, turn); }, 8);
}

void DrawHibiscusHead(Canvas& canvas)
{
    for (int petal = 0; petal < 5; ++petal) {
        const Inside here(canvas, 0, 0, 1, petal * 2 * Pi / 5);
        DrawBody(canvas, Violet, [&] {
            canvas.Move(0, 0).Curve(-18, -14, -40, -40, -27, -54).Curve(-20, -64, -12, -56, -7, -62);
            canvas.Curve(0, -70, 8, -56, 14, -61).Curve(24, -64, 42, -44, 0, 0);
        });
        canvas.Lines({{-9, -16}, {-7, -40}, {0, -26}, {0, -48}, {4, -27}, {11, -38}, {9, -16}}).Close();
        canvas.Fill(Rgb(0xC92A7C)); // its heart runs out in rays
    }
    canvas.Oval(0, 0, 19, 19).Fill(Rgb(0x96165C));
    DrawCord(canvas, Yellow, [&] { canvas.Move(0, 2).Curve(8, -12, 16, -20, 28, -30); }, 9);
    for (const auto& [x, y] : {std::pair(22., -38.), {36., -38.}, {36., -25.}, {29., -31.}})
        DrawBall(canvas, Yellow, x, y, 6);
}

// Two leaves that look out from below a blossom
void DrawCollar(Canvas& canvas, double y, double length, double turn)
{
    for (const int side : {-1, 1})
        DrawLeaf(canvas, 0, y, length, side * turn, Foliage, .52);
}

void DrawDaisy(Canvas& canvas)
{
    DrawCollar(canvas, 12, 74, 1.95);
    const Inside head(canvas, 0, -4);
    DrawDaisyHead(canvas);
}

void DrawTulip(Canvas& canvas)
{
    DrawCord(canvas, Foliage, [&] { canvas.Move(0, 4).Line(0, 60); }, 8);
    DrawLeaf(canvas, 0, 62, 84, -.72, Foliage, .42);
    DrawLeaf(canvas, 0, 62, 78, .76, Foliage, .42);
    const Inside head(canvas, 0, -1);
    canvas.Scale(1.16, 1.02);
    DrawTulipHead(canvas, Coral);
}

void DrawSunflower(Canvas& canvas)
{
    DrawCollar(canvas, 24, 62, 2.15);
    const Inside head(canvas, 0, -3);
    DrawPetals(canvas, 12, 64, 22, 0, Yellow, Pi / 12);
    DrawPetals(canvas, 12, 58, 24, 0, Yellow);
    DrawBody(canvas, Cocoa, [&] { canvas.Oval(0, 0, 26, 25); }, 8);
    for (int seed = 0; seed < 26; ++seed) {
        const double reach = 4.3 * std::sqrt(seed), angle = seed * 2.4;
        canvas.Oval(reach * std::cos(angle), reach * std::sin(angle), 1.9, 1.9).Fill(Grain.main.Fade(.75));
    }
}

void DrawRose(Canvas& canvas)
{
    DrawCord(canvas, Foliage, [&] { canvas.Move(0, 10).Curve(2, 30, -2, 44, -8, 62); }, 9);
    DrawLeaf(canvas, -2, 54, 62, -1.2, Foliage, .6);
    DrawLeaf(canvas, 0, 48, 62, 1.1, Foliage, .6);
    const Inside head(canvas, 0, -17, .87);
    DrawRoseHead(canvas);
}

void DrawHibiscus(Canvas& canvas)
{
    DrawLeaf(canvas, 0, 0, 69, Pi, Foliage, .6);
    DrawCollar(canvas, 0, 69, 1.88);
    DrawHibiscusHead(canvas);
}

void DrawWaterLily(Canvas& canvas)
{
    const Inside here(canvas, 0, 4, .86);
    canvas.Oval(0, 36, 70, 26).Fill(Glaze.dark);
    canvas.Oval(0, 35, 67, 23).Fill(Glaze.light);
    DrawBody(canvas, Foliage, [&] { canvas.Oval(0, 32, 59, 19); });
    const auto petals = [&](std::initializer_list<double> turns, double y, double length) {
        for (const double turn : turns) {
            const Inside petal(canvas, 0, y, 1, turn);
            DrawBody(canvas, Blossom, [&] {
                canvas.Move(0, 4).Curve(-length * .36, -length * .25, -length * .3, -length * .74, 0, -length);
                canvas.Curve(length * .3, -length * .74, length * .36, -length * .25, 0, 4);
            });
        }
    };
    petals({-1.22, 1.22, -.8, .8, -.38, .38, 0}, 30, 88);
    DrawBody(canvas, Yellow, [&] { canvas.Oval(0, -10, 18, 14); }, 5);
    petals({-1.05, 1.05, -.52, .52, 0}, 39, 54);
}

void DrawBouquet(Canvas& canvas)
{
    constexpr Tone Wrap{Rgb(0xE4F6FB), Rgb(0x8CCFE6), Rgb(0x2F7A9E)};
    const auto put = [&](const auto& drawHead, double x, double y, double scale, double turn) {
        const Inside here(canvas, x, y, scale, turn);
        drawHead(canvas);
    };
    const auto drawTulip = [](Canvas& where) { DrawTulipHead(where, Yellow); };
    DrawBody(canvas, Wrap, [&] { // the paper behind the flowers
        canvas.Move(-10, 46).Line(-65, -10).Curve(-40, -34, 40, -34, 65, -10).Line(10, 46).Close();
    });
    for (const double turn : {-1., -.62, 0., .62, 1.})
        DrawLeaf(canvas, 0, 4, 70, turn, DeepLeaf, .4);
    put(drawTulip, -20, -28, .56, -.3);
    put(drawTulip, 20, -28, .56, .3);
    put(DrawHibiscusHead, -36, -8, .46, -.3);
    put(DrawDaisyHead, 36, -8, .5, 0);
    put(DrawRoseHead, 0, -6, .54, 0);
    DrawBody(canvas, Wrap, [&] {
        canvas.Move(-65, -2).Curve(-44, 20, -20, 10, 0, 24).Curve(20, 10, 44, 20, 65, -2).Line(11, 46).Line(28, 65);
        canvas.Line(-28, 65).Line(-11, 46).Close();
    });
    DrawBow(canvas, 0, 42, 32, Icing);
}

constexpr OwnEmoji Items[] = {
    {"🌱", DrawSprout},    {"🌿", DrawLeaves}, {"🍀", DrawClover},   {"🌼", DrawDaisy},     {"🌷", DrawTulip},
    {"🌻", DrawSunflower}, {"🌹", DrawRose},   {"🌺", DrawHibiscus}, {"🪷", DrawWaterLily}, {"💐", DrawBouquet},
};

} // namespace

std::span<const OwnEmoji> FlowerItems()
{
    return Items;
}

} // namespace fernhill::art
