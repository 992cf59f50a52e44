/*
 * Turns a row of settings into a drawing of one set piece, such as a string of flags, a shop
 * counter or the mouth of a mine. The row's piece name picks an entry in the table near the end,
 * whose defaults fill whatever the row leaves out, and the result is a callable that holds its own
 * copy of the settings and paints when it is given a canvas. Coordinates run down the page, so
 * standing pieces mostly use negative y and hanging ones positive y. Within a drawing the order of
 * calls matters, because later paint covers earlier paint.
 */
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Scenery.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

// What a row says about one piece. Its origin is the middle of its foot, or of its upper edge when it hangs.
struct Piece {
    // The drawing function decides what these mean. For strung pieces the height is the depth of
    // the sag, for the lantern it is the length of the cord, and several pieces, among them the
    // rug, the boat and the mine, take their whole size from the width.
    double width, height;
    Colour tint;
    // Read by the counter, the table, the shelf and the window; other pieces ignore it.
    std::vector<std::string> things;
};

// Bunting cycles through these five and takes no notice of the piece's tint.
constexpr Colour Flags[] = {Berry.light, Honey.main, Teal.light, Paper, Plum.light};

double Sag(const Piece& piece, double share)
{
    return piece.height * 4 * share * (1 - share);
}

void DrawString(Canvas& canvas, const Piece& piece)
{
    canvas.Move(-piece.width / 2, 0);
    // Starts at 1 because the move above already supplies the left end, where the sag is zero. The
    // 24. forces floating division; with a plain 24 every share before the last would be 0.
    for (int i = 1; i <= 24; ++i)
        canvas.Line(piece.width * (i / 24. - .5), Sag(piece, i / 24.));
    canvas.Stroke(Bark, 2);
}

void DrawBunting(Canvas& canvas, const Piece& piece)
{
    DrawString(canvas, piece);
    // One flag for about 26 units, and at least two however narrow the piece is. The default width
    // of 220 gives 8.
    const int count = std::max(2, int(piece.width / 26));
    for (int i = 0; i < count; ++i) {
        // A flag fills the middle 76% of its slot, which leaves a gap to its neighbour. With 8
        // flags the first runs from share .015 to .11. Both upper corners take their own sag, so
        // the flag tilts with the string, and the tip hangs 22 below the string at the flag's
        // middle.
        const double from = (i + .12) / count, to = (i + .88) / count, middle = (from + to) / 2;
        canvas
            .Lines({{piece.width * (from - .5), Sag(piece, from)},
                    {piece.width * (to - .5), Sag(piece, to)},
                    {piece.width * (middle - .5), Sag(piece, middle) + 22}})
            .Fill(Flags[i % 5]);
    }
}

void DrawLights(Canvas& canvas, const Piece& piece)
{
    DrawString(canvas, piece);
    const int count = std::max(2, int(piece.width / 24));
    for (int i = 0; i < count; ++i) {
        // Bulbs sit in the middle of equal slots, so none lands on the ends of the string. The 7
        // lowers the bulb, whose half height is 6.5, to just beneath the line.
        const double share = (i + .5) / count, x = piece.width * (share - .5), y = Sag(piece, share) + 7;
        // The halo fades to nothing at its rim so that no edge shows, and it goes down before the
        // bulb so that it doesn't tint it.
        canvas.Oval(x, y, 17, 17).Fill(Glow(x, y, 17, {Honey.light.Fade(.75), Honey.light.Fade(0)}));
        canvas.Oval(x, y, 5, 6.5).Fill(Down(y - 6, y + 6, {White, Honey.light}));
    }
}

