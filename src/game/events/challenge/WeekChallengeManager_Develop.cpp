/*
 * Shortcuts for developers that change the challenge's data directly.
 */
#include "game/events/challenge/WeekChallengeManager.h"

namespace fernhill {

void WeekChallengeManager::OnDev()
{
    const std::vector<ChallengeItem> open = GetPlayingTask();
    // With needs of 10 and 20 on one counter, the 10 is written last and leaves it at 9.
    for (const ChallengeItem& task : open | std::views::reverse) // of several of one type, the first decides
        dayData.*CounterOf(task.type) = task.needCount - 1;
    OnChange();
}

void WeekChallengeManager::DevReset()
{
    ResetDayData();
    ResetWeekData();
    OnChange();
}

void WeekChallengeManager::OnClickTest()
{
    if (IsGiftReady())
        return GetDailyChallengeRewrad();
    if (const std::vector<ChallengeItem> open = GetPlayingTask(); !open.empty())
        return FinishTask(open.front());
    // Reached when the second ladder has no open task left.
    ResetDayData();
    OnChange();
}

} // namespace fernhill
