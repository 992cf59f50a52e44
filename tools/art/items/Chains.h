#pragma once

#include "art/Emoji.h"

#include <span>

// The items that the game draws itself, a file for each chain and each little game.
namespace fernhill::art {

std::span<const OwnEmoji> BakeryItems();
std::span<const OwnEmoji> FlowerItems();
std::span<const OwnEmoji> OrchardItems();
std::span<const OwnEmoji> VegetableItems();
std::span<const OwnEmoji> ToolItems();
std::span<const OwnEmoji> SewingItems();
std::span<const OwnEmoji> CafeItems();
std::span<const OwnEmoji> SweetItems();
std::span<const OwnEmoji> WaterItems();
std::span<const OwnEmoji> BirdItems();
std::span<const OwnEmoji> MusicItems();
std::span<const OwnEmoji> SchoolItems();
std::span<const OwnEmoji> ToyItems();
std::span<const OwnEmoji> WheelItems();

// What makes them, where other pictures show it
std::span<const OwnEmoji> ProducerItems();

// The other things on the board, as items.yaml groups them
std::span<const OwnEmoji> RewardItems();
std::span<const OwnEmoji> BoosterItems();
std::span<const OwnEmoji> SurpriseItems();

std::span<const OwnEmoji> BasketballItems();
std::span<const OwnEmoji> FarmItems();
std::span<const OwnEmoji> FarmAppleItems();
std::span<const OwnEmoji> FarmGrapeItems();
std::span<const OwnEmoji> FishingItems();
std::span<const OwnEmoji> FootballItems();
std::span<const OwnEmoji> ForestItems();
std::span<const OwnEmoji> MiningItems();
std::span<const OwnEmoji> SandbeachItems();
std::span<const OwnEmoji> SnowFestivalItems();

} // namespace fernhill::art