// The body has a fixed size around y = 30, so the width is not used. The height sets how far the
// cord rises above the origin, which means a longer cord leaves the lantern where it is.
void DrawPaperLantern(Canvas& canvas, const Piece& piece)
{
    canvas.Oval(0, 30, 62, 62).Fill(Glow(0, 30, 62, {Mix(piece.tint, Honey.light, .6).Fade(.7), Honey.light.Fade(0)}));
    canvas.Move(0, -piece.height).Line(0, 4).Stroke(Bark, 2);
    canvas.Oval(0, 30, 27, 24).Fill(Glow(0, 34, 30, {Mix(piece.tint, White, .7), piece.tint}));
    for (const double width : {9., 19.})
        canvas.Oval(0, 30, width, 24).Stroke(White.Fade(.35), 1.6);
    // The caps come after the body because they hide its ends: the body spans y 6 to 54, and the
    // caps cover 4 to 10 and 51 to 56.
    canvas.Rect({-11, 4, 22, 6}, 3).Rect({-9, 51, 18, 5}, 2).Fill(Bark);
    for (const double x : {-4., 0., 4.})
        canvas.Move(x, 56).Line(x * 1.3, 68);
    canvas.Stroke(Honey.main, 2);
}

// Centred on the origin rather than standing on it, and sized by the width alone.
void DrawGlowingLight(Canvas& canvas, const Piece& piece)
{
    const double radius = piece.width / 2;
    canvas.Oval(0, 0, radius, radius)
        .Fill(Glow(0, 0, radius, {{0, piece.tint.Fade(.75)}, {.5, piece.tint.Fade(.28)}, {1, piece.tint.Fade(0)}}));
}

void DrawPicketFence(Canvas& canvas, const Piece& piece)
{
    const int posts = std::max(2, int(piece.width / 25));
    // Half of the 25 units given to a post, times the number of posts, centres the run. A width of
    // 125 gives 5 posts and a shift of -62.5. The count is rounded down first, so the shift
    // follows the fence that is drawn and not the width asked for.
    canvas.Translate(-posts * 12.5, 0);
    DrawFence(canvas, posts);
}

void DrawStoneWall(Canvas& canvas, const Piece& piece)
{
    const double half = piece.width / 2, row = piece.height / 3;
    canvas.Oval(0, 2, half, 6).Fill(GroundShade.Fade(.25));
    // This darker slab is the mortar. It shows through the gaps left between the stones painted
    // over it.
    canvas.Rect({-half, -piece.height, piece.width, piece.height}, 5).Fill(Mix(piece.tint, Bark, .45));
    // Three courses of stones 27 wide at a pitch of 30. The middle course starts 16 further left,
    // so its joints don't line up with those above and below.
    for (int y = 0; y < 3; ++y)
        for (double x = -half + (y % 2 ? -14 : 2); x < half - 4; x += 30) {
            // Stones are cut off 2 units inside the wall's ends, and a remnant of 5 or less is
            // dropped. In a wall 160 wide the middle course starts at -94, so its first stone is
            // cut to -78 up to -67 and kept at 11 wide.
            const double left = std::max(x, -half + 2), right = std::min(x + 27, half - 2);
            if (right - left > 5)
                canvas.Rect({left, -piece.height + y * row + 1.5, right - left, row - 3}, 4)
                    .Fill(Mix(piece.tint, White, .12 * ((int(x + 200) / 30 + y) % 3)));
        }
}

