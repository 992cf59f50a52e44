#pragma once

#include "engine/base/time/DateTime.h"

#include <functional>
#include <optional>

namespace fernhill::engine {

// Frame time, real time and calendar time. The frame advances them; tests set them.
class Clocks {
public:
    Clocks();

    // Frame time: constant within a frame.
    double Time() const { return m_time; }  // seconds since start, follows the time scale
    float Delta() const { return m_delta; } // of the last frame, follows the time scale
    double UnscaledTime() const { return m_unscaledTime; }
    float UnscaledDelta() const { return m_unscaledDelta; }
    int FrameCount() const { return m_frameCount; }

    void SetTimeScale(float scale) { m_timeScale = scale; }

    // Monotonic seconds since the start; also advances within a frame.
    double RealTime() const;

    // The device's clock, which the player can change.
    DateTime DeviceUtc() const;
    DateTime DeviceLocal() const;
    TimeSpan ZoneOffset(DateTime utc) const;

    // The device's clock corrected by the server's: board timers run on UTC, calendar rules on local time.
    DateTime TrustedUtc() const { return m_heldUtc ? *m_heldUtc : DeviceUtc() + m_trustedOffset; }
    DateTime TrustedLocal() const;
    void SetTrustedOffset(TimeSpan offset) { m_trustedOffset = offset; }
    // Freezes the trusted clock at this time, while the length of a pause is unknown; none releases it.
    void HoldTrusted(std::optional<DateTime> utc) { m_heldUtc = utc; }

    // Advances by one frame. Frame times are clamped to 1/3 s a frame.
    void Advance(double seconds);

    // For tests: the device's clock stands at this time and moves only with Advance.
    void UseVirtualTime(DateTime utc, TimeSpan zoneOffset = {});
    void SetVirtualUtc(DateTime utc) { m_virtualUtc = utc; }

private:
    double m_time = 0, m_unscaledTime = 0;
    float m_delta = 0, m_unscaledDelta = 0, m_timeScale = 1;
    int m_frameCount = 0;
    TimeSpan m_trustedOffset;
    std::optional<DateTime> m_heldUtc;
    bool m_virtual = false;
    DateTime m_virtualUtc;
    TimeSpan m_virtualZone;
    double m_virtualReal = 0;
    double m_startedAt = 0;
};

} // namespace fernhill::engine
