/*
 * Keeps the books of one battle pass season: tickets, experience, levels and the rewards taken. A
 * row has a single state for both its free and its paid reward. Tickets and claims are saved at
 * once, whereas LevelUp leaves that to the caller, so several levels can share one save.
 */
#include "game/shop/pass/BattlePassData.h"

#include "framework/save/DB.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/tables/RewardTables.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

void BattlePassData::GetVip()
{
    paid = true;
    Save();
}

void BattlePassData::GetSuperVip()
{
    paidSuper = true;
    Save();
}

int BattlePassData::GetNextLevelExp(int lv)
{
    const std::vector<int>& costs = BattlePassSettingData::Instance->expConfigs;
    // Beyond the table the last cost holds: with 10 costs, level 12 reads entry 9.
    return costs.at(std::min(size_t(lv), costs.size() - 1));
}

void BattlePassData::LevelUp()
{
    // Pay before raising the level, as the cost depends on the old one. What is left carries over:
    // 130 at a cost of 100 leaves 30.
    exp -= GetNextLevelExp(level);
    ++level;
    ShuShuSDK::Track_bp_progress("Normal", level);
}

bool BattlePassData::IsCollectedReward(int lv, bool freeReward) const
{
    const RewardFlow state = getRewards.at(size_t(lv));
    return state == RewardFlow::GetAll || state == (freeReward ? RewardFlow::GetFree : RewardFlow::GetPaid);
}

bool BattlePassData::IsCanCollectReward(int lv, bool freeReward, bool exceptPaid) const
{
    return (freeReward || exceptPaid || IsPaid()) && lv < level && !IsCollectedReward(lv, freeReward);
}

void BattlePassData::SetCollectData(int lv, bool freeReward)
{
    RewardFlow& state = getRewards.at(size_t(lv));
    const RewardFlow first = freeReward ? RewardFlow::GetFree : RewardFlow::GetPaid;
    // Any second claim makes GetAll, so check IsCanCollectReward first: claiming the free reward
    // twice would also mark the paid one as taken.
    state = state == RewardFlow::GetNone ? first : RewardFlow::GetAll;
    Save();
}

std::vector<MergeReward> BattlePassData::Unclaimed(bool freeReward) const
{
    std::vector<MergeReward> owed;
    for (int lv = 0; lv < MaxLevel; ++lv) {
        const MergeRewards* const row = RewardLoader::GetBattlePassReward(lv, freeReward);
        if (row && IsCanCollectReward(lv, freeReward))
            std::ranges::copy(row->mergeRewards, std::back_inserter(owed));
    }
    return owed;
}

void BattlePassData::FitToTable()
{
    // Added rows start as GetNone.
    getRewards.resize(MaxLevel);
    level = std::clamp(level, 1, MaxLevel);
    constexpr int MostExp = 1'000'000'000; // more can still be added
    exp = std::clamp(exp, 0, MostExp);
}

void BattlePassData::Save() const
{
    DB::SetString(SaveKey, ToRecordJson(*this));
}

} // namespace fernhill
