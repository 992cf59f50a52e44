#pragma once

#include "engine/canvas/Layout.h"
#include "engine/canvas/Scrolling.h"
#include "framework/Engine.h"
#include "ui/screen/WideWindow.h"

#include <deque>

namespace fernhill {

// The cells of a grid: copies of its first child, named "Pattern_0", "Pattern_1" ..., each wrapped in a Cell (a
// UIBase). They are made when first needed and then reused.
template <class Cell>
class CellGrid {
public:
    // Calls fill(cell, index) for so many cells and hides the others.
    template <class Fill>
    void Show(Node& grid, int count, Fill&& fill)
    {
        const Ref<Node> pattern = grid.Child(0);
        pattern->SetActive(false);
        while (int(m_cells.size()) < count) {
            Node& copy = pattern->Copy(grid);
            copy.SetName(pattern->Name() + "_" + std::to_string(m_cells.size()));
            m_cells.emplace_back(copy);
        }
        for (int i = 0; i < int(m_cells.size()); ++i) {
            m_cells[size_t(i)].GetObject()->SetActive(i < count);
            if (i < count)
                fill(m_cells[size_t(i)], i);
        }
    }

    auto begin() { return m_cells.begin(); }
    auto end() { return m_cells.end(); }

private:
    std::deque<Cell> m_cells; // never moved
};

// Makes the page around a filled list as high as the list's rows, up to the height at which it has to scroll. On a
// landscape screen with two columns it keeps its height.
inline void FitPageToList(ScrollView& list, bool moveToEnd = false)
{
    constexpr float MaxListHeight = 1250; // five rows and a half: the next one peeps in
    const Ref<Node> content = list.Content();
    LayoutGroup::RebuildNow(*content);
    RectTransform& page = *list.GetNode().Parent()->Rect();
    if (!WideWindow::PlacesParts(page.GetNode())) {
        const float around = page.Size().y - list.GetNode().Rect()->Size().y;
        page.SetSize({page.Size().x, around + std::min(content->Rect()->Size().y, MaxListHeight)});
    }
    list.StopMoving();
    list.SetNormalizedPosition({0, moveToEnd ? 0.0f : 1.0f});
}

} // namespace fernhill
