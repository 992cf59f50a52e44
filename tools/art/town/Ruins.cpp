#include "art/Dice.h"
#include "art/town/HouseParts.h"
#include "art/town/Snow.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

// How a roof has given way, seen from its hole: only there, up to the ridge, or with the whole corner.
using Breach = std::array<Point, 12>;
constexpr Breach Breaches[] = {
    {{{-66, 8},
      {-50, -20},
      {-30, -16},
      {-18, -44},
      {4, -34},
      {26, -48},
      {42, -22},
      {68, -16},
      {56, 10},
      {34, 20},
      {2, 34},
      {-32, 22}}},
    {{{-92, -200},
      {-66, -62},
      {-72, -32},
      {-46, -18},
      {-38, 12},
      {-10, 4},
      {8, 28},
      {26, 2},
      {52, -6},
      {48, -34},
      {74, -58},
      {82, -200}}},
    {{{-52, -200},
      {-30, -70},
      {-44, -44},
      {-18, -26},
      {-22, 8},
      {10, 4},
      {20, 30},
      {48, 18},
      {66, 32},
      {92, 14},
      {240, 22},
      {240, -200}}},
};

// What one sees through a breach: rafters, and when it is open to the sky, the stumps of those that broke off.
void DrawAttic(Canvas& canvas, Point hole, bool isOpen)
{
    if (isOpen) { // stumps that lean towards the ridge; no two have broken off alike
        constexpr double Heights[] = {62, 34, 88, 48, 26, 74, 40};
        for (int i = -6; i <= 6; ++i) {
            const double x = hole.x + i * 27, tall = Heights[(i + 6) % std::size(Heights)];
            canvas.Lines({{x - 4.5, hole.y},
                          {x - 3.5 - i * 1.5, hole.y - tall + 5},
                          {x - i * 1.5, hole.y - tall - 4},
                          {x + 3 - i * 1.5, hole.y - tall + 2},
                          {x + 4.5, hole.y}});
            canvas.Close().Fill(Down(hole.y - tall, hole.y, {Rgb(0xAA8A68), OldBeam}));
        }
    }
    canvas.Rect({hole.x - 250, hole.y - (isOpen ? 14 : 60), 500, 110}).Fill(Hollow);
    for (double x = -168; x <= 168; x += 42)
        canvas.Move(hole.x + x, hole.y - (isOpen ? 16 : 60)).Line(hole.x + x * 1.05, hole.y + 18);
    canvas.Stroke(OldBeam, 6);
}

// Takes the breach out of the house. The rafters still follow the roof that was there.
void DrawBreached(Canvas& canvas, Point hole, double side, const Breach& breach, const Paint& house)
{
    cairo_t* const cairo = canvas.Cairo();
    const auto outline = [&]() -> Canvas& {
        for (const Point& point : breach)
            canvas.Line(hole.x + side * point.x, hole.y + point.y);
        return canvas.Close();
    };
    const auto together = [&](const auto& draw) {
        cairo_push_group(cairo);
        draw();
        cairo_pop_group_to_source(cairo);
        cairo_paint(cairo);
    };
    together([&] {
        {
            const Inside open(canvas, outline);
            DrawAttic(canvas, hole, breach.front().y < -100);
        }
        cairo_set_operator(cairo, CAIRO_OPERATOR_DEST_IN);
        canvas.Cover(house);
    });
    together([&] {
        canvas.Cover(house);
        cairo_set_operator(cairo, CAIRO_OPERATOR_ATOP);
        outline().StrokeAndKeep(Mix(Stone.dark, Bark, .5), 7);
        cairo_set_operator(cairo, CAIRO_OPERATOR_DEST_OUT);
        canvas.Fill(Ink);
    });
}

