/*
 * Draws the mountain town's landmarks and lists them in a table that `MountainSights` hands out.
 * Each drawing takes a canvas and a `Dress`: its colours tint the parts, `look` picks between
 * variants in some of them, and `isRuin` drops, tilts or dulls parts. Most stand on y = 0 with x =
 * 0 at the middle, while the turntable and the gorge bridge are drawn about their centre. Layers
 * go from back to front, so moving a call changes what covers what. Varied sizes and tints come
 * from loop indices, not from chance.
 */
#include "art/Emoji.h"
#include "art/town/HouseParts.h"
#include "art/town/Landmarks.h"
#include "art/town/Mountain.h"
#include "art/town/Scenery.h"
#include "art/town/Snow.h"

#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

constexpr Colour CutWood = Rgb(0xF3CF9C);

// The landmarks that stand upright call this before they paint anything else, so it lies beneath
// all their parts.
void DrawShadow(Canvas& canvas, double width, double depth = 20)
{
    DrawPlot(canvas, width, depth, SlateShade);
}

void DrawSteam(Canvas& canvas, double x, double y, double size)
{
    // `size` scales the offsets as well as the radii, so the plume keeps its form; (x, y) is the
    // middle of the lowest puff. At size .62 the last puff sits 47 higher. The strengths sink from
    // .62 to .28 on the way up, with a denser third puff than a straight fade would suggest.
    for (const auto& [dx, dy, radius, strength] :
         {std::tuple(0., 0., 20., .62), {-14., -24., 17., .5}, {10., -46., 22., .42}, {-6., -76., 17., .28}})
        canvas.Oval(x + dx * size, y + dy * size, radius * size * 1.15, radius * size).Fill(White.Fade(strength));
}

// A small roof with its eaves at `y`, by look: a point, a dome, or two tiers.
void DrawCap(Canvas& canvas, const Dress& dress, double half, double y, double height)
{
    const Colour roof = dress.colours.roof, edge = Shaded(roof);
    DrawSnowed(canvas, [&](Canvas& inner) {
        // Only 1 and 2 are tested, so look 0 and every other value end in the plain point below.
        if (dress.look == 1) {
            inner.Move(-half, y + 4).Curve(-half * .96, y - height * .9, -half * .3, y - height * .84, 0, y - height);
            inner.Curve(half * .3, y - height * .84, half * .96, y - height * .9, half, y + 4).Close();
            inner.Fill(Lit(y - height, y + 4, roof));
        } else if (dress.look == 2) {
            // The upper tier is drawn first, then the bar at the waist, then the lower tier, whose
            // top edge starts 3 below the waist and so lies over the bar. For the lamp house, with
            // y = -214 and height 66, the waist comes to about -241.7.
            const double waist = y - height * .42;
            inner.Lines({{-half * .56, waist}, {0, y - height}, {half * .56, waist}})
                .Close()
                .Fill(Lit(y - height, waist, roof));
            inner.Rect({-half * .58, waist - 4, half * 1.16, 8}, 4).Fill(edge);
            inner.Lines({{-half, y + 4}, {-half * .5, waist + 3}, {half * .5, waist + 3}, {half, y + 4}})
                .Close()
                .Fill(Lit(waist, y + 4, roof));
        } else {
            inner.Lines({{-half, y + 4}, {0, y - height}, {half, y + 4}}).Close().Fill(Lit(y - height, y + 4, roof));
        }
        // Shared by all three shapes. They reach down to y + 4, and this strip from y to y + 9
        // hides their lower edge.
        inner.Rect({-half - 2, y, 2 * half + 4, 9}, 4).Fill(edge);
    });
}

// Squared stones in rows, narrower towards the top.
void DrawMasonry(Canvas& canvas, double halfFoot, double halfTop, double height)
{
    // Used first as the shape to fill and then as the clip for the stones, so it only traces.
    // Stones may therefore run past the slanted sides without showing there.
    const auto wall = [&] {
        canvas.Lines({{-halfFoot, 0}, {-halfTop, -height}, {halfTop, -height}, {halfFoot, 0}}).Close();
    };
    wall();
    canvas.Fill(Down(-height, 0, {Mix(Rock.light, White, .3), Rock.main}));
    const Inside stones(canvas, wall);
    // Height 96 gives six rows. In the odd rows the stones begin at -107, so a wall with a wider
    // foot than that on either side would need more columns. The test for a dark stone also holds
    // for negative `i`: a remainder may be negative in C++, but it is still 0 for multiples of 4,
    // as for i = -4 in row 0.
    for (int row = 0; row * 17 < height; ++row)
        for (int i = -4; i < 5; ++i)
            canvas.Rect({i * 27. + row % 2 * 13 - 12, -16. - row * 17, 23, 13}, 4)
                .Fill((i * 3 + row * 5) % 4 ? White.Fade(.24) : Rock.dark.Fade(.26));
    canvas.Rect({halfTop * .3, -height, halfFoot, height}).Fill(Rock.dark.Fade(.2));
}

// A turret whose lamp looks down into the valley.
void DrawLampHouse(Canvas& canvas, const Dress& dress)
{
    // Heights above the ground where the stone wall, the wooden room and the lamp end. Most y
    // values below are derived from them, but the painted band and the door have numbers of their
    // own and must be changed by hand.
    constexpr double Wall = 96, Room = 152, Lamp = 214;
    DrawShadow(canvas, 150);
    if (!dress.isRuin)
        DrawLampShine(canvas, 0, -Lamp + 30, 94);
    if (dress.look == 1) { // whitewashed, with a band in the colour of its roof
        canvas.Lines({{-56, 0}, {-48, -Wall}, {48, -Wall}, {56, 0}})
            .Close()
            .Fill(Down(-Wall, 0, {White, Rgb(0xDFE4EE)}));
        // The ends of the band follow the slant of the wall, which goes from 56 to 48 over a
        // height of 96: at 66 up it is 56 - 8 * 66 / 96 = 50.5, at 84 up it is 49.
        canvas.Lines({{-50.5, -66}, {-49, -84}, {49, -84}, {50.5, -66}}).Close().Fill(dress.colours.roof);
    } else {
        DrawMasonry(canvas, 56, 48, Wall);
    }
    DrawDoor(canvas, 0, 38, 60, dress.colours.awning);
    canvas.Lines({{-60, -Wall}, {-56, -Room}, {56, -Room}, {60, -Wall}})
        .Close()
        .Fill(Down(-Room, -Wall, {Larch.light, Larch.main}));
    for (int x = -48; x < 56; x += 14)
        canvas.Move(x, -Wall - 2).Line(x, -Room).Stroke(Larch.dark.Fade(.6), 2.2);
    for (const double side : Sides)
        DrawWindow(canvas, side * 27, -Room + 13, 22, 28, true);
    canvas.Rect({-68, -Wall - 6, 136, 10}, 4).Fill(Larch.dark);
    canvas.Rect({-70, -Room - 4, 140, 11}, 4).Fill(Lit(-Room - 4, -Room + 7, Larch.main));
    // The lamp fills the whole upper floor
    canvas.Rect({-40, -Lamp, 80, Lamp - Room - 2}, 10).Fill(Down(-Lamp, -Room, {Rgb(0xFFF9D8), Rgb(0xFBC24A)}));
    canvas.Oval(0, -Lamp + 29, 21, 21).Fill(Glow(0, -Lamp + 29, 21, {White, Rgb(0xFFE58C)}));
    // The four bars come after the glowing disc, so they stand in front of the light.
    for (const double x : {-40., -14., 14., 40.})
        canvas.Rect({x - 2.5, -Lamp, 5, Lamp - Room}, 2).Fill(Larch.dark);
    for (double x = -64; x <= 64; x += 16)
        canvas.Rect({x - 2, -Room - 24, 4, 22}, 2).Fill(White);
    canvas.Rect({-68, -Room - 28, 136, 6}, 3).Fill(White);
    // The cap starts at the lamp's upper edge and is 66 high, so its tip is at -280; the brass
    // ball around -284 sits over it.
    DrawCap(canvas, dress, 62, -Lamp, 66);
    canvas.Oval(0, -Lamp - 70, 7, 7).Fill(Brass.main);
    // The ladder gets its own origin at its foot, so a lean turns rails and rungs together. In
    // good order it reaches the gallery and has nine rungs. In a ruin it leans much further, its
    // rails stop at 66 and three rungs are left, at -14, -31 and -48.
    Inside ladder(canvas, dress.isRuin ? 66 : 61, 0, 1, dress.isRuin ? .3 : -.03);
    for (const double x : {-11., 11.})
        canvas.Move(x, 2).Line(x, dress.isRuin ? -66 : -Room - 4).Stroke(Wood.dark, 6);
    for (double y = -14; y > (dress.isRuin ? -60 : -Room); y -= 17)
        canvas.Move(-11, y).Line(11, y).Stroke(Wood.light, 5);
}

