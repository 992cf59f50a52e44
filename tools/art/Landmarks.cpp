#include "art/Emoji.h"
#include "art/Houses.h"
#include "art/Kinds.h"
#include "art/Scenery.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

constexpr Colour Coral = Rgb(0xD9604F), TealRoof = Rgb(0x3C93A0), FernRoof = Rgb(0x5C9A4B);

// All landmarks stand on the middle of their front edge.

void DrawMillTower(Canvas& canvas)
{
    DrawPlot(canvas, 150);
    canvas.Lines({{-66, 0}, {-44, -210}, {44, -210}, {66, 0}}).Fill(Down(-230, 0, {Rgb(0xFFF6E6), Rgb(0xE9D0A6)}));
    DrawWindow(canvas, 0, -140, 25, 34, true, true);
    DrawDoor(canvas, 0, 38, 60, Rgb(0x8C5A3C));
    canvas.Move(-54, -204).Curve(-50, -276, 50, -276, 54, -204).Close().Fill(Down(-262, -204, {Rgb(0xEE8A78), Coral}));
}

// Four sails around 0, 0.
void DrawSails(Canvas& canvas)
{
    for (int i = 0; i < 4; ++i) {
        Inside sail(canvas, 0, 0, 1, i * Pi / 2);
        canvas.Rect({6, -128, 34, 104}, 5).Fill(Rgb(0xFFFBF0).Fade(.95));
        for (int lath = 0; lath < 5; ++lath)
            canvas.Move(6, -128 + lath * 26).Line(40, -128 + lath * 26).Stroke(Wood.main, 3.5);
        canvas.Move(0, 0).Line(4, -132).Stroke(Wood.dark, 8);
    }
    canvas.Oval(0, 0, 12, 12).Fill(Bark);
}

void DrawWindmill(Canvas& canvas)
{
    DrawMillTower(canvas);
    Inside hub(canvas, 0, -222, 1, .35);
    DrawSails(canvas);
}

void DrawLighthouse(Canvas& canvas)
{
    DrawPlot(canvas, 130);
    {
        Inside tower(canvas);
        canvas.Lines({{-52, 0}, {-32, -236}, {32, -236}, {52, 0}}).Clip();
        canvas.Cover(Down(-240, 0, {White, Rgb(0xF2E6D4)}));
        for (const double y : {-196., -102.})
            canvas.Rect({-60, y, 120, 48}).Fill(Down(y, y + 48, {Rgb(0xE5705F), Coral}));
        canvas.Rect({12, -240, 60, 240}).Fill(Night.Fade(.1));
    }
    DrawDoor(canvas, 0, 34, 50, Rgb(0x24768B));
    canvas.Oval(0, -262, 92, 92).Fill(Glow(0, -262, 92, {Honey.light.Fade(.8), Honey.light.Fade(0)}));
    canvas.Rect({-24, -284, 48, 46}, 6).Fill(Honey.light);
    canvas.Rect({-2, -284, 4, 46}).Fill(White);
    canvas.Rect({-44, -243, 88, 14}, 6).Fill(Bark);
    canvas.Lines({{-32, -282}, {0, -322}, {32, -282}}).Fill(Coral);
}

void DrawGreenhouse(Canvas& canvas)
{
    const auto glass = [&]() -> Canvas& {
        return canvas.Lines({{-110, 0}, {-110, -92}, {0, -168}, {110, -92}, {110, 0}}).Close();
    };
    DrawPlot(canvas, 230);
    glass().Fill(Down(-168, 0, {Rgb(0xE9FAF7), Rgb(0xB9E3DC)}));
    {
        Inside house(canvas);
        glass().Clip();
        const char* plants[] = {"🌱", "🌷", "🌿", "🌻", "🌼"};
        for (int i = 0; i < 5; ++i)
            DrawEmoji(canvas, plants[i], -84 + i * 42, -36 - i % 2 * 10, 56, .15);
    }
    glass().FillAndKeep(White.Fade(.3));
    canvas.Stroke(White, 7);
    for (const double x : {-66., -22., 22., 66.})
        canvas.Move(x, 0).Line(x, -166 + std::abs(x) * .69).Stroke(White, 4);
    canvas.Move(-110, -92).Line(110, -92).Stroke(White, 4);
    canvas.Rect({-114, -20, 228, 22}, 5).Fill(Rgb(0xD99A76));
}