// A long wooden counter with a cloth in front. Its things stand on top.
void DrawCounter(Canvas& canvas, const Piece& piece)
{
    const double half = piece.width / 2, top = -piece.height, cloth = piece.width - 12;
    // Rounds to a whole number of scallops and stretches them to fit, so the hem ends evenly on
    // both sides. A counter 200 wide has a cloth of 188, which makes 12 scallops of about 15.7.
    const double scallop = cloth / std::round(cloth / 16);
    canvas.Oval(0, 2, half, 7).Fill(Bark.Fade(.25));
    canvas.Rect({-half + 6, top, cloth, piece.height}, 4).Fill(Down(top, 0, {Wood.main, Wood.dark}));
    for (double x = -half + 32; x < half - 12; x += 26)
        canvas.Move(x, top + 20).Line(x, -4);
    canvas.Stroke(Bark.Fade(.3), 1.5);
    canvas.Rect({-half + 6, top + 6, cloth, 13}).Fill(piece.tint);
    for (double x = (scallop - cloth) / 2; x < cloth / 2; x += scallop)
        canvas.Oval(x, top + 19, scallop / 2, 6).Fill(piece.tint);
    // Painted after the cloth, whose top edge it overlaps by 2 units, so no gap shows under the
    // board.
    canvas.Rect({-half, top - 4, piece.width, 12}, 5).Fill(Down(top - 4, top + 8, {Wood.light, Wood.main}));
    // Things share the full width in equal slots: four on a counter of 200 stand at -75, -25, 25
    // and 75. The floor of 1 avoids dividing by zero when there are none, and the loop then does
    // nothing.
    const double pitch = piece.width / std::max<double>(1, double(piece.things.size()));
    for (size_t i = 0; i < piece.things.size(); ++i)
        DrawEmoji(canvas, piece.things[i], -half + pitch * (double(i) + .5), top - 22, 46, .2);
}

void DrawRoundTable(Canvas& canvas, const Piece& piece)
{
    const double half = piece.width / 2, top = -piece.height;
    canvas.Oval(0, 2, half * .7, 7).Fill(Bark.Fade(.25));
    canvas.Rect({-5, top, 10, piece.height}, 3).Rect({-22, -6, 44, 8}, 4).Fill(Bark);
    // These three lines build one closed outline, each continuing from where the last ended: down
    // the left side, along the drooping hem, and back up the right.
    canvas.Move(-half, top).Curve(-half - 2, top + 22, -half + 8, top + 26, -half + 12, top + 28);
    canvas.Curve(-half * .4, top + 38, half * .4, top + 38, half - 12, top + 28);
    canvas.Curve(half - 8, top + 26, half + 2, top + 22, half, top).Close();
    canvas.Fill(Down(top, top + 38, {piece.tint, Mix(piece.tint, Bark, .25)}));
    // The top goes on after the cloth to cover its straight upper edge.
    canvas.Oval(0, top, half, 11).Fill(Mix(piece.tint, White, .55));
    // Things keep to the middle 80% of the width, since the top is an oval that narrows at its
    // ends. Two on a table of 110 have a pitch of 44 and stand at -22 and 22.
    const double pitch = piece.width * .8 / std::max<double>(1, double(piece.things.size()));
    for (size_t i = 0; i < piece.things.size(); ++i)
        DrawEmoji(canvas, piece.things[i], pitch * (double(i) + .5 - double(piece.things.size()) / 2), top - 18, 44,
                  .2);
}

// The origin is on the board itself, which spans y -2 to 7, with things above and brackets below.
// The height is not used.
void DrawWallShelf(Canvas& canvas, const Piece& piece)
{
    const double half = piece.width / 2;
    canvas.Rect({-half + 4, 6, piece.width - 8, 5}, 2).Fill(Bark.Fade(.22));
    // These are the left edges of brackets 6 wide, so -half + 14 and half - 20 leave the same 14
    // units outside both.
    for (const double x : {-half + 14, half - 20})
        canvas.Lines({{x, 4}, {x + 6, 4}, {x + 6, 18}}).Fill(Wood.dark);
    canvas.Rect({-half, -2, piece.width, 9}, 3).Fill(Down(-2, 7, {Wood.light, Wood.dark}));
    const double pitch = piece.width / std::max<double>(1, double(piece.things.size()));
    for (size_t i = 0; i < piece.things.size(); ++i)
        DrawEmoji(canvas, piece.things[i], -half + pitch * (double(i) + .5), -15, 32, .15);
}

