#include "ui/screen/WidePlace.h"

#include "ui/screen/WideWindow.h"

namespace fernhill {

UprightPlace::UprightPlace(const Node& node)
    : anchorMin(node.Rect()->AnchorMin()),
      anchorMax(node.Rect()->AnchorMax()),
      position(node.Rect()->AnchoredPosition()),
      size(node.Rect()->SizeDelta())
{
}

void UprightPlace::Restore(Node& node) const
{
    RectTransform& rect = *node.Rect();
    rect.SetAnchors(anchorMin, anchorMax);
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition(position);
}

bool WidePlace::OnlyScales() const
{
    constexpr Vec2 None;
    return m_scale >= 0 && m_corner == None && m_move == None && m_size == None && m_share == None;
}

void WidePlace::WhenScreenChange()
{
    Node& node = GetNode();
    RectTransform& rect = *node.Rect();
    if (!IsEnabled() || !WideWindow::PlacesParts(node)) {
        if (const auto place = std::exchange(m_upright, std::nullopt)) {
            if (!OnlyScales())
                place->Restore(node);
            node.SetScale(m_uprightScale);
        }
        return;
    }
    if (!m_upright) {
        m_upright.emplace(node);
        m_uprightScale = node.Scale();
    }
    if (OnlyScales()) {
        node.SetScale(m_scale);
        return;
    }

    float scale = m_scale >= 0 ? m_scale : node.Scale().x;
    Vec2 size{m_size.x > 0 ? m_size.x : rect.Size().x, m_size.y > 0 ? m_size.y : rect.Size().y};
    const Vec2 room = node.Parent()->Rect()->Size() * m_share - m_less;
    if (m_share.x > 0) {
        const float width = std::min(room.x, m_most);
        m_isScaled ? scale = width / size.x : size.x = width;
    }
    if (m_share.y > 0)
        size.y = room.y;
    rect.SetAnchors(m_corner, m_corner);
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition(m_move + (rect.Pivot() - m_pin) * size * scale);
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
    const std::span<Node* const> children = GetNode().Children();
    int index = 0;
    for (size_t i = 0; i < children.size(); ++i) {
        const Node& child = *children[m_fromLast ? children.size() - 1 - i : i];
        if (!child.IsActive())
            continue;
        RectTransform& rect = *child.Rect();
        const Vec2 fromTop = (rect.Pivot() - Top) * rect.Size();
        const Vec2 place = Vec2{float(index / m_rows) * m_step, -float(index % m_rows) * m_pitch} + fromTop;
        if (rect.AnchorMin() != Top || rect.AnchorMax() != Top)
            rect.SetAnchors(Top, Top);
        if (rect.AnchoredPosition() != place)
            rect.SetAnchoredPosition(place);
        ++index;
    }
}

} // namespace fernhill
