#pragma once

#include "framework/app/GameApp.h"
#include "framework/time/Period.h"

namespace fernhill {

// What opens every week on the same day, at the player's midnight, and stays open for the same time: its latest run,
// which may be over.
struct WeekPeriod : Period {
    static constexpr int Days = 7, Monday = 1;

    // Days count from Sunday, which is 0 or 7.
    WeekPeriod(int firstDay, TimeSpan length, DateTime now = GameApp::ProtectLocalTime())
    {
        start = now.Midnight().AddDays(-((now.DayOfWeek() - firstDay + Days) % Days));
        end = start + length;
    }
};

} // namespace fernhill