// The tint is the sky outside.
void DrawRoomWindow(Canvas& canvas, const Piece& piece)
{
    const double half = piece.width / 2, top = -piece.height;
    canvas.Rect({-half - 7, top - 7, piece.width + 14, piece.height + 12}, 7).Fill(Paper);
    canvas.Rect({-half, top, piece.width, piece.height - 4}, 3)
        .Fill(Down(top, 0, {piece.tint, Mix(piece.tint, White, .6)}));
    {
        // Limits the clip to this block. Without the scope the bars, curtains and sill below would
        // be cut off at the pane too.
        Inside pane(canvas);
        canvas.Rect({-half, top, piece.width, piece.height - 4}).Clip();
        for (size_t i = 0; i < piece.things.size(); ++i)
            DrawEmoji(canvas, piece.things[i], piece.width * (.28 + .44 * double(i % 2)) - half,
                      top + piece.height * (i % 2 ? .66 : .34), piece.width * .4, 0);
    }
    canvas.Move(0, top).Line(0, -4).Move(-half, top / 2).Line(half, top / 2).Stroke(Paper, 5);
    for (const double side : {-1., 1.}) {
        // The side mirrors one curtain into both. It starts 9 outside the pane to cover the frame,
        // and the rod and sill are painted last to hide its ends.
        const double edge = side * (half + 9);
        canvas.Move(edge, top - 12).Line(side * half * .3, top - 12);
        canvas.Curve(side * half * .42, top * .45, side * half * .8, top * .3, edge, top * .22).Close();
        canvas.Fill(Down(top, 0, {Blush, Berry.light}));
    }
    canvas.Rect({-half - 18, top - 16, piece.width + 36, 7}, 3).Fill(Wood.dark);
    canvas.Rect({-half - 12, -4, piece.width + 24, 9}, 4).Fill(Wood.light);
}

void DrawRug(Canvas& canvas, const Piece& piece)
{
    // The depth follows from the width to keep the rug's slant, so the height in the row has no
    // effect. A width of 170 gives a half depth of 22.1.
    const double half = piece.width / 2, depth = half * .26;
    canvas.Oval(0, 0, half, depth).Fill(Mix(piece.tint, Bark, .3));
    canvas.Oval(0, -2, half, depth).Fill(piece.tint);
    canvas.Oval(0, -2, half * .84, depth * .8).Stroke(Paper.Fade(.8), 3);
    canvas.Oval(0, -2, half * .5, depth * .45).Fill(Paper.Fade(.35));
}

// Drawn at one fixed size in fixed colours, so the row's width, height, tint and things change
// nothing here.
void DrawFireplace(Canvas& canvas, const Piece&)
{
    canvas.Oval(0, -30, 120, 80).Fill(Glow(0, -30, 120, {Honey.light.Fade(.5), Honey.light.Fade(0)}));
    canvas.Rect({-62, -110, 124, 110}, 6).Fill(Down(-110, 0, {Rgb(0xD98A6A), Rgb(0xB5664B)}));
    for (int y = 0; y < 6; ++y)
        for (int x = 0; x < 5; ++x)
            if (x != 2 || y == 0)
                canvas.Rect({-60. + x * 25 - (y % 2 ? 8 : 0) + (x == 0 && y % 2 ? 8 : 0), -96. + y * 16, 22, 13}, 3);
    canvas.Fill(White.Fade(.14));
    canvas.Move(-36, 0).Line(-36, -46).Curve(-36, -88, 36, -88, 36, -46).Line(36, 0).Close().Fill(Rgb(0x4A2C25));
    canvas.Oval(0, -24, 34, 34).Fill(Glow(0, -18, 36, {Honey.main.Fade(.9), Honey.main.Fade(0)}));
    for (const double lean : {-.2, .2}) {
        // Made anew for both logs, so the second lean starts from upright instead of adding to the
        // first.
        Inside log(canvas, 0, -8, 1, lean);
        canvas.Rect({-26, -5, 52, 11}, 5).Fill(Wood.dark);
    }
    DrawEmoji(canvas, "🔥", 0, -30, 48, 0);
    canvas.Rect({-72, -120, 144, 15}, 5).Fill(Down(-120, -105, {Wood.light, Wood.dark}));
}

