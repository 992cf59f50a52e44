/*
 * Sends one request to the server, then notes the kind of network and reports the time taken
 * through OnPing. Quality grades the latest time.
 */
#include "framework/platform/NetProbe.h"

#include "engine/base/time/FrameTime.h"
#include "engine/device/Device.h"
#include "engine/device/Web.h"

namespace fernhill {

namespace {

constexpr float LongestPing = 30; // seconds

} // namespace

Task<> NetProbe::DetectNet(std::string serverUrl)
{
    const double sent = FrameTime();
    if (!serverUrl.empty()) // an error is an answer too
        co_await Web::Send({.url = serverUrl + "/api/time", .timeout = LongestPing});
    // Read after the request, and also without a server address.
    switch (Device::Reachability()) {
    case Device::Network::Carrier: m_netState = NetState::Mobile; break;
    case Device::Network::Local: m_netState = NetState::Wifi; break;
    case Device::Network::None: m_netState = NetState::Dectect; break;
    }
    if (serverUrl.empty())
        co_return; // nothing was timed
    m_pingDuration = FrameTime() - sent;
    // The exchange returns the old flag, so isFirst is true for the first ping alone.
    OnPing({"server", float(m_pingDuration), !std::exchange(m_hasPinged, true)});
}

NetProbe::NetQuality NetProbe::Quality() const
{
    // Zero means that nothing has been timed; 4 seconds are Normal, 12 are VerySlow.
    if (m_pingDuration <= 0)
        return NetQuality::None;
    if (m_pingDuration <= 3)
        return NetQuality::Good;
    if (m_pingDuration <= 5)
        return NetQuality::Normal;
    return m_pingDuration <= 10 ? NetQuality::Slow : NetQuality::VerySlow;
}

} // namespace fernhill