// A warm pool with half a roof; the other half had to make room for the view.
void DrawHotSpring(Canvas& canvas, const Dress& dress)
{
    DrawShadow(canvas, 260, 20);
    const Colour water = dress.isRuin ? Rgb(0xA9C4CC) : Rgb(0x4CC6C8);
    for (const double x : {-134., -30.})
        DrawPost(canvas, x, 118, 12);
    canvas.Rect({-130, -104, 96, 62}, 4).Fill(Down(-104, -42, {Larch.light, Larch.main}));
    for (int x = -118; x < -36; x += 13)
        canvas.Move(x, -42).Line(x, -104).Stroke(Larch.dark.Fade(.55), 2.2);
    DrawWindow(canvas, -84, -94, 34, 26, true);
    // The three roofs are drawn inside the callback, so its early returns end only the roof;
    // towel, basin and water still follow. The parts must go onto `inner`, not `canvas`, for
    // `DrawSnowed` to work with them.
    DrawSnowed(canvas, [&](Canvas& inner) {
        if (dress.look == 1) { // round like a barrel
            inner.Move(-158, -116)
                .Curve(-154, -182, -24, -182, -18, -116)
                .Close()
                .Fill(Lit(-166, -116, dress.colours.roof));
            for (const double x : {-122., -88., -54.})
                inner.Move(x, -118).Line(x, -152).Stroke(Shaded(dress.colours.roof).Fade(.6), 3);
            inner.Rect({-160, -122, 146, 9}, 4).Fill(Shaded(dress.colours.roof));
            return;
        }
        if (dress.look == 2) { // a gable towards the valley
            inner.Lines({{-160, -114}, {-88, -174}, {-16, -114}})
                .Close()
                .Fill(Down(-174, -114, {Larch.light, Larch.main}));
            inner.Lines({{-162, -112}, {-88, -176}, {-14, -112}}).Stroke(dress.colours.roof, 13);
            return;
        }
        inner.Lines({{-158, -118}, {-118, -170}, {-8, -170}, {-18, -118}})
            .Close()
            .Fill(Lit(-170, -118, dress.colours.roof));
        // The arcs have radius 9 and stand 18 apart, so neighbouring tiles just meet. The edge
        // strip that follows lies over the tops of none of them, but closes the roof along the
        // eaves.
        for (int i = 0; i < 7; ++i)
            inner.Arc(-142 + i * 18, -128, 9, .1, Pi - .1).Stroke(Shaded(dress.colours.roof).Fade(.6), 2.6);
        inner.Rect({-160, -122, 146, 9}, 4).Fill(Shaded(dress.colours.roof));
    });
    if (!dress.isRuin) { // a towel on its hook
        canvas.Move(-30, -92).Line(-6, -92).Stroke(Wood.dark, 5);
        canvas.Rect({-24, -92, 20, 44}, 4).Fill(dress.colours.awning);
        canvas.Rect({-24, -64, 20, 6}).Fill(White);
    }
    // Four ovals make the basin, each over the last: the dark outer rim, the light rim set 4
    // higher, the deep colour at the water's edge, and the water itself, which is slightly smaller
    // and lower so that a darker line stays visible at the back.
    canvas.Oval(22, -34, 140, 38).Fill(Rock.dark);
    canvas.Oval(22, -38, 138, 36).Fill(Rock.light);
    canvas.Oval(22, -36, 120, 28).Fill(Mix(water, Teal.main, .5));
    canvas.Oval(22, -33, 119, 26).Fill(Down(-60, -6, {water, Mix(water, White, .45)}));
    for (const auto& [x, y, width] :
         {std::tuple(-50., -40., 26.), {30., -46., 34.}, {70., -28., 30.}, {-6., -22., 24.}})
        canvas.Oval(x, y, width, 2).Fill(White.Fade(.6));
    for (int i = 0; i < 17; ++i) {
        // Angles between 0 and Pi have a positive sine, which here means further down, so the
        // boulders line only the near rim. The half step keeps them off the two ends: the first
        // lies at about 5 degrees, near x = 155, and the middle one, i = 8, at the very front.
        // Sizes are 24 plus a remainder below 12, such as 24, 31, 26.
        const double angle = Pi * (i + .5) / 17, size = 24 + i * 7 % 12;
        DrawBoulder(canvas, 22 + 134 * std::cos(angle), -33 + 38 * std::sin(angle), size, size * .6, unsigned(i + 3),
                    dress.isRuin);
    }
    if (dress.isRuin)
        return;
    canvas.Oval(66, -44, 12, 5).Fill(White); // a rubber duck swims there
    DrawEmoji(canvas, "🦆", 66, -56, 30, 0);
    DrawSteam(canvas, 24, -52, 1.15);
    DrawSteam(canvas, 104, -46, .8);
    DrawSteam(canvas, -46, -44, .7);
}

// Half a trunk, with a cushion for each sister.
void DrawLogBench(Canvas& canvas, const Dress& dress)
{
    DrawShadow(canvas, 118, 11);
    for (const double x : {-44., 44.}) {
        canvas.Rect({x - 12, -20, 24, 22}, 6).Fill(Down(-20, 2, {Larch.main, Larch.dark}));
        canvas.Rect({x - 5, -74, 10, 48}, 4).Fill(Larch.dark);
    }
    for (const double y : {-60., -78.}) {
        // The origin lies near the slat's left end, so a tilt swings the long right side. Only the
        // upper slat, at -78, passes the test for a ruin; with .2 its far end, 110 away, moves by
        // about 22.
        Inside slat(canvas, -48, y, 1, dress.isRuin && y < -70 ? .2 : 0);
        canvas.Rect({-14, 0, 124, 13}, 6).Fill(Lit(0, 13, Larch.main));
    }
    canvas.Rect({-68, -36, 136, 20}, 9).Fill(Down(-36, -16, {Larch.light, Larch.dark}));
    canvas.Rect({-66, -37, 132, 8}, 4).Fill(CutWood);
    canvas.Oval(-66, -27, 5, 9).Oval(66, -27, 5, 9).Fill(CutWood);
    if (dress.isRuin)
        return;
    for (const double side : Sides) {
        canvas.Rect({side * 32 - 19, -47, 38, 13}, 6)
            .Fill(Lit(-47, -34, side < 0 ? dress.colours.roof : dress.colours.awning));
        canvas.Oval(side * 32, -43, 3, 2).Fill(White.Fade(.8));
    }
}