// Rain under the eaves, and bricks where the plaster has come off.
void DrawStains(Canvas& canvas, const HousePlan& plan, double side, Dice& dice)
{
    const double half = plan.width / 2;
    for (int i = 0; i < 9; ++i) {
        const double x = dice.Between(-half, half), length = dice.Between(24, 60);
        canvas.Rect({x, -plan.height, dice.Between(4, 10), length}, 3)
            .Fill(Down(-plan.height, -plan.height + length, {Rgb(0x5B4F45).Fade(.3), Rgb(0x5B4F45).Fade(0)}));
    }
    const double x = side * (half - 15), y = -plan.height * dice.Between(.35, .6);
    Inside plaster(canvas, x, y);
    canvas.Lines({{-17, -12}, {-6, -24}, {10, -19}, {22, -25}, {22, 16}, {8, 24}, {-4, 14}, {-14, 17}}).Close().Clip();
    canvas.Cover(Rgb(0x8A5B45));
    for (int row = 0; row < 6; ++row) {
        for (int i = 0; i < 4; ++i)
            canvas.Rect({-26. + i * 15 + 7 * (row % 2), -26. + row * 9, 13, 7}, 1.5)
                .Fill(Rgb(row % 3 ? 0xC08468 : 0xAD7058));
    }
}

void DrawIvy(Canvas& canvas, double x, double height, double side, Dice& dice)
{
    constexpr Colour Leaves[] = {Rgb(0x5C7F3A), Rgb(0x7C9747), Rgb(0x47692F)};
    const int leaves = int(height / 5);
    for (int i = 0; i < leaves; ++i) {
        const double up = double(i) / leaves, spread = 20 * (1 - up * .7);
        canvas
            .Oval(x - side * (up * up * 26) + dice.Between(-spread, spread), -up * height + dice.Between(-5, 5),
                  dice.Between(8, 13), dice.Between(6, 9), dice.Between(-.8, .8))
            .Fill(Leaves[i % 3]);
    }
}

// A young birch that has come up through the hole, bent towards the light, with grass at its foot.
void DrawSapling(Canvas& canvas, Point root, double side)
{
    constexpr Tone Leaves{Rgb(0xC5DC7C), Rgb(0x93B957), Rgb(0x6B9145)};
    Inside here(canvas, root.x, root.y);
    canvas.Scale(side, 1);
    canvas.Move(0, 14).Curve(-3, -14, 2, -38, 20, -62).Stroke(Rgb(0x7F634B), 3.6);
    canvas.Move(0, -14).Curve(-4, -24, -10, -30, -15, -34).Move(5, -36).Curve(9, -40, 18, -42, 24, -41);
    canvas.Stroke(Rgb(0x7F634B), 2.2);
    struct Leaf {
        double x, y, turn, size;
    };
    for (const auto& [x, y, turn, size] : {Leaf{-18, -37, -2.5, 1},
                                           {-13, -41, -1.6, .8},
                                           {-10, -27, 2.6, .75},
                                           {28, -38, .3, 1},
                                           {20, -47, -.9, .85},
                                           {8, -51, -2.6, .95},
                                           {19, -55, .4, .8},
                                           {13, -66, -2.2, .95},
                                           {25, -69, -1, 1.1}}) {
        Inside leaf(canvas, x, y, size, turn);
        canvas.Move(-8, 0).Curve(-3, -7, 4, -6, 10, 0).Curve(4, 6, -3, 6, -8, 0).Fill(Leaves.main);
        canvas.Move(-8, 0).Curve(-3, -7, 4, -6, 10, 0).Close().Fill(x * side < 12 ? Leaves.light : Leaves.dark);
    }
    for (const auto& [x, lean] : {std::pair(-9., -9.), {-5., -3.}, {6., 4.}, {10., 11.}})
        canvas.Move(x - 2, 18)
            .Curve(x - 1, 6, x + lean * .4, 0, x + lean, -6)
            .Curve(x + 3, 2, x + 2, 8, x + 2, 18)
            .Fill(Leaves.dark);
}

