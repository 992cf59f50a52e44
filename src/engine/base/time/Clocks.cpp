/*
 * Keeps frame time, real time and calendar time. They come from the machine's clocks until
 * UseVirtualTime switches real and calendar time to stored values that Advance moves. Local times
 * are a UTC time plus the zone offset for that same moment.
 */
#include "engine/base/time/Clocks.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace fernhill::engine {

namespace {
constexpr double LongestFrame = 1.0 / 3.0;

double MachineSeconds()
{
    using namespace std::chrono;
    return duration<double>(steady_clock::now().time_since_epoch()).count();
}
} // namespace

Clocks::Clocks() : m_startedAt(MachineSeconds()) {}

void Clocks::Advance(double seconds)
{
    seconds = std::max(seconds, 0.0);
    if (m_virtual) {
        m_virtualUtc = m_virtualUtc.AddSeconds(seconds);
        m_virtualReal += seconds;
    }

    // Only frame time is clamped, the virtual clocks above got the full time. Advance(2) at time
    // scale 0.5 adds 1/3 s to the unscaled time and 1/6 s to the scaled one.
    const double step = std::min(seconds, LongestFrame);
    m_unscaledDelta = float(step);
    m_unscaledTime += step;
    m_delta = float(step * double(m_timeScale));
    m_time += step * double(m_timeScale);
    ++m_frameCount;
}

double Clocks::RealTime() const
{
    return m_virtual ? m_virtualReal : MachineSeconds() - m_startedAt;
}

DateTime Clocks::DeviceUtc() const
{
    if (m_virtual)
        return m_virtualUtc;
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::UnixStart() + TimeSpan{std::chrono::duration_cast<Ticks>(now).count()};
}

DateTime Clocks::DeviceLocal() const
{
    const DateTime utc = DeviceUtc();
    return utc + ZoneOffset(utc);
}

DateTime Clocks::TrustedLocal() const
{
    const DateTime utc = TrustedUtc();
    return utc + ZoneOffset(utc);
}

TimeSpan Clocks::ZoneOffset(DateTime utc) const
{
    if (m_virtual)
        return m_virtualZone;
    // Looked up for the given time, not for now, so that summer time follows the date. If the
    // lookup fails, local time equals UTC.
    const std::time_t seconds = (utc - DateTime::UnixStart()).ticks / TimeSpan::TicksPerSecond;
    std::tm local{};
    if (!localtime_r(&seconds, &local))
        return {};
    return {int64_t(local.tm_gmtoff) * TimeSpan::TicksPerSecond};
}

void Clocks::UseVirtualTime(DateTime utc, TimeSpan zoneOffset)
{
    // Read before the switch, so that real time goes on from its present value without a jump.
    m_virtualReal = RealTime();
    m_virtual = true;
    m_virtualUtc = utc;
    m_virtualZone = zoneOffset;
}

} // namespace fernhill::engine
