/*
 * Pairs emoji texts with pictures that are mostly borrowed: vessels come from the Vessel drawings
 * of the board, and the fish from DrawEmoji. DrawVessel places a vessel around the origin, and
 * extras such as the teapot's lid are painted over it.
 */
#include "art/features/Vessels.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

// As the board shows its second level, perhaps empty.
void DrawVessel(Canvas& canvas, std::string_view name, std::vector<std::string> goods = {})
{
    constexpr double Size = 136;
    constexpr size_t Level = 1;
    Goods all;
    all[Level] = std::move(goods);
    // The vessel is drawn into a square from its corner, so a shift by half the size, 68 units,
    // puts its middle on the origin. `name` has to be known to Find, as the result is used at
    // once.
    Inside here(canvas, -Size / 2, -Size / 2);
    Vessel::Find(name)->Draw(canvas, Size, Level, all);
}

void DrawTeapot(Canvas& canvas)
{
    constexpr Colour Glaze = Rgb(0x7FBAD2), Rim = Rgb(0x627B84);
    DrawVessel(canvas, "teapot");
    canvas.Oval(0, -42, 8, 7).FillAndStroke(Glaze, Rim, 4); // the lid
    canvas.Move(-33, -17).Curve(-28, -44, 28, -44, 33, -17).Curve(24, -6, -24, -6, -33, -17).Close();
    canvas.FillAndStroke(Down(-38, -8, {Mix(Glaze, White, .5), Glaze}), Rim, 4);
}

void DrawCatch(Canvas& canvas)
{
    Inside here(canvas, -6, 8, 1.02);
    DrawFishingRod(canvas);
    DrawEmoji(canvas, "🐟", 36, 30, 66, 0);
}

constexpr OwnEmoji Producers[] = {
    {"🧺", [](Canvas& canvas) { DrawVessel(canvas, "basket", {"🥐", "🍞"}); }},
    {"🪴", [](Canvas& canvas) { DrawVessel(canvas, "pot"); }},
    {"🪣", [](Canvas& canvas) { DrawVessel(canvas, "pail"); }},
    {"🧰", [](Canvas& canvas) { DrawVessel(canvas, "toolbox", {"🔨", "🪛"}); }},
    {"🫖", DrawTeapot},
    {"🫙", [](Canvas& canvas) { DrawVessel(canvas, "jar"); }},
    {"🎣", DrawCatch},
    {"🪅", [](Canvas& canvas) { DrawVessel(canvas, "star"); }},
};

} // namespace

std::span<const OwnEmoji> ProducerItems()
{
    return Producers;
}

} // namespace fernhill::art