void DrawLog(Canvas& canvas, double x, double y, bool isPale)
{
    // (x, y) is the middle of the cut end. Bark, wood and one ring are ovals of shrinking size, so
    // a log covers whatever was drawn at its place before.
    canvas.Oval(x, y, 9.6, 8.8).Fill(Larch.dark);
    canvas.Oval(x, y, 7.6, 6.9).Fill(isPale ? CutWood : Rgb(0xE8B87E));
    canvas.Oval(x - .5, y, 3.8, 3.4).Stroke(Larch.main.Fade(.8), 1.4);
}

// One side has slid down; what is left still lies log on log.
void DrawSlumpedStack(Canvas& canvas)
{
    constexpr int Logs[] = {7, 7, 6, 4, 3}; // from the lowest row to the top
    constexpr int Rows = std::size(Logs);
    // Gives the middle of a row's first log. Odd rows are shifted by 8.5, half of the 17 between
    // logs, so each log rests in the dip between two below.
    const auto at = [](int row) { return Point{-56 + row % 2 * 8.5, -9 - row * 14.5}; };
    // All the dark strips are laid before any log, because a strip is 19 high while rows are 14.5
    // apart; in one shared loop each strip would cover the tops of the logs beneath it. For 7 logs
    // it is 122 wide and just spans them from end to end.
    for (int row = 0; row < Rows; ++row) // the dark between them
        canvas.Rect({at(row).x - 10, at(row).y - 9.5, Logs[row] * 17 + 3., 19}, 9).Fill(Mix(Larch.dark, Bark, .6));
    // One log in three gets the darker wood, and adding `row` moves it along by one place from row
    // to row.
    for (int row = 0; row < Rows; ++row)
        for (int i = 0; i < Logs[row]; ++i)
            DrawLog(canvas, at(row).x + i * 17, at(row).y, (i + row) % 3 != 0);
    canvas.Rect({-70, -84, 13, 86}, 4).Fill(Down(-84, 2, {Larch.light, Larch.dark})); // the stake that holds the rest
    DrawLog(canvas, 78, -5, true);
}

// Firewood, stacked round like a beehive.
void DrawWoodStack(Canvas& canvas, const Dress& dress)
{
    DrawShadow(canvas, 116, 12);
    if (dress.isRuin)
        return DrawSlumpedStack(canvas);
    constexpr int Rows = 6;
    for (int row = 0; row < Rows; ++row) {
        // The half width follows a rounded curve, from 55 in the lowest row to about 34.5 in the
        // sixth. Adding .4 to `Rows` keeps the quotient below 1, at most 5.1 / 6.4, so the root
        // never gets a negative number.
        const double y = -9 - row * 15., half = 55 * std::sqrt(1 - std::pow((row + .1) / (Rows + .4), 2.2));
        // 16 is the least room for a log. The lowest row gets 6 and the top one 4, and the line
        // that places them spreads them evenly from edge to edge. `logs - 1` is the number of
        // gaps, which must not be 0.
        const int logs = std::max(2, int(2 * half / 16));
        for (int i = 0; i < logs; ++i)
            DrawLog(canvas, -half + 8 + i * (2 * half - 16) / std::max(1, logs - 1), y, (i + row) % 3 != 0);
    }
    // `lower` moves only the hem; the crown's control points stay put. So the calls must go from
    // the lowest hem to the highest: each leaves a strip of the one before, 4 of shaded cloth, 18
    // of cloth and 4 of shaded snow.
    const auto cap = [&](Colour colour, double lower) {
        canvas.Move(-50, -66 + lower).Curve(-44, -116, 44, -116, 50, -66 + lower);
        canvas.Curve(34, -74 + lower, 20, -58 + lower, 4, -68 + lower);
        canvas.Curve(-12, -76 + lower, -28, -58 + lower, -50, -66 + lower).Fill(colour);
    };
    cap(Shaded(dress.colours.roof), 26); // a cloth under the snow
    cap(dress.colours.roof, 22);
    cap(SnowShade, 4);
    cap(Snow, 0);
    canvas.Move(56, -4).Line(74, -46).Stroke(Wood.dark, 5); // the axe in its block
    canvas.Rect({48, -18, 34, 20}, 5).Fill(Lit(-18, 2, Larch.main));
    canvas.Oval(65, -18, 17, 5).Fill(CutWood);
    canvas.Lines({{58, -32}, {74, -26}, {68, -16}, {55, -22}}).Close().Fill(dress.colours.roof);
}

void DrawFramedBell(Canvas& canvas, const Dress& dress)
{
    DrawShadow(canvas, 100, 12);
    for (const double side : Sides) {
        // Each leg is one dark stroke with a thinner light one over it, which leaves dark edges on
        // both sides. The braces come after the legs and so cross in front of them.
        canvas.Move(side * 46, 0).Line(side * 34, -168).Stroke(Larch.dark, 12);
        canvas.Move(side * 46, -2).Line(side * 34, -168).Stroke(Larch.light, 5);
        canvas.Move(side * 41, -58).Line(side * 14, -30).Stroke(Larch.main, 7);
    }
    canvas.Rect({-50, -34, 100, 10}, 4).Fill(Larch.main);
    canvas.Rect({-44, -148, 88, 12}, 5).Fill(Larch.dark);
    if (!dress.isRuin) {
        canvas.Oval(0, -72, 7, 7).Fill(Brass.dark);
        // The outline starts at the left lip, goes over the crown to the right lip and returns
        // along a bulging mouth. The clapper was drawn just before, so only what hangs below the
        // lip can be seen. A ruin gets neither bell nor rope.
        canvas.Move(-31, -78).Curve(-20, -88, -24, -124, -15, -132).Curve(-10, -138, 10, -138, 15, -132);
        canvas.Curve(24, -124, 20, -88, 31, -78)
            .Curve(18, -72, -18, -72, -31, -78)
            .Fill(Down(-136, -74, {Brass.light, Brass.main, Brass.dark}));
        canvas.Move(-26, -85).Curve(-12, -80, 12, -80, 26, -85).Stroke(Rgb(0x9A5A12), 3);
        canvas.Move(-13, -126).Curve(-17, -114, -15, -104, -20, -92).Stroke(White.Fade(.75), 4);
        canvas.Move(0, -70).Line(0, -44).Stroke(Linen, 3);
    }
    {
        Inside board(canvas, 0, dress.isRuin ? -92 : -22, 1, dress.isRuin ? 1.22 : 0); // a ruin's hangs by one nail
        canvas.Rect({-46, -15, 92, 30}, 5).Fill(Shaded(dress.colours.roof));
        canvas.Rect({-46, -15, 92, 27}, 5).Fill(Lit(-15, 12, dress.colours.roof));
        if (!dress.isRuin) { // the name is a secret until the bell hangs; the N is so wide that it is no H from afar
            // Letters are open strokes and not text, so their shape does not depend on a font.
            // They share the board's moved origin and would turn with it.
            canvas.Lines({{-36, 6}, {-36, -9}, {-20, 6}, {-20, -9}}).Stroke(Paper, 4);
            canvas.Lines({{3, -9}, {-9, -9}, {-9, 6}, {3, 6}}).Move(-9, -1.5).Line(1, -1.5).Stroke(Paper, 4);
            canvas.Lines({{13, -9}, {13, 6}, {22, 6}}).Stroke(Paper, 4);
            canvas.Lines({{30, -9}, {30, 6}, {39, 6}}).Stroke(Paper, 4);
        }
    }
    // Looks above 0 borrow the shared cap. Look 0 has a roof of its own, a thin bent beam: the
    // last three points trace its underside, 8 to 12 below the upper edge.
    if (dress.look > 0)
        return DrawCap(canvas, dress, 54, -164, 34);
    DrawSnowed(canvas, [&](Canvas& inner) {
        inner.Lines({{-58, -160}, {0, -196}, {58, -160}, {52, -152}, {0, -184}, {-52, -152}})
            .Close()
            .Fill(Lit(-196, -152, dress.colours.roof));
    });
}

