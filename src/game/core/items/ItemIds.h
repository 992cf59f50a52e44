#pragma once

namespace fernhill {

// Items that the code knows by number, since they have a rule, a price or a look of their own. All others are known to
// the tables alone. The content compiler refuses a catalogue in which one of these numbers is another item.
namespace ItemGroups {
inline constexpr int Key = 21, LevelGift = 22;
inline constexpr int Energy = 24;
inline constexpr int Scissors = 31, Refill = 32;
inline constexpr int PassItem = 49, SecondPassItem = 209;
inline constexpr int InfiniteHeart = 50, Camera = 51, Medal = 52, MagicHat = 53, Basket = 54;
inline constexpr int UniversalCard = 78, CardPackage = 79;
} // namespace ItemGroups

// Merge ids: group * 100 + level.
namespace ItemIds {
inline constexpr int UnlockingKey = 2103; // obtaining it frees the lower ones of its chain
inline constexpr int BubbleEnergy = 2402, BubblePassItem = 4904;
inline constexpr int BarRefill = 3202; // the refill item that the item bar offers
inline constexpr int CoinPile = 5200;  // what bubbles and hats end as
inline constexpr int MagicHat = 5300, Basket = 5400, LuckyJar = 5900;
inline constexpr int Planks = 7204; // the material that the resource panel counts
inline constexpr int MaterialBox = 7700;
} // namespace ItemIds

} // namespace fernhill
