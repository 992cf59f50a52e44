#include "framework/platform/NetProbe.h"

#include "engine/base/FrameTime.h"
#include "engine/device/Device.h"
#include "engine/device/Web.h"

namespace fernhill {

namespace {

constexpr float LongestPing = 30; // seconds

struct Probe {
    const char* url;
    const char* tag;
};
constexpr Probe Probes[] = {
    {"https://www.google.com/", "google"},
    {"https://www.facebook.com/", "fb"},
    {"https://www.applovin.com/", "applovin"},
};

} // namespace

Task<> NetProbe::DetectNet()
{
    m_startPingTime = FrameTime();
    for (const Probe& probe : Probes) {
        if (m_netState != NetState::Mobile && m_netState != NetState::Wifi)
            co_await PingNet(probe.url, probe.tag);
    }
}

// A connection error counts as an answer too; an HTTP error doesn't.
Task<> NetProbe::PingNet(std::string url, std::string pingTag)
{
    const double sent = FrameTime();
    const WebReply reply = co_await Web::Send({.url = std::move(url), .timeout = LongestPing});
    if (reply.result == WebReply::Result::ProtocolError)
        co_return;

    m_pingDuration = FrameTime() - m_startPingTime;
    switch (Device::Reachability()) {
    case Device::Network::Carrier: m_netState = NetState::Mobile; break;
    case Device::Network::Local: m_netState = NetState::Wifi; break;
    case Device::Network::None: m_netState = NetState::Dectect; break;
    }
    OnPing({pingTag, float(FrameTime() - sent), !std::exchange(m_hasPinged, true)});
}

NetProbe::NetQuality NetProbe::Quality() const
{
    if (m_pingDuration <= 0)
        return NetQuality::None;
    if (m_pingDuration <= 3)
        return NetQuality::Good;
    if (m_pingDuration <= 5)
        return NetQuality::Normal;
    return m_pingDuration <= 10 ? NetQuality::Slow : NetQuality::VerySlow;
}

} // namespace fernhill
