#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

constexpr Tone Roast{Rgb(0xD08A54), Rgb(0x955430), Rgb(0x4F2616)}, Brew{Rgb(0xB06A3C), Rgb(0x6E3A20), Rgb(0x3F1E12)},
    Milky{Rgb(0xF2C796), Rgb(0xCB8A54), Rgb(0x7C4626)}, Foam{Rgb(0xFFFDF4), Rgb(0xFFEFD6), Rgb(0xC08A58)},
    Shake{Rgb(0xFFD3DE), Rgb(0xFB93B4), Rgb(0xB04A78)}, Sunny{Rgb(0xFFF0A0), Rgb(0xFFC53A), Rgb(0xB9701A)},
    Lagoon{Rgb(0xA8ECE0), Rgb(0x3FB4B0), Rgb(0x1B6870)}, Azure{Rgb(0xA9D4F8), Rgb(0x4B8FD8), Rgb(0x27508E)};

void DrawBean(Canvas& canvas, double x, double y, double size, double turn)
{
    const Inside here(canvas, x, y, size / 30, turn);
    DrawBody(canvas, Roast, [&] { canvas.Oval(0, 0, 30, 21); }, 11);
    canvas.Move(-28, 3).Curve(-12, -11, 8, 12, 28, -3).Stroke(Roast.dark, 6);
    canvas.Move(-22, -5).Curve(-10, -14, 4, -1, 14, 0).Stroke(Roast.light.Fade(.7), 3.5);
}

void HeartPath(Canvas& canvas, double x, double y, double size)
{
    canvas.Move(x, y + size).Curve(x - size * 1.8, y - size * .1, x - size * .9, y - size * 1.3, x, y - size * .4);
    canvas.Curve(x + size * .9, y - size * 1.3, x + size * 1.8, y - size * .1, x, y + size);
}

// Its opening is at 0, 0 and its handle at the right; `steep` is how much of the drink one sees.
void DrawCup(Canvas& canvas, const Tone& tone, double radius, double height, double foot, const Tone& drink,
             double steep = .3)
{
    const auto handle = [&] {
        const double outer = radius * 1.7;
        canvas.Move(radius * .85, height * .22).Curve(outer, 0, outer, height * .8, radius * .7, height * .7);
    };
    const auto body = [&] {
        canvas.Move(-radius, 0).Curve(-radius, height * .62, -foot * 1.15, height, -foot * .8, height);
        canvas.Curve(-foot * .4, height + 4, foot * .4, height + 4, foot * .8, height);
        canvas.Curve(foot * 1.15, height, radius, height * .62, radius, 0).Close();
    };
    DrawCord(canvas, tone, handle, radius * .24);
    DrawBody(canvas, tone, body, 12);
    canvas.Oval(0, 0, radius + Rim, radius * steep + Rim).Fill(tone.dark);
    canvas.Oval(0, 0, radius, radius * steep).Fill(Mix(tone.light, White, .4));
    canvas.Oval(0, 1, radius - 5, radius * steep - 4).Fill(drink.dark);
    canvas.Oval(0, 3, radius - 7, radius * steep - 6).Fill(drink.main);
}

void DrawBeans(Canvas& canvas)
{
    DrawLeaf(canvas, 0, -2, 66, -.95, Foliage, .6);
    DrawLeaf(canvas, 0, -2, 66, .8, Foliage, .6);
    DrawBean(canvas, 34, 4, 38, -1.05);
    DrawBean(canvas, -34, 2, 38, .95);
    DrawBean(canvas, 0, 34, 42, -.2);
}

