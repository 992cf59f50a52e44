// The jigsaws: their pictures, the piece that is drawn and paid, and the felt below them.

#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/Marks.h"
#include "art/town/Scenery.h"

#include <algorithm>

namespace fernhill::art {
namespace {

// One side from 0, 0 to 1, 0; a knob reaches up, a hole down. The game cuts its pieces the same way.
void AddSide(Canvas& canvas, double length, int knob)
{
    const auto curve = [&](double x1, double y1, double x2, double y2, double x, double y) {
        const double up = -knob * length;
        canvas.Curve(x1 * length, y1 * up, x2 * length, y2 * up, x * length, y * up);
    };
    curve(.20, 0, .30, -.015, .385, -.01);
    curve(.45, -.005, .445, .05, .41, .095);
    curve(.355, .17, .41, .255, .50, .255);
    curve(.59, .255, .645, .17, .59, .095);
    curve(.555, .05, .55, -.005, .615, -.01);
    curve(.70, -.015, .80, 0, 1, 0);
}

// Round the middle; the sides are the upper one, then clockwise.
void AddPiece(Canvas& canvas, double size, std::initializer_list<int> knobs)
{
    cairo_matrix_t before;
    cairo_get_matrix(canvas.Cairo(), &before);
    canvas.Translate(-size / 2, -size / 2);
    canvas.Move(0, 0);
    for (const int knob : knobs) {
        AddSide(canvas, size, knob);
        canvas.Translate(size, 0);
        canvas.Turn(Pi / 2);
    }
    canvas.Close();
    cairo_set_matrix(canvas.Cairo(), &before);
}

void DrawPieceIcon(Canvas& canvas, const Tone& tone, const std::string& emoji)
{
    Inside here(canvas, 66, 70, 1, -.22);
    const auto add = [&](double y) {
        Inside moved(canvas, 0, y);
        AddPiece(canvas, 80, {1, 1, -1, -1});
    };
    add(7);
    canvas.Fill(tone.dark);
    add(0);
    canvas.FillAndKeep(Down(-60, 44, {tone.light, tone.main}));
    canvas.Stroke(White.Fade(.4), 3);
    canvas.Move(-28, -30).Curve(-20, -33, -14, -33, -8, -32).Stroke(White.Fade(.7), 6);
    if (!emoji.empty())
        DrawEmoji(canvas, emoji, 2, 2, 50);
}

// Pieces in the felt; the picture repeats to all sides.
void DrawFelt(Canvas& canvas, double size, Colour ground)
{
    canvas.Cover(ground);
    Dice dice(3);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const double x = (column + .5 + (row % 2 ? .25 : -.25)) * size / 3, y = (row + .5) * size / 3;
            const double turn = dice.Between(0, 6);
            for (const double copy : {-size, 0., size}) {
                Inside here(canvas, x + copy, y, 1, turn);
                AddPiece(canvas, 46, {1, -1, 1, -1});
                canvas.Fill(White.Fade(.055));
            }
        }
    }
}

bool IsBare(cairo_surface_t* picture, double x, double y, double radius)
{
    const unsigned char* const pixels = cairo_image_surface_get_data(picture);
    const int stride = cairo_image_surface_get_stride(picture);
    for (double up = -1; up <= 1; up += .25) {
        for (double right = -1; right <= 1; right += .25) {
            const int column = std::clamp(int(x + right * radius), 0, cairo_image_surface_get_width(picture) - 1),
                      line = std::clamp(int(y + up * radius), 0, cairo_image_surface_get_height(picture) - 1);
            if (pixels[line * stride + column * 4 + 3] > 0)
                return false;
        }
    }
    return true;
}

} // namespace

// A jigsaw's picture: a Motif with a `scene` on it. Where the scene is bare, every piece of the `cut` [columns, rows]
// shows one of the small things in `air` or `field`.
Pictures Puzzle(const Row& row)
{
    constexpr double Width = 480, Height = 590, Frame = 20;
    const std::vector<double> cut = row.Numbers("cut");
    if (cut.size() != 2)
        row.Fail("`cut` is [columns, rows]");
    const std::vector<std::string> air = row.Texts("air"), field = row.Texts("field");
    const double horizon = row.Number("horizon", Height * .52);
    const std::vector<Draw> scene = ReadThings(row, "scene");
    const Draw ground = Motif(row).front().draw;
    unsigned seed = 7;
    for (const char letter : row.Name())
        seed = seed * 31 + unsigned(letter);
    return {{.name = row.Name(), .width = Width * 2, .height = Height * 2, .draw = [=](Canvas& canvas) {
                 {
                     Inside here(canvas);
                     ground(canvas);
                 }
                 Canvas things(int(Width) * 2, int(Height) * 2);
                 things.Scale(2, 2);
                 for (const Draw& draw : scene)
                     draw(things);
                 const Surface drawn = things.Take();

                 Dice dice(seed);
                 const double width = 2 * (Width - 2 * Frame) / cut[0], height = 2 * (Height - 2 * Frame) / cut[1];
                 size_t inAir = seed % 7, inField = seed % 5;
                 for (int line = 0; line < int(cut[1]); ++line) {
                     for (int column = 0; column < int(cut[0]); ++column) {
                         const double size = dice.Between(.3, .42) * std::min(width, height);
                         for (int tries = 0; tries < 12; ++tries) {
                             const double x = 2 * Frame + (column + dice.Between(.3, .7)) * width,
                                          y = 2 * Frame + (line + dice.Between(.3, .7)) * height;
                             if (!IsBare(drawn.get(), x, y, size * .55))
                                 continue;
                             const bool isHigh = y < 2 * horizon - 20;
                             const auto& small = isHigh ? air : field;
                             DrawEmoji(canvas, small[(isHigh ? inAir : inField)++ % small.size()], x, y, size, .1);
                             break;
                         }
                     }
                 }
                 canvas.Draw(drawn.get(), 0, 0);
             }}};
}

Pictures JigsawPart(const Row& row)
{
    constexpr double FeltSize = 360, IconSize = 136;
    if (row.Flag("felt")) {
        return {
            {.name = row.Name(),
             .width = FeltSize,
             .height = FeltSize,
             .draw = [colour = row.Tint("colour", Teal.main)](Canvas& canvas) { DrawFelt(canvas, FeltSize, colour); }}};
    }
    const Tone tone = row.Family("tone", Plum);
    return {{.name = row.Name(),
             .width = IconSize,
             .height = IconSize,
             .draw = [tone, emoji = row.Text("emoji")](Canvas& canvas) { DrawPieceIcon(canvas, tone, emoji); }}};
}

} // namespace fernhill::art
