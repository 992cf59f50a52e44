#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/scene/Component.h"

namespace fernhill::engine {

// Makes its node a rectangle anchored to its parent's rectangle: anchors are fractions of the parent,
// the offset goes from the anchor to the pivot. Setting it places the node at once.
class RectTransform final : public Component {
public:
    Vec2 AnchorMin() const { return m_anchorMin; }
    Vec2 AnchorMax() const { return m_anchorMax; }
    Vec2 Pivot() const { return m_pivot; }
    Vec2 AnchoredPosition() const { return m_anchoredPosition; }
    Vec2 SizeDelta() const { return m_sizeDelta; } // beyond the anchors; the size when both anchors are one point

    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot); // the rectangle moves, its offset stays
    void SetAnchoredPosition(Vec2 position);
    void SetSizeDelta(Vec2 size);
    void SetSize(Vec2 size);         // whatever the anchors are
    void Stretch(Edges insets = {}); // fills the parent

    Vec2 Size() const { return m_size; }
    Box LocalBox() const; // relative to the pivot
    Box WorldBox() const; // bounds, for upright rectangles exact
    Vec2 WorldCenter() const;

    Signal<> OnSizeChanged; // layout groups listen

private:
    friend class Node;
    friend class NodeTemplate;
    COMPONENT(RectTransform, Component, FIELD(m_anchorMin, "anchorMin"), FIELD(m_anchorMax, "anchorMax"),
              FIELD(m_pivot, "pivot"), FIELD(m_anchoredPosition, "at"), FIELD(m_sizeDelta, "size"))

    void OnAttach() override;
    void FollowNode();   // recomputes the offset after the node was moved
    void FollowParent(); // takes size and place from the parent's rectangle
    void MoveChildren(); // those anchored to this rectangle
    Vec2 ParentSize() const;
    Vec2 AnchorPoint() const; // in the parent, where the offset starts

    Vec2 m_anchorMin{0.5f, 0.5f}, m_anchorMax{0.5f, 0.5f}, m_pivot{0.5f, 0.5f};
    Vec2 m_anchoredPosition, m_sizeDelta;
    Vec2 m_size;
};

} // namespace fernhill::engine
