#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/Houses.h"
#include "art/town/Landmarks.h"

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
    {"weeds", 46, 74, DrawWeeds},   {"bramble", 52, 66, DrawBramble}, {"trunk", 76, 66, DrawTrunk},
    {"crate", 36, 58, DrawCrate},   {"barrel", 34, 66, DrawBarrel},   {"planks", 50, 48, DrawPlanks},
    {"train", 260, 182, DrawTrain}, {"bricks", 38, 52, DrawBricks},   {"leaves", 40, 44, DrawLeaves},
};

} // namespace

// Debris that no emoji shows well.
Pictures DrawnDebris(const Row& row)
{
    const auto found = std::ranges::find(Drawings, row.Value(), &Clutter::name);
    if (found == std::end(Drawings))
        row.Fail("nobody draws '" + row.Value() + "'");
    const Box box{-found->halfWidth, -found->height, 2 * found->halfWidth, found->height + 14};
    return {StandingPicture(row.Name(), box, MapScale, [found](Canvas& canvas) {
        canvas.Oval(2, 1, found->halfWidth - 4, 10).Fill(GroundShade.Fade(.25));
        found->draw(canvas);
    })};
}

} // namespace fernhill::art
