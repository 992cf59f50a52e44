/*
 * Draws the towers of houses: a shaft with either a dome or a pointed roof, and below the point a
 * clock or a fire brigade's hoses. DrawTower moves the origin to the top middle of the shaft, and
 * the helpers draw from there, up into negative y and down along the shaft. Ruins lose the
 * telescope, the clock's hands and what stands on the tip.
 */
#include "art/town/HouseParts.h"

namespace fernhill::art {
namespace {

void DrawWeathercock(Canvas& canvas)
{
    canvas.Move(0, 4).Line(0, -34).Stroke(Bark, 4);
    canvas.Move(-26, -18).Line(26, -18).Stroke(Honey.dark, 4);
    canvas.Lines({{24, -26}, {38, -18}, {24, -10}}).Fill(Honey.dark);
    canvas.Move(-22, -58)
        .Curve(-30, -34, -10, -26, 2, -28)
        .Curve(16, -30, 18, -42, 17, -54)
        .Line(26, -52)
        .Line(17, -60);
    canvas.Curve(14, -66, 4, -64, 5, -54).Curve(2, -44, -10, -42, -22, -58);
    canvas.Fill(Down(-64, -28, {Honey.light, Honey.main}));
    canvas.Oval(10, -64, 4, 5).Fill(Berry.light);
}

void DrawObservatory(Canvas& canvas, const HousePlan& plan, double radius)
{
    // From Pi to 0 the arc passes over the top; closing it gives the flat base.
    canvas.Arc(0, 0, radius, Pi, 0).Close().Fill(Down(-radius, 0, {Mix(plan.roof, White, .5), plan.roof}));
    for (const double side : Sides)
        canvas.Move(side * radius * .62, 0)
            .Curve(side * radius * .6, -radius * .5, side * radius * .4, -radius * .8, 0, -radius);
    canvas.Stroke(Mix(plan.roof, Bark, .3).Fade(.5), 3);
    canvas.Rect({-4, -radius * .9, 34, radius * .76}, 12).Fill(Rgb(0x2B2440));
    if (!plan.isRuin) {
        canvas.Star(6, -radius * .66, 5).Star(20, -radius * .4, 4).Fill(Honey.light);
        // The telescope is drawn for a dome with a radius of 62 and scales with it. The turn of
        // -.62 raises it by about 36 degrees.
        Inside telescope(canvas, 10, -radius * .42, radius / 62, -.62);
        canvas.Rect({-6, -11, 52, 22}, 5).Fill(Down(-11, 11, {Honey.light, Honey.dark}));
        canvas.Rect({38, -15, 34, 30}, 5).Fill(Down(-15, 15, {Rgb(0xFFF0A6), Honey.main, Honey.dark}));
        canvas.Rect({68, -17, 9, 34}, 4).Fill(Rgb(0x3B3340));
    }
    canvas.Rect({-radius - 6, -6, 2 * radius + 12, 13}, 5).Fill(Mix(plan.roof, Bark, .35));
}

void DrawPennant(Canvas& canvas)
{
    canvas.Move(0, 4).Line(0, -58).Stroke(Bark, 4);
    canvas.Move(1, -58).Curve(16, -66, 28, -48, 50, -52).Line(38, -40).Line(48, -26).Curve(28, -24, 16, -40, 1, -32);
    canvas.Close().Fill(Down(-60, -26, {Rgb(0xFF8E7C), Rgb(0xD9423A)}));
    canvas.Oval(0, -60, 5, 5).Fill(Honey.main);
}

// They hang there to dry, below the fire bell.
void DrawHoses(Canvas& canvas, const HousePlan& plan, const Tower& tower)
{
    // The opening follows the width and the hoses the height: a tower 60 wide and 120 high has its
    // sill at 46.8 and its longest hoses end at 108. A low, wide tower would leave them no room.
    const double half = tower.width / 2, sill = tower.width * .78, end = tower.height - 12;
    canvas.Rect({-half + 9, 14, tower.width - 18, sill - 14}, 12).Fill(plan.isRuin ? Gloom : Rgb(0x5A4256));
    canvas.Move(-13, sill - 12).Curve(-8, sill - 24, -12, 26, 0, 24).Curve(12, 26, 8, sill - 24, 13, sill - 12).Close();
    canvas.Fill(Down(24, sill - 10, {Honey.light, Honey.dark}));
    canvas.Oval(0, sill - 10, 4, 4).Fill(Honey.dark);
    canvas.Rect({-half - 7, sill - 4, tower.width + 14, 10}, 4).Fill(Mix(plan.roof, Bark, .3));
    for (int i = 0; i < 4; ++i) {
        // Odd hoses are 16 shorter, and in a ruin the third loses 40. With `end` at 108 they reach
        // 108, 92, 108 and 92, or 68 for the third of a ruin.
        const double x = (i - 1.5) * (tower.width - 16) / 4, low = end - i % 2 * 16 - (plan.isRuin && i == 2 ? 40 : 0);
        canvas.Move(x, sill + 4)
            .Line(x, low)
            .StrokeTwice(Rgb(0x8A3A34), 9.5, i % 2 ? Rgb(0xFFF2DC) : Rgb(0xE46A5A), 6.5);
        canvas.Rect({x - 5, low - 2, 10, 15}, 3).Fill(Honey.main);
    }
}

} // namespace

// It shows ten past four, as in the tale, where the hands are missing until the town hall is restored.
void DrawClock(Canvas& canvas, const HousePlan& plan, double x, double y, double radius)
{
    Inside face(canvas, x, y);
    canvas.Oval(0, 0, radius, radius).FillAndStroke(White, Honey.dark, 4);
    for (int hour = 0; hour < 12; ++hour) {
        // Turns by 30 degrees an hour, so each dot is drawn at the top, 6 inside the rim. Those at
        // 12, 3, 6 and 9 are larger.
        Inside mark(canvas, 0, 0, 1, hour * Pi / 6);
        const double size = hour % 3 ? 1.2 : 2.1;
        canvas.Oval(0, 6 - radius, size, size).Fill(InkSoft);
    }
    if (!plan.isRuin) {
        // Clockwise from the top, this hand stands at about 60 degrees, ten minutes, and the next
        // at about 125, which is 4 hours and a sixth at 30 degrees each.
        canvas.Move(0, 0).Line(radius * .6, -radius * .35).Stroke(Ink, 3);
        canvas.Move(0, 0).Line(radius * .38, radius * .27).Stroke(Ink, 4.5);
    }
    canvas.Oval(0, 0, 3.5, 3.5).Fill(Ink);
}

double Height(const Tower& tower)
{
    // Measured from the top of the house's wall. The 1.25 is the roof's slope in DrawTower, and 74
    // makes room for the weathercock, which reaches 69 above the tip. A spire 80 wide on a shaft
    // of 100 gives 274, a dome 188.
    const bool isDome = tower.kind == Tower::Kind::Dome;
    return tower.height + tower.width * (isDome ? 1 : 1.25) + (isDome ? 8 : 74);
}

void DrawTower(Canvas& canvas, const HousePlan& plan, const Tower& tower)
{
    const double half = tower.width / 2;
    // `tower.x` is a share of the house's width. The shaft below is 30 longer than the tower is
    // high, so it runs down into the house.
    Inside top(canvas, plan.width * tower.x, -plan.height - tower.height);
    canvas.Rect({-half, 0, tower.width, tower.height + 30})
        .Fill(Down(0, tower.height, {Mix(plan.wall, White, .3), Mix(plan.wall, Rgb(0xB98A55), .24)}));
    if (tower.kind == Tower::Kind::Dome)
        return DrawObservatory(canvas, plan, half + 10);
    canvas.Lines({{-half - 13, 4}, {0, -tower.width * 1.25}, {half + 13, 4}})
        .Fill(Down(-tower.width, 0, {Mix(plan.roof, White, .35), plan.roof}));
    canvas.Rect({-half - 15, 0, tower.width + 30, 10}, 4).Fill(Mix(plan.roof, Bark, .35));
    if (tower.kind == Tower::Kind::Hoses)
        DrawHoses(canvas, plan, tower);
    else
        DrawClock(canvas, plan, 0, tower.width * .6, tower.width * .36);
    if (!plan.isRuin) {
        // The same 1.25 as in the roof above, or the figure would float or sink.
        Inside tip(canvas, 0, -tower.width * 1.25);
        tower.kind == Tower::Kind::Hoses ? DrawPennant(canvas) : DrawWeathercock(canvas);
    }
}

} // namespace fernhill::art
