/*
 * Keeps one day number for each flag and answers from it whether that day is still running.
 * Setting writes today's number and saves the whole dictionary at once, so a later session, whose
 * constructor loads it, gives the same answers.
 */
#include "game/core/schedule/PerDayLogicManager.h"

#include "framework/app/GameApp.h"
#include "framework/time/Period.h"
#include "game/core/player/ArchiveLoader.h"

namespace fernhill {

namespace {

constexpr char SaveKey[] = "PerDayItems";

DateTime FirstDay()
{
    static const DateTime firstDay = DateTime::Of(2000, 1, 1);
    return firstDay;
}

} // namespace

PerDayLogicManager::PerDayLogicManager() : m_perDayItems(ArchiveLoader::Load<PerDayItems>(SaveKey)) {}

int PerDayLogicManager::GetToday()
{
    // Whole days elapsed: on 3 January 2000 at 18:00 this is 2.
    return (GameApp::ProtectLocalTime() - FirstDay()).Days();
}

bool PerDayLogicManager::IsTodayExcuted(const std::string& flag)
{
    const int* const day = Instance->m_perDayItems.Find(flag);
    // A flag that was never set has no entry and counts as not done.
    return day && !DayMark{FirstDay().AddDays(*day)}.IsOver(GameApp::ProtectLocalTime());
}

void PerDayLogicManager::SetTodayExcute(const std::string& flag)
{
    Instance->m_perDayItems[flag] = GetToday();
    Instance->Save();
}

bool PerDayLogicManager::IsFirstToday(const std::string& flag)
{
    if (IsTodayExcuted(flag))
        return false;
    // Must follow the check, which would otherwise find the flag already set.
    SetTodayExcute(flag);
    return true;
}

void PerDayLogicManager::ClearTodayExcute(const std::string& flag)
{
    if (Instance->m_perDayItems.Remove(flag))
        Instance->Save();
}

void PerDayLogicManager::Save() const
{
    ArchiveLoader::Save(SaveKey, m_perDayItems);
}

} // namespace fernhill
