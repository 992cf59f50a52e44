#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"
#include "game/core/tables/DialogConfigData.h"

namespace fernhill {

// Energy of a little game that has its own.
struct LittleGameHeartConfig {
    struct HeartPrice {
        int price = 0; // in diamonds
        int count = 0;

        DESCRIBED(HeartPrice, void, price, count)
    };

    int maxCount = 100;
    int interval = 90;                                               // seconds for one
    int freeTimes = 2;                                               // first purchases in a game
    int adsTimes = 2;                                                // adverts a day,
    int adsCount = 10;                                               // and the energy of each
    std::vector<HeartPrice> priceGroup = std::vector<HeartPrice>(5); // by purchase of a day; the last price stays
};
RECORD(LittleGameHeartConfig, maxCount, interval, freeTimes, adsTimes, adsCount, priceGroup)

enum class HeartType : uint8_t { Local, Global }; // Global: the player's own energy
ENUM_NAMES(HeartType, Local, Global)

// What all little games have in common.
struct LittleGameConfig {
    virtual ~LittleGameConfig() = default;

    std::string name; // also of its bundle, its keys in the save and its look
    bool active = false;
    int openLevel = 0;
    int duration = 0; // hours from Monday on
    int interval = 0; // hours until the next game's turn
    HeartType heartType = HeartType::Local;
    LittleGameHeartConfig heartConfig;
    int m_nItemGroupID = 0; // of the items it is played with
    std::vector<int> m_listItemsBeginGive;

    // Orders of the main board bring such items. An order's difficulty decides which divisor gives their number.
    int m_nTaskGiveItemLevelX = 0;
    int m_nTaskGiveItemNumN1 = 0, m_nTaskGiveItemNumN2 = 0; // below X, from X on

    int giftCode = 0; // a gift for sale, and what is free after it
    std::vector<MergeReward> buyRewards, freeRewards;

protected:
    LittleGameConfig() = default;
};
RECORD(LittleGameConfig, name, active, openLevel, duration, interval, heartType, heartConfig, m_nItemGroupID,
       m_listItemsBeginGive, m_nTaskGiveItemLevelX, m_nTaskGiveItemNumN1, m_nTaskGiveItemNumN2, giftCode, buyRewards,
       freeRewards)

// One of the levels that points fill, in ball and collect games.
struct LittleGameLevel {
    int exp = 0;
    int boxId = 0; // of its gift box, added to the theme's
    std::vector<MergeReward> rewards;
};
RECORD(LittleGameLevel, exp, boxId, rewards)

// Merge balls and score goals.
struct LittleGameConfig_Ball : LittleGameConfig {
    using LevelConfig = LittleGameLevel;

    int containerId = 0;    // the producer that the game is played with
    int collectGroupId = 0; // items to collect
    int goalExp = 0;
    std::vector<int> balls; // from small to grand
    std::vector<LevelConfig> levelConfigs;
};
RECORD_OF(LittleGameConfig_Ball, LittleGameConfig, containerId, collectGroupId, goalExp, balls, levelConfigs)

// Catch ten targets, each several times for its stars.
struct LittleGameConfig_CollectItem : LittleGameConfig {
    using CollectLevel = LittleGameLevel;
    struct CollectConfig {
        int itemId = 0;
        int minWeight = 0, maxWeight = 0; // as shown
        int rarity = 0;                   // from 1

        DESCRIBED(CollectConfig, void, itemId, minWeight, maxWeight, rarity)
    };

    std::vector<int> containerIds;
    std::vector<CollectLevel> collectLevels;
    std::vector<CollectConfig> collectConfigs;
    std::vector<int> targetStar;   // catches for each next star
    std::vector<int> rarityEnergy; // for a target that has all its stars
};
RECORD_OF(LittleGameConfig_CollectItem, LittleGameConfig, containerIds, collectLevels, collectConfigs, targetStar,
          rarityEnergy)

// Merge a chain up to its end.
struct LittleGameConfig_MergeChain : LittleGameConfig {
    struct CollectItem {
        int itemId = 0;
        std::vector<MergeReward> rewards;

        DESCRIBED(CollectItem, void, itemId, rewards)
    };
    struct CollectDialog {
        int itemId = 0; // the dialogue plays when this item is made
        std::vector<DialogConfigData::DialogItem> content;

        DESCRIBED(CollectDialog, void, itemId, content)
    };

    std::vector<CollectItem> collectItems;
    std::vector<CollectDialog> collectDialogs;
};
RECORD_OF(LittleGameConfig_MergeChain, LittleGameConfig, collectItems, collectDialogs)

// The little games, which take turns. No remote flag overrides this table.
struct LittleGameSettingData : Table<LittleGameSettingData> {
    int startYear = 0, startMonth = 0, startDay = 0; // of the first turn
    std::vector<int> m_listOpenGiftDay;              // days of the week on which gifts are for sale; Sunday is 0
    PolyList<LittleGameConfig> configs;
    int energyGiftCode = 0;
    std::vector<MergeReward> energyBuyRewards, energyFreeRewards;

    DataMode GetMode() const override { return DataMode::SerializerBinary; }
    const LittleGameConfig* GetConfig(std::string_view name) const;
};
RECORD(LittleGameSettingData, startYear, startMonth, startDay, m_listOpenGiftDay, configs, energyGiftCode,
       energyBuyRewards, energyFreeRewards)

} // namespace fernhill
