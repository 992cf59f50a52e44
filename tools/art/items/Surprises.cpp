// What has something inside, and the visitors of the board.

#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

// Three shades for each material, from pale to deep. They are shared by several pictures below, so
// a change to Amber shows on the ribbons, the honey, the lorry and more; tones needed by one
// picture stand inside its function.
constexpr Tone Card{Rgb(0xF7CF98), Rgb(0xDA9C5C), Rgb(0x8A5127)}, Tape{Rgb(0xFFF6DC), Rgb(0xF8DDA4), Rgb(0xBE8A4A)},
    Clay{Rgb(0xFFB67E), Rgb(0xE77A42), Rgb(0x8F3A1E)}, Rosy{Rgb(0xFFB3C8), Rgb(0xFB4F83), Rgb(0xA31B4E)},
    Amber{Rgb(0xFFE27A), Rgb(0xFFB01E), Rgb(0xB35F0A)}, Violet{Rgb(0xDDB8F7), Rgb(0xA06BDB), Rgb(0x583396)};

// Seen from a corner. `pattern` is printed on both sides; it is drawn for the right one.
void DrawCornerBox(Canvas& canvas, const Tone& paper, const Outline& pattern)
{
    // Lays a see-through layer of the paper's own deep shade over a polygon. As it is mixed from
    // `paper`, the same shading suits a box of any colour.
    const auto shade = [&](std::initializer_list<std::pair<double, double>> points) {
        canvas.Lines(points).Close().Fill(paper.dark.Fade(.42));
    };
    const auto bind =
        [&](std::initializer_list<std::pair<double, double>> points) { // the right ribbon lies in the shade
            // The points describe the right ribbon, and side -1 mirrors them to the left. The
            // Inside object undoes the scaling after each round; without it the mirroring would
            // carry over and both ribbons would end up on the left.
            for (const int side : {-1, 1}) {
                const Inside half(canvas);
                canvas.Scale(side, 1);
                canvas.Lines(points).Close().Fill(Mix(Amber.main, Amber.dark, side > 0 ? .3 : 0));
            }
        };
    // Both walls are one body with the corner at x = 0. Only the shading of the right half, added
    // next, makes them look like two.
    DrawBody(canvas, paper, [&] { canvas.Lines({{-53, -6}, {53, -6}, {49, 46}, {0, 63}, {-49, 46}}).Close(); }, 4);
    shade({{0, 0}, {53, -6}, {49, 46}, {0, 63}});
    // The pattern should only lay outlines and leave the painting to the fill that follows, which
    // gives both copies one colour. It comes after the shading, so the print stays equally bright
    // on both walls.
    BothSides(canvas, pattern);
    canvas.Fill(Amber.light);
    // The lower corners lie on the slanting edge of the box: from (0, 63) to (49, 46) it passes y
    // = 57.5 at x = 16 and 51.5 at x = 33. When the box changes its shape, these points must be
    // worked out again.
    bind({{35, 0}, {17, 0}, {16, 57.5}, {33, 51.5}});
    // The shadow has to follow the ribbons, since it falls on them too. It is a band 7 high that
    // bends at the corner like the lid's lower edge.
    shade({{-54, -4}, {0, 15}, {54, -4}, {54, 3}, {0, 22}, {-54, 3}}); // below the lid
    const auto lid = [&] { canvas.Lines({{-61, -22}, {0, -42}, {61, -22}, {60, -5}, {0, 15}, {-60, -5}}).Close(); };
    DrawBody(canvas, paper, lid, 4);
    shade({{0, -3}, {61, -22}, {60, -5}, {0, 15}});
    bind({{40, -15.5}, {20, -9}, {20, 8.5}, {40, 1.5}});
    // The top of the lid is painted over the lid's body, in a paler mix than the walls, so it
    // appears to catch the light.
    canvas.Lines({{-61, -22}, {0, -42}, {61, -22}, {0, -3}}).Close().Fill(Mix(paper.main, paper.light, .7));
    BothSides(canvas, [&] {
        // This strip starts at (40, -15.5) and (20, -9), the upper corners of the ribbon on the
        // lid's side, so the two join without a step. It runs to the far left edge, and its mirror
        // image completes the cross.
        canvas.Lines({{40, -15.5}, {20, -9}, {-40, -29}, {-20, -35.5}}).Close().Fill(Mix(Amber.main, Amber.light, .4));
    });
}

