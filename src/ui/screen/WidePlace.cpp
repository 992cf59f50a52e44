#include "ui/screen/WidePlace.h"

namespace fernhill {

void WidePlace::WhenScreenChange()
{
    Node& node = GetNode();
    RectTransform& rect = *node.Rect();
    if (!ScreenAdaption::Instance->IsWide()) {
        if (const std::optional<Place> place = std::exchange(m_upright, std::nullopt)) {
            rect.SetAnchors(place->anchorMin, place->anchorMax);
            rect.SetSizeDelta(place->size);
            rect.SetAnchoredPosition(place->position);
            node.SetScale(place->scale);
        }
        return;
    }
    if (!m_upright)
        m_upright = {rect.AnchorMin(), rect.AnchorMax(), rect.AnchoredPosition(), rect.SizeDelta(), node.Scale()};

    const float scale = m_scale > 0 ? m_scale : m_upright->scale.x;
    Vec2 size = m_size != Vec2() ? m_size : rect.Size(), middle = m_middle;
    if (m_fills != Vec2()) {
        size.x = std::min(node.Parent()->Rect()->Size().x - m_fills.x - m_fills.y, m_most);
        middle.x = m_fills.x + size.x / 2;
    }
    rect.SetAnchors(m_corner, m_corner);
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition(middle + (rect.Pivot() - Vec2{0.5f, 0.5f}) * size * scale);
    node.SetScale(scale);
}

// ---- Columns

void WideColumns::WhenScreenChange()
{
    GetNode().Get<LineLayout>()->SetEnabled(!ScreenAdaption::Instance->IsWide());
}

void WideColumns::OnLateUpdate()
{
    constexpr Vec2 Top{0.5f, 1};
    if (!ScreenAdaption::Instance->IsWide())
        return;
    int index = 0;
    for (Node* const child : GetNode().Children()) {
        if (!child->IsActive())
            continue;
        RectTransform& rect = *child->Rect();
        const float above = (1 - rect.Pivot().y) * rect.Size().y, aside = (rect.Pivot().x - 0.5f) * rect.Size().x;
        const Vec2 place{float(index / m_rows) * m_step + aside, -float(index % m_rows) * m_pitch - above};
        if (rect.AnchorMin() != Top || rect.AnchorMax() != Top)
            rect.SetAnchors(Top, Top);
        if (rect.AnchoredPosition() != place)
            rect.SetAnchoredPosition(place);
        ++index;
    }
}

} // namespace fernhill
