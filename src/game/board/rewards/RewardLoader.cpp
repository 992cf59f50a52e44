/*
 * Picks reward lists out of the settings tables and returns references or pointers into them, so
 * nothing is copied.
 */
#include "game/board/rewards/RewardLoader.h"

#include "game/core/tables/Tiers.h"

namespace fernhill {

const WeekChallengeSettingData::DayChallenge& RewardLoader::GetWeekChallengeTodayConfig()
{
    using DayChallenge = WeekChallengeSettingData::DayChallenge;
    // Static, so that the returned reference stays valid after the call on a day that has no
    // entry.
    static const DayChallenge none;
    const DayChallenge* today = FindEntry(WeekChallengeSettingData::Instance->dayConfig, &DayChallenge::dayOfWeek,
                                          GameApp::ProtectLocalTime().DayOfWeek());
    return today ? *today : none;
}

const std::vector<MergeRewards>& RewardLoader::GetBattlePassRewards(bool isFree)
{
    return isFree ? BattlePassSettingData::Instance->freeRewards : BattlePassSettingData::Instance->paidRewards;
}

const MergeRewards* RewardLoader::GetBattlePassReward(int index, bool isFree)
{
    const std::vector<MergeRewards>& track = GetBattlePassRewards(isFree);
    // The index is checked while still signed; a negative one gives null.
    return index >= 0 && index < int(track.size()) ? &track[size_t(index)] : nullptr;
}

} // namespace fernhill