void DrawSatinBow(Canvas& canvas)
{
    // Loop, folds and gleam are all drawn inside the mirrored part, so each side gets its own set.
    // Both loops start at (0, -28), and the knot must come last to hide that point.
    BothSides(canvas, [&] {
        const auto loop = [&] { canvas.Move(0, -28).Curve(4, -56, 40, -78, 51, -56).Curve(60, -34, 28, -18, 0, -28); };
        DrawBody(canvas, Amber, loop, 8);
        canvas.Move(10, -33).Curve(18, -41, 26, -45, 37, -46).Stroke(Amber.dark.Fade(.7), 5); // folds
        canvas.Move(12, -28).Curve(22, -30, 28, -31, 36, -35).Stroke(Amber.dark.Fade(.5), 4);
        canvas.Move(18, -55).Curve(26, -62, 34, -64, 40, -60).Stroke(White.Fade(.75), 5);
    });
    DrawBody(canvas, Amber, [&] { canvas.Rect({-12, -43, 24, 27}, 9); }, 5);
}

void DrawPresent(Canvas& canvas)
{
    constexpr Tone Scarlet{Rgb(0xFF8E78), Rgb(0xF0303E), Rgb(0x9A142C)};
    // The bow is placed in the coordinates of the box and rests on its lid, so it has to be drawn
    // second. An empty pattern leaves the paper plain.
    DrawCornerBox(canvas, Scarlet, [] {});
    DrawSatinBow(canvas);
}

void DrawGrandPresent(Canvas& canvas)
{
    // With a radius of 8 the stars just fit beside the ribbon, which spans about 16 to 35 on the
    // wall: one reaches 15 and the other begins at 35.
    DrawCornerBox(canvas, Violet, [&] { canvas.Star(7, 36, 8).Star(43, 25, 8); });
    DrawSatinBow(canvas);
}

void DrawParcel(Canvas& canvas)
{
    DrawBody(canvas, Card, [&] { canvas.Rect({-56, -22, 112, 82}, 6); });
    DrawBody(canvas, Card, [&] { canvas.Lines({{-50, -56}, {50, -56}, {62, -20}, {-62, -20}}).Close(); }, 6);
    // The tape goes over the flap and down the front in a single piece, ending in a zigzag between
    // y = 3 and y = 8. Its gradient covers the same height, -55 to 8.
    canvas.Lines({{-13, -55}, {13, -55}, {15, -19}, {15, 8}, {8, 3}, {0, 8}, {-8, 3}, {-15, 8}, {-15, -19}}).Close();
    canvas.Fill(Down(-55, 8, {Tape.light, Tape.main}));
    canvas.Move(-60, -18).Line(60, -18).Stroke(Card.dark.Fade(.6), 3);
    canvas.Rect({8, 20, 40, 30}, 4).Fill(White);
    // Each pair holds the height of a line of writing and its right end; both lines start at x =
    // 15, and the second is shorter.
    for (const auto& [y, right] : {std::pair(29., 41.), {37., 33.}})
        canvas.Move(15, y).Line(right, y).Stroke(Card.dark, 4);
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(-31, 33, 13, 13); }, 4);
    canvas.Star(-31, 34, 8).Fill(White);
}

void DrawLetter(Canvas& canvas)
{
    DrawBody(canvas, Cream, [&] { canvas.Rect({-64, -42, 128, 88}, 10); });
    BothSides(canvas, [&] { canvas.Move(58, 40).Line(14, 2).Stroke(Cream.dark, 4); });
    // The flap curves down to y = 6.5 in the middle, which is where the seal sits. It is drawn
    // after the two folds and covers their inner ends at (14, 2).
    DrawBody(canvas, Cream, [&] { canvas.Move(-60, -40).Line(60, -40).Curve(14, 22, -14, 22, -60, -40).Close(); }, 5);
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, 6, 15, 15); }, 5);
    canvas.Star(0, 7, 8).Fill(White);
}

