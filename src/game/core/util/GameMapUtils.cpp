/*
 * Shortens `TimeLeftToday()` by one second, so the result is negative within the day's final
 * second.
 */
#include "game/core/util/GameMapUtils.h"

#include "framework/time/Period.h"

namespace fernhill {

TimeSpan GameMapUtils::GetTodayLeftTime()
{
    return TimeLeftToday() - TimeSpan::Seconds(1);
}

} // namespace fernhill
