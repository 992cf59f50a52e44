#pragma once

#include "engine/base/records/MathFields.h"
#include "framework/data/DataSetting.h"
#include "game/core/items/MergeTask.h"

#include <algorithm>

// Tables that give the merge board's economy its numbers: item chains, producers, orders, the bag and energy.

namespace fernhill {

// The item chains, each named by its producer's group.
struct ChainSettingData : Table<ChainSettingData> {
    struct ChainTree {
        struct CanBuyCount {
            int minValue = 0, count = 0;

            DESCRIBED(CanBuyCount, void, minValue, count)
        };
        struct FlashSaleGroup {
            std::vector<int> idList;
            std::vector<CanBuyCount> canBuyCounts;

            DESCRIBED(FlashSaleGroup, void, idList, canBuyCounts)
        };

        int containerGroupId = 0;
        std::vector<int> coverGroupId; // groups that belong to it
        int disuseLevel = -1;          // of the player, from which it is retired; below 1 never
        int freezeGroupId = -1;        // its first item freezes the chain; negative: none
        std::vector<FlashSaleGroup> flashSaleList;
        std::vector<int> m_listMaterialCarTaskIgnoreGroups; // the car never asks for these,
        std::vector<int> taskIgnoreGroups;                  // nor automatic orders for these
        std::vector<int> subTaskId, forceSubTaskId; // items that side tasks may ask for, and those to fill them up
        std::vector<MergeTask::TaskItem> taskItem;  // the chain's own orders
        std::vector<Color> colors;                  // of the bits that fly when two of its items merge

        DESCRIBED(ChainTree, void, containerGroupId, coverGroupId, disuseLevel, freezeGroupId, flashSaleList,
                  m_listMaterialCarTaskIgnoreGroups, taskIgnoreGroups, subTaskId, forceSubTaskId, taskItem, colors)
    };

    std::vector<ChainTree> chainTree;
    int inStoreReward = 1; // diamonds for each reward of a retired producer

    const ChainTree* GetTree(int groupId) const;           // of this producer
    const ChainTree* TreeWith(int groupId) const;          // to which this producer or item belongs; none for others
    std::vector<const ChainTree*> GetCurrentTrees() const; // open to the player; an empty place for one without a tree
    bool IsBaseContainer(int groupId) const { return GetTree(groupId) != nullptr; }
};
RECORD(ChainSettingData, chainTree, inStoreReward)

// Producers that are tapped too often get a cooldown.
struct ContainerCdSettingData : Table<ContainerCdSettingData> {
    struct CdConfig {
        int enterCdTimes = 0;    // productions
        int enterCdInterval = 0; // within so many seconds
        int cdDuration = 0;      // seconds of cooldown
        std::vector<int> groups; // of producers

        bool Contains(int groupId) const { return std::ranges::find(groups, groupId) != groups.end(); }

        DESCRIBED(CdConfig, void, enterCdTimes, enterCdInterval, cdDuration, groups)
    };

    std::vector<CdConfig> configs;

    const CdConfig* GetCdConfig(int groupId) const; // null for a producer without one
};
RECORD(ContainerCdSettingData, configs)

// Generated orders: one value range per slot.
struct AutoTaskSettingData : Table<AutoTaskSettingData> {
    struct MaterialConfig {
        int taskValue = 0, boxCount = 0;

        DESCRIBED(MaterialConfig, void, taskValue, boxCount)
    };
    struct TaskRange {
        int openLevel = 0;         // of the player
        bool waitMainTask = false; // until the main orders are finished
        bool randomValue = false;  // a random value in the range, instead of its minimum
        int minValue = 0, maxValue = 0;
        float ratio = 0;                             // multiplies stars and tile coins
        int cardItem = 0;                            // comes with every reward, when there is such an item
        bool materialTask = false;                   // pays boxes of material instead of stars
        std::vector<MaterialConfig> materialConfigs; // most valuable first

        int GetBoxCount(int taskValue) const; // for an order that is worth so much