void DrawHoneyPot(Canvas& canvas)
{
    constexpr Tone Pot{Rgb(0xB4ECFF), Rgb(0x38A2E2), Rgb(0x1A508C)};
    // The dipper is drawn first so that pot and honey hide its lower end, and it seems to stand in
    // the pot.
    DrawCord(canvas, Timber, [&] { canvas.Move(14, -36).Line(34, -54); }, 10);
    DrawBall(canvas, Timber, 35, -54, 8);
    const auto pot = [&] {
        canvas.Move(-38, -30).Line(38, -30).Curve(70, -12, 72, 38, 40, 62).Line(-40, 62);
        canvas.Curve(-72, 38, -70, -12, -38, -30);
    };
    DrawBody(canvas, Pot, pot, 14);
    // The honey is one closed outline: a dome above the rim, then drips of different length along
    // the lower edge, the longest down to y = 32. It starts and ends at (-50, -30), beyond the
    // pot's rim at -38, so it appears to run over.
    const auto honey = [&] {
        canvas.Move(-50, -30)
            .Curve(-50, -54, 50, -54, 50, -30)
            .Curve(52, -16, 50, -8, 44, -6)
            .Curve(36, -4, 34, -14, 26, -14);
        canvas.Curve(16, -14, 18, 4, 8, 4).Curve(-2, 4, 0, -12, -8, -12).Curve(-18, -12, -12, 32, -26, 32);
        canvas.Curve(-40, 32, -34, -2, -42, -6).Curve(-50, -8, -52, -18, -50, -30);
    };
    DrawBody(canvas, Amber, honey, 8);
    canvas.Move(-36, -34).Curve(-22, -42, -2, -43, 12, -41).Stroke(White.Fade(.85), 6);
    canvas.Move(-28, 8).Line(-27, 20).Stroke(White.Fade(.8), 5);
    // The bee is drawn around its own middle and enlarged, so its body of 19 by 13 comes out about
    // 26 by 18. Nothing follows it, so the shift may last until the function ends.
    const Inside bee(canvas, 25, 33, 1.35, -.16);
    // The turn of a wing also sets its place: .75 puts it at x = 14.5 and -.1 at x = 2.6. Both
    // wings come before the body, which covers their roots.
    for (const double turn : {.75, -.1})
        DrawBody(canvas, China, [&] { canvas.Oval(4 + turn * 14, -15, 7, 12, turn); }, 3);
    DrawBody(canvas, Grain, [&] { canvas.Oval(0, 0, 19, 13); }, 4);
    // The stripes end at 9 above and below. At x = 11 the body is still about 10.6 high on either
    // side, so they stay inside it.
    for (const double x : {2., 11.})
        canvas.Move(x, -9).Line(x, 9).Stroke(Cocoa.dark, 5);
    canvas.Move(-12, -10).Curve(-13, -17, -17, -20, -21, -19).Stroke(Cocoa.dark, 3);
    DrawEye(canvas, -9, -3, 3.8);
    canvas.Oval(-5, 5, 3, 2).Fill(Rosy.main.Fade(.7));
}

// An old key with a heart for its bow, or a plain one; it hangs to the upper right.
void DrawKey(Canvas& canvas, const Tone& metal, bool isOrnate)
{
    // The key is drawn upright, with its bow at the top, and turned as a whole, so the numbers
    // below can be read as if it stood straight.
    const Inside turned(canvas, 0, 0, isOrnate ? .93 : .97, .75);
    if (!isOrnate) {
        // Each pair is the height and the length of a bit. The bits start at x = 0, in the middle
        // of the shaft, which is drawn over them and hides their left ends.
        for (const auto& [y, length] : {std::pair(30., 30.), {53., 36.}})
            DrawBody(canvas, metal, [&] { canvas.Rect({0, y, length, 16}, 5); }, 5);
        DrawBody(canvas, metal, [&] { canvas.Rect({-11, -20, 22, 97}, 9); }, 6);
        // The bow is a thick line along an oval of 26 by 23. At width 22 it reaches 11 to either
        // side, which leaves a hole about 15 by 12. The plain key is then finished, and the rest
        // is for the ornate one.
        return DrawCord(canvas, metal, [&] { canvas.Oval(0, -43, 26, 23); }, 22);
    }
    for (const auto& [y, length] : {std::pair(34., 33.), {56., 27.}})
        DrawBody(canvas, metal, [&] { canvas.Rect({0, y, length, 13}, 4); }, 4);
    DrawBody(canvas, metal, [&] { canvas.Rect({-7, -16, 14, 93}, 7); }, 6);
    const auto heart = [&] {
        canvas.Move(0, -16).Curve(-18, -30, -38, -42, -34, -62).Curve(-30, -80, -6, -80, 0, -60);
        canvas.Curve(6, -80, 30, -80, 34, -62).Curve(38, -42, 18, -30, 0, -16).Close();
    };
    DrawCord(canvas, metal, heart, 13);
    // The collars go on last. The upper one spans y = -17 to -6 and covers the joint at -16, where
    // the point of the heart meets the shaft.
    for (const auto& [y, half] : {std::pair(-12., 17.), {24., 14.}})
        DrawBody(canvas, metal, [&] { canvas.Rect({-half, y - 5, 2 * half, 11}, 5); }, 4);
}

void DrawPurse(Canvas& canvas)
{
    DrawBody(
        canvas, Rosy,
        [&] {
            canvas.Move(-40, -26)
                .Curve(-58, -8, -72, 26, -58, 48)
                .Curve(-48, 64, 48, 64, 58, 48)
                .Curve(72, 26, 58, -8, 40, -26)
                .Close();
        },
        14);
    // One factor spreads the pleats like a fan: at .35 a pleat goes from x = 9.1 to 12.6, at 1
    // from 26 to 36, so the outer ones lean more, as the sides of the purse do.
    for (const double side : {-1., -.35, .35, 1.})
        canvas.Move(side * 26, -20).Curve(side * 30, -6, side * 34, 2, side * 36, 12).Stroke(Rosy.dark.Fade(.5), 4);
    DrawCord(canvas, Gilt, [&] { canvas.Move(-46, -18).Curve(-44, -42, 44, -42, 46, -18); }, 10);
    // The frame rises to y = -36, and the balls, with radius 11 at -47, just rest on it. They are
    // 18 apart and overlap by 4, so the right one lies in front.
    for (const double x : {-9., 9.})
        DrawBall(canvas, Gilt, x, -47, 11);
    DrawBody(canvas, Cream, [&] { canvas.Move(0, 46).Curve(-34, 22, -14, 2, 0, 18).Curve(14, 2, 34, 22, 0, 46); }, 5);
}

