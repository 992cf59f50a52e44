#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/Garden.h"
#include "art/town/Houses.h"
#include "art/town/Landmarks.h"
#include "art/town/Scenery.h"

#include <cmath>
#include <functional>
#include <tuple>
#include <vector>

namespace fernhill::art {

namespace {

constexpr Colour OldWood = Rgb(0xA8825A), DarkWood = Rgb(0x7A5A3C);

void DrawWeeds(Canvas& canvas)
{
    Dice dice(3);
    for (int i = 0; i < 11; ++i) {
        const double x = -22 + i * 4.4, tip = x * 1.6 + dice.Between(-5, 5), tall = dice.Between(36, 66);
        canvas.Move(x - 5, 3)
            .Curve(x - 4, -tall * .5, x, -tall * .8, tip, -tall)
            .Curve(x + 5, -tall * .6, x + 5, -9, x + 5, 3);
        canvas.Fill(i % 3 == 0 ? Rgb(0xA9A84C) : i % 2 ? Rgb(0x6E9C43) : Rgb(0x54853B));
        if (i % 4 == 1)
            canvas.Oval(tip, -tall, 5, 6).Fill(Rgb(0xB487C9));
    }
}

void DrawBramble(Canvas& canvas)
{
    const Colour leaves[] = {Rgb(0x4E7A3E), Rgb(0x668F47), Rgb(0x8A9A4A)};
    Dice dice(8);
    for (int shoot = -3; shoot <= 3; ++shoot) {
        const double tipX = shoot * 14, tipY = -56 + shoot * shoot * 4;
        canvas.Move(shoot * 4, 0).Curve(shoot * 5, tipY * .6, tipX * .7, tipY, tipX, tipY).Stroke(DarkWood, 3.5);
    }
    for (int i = 0; i < 34; ++i) {
        const double x = dice.Between(-40, 40), y = -6 - dice.Between(0, 46 - x * x / 55);
        canvas.Oval(x, y, 9, 5.5, dice.Between(-1, 1)).Fill(leaves[i % 3]);
        if (i > 27)
            canvas.Oval(x + 3, y + 3, 3.6, 3.6).Fill(Berry.dark);
    }
}

void DrawTrunk(Canvas& canvas)
{
    canvas.Move(-14, -26).Line(-34, -58).Move(-24, -42).Line(-10, -60).Stroke(DarkWood, 7);
    canvas.Rect({-70, -34, 134, 36}, 14).Fill(Lit(-34, 2, Rgb(0x8C5A3C)));
    canvas.Move(-54, -22).Line(-6, -22).Move(-24, -10).Line(34, -10).Stroke(Bark.Fade(.6), 3);
    canvas.Oval(58, -16, 13, 18).Fill(Wood.light);
    canvas.Oval(58, -16, 6, 9).Stroke(Wood.main, 2.5);
}

void DrawCrate(Canvas& canvas)
{
    Inside tilted(canvas, 0, 0, 1, .07);
    canvas.Rect({-28, -54, 56, 54}, 4).Fill(Lit(-54, 0, OldWood));
    canvas.Rect({-24, -50, 48, 46}, 1).Move(-24, -4).Line(24, -50).Stroke(DarkWood, 7);
}

void DrawBarrel(Canvas& canvas)
{
    canvas.Move(-20, 0)
        .Curve(-30, -20, -30, -40, -20, -58)
        .Line(20, -58)
        .Curve(30, -40, 30, -20, 20, 0)
        .Fill(Lit(-58, 0, OldWood));
    canvas.Move(-24, -14).Line(24, -14).Move(-24, -42).Line(24, -42).Stroke(Rgb(0x6B6660), 5);
    canvas.Oval(0, -58, 20, 6).Fill(DarkWood);
}

void DrawPlanks(Canvas& canvas)
{
    for (int i = 0; i < 3; ++i) {
        Inside plank(canvas, i * 3 - 3, -8 - i * 10, 1, (i % 2 ? -.22 : .14) * i);
        canvas.Rect({-42, -7, 84, 14}, 3).Fill(Lit(-7, 7, i == 1 ? DarkWood : OldWood));
        canvas.Oval(-33, 0, 2, 2).Oval(33, 0, 2, 2).Fill(Ink);
    }
}

void DrawBricks(Canvas& canvas)
{
    struct Brick {
        double x, y, turn;
    };
    for (const auto& [x, y, turn] :
         {Brick{-1, -37, -.3}, {-12, -22, .1}, {15, -21, .35}, {-19, -7, 0}, {14, -6, -.06}}) {
        Inside brick(canvas, x, y, 1, turn);
        canvas.Rect({-15, -8, 30, 16}, 3).FillAndKeep(Lit(-8, 8, turn > 0 ? Rgb(0xB66A4C) : Rgb(0xCF7A58)));
        canvas.Stroke(Bark.Fade(.5), 1.5);
    }
}

void DrawLeaves(Canvas& canvas)
{
    const Colour autumn[] = {Rgb(0xC9773A), Rgb(0xE59A48), Rgb(0xF7BE69), Rgb(0xB5553A)};
    Dice dice(5);
    canvas.Move(-32, 2).Curve(-20, -40, 20, -40, 32, 2).Fill(Rgb(0x9B5A30));
    for (int i = 0; i < 36; ++i) {
        const double x = dice.Between(-27, 27), y = -dice.Between(0, 32 - x * x / 27);
        Inside leaf(canvas, x, y, 1, dice.Between(-1.1, 1.1));
        canvas.Move(-10, 0).Curve(-5, -7, 5, -7, 10, 0).Curve(5, 7, -5, 7, -10, 0).Fill(autumn[i % 4]);
        canvas.Move(-7, 0).Line(6, 0).Stroke(Bark.Fade(.35), 1);
    }
}

// ---- What a ruin has in place of trees, hedges and beds

constexpr Colour DeadWood = Rgb(0x9A846C), DeadShade = Rgb(0x6E5A48);

// Adds it and all that grows from it, so that the whole tree has one outline.
void AddBranch(std::vector<std::function<void(Canvas&, Colour, double)>>& branches, Point from, double angle,
               double length, double width, Dice& dice)
{
    const Point to{from.x + length * std::sin(angle), from.y - length * std::cos(angle)};
    const double bend = dice.Between(-.12, .12) * length;
    branches.push_back([=](Canvas& canvas, Colour colour, double more) {
        canvas.Move(from.x, from.y)
            .Curve(from.x + bend, from.y - length * .4, to.x + bend, to.y + length * .3, to.x, to.y)
            .Stroke(colour, width + more);
    });
    if (width < 4)
        return;
    for (const double turn : {dice.Between(-.75, -.4), dice.Between(.35, .8)})
        AddBranch(branches, to, angle + turn, length * dice.Between(.55, .78), width * .6, dice);
}

template <unsigned Seed>
void DrawBareTree(Canvas& canvas)
{
    Dice dice(Seed);
    std::vector<std::function<void(Canvas&, Colour, double)>> branches;
    AddBranch(branches, {0, -2}, dice.Between(-.1, .1), 58, 15, dice);
    AddBranch(branches, {0, -36}, Seed % 2 ? .95 : -.95, 32, 8, dice);
    canvas.Move(-17, 4)
        .Curve(-8, -6, -8, -24, -7, -40)
        .Line(7, -40)
        .Curve(8, -24, 9, -6, 19, 4)
        .Close()
        .Fill(DeadShade);
    for (const auto& [colour, more] : {std::pair(DeadShade, 2.), {DeadWood, -1.5}}) {
        for (const auto& branch : branches)
            branch(canvas, colour, more);
    }
}

void DrawThicket(Canvas& canvas)
{
    constexpr Colour Twigs[] = {Rgb(0x8C8A4A), Rgb(0x6F7F3E), Rgb(0xA49A58)};
    Dice dice(4);
    for (int i = 0; i < 30; ++i) {
        const double x = dice.Between(-28, 28), up = dice.Between(8, 36 - x * x / 40);
        canvas.Oval(x, -up, 9, 6, dice.Between(-1, 1)).Fill(Twigs[i % 3]);
    }
    for (const double lean : {-18., -4., 12., 22.})
        canvas.Move(lean * .4, 0).Line(lean * 1.5, -42 + std::abs(lean) * .5).Stroke(DeadShade, 3);
}

// Shot up, with gaps in which only the stems are left.
void DrawOldHedge(Canvas& canvas)
{
    constexpr Colour Leaves[] = {Rgb(0x7D8C46), Rgb(0x5F7A3A), Rgb(0x9A9B54)};
    Dice dice(12);
    for (double x = -68; x <= 68; x += 8)
        canvas.Move(x, 0).Line(x + dice.Between(-8, 8), -dice.Between(24, 46));
    canvas.Stroke(DeadShade, 3);
    for (int i = 0; i < 130; ++i) {
        const double x = dice.Between(-72, 72), bare = std::sin(x / 17 + 1);
        if (bare < .75)
            canvas.Oval(x, -dice.Between(2, 32 + 12 * std::sin(x / 9)), 7.5, 5, dice.Between(-1, 1))
                .Fill(Leaves[i % 3]);
    }
}

void DrawOldPickets(Canvas& canvas)
{
    DrawPickets(canvas, -72, 0, 60, true);
    {
        Inside fallen(canvas, 22, 0, 1, .16);
        DrawPickets(canvas, -18, 0, 60, true);
    }
    for (const double x : {-60., -8., 50.})
        DrawGrassClump(canvas, x, 3, .8, true);
}

// A bed that only thistles and dry grass still use.
void DrawOldBed(Canvas& canvas)
{
    canvas.Oval(0, -10, 40, 14).Fill(Rgb(0x9A7A54));
    for (const auto& [x, y, size] : {std::tuple(-26., -10., .8), {22., -12., .9}, {-6., -2., 1.}, {32., 0., .7}})
        DrawGrassClump(canvas, x, y, size, true);
    for (const auto& [x, tall] : {std::pair(-14., 38.), {12., 46.}}) {
        canvas.Move(x, -4).Line(x + 3, -tall).Stroke(Rgb(0x6F7F3E), 3);
        canvas.Oval(x + 3, -tall - 3, 5, 6).Fill(Rgb(0x9A86A4));
    }
}

void DrawRailWheels(Canvas& canvas, std::initializer_list<double> places)
{
    for (const double x : places) {
        canvas.Oval(x, -14, 17, 17).Fill(Ink);
        canvas.Oval(x, -14, 10, 10).Fill(Berry.light);
    }
}

void DrawTrain(Canvas& canvas)
{
    canvas.Rect({-250, -30, 500, 8}).Fill(Ink);
    for (const double x : {0., 170.}) {
        canvas.Rect({x - 76, -104, 152, 80}, 8).Fill(Lit(-104, -24, x == 0 ? Berry.light : Honey.main));
        canvas.Rect({x - 82, -114, 164, 16}, 8).Fill(Linen);
        for (const double window : {-46., 0., 46.})
            DrawWindow(canvas, x + window, -86, 27, 28, true);
        DrawRailWheels(canvas, {x - 46, x + 46});
    }
    canvas.Rect({-234, -122, 24, 44}).Rect({-240, -130, 36, 12}, 5).Fill(Ink);
    canvas.Rect({-254, -86, 120, 62}, 24).Rect({-156, -116, 62, 92}, 6).Fill(Lit(-116, -24, Fern.light));
    canvas.Rect({-164, -126, 78, 14}, 7).Rect({-200, -86, 7, 62}).Fill(Honey.main);
    DrawWindow(canvas, -125, -100, 28, 28, true);
    DrawRailWheels(canvas, {-226, -180, -124});
    canvas.Oval(-214, -146, 14, 12).Oval(-190, -164, 20, 16).Fill(White.Fade(.7));
}

struct Clutter {
    std::string_view name;
    double halfWidth, height;
    void (*draw)(Canvas&);
};

constexpr Clutter Drawings[] = {
    {"weeds", 46, 74, DrawWeeds},
    {"bramble", 52, 66, DrawBramble},
    {"trunk", 76, 66, DrawTrunk},
    {"crate", 36, 58, DrawCrate},
    {"barrel", 34, 66, DrawBarrel},
    {"planks", 50, 48, DrawPlanks},
    {"train", 260, 182, DrawTrain},
    {"bricks", 38, 52, DrawBricks},
    {"leaves", 40, 44, DrawLeaves},
    {"bare oak", 88, 172, DrawBareTree<3>},
    {"bare maple", 88, 172, DrawBareTree<5>},
    {"bare cherry", 88, 172, DrawBareTree<21>},
    {"thicket", 42, 50, DrawThicket},
    {"old hedge", 80, 56, DrawOldHedge},
    {"old pickets", 84, 44, DrawOldPickets},
    {"old bed", 48, 56, DrawOldBed},
};

const Clutter& ClutterOf(const Row& row)
{
    const auto found = std::ranges::find(Drawings, row.Value(), &Clutter::name);
    if (found == std::end(Drawings))
        row.Fail("nobody draws '" + row.Value() + "'");
    return *found;
}

} // namespace

Draw ReadDebris(const Row& row)
{
    return [&clutter = ClutterOf(row)](Canvas& canvas) {
        canvas.Oval(2, 1, clutter.halfWidth - 4, 10).Fill(GroundShade.Fade(.25));
        clutter.draw(canvas);
    };
}

// Debris that no emoji shows well.
Pictures DrawnDebris(const Row& row)
{
    const Clutter& clutter = ClutterOf(row);
    const Box box{-clutter.halfWidth, -clutter.height, 2 * clutter.halfWidth, clutter.height + 14};
    return {StandingPicture(row.Name(), box, MapScale, ReadDebris(row))};
}

} // namespace fernhill::art