// A beam that has slid down, and tiles below the breach.
void DrawFallen(Canvas& canvas, double x, double side, Dice& dice)
{
    canvas.Move(x + side * 36, 4).Line(x - side * 4, -74).Move(x + side * 8, 8).Line(x + side * 14, -58);
    canvas.Stroke(OldBeam, 8);
    for (int i = 0; i < 9; ++i) {
        Inside tile(canvas, x + dice.Between(-30, 34), dice.Between(-8, 9), 1, dice.Between(-.6, .6));
        canvas.Rect({-9, -5, 18, 10}, 3).Fill(Rgb(i % 3 ? 0x9A7768 : 0xB39383));
        canvas.Rect({-8, -4, 16, 3}, 1).Fill(White.Fade(.2));
    }
}

// Cushions along a round rim, from one angle to another; the light comes from the left.
void DrawMoss(Canvas& canvas, Point middle, Point radius, double from, double to)
{
    constexpr Colour Greens[] = {Rgb(0x47692F), Rgb(0x5C7F3A), Rgb(0x7C9747)};
    const int cushions = std::max(3, int((to - from) * radius.x / 6));
    for (int layer = 0; layer < 3; ++layer) {
        for (int i = 0; i < cushions; ++i) {
            const double along = (i + .5) / cushions, angle = from + along * (to - from);
            const double size = (4 + i * 5 % 3) * (.55 + .45 * std::sin(along * Pi)) - layer * 1.1;
            canvas.Oval(middle.x + radius.x * std::cos(angle) - layer,
                        middle.y + radius.y * std::sin(angle) - layer * 1.6, size * 1.3, size * .75);
        }
        canvas.Fill(Greens[layer]);
    }
}

// What the wind has blown into a round basin.
void DrawDryLeaves(Canvas& canvas, Point middle, Point radius, int count, Dice& dice)
{
    constexpr Colour Browns[] = {Rgb(0xB5683A), Rgb(0xD79A4E), Rgb(0x94533A), Rgb(0xE0B566)};
    for (int i = 0; i < count; ++i) {
        const double angle = dice.Between(0, 2 * Pi), away = std::sqrt(dice.Between(0, 1));
        Inside leaf(canvas, middle.x + radius.x * away * std::cos(angle), middle.y + radius.y * away * std::sin(angle),
                    1, dice.Between(-.7, .7));
        canvas.Move(-8, 0).Curve(-3, -5, 4, -5, 9, 0).Curve(4, 4, -3, 4, -8, 0).Fill(Browns[i % 4]);
        canvas.Move(-6, 0).Line(7, 0).Stroke(Bark.Fade(.45), 1.2);
    }
}

} // namespace

void DrawFountainGrowth(Canvas& canvas)
{
    Dice dice(22);
    DrawDryLeaves(canvas, {-36, -15}, {24, 9}, 13, dice);
    DrawDryLeaves(canvas, {38, -22}, {20, 7}, 6, dice);
    DrawMoss(canvas, {0, -20}, {77, 25}, 1.55, 2.5);
    DrawMoss(canvas, {0, -20}, {77, 25}, -1.15, -.6);
    DrawMoss(canvas, {0, -82}, {40, 13}, .5, 1.4);
    {
        Inside bowl(canvas, -14, -88, .62);
        DrawSapling(canvas, {0, 0}, -1);
    }
    for (const auto& [x, y, width] : {std::tuple(-60., 17., 50.), {68., 17., 46.}}) {
        Inside foot(canvas, x, y);
        DrawTallGrass(canvas, width);
    }
}

void DrawDoorCard(Canvas& canvas)
{
    Inside card(canvas, 0, -47, 1, -.07);
    canvas.Move(-12, -8).Line(0, -19).Line(12, -8).Stroke(Bark, 1.8);
    canvas.Rect({-18, -9, 37, 23}, 3).Fill(Bark.Fade(.4));
    canvas.Rect({-18, -11, 36, 23}, 3).Fill(Paper);
    Write(canvas, "BACK IN", 0, -5, 7, Ink, Align::Middle);
    Write(canvas, "10 MIN.", 0, 4.5, 8.4, Berry.main, Align::Middle);
}