void DrawWheel(Canvas& canvas, double x, double y)
{
    // The hub is a share of the radius, about 9.1 here, so changing this number resizes the whole
    // wheel for both the pickup and the lorry.
    constexpr double Radius = 19;
    DrawBody(canvas, Iron, [&] { canvas.Oval(x, y, Radius, Radius); }, 5);
    DrawBody(canvas, Cream, [&] { canvas.Oval(x, y, Radius * .48, Radius * .48); }, 3);
}

void DrawPickup(Canvas& canvas)
{
    // The planks run on behind the cab, which is drawn next and hides their right ends at x = 4
    // and x = 10. They are 14 high but 13 apart, so they touch.
    for (const auto& [y, left] : {std::pair(-14., -60.), {-27., -54.}})
        DrawBody(canvas, Timber, [&] { canvas.Rect({left, y, 64, 14}, 4); }, 5);
    DrawBody(canvas, Enamel, [&] {
        canvas.Move(-4, 4).Line(2, -36).Curve(3, -42, 6, -44, 12, -44).Line(28, -44).Curve(34, -44, 38, -40, 42, -32);
        canvas.Line(50, -8).Line(60, -4).Curve(66, -2, 67, 4, 67, 10).Line(67, 36).Line(-4, 36).Close();
    });
    DrawBody(canvas, Glass, [&] { canvas.Lines({{12, -34}, {29, -34}, {39, -8}, {9, -8}}).Close(); }, 5);
    DrawBody(canvas, Enamel, [&] { canvas.Rect({-67, 0, 76, 36}, 6); });
    DrawBody(canvas, Grain, [&] { canvas.Oval(61, 9, 5, 6); }, 3);
    DrawBody(canvas, Steel, [&] { canvas.Rect({-68, 30, 137, 9}, 4); }, 3);
    // The wheels come last, over the steel sill and the lower edge of the body.
    for (const double x : {-36., 38.})
        DrawWheel(canvas, x, 40);
}

void DrawLorry(Canvas& canvas)
{
    constexpr Tone Brick{Rgb(0xF79B78), Rgb(0xD95F48), Rgb(0x85291F)};
    // Rows go from the bottom up and odd ones are shifted by half a brick, with one brick less, so
    // the pile stays within -62 to 10. Row 1 has bricks at -50 and -26.
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3 - row % 2; ++column)
            DrawBody(
                canvas, Brick, [&] { canvas.Rect({-62. + column * 24 + row % 2 * 12, -14. - row * 15, 24, 15}, 3); },
                4);
    DrawBody(canvas, Amber, [&] { canvas.Rect({-67, 0, 84, 36}, 5); });
    for (const double x : {-46., -25., -4.})
        canvas.Move(x, 5).Line(x, 31).Stroke(Amber.dark.Fade(.6), 4);
    DrawBody(canvas, Lacquer, [&] {
        canvas.Move(17, -34)
            .Curve(17, -42, 20, -44, 26, -44)
            .Line(46, -44)
            .Curve(54, -44, 56, -40, 59, -30)
            .Line(67, -4);
        canvas.Line(67, 36).Line(17, 36).Close();
    });
    DrawBody(canvas, Glass, [&] { canvas.Lines({{29, -33}, {47, -33}, {55, -6}, {29, -6}}).Close(); }, 5);
    DrawBody(canvas, Grain, [&] { canvas.Oval(61, 12, 5, 6); }, 3);
    DrawBody(canvas, Steel, [&] { canvas.Rect({-68, 31, 137, 9}, 4); }, 3);
    for (const double x : {-42., 42.})
        DrawWheel(canvas, x, 42);
}

// On the board a maker looks out of it.
void DrawHandcart(Canvas& canvas)
{
    // The handle comes before the cart, so its lower end disappears behind the side.
    DrawCord(canvas, Timber, [&] { canvas.Move(42, 6).Line(52, -44).Line(64, -47); }, 9);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-58, -18}, {47, -18}, {38, 34}, {-50, 34}}).Close(); });
    canvas.Move(-52, 9).Line(40, 9).Stroke(Lacquer.dark.Fade(.55), 4);
    // The rim spans -27 to -12 and hides the upper edge of the box at -18.
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-65, -27, 118, 15}, 7); }, 5);
    for (const double x : {-32., 22.}) {
        DrawBody(canvas, Iron, [&] { canvas.Oval(x, 42, 19, 19); }, 5);
        DrawBody(canvas, Gilt, [&] { canvas.Oval(x, 42, 9, 9); }, 4);
    }
}

