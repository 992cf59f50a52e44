#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Houses.h"
#include "art/town/Mountain.h"
#include "art/town/Scenery.h"
#include "art/town/Snow.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <tuple>

namespace fernhill::art {
namespace {

void DrawFir(Canvas& canvas, const Tone& leaves)
{
    struct Layer {
        double width, y;
    };
    for (const auto& [width, y] : {Layer{50, -26}, {42, -62}, {31, -96}}) {
        canvas.Move(-width, y).Curve(-width * .5, y + 10, width * .5, y + 10, width, y).Line(5, y - 58);
        canvas.Curve(2, y - 62, -2, y - 62, -5, y - 58).Close().Fill(Down(y - 56, y, {leaves.light, leaves.dark}));
    }
}

void DrawCrown(Canvas& canvas, const Tone& leaves)
{
    struct Ball {
        double x, y, radius;
        Colour colour;
    };
    for (const Ball& ball : {Ball{25, -64, 34, leaves.dark},
                             {-25, -62, 35, leaves.dark},
                             {0, -90, 41, leaves.main},
                             {-8, -74, 38, leaves.main},
                             {-12, -98, 27, leaves.light}})
        canvas.Oval(ball.x, ball.y, ball.radius, ball.radius * .94).Fill(ball.colour);
    canvas.Oval(-20, -108, 11, 8, -.5).Fill(White.Fade(.22));
}

// A white stem that shows between loose, hanging leaves.
void DrawBirch(Canvas& canvas, const Tone& leaves)
{
    struct Ball {
        double x, y, width, height;
        Colour colour;
    };
    const auto crown = [&](std::initializer_list<Ball> balls) {
        for (const Ball& ball : balls)
            canvas.Oval(ball.x, ball.y, ball.width, ball.height).Fill(ball.colour);
    };
    crown({{20, -66, 19, 26, leaves.dark}, {-21, -72, 19, 27, leaves.dark}, {3, -104, 27, 36, leaves.dark}});
    canvas.Move(-6, 2).Curve(-3, -40, -3, -80, 1, -118).Line(4, -118).Curve(4, -80, 5, -40, 7, 2).Close();
    canvas.Fill(Down(-110, 0, {White, Rgb(0xE2DACB)}));
    canvas.Move(1, -56).Line(18, -78).Move(0, -66).Line(-17, -86).Stroke(Rgb(0xF2ECE0), 4);
    for (const auto& [x, y] : {std::pair(-3., -8.), {1., -19.}, {-2., -31.}, {0., -43.}, {-1., -54.}})
        canvas.Move(x, y).Line(x + 3, y - .6).Stroke(InkSoft, 2.6);
    crown({{17, -84, 15, 20, leaves.main},
           {-16, -92, 16, 22, leaves.main},
           {3, -114, 20, 28, leaves.main},
           {-20, -100, 9, 12, leaves.light},
           {-2, -127, 11, 13, leaves.light},
           {15, -92, 7, 10, leaves.light}});
}

void DrawFruit(Canvas& canvas, Colour fruit)
{
    for (const auto& [x, y] : {std::pair(-34., -58.),
                               {-14., -76.},
                               {-28., -92.},
                               {6., -62.},
                               {20., -84.},
                               {34., -58.},
                               {-4., -106.},
                               {8., -98.},
                               {-16., -50.}}) {
        canvas.Oval(x + 1, y + 1.5, 7, 7).Fill(Mix(fruit, Bark, .45));
        canvas.Oval(x, y, 6.4, 6.4).Fill(fruit);
        canvas.Oval(x - 2, y - 2, 2, 2).Fill(White.Fade(.75));
    }
}

// Curtains of leaves, one before the other.
void DrawWillow(Canvas& canvas, const Tone& leaves)
{
    const auto curtain = [&](double half, double top, double low, int tips, Colour colour, Colour below) {
        canvas.Move(-half, low - 24).Curve(-half - 4, top + 18, -half * .62, top, 0, top);
        canvas.Curve(half * .62, top, half + 4, top + 18, half, low - 24);
        const double width = 2 * half / tips;
        for (int i = 0; i < tips; ++i) {
            const double right = half - i * width, tip = low - i * 5 % 4 * 5;
            canvas.Curve(right, tip - 6, right - width * .35, tip, right - width * .5, tip);
            canvas.Curve(right - width * .65, tip, right - width, tip - 6, right - width, low - 26);
        }
        canvas.Close().Fill(Down(top, low, {colour, below}));
    };
    curtain(55, -130, -26, 8, leaves.main, leaves.dark);
    curtain(41, -136, -44, 6, Mix(leaves.light, leaves.main, .5), leaves.main);
    {
        const Inside aside(canvas, -8, 0);
        curtain(25, -134, -74, 4, leaves.light, Mix(leaves.light, leaves.main, .4));
    }
    for (const auto& [x, top, low] :
         {std::tuple(-46., -92., -50.), {-30., -70., -40.}, {10., -74., -38.}, {32., -88., -48.}, {47., -84., -44.}})
        canvas.Move(x * .9, top).Curve(x, top + 12, x * 1.02, low - 12, x * 1.02, low);
    canvas.Stroke(leaves.dark.Fade(.5), 3);
}

// Bent by the wind from the sea: a bare red stem below flat clouds of needles.
void DrawPine(Canvas& canvas, const Tone& leaves)
{
    canvas.Move(-9, 2).Curve(-6, -34, -12, -58, 8, -92).Line(16, -90).Curve(0, -56, 4, -30, 8, 2).Close();
    canvas.Fill(Down(-92, 0, {Rgb(0xD08A5A), Rgb(0x8A5638)}));
    canvas.Move(-4, -52)
        .Curve(-18, -62, -26, -66, -32, -80)
        .Move(2, -62)
        .Curve(18, -70, 28, -70, 38, -82)
        .Stroke(Rgb(0xB87448), 5);
    struct Cloud {
        double x, y, width, height;
    };
    for (const auto& [x, y, width, height] :
         {Cloud{-30, -82, 28, 13}, {31, -86, 25, 13}, {10, -104, 40, 18}, {22, -128, 27, 14}}) {
        canvas.Oval(x + 2, y + 4, width, height).Fill(leaves.dark);
        canvas.Oval(x, y, width, height).Fill(Down(y - height, y + height, {leaves.main, leaves.dark}));
        canvas.Oval(x - width * .2, y - height * .42, width * .66, height * .5).Fill(leaves.light);
        for (int i = -2; i <= 2; ++i)
            canvas.Oval(x + i * width * .4, y + height * .62, width * .2, height * .36).Fill(leaves.main);
    }
}

struct TreeKind {
    std::string_view name;
    void (*draw)(Canvas&, const Tone& leaves);
    bool hasTrunk = true; // the usual one; others draw their own
    double shade = 46;    // half its width
    Colour shadeColour = GroundShade;
};
constexpr TreeKind TreeKinds[] = {
    {"round", DrawCrown},
    {"fir", DrawFir},
    {"willow", DrawWillow},
    {"birch", DrawBirch, false, 34},
    {"pine", DrawPine, false},
    {"larch", DrawLarch, false, 46, SlateShade},
    {"snowy fir", DrawSnowyFir, true, 46, SlateShade},
};

void DrawBush(Canvas& canvas, Colour blossoms)
{
    canvas.Oval(3, 2, 36, 9).Fill(GroundShade.Fade(.24));
    struct Ball {
        double x, y, radius;
        Colour colour;
    };
    for (const Ball& ball : {Ball{-19, -12, 17, Rgb(0x4B9440)},
                             {18, -12, 18, Rgb(0x4B9440)},
                             {0, -19, 22, Rgb(0x62AC4B)},
                             {-6, -25, 12, Rgb(0x8CCB62)}})
        canvas.Oval(ball.x, ball.y, ball.radius, ball.radius).Fill(ball.colour);
    for (const auto& [x, y] : {std::pair(-18., -14.), {-4, -30}, {12, -20}, {22, -8}, {2, -8}})
        canvas.Oval(x, y, 4.6, 4.6).Fill(blossoms);
}

// ---- single drawings

// The plank over the café's door that carries its name.
void DrawNameBoard(Canvas& canvas)
{
    canvas.Rect({0, 0, 376, 56}, 16).Fill(Wood.light);
    canvas.Rect({5, 5, 366, 46}, 12).Fill(Bark);
}

// Sky and grass behind a variant's picture.
void DrawVariantBack(Canvas& canvas)
{
    canvas.Rect({0, 0, 252, 220}, 26).Clip();
    canvas.Cover(Down(0, 220, {Mist, Mint}));
    canvas.Oval(126, 232, 190, 62).Fill(Rgb(0xA8D67C));
}

// The pin over a place that can be mended; the game writes the price beside the star.
template <bool IsReady>
void DrawMarker(Canvas& canvas)
{
    const Tone& tone = IsReady ? Honey : Stone;
    canvas.Translate(54, 54);
    canvas.Shadow({-52, -52, 104, 104}, 52, {6, 16, .4});
    canvas.Oval(0, 0, 54, 54).Fill(White);
    canvas.Lines({{-22, 46}, {0, 76}, {22, 46}}).Fill(White);
    canvas.Oval(0, 0, 46, 46).Fill(Down(-50, 50, {tone.light, tone.main}));
    const auto hammer = [](Canvas& inner) { DrawEmoji(inner, "🔨", 0, -2, 66); };
    IsReady ? hammer(canvas) : DrawGreyed(canvas, hammer);
    canvas.Rect({22, 18, 88, 46}, 23).Fill(Bark);
    DrawEmoji(canvas, "⭐", 47, 40, 38, 0);
}

void DrawCard(Canvas& canvas)
{
    Inside door(canvas, 44, 140, MapScale);
    DrawDoorCard(canvas);
}

constexpr Border MarkerMargin{8, 3, 8, 2};
const Drawing TownDrawings[] = {
    {"name board", 376, 56, {1, 1, 1, 1}, DrawNameBoard},
    {"door card", 88, 80, {1, 1, 1, 1}, DrawCard},
    {"variant back", 252, 220, {1, 1, 1, 1}, DrawVariantBack},
    {"free tag", 144, 56, {1, 1, 1, 1}, [](Canvas& canvas) { canvas.Rect({0, 0, 144, 56}, 28).Fill(Mint); }},
    {"price tag", 144, 56, {1, 1, 1, 1}, [](Canvas& canvas) { canvas.Rect({0, 0, 144, 56}, 28).Fill(Lilac); }},
    {"marker", 164, 132, MarkerMargin, DrawMarker<true>},
    {"waiting marker", 164, 132, MarkerMargin, DrawMarker<false>},
};

Pictures PileOfThree(const Row& row, const std::string& emoji, double size)
{
    const Box box{-size * 1.0, -size * 1.5, size * 2.0, size * 1.68};
    return {StandingPicture(row.Name(), box, MapScale, [=](Canvas& canvas) {
        canvas.Oval(3, -size * .04, size * .92, size * .16).Fill(GroundShade.Fade(.25));
        DrawEmoji(canvas, emoji, 0, -size * .88, size, .15);
        for (const double side : {-.46, .46})
            DrawEmoji(canvas, emoji, side * size, -size * .33, size, .15);
    })};
}

} // namespace

void DrawFence(Canvas& canvas, int posts)
{
    for (int i = 0; i < posts; ++i) {
        const double x = i * 25;
        canvas.Lines({{x, 0}, {x, -40}, {x + 7, -48}, {x + 14, -40}, {x + 14, 0}}).Fill(Rgb(0xFFF6E4));
        canvas.Rect({x + 10, -38, 4, 38}).Fill(Rgb(0x8C6B47).Fade(.35));
    }
    for (const double y : {-28., -12.})
        canvas.Rect({-6, y, posts * 25., 7}, 3).Fill(Rgb(0xE9D8B8));
}

Draw ReadTree(const Row& row)
{
    const Tone leaves{row.Tint("light", Rgb(0x86C65C)), row.Tint("main", Rgb(0x5BA845)),
                      row.Tint("dark", Rgb(0x3F8A3A))};
    const std::optional<Colour> fruit = row.Has("fruit") ? std::optional(row.Tint("fruit", Berry.light)) : std::nullopt;
    return [leaves, fruit, &kind = PickOne(row, TreeKinds, row.Text("kind", "round"))](Canvas& canvas) {
        canvas.Oval(6, 2, kind.shade, 13).Fill(kind.shadeColour.Fade(.28));
        if (kind.hasTrunk)
            canvas.Rect({-9, -52, 18, 54}, 6).Fill(Down(-50, 0, {Rgb(0xA9714A), Rgb(0x7E4E30)}));
        kind.draw(canvas, leaves);
        if (fruit)
            DrawFruit(canvas, *fruit);
    };
}

Draw ReadBush(const Row& row)
{
    return [blossoms = row.Tint("blossoms", White)](Canvas& canvas) { DrawBush(canvas, blossoms); };
}

void DrawFlower(Canvas& canvas, double x, double y, double size, Colour petals)
{
    for (int i = 0; i < 5; ++i) {
        const double angle = .3 + i * 2 * Pi / 5;
        canvas.Oval(x + size * 1.1 * std::cos(angle), y + size * 1.1 * std::sin(angle), size, size).Fill(petals);
    }
    canvas.Oval(x, y, size * .64, size * .64).Fill(Honey.main);
}

void DrawGrass(Canvas& canvas, double x, double y, double size, Colour colour)
{
    for (const double blade : {-5., 0., 5.})
        canvas.Move(x + blade * size, y).Line(x + blade * 1.9 * size, y + (std::abs(blade) - 13) * size);
    canvas.Stroke(colour, 4 * size);
}

// With `wood` also NAME_Wood, five of them as one picture. It is half as large as it stands on the map: one sees it
// from afar.
Pictures Tree(const Row& row)
{
    const Draw draw = ReadTree(row);
    Pictures pictures{StandingPicture(row.Name(), {-62, -160, 124, 178}, MapScale, draw)};
    if (row.Flag("wood"))
        pictures.push_back(
            StandingPicture(row.Name() + "_Wood", {-86, -134, 172, 146}, MapScale, [draw](Canvas& canvas) {
                struct Place {
                    double x, y, size;
                };
                for (const auto& [x, y, size] :
                     {Place{-38, -44, .46}, {26, -47, .5}, {-52, -18, .5}, {52, -20, .48}, {0, -4, .54}}) {
                    Inside place(canvas, x, y, size);
                    draw(canvas);
                }
            }));
    return pictures;
}

Pictures Bush(const Row& row)
{
    return {StandingPicture(row.Name(), {-42, -44, 84, 58}, MapScale, ReadBush(row))};
}

// Its place is the foot of the first post.
Pictures Fence(const Row& row)
{
    constexpr int Posts = 5;
    return {StandingPicture(row.Name(), {-8, -50, Posts * 25. + 6, 52}, MapScale,
                            [](Canvas& canvas) { DrawFence(canvas, Posts); })};
}

// Something that lies in the way until it is cleared, or that a mission adds.
Pictures Debris(const Row& row)
{
    const double size = row.Number("size", 74);
    const std::string emoji = row.Text("emoji");
    if (row.Flag("pile"))
        return PileOfThree(row, emoji, size);
    const double turn = row.Number("turned", 0) * Pi / 180;
    const Box box{-size * .54, -size * .96, size * 1.1, size * 1.14};
    return {StandingPicture(row.Name(), box, MapScale, [=](Canvas& canvas) {
        canvas.Oval(3, -size * .02, size * .48, size * .14).Fill(GroundShade.Fade(.25));
        Inside upright(canvas, 0, -size * .42, 1, turn);
        DrawEmoji(canvas, emoji, 0, 0, size, .15);
    })};
}

Pictures TownPart(const Row& row)
{
    return PickDrawing(row, TownDrawings);
}

} // namespace fernhill::art
