#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/features/Vessels.h"
#include "art/items/Bodies.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <ranges>

namespace fernhill::art {
namespace {

// An emoji's own size, so that no pixel is lost.
constexpr double Size = 136;
constexpr Border Margin{4, 2, 4, 6};

struct LevelTone {
    Colour star, ground;
};
constexpr LevelTone LevelTones[] = {{Rgb(0xFFC9A0), Rgb(0x8E4A22)}, {White, Rgb(0x56677A)}, {Honey.light, Plum.main}};

// The first step of a chain, as a share of the size of its last one. A chain with a producer has more steps to show.
constexpr double SmallestStep = .85, SmallestProduct = .68;

// Where the copies of a heap lie, from the back to the front, in shares of the picture.
struct Copy {
    double x, y, size;
};
const std::vector<Copy> Heaps[] = {
    {{.5, .5, .78}},
    {{.35, .38, .68}, {.63, .6, .74}},
    {{.5, .32, .62}, {.3, .66, .62}, {.7, .66, .62}},
    {{.27, .28, .5}, {.73, .28, .5}, {.24, .72, .5}, {.76, .72, .5}, {.5, .52, .78}},
};

// One step of a chain, as the recipe describes it.
struct Step {
    std::string emoji;
    int stars = 0;
    double size = 1, shade = .3;
    double hue = 0;      // degrees from the emoji's own colours
    bool isHeap = false; // the stars are shown as more copies
    bool sparkles = false;
};

// Steps that share a picture differ by a small ribbon with one to three stars. It keeps to the left: a tile's
// badges stand in the lower right corner.
void DrawLevelMark(Canvas& canvas, int stars)
{
    constexpr double Pitch = 26, Height = 38;
    const auto& [star, ground] = LevelTones[stars - 1];
    const Box box{0, Size - Height, Height + (stars - 1) * Pitch, Height};
    canvas.Rect(box, Height / 2).Fill(White);
    canvas.Rect(box.Inset(2.5), Height / 2 - 2.5).Fill(ground);
    for (int i = 0; i < stars; ++i)
        canvas.Star(Height / 2 + i * Pitch, box.MiddleY() + .5, 13).Fill(star);
}

void DrawSparkles(Canvas& canvas)
{
    for (const Copy& sparkle : {Copy{.13, .14, .13}, {.9, .3, .09}, {.1, .78, .075}}) {
        canvas.Star(sparkle.x * Size, sparkle.y * Size, sparkle.size * Size, 4, .34)
            .StrokeAndFill(Honey.dark, 3, Honey.light);
    }
}

void DrawCopies(Canvas& canvas, const Step& step)
{
    const std::vector<Copy> single{{.5, .5, step.size}};
    for (const auto& [x, y, size] : step.isHeap ? Heaps[step.stars] : single)
        DrawOutlinedEmoji(canvas, step.emoji, x * Size, y * Size, size * Size, step.shade);
}

void DrawStep(Canvas& canvas, const Step& step)
{
    if (step.hue != 0)
        DrawInHue(canvas, [&](Canvas& coloured) { DrawCopies(coloured, step); }, step.hue);
    else
        DrawCopies(canvas, step);
    if (step.stars > 0 && !step.isHeap)
        DrawLevelMark(canvas, step.stars);
    if (step.sparkles)
        DrawSparkles(canvas);
}

Picture ItemPicture(const std::string& name, const std::function<void(Canvas&)>& draw, bool grey)
{
    return {.name = name, .width = Size, .height = Size, .margin = Margin, .draw = [=](Canvas& canvas) {
                grey ? DrawGreyed(canvas, draw) : draw(canvas);
            }};
}

void AddWithGrey(Pictures& pictures, const std::string& name, const std::function<void(Canvas&)>& draw)
{
    pictures.push_back(ItemPicture(name, draw, false));
    pictures.push_back(ItemPicture(name + "_Grey", draw, true));
}

// "🌾 Wheat": the picture, then its name.
std::string FirstWord(const std::string& text)
{
    return text.substr(0, text.find(' '));
}

// A step may end in stars: "🏺 Jar **" carries two.
int Stars(const Row& row, const std::string& step)
{
    const std::size_t last = step.find_last_not_of('*');
    const std::size_t stars = step.size() - 1 - last;
    if (stars > std::size(LevelTones))
        row.Fail("'" + step + "': a level mark has at most three stars");
    return static_cast<int>(stars);
}

// What each level of a producer holds: items of its own chain.
Goods ReadGoods(const Row& row, const Vessel& vessel, const std::vector<std::string>& steps)
{
    const std::vector<Row> levels = row.List("goods");
    Goods goods;
    if (levels.size() != goods.size())
        row.Fail("'goods' has a list for each of the four levels");
    for (size_t level = 0; level < goods.size(); ++level) {
        goods[level] = levels[level].Values();
        if (goods[level].size() > vessel.Room(level))
            levels[level].Fail("there is room for " + std::to_string(vessel.Room(level)));
        for (const std::string& item : goods[level])
            if (std::ranges::find(steps, item, FirstWord) == steps.end())
                levels[level].Fail(item + " is no item of this chain");
    }
    return goods;
}

// ---- Piles of building material

// Each is drawn around its middle, with the top face that shows while nothing lies on it.

void DrawPlank(Canvas& canvas)
{
    constexpr Tone Pine{Rgb(0xFFE2AC), Rgb(0xEDB46C), Rgb(0x93592A)};
    DrawBody(canvas, Pine, [&] { canvas.Rect({-56, -12, 112, 24}, 5); }, 6);
    canvas.Move(-37, 0).Curve(-16, -7, 6, 7, 35, 0).Stroke(Pine.dark.Fade(.55), 3);
    for (const double x : {-47., 47.})
        canvas.Oval(x, 0, 3, 3).Fill(Pine.dark);
}

void DrawStone(Canvas& canvas)
{
    constexpr Tone Granite{Rgb(0xEDF1F4), Rgb(0xA7B2BE), Rgb(0x4F5C6E)};
    DrawBody(canvas, Granite, [&] {
        canvas.Move(-27, 12)
            .Curve(-33, -8, -20, -23, -4, -23)
            .Curve(14, -25, 29, -12, 29, 6)
            .Curve(29, 20, 18, 23, 0, 23);
        canvas.Curve(-14, 23, -24, 22, -27, 12);
    });
    canvas.Move(6, -8).Line(13, 1).Line(10, 9).Stroke(Granite.dark.Fade(.5), 2.5);
    DrawShine(canvas, -12, -11, 14);
}

void DrawBrick(Canvas& canvas)
{
    constexpr Tone Brick{Rgb(0xFFAE8C), Rgb(0xE0644A), Rgb(0x8A2B20)};
    DrawBody(canvas, Brick, [&] { canvas.Lines({{-24, -19}, {24, -19}, {28, -4}, {-28, -4}}).Close(); }, 3);
    for (const double x : {-14., 0., 14.})
        canvas.Oval(x, -12, 4.5, 3).Fill(Brick.dark);
    DrawBody(canvas, Brick, [&] { canvas.Rect({-28, -6, 56, 25}, 4); }, 6);
}

void DrawPane(Canvas& canvas)
{
    constexpr Tone Window{Rgb(0xDDF8FF), Rgb(0x86D3F2), Rgb(0x2F7FAE)};
    DrawBody(canvas, Window, [&] { canvas.Rect({-34, -42, 68, 84}, 7); }, 5);
    canvas.Move(-22, -2).Line(6, -30).Stroke(White.Fade(.9), 8);
    canvas.Move(-20, 18).Line(20, -22).Stroke(White.Fade(.7), 4);
}

// Where piece number `index` of a pile lies, from the back to the front and upwards.
using Place = Point (*)(int index, int count);

Point Stacked(int index, int)
{
    return {index % 2 ? 4. : -4., index * -22.};
}

// Rows of two, shifted like the courses of a wall; one that is left over lies in the middle.
template <int Width, int Height>
Point Heaped(int index, int count)
{
    const int row = index / 2;
    const bool isAlone = index == count - 1 && index % 2 == 0;
    return {isAlone ? 0. : (index % 2 - .5) * Width + (row % 2 ? 5 : -5), double(row * -Height)};
}

Point Fanned(int index, int)
{
    return {index * -15., index * 9.};
}

struct Piece {
    std::string_view name;
    void (*draw)(Canvas&);
    Place place;
    double width, height;
    std::array<int, 5> counts; // by step
};
constexpr Piece Pieces[] = {
    {"plank", DrawPlank, Stacked, 126, 30, {1, 2, 3, 5, 6}},
    {"stone", DrawStone, Heaped<53, 35>, 64, 54, {1, 2, 3, 4, 6}},
    {"brick", DrawBrick, Heaped<57, 25>, 64, 46, {1, 2, 3, 4, 6}},
    {"pane", DrawPane, Fanned, 76, 92, {1, 2, 3, 4, 5}},
};

void DrawPile(Canvas& canvas, const Piece& piece, size_t step)
{
    const int count = piece.counts[step];
    std::vector<Point> places;
    for (int i = 0; i < count; ++i)
        places.push_back(piece.place(i, count));
    const auto [left, right] = std::ranges::minmax(places | std::views::transform(&Point::x));
    const auto [top, bottom] = std::ranges::minmax(places | std::views::transform(&Point::y));
    const double width = right - left + piece.width, height = bottom - top + piece.height;
    const double largest = std::lerp(.95, 1.25, double(step) / double(piece.counts.size() - 1));
    const Inside fitted(canvas, Size / 2, Size / 2, std::min(largest, (Size - 4) / std::max(width, height)));
    const Inside middle(canvas, -(left + right) / 2, -(top + bottom) / 2);
    for (const auto& [x, y] : places)
        canvas.Shadow({x - piece.width / 2 + 5, y - piece.height / 2 + 5, piece.width - 10, piece.height - 10}, 8,
                      {4, 6, .2});
    for (const auto& [x, y] : places) {
        const Inside here(canvas, x, y);
        piece.draw(canvas);
    }
    if (step + 1 < piece.counts.size())
        return;
    const Inside knot(canvas, (left + right) / 2, (top + bottom) / 2); // tied up for the builders
    DrawBody(canvas, Enamel, [&] { canvas.Rect({-7, -height / 2 + 5, 14, height - 10}, 3); }, 4);
    DrawBow(canvas, 0, 0, 32, Enamel);
}

} // namespace

// "Icon_Energy: ⚡", or with more to say: "Icon_Music_Off: {emoji: 🎵, grey: true}".
Pictures Icon(const Row& row)
{
    const std::string text = row.Has("emoji") ? row.Text("emoji") : row.Value();
    const auto draw = [emoji = FirstWord(text), stars = Stars(row, text)](Canvas& canvas) {
        DrawEmoji(canvas, emoji, Size / 2, Size / 2, Size);
        if (stars > 0)
            DrawLevelMark(canvas, stars);
    };
    return {ItemPicture(row.Name(), draw, row.Flag("grey"))};
}

// A large emoji with a white rim, for busy grounds. `turn` is in radians.
Pictures Sticker(const Row& row)
{
    const std::string emoji = row.Text("emoji");
    const double size = row.Number("size", 136), turn = row.Number("turn", 0), side = size * 4 / 3;
    return {{.name = row.Name(), .width = side, .height = side, .draw = [=](Canvas& canvas) {
                 Inside turned(canvas, side / 2, side / 2, 1, turn);
                 DrawEmoji(canvas, emoji, 0, 4, size, .5);
                 DrawEmojiRim(canvas, emoji, 0, 0, size, 4);
                 DrawEmoji(canvas, emoji, 0, 0, size, 0);
             }}};
}

// A merge chain: Item_NAME_0 is its smallest step, Producer_NAME_0 what it comes from; each also in grey.
// The steps grow, and the last one of a producer's chain sparkles. Where neighbours would look too much alike,
// `hues` turns the colours of each step by so many degrees.
Pictures Chain(const Row& row)
{
    Pictures pictures;
    const auto add = [&](const std::string& stem, size_t level, const Step& step) {
        AddWithGrey(pictures, stem + row.Name() + "_" + std::to_string(level),
                    [step](Canvas& canvas) { DrawStep(canvas, step); });
    };
    const std::vector<std::string> steps = row.Texts("steps"), producers = row.Texts("producer");
    const std::vector<double> hues = row.Has("hues") ? row.Numbers("hues") : std::vector<double>(steps.size());
    if (hues.size() != steps.size())
        row.Fail("`hues` has a number for each step");
    for (size_t level = 0; level < steps.size(); ++level) {
        Step step{.emoji = FirstWord(steps[level]), .stars = Stars(row, steps[level]), .isHeap = row.Flag("heaps")};
        step.hue = hues[level];
        if (steps.size() > 1)
            step.size = std::lerp(producers.empty() ? SmallestStep : SmallestProduct, 1,
                                  double(level) / double(steps.size() - 1));
        step.sparkles = !producers.empty() && level + 1 == steps.size();
        add("Item_", level, step);
    }
    if (producers.empty())
        return pictures;

    const Vessel* const vessel = Vessel::Find(row.Text("vessel"));
    if (!vessel || producers.size() != std::tuple_size<Goods>())
        row.Fail("a producer has four levels and a 'vessel' from Vessels.cpp");
    const Goods goods = ReadGoods(row, *vessel, steps);
    constexpr double MarkScale = .76; // it must not hide the bow
    for (size_t level = 0; level < producers.size(); ++level) {
        const auto draw = [vessel, goods, level, stars = Stars(row, producers[level])](Canvas& canvas) {
            vessel->Draw(canvas, Size, level, goods);
            Inside corner(canvas, 0, Size * (1 - MarkScale), MarkScale);
            if (stars > 0)
                DrawLevelMark(canvas, stars);
        };
        AddWithGrey(pictures, "Producer_" + row.Name() + "_" + std::to_string(level), draw);
    }
    return pictures;
}

// A chain of five growing piles of one kind of piece, named like any chain's steps.
Pictures Pile(const Row& row)
{
    const Piece* piece = std::ranges::find(Pieces, row.Text("piece"), &Piece::name);
    if (piece == std::end(Pieces) || row.Texts("steps").size() != piece->counts.size())
        row.Fail("a pile has five steps, and its piece is a plank, stone, brick or pane");
    Pictures pictures;
    for (size_t step = 0; step < piece->counts.size(); ++step)
        AddWithGrey(pictures, "Item_" + row.Name() + "_" + std::to_string(step),
                    [=](Canvas& canvas) { DrawPile(canvas, *piece, step); });
    return pictures;
}

} // namespace fernhill::art
