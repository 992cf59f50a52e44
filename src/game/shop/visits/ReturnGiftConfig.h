#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// Gifts for those who come back after some days.
struct ReturnGiftConfig : Table<ReturnGiftConfig> {
    struct ReturnGift {
        int interval = 0; // days
        std::vector<MergeReward> rewards;

        DESCRIBED(ReturnGift, void, interval, rewards)
    };

    int openLevel = 0;
    std::vector<ReturnGift> returnGifts; // the last one that fits counts
};
RECORD(ReturnGiftConfig, openLevel, returnGifts)

} // namespace fernhill
