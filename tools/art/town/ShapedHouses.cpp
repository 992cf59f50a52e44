// Houses that look like what one gets in them, and others whose shape nobody forgets.

#include "art/town/HouseParts.h"

#include <cmath>
#include <tuple>

namespace fernhill::art {
namespace {

// Draws roofs shaped like a lantern cap, a cinema, a suitcase, a trunk, a bag and a split dome,
// and hands them out as one table. Roof meets wall at y = 0, negative y goes up and plan.height is
// the foot of the house, so a roof's drawer can paint on the wall too, as the corners and the
// cinema's board do. Layers go from back to front. Small lambdas lay an outline anew for each
// fill, stroke or clip, so these always agree.
constexpr Colour Brass = Rgb(0xF3BE45);

// A bulb of an illuminated sign; in a ruin most have gone.
void DrawBulb(Canvas& canvas, const HousePlan& plan, double x, double y, int number)
{
    // Numbers divisible by three keep a glimmer: of the bulbs 0 to 12 under the cinema's board,
    // those are 0, 3, 6, 9 and 12.
    if (plan.isRuin) {
        canvas.Oval(x, y, 4.5, 4.5).Fill(number % 3 ? Gloom : Glimmer);
        return;
    }
    canvas.Oval(x, y, 8, 8).Fill(Honey.light.Fade(.45));
    canvas.Oval(x, y, 5.2, 5.2).Fill(number % 2 ? Rgb(0xFFF7D0) : Rgb(0xFFE28A));
}

// ---- The lamp maker's: like the cap of a lantern, with a small one at each corner

Canvas& AddFlared(Canvas& canvas, double w, double rise)
{
    // Only lays the path, so one outline serves as fill and as clip. It starts at the left tip,
    // goes over the flat top and returns along the sagging lower edge. For w = 200 the tips lie at
    // -130 and 130 and the top runs from -34 to 34.
    canvas.Move(-w / 2 - 30, -12).Curve(-w * .34, 0, -w * .22, -rise * .5, -w * .17, -rise).Line(w * .17, -rise);
    canvas.Curve(w * .22, -rise * .5, w * .34, 0, w / 2 + 30, -12).Curve(w * .4, 12, w * .2, 10, 0, 10);
    return canvas.Curve(-w * .2, 10, -w * .4, 12, -w / 2 - 30, -12).Close();
}

void DrawFlared(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width;
    const Colour edge = Mix(plan.roof, Bark, .4);
    for (const double side : Sides) { // under the tips
        const double x = side * (w / 2 + 20);
        canvas.Move(x, -14).Line(x, 2).Stroke(edge, 3);
        if (!plan.isRuin)
            DrawLampShine(canvas, x, 16, 17);
        canvas.Rect({x - 9, 4, 18, 24}, 6).Fill(plan.isRuin ? Paint(Gloom) : Down(4, 28, {Rgb(0xFFF6C8), Honey.main}));
        canvas.Rect({x - 11, 1, 22, 6}, 3).Rect({x - 9, 25, 18, 5}, 2).Fill(edge);
    }
    canvas.Rect({-w / 2, 4, w, 14}).Fill(Night.Fade(.2));
    AddFlared(canvas, w, rise).Fill(Down(-rise, 8, {Mix(plan.roof, White, .36), plan.roof}));
    {
        // The ribs start 4 above the top and run down to y = 12; the clip trims them to the roof.
        // The loop only gathers lines, and the one Stroke after it paints all six.
        const Inside ribs(canvas, [&] { AddFlared(canvas, w, rise); });
        for (const double x : {-.75, -.45, -.15, .15, .45, .75})
            canvas.Move(x * w * .17 * 1.1, -rise - 4)
                .Curve(x * w * .26, -rise * .5, x * w * .4, -4, x * (w / 2 + 30) * 1.1, 12);
        canvas.Stroke(Mix(plan.roof, Bark, .34).Fade(.6), 4);
    }
    // The lower edge of AddFlared again, so both must change together. It is stroked outside the
    // clip, which would cut away half its width.
    canvas.Move(-w / 2 - 30, -12).Curve(-w * .4, 12, -w * .2, 10, 0, 10).Curve(w * .2, 10, w * .4, 12, w / 2 + 30, -12);
    canvas.Stroke(edge, 8);
    canvas.Rect({-w * .17 - 9, -rise - 7, w * .34 + 18, 13}, 5).Fill(Brass);
    DrawRoundWindow(canvas, plan, 0, -rise * .42, 15);
}

// ---- The picture house: round corners, a tall sign and bulbs all around

void DrawCinema(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, half = w / 2 + 6, low = -rise * .36, tower = w * .2;
    const auto wings = [&]() -> Canvas& {
        canvas.Move(-half, 8).Line(-half, low * .2).Curve(-half, low, -half + 30, low, -half + 56, low);
        return canvas.Line(half - 56, low).Curve(half - 30, low, half, low, half, low * .2).Line(half, 8).Close();
    };
    // A positive value shrinks the sign at its sides and top, a negative one enlarges it. The
    // controls lie above top because a cubic curve stops short of them: with in = 0, tower = 40
    // and rise = 168 they are at -180 and the arch peaks at -167.
    const auto sign = [&](double in) -> Canvas& {
        const double t = tower - in, top = -rise + in;
        canvas.Move(-t, 6).Line(-t, top + t).Curve(-t, top - t * .3, t, top - t * .3, t, top + t).Line(t, 6);
        return canvas.Close();
    };
    wings().Fill(Down(low, 8, {Mix(plan.wall, White, .4), plan.wall}));
    {
        const Inside stripes(canvas, wings);
        for (const double y : {low * .78, low * .5, low * .22})
            canvas.Rect({-half, y, 2 * half, 7}).Fill(plan.cloth);
    }
    wings().Stroke(plan.roof, 9);
    // Largest first: a dark rim 7 outside, the frame, then the front 17 inside, which leaves a
    // ring of frame for the bulbs.
    sign(-7).Fill(Mix(plan.roof, Bark, .4));
    sign(0).Fill(Down(-rise, 0, {Mix(plan.roof, White, .22), plan.roof}));
    sign(17).Fill(Down(-rise, 0, {Mix(plan.wall, White, .5), plan.wall}));
    // The count runs on from the sides into the arch. The rows start where the straight sides end:
    // for w = 200 and rise = 168 at y = -128, then down by 17 to -26, seven in all.
    int number = 0;
    for (double y = -rise + tower; y < -10; y += 17)
        for (const double side : Sides)
            DrawBulb(canvas, plan, side * (tower - 8), y, ++number);
    // Parts of half a turn, from the left (.2) over the peak (.5) to the right (.8); the minus
    // before the cosine makes them run that way.
    for (const double angle : {.2, .35, .5, .65, .8})
        DrawBulb(canvas, plan, -(tower - 8) * std::cos(angle * Pi),
                 -rise + tower - (tower * .82 - 8) * std::sin(angle * Pi), ++number);
    const Colour stars[] = {plan.cloth, Honey.main, plan.cloth};
    for (int i = 0; i < 3; ++i)
        canvas.Star(0, -rise * (.28 + .21 * i), i == 1 ? 17 : 13).Fill(plan.isRuin ? Glimmer : stars[i]);
    // The board over the doors
    const Box board{-w * .4, 8, w * .8, 36};
    canvas.Rect(board.Down(8), 17).Fill(Night.Fade(.2));
    canvas.Rect(board.Inset(-5), 21).Fill(Mix(plan.roof, Bark, .25));
    canvas.Rect(board, 16).Fill(Down(8, 44, {White, Rgb(0xFFF0CC)}));
    for (const double x : {-.3, -.15, 0., .15, .3})
        canvas.Star(x * w, 26, std::abs(x) < .1 ? 12 : 8).Fill(plan.isRuin ? Glimmer : plan.cloth);
    for (int i = 0; i <= 12; ++i)
        DrawBulb(canvas, plan, board.x + 10 + i * (board.width - 20) / 12, board.Bottom() + 3, i);
}

// ---- The luggage shop: a suitcase, a trunk, a bag

void DrawStickers(Canvas& canvas, const HousePlan& plan, double rise)
{
    if (plan.isRuin)
        return;
    const double w = plan.width;
    {
        // This form of Inside moves and turns the canvas, so the sticker is drawn around its own
        // (0, 0). The braces end it before the next sticker is placed.
        const Inside mountain(canvas, -w * .36, -rise * .28, 1, -.14);
        canvas.Oval(0, 0, 23, 23).Fill(White);
        canvas.Oval(0, 0, 19, 19).Fill(Rgb(0x7CC3DB));
        canvas.Lines({{-15, 11}, {-3, -11}, {3, -1}, {7, -7}, {16, 10}}).Close().Fill(White);
        canvas.Oval(9, -11, 4, 4).Fill(Honey.main);
    }
    {
        const Inside boat(canvas, w * .37, -rise * .3, 1, .12);
        canvas.Rect({-24, -17, 48, 34}, 6).Fill(White);
        canvas.Rect({-20, -13, 40, 26}, 4).Fill(Rgb(0xF6B95C));
        canvas.Lines({{-11, 5}, {11, 5}, {7, 11}, {-7, 11}}).Close().Fill(Rgb(0xB5462F));
        canvas.Lines({{-1, 3}, {-1, -10}, {-10, 3}}).Close().Lines({{2, 3}, {2, -7}, {9, 3}}).Close().Fill(White);
    }
    canvas.Star(w * .06, -rise * .36, 15).Fill(White);
    canvas.Star(w * .06, -rise * .36, 11).Fill(Berry.light);
}

void DrawLatch(Canvas& canvas, double x)
{
    canvas.Rect({x - 15, -17, 30, 36}, 6).Fill(Mix(Brass, Bark, .45));
    canvas.Rect({x - 13, -16, 26, 32}, 5).Fill(Down(-16, 16, {Mix(Brass, White, .5), Brass}));
    canvas.Rect({x - 5, -4, 10, 15}, 4).Fill(Mix(Brass, Bark, .6));
}

// The controls reach up 1.26 times the height since the curve goes only three quarters of the way
// to them: a suitcase with rise 140 gives top = -100.8 and height = 39.2, and the handle peaks
// near -137.
void DrawHandle(Canvas& canvas, double top, double height, Colour leather)
{
    const auto bow = [&]() -> Canvas& {
        return canvas.Move(-46, top + 4).Curve(-46, top - height * 1.26, 46, top - height * 1.26, 46, top + 4);
    };
    bow().Stroke(Mix(leather, Bark, .6), 19);
    bow().Stroke(Mix(leather, Bark, .25), 13);
    for (const double side : Sides)
        canvas.Rect({side * 46 - 13, top - 7, 26, 13}, 5).Fill(Brass);
}

// Paints on the wall, not the roof: brass triangles from 34 to 6 above the foot of the house.
// Multiplying x by side mirrors them.
void DrawCorners(Canvas& canvas, const HousePlan& plan)
{
    const double half = plan.width / 2 + 6, foot = plan.height;
    for (const double side : Sides) {
        canvas.Move(side * half, foot - 34).Line(side * half, foot - 6).Line(side * (half - 26), foot - 6).Close();
        canvas.Fill(Brass);
    }
}

void DrawSuitcaseLid(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, half = w / 2 + 8, top = -rise * .72;
    const Colour leather = plan.roof;
    // The handle goes first so that the lid covers its feet. Its fixing point and height, .72 and
    // .28 of the rise, add up to the whole rise.
    DrawHandle(canvas, top, rise * .28, leather);
    canvas.Rect({-half, top, 2 * half, -top + 14}, 30).Fill(Mix(leather, Bark, .42));
    const auto lid = [&]() -> Canvas& { return canvas.Rect({-half + 5, top + 5, 2 * half - 10, -top + 4}, 26); };
    lid().Fill(Down(top, 8, {Mix(leather, White, .32), leather}));
    {
        const Inside stitches(canvas, lid);
        for (const double x : {-.2, .2}) {
            canvas.Rect({x * w - 13, top, 26, -top + 10}).Fill(Mix(leather, Bark, .36));
            canvas.Rect({x * w - 17, top * .62, 34, 26}, 5).Stroke(Brass, 6);
        }
    }
    canvas.Rect({-half + 14, top + 14, 2 * half - 28, -top - 14}, 18).Stroke(Mix(leather, White, .55).Fade(.8), 2.5);
    DrawStickers(canvas, plan, rise * .95);
    canvas.Rect({-half - 3, -7, 2 * half + 6, 16}, 7).Fill(Down(-7, 9, {Mix(Brass, White, .4), Brass}));
    for (const double x : {-.32, .32})
        DrawLatch(canvas, x * w);
    DrawCorners(canvas, plan);
}

void DrawTrunkLid(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, half = w / 2 + 10;
    const Colour leather = plan.roof;
    const auto lid = [&]() -> Canvas& {
        return canvas.Move(-half, 8).Curve(-half, -rise * 1.3, half, -rise * 1.3, half, 8).Close();
    };
    lid().FillAndKeep(Down(-rise, 8, {Mix(leather, White, .34), leather}));
    {
        const Inside bands(canvas, lid);
        for (const double x : {-.4, -.14, .14, .4}) {
            canvas.Move(x * w * .9, -rise - 8).Line(x * w * 1.04, 12).Stroke(Mix(leather, Bark, .4), 20);
            // The rivets follow the slant of the band, which narrows from 1.04 to .9 of x * w on
            // the way up. With rise = 112 they sit at 10, 29, 48, 67, 86 and 105, and the clip
            // drops those outside the arch.
            for (double up = 10; up < rise; up += 19)
                canvas.Oval(x * w * (1.04 - .14 * up / rise), -up, 3.4, 3.4).Fill(Brass);
        }
    }
    lid().Stroke(Mix(leather, Bark, .45), 9);
    canvas.Rect({-half - 3, -6, 2 * half + 6, 15}, 6).Fill(Down(-6, 9, {Mix(Brass, White, .4), Brass}));
    DrawLatch(canvas, 0);
    DrawCorners(canvas, plan);
}

void DrawBagTop(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, half = w / 2 + 6, top = -rise * .7;
    const Colour cloth = plan.roof;
    DrawHandle(canvas, top, rise * .3, Wood.main);
    const auto bag = [&]() -> Canvas& {
        canvas.Move(-half, 8).Curve(-half - 12, top * .4, -w * .36, top * .8, -w * .34, top).Line(w * .34, top);
        return canvas.Curve(w * .36, top * .8, half + 12, top * .4, half, 8).Close();
    };
    bag().Fill(Down(top, 8, {Mix(cloth, White, .32), cloth}));
    {
        const Inside roses(canvas, bag);
        // Odd rows move by half a step, 21 of 42, so their roses stand between those above. The
        // grid does not depend on w: an even row reaches 308 from the left edge, an odd one 329,
        // and the clip cuts whatever leaves the bag.
        for (int row = 0; row < 4; ++row)
            for (int i = 0; i < 8; ++i) {
                const double x = -half + 14 + i * 42 + row % 2 * 21, y = top + 24 + row * 24;
                canvas.Oval(x, y, 8, 7).Fill(Rgb(0xFFE3E6).Fade(.9));
                canvas.Oval(x, y, 4, 3.5).Fill(Berry.light);
                canvas.Oval(x + 10, y + 4, 5, 3, .5).Fill(Rgb(0xCDE7A6));
            }
    }
    bag().Stroke(Mix(cloth, Bark, .45), 6);
    canvas.Rect({-w * .34 - 10, top - 8, w * .68 + 20, 19}, 8)
        .Fill(Down(top - 8, top + 11, {Mix(Brass, White, .5), Brass}));
    for (const double x : {-9., 9.})
        canvas.Oval(x, top - 8, 9, 9).Fill(Mix(Brass, Bark, .2));
    DrawCorners(canvas, plan);
}

// ---- The stargazer's hut: two halves of a round roof, and the sky between them

void DrawSplitDome(Canvas& canvas, const HousePlan& plan, double rise)
{
    const double w = plan.width, half = w / 2 + 12;
    const auto dome = [&](double in) -> Canvas& {
        // The 4 / 3 makes up for the curve staying below its controls: with rise = 108 and in = 0
        // they are at -144 and the dome peaks at -106.5.
        const double high = -(rise - in) * 4 / 3;
        return canvas.Move(-half + in, 6).Curve(-half + in, high, half - in, high, half - in, 6).Close();
    };
    canvas.Rect({-w / 2, 0, w, 14}).Fill(Night.Fade(.2));
    dome(0).Fill(Down(-rise, 6, {Mix(plan.roof, White, .42), plan.roof}));
    {
        const Inside plates(canvas, [&] { dome(0); });
        for (const double x : {-.82, -.52, .52, .82})
            canvas.Move(x * half, 8)
                .Curve(x * half, -rise * .6, x * half * .72, -rise * .9, x * half * .3, -rise * 1.02);
        canvas.Stroke(Mix(plan.roof, Bark, .3).Fade(.6), 4);
        canvas.Lines({{-30, 10}, {-22, -rise * 1.1}, {22, -rise * 1.1}, {30, 10}}).Close();
        canvas.Fill(Down(-rise, 0, {Rgb(0x2E2A5A), Rgb(0x5A4C8C)}));
        if (!plan.isRuin)
            for (const auto& [x, up, size] :
                 {std::tuple(-11., .26, 5.), {10., .36, 4.}, {-6., .52, 4.}, {14., .16, 5.}})
                canvas.Star(x, -rise * up, size).Fill(Honey.light);
        // The rails run 1 outside the slit, 31 against 30 below and 23 against 22 above, and so
        // cover its edges.
        for (const double side : Sides)
            canvas.Move(side * 31, 10).Line(side * 23, -rise * 1.1).Stroke(Brass, 7);
    }
    // Comes after the block, as the clip would cut off the outer half of this line.
    dome(0).Stroke(Mix(plan.roof, Bark, .38), 6);
    canvas.Rect({-half - 7, -2, 2 * half + 14, 13}, 6).Fill(Mix(plan.roof, Bark, .36));
}

// Members left out take the defaults of RoofShape, and those given must keep the order of its
// declaration. All drawers share one signature, so a new shape needs a function and an entry here.
constexpr RoofShape Shapes[] = {
    {.name = "flared", .rise = 104, .draw = DrawFlared, .thing = {0, 1.02}, .hole = {.16, .36}},
    {.name = "cinema", .rise = 168, .draw = DrawCinema, .thing = {0, .97}, .thingSize = .9, .hole = {.34, .12}},
    {.name = "suitcase", .rise = 140, .draw = DrawSuitcaseLid, .hole = {.24, .32}},
    {.name = "trunk", .rise = 112, .draw = DrawTrunkLid, .hole = {.24, .4}},
    {.name = "bag", .rise = 132, .draw = DrawBagTop, .hole = {.24, .34}},
    {.name = "split dome", .rise = 108, .draw = DrawSplitDome, .thing = {0, .5}, .hole = {.3, .4}},
};

} // namespace

// Hands out a view, not a copy; the array has static storage, so the span stays valid as long as
// the program runs.
std::span<const RoofShape> Oddities()
{
    return Shapes;
}

} // namespace fernhill::art
