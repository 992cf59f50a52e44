/*
 * Converts between ticks and calendar dates, and between text and ticks. Of and TryParse both go
 * through TryMake, which checks the parts and counts days with chrono; Year, Month and Day go the
 * other way through DateOf. The parser eats its text from the front with TakeNumber and Take, so
 * their calls must stand in the order of the format.
 */
#include "engine/base/time/DateTime.h"

#include "engine/base/errors/GameError.h"
#include "engine/base/values/Text.h"

#include <chrono>

namespace fernhill::engine {

namespace {
using std::chrono::days;
using std::chrono::sys_days;
using std::chrono::year_month_day;

// Day number 0, the same start from which DateTime counts its ticks.
constexpr sys_days FirstDay{year_month_day(std::chrono::year(1), std::chrono::January, std::chrono::day(1))};

year_month_day DateOf(DateTime time)
{
    return year_month_day(FirstDay + days(time.DayNumber()));
}

bool TryMake(int year, int month, int day, int hour, int minute, int second, DateTime& out)
{
    const year_month_day date = std::chrono::year(year) / month / day;
    // The year is checked as an int because chrono's year can't hold every int. date.ok() refuses
    // days such as 30 February.
    if (year < 1 || year > 9999 || !date.ok() || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 ||
        second > 59)
        return false;
    const int64_t dayNumber = (sys_days(date) - FirstDay).count();
    // 01:00 on 2 January of year 1 is day 1, so 25 hours, 90,000 seconds and 900,000,000,000
    // ticks.
    out.ticks = (((dayNumber * 24 + hour) * 60 + minute) * 60 + second) * TimeSpan::TicksPerSecond;
    return true;
}

// Reads one to `most` digits.
bool TakeNumber(std::string_view& text, size_t most, int& out)
{
    size_t length = 0;
    out = 0;
    while (length < text.size() && length < most && text[length] >= '0' && text[length] <= '9')
        out = out * 10 + (text[length++] - '0');
    text.remove_prefix(length);
    return length > 0;
}

// Leaves the text alone when the sign isn't next, so it serves for optional parts too.
bool Take(std::string_view& text, char sign)
{
    if (text.empty() || text.front() != sign)
        return false;
    text.remove_prefix(1);
    return true;
}
} // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second)
{
    DateTime result;
    if (!TryMake(year, month, day, hour, minute, second, result))
        throw GameError(Format("There is no date {0}-{1}-{2} {3}:{4}:{5}", year, month, day, hour, minute, second));
    return result;
}

bool DateTime::TryParse(std::string_view text, DateTime& out)
{
    text = Trim(text);
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
    // Leading zeros aren't required: 2026-1-5 reads like 2026-01-05.
    if (!(TakeNumber(text, 4, year) && Take(text, '-') && TakeNumber(text, 2, month) && Take(text, '-') &&
          TakeNumber(text, 2, day)))
        return false;

    int64_t fraction = 0;
    if (Take(text, 'T') || Take(text, ' ')) {
        if (!(TakeNumber(text, 2, hour) && Take(text, ':') && TakeNumber(text, 2, minute)))
            return false;
        // Seconds may be left out, but a colon without digits after it is an error.
        if (Take(text, ':') && !TakeNumber(text, 2, second))
            return false;
        if (Take(text, '.')) {
            int64_t unit = TimeSpan::TicksPerSecond;
            int digit = 0;
            if (!TakeNumber(text, 1, digit))
                return false;
            // Each digit is worth a tenth of the one before: .25 gives 2 * 1,000,000 + 5 * 100,000
            // ticks. From the eighth digit on the unit is 0, so further digits are read but add
            // nothing.
            do
                fraction += digit * (unit /= 10);
            while (TakeNumber(text, 1, digit));
        }
    }

    DateTime result;
    // Text left over, such as a zone, makes the whole parse fail; out is then untouched.
    if (!text.empty() || !TryMake(year, month, day, hour, minute, second, result))
        return false;
    out = result + TimeSpan{fraction};
    return true;
}

int DateTime::Year() const
{
    return int(DateOf(*this).year());
}

int DateTime::Month() const
{
    return int(unsigned(DateOf(*this).month()));
}

int DateTime::Day() const
{
    return int(unsigned(DateOf(*this).day()));
}

int DateTime::DayOfYear() const
{
    // For 1 February the difference is 31, so the result is 32.
    return int(DayNumber() - Of(Year(), 1, 1).DayNumber()) + 1;
}

std::string DateTime::ToString() const
{
    return Format("{0:0000}-{1:00}-{2:00} {3:00}:{4:00}:{5:00}", Year(), Month(), Day(), Hour(), Minute(), Second());
}

} // namespace fernhill::engine
