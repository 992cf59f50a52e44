#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

namespace fernhill {

// Facts about this launch and earlier ones, read as `GameApp::LT`. LaunchRecords fills them from the save.
struct LaunchInfo {
    enum class InstallState { Normal, Install, Upgrade };
    enum class ABUser { A, B };

    static inline InstallState installState = InstallState::Normal;
    static inline int InstallVersionNum = 0, LastVersionNum = 0;
    static inline bool isVersionNewUser = false;              // the player started with this build
    static inline int OpenAppCount = 0, VersionOpenCount = 0; // launches in total and of this build, this one included
    static inline int TotalLoginCount = 0, TodayLoginCount = 0, ContinuousLoginCount = 0;
    static inline DateTime RegisterTime;
    static inline int PlayMinutes = 0; // since RegisterTime
    static inline int LT = 1;          // the player's day, 1 on the first
    static inline int AB = 0;          // an ABUser

    static int GetLT(int playMinutes);
    static bool StartPerDayLogic(const std::string& flag); // true on the first call of a login day with this flag
};

} // namespace fernhill
