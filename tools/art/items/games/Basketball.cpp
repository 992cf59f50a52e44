/*
 * Paints sports and snack emoji as vector pictures and hands them out as one table. A caller takes
 * the rows from BasketballItems, each pairing an emoji with the function that paints it on a
 * Canvas. Coordinates lie around the origin, with y growing downwards. Nothing records depth:
 * later paint covers earlier paint, so the order of statements is the stacking order. An Inside
 * shifts, turns, scales or clips the canvas until its scope ends, which is why some stand in a
 * block of their own.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

// Each tone runs from its lightest colour to its darkest. Several pictures share them: Mustard is
// also cheese, chips and the trim of the shorts and jersey, and Bun is also the pizza's crust, so
// a change here shows in more than one place.
constexpr Tone Azure{Rgb(0x8CCBF8), Rgb(0x3888DA), Rgb(0x1C478E)}, Grape{Rgb(0xD2AEF0), Rgb(0x9560CC), Rgb(0x4F2C84)},
    Mustard{Rgb(0xFFEE86), Rgb(0xFFC023), Rgb(0xB9640C)}, Bun{Rgb(0xFFD48A), Rgb(0xEE9C42), Rgb(0x9C4F18)},
    Sausage{Rgb(0xFF9C78), Rgb(0xDD4F38), Rgb(0x86231E)}, Lettuce{Rgb(0xD6F07C), Rgb(0x7EC63C), Rgb(0x32782C)},
    Meat{Rgb(0xB8774E), Rgb(0x7C4328), Rgb(0x48231A)};

// A leaf that looks out below what lies on it, in waves.
void DrawLettuce(Canvas& canvas, double y, double half)
{
    constexpr int Waves = 7;
    DrawBody(
        canvas, Lettuce,
        [&] {
            // The straight top edge runs left to right and the waves lead back from right to left.
            // With its control points at y + 15 and its end at y + 3, a wave sags to about y + 12.
            canvas.Move(-half, y);
            const double step = 2 * half / Waves;
            canvas.Line(half, y);
            // With half = 64 a step is about 18.3, and x takes seven values from 64 down to -45.7.
            // The + 1 keeps a rounding error near -64 from adding an eighth wave.
            for (double x = half; x > -half + 1; x -= step)
                canvas.Curve(x + 2, y + 15, x - step - 2, y + 15, x - step, y + 3);
        },
        4);
}

void DrawPlaster(Canvas& canvas)
{
    constexpr Tone Skin{Rgb(0xFFDDB8), Rgb(0xF5AE7C), Rgb(0xA85A38)};
    // The turn holds for the whole picture, so the shapes below can be laid out along a level
    // strip.
    const Inside turned(canvas, 0, 0, 1, -.7);
    DrawBody(canvas, Skin, [&] { canvas.Rect({-70, -25, 140, 50}, 25); });
    DrawBody(canvas, Cream, [&] { canvas.Rect({-23, -19, 46, 38}, 8); }, 5);
    DrawBody(
        canvas, RedFruit, [&] { canvas.Move(0, 13).Curve(-24, -4, -10, -17, 0, -6).Curve(10, -17, 24, -4, 0, 13); }, 4);
    // The sign mirrors the three holes: x = 36 gives one at -36 and one at 36, both clear of the
    // pad, whose edge is at 23. The first pair fixes the element type for the braced ones after
    // it, so its numbers are written as doubles.
    for (const int side : {-1, 1})
        for (const auto& [x, y] : {std::pair(36., -10.), {36., 10.}, {52., 0.}})
            canvas.Oval(side * x, y, 3.5, 3.5).Fill(Skin.dark.Fade(.7));
}

void DrawCap(Canvas& canvas)
{
    const Inside here(canvas, -4, 6, 1, -.08);
    const auto dome = [&] { canvas.Move(-52, 30).Curve(-62, -70, 52, -70, 46, 30).Curve(16, 40, -24, 40, -52, 30); };
    DrawBody(canvas, Lacquer, dome, 16);
    canvas.Move(-8, -43).Curve(-26, -30, -30, 4, -26, 34).Stroke(Lacquer.dark.Fade(.55), 4);
    canvas.Move(-4, -43).Curve(20, -28, 24, 0, 22, 20).Stroke(Lacquer.dark.Fade(.55), 4);
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, -2, 17, 18); }, 5);
    canvas.Star(0, -1, 12).Fill(Azure.main);
    DrawBall(canvas, Cream, -5, -45, 8);
    // The peak comes last so that it lies in front of the dome. It runs on to about x = 72, well
    // past the dome's right side.
    DrawBody(
        canvas, Azure,
        [&] {
            canvas.Move(-40, 32)
                .Curve(-10, 10, 30, 10, 48, 20)
                .Curve(66, 24, 78, 36, 72, 46)
                .Curve(40, 34, -4, 34, -40, 32);
        },
        6);
}

void DrawShorts(Canvas& canvas)
{
    // One outline serves both legs; the dip up to (0, 4) is what parts them.
    const auto cloth = [&] {
        canvas.Move(-44, -44).Line(44, -44).Line(62, 50).Curve(44, 60, 22, 60, 8, 54).Line(0, 4).Line(-8, 54);
        canvas.Curve(-22, 60, -44, 60, -62, 50).Close();
    };
    DrawBody(canvas, Azure, cloth, 12);
    BothSides(canvas, [&] { canvas.Lines({{39, -28}, {47, -28}, {58, 46}, {44, 50}}).Close().Fill(White.Fade(.9)); });
    // The waistband reaches from y = -55 to -34, so it covers the cloth's top edge at -44 and
    // stops above the side stripes, which start at -28. The laces hang over it and have to follow
    // it.
    DrawBody(canvas, Mustard, [&] { canvas.Rect({-47, -55, 94, 21}, 8); }, 6);
    BothSides(canvas, [&] {
        canvas.Move(0, -40).Curve(8, -32, 18, -30, 17, -38).Curve(14, -46, 6, -44, 0, -40).Stroke(White, 4);
        canvas.Move(1, -38).Line(8, -18).Stroke(White, 4.5);
    });
}

void DrawJersey(Canvas& canvas)
{
    const auto cloth = [&] {
        canvas.Move(-36, -62)
            .Line(-18, -62)
            .Curve(-16, -32, 16, -32, 18, -62)
            .Line(36, -62)
            .Curve(30, -34, 38, -20, 52, -14);
        canvas.Line(50, 60).Line(-50, 60).Line(-52, -14).Curve(-38, -20, -30, -34, -36, -62);
    };
    DrawBody(canvas, Grape, cloth, 14);
    // The trims run close to the cloth's own neck and armhole curves, so a change to that outline
    // has to be repeated here.
    canvas.Move(-18, -60).Curve(-15, -30, 15, -30, 18, -60).Stroke(Mustard.main, 7);
    BothSides(canvas, [&] { canvas.Move(35, -58).Curve(29, -32, 36, -20, 50, -14).Stroke(Mustard.main, 7); });
    canvas.Rect({-49, 46, 98, 8}).Fill(Mustard.main);
    TextPath(canvas, "7", 0, 10, 64, Align::Middle);
    // The digit's path is needed twice, hence a stroke that keeps it. The white pen of 5 goes over
    // the dark one of 13, which leaves a dark edge of (13 - 5) / 2 = 4 round the digit.
    canvas.StrokeAndKeep(Grape.dark, 13);
    canvas.StrokeAndFill(White, 5, White);
}

void DrawBasketball(Canvas& canvas)
{
    constexpr Tone Leather{Rgb(0xFFC070), Rgb(0xF57F28), Rgb(0x86330F)};
    const auto ball = [&] { canvas.Oval(0, 0, 62, 62); };
    DrawBody(canvas, Leather, ball, 18);
    // The ball is painted before this turn, so its own shading stays upright and only the seams
    // and the shine tilt. A circle looks the same in the turned frame, so the same path can serve
    // as the clip.
    const Inside clipped(canvas, 0, 0, 1, -.4);
    ball();
    canvas.Clip();
    // The seams start and end outside the radius of 62, here at 64, so that the clip finishes them
    // at the ball's edge.
    canvas.Move(-64, 0).Curve(-24, -10, 24, -10, 64, 0).Stroke(Leather.dark, 5.5);
    canvas.Move(0, -64).Curve(-8, -24, -8, 24, 0, 64).Stroke(Leather.dark, 5.5);
    BothSides(canvas, [&] { canvas.Move(50, -54).Curve(16, -24, 16, 24, 50, 54).Stroke(Leather.dark, 5.5); });
    DrawShine(canvas, -16, -38, 24, .1);
}

// One in its shell, and one open.
void DrawPeanuts(Canvas& canvas)
{
    constexpr Tone Shell{Rgb(0xFFDC86), Rgb(0xF2A234), Rgb(0x8E4614)}, Nut{Rgb(0xFFB07A), Rgb(0xCF5F38), Rgb(0x7A2A1C)};
    const auto shell = [&] {
        canvas.Move(0, -19)
            .Curve(13, -21, 15, -32, 35, -32)
            .Curve(76, -32, 76, 32, 35, 32)
            .Curve(15, 32, 13, 21, 0, 21);
        canvas.Curve(-13, 21, -15, 30, -34, 30).Curve(-73, 30, -73, -30, -34, -30).Curve(-15, -30, -13, -21, 0, -19);
    };
    {
        // The block undoes this place and turn before the open nut sets its own. The whole nut
        // comes first because the open one lies in front of it.
        const Inside whole(canvas, -15, -16, 1, -.72);
        DrawBody(canvas, Shell, shell, 14);
        for (const double x : {-48., -29., -10., 9., 28., 47.})
            for (const double row : {-1., 0., 1.}) {
                // The shell narrows at its waist, so the columns at -10 and 9 keep their outer
                // dashes 9 from the axis, while the other four columns use 14.
                const double y = row * (std::abs(x) < 11 ? 9 : 14);
                canvas.Move(x - 4, y).Line(x + 4, y).Stroke(Shell.dark.Fade(.5), 4);
            }
    }
    const Inside open(canvas, 16, 18, 1, -.72);
    DrawBody(canvas, Shell, shell, 8);
    {
        // The same outline at .76 becomes the inside, and the shell left around it reads as the
        // thickness of the wall.
        const Inside hollow(canvas, 0, 0, .76);
        shell();
        canvas.Fill(Crumb.light);
    }
    for (const double x : {-32., 32.}) {
        DrawBody(canvas, Nut, [&] { canvas.Oval(x, 0, 25, 18); }, 9);
        DrawShine(canvas, x - 3, -8, 14, 0);
    }
}

void DrawPopcorn(Canvas& canvas)
{
    constexpr Tone Corn{Rgb(0xFFFFF4), Rgb(0xFFE9A4), Rgb(0xBE852C)};
    constexpr Point Pops[] = {{-18, -48}, {8, -52},  {-38, -30}, {30, -38}, {-6, -34},
                              {44, -20},  {18, -24}, {-24, -18}, {0, -14}};
    // The popcorn goes down before the tub, whose rim at y = -12 then hides the lower parts of the
    // front pieces.
    for (const auto& [x, y] : Pops) {
        DrawBody(
            canvas, Corn, [&] { canvas.Oval(x - 8, y + 2, 10, 9).Oval(x + 7, y + 3, 10, 9).Oval(x, y - 6, 10, 9); }, 5);
        canvas.Oval(x + 1, y + 2, 4, 3).Fill(Mustard.main);
    }
    const auto tub = [&] { canvas.Lines({{-51, -12}, {51, -12}, {37, 62}, {-37, 62}}).Close(); };
    DrawBody(canvas, Cream, tub);
    const Inside clipped(canvas, tub);
    // The stripes are 21 apart and 12 wide at the rim but 15 apart and 8 wide at the foot, so they
    // narrow with the tub. For x = 2 the stripe spans 36 to 48 at the top, inside the rim's 51.
    for (const double x : {-2., -1., 0., 1., 2.})
        canvas.Lines({{x * 21 - 6, -12}, {x * 21 + 6, -12}, {x * 15 + 4, 62}, {x * 15 - 4, 62}})
            .Close()
            .Fill(Lacquer.main);
}

void DrawChips(Canvas& canvas)
{
    // The first five form the back row and must come before the four that stand in front.
    for (const auto& [x, top, turn] : {std::tuple(-34., -42., -.2),
                                       {-18., -56., -.1},
                                       {0., -62., .02},
                                       {17., -54., .1},
                                       {34., -44., .22},
                                       {-26., -32., -.08},
                                       {-8., -44., -.02},
                                       {10., -40., .06},
                                       {27., -28., .1}}) {
        // The origin is the pivot. At y = 20 it lies down inside the bag, so the turns fan out the
        // tops and hardly move the feet.
        const Inside here(canvas, x, 20, 1, turn);
        // A height of 50 - top brings every foot to one level. For top = -62 the chip starts at
        // -82, is 112 long and ends at 30, which is y = 50 before the turn; the bag reaches down
        // to 62 and hides it.
        DrawBody(canvas, Mustard, [&] { canvas.Rect({-7.5, top - 20, 15, 50 - top}, 3); }, 4);
    }
    DrawBody(canvas, Lacquer,
             [&] { canvas.Move(-52, -12).Curve(-30, 14, 30, 14, 52, -12).Line(40, 62).Line(-40, 62).Close(); });
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, 34, 17, 17); }, 5);
    canvas.Star(0, 35, 12).Fill(Mustard.main);
}

void DrawHotDog(Canvas& canvas)
{
    const Inside turned(canvas, 0, 0, 1, -.38);
    // From back to front come the rear bun, leaf, sausage and front bun. The front bun starts at y
    // = 3 and covers the sausage below that, while the sausage, 144 long against 120, sticks out
    // at both ends.
    DrawBody(canvas, Bun, [&] { canvas.Rect({-60, -32, 120, 44}, 22); }, 8);
    DrawLettuce(canvas, 3, 56);
    DrawBody(canvas, Sausage, [&] { canvas.Rect({-72, -19, 144, 32}, 16); });
    DrawBody(canvas, Bun, [&] { canvas.Rect({-60, 3, 120, 33}, 16); });
    canvas.Move(-56, -5)
        .Curve(-46, -20, -42, -14, -36, -4)
        .Curve(-28, 8, -24, -16, -16, -14)
        .Curve(-8, -10, -6, 6, 4, -6);
    canvas.Curve(12, -20, 18, -10, 24, -4)
        .Curve(32, 6, 36, -14, 54, -10)
        .StrokeTwice(Mustard.dark, 11, Mustard.main, 7);
}

void DrawSandwich(Canvas& canvas)
{
    constexpr Tone Toast{Rgb(0xFFD68C), Rgb(0xEA9A40), Rgb(0x8E4A1A)}, Ham{Rgb(0xFFC4BC), Rgb(0xF58A8C), Rgb(0xA63E50)};
    const auto slice = [&](double y, double inset) { // lies on the table, its round end at the back
        const Inside flat(canvas, 0, y, .9);
        // Squashing is set before turning, so a slice is turned in its own plane first and
        // foreshortened after; the other way round it would be a flat shape tilted on the page.
        // The frame closes with the lambda but the path stays, so callers paint it in the outer
        // frame with an unsquashed pen.
        canvas.Scale(1, .58);
        canvas.Turn(.62);
        const double half = 48 - inset;
        canvas.Move(8 - half, half + 4)
            .Curve(-half, half + 4, -half, half + 4, -half, half - 4)
            .Line(-half, -16)
            .Curve(-half - 18, -30, -half - 8, -half - 12, -half + 22, -half - 10);
        canvas.Line(half - 22, -half - 10).Curve(half + 8, -half - 12, half + 18, -30, half, -16);
        canvas.Line(half, half - 8).Curve(half, half + 4, half, half + 4, half - 12, half + 4).Close();
    };
    const auto drawBread = [&](double y, double thickness) {
        // The bread's height is built from copies of the slice 2 apart: a thickness of 13 gives
        // offsets 13, 11 and so on down to 1. All outlines come first and all fills after, so the
        // fills wipe out the lines inside the stack and leave its outer contour. A single pass
        // would leave a line at each copy.
        for (const bool isRim : {true, false})
            for (double low = thickness; low >= 0; low -= 2) {
                slice(y + low, 0);
                // The inner half of the pen's width is covered by the fills, so 2 * Rim shows as
                // one Rim.
                isRim ? canvas.Stroke(Toast.dark, 2 * Rim)
                      : canvas.Fill(Glow(-50, y, 130, {Toast.light, Toast.main, Toast.dark}));
            }
        slice(y, 4);
        canvas.Fill(Glow(-20, y - 20, 90, {Crumb.light, Crumb.main}));
    };
    const auto frill = [&](double y, int folds, double size) { // along the two edges in front
        slice(y, 0);
        // This makes folds + 1 ovals, and folds must be at least 1 because it is the divisor. The
        // edges meet in the front corner near x = 8, where the offset is 35; at x = -60 it is 35 -
        // 68 * .42, about 6.4.
        for (int fold = 0; fold <= folds; ++fold) {
            const double x = std::lerp(-60., 59., double(fold) / folds);
            canvas.Oval(x, y + 35 - (x < 8 ? (8 - x) * .42 : (x - 8) * .62), size, size * .7);
        }
    };
    const auto cheese = [&] {
        slice(5, 0);
        canvas.Lines({{-50, 14}, {-8, 34}, {-30, 40}}).Close().Lines({{16, 35}, {54, 14}, {42, 38}}).Close();
    };
    // The layers are stacked from the table up, each at a smaller y than the one before, so that
    // each covers the last but leaves its front edge in view.
    drawBread(16, 13);
    DrawBody(canvas, Ham, [&] { frill(9, 5, 9); }, 4);
    DrawBody(canvas, Mustard, cheese, 4);
    DrawBody(canvas, RedFruit, [&] { frill(-2, 3, 13); }, 4);
    DrawBody(canvas, Lettuce, [&] { frill(-9, 8, 10); }, 5);
    drawBread(-28, 13);
}

void DrawTaco(Canvas& canvas)
{
    constexpr Tone Shell{Rgb(0xFFEE94), Rgb(0xFBBE3A), Rgb(0xA8621A)};
    const Inside here(canvas, 0, 4, 1, -.12);
    DrawBody(canvas, Shell, [&] { canvas.Move(-60, 40).Curve(-54, -66, 62, -66, 66, 30).Close(); });
    for (const auto& [x, y] : {std::pair(-50., 0.), {-36., -22.}, {-14., -36.}, {10., -38.}, {32., -30.}, {50., -12.}})
        DrawBody(canvas, Lettuce, [&] { canvas.Oval(x, y, 15, 14).Oval(x + 9, y + 8, 12, 11); }, 5);
    for (const auto& [x, y] : {std::pair(-42., -4.), {-22., -24.}, {4., -29.}, {30., -20.}})
        DrawBody(canvas, Meat, [&] { canvas.Oval(x, y, 12, 10); }, 4);
    for (const auto& [x, y] : {std::pair(-33., -14.), {-9., -28.}, {18., -26.}, {43., -8.}})
        DrawBall(canvas, RedFruit, x, y, 8);
    // The front half hides the foot of the filling. Its edge peaks near y = -21 and the back
    // half's near -41, so the filling shows between them and above.
    DrawBody(
        canvas, Shell, [&] { canvas.Move(-64, 48).Curve(-60, -44, 52, -44, 58, 48).Curve(58, 58, -64, 58, -64, 48); },
        14);
    for (const auto& [x, y] : {std::pair(-34., 24.), {-12., 8.}, {14., 28.}, {32., 12.}, {-6., 38.}})
        canvas.Oval(x, y, 4, 3).Fill(Shell.dark.Fade(.5));
}

void DrawBurger(Canvas& canvas)
{
    DrawBody(
        canvas, Bun,
        [&] {
            canvas.Move(-54, 34)
                .Line(54, 34)
                .Curve(56, 62, 40, 62, 30, 62)
                .Line(-30, 62)
                .Curve(-40, 62, -56, 62, -54, 34);
        },
        7);
    DrawBody(canvas, Meat, [&] { canvas.Rect({-62, 18, 124, 23}, 11); }, 7);
    // The lower corners hang over the patty, which begins at y = 18. The tomato painted next
    // covers the straight top edge at 12.
    DrawBody(
        canvas, Mustard, [&] { canvas.Lines({{-58, 12}, {58, 12}, {38, 24}, {22, 36}, {2, 22}, {-30, 25}}).Close(); },
        4);
    DrawBody(canvas, RedFruit, [&] { canvas.Rect({-57, 1, 114, 14}, 7); }, 5);
    // At a half width of 64 the leaf sticks out past the upper bun's 60. The bun has to follow, as
    // it hides the leaf's straight top and leaves the waves in view.
    DrawLettuce(canvas, -7, 64);
    DrawBody(
        canvas, Bun, [&] { canvas.Move(-60, -6).Curve(-62, -80, 62, -80, 60, -6).Curve(40, 0, -40, 0, -60, -6); }, 15);
    for (const auto& [x, y, turn] : {std::tuple(-30., -34., .6),
                                     {-8., -48., .2},
                                     {18., -44., -.5},
                                     {36., -26., -.9},
                                     {4., -26., .3},
                                     {-16., -20., .9}})
        canvas.Oval(x, y, 3.5, 5.5, turn).Fill(Crumb.light);
}

void DrawPizza(Canvas& canvas)
{
    const Inside here(canvas, 2, 0, 1, .22);
    const auto cheese = [&] {
        canvas.Move(-52, -32).Curve(-20, -46, 20, -46, 52, -32).Line(22, 30).Curve(22, 42, 10, 42, 9, 34);
        canvas.Line(3, 58).Curve(1, 64, -3, 64, -5, 58).Close();
    };
    DrawBody(canvas, Mustard, cheese);
    for (const auto& [x, y, size] : {std::tuple(-20., -14., 14.), {18., -16., 14.}, {3., 17., 12.}}) {
        DrawBody(canvas, Sausage, [&] { canvas.Oval(x, y, size, size); }, 5);
        canvas.Oval(x - 3, y - 4, 3, 2.5).Fill(Sausage.light);
    }
    DrawLeaf(canvas, -2, -8, 22, .3, Foliage, .7);
    DrawLeaf(canvas, -2, -8, 20, -1.1, Foliage, .7);
    // The crust comes last to cover the back edge of the cheese. Its curve peaks near y = -51.5
    // and it is 20 wide, so it reaches down to -41.5, just past that edge at -42.5.
    DrawCord(canvas, Bun, [&] { canvas.Move(-54, -38).Curve(-22, -56, 22, -56, 54, -38); }, 20);
}

// The painters are local to this file and leave it only through this table, so a new picture needs
// a row here.
constexpr OwnEmoji Items[] = {
    {"🩹", DrawPlaster}, {"🧢", DrawCap},     {"🩳", DrawShorts}, {"🎽", DrawJersey}, {"🏀", DrawBasketball},
    {"🥜", DrawPeanuts}, {"🍿", DrawPopcorn}, {"🍟", DrawChips},  {"🌭", DrawHotDog}, {"🥪", DrawSandwich},
    {"🌮", DrawTaco},    {"🍔", DrawBurger},  {"🍕", DrawPizza},
};

} // namespace

// The table has static storage, so the span stays valid for the whole run and nothing is copied.
std::span<const OwnEmoji> BasketballItems()
{
    return Items;
}

} // namespace fernhill::art
