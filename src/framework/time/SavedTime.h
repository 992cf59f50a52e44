#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/save/DB.h"

namespace fernhill {

// A moment that the save holds as a number of ticks. A damaged one is limited to the calendar, the years 1 to 9999, so
// that no later sum overflows.
inline DateTime SavedTime(std::string_view key, DateTime byDefault = {})
{
    constexpr int64_t Most = 3'155'378'975'999'999'999;
    return {std::clamp(DB::GetLong(key, byDefault.ticks), int64_t(0), Most)};
}

} // namespace fernhill
