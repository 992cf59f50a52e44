#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/Garden.h"
#include "art/town/Landmarks.h"
#include "art/town/Luggage.h"
#include "art/town/Mountain.h"
#include "art/town/Scenery.h"
#include "art/town/Seaside.h"

#include <cmath>
#include <functional>
#include <tuple>
#include <vector>

namespace fernhill::art {

namespace {

constexpr Tone Rind{Rgb(0xC99A6C), Rgb(0xA9744C), Rgb(0x6E4429)};
constexpr Tone Moss{Rgb(0xB4D475), Rgb(0x86B552), Rgb(0x55803A)};
constexpr Tone Board{Rgb(0xE6BD8A), Rgb(0xC9965F), Rgb(0x9C6B42)};

void DrawThistle(Canvas& canvas, double x, double foot, double tall)
{
    canvas.Move(x, foot).Curve(x - 2, foot - tall * .4, x + 1, foot - tall * .7, x + 2, foot - tall);
    canvas.StrokeTwice(Moss.dark, 5, Moss.main, 2.6);
    for (const auto& [height, side] : {std::pair(.34, -1), {.5, 1}}) {
        Inside leaf(canvas, x, foot - tall * height, 1, side * .9);
        canvas.Lines({{-2, 0}, {-5, -5}, {-2.5, -6}, {-4, -11}, {0, -17}, {4, -11}, {2.5, -6}, {5, -5}, {2, 0}})
            .Close();
        canvas.FillAndStroke(Moss.main, Moss.dark, 1.4);
    }
    Inside head(canvas, x + 2, foot - tall);
    for (const double lean : {-.9, .9, -.48, .48, 0.}) {
        Inside petal(canvas, 0, 0, 1, lean);
        canvas.Move(-1.5, 0).Line(-3, -11).Line(0, -14).Line(3, -11).Line(1.5, 0).Close();
        canvas.FillAndStroke(lean < 0 ? Rgb(0xDDB0EA) : Rgb(0xBF86D6), Rgb(0x84519C), 1.2);
    }
    canvas.Oval(0, 1, 6.4, 5.6).FillAndStroke(Moss.main, Moss.dark, 1.4);
    canvas.Move(-4, -1).Line(1, 5).Move(0, -3).Line(4.5, 2.5).Move(4, -1).Line(-1, 5).Move(0, -3).Line(-4.5, 2.5);
    canvas.Stroke(Moss.dark.Fade(.7), 1);
}

void DrawWeeds(Canvas& canvas)
{
    constexpr Colour Blades[] = {Rgb(0x7DB14C), Rgb(0xC6CF6C), Rgb(0x9CC45C)};
    for (const auto& [x, tall] : {std::pair(-15., 50.), {15., 58.}})
        DrawThistle(canvas, x, 2, tall);
    for (const int i : {0, 8, 2, 6, 4, 1, 7, 3, 5}) {
        const double x = -20 + i * 5, tip = x * 1.75, tall = 20 + i * 5 % 7 * 3.4;
        canvas.Move(x - 4.5, 3).Curve(x - 4, -tall * .5, x, -tall * .8, tip, -tall);
        canvas.Curve(x + 4, -tall * .6, x + 4.5, -9, x + 4.5, 3);
        canvas.FillAndStroke(Down(-tall, 3, {Blades[i % 3], Moss.main}), Moss.dark, 1.4);
    }
}

void DrawBramble(Canvas& canvas)
{
    constexpr Colour Leaves[] = {Rgb(0x6AA04C), Moss.main, Moss.light};
    Dice dice(8);
    for (const auto& [colour, width] : {std::pair(Rind.dark, 5.4), {Rind.main, 2.6}}) {
        for (int shoot = -3; shoot <= 3; ++shoot) {
            const double tipX = shoot * 14, tipY = -56 + shoot * shoot * 4;
            canvas.Move(shoot * 4, 0).Curve(shoot * 5, tipY * .6, tipX * .7, tipY, tipX, tipY).Stroke(colour, width);
        }
    }
    for (int i = 0; i < 34; ++i) {
        const double x = dice.Between(-40, 40), y = -6 - dice.Between(0, 46 - x * x / 55);
        canvas.Oval(x, y, 9, 5.5, dice.Between(-1, 1)).FillAndStroke(Leaves[i % 3], Moss.dark, 1.4);
        if (i > 27) {
            canvas.Oval(x + 3, y + 3, 4.6, 4.6).FillAndStroke(Berry.main, Berry.dark, 1.4);
            canvas.Oval(x + 1.6, y + 1.4, 1.4, 1.2).Fill(White.Fade(.8));
        }
    }
}

// A young tree that has fallen, with its last leaves.
void DrawTrunk(Canvas& canvas)
{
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
        canvas.Oval(x, y, 8, 4.6, turn).FillAndStroke(x < -40 ? Moss.light : Moss.main, Moss.dark, 1.4);
    }
    canvas.Move(-70, -18)
        .Curve(-72, -30, -60, -33, -46, -32)
        .Curve(-10, -36, 30, -34, 58, -35)
        .Line(58, 2)
        .Curve(20, 3, -20, 1, -56, 0)
        .Curve(-66, -1, -69, -8, -70, -18)
        .Close()
        .FillAndStroke(Lit(-36, 2, Rind.main), Rind.dark, 2);
    canvas.Move(-58, -22).Curve(-40, -25, -24, -20, -6, -22).Move(6, -25).Curve(18, -27, 26, -24, 38, -26);
    canvas.Move(-44, -9).Curve(-30, -12, -22, -7, -12, -9).Move(2, -12).Curve(16, -14, 26, -9, 40, -12);
    canvas.Stroke(Rind.dark.Fade(.6), 2.2);
    canvas.Move(-62, -30).Curve(-50, -40, -8, -41, 4, -34).Curve(0, -26, -8, -32, -14, -28);
    canvas.Curve(-20, -22, -28, -31, -36, -28).Curve(-44, -23, -54, -29, -62, -30).Close().Fill(Moss.main);
    canvas.Move(-54, -33).Curve(-40, -38, -18, -38, -6, -35).Stroke(Moss.light, 2.6);
    canvas.Oval(58, -16.5, 13, 18.5).FillAndStroke(Wood.light, Rind.dark, 2);
    canvas.Oval(58, -16.5, 8.5, 12.5).Stroke(Wood.main, 1.8);
    canvas.Oval(58, -16.5, 4, 6.5).Stroke(Wood.main, 1.8);
}

// Forgotten for so long that something sprouts from its straw.
void DrawCrate(Canvas& canvas)
{
    Inside tilted(canvas, 0, 0, 1, .05);
    canvas.Move(-20, -44).Curve(-16, -58, 14, -58, 20, -44).Close().FillAndStroke(Honey.light, Honey.dark, 2);
    for (int i = 0; i < 7; ++i)
        canvas.Move(-12 + i * 4, -44).Line(-20 + i * 6.5, -53 - i * 3 % 5).Stroke(Honey.dark, 1.8);
    for (const auto& [turn, length] : {std::pair(-.8, 6.5), {.6, 7.5}}) {
        Inside leaf(canvas, 5, -52, 1, turn);
        canvas.Oval(0, -length, 4, length).FillAndStroke(Moss.light, Moss.dark, 1.4);
    }
    canvas.Rect({-27, -46, 54, 45}, 2).FillAndStroke(Lit(-46, 0, Board.dark), Rind.dark, 2);
    canvas.Move(-9, -40).Line(-9, -6).Move(9, -40).Line(9, -6).Stroke(Rind.dark.Fade(.7), 2);
    canvas.Lines({{-22, -14}, {-22, -5}, {-14, -5}, {22, -33}, {22, -41}, {14, -41}}).Close();
    canvas.FillAndStroke(Board.main, Rind.dark, 2);
    for (const double x : {-29., 19.})
        canvas.Rect({x, -46, 10, 45}, 2).FillAndStroke(Lit(-46, 0, Board.main), Rind.dark, 2);
    for (const double y : {-48., -11.}) {
        canvas.Rect({-31, y, 62, 11}, 3).FillAndStroke(Down(y, y + 11, {Board.light, Board.main}), Rind.dark, 2);
        canvas.Move(-15, y + 6).Curve(-6, y + 4, 4, y + 8, 14, y + 5).Stroke(Board.dark.Fade(.7), 1.6);
        canvas.Oval(-24, y + 5.5, 1.8, 1.8).Oval(24, y + 5.5, 1.8, 1.8).Fill(Rind.dark);
    }
}

// Full of rain, with a leaf on it.
void DrawBarrel(Canvas& canvas)
{
    canvas.Move(-20, -3).Curve(-31, -20, -31, -40, -21, -56).Line(21, -56).Curve(31, -40, 31, -20, 20, -3);
    canvas.Curve(12, 3, -12, 3, -20, -3).Close().FillAndStroke(Lit(-58, 2, Board.main), Rind.dark, 2);
    canvas.Move(-15, -50).Curve(-21, -36, -21, -22, -15, -5).Stroke(White.Fade(.3), 6);
    for (const double side : {-.5, 0., .5})
        canvas.Move(20 * side, -50)
            .Curve(30 * side, -36, 30 * side, -18, 20 * side, 0)
            .Stroke(Rind.dark.Fade(.55), 1.8);
    for (const auto& [y, reach] : {std::pair(-14., 25.5), {-40., 26.5}}) {
        canvas.Move(-reach, y).Curve(-12, y + 5, 12, y + 5, reach, y).StrokeTwice(Rgb(0x4E5560), 8, Rgb(0x8E98A3), 4.6);
        canvas.Move(-18, y + 1.8).Curve(-14, y + 2.8, -10, y + 3.2, -6, y + 3.4).Stroke(White.Fade(.7), 1.8);
    }
    canvas.Oval(0, -56, 21, 7).FillAndStroke(Board.light, Rind.dark, 2);
    canvas.Oval(0, -55.5, 16, 4.6).FillAndStroke(Down(-60, -51, {Rgb(0x4F93AE), Rgb(0x9AD3E4)}), Rind.dark, 1.6);
    canvas.Oval(4, -55, 5, 2, -.2).FillAndStroke(Moss.light, Moss.dark, 1.2);
}

void DrawPlanks(Canvas& canvas)
{
    for (int i = 0; i < 3; ++i) {
        Inside plank(canvas, i * 3 - 3, -8 - i * 10, 1, (i % 2 ? -.22 : .14) * i);
        canvas.Lines({{-41, -7}, {39, -7}, {43, -3}, {36, 0}, {42, 3}, {38, 7}, {-41, 7}}).Close();
        canvas.FillAndStroke(Down(-7, 7, {i == 1 ? Board.main : Board.light, i == 1 ? Board.dark : Board.main}),
                             Rind.dark, 2);
        canvas.Move(-24, -2).Curve(-10, -5, 0, 1, 14, -2).Move(-16, 3).Curve(-4, 1, 10, 5, 26, 2);
        canvas.Stroke(Rind.dark.Fade(.45), 1.6);
        canvas.Oval(-34, 0, 2.4, 2.4).Fill(Rind.dark);
        canvas.Oval(-34.6, -.7, 1, 1).Fill(White.Fade(.8));
    }
}

void DrawBricks(Canvas& canvas)
{
    constexpr Tone Clay{Rgb(0xEE9C78), Rgb(0xCE6B4C), Rgb(0x82382A)};
    struct Brick {
        double x, y, turn;
    };
    for (const auto& [x, y, turn] :
         {Brick{-1, -37, -.3}, {-12, -22, .1}, {15, -21, .35}, {-19, -7, 0}, {14, -6, -.06}}) {
        Inside brick(canvas, x, y, 1, turn);
        canvas.Rect({-15, -8, 30, 16}, 3);
        canvas.FillAndStroke(Down(-8, 8, {turn > 0 ? Clay.main : Clay.light, Clay.main}), Clay.dark, 2);
        canvas.Move(-11, -4.5).Line(5, -4.5).Stroke(White.Fade(.4), 2);
        canvas.Oval(7, 2, 1.6, 1.2).Oval(-6, 3, 1.3, 1).Oval(1, 1, 1, 1).Fill(Clay.dark.Fade(.6));
    }
    canvas.Move(-33, -13).Curve(-30, -19, -16, -18, -10, -14).Curve(-13, -8, -17, -13, -21, -9);
    canvas.Curve(-25, -5, -28, -11, -33, -13).Close().FillAndStroke(Moss.main, Moss.dark, 1.4);
}

void DrawLeaves(Canvas& canvas)
{
    const Colour autumn[] = {Rgb(0xC9773A), Rgb(0xE59A48), Rgb(0xF7BE69), Rgb(0xB5553A)};
    Dice dice(5);
    canvas.Move(-32, 2).Curve(-20, -40, 20, -40, 32, 2).Fill(Rgb(0x9B5A30));
    for (int i = 0; i < 36; ++i) {
        const double x = dice.Between(-27, 27), y = -dice.Between(0, 32 - x * x / 27);
        Inside leaf(canvas, x, y, 1, dice.Between(-1.1, 1.1));
        canvas.Move(-10, 0).Curve(-5, -7, 5, -7, 10, 0).Curve(5, 7, -5, 7, -10, 0).Close();
        canvas.FillAndStroke(autumn[i % 4], Rgb(0x8A4423), 1.4);
        canvas.Move(-7, 0).Line(6, 0).Stroke(Rgb(0x8A4423).Fade(.6), 1);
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
    AddBranch(branches, {0, -36}, .95, 32, 8, dice);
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
    DrawDryGrass(canvas, 22, 4, .7);
}

void DrawOldPickets(Canvas& canvas)
{
    DrawPickets(canvas, -72, 0, 60, true);
    {
        Inside fallen(canvas, 22, 0, 1, .16);
        DrawPickets(canvas, -18, 0, 60, true);
    }
    for (const double x : {-60., -8., 50.})
        DrawDryGrass(canvas, x, 3, .8);
}

// A bed of which a few stones are left.
void DrawBareBed(Canvas& canvas)
{
    canvas.Oval(0, -9, 38, 12).Fill(Rgb(0xB7986B).Fade(.8));
    for (const auto& [x, y, size] : {std::tuple(-32., -8., 7.), {-21., -1., 6.}, {28., -3., 7.}}) {
        canvas.Oval(x, y, size, size * .62).Fill(Stone.main);
        canvas.Oval(x - 1.5, y - 1.5, size * .6, size * .3).Fill(White.Fade(.5));
    }
}

// The same with a thistle and dry grass.
void DrawOldBed(Canvas& canvas)
{
    DrawBareBed(canvas);
    DrawDryGrass(canvas, 17, -7, .9);
    DrawThistle(canvas, -6, -6, 38);
}

constexpr Tone Engine{Rgb(0x9AD585), Rgb(0x43965A), Rgb(0x1D5238)};
constexpr Tone Iron{Rgb(0x8C9AAA), Rgb(0x56657A), Rgb(0x2C3648)};

void DrawRailWheel(Canvas& canvas, double x, double radius, double turn)
{
    Inside wheel(canvas, x, 3 - radius);
    canvas.Oval(0, 0, radius, radius).FillAndStroke(Iron.main, Iron.dark, 2);
    canvas.Oval(0, 0, radius * .74, radius * .74).Fill(Iron.dark);
    for (int i = 0; i < 4; ++i) {
        Inside spoke(canvas, 0, 0, 1, (i + .5) * Pi / 4 + turn);
        canvas.Move(-radius * .7, 0).Line(radius * .7, 0).Stroke(Berry.light, 2.4);
    }
    canvas.Oval(0, 0, radius * .7, radius * .7).Stroke(Berry.light, 2.6);
    canvas.Oval(0, 0, radius * .24, radius * .24).Fill(Honey.light);
}

struct Traveller {
    Colour hair, coat, skin = Rgb(0xFBD3AE);
};

// A lit window, and who looks out of it.
void DrawTraveller(Canvas& canvas, double x, double y, const Traveller& traveller)
{
    const auto& [hair, coat, skin] = traveller;
    const Box pane{x - 15, y, 30, 34};
    {
        const Inside window(canvas, [&] { canvas.Rect(pane, 8); });
        canvas.Cover(Down(pane.y, pane.Bottom(), {Rgb(0xFFF6CF), Honey.light}));
        canvas.Oval(x, y + 18, 10.5, 11).Fill(hair);
        canvas.Oval(x, y + 38, 13, 10).Fill(coat);
        canvas.Oval(x, y + 20.5, 8, 8.4).Fill(skin);
        canvas.Oval(x - 2, y + 12.5, 8, 4, -.2).Fill(hair);
        canvas.Oval(x - 3.2, y + 20, 1.2, 1.6).Oval(x + 3.2, y + 20, 1.2, 1.6).Fill(Ink);
        canvas.Move(x - 2.6, y + 24).Curve(x - 1, y + 26, x + 1, y + 26, x + 2.6, y + 24).Stroke(Berry.main, 1.3);
    }
    canvas.Rect(pane, 8).StrokeTwice(Ink.Fade(.5), 6, Linen, 3.6);
}

void DrawCoach(Canvas& canvas, double x, const Tone& tone, std::initializer_list<Traveller> travellers)
{
    const Inside coach(canvas, x, 0);
    canvas.Rect({-76, -108, 152, 80}, 8).FillAndStroke(Down(-108, -28, {tone.light, tone.main}), tone.dark, 2);
    canvas.Rect({-75, -55, 150, 4}).Fill(Linen);
    double at = -47;
    for (const Traveller& traveller : travellers) {
        DrawTraveller(canvas, at, -97, traveller);
        at += 47;
    }
    for (const double from : {-70., -23.5, 23.}) // a garland for the day
        canvas.Move(from, -48).Curve(from + 12, -34, from + 35, -34, from + 47, -48).Stroke(Moss.main, 4.5);
    for (const double blossom : {-70., -46.5, -23.5, 0., 23.5, 46.5, 70.})
        DrawFlower(canvas, blossom, std::abs(std::remainder(blossom, 47)) > 20 ? -48 : -38, 3, White);
    canvas.Move(-83, -106).Curve(-82, -122, -66, -124, -50, -124).Line(50, -124);
    canvas.Curve(66, -124, 82, -122, 83, -106).Close().FillAndStroke(Down(-124, -106, {White, Biscuit}), Wood.dark, 2);
}

void DrawEngine(Canvas& canvas)
{
    for (const auto& [x, y, size] : {std::tuple(-218., -150., 10.), {-204., -160., 13.}, {-184., -166., 15.}}) {
        canvas.Oval(x, y, size, size * .9).Fill(Rgb(0xC9D6DE));
        canvas.Oval(x - 1.5, y - 2, size * .86, size * .74).Fill(White);
    }
    canvas.Lines({{-234, -80}, {-230, -116}, {-238, -132}, {-204, -132}, {-212, -116}, {-208, -80}}).Close();
    canvas.FillAndStroke(Down(-132, -80, {Iron.light, Iron.main}), Iron.dark, 2);
    canvas.Rect({-241, -138, 40, 9}, 4).FillAndStroke(Down(-138, -129, {Honey.light, Honey.main}), Honey.dark, 2);
    canvas.Move(-190, -84).Curve(-190, -110, -164, -110, -164, -84).Close();
    canvas.FillAndStroke(Down(-106, -84, {Honey.light, Honey.main}), Honey.dark, 2);
    canvas.Rect({-246, -92, 120, 58}, 20);
    canvas.FillAndStroke(Down(-92, -34, {{0, Engine.main}, {.22, Engine.light}, {.6, Engine.main}, {1, Engine.dark}}),
                         Engine.dark, 2);
    canvas.Rect({-226, -91, 5, 56}).Fill(Honey.main);
    canvas.Rect({-254, -82, 13, 17}, 5).FillAndStroke(Honey.light, Honey.dark, 2);
    canvas.Rect({-214, -72, 62, 19}, 6).FillAndStroke(Berry.main, Honey.light, 2);
    Write(canvas, "Fernhill", -183, -62.5, 13, White, Align::Middle);
    canvas.Rect({-148, -120, 56, 88}, 6).FillAndStroke(Down(-120, -32, {Engine.light, Engine.main}), Engine.dark, 2);
    DrawTraveller(canvas, -120, -106, {Rgb(0x7A4A2C), Teal.main});
    canvas.Move(-130, -92).Curve(-131, -104, -109, -104, -110, -92).Close().Fill(Teal.dark);
    canvas.Rect({-133, -93.5, 20, 3.4}, 1.7).Fill(Ink);
    canvas.Move(-158, -116).Curve(-156, -132, -140, -134, -120, -134).Curve(-100, -134, -86, -132, -84, -116).Close();
    canvas.FillAndStroke(Down(-134, -116, {Berry.light, Berry.main}), Berry.dark, 2);
    canvas.Lines({{-250, -38}, {-88, -38}, {-88, -27}, {-238, -27}, {-256, 1}, {-236, 1}, {-236, -27}}).Close();
    canvas.FillAndStroke(Down(-38, 0, {Berry.light, Berry.main}), Berry.dark, 2);
}

// Half a spoke further, they lie over those of the train while it moves, and are gone again.
template <bool AreTurned>
void DrawTrainWheels(Canvas& canvas)
{
    constexpr double Turn = AreTurned ? Pi / 8 : 0, Crank = AreTurned ? 5 : 0;
    for (const auto& [x, radius] : {std::pair(-222., 13.),
                                    {-183., 20.},
                                    {-137., 20.},
                                    {-102., 13.},
                                    {-46., 16.},
                                    {46., 16.},
                                    {124., 16.},
                                    {216., 16.}})
        DrawRailWheel(canvas, x, radius, Turn);
    canvas.Rect({-190 + Crank, -12 - Crank, 60, 6}, 3).FillAndStroke(Rgb(0xD5DEE6), Iron.dark, 2);
}

void DrawTrain(Canvas& canvas)
{
    canvas.Rect({-100, -32, 340, 9}, 3).Fill(Iron.dark);
    DrawCoach(canvas, 0, Berry,
              {{Rgb(0x4A2E24), Fern.light, Rgb(0xC98A5E)}, {Rgb(0xE9E4DC), Plum.light}, {Rgb(0xD9823A), Teal.light}});
    DrawCoach(canvas, 170, Honey,
              {{Rgb(0x3E2A26), Berry.light, Rgb(0xA86B48)}, {Rgb(0xF0C060), Teal.main}, {Rgb(0x8C4A30), Fern.main}});
    DrawEngine(canvas);
    DrawTrainWheels<false>(canvas);
}

// Lies over the engine that is drawn in the shed.
void DrawLeftBay(Canvas& canvas)
{
    Inside shed(canvas, 0, 0, BuildingScale);
    Inside bay(canvas, [&] { canvas.Rect({-60, -116, 120, 118}); }); // the rails before it are in the shed's picture
    DrawEngineBay(canvas);
}

struct Clutter {
    std::string_view name;
    double halfWidth, height;
    void (*draw)(Canvas&);
    bool hasShadow = true;
};

constexpr Clutter Drawings[] = {
    {"weeds", 46, 74, DrawWeeds},
    {"bramble", 52, 66, DrawBramble},
    {"trunk", 76, 76, DrawTrunk},
    {"crate", 36, 72, DrawCrate},
    {"barrel", 34, 66, DrawBarrel},
    {"planks", 50, 48, DrawPlanks},
    {"train", 260, 182, DrawTrain},
    {"train wheels", 260, 182, DrawTrainWheels<true>, false},
    {"bricks", 38, 52, DrawBricks},
    {"leaves", 40, 44, DrawLeaves},
    {"bare oak", 88, 172, DrawBareTree<3>},
    {"bare maple", 88, 172, DrawBareTree<5>},
    {"bare cherry", 88, 172, DrawBareTree<21>},
    {"thicket", 42, 50, DrawThicket},
    {"old hedge", 80, 56, DrawOldHedge},
    {"old pickets", 84, 44, DrawOldPickets},
    {"old bed", 48, 64, DrawOldBed},
    {"bare bed", 48, 26, DrawBareBed},
    {"brass bed", 66, 98, DrawBrassBed},
    {"luggage", 66, 104, DrawLuggageHeap},
    {"snow", 62, 88, DrawSnowHeap},
    {"ice", 54, 86, DrawIce},
    {"broken ladder", 74, 82, DrawBrokenLadder},
    {"goat", 42, 68, DrawMeadowGoat},
    {"kid", 32, 52, DrawKid},
    {"snowman", 42, 100, DrawSnowman},
    {"hay hut", 76, 112, DrawHayHut},
    {"skis", 30, 100, DrawSkis},
    {"lantern post", 36, 102, DrawLanternPost},
    {"buried wall", 84, 44, DrawBuriedWall},
    {"buried rails", 82, 46, DrawBuriedRails},
    {"buried bed", 48, 46, DrawBuriedBed},
    {"buried bush", 46, 52, DrawBuriedBush},
    {"bare larch", 62, 164, DrawBareLarch},
    {"small train", 168, 164, DrawSmallTrain},
    {"small train wheels", 168, 164, DrawSmallTrainWheels<true>, false},
    {"loaded sledge", 82, 84, DrawLoadedSledge},
    {"left bay", 70, 136, DrawLeftBay, false},
};

} // namespace

Draw ReadDebris(const Row& row)
{
    return [&clutter = PickOne(row, Drawings)](Canvas& canvas) {
        if (clutter.hasShadow)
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