void DrawCurtains(Canvas& canvas, const Piece& piece)
{
    const double half = piece.width / 2, fold = piece.width * .08;
    for (const double side : {-1., 1.})
        for (int i = 0; i < 3; ++i) {
            // Three folds of 8% a side leave the middle 52% open. They are painted from the
            // outside in, so a fold covers the bulge its outer neighbour makes past their shared
            // edge.
            const double outer = side * (half - i * fold), inner = side * (half - (i + 1) * fold);
            canvas.Move(outer, 0).Line(inner - side * 4, 0);
            canvas.Curve(inner - side * 10, piece.height * .5, inner + side * 6, piece.height * .7, inner,
                         piece.height);
            canvas.Line(outer, piece.height).Close();
            canvas.Fill(Down(0, piece.height, {Mix(piece.tint, White, .1 * i), Mix(piece.tint, Night, .25)}));
        }
    const int swags = 4;
    // The swags come last to hide the tops of the folds. Four of them divide the width exactly, at
    // 55 apiece for the default 220.
    for (int i = 0; i < swags; ++i) {
        const double left = -half + i * piece.width / swags, right = left + piece.width / swags;
        canvas.Move(left, -2).Line(right, -2).Curve(right - 6, 30, left + 6, 30, left, -2).Close();
        canvas.FillAndStroke(Down(0, 26, {Mix(piece.tint, White, .18), piece.tint}), Honey.main, 2.5);
    }
}

// Scatters short ripples over a band centred on x = 0, about one for 18 units of width. The steps
// are fixed, not random, so the same piece repeats exactly; the seed shifts the ripples sideways
// and leaves their heights alone.
void DrawWater(Canvas& canvas, double width, double seed, double top, double bottom)
{
    for (int i = 0; i < width / 18; ++i) {
        // A ripple is 16 long, so wrapping at width - 24 keeps 4 units free at both ends. This
        // needs a width above 24. For the river, 220 wide with seed 3, the first starts at 51 -
        // 110 + 4 = -55.
        const double x = std::fmod(i * 61.8 + seed * 17, width - 24) - width / 2 + 4;
        const double y = top + (bottom - top) * std::fmod(i * .382 + .2, 1);
        canvas.Move(x, y).Curve(x + 5, y - 4, x + 11, y - 4, x + 16, y).Stroke(White.Fade(.6), 2);
    }
}

// A river across the whole picture, from its upper bank down.
void DrawRiver(Canvas& canvas, const Piece& piece)
{
    // The extra 6 carries both ends past the stated width, so the cut ends fall outside a picture
    // of that width.
    const double half = piece.width / 2 + 6, height = piece.height;
    // The first pass paints the sandy banks, 8 beyond the water above and below, and the second
    // the water. The first pair sets the type for the list, which is why its colour is wrapped in
    // Paint: a plain colour would leave no room for the gradient that follows.
    for (const auto& [down, paint] :
         {std::pair(-8., Paint(Rgb(0xF1DDA6))), {0., Down(0, height, {Rgb(0x8DD5E0), Rgb(0x4FA9C0)})}}) {
        canvas.Move(-half, down).Curve(-half * .3, down - 14, half * .3, down + 18, half, down - 2);
        canvas.Line(half, height - down)
            .Curve(half * .4, height - down + 12, -half * .4, height - down - 14, -half, height - down);
        canvas.Close().Fill(paint);
    }
    DrawWater(canvas, piece.width, 3, 14, height - 10);
}

// The origin is the middle of the water, not its foot.
void DrawPond(Canvas& canvas, const Piece& piece)
{
    const double half = piece.width / 2, depth = piece.height / 2;
    canvas.Oval(0, 0, half + 7, depth + 5).Fill(Rgb(0xE9D39A));
    canvas.Oval(0, 1, half, depth).Fill(Down(-depth, depth, {Rgb(0x8DD5E0), Rgb(0x4FA9C0)}));
    // The band is kept inside the oval. Even its lower corners, at .7 of the half width and .7 of
    // the half depth, give .49 + .49 = .98, just under the 1 that marks the rim.
    DrawWater(canvas, piece.width * .7, 5, -depth * .5, depth * .7);
}

