/*
 * Checks the calendar's reward table and its advert rule against what the window can show and the
 * manager expects. The checks don't stop at the first fault: each failed expectation adds a line
 * to the list that is returned, and an empty list means that none was found. The leaf sizes are
 * read from the window's prefab, so a change of layout changes what the table may hold.
 */
#include "game/events/calendar/CalendarCheck.h"

#include "bundles/GameBundleManager.h"
#include "game/core/tables/RewardTables.h"
#include "game/core/tables/TableFaults.h"
#include "game/events/calendar/CalendarItems.h"
#include "game/events/calendar/RewardCalenderManager.h"
#include "services/ads/AdsPlaySetting.h"

namespace fernhill {

namespace {

using Calendar = RewardCalenderManager;

constexpr size_t MostInABox = 7; // two lines of the reward tip

size_t SlotsOfLeaf(int index)
{
    // Wraps the prefab's own leaf in the class that the window uses, so the check counts slots
    // just as the game does. Names and indices both start at 0 here.
    const Ref<Node> window = GameBundleManager::GetPrefab("UIRewardCalender");
    return SevenRewardItem(window->FindDeep("RewardItem_" + ToText(index)), index).SlotCount();
}

bool Holds(const MergeRewards& bundle, size_t most)
{
    // An empty bundle fails as well; the upper limit itself is allowed.
    return !bundle.mergeRewards.empty() && bundle.mergeRewards.size() <= most;
}

bool IsUnlimited(const AdCondition& condition, int fromLevel)
{
    // A zero stands for "no limit" in these fields, so each must be zero. Only stageStart may be
    // set, up to the opening level: with fromLevel 10, a start at 10 passes and one at 11 fails.
    return condition.stageStart <= fromLevel && !condition.stageEnd && !condition.watchCD && !condition.perDayCount &&
           !condition.perOpenCount && !condition.perStageCount && !condition.showSpace;
}

// The HUD hides the calendar while its advert isn't ready.
bool IsAlwaysReady(const AdsPlaySetting& adverts, int fromLevel)
{
    const auto rule = std::ranges::find(adverts.logicUnits, Calendar::AdsPoint, &AdLogicUnit::logicPoint);
    // A missing rule fails. Both the normal and the purchase variant must be unlimited, as must
    // the daily totals of both configs.
    return rule != adverts.logicUnits.end() && IsUnlimited(rule->normalCondition, fromLevel) &&
           IsUnlimited(rule->purchaseCondition, fromLevel) && !adverts.normalConfig.perDayPlayTimes &&
           !adverts.purchaseConfig.perDayPlayTimes;
}

} // namespace

std::vector<std::string> CheckCalendar(const RewardCalenderSettingData& table, const AdsPlaySetting& adverts)
{
    TableFaults faults{.place = "RewardCalenderSettingData"};
    const std::vector<int>& targets = table.monthSignTargetDays;
    faults.Expect(table.sevenSignRewards.size() == Calendar::RunDays, "it needs 7 steps");
    faults.Expect(table.monthSignRewards.size() == Calendar::BoxCount, "it needs 4 boxes");
    // The size is tested first, because front() and back() need a filled list. The search looks
    // for a neighbour that doesn't rise, so 7, 14, 14, 30 fails at the second 14. As the targets
    // rise, checking the two ends bounds those between.
    faults.Expect(targets.size() == Calendar::BoxCount && targets.front() > 0 &&
                      targets.back() <= Calendar::MonthDays &&
                      std::ranges::adjacent_find(targets, std::greater_equal()) == targets.end(),
                  "it needs 4 rising targets from 1 to 30");
    // Runs to the shorter of the two: a short table isn't read past its end, and a long one
    // doesn't ask for leaves that the window lacks.
    for (int i = 0; i < std::min(int(table.sevenSignRewards.size()), Calendar::RunDays); ++i) {
        const size_t slots = SlotsOfLeaf(i);
        faults.Expect(Holds(table.sevenSignRewards[size_t(i)], slots),
                      Format("day {0} needs 1 to {1} rewards", i + 1, slots));
    }
    for (const MergeRewards& box : table.monthSignRewards)
        faults.Expect(Holds(box, MostInABox), Format("a box needs 1 to {0} rewards", MostInABox));
    faults.Expect(IsAlwaysReady(adverts, table.openLevel),
                  "the advert DailySign may have no cooldown or cap from openLevel on");
    return faults.found;
}

} // namespace fernhill
