/*
 * Works out which timed features are open and when their runs start and end. The project's table
 * is read once, and each row becomes a ConfigItem that detects its state as it is constructed.
 * Queries look the item up by identifier and mostly read that stored state; GetEndTicks and GetRun
 * go through GetEndDate, which may detect again. Identifiers without a row get a default answer.
 */
#include "game/core/schedule/ActivityManager.h"

#include "bundles/GameBundleManager.h"
#include "framework/app/GameApp.h"
#include "framework/data/GameProject.h"
#include "framework/data/GameSerialization.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "ActivityManager";
constexpr int SecondsPerHour = 3600;

// None for a row without a schedule.
std::optional<DateTime> OpenDateOf(const GenData::ActivityConfig& config)
{
    // A date needs three parts separated by dots; anything else counts as no schedule. A part that
    // isn't a number is read as 0.
    const std::vector<std::string> parts = Split(config.openDate, '.');
    if (parts.size() != 3)
        return {};
    const auto number = [&](size_t part) { return ParseInt(parts[part]).value_or(0); };
    return DateTime::Of(number(0), number(1), number(2), config.openTime);
}

std::string ProjectTable()
{
    const auto asset = GameBundleManager::GetTextAsset("ActivityConfig" + ToText(GameApp::Instance->Project()->code));
    return asset ? std::string(asset->text) : std::string();
}

} // namespace

// ---- One row

ActivityManager::ConfigItem::ConfigItem(GenData::ActivityConfig config, int groupSize)
    : m_config(std::move(config)), m_groupSize(groupSize)
{
    DetectActive();
}

DateTime ActivityManager::ConfigItem::TimeNow() const
{
    // The clock is chosen for each row, so its dates must only be compared with this time.
    return m_config.byServerDate ? GameApp::ProtectUTCTime() : GameApp::ProtectLocalTime();
}

void ActivityManager::ConfigItem::DetectActive()
{
    // Both dates start as now, so a row without a schedule, or one not yet open, has a run without
    // length.
    const DateTime now = m_startDate = m_endDate = TimeNow();
    const std::optional<DateTime> open = OpenDateOf(m_config);
    if (!open || *open > now) {
        m_isActive = !open;
        return;
    }
    // Whole days since the opening moment, which includes openTime, so a new day begins at that
    // hour and not at midnight.
    const int days = (now - *open).Days();
    m_isActive = DetectRun(*open, days) && HasTurn(days);
}

// Sets start and end of the latest run; true while it is on.
bool ActivityManager::ConfigItem::DetectRun(DateTime open, int days)
{
    const int duration = m_config.duration, interval = m_config.interval;
    // No duration and no interval means open for good once the date has come. The dates stay at
    // now.
    if (duration == 0 && interval == 0)
        return true;
    if (interval != 0 && duration > interval) {
        GameDebug::LogError(Tag, "活动持续时长大于重复周期，请修正配置文件，活动ID：" + m_config.id);
        return true;
    }
    // Integer division finds the latest start. With interval 7 and duration 3, day 16 gives 16 / 7
    // * 7 = 14, so the run began on day 14 and ends on day 17. Interval 0 means a single run from
    // the opening date.
    m_startDate = open.AddDays(interval == 0 ? 0 : days / interval * interval);
    // Moves the end from the opening hour to the closing hour. With duration 0 the run lasts from
    // openTime to endTime of one day.
    m_endDate = m_startDate.AddDays(duration).AddSeconds(double(m_config.endTime - m_config.openTime) * SecondsPerHour);
    return m_endDate > TimeNow();
}

// The rows of a group take turns, one each interval.
bool ActivityManager::ConfigItem::HasTurn(int days) const
{
    if (m_config.group == 0 || m_config.interval < 1)
        return true;
    // Orders count from 0. On day 16 with interval 7 and three rows, 16 / 7 = 2 and 2 % 3 = 2, so
    // the row with order 2 has its turn.
    return days / m_config.interval % m_groupSize == m_config.group_order;
}

void ActivityManager::ConfigItem::CheckDeactive()
{
    // A clock set back by less than a day before the start changes nothing. For a row that is open
    // for good the end was the time of the last detection, so asking again moves it to the
    // present.
    if (const DateTime now = TimeNow(); m_isActive && (now > m_endDate || now.AddDays(1) < m_startDate))
        DetectActive();
}

DateTime ActivityManager::ConfigItem::GetEndDate()
{
    CheckDeactive();
    return m_endDate;
}

std::string ActivityManager::ConfigItem::GetCountdownStr() const
{
    return AppExtensions::GetCountdownStr(GetTimeSpan());
}

// ---- The schedule

ActivityManager::ActivityManager() : ActivityManager(ProjectTable()) {}

ActivityManager::ActivityManager(std::string_view tableText) : Single("重复的单例：ActivityManager")
{
    try {
        if (!IsBlank(tableText))
            LoadConfig(tableText);
    } catch (const std::exception& error) {
        // Rows added before the error stay in the map. The others are absent, so IsActive reports
        // them as open.
        GameDebug::LogError(Tag, std::string("ActivityConfig配置加载错误：") + error.what());
    }
}

void ActivityManager::LoadConfig(std::string_view tableText)
{
    using Row = GenData::ActivityConfig;
    JsonTemplate<Row> table;
    ReadJson(tableText, table);
    for (const Row& row : table.values) {
        // Counted over the whole table before the item is constructed, because its constructor
        // already needs the size to decide whose turn it is.
        const int groupSize = int(std::ranges::count(table.values, row.group, &Row::group));
        if (!m_configItems.try_emplace(row.identifier, row, groupSize).second)
            throw GameError("The identifier " + row.identifier + " has two rows");
    }
}

const ActivityManager::ConfigItem* ActivityManager::Find(std::string_view identifier) const
{
    const auto found = m_configItems.find(identifier);
    return found == m_configItems.end() ? nullptr : &found->second;
}

ActivityManager::ConfigItem* ActivityManager::GetConfig(std::string_view identifier)
{
    // The cast is permitted because this method isn't const, so the item in the map isn't either.
    return const_cast<ConfigItem*>(Find(identifier));
}

bool ActivityManager::IsActive(std::string_view identifier) const
{
    const ConfigItem* const item = Find(identifier);
    return !item || item->IsActive();
}

TimeSpan ActivityManager::GetTimeSpan(std::string_view identifier) const
{
    const ConfigItem* const item = Find(identifier);
    // Doesn't detect again, so the span turns negative once the stored end has passed.
    return item ? item->GetTimeSpan() : TimeSpan();
}

std::string ActivityManager::GetCountdownStr(std::string_view identifier) const
{
    const ConfigItem* const item = Find(identifier);
    return item ? item->GetCountdownStr() : std::string();
}

int ActivityManager::GetOpenDayOfWeek(std::string_view identifier) const
{
    constexpr int Saturday = 6;
    const ConfigItem* const item = Find(identifier);
    return item ? item->GetOpenDayOfWeek() : Saturday;
}

int64_t ActivityManager::GetEndTicks(std::string_view identifier)
{
    ConfigItem* const item = GetConfig(identifier);
    return (item ? item->GetEndDate() : GameApp::ProtectLocalTime()).ticks;
}

Period ActivityManager::GetRun(std::string_view identifier)
{
    // The end is asked for first, since that may detect a new run and move the start too. The
    // other order could pair an old start with a new end.
    const DateTime end{GetEndTicks(identifier)};
    const ConfigItem* const item = Find(identifier);
    return {item ? item->GetStartDate() : end, end};
}

} // namespace fernhill
