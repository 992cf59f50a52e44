#pragma once

#include "engine/scene/Component.h"

namespace fernhill::engine {

// Makes a node a rectangle that hangs on its parent's rectangle: anchors are shares of the parent,
// the offset goes from the anchor to the pivot. Setting it places the node at once.
class RectTransform final : public Component {
public:
    Vec2 AnchorMin() const;
    Vec2 AnchorMax() const;
    Vec2 Pivot() const;
    Vec2 AnchoredPosition() const;
    Vec2 SizeDelta() const;              // beyond the anchors; the size when both anchors are one point

    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot);           // the rectangle moves, its offset stays
    void SetAnchoredPosition(Vec2 position);
    void SetSizeDelta(Vec2 size);
    void SetSize(Vec2 size);             // whatever the anchors are
    void Stretch(Edges insets = {});     // fills the parent

    Vec2 Size() const;
    Box LocalBox() const;                // relative to the pivot
    Box WorldBox() const;                // bounds, for upright rectangles exact
    Vec2 WorldCenter() const;

    // The last move of the node or its size; who arranges children listens.
    Signal<> OnSizeChanged;
};

} // namespace fernhill::engine
