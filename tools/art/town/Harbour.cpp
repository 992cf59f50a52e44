#include "art/Dice.h"
#include "art/town/Landmarks.h"
#include "art/town/Seaside.h"

#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

void DrawFoam(Canvas& canvas, double x, double y, double width)
{
    for (const auto& [lower, strength, share] : {std::tuple(4., .45, 1.), {0., .9, .86}})
        canvas.Oval(x, y + lower, width / 2 * share, width * .045 + 3).Fill(White.Fade(strength));
}

void DrawWaves(Canvas& canvas, double width, double y)
{
    for (double x = -width / 2; x < width / 2 - 18; x += 40)
        canvas.Move(x, y + std::fmod(x + 400, 3) * 2)
            .Curve(x + 7, y - 6, x + 15, y - 6, x + 22, y)
            .Stroke(White.Fade(.75), 3);
}

void DrawDeckPlanks(Canvas& canvas, const Dress& dress, double half, double top, double bottom)
{
    constexpr double Pitch = 18;
    const int count = int((bottom - top) / Pitch);
    for (int i = 0; i < count; ++i) {
        const double share = double(i) / count;
        if (dress.isRuin && share > .3 && share < .72 && i % 9 != 4)
            continue;
        Inside plank(canvas, 0, top + i * Pitch, 1, dress.isRuin ? (i % 3 - 1) * .06 : 0);
        canvas.Rect({5 - half, 7, 2 * half, 18}, 4).Fill(Night.Fade(.2));
        canvas.Rect({-half, 0, 2 * half, 16.4}, 4)
            .Fill(Down(0, 17, {i % 3 ? Rgb(0xEDC08A) : Rgb(0xE0AE74), Rgb(0xCB935B)}));
    }
}

void DrawPier(Canvas& canvas, const Dress& dress)
{
    constexpr double Top = -232, Bottom = 214;
    for (double y = Top + 30; y < Bottom - 10; y += 70)
        for (const double x : {-48., 48.})
            canvas.Rect({x - 8, y, 16, 46}, 6).Fill(Down(y, y + 46, {Rgb(0x8A6244), Rgb(0x4E6E78)}));
    DrawDeckPlanks(canvas, dress, 46, Top, Bottom);
    for (double y = Top + 6; y < Bottom + 10; y += 70)
        for (const double x : {-49., 49.}) {
            canvas.Rect({x - 8, y - 22, 16, 34}, 6)
                .Fill(Down(y - 22, y + 12, {White, Mix(dress.colours.roof, White, .1)}));
            canvas.Oval(x, y - 21, 8, 5).Fill(dress.isRuin ? Stone.light : dress.colours.awning);
            if (dress.look == 2) // each second post has a light
                canvas.Oval(x, y - 26, 8, 8).Fill(Glow(x - 2, y - 28, 10, {White, Honey.main}));
            if (dress.isRuin || y + 70 >= Bottom + 10)
                continue;
            if (dress.look == 1)
                canvas.Rect({x - 3, y - 14, 6, 72}, 3).Fill(White);
            else
                canvas.Move(x, y - 12).Curve(x + 3, y + 12, x + 3, y + 36, x, y + 58).Stroke(Rope, 4.5);
        }
    if (!dress.isRuin)
        DrawLifebuoy(canvas, -38, Bottom - 46, 13, 8);
}

void DrawCauseway(Canvas& canvas, const Dress& dress)
{
    constexpr double Half = 50, Top = -132, Bottom = 126;
    Dice dice(21);
    for (const double side : {-1., 1.})
        for (double y = Top; y < Bottom + 14; y += 21) {
            const double x = side * (Half + dice.Between(2, 14)), size = dice.Between(13, 21);
            canvas.Oval(x, y + 7, size + 5, size * .62).Fill(White.Fade(.6));
            canvas.Oval(x, y, size, size * .74)
                .Fill(Down(y - size, y + size, {Mix(dress.colours.wall, Stone.light, .8), Stone.dark}));
        }
    const auto slab = [&](double y, double lower) {
        canvas.Rect({-Half, y + 5 + lower, 2 * Half, 29}, 6).Fill(Shaded(Stone.dark));
        canvas.Rect({-Half, y + lower, 2 * Half, 27}, 6)
            .Fill(Down(y, y + 27, {Rgb(0xF3EBDC), Mix(Stone.light, dress.colours.wall, .3)}));
        canvas.Move(dice.Between(-24, -4), y + 3 + lower)
            .Line(dice.Between(-16, 4), y + 24 + lower)
            .Move(dice.Between(12, 30), y + 3 + lower)
            .Line(dice.Between(14, 30), y + 24 + lower);
        canvas.Stroke(Stone.main, 2.6);
    };
    for (int i = 0; i < 9; ++i)
        if (!dress.isRuin || i < 2 || i > 6)
            slab(Top + i * 28.5, 0);
    if (dress.isRuin) { // the sea has taken its middle
        for (const auto& [x, y, size] :
             {std::tuple(-24., -44., 24.), {22., -10., 27.}, {-16., 32., 25.}, {30., 52., 20.}}) {
            canvas.Oval(x, y + 8, size + 8, size * .6).Fill(White.Fade(.7));
            canvas.Oval(x, y, size, size * .7).Fill(Down(y - size, y + size, {Stone.light, Stone.dark}));
        }
        return;
    }
    for (const double x : {-Half + 2, Half - 2}) {
        if (dress.look == 1)
            canvas.Rect({x - 6, Top - 10, 12, Bottom - Top}, 5).Fill(Down(Top, Bottom, {White, Stone.light}));
        if (dress.look == 2)
            canvas.Move(x, Top - 18).Curve(x + 4, Top + 60, x + 4, Bottom - 80, x, Bottom - 36).Stroke(Rope, 6);
    }
    for (const double y : {Top + 4, Bottom - 18})
        for (const double x : {-Half + 2, Half - 2}) {
            canvas.Rect({x - 8, y - 30, 16, 36}, 5).Fill(Down(y - 30, y + 6, {White, Stone.main}));
            canvas.Oval(x, y - 34, 9, 9).Fill(Glow(x - 2, y - 36, 11, {White, Honey.main}));
        }
}

