/*
 * Adds page events to a snapping view: Chosen reports a new page, Pose notes which frame stands
 * still, and OnLateUpdate uses that note to run the completion.
 */
#include "ui/widgets/PageView.h"

namespace fernhill {

void PageView::SetDefaultIndex(int index)
{
    m_tells = false;
    Go(index, 0);
    m_tells = true;
}

void PageView::OnPageChangeComplete(Completion action)
{
    m_onPageChangeComplete = std::move(action);
}

void PageView::Chosen(int place)
{
    // The index is stored even while m_tells is off, so SetDefaultIndex changes the page silently.
    const int before = std::exchange(m_curIndex, place);
    if (!m_tells)
        return;
    if (place == 0)
        OnFirstPage();
    onPageChange(before, place);
}

void PageView::Pose(Node& frame, float distance)
{
    constexpr float Exact = 0.001f;
    for (Node* part : frame.Children())
        part->SetActive(std::abs(distance) < 1 - Exact);
    if (ValueInRange(distance, 0, 1))
        m_restsAt = ValueInRange(distance, 0, Exact) ? frame.SiblingIndex() : -1;
}

void PageView::OnLateUpdate()
{
    SnappingView::OnLateUpdate();
    // The exchange empties the member before the call, so an action runs once and may itself set
    // the next one.
    if (m_restsAt == CurIndex())
        std::exchange(m_onPageChangeComplete, {})();
}

} // namespace fernhill