void DrawLuckyJar(Canvas& canvas)
{
    constexpr Tone Terracotta{Rgb(0xFFB074), Rgb(0xF2602C), Rgb(0x94301A)};
    // The handles are drawn before the belly, which covers their inner ends, so they seem to grow
    // out of the jar.
    BothSides(canvas,
              [&] { DrawCord(canvas, Amber, [&] { canvas.Move(20, -40).Curve(64, -58, 70, -16, 46, -6); }, 10); });
    const auto belly = [&] {
        canvas.Move(-20, -46).Line(20, -46).Curve(18, -30, 54, -24, 54, 10).Curve(54, 34, 30, 44, 24, 60);
        canvas.Line(-24, 60).Curve(-30, 44, -54, 34, -54, 10).Curve(-54, -24, -18, -30, -20, -46);
    };
    DrawBody(canvas, Terracotta, belly, 16);
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, 11, 33, 32); }, 5);
    DrawCord(canvas, Foliage, [&] { canvas.Move(0, 11).Curve(2, 22, 4, 28, 9, 34); }, 4);
    // The turns are given in parts of Pi, a quarter turn apart, so the leaves point along the
    // diagonals. Each heart has its tip at (0, 0), where all four meet, and they cover the top of
    // the stem drawn before.
    for (const double turn : {.25, .75, 1.25, 1.75}) { // a clover
        const Inside leaf(canvas, 0, 9, 1, turn * Pi);
        const auto heart = [&] {
            canvas.Move(0, 0).Curve(-5, -6, -16, -11, -14, -20).Curve(-12, -28, -2, -27, 0, -20);
            canvas.Curve(2, -27, 12, -28, 14, -20).Curve(16, -11, 5, -6, 0, 0);
        };
        DrawBody(canvas, Foliage, heart, 4);
    }
    DrawBody(canvas, Amber, [&] { canvas.Rect({-32, -61, 64, 17}, 8); }, 5);
    DrawBody(canvas, Amber, [&] { canvas.Rect({-31, 51, 62, 12}, 6); }, 4);
    canvas.Move(-38, -12).Curve(-42, -6, -43, 0, -43, 6).Stroke(White.Fade(.8), 7);
}

void DrawMarketBag(Canvas& canvas)
{
    constexpr Tone Cloth{Rgb(0x8CF0DC), Rgb(0x1FB6B0), Rgb(0x0E5A68)};
    DrawCord(canvas, Crust, [&] { canvas.Move(-22, 0).Line(-41, -47); }, 26); // a baguette
    // The cuts follow the slant of the baguette. For y = -46 the cut is centred near (-40.5, -47),
    // and the loaf ends at (-41, -47). Moving the loaf means changing .38 and both offsets.
    for (const double y : {-46., -31., -16.})
        canvas.Move(y * .38 - 31, y + 4).Line(y * .38 - 15, y - 6).Stroke(Crumb.light, 6);
    for (const double turn : {-.3, .5, .1})
        DrawLeaf(canvas, 3, 0, 62, turn, Foliage, .58);
    DrawBall(canvas, RedFruit, 34, -21, 24);
    DrawLeaf(canvas, 35, -41, 20, 1.1);
    // The cloth comes after the food and hides everything below y = -9, so loaf, leaves and fruit
    // look as if they stood inside. Only the strap is drawn over it.
    DrawBody(canvas, Cloth, [&] { canvas.Lines({{-59, -9}, {59, -9}, {50, 62}, {-50, 62}}).Close(); }, 12);
    canvas.Move(-54, 1).Line(54, 1).Stroke(White.Fade(.85), 6);
    DrawCord(canvas, Cream, [&] { canvas.Move(-28, 1).Curve(-28, 50, 28, 50, 28, 1); }, 10);
}

