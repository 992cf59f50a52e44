/*
 * Paints the things that stand or lie in a seaside garden: walls, a rope fence, drifted sand,
 * decking and a shingle bed. Each function draws straight onto the canvas from back to front, so
 * the order of its calls decides what covers what. Both walls lay their stones through one helper,
 * and walls and shingle share the flower cushions. What is scattered comes from a Dice seeded with
 * the function's own arguments. Each roll moves the ones after it, so adding or dropping one
 * reshuffles the rest of that drawing.
 */
#include "art/Dice.h"
#include "art/town/Garden.h"
#include "art/town/Seaside.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

constexpr Colour Thrift[] = {Rgb(0xF2A0B8), Rgb(0xF9C6D4), Rgb(0xE883A4)};
constexpr Tone Shingle{Rgb(0xFAEFD0), Rgb(0xEFDDB2), Rgb(0xCDB488)};

// Round cushions of pink flowers, as they grow on every wall by the sea.
void DrawThrift(Canvas& canvas, double x, double y, double size)
{
    canvas.Oval(x, y, size, size * .6).Fill(Rgb(0x6FA65A));
    canvas.Oval(x - size * .15, y - size * .2, size * .75, size * .4).Fill(Rgb(0x93C06E));
    // Odd blooms sit higher: at size 10 the five stand at -7.6, -3.8, 0, 3.8 and 7.6, raised by
    // 6.2 or 8.4.
    for (int i = 0; i < 5; ++i)
        canvas.Oval(x + (i - 2) * size * .38, y - size * (.62 + .22 * (i % 2)), size * .25, size * .24)
            .Fill(Thrift[i % 3]);
}

void DrawStones(Canvas& canvas, const Box& box, Dice& dice)
{
    // The row counter is a double because it shares its declaration with y, hence fmod. Odd rows
    // begin 8 further left so that the joints don't line up.
    for (double y = box.y + 2, row = 0; y < box.Bottom() - 5; y += 10, ++row)
        for (double x = box.x + 2 - 8 * std::fmod(row, 2); x < box.Right() - 4; x += dice.Between(15, 21)) {
            // Cuts a stone to stay 1 inside the box at either end. If 5 or less is left, the stone
            // is dropped along with its roll for the shade.
            const double left = std::max(x, box.x + 1), right = std::min(x + 16, box.Right() - 1);
            if (right - left > 5)
                canvas.Rect({left, y, right - left, 8.4}, 3.4).Fill(Mix(Stone.light, White, dice.Between(.3, .95)));
        }
}

} // namespace

void DrawSeaWall(Canvas& canvas, double x, double foot, double width)
{
    constexpr double Height = 26;
    // Of the arguments only the width counts here, so walls of equal width start from the same
    // seed wherever they stand.
    Dice dice(unsigned(width * 3 + Height));
    canvas.Rect({x + 3, foot - 7, width, 13}, 6).Fill(GroundShade.Fade(.22));
    canvas.Rect({x, foot - Height, width, Height}, 7).Fill(Down(foot - Height, foot, {Stone.main, Stone.dark}));
    DrawStones(canvas, {x, foot - Height + 6, width, Height - 6}, dice);
    // The coping ends at foot - 18, exactly where the upper row of stones begins.
    canvas.Rect({x - 2, foot - Height - 3, width + 4, 11}, 5)
        .Fill(Down(foot - Height - 3, foot - Height + 8, {White, Rgb(0xEADFCB)}));
    // The first cushion is at least 12 in and must stay 14 short of the end, so a wall 26 wide or
    // less has none.
    for (double at = x + dice.Between(12, 34); at < x + width - 14; at += dice.Between(34, 66))
        DrawThrift(canvas, at, foot - Height - 4, dice.Between(9, 13));
}

void DrawSideSeaWall(Canvas& canvas, double x, double back, double foot, double width)
{
    constexpr double Height = 22;
    Dice dice(unsigned(foot * 5 + width));
    canvas.Rect({x + 4, back - 4, width + 4, foot - back + 8}, 8).Fill(GroundShade.Fade(.2));
    canvas.Rect({x, foot - Height, width, Height}, 5).Fill(Down(foot - Height, foot, {Stone.main, Stone.dark}));
    DrawStones(canvas, {x, foot - Height + 3, width, Height - 3}, dice);
    // The long top laps 2 over the front face, so no gap shows between them.
    canvas.Rect({x - 2, back - Height, width + 4, foot - back + 2}, 6)
        .Fill(Down(back - Height, foot - Height, {Rgb(0xF6EEDF), White}));
    for (double y = back - Height + 12; y < foot - Height - 4; y += 17)
        canvas.Move(x, y).Line(x + width, y).Stroke(Stone.main.Fade(.6), 2);
    DrawThrift(canvas, x + width / 2, foot - Height - 8, 10);
}

