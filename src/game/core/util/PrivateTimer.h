#pragma once

#include "engine/base/time/Frame.h"
#include "framework/Engine.h"

namespace fernhill {

// Runs an action once after a time that passes only while its owner updates it.
class PrivateTimer {
public:
    PrivateTimer() = default;
    PrivateTimer(float totalTime, Callback<> nextAction)
        : m_totalTime(totalTime), m_nextAction(std::move(nextAction)), m_active(true)
    {
    }

    void Update()
    {
        if (!m_active || (m_time += Frame::Current().Time().Delta()) <= m_totalTime)
            return;
        m_active = false;
        const Callback<> action = std::exchange(m_nextAction, nullptr);
        action(); // may put another timer here
    }

    // --- Nobody uses this yet: for an owner that ends while its timer runs.
    void NotifyDestroy() { *this = {}; } // cancels it

private:
    float m_time = 0, m_totalTime = 0;
    Callback<> m_nextAction;
    bool m_active = false;
};

} // namespace fernhill
