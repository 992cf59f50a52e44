#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

namespace fernhill {

// Finds out at the start which kind of network the device has and how fast it answers.
class NetProbe {
public:
    enum class NetState { None, Mobile, Wifi, Dectect };
    enum class NetQuality { None, Good, Normal, Slow, VerySlow };

    struct Ping {
        std::string tag;
        float duration = 0; // seconds
        bool isFirst = false;
    };

    Task<> DetectNet(std::string serverUrl); // times one request to the player's own server
    NetState State() const { return m_netState; }
    NetQuality Quality() const;

    Signal<const Ping&> OnPing;

private:
    NetState m_netState = NetState::None;
    double m_pingDuration = 0;
    bool m_hasPinged = false;
};

} // namespace fernhill
