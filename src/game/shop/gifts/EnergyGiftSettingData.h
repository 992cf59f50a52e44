#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// Energy at a good price, some times a day.
struct EnergyGiftSettingData : Table<EnergyGiftSettingData> {
    int openLevel = 0;
    int perdayLimit = 0;
    int purchaseId = 0;
    float discountPercent = 0;
    bool showDiscount = false;
    std::vector<MergeReward> rewards;
};
RECORD(EnergyGiftSettingData, openLevel, perdayLimit, purchaseId, discountPercent, showDiscount, rewards)

} // namespace fernhill