void DrawBandstand(Canvas& canvas)
{
    DrawPlot(canvas, 230);
    canvas.Oval(0, -12, 112, 26).Fill(Rgb(0xD9C3A0));
    canvas.Oval(0, -20, 106, 24).Fill(Paper);
    DrawEmoji(canvas, "🎺", 2, -52, 58, .2);
    for (const double x : {-92., -46., 46., 92.})
        canvas.Rect({x - 6, -126, 12, std::abs(x) < 60 ? 114. : 104.}, 4).Fill(Down(-126, -16, {White, Rgb(0xE9D9BD)}));
    canvas.Move(-122, -118).Curve(-60, -140, -20, -176, 0, -212).Curve(20, -176, 60, -140, 122, -118);
    canvas.Curve(60, -98, -60, -98, -122, -118).Fill(Down(-212, -104, {Rgb(0x8DC6CE), TealRoof}));
    canvas.Oval(0, -216, 9, 9).Fill(Honey.main);
}

void DrawStall(Canvas& canvas)
{
    DrawPlot(canvas, 200);
    for (const int side : {-1, 1})
        canvas.Rect({side * 88. - 5, -132, 10, 132}).Fill(Wood.dark);
    canvas.Rect({-100, -56, 200, 56}, 8).Fill(Down(-56, 0, {Wood.light, Wood.main}));
    for (int i = 1; i < 4; ++i)
        canvas.Rect({-100 + i * 50., -54, 3, 52}).Fill(Wood.dark.Fade(.5));
    const char* goods[] = {"🍎", "🥕", "🍞"};
    for (int i = 0; i < 3; ++i)
        DrawEmoji(canvas, goods[i], -60 + i * 60, -74, 60);
    DrawAwning(canvas, {-112, -152, 224, 50}, Coral, 7);
}

void DrawWell(Canvas& canvas)
{
    DrawPlot(canvas, 130);
    DrawEmoji(canvas, "🪣", 0, -78, 46, .2);
    for (const int side : {-1, 1})
        canvas.Rect({side * 46. - 6, -124, 12, 90}).Fill(Wood.dark);
    canvas.Rect({-62, -52, 124, 54}, 16).Fill(Down(-52, 0, {Rgb(0xD9D2C8), Rgb(0xA79E92)}));
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 3; ++i)
            canvas.Rect({-54. + i * 38 - row % 2 * 12, -46. + row * 17, 30, 12}, 5).Fill(White.Fade(.35));
    DrawRoofSlope(canvas, 112, -112, 52, FernRoof, 22, 12);
}

struct LandmarkDrawing {
    std::string_view name;
    double halfWidth, height, below;
    void (*draw)(Canvas&);
};
constexpr LandmarkDrawing Drawings[] = {
    {"windmill", 142, 362, 26, DrawWindmill},     {"mill tower", 102, 262, 26, DrawMillTower},
    {"mill sails", 142, 142, 142, DrawSails},     {"lighthouse", 94, 356, 26, DrawLighthouse},
    {"greenhouse", 150, 174, 26, DrawGreenhouse}, {"bandstand", 150, 228, 26, DrawBandstand},
    {"stall", 132, 156, 26, DrawStall},           {"well", 98, 174, 26, DrawWell},
};

struct Found {
    double halfWidth, height, below;
    Draw draw;
};

Found FindLandmark(const Row& row)
{
    if (row.Has("emoji")) {
        const std::string emoji = row.Text("emoji");
        const double size = row.Number("size", 170);
        return {size * .54 + 10, size, 28, [=](Canvas& canvas) {
                    DrawPlot(canvas, size * .8);
                    DrawEmoji(canvas, emoji, 0, -size * .42, size, .2);
                }};
    }
    const std::string wanted = row.Text("drawing");
    const auto drawing = std::ranges::find(Drawings, wanted, &LandmarkDrawing::name);
    if (drawing == std::end(Drawings))
        row.Fail("nobody draws '" + wanted + "'");
    return {drawing->halfWidth, drawing->height, drawing->below, drawing->draw};
}

Picture LandmarkPicture(const std::string& name, const Found& found, const Draw& draw)
{
    const Box box{-found.halfWidth, -found.height, 2 * found.halfWidth, found.height + found.below};
    return StandingPicture(name, box, MapScale, draw);
}

} // namespace

Draw ReadLandmark(const Row& row)
{
    return FindLandmark(row).draw;
}

// A building that no kit fits: drawn by name, or an emoji on its plot. Moving parts have no ruin.
Pictures Landmark(const Row& row)
{
    const std::string name = "House_" + row.Name();
    const Found found = FindLandmark(row);
    Pictures pictures = {LandmarkPicture(name, found, found.draw)};
    if (!row.Flag("moving part"))
        pictures.push_back(LandmarkPicture(name + "_Ruin", found, [found](Canvas& canvas) {
            DrawRuin(canvas, found.halfWidth * 1.4, found.height * .4, found.draw);
        }));
    return pictures;
}

} // namespace fernhill::art