// A frozen pond in a bank of snow, with the tracks of skates.
void DrawIce(Canvas& canvas, const Piece& piece)
{
    const double half = piece.width / 2, depth = piece.height / 2;
    canvas.Oval(0, 5, half + 10, depth + 7).Fill(Rgb(0xBFD5E6));
    canvas.Oval(0, 0, half + 10, depth + 7).Fill(White);
    canvas.Oval(0, 0, half, depth).Fill(Down(-depth, depth, {Rgb(0x9CCFE6), Rgb(0xD6EFF8)}));
    // Places are shares of the half width and half depth, so the tracks stretch with the pond. The
    // sign of turn flips the S of the stroke.
    for (const auto& [x, y, turn] : {std::tuple(-.62, -.3, 1.),
                                     {-.2, -.62, -1.},
                                     {.36, -.44, 1.},
                                     {.66, .06, -1.},
                                     {-.76, .14, -1.},
                                     {-.3, .5, 1.},
                                     {.26, .62, -1.},
                                     {.04, .1, 1.}})
        canvas.Move(half * (x - .16), depth * (y + .06 * turn))
            .Curve(half * (x - .05), depth * (y - .12 * turn), half * (x + .05), depth * (y + .12 * turn),
                   half * (x + .16), depth * (y - .06 * turn))
            .Stroke(White.Fade(.85), 2.5);
}

// A winding way from the distance to its near end.
void DrawPath(Canvas& canvas, const Piece& piece)
{
    const double near = piece.width / 2, end = piece.height;
    for (const auto& [extra, colour] : {std::pair(3., Rgb(0xCFA869)), {0., Rgb(0xF3DEB0)}}) {
        // The darker first pass is wider by 3 at the near end but by 1.2 at the far end, so the
        // border thins with distance. For the default width the far half widths are 7.5 and 6.3.
        const double far = near * .14 + extra * .4;
        canvas.Move(-far, 0).Curve(-near * 1.5, end * .5, -near * .2, end * .7, -near - extra, end + 4);
        canvas.Line(near + extra, end + 4);
        canvas.Curve(near * 1.3, end * .6, near * .1, end * .5, far, 0).Close().Fill(colour);
    }
}

// The hull of a rowing boat; who sits in it stands a little further back.
void DrawBoat(Canvas& canvas, const Piece& piece)
{
    // The rim's height comes from the width, -28.6 for a boat of 130, and the piece's own height
    // is not used.
    const double half = piece.width / 2, rim = -piece.width * .22;
    canvas.Oval(0, 0, half * .95, 8).Fill(White.Fade(.55));
    canvas.Move(-half, rim - 6).Curve(-half * .5, rim + 5, half * .5, rim + 5, half, rim - 6);
    canvas.Curve(half * .9, -4, half * .6, 0, half * .5, 0).Line(-half * .5, 0);
    canvas.Curve(-half * .6, 0, -half * .9, -4, -half, rim - 6).Close();
    canvas.Fill(Down(rim, 0, {Mix(piece.tint, White, .2), Mix(piece.tint, Night, .2)}));
    // Repeats the hull's upper curve exactly, so the two must be changed together or the wooden
    // rim will come away from the hull.
    canvas.Move(-half, rim - 6).Curve(-half * .5, rim + 5, half * .5, rim + 5, half, rim - 6).Stroke(Wood.light, 6);
    canvas.Move(-half * .86, rim * .45).Curve(-half * .4, rim * .3, half * .4, rim * .3, half * .86, rim * .45);
    canvas.Stroke(White.Fade(.7), 3);
}