void DrawBackpack(Canvas& canvas)
{
    DrawCord(canvas, Tape, [&] { canvas.Move(-19, -42).Curve(-19, -70, 19, -70, 19, -42); }, 8);
    // The side pockets reach from 38 to 64, but the bag drawn over them is about 52 wide on each
    // side, so only their outer part shows.
    BothSides(canvas, [&] { DrawBody(canvas, Lacquer, [&] { canvas.Rect({38, 8, 26, 46}, 12); }); });
    const auto bag = [&] {
        canvas.Move(-50, 2).Curve(-50, -36, -32, -48, 0, -48).Curve(32, -48, 50, -36, 50, 2);
        canvas.Line(52, 46).Curve(52, 60, 44, 64, 32, 64).Line(-32, 64).Curve(-44, 64, -52, 60, -52, 46).Close();
    };
    DrawBody(canvas, Lacquer, bag, 15);
    canvas.Move(-38, 2).Curve(-38, -38, 38, -38, 38, 2).Stroke(Lacquer.dark.Fade(.6), 5); // its zip
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-34, 14, 68, 42}, 12); });
    const auto flap = [&] { canvas.Move(-38, 8).Line(38, 8).Line(38, 18).Curve(36, 38, -36, 38, -38, 18).Close(); };
    DrawBody(canvas, Tape, flap, 6);
    // The flap hangs down to y = 33 in the middle, and the buckle from 24 to 43 sits across that
    // edge, holding flap and pocket together.
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-8, 24, 16, 19}, 5); }, 5);
    canvas.Move(-38, -16).Curve(-34, -28, -27, -34, -18, -36).Stroke(White.Fade(.7), 6);
}

void DrawPopper(Canvas& canvas)
{
    constexpr Tone Papers[] = {Rosy, Glaze, Foliage, Amber, Violet};
    // A streamer is drawn upwards from (2, 0), close to the mouth of the cone, and then turned
    // about that point. A turn of -.12 leaves it almost upright, while 1.55 lays it nearly flat to
    // the right.
    const auto streamer = [&](const Tone& tone, double turn) {
        const Inside here(canvas, 2, 0, 1, turn);
        DrawCord(
            canvas, tone, [&] { canvas.Move(0, 0).Curve(18, -18, -18, -34, 2, -50).Curve(12, -58, 20, -52, 16, -46); },
            8);
    };
    streamer(Glaze, -.12);
    streamer(Rosy, 1.55);
    constexpr Point Scraps[] = {{-22, -44}, {28, -28}, {54, -50}, {36, -58}, {60, -16}, {-4, -60}, {50, 40}};
    // The colours repeat when the scraps outnumber them: scrap 5 is Rosy again. The index also
    // serves as the angle in radians, so every scrap lies differently yet the picture is the same
    // each time.
    for (size_t i = 0; i < std::size(Scraps); ++i) {
        const Inside here(canvas, Scraps[i].x, Scraps[i].y, 1, double(i));
        DrawBody(canvas, Papers[i % std::size(Papers)], [&] { canvas.Rect({-6, -5, 12, 10}, 3); }, 3);
    }
    DrawBody(canvas, Amber, [&] { canvas.Star(20, -18, 24); }, 5);
    const Inside cone(canvas, -10, 12, 1, .78);
    const auto paper = [&] { canvas.Move(-34, -20).Line(0, 70).Line(34, -20).Curve(20, -6, -20, -6, -34, -20); };
    DrawBody(canvas, Violet, paper);
    // The stripes run from -40 to 40 and are cut to the cone. The clip lasts to the end of the
    // function, so anything that should reach outside must be drawn earlier.
    const Inside clipped(canvas, paper);
    for (const double y : {2., 28., 54.})
        canvas.Move(-40, y - 10).Line(40, y + 8).Stroke(Amber.main, 9);
}

void DrawLunchbox(Canvas& canvas)
{
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-66, -46, 132, 100}, 20); });
    // The food that follows has to stay within this tray, -56 to 56 across and -37 to 39 down.
    DrawBody(canvas, Cocoa, [&] { canvas.Rect({-56, -37, 112, 76}, 12); }, -6);
    DrawBody(canvas, Cream, [&] { canvas.Rect({-51, -32, 48, 66}, 9); }, 6); // rice with a plum
    DrawBall(canvas, RedFruit, -27, 1, 11);
    for (const double x : {14., 37.}) // rolled omelette
        DrawBody(canvas, Amber, [&] { canvas.Rect({x - 10, -33, 21, 27}, 9); }, 5);
    for (const double x : {10., 26., 42.})
        DrawBody(canvas, Foliage, [&] { canvas.Oval(x, 8, 10, 9); }, 4);
    DrawBody(canvas, Clay, [&] { canvas.Rect({2, 16, 48, 18}, 9); }, 5);
    for (const double x : {16., 27., 38.})
        canvas.Move(x, 20).Line(x - 4, 29).Stroke(Clay.dark, 3);
}

