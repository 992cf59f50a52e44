#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

namespace fernhill {

// Corrects the frame's trusted clock by the server's time. In develop mode the device's time counts.
class TrustedClock {
public:
    void SetDevelopMode(bool on);
    void OnPause();   // the next GetServerTime holds the clock at this moment until the server answers
    bool HasJumped(); // the same, when the device's clock was set or the computer slept since the last call
    Task<> GetServerTime(std::string backendUrl);
    bool IsHeld() const { return m_dateUtcTimePause.has_value(); }
    bool IsAsking() const { return m_isAsking; }
    // False when it follows the device's, which may have been set since the server last answered, and when the two are
    // a week apart: either may be wrong.
    bool IsServers() const { return m_isAnswered && !m_developMode && std::abs(m_serverOffset.TotalDays()) < 7; }

private:
    void Apply() const;

    bool m_developMode = false, m_isAsking = false, m_isAnswered = false;
    std::optional<DateTime> m_dateUtcTimePause;
    std::optional<DateTime> m_startByDevice;
    TimeSpan m_serverOffset; // the server's time minus the device's, as it was last known
};

} // namespace fernhill
