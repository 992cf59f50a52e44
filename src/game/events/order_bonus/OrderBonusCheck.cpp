/*
 * Looks through the settings for values that the manager's arithmetic cannot work with and returns
 * a line for each, so an empty list means that nothing was found.
 */
#include "game/events/order_bonus/OrderBonusCheck.h"

#include "engine/base/values/Text.h"
#include "game/core/tables/TableFaults.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "game/events/order_bonus/TaskDailyRewardSettingData.h"

namespace fernhill {

std::vector<std::string> CheckOrderBonus(const TaskDailyRewardSettingData& table)
{
    constexpr int MinutesPerDay = 24 * 60;
    TableFaults faults{.place = "TaskDailyRewardSettingData"};
    faults.Expect(table.duration > 0 && table.duration < MinutesPerDay, "the duration must fit into a day");
    faults.Expect(!table.taskRewards.empty() && table.taskRewards.back().maxValue <= 0,
                  "needs a last band without a limit");

    int covered = 0; // all values from 1 up to this one have a band
    for (int i = 0; const TaskDailyRewardSettingData::TaskReward& band : table.taskRewards) {
        // With bands 1 to 50, 40 to 100 and 102 upward, covered goes 0, 50, 100; 102 exceeds 101,
        // so a gap is reported below band 2. Overlaps pass, and BandOf then takes the earlier
        // band.
        faults.Expect(band.minValue <= covered + 1, Format("there is a gap below band {0}", i));
        // A 101st reward in band 0 would get index 100, which already names the first reward of
        // band 1.
        faults.Expect(!band.rewards.empty() && std::ssize(band.rewards) <= TaskDailyRewardManager::IndicesPerBand,
                      Format("the pool of band {0} must hold 1 to 100 rewards", i));
        covered = std::max(covered, band.maxValue);
        ++i;
    }
    return faults.found;
}

} // namespace fernhill
