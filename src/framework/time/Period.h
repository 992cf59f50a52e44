#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

namespace fernhill {

// A day that the save remembers, such as that of the last login or gift. The clock may have been changed since: a day
// that lies one ahead still runs, because a clock or a time zone was set back over midnight; one further ahead is over.
struct DayMark {
    DateTime day; // any moment of it

    int DaysSince(DateTime now) const; // 0 while it runs; 1 when the clock was wrong in between
    bool IsOver(DateTime now) const { return DaysSince(now) > 0; }
};

// A stretch of time of a known length, such as a season or an offer.
struct Period {
    DateTime start, end; // the end is excluded

    TimeSpan Length() const { return end - start; }
    bool Runs(DateTime now) const { return start <= now && now < end; }
    TimeSpan Left(DateTime now) const { return end - now; }

    // Corrects the saved end of something that has begun: it ends at that time only, also when the clock was set back
    // before its start. An end that lies more than a day further away than the period is long was saved by a wrong
    // clock, and becomes this period's. True when that was the case.
    bool CorrectEnd(int64_t& ticks, DateTime now) const;
};

DateTime NextMidnight();  // the player's, by the trusted clock
TimeSpan TimeLeftToday(); // until then

} // namespace fernhill
