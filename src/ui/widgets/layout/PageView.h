#pragma once

#include "engine/canvas/Scrolling.h"
#include "framework/Engine.h"

namespace fernhill {

// Horizontal pages that snap into view. Each child of "Content" is a page's frame; its content is active only while it
// is visible.
class PageView final : public SnappingView {
public:
    PageView() : SnappingView(Kind::Pages) {}

    int CurIndex() const { return Place(); }
    void SetDefaultIndex(int index); // at once, without raising onPageChange
    void GoTo(int index, float seconds = 0.3f) { Go(index, seconds); }
    void LockEvent() { m_lockEvent = true; } // disables swiping
    void UnLockEvent() { m_lockEvent = false; }

    Signal<int, int> onPageChange;        // from, to
    static inline Callback<> OnFirstPage; // the shop's page: the game sets the purchase source

    static bool ValueInRange(float targetValue, float value, float range)
    {
        return std::abs(targetValue - value) <= range / 2;
    }

    // --- Nobody uses this yet: for pages whose content loads when they stand still.
    void OnPageChangeComplete(Completion action); // as soon as only this one page can be seen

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
