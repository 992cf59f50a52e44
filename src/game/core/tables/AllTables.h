/*
 * Lists the game's tables as types, so that one piece of code can be run for each of them without
 * naming them again. TableList holds no data; ForEach calls the visitor's templated operator()
 * with one table type after the other. A new table takes part once its header is included here and
 * its name stands in AllTables.
 */
#pragma once

#include "game/core/tables/ABTestSettingData.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/BubbleSettingData.h"
#include "game/core/tables/EventTables.h"
#include "game/core/tables/LittleGameSettingData.h"
#include "game/core/tables/MapTables.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/RewardTables.h"
#include "game/core/tables/ShopTables.h"
#include "game/core/tables/SkinConfig.h"
#include "game/core/tables/SupportTables.h"
#include "game/core/tables/TileMatchTables.h"
#include "services/analytics/ThinkingAnalyticsSettingData.h"
#include "tutorial/FtueSettingData.h"

namespace fernhill {

// The comma fold goes from left to right, so tables are visited in the order in which they are
// written, and an exception from the visitor skips the rest. The same visitor object gets all the
// calls and can gather results between them. An empty list does nothing.
template <class... T>
struct TableList {
    // visit.operator()<HeartConfig>(), and so on.
    template <class Visit>
    static void ForEach(Visit&& visit)
    {
        (visit.template operator()<T>(), ...);
    }
};

// Every table that the game needs to start.
using AllTables = TableList<
    MapBundleSettingData, BingoConfig, ModuleSwitch, ThinkingAnalyticsSettingData, MapMaterialSettingData,
    LittleGameSettingData, CardSettingData, ExemptAdsConfig, JigsawPuzzleSettingData, LocalRankingSettingData,
    MaterialItemConfig, BattlePassSettingData, EnergyGiftSettingData, PiggyBankSettingData, StartGiftSettingData,
    SubTaskSettingData, WeekChallengeSettingData, WeeklyGiftSettingData, TaskDailyRewardSettingData, ItemBagConfig,
    GameMapSettingData, AutoTaskSettingData, BubbleSettingData, EnergyBoosterSettingData, FlashSalesSettingData,
    HeartConfig, HotAirBloonSettingData, InfiniteRewardSettingData, MergeCoinSettingData, MergeItemSortSettingData,
    RewardCalenderSettingData, ShopSettingData, MergeAppSettingData, GameNewBuildingSettingData, GameNewMapSettingData,
    ABTestSettingData, ChainSettingData, ContainerCdSettingData, DynamicDifficulty, PetConfig, TileMatchConfig,
    ReturnGiftConfig, SkinConfig, EnergyABTestConfig, FtueSettingData, HelpAnswers, ContactCodeSetting>;

} // namespace fernhill
