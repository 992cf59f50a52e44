#include "art/Emoji.h"
#include "art/Kinds.h"

namespace fernhill::art {
namespace {

// An emoji's own size, so that no pixel is lost.
constexpr double Size = 136;
constexpr Border Margin{4, 2, 4, 6};

struct LevelTone {
    Colour face, rim;
};
constexpr LevelTone LevelTones[] = {
    {Rgb(0xE0905A), Rgb(0x8E4A22)}, {Rgb(0xD9DEE4), Rgb(0x7A8794)}, {Honey.light, Honey.dark}};

// Steps that share a picture differ by a small ribbon with one to three stars.
void DrawLevelMark(Canvas& canvas, int stars)
{
    const auto& [face, rim] = LevelTones[stars - 1];
    const double width = 34 + stars * 20;
    Inside here(canvas, Size / 2, Size - 15, 1.15);
    canvas.Rect({-width / 2, -14, width, 30}, 12).Fill(rim);
    canvas.Rect({-width / 2 + 2, -13, width - 4, 25}, 11).Fill(Down(-14, 14, {Mix(face, White, .3), face}));
    for (int i = 0; i < stars; ++i)
        canvas.Star((i - (stars - 1) / 2.) * 21, 0, 9).Fill(rim);
}

Picture ItemPicture(const std::string& name, const std::string& emoji, int stars, double shade, bool grey)
{
    const auto draw = [=](Canvas& canvas) {
        DrawEmoji(canvas, emoji, Size / 2, Size / 2, Size, shade);
        if (stars > 0)
            DrawLevelMark(canvas, stars);
    };
    return {.name = name, .width = Size, .height = Size, .margin = Margin, .draw = [=](Canvas& canvas) {
                grey ? DrawGreyed(canvas, draw) : draw(canvas);
            }};
}

// "🌾 Wheat": the picture, then a word for whoever reads the file.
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

} // namespace

// "Icon_Energy: ⚡", or with more to say: "Icon_Music_Off: {emoji: 🎵, grey: true}".
Pictures Icon(const Row& row)
{
    const std::string text = row.Has("emoji") ? row.Text("emoji") : row.Value();
    return {ItemPicture(row.Name(), FirstWord(text), Stars(row, text), .3, row.Flag("grey"))};
}

// A merge chain: Item_NAME_0 is its smallest step, Producer_NAME_0 what it comes from; each also in grey.
Pictures Chain(const Row& row)
{
    Pictures pictures;
    const auto add = [&](const std::string& stem, const char* key, double shade) {
        int level = 0;
        for (const std::string& step : row.Texts(key)) {
            const std::string name = stem + row.Name() + "_" + std::to_string(level++);
            const std::string emoji = FirstWord(step);
            const int stars = Stars(row, step);
            pictures.push_back(ItemPicture(name, emoji, stars, shade, false));
            pictures.push_back(ItemPicture(name + "_Grey", emoji, stars, shade, true));
        }
    };
    add("Item_", "steps", .3);
    add("Producer_", "producer", .4);
    return pictures;
}

} // namespace fernhill::art
