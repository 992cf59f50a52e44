// What stands on the stall of a landscape screen while only few neighbours order: a baker's shelf.

#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/items/Bodies.h"

namespace fernhill::art {
namespace {

// The picture is 270 high, so 8 units stay free below this line.
constexpr double Ground = 262; // the counter's top
constexpr Tone Clay{Rgb(0xF7AE7C), Rgb(0xD9713F), Rgb(0x8A3A20)};

// Each stands on 0, 0 and is drawn in the units of the items on the board.
void DrawHerbs(Canvas& canvas)
{
    // The leaves are painted before the pot. They are placed at y -48, behind the rim that later
    // covers -56 to -39, so drawing them after it would put their lower ends in front of the clay.
    for (const auto& [x, length, turn] : {std::tuple(-14., 62., -1.15),
                                          {14., 62., 1.15},
                                          {-10., 74., -.7},
                                          {10., 74., .7},
                                          {-4., 82., -.28},
                                          {5., 80., .3},
                                          {-12., 50., -.95},
                                          {12., 50., .95},
                                          {0., 60., 0.}})
        DrawLeaf(canvas, x, -48, length, turn, Foliage, .62);
    DrawBody(canvas, Clay, [&] { canvas.Lines({{-34, -44}, {34, -44}, {25, -3}, {-25, -3}}).Close(); }, 12);
    // The rim ends at y -39 and the pot begins at -44; this overlap of 5 keeps a gap from opening
    // between them.
    DrawBody(canvas, Clay, [&] { canvas.Rect({-40, -56, 80, 17}, 6); }, 6);
}

void DrawCookbook(Canvas& canvas)
{
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-72, -88, 144, 86}, 7); }, 6);
    for (const double side : {-1., 1.}) {
        // Multiplying x by `side` mirrors the page about the spine at 0. A page reaches out to 66
        // and the cover to 72, so 6 units of the cover stay visible beside it.
        const auto page = [&] {
            canvas.Move(0, -84).Curve(side * 18, -96, side * 48, -94, side * 66, -88).Line(side * 66, -12);
            canvas.Curve(side * 48, -18, side * 18, -18, 0, -8).Close();
        };
        DrawBody(canvas, {White, Rgb(0xFFF5DF), Rgb(0xB98F62)}, page, 6);
    }
    DrawEmoji(canvas, "🍰", -34, -54, 56, 0);
    // The top line, at -76, takes the cover's colour like a heading, and the bottom one, at -28,
    // stops at x 38 instead of 54. Comparing doubles with == works because y is exactly one of the
    // listed literals.
    for (const double y : {-76., -64., -52., -40., -28.})
        canvas.Move(14, y).Line(y == -28 ? 38 : 54, y - 3).Stroke(y == -76 ? Lacquer.main : Edge, 4);
}

void DrawSpoons(Canvas& canvas)
{
    // The handles spread from nearly one point: for x -10 the cord runs from -4 to -22 and the
    // bowl sits at -23. They end at y -40, below the jar's top at -66, so the jar must be painted
    // after them.
    for (const auto& [x, y, turn] : {std::tuple(-10., -106., -.22), {12., -112., .2}}) {
        DrawCord(canvas, Timber, [&] { canvas.Move(x * .4, -40).Line(x * 2.2, y + 10); }, 7);
        DrawBody(canvas, Timber, [&] { canvas.Oval(x * 2.3, y, 11, 16, turn); }, 6);
    }
    DrawBody(canvas, Glaze, [&] { canvas.Rect({-31, -66, 62, 64}, 11); }, 12);
    canvas.Rect({-30, -46, 60, 7}).Rect({-30, -34, 60, 3}).Fill(White.Fade(.8));
}

void DrawTeapot(Canvas& canvas)
{
    // Handle and spout go first, so that the body hides where they join it; the spout's root at
    // -38, -34 lies well inside the oval.
    DrawCord(canvas, Lacquer, [&] { canvas.Move(44, -68).Curve(88, -84, 84, -18, 42, -24); }, 11);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(-38, -34).Curve(-72, -36, -50, -76, -82, -82); }, 16);
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, -43, 53, 41); }, 17);
    for (const auto& [x, y] : {std::pair(-27., -32.), {0., -24.}, {27., -32.}, {-13., -50.}, {14., -50.}, {38., -52.}})
        canvas.Oval(x, y, 5, 5).Fill(White.Fade(.9));
    DrawBody(
        canvas, Lacquer,
        [&] { canvas.Move(-30, -76).Curve(-24, -98, 24, -98, 30, -76).Curve(12, -70, -12, -70, -30, -76); }, 6);
    DrawBall(canvas, Gilt, 0, -98, 8);
    DrawShine(canvas, -28, -62, 22);
}

