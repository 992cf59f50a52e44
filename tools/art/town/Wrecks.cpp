/*
 * Draws the ruined state of carts, stalls, tables and roofs. Small helpers supply torn cloth,
 * snapped posts, gaps between boards and a wheel lying in the grass, and the larger drawings put
 * them together from back to front. Parts that lean or have fallen are drawn upright in their own
 * coordinates, inside a block that turns the canvas for them.
 */
#include "art/town/Landmarks.h"

#include <array>

namespace fernhill::art {

namespace {

// The rail is still there, and what wind and rain have left of the cloth.
void DrawTornAwning(Canvas& canvas, const Box& box, Colour colour)
{
    // The number of entries is also the number of stripes. 0 leaves a stripe without cloth, and
    // 1.3 lets one hang below the box.
    constexpr std::array Left{1., .85, .45, 0., .35, 1.3, .95}; // of each stripe
    const double stripe = box.width / Left.size();
    for (std::size_t i = 0; i < Left.size(); ++i) {
        const Colour cloth = i % 2 ? Rgb(0xFFFAF0) : colour;
        const double x = box.x + double(i) * stripe, length = Left[i] * box.height;
        // Corners of a stripe, across in shares of its width and down in shares of its length.
        // Those between the first and last make the ragged hem. The 1.02 laps a little over the
        // next stripe, so that no seam shows.
        for (const auto& [across, down] :
             {std::pair(0., 0.), {0., .85}, {.28, 1.08}, {.45, .78}, {.75, 1.04}, {1.02, .7}, {1.02, 0.}})
            canvas.Line(x + across * stripe, box.y + down * length);
        canvas.Close().Fill(Down(box.y, box.y + length, {Mix(cloth, White, .1), Mix(cloth, Bark, .2)}));
    }
    // Comes last, to cover the upper ends of the cloth.
    canvas.Rect({box.x - 4, box.y - 4, box.width + 8, 8}, 4).Fill(OldBeam);
}

void DrawBrokenPost(Canvas& canvas, double x, double height, double width = 10)
{
    const double left = x - width / 2, right = x + width / 2;
    canvas
        .Lines(
            {{left, 0}, {left, -height}, {x - 1, -height + 9}, {x + 2, -height - 7}, {right, -height + 4}, {right, 0}})
        .Fill(Down(-height, 0, {Wood.main, Wood.dark}));
}

// Boards have come off; it is dark behind them.
void DrawGap(Canvas& canvas, const Box& box)
{
    canvas.Lines(
        {{box.x, box.y}, {box.Right(), box.y}, {box.Right() - 3, box.MiddleY()}, {box.Right() + 3, box.Bottom()}});
    canvas.Line(box.x + 2, box.Bottom()).Line(box.x - 4, box.MiddleY()).Close().Fill(Hollow);
}

void DrawWheelInGrass(Canvas& canvas, double x, double y)
{
    // Turned first and squashed after, so the wheel is flattened along its own axis and the
    // ellipse is then tilted.
    Inside flat(canvas, x, y, 1, -.1);
    canvas.Scale(1, .5);
    DrawCartWheel(canvas, 0, 0);
}

} // namespace

void DrawRoofHole(Canvas& canvas, double x, double y, double size)
{
    // `size` is a scale and not a width: at 1 the hole is 61 units wide. The outline becomes the
    // clip, so the rafters can run past it and are cut off at its edge.
    Inside hole(canvas, x, y, size);
    canvas
        .Lines({{-30, 4}, {-22, -10}, {-10, -8}, {-4, -17}, {12, -14}, {16, -4}, {31, 1}, {20, 13}, {2, 9}, {-12, 15}})
        .Close()
        .Clip();
    canvas.Cover(Hollow);
    for (const double rafter : {-18., 0., 18.})
        canvas.Move(rafter, -20).Line(rafter, 20).Stroke(OldBeam, 5);
}

// It has sunk to the corner where a wheel came off.
void DrawWreckedCart(Canvas& canvas, const Dress& dress)
{
    {
        // Turns the cart around the hub of the wheel it still has. Moving back by the same amounts
        // lets the rest use the coordinates of an upright cart. At -.17, almost 10 degrees, the
        // lower left corner sinks from -24 to about -7.
        Inside body(canvas, 36, -21, 1, -.17);
        canvas.Translate(-36, 21);
        canvas.Move(56, -52).Line(90, -66).Stroke(Wood.dark, 7);
        for (const double x : {-54., 54.})
            canvas.Rect({x - 3, -136, 6, 76}).Fill(Wood.dark);
        canvas.Rect({-64, -66, 128, 42}, 8).Fill(Lit(-66, -24, dress.colours.roof));
        canvas.Rect({-54, -57, 108, 22}, 6).Stroke(dress.colours.wall.Fade(.8), 3);
        DrawGap(canvas, {-34, -60, 30, 28});
        DrawTornAwning(canvas, {-66, -140, 132, 36}, dress.colours.awning);
        canvas.Rect({-42, -28, 12, 12}, 3).Fill(Bark);
        DrawCartWheel(canvas, 36, -21);
    }
    // Outside the block, as this wheel lies on level ground and mustn't lean with the cart.
    DrawWheelInGrass(canvas, -66, 4);
}

// It lies on its side, and its hay beside it.
void DrawTippedWagon(Canvas& canvas, Colour colour)
{
    DrawPlot(canvas, 140, 13);
    {
        // Drawn before the wagon, which covers part of it.
        Inside hay(canvas, 36, 0, .8);
        DrawHay(canvas);
    }
    {
        Inside body(canvas, -6, -2, 1, .1);
        canvas.Move(-64, -26).Line(-90, -44).Stroke(Wood.dark, 7);
        canvas.Rect({22, -50, 12, 16}, 3).Fill(Bark);
        canvas.Rect({-70, -38, 140, 38}, 5).Fill(Lit(-38, 0, colour));
        canvas.Rect({-70, -22, 140, 4}).Fill(White.Fade(.35));
        DrawCartWheel(canvas, -34, -48);
    }
    DrawWheelInGrass(canvas, -66, 2);
}

// One post has broken, and the awning has come down on the counter.
void DrawWreckedStall(Canvas& canvas, const Dress& dress)
{
    // A side of -1 mirrors the whole stall, and with it the end that has collapsed.
    canvas.Scale(dress.side, 1);
    DrawPost(canvas, -88, 136);
    DrawBrokenPost(canvas, 88, 92);
    canvas.Rect({-100, -56, 200, 56}, 8).Fill(Down(-56, 0, {Wood.light, Wood.main}));
    DrawGap(canvas, {-48, -50, 44, 46});
    for (int i = 1; i < 4; ++i)
        canvas.Rect({-100 + i * 50., -54, 3, 52}).Fill(Wood.dark.Fade(.5));
    {
        Inside board(canvas, -26, -14, 1, .5);
        canvas.Rect({-30, -6, 60, 13}, 3).Fill(Lit(-6, 7, Wood.dark));
    }
    canvas.Rect({-104, -58, 208, 12}, 5).Fill(dress.colours.roof);
    // Hinged near the top of the whole post. A turn of .34 lowers the far end of the 216 units by
    // 72, from -140 to -68, just above the counter at -58. The turn lasts to the end of the
    // function, so anything upright must be drawn before it.
    Inside awning(canvas, -108, -140, 1, .34);
    DrawTornAwning(canvas, {0, 0, 216, 46}, dress.colours.awning);
}

// The table lies on its side, one chair on its back; the parasol shows its ribs.
void DrawWreckedTable(Canvas& canvas, const Dress& dress)
{
    // The origin is the foot of the chair's back, and the seat reaches to the left of it. Pi / 2
    // lays the back along the ground to the right.
    const auto chair = [&](double x, double y, double turn) {
        Inside here(canvas, x, y, 1, turn);
        canvas.Lines({{0, 0}, {0, -62}}).Lines({{-26, 0}, {-26, -26}}).Stroke(Bark, 6);
        canvas.Move(-28, -28).Line(0, -28).Stroke(dress.colours.roof, 10);
    };
    {
        Inside parasol(canvas, 22, -2, 1, -.06);
        canvas.Rect({-3, -140, 6, 140}).Rect({-18, -5, 36, 7}, 3).Fill(Bark);
        constexpr std::array Left{1., .9, .5, 0., 1.}; // of each panel
        for (int i = 0; i < 5; ++i) {
            const double x = (-75 + i * 30) * .9, next = x + 27, down = Left[std::size_t(i)];
            // Slides a corner of the panel along the line from the parasol's top to its full
            // place. For a side of -13.5 and a `down` of .5 that is (-6.75, -131); at 0 the panel
            // shrinks to nothing.
            const auto at = [&](double side) { return std::pair(side * down, -156 + 50 * down); };
            const auto [leftX, leftY] = at(x);
            const auto [rightX, rightY] = at(next);
            canvas.Move(0, -156).Curve(leftX * .5, -152, leftX * .9, leftY - 20, leftX, leftY);
            canvas.Line(leftX + 8 * down, leftY + 10).Line((leftX + rightX) / 2, rightY + 1);
            canvas.Line(rightX - 7 * down, rightY + 12).Line(rightX, rightY);
            canvas.Curve(rightX * .9, rightY - 20, rightX * .5, -152, 0, -156).Close();
            canvas.Fill(Lit(-156, -104, i % 2 ? Paper : dress.colours.awning));
        }
        // Six ribs for the edges of five panels, from the same formula for x, so they lie on the
        // seams. Drawn at full length, they stand bare where cloth is missing.
        for (int i = 0; i < 6; ++i) {
            const double x = (-75 + i * 30) * .9;
            canvas.Move(0, -156).Curve(x * .5, -152, x * .9, -126, x, -106).Stroke(OldBeam, 3);
        }
        canvas.Oval(0, -158, 5, 5).Fill(Honey.main);
    }
    {
        Inside left(canvas, -76, 0);
        canvas.Scale(-1, 1);
        chair(0, 0, 0);
    }
    chair(34, -4, Pi / 2);
    canvas.Move(-8, -32).Line(40, -16).Stroke(Bark, 7);
    canvas.Move(36, -32).Line(43, 0).Stroke(Bark, 7);
    // The darker oval, a little to the right, shows beside the next one as the thickness of the
    // table top.
    canvas.Oval(-10, -36, 16, 38, .25).Fill(Mix(dress.colours.wall, Bark, .4));
    canvas.Oval(-15, -37, 15, 37, .25).Fill(Lit(-74, 0, dress.colours.wall));
}

} // namespace fernhill::art
