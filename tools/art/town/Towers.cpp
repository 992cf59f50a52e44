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
    canvas.Arc(0, 0, radius, Pi, 0).Close().Fill(Down(-radius, 0, {Mix(plan.roof, White, .5), plan.roof}));
    for (const double side : Sides)
        canvas.Move(side * radius * .62, 0)
            .Curve(side * radius * .6, -radius * .5, side * radius * .4, -radius * .8, 0, -radius);
    canvas.Stroke(Mix(plan.roof, Bark, .3).Fade(.5), 3);
    canvas.Rect({-4, -radius * .9, 34, radius * .76}, 12).Fill(Rgb(0x2B2440));
    if (!plan.isRuin) {
        canvas.Star(6, -radius * .66, 5).Star(20, -radius * .4, 4).Fill(Honey.light);
        Inside telescope(canvas, 10, -radius * .42, radius / 62, -.62);
        canvas.Rect({-6, -11, 52, 22}, 5).Fill(Down(-11, 11, {Honey.light, Honey.dark}));
        canvas.Rect({38, -15, 34, 30}, 5).Fill(Down(-15, 15, {Rgb(0xFFF0A6), Honey.main, Honey.dark}));
        canvas.Rect({68, -17, 9, 34}, 4).Fill(Rgb(0x3B3340));
    }
    canvas.Rect({-radius - 6, -6, 2 * radius + 12, 13}, 5).Fill(Mix(plan.roof, Bark, .35));
}

} // namespace

// It shows ten past four, as in the tale, where the hands are missing until the town hall is restored.
void DrawClock(Canvas& canvas, const HousePlan& plan, double x, double y, double radius)
{
    Inside face(canvas, x, y);
    canvas.Oval(0, 0, radius, radius).FillAndKeep(White);
    canvas.Stroke(Honey.dark, 4);
    for (int hour = 0; hour < 12; ++hour) {
        Inside mark(canvas, 0, 0, 1, hour * Pi / 6);
        const double size = hour % 3 ? 1.2 : 2.1;
        canvas.Oval(0, 6 - radius, size, size).Fill(InkSoft);
    }
    if (!plan.isRuin) {
        canvas.Move(0, 0).Line(radius * .6, -radius * .35).Stroke(Ink, 3);
        canvas.Move(0, 0).Line(radius * .38, radius * .27).Stroke(Ink, 4.5);
    }
    canvas.Oval(0, 0, 3.5, 3.5).Fill(Ink);
}

double Height(const Tower& tower)
{
    return tower.height + tower.width * (tower.dome ? 1 : 1.25) + (tower.dome ? 8 : 74);
}

void DrawTower(Canvas& canvas, const HousePlan& plan, const Tower& tower)
{
    const double half = tower.width / 2;
    Inside top(canvas, plan.width * tower.x, -plan.height - tower.height);
    canvas.Rect({-half, 0, tower.width, tower.height + 30})
        .Fill(Down(0, tower.height, {Mix(plan.wall, White, .3), Mix(plan.wall, Rgb(0xB98A55), .24)}));
    if (tower.dome)
        return DrawObservatory(canvas, plan, half + 10);
    canvas.Lines({{-half - 13, 4}, {0, -tower.width * 1.25}, {half + 13, 4}})
        .Fill(Down(-tower.width, 0, {Mix(plan.roof, White, .35), plan.roof}));
    canvas.Rect({-half - 15, 0, tower.width + 30, 10}, 4).Fill(Mix(plan.roof, Bark, .35));
    DrawClock(canvas, plan, 0, tower.width * .6, tower.width * .36);
    if (!plan.isRuin) {
        Inside tip(canvas, 0, -tower.width * 1.25);
        DrawWeathercock(canvas);
    }
}

} // namespace fernhill::art