void DrawFirework(Canvas& canvas, const Piece& piece)
{
    const double radius = piece.width / 2;
    canvas.Oval(0, 0, radius, radius).Fill(Glow(0, 0, radius, {piece.tint.Fade(.4), piece.tint.Fade(0)}));
    for (int ring = 1; ring <= 3; ++ring)
        for (int i = 0; i < 6 + ring * 3; ++i) {
            const double angle = 2 * Pi * (i + ring * .4) / (6 + ring * 3), reach = radius * ring * .31;
            const double x = reach * std::cos(angle), y = reach * std::sin(angle);
            const Colour spark = Mix(piece.tint, White, i % 2 ? .7 : .2);
            canvas.Move(x * .78, y * .78).Line(x, y).Stroke(spark.Fade(.8), 2.2);
            canvas.Oval(x, y, 2.4, 2.4).Fill(spark);
        }
}

void DrawTreasureChest(Canvas& canvas, const Piece& piece)
{
    // The scale comes from the width alone. The default 100 draws the chest at half size and lifts
    // it by 40, half of the height of 80 in the table.
    Inside here(canvas, 0, -piece.width * .4, piece.width / 200);
    DrawChest(canvas, {Mix(piece.tint, White, .15), piece.tint, Mix(piece.tint, Night, .35)}, Honey);
}

void DrawOneCloud(Canvas& canvas, const Piece& piece)
{
    DrawCloud(canvas, 0, 0, piece.width / 220, .9);
}

// The way into a hill: a timber frame, lit from inside, and rails that come out towards us.
void DrawMine(Canvas& canvas, const Piece& piece)
{
    constexpr Colour Rock = Rgb(0xA39585), Dark = Rgb(0x3B2A22);
    // All numbers below are for a mine 360 wide, and this scales them to the piece. The height is
    // not read, so the proportions stay fixed.
    Inside here(canvas, 0, 0, piece.width / 360);
    canvas.Oval(0, 4, 188, 14).Fill(Night.Fade(.2));
    canvas.Move(-184, 2).Curve(-178, -70, -150, -90, -132, -136).Curve(-100, -196, -64, -190, -38, -224);
    canvas.Curve(10, -252, 60, -224, 84, -196).Curve(126, -184, 140, -120, 156, -92).Curve(180, -60, 184, -30, 186, 2);
    canvas.Close().Fill(Glow(-40, -190, 330, {Mix(Rock, White, .28), Rock, Mix(Rock, Night, .32)}));
    for (const auto& [x, y, size] :
         {std::tuple(-128, -66, 26.), {-96, -146, 20.}, {-18, -206, 24.}, {118, -110, 24.}, {142, -40, 20.}}) {
        canvas.Lines({{x - size, y + size * .5},
                      {x - size * .5, y - size * .6},
                      {x + size * .6, y - size * .5},
                      {x + size, y + size * .5}});
        canvas.Close().Fill(Mix(Rock, White, .22).Fade(.7));
    }

    // The opening comes after the hill and its rocks, and before the rails and timber, which have
    // to lie over its edges.
    canvas.Move(-72, 4).Line(-72, -104).Curve(-64, -158, 64, -158, 72, -104).Line(72, 4).Close();
    canvas.Fill(Glow(0, -60, 130, {Rgb(0xF6B860), Rgb(0xA8683A), Dark}));
    for (const int side : {-1, 1}) {
        canvas.Move(side * 22, -28).Line(side * 66, 34).Stroke(Mix(Stone.dark, Night, .3), 8);
        canvas.Move(side * 22, -30).Line(side * 66, 32).Stroke(Stone.light, 3);
    }
    // Sleepers get wider and further apart towards the viewer, with steps of 14, 16 and 18, which
    // makes the track seem to come forward.
    for (const auto& [y, half] : {std::pair(-22., 32.), {-8., 42.}, {8., 54.}, {26., 68.}})
        canvas.Rect({-half, y, 2 * half, 7}, 3).Fill(Wood.dark);

    for (const int side : {-1, 1}) {
        // The wide dark stroke stays visible as an outline around the narrower one on top.
        canvas.Move(side * 80, 6).Line(side * 72, -124).Stroke(Bark, 25);
        canvas.Move(side * 80, 4).Line(side * 72, -124).Stroke(Wood.main, 19);
        canvas.Move(side * 76, -82).Line(side * 40, -122).Stroke(Wood.dark, 12);
    }
    canvas.Rect({-104, -146, 208, 30}, 8).Fill(Bark);
    canvas.Rect({-101, -144, 202, 24}, 7).Fill(Down(-144, -120, {Wood.light, Wood.main}));
    for (const int x : {-74, 74}) {
        canvas.Oval(x, -94, 46, 46).Fill(Glow(x, -94, 46, {Honey.light.Fade(.75), Honey.light.Fade(0)}));
        canvas.Move(x, -120).Line(x, -108).Stroke(Bark, 3);
        // The 10. makes the sum a double. Since x is an int variable, x - 10 in a braced list of
        // doubles would be a narrowing conversion and would not compile.
        canvas.Rect({x - 10., -108, 20, 26}, 6).Fill(Down(-108, -82, {White, Honey.main}));
        canvas.Rect({x - 12., -111, 24, 6}, 3).Rect({x - 12., -84, 24, 6}, 3).Fill(Bark);
    }
}