// A wooden woman at one of its doors; when she is out, the other is in.
void DrawWeatherWoman(Canvas& canvas, Colour dress, bool hasUmbrella)
{
    // The figure stands on y = 0 and is drawn at one size; the weather house scales and places her
    // through the origin. The umbrella variant differs at the very end only, so both share body,
    // face and hair.
    constexpr Colour Hair = Rgb(0x9A5B30);
    canvas.Oval(0, 0, 20, 6).Fill(Larch.dark);
    canvas.Move(-17, 0)
        .Curve(-15, -26, -9, -36, 0, -38)
        .Curve(9, -36, 15, -26, 17, 0)
        .Close()
        .Fill(Down(-38, 0, {Mix(dress, White, .3), dress}));
    canvas.Rect({-9, -26, 18, 22}, 6).Fill(Paper);
    for (const double side : Sides) { // sleeves, and plaits with a bow
        canvas.Move(side * 9, -32)
            .Curve(side * 17, -30, side * 17, -22, side * 12, -17)
            .Stroke(Mix(dress, White, .45), 7);
        for (const double y : {-41., -34.5, -28.5})
            canvas.Oval(side * 12.5, y, 4.2, 4.4).Fill(Hair);
        canvas.Oval(side * 12.5, -25, 3.4, 2.6).Fill(Honey.main);
    }
    // Three layers make the head: a disc of hair, a smaller face over it, and then the fringe,
    // which must come after the face to lie on the forehead.
    canvas.Oval(0, -48, 13, 12.5).Fill(Hair);
    canvas.Oval(0, -45.5, 10, 10.5).Fill(Rgb(0xFBD3AE));
    canvas.Move(-11, -45).Curve(-12, -62, 12, -62, 11, -45).Curve(8, -52, 3, -54, 0, -55);
    canvas.Curve(-3, -54, -8, -52, -11, -45).Fill(Hair);
    // Angles grow clockwise when y points down, so an arc from .3 to Pi - .3 is the lower part of
    // a circle: a smile.
    canvas.Arc(0, -41.5, 3.2, .3, Pi - .3).Stroke(Rgb(0x8E2F33), 1.5);
    canvas.Oval(-4, -45, 1.4, 1.9).Oval(4, -45, 1.4, 1.9).Fill(Ink);
    canvas.Oval(-6, -41, 2.4, 1.6).Oval(6, -41, 2.4, 1.6).Fill(Rgb(0xEE6A5A).Fade(.5));
    if (!hasUmbrella) {
        DrawFlower(canvas, 14, -24, 4, Rgb(0xFFD45C));
        return;
    }
    canvas.Move(17, -16).Line(17, -66).Stroke(Wood.dark, 3);
    canvas.Move(-9, -62)
        .Curve(-4, -88, 38, -88, 43, -62)
        .Curve(36, -67, 28, -67, 25, -62)
        .Curve(20, -67, 14, -67, 9, -62)
        .Curve(4, -67, -4, -67, -9, -62);
    canvas.Fill(Rgb(0x4F86C6));
}

void DrawWeatherHouse(Canvas& canvas, const Dress& dress)
{
    const Colour roof = dress.colours.roof;
    DrawShadow(canvas, 260);
    canvas.Rect({-112, -122, 224, 122}, 6).Fill(Down(-122, 0, {Larch.light, Larch.main}));
    for (int y = -108; y < -8; y += 15)
        canvas.Move(-109, y).Line(109, y).Stroke(Larch.dark.Fade(.5), 2.2);
    // By look a gable, a round roof, or one with a bend
    const auto ridge = [&](Canvas& inner, double in, double lower) {
        const double half = 146 - in, low = -100 + lower, top = -222 + lower + in * .3;
        if (dress.look == 1)
            inner.Move(-half, low)
                .Curve(-half * .92, top + 16, -half * .42, top, 0, top)
                .Curve(half * .42, top, half * .92, top + 16, half, low);
        else if (dress.look == 2)
            inner.Lines({{-half, low}, {-half * .62, low - 70}, {0, top}, {half * .62, low - 70}, {half, low}});
        else
            inner.Lines({{-half, low}, {0, top}, {half, low}});
    };
    ridge(canvas, 28, -14);
    canvas.Close().Fill(Down(-214, -116, {Mix(dress.colours.wall, White, .4), dress.colours.wall}));
    for (const double side : Sides) { // the doors
        const double x = side * 56;
        // The corner radius of 37 is half the width of 74, which turns the frame's ends into half
        // circles. The dark opening is an arc of 31 with straight sides, so 6 of white is left
        // around it.
        canvas.Rect({x - 37, -94, 74, 96}, 37).Fill(White);
        canvas.Arc(x, -60, 31, Pi, 0)
            .Line(x + 31, 0)
            .Line(x - 31, 0)
            .Close()
            .Fill(Down(-92, 0, {Rgb(0x5A3A30), Rgb(0x8A5A3C)}));
    }
    canvas.Rect({-14, -96, 28, 62}, 6).Fill(dress.colours.awning); // a thermometer
    canvas.Rect({-4, -90, 8, 42}, 4).Fill(White);
    canvas.Rect({-2.5, -68, 5, 22}, 2).Oval(0, -44, 6, 6).Fill(Rgb(0xD92F3C));
    if (!dress.isRuin) {
        // She stands in front of her door at scale 1.42, larger than the one inside at 1.05, and
        // no clip holds her. A ruin leaves this door empty.
        Inside out(canvas, -62, -7, 1.42);
        DrawWeatherWoman(canvas, Rgb(0xE4525F), false);
    }
    {
        // The clip repeats the right door's opening, 31 to each side of 56, so figure and umbrella
        // cannot spill over the frame. It must be set before `in` moves the origin, since its
        // numbers are those of the house. The final `Cover` then darkens the doorway and the woman
        // together, and nothing outside it.
        const Inside doorway(canvas, [&] { canvas.Arc(56, -60, 31, Pi, 0).Line(87, 0).Line(25, 0).Close(); });
        Inside in(canvas, 62, -10, 1.05);
        DrawWeatherWoman(canvas, Rgb(0x4F74C0), true);
        canvas.Cover(Rgb(0x3A2420).Fade(.26));
    }
    canvas.Oval(0, -156, 26, 26).Fill(White);
    if (dress.isRuin) {
        canvas.Oval(0, -156, 20, 20).Fill(Glimmer);
    } else {
        canvas.Oval(0, -156, 20, 20).Fill(Down(-176, -136, {Rgb(0x8CCBEA), Rgb(0xD5EEF0)}));
        canvas.Oval(-6, -160, 9, 9).Fill(Honey.light);
        canvas.Oval(2, -152, 9, 6).Oval(9, -150, 7, 5).Fill(White);
    }
    canvas.Rect({-124, -8, 248, 13}, 5).Fill(Lit(-8, 5, Larch.dark));
    DrawSnowed(canvas, [&](Canvas& inner) {
        for (const auto& [colour, width, lower] :
             {std::tuple{Mix(roof, Bark, .42), 21., 6.}, {roof, 19., 0.}, {Mix(roof, White, .4), 5., -6.}})
            ridge(inner, 0, lower), inner.Stroke(colour, width);
    });
    for (const double side : Sides) { // hearts in the gable's boards
        DrawFlower(canvas, side * 60, -128, 5, Rgb(0xE4525F));
        DrawFlower(canvas, side * 78, -126, 4, White);
    }
}

