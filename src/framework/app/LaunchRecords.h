#pragma once

#include "framework/app/LaunchInfo.h"
#include "framework/time/Period.h"

namespace fernhill {

// Counts launches and login days in the save, by the device's date, and fills LaunchInfo.
class LaunchRecords final : LaunchInfo {
public:
    void CountLoginDay();   // once a launch, and on a day that begins during play
    bool HasNewDay() const; // another day has begun since then
    void CountLaunch(int buildVersionNum);

    // Days since the last daily reset. They stay in the save until they are taken, so a launch that is closed while it
    // loads hands them on to the next.
    int TakeOwedDays();

private:
    static void LoadInstallState(int build);

    int m_owedDays = 0;
    DayMark m_day; // the last login day
};

} // namespace fernhill
