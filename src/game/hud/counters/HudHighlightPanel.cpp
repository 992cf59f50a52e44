#include "game/hud/counters/HudHighlightPanel.h"

#include "engine/canvas/Canvas.h"
#include "framework/time/Timer.h"

namespace fernhill {

void HudHighlightPanel::Highlight_Begin()
{
    ++m_begun;
    m_nHightLight = State::Raised;
    m_target->Get<Canvas>()->SetOrder(RaisedOrder);
}

void HudHighlightPanel::Highlight_End()
{
    constexpr float EndTime = 0.2f;
    if (m_nHightLight != State::Raised)
        return Reset();

    m_nHightLight = State::Ending;
    Timer::AddDelayFunc(EndTime, {*this, [this, begun = m_begun] {
                                      if (begun != m_begun)
                                          return;
                                      m_nHightLight = State::Idle;
                                      Reset();
                                  }});
}

void HudHighlightPanel::Reset()
{
    if (!m_bHideByClient && m_target)
        m_target->Get<Canvas>()->SetOrder(DefaultOrder);
}

} // namespace fernhill
