// The pictures of the shop and its offers: framed scenes that content/art composes layer by layer, and small parts.

#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/people/Folk.h"
#include "art/town/Houses.h"
#include "art/town/Scenery.h"

#include <cmath>

namespace fernhill::art {
namespace {

// ---- Layers. Each is drawn around 0, 0; `size` is its width and height where it has any.

struct Style {
    // Not an extent for everything: the rope takes it as its end point, the halo and sparkle use x
    // alone, the table uses y alone, and things with an unnamed Style ignore it.
    Point size;
    Colour colour;
};

constexpr double Endless = 2000; // wider than any scene

void DrawSmallCloud(Canvas& canvas, const Style&)
{
    DrawCloud(canvas, 0, 0, .8, .95);
}

void DrawHills(Canvas& canvas, const Style&)
{
    // The ovals are given by centre and radii, so a hill's crest is centre y minus radius y: -10
    // and 10 for the two behind, and 570 - 520 = 50 for the front one, which is where its gradient
    // begins.
    canvas.Oval(-290, 190, 520, 200).Fill(Rgb(0xC6E3A0));
    canvas.Oval(360, 210, 520, 200).Fill(Rgb(0xB5DA8B));
    canvas.Oval(0, 570, 1300, 520).Fill(Down(50, 420, {Rgb(0xA8D67C), Rgb(0x84BD60)}));
}

void DrawSea(Canvas& canvas, const Style&)
{
    canvas.Rect({-Endless, 0, 2 * Endless, Endless}).Fill(Down(0, 240, {Rgb(0x8DD5E0), Rgb(0x4FA9C0)}));
    Dice dice(5);
    for (int i = 0; i < 26; ++i) {
        // Waves grow towards the viewer: half is about 12 at y 16 and about 38 at y 230. The same
        // dice serve x and then y, so adding or swapping a call moves the waves after it.
        const double x = dice.Between(-440, 440), y = dice.Between(16, 230), half = 10 + y * .12;
        canvas.Move(x - half, y).Curve(x - half / 2, y - 8, x + half / 2, y - 8, x + half, y).Stroke(White.Fade(.6), 4);
    }
}

void DrawSand(Canvas& canvas, const Style&)
{
    // The white oval tops out at 420 - 426 = -6 and the sand at 430 - 424 = 6, so a strip of foam
    // about 12 high stays visible along the crest.
    canvas.Oval(0, 420, 1100, 426).Fill(White.Fade(.7));
    canvas.Oval(0, 430, 1100, 424).Fill(Down(0, 140, {Rgb(0xFBE7B8), Rgb(0xEBCB8A)}));
}

void DrawSnow(Canvas& canvas, const Style&)
{
    canvas.Oval(-260, 260, 560, 250).Fill(Rgb(0xE2EEF8));
    canvas.Oval(240, 420, 900, 400).Fill(Down(20, 220, {White, Rgb(0xDCEBF5)}));
}

// Steps of rock.
void DrawQuarry(Canvas& canvas, const Style&)
{
    constexpr Colour Light = Rgb(0xB9AFA4), Deep = Rgb(0x968B80);
    // Neighbouring steps overlap a little, the later one in front: the first spans x -480 to -160
    // and the second starts at -250. The gradient covers the 200 below a step's own top.
    for (const auto [left, top] : {Point{-480, -120}, Point{-250, -50}, Point{60, -90}, Point{300, -150}})
        canvas.Rect({left, top, 320, 700}, 26).Fill(Down(top, top + 200, {Mix(Light, White, .3), Deep}));
    // Drawn last to hide the feet of the steps, which run far below y 60. What shows of a step is
    // the part above that line, 180 for the first one.
    canvas.Rect({-Endless, 60, 2 * Endless, Endless}).Fill(Down(60, 240, {Rgb(0xD8CCBB), Light}));
}

void DrawWallpaper(Canvas& canvas, const Style& style)
{
    // Starts at 0, 0 and runs right and down, not around the middle. A stripe fills the first 44
    // of an 88 wide column and the dots sit at 66, the middle of the gap. Odd columns drop by 46,
    // half the 92 between rows.
    for (int column = 0; column < 12; ++column) {
        canvas.Rect({column * 88., 0, 44, Endless}).Fill(White.Fade(.3));
        for (int row = 0; row < 9; ++row)
            canvas.Oval(column * 88 + 66, 50 + row * 92 + column % 2 * 46, 6, 6).Fill(style.colour.Fade(.5));
    }
}

void DrawTiles(Canvas& canvas, const Style& style)
{
    // Odd rows shift right by 55, half a tile's pitch. Column -1 fills the hole this leaves at the
    // left edge: in row 1 it starts at -110 + 55 = -55. Tiles are 6 smaller than their pitch both
    // ways, which makes the joints.
    for (int row = 0; row < 6; ++row) {
        for (int column = -1; column < 10; ++column)
            canvas.Rect({column * 110. + row % 2 * 55, row * 62., 104, 56}, 8).Fill(style.colour.Fade(.55));
    }
}

// Shared by the table and the shelf. `top` is the surface seen from above, and the front edge
// hangs below it, so the board is top.height + edge high: 10 + 18 = 28 for a shelf.
void DrawBoard(Canvas& canvas, const Box& top, double edge)
{
    canvas.Rect(top.Down(edge + 8)).Fill(Bark.Fade(.14));
    canvas.Rect({top.x, top.Bottom(), top.width, edge})
        .Fill(Down(top.Bottom(), top.Bottom() + edge, {Wood.main, Wood.dark}));
    canvas.Rect(top).Fill(Down(top.y, top.Bottom(), {Rgb(0xF0CB92), Wood.light}));
    // The highlight lies across the seam, 2 above and 2 below it, so it has to follow both the
    // front edge and the surface.
    canvas.Rect({top.x, top.Bottom() - 2, top.width, 4}).Fill(White.Fade(.45));
}

void DrawTable(Canvas& canvas, const Style& style)
{
    DrawBoard(canvas, {-Endless, 0, 2 * Endless, style.size.y}, 70);
}

void DrawShelf(Canvas& canvas, const Style& style)
{
    DrawBoard(canvas, {-style.size.x / 2, 0, style.size.x, 10}, 18);
}

void DrawPole(Canvas& canvas, const Style& style)
{
    canvas.Rect({-style.size.x / 2, 0, style.size.x, style.size.y}).Fill(Wood.dark);
}

// A gingham cloth that widens towards the viewer.
void DrawCloth(Canvas& canvas, const Style& style)
{
    // Takes its bounds as shares from 0 to 1, across the cloth and from back to front. The cloth
    // is 920 wide at the back and 1340 at the front, so corner(1, 0) is 460, 0 and corner(1, 1) is
    // 670, 200. For a fixed share across, x and y both change linearly with depth, so four corners
    // give exact straight edges.
    const auto patch = [&](double left, double right, double back, double front, Colour colour) {
        const auto corner = [](double across, double depth) {
            return std::pair((across - .5) * (920 + 420 * depth), 200 * depth);
        };
        canvas.Lines({corner(left, back), corner(right, back), corner(right, front), corner(left, front)}).Fill(colour);
    };
    patch(0, 1, 0, 1, Paper);
    // Even fifteenths are coloured, 0 to 14, so both sides of the cloth end in a coloured stripe.
    for (int stripe = 0; stripe < 15; stripe += 2)
        patch(stripe / 15., (stripe + 1) / 15., 0, 1, style.colour.Fade(.42));
    // The points are pairs of shares here, not positions. The bands deepen towards the viewer, 26,
    // 36 and 50 high, and being translucent they darken where they cross the stripes, which makes
    // the gingham.
    for (const auto [back, front] : {Point{0, .13}, Point{.28, .46}, Point{.67, .92}})
        patch(0, 1, back, front, style.colour.Fade(.42));
}

void DrawHalo(Canvas& canvas, const Style& style)
{
    const double radius = style.size.x / 2;
    constexpr Colour Light = Rgb(0xFFF6CF);
    // The glow reaches zero opacity exactly at the oval's radius, so the halo has no visible rim.
    canvas.Oval(0, 0, radius, radius).Fill(Glow(0, 0, radius, {Light.Fade(.9), Light.Fade(0)}));
}

void DrawSparkle(Canvas& canvas, const Style& style)
{
    const double radius = style.size.x / 2;
    canvas.Move(0, -radius);
    // Both control points of each curve are the centre, which pulls the sides inwards and leaves
    // four sharp tips. The last point is the starting tip again, so the outline is closed.
    for (const auto [x, y] : {Point{radius, 0}, Point{0, radius}, Point{-radius, 0}, Point{0, -radius}})
        canvas.Curve(0, 0, 0, 0, x, y);
    canvas.Fill(style.colour);
}

void DrawStripedAwning(Canvas& canvas, const Style& style)
{
    DrawAwning(canvas, {0, 0, style.size.x, style.size.y}, style.colour, 17);
}

// Containers stand with the middle of their rim at 0, 0.
void DrawFootShadow(Canvas& canvas, const Point& size)
{
    // Slightly wider than the container: a width of 200 gives a radius of 106 instead of 100.
    // Callers draw it first, so the container covers its upper part.
    canvas.Oval(4, size.y - 2, size.x * .53, size.x * .06).Fill(Bark.Fade(.3));
}

void DrawHandle(Canvas& canvas, const Style& style)
{
    const double half = style.size.x / 2, top = -style.size.y;
    canvas.Move(-half, 0).Curve(-half - 10, top, half + 10, top, half, 0).StrokeTwice(Wood.dark, 28, Wood.light, 17);
}

// Needs the container's outline as the clip, as DrawWicker sets it: the covers have no bounds of
// their own and the strands run past the sides.
void DrawWeave(Canvas& canvas, double height)
{
    canvas.Cover(Rgb(0xB27A41));
    for (int stake = -8; stake <= 8; ++stake)
        canvas.Rect({stake * 30. - 5, 0, 10, height}).Fill(Rgb(0xDDAA68));
    // The last row starts at or above the foot, so no bare strip is left there: a height of 100
    // gives rows 0 to 7, the last at 91.
    for (int row = 0; row * 13 <= height; ++row) {
        for (int strand = -5; strand < 5; ++strand) {
            // Stakes are 30 apart and strands 60, so a strand hides every second stake and leaves
            // the one between in sight. Odd rows shift by 30 and swap the two, which gives the
            // over and under of the weave.
            const double x = strand * 60 + row % 2 * 30, y = row * 13;
            canvas.Oval(x, y + 9, 29, 8).Fill(Rgb(0xA86F38));
            canvas.Oval(x, y + 7, 28, 7).Fill(Down(y, y + 14, {Rgb(0xF6D59A), Rgb(0xDBA563)}));
        }
    }
    canvas.Cover(Down(0, height, {Stop{0, Bark.Fade(.3)}, Stop{.25, Bark.Fade(0)}, Stop{1, Bark.Fade(.25)}}));
}

void DrawWicker(Canvas& canvas, const Style& style)
{
    const auto [width, height] = style.size;
    const double half = width / 2, foot = half - width * .07;
    {
        // The braces end the clip before the rim is drawn, since the rim reaches 14 past both
        // sides and 16 above 0 and would be cut off.
        Inside body(canvas);
        canvas.Move(-half, 0).Line(half, 0).Line(foot, height - 30);
        canvas.Curve(foot - 4, height - 8, foot - 16, height, foot - 36, height).Line(36 - foot, height);
        canvas.Curve(16 - foot, height, 4 - foot, height - 8, -foot, height - 30).Close().Clip();
        DrawWeave(canvas, height);
    }
    canvas.Rect({-half - 14, -16, width + 28, 34}, 17).Fill(Down(-16, 18, {Rgb(0xF3CF94), Wood.main}));
    // Twists are 26 apart on both sides of the middle, and width / 52 rounded down keeps them on
    // the rim: a width of 400 gives -7 to 7, the outermost centred at 182 of 200.
    for (int twist = -int(width / 52); twist <= int(width / 52); ++twist)
        canvas.Move(twist * 26 - 6, 12).Line(twist * 26 + 6, -10).Stroke(Wood.dark.Fade(.55), 3);
}

void DrawBasket(Canvas& canvas, const Style& style)
{
    DrawFootShadow(canvas, style.size);
    DrawWicker(canvas, style);
}

void DrawNapkin(Canvas& canvas, const Style& style)
{
    canvas.Lines({{-100, -18}, {100, -18}, {0, 100}}).Fill(Paper);
    for (const auto [x, y] : {Point{-56, 0}, Point{0, 0}, Point{56, 0}, Point{-28, 30}, Point{28, 30}, Point{0, 62}})
        canvas.Oval(x, y, 7, 7).Fill(style.colour);
}

void DrawCrate(Canvas& canvas, const Style& style)
{
    constexpr int Slats = 3;
    const Box box{-style.size.x / 2, 0, style.size.x, style.size.y};
    DrawFootShadow(canvas, style.size);
    // The dark inside of the crate, seen through the gaps between the slats that follow.
    canvas.Rect(box.Inset(6), 6).Fill(Bark);
    for (int slat = 0; slat < Slats; ++slat) {
        // Adding one gap of 7 to the height before dividing, and taking it off each board, makes
        // the last board end exactly at the bottom. A height of 200 gives a pitch of 69 and boards
        // of 62, the last from 138 to 200.
        const Box board{box.x, slat * (box.height + 7) / Slats, box.width, (box.height + 7) / Slats - 7};
        canvas.Rect(board, 7).Fill(Down(board.y, board.Bottom(), {Rgb(0xEBBE85), Rgb(0xD39A5E)}));
    }
    // Both posts are 40 wide and stand 8 in from their side. They come after the slats so that
    // they cover them, and stick out 8 above and 4 below the crate.
    for (const double x : {box.x + 8, box.Right() - 48}) {
        canvas.Rect({x, -8, 40, box.height + 12}, 7).Fill(Down(0, box.height, {Wood.main, Wood.dark}));
        for (int slat = 0; slat < Slats; ++slat)
            canvas.Oval(x + 20, (slat + .5) * box.height / Slats, 4.5, 4.5).Fill(Bark);
    }
}

// The padded lid of a box, standing open behind it.
void DrawOpenLid(Canvas& canvas, const Style& style)
{
    // The extra 30 puts the lid's lower edge below 0, where a box layered in front at the same
    // place hides it.
    const Box lid{-style.size.x / 2, -style.size.y, style.size.x, style.size.y + 30};
    canvas.Rect(lid, 34).Fill(Mix(style.colour, Night, .25));
    canvas.Rect(lid.Inset(18), 22).Fill(Down(lid.y, 0, {Rgb(0xFFF1EE), Blush}));
    // The rows of buttons keep fixed depths whatever the height, the last one 56 + 3 * 52 = 212
    // below the lid's top. Odd rows start 35 further right, half the pitch of 70.
    for (int row = 0; row < 4; ++row) {
        for (double x = lid.x + 60 + row % 2 * 35; x < lid.Right() - 40; x += 70)
            canvas.Oval(x, lid.y + 56 + row * 52, 5, 5).Fill(style.colour.Fade(.5));
    }
}

void DrawBox(Canvas& canvas, const Style& style)
{
    const Box box{-style.size.x / 2, 0, style.size.x, style.size.y};
    DrawFootShadow(canvas, style.size);
    canvas.Rect(box, 22).Fill(Down(0, box.height, {Mix(style.colour, White, .15), Mix(style.colour, Night, .15)}));
    canvas.Rect({box.x - 10, -10, box.width + 20, 34}, 14).Fill(Mix(style.colour, White, .3));
    canvas.Rect({-24, 8, 48, 58}, 12).Fill(Down(8, 66, {Honey.light, Honey.main}));
    canvas.Oval(0, 42, 7, 7).Fill(Honey.dark);
    // Keeps the dash pattern to the stitching, so that it doesn't carry over to what is drawn
    // next.
    Inside stitched(canvas);
    canvas.Dash(12, 11);
    canvas.Rect(box.Inset(20, 82, 20, 18), 12).Stroke(White.Fade(.55), 3);
}

// Stands on 0, 0.
void DrawFlask(Canvas& canvas, const Style& style)
{
    const Colour colour = style.colour;
    canvas.Oval(4, -2, 104, 15).Fill(Bark.Fade(.3));
    // The handle comes before the body because both its ends, at x 76, lie under the body, which
    // reaches 88.
    canvas.Move(76, -270).Curve(170, -280, 170, -100, 76, -110).Stroke(Mix(colour, Night, .3), 22);
    canvas.Rect({-56, -372, 112, 60}, 10).Fill(Down(-372, -320, {Stone.light, Stone.dark}));
    canvas.Rect({-70, -430, 140, 76}, 24).Fill(Down(-430, -354, {Berry.light, Berry.main}));
    canvas.Rect({-88, -336, 176, 336}, 44).Fill(Down(-336, 0, {Mix(colour, White, .2), Mix(colour, Night, .2)}));
    for (const double y : {-272., -64.})
        canvas.Rect({-88, y, 176, 16}).Fill(Paper.Fade(.9));
    canvas.Move(-64, -232).Line(-64, -96).Stroke(White.Fade(.35), 12);
    canvas.Oval(6, -162, 56, 56).Fill(Paper);
    DrawEmoji(canvas, "⚡", 6, -162, 88, .2);
}

// A striped hot-air balloon of radius 100; its rope starts at 0, 130.
void DrawEnvelope(Canvas& canvas, const Style& style)
{
    // Lays the whole outline, squeezed across by the given factor. The scale ends when the lambda
    // returns, before the caller fills or strokes, so glows stay round and lines keep an even
    // width. Outlines of 1, .68 and .26 stacked on each other leave five visible stripes.
    const auto outline = [&](double across) -> Canvas& {
        Inside narrowed(canvas);
        canvas.Scale(across, 1);
        canvas.Move(-20, 126).Curve(-44, 88, -100, 62, -100, -4).Curve(-100, -60, -56, -100, 0, -100);
        return canvas.Curve(56, -100, 100, -60, 100, -4).Curve(100, 62, 44, 88, 20, 126).Close();
    };
    outline(1).Fill(style.colour);
    outline(.68).Fill(Paper);
    outline(.26).Fill(style.colour);
    // White turns into night between .5 and .55, where both are fully transparent, so the change
    // leaves no seam.
    outline(1).Fill(
        Glow(-36, -44, 190, {{0, White.Fade(.35)}, {.5, White.Fade(0)}, {.55, Night.Fade(0)}, {1, Night.Fade(.3)}}));
    outline(1).Stroke(Mix(style.colour, Night, .3), 2);
    canvas.Rect({-24, 120, 48, 16}, 7).Fill(Wood.dark);
}

// From 0, 0 to `size`.
void DrawRope(Canvas& canvas, const Style& style)
{
    canvas.Move(0, 0).Line(style.size.x, style.size.y).Stroke(Bark, 5);
}

void DrawBird(Canvas& canvas, const Style&)
{
    canvas.Move(-16, 0).Curve(-10, -8, -4, -6, 0, 2).Curve(4, -6, 10, -8, 16, 0).Stroke(Teal.main.Fade(.7), 4);
}

// Hangs from 0, 0.
void DrawLadder(Canvas& canvas, const Style& style)
{
    constexpr double RungPitch = 109;
    const auto [width, height] = style.size;
    canvas.Oval(8, height - 2, width * .8, 18).Fill(GroundShade.Fade(.28));
    // Stops short of the foot by at least one pitch: a height of 600 gives rungs at 128, 237, 346
    // and 455. Rungs end at the middle of the rails, which are drawn afterwards and cover the
    // ends.
    for (double y = 128; y < height - RungPitch; y += RungPitch) {
        canvas.Rect({-width / 2, y, width, 28}, 6).Fill(Wood.dark);
        canvas.Rect({-width / 2, y, width, 19}, 6).Fill(Wood.light);
    }
    for (const double x : {-width / 2, width / 2}) {
        canvas.Rect({x - 19, 0, 38, height}, 16).Fill(Wood.dark);
        canvas.Rect({x - 17, 0, 26, height - 6}, 13).Fill(Wood.light);
    }
}

// Hangs from 0, 0 and spreads at its foot.
void DrawTrunk(Canvas& canvas, const Style& style)
{
    const double half = style.size.x / 2, height = style.size.y;
    canvas.Move(-half, 0).Curve(20 - half, height * .4, 30 - half, height * .86, -half - 40, height);
    canvas.Curve(-45, height + 26, 75, height + 26, half + 64, height);
    canvas.Curve(half - 10, height * .86, half - 10, height * .4, half, 0);
    canvas.Fill(Down(0, height, {Rgb(0x8A5A38), Rgb(0xA9714A)}));
    for (const auto [x, lean] : {Point{-23, -20}, Point{27, 24}})
        canvas.Move(x, 100)
            .Curve(x + 14, height * .4, x - 4, height * .75, x + lean, height - 20)
            .Stroke(Bark.Fade(.3), 5);
}

// Rows of leaves from 0, 0 to the right, darker further down.
void DrawTreetop(Canvas& canvas, const Style& style)
{
    const auto [width, height] = style.size;
    Dice dice(8);
    int balls = 12;
    // The lowest and darkest row comes first, so higher rows overlap it. Rows hold 12, 11, 10 and
    // 9 balls, all spread over the full width, so their gaps don't line up. Balls can reach 132
    // past either side and 182 above 0.
    for (const auto& [colour, depth] :
         {std::pair(0x3F8A3Au, .84), {0x4F9A40u, .56}, {0x62AE4Bu, .26}, {0x7CBF58u, 0.}}) {
        for (int i = 0; i < balls; ++i) {
            const double radius = dice.Between(102, 132), y = depth * height + dice.Between(-50, 50);
            canvas.Oval(i * width / (balls - 1), y, radius, radius).Fill(Rgb(colour));
        }
        --balls;
    }
    for (int leaf = 0; leaf < 90; ++leaf) {
        const double x = dice.Between(0, width), y = dice.Between(0, height), turn = dice.Between(-1, 1);
        canvas.Oval(x, y, 17, 8, turn).Fill(Rgb(leaf % 2 ? 0x9AD06E : 0x357A34).Fade(.55));
    }
}

struct Thing {
    std::string_view name;
    void (*draw)(Canvas&, const Style&);
};

// The names a layer can give as "draw", looked up by ReadSubject. A new drawing needs an entry
// here and the common signature, which is why some functions take a Style they don't use.
constexpr Thing Things[] = {
    {"cloud", DrawSmallCloud},
    {"hills", DrawHills},
    {"wallpaper", DrawWallpaper},
    {"tiles", DrawTiles},
    {"table", DrawTable},
    {"shelf", DrawShelf},
    {"pole", DrawPole},
    {"cloth", DrawCloth},
    {"halo", DrawHalo},
    {"sparkle", DrawSparkle},
    {"awning", DrawStripedAwning},
    {"handle", DrawHandle},
    {"basket", DrawBasket},
    {"wicker", DrawWicker},
    {"envelope", DrawEnvelope},
    {"rope", DrawRope},
    {"bird", DrawBird},
    {"sea", DrawSea},
    {"sand", DrawSand},
    {"snow", DrawSnow},
    {"quarry", DrawQuarry},
    {"ladder", DrawLadder},
    {"trunk", DrawTrunk},
    {"treetop", DrawTreetop},
    {"napkin", DrawNapkin},
    {"crate", DrawCrate},
    {"lid", DrawOpenLid},
    {"box", DrawBox},
    {"flask", DrawFlask},
};

// Turns a layer into a function that draws it around 0, 0. The keys are tried in order, emoji,
// bust, scenery, then draw, and the first one present decides. Rows are read now; the returned
// function works from what it captured. `scene` serves just to find the Person row of a bust.
Draw ReadSubject(const Row& scene, const Row& layer)
{
    if (layer.Has("emoji")) {
        return [emoji = layer.Text("emoji"), width = layer.Number("width", 136)](Canvas& canvas) {
            DrawEmoji(canvas, emoji, 0, 0, width);
        };
    }
    if (layer.Has("bust")) {
        return
            [person = ReadTownsperson(scene.Other("Person", layer.Text("bust"))),
             mood = ReadMood(layer, layer.Text("mood", "Happy"))](Canvas& canvas) { DrawBust(canvas, person, mood); };
    }
    if (layer.Has("scenery")) {
        return [things = ReadThings(layer, "scenery")](Canvas& canvas) {
            for (const Draw& thing : things)
                thing(canvas);
        };
    }
    return [draw = PickOne(layer, Things, layer.Text("draw")).draw,
            style = Style{layer.Pair("size", Point()), layer.Tint("color", White)}](Canvas& canvas) {
        draw(canvas, style);
    };
}

Draw ReadLayers(const Row& row)
{
    std::vector<Draw> layers;
    for (const Row& layer : row.List("layers")) {
        // List order is drawing order, so the first layer is at the back. Place, scale and turn
        // apply inside this layer's own Inside and don't affect the next one.
        layers.push_back([subject = ReadSubject(row, layer), at = layer.Pair("at", Point()),
                          scale = layer.Number("scale", 1), turn = layer.Number("turn", 0)](Canvas& canvas) {
            Inside here(canvas, at.x, at.y, scale, turn);
            subject(canvas);
        });
        // Has to follow the reads above. The captures are evaluated when the lambda is built, so
        // by now the layer's values have been taken, though nothing is drawn yet.
        layer.Done();
    }
    return [layers](Canvas& canvas) {
        for (const Draw& layer : layers)
            layer(canvas);
    };
}

// ---- Small parts

void DrawSeal(Canvas& canvas)
{
    constexpr double Radius = 88;
    constexpr int Scallops = 16;
    // A disc with 16 small ones around it. Their centres are at 73.9, inside the disc's 77.4, and
    // about 28.8 apart with a radius of 15.8, so neighbours overlap without holes. `grown` widens
    // the scallops alone.
    const auto outline = [&](double grown) -> Canvas& {
        canvas.Oval(0, 0, Radius * .88, Radius * .88);
        for (int i = 0; i < Scallops; ++i) {
            const double angle = 2 * Pi * i / Scallops, scallop = Radius * .18 + grown;
            canvas.Oval(Radius * .84 * std::cos(angle), Radius * .84 * std::sin(angle), scallop, scallop);
        }
        return canvas;
    };
    Inside middle(canvas, Radius, Radius);
    canvas.Shadow({-Radius, -Radius, 2 * Radius, 2 * Radius}, Radius, {8, 18, .35});
    // The wider white shape goes under the red one and shows as a rim. It reaches about 96 from
    // the middle, past the picture's 88, so the seal needs the margin given in OfferPart.
    outline(6).Fill(White);
    outline(0).Fill(Down(-Radius, Radius, {Berry.light, Berry.main}));
    canvas.Dash(10, 9);
    canvas.Oval(0, 0, Radius * .8, Radius * .8).Stroke(White.Fade(.5), 3);
}

void DrawStampRim(Canvas& canvas)
{
    canvas.Rect({3, 3, 210, 68}, 16).Stroke(Berry.main, 5);
}

} // namespace

// `size`, and `layers` from back to front. With a `sky` of two colours, the scene fills a wooden frame.
Pictures OfferScene(const Row& row)
{
    const Point size = row.Pair("size");
    Picture picture{.name = row.Name(), .width = size.x, .height = size.y, .draw = ReadLayers(row)};
    if (!row.Has("sky"))
        return {picture};

    // The capture is evaluated before the assignment, so `layers` is the bare scene read above,
    // not the function being built here.
    picture.draw = [=, layers = picture.draw, sky = row.Tints("sky", 2, 2)](Canvas& canvas) {
        const Box frame{0, 0, size.x, size.y};
        canvas.Rect(frame, 44).Fill(Wood.main);
        Inside scene(canvas);
        // Leaves a rim of the wooden plate in sight and cuts off what follows, which is how layers
        // of Endless width end at the frame.
        canvas.Rect(frame.Inset(5, 5, 5, 6), 40).Clip();
        canvas.Cover(Down(0, size.y, {sky[0], sky[1]}));
        layers(canvas);
        // A shade under the upper edge of the frame. It comes after the layers so that it falls on
        // them too.
        canvas.Cover(Down(0, 26, {Bark.Fade(.18), Bark.Fade(0)}));
    };
    return {picture};
}

Pictures OfferPart(const Row& row)
{
    // Width and height have to agree with the numbers in the functions: 176 is twice the Radius in
    // DrawSeal, and 216 by 74 is the stamp's rectangle plus 3 on every side.
    static constexpr Drawing Drawings[] = {
        {"seal", 176, 176, {20, 20, 20, 28}, DrawSeal},
        {"stamp", 216, 74, {}, DrawStampRim},
    };
    return PickDrawing(row, Drawings);
}

Pictures ListFrame(const Row& row)
{
    // Two corners with 8 left between them, 104 in all.
    constexpr int Corner = 48, Side = 2 * Corner + 8;
    return {ViewFrame(row.Name(), Side, Corner, row.Tint("top", Paper), row.Tint("bottom", Linen))};
}

} // namespace fernhill::art