void DrawRopeFence(Canvas& canvas, double x, double foot, double width)
{
    // Posts are about 46 apart with at least one gap: a width of 200 gives lround(4.35) = 4 gaps,
    // so five posts 47.5 apart.
    const int gaps = std::max(1, int(std::lround(width / 46)));
    const auto at = [&](int i) { return x + 5 + i * (width - 10) / gaps; };
    // Ropes come before the posts, whose painted bands then cover the rope ends at foot - 24.
    for (int i = 0; i < gaps; ++i)
        for (const auto& [colour, wide, lower] : {std::tuple(RopeShade, 5.6, 1.2), {Rgb(0xE9CB96), 3.6, 0.}})
            canvas.Move(at(i), foot - 24 + lower)
                .Curve(at(i) + 10, foot - 8 + lower, at(i + 1) - 10, foot - 8 + lower, at(i + 1), foot - 24 + lower)
                .Stroke(colour, wide);
    for (int i = 0; i <= gaps; ++i) {
        canvas.Oval(at(i) + 3, foot, 8, 3.4).Fill(GroundShade.Fade(.2));
        canvas.Rect({at(i) - 5, foot - 32, 10, 33}, 4).Fill(Down(foot - 32, foot, {White, Rgb(0xE3DACB)}));
        canvas.Rect({at(i) - 5, foot - 27, 10, 7}).Fill(QuayPaint);
        canvas.Oval(at(i), foot - 32, 5.4, 3.6).Fill(White);
    }
}

void DrawSandDrift(Canvas& canvas, double x, double foot, double width)
{
    // The shape below is 120 wide around its foot, so a width of 240 doubles it.
    Inside drift(canvas, x, foot, width / 120);
    canvas.Move(-60, 2)
        .Curve(-46, -8, -34, -12, -20, -22)
        .Curve(-4, -34, 14, -26, 28, -14)
        .Curve(42, -8, 54, -4, 60, 2);
    // Goes on with the path begun above and closes it along the ground.
    canvas.Curve(30, 8, -30, 8, -60, 2).Close().Fill(Down(-30, 6, {Rgb(0xFCF0CE), Rgb(0xEBD19A)}));
    canvas.Move(-20, -21)
        .Curve(-12, -12, -8, -4, -14, 4)
        .Curve(8, 6, 40, 6, 58, 2)
        .Curve(42, -6, 28, -12, 16, -24)
        .Curve(6, -30, -8, -30, -20, -21)
        .Close();
    canvas.Fill(Rgb(0xD8B877).Fade(.5));
    for (const double y : {-14., -6.})
        canvas.Move(-38 - y, y + 4).Curve(-26, y - 2, -20, y + 4, -14, y + 2).Stroke(Rgb(0xCFAE6C).Fade(.7), 1.8);
}

void DrawDecking(Canvas& canvas, const Box& box)
{
    constexpr Colour Boards[] = {Rgb(0xF1D2A2), Rgb(0xE8C38C), Rgb(0xF6DDB4)};
    canvas.Rect({box.x - 3, box.y - 1, box.width + 6, box.height + 6}, 6).Fill(Rgb(0xA9814F));
    for (int row = 0; row * 12 < box.height; ++row) {
        // Boards are 12 apart and 10.6 high, which leaves a dark groove; the last is cut to fit.
        // In a height of 30 the third is only 6 high.
        const double y = box.y + row * 12, high = std::min(10.6, box.Bottom() - y);
        canvas.Rect({box.x, y, box.width, high}, 2).Fill(Boards[row % 3]);
        const double joint = box.x + box.width * (row % 2 ? .34 : .67);
        canvas.Rect({joint, y, 1.8, high}).Fill(Rgb(0xB58C58));
    }
}

void DrawShingle(Canvas& canvas, const Box& box)
{
    constexpr Colour Stones[] = {Rgb(0xC9C2B8), Rgb(0xA9BAC0), Rgb(0xE4C9B0), White, Rgb(0xD8CDBB)};
    canvas.Rect(box, 18).Fill(Down(box.y, box.Bottom(), {Shingle.light, Shingle.main}));
    Dice dice(unsigned(box.width));
    // One stone for every 420 of area: 100 by 84 gets 20. Each brings its own shade, so later
    // stones lie properly over earlier ones.
    for (int i = 0; i < int(box.width * box.height / 420); ++i) {
        const double x = std::round(dice.Between(box.x + 8, box.Right() - 8)),
                     y = std::round(dice.Between(box.y + 8, box.Bottom() - 8));
        canvas.Oval(x, y + 1.5, 5, 3).Fill(Shingle.dark.Fade(.6));
        canvas.Oval(x, y, 5, 3.2).Fill(Stones[i % 5]);
    }
    // One cushion for every full 60 of width. That also keeps the sideways bounds in order, as
    // they need more than 48.
    for (int i = 0; i < int(box.width / 60); ++i)
        DrawThrift(canvas, dice.Between(box.x + 24, box.Right() - 24), dice.Between(box.y + 20, box.Bottom() - 12),
                   dice.Between(8, 12));
}

} // namespace fernhill::art
