#pragma once

#include "engine/canvas/Scrolling.h"
#include "framework/Engine.h"

namespace fernhill {

// On a cell of a list: a drag along the list scrolls it, one across it is the cell's own.
class RecycleListDragLocker final : public Component, public TouchTarget {
public:
    void Lock() { m_lock = true; } // no drag that begins on the cell does anything
    void Unlock() { m_lock = false; }
    bool Checked() const { return m_check; }

    bool OnPress(const Finger&) override;
    bool OnBeginDrag(const Finger& finger) override;

    // --- Nobody uses this yet: for a drag that must know whether the list has taken it.
    bool IsDrag() const { return m_check && m_isAlong; } // the current or last drag went to the list

private:
    COMPONENT(RecycleListDragLocker, Component, FIELD(m_recycleList, "list"))
    Ref<ScrollView> m_recycleList; // by default the enclosing one
    bool m_lock = false, m_check = false, m_isAlong = false;
};

class UGUIUtils {
public:
    // Where a list has to be scrolled to, from 0 to 1, to show an entry at its beginning. `inverse` counts from the
    // other end: vertical lists have 1 at their top.
    static float GetScrollViewNormalizedPosition(const ScrollView& scrollRect, int currentIndex, bool inverse = false,
                                                 float pixelOffset = 0);
};

} // namespace fernhill
