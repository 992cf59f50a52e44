/*
 * Formats durations as countdown texts, detects when a countdown has moved on by a second, and
 * converts lists of numbers and small Chinese numerals. The first two countdown formats depend
 * only on their argument. The other two pass their seconds to CountDown, which remembers the last
 * value in m_lastSecond, so one object should follow one countdown.
 */
#include "game/core/text/StringHelper.h"

#include "engine/base/values/Text.h"
#include "game/core/text/Localization.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

// Splits seconds into units, each without the larger ones: 93784 gives 1 day, 2 hours, 3 minutes
// and 4 seconds.
struct Clock {
    explicit Clock(int64_t s) : days(s / 86400), hours(s / 3600 % 24), minutes(s / 60 % 60), seconds(s % 60) {}
    int64_t days, hours, minutes, seconds;
};

// Integer division drops the fraction, so 1.9 seconds count as 1.
int64_t WholeSeconds(TimeSpan span)
{
    return span.ticks / TimeSpan::TicksPerSecond;
}

// Minutes never show here: 88200 seconds, a day and a half hour, give the plain day text.
std::string DaysAndHours(const Clock& clock)
{
    return clock.hours == 0 ? Format(Localization::Get("{0} day"), clock.days)
                            : Format("{0}d {1}h", clock.days, clock.hours);
}

} // namespace

std::string StringHelper::GetTimeCountDownString(TimeSpan ts)
{
    const Clock clock(WholeSeconds(ts));
    if (clock.days >= 1)
        return DaysAndHours(clock);
    return Format("{0:00}:{1:00}:{2:00}", clock.hours, clock.minutes, clock.seconds);
}

// The two largest units are enough: 3725 seconds give "1h 2m", and 125 give "02:05".
std::string StringHelper::GetTimeCountDownHideSescondString(TimeSpan ts)
{
    const Clock clock(WholeSeconds(ts));
    if (clock.days >= 1)
        return DaysAndHours(clock);
    if (clock.hours >= 1)
        return Format("{0}h {1}m", clock.hours, clock.minutes);
    return Format("{0:00}:{1:00}", clock.minutes, clock.seconds);
}

// Tells whether the value is lower than the remembered one. The first call only stores its value,
// since 0 stands for nothing remembered yet: 10, 10, 9 give false, false, true. Negative values
// change nothing.
bool StringHelper::CountDown(int64_t seconds)
{
    if (seconds < 0)
        return false;
    const bool hasFallen = m_lastSecond > seconds;
    if (hasFallen || m_lastSecond == 0)
        m_lastSecond = seconds;
    return hasFallen;
}

std::string StringHelper::GetTimeCountDownString(TimeSpan timeSpan, int64_t& leftSecond, bool& secondChange)
{
    const int64_t seconds = WholeSeconds(timeSpan);
    // Gets the value before it is raised to 0, so an expired countdown reports no more changes.
    secondChange = CountDown(seconds);
    leftSecond = std::max<int64_t>(seconds, 0);
    // Hours aren't split into days here: 90000 seconds give "25:00:00".
    return Format("{0:00}:{1:00}:{2:00}", leftSecond / 3600, leftSecond / 60 % 60, leftSecond % 60);
}

std::string StringHelper::GetTimeCountDownString(int64_t leftTime, bool showHour)
{
    // Called only to keep m_lastSecond up to date; the result isn't needed here.
    CountDown(leftTime);
    const int64_t left = std::max<int64_t>(leftTime, 0);
    const std::string minutes = Format("{0:00}:{1:00}", left / 60 % 60, left % 60);
    return showHour ? Format("{0:00}:{1}", left / 3600, minutes) : minutes;
}

// The result has exactly arraySize numbers. "1|2" with a size of 3 gives 1, 2, 0, while a bad part
// or one number too many gives nothing but zeros.
std::vector<int> StringHelper::TransStringToIntArray(std::string_view str, size_t arraySize)
{
    std::vector<int> numbers;
    for (const std::string& part : Split(Replace(str, "|", ","), ',', false)) {
        const auto number = ParseInt(part);
        if (!number || numbers.size() == arraySize)
            return std::vector<int>(arraySize);
        numbers.push_back(*number);
    }
    numbers.resize(arraySize);
    return numbers;
}

std::string StringHelper::TransArrayIntToString(const std::vector<int>& arrays)
{
    // An empty list is written as "0", so the text is never empty for it.
    return arrays.empty() ? "0" : Util::IntArrayToString(arrays);
}

std::string StringHelper::GetChineseSingleNumber(int number)
{
    // Zero is an empty text, so that 20 ends after its tens: "二十".
    static constexpr const char* Digits[] = {"", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
    return number >= 0 && number < 10 ? Digits[number] : "";
}

// Covers 1 to 999; 0 and whatever lies outside give an empty text.
std::string StringHelper::GetChineseNumber(int number)
{
    if (number < 0 || number > 999)
        return {};
    const int hundreds = number / 100, tens = number / 10 % 10;
    const std::string units = GetChineseSingleNumber(number % 10);

    std::string text;
    if (hundreds > 0)
        text = GetChineseSingleNumber(hundreds) + "百";
    // The digit before "十" is left out only from 10 to 19: 15 is "十五", but 115 is "一百一十五". Without
    // tens, a "零" fills the gap between hundreds and units: 105 is "一百零五", and 100 stays "一百".
    if (tens > 0)
        text += (number < 20 ? "" : GetChineseSingleNumber(tens)) + "十";
    else if (hundreds > 0 && !units.empty())
        text += "零";
    return text + units;
}

} // namespace fernhill
