#include "art/Emoji.h"
#include "art/town/HouseParts.h"

#include <algorithm>
#include <tuple>

namespace fernhill::art {
namespace {

using enum HousePlan::Canopy;

constexpr double GroundFloor = 116;
constexpr Colour Beam = Rgb(0x8A5A3C), Leaves[] = {Rgb(0x4B9440), Rgb(0x62AC4B), Rgb(0x8CCB62)};

// Of what hangs over the windows; below low eaves it hangs lower.
double CanopyTop(const HousePlan& plan)
{
    return -std::min(114., plan.height - 2);
}

void DrawTimber(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width, h = plan.height;
    for (const double x : {-w / 2 + 6, -w * .2, w * .2, w / 2 - 6})
        canvas.Move(x, -h + 4).Line(x, -8);
    canvas.Move(-w / 2 + 4, -h + 6).Line(w / 2 - 4, -h + 6).Move(-w / 2 + 4, -74).Line(w / 2 - 4, -74);
    if (plan.floors > 1) {
        canvas.Move(-w / 2 + 4, -GroundFloor).Line(w / 2 - 4, -GroundFloor);
        for (const double side : Sides)
            canvas.Move(side * (w / 2 - 8), -GroundFloor).Line(side * w * .39, -h + 8);
    }
    canvas.Stroke(Beam, 9);
}

void DrawBricks(Canvas& canvas, const HousePlan& plan)
{
    for (int row = 0; row < static_cast<int>(plan.height / 15); ++row)
        for (int i = 0; i < static_cast<int>(plan.width / 34); ++i)
            if ((i * 7 + row * 3) % 5 < 2)
                canvas.Rect({-plan.width / 2 + 8 + i * 34 + row % 2 * 14, -plan.height + 8 + row * 15, 22, 9}, 3)
                    .Fill(Rgb(0xD08A66).Fade(.4));
}

// As on a barber's pole.
void DrawSlantedStripes(Canvas& canvas, const HousePlan& plan)
{
    constexpr Colour Blue = Rgb(0x5F8FC4);
    constexpr double Pitch = 34;
    const double w = plan.width, h = plan.height;
    Inside wall(canvas);
    canvas.Rect({-w / 2, -h, w, h}, 5).Clip();
    for (int i = 0; i * Pitch < w + h; ++i) {
        const double x = -w / 2 - h * .6 + i * Pitch;
        canvas.Lines({{x, 0}, {x + h * .6, -h}, {x + h * .6 + Pitch * .42, -h}, {x + Pitch * .42, 0}}).Close();
        canvas.Fill((i % 2 ? Blue : plan.cloth).Fade(.62));
    }
}

Canvas& AddPane(Canvas& canvas, double x, double width, double frame, bool arched)
{
    const double left = x - width / 2 - frame, right = x + width / 2 + frame;
    if (!arched)
        return canvas.Rect({left, -72 - frame, right - left, 52 + 2 * frame}, 4 + frame);
    return canvas.Move(left, -20 + frame).Curve(left, -88 - frame, right, -88 - frame, right, -20 + frame).Close();
}

// The boards that somebody nailed over a window long ago.
void DrawNailedBoards(Canvas& canvas, double x, double y, double width)
{
    for (const double turn : {.16, -.2}) {
        Inside board(canvas, x, y + turn * 50, 1, x < 0 ? -turn : turn);
        canvas.Rect({-width / 2, -7, width, 14}, 3).Fill(Rgb(0x7A5638));
        canvas.Rect({-width / 2, -7, width, 6}, 2).Fill(Rgb(0xB98D63));
        canvas.Oval(-width / 2 + 7, 1, 1.8, 1.8).Oval(width / 2 - 7, 1, 1.8, 1.8).Fill(Ink);
    }
}

void DrawDarkPane(Canvas& canvas, const Box& pane)
{
    canvas.Rect(pane, 3).Fill(Gloom);
    canvas
        .Lines(
            {{pane.x + 3, pane.y + 3}, {pane.x + pane.width * .6, pane.y + 3}, {pane.x + 3, pane.y + pane.height * .7}})
        .Fill(Glimmer);
}

// Lit from inside, with the shop's own goods on a shelf.
void DrawShowWindow(Canvas& canvas, const HousePlan& plan, double side)
{
    const double x = side * plan.width * .3, width = plan.width * .27;
    AddPane(canvas, x, width, 5, plan.arched).Fill(White);
    if (plan.isRuin) {
        Inside pane(canvas);
        AddPane(canvas, x, width, 0, plan.arched).Clip();
        return DrawDarkPane(canvas, {x - width / 2, -76, width, 56});
    }
    AddPane(canvas, x, width, 0, plan.arched).Fill(Down(-72, -20, {Rgb(0xFFF3C4), Rgb(0xFAD27E)}));
    canvas.Rect({x - width / 2, -26, width, 6}).Fill(Wood.dark.Fade(.75));
    const double pitch = width > 64 ? 27 : 25;
    for (std::size_t i = 0; i < plan.goods.size(); ++i)
        DrawEmoji(canvas, plan.goods[i], x + (static_cast<double>(i) - (plan.goods.size() - 1) / 2.) * pitch, -39, 30,
                  0);
    if (!plan.arched)
        canvas
            .Lines({{x - width / 2 + 6, -24},
                    {x - width / 2 + 28, -70},
                    {x - width / 2 + 40, -70},
                    {x - width / 2 + 18, -24}})
            .Fill(White.Fade(.38));
}

struct Opening {
    double x, y, width, height;
    bool lit = true, arched = false, flowers = false;
};

void DrawHouseWindow(Canvas& canvas, const HousePlan& plan, const Opening& at)
{
    if (plan.shutters)
        for (const double side : Sides) {
            const Box shutter{at.x + side * (at.width / 2 + 11) - 8, at.y - 1, 16, at.height + 2};
            canvas.Rect(shutter, 3).Fill(*plan.shutters);
            for (double y = shutter.y + 7; y < shutter.Bottom() - 4; y += 7)
                canvas.Move(shutter.x + 4, y).Line(shutter.Right() - 4, y).Stroke(Mix(*plan.shutters, Bark, .35), 2);
        }
    DrawWindow(canvas, at.x, at.y, at.width, at.height, at.lit, at.arched);
    if (plan.isRuin) {
        DrawDarkPane(canvas, {at.x - at.width / 2, at.y, at.width, at.height});
        if (at.lit)
            DrawNailedBoards(canvas, at.x, at.y + at.height / 2, at.width + 20);
    } else if (at.flowers) {
        DrawFlowerBox(canvas, at.x, at.y + at.height, at.width);
    }
}

void DrawUpperFloor(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width, y = -plan.height + 18;
    const double height = std::clamp(plan.height - 144, 30., 44.);
    const int columns = std::max(2, static_cast<int>(w / (plan.shutters ? 104 : 80)));
    for (int i = 0; i < columns; ++i)
        DrawHouseWindow(canvas, plan,
                        {(i - (columns - 1) / 2.) * w * .94 / columns * (columns == 2 ? 1.15 : 1), y, 31, height,
                         i % 3 != 1, false, plan.flowers && !plan.goods.empty()});
}

void DrawBarnDoor(Canvas& canvas, const HousePlan& plan)
{
    const double half = 50, height = 84;
    canvas.Rect({-half - 6, -height - 6, 2 * half + 12, height + 6}, 5).Fill(White);
    for (const double side : Sides) {
        const Box leaf{side < 0 ? -half : 2, -height, half - 2, height};
        canvas.Rect(leaf, 3).Fill(plan.isRuin && side > 0 ? Paint(Gloom)
                                                          : Down(-height, 0, {Mix(plan.door, White, .2), plan.door}));
        if (plan.isRuin && side > 0)
            continue;
        const Box frame = leaf.Inset(4);
        canvas.Rect(frame, 2);
        canvas.Move(frame.x, frame.y).Line(frame.Right(), frame.Bottom());
        canvas.Move(frame.Right(), frame.y).Line(frame.x, frame.Bottom()).Stroke(White, 5);
    }
    canvas.Rect({-half - 14, -2, 2 * half + 28, 11}, 4).Fill(Rgb(0xD8CCB8));
}

// Its bay is open, and the engine is ready to leave.
void DrawEngineBay(Canvas& canvas, const HousePlan& plan)
{
    constexpr double Half = 56, Height = 92;
    const auto bay = [&](double more) -> Canvas& {
        return canvas.Rect({-Half - more, -Height - more, 2 * (Half + more), Height + more + 2}, 12 + more);
    };
    bay(8).Fill(White);
    if (plan.isRuin) {
        bay(0).Fill(Gloom);
        for (int i = 0; i < 4; ++i)
            canvas.Rect({-Half + 2, -Height + 8 + i * 23., 2 * Half - 4, 19}, 3).Fill(i == 2 ? Gloom : plan.door);
        canvas.Rect({-Half - 14, -2, 2 * Half + 28, 11}, 4).Fill(Rgb(0xD8CCB8));
        return;
    }
    bay(0).Fill(Down(-Height, 0, {Rgb(0x6B4A50), Rgb(0xA9745C)}));
    canvas.Rect({-Half, -Height + 2, 2 * Half, 15}, 8).Fill(plan.door); // the rolled-up door
    canvas.Rect({-40, -64, 80, 54}, 10).Fill(Mix(plan.door, Ink, .3));
    canvas.Rect({-40, -66, 80, 54}, 10).Fill(Down(-66, -12, {Rgb(0xFF8A78), Rgb(0xDB3E38)}));
    canvas.Rect({-32, -60, 64, 23}, 6).Fill(Down(-60, -37, {Rgb(0xE4F6FC), Rgb(0x9AD3E6)}));
    canvas.Rect({-2, -60, 4, 23}).Fill(Rgb(0xDB3E38));
    canvas.Rect({-30, -73, 60, 7}, 3).Fill(Rgb(0xE9EEF2)); // its ladder
    canvas.Oval(0, -75, 8, 7).Fill(Rgb(0x62BDE8));
    canvas.Rect({-17, -32, 34, 13}, 3).Fill(Rgb(0xE9EEF2));
    for (const double side : Sides) {
        canvas.Oval(side * 28, -26, 7.5, 7.5).Fill(White);
        canvas.Oval(side * 28, -26, 5, 5).Fill(Honey.light);
        canvas.Rect({side * 29 - 8, -14, 16, 14}, 4).Fill(Rgb(0x3B3340));
    }
    canvas.Rect({-43, -15, 86, 7}, 3).Fill(Rgb(0xF4F7F9));
    canvas.Rect({-Half - 14, -2, 2 * Half + 28, 11}, 4).Fill(Rgb(0xD8CCB8));
}

void DrawDoorLantern(Canvas& canvas, const HousePlan& plan, double x, double y)
{
    constexpr Colour Iron = Rgb(0x4A4256);
    if (!plan.isRuin)
        DrawLampShine(canvas, x, y, 26);
    canvas.Lines({{x - 8, y - 9}, {x + 8, y - 9}, {x + 6, y + 10}, {x - 6, y + 10}})
        .Close()
        .FillAndStroke(plan.isRuin ? Paint(Glimmer) : Down(y - 10, y + 10, {White, Rgb(0xFFC94E)}), Iron, 3.5);
    canvas.Lines({{x - 13, y - 8}, {x, y - 19}, {x + 13, y - 8}}).Close().Rect({x - 9, y + 9, 18, 4}, 2).Fill(Iron);
}

// Narrow homes side by side: each has its own colour, window and door, and a lantern over it.
void DrawRowOfHomes(Canvas& canvas, const HousePlan& plan)
{
    constexpr Colour Tints[] = {Rgb(0xF0978F), Rgb(0x86C0D8)}; // the first keeps the house's wall
    const Colour doors[] = {plan.door, Rgb(0x3F7F96), Rgb(0xB5503F)};
    const double pitch = plan.width / plan.doors;
    for (int i = 0; i < plan.doors; ++i) {
        const double left = -plan.width / 2 + i * pitch, window = left + pitch * .3, door = left + pitch * .71;
        if (i % 3)
            canvas.Rect({left, -plan.height, pitch, plan.height - 14}).Fill(Tints[i % 3 - 1].Fade(.42));
        if (i)
            canvas.Rect({left - 3.5, -plan.height, 7, plan.height - 6}, 2).Fill(White);
        DrawHouseWindow(canvas, plan, {window, -76, 31, 42, i != 1, plan.arched, plan.flowers});
        DrawDoor(canvas, door, 32, 64, doors[i % 3]);
        DrawDoorLantern(canvas, plan, door, -88);
    }
}

void DrawGroundFloor(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width;
    if (plan.doors > 1)
        return DrawRowOfHomes(canvas, plan);
    if (!plan.goods.empty()) {
        for (const double side : Sides)
            DrawShowWindow(canvas, plan, side);
    } else {
        const std::vector<double> places = w > 300 ? std::vector{-.38, -.215, .215, .38} : std::vector{-.335, .335};
        const bool isCovered = plan.canopy != None && plan.canopy != Porch;
        const double width = w < 230 ? 28 : 33, height = isCovered ? 38 : 44;
        for (const double place : places)
            DrawHouseWindow(
                canvas, plan,
                {place * w, -32 - height, width, height, place != places.back(), plan.arched, plan.flowers});
    }
    if (plan.engine)
        DrawEngineBay(canvas, plan);
    else if (plan.gate)
        DrawBarnDoor(canvas, plan);
    else
        DrawDoor(canvas, 0, 42, 70, plan.door);
    if (plan.isRuin && plan.losesDoor)
        canvas.Arc(0, -49, 21, Pi, 0).Line(21, -2).Line(-21, -2).Close().Fill(Rgb(0x2E2629));
    if (plan.isRuin && !plan.goods.empty())
        for (const double side : Sides)
            DrawNailedBoards(canvas, side * w * .3, -46, w * .34);
}

void DrawBarrels(Canvas& canvas, const HousePlan& plan)
{
    const double top = CanopyTop(plan);
    for (const double side : Sides) {
        const double x = side * plan.width * .3, width = plan.width * .33, left = x - width / 2;
        canvas.Rect({left + 4, top + 34, width - 8, 9}).Fill(Night.Fade(.18));
        Inside cloth(canvas);
        canvas.Move(left, top + 36);
        canvas.Curve(left, top - 14, left + width, top - 14, left + width, top + 36).Close().Clip();
        for (int i = 0; i < 5; ++i) {
            const Colour stripe = i % 2 ? Rgb(0xFFFAF0) : plan.cloth;
            canvas.Rect({left + i * width / 5, top - 10, width / 5 + .5, 50})
                .Fill(Down(top - 6, top + 36, {Mix(stripe, White, .22), Mix(stripe, Bark, .12)}));
        }
    }
}

void DrawPergola(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width, y = CanopyTop(plan);
    canvas.Rect({-w / 2, y + 30, w, 9}).Fill(Night.Fade(.16));
    for (const double x : {-w / 2 - 4, w / 2 - 6})
        canvas.Rect({x, y + 10, 10, -y - 10}).Fill(Down(y, 0, {Wood.light, Wood.dark}));
    canvas.Rect({-w / 2 - 16, y + 10, w + 32, 11}, 5).Fill(Wood.main);
    for (int i = 0; i <= static_cast<int>(w / 22); ++i)
        canvas.Rect({-w / 2 - 6 + i * 22, y, 9, 32}, 4).Fill(Wood.light);
    if (plan.isRuin)
        return;
    for (int i = 0; i < static_cast<int>(w / 15); ++i) {
        const double x = -w / 2 + i * 15.5;
        canvas.Oval(x, y + 8 + i * 5 % 11, 13, 9).Fill(Leaves[i % 3]);
        if (i % 2)
            canvas.Oval(x + 3, y + 14 + i * 7 % 13, 5.5, 5.5).Fill(plan.cloth);
    }
}

} // namespace

// A small roof on two posts before the door.
void DrawPorch(Canvas& canvas, const HousePlan& plan)
{
    const double half = plan.width < 230 ? 36 : 43;
    canvas.Rect({-half, -84, 2 * half, 10}).Fill(Night.Fade(.18));
    for (const double x : {-half, half})
        canvas.Rect({x - 4, -84, 8, 86}, 3).Fill(Down(-84, 0, {White, Rgb(0xE6D6BB)}));
    canvas.Lines({{-half - 3, -82}, {0, -112}, {half + 3, -82}}).Fill(Mix(plan.wall, White, .4));
    for (const auto& [colour, width, lower] : {std::tuple{Mix(plan.cloth, Bark, .42), 13., 4.},
                                               {plan.cloth, 12., 0.},
                                               {Mix(plan.cloth, White, .4), 4., -3.}})
        canvas.Lines({{-half - 11, -80 + lower}, {0, -115 + lower}, {half + 11, -80 + lower}}).Stroke(colour, width);
}

void DrawWall(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width, h = plan.height;
    canvas.Rect({-w / 2, -h, w, h}, 5).Fill(Down(-h, 0, {plan.wall, Mix(plan.wall, Rgb(0xB98A55), .24)}));
    switch (plan.front) {
    case HousePlan::Front::Plain: break;
    case HousePlan::Front::Timber: DrawTimber(canvas, plan); break;
    case HousePlan::Front::Brick: DrawBricks(canvas, plan); break;
    case HousePlan::Front::Stripes: DrawSlantedStripes(canvas, plan); break;
    case HousePlan::Front::Boards:
        for (double y = -h + 14; y < -16; y += 14)
            canvas.Move(-w / 2 + 3, y).Line(w / 2 - 3, y).Stroke(Mix(plan.wall, Bark, .28), 2);
        break;
    }
    canvas.Rect({-w / 2 - 5, -14, w + 10, 16}, 5).Fill(Rgb(0xCDBB9C));
    canvas.Rect({-w / 2 - 3, -13, w + 6, 4}, 2).Fill(White.Fade(.3));
}

void DrawFront(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width;
    if (plan.floors > 1)
        DrawUpperFloor(canvas, plan);
    DrawGroundFloor(canvas, plan);
    switch (plan.canopy) {
    case None:
    case Porch: break; // it stands before the roof
    case Scallop:
        DrawAwning(canvas, {-w / 2 - 8, CanopyTop(plan), w + 16, 38}, plan.cloth,
                   std::max(5, static_cast<int>(w / 34) | 1));
        break;
    case Barrel: DrawBarrels(canvas, plan); break;
    case Pent: DrawRoofSlope(canvas, w - 4, CanopyTop(plan) + 28, 34, plan.cloth, 14, 14); break;
    case Pergola: DrawPergola(canvas, plan); break;
    }
}

void DrawLampShine(Canvas& canvas, double x, double y, double radius)
{
    for (const double size : {1., .78, .56})
        canvas.Oval(x, y, size * radius, size * radius).Fill(Honey.light.Fade(.26));
}

void DrawRoundWindow(Canvas& canvas, const HousePlan& plan, double x, double y, double radius)
{
    canvas.Oval(x, y, radius + 5, radius + 5).Fill(White);
    canvas.Oval(x, y, radius, radius)
        .Fill(plan.isRuin ? Paint(Gloom) : Down(y - radius, y + radius, {Rgb(0xFFF1B0), Rgb(0xFBC866)}));
    canvas.Move(x - radius, y).Line(x + radius, y).Move(x, y - radius).Line(x, y + radius).Stroke(White, 3);
}

void DrawRoofWindow(Canvas& canvas, const HousePlan& plan, double x, double y, double width, double height)
{
    DrawWindow(canvas, x, y, width, height, true, true);
    if (plan.isRuin)
        canvas.Rect({x - width / 2, y, width, height}, width / 2).Fill(Gloom);
}

void DrawClimbers(Canvas& canvas, const HousePlan& plan, Colour blossoms)
{
    const int count = static_cast<int>((plan.height + 36) / 18);
    for (const double side : Sides)
        for (int i = 0; i < count; ++i) {
            canvas.Oval(side * (plan.width / 2 + 4 - i % 2 * 9), -i * 18 - 10, 14, 11).Fill(Leaves[i % 3]);
            canvas.Oval(side * (plan.width / 2 + 2 - i % 3 * 6), -i * 18 - 14, 5, 5).Fill(blossoms);
        }
}

void DrawWindow(Canvas& canvas, double x, double y, double width, double height, bool lit, bool arched)
{
    canvas.Rect({x - width / 2 - 4, y - 4, width + 8, height + 8}, arched ? width / 2 : 6).Fill(White);
    canvas.Rect({x - width / 2, y, width, height}, arched ? width / 2 : 3)
        .Fill(lit ? Down(y, y + height, {Rgb(0xFFF1B0), Rgb(0xF9C65C)})
                  : Down(y, y + height, {Rgb(0xBFE4F0), Rgb(0x7FBBD3)}));
    canvas.Rect({x - 1.8, y, 3.6, height}).Rect({x - width / 2, y + height * .48, width, 3.6}).Fill(White);
}

void DrawFlowerBox(Canvas& canvas, double x, double y, double width)
{
    canvas.Rect({x - width / 2 - 8, y + 3, width + 16, 12}, 4).Fill(Wood.dark);
    constexpr Colour Blossoms[] = {Rgb(0xF2708A), Rgb(0xFFD45C), White};
    const int count = static_cast<int>(width / 7.5) + 1;
    for (int i = 0; i < count; ++i)
        canvas.Oval(x - width / 2 + i * width / (count - 1), y + 3, 6, 5).Fill(Rgb(0x5BA845));
    for (int i = 0; i < count; ++i)
        canvas.Oval(x - width / 2 + i * width / (count - 1), y - i % 2 * 3, 5, 5).Fill(Blossoms[i % 3]);
}

void DrawDoor(Canvas& canvas, double x, double width, double height, Colour colour)
{
    const Box frame{x - width / 2 - 5, -height - 5, width + 10, height + 5};
    canvas.Rect(frame, width / 2).Rect(frame.Inset(0, height / 2, 0, 0)).Fill(White);
    canvas.Arc(x, -height + width / 2, width / 2, Pi, 0).Line(x + width / 2, 0).Line(x - width / 2, 0).Close();
    canvas.Fill(Down(-height, 0, {Mix(colour, White, .2), colour}));
    canvas.Oval(x + width * .26, -height * .42, 3.6, 3.6).Fill(Honey.light);
    canvas.Rect({x - width / 2 - 12, -2, width + 24, 11}, 4).Fill(Rgb(0xD8CCB8));
}

void DrawAwning(Canvas& canvas, const Box& box, Colour colour, int stripes)
{
    canvas.Rect({box.x + 9, box.Bottom(), box.width - 18, 10}).Fill(Night.Fade(.18));
    const double stripe = box.width / stripes;
    for (int i = 0; i < stripes; ++i) {
        const Colour cloth = i % 2 ? Rgb(0xFFFAF0) : colour;
        const Paint paint = Down(box.y, box.Bottom(), {Mix(cloth, White, .15), Mix(cloth, Bark, .10)});
        canvas.Rect({box.x + i * stripe, box.y, stripe + .5, box.height - stripe * .3}).Fill(paint);
        canvas.Arc(box.x + (i + .5) * stripe, box.Bottom() - stripe * .35, stripe / 2, 0, Pi).Fill(paint);
    }
}

} // namespace fernhill::art
