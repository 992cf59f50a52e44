#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

void DrawEar(Canvas& canvas, double x, double turn, int pairs)
{
    constexpr double Pitch = 19;
    const Inside ear(canvas, x, 58, 1, turn);
    const double top = -34 - pairs * Pitch;
    DrawCord(canvas, Grain, [&] { canvas.Move(0, 0).Curve(-2, -14, 0, -30, 0, top); }, 4);
    DrawBody(canvas, Grain, [&] { canvas.Oval(0, top - 8, 9.5, 17); }, 7);
    for (int pair = 0; pair < pairs; ++pair)
        for (const double side : {-1., 1.}) {
            const Inside grain(canvas, side * 11, top + 14 + pair * Pitch, 1, side * .5);
            DrawBody(canvas, Grain, [&] { canvas.Oval(0, 0, 10, 16.5); }, 7);
        }
}

void DrawWheat(Canvas& canvas)
{
    DrawLeaf(canvas, -6, 60, 64, -1.1, Foliage, .36);
    DrawLeaf(canvas, 6, 60, 54, .95, Foliage, .36);
    DrawEar(canvas, -8, -.5, 3);
    DrawEar(canvas, 2, .2, 4);
}

void DrawFlour(Canvas& canvas)
{
    constexpr Tone Linen{Rgb(0xFFF0CC), Rgb(0xEBC88E), Rgb(0x97632E)};
    DrawCord(canvas, Timber, [&] { canvas.Move(12, -36).Line(36, -60); }, 11); // a scoop
    DrawBody(canvas, Cream,
             [&] { canvas.Move(-46, -26).Curve(-30, -62, 26, -62, 46, -26).Curve(30, -8, -30, -8, -46, -26); });
    const auto sack = [&] {
        canvas.Move(-46, -26)
            .Curve(-30, -10, 30, -10, 46, -26)
            .Curve(48, -4, 62, 18, 61, 46)
            .Curve(60, 68, 44, 61, 30, 62);
        canvas.Curve(10, 66, -10, 66, -30, 62).Curve(-44, 61, -60, 68, -61, 46).Curve(-62, 18, -48, -4, -46, -26);
    };
    DrawBody(canvas, Linen, sack, 15);
    DrawCord(canvas, Linen, [&] { canvas.Move(-46, -27).Curve(-30, -10, 30, -10, 46, -27); }, 13);
    const Inside print(canvas, 0, 17, .56);
    DrawEar(canvas, 0, -.35, 3);
    DrawEar(canvas, 0, .35, 3);
}

void DrawDough(Canvas& canvas)
{
    constexpr Tone Raw{Rgb(0xFFFBE8), Rgb(0xFAE4AE), Rgb(0xBE8845)};
    DrawBowl(canvas, 2, 60, Glaze, [&] {
        DrawCord(canvas, Timber, [&] { canvas.Move(20, -6).Line(48, -54); }, 12); // a wooden spoon
        const auto heap = [&] {
            canvas.Move(-52, 8).Curve(-62, -22, -40, -36, -28, -36).Curve(-14, -56, 20, -52, 26, -30);
            canvas.Curve(48, -32, 60, -10, 52, 8).Curve(30, 24, -30, 24, -52, 8);
        };
        DrawBody(canvas, Raw, heap, 15);
        canvas.Move(-28, -34).Curve(-14, -34, -4, -26, -2, -14).Stroke(Raw.dark.Fade(.75), 3.5);
        canvas.Move(26, -29).Curve(17, -27, 12, -21, 12, -14).Stroke(Raw.dark.Fade(.75), 3.5);
        DrawShine(canvas, -4, -40, 20, -.1);
    });
}