// Alpine flowers between stones, most of them in the look's colour.
void DrawRockGarden(Canvas& canvas, const Dress& dress)
{
    // Indexed by a tuft's `kind`: 0, 4 and 5 are the full colour of the look, 2 is a paler mix, 1
    // is white and 3 yellow. A kind above 5 would read past the end.
    const Colour bloom = dress.colours.roof,
                 petals[] = {bloom, White, Mix(bloom, White, .4), Rgb(0xFFD45C), bloom, bloom};
    DrawShadow(canvas, 148, 15);
    canvas.Oval(0, -16, 86, 22).Fill(dress.isRuin ? SnowShade : Rgb(0x7DB257));
    canvas.Oval(0, -19, 84, 20).Fill(dress.isRuin ? Snow : Rgb(0x97C96C));
    const auto stone = [&](double x, double y, double size) {
        DrawBoulder(canvas, x, y, size, size * .8, unsigned(size), dress.isRuin);
    };
    // These three stones lie behind the flowers, and two smaller ones follow after them. That is
    // why the tufts at y = -54 and -46 seem to grow on top of the two big stones, while the last
    // stones stand in front of the bed.
    stone(-34, -24, 50);
    stone(30, -28, 62);
    stone(64, -16, 34);
    const auto tuft = [&](double x, double y, int kind) {
        for (int i = 0; i < 5; ++i)
            canvas.Oval(x + (i - 2) * 7., y + std::abs(i - 2) * 1.5, 7, 5).Fill(i % 2 ? Rgb(0x5BA845) : Rgb(0x4B9440));
        // `i * 3 % 4` gives 0, 3, 2, 1, 0, so the five blossoms stand 6, 12, 10, 8 and 6 above y.
        // The leaves beneath them droop towards the ends, by 3 at the outermost.
        for (int i = 0; i < 5; ++i)
            DrawFlower(canvas, x + (i - 2) * 7.4, y - 6 - (i * 3 % 4) * 2., 3.5, petals[size_t(kind)]);
    };
    if (!dress.isRuin) {
        tuft(-62, -20, 0);
        tuft(-4, -22, 2);
        tuft(60, -6, 1);
        tuft(-36, -6, 3);
        tuft(12, -2, 4);
        tuft(30, -54, 1);
        tuft(-34, -46, 5);
    }
    stone(-72, -4, 30);
    stone(36, 2, 26);
    canvas.Rect({-7, -34, 5, 36}, 2).Fill(Wood.dark);
    canvas.Rect({-26, -48, 43, 19}, 4).Fill(Lit(-48, -29, dress.colours.roof));
    DrawEmoji(canvas, "🌸", -5, -39, 15, 0);
}

// The place that is nearest to the sky.
void DrawStarTerrace(Canvas& canvas, const Dress& dress)
{
    const Colour roof = dress.colours.roof;
    DrawShadow(canvas, 252, 20);
    for (const double x : {-124., -62., 0., 62., 124.})
        canvas.Rect({x - 7, -34, 14, 36}, 3).Fill(Larch.dark);
    canvas.Lines({{-120, -72}, {120, -72}, {152, -30}, {-152, -30}})
        .Close()
        .Fill(Down(-72, -30, {Larch.light, Mix(Larch.light, White, .25)}));
    // The seams divide both edges of the floor into ten: 240 / 10 = 24 at the back and 304 / 10 =
    // 30.4 at the front. Spreading towards the viewer, they give the floor its depth.
    for (int i = 1; i < 10; ++i)
        canvas.Move(-120 + i * 24., -72).Line(-152 + i * 30.4, -30).Stroke(Larch.main, 2);
    canvas.Rect({-154, -32, 308, 13}, 4).Fill(Lit(-32, -19, Larch.main));
    for (double x = -118; x <= 118; x += 23.6) { // the railing behind
        canvas.Rect({x - 2.5, -106, 5, 36}, 2).Fill(White);
        // Panels reach from one post to the next, so the last post, at about 118, must not get
        // one. The limit of 110 lies between it and the post before at 94.4, with room for the
        // rounding that builds up in `x`.
        if (dress.look == 1 && x < 110) // crossed
            canvas.Move(x, -104).Line(x + 23.6, -72).Move(x + 23.6, -104).Line(x, -72).Stroke(White, 3.4);
        if (dress.look == 2 && x < 110) // boards
            canvas.Rect({x + 4, -104, 15.6, 34}, 3).Fill(Lit(-104, -70, dress.colours.awning));
    }
    canvas.Rect({-122, -110, 244, 7}, 3).Fill(White);
    if (!dress.isRuin) {
        const Colour glass[] = {Honey.light, Rgb(0xFBC66A), Rgb(0xFFE9A0)};
        canvas.Move(-120, -150).Curve(-60, -120, 60, -120, 120, -150).Stroke(Bark, 2.4);
        for (int i = 0; i < 7; ++i) {
            // The lights follow the sag of the wire on a parabola that is lowest in the middle: y
            // is -129 at x = 0 and -129 - 15 * .64 = -138.6 at x = 96. 14400 is 120 squared, with
            // 120 being where the poles stand.
            const double x = -96 + i * 32, y = -129 - 15 * x * x / 14400.;
            DrawLampShine(canvas, x, y, 15);
            if (dress.look == 0)
                canvas.Star(x, y, 9, 5, .5).Fill(glass[i % 3]);
            else if (dress.look == 1)
                canvas.Oval(x, y + 2, 8, 9).Fill(i % 2 ? dress.colours.awning : glass[i % 3]);
            else
                canvas.Lines({{x - 9, y - 4}, {x + 9, y - 4}, {x, y + 13}})
                    .Close()
                    .Fill(i % 2 ? dress.colours.roof : glass[i % 3]);
        }
        for (const double x : {-120., 120.})
            canvas.Rect({x - 3, -154, 6, 84}, 2).Fill(Wood.dark);
    }
    for (const double x : {-26., 0., 26.})
        canvas.Move(0, -92).Line(x, -44).Stroke(Wood.dark, 6);
    // The origin moves to near the top of the tripod, so the tube turns about the place where it
    // rests. Everything after this line is in the tube's own frame. The negative angle lifts the
    // wide end on the right towards the sky; in a ruin it sinks.
    Inside tube(canvas, 0, -98, 1, dress.isRuin ? .3 : -.62);
    canvas.Rect({-46, -15, 62, 30}, 8).Fill(Down(-15, 15, {Mix(roof, White, .45), roof}));
    canvas.Rect({10, -19, 58, 38}, 8).Fill(Down(-19, 19, {Mix(roof, White, .45), roof}));
    canvas.Rect({62, -22, 13, 44}, 5)
        .Rect({4, -20, 9, 40}, 3)
        .Rect({-56, -10, 14, 20}, 4)
        .Fill(Down(-20, 20, {Brass.light, Brass.dark}));
}

void DrawWheel(Canvas& canvas, double x, double radius)
{
    // The middle lies one radius above 0, so a wheel of any size touches y = 0.
    canvas.Oval(x, -radius, radius, radius).Fill(Rgb(0x3B3F52));
    canvas.Oval(x, -radius, radius * .66, radius * .66).Fill(Rgb(0x8C9AAA));
    canvas.Oval(x, -radius, radius * .24, radius * .24).Fill(Honey.light);
}

