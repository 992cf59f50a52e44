#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/data/SerializableContainers.h"
#include "framework/wiring/Instance.h"

#include <string>
#include <vector>

namespace fernhill {

// Remembers which named actions were already done since the last of some fixed times of day, such as 05:00 and 17:00.
// Part of the session.
class PerFixedTimeLogicManager final : public Single<PerFixedTimeLogicManager> {
public:
    struct RefreshTime {
        int refreshTime = 0; // seconds after local midnight

        // --- Nobody uses these yet: for a label that says when something is renewed.
        std::string GetRefreshTime() const; // "17:00:00"
        DESCRIBED(RefreshTime, void, refreshTime)
    };
    struct RefreshTimes {
        std::vector<RefreshTime> RefreshTimeConfig; // ascending, at least one

        DESCRIBED(RefreshTimes, void, RefreshTimeConfig)
    };
    // The period from one refresh time to the next.
    struct PerTimeItem {
        int day = 0;   // as PerDayLogicManager::GetToday
        int index = 0; // of the refresh time at which it began

        auto operator<=>(const PerTimeItem&) const = default;
        DESCRIBED(PerTimeItem, void, day, index)
    };
    using PerTimeItems = SerializableDictionary<std::string, PerTimeItem>;

    PerFixedTimeLogicManager();

    static PerTimeItem GetTimeDayAndIndex(const RefreshTimes& refreshTimes); // a time equal to now has not passed
    static TimeSpan GetLeftTime(const RefreshTimes& refreshTimes);           // until the next one

    // --- Nobody uses these yet: for features that are renewed at fixed hours.
    static bool HasExcuted(const std::string& flag, const RefreshTimes& refreshTimes);
    static void SetExcute(const std::string& flag, const RefreshTimes& refreshTimes);
    static void ClearExcute(const std::string& flag);

private:
    void Save() const;

    PerTimeItems m_perTimeItems;
};

} // namespace fernhill