void DrawGroundCoffee(Canvas& canvas)
{
    const auto heap = [&] { canvas.Move(-40, -16).Curve(-30, -44, -8, -52, 4, -50).Curve(22, -48, 36, -30, 40, -16); };
    const auto bag = [&] {
        canvas.Move(-46, -20).Curve(-20, -10, 20, -10, 46, -20).Line(42, 20).Line(48, 56);
        canvas.Curve(20, 64, -20, 64, -48, 56).Line(-42, 20).Close();
    };
    DrawBody(canvas, Azure, [&] { canvas.Lines({{-44, -26}, {44, -26}, {40, 0}, {-40, 0}}).Close(); });
    DrawCord(canvas, Timber, [&] { canvas.Move(14, -22).Line(42, -58); }, 12); // a spoon
    DrawBody(canvas, Brew, heap);
    for (const auto& [x, y] : {std::pair(-18., -30.), {0., -40.}, {12., -28.}, {-4., -24.}, {26., -24.}})
        canvas.Oval(x, y, 3, 2.4).Fill(Roast.light);
    DrawBody(canvas, Azure, bag, 14);
    DrawBody(canvas, Foam, [&] { canvas.Oval(0, 24, 28, 26); }, 5);
    DrawBean(canvas, 0, 24, 18, -.6);
}

void DrawEspresso(Canvas& canvas)
{
    DrawPlate(canvas, 40, 64, Sunny);
    DrawBody(canvas, Foam, [&] { canvas.Rect({-57, 20, 20, 19}, 4); }, 5); // sugar
    const Inside cup(canvas, 0, -22);
    DrawCup(canvas, Sunny, 37, 58, 24, Brew);
    canvas.Move(-24, 1).Curve(-18, -6, 8, -8, 20, -3).Stroke(Roast.light, 4);
}

void DrawCoffee(Canvas& canvas)
{
    const Inside cup(canvas, -11, -38);
    DrawCup(canvas, Lacquer, 46, 96, 46, Brew);
    HeartPath(canvas, -4, 52, 19);
    canvas.Fill(Foam.light);
    canvas.Move(-28, 1).Curve(-20, -7, 6, -9, 22, -4).Stroke(Roast.light, 4.5);
}

void DrawCappuccino(Canvas& canvas)
{
    DrawPlate(canvas, 38, 66, Lagoon);
    const Inside cup(canvas, -5, -18);
    DrawCup(canvas, Lagoon, 50, 64, 28, Roast, .5);
    canvas.Oval(0, 2, 38, 16).Fill(Milky.main);
    const Inside flat(canvas, 0, 2);
    canvas.Scale(1, .62);
    HeartPath(canvas, 0, 0, 20);
    canvas.Fill(Foam.light);
}

// Straight sides that come closer towards the foot.
void GlassPath(Canvas& canvas, double top, double halfTop, double bottom, double halfBottom)
{
    canvas.Move(-halfTop, top).Line(halfTop, top).Line(halfBottom, bottom - 6);
    canvas.Curve(halfBottom - 2, bottom + 2, 2 - halfBottom, bottom + 2, -halfBottom, bottom - 6).Close();
}

// Leans to the right and bends at x, y.
void DrawStraw(Canvas& canvas, const Tone& tone, double x, double y)
{
    DrawCord(canvas, tone, [&] { canvas.Move(x - 14, y + 52).Line(x, y).Line(x + 20, y - 7); }, 9);
}

// To take away: a clear cup with a domed lid, and what it is on its sleeve.
void DrawIcedCoffee(Canvas& canvas)
{
    constexpr Tone Clear{White, Rgb(0xBFE8F8), Rgb(0x3F8DBB)};
    DrawCord(canvas, Enamel, [&] { canvas.Move(2, -30).Line(16, -66); }, 12);
    DrawBody(canvas, Clear, [&] { canvas.Move(-40, -30).Curve(-36, -62, 36, -62, 40, -30).Close(); }, 8); // its dome
    canvas.Oval(-17, -42, 7, 5, -.5).Fill(White);
    DrawBody(canvas, Roast, [&] { GlassPath(canvas, -28, 44, 66, 30); });
    {
        const Inside clipped(canvas);
        GlassPath(canvas, -25, 41, 62, 28);
        canvas.Clip();
        canvas.Cover(Down(-24, 60, {Rgb(0x6A2A12), Rgb(0xC06A30), Rgb(0xF2B878)}));
        for (const auto& [x, y, turn] : {std::tuple(-22., -13., -.2), {4., -9., .25}, {29., -14., -.3}}) {
            const Inside ice(canvas, x, y, 1, turn);
            canvas.Rect({-12, -12, 24, 24}, 6).Fill(Rgb(0xD9F1FB).Fade(.92));
            canvas.Rect({-8, -8, 11, 7}, 3).Fill(White);
        }
    }
    DrawBody(canvas, Crumb, [&] { GlassPath(canvas, 8, 41, 50, 33); }, 8);
    DrawBean(canvas, 0, 27, 17, -.6);
    DrawBody(canvas, Clear, [&] { canvas.Rect({-50, -36, 100, 13}, 6); }, 6);
}

