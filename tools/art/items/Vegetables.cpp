/*
 * Paints ten vegetable and dish emoji as layered vector shapes and hands them out as a table that
 * pairs an emoji with its drawing function. The drawing functions work on a canvas whose origin
 * sits near the middle of the picture and whose y grows downwards. Depth comes from the order of
 * the calls alone: what is painted later covers what came before, so stalks and roots come first
 * and shines last. The lambdas passed to DrawBody and DrawCord trace a path and leave the painting
 * to the helper. DrawStew reuses whole drawings from above it, so a change to the corn, carrot or
 * floret shows there too.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

// The three colours of a tone run from pale to dark and are read as light, main and dark. Tones
// used below but not listed here, such as Foliage or Cream, come from the shared headers.
constexpr Tone Kernel{Rgb(0xFFF28C), Rgb(0xFFC926), Rgb(0xB9700F)}, Pea{Rgb(0xEEFB9C), Rgb(0xA9DE46), Rgb(0x47892F)},
    Pod{Rgb(0xA2DC66), Rgb(0x50A83E), Rgb(0x1F6432)}, RedOnion{Rgb(0xF3A3C4), Rgb(0xB6356F), Rgb(0x64143F)},
    Peel{Rgb(0xE9BF85), Rgb(0xB98048), Rgb(0x6C4020)}, Root{Rgb(0xFFBE62), Rgb(0xFF8420), Rgb(0xAE440F)},
    Tomato{Rgb(0xFF9A70), Rgb(0xF03A2C), Rgb(0x971A1C)}, Floret{Rgb(0x8FD45C), Rgb(0x3F9B3E), Rgb(0x17562F)},
    Stem{Rgb(0xE6F5A8), Rgb(0xB2D862), Rgb(0x5B8C31)}, Aubergine{Rgb(0xB58AE6), Rgb(0x66369F), Rgb(0x33164F)},
    Copper{Rgb(0xFFC79C), Rgb(0xDC7A44), Rgb(0x7C3518)};

void DrawPeas(Canvas& canvas)
{
    const Inside here(canvas, -2, 4, 1.08, -.55);
    DrawCord(canvas, Pod, [&] { canvas.Move(58, -2).Curve(66, -4, 70, -12, 66, -22); }, 8);
    DrawLeaf(canvas, 62, -6, 34, -.9, Pod, .6);
    DrawBody(canvas, Pod, [&] { canvas.Move(-74, 4).Curve(-44, -50, 44, -52, 66, 0).Curve(40, 52, -40, 52, -74, 4); });
    canvas.Move(-64, 2).Curve(-38, -40, 38, -40, 58, 0).Curve(36, 30, -36, 30, -64, 2).Fill(Pod.dark);
    // The small outer peas go first so that the two big ones overlap them: the left one ends at
    // -39 + 13 = -26, while its neighbour starts at -14 - 18 = -32.
    for (const auto& [x, radius] : {std::pair(-39., 13.), {40., 13.}, {-14., 18.}, {16., 18.}})
        DrawBall(canvas, Pea, x, -5, radius);
    // The front lip has the same end points as the back of the pod, (-74, 4) and (66, 0). Move one
    // and the other must follow, or the tips come apart.
    DrawBody(canvas, Pod, [&] { canvas.Move(-74, 4).Curve(-36, 22, 36, 22, 66, 0).Curve(40, 54, -40, 54, -74, 4); }, 8);
}

void DrawOnion(Canvas& canvas)
{
    // The roots start at y 48, above the bulb's lowest point at 54, so the body painted next hides
    // their upper ends.
    for (const double x : {-10., 0., 10.})
        canvas.Move(x * .6, 48).Line(x * 1.4, 62).Stroke(RedOnion.dark, 4);
    const auto body = [&] {
        canvas.Move(4, -64).Curve(6, -44, 16, -38, 30, -32).Curve(70, -14, 66, 50, 0, 54);
        canvas.Curve(-66, 50, -70, -14, -30, -32).Curve(-14, -38, -8, -46, -10, -62).Close();
    };
    DrawBody(canvas, RedOnion, body, 16);
    // The factors gather the lines at neck and base and spread them between. For x = 38 the line
    // starts at 5.3, swings out to about 37.7 halfway, close to x itself, and ends at 11.4.
    for (const double x : {-38., -14., 14., 38.})
        canvas.Move(x * .14, -38).Curve(x * 1.2, -20, x * 1.3, 24, x * .3, 48).Stroke(RedOnion.light.Fade(.6), 4);
    DrawShine(canvas, -32, -6, 26, -1.1);
}

void DrawPotato(Canvas& canvas)
{
    DrawBody(canvas, Peel, [&] { canvas.Oval(-12, -9, 54, 40, -.5); }, 16);
    for (const auto& [x, y] : {std::pair(-42., 8.), {-16., -10.}, {14., -30.}, {-38., -18.}})
        canvas.Oval(x, y, 5, 3, .4).Fill(Peel.dark.Fade(.75));
    DrawShine(canvas, -20, -32, 26, -.5);
    // The inset shrinks both half axes by the same amount. Skin at 0 gives 39 by 31, flesh at 5
    // gives 34 by 26, which leaves an even rim of peel.
    const auto cut = [&](double inset) { canvas.Oval(25, 25, 39 - inset, 31 - inset, -.4); };
    DrawBody(canvas, Peel, [&] { cut(0); }, 6); // the half of another one
    cut(5);
    canvas.Fill(Glow(16, 16, 46, {Crumb.light, Rgb(0xFFE28A)}));
    DrawShine(canvas, 12, 16, 18, -.5);
}

void DrawCarrot(Canvas& canvas)
{
    const Inside here(canvas, 0, 0, 1, .72);
    // The outer leaves come before the inner pair, and their shared root at y -28 lies 8 below the
    // carrot's top edge, where the body covers it.
    for (const double turn : {-.75, .75, -.3, .3})
        DrawLeaf(canvas, 0, -28, 46, turn, Foliage, .5);
    const auto body = [&] {
        canvas.Move(0, -36).Curve(20, -42, 34, -30, 30, -10).Curve(26, 20, 12, 56, 2, 76);
        canvas.Curve(0, 79, -2, 79, -4, 76).Curve(-14, 56, -28, 20, -31, -10).Curve(-34, -30, -20, -42, 0, -36);
    };
    DrawBody(canvas, Root, body, 13);
    for (const auto& [x, y, length] : {std::tuple(-18., -4., 9.), {18., 10., 8.}, {-11., 25., 7.}, {9., 40., 5.}})
        canvas.Oval(x, y, length, 3.2, .12).Fill(Root.dark.Fade(.7));
}

void DrawTomato(Canvas& canvas)
{
    const auto body = [&] {
        canvas.Move(0, -36).Curve(22, -52, 64, -40, 64, 6).Curve(64, 40, 34, 58, 0, 58);
        canvas.Curve(-34, 58, -64, 40, -64, 6).Curve(-64, -40, -22, -52, 0, -36);
    };
    DrawBody(canvas, Tomato, body, 18);
    canvas.Move(-48, 8).Curve(-49, -8, -43, -20, -34, -25).Stroke(White.Fade(.75), 9);
    DrawCord(canvas, Foliage, [&] { canvas.Move(0, -30).Curve(0, -44, 4, -52, 12, -58); }, 8);
    for (const double turn : {-1.35, 1.35, -2.1, 2.1, 3.})
        DrawLeaf(canvas, 0, -32, 38, turn, Foliage, .42);
}

void DrawCorn(Canvas& canvas)
{
    const Inside here(canvas, -8, 2, 1.02, .6);
    DrawCord(canvas, Pod, [&] { canvas.Move(0, 50).Line(0, 70); }, 13);
    const auto cob = [&] {
        canvas.Move(0, -74).Curve(38, -72, 36, 10, 24, 50).Line(-24, 50).Curve(-36, 10, -38, -72, 0, -74);
    };
    DrawBody(canvas, Kernel, cob, 12);
    {
        // The clip trims what overshoots the cob: the outer columns reach x = 34, beyond its
        // widest point near 32, and the first row starts at -75, just above the tip. The braces
        // end it before the husks, which spread far wider than the cob.
        const Inside clipped(canvas, cob);
        // This darker colour is what shows in the gaps between the kernels, so it has to go down
        // before them.
        canvas.Cover(Rgb(0xE08A12));
        for (int row = 0; row < 8; ++row)
            for (int column = -2; column <= 2; ++column) {
                // Steps of 14 and 15 against kernels of 12 by 13 leave gaps of 2. The squared
                // column bends a row round the cob: the middle kernel stays put, its neighbours
                // drop by 1.5 and the outer ones by 6.
                const double x = column * 14, y = -75 + row * 15 + column * column * 1.5;
                canvas.Rect({x - 6, y, 12, 13}, 5).Fill(Down(y, y + 13, {Rgb(0xFFEE70), Rgb(0xFFBE14)}));
            }
    }
    BothSides(canvas, [&] {
        const auto husk = [&] {
            canvas.Move(0, 62).Curve(0, 40, 26, 22, 28, -8).Curve(30, -26, 40, -36, 54, -38);
            canvas.Curve(48, -20, 54, 6, 44, 34).Curve(36, 56, 18, 66, 0, 62);
        };
        DrawBody(canvas, Pod, husk, 8);
        canvas.Move(12, 54).Curve(30, 40, 38, 16, 39, -12).Stroke(Pod.light, 4);
    });
}

void DrawFloret(Canvas& canvas, double x, double y, double radius)
{
    // The shape below is laid out for a radius of 25 and scaled to fit. That radius is nominal, as
    // the lobes reach 17 + 10.5 = 27.5; at radius 24 the scale is .96 and they reach 26.4.
    const Inside here(canvas, x, y, radius / 25);
    constexpr int Bumps = 8;
    DrawBody(canvas, Floret, [&] {
        for (int bump = 0; bump < Bumps; ++bump) {
            const double angle = bump * 2 * Pi / Bumps;
            canvas.Oval(17 * std::cos(angle), 17 * std::sin(angle), 10.5, 10.5);
        }
        // The lobes stop 6.5 short of the centre, so this disc closes the hole in the middle. It
        // belongs to the same path, which makes lobes and disc one body.
        canvas.Oval(0, 0, 20, 20);
    });
    for (const auto& [dotX, dotY] : {std::pair(-10., -10.), {5., -13.}, {-2., 1.}, {13., 2.}, {-13., 8.}})
        canvas.Oval(dotX, dotY, 3.2, 2.7).Fill(Floret.light);
}

void DrawBroccoli(Canvas& canvas)
{
    DrawBody(canvas, Stem, [&] {
        canvas.Move(-46, -6).Line(46, -6).Curve(34, 12, 21, 22, 21, 56).Curve(14, 64, -14, 64, -21, 56);
        canvas.Curve(-21, 22, -34, 12, -46, -6);
    });
    BothSides(canvas, [&] { canvas.Move(6, 26).Curve(10, 16, 18, 10, 26, 4).Stroke(Stem.dark.Fade(.5), 4); });
    // Painted from back to front: the upper pair, the sides, then the larger middle floret over
    // them. Together they hide the flat top of the stem at y -6.
    for (const auto& [x, y, radius] :
         {std::tuple(-20., -38., 24.), {20., -38., 24.}, {-42., -12., 24.}, {42., -12., 24.}, {0., -13., 28.}})
        DrawFloret(canvas, x, y, radius);
}

void DrawAubergine(Canvas& canvas)
{
    const Inside here(canvas, 2, 0, 1, -.62);
    DrawCord(canvas, Foliage, [&] { canvas.Move(0, -48).Curve(0, -60, 4, -66, 12, -70); }, 10);
    const auto body = [&] {
        canvas.Move(0, -50).Curve(22, -50, 24, -28, 32, -6).Curve(48, 26, 40, 68, 0, 68);
        canvas.Curve(-40, 68, -48, 26, -32, -6).Curve(-24, -28, -22, -50, 0, -50);
    };
    DrawBody(canvas, Aubergine, body, 17);
    canvas.Move(-27, 34).Curve(-30, 16, -22, -2, -15, -14).Stroke(White.Fade(.7), 8);
    for (const double turn : {-2.4, 2.4, Pi})
        DrawLeaf(canvas, 0, -52, 40, turn, Foliage, .56);
}

void DrawSalad(Canvas& canvas)
{
    DrawBowl(canvas, 4, 62, Glaze, [&] {
        // The root moves with the turn as well, from -14.7 at -1.05 to 14.7 at 1.05, so the leaves
        // fan out instead of sharing one point. Those leaning to the negative side take the pale
        // tone.
        for (const double turn : {-1.05, 1.05, -.6, .6, -.15, .3})
            DrawLeaf(canvas, turn * 14, 6, 60, turn, turn < 0 ? Stem : Foliage, .8);
        DrawBall(canvas, Tomato, -34, -6, 17);
        for (const auto& [x, y, turn] : {std::tuple(30., -20., .4), {42., -2., .7}}) { // cucumber
            DrawBody(canvas, Floret, [&] { canvas.Oval(x, y, 18, 15, turn); }, 4);
            canvas.Oval(x, y, 13.5, 11, turn).Fill(Stem.light);
            canvas.Oval(x, y, 6, 5, turn).Fill(Stem.main);
        }
        DrawBody(canvas, Cream, [&] { canvas.Oval(-6, -22, 17, 21, -.3); }, 4); // half an egg
        DrawBall(canvas, Kernel, -6, -18, 10);
        DrawBall(canvas, Tomato, 12, 5, 16);
        DrawLeaf(canvas, -22, 20, 34, .3, Foliage, .9);
    });
}

void DrawStew(Canvas& canvas)
{
    // Runs a complete drawing inside a moved, scaled and turned frame. The turns add up: the corn
    // turns itself by .6, so -.7 here leaves it at about -.1, and the carrot ends at .72 - .5 =
    // .22.
    const auto put = [&](const auto& draw, double x, double y, double scale, double turn) {
        const Inside here(canvas, x, y, scale, turn);
        draw(canvas);
    };
    BothSides(canvas, [&] { DrawCord(canvas, Gilt, [&] { canvas.Move(50, 20).Curve(74, 12, 74, 40, 50, 38); }, 8); });
    canvas.Oval(0, 2, 58 + Rim, 19 + Rim).Fill(Copper.dark);
    canvas.Oval(0, 2, 58, 19).Fill(Tomato.dark);
    DrawCord(canvas, Timber, [&] { canvas.Move(30, 0).Line(54, -50); }, 11); // a ladle
    put(DrawCorn, -20, -30, .56, -.7);
    put(DrawCarrot, 18, -26, .62, -.5);
    DrawFloret(canvas, 0, -14, 21);
    DrawBall(canvas, Tomato, -28, -2, 16);
    DrawBall(canvas, Pea, 18, 4, 10);
    DrawBall(canvas, Pea, 34, 0, 10);
    // The pot's front edge sags to y 21.5 in the middle, about where the soup's oval ends at 21.
    // Painted after the contents, it hides whatever hangs below the soup's near edge.
    const auto pot = [&] {
        canvas.Move(-58, 2).Curve(-50, 28, 50, 28, 58, 2).Line(54, 46).Curve(48, 68, -48, 68, -54, 46).Close();
    };
    DrawBody(canvas, Copper, pot, 15);
    canvas.Move(-56, 7).Curve(-48, 32, 48, 32, 56, 7).StrokeTwice(Gilt.dark, 10, Gilt.main, 6);
    canvas.Move(-44, 32).Line(-42, 46).Stroke(White.Fade(.7), 7);
}

// Entries must take a canvas and nothing else, which is why DrawFloret, with its position and
// radius, is a helper and not listed.
constexpr OwnEmoji Items[] = {
    {"🫛", DrawPeas}, {"🧅", DrawOnion},    {"🥔", DrawPotato},    {"🥕", DrawCarrot}, {"🍅", DrawTomato},
    {"🌽", DrawCorn}, {"🥦", DrawBroccoli}, {"🍆", DrawAubergine}, {"🥗", DrawSalad},  {"🍲", DrawStew},
};

} // namespace

std::span<const OwnEmoji> VegetableItems()
{
    // The span points into a table with static storage, so it stays valid for the whole run and
    // nobody has to free it.
    return Items;
}

} // namespace fernhill::art
