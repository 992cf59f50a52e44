#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/time/Period.h"
#include "framework/wiring/Instance.h"
#include "game/core/tables/GenData.h"

#include <map>
#include <string>
#include <vector>

namespace fernhill {

// The identifiers by which features ask the schedule.
struct ActivityIdentifier {
    static constexpr char DayChallenge[] = "A002", ExtraStar[] = "A007", WeekChallenge[] = "A008";
    static constexpr char MergeRace_1[] = "A010", MergeRace_2[] = "A011";
    static constexpr char BattlePass[] = "B001";
    static constexpr char HatLottery[] = "D001";
    static constexpr char TimeMerge[] = "E001", TimeMergeChallenge[] = "E002";
    static constexpr char MasterBuilder[] = "E003", JewelMiner[] = "E004";
    static constexpr char InfiniteReward[] = "F002", PiggyBank[] = "F005";
};

// The schedule of timed features: whether one is open, and when its run ends. An identifier without a row is open.
//
// Runs are detected at load. A row that is closed then stays closed until a restart, and one whose run has ended stays
// open until somebody asks for its end.
class ActivityManager final : public Single<ActivityManager> {
public:
    // One row of the table with its current or last run.
    class ConfigItem {
    public:
        ConfigItem(GenData::ActivityConfig config, int groupSize); // throws for an impossible date

        void DetectActive();
        void CheckDeactive(); // detects again once the run's end has passed, or the clock was set back by days

        bool IsActive() const { return m_isActive; }
        DateTime GetStartDate() const { return m_startDate; }
        DateTime GetEndDate(); // calls CheckDeactive
        TimeSpan GetTimeSpan() const { return m_endDate - TimeNow(); }
        std::string GetCountdownStr() const;
        int GetOpenDayOfWeek() const { return m_startDate.DayOfWeek(); }

    private:
        DateTime TimeNow() const;
        bool DetectRun(DateTime open, int days);
        bool HasTurn(int days) const;

        GenData::ActivityConfig m_config;
        int m_groupSize;
        bool m_isActive = false;
        DateTime m_startDate, m_endDate; // the end is excluded
    };

    ActivityManager(); // with the project's table
    explicit ActivityManager(std::string_view tableText);

    bool IsActive(std::string_view identifier) const;
    ConfigItem* GetConfig(std::string_view identifier); // null without a row

    TimeSpan GetTimeSpan(std::string_view identifier) const;        // zero without a row
    std::string GetCountdownStr(std::string_view identifier) const; // empty without a row
    int64_t GetEndTicks(std::string_view identifier);               // moves on to the next run; now without a row
    Period GetRun(std::string_view identifier);                     // likewise; without length when it has no schedule

    // --- Nobody uses this yet: for a feature that changes with the weekday on which it began.
    int GetOpenDayOfWeek(std::string_view identifier) const; // Sunday is 0; Saturday without a row

private:
    void LoadConfig(std::string_view tableText);
    const ConfigItem* Find(std::string_view identifier) const;

    std::map<std::string, ConfigItem, std::less<>> m_configItems;
};

} // namespace fernhill
