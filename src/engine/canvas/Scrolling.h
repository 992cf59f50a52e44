#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/scene/Tween.h"

namespace fernhill::engine {

// A window onto larger content that fingers push, with inertia and soft ends.
class ScrollView : public Component, public TouchTarget {
public:
    Ref<Node> Content() const;                    // the child "Content" unless set
    void SetContent(Ref<Node> content);
    void SetAxes(bool horizontal, bool vertical);

    Vec2 NormalizedPosition() const;              // 0,0 = left bottom; 0,1 = left top
    void SetNormalizedPosition(Vec2 position);
    Tween ScrollTo(Vec2 normalized, float seconds);
    void ScrollTo(const Node& child, float seconds = 0);  // brings a child into the middle
    void StopMoving();
    Vec2 Velocity() const;
    void SetInertia(bool inertia, float deceleration = 0.135f);
    bool IsDragging() const;

    Signal<Vec2> OnMoved;
    Signal<const Finger&> OnDragBegan;            // drags can be watched and passed on
    Signal<const Finger&> OnDragged;
    Signal<const Finger&> OnDragEnded;

    bool OnBeginDrag(const Finger&) override;
    void OnDrag(const Finger&) override;
    void OnEndDrag(const Finger&) override;
    bool OnScroll(Vec2 steps) override;
};

// A scroll view that shows a long list with few cells: nodes are reused and never made again.
// Its first content child is the cell's template.
class RecyclingList final : public ScrollView {
public:
    using Fill = std::function<void(int index, Node& cell)>;
    void SetVertical(bool vertical);
    void SetSpacing(float spacing, Edges padding = {});
    void SetCount(int count, Fill fill);          // fills what is visible
    int Count() const;
    void RefreshVisible();
    void ScrollToIndex(int index, float seconds = 0);
    Ref<Node> VisibleCell(int index) const;
};

// Cells side by side that snap to the middle; each is posed by its distance from it.
class Carousel final : public ScrollView {
public:
    int Selected() const;
    void Select(int index, float seconds = 0.3f);
    void SetPose(std::function<void(Node& cell, float distance)> pose); // distance in cells, signed
    Signal<int> OnSelected;
};

// Whole pages that snap.
class PagedScroller final : public ScrollView {
public:
    int Page() const;
    int PageCount() const;
    void GoTo(int page, float seconds = 0.3f);
    Signal<int> OnPage;
};

} // namespace fernhill::engine
