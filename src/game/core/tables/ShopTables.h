#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

// Tables of what is sold, for diamonds or for money. A purchase code names an article of the store; a discountPercent
// of 0.4 means that 40 % of the full price is paid.

namespace fernhill {

struct ShopSettingData : Table<ShopSettingData> {
    enum class PackageIcon { level1, level2, level3 };
    enum class PackageTagType { None, BestValue, Sale, MostPopular };
    enum class PackageTitleColor { pink, blue };
    friend ENUM_NAMES(PackageIcon, level1, level2, level3)
    friend ENUM_NAMES(PackageTagType, None, BestValue, Sale, MostPopular)
    friend ENUM_NAMES(PackageTitleColor, pink, blue)

    struct PackageItem {
        std::string localizationKey; // of its name; also names the count of purchases in the save
        int purchaseCode = 0;
        int buyCount = 0;
        PackageIcon packageIcon = PackageIcon::level1;
        PackageTagType tagType = PackageTagType::None;
        PackageTitleColor titleColor = PackageTitleColor::pink;
        MergeRewards contents;

        std::string GetItemName() const;
        bool LimitCheck() const { return true; } // offered only when false: packages are disabled

        // --- Nobody uses this yet: for packages that one can buy only so many times.
        int GetBuyCount() const;

        DESCRIBED(PackageItem, void, localizationKey, purchaseCode, buyCount, packageIcon, tagType, titleColor,
                  contents)
    };
    struct CoinItem {
        int coinCount = 0, diamondCount = 0;
        bool isHot = false;

        DESCRIBED(CoinItem, void, coinCount, diamondCount, isHot)
    };
    struct DiamondItem {
        int diamondCount = 0;
        int purchaseCode = 0;
        bool isHot = false;
        std::vector<MergeReward> rewards; // with the diamonds

        DESCRIBED(DiamondItem, void, diamondCount, purchaseCode, isHot, rewards)
    };
    struct DailyReward {
        int openLevel = 0;
        std::vector<MergeReward> rewards;

        DESCRIBED(DailyReward, void, openLevel, rewards)
    };

    std::vector<PackageItem> PackageItems;
    std::vector<CoinItem> CoinItems;
    std::vector<DiamondItem> DiamondItems;
    PackageItem noviceGiftItem;
    DailyReward dailyReward; // free
};
RECORD(ShopSettingData, PackageItems, CoinItems, DiamondItems, noviceGiftItem, dailyReward)

// A part of the shop that changes every few hours: items that orders ask for, and boosters.
struct FlashSalesSettingData : Table<FlashSalesSettingData> {
    struct MaterialGrid {
        int minOffset = 0, maxOffset = 0; // levels below the ordered item, both included
        int count = 0;

        DESCRIBED(MaterialGrid, void, minOffset, maxOffset, count)
    };
    struct BoosterItem {
        int itemId = 0;
        int price = 0; // in diamonds

        DESCRIBED(BoosterItem, void, itemId, price)
    };
    struct BoosterGrid {
        int count = 0;
        std::vector<BoosterItem> items; // one of them

        DESCRIBED(BoosterGrid, void, count, items)
    };

    int openLevel = 0;
    int refreshPrice = 0, freeRefreshTimes = 2;
    int duration = 0;     // minutes
    float flashRatio = 0; // diamonds for each coin that an item would sell for
    std::vector<MaterialGrid> materialGrids;
    std::vector<BoosterGrid> boosterGrids;
    float tipInterval = 5; // seconds
};
RECORD(FlashSalesSettingData, openLevel, refreshPrice, freeRefreshTimes, duration, flashRatio, materialGrids,
       boosterGrids, tipInterval)

// The one cheap pack for new players.
struct StartGiftSettingData : Table<StartGiftSettingData> {
    float duration = 0; // seconds
    MergeRewards rewards;
    int purchaseId = 0;
    int openLevel = 0;
    float discountPercent = 0;
};
RECORD(StartGiftSettingData, duration, rewards, purchaseId, openLevel, discountPercent)

// A pack that changes with the day of the week.
struct WeeklyGiftSettingData : Table<WeeklyGiftSettingData> {
    enum class WeeklyGift { RefillGift, ScissorGift, MixGift };
    friend ENUM_NAMES(WeeklyGift, RefillGift, ScissorGift, MixGift)

    struct WeeklyGiftItem {
        MergeRewards rewards;
        int purchaseId = 0;
        WeeklyGift type = WeeklyGift::RefillGift;
        std::vector<int> openDay; // Sunday is 0
        float discountPercent = 0;
        bool showDiscount = false;

        DESCRIBED(WeeklyGiftItem, void, rewards, purchaseId, type, openDay, discountPercent, showDiscount)
    };

    std::vector<WeeklyGiftItem> configs; // the first one for a day counts
};
RECORD(WeeklyGiftSettingData, configs)

} // namespace fernhill
