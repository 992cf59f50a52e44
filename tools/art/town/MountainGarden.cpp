/*
 * Draws walls, rail fences, slab paving, a bare larch and half-buried garden remains straight onto
 * the canvas it is given. Walls and fences are measured up from a foot line with y growing
 * downwards, so `foot - height` is the top. Painting goes from back to front and a later fill
 * covers an earlier one, so the order of calls is the order of the layers. The buried variants
 * draw their walls, rails or stems and then lay drifts over them. Patterns follow from loop
 * indices, so equal arguments give an equal picture.
 */
#include "art/town/Mountain.h"
#include "art/town/Snow.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

// A ribbon of snow that hangs over a little.
void DrawSnowOn(Canvas& canvas, double x, double top, double width, double thick)
{
    // Traces the outline and leaves the fill to the caller. `lower` shifts the hanging edge but
    // not the top, so both ribbons share one upper contour.
    const auto ribbon = [&](double lower) {
        canvas.Move(x - 2, top + thick * .6 + lower).Curve(x - 3, top - thick, x + 6, top - thick, x + 12, top - thick);
        canvas.Line(x + width - 12, top - thick)
            .Curve(x + width - 6, top - thick, x + width + 3, top - thick, x + width + 2, top + thick * .6 + lower);
        const int waves = std::max(2, int(width / 22));
        for (int i = 0; i < waves; ++i) {
            // The lower edge runs from right to left, because the top ended on the right. With
            // width 60 there are 2 waves of 32 each: the first ends at x + 30, the second at x -
            // 2, exactly where the path began.
            const double to = x + width + 2 - (i + 1) * (width + 4) / waves, from = to + (width + 4) / waves;
            const double hang = thick * (i % 2 ? .5 : 1.5);
            canvas.Curve(from - 4, top + hang + lower, to + 4, top + hang + lower, to, top + thick * .5 + lower);
        }
        canvas.Close();
    };
    // The shade goes first; the white ribbon then hides all of it but a thin rim along the lower
    // edge.
    ribbon(2.6);
    canvas.Fill(SnowShade);
    ribbon(0);
    canvas.Fill(Snow);
}

} // namespace

void DrawDryWall(Canvas& canvas, double x, double foot, double width, double height)
{
    constexpr Colour Stones[] = {Rgb(0xD3D4E0), Rgb(0xBBBCCB), Rgb(0xC9C6D2), Rgb(0xA9AABD)};
    canvas.Rect({x + 3, foot - 7, width, 13}, 6).Fill(SlateShade.Fade(.24));
    canvas.Rect({x, foot - height, width, height}, 6).Fill(Rgb(0x85839B));
    const int rows = std::max(2, int(std::lround(height / 11)));
    for (int row = 0; row < rows; ++row) {
        const double tall = height / rows;
        double at = x + 1 - row % 2 * 9;
        for (int i = 0; at < x + width - 3; ++i) {
            // Widths cycle through 15, 19, 23 and 27; row 0 gives 15, 27, 23, 19. Odd rows start 9
            // further left, so the joints do not line up, and both ends are cut to the wall.
            const double wide = 15 + (i * 7 + row * 5) % 4 * 4, left = std::max(at, x + 1),
                         right = std::min(at + wide, x + width - 1);
            if (right - left > 4) {
                const double top = foot - (row + 1) * tall + 1;
                canvas.Rect({left, top, right - left - 1.4, tall - 2}, 3.6).Fill(Stones[(i + row * 3 + i * row) % 4]);
                canvas.Rect({left + 2, top + 1, std::max(1., right - left - 6), 2.2}, 1).Fill(White.Fade(.4));
            }
            at += wide;
        }
    }
    DrawSnowOn(canvas, x, foot - height + 1, width, 5);
}

// Runs away from the viewer: its snowy top, then the end of the wall.
void DrawSideWall(Canvas& canvas, double x, double back, double foot, double width)
{
    constexpr double Height = 22;
    canvas.Rect({x + 4, back, width + 4, foot - back + 5}, 8).Fill(SlateShade.Fade(.2));
    // The end of the wall comes first, so that the long snowy top, drawn next, overlaps its upper
    // edge.
    DrawDryWall(canvas, x, foot, width, Height);
    canvas.Rect({x - 1.5, back - Height, width + 3, foot - back + 4}, 8).Fill(SnowShade);
    canvas.Rect({x - 1.5, back - Height - 2, width + 3, foot - back + 3}, 8).Fill(Snow);
    for (double y = back - Height + 12; y < foot - Height - 8; y += 23)
        canvas.Oval(x + width * .56, y, 5, 2.4).Fill(SnowShade.Fade(.8));
}