// Every house has fallen in at its own side and in its own way; ivy climbs the other side.
void DrawRuinedHouse(Canvas& canvas, HousePlan plan)
{
    plan.isRuin = true;
    const RoofShape& shape = *plan.shape;
    const double side = plan.tower ? (plan.tower->x > 0 ? -1 : 1) : plan.decay % 2 ? 1 : -1;
    const Breach& breach = Breaches[plan.tower ? 0 : plan.decay / 8 % std::size(Breaches)]; // a tower stays whole
    const Point hole{side * plan.width * std::abs(shape.hole.x), -plan.height - Rise(plan) * shape.hole.y};
    Dice dice(plan.decay);
    const bool isSnowy = std::exchange(plan.snowy, false); // that comes last
    (isSnowy ? DrawSnowedIn : DrawRuin)(canvas, plan.width, plan.height, side, [&](Canvas& inner) {
        Inside leaning(inner, 0, 0, 1, side * .014);
        cairo_push_group(inner.Cairo());
        DrawHouse(inner, plan);
        cairo_set_operator(inner.Cairo(), CAIRO_OPERATOR_ATOP);
        DrawStains(inner, plan, side, dice);
        const Paint house(cairo_pop_group(inner.Cairo()));
        DrawBreached(inner, hole, side, breach, house);
    });
    if (plan.hasCard)
        DrawDoorCard(canvas);
    if (isSnowy)
        return DrawIcicles(canvas, -plan.width * .47, -plan.height + 12, plan.width * .94, 27);
    if (&breach == Breaches)
        DrawSapling(canvas, hole, side);
    DrawFallen(canvas, side * plan.width * .43, side, dice);
}

void DrawRuin(Canvas& canvas, double width, double height, double side, const std::function<void(Canvas&)>& building)
{
    DrawGreyed(canvas, building, RuinGreying);
    Dice dice(static_cast<unsigned>(width * 3));
    DrawIvy(canvas, -side * width / 2, height + 52, -side, dice);
    DrawTallGrass(canvas, width);
}

void DrawSnowedIn(Canvas& canvas, double width, double height, double side,
                  const std::function<void(Canvas&)>& building)
{
    const double thickness = std::clamp(std::min(width * .08, height * .16), 7., 17.);
    DrawSnowed(canvas, [&](Canvas& inner) { DrawGreyed(inner, building, FrostGreying); }, thickness, 8);
    DrawDrift(canvas, side * width * .36, 4, width * .52, std::min(58., height * .5));
    DrawDrift(canvas, -side * width * .44, 6, width * .36, std::min(30., height * .3));
}

// Clumps that fan out, with gaps; they are tallest at the corners and leave the middle in view.
void DrawTallGrass(Canvas& canvas, double width)
{
    constexpr Colour Greens[] = {Rgb(0x8BA24C), Rgb(0xC9C478), Rgb(0x709246)};
    Dice dice(static_cast<unsigned>(width * 7));
    const int clumps = std::max(2, static_cast<int>(width / 26));
    const double size = std::min(1., width / 120), reach = (width - 24 * size) / 2;
    for (int clump = 0; clump < clumps; ++clump) {
        if (clumps > 4 && clump % 4 == 2)
            continue;
        const double across = 2. * clump / (clumps - 1) - 1, taller = std::round(22 * across * across / 8) * 8;
        Inside here(canvas, std::round(across * reach + dice.Between(-3, 3)), std::round(dice.Between(6, 12)), size);
        for (int blade = -2; blade <= 2; ++blade) { // alike in every third clump: see DrawDryGrass
            const double x = blade * 4,
                         tall = 24 + (blade * 5 + clump % 3 * 7 + 10) % 12 + taller - 4 * std::abs(blade);
            canvas.Move(x - 4, 0).Curve(x - 4, -tall * .5, x, -tall * .8, blade * 9, -tall);
            canvas.Curve(x + 4, -tall * .6, x + 4, -4, x + 4, 0).Close().Fill(Greens[(clump + blade + 2) % 3]);
        }
    }
}

} // namespace fernhill::art
