#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"
#include "game/core/tables/Tiers.h"

namespace fernhill {

// A card of 25 cells, row by row, that ask for items.
struct BingoConfig : Table<BingoConfig> {
    static constexpr int Cells = 25;

    struct BingoGridValueLevel {
        int minValue = 0, maxValue = 0; // how difficult an item is

        DESCRIBED(BingoGridValueLevel, void, minValue, maxValue)
    };
    struct BingoRound {
        std::vector<int> containers;                           // producers whose items are asked for; at least two
        std::vector<int> gridLevels = std::vector<int>(Cells); // value level of each cell, from 1

        DESCRIBED(BingoRound, void, containers, gridLevels)
    };
    struct BingoGroup {
        std::vector<int> containers; // shown when the player chooses; at least four
        std::vector<BingoRound> rounds;

        DESCRIBED(BingoGroup, void, containers, rounds)
    };
    struct BingoSkin {
        int skinId = 0;
        bool active = false;
        std::vector<BingoGroup> groups; // the first two

        DESCRIBED(BingoSkin, void, skinId, active, groups)
    };

    int openLevel = 0;
    int startYear = 0, startMonth = 0, startDay = 0; // of the very first event
    int openWeek = 0;                                // day of the week: 1 is Monday, 0 and 7 are Sunday
    int duration = 0;                                // hours
    int secondGroupLevel = 0;
    std::vector<BingoGridValueLevel> gridValueLevels;
    float gridRewardRatio = 1;
    std::vector<MergeReward> lineRewards, diagonalRewards, completeRewards, progressRewards;
    std::vector<BingoSkin> skins; // in turn, week by week

    const BingoSkin* GetSkin(int skinId) const { return FindEntry(skins, &BingoSkin::skinId, skinId); }
};
RECORD(BingoConfig, openLevel, startYear, startMonth, startDay, openWeek, duration, secondGroupLevel, gridValueLevels,
       gridRewardRatio, lineRewards, diagonalRewards, completeRewards, progressRewards, skins)

} // namespace fernhill