void DrawSquirrel(Canvas& canvas)
{
    constexpr Tone Coat{Rgb(0xFFBC7A), Rgb(0xE67A36), Rgb(0x873414)};
    const auto tail = [&] {
        canvas.Move(8, 56)
            .Curve(40, 62, 62, 34, 52, 8)
            .Curve(46, -8, 50, -18, 62, -20)
            .Curve(64, -52, 28, -66, 12, -44);
        canvas.Curve(-2, -24, 14, 0, 14, 16).Curve(14, 34, 4, 44, 8, 56);
    };
    DrawBody(canvas, Coat, tail, 12);
    canvas.Move(36, 44).Curve(48, 20, 30, 8, 32, -14).Curve(34, -30, 42, -36, 48, -36).Stroke(Coat.light.Fade(.8), 9);
    DrawBody(canvas, Coat, [&] { canvas.Oval(-12, 32, 29, 31); }, 12);
    DrawBody(canvas, Crumb, [&] { canvas.Oval(-20, 34, 16, 22); }, 5);
    DrawBody(canvas, Coat, [&] { canvas.Oval(-16, 58, 20, 8); }, 4);
    // The ears stand before the head so that it covers their lower ends. The test on x tells them
    // apart: the one at -40 leans by -.2, the other by .3.
    for (const double x : {-40., -10.})
        DrawBody(canvas, Coat, [&] { canvas.Oval(x, -44, 9, 16, x < -20 ? -.2 : .3); }, 5);
    DrawBody(canvas, Coat, [&] { canvas.Oval(-25, -17, 32, 28); }, 12);
    DrawBody(canvas, Crumb, [&] { canvas.Oval(-34, -6, 18, 13); }, 4);
    DrawEye(canvas, -19, -21, 6.5);
    // This eye is a little smaller than the other, which makes the head look turned to the left.
    DrawEye(canvas, -43, -21, 5.5);
    canvas.Oval(-37, -12, 5, 4).Fill(Cocoa.dark);
    {
        // The acorn has a block of its own, so its shift to (-35, 26) is over before the paw is
        // drawn. The paw must come afterwards, to lie across the nut and seem to hold it.
        const Inside acorn(canvas, -35, 26);
        DrawBody(
            canvas, Timber,
            [&] { canvas.Move(-13, 0).Curve(-14, 15, -6, 20, 0, 24).Curve(6, 20, 14, 15, 13, 0).Close(); }, 5);
        DrawBody(canvas, Cocoa, [&] { canvas.Move(-17, 2).Curve(-15, -12, 15, -12, 17, 2).Close(); }, 4);
    }
    DrawBody(canvas, Coat, [&] { canvas.Oval(-15, 33, 13, 7, -.2); }, 4);
}

void DrawCaterpillar(Canvas& canvas)
{
    constexpr Tone Spring{Rgb(0xE2F77C), Rgb(0x93D32E), Rgb(0x3C7A1C)};
    // The segments go from the tail to the head, each covering part of the one before: the first
    // two are about 19 apart with radii of 15 and 19. Feet come before their segment, which hides
    // their upper halves.
    for (const auto& [x, y, radius] : {std::tuple(54., 34., 15.), {36., 28., 19.}, {15., 32., 21.}, {-7., 30., 22.}}) {
        for (const double foot : {-6., 6.})
            DrawBody(canvas, Clay, [&] { canvas.Oval(x + foot, y + radius, 5, 6); }, 3);
        DrawBody(canvas, Spring, [&] { canvas.Oval(x, y, radius, radius); });
        canvas.Oval(x, y - radius * .35, radius * .3, radius * .3).Fill(Amber.main);
    }
    for (const auto& [x, y] : {std::pair(-46., -54.), {-14., -56.}}) {
        // The feelers start at (-30, -20), inside the head that is painted over them next, so only
        // the part above it shows.
        DrawCord(canvas, Spring, [&] { canvas.Move(-30, -20).Curve(-30, -40, x, y + 12, x, y); }, 5);
        DrawBall(canvas, RedFruit, x, y, 7);
    }
    DrawBody(canvas, Spring, [&] { canvas.Oval(-31, 0, 33, 32); }, 12);
    for (const double x : {-44., -20.})
        DrawEye(canvas, x, -5, 6.5);
    for (const double x : {-53., -11.})
        canvas.Oval(x, 7, 6, 4).Fill(Rosy.main.Fade(.6));
    canvas.Move(-39, 9).Curve(-36, 15, -28, 15, -25, 9).Stroke(Spring.dark, 3.5);
}

