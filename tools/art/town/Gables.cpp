#include "art/town/HouseParts.h"

namespace fernhill::art {
namespace {

// A wall above the eaves, its outline covered by thick boards or coping stones. `outline` runs from the left to the
// right.
template <class Outline>
void DrawCoped(Canvas& canvas, const HousePlan& plan, double rise, const Outline& outline)
{
    outline();
    canvas.Fill(Down(-rise, 8, {Mix(plan.wall, White, .35), plan.wall}));
    struct Board {
        Colour colour;
        double width, lower;
    };
    for (const Board& board :
         {Board{Mix(plan.roof, Bark, .42), 19, 6}, {plan.roof, 17, 0}, {Mix(plan.roof, White, .4), 5, -5}}) {
        Inside here(canvas, 0, board.lower);
        outline();
        canvas.Stroke(board.colour, board.width);
    }
}

void DrawPlainGable(Canvas& canvas, const HousePlan& plan, double rise)
{
    DrawGable(canvas, plan, plan.width + 4, rise);
    DrawRoofWindow(canvas, plan, 0, -rise * .52, 36, 36);
}

void DrawStepped(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double q = plan.width / 2, low = -rise * .3, middle = -rise * .65;
    DrawCoped(canvas, plan, rise, [&] {
        canvas.Lines({{-q, 6},
                      {-q, low},
                      {-q * .66, low},
                      {-q * .66, middle},
                      {-q * .34, middle},
                      {-q * .34, -rise},
                      {q * .34, -rise},
                      {q * .34, middle},
                      {q * .66, middle},
                      {q * .66, low},
                      {q, low},
                      {q, 6}});
    });
    if (plan.clock)
        DrawClock(canvas, plan, 0, -rise * .41, 29);
    else
        DrawRoundWindow(canvas, plan, 0, -rise * .5, 19);
}

void DrawBarn(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    DrawCoped(canvas, plan, rise, [&] {
        canvas.Lines({{-w / 2 - 12, 8}, {-w * .39, -rise * .56}, {0, -rise}, {w * .39, -rise * .56}, {w / 2 + 12, 8}});
    });
    const Box hatch{-29, -rise * .585, 58, 52};
    canvas.Rect(hatch.Inset(-5), 6).Fill(White);
    canvas.Rect(hatch).Fill(plan.isRuin ? Gloom : Rgb(0xC98B55));
    canvas.Move(hatch.x, hatch.y).Line(hatch.Right(), hatch.Bottom());
    canvas.Move(hatch.Right(), hatch.y).Line(hatch.x, hatch.Bottom()).Stroke(White, 5);
}

// Straight shoulders and a small gable between them.
void DrawShoulders(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, low = -rise * .37;
    DrawCoped(canvas, plan, rise, [&] {
        canvas.Lines({{-w / 2 - 10, 4},
                      {-w / 2 - 10, low},
                      {-w * .18, low},
                      {0, -rise},
                      {w * .18, low},
                      {w / 2 + 10, low},
                      {w / 2 + 10, 4}});
    });
    DrawRoundWindow(canvas, plan, 0, -rise * .34, 15);
}

void DrawRow(Canvas& canvas, const HousePlan& plan, double rise, int count)
{
    const double pitch = plan.width / count;
    for (const int i : count == 3 ? std::vector{0, 2, 1} : std::vector{0, 1}) {
        Inside gable(canvas, (i - (count - 1) / 2.) * pitch);
        if (i != 1) // its boards end behind those of the one before it
            canvas.Rect({i ? -pitch / 2 : -pitch, -2 * rise, 1.5 * pitch, 3 * rise}).Clip();
        DrawGable(canvas, plan, pitch * 1.08, rise);
        DrawRoofWindow(canvas, plan, 0, -rise * .5, 28, 32);
    }
}

void DrawTwins(Canvas& canvas, const HousePlan& plan, double rise)
{
    DrawRow(canvas, plan, rise, 2);
}

void DrawTriplets(Canvas& canvas, const HousePlan& plan, double rise)
{
    DrawRow(canvas, plan, rise, 3);
}

// A low gable on four columns.
void DrawTemple(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    for (const double place : {-.47, -.165, .165, .47}) {
        const Box column{place * w - 9, 4, 18, plan.height - 10};
        canvas.Rect(column.Inset(-4, 0, -4, column.height - 9), 3).Rect(column.Inset(-5, column.height - 8, -5, -4), 3);
        canvas.Rect(column).Fill(Down(0, plan.height, {White, Rgb(0xE3D5C0)}));
        canvas.Rect({column.Right() - 6, 12, 4, column.height - 20}).Fill(Bark.Fade(.16));
    }
    canvas.Rect({-w / 2 - 18, 10, w + 36, 8}).Fill(Night.Fade(.16));
    canvas.Rect({-w / 2 - 18, -8, w + 36, 20}, 4).Fill(Down(-8, 12, {White, Rgb(0xEBDDC6)}));
    DrawCoped(canvas, plan, rise, [&] { canvas.Lines({{-w / 2 - 18, -10}, {0, -rise}, {w / 2 + 18, -10}}); });
    canvas.Move(-w / 2 - 18, -10).Line(w / 2 + 18, -10).Stroke(plan.roof, 9);
    DrawRoundWindow(canvas, plan, 0, -rise * .46, 17);
}

// A curved front, like the body of a violin.
void DrawOgee(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    DrawCoped(canvas, plan, rise, [&] {
        canvas.Move(-w / 2 - 10, 6).Line(-w / 2 - 10, -rise * .2);
        canvas.Curve(-w * .36, -rise * .16, -w * .4, -rise * .62, -w * .24, -rise * .66);
        canvas.Curve(-w * .13, -rise * .68, -w * .13, -rise, 0, -rise);
        canvas.Curve(w * .13, -rise, w * .13, -rise * .68, w * .24, -rise * .66);
        canvas.Curve(w * .4, -rise * .62, w * .36, -rise * .16, w / 2 + 10, -rise * .2).Line(w / 2 + 10, 6);
    });
    DrawRoundWindow(canvas, plan, 0, -rise * .5, 24);
    for (const double side : Sides)
        DrawRoofWindow(canvas, plan, side * w * .22, -rise * .42, 26, 34);
}

// A straight top whose middle rises in a bow.
void DrawBow(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, low = -rise * .36;
    DrawCoped(canvas, plan, rise, [&] {
        canvas.Move(-w / 2 - 6, 6).Line(-w / 2 - 6, low).Line(-w * .3, low);
        canvas.Curve(-w * .26, -rise * 1.21, w * .26, -rise * 1.21, w * .3, low)
            .Line(w / 2 + 6, low)
            .Line(w / 2 + 6, 6);
    });
    DrawRoundWindow(canvas, plan, 0, -rise * .46, 19);
}

// A half circle with rays, between two urns.
void DrawSunrise(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, low = -30, radius = rise + low - 8;
    for (const double side : Sides) {
        const double x = side * (w / 2 - 10);
        canvas.Rect({x - 11, low - 24, 22, 24}, 4).Fill(Rgb(0xEBDDC6));
        canvas.Oval(x, low - 34, 14, 14).Fill(Down(low - 48, low - 20, {Honey.light, Honey.dark}));
    }
    DrawCoped(canvas, plan, rise, [&] {
        canvas.Lines({{-w / 2 - 10, 6}, {-w / 2 - 10, low}, {-radius - 8, low}});
        canvas.Arc(0, low, radius + 8, Pi, 0).Line(w / 2 + 10, low).Line(w / 2 + 10, 6);
    });
    for (int i = 0; i < 9; i += 2) {
        canvas.Move(0, low + 6).Arc(0, low + 6, radius - 8, Pi + i * Pi / 9, Pi + (i + 1) * Pi / 9).Close();
        canvas.Fill(Mix(plan.roof, White, .45));
    }
    canvas.Arc(0, low + 6, radius * .36, Pi, 0).Close().Fill(Honey.main);
    canvas.Rect({-w / 2 - 2, low + 6, w + 4, 7}, 3).Fill(Mix(plan.roof, White, .3));
}

// Battlements between two round towers.
void DrawBattlements(Canvas& canvas, const HousePlan& plan, double /*rise*/)
{
    const double half = plan.width * .385;
    canvas.Rect({-half, -36, 2 * half, 50}).Fill(Down(-30, 10, {Mix(plan.wall, White, .5), plan.wall}));
    for (int i = 0; i < 5; ++i) {
        const double x = -half + i * (2 * half - 26) / 4;
        canvas.Rect({x - 2, -44, 30, 26}, 5).Fill(Mix(plan.roof, Bark, .3));
        canvas.Rect({x - 2, -48, 30, 26}, 5).Fill(Down(-48, -22, {Mix(plan.roof, White, .4), plan.roof}));
    }
    canvas.Rect({-half - 2, -28, 2 * half + 4, 9}, 4).Fill(plan.roof);
}

void DrawTurrets(Canvas& canvas, const HousePlan& plan, double /*rise*/)
{
    const double foot = plan.height;
    for (const double side : Sides) {
        Inside turret(canvas, side * (plan.width / 2 - 2));
        const Colour roof = side < 0 ? Rgb(0xD9604F) : Rgb(0x3C93A0);
        canvas.Rect({-30, -58, 60, foot + 58}, 5)
            .Fill(Down(-60, foot, {Mix(plan.wall, White, .3), Mix(plan.wall, Rgb(0x7FA3C8), .35)}));
        DrawRoofWindow(canvas, plan, 0, -40, 22, 34);
        canvas.Lines({{-39, -56}, {0, -132}, {39, -56}}).Fill(Down(-132, -56, {Mix(roof, White, .4), roof}));
        canvas.Rect({-41, -59, 82, 9}, 4).Fill(Mix(roof, Bark, .35));
        canvas.Move(0, -128).Line(0, -166).Stroke(Bark, 4);
        if (!plan.isRuin)
            canvas.Lines({{2, -166}, {34, -157}, {2, -146}}).Fill(side < 0 ? Honey.main : Berry.light);
    }
}

// Hay goes into the silo beside the barn.
void DrawSilo(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double x = plan.width * .46, top = -rise * .62;
    canvas.Rect({x - 37, top, 74, plan.height - top}).Fill(Down(top, plan.height, {Rgb(0xE9F0F3), Rgb(0xAFC2CC)}));
    for (double y = top + 16; y < plan.height; y += 24)
        canvas.Rect({x - 37, y, 74, 4}).Fill(Rgb(0x8AA0AD).Fade(.7));
    canvas.Arc(x, top + 4, 43, Pi, 0).Close().Fill(Down(top - 40, top, {Mix(plan.roof, White, .4), plan.roof}));
    canvas.Rect({x - 45, top, 90, 9}, 4).Fill(Mix(plan.roof, Bark, .35));
    canvas.Oval(x, top - 41, 7, 7).Fill(Honey.main);
}

// Three slopes of a workshop, each with a window to the light.
void DrawSawtooth(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, tooth = (w + 12) / 3;
    DrawCoped(canvas, plan, rise, [&] {
        canvas.Move(-w / 2 - 6, 6);
        for (int i = 0; i < 3; ++i)
            canvas.Line(-w / 2 - 6 + i * tooth, -rise).Line(-w / 2 - 6 + (i + 1) * tooth, -rise * .26);
        canvas.Line(w / 2 + 6, 6);
    });
    for (int i = 0; i < 3; ++i)
        DrawRoofWindow(canvas, plan, -w / 2 + 22 + i * tooth, -rise * .62, 28, 38);
}

constexpr RoofShape Shapes[] = {
    {.name = "gable", .rise = 116, .draw = DrawPlainGable, .thing = {0, 1.05}, .chimney = .8},
    {.name = "steep", .rise = 132, .draw = DrawPlainGable, .thing = {0, 1.03}, .hole = {.03, .5}, .chimney = .7},
    {.name = "stepped", .rise = 98, .draw = DrawStepped, .thing = {0, 1.1}, .hole = {.3, .14}, .chimney = .9},
    {.name = "barn", .rise = 118, .draw = DrawBarn, .hole = {.22, .36}, .chimney = .9},
    {.name = "shoulders", .rise = 92, .draw = DrawShoulders, .thing = {0, 1.06}, .chimney = .8},
    {.name = "twin", .rise = 84, .draw = DrawTwins, .thing = {0, .4}, .thingSize = .78},
    {.name = "triplet", .rise = 84, .draw = DrawTriplets, .thing = {0, 1.05}, .hole = {.33, .35}},
    {.name = "temple", .rise = 88, .draw = DrawTemple, .thing = {0, 1.05}, .hole = {.03, .46}},
    {.name = "ogee", .rise = 116, .draw = DrawOgee, .thing = {0, 1.04}, .hole = {.22, .42}},
    {.name = "bow", .rise = 92, .draw = DrawBow, .thing = {0, 1.05}, .hole = {.03, .46}},
    {.name = "sunrise", .rise = 124, .draw = DrawSunrise, .thing = {0, 1.02}, .hole = {.18, .5}},
    {.name = "castle",
     .rise = 166,
     .draw = DrawBattlements,
     .thing = {0, .275},
     .hole = {.2, .1},
     .behind = DrawTurrets},
    {.name = "silo", .rise = 112, .draw = DrawPlainGable, .thing = {0, 1.05}, .hole = {.03, .5}, .behind = DrawSilo},
    {.name = "sawtooth", .rise = 92, .draw = DrawSawtooth, .thing = {0, 1}, .hole = {.27, .55}},
};

} // namespace

void DrawGable(Canvas& canvas, const HousePlan& plan, double width, double rise)
{
    DrawCoped(canvas, plan, rise, [&] { canvas.Lines({{-width / 2 - 12, 8}, {0, -rise}, {width / 2 + 12, 8}}); });
}

std::span<const RoofShape> Gables()
{
    return Shapes;
}

} // namespace fernhill::art
