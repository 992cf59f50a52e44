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

void DrawThistle(Canvas& canvas, double x, double foot, double tall)
{
    canvas.Move(x, foot).Curve(x - 2, foot - tall * .4, x + 1, foot - tall * .7, x + 2, foot - tall);
    canvas.Move(x, foot - tall * .3)
        .Line(x - 9, foot - tall * .52)
        .Move(x, foot - tall * .42)
        .Line(x + 9, foot - tall * .62);
    canvas.Stroke(Rgb(0x7C9A4C), 2.6);
    for (const double lean : {-.75, -.38, 0., .38, .75}) {
        Inside petal(canvas, x + 2, foot - tall, 1, lean);
        canvas.Oval(0, -5.5, 1.9, 5).Fill(lean < 0 ? Rgb(0xCFA3DC) : Rgb(0xA877BE));
    }
    canvas.Oval(x + 2, foot - tall, 4.4, 3.8).Fill(Rgb(0x6B8A44));
}

void DrawWeeds(Canvas& canvas)
{
    constexpr Colour Blades[] = {Rgb(0x6FA046), Rgb(0xB9C162), Rgb(0x8DB453)};
    for (const auto& [x, tall] : {std::pair(-17., 52.), {15., 60.}})
        DrawThistle(canvas, x, 2, tall);
    for (int i = 0; i < 9; ++i) {
        const double x = -20 + i * 5, tip = x * 1.7, tall = 26 + i * 5 % 7 * 4;
        canvas.Move(x - 4, 3).Curve(x - 3, -tall * .5, x, -tall * .8, tip, -tall);
        canvas.Curve(x + 4, -tall * .6, x + 4, -9, x + 4, 3).Fill(Blades[i % 3]);
    }
}

