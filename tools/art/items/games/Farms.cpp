// What the apple farm and the vineyard share.

#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

void DrawBoots(Canvas& canvas)
{
    constexpr Tone Rubber{Rgb(0xFF7A5A), Rgb(0xE02A2A), Rgb(0x7C1420)},
        Mud{Rgb(0xB57A4A), Rgb(0x87502C), Rgb(0x54301C)};
    // The same outline paints the boot and then clips the mud, so the two can't drift apart when
    // the shape is changed.
    const auto boot = [&] {
        canvas.Move(-32, -54).Curve(-14, -48, 4, -48, 20, -56).Curve(18, -32, 14, -14, 16, 0);
        canvas.Curve(22, 10, 56, 6, 58, 36).Curve(58, 48, 54, 52, 46, 52).Line(-30, 52);
        canvas.Curve(-44, 50, -36, 28, -31, 10).Curve(-26, -10, -30, -32, -32, -54);
    };
    const auto mud = [&] {
        canvas.Move(-60, 34).Curve(-40, 12, -30, 20, -26, 30).Curve(-22, 40, -14, 38, -10, 30);
        canvas.Curve(-4, 16, 8, 22, 10, 32).Curve(14, 44, 24, 38, 28, 26).Curve(34, 12, 46, 18, 70, 30);
        canvas.Line(70, 70).Line(-60, 70).Close();
    };
    // The second boot stands further right and lower. It is painted after the first one is
    // complete, sole and cuff included, and so stands in front.
    for (const auto& [x, y] : {std::pair(-20., -7.), {12., 3.}}) {
        const Inside here(canvas, x, y);
        DrawBody(canvas, Rubber, boot, 13);
        {
            // The mud reaches from -60 to 70, well past the boot, and needs the clip. The clip
            // ends before the sole, which sticks out below the boot's edge at y = 52 and would
            // otherwise be cut off.
            const Inside clipped(canvas, boot);
            DrawBody(canvas, Mud, mud, 5);
        }
        canvas.Oval(1, 8, 8, 6.5).Oval(-10, -12, 5, 4.5).Oval(34, 15, 5, 4).Fill(Mud.main);
        DrawBody(canvas, Grain, [&] { canvas.Rect({-40, 45, 101, 14}, 6); }, 4);
        // Grooves fall at -26, -11, 4, 19, 34 and 49. The next would be 64, past the end of the
        // sole at 61.
        for (double tread = -26; tread < 56; tread += 15)
            canvas.Move(tread, 52).Line(tread, 58).Stroke(Grain.dark, 4);
        DrawBody(canvas, Cream, [&] { canvas.Oval(-6, -54, 29, 10); }, 5);
        canvas.Oval(-6, -55, 21, 5.5).Fill(Rubber.dark);
        canvas.Move(-19, -36).Curve(-17, -22, -16, -10, -18, 4).Stroke(White.Fade(.75), 7);
    }
}

void DrawBroom(Canvas& canvas)
{
    const Inside turned(canvas, 2, -2, 1, .7);
    // The stick runs on to y = 6, under the straw, and the band painted last covers the place
    // where they meet.
    DrawCord(canvas, Timber, [&] { canvas.Move(0, -76).Line(0, 6); }, 11);
    const auto straw = [&] {
        canvas.Move(-13, 2)
            .Line(13, 2)
            .Curve(18, 22, 34, 40, 38, 66)
            .Line(24, 70)
            .Line(14, 64)
            .Line(2, 73)
            .Line(-12, 65);
        canvas.Line(-24, 70).Line(-38, 66).Curve(-34, 40, -18, 22, -13, 2);
    };
    DrawBody(canvas, Grain, straw, 12);
    // One factor places a whole line: for side 1 it runs from x = 9 to 23, for .35 from about 3 to
    // 8, so the lines spread out as the straw does.
    for (const double side : {-1., -.35, .35, 1.})
        canvas.Move(side * 9, 24).Curve(side * 13, 36, side * 20, 44, side * 23, 58).Stroke(Grain.dark.Fade(.6), 3.5);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-18, 0, 36, 18}, 7); }, 5);
}

// Its goods hang on a sign above the door.
void DrawBarn(Canvas& canvas, const Tone& wall, const char* goods)
{
    const auto gable = [&](double out) {
        canvas.Lines({{-50 - out, 62},
                      {-50 - out, -14},
                      {-36 - out, -42 - out},
                      {0, -60 - out},
                      {36 + out, -42 - out},
                      {50 + out, -14},
                      {50 + out, 62}});
    };
    // The comma joins two calls in one lambda: gable leaves its path open at the bottom, and Close
    // adds the ground line.
    DrawBody(canvas, wall, [&] { gable(0), canvas.Close(); }, 8);
    // Seams run from -37 to 38 in steps of 12.5. They come before the door and the sign, which
    // cover them where they cross.
    for (double x = -37; x < 45; x += 12.5)
        canvas.Move(x, -16).Line(x, 60).Stroke(wall.dark.Fade(.4), 2.5);
    DrawBody(canvas, Cream, [&] { canvas.Rect({-30, 13, 60, 49}, 4); }, 4);
    canvas.Rect({-23, 20, 46, 42}, 2).Fill(wall.dark);
    canvas.Move(-20, 23).Line(20, 59).Stroke(Cream.light, 6);
    canvas.Move(20, 23).Line(-20, 59).Stroke(Cream.light, 6);
    DrawCord(canvas, Timber, [&] { canvas.Lines({{-60, -6}, {-42, -42}, {0, -58}, {42, -42}, {60, -6}}); }, 12);
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, -17, 24, 24); }, 5);
    // At size 38 the goods fit inside the sign, which is 48 across.
    DrawEmoji(canvas, goods, 0, -17, 38, 0);
}

constexpr OwnEmoji Items[] = {
    {"🥾", DrawBoots},
    {"🧹", DrawBroom},
    {"🛖🍎", [](Canvas& canvas) { DrawBarn(canvas, Lacquer, "🍎"); }},
    {"🛖🍇", [](Canvas& canvas) { DrawBarn(canvas, {Rgb(0x8EDCD0), Rgb(0x3F9C9C), Rgb(0x1C545E)}, "🍇"); }},
};

} // namespace

std::span<const OwnEmoji> FarmItems()
{
    return Items;
}

} // namespace fernhill::art