void DrawBreadBasket(Canvas& canvas)
{
    // Bread before basket: the front, from y -50 down, then paints over whatever reaches below the
    // rim.
    DrawEmoji(canvas, "🥖", -36, -86, 104, 0);
    DrawEmoji(canvas, "🥖", 6, -92, 104, 0);
    DrawEmoji(canvas, "🍞", 44, -68, 74, 0);
    DrawEmoji(canvas, "🥐", -38, -58, 70, 0);
    // Used twice, as the outline of the body and as the bounds of the weave, so both change
    // together.
    const auto basket = [&] {
        canvas.Move(-78, -50)
            .Line(78, -50)
            .Curve(76, -24, 70, -3, 58, -3)
            .Line(-58, -3)
            .Curve(-70, -3, -76, -24, -78, -50);
    };
    DrawBody(canvas, Timber, basket, 12);
    {
        const Inside weave(canvas, basket);
        for (int row = 0; row < 3; ++row)
            for (int strand = -4; strand <= 4; ++strand) {
                // Odd rows shift by half a strand, as in brickwork: strand 4 lies at 88 in row 0
                // and at 99 in row 1. Both the outer strands and that shift overrun the basket's
                // 78, which is why the weave is drawn inside its shape.
                const double x = strand * 22. + row % 2 * 11;
                canvas.Rect({x - 9, -40. + row * 13, 18, 9}, 4).Fill(Timber.light.Fade(.75));
                canvas.Rect({x - 9, -32. + row * 13, 18, 2.5}, 1).Fill(Timber.dark.Fade(.55));
            }
    }
    const auto cloth = [&] { // hangs over the rim
        canvas.Move(-66, -56).Line(20, -56).Line(-22, -14).Close();
    };
    DrawBody(canvas, {White, Rgb(0xFFF3E2), Rgb(0xB9605C)}, cloth, 6);
    {
        const Inside check(canvas, cloth);
        // Stripes are half transparent and filled one by one, so the cloth gets darker squares
        // where they cross.
        for (const double x : {-54., -34., -14., 6.})
            canvas.Rect({x, -60, 8, 50}).Fill(Lacquer.main.Fade(.5));
        for (const double y : {-48., -32.})
            canvas.Rect({-70, y, 100, 7}).Fill(Lacquer.main.Fade(.5));
    }
    // Last, to cover the upper edges of both basket and cloth.
    DrawCord(canvas, Timber, [&] { canvas.Move(-78, -52).Line(78, -52); }, 9);
}

void DrawKitchen(Canvas& canvas)
{
    // Listed from back to front, not from left to right: the cookbook reaches 345 + 72 * 1.6 =
    // 460, while the jar of spoons begins near 510 - 31 * 1.8 = 454. `width` is in the item's own
    // units and only sizes its shadow.
    const struct {
        double x, width, scale;
        void (*draw)(Canvas&);
    } things[] = {
        {134, 90, 1.72, DrawHerbs},   {510, 72, 1.8, DrawSpoons},         {345, 158, 1.6, DrawCookbook},
        {742, 118, 1.85, DrawTeapot}, {1100, 156, 1.55, DrawBreadBasket},
    };
    for (const auto& thing : things) {
        // Moves the origin to the item's foot on the counter, so shadow and item share one scale.
        const Inside here(canvas, thing.x, Ground, thing.scale);
        canvas.Oval(3, -1, thing.width * .56, 6).Fill(GroundShade.Fade(.25));
        thing.draw(canvas);
    }
    DrawEmoji(canvas, "☕", 930, Ground - 50, 116, 0);
    for (const double x : {906., 932.})
        canvas.Move(x, 146).Curve(x - 20, 128, x + 18, 114, x - 4, 92).Stroke(White.Fade(.8), 8);
}

} // namespace

Pictures Kitchen(const Row& row)
{
    return {{.name = row.Name(), .width = 1240, .height = 270, .draw = DrawKitchen}};
}

} // namespace fernhill::art
