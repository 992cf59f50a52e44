/*
 * Paints the large pieces of a snowy mountain scene: peaks, cliffs, a valley far below, a frozen
 * pond and two kinds of tree. Shapes are laid down from back to front, so the order of the
 * statements decides what hides what. Peaks are layers of one summit helper, cliffs and the
 * precipice are rows of one block helper, and the pond uses one outline for its fills and its
 * clip. Dice start from fixed numbers, so one throw more or fewer shifts everything thrown later
 * from the same dice.
 */
#include "art/town/Mountain.h"

#include "art/Dice.h"
#include "art/town/Land.h"
#include "art/town/Snow.h"

#include <array>
#include <cmath>
#include <ranges>
#include <tuple>

namespace fernhill::art {

namespace {

// ---- Peaks

// Rock and snow below a ridge that falls from its summit to both sides.
void DrawSummit(Canvas& canvas, double x, double foot, double width, double height, unsigned seed, double haze)
{
    constexpr Colour Air = Rgb(0xCFE4F2);
    const auto far = [haze, Air](Colour colour) { return Mix(colour, Air, haze); };
    Dice dice(seed);
    // The summit may stand off the middle by .14 of half the width. With x 390, width 760, height
    // 520 and the foot at 556, w is 380, top is 36 and lean stays within 53.2 to either side.
    const double w = width / 2, top = foot - height, lean = dice.Between(-.14, .14) * w;
    // t runs from 1/9 to 8/9, so the summit and the foot are left to the caller. The powers 1.12
    // and .94 let a flank drop steeply at first and flatten towards the foot.
    const auto flank = [&](double to, Dice rough) { // from the summit down
        std::array<Point, 8> points;
        for (size_t i = 0; i < points.size(); ++i) {
            const double t = double(i + 1) / 9;
            points[i] = {x + lean + (to - lean) * std::pow(t, 1.12) + rough.Between(-.03, .03) * w,
                         top + height * std::pow(t, .94) + rough.Between(-.018, .018) * height};
        }
        return points;
    };
    // Goes down the right flank, along the foot and up the left flank, which is why the second one
    // is reversed. It runs twice, for the fill and for the clip, and makes its dice anew from seed
    // + 3 and seed + 7; throws from the shared dice would give the clip another outline.
    const auto whole = [&] {
        canvas.Move(x + lean, top);
        for (const Point& point : flank(w, Dice(seed + 3)))
            canvas.Line(point.x, point.y);
        canvas.Line(x + w, foot).Line(x - w, foot);
        for (const Point& point : flank(-w, Dice(seed + 7)) | std::views::reverse)
            canvas.Line(point.x, point.y);
        canvas.Close();
    };
    whole();
    canvas.Fill(Down(top, foot, {{0, far(Rgb(0xE9F4FB))}, {.55, far(Rgb(0xB9CCDF))}, {1, far(Rgb(0xB7D0C8))}}));
    // Holds what follows, up to the end of the function, within the outline. The shaded side can
    // therefore start 4 above the summit and run 20 past the right foot without spilling over.
    Inside mountain(canvas, whole);
    // The side away from the light, with a jagged edge down the middle
    canvas.Move(x + lean, top - 4);
    // Odd steps swing right, even ones left, and the whole edge drifts right by .012 of w a step:
    // step 1 lies .082 w right of the summit, step 2 .011 w left of it and step 8 .061 w right.
    for (int i = 1; i <= 8; ++i)
        canvas.Line(x + lean + (i % 2 ? .07 : -.035) * w + i * .012 * w, top + height * i / 8.);
    canvas.Line(x + w + 20, foot + 20).Line(x + w + 20, top).Close();
    canvas.Fill(Down(top, foot, {{0, far(Rgb(0xA9C3DE))}, {.6, far(Rgb(0x8EA6C4))}, {1, far(Rgb(0x9DBBB9))}}));
    // Ribs of rock that show through the snow
    for (int i = 0; i < 15; ++i) {
        // The spread grows with the depth, as the mountain does: at down .5 a rib starts at most
        // .4 of w from the summit's line, at .86 at most .688.
        const double down = dice.Between(.16, .86), at = dice.Between(-.8, .8) * down,
                     length = dice.Between(.1, .22) * height;
        const double px = x + lean + at * w, py = top + down * height;
        // The slant changes sign with the side, so that ribs lean away from the summit's line.
        // Their colour is lighter on the left, to agree with the light.
        const double slant = at < 0 ? -.42 : .42;
        canvas
            .Lines({{px, py - length},
                    {px + slant * length + 9, py},
                    {px + slant * length * .5 - 4, py + 5},
                    {px - 7, py - length * .3}})
            .Close();
        canvas.Fill(far(at < .03 ? Rgb(0x9AA3BC) : Rgb(0x6F7A9C)).Fade(.8));
    }
    // Mist at its foot
    canvas.Cover(Down(foot - height * .34, foot, {Air.Fade(0), Air.Fade(.85)}));
}

// A block of a rock face: its lit side, its front, a ledge and a crack.
void DrawBlock(Canvas& canvas, double x, double foot, double width, double height, Dice& dice)
{
    // slope tips the top edge: it lowers the left corner and raises the right one, or the reverse
    // when negative. A block 100 wide can thus rise 16 above what its height says.
    const double slope = dice.Between(-.16, .16) * width, in = dice.Between(.03, .1) * width,
                 out = dice.Between(.03, .1) * width;
    // shade ends at .35 so that the share .35 - shade, used for the colour at the foot, can't fall
    // below 0: shade .1 gives .1 at the top and .25 at the foot.
    const double lit = width * dice.Between(.26, .5), shade = dice.Between(0, .35), top = foot - height;
    const double left = x + in, right = x + width - out;
    canvas
        .Lines({{x - 3, foot},
                {left, top + slope},
                {left + width * .4, top - 3},
                {right, top - slope},
                {x + width + 3, foot}})
        .Close();
    canvas.Fill(Down(top, foot, {Mix(Rock.main, Rock.dark, shade), Mix(Rock.dark, Rock.main, .35 - shade)}));
    // Takes over the first three corners of the front, so that both edges coincide. Its right
    // border zigzags around x + lit.
    canvas
        .Lines({{x - 3, foot},
                {left, top + slope},
                {left + width * .4, top - 3},
                {x + lit, top + height * .34},
                {x + lit - width * .08, top + height * .62},
                {x + lit + width * .04, foot}})
        .Close();
    canvas.Fill(Down(top, foot, {Mix(Rock.light, White, .15), Mix(Rock.main, Rock.light, .25)}));
    canvas
        .Lines({{right, top - slope},
                {x + width + 3, foot},
                {x + width * .84, foot},
                {right - width * .1, top + height * .4}})
        .Close();
    canvas.Fill(Rock.dark.Fade(.42));
    // A low block has no room for a ledge. It also throws the shared dice once less, so moving
    // this limit changes the blocks after it in the row.
    if (height < 60)
        return;
    const double ledge = foot - height * dice.Between(.3, .55), from = x + lit * .9, to = x + width - 1;
    canvas.Move(from, ledge + 3)
        .Curve(from + 8, ledge - 5, to - 10, ledge - 6, to, ledge + 1)
        .Line(to, ledge + 5)
        .Line(from, ledge + 6)
        .Close()
        .Fill(SnowShade);
    // The bright snow ends 3 higher than the shade filled before it, which leaves a darker rim
    // beneath.
    canvas.Move(from, ledge + 1)
        .Curve(from + 8, ledge - 8, to - 10, ledge - 8, to, ledge - 1)
        .Line(to - 2, ledge + 2)
        .Line(from, ledge + 3)
        .Close()
        .Fill(Snow);
}

// ---- Waters

Canvas& AddPond(Canvas& canvas, double more)
{
    // Adds only a closed outline and leaves filling or clipping to the caller. The path should be
    // empty beforehand, since the outline begins with Line: cairo takes a line without a current
    // point as a move.
    constexpr int Points = 180;
    for (int i = 0; i < Points; ++i) {
        const double angle = 2 * Pi * i / Points;
        // Whole multiples of the angle bring the waves back to their start after a full turn, so
        // the outline closes without a step. more is added to the radii, with .7 of it downwards:
        // where out is 1, more 13 turns 190 and 90 into 203 and 99.1. A negative more shrinks the
        // pond.
        const double out =
            1 + .05 * std::sin(2 * angle + .7) + .05 * std::sin(3 * angle + 2) + .012 * std::sin(7 * angle);
        canvas.Line(LandWidth / 2 + (190 * out + more) * std::cos(angle),
                    LandHeight / 2 + 4 + (90 * out + more * .7) * std::sin(angle));
    }
    return canvas.Close();
}

} // namespace

void DrawSnowPatch(Canvas& canvas)
{
    constexpr int Points = 90;
    for (int i = 0; i < Points; ++i) {
        const double angle = 2 * Pi * i / Points;
        // The three waves add up to .115 at most, so out never passes .995 and the patch stays
        // within 200 x 110.
        const double out =
            .88 + .055 * std::sin(3 * angle + .5) + .045 * std::sin(5 * angle + 2) + .015 * std::sin(9 * angle);
        canvas.Line(100 + 100 * out * std::cos(angle), 55 + 55 * out * std::sin(angle));
    }
    canvas.Close().Fill(White);
}

// Kind feeds nothing but the dice. Measures, feet and rows are the same for each kind, so that one
// can stand beside another.
template <int Kind>
void DrawCliff(Canvas& canvas)
{
    constexpr double Foot = CliffHeight - 18, Left = 14, Right = CliffWidth - 14;
    canvas.Oval(CliffWidth / 2, Foot + 2, CliffWidth * .47, 12).Fill(SlateShade.Fade(.2));
    // The wall, and what stands before it. Both are low at the ends, so that the next piece carries on behind them.
    struct Row {
        double low, high, foot, widest, apart;
    };
    // Blocks of the wall advance by .86 of their width and overlap. Those in front advance by 1.25
    // and leave gaps through which the wall shows.
    for (const Row& row : {Row{86, 132, Foot - 8, 104, .86}, {28, 66, Foot, 66, 1.25}}) {
        DrawSnowed(
            canvas,
            [&](Canvas& inner) {
                // Made inside the callable, so that each run of it starts from the same number.
                // widest is part of that number, 135 and 97 for Kind 1, so another width also
                // brings other throws.
                Dice dice(unsigned(Kind * 31 + int(row.widest)));
                for (double x = Left; x < Right - 24;) {
                    // The last block is cut off at Right, 326. As a block must start before 302,
                    // no sliver narrower than 24 can appear.
                    const double width = std::min(dice.Between(.62, 1.) * row.widest, Right - x);
                    // Tells where the block's middle lies between the ends, from 0 to 1. Heights
                    // are full between .22 and .78 and sink outside: a share of .1 leaves .76 of
                    // the thrown height.
                    const double share = (x + width / 2 - Left) / (Right - Left);
                    DrawBlock(inner, x, row.foot, width,
                              dice.Between(row.low, row.high) * std::min(1., .56 + 2 * std::min(share, 1 - share)),
                              dice);
                    x += width * row.apart;
                }
            },
            row.high > 100 ? 10 : 8);
    }
    Dice dice(Kind);
    for (int i = 0; i < 3; ++i)
        DrawDrift(canvas, 62 + i * 104 + dice.Between(-26, 26), Foot + 5, dice.Between(54, 96), dice.Between(10, 20));
}
// The header only declares the template, so other files can link only to the kinds listed here. A
// new Kind needs its own line.
template void DrawCliff<1>(Canvas&);
template void DrawCliff<2>(Canvas&);
template void DrawCliff<3>(Canvas&);

// Fields, woods, a river and a town with red roofs, all as small as toys.
void DrawValley(Canvas& canvas)
{
    constexpr double W = ValleyWidth, H = ValleyHeight;
    constexpr Colour Fields[] = {Rgb(0xE9CF7A), Rgb(0xA9CE74), Rgb(0xC8DC86), Rgb(0x8FBF6C),
                                 Rgb(0xD9B98A), Rgb(0xB9A4DA), Rgb(0xF2E08A)};
    canvas.Rect({0, 0, W, H}).Fill(Down(0, H, {Rgb(0xA8D2B0), Rgb(0x9CCB86)}));
    // Both waves fit a whole number of times into W, so bend(x) equals bend(x - W) and the fields
    // meet where the picture's ends are joined.
    const auto bend = [](double x) { return 16 * std::sin(2 * Pi * x / W) + 9 * std::sin(6 * Pi * x / W + 1); };
    // Rows that grow towards the viewer
    Dice dice(12);
    // Each row is taller than the last, and a whole count of plots fills W exactly. At y 16 tall
    // is 16.36, so count is 28 and a plot is 56.4 wide, less 3 for the strip between plots.
    for (double y = 16, row = 0; y < H; ++row) {
        const double tall = 15 + y * .085;
        const int count = int(std::lround(W / (tall * 3.4)));
        for (int i = 0; i < count; ++i) {
            // Odd rows shift by half a plot, like bricks, so their last plot runs past the right
            // end.
            const double left = (i + .5 * (int(row) % 2)) * W / count, width = W / count - 3;
            const double kind = dice.Between(0, 1), lean = dice.Between(-.3, .3) * tall;
            // Both throws are made before the plot is skipped, so changing this limit leaves the
            // other plots where they are. It also keeps kind * 8 at 6.88 or less, within the seven
            // colours.
            if (kind > .86)
                continue; // meadow
            // The copy one W to the left brings what runs past the right end back in at the left.
            for (const double turn : {0., -W}) {
                const double x = left + turn;
                canvas
                    .Lines({{x + lean, y + bend(x)},
                            {x + width + lean, y + bend(x + width)},
                            {x + width - lean, y + tall - 2.5 + bend(x + width)},
                            {x - lean, y + tall - 2.5 + bend(x)}})
                    .Close();
                canvas.Fill(Fields[size_t(kind * 8) % 7]);
            }
        }
        y += tall;
    }
    // Starts and ends 20 outside the picture, so that the ends of the stroke stay out of sight.
    // Its waves also repeat with W. The river is three of these, 27, 20 and 8 wide, so that its
    // bank shows 3.5 on either side of the water.
    const auto ribbon = [&](double y, double swing, double width, Colour colour) {
        canvas.Move(-20, y);
        for (double x = -20; x <= W + 20; x += 20)
            canvas.Line(x, y + swing * std::sin(2 * Pi * x / W + 2) + swing * .4 * std::sin(4 * Pi * x / W));
        canvas.Stroke(colour, width);
    };
    ribbon(250, 54, 27, Rgb(0xEBDDAE));
    ribbon(250, 54, 20, Rgb(0x6FBFD4));
    ribbon(252, 54, 8, Rgb(0x9ED9E6));
    ribbon(118, 0, 5, Rgb(0xC9AE86)); // the railway
    const auto wood = [&](double x, double y, double size) {
        // A wood spreads to both sides of its x, so it needs a copy at either end.
        for (const double turn : {0., W, -W})
            for (int i = 0; i < 9; ++i) {
                // As 5 and 9 share no factor, i * 5 % 9 gives 0, 5, 1, 6 and so on, each place
                // once. The crowns fill nine places from -4 to 4 in mixed order and overlap
                // without a regular stair.
                const double at = x + turn + (i * 5 % 9 - 4) * size * .8, low = y + (i * 7 % 5 - 2) * size * .3;
                canvas.Oval(at, low, size * .8, size * .62).Fill(Rgb(0x4F8F63));
                canvas.Oval(at - size * .15, low - size * .22, size * .56, size * .4).Fill(Rgb(0x6FAE70));
            }
    };
    for (int i = 0; i < 58; ++i) {
        // y is thrown first because the size depends on it: 7.4 at the top, about 31 near the
        // lower edge.
        const double y = dice.Between(14, H - 20);
        wood(dice.Between(0, W), y, 7 + y * .026);
    }
    const auto house = [&](double x, double y, double size, Colour roof) {
        canvas.Rect({x - size, y - size, 2 * size, size * 1.1}).Fill(Rgb(0xFFF6E6));
        canvas.Lines({{x - size * 1.25, y - size * .9}, {x, y - size * 2}, {x + size * 1.25, y - size * .9}})
            .Close()
            .Fill(roof);
    };
    constexpr Colour Roofs[] = {Rgb(0xD9604F), Rgb(0x5F7F9E), Rgb(0xE0A036), Rgb(0xCF6C8C), Rgb(0x3C93A0)};
    // Rows of 7, 5, 7 and 5 houses, the nearer ones later and a little larger. Steps of 3 through
    // five roofs keep neighbours in a row from sharing a colour. The town lies far from both ends
    // and needs no copy.
    for (int row = 0; row < 4; ++row)
        for (int i = 0; i < 7 - row % 2 * 2; ++i)
            house(1000 + i * 29 + row * 13 + dice.Between(-6, 6), 300 + row * 17 + dice.Between(-3, 3), 7.4 + row * .4,
                  Roofs[(i * 3 + row) % 5]);
    for (int i = 0; i < 6; ++i)
        house(330 + i * 21., 150 + i % 2 * 9., 5, Roofs[i % 5]);
    // Laid over the finished land, so that all of it pales. The lamp comes afterwards and keeps
    // its full strength.
    canvas.Cover(Down(0, 560, {Rgb(0xE4F1F8).Fade(.78), Rgb(0xD3E8F2).Fade(.34)}));             // air
    canvas.Oval(930, 330, 15, 15).Fill(Glow(930, 330, 15, {Honey.light, Honey.light.Fade(0)})); // the lane lamp
    canvas.Oval(930, 330, 3, 3).Fill(White);
}

template <int Kind>
void DrawPrecipice(Canvas& canvas)
{
    struct Row {
        double low, high, foot, widest;
    };
    // The tallest row stands at the back with the highest foot; the lower rows before it have
    // their feet further down, at 274 and 290.
    for (const Row& row : {Row{196, 236, 262, 118}, {108, 168, 274, 104}, {50, 96, 290, 84}}) {
        DrawSnowed(
            canvas,
            [&](Canvas& inner) {
                Dice dice(unsigned(Kind * 53 + int(row.widest)));
                for (double x = 8; x < PrecipiceWidth - 40;) {
                    double width = dice.Between(.6, 1.) * row.widest;
                    // A block that would end past 356 is stretched to 412 instead, so no narrow
                    // rest is left over. At x 300 a width of 80 becomes 112; the next x is 400.8
                    // and the loop ends.
                    if (x + width > PrecipiceWidth - 64) // the last one
                        width = PrecipiceWidth - 8 - x;
                    const double share = (x + width / 2) / PrecipiceWidth;
                    DrawBlock(inner, x, row.foot, width,
                              dice.Between(row.low, row.high) * std::min(1., .5 + 2.4 * std::min(share, 1 - share)),
                              dice);
                    x += width * .9;
                }
            },
            9);
    }
    // Far down the air is blue
    cairo_set_operator(canvas.Cairo(), CAIRO_OPERATOR_ATOP);
    // ATOP colours only what is already painted, so the space around the rocks stays clear.
    canvas.Cover(Down(70, PrecipiceHeight, {Rgb(0xB9CDE4).Fade(0), Rgb(0xC9DDEE).Fade(.9)}));
    // The operator belongs to the cairo context and would outlast this function; without the reset
    // later shapes would show only on top of earlier ones.
    cairo_set_operator(canvas.Cairo(), CAIRO_OPERATOR_OVER);
}
template void DrawPrecipice<1>(Canvas&);
template void DrawPrecipice<2>(Canvas&);

template <int Kind>
void DrawRocks(Canvas& canvas)
{
    // Any Kind but 1 takes the second branch. Boulders with a lower foot come later and stand in
    // front.
    if constexpr (Kind == 1) {
        DrawBoulder(canvas, 52, 84, 62, 56, 3);
        DrawBoulder(canvas, 98, 86, 58, 40, 8);
        DrawBoulder(canvas, 74, 92, 40, 24, 5);
    } else {
        DrawBoulder(canvas, 94, 84, 64, 62, 11);
        DrawBoulder(canvas, 46, 87, 52, 36, 6);
    }
}
template void DrawRocks<1>(Canvas&);
template void DrawRocks<2>(Canvas&);

template <int Kind>
void DrawPeak(Canvas& canvas)
{
    constexpr double Foot = PeakHeight - 4;
    if constexpr (Kind == 1) {
        // The rear summit comes first with the most haze, then the main one with the least, then a
        // small one before its left side.
        DrawSummit(canvas, 628, Foot, 500, 330, 4, .42);
        DrawSummit(canvas, 390, Foot, 760, 520, 9, .12);
        DrawSummit(canvas, 170, Foot, 330, 220, 2, .24);
    } else if constexpr (Kind == 2) {
        DrawSummit(canvas, 250, Foot, 480, 380, 12, .36);
        DrawSummit(canvas, 560, Foot, 660, 450, 15, .16);
        DrawSummit(canvas, 330, Foot, 420, 240, 21, .2);
    } else {
        DrawSummit(canvas, 300, Foot, 560, 300, 33, .46);
        DrawSummit(canvas, 620, Foot, 520, 360, 27, .3);
    }
}
template void DrawPeak<1>(Canvas&);
template void DrawPeak<2>(Canvas&);
template void DrawPeak<3>(Canvas&);

void DrawFrozenPond(Canvas& canvas)
{
    constexpr double X = LandWidth / 2, Y = LandHeight / 2 + 4;
    Dice dice(6);
    AddPond(canvas, 17).Fill(Rgb(0x7FB0A8).Fade(.35));
    AddPond(canvas, 13).Fill(SnowShade);
    {
        // The same outline, 4 higher, leaves a strip of shade visible along the lower rim.
        Inside higher(canvas, 0, -4);
        AddPond(canvas, 13).Fill(Snow);
    }
    AddPond(canvas, 1).Fill(Rgb(0x86B9D4));
    {
        // The clip is set before the canvas moves down by 4, so only the drawing shifts, not the
        // edge of the ice. The outline at 1 filled before shows around it as a narrow darker ring.
        Inside ice(canvas, [&] { AddPond(canvas, -2); });
        canvas.Translate(0, 4);
        canvas.Cover(Down(Y - 90, Y + 90, {Rgb(0x9CCBE2), Rgb(0xC4E4F1), Rgb(0xDDF1F8)}));
        canvas.Cover(Glow(X - 60, Y - 14, 120, {White.Fade(.6), White.Fade(0)}));
        for (const auto& [x, y, length] :
             {std::tuple(-130., -34., 70.), {-20., -58., 96.}, {84., -28., 60.}, {30., 46., 110.}, {-110., 36., 52.}})
            canvas.Move(X + x, Y + y).Line(X + x + length, Y + y - length * .2).Stroke(White.Fade(.5), 9);
        // Where somebody has skated: loops and an eight
        canvas.Oval(X - 44, Y + 8, 58, 24, -.12).Stroke(White.Fade(.95), 2.4);
        canvas.Oval(X + 62, Y + 2, 49, 20, .1).Stroke(White.Fade(.95), 2.4);
        canvas.Oval(X - 40, Y + 10, 66, 30, -.08).Stroke(Rgb(0x86B9D4).Fade(.7), 1.6);
        canvas.Move(X - 168, Y + 26)
            .Curve(X - 100, Y + 66, X + 40, Y + 72, X + 150, Y + 22)
            .Stroke(White.Fade(.9), 2.2);
        // Nothing is stroked here yet. This forked crack stays in the path, and the Stroke after
        // the next one paints both, so no other fill or stroke may come between.
        canvas.Move(X - 150, Y - 40)
            .Line(X - 112, Y - 22)
            .Line(X - 118, Y - 4)
            .Move(X - 112, Y - 22)
            .Line(X - 86, Y - 18);
        canvas.Move(X + 120, Y - 54).Line(X + 98, Y - 34).Line(X + 112, Y - 20).Stroke(Rgb(0x74AACA).Fade(.8), 2);
    }
    for (int i = 0; i < 9; ++i) { // snow that the wind has blown on to its edge
        const double angle = dice.Between(0, 2 * Pi);
        canvas.Oval(X + 186 * std::cos(angle), Y + 88 * std::sin(angle), dice.Between(18, 40), dice.Between(6, 11))
            .Fill(Snow);
    }
    for (const auto& [x, y, size] :
         {std::tuple(-176., 34., 34.), {-150., 56., 24.}, {176., -20., 30.}, {150., 62., 28.}})
        DrawBoulder(canvas, X + x, Y + y, size, size * .66, unsigned(size));
}

// Golden in autumn; its boughs hang in tufts, and the light falls through between them.
void DrawLarch(Canvas& canvas, const Tone& needles)
{
    canvas.Move(-7, 2).Curve(-4, -30, -3, -90, -1, -146).Line(1, -146).Curve(3, -90, 4, -30, 8, 2).Close();
    canvas.Fill(Down(-120, 0, {Rgb(0xA9714A), Rgb(0x7E4E30)}));
    struct Tier {
        double half, y, high;
    };
    for (const Tier& tier :
         {Tier{44, -20, 40}, {39, -46, 40}, {33, -70, 38}, {26, -92, 36}, {19, -111, 34}, {12, -128, 28}}) {
        const auto& [half, y, high] = tier;
        // Always odd, so the first and the last tuft are both long ones: half 44 gives 9, half 12
        // gives 3.
        const int tufts = 2 * int(half / 13) + 3;
        // Goes from the left tip over the top to the right tip, then back along the hem, tuft by
        // tuft.
        const auto boughs = [&](double share, double lower) {
            canvas.Move(-half * share, y + lower)
                .Curve(-half * .5 * share, y - high * .5, -5, y - high * .8, 0, y - high);
            canvas.Curve(5, y - high * .8, half * .5 * share, y - high * .5, half * share, y + lower);
            for (int i = 0; i < tufts; ++i) {
                const double wide = 2 * half * share / tufts, x = half * share - i * wide;
                // Even tufts hang 11, odd ones 5, and up to nearly half less towards the tips. On
                // the lowest tier the first tuft has its middle at 39.1 of 44 and hangs 6.1. The
                // last one ends without the notch of 4, to meet the starting point.
                const double hang = (i % 2 ? 5 : 11) * (1 - std::abs(x - wide / 2) / half * .5);
                canvas.Curve(x - wide * .1, y + lower + hang, x - wide * .9, y + lower + hang, x - wide,
                             y + lower - (i + 1 == tufts ? 0 : 4));
            }
            canvas.Close();
        };
        boughs(1, 0);
        canvas.Fill(Down(y - high, y + 10, {needles.main, needles.dark}));
        // Lasts to the end of this tier only, so that the shifts don't add up from tier to tier.
        Inside lit(canvas, -2.5, -3);
        boughs(.8, -4);
        canvas.Fill(Down(y - high, y + 4, {needles.light, needles.main.Fade(.9)}));
    }
}

void DrawSnowyFir(Canvas& canvas, const Tone& needles)
{
    struct Layer {
        double width, y;
    };
    for (const auto& [width, y] : {Layer{49, -22}, {42, -51}, {33, -79}, {23, -104}}) {
        const double high = y - 50;
        // Leaves the path open at the right tip. The caller adds its own lower edge back to the
        // left tip, green needles or snow.
        const auto bough = [&](double lower) {
            canvas.Move(-width, y + lower).Curve(-width * .5, y - 18, -8, y - 34, -3, high);
            canvas.Curve(-1, high - 4, 1, high - 4, 3, high).Curve(8, y - 34, width * .5, y - 18, width, y + lower);
        };
        bough(0);
        canvas.Curve(width * .6, y + 12, width * .3, y + 2, 0, y + 11)
            .Curve(-width * .3, y + 2, -width * .6, y + 12, -width, y);
        canvas.Fill(Down(high, y + 8, {needles.light, needles.dark}));
        // The shade's hem hangs 3 lower than the snow's and shows beneath it. Both tips leave
        // lower out, so the two outlines meet there.
        for (const auto& [colour, lower] : {std::pair(SnowShade, 3.), {Snow, 0.}}) {
            bough(-2);
            canvas.Curve(width * .78, y - 1 + lower, width * .62, y - 13 + lower, width * .48, y - 5 + lower);
            canvas.Curve(width * .34, y - 2 + lower, width * .26, y - 20 + lower, width * .08, y - 10 + lower);
            canvas.Curve(-width * .1, y - 4 + lower, -width * .2, y - 20 + lower, -width * .34, y - 8 + lower);
            canvas.Curve(-width * .5, y + lower, -width * .66, y - 13 + lower, -width, y - 2);
            canvas.Close().Fill(colour);
        }
        canvas.Move(6, y - 26)
            .Curve(width * .3, y - 16, width * .5, y - 9, width * .66, y - 7)
            .Stroke(SnowShade.Fade(.9), 4);
    }
}

} // namespace fernhill::art