void DrawBramble(Canvas& canvas)
{
    const Colour leaves[] = {Rgb(0x5A8F47), Rgb(0x7BAB55), Rgb(0xA6BE68)};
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

// A young tree that has fallen, with its last leaves.
void DrawTrunk(Canvas& canvas)
{
    constexpr Tone Rind{Rgb(0xC99A6C), Rgb(0xA9744C), Rgb(0x6E4429)};
    constexpr Tone Moss{Rgb(0xB4D475), Rgb(0x86B552), Rgb(0x55803A)};
    for (const auto& [colour, more] : {std::pair(Rind.dark, 3.), {Rind.main, 0.}}) {
        canvas.Move(-26, -26).Curve(-30, -40, -42, -44, -47, -58).Stroke(colour, 8 + more);
        canvas.Move(-36, -42).Line(-24, -57).Move(24, -28).Line(33, -43).Stroke(colour, 5.5 + more);
    }
    for (const auto& [x, y, turn] : {std::tuple(-55., -60., .5),
                                     {-43., -64., -.9},
                                     {-31., -60., -1.1},
                                     {-18., -60., -.3},
                                     {-58., -49., -.2},
                                     {41., -47., -.5},
                                     {30., -50., -1.3}}) {
        canvas.Oval(x, y, 8, 4.6, turn).FillAndKeep(x < -40 ? Moss.light : Moss.main);
        canvas.Stroke(Moss.dark, 1.4);
    }
    canvas.Move(-70, -18)
        .Curve(-72, -30, -60, -33, -46, -32)
        .Curve(-10, -36, 30, -34, 58, -35)
        .Line(58, 2)
        .Curve(20, 3, -20, 1, -56, 0)
        .Curve(-66, -1, -69, -8, -70, -18)
        .Close()
        .FillAndKeep(Lit(-36, 2, Rind.main));
    canvas.Stroke(Rind.dark, 2);
    canvas.Move(-58, -22).Curve(-40, -25, -24, -20, -6, -22).Move(6, -25).Curve(18, -27, 26, -24, 38, -26);
    canvas.Move(-44, -9).Curve(-30, -12, -22, -7, -12, -9).Move(2, -12).Curve(16, -14, 26, -9, 40, -12);
    canvas.Stroke(Rind.dark.Fade(.6), 2.2);
    canvas.Move(-62, -30).Curve(-50, -40, -8, -41, 4, -34).Curve(0, -26, -8, -32, -14, -28);
    canvas.Curve(-20, -22, -28, -31, -36, -28).Curve(-44, -23, -54, -29, -62, -30).Close().Fill(Moss.main);
    canvas.Move(-54, -33).Curve(-40, -38, -18, -38, -6, -35).Stroke(Moss.light, 2.6);
    canvas.Oval(58, -16.5, 13, 18.5).FillAndKeep(Wood.light);
    canvas.Stroke(Rind.dark, 2);
    canvas.Oval(58, -16.5, 8.5, 12.5).Stroke(Wood.main, 1.8);
    canvas.Oval(58, -16.5, 4, 6.5).Stroke(Wood.main, 1.8);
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

constexpr Tone Unkempt{Rgb(0xCBD184), Rgb(0xA3B160), Rgb(0x778C47)};

// A shaggy ball of leaves, lit from the upper left, with a few that stick out.
void DrawTangle(Canvas& canvas, double x, double width, double height, Dice& dice)
{
    canvas.Oval(x, -height * .42, width, height * .48).Fill(Unkempt.dark);
    canvas.Oval(x - width * .06, -height * .52, width * .88, height * .42).Fill(Unkempt.main);
    canvas.Oval(x - width * .24, -height * .7, width * .5, height * .2).Fill(Unkempt.light.Fade(.8));
    for (int i = 0; i < 9; ++i) {
        const double angle = -Pi * (i + .5) / 9 + dice.Between(-.12, .12);
        canvas
            .Oval(x + width * .96 * std::cos(angle), -height * .42 + height * .5 * std::sin(angle), 5.5, 3.2,
                  angle + dice.Between(-.5, .5))
            .Fill(i > 5   ? Unkempt.light
                  : i > 2 ? Unkempt.main
                          : Unkempt.dark);
    }
}

void DrawTwigs(Canvas& canvas, std::initializer_list<std::pair<double, double>> twigs)
{
    for (const auto& [x, lean] : twigs) {
        canvas.Move(x, 0).Curve(x, -18, x + lean * .4, -32, x + lean, -44);
        canvas.Move(x + lean * .3, -26).Line(x + lean * .3 + 8, -37).Stroke(DeadWood, 2.6);
    }
}

void DrawThicket(Canvas& canvas)
{
    Dice dice(4);
    DrawTwigs(canvas, {{-8, -12}, {10, 13}});
    DrawTangle(canvas, 10, 19, 27, dice);
    DrawTangle(canvas, -10, 22, 36, dice);
}

// Shot up, with a gap in which only the stems are left.
void DrawOldHedge(Canvas& canvas)
{
    Dice dice(12);
    DrawTwigs(canvas, {{-50, -7}, {14, -6}, {26, 5}, {62, 8}});
    DrawTangle(canvas, -54, 18, 30, dice);
    DrawTangle(canvas, -8, 17, 28, dice);
    DrawTangle(canvas, -31, 23, 42, dice);
    DrawTangle(canvas, 52, 22, 34, dice);
    DrawGrassClump(canvas, 22, 4, .7, true);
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

// A bed of which a few stones, a thistle and dry grass are left.
void DrawOldBed(Canvas& canvas)
{
    canvas.Oval(0, -9, 38, 12).Fill(Rgb(0xB7986B).Fade(.8));
    for (const auto& [x, y, size] : {std::tuple(-32., -8., 7.), {-21., -1., 6.}, {28., -3., 7.}}) {
        canvas.Oval(x, y, size, size * .62).Fill(Stone.main);
        canvas.Oval(x - 1.5, y - 1.5, size * .6, size * .3).Fill(White.Fade(.5));
    }
    DrawGrassClump(canvas, 17, -7, .9, true);
    DrawThistle(canvas, -6, -6, 38);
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
    {"trunk", 76, 76, DrawTrunk},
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

} // namespace

Draw ReadDebris(const Row& row)
{
    return [&clutter = PickOne(row, Drawings)](Canvas& canvas) {
        canvas.Oval(2, 1, clutter.halfWidth - 4, 10).Fill(GroundShade.Fade(.25));
        clutter.draw(canvas);
    };
}

// Debris that no emoji shows well.
Pictures DrawnDebris(const Row& row)
{
    const Clutter& clutter = PickOne(row, Drawings);
    const Box box{-clutter.halfWidth, -clutter.height, 2 * clutter.halfWidth, clutter.height + 14};
    return {StandingPicture(row.Name(), box, MapScale, ReadDebris(row))};
}

} // namespace fernhill::art
