/*
 * Gathers the shared tables in one compile-time list, so that code which must handle each of them
 * can walk the list instead of naming them again. ForEach calls the visitor once per type, with
 * the type as an explicit template argument and no value. A table added to CoreTables thereby
 * reaches the code that walks it.
 */
#pragma once

#include "game/core/tables/ABTestSettingData.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/BubbleSettingData.h"
#include "game/core/tables/LittleGameSettingData.h"
#include "game/core/tables/MapTables.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/RewardTables.h"
#include "game/core/tables/ShopTables.h"
#include "game/core/tables/SkinConfig.h"
#include "game/core/tables/TileMatchTables.h"
#include "services/analytics/ThinkingAnalyticsSettingData.h"
#include "tutorial/FtueSettingData.h"

namespace fernhill {

// The comma fold runs the calls from left to right, in the order of the list, and drops their
// results. They share one visitor object, so it can gather state between types; an empty list
// makes no calls.
template <class... T>
struct TableList {
    // visit.operator()<HeartConfig>(), and so on.
    template <class Visit>
    static void ForEach(Visit&& visit)
    {
        (visit.template operator()<T>(), ...);
    }
};

// Tables that several rooms read. One that belongs to a single feature is registered by its Install: see ContentHub.
using CoreTables =
    TableList<MapBundleSettingData, ModuleSwitch, ThinkingAnalyticsSettingData, LittleGameSettingData,
              MaterialItemConfig, BattlePassSettingData, StartGiftSettingData, SubTaskSettingData,
              WeekChallengeSettingData, WeeklyGiftSettingData, ItemBagConfig, GameMapSettingData, AutoTaskSettingData,
              BubbleSettingData, EnergyBoosterSettingData, FlashSalesSettingData, HeartConfig, HotAirBloonSettingData,
              InfiniteRewardSettingData, MergeCoinSettingData, MergeItemSortSettingData, RewardCalenderSettingData,
              ShopSettingData, MergeAppSettingData, GameNewBuildingSettingData, GameNewMapSettingData,
              ABTestSettingData, ChainSettingData, ContainerCdSettingData, DynamicDifficulty, PetConfig,
              TileMatchConfig, SkinConfig, EnergyABTestConfig, FtueSettingData>;

} // namespace fernhill
