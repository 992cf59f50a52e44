#include "game/core/util/GameMapUtils.h"

#include "framework/app/GameApp.h"

namespace fernhill {

TimeSpan GameMapUtils::GetTodayLeftTime()
{
    const DateTime now = GameApp::ProtectLocalTime();
    return now.Midnight().AddSeconds(86399) - now;
}

} // namespace fernhill
