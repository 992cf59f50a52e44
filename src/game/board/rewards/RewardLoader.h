#pragma once

#include "game/core/tables/RewardTables.h"
#include "game/core/tables/ShopTables.h"

namespace fernhill {

// The reward lists in the tables of other features.
struct RewardLoader {
    static const auto& GetSevenSignRewards() { return RewardCalenderSettingData::Instance->sevenSignRewards; }
    static const auto& GetMonthSignRewards() { return RewardCalenderSettingData::Instance->monthSignRewards; }
    static const auto& GetWeekChallengeWeekConfig() { return WeekChallengeSettingData::Instance->weekConfig; }
    static const auto& GetWeeklyGiftConfig() { return WeeklyGiftSettingData::Instance->configs; }
    static const std::vector<MergeRewards>& GetBattlePassRewards(bool isFree);
    static const MergeRewards* GetBattlePassReward(int index, bool isFree); // null outside the track
    static const auto& GetDailyRewards() { return ShopSettingData::Instance->dailyReward.rewards; }
    static const auto& GetDiamondItems() { return ShopSettingData::Instance->DiamondItems; }

    // --- Nobody uses these yet: for windows that show a whole ladder or day of rewards.
    static const WeekChallengeSettingData::DayChallenge& GetWeekChallengeTodayConfig(); // empty on a day without one
    static const auto& GetInfiniteNormalReward() { return InfiniteRewardSettingData::Instance->configs; }
    static const auto& GetInfinitePurchaseReward() { return InfiniteRewardSettingData::Instance->purchaseConfigs; }
};

} // namespace fernhill
