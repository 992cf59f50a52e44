#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

#include <string>
#include <vector>

namespace fernhill {

// Countdowns, lists and Chinese numerals as texts.
class StringHelper {
public:
    static std::string GetTimeCountDownHideSescondString(TimeSpan ts); // "1d 3h", "2h 5m", "59:05"

    // --- Nobody uses these yet: for countdowns in other forms, plain lists of numbers, and Chinese texts.
    static std::vector<int> TransStringToIntArray(std::string_view str, size_t arraySize); // all 0 when a part is bad
    static std::string TransArrayIntToString(const std::vector<int>& arrays);              // "0" for none
    static std::string GetChineseNumber(int number);                                       // 1 to 999, else empty
    static std::string GetTimeCountDownString(TimeSpan ts); // "1 day", "1d 3h", "02:05:09"
    // "100:05:09", from the whole seconds left. All countdowns of this form share one last-seen second; the caller that
    // sees it decrease is notified, so a window knows when to refresh its text.
    static std::string GetTimeCountDownString(TimeSpan timeSpan, int64_t& leftSecond, bool& secondChange);
    static std::string GetTimeCountDownString(DateTime start, DateTime end, int64_t& leftSecond, bool& secondChange)
    {
        return GetTimeCountDownString(end - start, leftSecond, secondChange);
    }
    static std::string GetTimeCountDownString(int64_t leftTime, bool showHour);
    static std::string GetChineseSingleNumber(int number); // 1 to 9, else empty

private:
    static bool CountDown(int64_t seconds); // true when the shared second has decreased

    static inline int64_t m_lastSecond = 0; // 0: not set yet
};

} // namespace fernhill
