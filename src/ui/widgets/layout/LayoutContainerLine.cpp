/*
 * Places the active children of a rectangle one after another and fits the rectangle to them.
 * Refresh walks the children twice through ForEachPlace: first to count and measure, then to move
 * them.
 */
#include "ui/widgets/layout/LayoutContainerLine.h"

namespace fernhill {

namespace {

constexpr float SlideSeconds = 0.3f;

bool IsAt(const RectTransform& child, Vec2 place)
{
    return (child.AnchoredPosition() - place).Length() < 1e-5f;
}

} // namespace

LayoutContainerLine::LayoutContainerLine(RectTransform& content, Axis axis, float padding, float spacing,
                                         bool fitterSize)
    : m_content(content),
      m_axis(axis),
      m_padding(padding),
      m_spacing(spacing),
      m_fitterSize(fitterSize),
      m_defaultSize(content.Size())
{
}

// Gives each child its place; returns where the last one ends.
template <class F>
float LayoutContainerLine::ForEachPlace(F&& use) const
{
    // With a padding of 10, a spacing of 5 and children 100 and 60 long, the middles are 65 and
    // 150 and the end is 180. Refresh adds the closing padding, which makes 190.
    float end = m_padding;
    for (Node* node : m_content->GetNode().Children()) {
        RectTransform* const child = node->IsActive() ? node->Rect() : nullptr;
        if (!child)
            continue;
        const float length = m_axis == Axis::Horizontal ? child->SizeDelta().x : child->SizeDelta().y;
        end += length + m_spacing;
        const float middle = end - length / 2;
        use(*child, m_axis == Axis::Horizontal ? Vec2{middle, 0} : Vec2{0, middle});
    }
    return end;
}

void LayoutContainerLine::Refresh(float duration)
{
    int count = 0;
    const float end = ForEachPlace([&](RectTransform&, Vec2) { ++count; });
    // Without active children the content shrinks to nothing, even if its size is otherwise kept.
    Vec2 size = count > 0 ? m_defaultSize : Vec2();
    if (count > 0 && m_fitterSize)
        (m_axis == Axis::Horizontal ? size.x : size.y) = end + m_padding;
    m_content->SetSize(size);

    // Finds the slides by the id that MoveTo gives them. Without this, an old slide would go on
    // pulling a child to its former place.
    Tween::KillAll(*this); // who still slides goes on from where it is
    // Only the sign of the duration matters; a slide takes SlideSeconds.
    ForEachPlace([&](RectTransform& child, Vec2 place) { MoveTo(child, place, duration > 0); });
}

void LayoutContainerLine::MoveTo(RectTransform& child, Vec2 place, bool slides)
{
    if (IsAt(child, place))
        return;
    if (slides && !IsAt(child, DEFAULT_POSITION))
        m_tween = Tween::AnchoredPosition(child.GetNode(), place, SlideSeconds).SetEase(Ease::OutQuad).SetId(*this);
    else
        child.SetAnchoredPosition(place);
}

} // namespace fernhill
