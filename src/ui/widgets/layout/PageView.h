#pragma once

#include "engine/canvas/Scrolling.h"
#include "framework/Engine.h"

namespace fernhill {

// Pages side by side, one of which comes to rest in the window. Each child of "Content" is a page's frame; what lies in
// it is on only while it can be seen.
class PageView final : public SnappingView {
public:
    PageView() : SnappingView(Kind::Pages) {}

    int CurIndex() const { return Place(); }
    void SetDefaultIndex(int index); // at once, without telling
    void GoTo(int index, float seconds = 0.3f) { Go(index, seconds); }
    void OnPageChangeComplete(Completion action); // as soon as only this one page can be seen
    void LockEvent() { m_lockEvent = true; }      // fingers turn no page
    void UnLockEvent() { m_lockEvent = false; }

    Signal<int, int> onPageChange;        // from, to
    static inline Callback<> OnFirstPage; // the shop is there: the game notes where purchases begin

    static bool ValueInRange(float targetValue, float value, float range)
    {
        return std::abs(targetValue - value) <= range / 2;
    }

private:
    COMPONENT(PageView, SnappingView, FIELD(m_curIndex, "page"))
    void OnStart() override { SetDefaultIndex(m_curIndex); }
    void OnLateUpdate() override;
    void OnDisable() override;
    bool OnBeginDrag(const Finger& finger) override { return !m_lockEvent && SnappingView::OnBeginDrag(finger); }
    void Chosen(int place) override;
    void Pose(Node& frame, float distance) override;

    int m_curIndex = 0;
    bool m_lockEvent = false, m_tells = true;
    Completion m_onPageChangeComplete;
};

} // namespace fernhill
