/*
 * Draws nine tools and building machines and lists them by emoji in one table. Most are built
 * upright around 0, 0 and then turned as a whole by an Inside at the top of the function, so the
 * coordinates below it are those of the untilted tool. Parts are painted from back to front, and
 * handles, shafts and cables run on beneath the part that is painted over them, which hides the
 * joints. ToolItems gives the table to the outside; the functions share tones but no changing
 * state.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

constexpr Tone Bluing{Rgb(0xEAF6FF), Rgb(0x8DB8DA), Rgb(0x335A80)}, Rubber{Rgb(0x8CC8F4), Rgb(0x3A86D0), Rgb(0x1D4787)},
    Amber{Rgb(0xFFEC8E), Rgb(0xFDB924), Rgb(0xB2610F)}, Marine{Rgb(0x9DF0E2), Rgb(0x27B0AB), Rgb(0x0F5C64)},
    Log{Rgb(0xC98A58), Rgb(0x8F5733), Rgb(0x54301D)}, Sand{Rgb(0xFFF0B0), Rgb(0xF3C765), Rgb(0xA86E28)};

void DrawBolt(Canvas& canvas)
{
    const Inside here(canvas, 7, 2, 1.1, -.55);
    // The ribs start at y 43, 30, 17, 4 and -9 and are 15 high, so each one overlaps the rib
    // before it by 2. The head, painted afterwards, covers most of the last.
    for (int turn = 0; turn < 5; ++turn) // its thread, from the tip to the head
        DrawBody(canvas, Bluing, [&] { canvas.Rect({-21, 43. - turn * 13, 42, 15}, 7.5); }, 7);
    DrawBody(canvas, Bluing, [&] {
        canvas.Lines({{-44, -42}, {-22, -58}, {22, -58}, {44, -42}, {44, -14}, {22, 2}, {-22, 2}, {-44, -14}}).Close();
    });
    // The shaded side, the top face and the edge line reuse the corner points of the head's
    // outline, such as (44, -42) and (22, 2). Move a corner in one and it has to move in the
    // others.
    canvas.Lines({{22, -27}, {44, -42}, {44, -14}, {22, 2}}).Close().Fill(Bluing.dark.Fade(.45));
    canvas.Lines({{-44, -42}, {-22, -58}, {22, -58}, {44, -42}, {22, -27}, {-22, -27}})
        .Close()
        .FillAndStroke(Bluing.light, Bluing.dark.Fade(.6), 3);
    canvas.Move(-22, -27).Line(-22, -2).Stroke(Bluing.dark.Fade(.6), 3);
}

void DrawScrewdriver(Canvas& canvas)
{
    // The tool is drawn with its tip pointing down; 2.36 radians, about 135 degrees, bring the tip
    // to the upper left.
    const Inside here(canvas, 0, 0, 1.08, 2.36);
    DrawBody(canvas, Steel, [&] {
        canvas.Lines({{-7, 0}, {7, 0}, {7, 50}, {11, 60}, {7, 76}, {-7, 76}, {-11, 60}, {-7, 50}}).Close();
    });
    // The handle reaches down to y 10 and so covers the top of the blade, which starts at 0. The
    // amber collar from 2 to 15 then hides the handle's lower edge.
    const auto handle = [&] {
        canvas.Move(-12, 10).Curve(-10, -4, -24, -10, -24, -28).Curve(-24, -44, -26, -72, 0, -72);
        canvas.Curve(26, -72, 24, -44, 24, -28).Curve(24, -10, 10, -4, 12, 10).Close();
    };
    DrawBody(canvas, Lacquer, handle, 12);
    for (const double x : {-10., 4.})
        canvas.Move(x, -52).Line(x, -22).Stroke(Amber.main, 7);
    DrawBody(canvas, Amber, [&] { canvas.Rect({-16, 2, 32, 13}, 6); }, 5);
}

void DrawWrench(Canvas& canvas)
{
    const Inside here(canvas, -3, 3, 1.05, .75);
    // The straight lines cut the mouth: 28 wide between x -14 and 14, with its deepest point at
    // (0, -38).
    const auto head = [&] {
        canvas.Move(-12, -12).Curve(-40, -24, -38, -62, -14, -72).Line(-14, -46).Line(0, -38).Line(14, -46);
        canvas.Line(14, -72).Curve(38, -62, 40, -24, 12, -12).Close();
    };
    // The shaft runs on under both neighbours, up to y -24 behind the head and down to 46 inside
    // the grip, so no gap can show at either end.
    DrawBody(canvas, Steel, [&] { canvas.Rect({-12, -24, 24, 70}, 6); });
    DrawBody(canvas, Steel, head);
    DrawBody(canvas, Rubber, [&] { canvas.Rect({-16, 2, 32, 72}, 15); }, 12);
    canvas.Oval(0, 58, 6, 6).Fill(Rubber.dark);
    for (const double y : {14., 26., 38.})
        canvas.Move(-8, y).Line(8, y).Stroke(Rubber.dark.Fade(.6), 4);
}

void DrawHammer(Canvas& canvas)
{
    const Inside here(canvas, 15, 5, .98, -.7);
    DrawBody(canvas, Timber, [&] { canvas.Rect({-11, -34, 22, 100}, 8); });
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-14, 18, 28, 50}, 12); });
    const auto head = [&] {
        canvas.Move(-50, -66).Line(-28, -66).Line(-22, -60).Line(14, -62).Curve(36, -62, 52, -48, 58, -22);
        canvas.Curve(40, -32, 24, -32, 14, -27).Line(-22, -25).Line(-28, -19).Line(-50, -19).Close();
    };
    // Painted after the handle, whose top at y -34 ends inside the head.
    DrawBody(canvas, Steel, head, 14);
    // Marks where the striking face meets the neck; x -28 is also where the outline has its two
    // steps.
    canvas.Move(-28, -64).Line(-28, -22).Stroke(Steel.dark.Fade(.7), 3.5);
}

void DrawSaw(Canvas& canvas)
{
    const Inside here(canvas, -3, -1, .98, .5);
    const auto blade = [&] {
        canvas.Move(28, -32).Line(-72, -22).Line(-72, 0);
        constexpr int Teeth = 8;
        // A tooth goes down to its tip and back up to where the next one starts. Tooth 0 has its
        // tip at (-69, 14) and ends at (-59.5, 4.6), which is the x and y + 2.6 that tooth 1
        // begins with. Eight steps of 12.5 add up to the 100 units from x -72 to 28, so a
        // different number of teeth needs a different step, or the back edge is no longer
        // straight.
        for (int tooth = 0; tooth < Teeth; ++tooth) {
            const double x = -72 + tooth * 12.5, y = 2 + tooth * 2.6;
            canvas.Line(x + 3, y + 12).Line(x + 12.5, y + 2.6);
        }
        canvas.Close();
    };
    DrawBody(canvas, Bluing, blade, 8);
    const auto grip = [&] {
        canvas.Move(28, -30).Curve(46, -38, 66, -30, 64, -12).Curve(62, 2, 66, 14, 56, 24);
        canvas.Curve(46, 32, 32, 26, 30, 14).Close();
    };
    // The grip is drawn as a thick line along a closed path rather than as a filled shape, so the
    // middle stays open for the hand.
    DrawCord(canvas, Crust, grip, 17);
    for (const double y : {-20., 8.})
        canvas.Oval(27, y, 3.5, 3.5).Fill(Amber.light);
}

void DrawAxe(Canvas& canvas)
{
    constexpr Tone Red{Rgb(0xFF7E5E), Rgb(0xE22A24), Rgb(0x861414)};
    const auto stump = [&] {
        canvas.Move(-46, 28).Curve(-44, 46, -48, 54, -60, 62).Line(60, 62).Curve(48, 54, 44, 46, 46, 28).Close();
    };
    DrawBody(canvas, Log, stump);
    for (const auto& [x, y] : {std::pair(-24., 50.), {2., 54.}, {26., 49.}})
        canvas.Move(x, y - 5).Line(x - 1, y + 6).Stroke(Log.dark.Fade(.7), 4);
    // The oval lies on the stump's straight top edge at y 28 and hides it, which turns the flat
    // shape into a round block.
    DrawBody(canvas, Crumb, [&] { canvas.Oval(0, 28, 47, 16); }, 5);
    canvas.Oval(0, 28, 31, 10).Stroke(Crumb.dark.Fade(.7), 3);
    canvas.Oval(-9, 29, 29, 4).Fill(Log.dark);
    const Inside above(canvas); // the edge is in the wood
    // The clip ends at y -90 + 119 = 29, the middle line of the dark slit, so whatever part of the
    // axe goes lower is cut off there. It is set before the axe's own shift and turn, because it
    // has to stay level with the stump.
    canvas.Rect({-90, -90, 180, 119}).Clip();
    const Inside axe(canvas, -24, -24, 1, 1.12);
    const auto handle = [&] {
        canvas.Move(-9, 20).Line(-9, -30).Curve(-9, -56, -18, -70, -12, -92).Line(10, -92);
        canvas.Curve(6, -70, 10, -56, 9, -30).Line(9, 20).Close();
    };
    DrawBody(canvas, Crust, handle);
    const auto head = [&] {
        canvas.Move(-20, -16).Line(12, -16).Curve(26, -18, 38, -28, 48, -42).Curve(62, -16, 62, 10, 54, 30);
        canvas.Curve(40, 20, 26, 15, 12, 15).Line(-20, 15).Close();
    };
    DrawBody(canvas, Red, head, 8);
    // The pale shape runs out to x 80, far past the head. Clipping it to the head leaves a strip
    // that follows the curved cutting edge exactly.
    const Inside clipped(canvas, head);
    canvas.Move(34, -50).Curve(46, -16, 46, 10, 38, 40).Line(80, 40).Line(80, -50).Fill(Steel.light);
}

void DrawDrill(Canvas& canvas)
{
    const Inside here(canvas, 3, -2, 1.04);
    // The bit lies on y -24, and the tapered piece behind it is centred on the same line: -32 to
    // -16 at the narrow end and -42 to -6 at the wide one.
    DrawCord(canvas, Steel, [&] { canvas.Move(-66, -24).Line(-40, -24); }, 9);
    for (const double x : {-62., -53.})
        canvas.Move(x - 3, -20).Line(x + 3, -28).Stroke(Steel.dark, 3);
    // Comes before the foot and the housing, which cover its lower and upper ends. The red trigger
    // is also painted ahead of the housing, so its top disappears under it.
    DrawBody(canvas, Marine, [&] {
        canvas.Move(6, -10).Line(40, -10).Curve(38, 10, 44, 24, 46, 40).Line(14, 40).Curve(14, 20, 4, 10, 6, -10);
    });
    DrawBody(canvas, Iron, [&] { canvas.Rect({0, 34, 62, 26}, 9); });
    canvas.Rect({10, 42, 22, 7}, 3.5).Fill(Amber.main);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-5, -4, 16, 20}, 7); }, 5);
    DrawBody(canvas, Iron, [&] { canvas.Lines({{-48, -32}, {-22, -42}, {-22, -6}, {-48, -16}}).Close(); });
    DrawBody(canvas, Marine, [&] { canvas.Rect({-22, -54, 82, 54}, 20); }, 14);
    // Straddles the housing's front edge at x -22 and hides the seam with the tapered piece.
    DrawBody(canvas, Amber, [&] { canvas.Rect({-24, -52, 14, 50}, 6); }, 5);
    for (const double y : {-36., -27., -18.})
        canvas.Move(32, y).Line(48, y).Stroke(Marine.dark, 4.5);
}

void DrawWheelbarrow(Canvas& canvas)
{
    DrawCord(canvas, Timber, [&] { canvas.Move(2, -16).Line(22, -52); }, 8); // a spade in the soil
    DrawCord(canvas, Lacquer, [&] { canvas.Move(12, -58).Line(34, -46); }, 9);
    const auto heap = [&] {
        canvas.Move(-54, -6).Curve(-50, -28, -36, -40, -22, -36).Curve(-10, -46, 10, -36, 14, -28);
        canvas.Curve(30, -32, 42, -20, 46, -6).Close();
    };
    // Covers the lower end of the spade's handle at (2, -16), so the spade seems to be stuck in.
    // The heap's own flat base at y -6 is hidden later by the tub, whose top is at -10.
    DrawBody(canvas, Log, heap, 12);
    for (const auto& [x, y] : {std::pair(-34., -20.), {-20., -27.}, {-8., -19.}, {16., -18.}, {30., -21.}})
        canvas.Oval(x, y, 3.4, 2.6).Fill(Log.light);
    DrawCord(canvas, Iron, [&] { canvas.Move(20, 24).Line(28, 56); }, 9);
    // The shafts start at (-36, 44), almost at the wheel's centre (-38, 41). Tub and wheel are
    // painted over them, so they seem to pass behind the one and end at the axle of the other.
    DrawCord(canvas, Timber, [&] { canvas.Move(-36, 44).Line(14, 30).Line(63, 4); }, 11);
    const auto tub = [&] {
        canvas.Move(-62, -10).Line(52, -10).Curve(44, 8, 32, 24, 24, 29).Curve(4, 33, -20, 33, -30, 29).Close();
    };
    DrawBody(canvas, Enamel, tub, 14);
    DrawCord(canvas, Enamel, [&] { canvas.Move(-60, -9).Line(50, -9); }, 9);
    DrawBody(canvas, Iron, [&] { canvas.Oval(-38, 41, 21, 21); });
    DrawBall(canvas, Amber, -38, 41, 10);
}

void DrawCrane(Canvas& canvas)
{
    // The foot of the boom lies between (-34, 14) and (-12, 22), inside the machine's body, which
    // is painted later and covers it.
    DrawBody(canvas, Amber, [&] { canvas.Lines({{-34, 14}, {-12, 22}, {52, -50}, {52, -63}, {34, -63}}).Close(); }, 6);
    canvas.Lines({{-18, 14}, {-9, -10}, {6, -3}, {12, -34}, {25, -25}, {32, -56}, {43, -48}});
    canvas.Stroke(Amber.dark.Fade(.75), 4);
    // The cable ends at y -24, 6 units below the tip of the roof at (45, -30). The roof is painted
    // last and hides that end, so the house appears to hang from it; moving the house means moving
    // the cable too.
    canvas.Move(45, -54).Line(45, -24).Stroke(Iron.dark, 5);
    DrawBody(canvas, Iron, [&] { canvas.Rect({-65, 38, 84, 26}, 13); });
    // The wheels are centred in the track: y 51 is 38 plus half of 26, and the middle one at x -23
    // is halfway between -65 and 19.
    for (const double x : {-50., -23., 4.})
        DrawBall(canvas, Steel, x, 51, 8);
    DrawBody(canvas, Amber, [&] { canvas.Rect({-40, 8, 52, 30}, 8); });
    DrawBody(canvas, Rubber, [&] { canvas.Rect({-62, -18, 36, 56}, 8); });
    DrawBody(canvas, Glass, [&] { canvas.Rect({-55, -10, 22, 22}, 4); }, 4);
    DrawBody(canvas, Sand, [&] { canvas.Rect({26, -2, 38, 34}, 3); }); // a house for somebody
    DrawBody(canvas, Rubber, [&] { canvas.Rect({38, 10, 14, 21}, 3); }, 4);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{45, -30}, {68, 2}, {22, 2}}).Close(); });
}

// Some keys are two emoji in a row for one picture. The bolt's key is also the second half of the
// drill's, so keys can be told apart only as whole strings.
constexpr OwnEmoji Items[] = {
    {"🔩", DrawBolt}, {"🪛", DrawScrewdriver}, {"🔧", DrawWrench},        {"🔨", DrawHammer}, {"🪚", DrawSaw},
    {"🪓", DrawAxe},  {"🔌🔩", DrawDrill},     {"🪣🛞", DrawWheelbarrow}, {"🏗️", DrawCrane},
};

} // namespace

// Returns a view of the static table and copies nothing, so calling it again is cheap and gives
// the same rows in the same order.
std::span<const OwnEmoji> ToolItems()
{
    return Items;
}

} // namespace fernhill::art
