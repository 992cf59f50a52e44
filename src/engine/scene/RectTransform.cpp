/*
 * Keeps a node's position and its rectangle's size in step with the parent's rectangle. The
 * setters store their input and call FollowParent, which works out place and size; when the size
 * changes, it runs on the child rectangles too. m_size is the stored result that children measure
 * themselves by, so a parent has to be settled before its children.
 */
#include "engine/scene/RectTransform.h"

#include "engine/scene/World.h"

namespace fernhill::engine {

void RectTransform::OnAttach()
{
    Node& node = GetNode();
    if (node.m_rect)
        throw GameError("\"" + node.Name() + "\" has a rectangle already");
    node.m_rect = this;
    // Takes the offset from where the node stands, so that FollowParent keeps it there. The other
    // way round, the node would jump to its stored offset.
    FollowNode();
    FollowParent();
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max)
{
    m_anchorMin = min;
    m_anchorMax = max;
    FollowParent();
}

void RectTransform::SetPivot(Vec2 pivot)
{
    if (pivot == m_pivot)
        return;
    m_pivot = pivot;
    FollowParent();
    // Children measure from this pivot, but FollowParent reaches them only when the size changes,
    // which a new pivot doesn't do.
    MoveChildren();
    GetWorld().Touch();
}

void RectTransform::SetAnchoredPosition(Vec2 position)
{
    m_anchoredPosition = position;
    FollowParent();
}

void RectTransform::SetSizeDelta(Vec2 size)
{
    m_sizeDelta = size;
    FollowParent();
}

void RectTransform::SetSize(Vec2 size)
{
    // FollowParent's size formula solved for the delta: with anchors 0 to 1 in a parent 400 wide,
    // a width of 300 gives -100.
    SetSizeDelta(size - (m_anchorMax - m_anchorMin) * ParentSize());
}

void RectTransform::Stretch(Edges insets)
{
    m_anchorMin = {0, 0};
    m_anchorMax = {1, 1};
    m_sizeDelta = {-insets.left - insets.right, -insets.top - insets.bottom};
    // With insets of 10 left and 30 right and the pivot at 0.5, the offset is -10 and the delta
    // -40. In a parent 200 wide that covers 10 to 170.
    m_anchoredPosition = {Lerp(insets.left, -insets.right, m_pivot.x), Lerp(insets.bottom, -insets.top, m_pivot.y)};
    FollowParent();
}

Box RectTransform::LocalBox() const
{
    return {-m_pivot.x * m_size.x, -m_pivot.y * m_size.y, m_size.x, m_size.y};
}

Box RectTransform::WorldBox() const
{
    const Box box = LocalBox();
    const Matrix& place = GetNode().ToWorld();
    double low[2] = {HUGE_VAL, HUGE_VAL}, high[2] = {-HUGE_VAL, -HUGE_VAL};
    for (const Vec2 corner : {Vec2{box.x, box.y}, {box.Right(), box.y}, {box.x, box.Top()}, {box.Right(), box.Top()}}) {
        double at[3];
        place.Apply(corner.x, corner.y, 0, at);
        for (int axis = 0; axis < 2; ++axis) {
            low[axis] = std::min(low[axis], at[axis]);
            high[axis] = std::max(high[axis], at[axis]);
        }
    }
    return {float(low[0]), float(low[1]), float(high[0] - low[0]), float(high[1] - low[1])};
}

Vec2 RectTransform::WorldCenter() const
{
    return GetNode().ToWorld(LocalBox().Center());
}

Vec2 RectTransform::ParentSize() const
{
    const Node* parent = GetNode().m_parent;
    return parent && parent->m_rect ? parent->m_rect->m_size : Vec2();
}

Vec2 RectTransform::AnchorPoint() const
{
    const Node* parent = GetNode().m_parent;
    if (!parent || !parent->m_rect)
        return {};
    const Vec2 share{Lerp(m_anchorMin.x, m_anchorMax.x, m_pivot.x), Lerp(m_anchorMin.y, m_anchorMax.y, m_pivot.y)};
    // Counted from the parent's pivot, the origin of its children: anchors at 1, pivot 0.5 and
    // width 200 give 100.
    return (share - parent->m_rect->m_pivot) * parent->m_rect->m_size;
}

void RectTransform::FollowNode()
{
    m_anchoredPosition = Vec2(GetNode().m_position) - AnchorPoint();
}

void RectTransform::FollowParent()
{
    Node& node = GetNode();
    const Vec2 position = AnchorPoint() + m_anchoredPosition;
    if (position != Vec2(node.m_position))
        node.MoveTo({position.x, position.y, node.m_position.z});

    const Vec2 size = (m_anchorMax - m_anchorMin) * ParentSize() + m_sizeDelta;
    if (size == m_size)
        return;
    // Stored before MoveChildren, because the children read it through ParentSize.
    m_size = size;
    MoveChildren();
    if (node.m_activeInTree)
        GetWorld().Touch();
    GetWorld().SizeChanged(node);
    OnSizeChanged();
}

void RectTransform::MoveChildren()
{
    for (Node* child : GetNode().m_children.View()) {
        // Listeners to OnSizeChanged may change the children during this loop. The view still
        // lists a child that has left, hence the check of its parent.
        if (child->m_rect && child->m_parent == &GetNode())
            child->m_rect->FollowParent();
    }
}

} // namespace fernhill::engine