void DrawButterfly(Canvas& canvas)
{
    constexpr Tone Wing{Rgb(0xFFC05A), Rgb(0xFA7A28), Rgb(0x7E2416)},
        Lower{Rgb(0x9DE3F7), Rgb(0x36A6DC), Rgb(0x1B4E86)};
    // Everything in this block appears twice, the second time mirrored, so one wing pair with its
    // spots and feeler is enough. The lower wing goes first because the upper one overlaps it.
    BothSides(canvas, [&] {
        DrawBody(canvas, Lower, [&] { canvas.Move(4, 6).Curve(34, -2, 60, 16, 52, 36).Curve(44, 62, 16, 60, 4, 18); });
        DrawBody(canvas, Wing,
                 [&] { canvas.Move(4, 6).Curve(6, -30, 34, -64, 58, -54).Curve(76, -44, 68, 16, 4, 12); });
        canvas.Oval(46, -30, 10, 12, .5).Fill(Cream.light);
        canvas.Oval(26, -12, 7, 9, .6).Fill(Amber.light);
        canvas.Oval(34, 32, 8, 9).Fill(Cream.light);
        DrawCord(canvas, Cocoa, [&] { canvas.Move(2, -26).Curve(4, -42, 10, -50, 17, -54); }, 4);
    });
    // The body is 8 wide on each side and covers the wing roots at x = 4, so it has to come after
    // both sides.
    DrawBody(canvas, Cocoa, [&] { canvas.Oval(0, 14, 8, 32); }, 4);
    DrawBody(canvas, Cocoa, [&] { canvas.Oval(0, -22, 11, 11); }, 4);
}

void DrawCrystalBall(Canvas& canvas)
{
    constexpr Tone Magic{Rgb(0xC896FF), Rgb(0x7A3CE6), Rgb(0x2C1A86)};
    DrawBody(canvas, Gilt, [&] {
        canvas.Move(-34, 30).Line(34, 30).Curve(36, 44, 50, 48, 50, 62).Line(-50, 62).Curve(-50, 48, -36, 44, -34, 30);
    });
    const auto ball = [&] { canvas.Oval(0, -10, 54, 53); };
    DrawBody(canvas, Magic, ball, 18);
    {
        const Inside clipped(canvas, ball);
        // The glow is painted without an outline, so the clip alone keeps it inside the ball. It
        // fades to the same pink with no opacity.
        canvas.Cover(Glow(0, 46, 62, {Rgb(0xFF8AE6), Rgb(0xFF5CD8).Fade(0)}));
        for (const Colour mist : {Rgb(0x5CE6FF), Rgb(0xFF8CEC)}) {
            canvas.Move(-46, -20).Curve(-54, 32, 4, 48, 38, 14).Curve(4, 26, -30, 14, -46, -20).Fill(mist.Fade(.6));
            // Shift and half turn together send (x, y) to (-x, -20 - y), which is a half turn
            // about (0, -10), the middle of the ball. The second wisp therefore lies opposite the
            // first: its start at (-46, -20) moves to (46, 0). The change is undone when the block
            // ends.
            canvas.Translate(0, -20);
            canvas.Turn(Pi);
        }
    }
    for (const auto& [x, y, size] : {std::tuple(10., -14., 28.), {-24., 10., 13.}, {32., 16., 11.}})
        canvas.Star(x, y, size, 4, .38).Fill(Rgb(0xFFF6B4));
    canvas.Oval(-26, -37, 15, 8, -.7).Fill(White.Fade(.9));
    // The collar is drawn last but one to cover the line where the ball, reaching down to 43,
    // meets its stand.
    DrawBody(
        canvas, Gilt, [&] { canvas.Move(-42, 28).Curve(-22, 42, 22, 42, 42, 28).Line(38, 44).Line(-38, 44).Close(); },
        4);
    DrawBall(canvas, RedFruit, 0, 49, 8);
}

// DrawKey needs a tone and a shape besides the canvas, so two lambdas without captures fill those
// in. Some keys, such as the letter, end in an invisible variation selector, so a retyped emoji
// can look the same and still differ in its bytes.
constexpr OwnEmoji Items[] = {
    {"🎁", DrawPresent},
    {"🎁🎀", DrawGrandPresent},
    {"📦", DrawParcel},
    {"✉️", DrawLetter},
    {"🍯", DrawHoneyPot},
    {"🗝️", [](Canvas& canvas) { DrawKey(canvas, {Rgb(0xFFE29A), Rgb(0xDE9038), Rgb(0x6E3410)}, true); }},
    {"🔑", [](Canvas& canvas) { DrawKey(canvas, {Rgb(0xFFF382), Rgb(0xFFC81F), Rgb(0xB9650C)}, false); }},
    {"👛", DrawPurse},
    {"🛻", DrawPickup},
    {"🚚", DrawLorry},
    {"🛒", DrawHandcart},
    {"🏺", DrawLuckyJar},
    {"🛍️", DrawMarketBag},
    {"🎒", DrawBackpack},
    {"🎉", DrawPopper},
    {"🍱", DrawLunchbox},
    {"🐿️", DrawSquirrel},
    {"🐛", DrawCaterpillar},
    {"🦋", DrawButterfly},
    {"🔮", DrawCrystalBall},
};

} // namespace

std::span<const OwnEmoji> SurpriseItems()
{
    // No copy is made: the caller sees the table itself, read-only and in the order written above.
    return Items;
}

} // namespace fernhill::art