// First class, on a siding, lived in: curtains, a stovepipe, a doormat.
void DrawCarriage(Canvas& canvas, const Dress& dress)
{
    const Colour body = dress.colours.roof, cream = Rgb(0xFFF3DC);
    DrawShadow(canvas, 288, 18);
    for (int i = 0; i < 13; ++i)
        canvas.Rect({-176 + i * 28., -4, 15, 12}, 3).Fill(Larch.dark);
    canvas.Rect({-180, -6, 360, 6}, 2).Fill(Rgb(0x9FB0BF));
    for (const double x : {-120., -84., 84., 120.})
        DrawWheel(canvas, x, 17);
    canvas.Rect({-160, -34, 320, 13}, 4).Fill(Rgb(0x4A4458));
    canvas.Rect({-156, -122, 312, 92}, 9).Fill(Down(-122, -30, {Mix(body, White, .28), body}));
    canvas.Rect({-156, -118, 312, 42}).Fill(cream);
    canvas.Rect({-154, -54, 308, 4}).Rect({-154, -42, 308, 3}).Fill(Brass.main);
    const double arch = dress.look == 1 ? 14 : 3; // of the windows
    // The places leave out -52 to -6, where the door goes. A window added there would be hidden,
    // since the door is painted after this loop.
    for (const double x : {-124., -80., 20., 64., 108.}) {
        canvas.Rect({x - 17, -114, 34, 36}, arch + 2).Fill(Brass.dark);
        canvas.Rect({x - 14, -111, 28, 30}, arch)
            .Fill(dress.isRuin ? Paint(Gloom) : Down(-111, -81, {Rgb(0xFFF3C4), Rgb(0xFAD27E)}));
        // A ruin's window stays dark and bare; skipping ahead also passes over the curtains.
        if (dress.isRuin)
            continue;
        // Multiplying by `side` mirrors one curtain, so left and right stay alike. Each hangs from
        // the upper corner and is gathered towards the frame.
        for (const double side : Sides) // curtains
            canvas.Move(x + side * 14, -111)
                .Line(x + side * 2, -111)
                .Curve(x + side * 5, -98, x + side * 12, -92, x + side * 14, -86)
                .Close()
                .Fill(dress.colours.awning);
    }
    canvas.Rect({-52, -118, 46, 90}, 6).Fill(Mix(body, Bark, .3)); // the door and its steps
    canvas.Rect({-47, -113, 36, 40}, 5).Fill(dress.isRuin ? Gloom : Rgb(0xFCE09A));
    canvas.Oval(-15, -60, 3.4, 3.4).Fill(Brass.light);
    canvas.Rect({-56, -30, 54, 9}, 3).Rect({-62, -15, 66, 9}, 3).Fill(Larch.main);
    canvas.Oval(64, -61, 10, 10).Fill(Brass.main);
    Write(canvas, "1", 64, -61, 15, Mix(body, Bark, .4), Align::Middle);
    if (!dress.isRuin) {
        canvas.Rect({-60, -4, 62, 11}, 3).Fill(Rgb(0xC9A05C));
        canvas.Rect({-55, -2, 52, 7}, 2).Stroke(Rgb(0x9A6F38), 2);
        // The steam comes before the stovepipe, whose mouth is at about -170, so the pipe covers
        // the lowest part of the cloud.
        DrawSteam(canvas, 92, -176, .62);
    }
    DrawSnowed(canvas, [&](Canvas& inner) {
        // Pipe and raised middle must come before the curved roof, which hides their feet. The
        // raised part goes from -160 to -136 and the roof's crown is at -148, so 12 of it shows.
        inner.Rect({82, -164, 15, 34}, 3).Rect({77, -170, 25, 8}, 3).Fill(Rgb(0x5E6678));
        if (dress.look == 2) // a raised middle with small panes
            inner.Rect({-118, -160, 190, 24}, 6).Fill(Lit(-160, -136, Mix(body, Rgb(0x6B7488), .5)));
        inner.Move(-168, -118).Curve(-164, -146, -128, -148, 0, -148).Curve(128, -148, 164, -146, 168, -118).Close();
        inner.Fill(Lit(-148, -118, Mix(body, Rgb(0x6B7488), .5)));
        inner.Rect({-170, -122, 340, 8}, 4).Fill(Mix(body, Bark, .45));
    });
}

// It seats forty, and bends a little.
void DrawLongTable(Canvas& canvas, const Dress& dress)
{
    DrawShadow(canvas, 284, 16);
    // Shared by boards, cloth and dishes, so that all of them bend alike. The offset is 5 in the
    // middle and about -4.8 at x = 176: the table sags by nearly 10 between its ends and its
    // middle. It depends on x alone, so two boards at different heights run parallel.
    const auto bent = [](double x) { return 5 * std::cos(x / 62.); };
    // Goes along the upper edge from left to right in steps of 10 and back along the lower one,
    // which makes one closed shape of even thickness. `y` is the upper edge before the bend is
    // added.
    const auto board = [&](double half, double y, double thick, const Paint& paint) {
        canvas.Move(-half, y + bent(-half));
        for (double x = -half; x <= half; x += 10)
            canvas.Line(x, y + bent(x));
        for (double x = half; x >= -half; x -= 10)
            canvas.Line(x, y + thick + bent(x));
        canvas.Close().Fill(paint);
    };
    board(168, -66, 9, Larch.main); // the far bench
    for (const double x : {-140., -48., 48., 140.})
        canvas.Rect({x - 5, -44, 10, 40}, 3).Fill(Larch.dark);
    board(176, -56, 24, dress.isRuin ? Paint(Larch.main) : Paint(Paper));
    if (!dress.isRuin) {
        // 22 patches of 16 cover the 352 of the table top, and two rows of 12 its thickness of 24;
        // the odd sums make the checks. Each patch stays upright and is lowered by the bend at its
        // own middle, which is 8 to the right of its left edge.
        for (int i = 0; i < 22; ++i)
            for (int row = 0; row < 2; ++row)
                if ((i + row) % 2)
                    canvas.Rect({-176 + i * 16., -56 + row * 12. + bent(-168 + i * 16.), 16, 12})
                        .Fill(dress.colours.awning.Fade(.82));
        // The hem starts 2 above the lower edge of the cloth at -32, so no gap can open between
        // them.
        board(176, -34, 9, Mix(dress.colours.awning, Bark, .2));
        const std::string dishes[] = {"🥣", "🍞", "🧀", "🥧", "🍲", "🥨", "🍎"};
        // Seven dishes stand 48 apart from -144 to 144. The candles that follow, at -120, -24 and
        // 72, each fall midway between two of them. A change to one row needs a look at the other.
        for (int i = 0; i < 7; ++i)
            DrawEmoji(canvas, dishes[i], -144 + i * 48., -62 + bent(-144 + i * 48.), 30, .1);
        for (const double x : {-120., -24., 72.}) {
            DrawLampShine(canvas, x, -82, 16);
            canvas.Rect({x - 3, -78, 6, 22}, 2).Fill(White);
            canvas.Oval(x, -84, 3, 5.5).Fill(Honey.main);
        }
    }
    for (const double x : {-130., 0., 130.})
        canvas.Rect({x - 4, -14, 8, 16}, 2).Fill(Larch.dark);
    board(164, -21, 10, Lit(-21, -8, Larch.light));
}

