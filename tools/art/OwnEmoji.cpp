// Emoji that the game draws itself: parcels look the same everywhere, and items that looked like their neighbours
// don't. A pair of emoji names what no font has, such as a barn for apples.

#include "art/Emoji.h"
#include "art/Marks.h"
#include "art/items/Chains.h"

#include <unordered_map>

namespace fernhill::art {
namespace {

void DrawPresent(Canvas& canvas)
{
    Inside here(canvas, 0, 2, .345);
    constexpr Tone Coral{Rgb(0xFF8F66), Rgb(0xE4573D), Rgb(0x97301F)},
        Cream{Rgb(0xFFF8E0), Rgb(0xFFE08A), Rgb(0xCF9A36)};
    DrawGift(canvas, Coral, Cream); // it often lies on honey
}

void DrawParcel(Canvas& canvas)
{
    constexpr Tone Card{Rgb(0xE9B981), Rgb(0xC98B52), Rgb(0x8A5A33)};
    constexpr Colour Tape = Rgb(0xFBE3B8);
    const auto drawTape = [&](double top, double bottom) {
        canvas.Rect({-12, top, 24, bottom - top}).Fill(Down(top, bottom, {Tape, Rgb(0xF0CD94)}));
    };
    canvas.Rect({-54, -20, 108, 78}, 8).Fill(Down(-20, 58, {Card.light, Card.main}));
    drawTape(-20, 10);
    canvas.Rect({14, 24, 32, 24}, 3).Fill(Paper); // the address
    for (const double y : {31., 37., 43.})
        canvas.Move(19, y).Line(y > 40 ? 32 : 41, y).Stroke(Card.dark.Fade(.7), 2.4);
    canvas.Oval(-32, 38, 11, 11).Stroke(Berry.main.Fade(.75), 3.5);
    canvas.Star(-32, 38, 6).Fill(Berry.main.Fade(.75));
    canvas.Rect({-54, -14, 108, 9}).Fill(Card.dark.Fade(.35));
    canvas.Rect({-62, -46, 124, 36}, 8).Fill(Down(-46, -10, {Mix(Card.light, White, .2), Card.main}));
    drawTape(-46, -10);
    canvas.Rect({-57, -43, 114, 7}, 3.5).Fill(White.Fade(.35));
}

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

void DrawMedal(Canvas& canvas, const Tone& metal, const Tone& ribbon)
{
    BothSides(canvas, [&] {
        canvas.Lines({{2, -4}, {16, -62}, {42, -62}, {20, 2}}).Close().Fill(Down(-62, 0, {ribbon.light, ribbon.main}));
    });
    canvas.Oval(0, 22, 40, 40).Fill(metal.dark);
    canvas.Oval(0, 21, 37, 37).Fill(Down(-16, 58, {metal.light, metal.main}));
    canvas.Oval(0, 21, 28, 28).Stroke(metal.dark.Fade(.5), 3);
    canvas.Star(0, 23, 20).Fill(metal.dark.Fade(.75));
}

void DrawBronzeMedal(Canvas& canvas)
{
    DrawMedal(canvas, {Rgb(0xE9A06C), Rgb(0xB96A3A), Rgb(0x74381C)}, Fern);
}

void DrawSilverMedal(Canvas& canvas)
{
    DrawMedal(canvas, {White, Rgb(0xC3CDD6), Rgb(0x6E7F8E)}, Berry);
}

void DrawGoldMedal(Canvas& canvas)
{
    DrawMedal(canvas, {Rgb(0xFFEFA0), Honey.main, Rgb(0xA9701C)}, Plum);
}

// The font's shopping trolley is grey and looks switched off. On the board a maker looks out of this one.
void DrawHandcart(Canvas& canvas)
{
    constexpr Tone Red{Rgb(0xF47C5E), Rgb(0xD9483B), Rgb(0x7E2626)};
    constexpr Colour Iron = Rgb(0x4A3A36);
    canvas.Move(40, 6).Line(51, -46).Line(62, -46).StrokeAndKeep(Iron, 11);
    canvas.Stroke(Wood.light, 5.5);
    canvas.Lines({{-58, -18}, {46, -18}, {39, 32}, {-51, 32}}).Close();
    canvas.FillAndKeep(Down(-18, 32, {Red.light, Red.main}));
    canvas.Stroke(Red.dark, 5);
    canvas.Move(-54, 8).Line(42, 8).Stroke(Red.dark.Fade(.5), 3);
    canvas.Rect({-63, -25, 114, 12}, 6).Fill(Red.dark);
    canvas.Rect({-60, -22, 108, 6}, 3).Fill(Red.light);
    for (const double x : {-33., 22.}) {
        canvas.Oval(x, 41, 19, 19).Fill(Iron);
        canvas.Oval(x, 41, 12, 12).Fill(Honey.main);
        canvas.Oval(x, 41, 5, 5).Fill(Iron);
    }
}

constexpr OwnEmoji Things[] = {
    {"🎁", DrawPresent, false},     {"📦", DrawParcel, false},        {"🛖🍎", DrawAppleBarn, false},
    {"🛖🍇", DrawWineBarn, false},  {"🏅🥉", DrawBronzeMedal, false}, {"🏅🥈", DrawSilverMedal, false},
    {"🏅🥇", DrawGoldMedal, false}, {"🛒", DrawHandcart, false},
};

std::span<const OwnEmoji> OtherThings()
{
    return Things;
}

constexpr std::span<const OwnEmoji> (*Lists[])() = {
    OtherThings, BakeryItems,  FlowerItems,     OrchardItems,     VegetableItems, ToolItems,    SewingItems,
    CafeItems,   SweetItems,   WaterItems,      BirdItems,        MusicItems,     SchoolItems,  ToyItems,
    WheelItems,  SpecialItems, BasketballItems, FarmAppleItems,   FarmGrapeItems, FishingItems, FootballItems,
    ForestItems, MiningItems,  SandbeachItems,  SnowFestivalItems};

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
