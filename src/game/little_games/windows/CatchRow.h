#pragma once

#include "engine/base/calls/Signal.h"
#include "ui/screen/Adaptation.h"

namespace fernhill {

// The list of what can be caught. On a landscape screen all its cards stand beside each other, as wide as the bench, as
// long as they can be read at that size. Elsewhere it scrolls, with a tab at each end that hides some.
class CatchRow final : public AdaptationBase {
    COMPONENT(CatchRow, AdaptationBase)
    void DoAwake() override;
    void WhenScreenChange() override;
    void ShowTabs();

    float m_width = 0, m_cardsWidth = 0, m_gap = 0; // upright
    Edges m_padding;
    Subscription m_moved;
};

} // namespace fernhill