// Far too long: three stands hold it.
void DrawLongHorn(Canvas& canvas, const Dress& dress)
{
    DrawShadow(canvas, 318, 12);
    for (const double x : {-110., -12., 84.}) {
        if (dress.isRuin && x > 50)
            continue;
        // The forks lie lower towards the bell, as the horn slopes: about -54 at the first stand,
        // -41 at the second and -27 at the third. A ruin has lost the third, and its horn tips by
        // .05.
        const double top = -60 + (x + 150) * .14;
        canvas.Move(x - 14, 0).Line(x, top + 6).Line(x + 14, 0).Stroke(Larch.dark, 6);
        // From 0 to Pi the arc is the lower half of a circle, a cradle open at the top. The horn
        // is drawn later and so seems to lie in it.
        canvas.Arc(x, top, 10, 0, Pi).Stroke(Larch.main, 5);
    }
    Inside horn(canvas, 0, 0, 1, dress.isRuin ? .05 : 0);
    // The outline runs along the upper side to the bell, up to its mouth and across, then back
    // along the lower side. The mouthpiece end is just 8 high, and the two sides drift apart
    // towards the bell.
    canvas.Move(-166, -70).Line(90, -30).Curve(118, -26, 128, -32, 138, -62).Line(176, -50);
    canvas.Curve(164, -6, 128, 2, 88, -12).Line(-166, -62).Close();
    canvas.Fill(dress.isRuin ? Down(-70, 0, {Larch.main, Larch.dark}) // dark below the snow
                             : Down(-70, 0, {Larch.light, Rgb(0xD9A06A), Larch.main}));
    // The bands grow with the horn, because their lower end falls faster than the upper, .185
    // against .15. At x = -138 a band goes from -62.8 to -52.8, at x = 72 from -31.3 to -14.
    for (const double x : {-138., -84., -30., 24., 72.})
        canvas.Move(x, -67 + (x + 166) * .15).Line(x + 2, -58 + (x + 166) * .185).Stroke(dress.colours.roof, 8);
    if (!dress.isRuin) {
        // The painted bell repeats the end of the horn's outline nearly point for point, so a
        // change to that curve has to be made in both places.
        canvas.Move(98, -28).Curve(119, -28, 129, -34, 138, -62).Line(176, -50);
        canvas.Curve(164, -6, 128, 2, 96, -11).Close().Fill(Lit(-62, 0, dress.colours.roof));
    }
    canvas.Oval(157, -56, 21, 8, .3).Fill(Rgb(0x6E3A24));
    canvas.Rect({-176, -73, 14, 14}, 5).Fill(Brass.main);
    canvas.Move(-150, -66).Line(88, -27).Stroke(White.Fade(.4), 3);
    if (!dress.isRuin) { // painted flowers on the bell
        DrawFlower(canvas, 134, -24, 4, Rgb(0xFFD45C));
        DrawFlower(canvas, 120, -14, 3.4, White);
        DrawEmoji(canvas, "🎵", 186, -86, 30, 0);
    }
}

// Seen from above; its origin is the middle.
void DrawTurntable(Canvas& canvas, const Dress& dress)
{
    const Colour rim = dress.isRuin ? Rock.main : dress.colours.roof;
    canvas.Oval(3, 6, 106, 64).Fill(GroundShade.Fade(.25));
    canvas.Oval(0, 2, 106, 63).Fill(Rock.dark);
    canvas.Oval(0, -2, 105, 62).Fill(Rock.light);
    canvas.Oval(0, 0, 92, 53).Fill(Mix(Rock.dark, Ink, .3));
    // The pit's floor is smaller than its opening and sits 3 lower. That leaves 7 of the dark wall
    // visible at the back but 1 at the front, which makes the pit look deep.
    canvas.Oval(0, 3, 90, 49).Fill(Down(-50, 52, {Mix(Rock.main, Rock.dark, .5), Rock.main}));
    canvas.Oval(0, 3, 74, 39).Stroke(Rgb(0xDCE6EE), 4);
    // All that follows is in the bridge's frame, so a ruin's turn of .35 carries planks, rails,
    // rims and all along, while the pit stays where it is.
    Inside bridge(canvas, 0, 0, 1, dress.isRuin ? .35 : 0);
    canvas.Rect({-92, -27, 184, 56}, 6).Fill(Night.Fade(.2));
    canvas.Rect({-92, -30, 184, 54}, 6).Fill(Lit(-30, 24, Larch.main));
    // Eleven planks of 12, set 16.4 apart, run from -88 to 88 and leave a margin of 4 at both
    // ends. The rails come next, as they lie on top.
    for (int i = 0; i < 11; ++i)
        canvas.Rect({-88 + i * 16.4, -28, 12, 50}, 2).Fill(i % 3 ? Larch.light : Mix(Larch.light, White, .2));
    for (const double y : {-19., 13.}) {
        canvas.Rect({-92, y - 1, 184, 8}, 2).Fill(Rgb(0x6B6660));
        canvas.Rect({-92, y - 2, 184, 4.5}, 2).Fill(Rgb(0xE6E9EE));
    }
    for (const double y : {-33., 21.})
        canvas.Rect({-92, y, 184, 8}, 4).Fill(rim);
    if (dress.isRuin)
        return;
    canvas.Move(80, -34).Line(112, -52).Stroke(Larch.dark, 7); // the lever by which one turns it
    canvas.Oval(113, -53, 6, 6).Fill(Rgb(0xE4525F));
}

// Of packed snow, with candles in them.
void DrawSnowLanterns(Canvas& canvas, const Dress& dress)
{
    DrawShadow(canvas, 180, 14);
    // Called from within a lantern, so `foot` and `size` count in that lantern's frame and the
    // scales multiply: 1.15 inside a lantern of 1.12 gives about 1.29.
    const auto flame = [&](double foot, double size) {
        Inside here(canvas, 0, foot, size);
        canvas.Rect({-5, -4, 10, 11}, 2).Fill(Paper);
        canvas.Move(0, -26).Curve(4, -18, 9, -14, 8, -9).Curve(7, -2, -7, -2, -8, -9).Curve(-9, -14, -4, -18, 0, -26);
        canvas.Fill(Rgb(0xFFD23E));
        canvas.Oval(0, -9, 4, 5.5).Fill(Rgb(0xFFFBE0));
    };
    const auto lantern = [&](double x, double foot, double size) {
        // Each lantern is drawn about its own foot, and the returns below leave only this one, not
        // the whole group.
        Inside here(canvas, x, foot, size);
        if (dress.look == 2) { // of clear ice
            canvas.Rect({-22, -56, 44, 56}, 7)
                .FillAndStroke(Down(-56, 0, {Rgb(0xC4E8F6), Rgb(0xFFC766), Rgb(0x7DBBDC)}), DeepSnowShade, 2.4);
            flame(-12, 1.15);
            canvas.Rect({-26, -62, 52, 10}, 5).Fill(Down(-62, -52, {Snow, SnowShade}));
            canvas.Move(-15, -44).Line(-15, -16).Stroke(White.Fade(.8), 4);
            return;
        }
        if (dress.look == 1) { // a little house of snow
            canvas.Move(-38, 0).Curve(-38, -66, 38, -66, 38, 0).Close();
            canvas.FillAndStroke(Down(-50, 0, {Snow, SnowShade, DeepSnowShade}), DeepSnowShade, 2.4);
            // The seams between the blocks are shorter higher up, 35 to each side at -15 and 28 at
            // -30, to stay within the dome.
            for (const double y : {-15., -30.})
                canvas.Move(y < -20 ? -28 : -35, y).Line(y < -20 ? 28 : 35, y).Stroke(DeepSnowShade, 2);
        } else {
            constexpr int Rows = 4;
            for (int row = 0; row < (dress.isRuin ? 2 : Rows); ++row) {
                // The rows hold 4, 3, 2 and 1 balls, and a ruin keeps the lower two. Dividing by
                // `2.` keeps the half, so even rows are centred as well: four balls lie at -28.5,
                // -9.5, 9.5 and 28.5.
                const int balls = Rows - row;
                for (int i = 0; i < balls; ++i) {
                    const double bx = (i - (balls - 1) / 2.) * 19, by = -9 - row * 15.;
                    canvas.Oval(bx, by + 1, 11, 10.4).Fill(Mix(DeepSnowShade, SlateShade, .2));
                    canvas.Oval(bx, by, 10, 9.2).Fill(Down(by - 9, by + 9, {Snow, Snow, SnowShade, DeepSnowShade}));
                }
            }
        }
        if (dress.isRuin)
            return;
        // The glowing mouth is painted over the finished snow, so balls and seams need not leave
        // room for it. The flame follows and stands inside.
        canvas.Move(-16, 1).Line(-16, -16).Curve(-15, -40, 15, -40, 16, -16).Line(16, 1).Close();
        canvas.FillAndStroke(Down(-34, 1, {Rgb(0xB4501E), Rgb(0xF08A2C)}), Rgb(0xFFD58A), 2.4);
        flame(-6, 1);
    };
    // The order is the depth: the small lantern with the highest foot comes first, and the two
    // nearer ones may cover it.
    constexpr std::tuple<double, double, double> Places[] = {{-14, -6, .86}, {-62, 0, 1}, {52, -2, 1.12}};
    // A pass of its own, since a light drawn along with its lantern would lie over the ones
    // already finished. The three discs shrink from 48 to 32 and overlap, so the shine is
    // strongest in the middle.
    for (const auto& [x, foot, size] : Places) // their light, behind them all
        for (const double radius : {48., 40., 32.})
            if (!dress.isRuin)
                canvas.Oval(x, foot - 26 * size, radius * size, radius * size * .94).Fill(Rgb(0xFFB845).Fade(.16));
    for (const auto& [x, foot, size] : Places)
        lantern(x, foot, size);
}