void DrawFlatbread(Canvas& canvas)
{
    constexpr Tone Baked{Rgb(0xFFF4CE), Rgb(0xFDD894), Rgb(0xA85C22)};
    const auto bread = [&] { // patted flat by hand
        canvas.Move(-67, 4).Curve(-71, -30, -44, -56, -8, -55).Curve(26, -62, 62, -40, 65, -8);
        canvas.Curve(73, 26, 42, 56, 8, 55).Curve(-28, 62, -66, 38, -67, 4);
    };
    {
        const Inside below(canvas, 0, 4);
        DrawBody(canvas, Crust, bread, 4); // its thickness
    }
    const Inside above(canvas, 0, -2);
    DrawBody(canvas, Baked, bread, 6);
    for (const auto& [x, length] :
         {std::pair(-42., 18.), {-21., 35.}, {0., 43.}, {21., 35.}, {42., 18.}}) // from the grill
        canvas.Oval(x, -x * .1, length, 5.5, -1.05).Fill(Crust.dark.Fade(.85));
}

void SlicePath(Canvas& canvas, double x, double y)
{
    canvas.Move(x - 26, y + 40).Line(x - 26, y - 4).Curve(x - 46, y - 14, x - 38, y - 42, x, y - 42);
    canvas.Curve(x + 38, y - 42, x + 46, y - 14, x + 26, y - 4).Line(x + 26, y + 40);
    canvas.Curve(x + 26, y + 46, x - 26, y + 46, x - 26, y + 40).Close();
}

void DrawLoaf(Canvas& canvas)
{
    constexpr Tone Brown{Rgb(0xF0A861), Rgb(0xC76C30), Rgb(0x74341A)};
    const auto slices = [&] {
        for (int slice = 0; slice <= 12; ++slice)
            SlicePath(canvas, 30 - slice * 4.4, -12 + slice * 1.4);
    };
    DrawBody(canvas, Brown, slices, 12);
    for (const double x : {6., 24., 42.})
        canvas.Move(x - 14, -50).Curve(x + 2, -48, x + 10, -38, x + 12, -26).Stroke(Crumb.main, 6);
    const Inside front(canvas, -23, 9);
    DrawBody(canvas, Brown, [&] { SlicePath(canvas, 0, 0); }, 4);
    canvas.Scale(.82, .82);
    SlicePath(canvas, 0, 0);
    canvas.Fill(Down(-42, 46, {Crumb.light, Crumb.main}));
    for (const auto& [x, y] : {std::pair(-12., -16.), {8., -22.}, {14., 4.}, {-8., 12.}, {4., 28.}})
        canvas.Oval(x, y, 3.5, 2.5).Fill(Crumb.dark.Fade(.45));
}

void DrawBaguette(Canvas& canvas)
{
    const Inside turned(canvas, 0, 0, 1, -.72);
    DrawBody(canvas, Crust, [&] { canvas.Rect({-76, -23, 154, 46}, 23); }, 14);
    for (const double x : {-2., 25., 51.}) {
        canvas.Move(x - 11, -14)
            .Curve(x, -9, x + 8, 2, x + 11, 14)
            .StrokeTwice(Crust.dark.Fade(.6), 12, Crumb.light, 7.5);
    }
    constexpr Tone Wrap{White, Rgb(0xF1F4F6), Rgb(0x6E8CA6)};
    const auto sleeve = [&] {
        canvas.Move(-70, -26).Line(-12, -30).Line(-4, -16).Line(-12, -2).Line(-3, 14).Line(-12, 30).Line(-70, 26);
        canvas.Curve(-79, 12, -79, -12, -70, -26);
    };
    DrawBody(canvas, Wrap, sleeve);
    const Inside clipped(canvas, sleeve);
    for (const double x : {-68., -51., -34., -17.})
        canvas.Rect({x, -40, 8, 80}).Fill(RedFruit.main.Fade(.85));
}

