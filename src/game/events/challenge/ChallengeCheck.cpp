/*
 * Checks the challenge's content tables and returns the faults it found as texts. CheckChallenge
 * walks the week's prizes first, because the need of the last one is what CheckDays then measures
 * a week of tasks against. The table's own day list and the list of each A/B energy level go
 * through the same CheckDays, which adds up the coins that CheckDay returns for each weekday. One
 * TableFaults collects everything, so a fault doesn't stop the checks after it.
 */
#include "game/events/challenge/ChallengeCheck.h"

#include "game/core/tables/ABTestSettingData.h"
#include "game/core/tables/TableFaults.h"
#include "game/core/tables/Tiers.h"

#include <map>
#include <set>

namespace fernhill {

namespace {

// Returns the coins of all its tasks.
int CheckDay(const WeekChallengeSettingData::DayChallenge& day, const std::string& place, TableFaults& faults)
{
    using Type = WeekChallengeSettingData::ChallengeType;
    faults.Expect(!day.ladder1.empty(), place, "it has no first ladder");
    faults.Expect(!day.dailyReward.mergeRewards.empty(), place, "its gift is empty");
    std::map<Type, int> highestNeeds;
    int coins = 0;
    for (const auto* ladder : {&day.ladder1, &day.ladder2}) {
        for (const WeekChallengeSettingData::ChallengeItem& task : *ladder) {
            // A type not seen yet starts at 0. The map outlives the first ladder, so the second
            // ladder is compared with the needs of both.
            int& highest = highestNeeds[task.type];
            // First-ladder needs of 20 and then 10 for one type both pass and leave the highest at
            // 20, so the second ladder must ask for at least 21 of that type.
            faults.Expect(task.needCount > (ladder == &day.ladder1 ? 0 : highest), place,
                          "needs must be above 0, and on the second ladder rise within one type");
            highest = std::max(highest, task.needCount);
            faults.Expect(task.rewards.mergeRewards.size() == 1, place, "a task's note has room for one reward");
            // Compares addresses, not values, so an equal task earlier on the ladder doesn't count
            // as the last one.
            faults.Expect(task.type != Type::SendMaterialCarNum || (ladder == &day.ladder2 && &task == &ladder->back()),
                          place, "the car opens later, so its task can only be the last of the day");
            coins += task.weekCoinCount;
        }
    }
    return coins;
}

void CheckDays(const std::vector<WeekChallengeSettingData::DayChallenge>& days, int topNeed, const std::string& place,
               TableFaults& faults)
{
    constexpr int Week = 7;
    int coins = 0;
    for (int weekday = 0; weekday < Week; ++weekday) {
        const std::string dayPlace = Format("{0}, weekday {1}", place, weekday);
        const auto* const day = FindEntry(days, &WeekChallengeSettingData::DayChallenge::dayOfWeek, weekday);
        faults.Expect(day, dayPlace, "it has no entry");
        // A missing weekday adds no coins, so it can also make the week's sum below fall short.
        coins += day ? CheckDay(*day, dayPlace, faults) : 0;
    }
    faults.Expect(coins >= topNeed, place, "one week doesn't reach the last week reward");
}

} // namespace

std::vector<std::string> CheckChallenge(const WeekChallengeSettingData& table, const EnergyABTestConfig& abTest)
{
    const std::string place = "WeekChallengeSettingData";
    TableFaults faults;
    std::set<int> ids;
    int topNeed = 0;
    faults.Expect(!table.weekConfig.weekRewards.empty(), place, "it has no week reward");
    for (const WeekChallengeSettingData::WeekItem& prize : table.weekConfig.weekRewards) {
        faults.Expect(ids.insert(prize.id).second, place, "a week reward's id is used twice");
        // The exchange hands back the previous need and stores this one. Needs of 10, 30, 20 fail
        // at the third, where 20 is compared with 30. The first is compared with 0, so it must be
        // positive.
        faults.Expect(prize.needCount > std::exchange(topNeed, prize.needCount), place, "week needs must rise");
        faults.Expect(prize.rewards.mergeRewards.size() == 1, place, "a week reward's plate has room for one reward");
    }
    CheckDays(table.dayConfig, topNeed, place, faults);
    for (const EnergyLevel& level : abTest.energyLevels)
        CheckDays(level.WeekChallengeDayConfig, topNeed, Format("EnergyABTestConfig, level {0}", level.id), faults);
    return faults.found;
}

} // namespace fernhill
