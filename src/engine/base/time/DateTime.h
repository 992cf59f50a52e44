#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace fernhill::engine {

// A span of calendar time: 64-bit ticks of 100 ns. Does not mix with float seconds by accident.
struct TimeSpan {
    int64_t ticks = 0;

    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr TimeSpan Seconds(double seconds) // to the nearest tick
    {
        constexpr double Most = 4e11; // over ten thousand years; clamps outside input so that ticks can't overflow
        seconds = seconds > Most ? Most : seconds > -Most ? seconds : -Most;
        return {int64_t(seconds * double(TicksPerSecond) + (seconds < 0 ? -0.5 : 0.5))};
    }
    static constexpr TimeSpan Days(double days) { return Seconds(days * 86400.0); }

    constexpr double TotalSeconds() const { return double(ticks) / double(TicksPerSecond); }
    constexpr double TotalDays() const { return TotalSeconds() / 86400.0; }
    constexpr int Days() const { return int(ticks / (86400 * TicksPerSecond)); } // whole days, towards zero

    constexpr auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
    constexpr TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
    constexpr TimeSpan operator-() const { return {-ticks}; }
};

// A point of plain calendar time without a zone: ticks of 100 ns since midnight of 1 January of year 1.
struct DateTime {
    int64_t ticks = 0;

    // An impossible date is an error.
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static constexpr DateTime UnixStart() { return {621'355'968'000'000'000}; }
    static DateTime FromUnixSeconds(double seconds) { return UnixStart().AddSeconds(seconds); }
    // "2026-12-26 09:16:30", also with 'T', a fraction or only the date; false when it is no date.
    static bool TryParse(std::string_view text, DateTime& out);

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return int(ticks / (3600 * TimeSpan::TicksPerSecond) % 24); }
    int Minute() const { return int(ticks / (60 * TimeSpan::TicksPerSecond) % 60); }
    int Second() const { return int(ticks / TimeSpan::TicksPerSecond % 60); }
    int DayOfYear() const;                                       // 1 to 366
    int DayOfWeek() const { return int((DayNumber() + 1) % 7); } // Sunday is 0
    int64_t DayNumber() const { return ticks / (86400 * TimeSpan::TicksPerSecond); }

    DateTime Midnight() const { return {DayNumber() * 86400 * TimeSpan::TicksPerSecond}; }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::Seconds(seconds); }
    DateTime AddDays(double days) const { return *this + TimeSpan::Days(days); }
    double UnixSeconds() const { return (*this - UnixStart()).TotalSeconds(); }

    // "yyyy-MM-dd HH:mm:ss"
    std::string ToString() const;

    constexpr auto operator<=>(const DateTime&) const = default;
    constexpr DateTime operator+(TimeSpan span) const { return {ticks + span.ticks}; }
    constexpr DateTime operator-(TimeSpan span) const { return {ticks - span.ticks}; }
    constexpr TimeSpan operator-(DateTime o) const { return {ticks - o.ticks}; }
};

} // namespace fernhill::engine