void DrawCroissant(Canvas& canvas)
{
    constexpr Tone Golden{Rgb(0xFFDF84), Rgb(0xF8A02A), Rgb(0x98420F)};
    const Inside tilted(canvas, -4, 1, 1, -.4);
    const auto line = [&](double angle, double across) { // on a crescent that thins out towards its ends
        const double reach = 34 * std::pow(std::max(0., std::cos(angle * .7)), .75) * across;
        canvas.Line((46 + reach) * std::sin(angle), 28 - (43 + reach) * std::cos(angle));
    };
    const auto fold = [&](double middle, double half) {
        constexpr int Parts = 48;
        const auto pillow = [&] {
            for (int part = 0; part < Parts; ++part) {
                const double turn = 2 * Pi * part / Parts, x = std::cos(turn), y = std::sin(turn);
                const double squarer = 1 / std::pow(std::pow(std::abs(x), 3) + std::pow(std::abs(y), 3), 1 / 3.);
                line(middle + half * x * squarer, 1.12 * y * squarer);
            }
            canvas.Close();
        };
        DrawBody(canvas, Golden, pillow, 11);
    };
    for (const double side : {-1., 1.}) {
        fold(side * 1.72, .46);
        fold(side * 1.22, .46);
        fold(side * .66, .48);
    }
    fold(0, .5);
    for (const double shine : {-1.34, -.78, -.12, .76}) {
        for (const double across : {.82, .62, .4})
            line(shine, across);
        canvas.Stroke(Cream.light.Fade(.8), 7);
    }
}

void DrawPretzel(Canvas& canvas)
{
    constexpr Tone Lye{Rgb(0xFFB75C), Rgb(0xCF681C), Rgb(0x6F2A0E)};
    const auto dough = [&] { // from end to end; both lie on the belly
        canvas.Move(-35, 34).Curve(-28, 14, -12, 4, 0, -6).Curve(14, -18, 8, -50, 32, -50);
        canvas.Curve(60, -50, 64, -16, 50, 14).Curve(38, 38, 20, 47, 0, 47);
        canvas.Curve(-20, 47, -38, 38, -50, 14).Curve(-64, -16, -60, -50, -32, -50);
        canvas.Curve(-8, -50, -14, -18, 0, -6).Curve(12, 4, 28, 14, 35, 34);
    };
    DrawCord(canvas, Lye, dough, 23);
    for (const int side : {1, -1}) { // the arms once more, where they cross each other and the belly
        const Inside crossing(canvas);
        cairo_set_antialias(canvas.Cairo(), CAIRO_ANTIALIAS_NONE); // a soft cut would show
        canvas.Rect({-70, -37, 140, 107}).Clip();
        cairo_set_antialias(canvas.Cairo(), CAIRO_ANTIALIAS_DEFAULT);
        const auto arm = [&] {
            canvas.Move(35 * side, 34).Curve(28 * side, 14, 12 * side, 4, 0, -6);
            canvas.Curve(-14 * side, -18, -8 * side, -50, -32 * side, -50);
        };
        DrawCord(canvas, Lye, arm, 23);
    }
    constexpr Point Salt[] = {{-55, -26}, {-52, 2}, {55, -28}, {53, 0},  {-12, -26}, {14, -25}, {0, -4},
                              {-27, 17},  {26, 16}, {-10, 48}, {12, 47}, {-34, -48}, {34, -49}};
    for (const auto& [x, y] : Salt)
        canvas.Rect({x - 4, y - 4, 8, 8}, 2.5).Fill(White);
}

void DrawPancakes(Canvas& canvas)
{
    constexpr Tone Batter{Rgb(0xFFEBB0), Rgb(0xF7C05E), Rgb(0xAB6220)};
    constexpr Tone Syrup{Rgb(0xEB9638), Rgb(0xB9571B), Rgb(0x74300F)};
    DrawPlate(canvas, 46, 64, Glaze);
    for (int cake = 0; cake < 4; ++cake)
        DrawBody(canvas, Batter, [&] { canvas.Rect({(cake % 2 ? 2. : -2.) - 54, 27. - cake * 18, 108, 25}, 12.5); }, 7);
    const Inside top(canvas, 0, -24, 1.06);
    DrawBody(canvas, Batter, [&] { canvas.Oval(0, 0, 50, 18); }, 4);
    const auto syrup = [&] {
        canvas.Move(-38, -2).Curve(-36, -17, 36, -17, 40, 0).Curve(41, 8, 36, 10, 35, 22).Curve(35, 31, 22, 31, 22, 22);
        canvas.Curve(22, 12, 10, 12, 4, 13).Curve(-3, 14, -4, 22, -4, 36).Curve(-4, 46, -18, 46, -18, 36);
        canvas.Curve(-18, 16, -38, 14, -38, -2);
    };
    DrawBody(canvas, Syrup, syrup, 5);
    DrawBody(canvas, Grain, [&] { canvas.Rect({-15, -20, 30, 21}, 5); }, 5); // butter
    canvas.Rect({-14, -19, 28, 10}, 4).Fill(Rgb(0xFFF8CE));
    DrawBall(canvas, BlueFruit, 30, -8, 9);
    DrawBall(canvas, BlueFruit, 40, 2, 8);
    DrawBall(canvas, RedFruit, -31, -5, 9);
}

