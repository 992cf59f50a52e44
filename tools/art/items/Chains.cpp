#include "art/items/Chains.h"

#include <unordered_map>

namespace fernhill::art {
namespace {

constexpr std::span<const OwnEmoji> (*Lists[])() = {
    BakeryItems,    FlowerItems,  OrchardItems,  VegetableItems, ToolItems,       SewingItems,    CafeItems,
    SweetItems,     WaterItems,   BirdItems,     MusicItems,     SchoolItems,     ToyItems,       WheelItems,
    ProducerItems,  RewardItems,  BoosterItems,  SurpriseItems,  BasketballItems, FarmItems,      FarmAppleItems,
    FarmGrapeItems, FishingItems, FootballItems, ForestItems,    MiningItems,     SandbeachItems, SnowFestivalItems};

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
