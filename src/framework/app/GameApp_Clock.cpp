#include "framework/app/GameApp.h"

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Web.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "GameApp";
constexpr float LongestTimeRequest = 5, LongestPing = 30; // seconds

struct Probe {
    const char* url;
    const char* tag;
};
constexpr Probe Probes[] = {
    {"https://www.google.com/", "google"},
    {"https://www.facebook.com/", "fb"},
    {"https://www.applovin.com/", "applovin"},
};

Clocks& Time()
{
    return Frame::Current().Time();
}

// The server's time as whole seconds, in plain text. None when there is no answer or it is no date.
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

// Nobody can tell how long a pause was before the server has answered, so until then its first moment stays.
// The time of the request is taken from the machine's own count, which the player can't turn.
Task<> GameApp::GetServerTime()
{
    if (!m_developMode)
        Time().HoldTrusted(m_dateUtcTimePause);
    const double sent = Time().RealTime();
    const std::optional<DateTime> server = co_await AskServer(m_backend->Url());
    if (server)
        m_serverOffset = server->AddSeconds(Time().RealTime() - sent) - Time().DeviceUtc();
    m_dateUtcTimePause.reset();
    Time().HoldTrusted({});
    ApplyClock();
    GameDebug::Log(Tag, "LocalTime:" + Time().DeviceLocal().ToString() + " ProtectUTCTime:" +
                            ProtectUTCTime().ToString() + " ProtectLocalTime:" + ProtectLocalTime().ToString());
}

void GameApp::ApplyClock()
{
    Time().SetTrustedOffset(m_developMode ? TimeSpan() : m_serverOffset);
}

// ---- The network

Task<> GameApp::DetectNet()
{
    m_pingState = NetState::Dectect;
    m_startPingTime = Time().Time();
    for (const Probe& probe : Probes) {
        if (m_pingState == NetState::Dectect)
            co_await PingNet(probe.url, probe.tag);
    }
}

// A server that can't be reached answers the question as well: the device has no network.
Task<> GameApp::PingNet(std::string url, std::string pingTag)
{
    const double sent = Time().Time();
    const WebReply reply = co_await Web::Send({.url = std::move(url), .timeout = LongestPing});
    if (reply.result == WebReply::Result::ProtocolError)
        co_return;

    const double now = Time().Time();
    m_pingDuration = now - m_startPingTime;
    switch (Device::Reachability()) {
    case Device::Network::Carrier: m_pingState = NetState::Mobile; break;
    case Device::Network::Local: m_pingState = NetState::Wifi; break;
    case Device::Network::None: break;
    }
    m_netState = m_pingState;
    OnConnectNet(m_netState, !std::exchange(m_hasPinged, true));
    OnPing(m_netState, pingTag, float(now - sent));
}

GameApp::NetQuality GameApp::GetNetQuality() const
{
    if (m_pingDuration <= 0)
        return NetQuality::None;
    if (m_pingDuration <= 3)
        return NetQuality::Good;
    if (m_pingDuration <= 5)
        return NetQuality::Normal;
    return m_pingDuration <= 10 ? NetQuality::Slow : NetQuality::VerySlow;
}

void GameApp::OnConnectNet(NetState, bool) {}
void GameApp::OnPing(NetState, const std::string&, float) {}

} // namespace fernhill
