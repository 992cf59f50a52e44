/*
 * Divides time into periods that run from one refresh time to the next, and stores under each flag
 * the period in which it was last set. Checking works out the current period again and compares it
 * with the stored one, day first and then index. An index has meaning only for the list it came
 * from, so setting and checking a flag need the same list.
 */
#include "game/core/schedule/PerFixedTimeLogicManager.h"

#include "framework/app/GameApp.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/schedule/PerDayLogicManager.h"
#include "game/core/util/GameMapUtils.h"

namespace fernhill {

namespace {

constexpr char SaveKey[] = "PerFixedTime";

int SecondsSinceMidnight()
{
    const DateTime now = GameApp::ProtectLocalTime();
    return int((now - now.Midnight()).TotalSeconds());
}

} // namespace

std::string PerFixedTimeLogicManager::RefreshTime::GetRefreshTime() const
{
    // 18305 seconds give 5 hours, 305 % 60 = 5 minutes and 5 seconds: "05:05:05".
    return Format("{0:00}:{1:00}:{2:00}", refreshTime / 3600, refreshTime / 60 % 60, refreshTime % 60);
}

PerFixedTimeLogicManager::PerFixedTimeLogicManager() : m_perTimeItems(ArchiveLoader::Load<PerTimeItems>(SaveKey)) {}

PerFixedTimeLogicManager::PerTimeItem PerFixedTimeLogicManager::GetTimeDayAndIndex(const RefreshTimes& refreshTimes)
{
    const auto& times = refreshTimes.RefreshTimeConfig;
    const auto next = std::ranges::lower_bound(times, SecondsSinceMidnight(), {}, &RefreshTime::refreshTime);
    const int passed = int(next - times.begin()), today = PerDayLogicManager::GetToday();
    // With 05:00 and 17:00, 12:00 gives {today, 0} and 18:00 gives {today, 1}. At 03:00 none has
    // passed, so yesterday's last period still runs: {today - 1, 1}.
    return passed == 0 ? PerTimeItem{today - 1, int(times.size()) - 1} : PerTimeItem{today, passed - 1};
}

TimeSpan PerFixedTimeLogicManager::GetLeftTime(const RefreshTimes& refreshTimes)
{
    const auto& times = refreshTimes.RefreshTimeConfig;
    const int now = SecondsSinceMidnight();
    // Skips a time equal to now, so the wait returned below is at least a second.
    const auto next = std::ranges::upper_bound(times, now, {}, &RefreshTime::refreshTime);
    if (next != times.end())
        return TimeSpan::Seconds(next->refreshTime - now);
    // All of today's times are over: the rest of today plus tomorrow's first time. An empty list
    // throws here.
    return TimeSpan::Seconds(times.at(0).refreshTime + int(GameMapUtils::GetTodayLeftTime().TotalSeconds()));
}

bool PerFixedTimeLogicManager::HasExcuted(const std::string& flag, const RefreshTimes& refreshTimes)
{
    const PerTimeItem* const done = Instance->m_perTimeItems.Find(flag);
    const int dayAhead = PerDayLogicManager::GetToday() + 1; // as for a DayMark
    // A later period than the current one still counts as done, as after the clock was set back,
    // but not when it lies more than a day ahead.
    return done && *done >= GetTimeDayAndIndex(refreshTimes) && done->day <= dayAhead;
}

void PerFixedTimeLogicManager::SetExcute(const std::string& flag, const RefreshTimes& refreshTimes)
{
    Instance->m_perTimeItems[flag] = GetTimeDayAndIndex(refreshTimes);
    Instance->Save();
}

void PerFixedTimeLogicManager::ClearExcute(const std::string& flag)
{
    if (Instance->m_perTimeItems.Remove(flag))
        Instance->Save();
}

void PerFixedTimeLogicManager::Save() const
{
    ArchiveLoader::Save(SaveKey, m_perTimeItems);
}

} // namespace fernhill