void DrawStandingGoal(Canvas& canvas, const Piece& piece)
{
    // The width sets the scale while the height only sets the lift, so a row that changes one
    // should change the other in proportion: 250 wide goes with 137 high.
    Inside here(canvas, -piece.width / 2, -piece.height, piece.width / 500);
    DrawGoal(canvas);
}

// The names are what rows write under "piece". A new piece needs a drawing function above and an
// entry here, and nothing else in this code.
constexpr struct {
    std::string_view name;
    double width, height;
    // Entries with White have drawing functions that don't read the tint, so setting one in a row
    // has no effect on them.
    Colour tint;
    void (*draw)(Canvas&, const Piece&);
} Pieces[] = {
    {"bunting", 220, 18, White, DrawBunting},
    {"lights", 220, 18, White, DrawLights},
    {"lantern", 54, 30, Berry.light, DrawPaperLantern},
    {"glow", 160, 160, Honey.light, DrawGlowingLight},
    {"fence", 125, 40, White, DrawPicketFence},
    {"wall", 160, 42, Stone.main, DrawStoneWall},
    {"counter", 200, 58, Berry.light, DrawCounter},
    {"table", 110, 62, Blush, DrawRoundTable},
    {"shelf", 100, 10, White, DrawWallShelf},
    {"window", 70, 78, Rgb(0x8FD3EC), DrawRoomWindow},
    {"rug", 170, 44, Teal.light, DrawRug},
    {"fireplace", 124, 120, White, DrawFireplace},
    {"curtains", 220, 250, Berry.main, DrawCurtains},
    {"river", 220, 60, White, DrawRiver},
    {"pond", 130, 40, White, DrawPond},
    {"ice", 130, 40, White, DrawIce},
    {"path", 90, 110, White, DrawPath},
    {"boat", 130, 30, Berry.light, DrawBoat},
    {"firework", 110, 110, Honey.light, DrawFirework},
    {"chest", 100, 80, Berry.main, DrawTreasureChest},
    {"cloud", 90, 40, White, DrawOneCloud},
    {"goal", 500, 274, White, DrawStandingGoal},
    {"mine", 360, 250, White, DrawMine},
};

} // namespace

Draw ReadSetPiece(const Row& row)
{
    const auto& kind = PickOne(row, Pieces, row.Text("piece"));
    // The table's values stand in for numbers and tint the row doesn't give. Things have no
    // default in the table, so a row without them gets an empty list.
    const Piece piece{row.Number("width", kind.width), row.Number("height", kind.height), row.Tint("tint", kind.tint),
                      row.Has("things") ? row.Texts("things") : std::vector<std::string>()};
    // Captures the function pointer and the piece by value, so the drawing doesn't depend on the
    // row and can be run again with the same result.
    return [draw = kind.draw, piece](Canvas& canvas) { draw(canvas, piece); };
}

} // namespace fernhill::art
