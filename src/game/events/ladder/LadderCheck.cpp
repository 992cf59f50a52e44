/*
 * Checks the ladder's table and returns the faults as text, going through all the tiers instead of
 * stopping at the first bad one. The limits come from the code that uses the table: three packs
 * per tier, and as many rewards as a board has room for.
 */
#include "game/events/ladder/LadderCheck.h"

#include "game/core/tables/RewardTables.h"
#include "game/core/tables/TableFaults.h"
#include "game/events/ladder/InfiniteRewardManager.h"
#include "game/events/ladder/UIInfiniteReward.h"
#include "services/purchase/PurchaseSetting.h"

namespace fernhill {

namespace {

constexpr int DaysPerWeek = 7;

bool IsWithinWeek(const InfiniteRewardSettingData::WeekDuration& period)
{
    // Both 0 and 7 are accepted as a weekday; Overlap takes them for the same day, as 7 % 7 is 0.
    return period.week >= 0 && period.week <= DaysPerWeek && period.duration > 0 && period.duration <= DaysPerWeek;
}

bool Overlap(const std::vector<InfiniteRewardSettingData::WeekDuration>& periods)
{
    std::array<bool, DaysPerWeek> isOpen{};
    // Rows outside the limits are reported on their own and left out here, where a negative day
    // would give an index outside the array.
    for (const auto& period : periods | std::views::filter(&IsWithinWeek)) {
        for (int day = period.week; day < period.week + period.duration; ++day) {
            // Marks the day and tells whether it was taken before. A period of 3 days from day 6
            // marks 6, 0 and 1, so another one that starts on day 1 overlaps.
            if (std::exchange(isOpen[size_t(day % DaysPerWeek)], true))
                return true;
        }
    }
    return false;
}

bool FitsOnBoard(const InfiniteRewardSettingData::InfiniteReward& pack)
{
    // A board fills a fixed number of reward places, so further rewards of a pack would not be
    // seen.
    return !pack.rewards.empty() && pack.rewards.size() <= UIInfiniteReward::RewardsPerPack;
}

} // namespace

std::vector<std::string> CheckLadder(const InfiniteRewardSettingData& table)
{
    TableFaults faults{.place = "InfiniteRewardSettingData"};
    faults.Expect(std::ranges::all_of(table.durations, &IsWithinWeek), "a period needs a weekday and 1 to 7 days");
    faults.Expect(!Overlap(table.durations), "two periods overlap");
    faults.Expect(!table.purchaseConfigs.empty(), "needs a tier");
    for (const InfiniteRewardSettingData::PurchaseConfig& tier : table.purchaseConfigs) {
        const std::string name = Format("the tier with purchase code {0} ", tier.purchaseId);
        faults.Expect(PurchaseSetting::GetPurchaseItem(tier.purchaseId) != nullptr, name + "is not in the store");
        faults.Expect(tier.config.size() == InfiniteRewardManager::PacksPerTier, name + "needs three packs");
        faults.Expect(std::ranges::all_of(tier.config, &FitsOnBoard), name + "needs one to three rewards in each pack");
    }
    return faults.found;
}

} // namespace fernhill