void DrawMilkshake(Canvas& canvas)
{
    DrawStraw(canvas, Lacquer, 28, -54);
    DrawBody(canvas, Glass, [&] { canvas.Oval(0, 56, 30, 7); }, 5);
    DrawBody(canvas, Glass, [&] { canvas.Rect({-8, 38, 16, 16}, 4); }, 5);
    DrawBody(canvas, Shake, [&] { GlassPath(canvas, -20, 42, 46, 19); }, 14);
    for (const double x : {-.36, 0., .36})
        canvas.Move(x * 42, 0).Line(x * 20, 40).Stroke(Shake.dark.Fade(.3), 4);
    for (const auto& [y, width, height] : {std::tuple(-17., 47., 15.), {-31., 34., 13.}, {-43., 20., 10.}})
        DrawBody(canvas, Cream, [&] { canvas.Oval(-1, y, width, height, -.08); }, 7);
    DrawStrawberry(canvas, -5, -60, 26, .2);
    canvas.Move(-31, 2).Line(-21, 32).Stroke(White.Fade(.8), 6);
}

void DrawPot(Canvas& canvas)
{
    const auto body = [&] {
        canvas.Move(-18, -32).Line(18, -32).Curve(24, -10, 34, 10, 28, 40);
        canvas.Line(-28, 40).Curve(-34, 10, -24, -10, -18, -32);
    };
    DrawCord(canvas, Gilt, [&] { canvas.Move(22, -22).Curve(54, -30, 52, 18, 24, 18); }, 8);
    DrawCord(canvas, Azure, [&] { canvas.Move(-20, 14).Curve(-40, 10, -34, -20, -48, -26); }, 11);
    DrawBody(canvas, Azure, body);
    DrawBody(canvas, Gilt, [&] { canvas.Move(-20, -30).Curve(-16, -46, 16, -46, 20, -30).Close(); }, 5);
    DrawBall(canvas, Gilt, 0, -46, 6);
    HeartPath(canvas, 0, -7, 12);
    canvas.Fill(Foam.light);
}

void DrawCoffeeForTwo(Canvas& canvas)
{
    DrawPlate(canvas, 38, 66, Gilt, true);
    {
        const Inside pot(canvas, 0, -12);
        DrawPot(canvas);
    }
    for (const int side : {-1, 1}) {
        const Inside cup(canvas, side * 30, 14);
        canvas.Scale(side, 1);
        DrawCup(canvas, side < 0 ? Lacquer : Lagoon, 22, 32, 14, Brew);
    }
    DrawBody(canvas, Icing, [&] { HeartPath(canvas, 0, 44, 13); }, 5); // a biscuit
}

constexpr OwnEmoji Items[] = {
    {"🫘", DrawBeans},        {"🫘🥄", DrawGroundCoffee}, {"☕🫘", DrawEspresso}, {"☕", DrawCoffee},
    {"☕🥛", DrawCappuccino}, {"🧋", DrawIcedCoffee},     {"🥤", DrawMilkshake},  {"☕☕", DrawCoffeeForTwo},
};

} // namespace

std::span<const OwnEmoji> CafeItems()
{
    return Items;
}

} // namespace fernhill::art