void DrawRailFence(Canvas& canvas, double x, double foot, double width, bool broken)
{
    // Width 126 gives 4 posts and width 50 gives 2. Fewer than 2 would make the spacing below
    // divide by zero.
    const int posts = std::max(2, int(std::lround(width / 42)) + 1);
    for (const double up : {11., 22.}) {
        if (broken && up > 20) {
            Inside fallen(canvas, x + width * .3, foot - 12, 1, .24);
            canvas.Rect({-width * .3, -3, width * .62, 6}, 3).Fill(Larch.main);
            continue;
        }
        canvas.Rect({x - 3, foot - up - 3, width + 6, 7}, 3.5).Fill(Larch.dark);
        canvas.Rect({x - 3, foot - up - 4, width + 6, 5}, 2.5).Fill(Larch.light);
    }
    for (int i = 0; i < posts; ++i) {
        // Taking off the post's own width of 9 lets the last one end exactly at x + width. In a
        // broken fence the odd posts are stumps of 20.
        const double left = x + i * (width - 9) / (posts - 1), tall = broken && i % 2 ? 20 : 31;
        canvas.Oval(left + 6, foot + 1, 9, 3).Fill(SlateShade.Fade(.2));
        canvas.Rect({left, foot - tall, 9, tall + 1}, 3).Fill(Down(foot - tall, foot, {Larch.light, Larch.main}));
        canvas.Rect({left + 6, foot - tall, 3, tall}, 1).Fill(Larch.dark.Fade(.6));
        canvas.Oval(left + 4.5, foot - tall - .5, 6.6, 4).Fill(Snow);
    }
}

// Slates of all sizes, swept.
void DrawSlabs(Canvas& canvas, const Box& box, double radius)
{
    constexpr Colour Slates[] = {Rgb(0xDCDDE6), Rgb(0xCFCFDC), Rgb(0xE6E6EC), Rgb(0xC5C6D6)};
    canvas.Rect({box.x - 3, box.y - 1, box.width + 6, box.height + 5}, radius + 2).Fill(Rgb(0x9795AB));
    Inside paving(canvas);
    canvas.Rect(box, radius).Clip();
    // This colour stays visible between the slates as their joints. The clip set just before keeps
    // it, and the slates that start outside the box, within the rounded corners.
    canvas.Cover(Rgb(0xADACC0));
    int row = 0;
    for (double y = box.y - 4; y < box.Bottom(); y += 14, ++row) {
        double x = box.x - 8 - row * 13 % 26;
        for (int i = 0; x < box.Right(); ++i) {
            const double wide = 22 + (i * 11 + row * 7) % 5 * 5;
            canvas.Rect({x, y, wide - 2, 12.4}, 3.4).Fill(Slates[(i * 3 + row * 5) % 4]);
            x += wide;
        }
    }
}

void DrawBuriedWall(Canvas& canvas)
{
    // The two walls leave a gap from -16 to 6, and the first drift is laid across it.
    DrawDryWall(canvas, -70, 0, 54, 17);
    DrawDryWall(canvas, 6, 0, 60, 20);
    DrawDrift(canvas, -10, 2, 76, 24);
    DrawDrift(canvas, 48, 3, 50, 13);
}

void DrawBuriedRails(Canvas& canvas)
{
    DrawRailFence(canvas, -72, 0, 62, true);
    DrawRailFence(canvas, 14, 0, 50, true);
    DrawDrift(canvas, 4, 2, 66, 17);
    DrawDrift(canvas, -54, 3, 40, 10);
}

void DrawBuriedBed(Canvas& canvas)
{
    DrawDrift(canvas, 0, -2, 80, 22);
    // The stems stand between two drifts: in front of the first, and with their feet behind the
    // second where it reaches them.
    for (const auto& [x, lean] : {std::pair(-18., -5.), {-4., 3.}, {15., 8.}})
        canvas.Move(x, -12).Curve(x, -24, x + lean * .4, -28, x + lean, -36).Stroke(Rgb(0x9A7B5E), 2.6);
    DrawDrift(canvas, 18, 2, 38, 11);
}

void DrawBuriedBush(Canvas& canvas)
{
    DrawSnowed(
        canvas,
        [](Canvas& inner) {
            for (const auto& [x, y, radius] : {std::tuple(-18., -12., 16.), {17., -12., 16.}, {0., -19., 20.}})
                inner.Oval(x, y, radius, radius).Fill(Rgb(0x5E7F66));
        },
        12);
    DrawDrift(canvas, 4, 2, 58, 12);
}

// A larch without its needles.
void DrawBareLarch(Canvas& canvas)
{
    constexpr Colour Stem = Rgb(0x8E7465);
    DrawSnowed(
        canvas,
        [&](Canvas& inner) {
            inner.Move(-7, 3).Curve(-4, -40, -2, -100, 0, -152).Curve(2, -100, 4, -40, 8, 3).Close().Fill(Stem);
            for (int i = 0; i < 9; ++i) {
                // From the lowest pair to the ninth, y climbs from -30 to -135.6 and the reach
                // shrinks from 38 to 8.4, which keeps the branches below the tip at -152.
                const double y = -30 - i * 13.2, reach = 38 - i * 3.7;
                for (const double side : {-1., 1.}) {
                    const double from = y - (side > 0 ? 5 : 0);
                    inner.Move(0, from).Curve(side * reach * .4, from + 3, side * reach * .7, from + 8, side * reach,
                                              from + 5);
                    inner.Stroke(Stem, 4.4 - i * .25);
                    inner.Move(side * reach * .55, from + 5).Line(side * reach * .72, from + 14).Stroke(Stem, 2.4);
                }
            }
        },
        3.4);
}

} // namespace fernhill::art
