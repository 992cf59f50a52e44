#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/scene/Tween.h"

namespace fernhill::engine {

// A draggable view of larger content, with inertia and elastic ends. Content smaller than the view is
// placed by its pivot. A drag across its axis goes to an enclosing scroll view with that axis.
class ScrollView : public Component, public TouchTarget {
public:
    ScrollView() : Component(LateUpdates) {}

    Ref<Node> Content() const; // the child "Content" unless set
    void SetContent(Ref<Node> content);
    void SetAxes(bool horizontal, bool vertical);
    bool IsHorizontal() const { return m_horizontal; }
    bool IsVertical() const { return m_vertical; }

    Vec2 NormalizedPosition() const; // 0,0 = left bottom; 0,1 = left top
    void SetNormalizedPosition(Vec2 position);
    Tween ScrollTo(Vec2 normalized, float seconds);
    void ScrollTo(const Node& child, float seconds = 0); // brings a child into the middle
    void StopMoving();
    bool Catch(); // stops it; true when it was so fast that the touch is no tap
    Vec2 Velocity() const { return m_velocity; }
    void SetInertia(bool inertia, float deceleration = 0.135f); // what is left of the speed after a second
    bool IsDragging() const { return m_dragging; }

    Signal<Vec2> OnMoved;
    Signal<const Finger&> OnDragBegan; // drags can be watched and passed on
    Signal<const Finger&> OnDragged;
    Signal<const Finger&> OnDragEnded;

    bool OnBeginDrag(const Finger&) override;
    void OnDrag(const Finger&) override;
    void OnEndDrag(const Finger&) override;
    bool OnScroll(Vec2 steps) override;

protected:
    RectTransform& ContentRect() const;
    Box View() const; // both in the space of the content's parent
    Box ContentBox() const;
    void MoveContent(Vec2 by);
    // How far the content, moved by `by`, would lie beyond its ends.
    Vec2 Beyond(Vec2 by = {}) const;

    void OnDisable() override; // call these when overriding them
    void OnLateUpdate() override;

private:
    COMPONENT(ScrollView, Component, FIELD(m_content, "content"), FIELD(m_horizontal, "horizontal"),
              FIELD(m_vertical, "vertical"), FIELD(m_inertia, "inertia"), FIELD(m_deceleration, "deceleration"))
    Vec2 OnAxes(Vec2 v) const { return {m_horizontal ? v.x : 0, m_vertical ? v.y : 0}; }

    mutable Ref<Node> m_content;
    bool m_horizontal = false, m_vertical = true, m_inertia = true;
    float m_deceleration = 0.135f;

    bool m_dragging = false, m_moving = false;
    Vec2 m_grabbed; // the content's position under the finger, before elasticity
    Vec2 m_velocity, m_last;
    Tween m_tween;
};

// A scroll view that shows a long list with few cells: nodes are reused and never made again.
// Its first content child is the cell's template.
class RecyclingList final : public ScrollView {
public:
    using Fill = std::function<void(int index, Node& cell)>;
    void SetVertical(bool vertical);
    void SetSpacing(float spacing, Edges padding = {});
    void SetCount(int count, Fill fill); // fills what is visible
    int Count() const { return m_count; }
    void RefreshVisible();
    void ScrollToIndex(int index, float seconds = 0); // brings it to the beginning, as far as the end allows
    Ref<Node> VisibleCell(int index) const;

private:
    COMPONENT(RecyclingList, ScrollView, FIELD(m_spacing, "spacing"), FIELD(m_padding, "padding"))
    struct Cell {
        Ref<Node> node;
        int index = -1; // -1 = idle
    };
    void OnLateUpdate() override;
    bool Prepare(); // finds the template; false without one
    void Measure(); // makes the content as long as all rows
    void ShowVisible(bool mayRepeat = true);
    void Put(Cell& cell, int index);
    float Along(Vec2 v) const { return IsVertical() ? v.y : v.x; }
    float Pitch() const { return Along(m_cellSize) + m_spacing; }

    float m_spacing = 0;
    Edges m_padding;
    int m_count = 0;
    Fill m_fill;
    Ref<Node> m_template;
    Vec2 m_cellSize;
    std::vector<Cell> m_cells;
    bool m_filling = false, m_again = false;
};

// A row of slots that snaps one of them to the middle.
class SnappingView : public ScrollView {
protected:
    enum class Kind { Cells, Pages }; // pages take the view's size, and a flick turns one of them
    explicit SnappingView(Kind kind);

    int Places() const { return m_places; }
    int Place() const { return m_place; }
    void Go(int place, float seconds);
    virtual void Chosen(int place) = 0;
    virtual void Pose(Node& cell, float distance) { (void)cell, (void)distance; } // signed, in slots

    void OnLateUpdate() override;

    float m_spacing = 0;

private:
    COMPONENT(SnappingView, ScrollView, FIELD(m_spacing, "spacing"))
    void OnEndDrag(const Finger& finger) override;
    void Arrange();
    void PoseAll(bool always);
    float PlaceAtMiddle() const;

    Kind m_kind;
    int m_places = 0, m_place = 0;
    float m_pitch = 1, m_posedAt = -1;
};

// Cells side by side that snap to the middle; each is posed by its distance from it.
class Carousel final : public SnappingView {
public:
    Carousel() : SnappingView(Kind::Cells) {}
    int Selected() const { return Place(); }
    void Select(int index, float seconds = 0.3f) { Go(index, seconds); }
    void SetPose(std::function<void(Node& cell, float distance)> pose); // distance in cells, signed
    Signal<int> OnSelected;

private:
    COMPONENT(Carousel, SnappingView)
    void Chosen(int place) override { OnSelected(place); }
    void Pose(Node& cell, float distance) override;

    std::function<void(Node& cell, float distance)> m_pose;
};

// Whole pages that snap.
class PagedScroller final : public SnappingView {
public:
    PagedScroller() : SnappingView(Kind::Pages) {}
    int Page() const { return Place(); }
    int PageCount() const { return Places(); }
    void GoTo(int page, float seconds = 0.3f) { Go(page, seconds); }
    Signal<int> OnPage;

private:
    COMPONENT(PagedScroller, SnappingView)
    void Chosen(int place) override { OnPage(place); }
};

} // namespace fernhill::engine
