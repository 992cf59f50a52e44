#include "art/Kinds.h"
#include "art/town/Scenery.h"

#include <cmath>

namespace fernhill::art {

namespace {

// A disc that fills its picture but for a clear edge.
void DrawDisc(Canvas& canvas)
{
    const double radius = canvas.Width() / 2.;
    canvas.Oval(radius, radius, radius - 1, radius - 1).Fill(White);
}

void DrawPatch(Canvas& canvas)
{
    canvas.Cover(Glow(32, 32, 31, {White, White.Fade(0)}));
}

void DrawTuft(Canvas& canvas)
{
    DrawGrass(canvas, 26, 34, 2, White);
}

// High grass, darker towards its roots.
void DrawReeds(Canvas& canvas)
{
    for (const int row : {0, 1}) {
        for (int i = 0; i < 8 - row; ++i) {
            const double x = 14 + row * 6 + i * 10.5, lean = (i - 3.5 + row * .5) * 3.2;
            const double tall = 50 - 13 * row - (i * 5 + row * 3) % 4 * 6;
            const double foot = 66 - (i * 3 + row * 5) % 7 - std::abs(i - 3.5) * 1.6;
            canvas.Move(x - 4, foot)
                .Curve(x - 3, foot - tall * .5, x + lean * .5, foot - tall * .8, x + lean, foot - tall);
            canvas.Curve(x + 4 + lean * .3, foot - tall * .6, x + 4, foot - 8, x + 4, foot).Close();
            canvas.Fill(Down(14, 66, {White, Mix(White, Ink, row ? .08 : .2)}));
        }
    }
}

// Rows of a crop that follow a gentle slope; the tint tells which.
void DrawCropField(Canvas& canvas)
{
    canvas.Move(22, 34).Curve(110, -4, 280, 8, 380, 18).Curve(402, 70, 396, 150, 376, 192);
    canvas.Curve(270, 226, 120, 214, 20, 200).Curve(0, 150, 2, 80, 22, 34).Close();
    canvas.FillAndKeep(Mix(White, Ink, .2));
    Inside rows(canvas);
    canvas.Clip();
    for (int row = -2; row < 16; ++row) {
        const double y = row * 17;
        const auto curve = [&](double up) -> Canvas& {
            return canvas.Move(-10, y + 26 - up).Curve(110, y - 14 - up, 270, y + 22 - up, 410, y - 16 - up);
        };
        curve(0).Stroke(Mix(White, Ink, .08), 11);
        Inside dashed(canvas);
        canvas.Dash(4, 10);
        curve(2).Stroke(White, 8);
    }
}

void DrawBlossoms(Canvas& canvas)
{
    for (int i = 0; i < 3; ++i)
        DrawFlower(canvas, 20 + i * 26, 20 + i % 2 * 18, 8.8, White);
}

void DrawRipple(Canvas& canvas)
{
    canvas.Move(6, 22).Curve(26, 4, 58, 4, 82, 22).Stroke(White, 10);
}

const Drawing GroundDrawings[] = {
    {"small disc", 80, 80, {}, DrawDisc}, {"disc", 200, 200, {}, DrawDisc},  {"large disc", 512, 512, {}, DrawDisc},
    {"patch", 64, 64, {}, DrawPatch},     {"tuft", 52, 40, {}, DrawTuft},    {"blossoms", 92, 58, {}, DrawBlossoms},
    {"ripple", 88, 28, {}, DrawRipple},   {"reeds", 102, 70, {}, DrawReeds}, {"field", 400, 220, {}, DrawCropField},
};

} // namespace

// The white pictures from which a map's ground is put together and tinted.
Pictures Ground(const Row& row)
{
    return PickDrawing(row, GroundDrawings);
}

// One step of the ring that fills during a long press.
Pictures PressRing(const Row& row)
{
    const int steps = static_cast<int>(row.Number("steps", 6));
    Pictures pictures;
    for (int step = 1; step <= steps; ++step)
        pictures.push_back(
            StandingPicture(row.Name() + "_" + std::to_string(step), {-80, -80, 160, 160}, 1.25, [=](Canvas& canvas) {
                canvas.Oval(0, 0, 64, 64).Stroke(Night.Fade(.3), 28);
                canvas.Oval(0, 0, 64, 64).Stroke(White, 22);
                canvas.Arc(0, 0, 64, -Pi / 2, -Pi / 2 + 2 * Pi * step / steps).Stroke(Honey.main, 14);
            }));
    return pictures;
}

// A picture for each letter that a sign on the map can show, named by the row and the letter.
Pictures Letters(const Row& row)
{
    Pictures pictures;
    for (const std::string& letter : row.Texts("letters"))
        pictures.push_back(
            StandingPicture(row.Name() + "_" + letter, {-12, -14, 24, 28}, MapScale,
                            [=](Canvas& canvas) { Write(canvas, letter, 0, 0, 19, Paper, Align::Middle); }));
    return pictures;
}

} // namespace fernhill::art