        DESCRIBED(TaskRange, void, openLevel, waitMainTask, randomValue, minValue, maxValue, ratio, cardItem,
                  materialTask, materialConfigs)
    };

    std::vector<TaskRange> taskRanges;

    // Weight penalties for an item: this slot's last order asked for it or its chain, or another order does now.
    float penaltyScore_ItemInLast = 0, penaltyScore_ItemInOther = 0;
    float penaltyScore_ChainInLast = 0, penaltyScore_ChainInOther = 0;

    // Stars of an order.
    float defaultRatio = 0, coverTaskRatio = 0;
    float m_k = 0.5f; // a larger value makes high levels pay less

    const std::vector<TaskRange>& TaskRanges() const { return taskRanges; }
};
RECORD(AutoTaskSettingData, taskRanges, penaltyScore_ItemInLast, penaltyScore_ItemInOther, penaltyScore_ChainInLast,
       penaltyScore_ChainInOther, defaultRatio, coverTaskRatio, m_k)

// Merges that leave a pile of coins.
struct MergeCoinSettingData : Table<MergeCoinSettingData> {
    struct Item {
        int groupId = 0, level = 0;

        DESCRIBED(Item, void, groupId, level)
    };

    int openLevel = 0;
    std::vector<Item> items; // lowest level of each group

    bool CanPopCoin(int groupId, int level) const;
};
RECORD(MergeCoinSettingData, openLevel, items)

// The item book: the order of its tabs and what a discovery brings.
struct MergeItemSortSettingData : Table<MergeItemSortSettingData> {
    struct AtlasReward {
        int level = 0;
        std::vector<MergeReward> rewards;

        DESCRIBED(AtlasReward, void, level, rewards)
    };

    int openLevel = 0;
    std::vector<AtlasReward> atlasRewards;           // by the item's level
    std::vector<int> container, item, gift, booster; // groups; an empty tab shows all of its kind as they are listed
    std::vector<int> littleGame;

    MergeReward GetManualReward(int groupId, int level) const; // one of several
};
RECORD(MergeItemSortSettingData, openLevel, atlasRewards, container, item, gift, booster, littleGame)

// The energy booster: taps cost more and give better products.
struct EnergyBoosterSettingData : Table<EnergyBoosterSettingData> {
    int openLevel = 22;
    int energy = 2; // cost multiplier
    int level = 1;  // levels higher
};
RECORD(EnergyBoosterSettingData, openLevel, energy, level)

// Energy: how fast it comes back and what more of it costs.
struct HeartConfig : Table<HeartConfig> {
    struct HeartPrice {
        int price = 0; // in diamonds
        int count = 0;

        DESCRIBED(HeartPrice, void, price, count)
    };

    int freeTimes = 2; // first purchases in the player's life
    int maxCount = 100;
    int interval = 90;                                               // seconds for one
    std::vector<HeartPrice> priceGroup = std::vector<HeartPrice>(5); // each purchase of a day; the last price stays
    int adsGetCount = 40, adsPlusGetCount = 60;
};
RECORD(HeartConfig, freeTimes, maxCount, interval, priceGroup, adsGetCount, adsPlusGetCount)

// The bag: storage slots beside the board.
struct ItemBagConfig : Table<ItemBagConfig> {
    int openLevel = 0;
    int capacity = 0;
    int freeCount = 0;
    std::vector<int> priceList; // per bought slot; the last price repeats
};
RECORD(ItemBagConfig, openLevel, capacity, freeCount, priceList)

// An extra order now and then, for items that lie on the board.
struct SubTaskSettingData : Table<SubTaskSettingData> {
    float interval = 30;                    // minutes
    float coinTime = 1.3f;                  // stars for each coin that the items would sell for
    int minTaskCount = 3, maxTaskCount = 6; // items
    int openLevel = 7;
    std::optional<MergeReward> firstReward; // of each day
    std::vector<int> canRecoveryIds, canForceIds;
};
RECORD(SubTaskSettingData, interval, coinTime, minTaskCount, maxTaskCount, openLevel, firstReward, canRecoveryIds,
       canForceIds)

} // namespace fernhill
