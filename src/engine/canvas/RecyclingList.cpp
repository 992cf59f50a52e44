/*
 * Shows a list of equal rows while keeping nodes only for those in view. The first child of the
 * content is the hidden template: its size gives the distance from row to row, and the content is
 * made long enough for all of them. After the base class has moved the content in a late update,
 * ShowVisible gives cells whose rows have left the view to rows that have entered it. Cell::index
 * is the one link between a node and its row, so resetting it is enough to have a cell filled
 * again.
 */
#include "engine/base/errors/ErrorBorder.h"
#include "engine/canvas/Scrolling.h"

namespace fernhill::engine {

void RecyclingList::SetVertical(bool vertical)
{
    SetAxes(!vertical, vertical);
    Measure();
}

void RecyclingList::SetSpacing(float spacing, Edges padding)
{
    m_spacing = spacing;
    m_padding = padding;
    Measure();
}

void RecyclingList::SetCount(int count, Fill fill)
{
    m_count = std::max(0, count);
    m_fill = std::move(fill);
    // Measure comes first, as ShowVisible works out the rows from the box of the content.
    Measure();
    RefreshVisible();
}

void RecyclingList::RefreshVisible()
{
    // No row has the index -1, so ShowVisible counts each of these cells as free and fills it
    // again, with its node kept.
    for (Cell& cell : m_cells)
        cell.index = -1;
    ShowVisible();
}

bool RecyclingList::Prepare()
{
    if (m_template)
        return true;
    const Ref<Node> content = Content();
    m_template = content ? content->Child(0) : nullptr;
    if (!m_template)
        return false;
    // Read once: as long as the template is there, later calls return above, and a new size of it
    // doesn't change the rows.
    m_cellSize = m_template->GetOrAdd<RectTransform>().Size();
    m_template->SetActive(false);
    return true;
}

void RecyclingList::Measure()
{
    if (!Prepare())
        return;
    const float around = IsVertical() ? m_padding.top + m_padding.bottom : m_padding.left + m_padding.right;
    // No spacing follows the last row: 10 rows of 80 with spacing 10 and 20 of padding in all take
    // 20 + 900 - 10 = 910.
    const float length = around + (m_count > 0 ? float(m_count) * Pitch() - m_spacing : 0);

    // Anchors the content to the start of the view, so that it stays there when its length changes.
    RectTransform& rect = ContentRect();
    const Vec2 size = rect.Size(), beginning{0, 1};
    const Vec2 min = IsVertical() ? Vec2{0, 1} : Vec2{0, 0}, max = IsVertical() ? Vec2{1, 1} : Vec2{0, 1};
    // Tested first because the reset below moves the list back to its beginning, which a mere
    // change of length must not do.
    if (rect.Pivot() != beginning || rect.AnchorMin() != min || rect.AnchorMax() != max) {
        rect.SetPivot(beginning);
        rect.SetAnchors(min, max);
        rect.SetSizeDelta({});
        rect.SetAnchoredPosition({});
    }
    rect.SetSize(IsVertical() ? Vec2{rect.Size().x, length} : Vec2{length, rect.Size().y});
    if (rect.Size() != size) {
        for (Cell& cell : m_cells) {
            if (cell.node && cell.index >= 0)
                Put(cell, cell.index);
        }
    }
}

// Along the list a cell stands at its row; across it, it keeps the place it has in the layout.
void RecyclingList::Put(Cell& cell, int index)
{
    cell.index = index;
    RectTransform& rect = cell.node->GetOrAdd<RectTransform>();
    Vec2 min = rect.AnchorMin(), max = rect.AnchorMax(), at = rect.AnchoredPosition();
    const float from = float(index) * Pitch();
    if (IsVertical()) {
        min.y = max.y = 1;
        // Rows go down from the top edge and the pivot lies inside the cell: with top padding 20,
        // pitch 90, height 80 and pivot 0.5, row 2 gets -(20 + 180 + 40) = -240.
        at.y = -(m_padding.top + from + m_cellSize.y * (1 - rect.Pivot().y));
    } else {
        min.x = max.x = 0;
        at.x = m_padding.left + from + m_cellSize.x * rect.Pivot().x;
    }
    rect.SetAnchors(min, max);
    rect.SetSize(IsVertical() ? Vec2{rect.Size().x, m_cellSize.y} : Vec2{m_cellSize.x, rect.Size().y});
    rect.SetAnchoredPosition(at);
}

void RecyclingList::OnLateUpdate()
{
    ScrollView::OnLateUpdate();
    ShowVisible();
}

// Reuses cells that have left the view for the rows that have entered it. The callback that fills a cell may change
// this list.
void RecyclingList::ShowVisible(bool mayRepeat)
{
    // A call out of the fill callback is only noted; the pass that is running repeats itself when
    // it is done.
    if (m_filling)
        m_again = true;
    if (m_filling || !Prepare())
        return;
    const Box view = View(), content = ContentBox();
    const float start = IsVertical() ? content.Top() - view.Top() - m_padding.top : view.x - content.x - m_padding.left;
    const float pitch = std::max(1.0f, Pitch());
    // With pitch 90, spacing 10, start 175 and a view of 300, first is floor(185 / 90) = 2, since
    // row 1 ends at 170, and last is ceil(475 / 90) - 1 = 5, which begins at 450.
    const int first = std::max(0, int(std::floor((start + m_spacing) / pitch)));
    const int last = std::min(m_count - 1, int(std::ceil((start + Along(view.Size())) / pitch)) - 1);

    const auto isFree = [&](const Cell& cell) { return cell.index < first || cell.index > last; };
    std::erase_if(m_cells, [](const Cell& cell) { return !cell.node; });
    const Ref<RecyclingList> self = *this;
    m_filling = true;
    for (int row = first; row <= last && self; ++row) {
        auto cell = std::find_if(m_cells.begin(), m_cells.end(), [&](const Cell& c) { return c.index == row; });
        if (cell != m_cells.end())
            continue;
        cell = std::find_if(m_cells.begin(), m_cells.end(), isFree);
        if (cell == m_cells.end())
            cell = m_cells.insert(cell, {m_template->Copy(Content())});
        Put(*cell, row);
        const Ref<Node> node = cell->node;
        node->SetActive(true);
        // The callback is copied because it may call SetCount, which replaces m_fill while it
        // runs.
        if (m_fill && node)
            Guarded("List", [&, fill = m_fill] { fill(row, *node); });
    }
    if (!self)
        return;
    m_filling = false;
    // The second pass may not repeat, or a callback that changes the list at each call would keep
    // this going for ever.
    if (std::exchange(m_again, false) && mayRepeat) {
        ShowVisible(false); // filling a cell has changed the list
        return;
    }
    // Hidden only now, so that a cell that was reused above isn't switched off and on again.
    for (Cell& cell : m_cells) {
        if (cell.node && isFree(cell)) {
            cell.index = -1;
            cell.node->SetActive(false);
        }
    }
}

void RecyclingList::ScrollToIndex(int index, float seconds)
{
    if (!Prepare())
        return;
    const Box view = View(), content = ContentBox();
    const float room = Along(content.Size()) - Along(view.Size());
    // Row 5 at pitch 90, with content of 910 in a view of 300, gives 450 / 610 = 0.74; row 9 would
    // give more than 1 and stops at the end.
    const float share = room <= 0 ? 0 : std::clamp(float(index) * Pitch() / room, 0.0f, 1.0f);
    const Vec2 to = IsVertical() ? Vec2{0, 1 - share} : Vec2{share, 0};
    if (seconds > 0) {
        ScrollTo(to, seconds);
    } else {
        StopMoving();
        SetNormalizedPosition(to);
        ShowVisible();
    }
}

Ref<Node> RecyclingList::VisibleCell(int index) const
{
    for (const Cell& cell : m_cells) {
        // Idle cells hold -1, so without the second test a negative index would find one of them.
        if (cell.index == index && index >= 0)
            return cell.node;
    }
    return {};
}

} // namespace fernhill::engine
