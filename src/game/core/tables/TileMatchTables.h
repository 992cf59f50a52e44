#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

// Tables of the tile-match game and of the pets that play it.

namespace fernhill {

// The tile-match game's boosters.
enum class GameItem {
    ItemInGame_Remove3,
    ItemInGame_Match3,
    ItemInGame_Resort,
    Item_InfiniteHeart,
    Item_AddOneHeart,
    Item_MaxHeart3,
    Item_GoldProfile,
    Item_GiftForTeam,
    Item_CollectDouble,
    Item_TeamLive,
    ItemInGame_UnDo,
    ItemInGame_AddGrid,
    None,
};
ENUM_NAMES(GameItem, ItemInGame_Remove3, ItemInGame_Match3, ItemInGame_Resort, Item_InfiniteHeart, Item_AddOneHeart,
           Item_MaxHeart3, Item_GoldProfile, Item_GiftForTeam, Item_CollectDouble, Item_TeamLive, ItemInGame_UnDo,
           ItemInGame_AddGrid, None)

struct TileMatchConfig : Table<TileMatchConfig> {
    struct BoosterPrice {
        GameItem booster = GameItem::ItemInGame_Remove3;
        int price = 0; // in diamonds

        DESCRIBED(BoosterPrice, void, booster, price)
    };

    int tileCoin = 0;        // of a new player
    float taskCoinRatio = 0; // tile coins for the value of an order
    int startLoopLevel = 0;  // stages from here on are taken from a pool
    int clickCost = 0;       // tile coins for each tile
    float failedReturn = 0;  // share refunded on giving up
    int petExp = 0;
    std::vector<MergeReward> rewards; // of each finished stage
    std::vector<BoosterPrice> boostersPrice;
    std::vector<int> continueCost; // in diamonds, by failure; the last price stays

    int GetBoosterPrice(GameItem booster) const; // 0 for what isn't sold
};
RECORD(TileMatchConfig, tileCoin, taskCoinRatio, startLoopLevel, clickCost, failedReturn, petExp, rewards,
       boostersPrice, continueCost)

// A stage's number of colours, by the player's attempts at the last ten stages.
struct DynamicDifficulty : Table<DynamicDifficulty> {
    struct SingleDificultySection {
        int StageUpperLimit = 0, StageLowerLimit = 0; // stages above the first, up to the second
        float ADifficulty = 0, CDifficulty = 0;       // fewer on average is grade A, more is grade C

        DESCRIBED(SingleDificultySection, void, StageUpperLimit, StageLowerLimit, ADifficulty, CDifficulty)
    };
    struct FailColorConfig {
        int sourceColor = 0;
        int changeColor = 0; // fewer

        DESCRIBED(FailColorConfig, void, sourceColor, changeColor)
    };

    int A_DificultyColor = 0, B_DificultyColor = 0, C_DificultyColor = 0; // colours more or less
    std::vector<SingleDificultySection> DificultySections;
    SingleDificultySection LastDificultySection; // of all stages after it
    int failCount = 0;                           // more attempts at a stage reduce its colours
    int failLimit = 0;                           // seconds; a quicker loss doesn't count
    std::vector<FailColorConfig> FailColorConfigs;
};
RECORD(DynamicDifficulty, A_DificultyColor, B_DificultyColor, C_DificultyColor, DificultySections, LastDificultySection,
       failCount, failLimit, FailColorConfigs)

struct PetLevelConfig {
    int exp = 0;                      // to the next level,
    std::vector<MergeReward> rewards; // which brings these
};
RECORD(PetLevelConfig, exp, rewards)

struct PetItemConfig {
    int id = 0;       // from 1
    std::string name; // stem of its pictures
    int unlockLevel = 0;
    std::vector<PetLevelConfig> levels;
};
RECORD(PetItemConfig, id, name, unlockLevel, levels)

struct PetConfig : Table<PetConfig> {
    int openLevel = 0;
    std::vector<PetItemConfig> items;
};
RECORD(PetConfig, openLevel, items)

} // namespace fernhill
