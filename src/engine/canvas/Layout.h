#pragma once

#include "engine/canvas/Canvas.h"

namespace fernhill::engine {

enum class Anchor { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
ENUM_NAMES(Anchor, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

// Where an anchor lies in a rectangle: 0 = left or bottom, 1 = right or top.
Vec2 ShareOf(Anchor anchor);

// Arranges the active children of its node; runs in the Layout stage, only where something changed.
// Children without a rectangle and those that a LayoutElement excludes are not moved.
class LayoutGroup : public Component {
public:
    void RebuildNow(); // at once, children first
    static void RebuildNow(Node& branch);
    virtual Vec2 ContentSize() const = 0;
    virtual void Arrange() = 0;

protected:
    struct Child {
        RectTransform* rect;
        Vec2 size;     // preferred
        bool fixed[2]; // has an explicit preferred width, height
    };
    std::vector<Child> Arranged(bool stretchWidth = false, bool stretchHeight = false) const;
    static void Place(RectTransform& rect, Box box); // y from the top of the group
    void Changed();                                  // a setting of the group has changed

    void OnEnable() override;
    void OnDisable() override;

private:
    COMPONENT(LayoutGroup, Component)
};

// A row or a column.
class LineLayout final : public LayoutGroup {
public:
    bool IsVertical() const { return m_vertical; }
    void SetVertical(bool vertical);
    float Spacing() const { return m_spacing; }
    void SetSpacing(float spacing);
    Edges Padding() const { return m_padding; }
    void SetPadding(Edges padding);
    void SetAlign(Anchor align);
    void SetStretch(bool width, bool height); // children without a preferred size share the free space
    Vec2 ContentSize() const override;
    void Arrange() override;

private:
    COMPONENT(LineLayout, LayoutGroup, FIELD(m_vertical, "vertical"), FIELD(m_spacing, "spacing"),
              FIELD(m_padding, "padding"), FIELD(m_align, "align"), FIELD(m_stretchWidth, "stretchWidth"),
              FIELD(m_stretchHeight, "stretchHeight"))
    bool m_vertical = false, m_stretchWidth = false, m_stretchHeight = false;
    float m_spacing = 0;
    Edges m_padding;
    Anchor m_align = Anchor::TopLeft;
};

// Cells of one size, row by row; an incomplete last row follows the alignment.
class GridLayout final : public LayoutGroup {
public:
    void SetCell(Vec2 size, Vec2 spacing);
    void SetColumns(int columns); // 0 = as many as fit
    void SetAlign(Anchor align);
    Vec2 ContentSize() const override;
    void Arrange() override;

private:
    COMPONENT(GridLayout, LayoutGroup, FIELD(m_cell, "cell"), FIELD(m_spacing, "spacing"), FIELD(m_columns, "columns"),
              FIELD(m_padding, "padding"), FIELD(m_align, "align"))
    int Columns(size_t children) const;

    Vec2 m_cell{100, 100}, m_spacing;
    int m_columns = 0;
    Edges m_padding;
    Anchor m_align = Anchor::TopLeft;
};

// A child's preferred size, or its exclusion from the parent's layout.
class LayoutElement final : public Component {
public:
    bool IsIgnored() const { return m_ignored; }
    void SetIgnored(bool ignored);
    Vec2 Preferred() const { return m_preferred; } // negative = none
    void SetPreferred(Vec2 size);

private:
    COMPONENT(LayoutElement, Component, FIELD(m_ignored, "ignored"), FIELD(m_preferred, "preferred"))
    void OnEnable() override;
    void OnDisable() override;
    bool m_ignored = false;
    Vec2 m_preferred{-1, -1};
};

// Makes its node as large as its content: text, picture or arranged children.
class SizeFitter final : public Component {
public:
    void SetAxes(bool width, bool height);
    void FitNow();

private:
    COMPONENT(SizeFitter, Component, FIELD(m_width, "width"), FIELD(m_height, "height"))
    void OnEnable() override;
    void OnDisable() override;
    bool m_width = true, m_height = true;
};

} // namespace fernhill::engine
