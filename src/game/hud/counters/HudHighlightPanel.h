#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"

namespace fernhill {

namespace engine {
class Node;
}

// Raises one counter of the resource panel above the window that covers it.
class HudHighlightPanel final : public Object {
public:
    static constexpr int DefaultOrder = 99, RaisedOrder = 300; // of its canvas; pop-ups lie between

    static inline bool m_bHideByClient = false; // a window keeps counters raised: ending a highlight lowers none

    explicit HudHighlightPanel(Ref<Node> target) : m_target(target) {}

    void Highlight_Begin(); // also while the last one is ending
    void Highlight_End();   // a raised counter stays for another 0.2 s
    void Reset();           // lowers it at once

private:
    enum class State { Idle, Raised, Ending };

    Ref<Node> m_target;
    State m_nHightLight = State::Idle;
    int m_begun = 0; // counts the highlights, so that a delayed end lowers only its own
};

} // namespace fernhill
