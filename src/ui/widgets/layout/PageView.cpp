#include "ui/widgets/layout/PageView.h"

namespace fernhill {

namespace {
constexpr float Exact = 0.001f; // of a page
}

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
    const int before = std::exchange(m_curIndex, place);
    if (!m_tells)
        return;
    if (place == 0)
        OnFirstPage();
    onPageChange(before, place);
}

void PageView::Pose(Node& frame, float distance)
{
    for (Node* part : frame.Children())
        part->SetActive(std::abs(distance) < 1 - Exact);
}

void PageView::OnLateUpdate()
{
    SnappingView::OnLateUpdate();
    const float at = NormalizedPosition().x * float(std::max(Places() - 1, 0));
    if (ValueInRange(at, float(CurIndex()), Exact))
        std::exchange(m_onPageChangeComplete, {})();
}

// Completes a page change that is cut short, instead of waiting until the window is shown again.
void PageView::OnDisable()
{
    SnappingView::OnDisable();
    m_onPageChangeComplete = {};
}

} // namespace fernhill
