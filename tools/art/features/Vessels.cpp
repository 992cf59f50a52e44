/*
 * Draws a named container with its goods at one of four levels. Vessel::Find looks the name up in
 * a fixed table, whose rows join the places of the goods, a colour for each level, and a pair of
 * functions for what lies behind the goods and what lies before them. Vessel::Draw then sets the
 * origin and scale, turns the level's colour into a tone, and paints from back to front: shadow,
 * back, goods, front, goods that lie ahead, and a bow at the last level. The order matters, as
 * later paint is what hides the lower part of the goods.
 */
#include "art/features/Vessels.h"

#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Marks.h"

#include <algorithm>
#include <cmath>

// All are drawn around the middle of a cell of 136. The vessel fills most of it, with a strong outline; a few large
// goods peep out of its opening at the height Brim, and what stands below it hides them.
namespace fernhill::art {
namespace {

// Levels count from 0 and index arrays of four: the colours and places of each row, Stages in
// Vessel::Draw, and Widths and Levels in JarFront. Another level needs an entry in each of them.
constexpr size_t Top = 3; // the last level
constexpr double Brim = -26, Ground = 52, Outline = 4;
constexpr double PotBrim = -8; // lower, as its plant is what one knows it by
constexpr Colour DarkMetal = Rgb(0x5D5A58);
constexpr Tone Gold{Rgb(0xFFF0A6), Rgb(0xF2A81E), Rgb(0xA9701C)};

// Makes three shades from one colour, moving 42 percent towards white or towards a dark brown. For
// 0xD9A05C the red of 217 becomes about 233 in the light shade and about 150 in the dark one.
Tone ToneOf(unsigned colour)
{
    const Colour main = Rgb(colour);
    return {Mix(main, White, .42), main, Mix(main, Rgb(0x3A2418), .42)};
}

// Returns a reference, either to Gold or to the very tone passed in, so the result must not
// outlive that argument; do not pass a temporary and keep the result.
const Tone& RimTone(const Tone& tone, size_t level)
{
    return level == Top ? Gold : tone;
}

// ---- Shared parts

// Wide at its opening, round at its foot.
Canvas& TaperedPath(Canvas& canvas, double top, double foot)
{
    // Only lays the path; the caller fills, clips or strokes it, and lays it anew for each of
    // these. Both measures are half widths. The opening sags by three quarters of the 15 given to
    // its control points, to about -14.8 in the middle.
    canvas.Move(-top, Brim).Curve(-top + 6, Brim + 15, top - 6, Brim + 15, top, Brim).Line(foot, 46);
    return canvas.Curve(foot - 12, 55, 12 - foot, 55, -foot, 46).Close();
}

void DrawRim(Canvas& canvas, double width, const Tone& tone)
{
    // The strokes shrink and move up, so the dark edge is thicker below: the dark one spans -7.5
    // to 9.5 around the curve, the main one -5.75 to 5.75. That leaves 1.75 of dark above and 3.75
    // below.
    for (const auto& [down, colour, thickness] :
         {std::tuple(1., tone.dark, 17.), {0., tone.main, 11.5}, {-2., tone.light, 5.}})
        canvas.Move(-width, Brim + down)
            .Curve(8 - width, Brim + 16 + down, width - 8, Brim + 16 + down, width, Brim + down)
            .Stroke(colour, thickness);
}

// The second oval is flatter and sits lower, which leaves a dark band of 7 at the far edge and
// only 1 at the near one, like shade under the rim.
void DrawInside(Canvas& canvas, double width, Colour colour)
{
    canvas.Oval(0, Brim - 1, width, 15).Fill(Mix(colour, Night, .35));
    canvas.Oval(0, Brim + 2, width - 5, 11).Fill(colour);
}

void DrawHandle(Canvas& canvas, double width, double height, const Tone& tone, double thickness)
{
    canvas.Move(-width, Brim).Curve(-width, Brim - height, width, Brim - height, width, Brim);
    canvas.StrokeTwice(tone.dark, thickness + 4, tone.main, thickness);
}

// A box with its edge at the opening, lit from above.
void DrawBox(Canvas& canvas, double halfWidth, double radius, const Tone& tone)
{
    // The box runs from 2 above Brim down to Ground, 80 in all. Naming the main colour twice ends
    // the fade halfway down, so the lower half stays even.
    const Box box{-halfWidth, Brim - 2, 2 * halfWidth, Ground - Brim + 2};
    canvas.Rect(box, radius).Fill(tone.dark);
    canvas.Rect(box.Inset(Outline, Outline, Outline, 7), radius - 3)
        .Fill(Down(box.y, box.Bottom(), {tone.light, tone.main, tone.main}));
}

// Spans -32 to -15 and so covers the top edge of a box, which lies at -28, along with straps that
// begin at Brim. It has to be drawn after them.
void DrawLedge(Canvas& canvas, double halfWidth, const Tone& tone)
{
    const Box ledge{-halfWidth, Brim - 6, 2 * halfWidth, 17};
    canvas.Rect(ledge, 8).Fill(tone.dark);
    canvas.Rect(ledge.Inset(3, 3, 3, 5), 5).Fill(Down(ledge.y, ledge.Bottom(), {tone.light, tone.main}));
}

// ---- Baskets

void Weave(Canvas& canvas, double top, const Tone& tone)
{
    TaperedPath(canvas, top, 44).Fill(Mix(tone.main, tone.dark, .6));
    {
        // The clip must end before the outline is stroked: half of that stroke lies outside the
        // path and would be cut away, leaving the outline 2 thick instead of 4.
        Inside clipped(canvas);
        TaperedPath(canvas, top, 44).Clip();
        constexpr double Block = 17; // two strips across, then two upright
        for (int row = 0; row < 5; ++row)
            for (int column = -4; column < 4; ++column)
                for (int strip = 0; strip < 2; ++strip) {
                    const double x = column * Block, y = Brim + 8 + row * Block, next = strip * Block / 2;
                    // The columns start below zero, where % gives -1 for odd sums, as for row 0
                    // and column -3. Turning the result into a bool accepts both signs; comparing
                    // it with 1 would break the pattern on the left.
                    const bool isUpright = (row + column) % 2;
                    // A strip is 8.5 less 1.2 wide, and the fill beneath shows through the gap as
                    // a dark seam. Its length is a block plus 1, so that it slightly overlaps its
                    // neighbours.
                    const Box box = isUpright ? Box{x + next, y - 1, Block / 2 - 1.2, Block + 1}
                                              : Box{x - 1, y + next, Block + 1, Block / 2 - 1.2};
                    canvas.Rect(box, 3).Fill(isUpright ? tone.main : Mix(tone.light, tone.main, .2));
                }
    }
    TaperedPath(canvas, top, 44).Stroke(tone.dark, Outline);
}

void BasketBack(Canvas& canvas, const Tone&, size_t)
{
    DrawInside(canvas, 54, Rgb(0x7E4E26));
}

void BasketFront(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawHandle(canvas, 48, 58, tone, 8); // before the goods, so that a full basket stays one
    Weave(canvas, 54, tone);
    DrawRim(canvas, 54, RimTone(tone, level));
}

void CreelBack(Canvas& canvas, const Tone& tone, size_t)
{
    DrawInside(canvas, 48, Mix(tone.dark, Night, .3));
}

void CreelFront(Canvas& canvas, const Tone& tone, size_t level)
{
    Weave(canvas, 48, tone);
    DrawRim(canvas, 48, RimTone(tone, level));
    DrawFishingRod(canvas); // it leans against the basket
}

void NestBack(Canvas& canvas, const Tone& tone, size_t)
{
    DrawInside(canvas, 52, Mix(tone.dark, Night, .2));
}

void NestFront(Canvas& canvas, const Tone& tone, size_t level)
{
    const auto bowl = [&]() -> Canvas& {
        return canvas.Move(-58, Brim)
            .Curve(-40, Brim + 15, 40, Brim + 15, 58, Brim)
            .Curve(60, 30, 34, 50, 0, 50)
            .Curve(-34, 50, -60, 30, -58, Brim);
    };
    // Drawn before the bowl, whose fill hides their inner ends and makes them seem to come out of
    // the weave.
    for (const int side : {-1, 1}) { // ends that stick out
        canvas.Move(side * 48, 2).Line(side * 66, -8).Stroke(tone.dark, 6);
        canvas.Move(side * 46, 20).Line(side * 62, 20).Stroke(tone.dark, 6);
    }
    bowl().Fill(Down(Brim, Ground, {tone.main, tone.dark}));
    {
        const Inside clipped(canvas, bowl);
        Dice dice(11);
        const Colour twigs[] = {tone.light, tone.main, tone.dark, Mix(tone.light, White, .3)};
        for (int twig = 0; twig < 34; ++twig) {
            // A twig is 42 long and may start well outside the bowl, so that the edges are as full
            // as the middle; the clip cuts off the rest. The bend is kept because both control
            // points share it.
            const double x = dice.Between(-62, 34), y = dice.Between(Brim + 12, 50), bend = dice.Between(-8, 8);
            canvas.Move(x, y).Curve(x + 12, y + bend, x + 28, y + bend, x + 42, y + dice.Between(-10, 10));
            canvas.Stroke(twigs[twig % 4], 5.5);
        }
    }
    bowl().Stroke(tone.dark, Outline);
    DrawRim(canvas, 56, RimTone(tone, level));
}

// ---- Pails, pots and jars

void PailBack(Canvas& canvas, const Tone&, size_t)
{
    DrawInside(canvas, 54, Rgb(0x4F6470));
}

void PailFront(Canvas& canvas, const Tone& tone, size_t level)
{
    TaperedPath(canvas, 54, 38).Fill(tone.main);
    {
        Inside clipped(canvas);
        TaperedPath(canvas, 54, 38).Clip();
        canvas.Rect({20, Brim, 40, 90}).Fill(tone.dark.Fade(.35)); // round: lit at the left, dark at the right
        canvas.Rect({-38, Brim, 15, 90}).Fill(White.Fade(.55));
    }
    TaperedPath(canvas, 54, 38).Stroke(tone.dark, Outline);
    DrawRim(canvas, 54, RimTone(tone, level));
    const Colour wire = Rgb(0x50636E);
    // The wire sags to 20 in the middle, and the wooden grip from 11 to 24 is laid over it there.
    // The two discs afterwards hide the ends of the wire.
    canvas.Move(-54, Brim + 4)
        .Curve(-48, 34, 48, 34, 54, Brim + 4)
        .StrokeTwice(wire, 6, Rgb(0xD5E0E5), 2.5); // its handle hangs down
    canvas.Rect({-18, 11, 36, 13}, 6).Fill(Wood.dark);
    canvas.Rect({-15.5, 13, 31, 7}, 3.5).Fill(Wood.light);
    for (const int side : {-1, 1})
        canvas.Oval(side * 53, Brim + 4, 6, 6).Fill(wire);
}

void PotBack(Canvas& canvas, const Tone&, size_t)
{
    canvas.Oval(0, PotBrim - 1, 46, 13).Fill(Rgb(0x5A3B28));
    // A fern, which tells the pot from the flowers and sprouts that come out of it.
    constexpr Colour Edge = Rgb(0x1F5B35), Deep = Rgb(0x3F9648), Light = Rgb(0x7CCB59);
    const auto drawFrond = [&](double turn, double length, double bend, Colour colour) {
        constexpr int Pairs = 6;
        // The stem is a parabola: going up evenly, it leans sideways with the square of the way.
        // The leaves and the stroke below both follow it, so a change here needs the same change
        // there.
        const auto along = [&](double at) { return std::pair(bend * at * at, -length * at); };
        Inside frond(canvas, 0, PotBrim + 4, 1, turn);
        // The edges of all leaves come first and the coloured parts second; leaf by leaf, the edge
        // of one would cut into the colour of the last.
        for (const bool isEdge : {true, false})
            for (int pair = 1; pair <= Pairs; ++pair) {
                const double at = .2 + .8 * pair / Pairs, size = 15 - 1.7 * pair;
                const auto [x, y] = along(at);
                for (const int side : {-1, 1}) {
                    // The arc tangent is the lean of the stem at this point, to which each leaf
                    // adds about 60 degrees to its side. With a bend of 16 and a length of 56, the
                    // tip leans by atan(.57), about .52.
                    Inside leaf(canvas, x, y, 1, std::atan(2 * bend * at / length) + side * 1.05);
                    canvas.Oval(0, -size * .8, isEdge ? 6 : 3.8, size + (isEdge ? 2 : 0)).Fill(isEdge ? Edge : colour);
                }
            }
        // With control points at a third and two thirds of the height, this curve is very nearly
        // the parabola on which the leaves sit.
        canvas.Move(0, 0).Curve(0, -length * .33, bend * .33, -length * .66, bend, -length).Stroke(Edge, 2.5);
    };
    for (const int side : {-1, 1})
        drawFrond(side * .42, 60, side * 8, Deep);
    drawFrond(0, 62, 0, Light);
    for (const int side : {-1, 1})
        drawFrond(side * .98, 56, side * 16, Light);
}

void PotFront(Canvas& canvas, const Tone& tone, size_t level)
{
    canvas.Lines({{-44, PotBrim + 8}, {44, PotBrim + 8}, {32, Ground}, {-32, Ground}})
        .FillAndStroke(Down(PotBrim, Ground, {tone.main, Mix(tone.main, tone.dark, .4)}), tone.dark, Outline);
    canvas.Move(-29, 22).Line(-24, 43).Stroke(White.Fade(.4), 7);
    const Tone& band = RimTone(tone, level);
    canvas.Rect({-53, PotBrim - 4, 106, 23}, 9).Fill(band.dark);
    canvas.Rect({-50, PotBrim - 1, 100, 15}, 6).Fill(Down(PotBrim, PotBrim + 16, {band.light, band.main}));
}

// Empty because the jar, sweets included, is drawn by its front. Vessel::Draw calls both functions
// without a test, so each row needs one.
void JarBack(Canvas&, const Tone&, size_t) {}

void JarFront(Canvas& canvas, const Tone& tone, size_t level)
{
    // With the level the jar grows wider and its sweets start higher up, since y runs downwards.
    constexpr double Widths[] = {44, 47, 50, 54}, Levels[] = {36, 10, -16, -40}, Shoulder = -44, Pitch = 22;
    const double width = Widths[level];
    const auto body = [&]() -> Canvas& {
        canvas.Move(12 - width, Shoulder).Curve(-width - 4, -34, -width, -22, -width, -6).Line(-width, 38);
        canvas.Curve(-width, Ground, 4 - width, Ground, 16 - width, Ground).Line(width - 16, Ground);
        canvas.Curve(width - 4, Ground, width, Ground, width, 38).Line(width, -6);
        return canvas.Curve(width, -22, width + 4, -34, width - 12, Shoulder).Close();
    };
    body().Fill(Down(Shoulder, Ground, {Rgb(0xEAF8FA), Rgb(0xBFE3EC)}));
    {
        constexpr unsigned Sweets[] = {0xE8618C, 0xFBBB32, 0x4FA9C0, 0x8C64B7, 0x7DBB5C, 0xF58A3C};
        const Inside clipped(canvas, body);
        Dice dice(3);
        // Rows go on until they pass the bottom, so the start height alone sets how full the jar
        // is: level 0 has rows at 36 and 58, level 3 has five from -40 to 48. Odd rows are shifted
        // by 14, half the spacing, to lie in the gaps.
        for (int row = 0, sweet = 0; Levels[level] + row * Pitch < Ground + 12; ++row) {
            for (double column = -width; column < width + 16; column += 28, ++sweet) {
                const double x = column + row % 2 * 14, y = Levels[level] + row * Pitch + dice.Between(-2, 2);
                // Steps of 5 through six colours visit every one before any returns, and
                // neighbours in a row differ. The count of sweets runs on from row to row.
                const Colour colour = Rgb(Sweets[(sweet * 5 + row) % 6]);
                canvas.Oval(x, y, 15.5, 14.5).Fill(Mix(colour, Bark, .45));
                canvas.Oval(x, y - 1, 13, 12).Fill(colour);
                canvas.Oval(x - 4, y - 6, 4.5, 3).Fill(White.Fade(.7));
            }
        }
        canvas.Rect({8 - width, -20, 9, 54}, 5).Fill(White.Fade(.55));
        canvas.Rect({width - 15, -12, 6, 40}, 3).Fill(White.Fade(.3));
    }
    body().Stroke(Rgb(0x3F8098), 4.5);

    const Tone& lid = RimTone(tone, level);
    const Box box{4 - width, Shoulder - 22, 2 * width - 8, 25};
    canvas.Rect(box, 9).Fill(lid.dark);
    canvas.Rect(box.Inset(3, 3, 3, 6), 6).Fill(Down(box.y, box.Bottom(), {lid.light, lid.main}));
}

void TeapotBack(Canvas& canvas, const Tone& tone, size_t)
{
    canvas.Move(-34, -8).Curve(-76, -22, -76, 42, -34, 34).StrokeTwice(tone.dark, 16, tone.main, 8);
    canvas.Move(30, 34).Curve(50, 30, 42, -8, 58, -22).Line(69, -18).Curve(64, 12, 64, 46, 30, 50).Close();
    canvas.FillAndStroke(Down(-22, 46, {tone.light, tone.main}), tone.dark, Outline);
    DrawInside(canvas, 36, Rgb(0x6B4020));
}

void TeapotFront(Canvas& canvas, const Tone& tone, size_t level)
{
    canvas.Move(-34, Brim).Curve(-28, Brim + 13, 28, Brim + 13, 34, Brim).Curve(64, -2, 54, 48, 24, Ground);
    canvas.Line(-24, Ground).Curve(-54, 48, -64, -2, -34, Brim);
    canvas.FillAndStroke(Down(Brim, Ground, {tone.light, tone.main}), tone.dark, Outline);
    canvas.Move(-40, 2).Curve(-44, 16, -40, 28, -32, 38).Stroke(White.Fade(.7), 7);
    // At the last level the bow takes this spot: the table puts it at 18, the height of the
    // flower's middle. The step of 1.257 is a fifth of a full turn.
    if (level != Top) { // a painted flower
        for (int petal = 0; petal < 5; ++petal)
            canvas.Oval(4 + 11 * std::cos(petal * 1.257), 18 + 11 * std::sin(petal * 1.257), 7.5, 7.5).Fill(White);
        canvas.Oval(4, 18, 6, 6).Fill(Honey.main);
    }
    DrawRim(canvas, 36, RimTone(tone, level));
}

// ---- Boxes

void ToolboxBack(Canvas& canvas, const Tone& tone, size_t)
{
    canvas.Lines({{-47, Brim}, {-38, Brim - 30}, {38, Brim - 30}, {47, Brim}})
        .StrokeTwice(Rgb(0x4A4038), 13, Stone.light, 6);
    canvas.Rect({-50, Brim - 8, 100, 16}).Fill(Mix(tone.dark, Night, .4));
}

void ToolboxFront(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawBox(canvas, 56, 9, tone);
    canvas.Rect({-56, 8, 112, 5}).Fill(tone.dark);
    for (const int side : {-1, 1}) {
        // The point in 32. matters: without it the sum would be an int, and braces do not allow an
        // int variable to narrow into a double. The same holds for the similar sums in the other
        // boxes.
        canvas.Rect({side * 32. - 11, -2, 22, 26}, 5).Fill(DarkMetal);
        canvas.Rect({side * 32. - 7.5, 1, 15, 18}, 3).Fill(Stone.light);
    }
    DrawLedge(canvas, 58, RimTone(tone, level));
}

void CaseBack(Canvas& canvas, const Tone& tone, size_t)
{
    canvas.Rect({-52, Brim - 46, 104, 54}, 16).Fill(tone.dark); // the open lid with its lining
    canvas.Rect({-45, Brim - 39, 90, 50}, 10).Fill(Rgb(0xF9D3DC));
}

void CaseFront(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawBox(canvas, 56, 14, tone);
    for (const int side : {-1, 1}) {
        canvas.Rect({side * 32. - 8, Brim, 16, Ground - Brim - 4}).Fill(tone.dark);
        canvas.Rect({side * 32. - 11, 2, 22, 18}, 5).Fill(Gold.main);
        canvas.Rect({side * 32. - 5, 7, 10, 8}, 2).Fill(tone.dark);
    }
    canvas.Move(-13, 4).Curve(-13, 24, 13, 24, 13, 4).Stroke(tone.dark, 7);
    DrawLedge(canvas, 58, RimTone(tone, level));
}

void CardBoxBack(Canvas& canvas, const Tone&, size_t)
{
    constexpr unsigned Tabs[] = {0xE4525F, 0x4F9CC0, 0xFBBB32};
    // From the back card to the front one, each lies 7 lower and its tab 29 further right, so all
    // three tabs stay in sight. A tab reaches 7 below its card's top edge, and the card covers
    // that part.
    for (int card = 0; card < 3; ++card) {
        const double y = Brim - 24 + card * 7;
        canvas.Rect({-42. + card * 29, y - 11, 26, 18}, 5).Fill(Rgb(Tabs[card]));
        canvas.Rect({-47, y, 94, 30}, 5).Fill(Rgb(0xC79C62));
        canvas.Rect({-45, y + 2, 90, 30}, 4).Fill(Paper);
    }
}

void CardBoxFront(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawBox(canvas, 56, 8, tone);
    if (level != Top) {
        canvas.Rect({-31, -4, 62, 27}, 5).Fill(Gold.dark);
        canvas.Rect({-27, 0, 54, 19}, 3).Fill(Paper);
    }
    canvas.Oval(0, 36, 9, 9).Fill(Gold.dark);
    canvas.Oval(0, 35, 6, 6).Fill(Gold.main);
    DrawLedge(canvas, 58, RimTone(tone, level));
}

void RadioBack(Canvas& canvas, const Tone&, size_t)
{
    canvas.Move(46, Brim).Line(60, -66).Stroke(DarkMetal, 6);
    canvas.Oval(60, -68, 7, 7).Fill(DarkMetal);
}

void RadioFront(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawBox(canvas, 57, 16, tone);
    canvas.Oval(-22, 18, 27, 27).Fill(tone.dark);
    canvas.Oval(-22, 18, 22, 22).Fill(Rgb(0x4A3A30));
    // The outer bars begin 3 later and are 6 shorter, which keeps all three centred on -22, the
    // middle of the round speaker.
    for (int bar = -1; bar <= 1; ++bar)
        canvas.Rect({-37 + std::abs(bar) * 3., 15.5 + bar * 10, 30 - std::abs(bar) * 6., 5}, 2.5).Fill(Rgb(0xE5C393));
    canvas.Rect({10, -6, 38, 22}, 5).Fill(tone.dark);
    canvas.Rect({13, -3, 32, 16}, 3).Fill(Butter);
    canvas.Rect({30, -3, 5, 16}).Fill(Alert);
    canvas.Oval(29, 32, 11, 11).Fill(tone.dark);
    canvas.Oval(29, 31, 8, 8).Fill(Paper);
    DrawLedge(canvas, 56, RimTone(tone, level));
}

// ---- A tree, a star and a pump

void TreeBack(Canvas& canvas, const Tone& tone, size_t level)
{
    const double size = .94 + .05 * double(level);
    canvas.Lines({{-7, -10}, {7, -10}, {9, 26}, {-9, 26}}).Fill(Down(0, 26, {Rgb(0x9A6A42), Rgb(0x6B4426)}));
    Inside crown(canvas, 0, -22, size);
    constexpr std::tuple<double, double, double> Puffs[] = {{-32, 6, 25},   {32, 6, 25},   {0, 12, 30},
                                                            {-20, -18, 27}, {20, -18, 27}, {0, -26, 25}};
    // All dark discs come before all light ones, so the edges between puffs vanish and one outline
    // runs around the whole crown. The shift of 2 makes it thicker below.
    for (const auto& [x, y, radius] : Puffs)
        canvas.Oval(x, y + 2, radius + 4, radius + 4).Fill(tone.dark);
    for (const auto& [x, y, radius] : Puffs)
        canvas.Oval(x, y, radius, radius).Fill(Down(y - radius, y + radius, {tone.light, tone.main}));
}

void TreeFront(Canvas& canvas, const Tone&, size_t level)
{
    const Tone& hoop = level == Top ? Gold : Stone;
    canvas.Lines({{-30, 22}, {30, 22}, {25, 52}, {-25, 52}}).Fill(Down(22, 52, {Wood.light, Wood.main}));
    for (const double x : {-17., -6., 6., 17.})
        canvas.Move(x * 1.06, 23).Line(x * .9, 51).Stroke(Wood.dark.Fade(.7), 2);
    for (const double y : {21., 40.}) {
        // The tub narrows by 5 on each side over a height of 30, about .17 for each unit down. The
        // left edge moves in by that much and the width loses twice as much, so the lower hoop
        // fits and stays centred.
        canvas.Rect({-31 + (y - 21) * .17, y, 62 - (y - 21) * .34, 7}, 3).Fill(hoop.dark);
        canvas.Rect({-31 + (y - 21) * .17, y, 62 - (y - 21) * .34, 4}, 2).Fill(hoop.light);
    }
}

void StarBack(Canvas&, const Tone&, size_t) {}

// The tone goes unused, as the papers have their own colours; the row's colours still decide the
// ribbon in Vessel::Draw. The level shows only in the gold edge.
void StarFront(Canvas& canvas, const Tone&, size_t level)
{
    constexpr unsigned Papers[] = {0xE4525F, 0xFBBB32, 0x3CA6A0, 0xF2788A, 0x8C64B7};
    constexpr double Middle = 4, Radius = 60;
    for (const int side : {-1, 1}) { // tassels
        for (const int thread : {-1, 0, 1})
            canvas.Move(side * 29, 42).Line(side * 31 + thread * 5, 53).Stroke(Rgb(Papers[thread + 1]), 3.5);
    }
    canvas.Star(0, Middle, Radius, 5, .56);
    canvas.StrokeAndKeep(level == Top ? Gold.dark : Rgb(0x8E3A44), 9);
    canvas.StrokeAndFill(level == Top ? Gold.main : Rgb(Papers[0]), 5.5, Rgb(Papers[0]));
    for (int ring = 1; ring < 4; ++ring) {
        canvas.Star(0, Middle, Radius * (1 - ring * .25), 5, .56)
            .FillAndStroke(Rgb(Papers[ring]), White.Fade(.45), 1.5);
    }
}

void PumpBack(Canvas& canvas, const Tone&, size_t)
{
    canvas.Move(30, -20).Curve(72, -24, 50, 60, 62, 14).Stroke(Rgb(0x3B3230), 8);
    canvas.Lines({{54, 16}, {56, -8}, {68, -8}, {70, 16}}).Fill(Rgb(0x3B3230));
}

void PumpFront(Canvas& canvas, const Tone& tone, size_t level)
{
    canvas.Rect({-46, 40, 92, 14}, 5).Fill(DarkMetal);
    canvas.Rect({-43, 42, 86, 7}, 3).Fill(Stone.light);
    const Box body{-39, -34, 78, 76};
    canvas.Rect(body, 12).Fill(tone.dark);
    canvas.Rect(body.Inset(Outline, Outline, Outline, 5), 9)
        .Fill(Down(body.y, body.Bottom(), {tone.light, tone.main, tone.main}));
    canvas.Oval(0, 2, 25, 25).Fill(tone.dark);
    canvas.Oval(0, 2, 20, 20).Fill(Paper);
    canvas.Move(0, 2).Line(10, -9).Stroke(Alert, 5);
    canvas.Oval(0, 2, 4.5, 4.5).Fill(Bark);
    const Box cap{-45, -42, 90, 17};
    canvas.Rect(cap, 8).Fill(RimTone(tone, level).dark);
    canvas.Rect(cap.Inset(3, 3, 3, 5), 5).Fill(RimTone(tone, level).light);
}

// ---- Where the goods lie, from the back to the front

using Places = Vessel::Places;

// One row for each level, each place giving x, y, size, turn and whether it lies ahead of the
// front. The first good has its middle 10 above Brim and is 56 high, so about 18 of it sink behind
// the front. In the rows of three, the higher middle one comes first and the side ones overlap it.
const Places Peeping{{{{0, -36, 56}},
                      {{-23, -38, 62, -.15}, {23, -38, 62, .15}},
                      {{0, -48, 62}, {-30, -36, 60, -.2}, {30, -36, 60, .2}},
                      {{0, -50, 66}, {-31, -38, 64, -.25}, {31, -38, 64, .25}}}};
const Places InTheTeapot{{{{0, -36, 46}},
                          {{-17, -37, 50, -.15}, {17, -37, 50, .15}},
                          {{0, -48, 54}, {-21, -36, 48, -.2}, {21, -36, 48, .2}},
                          {{0, -50, 56}, {-22, -38, 52, -.25}, {22, -38, 52, .25}}}};
// The last value puts these goods ahead, so they are painted after the crown and the tub and hang
// on the leaves instead of hiding behind them.
const Places OnTheTree{{{{2, -20, 42, 0, true}},
                        {{-20, -30, 44, 0, true}, {20, -10, 44, 0, true}},
                        {{0, -42, 44, 0, true}, {-27, -10, 44, 0, true}, {27, -10, 44, 0, true}},
                        {{0, -44, 48, 0, true}, {-29, -10, 48, 0, true}, {29, -10, 48, 0, true}}}};
// The first level has no places: the pot then shows just its fern, and its goods for that level
// must be empty too.
const Places InThePot{{{},
                       {{-22, -32, 60, -.15}, {24, -30, 58, .15}},
                       {{0, -48, 62}, {-31, -26, 56, -.2}, {31, -26, 56, .2}},
                       {{0, -50, 66}, {-32, -26, 60, -.25}, {32, -26, 60, .25}}}};
const Places BehindTheStar{{{{34, -38, 46, .2}},
                            {{-36, -36, 54, -.2}, {36, -36, 54, .2}},
                            {{-38, -38, 60, -.2}, {38, -38, 60, .2}},
                            {{-39, -40, 64, -.2}, {39, -40, 64, .2}}}};
// Higher than the other sets, because the pump's cap reaches up to -42 and would hide goods that
// lie at the usual height.
const Places BehindThePump{{{{0, -46, 50}},
                            {{-22, -50, 56}, {24, -50, 52}},
                            {{-25, -54, 62}, {25, -54, 62}},
                            {{-27, -56, 66}, {27, -56, 66}}}};
const Places None{};

// Each row ends with the height of the bow at the last level. The table stands below the places
// because objects in one file are initialised in the order they are written.
const Vessel Vessels[] = {
    {"basket", Peeping, {0xD9A05C, 0xD9A05C, 0xD39650, 0xCB8B45}, BasketBack, BasketFront, 14},
    {"pot", InThePot, {0xDB8253, 0xD9704A, 0x3F9AA3, 0x8C64B7}, PotBack, PotFront, 20},
    {"tree", OnTheTree, {0x8CC05A, 0x6FB04E, 0x55A04A, 0x3F8F48}, TreeBack, TreeFront, 20},
    {"pail", Peeping, {0x9FB4BF, 0x7DB0C4, 0x5FA0BC, 0x4E9A62}, PailBack, PailFront, 16},
    {"toolbox", Peeping, {0xC98B52, 0xD9604F, 0xC43F42, 0x2F86A0}, ToolboxBack, ToolboxFront, 14},
    {"case", Peeping, {0xB98352, 0xB0693C, 0xB5505F, 0x7A56A8}, CaseBack, CaseFront, 14},
    {"teapot", InTheTeapot, {0xE2C79A, 0x7FBAD2, 0xE58A9A, 0x5FA56F}, TeapotBack, TeapotFront, 18},
    {"jar", None, {0xC9965C, 0xD96C7C, 0xD96C7C, 0xD96C7C}, JarBack, JarFront, -22},
    {"creel", Peeping, {0xC7A468, 0xB89355, 0xA98A48, 0x8F9A4E}, CreelBack, CreelFront, 14},
    {"nest", Peeping, {0xB98A55, 0xA97845, 0x9C6C3C, 0x8F6236}, NestBack, NestFront, 15},
    {"radio", Peeping, {0xC98B52, 0x4FA0A8, 0xD9604F, 0x8C64B7}, RadioBack, RadioFront, 8},
    {"card box", Peeping, {0xD9A86A, 0xC98B52, 0x5FA06A, 0x4F82CC}, CardBoxBack, CardBoxFront, 14},
    {"star", BehindTheStar, {0xE4525F, 0xE4525F, 0xE4525F, 0xE4525F}, StarBack, StarFront, 12},
    {"pump", BehindThePump, {0x9FB4BF, 0xE4645A, 0xD0483F, 0x2B8094}, PumpBack, PumpFront, 22},
};

} // namespace

void DrawFishingRod(Canvas& canvas)
{
    canvas.Move(-46, 50).Line(46, -70).StrokeTwice(Rgb(0x4A2A18), 12, Rgb(0xE4644E), 7);
    canvas.Move(-46, 50).Line(-26, 24).Stroke(Rgb(0x4A2A18), 14);
    canvas.Oval(-14, 22, 11, 11).Fill(Rgb(0x3F5560));
    canvas.Oval(-14, 21, 7, 7).Fill(Stone.light);
    canvas.Move(46, -70).Curve(60, -50, 60, -30, 58, -12).Stroke(Rgb(0x53707E), 2.5);
    canvas.Oval(58, -4, 10, 11).Fill(White);
    canvas.Rect({48, -6, 20, 12}, 5).Fill(Rgb(0xE4525F));
}

// Compares whole names and returns the first match, or null for an unknown name, which the caller
// must test for. The pointer leads into the static table: it stays valid and must not be deleted.
const Vessel* Vessel::Find(std::string_view name)
{
    const Vessel* found = std::ranges::find(Vessels, name, &Vessel::name);
    return found != std::end(Vessels) ? found : nullptr;
}

// The level must not exceed Top, and a level's goods must not outnumber its places, since the loop
// counts the goods and uses the same index for both. That allows one, two, three and three goods
// in a basket, and none in a jar.
void Vessel::Draw(Canvas& canvas, double size, size_t level, const Goods& goods) const
{
    // Vessels grow a little with each level, and their middle moves down with it. Ground ends up
    // at 74 + .9 * 52, about 121, at first and at about 128 in the end, still within the cell of
    // 136.
    constexpr struct {
        double scale, middle;
    } Stages[] = {{.9, 74}, {.92, 76}, {.94, 78}, {.95, 79}};
    constexpr double Cell = 136;
    Inside picture(canvas, 0, 0, size / Cell);
    Inside here(canvas, Cell / 2, Stages[level].middle, Stages[level].scale);
    // Runs over the whole list twice, once for each side of the front, and keeps the order of the
    // places within each run.
    const auto drawGoods = [&](bool ahead) {
        for (size_t i = 0; i < goods[level].size(); ++i)
            if (const Place& place = places[level][i]; place.isAhead == ahead) {
                Inside turned(canvas, place.x, place.y, 1, place.turn);
                DrawOutlinedEmoji(canvas, goods[level][i], 0, 0, place.size, .2);
            }
    };
    const Tone tone = ToneOf(colours[level]);
    canvas.Oval(1, Ground, 42, 6).Fill(WarmShade.Fade(.2));
    drawBack(canvas, tone, level);
    drawGoods(false);
    drawFront(canvas, tone, level);
    drawGoods(true);
    if (level == Top) {
        // Picks a ribbon that stands out: Berry on colours with more green than red, Honey on the
        // others and on a tie. The last pail, 0x4E9A62, gets Berry; the last case, 0x7A56A8, gets
        // Honey.
        const Tone& ribbon = tone.main.green > tone.main.red ? Berry : Honey;
        DrawTiedBow(canvas, 0, bow, .95, ribbon.light, ribbon.dark);
    }
}

} // namespace fernhill::art
