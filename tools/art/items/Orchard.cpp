/*
 * Paints fruit from vector shapes and pairs each picture with its emoji text. As the painters work
 * from back to front, leaves and stalks that should vanish behind a fruit come before it, and
 * those that lie on it come after. Many outlines are lambdas, so that the same path can serve as
 * the body and then as the clip for what is painted on it. The cut citrus is drawn at a fixed size
 * and scaled to the radius asked for, which lets two pictures share it.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

constexpr Tone Ripe{Rgb(0xFF8F70), Rgb(0xF42F37), Rgb(0x9C1428)}, Crimson{Rgb(0xFF7F82), Rgb(0xCE1B3C), Rgb(0x6E0F2C)},
    Zest{Rgb(0xFFF08A), Rgb(0xFFCB1F), Rgb(0xBD7710)}, Tangerine{Rgb(0xFFCB62), Rgb(0xFF921C), Rgb(0xB5480E)},
    Juicy{Rgb(0xFFDD86), Rgb(0xFFAE35), Rgb(0xE0701A)}, PearSkin{Rgb(0xF2F48C), Rgb(0xB4D235), Rgb(0x5B7E1A)},
    AppleSkin{Rgb(0xFF8A6C), Rgb(0xEA2C33), Rgb(0x8E1226)}, Velvet{Rgb(0xFFD9A0), Rgb(0xFF8F6E), Rgb(0xB23A4C)},
    Flesh{Rgb(0xFFF3BC), Rgb(0xFFCF69), Rgb(0xC9741F)}, Grape{Rgb(0xD9A5F5), Rgb(0x8E45C4), Rgb(0x4B1F7C)},
    Rind{Rgb(0x8EDB6E), Rgb(0x35A04C), Rgb(0x145A38)};

void DrawBlueberry(Canvas& canvas, double x, double y, double radius, double turn)
{
    DrawBall(canvas, BlueFruit, x, y, radius);
    // The crown is drawn for a berry of radius 26 and scaled to this one: radius 31 gives 31 / 26
    // = 1.19. It sits 8 units off the centre, so `turn` also moves it round the berry.
    const Inside crown(canvas, x, y, radius / 26, turn);
    canvas.Star(0, -8, 13, 5, .5).StrokeAndFill(BlueFruit.light, 3, BlueFruit.dark);
}

void DrawBlueberries(Canvas& canvas)
{
    DrawLeaf(canvas, 2, -12, 52, -.9, Foliage, .62);
    DrawLeaf(canvas, 2, -12, 56, .7, Foliage, .62);
    DrawBlueberry(canvas, 2, -14, 28, .1);
    DrawBlueberry(canvas, -30, 27, 29, -.5);
    DrawBlueberry(canvas, 30, 28, 31, .5);
}

void DrawCherries(Canvas& canvas)
{
    // The stalks meet at (10, -58) and come before the fruit, which hides their lower ends: the
    // left one starts at y 8, while its cherry reaches up to 27 - 30 = -3.
    for (const auto& [x, y] : {std::pair(-28., 8.), {32., 16.}})
        DrawCord(canvas, Foliage, [&] { canvas.Move(x, y).Curve(x * .9, -20, 6, -34, 10, -58); }, 6);
    DrawLeaf(canvas, 10, -54, 62, -1.75, Foliage, .62);
    for (const auto& [x, y, radius] : {std::tuple(-30., 27., 30.), {32., 34., 28.}}) {
        DrawBall(canvas, Crimson, x, y, radius);
        canvas.Oval(x + 1, y - radius * .72, radius * .3, 4).Fill(Crimson.dark);
    }
}

void DrawBigStrawberry(Canvas& canvas)
{
    const Inside here(canvas, 2, 4, 1, .16);
    DrawCord(canvas, Foliage, [&] { canvas.Move(0, -34).Curve(0, -46, 4, -54, 12, -60); }, 7);
    const auto body = [&] {
        canvas.Move(0, 60).Curve(-18, 58, -60, 16, -54, -14).Curve(-50, -42, -16, -42, 0, -36);
        canvas.Curve(16, -42, 50, -42, 54, -14).Curve(60, 16, 18, 58, 0, 60);
    };
    DrawBody(canvas, Ripe, body, 16);
    constexpr Point Seeds[] = {{-41, -6}, {-17, 2}, {16, 2},   {40, -6}, {-30, 17},
                               {0, 21},   {30, 17}, {-14, 38}, {14, 38}};
    for (const auto& [x, y] : Seeds) {
        canvas.Oval(x, y + 1.5, 4, 5.5).Fill(Ripe.dark.Fade(.55));
        canvas.Oval(x, y, 3.4, 5).Fill(Grain.light);
    }
    // A turn of 0 points up, so turns beyond Pi / 2 hang down over the fruit; that is why these
    // leaves come last.
    for (const double turn : {-1.45, 1.45, -2., 2., -2.65, 2.65})
        DrawLeaf(canvas, 0, -38, 40, turn, Foliage, .56);
}

void DrawLemon(Canvas& canvas)
{
    // Both leaves come before the transform below, so the lemon's tilt does not turn them.
    DrawLeaf(canvas, 30, -18, 50, -.95, Foliage, .62);
    DrawLeaf(canvas, 36, -20, 44, .5, Foliage, .62);
    const Inside here(canvas, 0, 12, 1.04, -.42);
    const auto body = [&] {
        canvas.Move(-66, 2).Curve(-66, -8, -54, -10, -46, -20).Curve(-26, -47, 26, -47, 46, -20);
        canvas.Curve(50, -12, 58, -10, 59, 0).Curve(58, 10, 50, 12, 46, 20).Curve(26, 47, -26, 47, -46, 20);
        canvas.Curve(-54, 12, -66, 12, -66, 2);
    };
    DrawBody(canvas, Zest, body, 17);
    for (const auto& [x, y] : {std::pair(-16., 18.), {-34., 6.}, {2., 6.}, {24., 14.}, {8., 28.}})
        canvas.Oval(x, y, 3, 2.4).Fill(Zest.dark.Fade(.35));
    DrawShine(canvas, -20, -20, 36, -.2);
}

// Cut through the middle: peel, pith and segments.
void DrawCitrusHalf(Canvas& canvas, double x, double y, double radius)
{
    // Drawn for a radius of 40: the 27 asked for by the melon bowl gives a scale of .675.
    const Inside here(canvas, x, y, radius / 40);
    DrawBody(canvas, Tangerine, [&] { canvas.Oval(0, 0, 40, 40); }, 6);
    canvas.Oval(0, 0, 34, 34).Fill(Cream.light);
    for (int segment = 0; segment < 8; ++segment) {
        // One segment, pointing up, is turned in steps of 45 degrees, from 22.5 on. The gradient
        // turns with it, so its light end faces the centre. The stroke in the same colour widens a
        // segment by 1.5 units all round.
        const Inside turned(canvas, 0, 0, 1, (segment + .5) * Pi / 4);
        canvas.Move(0, -5).Line(-10, -25).Curve(-7, -32, 7, -32, 10, -25).Close();
        canvas.StrokeAndFill(Juicy.main, 3, Down(-30, -4, {Juicy.main, Juicy.light}));
    }
}

void DrawOrange(Canvas& canvas)
{
    DrawLeaf(canvas, -14, -46, 50, 1.2, Foliage, .6);
    DrawBody(canvas, Tangerine, [&] { canvas.Oval(-14, -4, 50, 48); }, 16);
    canvas.Oval(-14, -42, 6, 4).Fill(Foliage.dark);
    DrawShine(canvas, -36, -24, 24);
    DrawCitrusHalf(canvas, 26, 24, 38);
}

void DrawPear(Canvas& canvas)
{
    const Inside here(canvas, 0, 2, 1, .1);
    DrawCord(canvas, Stalk, [&] { canvas.Move(0, -44).Curve(0, -54, 4, -60, 10, -64); }, 7);
    DrawLeaf(canvas, 2, -46, 48, 1.25, Foliage, .6);
    const auto body = [&] {
        canvas.Move(0, -50).Curve(24, -50, 22, -22, 34, -4).Curve(54, 22, 46, 62, 0, 61);
        canvas.Curve(-46, 62, -54, 22, -34, -4).Curve(-22, -22, -24, -50, 0, -50);
    };
    DrawBody(canvas, PearSkin, body, 16);
    {
        // Cover paints the whole clip rather than a path, so without this outline the blush would
        // spill past the pear. The block ends the clip before the shines.
        const Inside clipped(canvas, body);
        canvas.Cover(Glow(44, 22, 56, {Tangerine.main.Fade(.85), Tangerine.main.Fade(0)}));
    }
    DrawShine(canvas, -22, 12, 30, -1.2);
    DrawShine(canvas, -10, -30, 14, -1.2);
}

void DrawPeach(Canvas& canvas)
{
    DrawLeaf(canvas, -12, -40, 50, -1.2, Foliage, .56);
    DrawLeaf(canvas, -12, -40, 54, 1.2, Foliage, .56);
    const auto body = [&] {
        canvas.Move(-10, -42).Curve(-36, -56, -66, -32, -64, 2).Curve(-62, 34, -34, 54, -10, 54);
        canvas.Curve(22, 54, 44, 32, 44, 0).Curve(44, -34, 14, -56, -10, -42);
    };
    DrawBody(canvas, Velvet, body, 18);
    canvas.Move(-10, -40).Curve(-34, -18, -36, 16, -22, 44).Stroke(Velvet.dark.Fade(.6), 4);
    DrawBody(canvas, Flesh, [&] { canvas.Oval(28, 25, 37, 36); }, 8);
    // The red fades to nothing at 23 units and the stone then covers its middle, so just a ring of
    // it shows.
    canvas.Oval(28, 25, 22, 23).Fill(Glow(28, 25, 23, {RedFruit.main, RedFruit.main.Fade(0)}));
    DrawBody(canvas, Stalk, [&] { canvas.Oval(28, 25, 12, 16, .3); }, 6);
}

void DrawGrapes(Canvas& canvas)
{
    DrawCord(canvas, Stalk, [&] { canvas.Move(2, -30).Curve(0, -46, 4, -56, 16, -62); }, 8);
    // Listed from the tip upwards, so that each row overlaps the one below it; the middle berry of
    // the top row is last and lies in front. Neighbours 28 apart, as x -33 and -5, overlap by 5
    // units at a radius of 16.5.
    constexpr Point Berries[] = {{-2, 50},  {-18, 31}, {12, 32},  {-33, 10},  {-5, 12},  {23, 11}, {-46, -13},
                                 {-20, -9}, {9, -10},  {37, -12}, {-31, -32}, {24, -33}, {-4, -30}};
    for (const auto& [x, y] : Berries)
        DrawBall(canvas, Grape, x, y, 16.5);
    const Inside vine(canvas, 2, -38, 1, .15);
    for (const double turn : {-1.9, 1.9, -1.05, 1.05})
        DrawLeaf(canvas, 0, 0, 40, turn, Foliage, .72);
}

void DrawPineapple(Canvas& canvas)
{
    DrawPlate(canvas, 48, 60, Gilt);
    // From the outside in, so that the upright leaf lies on top. The lean shortens a leaf: 46 -
    // 1.25 * 5 = 39.75 for the outermost. Their feet at y -20 vanish behind the body, whose top is
    // at -25.
    for (const double turn : {-1.25, 1.25, -.85, .85, -.42, .42, 0.})
        DrawLeaf(canvas, 0, -20, 46 - std::abs(turn) * 5, turn, Foliage, .42);
    const auto body = [&] {
        canvas.Move(0, -25).Curve(28, -26, 38, -8, 38, 18).Curve(38, 46, 24, 60, 0, 60);
        canvas.Curve(-24, 60, -38, 46, -38, 18).Curve(-38, -8, -28, -26, 0, -25);
    };
    DrawBody(canvas, Tangerine, body, 14);
    const Inside clipped(canvas, body);
    for (int row = 0; row < 7; ++row)
        for (int place = -2; place <= 2; ++place) {
            // Odd rows shift by half a step of 21: place -2 is at x -42 in row 0 and -31.5 in row
            // 1. The mix below reaches .1 + 6 * .15 = 1 in the last row, so one more row would
            // need a smaller step.
            const double x = (place + row % 2 * .5) * 21, y = -20 + row * 13.;
            canvas.Lines({{x - 8.5, y}, {x, y - 10.5}, {x + 8.5, y}, {x, y + 10.5}}).Close();
            canvas.Fill(Mix(Zest.light, Zest.main, .1 + row * .15));
            canvas.Oval(x, y, 2, 2).Fill(Tangerine.dark.Fade(.6));
        }
}

void DrawMelonBowl(Canvas& canvas)
{
    const auto edge = [&](double radius) { // cut in teeth
        constexpr int Teeth = 16;
        for (int point = 0; point < 2 * Teeth; ++point) {
            // Even points reach 4 out and odd ones 4 in: for radius 62 that is 66 and 58,
            // flattened to .36 in height. There is no Move, so the path has to be empty before the
            // call, or the first tooth joins whatever is there.
            const double reach = radius + (point % 2 ? -4 : 4), angle = point * Pi / Teeth;
            canvas.Line(reach * std::cos(angle), reach * .36 * std::sin(angle));
        }
        canvas.Close();
    };
    const Inside here(canvas, 0, -1, .94);
    DrawPlate(canvas, 48, 62, Gilt);
    const auto bowl = [&] { canvas.Move(-62, 0).Curve(-60, 76, 60, 76, 62, 0).Close(); };
    DrawBody(canvas, Rind, bowl, 14);
    {
        const Inside clipped(canvas, bowl);
        for (const double x : {-56., -31., 0., 31., 56.})
            canvas.Move(x, 8).Curve(x * 1.02, 30, x * .8, 44, x * .45, 58).Stroke(Rind.dark.Fade(.85), 9);
    }
    // The rim covers the straight top of the bowl at y 0; the smaller red edge leaves the pale one
    // showing as a band.
    edge(62);
    canvas.StrokeAndFill(Rind.dark, 6, Rgb(0xF2FBCB));
    edge(53);
    canvas.Fill(RedFruit.main);
    DrawLeaf(canvas, -2, -34, 34, -.25);
    DrawCitrusHalf(canvas, -31, -25, 27);
    DrawStrawberry(canvas, 8, -52, 46, .1);
    for (const auto& [x, y] : {std::pair(33., -30.), {46., -15.}, {27., -11.}})
        DrawBall(canvas, Grape, x, y, 13);
    for (const auto& [x, y] : {std::pair(-12., -5.), {9., -3.}})
        DrawBall(canvas, BlueFruit, x, y, 11);
}

constexpr OwnEmoji Items[] = {
    {"🫐", DrawBlueberries},
    {"🍒", DrawCherries},
    {"🍓", DrawBigStrawberry},
    {"🍋", DrawLemon},
    {"🍊", DrawOrange},
    {"🍐", DrawPear},
    {"🍎", [](Canvas& canvas) { DrawApple(canvas, AppleSkin); }},
    {"🍑", DrawPeach},
    {"🍇", DrawGrapes},
    {"🍍", DrawPineapple},
    {"🍉", DrawMelonBowl},
};

} // namespace

std::span<const OwnEmoji> OrchardItems()
{
    return Items;
}

} // namespace fernhill::art
