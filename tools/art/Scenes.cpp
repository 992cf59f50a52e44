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
            DrawGrassClump(canvas, x, y, dice.Between(1.2, 2.2), true);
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

// ---- the world map: a river cuts off the upper left place, a hill carries the upper right one

constexpr Box Valley{0, 0, 896, 1018};

void DrawValleyWays(Canvas& canvas)
{
    for (const auto& [colour, width] :
         {std::pair(0xF1DDA6u, 84.), {0x4FA9C0u, 70.}, {0x74C6D6u, 64.}, {0x8DD5E0u, 34.}})
        canvas.Move(-30, 520)
            .Curve(160, 590, 450, 560, 452, 370)
            .Curve(454, 220, 390, 120, 440, -30)
            .Stroke(Rgb(colour), width);
    for (const auto& [colour, width] : {std::pair(0xCFA869u, 36.), {0xF0DAA8u, 29.}}) {
        canvas.Move(-20, 900).Curve(120, 850, 300, 890, 440, 846).Curve(520, 820, 600, 826, 668, 826);
        canvas.Curve(900, 830, 870, 640, 858, 500).Curve(850, 370, 800, 344, 668, 344);
        canvas.Move(470, 838).Curve(500, 700, 580, 380, 490, 374).Curve(400, 368, 330, 388, 228, 386);
        canvas.Stroke(Rgb(colour), width);
    }
    for (int plank = 0; plank < 7; ++plank)
        canvas.Rect({405. + plank * 14, 351, 13, 44}, 3).Fill(plank % 2 ? Wood.main : Wood.light);
    canvas.Move(404, 351).Line(504, 351).Move(404, 395).Line(504, 395).Stroke(Wood.dark, 6);
}

void DrawValley(Canvas& canvas, const std::vector<Draw>& things)
{
    canvas.Rect(Valley, 36).Fill(Wood.main);
    canvas.Rect(Valley.Inset(5, 5, 5, 5), 31).Clip();
    canvas.Cover(Down(0, Valley.height, {Rgb(0xC3E28E), Rgb(0xA8D67C), Rgb(0x93C86F)}));
    canvas.Oval(690, 400, 230, 150).Fill(Down(250, 480, {Rgb(0x8CC766), Rgb(0x8CC766).Fade(0)}));
    const Colour petals[] = {White, Rgb(0xFFD9E4), Rgb(0xFFF0A0)};
    Dice dice(6);
    for (int i = 0; i < 120; ++i) {
        const double x = dice.Between(0, Valley.width), y = dice.Between(0, Valley.height);
        if (i % 4)
            DrawGrass(canvas, x, y, .8, Rgb(0x6DAF51).Fade(.7));
        else
            DrawFlower(canvas, x, y, 4, petals[i % 3]);
    }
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
        canvas.StrokeAndKeep(layer.colour, layer.width);
        canvas.Fill(layer.colour);
        Inside plant(canvas, sprout);
        DrawStem(canvas, layer.width, layer.colour);
        for (const int side : {-1, 1}) {
            LeafPath(canvas, side);
            canvas.StrokeAndKeep(layer.colour, layer.width - 12);
            canvas.Fill(layer.colour);
        }
    }
    TextPath(canvas, Letters, left, 7, LetterSize);
    canvas.StrokeAndKeep(Fern.dark, 11);
    canvas.Fill(Fern.dark);
    const Paint face = Down(-LetterSize * .4, LetterSize * .4, {White, Rgb(0xFFF3CF)});
    TextPath(canvas, Letters, left, 0, LetterSize);
    canvas.StrokeAndKeep(face, 11);
    canvas.Fill(face);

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

// A whole screen: the town seen from its meadow. With `sides`, also what lies to its left and right, for wide screens;
// these pictures reach a little below the middle one, so that no gap can be seen.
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
    Pictures pictures{part("", 0, Width)};
    if (row.Flag("sides")) {
        pictures.push_back(part("_Left", -Side, Side + Overlap));
        pictures.push_back(part("_Right", Width - Overlap, Side + Overlap));
        // Half the size: a window that is wide enough to show these is seldom more than half as high as the design.
        pictures.push_back(part("_FarLeft", -Side - Outskirts, Outskirts + Overlap, .5));
        pictures.push_back(part("_FarRight", Width + Side - Overlap, Outskirts + Overlap, .5));
    }
    return pictures;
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
