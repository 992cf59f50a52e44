/*
 * Paints ten items, each with a function that takes a Canvas and draws around the origin, with y
 * growing downward. A table pairs each emoji with its function, and the one function visible
 * outside hands that table out as a span. Painting runs from back to front, so the order of the
 * calls decides which part covers which. Outlines are lambdas given to the drawing helpers, and
 * some serve twice, first as a body and then as a clip. The tones are constants, so the drawings
 * share nothing that changes except the canvas.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>

namespace fernhill::art {
namespace {

// Tones list their light, main and dark colours in that order, and the drawings pick them by those
// names. Two values swapped here would turn highlights into shadows wherever the tone is used.
constexpr Tone Vine{Rgb(0xD2EE74), Rgb(0x86BE34), Rgb(0x3A702A)}, Grape{Rgb(0xD9A5F5), Rgb(0x8E45C4), Rgb(0x4B1F7C)},
    GreenOlive{Rgb(0xF0F08A), Rgb(0xBAC43C), Rgb(0x66741C)}, Sage{Rgb(0xC8E8C4), Rgb(0x6FAE8C), Rgb(0x2F6652)},
    Gherkin{Rgb(0xA6DC6C), Rgb(0x4C9E3C), Rgb(0x1F5A2E)}, Baked{Rgb(0xFFD084), Rgb(0xE08C38), Rgb(0x8E481A)},
    Salmon{Rgb(0xFFC49C), Rgb(0xFB8560), Rgb(0xA8402E)}, Cheese{Rgb(0xFFF09A), Rgb(0xFFCB32), Rgb(0xBE7412)},
    Prawn{Rgb(0xFFC48A), Rgb(0xFA7F45), Rgb(0xA83A1E)}, Azure{Rgb(0x9ADCFF), Rgb(0x2F8FE4), Rgb(0x1A4894)};

void DrawVineLeaf(Canvas& canvas)
{
    // The stalk goes first and starts at y = -24, two units below the notch of the leaf at -26, so
    // that the leaf covers its end and no gap shows.
    DrawCord(canvas, Timber, [&] { canvas.Move(0, -24).Curve(0, -44, 8, -54, 20, -60); }, 7);
    // The right half runs down from the notch to the tip at (0, 64), and the left half climbs back
    // with the same points at negative x. A point moved on one side needs its partner moved too.
    // The path ends where it began, so it needs no Close.
    const auto leaf = [&] {
        canvas.Move(0, -26).Curve(8, -46, 30, -56, 46, -46).Curve(46, -34, 44, -28, 40, -22);
        canvas.Curve(52, -24, 62, -14, 64, 0).Curve(56, 14, 46, 18, 36, 18);
        canvas.Curve(40, 28, 38, 38, 32, 46).Curve(20, 46, 12, 42, 8, 38);
        canvas.Curve(6, 50, 4, 58, 0, 64).Curve(-4, 58, -6, 50, -8, 38);
        canvas.Curve(-12, 42, -20, 46, -32, 46).Curve(-38, 38, -40, 28, -36, 18);
        canvas.Curve(-46, 18, -56, 14, -64, 0).Curve(-62, -14, -52, -24, -40, -22);
        canvas.Curve(-44, -28, -46, -34, -46, -46).Curve(-30, -56, -8, -46, 0, -26);
    };
    DrawBody(canvas, Vine, leaf, 14);
    // Veins fan out from one root, bending by fractions of their end point: for (-26, 36) the
    // handles are (-7.8, -14) and (-18.2, 21.6). The first entry sets the element type for the
    // braced ones after it, so its decimal points matter: with 0 and 50 the list would hold pairs
    // of ints.
    for (const auto& [x, y] :
         {std::pair(0., 50.), {-26., 36.}, {26., 36.}, {-50., -1.}, {50., -1.}, {-34., -38.}, {34., -38.}})
        canvas.Move(0, -22).Curve(x * .3, -14, x * .7, y * .6, x, y).Stroke(Vine.light, 4);
}

void DrawOlives(Canvas& canvas)
{
    DrawCord(canvas, Timber, [&] { canvas.Move(-44, -46).Curve(-20, -40, 10, -34, 40, -50); }, 6);
    for (const auto& [x, y, length, turn] :
         {std::tuple(-20., -42., 46., -2.1), {16., -42., 50., 1.9}, {-8., -40., 30., -.5}, {26., -46., 28., .5}})
        DrawLeaf(canvas, x, y, length, turn, Sage, .36);
    DrawBody(canvas, Grape, [&] { canvas.Oval(24, 12, 27, 35, -.25); }, 14);
    // This shine has to come before the green olive, which overlaps the purple one and must cover
    // whatever lies beneath it.
    DrawShine(canvas, 14, -6, 20, -1.2);
    DrawBody(canvas, GreenOlive, [&] { canvas.Oval(-20, 22, 29, 37, .3); }, 14);
    DrawShine(canvas, -34, 8, 20, -1.);
    // The spot sits on the long axis of the leaning olive: 27 units from the centre at a tilt of
    // .3 is about 8 left and 26 down, which gives (-28, 48). A new tilt or centre means working
    // this point out again.
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(-28, 48, 11, 7, .35); }, 4); // stuffed with pepper
}

void DrawGherkin(Canvas& canvas)
{
    {
        // The gherkin is drawn lying flat and turned by about an eighth of a circle. The
        // surrounding braces end the turn before the slices, whose positions are meant for the
        // unturned canvas.
        const Inside here(canvas, -6, -6, 1, -.78);
        const auto body = [&] {
            canvas.Move(-66, 8).Curve(-70, -22, -40, -26, 0, -18).Curve(36, -12, 66, -30, 72, -4);
            canvas.Curve(74, 20, 40, 28, 0, 26).Curve(-40, 26, -64, 28, -66, 8);
        };
        DrawBody(canvas, Gherkin, body, 14);
        for (const auto& [x, y] : {std::pair(-48., -8.),
                                   {-30., 8.},
                                   {-16., -10.},
                                   {4., 6.},
                                   {20., -8.},
                                   {38., 8.},
                                   {52., -8.},
                                   {-50., 12.}}) {
            // The shade is larger than the bump and one unit further right and down. Around (-48,
            // -8) it shows .5 units on the left but 2.5 on the right, so the bump seems lit from
            // the upper left.
            canvas.Oval(x + 1, y + 1, 5, 4).Fill(Gherkin.dark.Fade(.6));
            canvas.Oval(x, y, 3.5, 3).Fill(Gherkin.light);
        }
    }
    // A slice is finished, seeds included, before the next one starts, because the second slice
    // overlaps the first and has to hide part of it.
    for (const auto& [x, y] : {std::pair(42., 22.), {16., 42.}}) {
        DrawBody(canvas, Gherkin, [&] { canvas.Oval(x, y, 22, 19, -.3); }, 4);
        canvas.Oval(x - 1, y - 1, 18, 15, -.3).Fill(Glow(x, y, 18, {Rgb(0xF4FAC0), Rgb(0xD8F0A0)}));
        // Six seeds, a sixth of a circle apart, lie on a ring 9 wide and 7 high, flattened like
        // the slice. The count and the Pi / 3 belong together: changing one alone leaves a gap or
        // doubles seeds.
        for (int seed = 0; seed < 6; ++seed)
            canvas.Oval(x - 1 + 9 * std::cos(seed * Pi / 3), y - 1 + 7 * std::sin(seed * Pi / 3), 2.6, 2.2)
                .Fill(Vine.main);
    }
}

void DrawBagel(Canvas& canvas)
{
    DrawBody(canvas, Baked, [&] { canvas.Move(-57, 24).Curve(-58, 70, 58, 70, 57, 24).Close(); }, 8);
    const auto lettuce = [&] {
        constexpr int Folds = 6;
        // The decimal point keeps the division from rounding down: 128 / 6 in ints is 21, and six
        // folds of that would stop at x = 62 instead of 64.
        constexpr double Fold = 128. / Folds;
        canvas.Move(-64, 18);
        for (int fold = 0; fold < Folds; ++fold) {
            // The sine lets the frill hang lower in the middle: low is about 39.6 for the first
            // and last fold and 49.5 for the two central ones. A fold ends 14 above its own low.
            // The handles at 3 and 18 are fixed, so they suit a fold about 21 wide and don't
            // follow a change of Folds.
            const double x = -64 + fold * Fold, low = 36 + 14 * std::sin((fold + .5) * Pi / Folds);
            canvas.Curve(x + 3, low, x + 18, low, x + Fold, low - 14);
        }
        canvas.Line(60, 4).Line(-60, 4).Close();
    };
    DrawBody(canvas, Foliage, lettuce, 5);
    // From here the layers are stacked upward, each hiding the top of the one below. At x = 0 the
    // salmon reaches down to about 33, the cream to 23 and the upper half to 11, so a strip of
    // each stays visible.
    DrawBody(canvas, Salmon, [&] { canvas.Move(-61, 2).Curve(-58, 43, 58, 43, 61, 2).Close(); }, 6);
    DrawBody(canvas, Cream, [&] { canvas.Move(-60, -10).Curve(-54, 34, 54, 34, 60, -10).Close(); }, 4);
    DrawBody(canvas, Baked, [&] { canvas.Oval(0, -22, 59, 33); }, 14);
    canvas.Oval(0, -27, 18, 9).Fill(Baked.dark);
    // The pale oval is smaller and lower than the dark one. It leaves 6 units of dark above but 1
    // below, which makes the hole look deep.
    canvas.Oval(0, -24.5, 14, 5.5).Fill(Cream.light);
    for (const auto& [x, y, turn] : {std::tuple(-40., -22., .5),
                                     {-30., -36., -.5},
                                     {-26., -12., 1.2},
                                     {-10., -44., .2},
                                     {-8., -4., -.4},
                                     {14., -42., 1.},
                                     {12., -6., .4},
                                     {34., -34., .3},
                                     {30., -14., -.8},
                                     {44., -20., .9}})
        canvas.Oval(x, y, 4.8, 3, turn).Fill(Rgb(0xFFF6D8));
}

void DrawCheese(Canvas& canvas)
{
    DrawBody(canvas, Cheese, [&] { canvas.Lines({{-64, -4}, {16, -46}, {58, -28}, {62, 28}, {-60, 48}}).Close(); }, 8);
    canvas.Lines({{-62, -4}, {16, -45}, {57, -28}}).Close().Fill(Rgb(0xFFF6B4));
    canvas.Move(-62, -4).Line(57, -28).Stroke(White.Fade(.7), 3);
    // The lighter floor is shifted right and down, leaving a dark crescent at the upper left. In a
    // round hole the shift is about .256 of the radius and the floor .74, together .996, so the
    // floor just stays inside.
    const auto hole = [&](double x, double y, double width, double height) {
        canvas.Oval(x, y, width, height, -.2).Fill(Mix(Cheese.main, Cheese.dark, .65));
        canvas.Oval(x + width * .16, y + height * .2, width * .74, height * .74, -.2)
            .Fill(Mix(Cheese.main, Cheese.dark, .25));
    };
    // The last two holes are flat because they lie on the pale top face, which is seen at a slant.
    // The others are round and sit on the front.
    for (const auto& [x, y, width, height] : {std::tuple(-34., 22., 12., 12.),
                                              {4., 14., 15., 15.},
                                              {34., -2., 8., 8.},
                                              {-8., 35., 6., 6.},
                                              {36., 22., 9., 9.},
                                              {8., -30., 11., 5.},
                                              {-24., -16., 8., 4.}})
        hole(x, y, width, height);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{54, -31}, {64, -27}, {67, 27}, {58, 30}}).Close(); }, 4); // its wax
}

void DrawHarvestPan(Canvas& canvas)
{
    // The handles start at x = 50, inside the pan's half width of 57, so the pan painted next
    // hides their ends.
    BothSides(canvas, [&] { DrawCord(canvas, Gilt, [&] { canvas.Move(50, -16).Curve(70, -18, 70, 20, 50, 18); }, 8); });
    // Two equal ovals ten units apart make the depth: the lower one shows as the wall, the upper
    // one as the rim.
    DrawBody(canvas, Iron, [&] { canvas.Oval(0, 10, 57, 47); }, 8);
    DrawBody(canvas, Iron, [&] { canvas.Oval(0, 0, 57, 47); }, 6);
    canvas.Oval(0, 1, 50, 41).Fill(Glow(-10, -10, 64, {Grain.light, Grain.main, Grain.dark}));
    // The second wedge is turned by 2.8, nearly half a circle, so that both rinds face the edge of
    // the pan.
    for (const auto& [x, y, turn] : {std::tuple(-15., -21., -.35), {17., 25., 2.8}}) {
        const Inside lemon(canvas, x, y, 1.15, turn);
        DrawBody(canvas, Foliage, [&] { canvas.Move(-16, 3).Curve(-15, -20, 15, -20, 16, 3).Close(); }, 4);
        canvas.Move(-12, 1).Curve(-10, -14, 10, -14, 12, 1).Close().Fill(Rgb(0xF8FFC0));
        for (const double tip : {-7., 0., 7.})
            canvas.Move(0, 0).Line(tip, -9).Stroke(Foliage.main, 2.2);
    }
    // The two turns differ by exactly Pi and the positions lie almost opposite each other, so the
    // second prawn is the first one swung round the middle of the pan.
    for (const auto& [x, y, turn] : {std::tuple(-21., 12., -.2), {22., -10., Pi - .2}}) { // prawns
        const Inside prawn(canvas, x, y, 1, turn);
        DrawLeaf(canvas, 15, 8, 17, 2.7, Lacquer, .9);
        DrawCord(canvas, Prawn, [&] { canvas.Move(-14, 10).Curve(-20, -18, 18, -20, 15, 7); }, 15);
        for (const auto& [from, to] : {std::pair(-9., -4.), {5., 2.}})
            canvas.Move(from, -15).Line(to, -5).Stroke(Cream.light, 3.5);
        canvas.Oval(-15, 5, 2.6, 3).Fill(Ink);
    }
    for (const auto& [x, y] : {std::pair(8., -32.), {-42., -8.}, {43., 12.}, {-6., 33.}})
        DrawBall(canvas, RedFruit, x, y, 6);
}

void DrawFondue(Canvas& canvas)
{
    for (const auto& [x, toX, tone] : {std::tuple(-14., -38., Azure), {16., 34., Foliage}}) {
        DrawCord(canvas, Steel, [&] { canvas.Move(x, -22).Line(toX, -50); }, 4);
        // The grip starts three quarters of the way along the fork. For the first one that is -14
        // - 24 * .75 = -32 across and -22 - 28 * .75 = -43 down, so the .75 and the -43 must
        // change together.
        DrawCord(canvas, tone, [&] { canvas.Move(x + (toX - x) * .75, -43).Line(toX, -54); }, 8);
    }
    BothSides(canvas, [&] { DrawCord(canvas, Iron, [&] { canvas.Move(26, 20).Curve(38, 34, 36, 48, 42, 59); }, 7); });
    canvas.Move(0, 26).Curve(15, 40, 13, 52, 0, 52).Curve(-13, 52, -15, 40, 0, 26);
    canvas.StrokeAndFill(Rgb(0xC65A12), 4, Down(28, 52, {Rgb(0xFF9A1F), Rgb(0xFFF3A0)}));
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-16, 51, 32, 11}, 4); }, 4);
    DrawCord(canvas, Timber, [&] { canvas.Move(44, -8).Line(63, -16); }, 11);
    DrawBody(
        canvas, Lacquer,
        [&] {
            canvas.Move(-52, -18)
                .Line(52, -18)
                .Curve(56, 10, 40, 30, 24, 30)
                .Line(-24, 30)
                .Curve(-40, 30, -56, 10, -52, -18);
        },
        14);
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, -18, 54, 14); }, 4);
    const auto cheese = [&] {
        // The far edge is one arc, and the near edge runs back from right to left with three
        // drips. The middle one hangs to about y = 15 and the others to about 3, over the front of
        // the pot, which is already painted.
        canvas.Move(-46, -18)
            .Curve(-44, -31, 44, -31, 46, -18)
            .Curve(46, -12, 42, -9, 38, -8)
            .Curve(38, 6, 26, 6, 25, -6);
        canvas.Line(6, -5)
            .Curve(5, 22, -10, 22, -10, -5)
            .Line(-22, -6)
            .Curve(-23, 8, -35, 6, -35, -8)
            .Curve(-42, -10, -46, -13, -46, -18);
    };
    DrawBody(canvas, Cheese, cheese, 5);
    // The bread uses the same x values, -14 and 16, as the lower ends of the forks. It comes after
    // the cheese so that it covers both those ends and the surface.
    for (const auto& [x, y] : {std::pair(-14., -24.), {16., -24.}}) { // bread on the forks
        DrawBody(canvas, Crust, [&] { canvas.Rect({x - 10, y - 9, 20, 16}, 4); }, 4);
        canvas.Rect({x - 7, y - 7, 14, 7}, 3).Fill(Crumb.light);
    }
}

void DrawBanjo(Canvas& canvas)
{
    // The banjo is drawn upright and leaned as a whole, so the numbers below can treat x = 0 as
    // its middle line.
    const Inside here(canvas, -2, 2, 1, .74);
    for (const double x : {-12., 12.})
        for (const double y : {-74., -62.})
            DrawBall(canvas, Gilt, x, y, 5);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-8, -54}, {-11, -80}, {0, -85}, {11, -80}, {8, -54}}).Close(); }, 5);
    // The neck runs down to y = 6, while the rim painted later begins at -9. That overlap hides
    // the joint.
    DrawBody(canvas, Timber, [&] { canvas.Lines({{-7, 6}, {-6, -54}, {6, -54}, {7, 6}}).Close(); }, 6);
    for (const double y : {-46., -36., -26., -16.})
        canvas.Move(-5, y).Line(5, y).Stroke(Gilt.light, 3);
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, 34, 43, 43); }, 8);
    constexpr int Clamps = 12;
    for (int clamp = 0; clamp < Clamps; ++clamp) {
        // Sine across and minus cosine down start the ring at the top and go clockwise: clamp 0 is
        // at (0, -5) and clamp 3 at (39, 34). Their band, 35.5 to 42.5 from the centre, fits
        // between the skin at 33 and the rim at 43.
        const double turn = clamp * 2 * Pi / Clamps;
        canvas.Oval(39 * std::sin(turn), 34 - 39 * std::cos(turn), 3.5, 3.5).Fill(Gilt.light);
    }
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, 34, 33, 33); }, 8);
    for (const double x : {-4., 0., 4.})
        canvas.Move(x, -54).Line(x, 52).Stroke(Cocoa.main.Fade(.8), 2);
    // The bridge comes last because it has to cover the lower ends of the strings at y = 52.
    DrawBody(canvas, Timber, [&] { canvas.Rect({-13, 47, 26, 8}, 3); }, 3);
}

void DrawFireworks(Canvas& canvas)
{
    constexpr Tone Night{Rgb(0x5A5CD8), Rgb(0x2E2E96), Rgb(0x17174E)};
    const auto sky = [&] { canvas.Rect({-62, -60, 124, 120}, 42); };
    DrawBody(canvas, Night, sky, 6);
    // The clip lasts to the end of the function, so bursts, trails and roofs may run past the
    // rounded panel without spilling over its edge.
    const Inside clipped(canvas, sky);
    canvas.Cover(Down(-60, 50, {Night.dark, Night.main, Night.light}));
    const auto burst = [&](double x, double y, double radius, int rays, Colour colour) {
        canvas.Move(x, y).Curve(x + 2, y + radius, x - 4, 40, x - 6, 60).Stroke(colour.Fade(.45), 3);
        canvas.Oval(x, y, radius * 1.15, radius * 1.15)
            .Fill(Glow(x, y, radius * 1.15, {colour.Fade(.55), colour.Fade(0)}));
        for (int ray = 0; ray < rays; ++ray) { // its sparks begin to fall
            // Angles count from the top. For radius 20 around (32, 10), ray 2 of 8 has across 20
            // and up 0, so its spark lands at (52, 13.2); the extra 3.2 is the droop of .16. Rays
            // start at .3 of the radius, just outside the star at .26.
            const double across = std::sin(ray * 2 * Pi / rays) * radius, up = std::cos(ray * 2 * Pi / rays) * radius;
            canvas.Move(x + across * .3, y - up * .3)
                .Curve(x + across * .6, y - up * .7, x + across * .9, y - up * .95, x + across, y - up + radius * .16);
            canvas.Stroke(colour, radius * .14);
            canvas.Oval(x + across, y - up + radius * .16, radius * .12, radius * .12).Fill(Mix(colour, White, .65));
        }
        canvas.Star(x, y, radius * .26, 6, .5).Fill(White);
    };
    burst(32, 10, 20, 8, Rgb(0x5FE0FF));
    burst(-36, 14, 17, 8, Rgb(0xFF79B8));
    burst(-1, -19, 36, 12, Rgb(0xFFC42E));
    // The roofs follow the bursts so that the trails, which run down to y = 60, vanish behind
    // them.
    canvas.Lines(
        {{-66, 64}, {-66, 44}, {-48, 44}, {-32, 30}, {-16, 44}, {6, 44}, {24, 28}, {42, 44}, {66, 44}, {66, 64}});
    canvas.Close().Fill(Night.dark); // the roofs below
    for (const double x : {-37., -27., 18., 30.})
        canvas.Rect({x - 3.5, 43, 7, 9}, 1.5).Fill(Gilt.main);
}

void DrawFestivalTent(Canvas& canvas)
{
    DrawCord(canvas, Timber, [&] { canvas.Move(0, -40).Line(0, -62); }, 4);
    DrawBody(canvas, Grape, [&] { canvas.Lines({{2, -65}, {24, -57}, {2, -49}}).Close(); }, 4);
    // Stripes are laid out as fractions of the cloth's half width at its top and bottom. On the
    // roof the one at .43 runs from 2.6 to 4.2 at the peak and from 20.5 to 34.6 at the eaves.
    // Their sides are straight while the roof's are curved, hence the clip.
    const auto stripes = [&](const Outline& cloth, double top, double spreadTop, double bottom, double spreadBottom) {
        DrawBody(canvas, Cream, cloth, 10);
        const Inside clipped(canvas, cloth);
        for (const double at : {-.86, -.43, 0., .43, .86}) {
            canvas.Lines({{(at - .1) * spreadTop, top},
                          {(at + .1) * spreadTop, top},
                          {(at + .11) * spreadBottom, bottom},
                          {(at - .11) * spreadBottom, bottom}});
            canvas.Close().Fill(Down(top, bottom, {Lacquer.light, Lacquer.main}));
        }
    };
    stripes([&] { canvas.Lines({{-50, 2}, {50, 2}, {58, 60}, {-58, 60}}).Close(); }, 0, 50, 60, 58);
    canvas.Move(0, 6).Curve(6, 30, 14, 48, 24, 60).Line(-24, 60).Curve(-14, 48, -6, 30, 0, 6).Fill(Grape.dark);
    BothSides(canvas, [&] {
        DrawBody(
            canvas, Gilt,
            [&] {
                canvas.Move(0, 8)
                    .Curve(12, 24, 26, 30, 32, 40)
                    .Curve(26, 46, 22, 50, 20, 60)
                    .Curve(14, 44, 4, 28, 0, 8);
            },
            4);
    });
    // The roof is painted after the walls and curtains to cover their upper ends, and the scallops
    // then cover its lower edge.
    stripes([&] { canvas.Move(0, -48).Curve(12, -24, 36, -10, 64, 2).Line(-64, 2).Curve(-36, -10, -12, -24, 0, -48); },
            -48, 8, 2, 64);
    for (int scallop = -3; scallop <= 3; ++scallop)
        DrawBody(
            canvas, scallop % 2 ? Grape : Gilt,
            [&] {
                canvas.Move(scallop * 18. - 9, 0)
                    .Line(scallop * 18. + 9, 0)
                    .Curve(scallop * 18. + 9, 18, scallop * 18. - 9, 18, scallop * 18. - 9, 0);
            },
            4);
    DrawBall(canvas, Gilt, 0, -46, 6);
}

constexpr OwnEmoji Items[] = {
    {"🍃", DrawVineLeaf},   {"🫒", DrawOlives}, {"🥒", DrawGherkin}, {"🥯", DrawBagel},     {"🧀", DrawCheese},
    {"🥘", DrawHarvestPan}, {"🫕", DrawFondue}, {"🪕", DrawBanjo},   {"🎆", DrawFireworks}, {"🎪", DrawFestivalTent},
};

} // namespace

std::span<const OwnEmoji> FarmGrapeItems()
{
    // The table has static storage, so the span stays valid for as long as the program runs.
    return Items;
}

} // namespace fernhill::art