void DrawCupcake(Canvas& canvas)
{
    constexpr Tone Cup{Rgb(0xA8ECE0), Rgb(0x43B8B2), Rgb(0x1D6C74)};
    DrawBody(canvas, Cup, [&] { canvas.Lines({{-48, 4}, {48, 4}, {35, 61}, {-35, 61}}).Close(); });
    for (const double x : {-.66, -.33, 0., .33, .66})
        canvas.Move(x * 48, 8).Line(x * 35, 59).Stroke(Cup.dark.Fade(.5), 3.5);
    for (const auto& [y, width, height] : {std::tuple(2., 57., 21.), {-20., 43., 18.}, {-38., 28., 14.}})
        DrawBody(canvas, Icing, [&] { canvas.Oval(0, y, width, height, -.1); }, 9);
    for (const auto& [x, y, size] :
         {std::tuple(-33., 1., 4.), {-4., 9., 4.}, {28., 1., 4.}, {-18., -22., 3.5}, {15., -16., 3.5}})
        DrawBall(canvas, Gilt, x, y, size);
    DrawBall(canvas, RedFruit, 0, -51, 13);
}

void DrawPie(Canvas& canvas)
{
    const auto dish = [&] { canvas.Move(-58, 10).Line(58, 10).Line(46, 46).Curve(42, 54, -42, 54, -46, 46).Close(); };
    DrawBody(canvas, Glaze, dish);
    canvas.Move(-50, 31).Curve(-30, 41, 30, 41, 50, 31).Stroke(White.Fade(.8), 4);
    canvas.Oval(0, -5, 54, 32).FillAndKeep(RedFruit.dark);
    {
        const Inside filling(canvas);
        canvas.Clip();
        constexpr Point Cherries[] = {{-19, -23}, {19, -23}, {-38, -6}, {0, -6},
                                      {38, -6},   {-19, 11}, {19, 11},  {0, 24}};
        for (const auto& [x, y] : Cherries)
            DrawBall(canvas, RedFruit, x, y, 12);
        for (const double tilt : {-1., 1.})
            for (const double x : {-38., 0., 38.})
                DrawCord(canvas, Crust, [&] { canvas.Move(x - tilt * 42, -44).Line(x + tilt * 42, 32); }, 7);
    }
    constexpr int Crimps = 20;
    for (int crimp = 0; crimp < Crimps; ++crimp) { // from the back to the front
        const double angle = -Pi / 2 + (crimp % 2 ? 1 : -1) * ((crimp + 1) / 2) * 2 * Pi / Crimps;
        DrawBody(canvas, Crust, [&] { canvas.Oval(57 * std::cos(angle), -4 + 34 * std::sin(angle), 9.5, 8); }, 5);
    }
}

void DrawCakeSlice(Canvas& canvas)
{
    const Inside here(canvas, 0, 5, .96);
    DrawPlate(canvas, 42, 64, China, true);
    DrawBody(canvas, Cocoa, [&] { canvas.Lines({{34, 2}, {54, -24}, {54, 18}, {34, 46}}).Close(); }, 4);
    DrawBody(canvas, Sponge, [&] { canvas.Lines({{-54, -8}, {34, 2}, {34, 46}, {-54, 32}}).Close(); }, 5);
    canvas.Lines({{-54, 10}, {34, 20}, {34, 32}, {-54, 22}}).Fill(RedFruit.main);
    canvas.Lines({{-54, 13}, {34, 23}, {34, 29}, {-54, 19}}).Fill(Cream.light);
    const auto icing = [&] {
        canvas.Move(-58, -10).Curve(-40, -22, 10, -40, 36, -44).Curve(50, -46, 60, -34, 56, -22);
        canvas.Curve(54, -10, 46, -6, 42, 4).Curve(40, 18, 27, 18, 26, 6).Curve(22, 12, 10, 14, 8, 2);
        canvas.Curve(4, 14, -10, 14, -12, 0).Curve(-16, 8, -28, 8, -30, -3).Curve(-36, 4, -58, 2, -58, -10);
    };
    DrawBody(canvas, Cocoa, icing, 7);
    canvas.Move(-42, -14).Curve(-26, -20, -10, -26, 2, -29).Stroke(White.Fade(.55), 5);
    DrawBody(canvas, Cream, [&] { canvas.Oval(24, -24, 22, 11).Oval(24, -31, 15, 8); }, 5);
    DrawStrawberry(canvas, 22, -58, 36, .1);
}

