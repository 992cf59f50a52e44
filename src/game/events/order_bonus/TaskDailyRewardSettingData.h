#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// For some minutes a day, orders bring something extra.
struct TaskDailyRewardSettingData : Table<TaskDailyRewardSettingData> {
    struct TaskReward {
        int minValue = 0, maxValue = 0;   // of the order; without an upper bound when the second is 0
        std::vector<MergeReward> rewards; // one of them

        DESCRIBED(TaskReward, void, minValue, maxValue, rewards)
    };

    int openLevel = 0;
    int duration = 0; // minutes
    std::vector<TaskReward> taskRewards;
};
RECORD(TaskDailyRewardSettingData, openLevel, duration, taskRewards)

} // namespace fernhill
