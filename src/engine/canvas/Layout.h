#pragma once

#include "engine/canvas/Canvas.h"

namespace fernhill::engine {

enum class Anchor { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

// Arranges the active children of its node; runs in the Layout stage, only where something changed.
class LayoutGroup : public Component {
public:
    void RebuildNow();                              // at once, children first
    static void RebuildNow(Node& branch);
    virtual Vec2 ContentSize() const = 0;
    virtual void Arrange() = 0;
};

// A row or a column.
class LineLayout final : public LayoutGroup {
public:
    void SetVertical(bool vertical);
    void SetSpacing(float spacing);
    void SetPadding(Edges padding);
    void SetAlign(Anchor align);
    void SetStretch(bool width, bool height);       // children get the free space
    Vec2 ContentSize() const override;
    void Arrange() override;
};

class GridLayout final : public LayoutGroup {
public:
    void SetCell(Vec2 size, Vec2 spacing);
    void SetColumns(int columns);                   // 0 = as many as fit
    void SetPadding(Edges padding);
    void SetAlign(Anchor align);
    Vec2 ContentSize() const override;
    void Arrange() override;
};

// The size a child wishes, or that it stays out of its parent's arrangement.
class LayoutElement final : public Component {
public:
    bool IsIgnored() const;
    void SetIgnored(bool ignored);
    Vec2 Preferred() const;                         // negative = no wish
    void SetPreferred(Vec2 size);
};

// Makes its node as large as its content: text, picture or arranged children.
class SizeFitter final : public Component {
public:
    void SetAxes(bool width, bool height);
    void FitNow();
};

} // namespace fernhill::engine
