#include "framework/time/Period.h"

#include "engine/base/time/Frame.h"

namespace fernhill {

namespace {

// With an empty clock battery, a computer starts in 1970 or in the year it was made. Such a clock corrects nothing.
bool IsClockSet(DateTime now)
{
    static const DateTime oldestGame = DateTime::Of(2020, 1, 1);
    return now >= oldestGame;
}

} // namespace

int DayMark::DaysSince(DateTime now) const
{
    const int64_t days = now.DayNumber() - day.DayNumber();
    if (days == 0 || days == -1)
        return 0;
    return days > 0 && IsClockSet(day) ? int(days) : 1;
}

bool Period::CorrectEnd(int64_t& ticks, DateTime now) const
{
    const bool isTooFar = Length() > TimeSpan() && DateTime{ticks} > now + Length() + TimeSpan::Days(1);
    if (!isTooFar || !IsClockSet(now))
        return false;
    ticks = end.ticks;
    return true;
}

DateTime NextMidnight()
{
    return Frame::Current().Time().TrustedLocal().Midnight().AddDays(1);
}

TimeSpan TimeLeftToday()
{
    return NextMidnight() - Frame::Current().Time().TrustedLocal();
}

} // namespace fernhill
