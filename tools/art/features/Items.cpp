#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/features/Vessels.h"

#include <algorithm>
#include <array>
#include <cmath>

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
        canvas.Star(sparkle.x * Size, sparkle.y * Size, sparkle.size * Size, 4, .34).StrokeAndKeep(Honey.dark, 3);
        canvas.Fill(Honey.light);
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

using DrawPiece = void (*)(Canvas&, const Box&, const Tone&);

// The lit face of a piece, on its dark edge.
void DrawBlock(Canvas& canvas, const Box& box, double radius, const Tone& tone)
{
    canvas.Rect(box, radius).Fill(tone.dark);
    canvas.Rect(box.Inset(2, 2, 2, 5), radius - 2)
        .Fill(Down(box.y, box.Bottom(), {Mix(tone.light, White, .2), tone.main}));
}

void DrawPlank(Canvas& canvas, const Box& box, const Tone& tone)
{
    DrawBlock(canvas, box, 5, tone);
    const double y = box.MiddleY() - 2;
    canvas.Move(box.x + 18, y)
        .Curve(box.x + 40, y - 5, box.MiddleX(), y + 5, box.Right() - 22, y - 1)
        .Stroke(tone.dark.Fade(.5), 2);
    for (const double x : {box.x + 9, box.Right() - 9})
        canvas.Oval(x, y, 2.2, 2.2).Fill(Bark);
}

void DrawStone(Canvas& canvas, const Box& box, const Tone& tone)
{
    DrawBlock(canvas, box, box.height * .42, tone);
    canvas.Oval(box.x + box.width * .36, box.y + box.height * .28, box.width * .16, box.height * .08, -.2)
        .Fill(White.Fade(.55));
    canvas.Oval(box.x + box.width * .68, box.y + box.height * .58, 3, 2).Fill(tone.dark.Fade(.5));
}

void DrawBrick(Canvas& canvas, const Box& box, const Tone& tone)
{
    DrawBlock(canvas, box, 5, tone);
    for (const double share : {.25, .5, .75})
        canvas.Oval(box.x + box.width * share, box.MiddleY() - 2, 3.5, 3.5).Fill(tone.dark.Fade(.7));
}

void DrawPane(Canvas& canvas, const Box& box, const Tone& tone)
{
    DrawBlock(canvas, box, 6, tone);
    canvas.Move(box.x + 10, box.y + 30).Line(box.x + 30, box.y + 10).Stroke(White.Fade(.85), 5);
    canvas.Move(box.x + 12, box.y + 45).Line(box.x + 42, box.y + 15).Stroke(White.Fade(.6), 2.5);
}

// Where the pieces of a pile lie, from the back to the front, around the picture's middle.
using Arrange = std::vector<Box> (*)(int count, double width, double height);

std::vector<Box> Stacked(int count, double width, double height)
{
    std::vector<Box> boxes;
    for (int i = 0; i < count; ++i)
        boxes.push_back({-width / 2 + (i % 2 ? 5 : -5), (count / 2. - i - 1) * (height - 3), width, height});
    return boxes;
}

std::vector<Box> Heaped(int count, double width, double height)
{
    const int rows = (count + 1) / 2;
    std::vector<Box> boxes;
    for (int i = 0; i < count; ++i) {
        const bool isAlone = i == count - 1 && i % 2 == 0;
        const double left = isAlone ? -width / 2 : (i % 2 - 1) * (width - 1) + (i / 2 % 2) * 5;
        boxes.push_back({left, (rows / 2. - i / 2 - 1) * (height - 3), width, height});
    }
    return boxes;
}

std::vector<Box> Fanned(int count, double width, double height)
{
    std::vector<Box> boxes;
    for (int i = 0; i < count; ++i) {
        const double offset = i - (count - 1) / 2.;
        boxes.push_back({-width / 2 - offset * 13, -height / 2 + offset * 8, width, height});
    }
    return boxes;
}

struct Piece {
    std::string_view name;
    DrawPiece draw;
    Arrange arrange;
    double width, height;
    std::array<int, 5> counts; // by step
};
constexpr Piece Pieces[] = {
    {"plank", DrawPlank, Stacked, 104, 27, {1, 2, 3, 5, 6}},
    {"stone", DrawStone, Heaped, 56, 46, {1, 2, 3, 4, 6}},
    {"brick", DrawBrick, Heaped, 58, 40, {1, 2, 3, 4, 6}},
    {"pane", DrawPane, Fanned, 66, 84, {1, 2, 3, 5, 6}},
};

void DrawPile(Canvas& canvas, const Piece& piece, size_t step, const Tone& tone)
{
    const std::vector<Box> boxes = piece.arrange(piece.counts[step], piece.width, piece.height);
    double reachX = 0, reachY = 0;
    for (const Box& box : boxes) {
        reachX = std::max({reachX, -box.x, box.Right()});
        reachY = std::max({reachY, -box.y, box.Bottom()});
    }
    Inside middle(canvas, Size / 2, Size / 2, std::min(1.4, (Size / 2 - 3) / std::max(reachX, reachY)));
    for (const Box& box : boxes)
        canvas.Shadow(box, 8, {4, 6, .2});
    for (const Box& box : boxes)
        piece.draw(canvas, box, tone);
    if (step + 1 < piece.counts.size())
        return;
    canvas.Rect({-8, -reachY, 16, 2 * reachY}, 3).Fill(Down(-reachY, reachY, {Fern.light, Fern.main}));
    canvas.Oval(0, 0, 19, 19).Fill(Honey.dark);
    canvas.Oval(0, -1, 16.5, 16.5).Fill(Down(-17, 17, {Honey.light, Honey.main}));
    canvas.Star(0, -1, 11).Fill(White);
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
    const Tone tone = row.Family("tone", Wood);
    Pictures pictures;
    for (size_t step = 0; step < piece->counts.size(); ++step) {
        AddWithGrey(pictures, "Item_" + row.Name() + "_" + std::to_string(step),
                    [=](Canvas& canvas) { DrawPile(canvas, *piece, step, tone); });
    }
    return pictures;
}

} // namespace fernhill::art
