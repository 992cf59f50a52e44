// What stands on the roofs at the edge of the town; see RoofThings.cpp for the shops in its middle.

#include "art/town/HouseParts.h"

#include <cmath>

namespace fernhill::art {
namespace {

void DrawApple(Canvas& canvas)
{
    constexpr Colour Skin = Rgb(0xE4493F);
    canvas.Rect({-36, -8, 72, 15}, 6).Fill(Down(-8, 7, {Wood.main, Wood.dark}));
    const auto apple = [&](double drop) {
        canvas.Move(0, -90 + drop).Curve(-18, -104 + drop, -62, -104 + drop, -62, -58 + drop);
        canvas.Curve(-62, -24 + drop, -34, -2 + drop, -16, -4 + drop).Curve(-6, -7 + drop, 6, -7 + drop, 16, -4 + drop);
        canvas.Curve(34, -2 + drop, 62, -24 + drop, 62, -58 + drop)
            .Curve(62, -104 + drop, 18, -104 + drop, 0, -90 + drop);
    };
    apple(4);
    canvas.Fill(Rgb(0x8E1F28));
    apple(0);
    canvas.Fill(Down(-100, -4, {Rgb(0xF7705C), Skin, Rgb(0xC22F34)}));
    canvas.Oval(0, -90, 17, 6).Fill(Rgb(0x9C2730));
    canvas.Move(0, -90).Curve(-2, -106, 6, -114, 12, -120).Stroke(Rgb(0x6B4328), 9);
    canvas.Move(8, -106).Curve(24, -132, 54, -128, 62, -114).Curve(48, -96, 24, -96, 8, -106);
    canvas.Fill(Down(-130, -98, {Rgb(0xA5DA6E), Rgb(0x5BA845)}));
    canvas.Move(14, -108).Curve(28, -116, 42, -116, 54, -114).Stroke(Rgb(0x3F8A3A), 3);
    canvas.Oval(-36, -72, 9, 17, .35).Fill(White.Fade(.6));
}

// It has found the warmest place of the row.
void DrawCat(Canvas& canvas)
{
    constexpr Colour Fur = Rgb(0xF0A04B), Stripe = Rgb(0xC9702A);
    canvas.Rect({-52, -2, 110, 11}, 4).Fill(Down(-2, 9, {Wood.main, Wood.dark}));
    canvas.Move(30, -8).Curve(62, 0, 78, -14, 66, -34).StrokeTwice(Mix(Stripe, Bark, .2), 16, Fur, 11);
    canvas.Move(-40, 2).Curve(-44, -40, 44, -52, 46, 2).Close();
    canvas.FillAndStroke(Down(-40, 2, {Mix(Fur, White, .25), Fur}), Mix(Stripe, Bark, .35), 4);
    for (const double x : {2., 16., 30.})
        canvas.Move(x, -36 + std::abs(x - 8) * .3).Line(x + 3, -20);
    canvas.Stroke(Stripe, 6);
    const Inside head(canvas, -30, -24);
    for (const double side : Sides) {
        canvas.Lines({{side * 6, -16}, {side * 21, -36}, {side * 24, -8}})
            .Close()
            .FillAndStroke(Fur, Mix(Stripe, Bark, .35), 4);
        canvas.Lines({{side * 12, -16}, {side * 19, -27}, {side * 20, -12}}).Close().Fill(Rgb(0xF9C4B4));
    }
    canvas.Oval(0, 0, 27, 22).FillAndStroke(Down(-22, 22, {Mix(Fur, White, .3), Fur}), Mix(Stripe, Bark, .35), 4);
    canvas.Oval(0, 9, 13, 9).Fill(Rgb(0xFFF1DC));
    canvas.Move(-4, -19).Line(-3, -11).Move(4, -19).Line(3, -11).Stroke(Stripe, 4);
    for (const double side : Sides) {
        canvas.Arc(side * 11, -3, 5, .1, Pi - .1).Stroke(Ink, 3);
        canvas.Move(side * 14, 7).Line(side * 30, 4).Move(side * 14, 10).Line(side * 29, 12).Stroke(White.Fade(.85), 2);
    }
    canvas.Oval(0, 4, 3.6, 2.8).Fill(Rgb(0xD4596A));
}

// It looks out through the slit.
void DrawTelescope(Canvas& canvas)
{
    constexpr Colour Brass = Rgb(0xF2B63C);
    canvas.Lines({{-20, 4}, {-4, -26}, {4, -26}, {20, 4}}).Close().Fill(Down(-26, 4, {Wood.main, Wood.dark}));
    const Inside tube(canvas, 0, -30, 1, -.72);
    canvas.Rect({-52, -8, 34, 16}, 5).Fill(Rgb(0x4A4256));
    canvas.Rect({-28, -14, 60, 28}, 6).Fill(Down(-14, 14, {Mix(Brass, White, .6), Brass, Mix(Brass, Bark, .4)}));
    canvas.Rect({24, -20, 64, 40}, 7).Fill(Down(-20, 20, {Rgb(0x9AD0DE), Rgb(0x3C93A0), Rgb(0x24606E)}));
    canvas.Rect({82, -25, 16, 50}, 6).Fill(Down(-25, 25, {Mix(Brass, White, .5), Brass, Mix(Brass, Bark, .45)}));
    canvas.Rect({22, -21, 9, 42}, 3).Fill(Brass);
    canvas.Oval(98, 0, 6, 20).Fill(Rgb(0xDFF4FF));
    canvas.Rect({-10, -22, 30, 9}, 4).Fill(Rgb(0x4A4256));
    canvas.Oval(0, 0, 9, 9).Fill(Mix(Brass, Bark, .45));
}

void DrawGreatLantern(Canvas& canvas)
{
    constexpr Colour Iron = Rgb(0x3F5F76), Edge = Rgb(0x2A4152);
    DrawLampShine(canvas, 0, -68, 78);
    canvas.Rect({-40, -10, 80, 17}, 6).Fill(Down(-10, 7, {Iron, Edge}));
    canvas.Lines({{-32, -10}, {-45, -92}, {45, -92}, {32, -10}})
        .Close()
        .FillAndStroke(Down(-92, -10, {Rgb(0xFFF3B8), Rgb(0xFBC650)}), Edge, 7);
    canvas.Move(0, -92).Line(0, -10).Move(-39, -52).Line(39, -52).Stroke(Edge, 4.5);
    canvas.Move(0, -18).Curve(-15, -32, -4, -44, 0, -62).Curve(4, -44, 15, -32, 0, -18).Fill(Rgb(0xF28C3A));
    canvas.Move(0, -18).Curve(-7, -28, -2, -34, 0, -44).Curve(2, -34, 7, -28, 0, -18).Fill(White);
    canvas.Move(-60, -86)
        .Curve(-40, -96, -28, -122, -16, -128)
        .Line(16, -128)
        .Curve(28, -122, 40, -96, 60, -86)
        .Close();
    canvas.Fill(Down(-128, -86, {Mix(Iron, White, .35), Iron}));
    canvas.Rect({-20, -136, 40, 11}, 5).Fill(Edge);
    canvas.Oval(0, -144, 11, 11).Stroke(Rgb(0xF2B63C), 6);
}

// A film camera with two reels; its light falls to the right.
void DrawProjector(Canvas& canvas)
{
    constexpr Colour Case = Rgb(0x4B4A6B), Reel = Rgb(0x6B6A92);
    canvas.Lines({{58, -38}, {95, -60}, {95, -8}, {58, -26}}).Close().Fill(Honey.light.Fade(.75));
    for (const double x : {-24., 0., 24.})
        canvas.Move(0, -18).Line(x, 6).Stroke(Wood.dark, 7);
    for (const auto& [x, radius] : {std::pair(-30., 26.), {24., 30.}}) {
        const double y = -52 - radius;
        canvas.Oval(x, y, radius, radius).Fill(Mix(Case, Ink, .3));
        canvas.Oval(x, y, radius - 4, radius - 4).Fill(Down(y - radius, y + radius, {Mix(Reel, White, .35), Reel}));
        for (int i = 0; i < 5; ++i)
            canvas.Oval(x + radius * .52 * std::cos(i * Pi * .4 + .3), y + radius * .52 * std::sin(i * Pi * .4 + .3),
                        radius * .2, radius * .2);
        canvas.Fill(Mix(Case, Ink, .35));
        canvas.Oval(x, y, 4, 4).Fill(Honey.main);
    }
    canvas.Rect({-48, -58, 92, 44}, 8).Fill(Mix(Case, Ink, .3));
    canvas.Rect({-46, -58, 88, 40}, 7).Fill(Down(-58, -18, {Mix(Case, White, .25), Case}));
    canvas.Rect({38, -44, 24, 24}, 4).Fill(Rgb(0xF2B63C));
    canvas.Oval(-24, -38, 10, 10).Fill(Rgb(0xE4645A));
    canvas.Rect({-4, -46, 32, 6}, 3).Rect({-4, -34, 22, 6}, 3).Fill(White.Fade(.5));
}

// As the firemen wear them, but for a giant.
void DrawFireHelmet(Canvas& canvas)
{
    constexpr Colour Red = Rgb(0xE04A3C), Dark = Rgb(0x96262B), Brass = Rgb(0xF5C24C);
    canvas.Rect({-34, -8, 68, 14}, 6).Fill(Down(-8, 6, {Wood.main, Wood.dark}));
    canvas.Move(-80, -14).Curve(-60, -34, 60, -34, 82, -8).Curve(60, 2, -60, 0, -80, -14).Close().Fill(Dark);
    canvas.Move(-54, -22).Curve(-58, -108, 58, -108, 54, -22).Curve(30, -12, -30, -12, -54, -22).Close();
    canvas.Fill(Down(-90, -16, {Rgb(0xFF9080), Red, Dark}));
    for (const double x : {-34., 34.})
        canvas.Move(x, -20).Curve(x, -54, x * .6, -76, x * .2, -84);
    canvas.Stroke(Dark.Fade(.6), 4);
    canvas.Move(-12, -86)
        .Curve(-10, -106, 10, -106, 12, -86)
        .Line(9, -20)
        .Line(-9, -20)
        .Close()
        .Fill(Mix(Red, White, .16));
    canvas.Move(0, -18).Curve(-32, -30, -24, -62, -22, -68).Line(0, -78).Line(22, -68).Curve(24, -62, 32, -30, 0, -18);
    canvas.FillAndStroke(Down(-78, -18, {Rgb(0xFFF0B4), Brass}), Rgb(0xA8691A), 4);
    canvas.Move(0, -28).Curve(-16, -38, -6, -52, 0, -66).Curve(6, -52, 16, -38, 0, -28).Fill(Rgb(0xE8562F));
    canvas.Oval(-32, -62, 6, 14, .4).Fill(White.Fade(.55));
}

constexpr RoofThing Things[] = {
    {"apple", 132, DrawApple},         {"cat", 66, DrawCat},
    {"telescope", 116, DrawTelescope}, {"lantern", 158, DrawGreatLantern},
    {"projector", 118, DrawProjector}, {"fire helmet", 104, DrawFireHelmet},
};

} // namespace

std::span<const RoofThing> MoreRoofThings()
{
    return Things;
}

} // namespace fernhill::art