// It is white-banded, and far too tall. On the wreck its upper half hangs down.
void DrawFunnel(Canvas& canvas, const Dress& dress)
{
    constexpr double Height = 168, Break = 84;
    const auto piece = [&](double from, double to) {
        Inside part(canvas);
        canvas.Lines({{-24, -from}, {24, -from}, {24, -to}, {8, -to - 7}, {-4, -to + 3}, {-24, -to - 5}})
            .Close()
            .Clip();
        canvas.Rect({-19, -Height, 38, Height + 4}, 5)
            .Fill(Down(-Height, 0, {Mix(dress.colours.awning, White, .2), dress.colours.awning}));
        canvas.Rect({-19, -130, 38, 21}).Rect({-19, -102, 38, 5}).Fill(White);
        canvas.Rect({-22, -Height - 6, 44, 27}, 4).Fill(ShipIron);
        canvas.Rect({-14, -Height + 24, 6, Height}, 3).Fill(White.Fade(.35));
        canvas.Rect({8, -Height - 6, 11, Height + 8}).Fill(Night.Fade(.14));
    };
    if (!dress.isRuin) {
        canvas.Move(-20, -136).Line(-66, -4).Move(20, -136).Line(52, -42).Stroke(ShipIron.Fade(.7), 2.4);
        return piece(-8, Height + 20);
    }
    piece(-8, Break);
    Inside fallen(canvas, -16, -Break, 1, -2.5);
    canvas.Translate(14, Break);
    piece(Break, Height + 20);
}

void DrawDeckRail(Canvas& canvas, double from, double to, double y, double slope)
{
    for (double x = from; x <= to; x += 17)
        canvas.Rect({x - 1.8, y + slope * (x - from) - 17, 3.6, 20}).Fill(White);
    for (const double up : {17., 9.})
        canvas.Move(from, y - up).Line(to, y + slope * (to - from) - up).Stroke(White, 3.4);
}

void DrawSaloon(Canvas& canvas, const Dress& dress)
{
    const auto window = [&](double x, double y, double width, double height) {
        DrawWindow(canvas, x, y, width, height, true);
        if (dress.isRuin)
            canvas.Rect({x - width / 2, y, width, height}, 3).Fill(Gloom);
    };
    canvas.Rect({-94, -112, 172, 58}, 8).Fill(Down(-112, -56, {White, Rgb(0xE9DCC4)}));
    for (int i = 0; i < 5; ++i)
        window(-74 + i * 30, -101, 19, 24);
    canvas.Rect({-92, -106, 168, 7}).Fill(Night.Fade(.16));
    canvas.Rect({-104, -120, 192, 13}, 5).Fill(Lit(-120, -107, dress.colours.awning));
    DrawDeckRail(canvas, -98, -47, -119, 0);
    canvas.Rect({18, -160, 60, 42}, 6).Fill(Down(-160, -118, {White, Linen})); // the wheelhouse
    for (const double x : {32., 49., 65.})
        window(x, -150, 11, 17);
    canvas.Rect({20, -155, 56, 5}).Fill(Night.Fade(.16));
    canvas.Rect({10, -169, 76, 12}, 5).Fill(Lit(-169, -157, dress.colours.roof));
    if (dress.isRuin)
        return;
    canvas.Move(-92, -139).Curve(-88, -126, -58, -126, -52, -139).Close().Fill(Lit(-139, -126, Honey.main)); // her boat
    canvas.Move(-95, -140).Line(-49, -140).Stroke(White, 5);
    DrawLifebuoy(canvas, 48, -128, 6, 4.2);
}

