#include "framework/time/TrustedClock.h"

#include "engine/device/Web.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr float LongestTimeRequest = 5; // seconds

Clocks& Time()
{
    return Frame::Current().Time();
}

// When the program started. It stays the same as long as nobody sets the device's clock.
DateTime StartByDevice()
{
    return Time().DeviceUtc().AddSeconds(-Time().RealTime());
}

// The server answers with Unix seconds in plain text. None when there is no answer or it is no date.
Task<std::optional<DateTime>> AskServer(std::string backendUrl)
{
    if (backendUrl.empty())
        co_return std::nullopt;
    const WebReply reply = co_await Web::Send({.url = backendUrl + "/api/time", .timeout = LongestTimeRequest});
    const std::optional<int64_t> seconds = reply.Ok() ? ParseInt64(reply.body) : std::nullopt;
    const DateTime last = DateTime::Of(9999, 1, 1);
    if (!seconds || *seconds <= 0 || double(*seconds) > last.UnixSeconds())
        co_return std::nullopt;
    co_return DateTime::FromUnixSeconds(double(*seconds));
}

} // namespace

void TrustedClock::SetDevelopMode(bool on)
{
    m_developMode = on;
    Apply();
}

void TrustedClock::OnPause()
{
    m_dateUtcTimePause = Time().TrustedUtc();
}

bool TrustedClock::HasJumped()
{
    constexpr double LeastJump = 10; // seconds
    const DateTime start = StartByDevice();
    const TimeSpan jump = start - std::exchange(m_startByDevice, start).value_or(start);
    if (std::abs(jump.TotalSeconds()) < LeastJump)
        return false;
    if (!IsHeld()) // else it already stands still
        m_dateUtcTimePause = Time().TrustedUtc() - jump;
    return true;
}

// The request is timed with the monotonic clock, which the player can't set.
Task<> TrustedClock::GetServerTime(std::string backendUrl)
{
    if (!m_developMode)
        Time().HoldTrusted(m_dateUtcTimePause);
    const double sent = Time().RealTime();
    m_startByDevice = StartByDevice();
    m_isAsking = true;
    const std::optional<DateTime> server = co_await AskServer(std::move(backendUrl));
    m_isAsking = false;
    m_isAnswered = server.has_value();
    if (server)
        m_serverOffset = server->AddSeconds(Time().RealTime() - sent) - Time().DeviceUtc();
    m_dateUtcTimePause.reset();
    Time().HoldTrusted({});
    Apply();
    GameDebug::Log("GameApp", "LocalTime:" + Time().DeviceLocal().ToString() +
                                  " ProtectUTCTime:" + Time().TrustedUtc().ToString() +
                                  " ProtectLocalTime:" + Time().TrustedLocal().ToString());
}

void TrustedClock::Apply() const
{
    Time().SetTrustedOffset(m_developMode ? TimeSpan() : m_serverOffset);
}

} // namespace fernhill
