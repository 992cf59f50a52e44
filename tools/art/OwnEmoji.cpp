// Emoji that the game draws itself: parcels look the same everywhere, and items that looked like their neighbours
// don't. A pair of emoji names what no font has, such as a barn for apples.

#include "art/Emoji.h"
#include "art/Marks.h"
#include "art/items/Chains.h"

#include <unordered_map>

namespace fernhill::art {
namespace {

// Its goods hang on a sign above the door.
void DrawBarn(Canvas& canvas, const Tone& wall, const char* goods)
{
    Inside here(canvas, 0, 1, .94); // its roof reaches to the edge
    const auto outline = [&]() -> Canvas& {
        return canvas.Lines({{-50, 58}, {-50, -14}, {-36, -42}, {0, -58}, {36, -42}, {50, -14}, {50, 58}});
    };
    outline().Close().Fill(Down(-58, 58, {wall.light, wall.main}));
    for (double x = -38; x < 45; x += 12.5)
        canvas.Move(x, -20).Line(x, 58).Stroke(wall.dark.Fade(.4), 2);
    canvas.Rect({-25, 12, 50, 46}).Fill(wall.dark);
    canvas.Rect({-25, 12, 50, 46}).Stroke(White, 5);
    canvas.Move(-24, 14).Line(24, 56).Stroke(White, 4);
    canvas.Move(24, 14).Line(-24, 56).Stroke(White, 4);
    for (const auto& [colour, width] : {std::pair(Rgb(0x5E3820), 15.), {Rgb(0xA9714A), 10.}})
        canvas.Lines({{-59, -8}, {-41, -45}, {0, -61}, {41, -45}, {59, -8}}).Stroke(colour, width);
    canvas.Oval(0, -20, 23, 23).Fill(White);
    canvas.Oval(0, -20, 19.5, 19.5).Fill(Butter);
    DrawEmoji(canvas, goods, 0, -20, 32, 0);
}

void DrawAppleBarn(Canvas& canvas)
{
    DrawBarn(canvas, {Rgb(0xE4645A), Rgb(0xC23F3C), Rgb(0x7E2626)}, "🍎");
}

void DrawWineBarn(Canvas& canvas)
{
    DrawBarn(canvas, {Rgb(0x6FA9A4), Rgb(0x3F7F83), Rgb(0x24525A)}, "🍇");
}

constexpr OwnEmoji Things[] = {
    {"🛖🍎", DrawAppleBarn, false},
    {"🛖🍇", DrawWineBarn, false},
};

std::span<const OwnEmoji> OtherThings()
{
    return Things;
}

constexpr std::span<const OwnEmoji> (*Lists[])() = {
    OtherThings,  BakeryItems,   FlowerItems,  OrchardItems,  VegetableItems,  ToolItems,        SewingItems,
    CafeItems,    SweetItems,    WaterItems,   BirdItems,     MusicItems,      SchoolItems,      ToyItems,
    WheelItems,   RewardItems,   BoosterItems, SurpriseItems, BasketballItems, FarmAppleItems,   FarmGrapeItems,
    FishingItems, FootballItems, ForestItems,  MiningItems,   SandbeachItems,  SnowFestivalItems};

} // namespace

const OwnEmoji* FindOwnEmoji(std::string_view emoji)
{
    static const auto byEmoji = [] {
        std::unordered_map<std::string_view, const OwnEmoji*> all;
        for (const auto list : Lists)
            for (const OwnEmoji& thing : list())
                all.emplace(thing.emoji, &thing);
        return all;
    }();
    const auto found = byEmoji.find(emoji);
    return found == byEmoji.end() ? nullptr : found->second;
}

} // namespace fernhill::art
