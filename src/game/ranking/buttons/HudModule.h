#pragma once

#include "framework/time/Timer.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// A widget inside a panel, which refreshes it and ticks it every frame.
class HudModule : public UIBase {
public:
    using UIBase::UIBase;

    void RefreshView(bool withAnim) { OnRefreshView(withAnim); }
    void Update()
    {
        OnUpdate();
        if (const double now = Timer::GetGameTimeSinceStartUp(); now >= m_time) {
            m_time = now + 1;
            OnUpdatePerSec();
        }
    }

protected:
    virtual void OnRefreshView(bool withAnim) = 0;
    virtual void OnUpdatePerSec() {}

private:
    double m_time = 0; // of the next beat
};

} // namespace fernhill
