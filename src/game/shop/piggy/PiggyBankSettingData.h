#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// A pig that fills with diamonds while the player earns stars, and is then for sale.
struct PiggyBankSettingData : Table<PiggyBankSettingData> {
    struct PiggyBankLevel {
        int purchaseCode = 0;
        float showDiscount = 0; // a share
        int CdHour = 0;         // how long a pig lives
        int maxLimit = 0;       // diamonds

        DESCRIBED(PiggyBankLevel, void, purchaseCode, showDiscount, CdHour, maxLimit)
    };

    int OpenLevel = 0;
    std::vector<PiggyBankLevel> levelConfig = std::vector<PiggyBankLevel>(3);
    std::vector<float> starToDiamondTime = std::vector<float>(3); // stars for a diamond, by level
};
RECORD(PiggyBankSettingData, OpenLevel, levelConfig, starToDiamondTime)

} // namespace fernhill