// Seaweed and barnacles have grown up her side, and somebody has nailed boards over a hole.
void DrawNeglect(Canvas& canvas)
{
    canvas.Oval(58, -38, 21, 15).Fill(Hollow);
    for (const auto& [y, turn] : {std::pair(-46., .1), {-32., -.12}}) {
        Inside board(canvas, 58, y, 1, turn);
        canvas.Rect({-32, -6, 64, 12}, 3).Fill(Lit(-6, 6, Wood.light));
        canvas.Oval(-26, 0, 2.2, 2.2).Oval(26, 0, 2.2, 2.2).Fill(Bark);
    }
    Dice dice(5);
    for (double x = -116; x < 112; x += 13) {
        const double tall = dice.Between(8, 26);
        canvas.Move(x, 0).Curve(x - 6, -tall * .4, x + 7, -tall * .7, x + dice.Between(-4, 4), -tall);
        canvas.Stroke(int(x) % 2 ? Rgb(0x4F7A3C) : Rgb(0x7E9A3F), 7);
    }
}

// A proud little steamer whose funnel is far too tall.
void DrawFerry(Canvas& canvas, const Dress& dress)
{
    const auto& [paint, wall, trim] = dress.colours;
    Inside boat(canvas, 0, 0, 1, dress.isRuin ? .06 : 0);
    DrawFoam(canvas, 0, -2, 300);
    const auto hull = [&]() -> Canvas& {
        canvas.Move(-146, -58)
            .Curve(-60, -52, 60, -54, 152, -72)
            .Curve(146, -34, 126, -2, 108, 0)
            .Line(-112, 0)
            .Curve(-134, -4, -144, -30, -146, -58);
        return canvas.Close();
    };
    {
        Inside funnel(canvas, -24, -116, 1, -.06);
        DrawFunnel(canvas, dress);
        for (const auto& [x, y, radius] : {std::tuple(-6., -192., 15.), {-22., -216., 20.}, {-44., -238., 24.}})
            if (!dress.isRuin)
                canvas.Oval(x, y, radius, radius * .88).Fill(White.Fade(.72));
    }
    DrawSaloon(canvas, dress);
    DrawDeckRail(canvas, -140, -100, -56, .05);
    DrawDeckRail(canvas, 82, 144, -60, -.13);
    hull().Fill(Down(-70, 0, {Mix(paint, White, .3), paint, Shaded(paint, .2)}));
    {
        const Inside side(canvas, hull);
        for (const double y : {-46., -30.})
            canvas.Move(-150, y).Curve(-60, y + 5, 60, y + 3, 154, y - 11).Stroke(Shaded(paint, .4).Fade(.4), 2.2);
        canvas.Rect({-160, -16, 330, 20}).Fill(Shaded(Berry.main, .2));
        canvas.Rect({-160, -21, 330, 5}).Fill(White);
        if (dress.isRuin)
            DrawNeglect(canvas);
    }
    canvas.Move(-150, -58).Curve(-60, -52, 60, -54, 156, -72).Stroke(Honey.main, 7);
    if (dress.look == 1) { // a wheel at her side
        canvas.Oval(-20, -34, 40, 38).Fill(White);
        for (int i = 0; i < 8; ++i) {
            Inside paddle(canvas, -20, -34, 1, i * Pi / 4);
            canvas.Rect({-4, -33, 8, 28}, 3).Fill(trim);
        }
        canvas.Oval(-20, -34, 9, 9).Fill(Honey.main);
    }
    if (dress.look == 2) // a sail at her bow
        canvas.Move(122, -168)
            .Curve(158, -130, 166, -96, 160, -78)
            .Line(122, -74)
            .Close()
            .Fill(Down(-168, -72, {White, Linen}));
    for (const double x : {-110., -64., -18., 28., 74.})
        if (!dress.isRuin || x < 28)
            canvas.Oval(x, -37, 8, 8).FillAndStroke(dress.isRuin ? ShipIron : Rgb(0xBFE4F0), Honey.main, 3.5);
    canvas.Move(120, -68).Line(120, dress.look == 2 ? -172 : -126).Move(-128, -58).Line(-128, -112).Stroke(Bark, 4);
    if (dress.isRuin)
        return;
    canvas.Lines({{122, -126}, {150, -116}, {122, -106}}).Close().Fill(Honey.main);
    canvas.Lines({{-126, -112}, {-100, -103}, {-126, -94}}).Close().Fill(trim);
    DrawWaves(canvas, 290, 10);
}

using enum LandmarkDrawing::Decay;
constexpr LandmarkDrawing Drawings[] = {
    {"pier", 66, 270, 252, Own, DrawPier},
    {"causeway", 98, 182, 168, Own, DrawCauseway},
    {"ferry", 168, 382, 24, Own, DrawFerry},
};

} // namespace

void DrawLifebuoy(Canvas& canvas, double x, double y, double radius, double thickness)
{
    canvas.Oval(x, y, radius, radius).Stroke(White, thickness);
    for (int i = 0; i < 4; ++i)
        canvas.Arc(x, y, radius, i * Pi / 2 + .1, i * Pi / 2 + .8).Stroke(Rgb(0xE4525F), thickness);
}

std::span<const LandmarkDrawing> HarbourPlaces()
{
    return Drawings;
}

} // namespace fernhill::art
