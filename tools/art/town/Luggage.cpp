// What people bring along on a train.

#include "art/town/Luggage.h"

namespace fernhill::art {

namespace {

constexpr Colour Leather = Rgb(0xB5713F), Wicker = Rgb(0xD9AE6C), Brass = Rgb(0xF0B83C);

void FillRimmed(Canvas& canvas, const Paint& paint, Colour colour)
{
    canvas.FillAndStroke(paint, Mix(colour, Bark, .55), 2.4);
}

void DrawHamper(Canvas& canvas, double width, double height)
{
    canvas.Rect({-width / 2, -height, width, height}, 4);
    FillRimmed(canvas, Down(-height, 0, {Mix(Wicker, White, .3), Wicker}), Wicker);
    for (int row = 1; row * 7 < height; ++row)
        for (int i = 0; i * 9 < width - 8; ++i)
            canvas.Move(-width / 2 + 4 + i * 9 + row % 2 * 4, -row * 7)
                .Line(-width / 2 + 9 + i * 9 + row % 2 * 4, -row * 7);
    canvas.Stroke(Mix(Wicker, Bark, .5), 2.6);
    canvas.Rect({-width / 2 - 2, -height - 5, width + 4, 11}, 4);
    FillRimmed(canvas, Mix(Wicker, White, .35), Wicker);
    for (const double x : {-.26, .26})
        canvas.Rect({x * width - 3, -height - 4, 6, 18}, 2).Fill(Leather);
}

void DrawHatBox(Canvas& canvas)
{
    constexpr Colour Card = Rgb(0xF3A9B8);
    canvas.Rect({-21, -26, 42, 26}, 5);
    FillRimmed(canvas, Paper, Card);
    for (const double x : {-16., -4., 8.})
        canvas.Rect({x, -25, 7, 24}).Fill(Card);
    canvas.Rect({-24, -33, 48, 11}, 5);
    FillRimmed(canvas, Down(-33, -22, {Mix(Card, White, .4), Card}), Card);
    canvas.Oval(-6, -37, 7, 5, .5).Oval(6, -37, 7, 5, -.5).Fill(Berry.light);
    canvas.Oval(0, -35, 3.5, 3.5).Fill(Berry.dark);
}

} // namespace

void DrawSuitcase(Canvas& canvas, double width, Colour leather)
{
    const double height = width * .64, half = width / 2, k = width / 60;
    canvas.Rect({-9 * k, -height - 7 * k, 18 * k, 12 * k}, 5 * k).Stroke(Mix(leather, Bark, .6), 4 * k);
    canvas.Rect({-half, -height, width, height}, 6 * k);
    FillRimmed(canvas, Down(-height, 0, {Mix(leather, White, .3), leather}), leather);
    for (const double side : {-1., 1.}) {
        canvas.Rect({side * half * .52 - 3.5 * k, -height, 7 * k, height}).Fill(Mix(leather, Bark, .45));
        canvas.Rect({side * half * .52 - 4.5 * k, -height * .66, 9 * k, 6 * k}, 1.5).Fill(Brass);
        for (const double y : {-height + 1, -9 * k})
            canvas.Rect({side * half - (side > 0 ? 10 * k : 0), y, 10 * k, 8 * k}, 3 * k)
                .Fill(Mix(leather, White, .45));
    }
    canvas.Oval(0, -height * .34, 7 * k, 6 * k).Fill(Rgb(0x6FB7C9)); // where it has been
    canvas.Lines({{-4 * k, -height * .32}, {0, -height * .44}, {4 * k, -height * .32}}).Close().Fill(White);
}

void DrawLuggageHeap(Canvas& canvas)
{
    {
        const Inside hamper(canvas, 36, -2);
        DrawHamper(canvas, 50, 34);
    }
    {
        const Inside trunk(canvas, -22, 0);
        DrawSuitcase(canvas, 76, Leather);
    }
    {
        const Inside upper(canvas, -16, -49, 1, .05);
        DrawSuitcase(canvas, 54, Rgb(0x5C9A78));
    }
    {
        const Inside box(canvas, 38, -40, .92, -.06);
        DrawHatBox(canvas);
    }
}

// A brass bedstead, seen from its foot.
void DrawBrassBed(Canvas& canvas)
{
    constexpr Colour Quilt[] = {Rgb(0x6FA7C9), Rgb(0xF3C25C), Rgb(0xE88A7A), Rgb(0x8CBF6B)};
    const auto bars = [&](double half, double top, double foot, double bow) {
        canvas.Move(-half, foot).Line(-half, top).Curve(-half * .5, top - bow, half * .5, top - bow, half, top);
        canvas.Line(half, foot).Move(-half, top + 14).Line(half, top + 14);
        for (const double x : {-.5, 0., .5})
            canvas.Move(x * half, top + 14).Line(x * half, foot - 4);
        canvas.StrokeTwice(Mix(Brass, Bark, .6), 7.5, Brass, 4.5);
        for (const double side : {-1., 1.}) {
            canvas.Oval(side * half, top - 3, 6.5, 6.5).Fill(Mix(Brass, Bark, .6));
            canvas.Oval(side * half, top - 4, 5, 5).Fill(Mix(Brass, White, .5));
        }
    };
    bars(45, -72, -34, 22);
    canvas.Lines({{-45, -50}, {45, -50}, {52, -14}, {-52, -14}}).Close();
    FillRimmed(canvas, Down(-50, -14, {White, Linen}), Linen);
    canvas.Rect({-38, -57, 34, 17}, 8).Rect({4, -57, 34, 17}, 8);
    FillRimmed(canvas, Down(-57, -40, {White, Rgb(0xE6DDEB)}), Linen);
    for (int i = 0; i < 6; ++i) {
        const double left = -49 + i * 16.3, top = -49 + i * 16.3 * .97;
        canvas.Lines({{top, -38}, {top + 16, -38}, {left + 17, -12}, {left, -12}}).Close().Fill(Quilt[i % 4]);
        canvas.Lines({{left, -25}, {left + 16, -25}, {left + 17, -12}, {left, -12}}).Close().Fill(Quilt[(i + 2) % 4]);
    }
    bars(54, -30, 0, 12);
}

} // namespace fernhill::art
