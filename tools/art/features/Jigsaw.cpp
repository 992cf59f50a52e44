// The jigsaws: their pictures, the piece that is drawn and paid, and the felt below them.

#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Kinds.h"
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
    canvas.FillAndStroke(Down(-60, 44, {tone.light, tone.main}), White.Fade(.4), 3);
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

// ---- A picture to cut into pieces

constexpr double Scale = 2; // pixels a unit of the scene
constexpr double SceneWidth = 480, SceneHeight = 590, Width = SceneWidth * Scale, Height = SceneHeight * Scale;

// The picture from one height to another, in pixels, and the small things that fill it.
struct Zone {
    double top, bottom;
    std::vector<std::string> things;
    void (*drawForm)(Canvas&, double width, Dice&); // large and quiet, about 0, 0
    size_t next = 0;
};

Zone& ZoneAt(std::vector<Zone>& zones, double y)
{
    return *std::ranges::find_if(zones, [y](const Zone& zone) { return y >= zone.top && y < zone.bottom; });
}

void DrawPaleCloud(Canvas& canvas, double width, Dice& dice)
{
    for (int i = -2; i <= 2; ++i)
        canvas.Oval(i * width * .19, dice.Between(-.05, .05) * width, width * .17, width * (.17 - .035 * std::abs(i)));
    canvas.Fill(White.Fade(.3));
}

void DrawSwell(Canvas& canvas, double width, Dice& dice)
{
    const double bend = dice.Between(.06, .12) * width;
    canvas.Move(-width * .5, 0).Curve(-width * .2, -bend, width * .2, -bend, width * .5, 0);
    canvas.Curve(width * .2, bend * .4, -width * .2, bend * .4, -width * .5, 0).Close().Fill(White.Fade(.2));
}

void DrawRise(Canvas& canvas, double width, Dice& dice)
{
    canvas.Oval(0, 0, width * .5, width * dice.Between(.13, .2))
        .Fill(dice.Between(0, 1) < .5 ? White.Fade(.13) : Night.Fade(.06));
}

// One large thing with one or two small ones beside it.
void DrawGroup(Canvas& canvas, const std::string& thing, double x, double y, double size, Dice& dice)
{
    const double side = dice.Between(0, 1) < .5 ? -1 : 1;
    DrawEmoji(canvas, thing, x, y, size, .1);
    DrawEmoji(canvas, thing, x + side * size * .78, y + dice.Between(.1, .45) * size, size * .56, .1);
    if (dice.Between(0, 1) < .4)
        DrawEmoji(canvas, thing, x - side * size * .66, y + dice.Between(-.6, -.3) * size, size * .42, .1);
}

void DrawForms(Canvas& canvas, std::vector<Zone>& zones, Dice& dice)
{
    constexpr int Forms = 16;
    for (int form = 0; form < Forms; ++form) {
        const double y = Height * (form + dice.Between(.1, .9)) / Forms;
        Inside here(canvas, dice.Between(0, Width), y);
        ZoneAt(zones, y).drawForm(canvas, dice.Between(300, 560), dice);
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

// Adds a group to each piece that has room for one.
void FillPieces(Canvas& things, const Point& cut, std::vector<Zone>& zones, Dice& dice)
{
    constexpr double Frame = 40;
    constexpr int Tries = 12;
    const int columns = int(cut.x), lines = int(cut.y);
    const double width = (Width - 2 * Frame) / columns, height = (Height - 2 * Frame) / lines;
    for (int piece = 0; piece < columns * lines; ++piece) {
        const double size = dice.Between(.34, .5) * std::min(width, height);
        for (int tries = 0; tries < Tries; ++tries) {
            const double x = Frame + (piece % columns + dice.Between(.2, .8)) * width;
            const double y = Frame + (piece / columns + dice.Between(.2, .8)) * height;
            if (!IsBare(cairo_get_target(things.Cairo()), x, y, size * .8))
                continue;
            Zone& zone = ZoneAt(zones, y);
            DrawGroup(things, zone.things[zone.next++ % zone.things.size()], x, y, size, dice);
            break;
        }
    }
}

std::vector<Zone> ReadZones(const Row& row)
{
    const double horizon = row.Number("horizon", SceneHeight * .52) - 10;
    std::vector<Zone> zones;
    const auto add = [&](const char* key, double top, double bottom, auto* drawForm) {
        zones.push_back({top * Scale, bottom * Scale, row.Texts(key), drawForm});
        if (zones.back().things.empty())
            row.Fail("`" + std::string(key) + "` lists the small things there");
    };
    if (row.Has("water")) {
        const auto [top, bottom] = row.Pair("shores");
        add("water", top, bottom, DrawSwell);
    }
    add("air", 0, horizon, DrawPaleCloud);
    add("field", horizon, SceneHeight, DrawRise);
    return zones;
}

} // namespace

// A jigsaw's picture: a Motif with a `scene` on it. Where the scene is bare, every piece of the `cut` [columns, rows]
// shows some of the small things in `air`, in `field`, or in `water` between the heights `shores`.
Pictures Puzzle(const Row& row)
{
    const Point cut = row.Pair("cut");
    const std::vector<Draw> scene = ReadThings(row, "scene");
    const auto draw = [=, zones = ReadZones(row), ground = Motif(row).front().draw,
                       seed = SeedOf(row.Name(), 7)](Canvas& canvas) {
        {
            Inside here(canvas);
            ground(canvas);
        }
        Dice dice(seed);
        std::vector<Zone> filled = zones;
        DrawForms(canvas, filled, dice);

        Canvas things{int(Width), int(Height)};
        {
            Inside units(things, 0, 0, Scale);
            for (const Draw& thing : scene)
                thing(things);
        }
        FillPieces(things, cut, filled, dice);
        canvas.Draw(things.Take().get(), 0, 0);
    };
    Picture shape = ShapePicture(row.Name(), SceneWidth, SceneHeight, .32, scene);
    shape.isAlone = true;
    return {{.name = row.Name(), .width = Width, .height = Height, .draw = draw}, shape};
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
