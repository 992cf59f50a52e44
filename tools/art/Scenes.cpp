#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/Garden.h"
#include "art/town/Scenery.h"

namespace fernhill::art {
namespace {

constexpr double Width = 1080, Height = 2400;
constexpr double Side = 420;       // how much more of a view wide screens show to the left and to the right
constexpr double Outskirts = 1260; // beyond each side, up to a screen of 16:9

void DrawHill(Canvas& canvas, double x, double y, double radiusX, double radiusY, Colour top, Colour bottom)
{
    canvas.Oval(x, y, radiusX, radiusY).Fill(Down(y - radiusY, y - radiusY + 560, {top, bottom}));
}

// The way from the town to whoever looks at it.
void DrawPath(Canvas& canvas, double far, double near, Colour colour, double down)
{
    canvas.Move(540 - far, 1270 + down).Curve(470 - far, 1440, 640 - near * .6, 1560, 500 - near, Height);
    canvas.Line(600 + near, Height).Curve(720 + near * .4, 1580, 590 + far, 1450, 560 + far, 1270 + down);
    canvas.Close().Fill(colour);
}

// On a dry meadow nothing blossoms, and high grass stands there.
void DrawVista(Canvas& canvas, const std::vector<Draw>& far, const std::vector<Draw>& near, bool isDry)
{
    const auto meadow = [isDry](unsigned colour) { return isDry ? Mix(Rgb(colour), Rgb(0xA99A58), .62) : Rgb(colour); };
    canvas.Cover(Down(0, 1300, {Rgb(0x8FD0EA), Rgb(0xCDEBF0), Rgb(0xFFF4D2)}));
    canvas.Cover(
        Glow(130, 120, 900,
             {{0, Rgb(0xFFFDF0)}, {.1, Rgb(0xFFFBE6).Fade(.9)}, {.35, Rgb(0xFFFBEA).Fade(.35)}, {1, White.Fade(0)}}));
    DrawCloud(canvas, 860, 190, 1.1, .85);
    DrawCloud(canvas, 200, 700, .8, .8);
    DrawCloud(canvas, 1000, 690, .7, .7);

    for (const auto& [x, y, scale] :
         {std::tuple(-1300., 330., 1.2), {-700., 610., .8}, {1650., 470., 1.}, {2350., 250., 1.3}})
        DrawCloud(canvas, x, y, scale, .8);

    for (const auto& [x, y] : {std::pair(-1560., 1700.), {-1020., 1800.}, {2640., 1720.}, {2120., 1800.}})
        DrawHill(canvas, x, y, 640, 790, Rgb(0xBFE0B4), Rgb(0xA5D39A));
    DrawHill(canvas, -460, 1740, 600, 790, Rgb(0xB3DBA6), Rgb(0x98CB8A));
    DrawHill(canvas, 1580, 1760, 620, 760, Rgb(0xBFE0B4), Rgb(0xA5D39A));
    DrawHill(canvas, 160, 1700, 620, 740, Rgb(0xBFE0B4), Rgb(0xA5D39A));
    DrawHill(canvas, 930, 1760, 640, 790, Rgb(0xB3DBA6), Rgb(0x98CB8A));
    for (const Draw& draw : far)
        draw(canvas);
    for (const double x : {-1400., Width + 1400, -500., Width + 500})
        DrawHill(canvas, x, 2260, 900, 1110, meadow(0xBCE088), meadow(0x8CC766));
    DrawHill(canvas, 540, 2200, 980, 1130, meadow(0xBCE088), meadow(0x8CC766));
    DrawPath(canvas, 26, 150, Rgb(0xCFA869), 3);
    DrawPath(canvas, 20, 138, Rgb(0xF3DEB0), 0);

    const Colour petals[] = {White, Rgb(0xFFD9E4), Rgb(0xFFF0A0)};
    Dice dice(3);
    constexpr double Beyond = Side + Outskirts;
    for (int i = 0; i < 340; ++i) {
        const bool beside = i >= 90;
        double x = dice.Between(0, beside ? 2 * Beyond : Width);
        const double y = dice.Between(1850, 2380);
        if (beside)
            x += x < Beyond ? -Beyond : Width - Beyond;
        else if (x > 330 && x < 760) // the path
            continue;
        if (isDry)
            DrawDryGrass(canvas, x, y, dice.Between(1.2, 2.2));
        else if (i % 2)
            DrawGrass(canvas, x, y, 1.5, Rgb(0x5FA348).Fade(.7));
        else
            DrawFlower(canvas, x, y, 7, petals[i / 2 % 3]);
    }
    for (const Draw& draw : near)
        draw(canvas);

    // Dusk over the lower meadow keeps the text there readable.
    canvas.Rect({-Beyond, 1800, Width + 2 * Beyond, 600})
        .Fill(Down(1800, Height,
                   {{0, Rgb(0x234A20).Fade(0)}, {.5, Rgb(0x234A20).Fade(.55)}, {1, Rgb(0x1D3E1B).Fade(.86)}}));
}

// ---- the world map: the sea at the upper left, mountains at the upper right, and a railway from one to the other

constexpr Box Valley{0, 0, 896, 1018};

void DrawPeaks(Canvas& canvas)
{
    struct Peak {
        double x, foot, width, height;
    };
    for (const auto& [x, foot, width, height] : {Peak{520, 170, 190, 150},
                                                 {850, 210, 230, 200},
                                                 {690, 200, 250, 236},
                                                 {590, 250, 180, 130},
                                                 {800, 290, 220, 150}}) {
        const auto peak = [&]() -> Canvas& {
            canvas.Move(x - width / 2, foot)
                .Line(x - width * .2, foot - height * .62)
                .Line(x - width * .12, foot - height * .6);
            return canvas.Line(x, foot - height)
                .Line(x + width * .14, foot - height * .66)
                .Line(x + width * .24, foot - height * .6)
                .Line(x + width / 2, foot);
        };
        peak().Close().Fill(Down(foot - height, foot, {Rgb(0xB9C7D6), Rgb(0xA5BFB4), Rgb(0xA9CF8E)}));
        const Inside side(canvas, [&] { peak().Close(); });
        canvas
            .Lines({{x, foot - height},
                    {x + width * .05, foot - height * .5},
                    {x - width * .03, foot},
                    {x + width, foot},
                    {x + width, foot - height}})
            .Close()
            .Fill(Rgb(0x5F7C9A).Fade(.24));
        canvas.Move(x - width * .3, foot - height * .62)
            .Line(x, foot - height * 1.1)
            .Line(x + width * .3, foot - height * .62);
        canvas.Line(x + width * .1, foot - height * .7)
            .Line(x + width * .03, foot - height * .56)
            .Line(x - width * .06, foot - height * .7);
        canvas.Close().Fill(White);
        for (const double aside : {-.36, 0., .36}) // meadows run up its foot
            canvas.Oval(x + aside * width, foot + 12, width * .3, 30)
                .Fill(Down(foot - 18, foot + 30, {Rgb(0xC6E392), Rgb(0xBFE08B)}));
    }
}

// The coast, so far out at sea.
Canvas& Coast(Canvas& canvas, double out)
{
    canvas.Move(-60, 520 - out)
        .Curve(60, 470 - out, 130, 436 - out, 230, 424 - out)
        .Curve(330, 410 - out, 396 - out * .5, 360 - out * .8, 392 - out, 270);
    return canvas.Curve(388 - out, 170, 430 - out, 90, 420 - out, -60);
}

void DrawValleyWater(Canvas& canvas)
{
    Coast(canvas, -6).Stroke(Rgb(0xE9D49C), 58);
    Coast(canvas, 0).Stroke(Rgb(0xF6E6BC), 44);
    for (const auto& [colour, width] :
         {std::pair(0xF1DDA6u, 66.), {0x4FA9C0u, 54.}, {0x74C6D6u, 49.}, {0x9CE0DFu, 26.}})
        canvas.Move(930, 520)
            .Curve(760, 470, 640, 600, 450, 560)
            .Curve(330, 536, 250, 590, 120, 520)
            .Curve(80, 500, 60, 480, 30, 440)
            .Stroke(Rgb(colour), width);
    for (const auto& [out, colour] : {std::pair(0., 0xC4EFE2u), {14., 0x9CE0DFu}, {38., 0x7BD0DCu}, {66., 0x5FBFD6u}})
        Coast(canvas, out).Line(-60, -60).Close().Fill(Rgb(colour));
    Coast(canvas, 2).Stroke(White, 5);
    for (const auto& [x, y] :
         {std::pair(40., 90.), {150., 60.}, {250., 130.}, {90., 190.}, {300., 50.}, {20., 300.}, {330., 200.}})
        canvas.Move(x, y).Curve(x + 9, y - 7, x + 20, y - 7, x + 29, y).Stroke(White.Fade(.75), 4);
}

void DrawRailway(Canvas& canvas, const std::function<void()>& trace)
{
    const auto draw = [&](double width, Colour colour, bool isDashed = false) {
        const Inside line(canvas);
        if (isDashed)
            canvas.Dash(6, 9);
        trace();
        canvas.Stroke(colour, width);
    };
    draw(25, Rgb(0xCFC4B2));
    draw(20, Rgb(0x9B6542), true);
    draw(13, Rgb(0x6B6660));
    draw(8, Rgb(0xCFC4B2));
    draw(8, Rgb(0x9B6542), true);
}

void DrawValleyWays(Canvas& canvas)
{
    for (const auto& [colour, width] : {std::pair(0xCFA869u, 36.), {0xF0DAA8u, 29.}}) // the road to Mill Lane
        canvas.Move(-20, 900)
            .Curve(120, 850, 300, 890, 440, 846)
            .Curve(520, 820, 600, 826, 668, 826)
            .Stroke(Rgb(colour), width);
    DrawRailway(canvas, [&canvas] {
        canvas.Move(930, 900)
            .Curve(840, 880, 760, 850, 668, 842)
            .Curve(500, 816, 486, 640, 470, 560)
            .Curve(456, 480, 380, 440, 250, 446);
    });
    DrawRailway(canvas, [&canvas] {
        canvas.Move(250, 446).Curve(420, 452, 420, 330, 520, 350).Curve(600, 366, 620, 372, 690, 368);
    });
    for (const double x : {444., 492.}) // over the river
        canvas.Move(x, 526).Line(x - 4, 592).Stroke(Wood.dark, 7);
}

void DrawValley(Canvas& canvas, const std::vector<Draw>& things)
{
    canvas.Rect(Valley, 36).Fill(Wood.main);
    canvas.Rect(Valley.Inset(5, 5, 5, 5), 31).Clip();
    canvas.Cover(Down(0, Valley.height, {Rgb(0xC3E28E), Rgb(0xA8D67C), Rgb(0x93C86F)}));
    DrawPeaks(canvas);
    const Colour petals[] = {White, Rgb(0xFFD9E4), Rgb(0xFFF0A0)};
    Dice dice(6);
    for (int i = 0; i < 120; ++i) {
        const double x = dice.Between(0, Valley.width), y = dice.Between(300, Valley.height);
        if (i % 4)
            DrawGrass(canvas, x, y, .8, Rgb(0x6DAF51).Fade(.7));
        else
            DrawFlower(canvas, x, y, 4, petals[i % 3]);
    }
    DrawValleyWater(canvas);
    DrawValleyWays(canvas);
    for (const Draw& draw : things)
        draw(canvas);
}

// ---- the name of the game: white letters on a green edge; a sprout grows where the i has its dot

constexpr double LetterSize = 220;
constexpr std::string_view Letters = "Fernhıll", BeforeSprout = "Fernh", WithSprout = "Fernhı";

void LeafPath(Canvas& canvas, int side)
{
    const double size = side < 0 ? .86 : 1.12;
    Inside leaf(canvas, 0, -LetterSize * .43);
    canvas.Scale(side * size, size);
    canvas.Move(0, 0).Curve(2, -38, 34, -58, 68, -52).Curve(66, -16, 36, 6, 0, 0).Close();
}

void DrawStem(Canvas& canvas, double width, Colour colour)
{
    constexpr double S = LetterSize;
    canvas.Move(0, -S * .16).Curve(-6, -S * .26, 2, -S * .36, 0, -S * .43).Stroke(colour, width);
}

void DrawLogo(Canvas& canvas)
{
    const double left = -TextWidth(canvas, Letters, LetterSize) / 2;
    const double before = TextWidth(canvas, BeforeSprout, LetterSize), with = TextWidth(canvas, WithSprout, LetterSize);
    const double sprout = left + (before + with) / 2;

    struct Layer {
        double down, width;
        Colour colour;
    };
    for (const Layer& layer : {Layer{16, 54, Fern.dark}, {0, 54, Fern.dark}, {0, 38, Fern.light}}) {
        Inside here(canvas, 0, layer.down);
        TextPath(canvas, Letters, left, 0, LetterSize);
        canvas.StrokeAndFill(layer.colour, layer.width, layer.colour);
        Inside plant(canvas, sprout);
        DrawStem(canvas, layer.width, layer.colour);
        for (const int side : {-1, 1}) {
            LeafPath(canvas, side);
            canvas.StrokeAndFill(layer.colour, layer.width - 12, layer.colour);
        }
    }
    TextPath(canvas, Letters, left, 7, LetterSize);
    canvas.StrokeAndFill(Fern.dark, 11, Fern.dark);
    const Paint face = Down(-LetterSize * .4, LetterSize * .4, {White, Rgb(0xFFF3CF)});
    TextPath(canvas, Letters, left, 0, LetterSize);
    canvas.StrokeAndFill(face, 11, face);

    Inside plant(canvas, sprout);
    DrawStem(canvas, 13, Rgb(0x7CC04F));
    for (const int side : {-1, 1}) {
        LeafPath(canvas, side);
        canvas.Fill(Down(-LetterSize * .43 - 60, -LetterSize * .43, {Rgb(0xB9E27A), Rgb(0x5FA83F)}));
    }
}

} // namespace

void DrawCloud(Canvas& canvas, double x, double y, double scale, double strength)
{
    Together cloud(canvas, strength);
    Inside here(canvas, x, y, scale);
    for (const auto& [dx, dy, r] : {std::tuple(-70., 8., 40.), {-22., -16., 54.}, {36., -6., 46.}, {82., 12., 32.}})
        canvas.Oval(dx, dy, r, r * .82).Fill(White);
    canvas.Rect({-108, 8, 222, 36}, 18).Fill(White);
}

// A whole screen: the town seen from its meadow, and what lies to its left and right, for wide screens; these pictures
// reach a little below the middle one, so that no gap can be seen.
Pictures Vista(const Row& row)
{
    constexpr double Overlap = 4;
    const std::vector<Draw> far = ReadThings(row, "far"), near = ReadThings(row, "near");
    const bool isDry = row.Flag("dry");
    const auto part = [&](const char* suffix, double left, double width, double scale = 1) {
        return Picture{
            .name = row.Name() + suffix, .width = width * scale, .height = Height * scale, .draw = [=](Canvas& canvas) {
                canvas.Scale(scale, scale);
                Inside here(canvas, -left);
                DrawVista(canvas, far, near, isDry);
            }};
    };
    // The last two have half the size: a window that is wide enough to show them is seldom more than half as high as
    // the design.
    return {part("", 0, Width), part("_Left", -Side, Side + Overlap), part("_Right", Width - Overlap, Side + Overlap),
            part("_FarLeft", -Side - Outskirts, Outskirts + Overlap, .5),
            part("_FarRight", Width + Side - Overlap, Outskirts + Overlap, .5)};
}

// The land behind the places of the world map.
Pictures WorldMap(const Row& row)
{
    return {{.name = row.Name(),
             .width = Valley.width,
             .height = Valley.height,
             .draw = [things = ReadThings(row, "things")](Canvas& canvas) { DrawValley(canvas, things); }}};
}

Pictures Logo(const Row& row)
{
    return {{.name = row.Name(), .width = 800, .height = 308, .draw = [](Canvas& canvas) {
                 Inside middle(canvas, 400, 180);
                 DrawLogo(canvas);
             }}};
}

} // namespace fernhill::art
