/*
 * Draws leaves, trees and animals of the forest and publishes them as a table that pairs an emoji
 * with its drawing function. The pictures are stacked from back to front, so limbs, stems and ears
 * come before the bodies and heads that hide their roots. Inside objects shift, turn or clip the
 * canvas for the rest of their scope, and several blocks exist only to end that effect in time.
 * DrawToadstool is the shared piece: it draws around its own foot, and both DrawOldFir and
 * DrawMushrooms place it at the size they need.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <cmath>
#include <vector>

namespace fernhill::art {
namespace {

// Several tones serve more than one picture: Russet colours the dry leaf's companion, the log and
// the fir's trunk, while Soot appears on the ladybird, hedgehog, fox and deer. A change of shade
// therefore needs a look at all of them.
constexpr Tone Amber{Rgb(0xFFD27A), Rgb(0xE8923A), Rgb(0x8E4418)}, Russet{Rgb(0xEBA866), Rgb(0xB9682C), Rgb(0x662F16)},
    Scarlet{Rgb(0xFF7A38), Rgb(0xEE2A1E), Rgb(0x8F1420)}, Bronze{Rgb(0xC9753F), Rgb(0x84391F), Rgb(0x4A1B14)},
    Needles{Rgb(0x7CCB78), Rgb(0x2E8F56), Rgb(0x135240)}, Husk{Rgb(0xD6EC7C), Rgb(0x93BF3E), Rgb(0x4C7626)},
    Soot{Rgb(0x7A6A86), Rgb(0x453A54), Rgb(0x241C30)}, Spines{Rgb(0xB98660), Rgb(0x7C4E36), Rgb(0x43271F)},
    RabbitFur{White, Rgb(0xE6E2F6), Rgb(0x7C74A6)}, FoxFur{Rgb(0xFFB060), Rgb(0xF2762B), Rgb(0x9A3618)},
    Hide{Rgb(0xF0B982), Rgb(0xC67F48), Rgb(0x74401F)}, Antler{Rgb(0xFFF0BE), Rgb(0xEFC070), Rgb(0x94602A)};

void DrawDryLeaf(Canvas& canvas)
{
    DrawLeaf(canvas, 4, 51, 82, .85, Russet, .58);
    // From here on the origin is the foot of the big leaf, which grows upwards into negative y.
    // The small leaf above was placed before this and is not turned with it.
    const Inside here(canvas, 4, 52, 1, -.38);
    DrawCord(canvas, Russet, [&] { canvas.Move(0, -14).Curve(0, 0, 3, 6, 10, 11); }, 6);
    const auto leaf = [&] { // a beech's, with a wavy edge
        canvas.Move(0, -4)
            .Curve(18, -6, 30, -16, 32, -32)
            .Curve(42, -40, 42, -52, 36, -58)
            .Curve(38, -72, 30, -82, 22, -84);
        canvas.Curve(18, -96, 8, -104, -4, -114).Curve(-10, -102, -20, -96, -22, -84);
        canvas.Curve(-32, -80, -38, -70, -35, -58).Curve(-42, -50, -40, -38, -32, -32).Curve(-30, -16, -18, -6, 0, -4);
    };
    DrawBody(canvas, Amber, leaf, 12);
    // The midrib and the side veins gather in one path and are stroked once at the end, so the
    // half-transparent colour does not build up where they cross.
    canvas.Move(0, -6).Curve(2, -40, 2, -70, -2, -98);
    // Each pair of veins rises by .6 of its reach: at y = -22 with reach 22 the tips are at x =
    // -22 and 22, y = -35.2.
    for (const auto& [y, reach] : {std::pair(-22., 22.), {-44., 26.}, {-66., 21.}})
        canvas.Move(-reach, y - reach * .6).Line(1, y).Line(reach, y - reach * .6);
    canvas.Stroke(Amber.dark.Fade(.7), 3.4);
}

void DrawMapleLeaf(Canvas& canvas)
{
    constexpr Colour Vein = Rgb(0xFFD25E);
    // The right half of the outline, from the top tip down to the notch beside the stem. The left
    // half is mirrored from it, so only these points need editing.
    constexpr Point Half[] = {{0, -75},  {9, -51},  {21, -55}, {13, -12}, {40, -40}, {44, -28},
                              {71, -30}, {61, -10}, {71, -1},  {33, 21},  {38, 35},  {9, 29}};
    const Inside here(canvas, 0, 0, 1, .1);
    DrawCord(canvas, Scarlet, [&] { canvas.Move(0, 22).Curve(0, 40, 2, 54, 9, 66); }, 7);
    std::vector<Point> edge(std::begin(Half), std::end(Half));
    // Walking backwards keeps the outline going round in one direction, from (-9, 29) up to (-9,
    // -51). Point 0 lies on the axis and is left out, as its mirror image would repeat it; the 12
    // points become 23.
    for (size_t point = std::size(Half) - 1; point > 0; --point)
        edge.push_back({-Half[point].x, Half[point].y});
    const auto leaf = [&] { SoftPath(canvas, edge, 3); };
    DrawBody(canvas, Scarlet, leaf, 6);
    {
        // The glow has to stay within the leaf, while the veins below are drawn after the clip has
        // ended.
        const Inside clipped(canvas, leaf);
        canvas.Cover(Glow(0, 18, 56, {Rgb(0xFFB42E), Rgb(0xFF8A2A).Fade(0)}));
    }
    canvas.Move(0, 26).Line(0, -50).Stroke(Vein, 4.4);
    // The sign flips x, so one set of numbers serves both sides. The stroke after the loop draws
    // them all, a little thinner than the midrib.
    for (const double side : {-1., 1.})
        canvas.Move(side * 50, -24).Line(0, 20).Line(side * 30, 23).Move(0, -14).Line(side * 13, -34);
    canvas.Stroke(Vein, 3.4);
}

void DrawLog(Canvas& canvas)
{
    const Inside here(canvas, 0, 0, 1, -.2);
    const auto trunk = [&] {
        canvas.Move(-34, -40).Line(44, -38).Curve(70, -34, 70, 38, 44, 40).Line(-34, 40).Close();
    };
    DrawBody(canvas, Russet, trunk, 16);
    for (const auto& [x, y, length] : {std::tuple(-6., -24., 24.),
                                       {30., -26., 22.},
                                       {-2., -8., 14.},
                                       {-6., 25., 40.},
                                       {46., 22., 10.},
                                       {46., -6., 12.}})
        canvas.Move(x, y).Line(x + length, y).Stroke(Russet.dark.Fade(.65), 4);
    DrawBody(canvas, Russet, [&] { canvas.Oval(25, 4, 17, 19); }, 6); // the foot of a branch
    // Paints a sawn face with two rings at .7 and .36 of its size. The ring's stroke depends on
    // the height: the branch, 13 high, gets 2.4 and the trunk, 40 high, gets 4.
    const auto drawCut = [&](double x, double y, double width, double height) {
        DrawBody(canvas, Crumb, [&] { canvas.Oval(x, y, width, height); }, 5);
        for (const double ring : {.7, .36})
            canvas.Oval(x, y, width * ring, height * ring).Stroke(Timber.main, height > 20 ? 4 : 2.4);
    };
    drawCut(22, 4, 11, 13);
    // As high as the trunk itself, 40 each way, so it covers the trunk's straight left end.
    drawCut(-35, 0, 28, 40);
}

// Stands on 0, 0.
void DrawToadstool(Canvas& canvas)
{
    // The stem runs up to y = -52, behind the cap, whose top is at -110. Callers need that height
    // to choose a scale.
    const auto stem = [&] {
        canvas.Move(-14, -52)
            .Curve(-14, -30, -26, -16, -22, -6)
            .Curve(-18, 4, 18, 4, 22, -6)
            .Curve(26, -16, 14, -30, 14, -52);
    };
    DrawBody(canvas, Cream, stem, 9);
    const auto cap = [&] {
        canvas.Move(-52, -50).Curve(-54, -82, -26, -110, 0, -110).Curve(26, -110, 54, -82, 52, -50);
        canvas.Curve(40, -36, -40, -36, -52, -50);
    };
    // The underside of the cap reaches down to y = -36, while the cap painted over it ends at
    // about -39.5 in the middle, which leaves a thin pale edge in sight.
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, -48, 42, 12); }, 4);
    DrawBody(canvas, Lacquer, cap, 16);
    // Spots may overrun the edge, as the one at 30, -92 does; the clip trims them so that they
    // seem to wrap around the cap.
    const Inside clipped(canvas, cap);
    for (const auto& [x, y, size] :
         {std::tuple(-4., -82., 13.), {-34., -64., 9.5}, {25., -62., 11.}, {30., -92., 8.}, {-6., -52., 7.}})
        canvas.Oval(x, y, size, size * .88).Fill(Cream.light);
}

void DrawOldFir(Canvas& canvas)
{
    DrawBody(canvas, Russet, [&] { canvas.Lines({{-11, 30}, {11, 30}, {15, 62}, {-15, 62}}).Close(); }, 5);
    // One layer of branches, from its tip at top to a scalloped hem, half units wide on either
    // side. The outline goes down the right side, along the hem to the left and back up.
    const auto drawTier = [&](double top, double hem, double half) {
        const auto tier = [&] {
            canvas.Move(0, top).Curve(half * .3, top + 16, half * .6, hem - 16, half, hem - 4);
            constexpr int Scallops = 4;
            for (int scallop = 1; scallop <= Scallops; ++scallop) {
                // Scallops are counted from the right. With half = 57 each is 28.5 wide, so the
                // first runs from 57 to 28.5 and the last ends at -57.
                const double from = half - (scallop - 1) * half * 2 / Scallops, to = from - half * 2 / Scallops;
                // The outer two scallops hang less low, 8 below the hem instead of 13, and the
                // last ends at hem - 4, level with where the right side came down.
                const double low = hem + (scallop == 1 || scallop == Scallops ? 8 : 13);
                canvas.Curve(from - 3, low, to + 3, low, to, scallop == Scallops ? hem - 4 : hem + 1);
            }
            canvas.Curve(-half * .6, hem - 16, -half * .3, top + 16, 0, top);
        };
        DrawBody(canvas, Needles, tier, 12);
    };
    // Lowest tier first, so that each higher one lies over the tip of the one beneath: the hem at
    // 12 covers the tip at -14.
    drawTier(-14, 40, 57);
    drawTier(-40, 12, 46);
    drawTier(-64, -16, 33);
    for (const auto& [x, y] : {std::pair(-34., 30.), {-12., 34.}, {14., 32.}, {-20., 3.}, {6., 6.}, {-8., -24.}})
        canvas.Lines({{x - 6, y - 4}, {x, y + 3}, {x + 6, y - 4}}).Stroke(Needles.light, 4);
    for (const auto& [x, size] : {std::pair(34., .3), {50., .2}}) {
        // Made anew on each pass, so the second toadstool is placed from the picture's origin and
        // not from the first. At sizes .3 and .2 they stand about 33 and 22 high.
        const Inside here(canvas, x, 61, size);
        DrawToadstool(canvas);
    }
}

void DrawChestnut(Canvas& canvas)
{
    const auto husk = [&] { canvas.Star(14, -6, 56, 15, .78); };
    DrawBody(canvas, Husk, husk, 12);
    DrawBody(canvas, Crumb, [&] { canvas.Oval(8, 2, 38, 36); }, 5);
    // The nut has its own slightly turned frame, which also holds for the clip and the shine
    // below.
    const Inside here(canvas, -12, 18, 1, -.12);
    const auto nut = [&] {
        canvas.Move(0, -46).Curve(10, -34, 46, -32, 46, 0).Curve(46, 26, 24, 36, 0, 36);
        canvas.Curve(-24, 36, -46, 26, -46, 0).Curve(-46, -32, -10, -34, 0, -46);
    };
    DrawBody(canvas, Bronze, nut, 16);
    {
        const Inside clipped(canvas, nut);
        canvas.Oval(0, 38, 34, 15).Fill(Crumb.dark);
        canvas.Oval(0, 40, 32, 14).Fill(Crumb.main);
    }
    DrawShine(canvas, -22, -14, 26, -.7);
}

void DrawMushrooms(Canvas& canvas)
{
    {
        // The small toadstool goes first because the big one overlaps it. Each has its own block,
        // so the leaves afterwards are placed in the picture's plain coordinates.
        const Inside small(canvas, 42, 56, .5, .14);
        DrawToadstool(canvas);
    }
    {
        const Inside big(canvas, -10, 56, 1.04, -.04);
        DrawToadstool(canvas);
    }
    for (const auto& [x, turn] : {std::pair(-40., -.7), {-30., .1}, {16., -.4}, {26., .5}})
        DrawLeaf(canvas, x, 61, 22, turn);
}

void DrawLadybird(Canvas& canvas)
{
    for (const double x : {-18., 8., 34.})
        DrawCord(canvas, Soot, [&] { canvas.Move(x, 30).Line(x - 4, 50).Line(x - 12, 52); }, 8);
    for (const double x : {-56., -26.}) {
        // The feelers start at half their tips' distance from x = -41, so tips at -56 and -26 grow
        // from -48.5 and -33.5. Those roots, at y = -16, are later hidden by the head.
        DrawCord(
            canvas, Soot, [&] { canvas.Move(-41 + (x + 41) * .5, -16).Curve(x * .5 - 20, -34, x, -36, x, -46); }, 5);
        DrawBall(canvas, Soot, x, -49, 6.5);
    }
    DrawBody(canvas, Soot, [&] { canvas.Oval(-37, 6, 27, 29); }, 10);
    const auto wings = [&] {
        canvas.Move(-26, 34)
            .Curve(-34, -20, -10, -46, 18, -46)
            .Curve(50, -46, 66, -16, 64, 14)
            .Curve(62, 40, 4, 46, -26, 34);
    };
    DrawBody(canvas, Lacquer, wings, 16);
    {
        // The line between the wings and the outermost spots run past the edge and are trimmed
        // here. The face comes after the block, unclipped and on top of the wings.
        const Inside clipped(canvas, wings);
        canvas.Move(-14, -36).Curve(12, -22, 36, -4, 64, 26).Stroke(Soot.dark, 4.5);
        for (const auto& [x, y, size] : {std::tuple(-8., 2., 10.),
                                         {18., 22., 10.},
                                         {26., -30., 10.},
                                         {48., -12., 8.},
                                         {-12., 32., 6.},
                                         {46., 34., 6.}})
            canvas.Oval(x, y, size, size).Fill(Soot.dark);
    }
    DrawShine(canvas, 6, -34, 18, -.3);
    for (const double x : {-49., -29.}) {
        canvas.Oval(x, 1, 9.5, 11).Fill(White);
        // The pupil sits 1 to the left of the white's centre, so that the ladybird looks the way
        // it walks.
        DrawEye(canvas, x - 1, 2, 6.5);
    }
    DrawMouth(canvas, -40, 19, 14, Cream.light);
}

void DrawHedgehog(Canvas& canvas)
{
    for (const double x : {-26., 26.})
        DrawBody(canvas, Crumb, [&] { canvas.Oval(x, 51, 13, 8); }, 4);
    const auto spines = [&] {
        constexpr int Tips = 13;
        canvas.Move(-26, 46);
        // The loop includes both ends, so 13 steps make 14 spikes, swept from upper left over the
        // top to lower right. Tips lie 56 from the centre at 12, 14 and the dips 44 from it, about
        // half a step later. The first tip comes out near -34.5, -17.2.
        for (int tip = 0; tip <= Tips; ++tip) {
            const double turn = -2.55 + tip * .245, next = turn + .13;
            canvas.Line(12 + 56 * std::cos(turn), 14 + 56 * std::sin(turn));
            canvas.Line(12 + 44 * std::cos(next), 14 + 44 * std::sin(next));
        }
        canvas.Line(46, 48).Close();
    };
    DrawBody(canvas, Spines, spines, 14);
    for (const auto& [x, y] : {std::pair(-6., -22.),
                               {12., -26.},
                               {30., -18.},
                               {6., -6.},
                               {24., -4.},
                               {42., 2.},
                               {14., 14.},
                               {32., 18.},
                               {50., 22.},
                               {20., 33.},
                               {38., 36.}})
        canvas.Lines({{x - 5, y + 6}, {x, y - 6}, {x + 5, y + 6}}).Stroke(Spines.light, 3.4);
    // Painted over the spines, so the face's own curve makes the border between the two.
    const auto face = [&] {
        canvas.Move(-12, -14).Curve(-30, -20, -42, -4, -52, 14).Curve(-62, 18, -66, 26, -58, 32);
        canvas.Curve(-40, 48, -20, 52, 6, 50).Curve(14, 30, 6, -6, -12, -14);
    };
    DrawBody(canvas, Crumb, face, 9);
    DrawBody(canvas, Crumb, [&] { canvas.Oval(-2, -8, 10, 11); }, 4);
    canvas.Oval(-2, -7, 5, 6).Fill(Icing.main);
    DrawBall(canvas, Soot, -60, 21, 6.5);
    DrawEye(canvas, -29, 10, 6.5);
    canvas.Oval(-20, 25, 7, 5).Fill(Icing.main.Fade(.7));
    canvas.Move(-50, 32).Curve(-46, 37, -40, 37, -36, 33).Stroke(Crumb.dark, 3);
    DrawBody(canvas, RedFruit, [&] { canvas.Oval(19, -44, 13, 14).Oval(31, -44, 13, 14); }, 6); // an apple
    DrawLeaf(canvas, 26, -53, 17, .9);
    DrawShine(canvas, 15, -49, 9);
}

void DrawRabbit(Canvas& canvas)
{
    // The second value does not curve the ear but shifts its foot: 10 puts it at x = 0 and -9 at x
    // = -19. The ear turns about a point at y = -22, which the head, drawn later, covers.
    const auto ear = [&](double turn, double bend) {
        const Inside here(canvas, -10 + bend, -22, 1, turn);
        DrawBody(canvas, RabbitFur, [&] { canvas.Oval(0, -21, 10.5, 25); }, 6);
        canvas.Oval(0, -19, 5, 18).Fill(Icing.main);
    };
    DrawBall(canvas, RabbitFur, 48, 40, 13);
    DrawBody(
        canvas, RabbitFur,
        [&] { canvas.Move(-22, 56).Curve(-34, 10, 6, -2, 28, 14).Curve(54, 30, 50, 60, 28, 60).Line(-18, 60).Close(); },
        12);
    canvas.Move(14, 54).Curve(0, 40, 12, 24, 28, 28).Stroke(RabbitFur.dark.Fade(.6), 3);
    DrawBody(canvas, RabbitFur, [&] { canvas.Oval(20, 56, 17, 7); }, 4);
    ear(.32, 10);
    ear(-.18, -9);
    DrawBody(canvas, RabbitFur, [&] { canvas.Oval(-12, 2, 34, 29); }, 11);
    for (const double x : {-27., 2.}) {
        DrawEye(canvas, x, -2, 6);
        // The cheeks sit further left than the eyes, by 8.75 on the near left and 1.5 on the
        // right, which turns the face a little to the left.
        canvas.Oval(x * 1.25 - 2, 10, 6.5, 4.5).Fill(Icing.main.Fade(.7));
    }
    canvas.Oval(-13, 6, 5, 3.6).Fill(Icing.dark);
    canvas.Move(-21, 12).Curve(-19, 17, -14, 17, -13, 11).Curve(-12, 17, -7, 17, -5, 12).Stroke(RabbitFur.dark, 2.6);
}

void DrawFox(Canvas& canvas)
{
    const auto body = [&] { canvas.Move(-40, 58).Curve(-46, 20, -10, 6, 18, 8).Curve(50, 10, 66, 34, 56, 58).Close(); };
    DrawBody(canvas, FoxFur, body, 12);
    const auto tail = [&] {
        canvas.Move(58, 34)
            .Curve(68, 60, 30, 66, -6, 62)
            .Curve(-24, 60, -38, 56, -48, 46)
            .Curve(-30, 44, -20, 34, 4, 34);
        canvas.Curve(24, 34, 40, 44, 58, 34);
    };
    DrawBody(canvas, FoxFur, tail, 9);
    {
        // Only the jagged right side of this shape is meant to show, as the border of the pale
        // tip; its other sides lie beyond the tail and are clipped away.
        const Inside clipped(canvas, tail);
        canvas.Lines({{-60, 20}, {-14, 20}, {-22, 38}, {-8, 44}, {-20, 52}, {-10, 70}, {-60, 70}})
            .Close()
            .Fill(Cream.light);
    }
    // The head is laid out around its own middle, x = 0, which the mirrored parts depend on. This
    // shift lasts to the end of the function, so anything for body or tail belongs above it.
    const Inside head(canvas, -10, -12);
    BothSides(canvas, [&] {
        DrawBody(
            canvas, FoxFur,
            [&] { canvas.Move(10, -22).Curve(22, -44, 34, -52, 42, -50).Curve(48, -34, 46, -14, 38, 0).Close(); }, 6);
        canvas.Lines({{24, -22}, {38, -42}, {39, -14}}).Close().Fill(Soot.main);
    });
    const auto face = [&] {
        canvas.Move(0, -28).Curve(28, -30, 38, -12, 40, 0).Curve(46, 8, 50, 14, 52, 18).Curve(34, 34, 14, 40, 0, 40);
        canvas.Curve(-14, 40, -34, 34, -52, 18).Curve(-50, 14, -46, 8, -40, 0).Curve(-38, -12, -28, -30, 0, -28);
    };
    DrawBody(canvas, FoxFur, face, 10);
    {
        const Inside clipped(canvas, face);
        BothSides(canvas, [&] {
            // Half of the pale muzzle, with its straight inner side on x = 0, where it meets its
            // mirror image. It extends well past the face and leaves the outer edge to the clip.
            canvas.Move(0, 10)
                .Curve(8, 4, 16, 12, 24, 14)
                .Curve(36, 16, 44, 12, 56, 8)
                .Line(56, 50)
                .Line(0, 50)
                .Fill(Cream.light);
        });
    }
    for (const double x : {-19., 19.})
        DrawEye(canvas, x, 3, 6.5);
    DrawBody(canvas, Soot, [&] { canvas.Oval(0, 19, 7, 5); }, 3);
    DrawMouth(canvas, 0, 28, 12, FoxFur.dark);
}

void DrawDeer(Canvas& canvas)
{
    const auto body = [&] {
        canvas.Move(-36, 58)
            .Curve(-40, 20, -20, 6, 4, 14)
            .Curve(40, 8, 66, 22, 62, 46)
            .Curve(60, 58, 48, 60, 40, 60)
            .Close();
    };
    // The tail goes before the body, which covers its inner part.
    DrawBody(canvas, Cream, [&] { canvas.Oval(60, 24, 8, 11, .6); }, 4);
    DrawBody(canvas, Hide, body, 12);
    for (const auto& [x, y] : {std::pair(20., 22.), {34., 20.}, {48., 25.}, {28., 32.}, {43., 35.}})
        canvas.Oval(x, y, 4.4, 3.6).Fill(Cream.light);
    for (const double x : {-24., 28.})
        DrawBody(canvas, Hide, [&] { canvas.Rect({x - 22, 47, 46, 14}, 7); }, 4);
    const Inside head(canvas, -16, -2);
    BothSides(canvas, [&] {
        // One main beam and two tines in a single path. The tines start at 19, -35 and 33, -42,
        // close to the beam's curve, and would come loose if the beam alone were moved.
        const auto antler = [&] {
            canvas.Move(9, -22)
                .Curve(12, -40, 36, -32, 38, -58)
                .Move(19, -35)
                .Line(16, -56)
                .Move(33, -42)
                .Line(49, -48);
        };
        DrawCord(canvas, Antler, antler, 7.5);
        DrawLeaf(canvas, 20, -12, 34, 1.25, Hide, .62);
    });
    // Leaves further out sit higher and turn more: x = 29 gives a leaf at 23.2, 31.1 turned by
    // 2.175, and x = -10 one at -8, 33 turned by -.75.
    for (const double x : {-29., -10., 10., 29.}) // a wreath
        DrawLeaf(canvas, x * .8, 34 - std::abs(x) * .1, 20, x * .075);
    // The middle flower comes last so that it lies on top of its neighbours. It hangs at y = 38,
    // the outer two at 31.7, and the face drawn next overlaps the wreath from above.
    for (const double x : {-21., 21., 0.}) {
        const Inside here(canvas, x, 38 - std::abs(x) * .3);
        DrawPetals(canvas, 5, 13, 13, .9, x == 0 ? Icing : Cream);
        canvas.Oval(0, 0, 4.5, 4.5).Fill(Gilt.main);
    }
    const auto face = [&] {
        canvas.Move(0, -27).Curve(26, -27, 31, -6, 23, 8).Curve(18, 18, 18, 30, 0, 30);
        canvas.Curve(-18, 30, -18, 18, -23, 8).Curve(-31, -6, -26, -27, 0, -27);
    };
    DrawBody(canvas, Hide, face, 9);
    DrawBody(canvas, Crumb, [&] { canvas.Oval(0, 18, 15, 11); }, 3);
    canvas.Oval(0, 12, 7, 5).Fill(Soot.dark);
    DrawMouth(canvas, 0, 20, 11, Hide.dark);
    for (const double x : {-15., 15.}) {
        DrawEye(canvas, x, -3, 6.5);
        canvas.Oval(x * 1.25, 8, 4.5, 3.5).Fill(Icing.main.Fade(.7));
    }
}

constexpr OwnEmoji Items[] = {
    {"🍂", DrawDryLeaf},  {"🍁", DrawMapleLeaf}, {"🪵", DrawLog},      {"🌲", DrawOldFir},
    {"🌰", DrawChestnut}, {"🍄", DrawMushrooms}, {"🐞", DrawLadybird}, {"🦔", DrawHedgehog},
    {"🐇", DrawRabbit},   {"🦊", DrawFox},       {"🦌", DrawDeer},
};

} // namespace

// Gives a view of the constant table, without a copy. A new picture appears here as soon as it has
// an entry in Items.
std::span<const OwnEmoji> ForestItems()
{
    return Items;
}

} // namespace fernhill::art
