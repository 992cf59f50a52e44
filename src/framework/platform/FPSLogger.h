#pragma once

#include "engine/canvas/Graphic.h"
#include "framework/Engine.h"

namespace fernhill {

// Shows the frame rate in a label, for developers.
class FPSLogger final : public Component {
public:
    static inline bool ShowFPS = false;

    FPSLogger() : Component(Updates) {}

private:
    COMPONENT(FPSLogger, Component, FIELD(m_text, "text"), FIELD(m_showFPS, "shows"))
    void OnStart() override;
    void OnUpdate() override;

    Ref<Label> m_text;
    bool m_showFPS = false; // visible from the start
    double m_LastUpdateShowTime = 0;
    int m_FrameUpdate = 0;
};

} // namespace fernhill