void DrawSignal(Canvas& canvas, const Dress& dress)
{
    DrawShadow(canvas, 60, 9);
    canvas.Rect({-18, -14, 36, 16}, 5).Fill(Rock.main);
    canvas.Rect({-6, -214, 12, 204}, 4).Fill(Down(-214, -10, {White, Rgb(0xDDE4EC)}));
    for (double y = -70; y > -190; y -= 18)
        canvas.Move(-14, y).Line(14, y).Stroke(Rgb(0x8C9AAA), 4);
    canvas.Rect({-18, -192, 36, 8}, 3).Fill(Rgb(0x5E6678));
    canvas.Oval(0, -218, 8, 9).Fill(Brass.main);
    {
        // The arm turns about its bolt, 196 up on the mast. A negative angle raises it; in a ruin
        // it hangs down steeply. The brace around it ends this frame, so the lamp is placed from
        // the mast's foot again.
        Inside arm(canvas, 0, -196, 1, dress.isRuin ? 1.2 : -.55);
        // The third point, at 77 between two at 84, cuts a notch into the arm's end.
        canvas.Lines({{-16, -12}, {84, -13}, {77, 0}, {84, 13}, {-16, 12}}).Close().Fill(Lit(-13, 13, Rgb(0xDE4550)));
        canvas.Rect({56, -13, 11, 26}).Fill(White);
        canvas.Oval(0, 0, 7, 7).Fill(Rgb(0x5E6678));
    }
    canvas.Rect({8, -166, 24, 34}, 7).Fill(Rgb(0x4A4458)); // its lamp
    if (!dress.isRuin)
        canvas.Oval(20, -149, 18, 18).Oval(20, -149, 13, 13).Fill(Rgb(0x9BE88A).Fade(.4));
    canvas.Oval(20, -149, 8, 8).Fill(dress.isRuin ? Glimmer : Rgb(0x6FD36A));
    canvas.Rect({-24, -58, 48, 26}, 4).Fill(Lit(-58, -32, dress.colours.roof));
    Write(canvas, "HL", 0, -45, 17, Paper, Align::Middle);
}

// Its origin is the middle of the gorge. Round logs, and a rope for the hands.
void DrawGorgeBridge(Canvas& canvas, const Dress& dress)
{
    for (int i = 0; i < 15; ++i) {
        // A ruin lacks the six logs 5 to 10, which leaves a hole from about -41 to 54.
        if (dress.isRuin && i >= 5 && i < 11)
            continue;
        // Each log has its own origin and a slight tilt that goes through -1, 0 and 1 times .012,
        // or times .07 in a ruin, so they do not look ruled.
        Inside log(canvas, 0, -118 + i * 15.6, 1, dress.isRuin ? (i % 3 - 1) * .07 : (i % 3 - 1) * .012);
        canvas.Rect({-58, 5, 124, 15}, 6).Fill(Night.Fade(.22));
        canvas.Rect({-64, 0, 128, 14.6}, 7).Fill(Down(0, 15, {Mix(Larch.light, White, .2), Larch.main}));
        canvas.Oval(-62, 7, 5, 7).Oval(62, 7, 5, 7).Fill(CutWood);
        // Logs 1, 5, 9 and 13 carry some snow. The remainder scatters it: the patches begin at
        // -17, -29, -41 and -53.
        if (i % 4 == 1)
            canvas.Rect({i * 37 % 80 - 54., 1, 30, 5}, 2.5).Fill(Snow.Fade(.9));
    }
    for (const double side : Sides) {
        const double x = side * 68;
        for (const double y : {-112., -6., 100.}) {
            const Colour post = dress.isRuin ? Larch.main : dress.colours.roof;
            canvas.Rect({x - 7, y - 44, 14, 52}, 6).Fill(Down(y - 44, y + 8, {Mix(post, White, .2), Shaded(post)}));
            canvas.Oval(x, y - 45, 8.5, 5).Fill(Snow);
        }
        if (dress.isRuin)
            continue;
        for (const double up : {34., 16.}) {
            // Each rope is two curves that meet at the middle post, as the posts stand at -112, -6
            // and 100. It is tied at the same height `up` on all three and bows outwards and down
            // in between. The upper rope, at 34, is the thick one in the look's colour.
            canvas.Move(x, -112 - up).Curve(x + side * 9, -80 - up + 18, x + side * 9, -40 - up + 18, x, -6 - up);
            canvas.Curve(x + side * 9, 26 - up + 18, x + side * 9, 66 - up + 18, x, 100 - up);
            canvas.Stroke(up > 20 ? dress.colours.roof : Linen, up > 20 ? 7 : 4);
        }
    }
}

using enum LandmarkDrawing::Decay;
// The entries are filled in by position, so the values must keep the order of the struct's
// members; those without a last number take its default. `Frosted` goes with the two that are
// drawn about their middle, `Snowed` with those that stand on their foot.
constexpr LandmarkDrawing Drawings[] = {
    {"lamp house", 112, 304, 26, Snowed, DrawLampHouse, BuildingScale},
    {"hot spring", 176, 186, 26, Snowed, DrawHotSpring, 1.1},
    {"wood stack", 92, 108, 20, Snowed, DrawWoodStack},
    {"log bench", 86, 88, 20, Snowed, DrawLogBench},
    {"framed bell", 80, 206, 20, Snowed, DrawFramedBell},
    {"weather house", 168, 246, 26, Snowed, DrawWeatherHouse, BuildingScale},
    {"rock garden", 104, 94, 22, Snowed, DrawRockGarden},
    {"star terrace", 168, 180, 26, Snowed, DrawStarTerrace, 1.1},
    {"first-class carriage", 186, 242, 24, Snowed, DrawCarriage, 1.1},
    {"long table", 186, 108, 22, Snowed, DrawLongTable},
    {"long horn", 206, 108, 20, Snowed, DrawLongHorn},
    {"turntable", 122, 76, 76, Frosted, DrawTurntable},
    {"snow lanterns", 124, 90, 22, Snowed, DrawSnowLanterns},
    {"signal", 92, 264, 20, Snowed, DrawSignal},
    {"gorge bridge", 92, 168, 132, Frosted, DrawGorgeBridge},
};

} // namespace

std::span<const LandmarkDrawing> MountainSights()
{
    // A view of the static table above: nothing is copied, and it stays valid as long as the
    // program runs.
    return Drawings;
}

} // namespace fernhill::art
