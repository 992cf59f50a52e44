/*
 * Holds the settings for interstitials and for the ad-free card, which ExemptAdsManager reads.
 */
#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// The card that ends adverts between scenes, and where those come.
struct ExemptAdsConfig : Table<ExemptAdsConfig> {
    enum class InsertAdsPoint : uint8_t { FinishRoom, LevelUp, FinishTile, CloseHeartUI };
    // Install.cpp turns names into these values, so renaming one also changes what callers have to
    // pass.
    friend ENUM_NAMES(InsertAdsPoint, FinishRoom, LevelUp, FinishTile, CloseHeartUI)

    struct AdsPoint {
        InsertAdsPoint point = InsertAdsPoint::FinishRoom;
        int openLevel = 0;

        DESCRIBED(AdsPoint, void, point, openLevel)
    };

    // Compared with the player's merge level: at 8, level 7 gets no offer and level 8 does.
    int openLevel = 0;
    float videoAdsMinMultiple = 2, videoAdsMaxMultiple = 5;
    float baseRatio = 1, levelRatio = 10;
    int purchaseCode = 0;
    // Counted from midnight of the day of purchase: with 7, a card bought on Monday evening ends
    // as the next Monday begins.
    int duration = 0; // days
    MergeRewards rewards;
    std::vector<AdsPoint> adsPoints; // only these
};
RECORD(ExemptAdsConfig, openLevel, videoAdsMinMultiple, videoAdsMaxMultiple, baseRatio, levelRatio, purchaseCode,
       duration, rewards, adsPoints)

} // namespace fernhill