// One floor of a cake, its icing running down in so many drips.
void DrawTier(Canvas& canvas, double top, double bottom, double radius, int drips)
{
    const auto front = [&](double x) { return radius * .26 * std::sqrt(std::max(0., 1 - x * x / radius / radius)); };
    const auto lid = [&] {
        canvas.Move(-radius, top).Curve(-radius, top - radius * .35, radius, top - radius * .35, radius, top);
    };
    DrawBody(canvas, Cream, [&] {
        lid();
        canvas.Line(radius, bottom);
        canvas.Curve(radius, bottom + radius * .35, -radius, bottom + radius * .35, -radius, bottom);
    });
    const double step = 2 * radius / drips;
    const auto icing = [&] {
        lid();
        for (int drip = 0; drip < drips; ++drip) {
            const double x = radius - drip * step, next = x - step;
            const double low = top + front(x - step / 2) + (drip % 2 ? 17 : 9);
            canvas.Curve(x, low, next, low, next, top + front(next));
        }
    };
    DrawBody(canvas, Icing, icing, 5);
}

void DrawCandle(Canvas& canvas, double x, double y)
{
    const Inside here(canvas, x, y);
    DrawCord(canvas, Glaze, [&] { canvas.Move(0, 0).Line(0, -17); }, 6);
    canvas.Move(0, -46).Curve(9, -33, 7, -22, 0, -22).Curve(-7, -22, -9, -33, 0, -46);
    canvas.StrokeAndFill(Rgb(0xC65A12), 4, Down(-44, -22, {Rgb(0xFF9A1F), Rgb(0xFFF3A0)}));
}

void DrawPartyCake(Canvas& canvas)
{
    const Inside here(canvas, 0, 2);
    DrawBody(canvas, Gilt, [&] { canvas.Lines({{-14, 48}, {14, 48}, {26, 65}, {-26, 65}}).Close(); });
    DrawPlate(canvas, 42, 64, Gilt, true);
    DrawTier(canvas, 8, 36, 53, 7);
    for (int pearl = -3; pearl <= 3; ++pearl)
        DrawBall(canvas, Gilt, pearl * 14.5, 46 - pearl * pearl * .6, 4);
    for (const auto& [x, y] : {std::pair(-43., -2.), {43., -2.}, {-25., 9.}, {25., 9.}})
        DrawBall(canvas, RedFruit, x, y, 9);
    DrawTier(canvas, -20, 2, 31, 5);
    DrawBall(canvas, RedFruit, 0, 17, 9);
    for (const auto& [x, y] : {std::pair(-17., -23.), {17., -23.}, {0., -19.}})
        DrawCandle(canvas, x, y);
}

constexpr OwnEmoji Items[] = {
    {"🌾", DrawWheat},     {"🥣", DrawDough},     {"🫓", DrawFlatbread}, {"🍞", DrawLoaf},    {"🥖", DrawBaguette},
    {"🥐", DrawCroissant}, {"🥨", DrawPretzel},   {"🥞", DrawPancakes},  {"🧁", DrawCupcake}, {"🥧", DrawPie},
    {"🍰", DrawCakeSlice}, {"🎂", DrawPartyCake}, {"🌾🛍️", DrawFlour},
};

} // namespace

std::span<const OwnEmoji> BakeryItems()
{
    return Items;
}

} // namespace fernhill::art
