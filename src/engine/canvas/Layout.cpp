/*
 * Works out the sizes and places of children in rows, columns and grids, and fits rectangles to
 * their contents. Groups and fitters sign on with the CanvasTree while enabled, and changes are
 * reported to it through Resized. Arranged collects the children that take part and their sizes;
 * ContentSize adds them up, and Arrange hands each child a box through Place. Those boxes are
 * measured from the parent's upper left corner with y downwards, and only Place converts them to
 * the upward axis of rectangles.
 */
#include "engine/canvas/Layout.h"

#include "engine/canvas/CanvasTree.h"
#include "engine/canvas/Graphic.h"

namespace fernhill::engine {
namespace {

// How large the contents of a node want to be; none when it has no contents of its own.
std::optional<Vec2> ContentsOf(const Node& node, std::optional<float> width = {})
{
    // A group is asked before a graphic, so a panel with both a background and a layout is as
    // large as its children need, not as its picture.
    if (const Ref<LayoutGroup> group = node.Get<LayoutGroup>(); group && group->IsEnabled())
        return group->ContentSize();
    // With a width given, a graphic answers with the height it needs at that width, as wrapped
    // text does.
    if (const Ref<Graphic> graphic = node.Get<Graphic>(); graphic && graphic->IsEnabled())
        return width ? Vec2{*width, graphic->HeightFor(*width)} : graphic->NaturalSize();
    return {};
}

} // namespace

// Anchors count row by row from the upper left, three to a row. Number 5 gives x = 2 / 2 = 1 and y
// = 1 - 1 / 2 = 0.5, the middle of the right edge; y is 1 at the top. The division by 3 must stay
// a whole-number one.
Vec2 ShareOf(Anchor anchor)
{
    return {float(int(anchor) % 3) / 2, 1 - float(int(anchor) / 3) / 2};
}

// ---- What all groups share

void LayoutGroup::OnEnable()
{
    CanvasTree::Of(GetWorld()).Add(*this);
}

void LayoutGroup::OnDisable()
{
    CanvasTree::Of(GetWorld()).Remove(*this);
}

// The setters of lines and grids end here. It reports the node to the tree and moves nothing
// itself.
void LayoutGroup::Changed()
{
    CanvasTree::Of(GetWorld()).Resized(GetNode());
}

void LayoutGroup::RebuildNow()
{
    RebuildNow(GetNode());
}

void LayoutGroup::RebuildNow(Node& branch)
{
    CanvasTree::Of(branch.GetWorld()).Rebuild(branch);
}

std::vector<LayoutGroup::Child> LayoutGroup::Arranged(bool stretchWidth, bool stretchHeight) const
{
    std::vector<Child> children;
    for (Node* node : GetNode().Children()) {
        RectTransform* rect = node->Rect();
        if (!rect || !node->IsActive())
            continue;
        const Ref<LayoutElement> element = node->Get<LayoutElement>();
        // A disabled element counts as absent: neither its ignoring nor its preferred size
        // applies.
        const bool wishes = element && element->IsEnabled();
        if (wishes && element->IsIgnored())
            continue;

        // Stretching overwrites a child's size, so the size that its contents need is taken instead.
        Child child{rect, rect->Size(), {}};
        if (stretchWidth || stretchHeight) {
            const Vec2 contents = ContentsOf(*node).value_or(Vec2());
            if (stretchWidth)
                child.size.x = contents.x;
            if (stretchHeight)
                child.size.y = contents.y;
        }
        // A negative value means no wish, and each axis stands alone: {80, -1} fixes the width at
        // 80 and leaves the height as found above. Zero is a real wish. `fixed` keeps LineLayout
        // from stretching that axis.
        if (wishes && element->Preferred().x >= 0)
            child.size.x = element->Preferred().x, child.fixed[0] = true;
        if (wishes && element->Preferred().y >= 0)
            child.size.y = element->Preferred().y, child.fixed[1] = true;
        children.push_back(child);
    }
    return children;
}

void LayoutGroup::Place(RectTransform& rect, Box box)
{
    // Both anchors sit in the parent's upper left corner, so the size delta is the size itself and
    // the position does not depend on the parent's size.
    constexpr Vec2 top{0, 1};
    if (rect.AnchorMin() != top || rect.AnchorMax() != top)
        rect.SetAnchors(top, top);
    if (rect.SizeDelta() != box.Size())
        rect.SetSizeDelta(box.Size());
    const Vec2 pivot = rect.Pivot();
    // The position is that of the pivot. A box at 10, 20 of 100 x 40 with a centred pivot gives
    // {60, -40}.
    const Vec2 position{box.x + box.width * pivot.x, -box.y - box.height * (1 - pivot.y)};
    if (rect.AnchoredPosition() != position)
        rect.SetAnchoredPosition(position);
}

// ---- Rows and columns

void LineLayout::SetVertical(bool vertical)
{
    m_vertical = vertical;
    Changed();
}

void LineLayout::SetSpacing(float spacing)
{
    m_spacing = spacing;
    Changed();
}

void LineLayout::SetPadding(Edges padding)
{
    m_padding = padding;
    Changed();
}

void LineLayout::SetAlign(Anchor align)
{
    m_align = align;
    Changed();
}

void LineLayout::SetStretch(bool width, bool height)
{
    m_stretchWidth = width;
    m_stretchHeight = height;
    Changed();
}

// Three children 50 wide with a spacing of 10 and a padding of 5 at both ends need 150 + 20 + 10 =
// 180. Without children only the padding remains.
Vec2 LineLayout::ContentSize() const
{
    float along = 0, across = 0;
    const std::vector<Child> children = Arranged(m_stretchWidth, m_stretchHeight);
    for (const Child& child : children) {
        along += m_vertical ? child.size.y : child.size.x;
        across = std::max(across, m_vertical ? child.size.x : child.size.y);
    }
    if (!children.empty())
        along += m_spacing * float(children.size() - 1);
    const Vec2 size = m_vertical ? Vec2{across, along} : Vec2{along, across};
    return {size.x + m_padding.left + m_padding.right, size.y + m_padding.top + m_padding.bottom};
}

void LineLayout::Arrange()
{
    std::vector<Child> children = Arranged(m_stretchWidth, m_stretchHeight);
    if (children.empty())
        return;
    const Vec2 whole = GetNode().Rect() ? GetNode().Rect()->Size() : Vec2();
    const Vec2 inner{whole.x - m_padding.left - m_padding.right, whole.y - m_padding.top - m_padding.bottom};
    const Vec2 share = ShareOf(m_align);

    // `along` and `across` read one axis of a pair, whichever way the line runs.
    const int along = m_vertical ? 1 : 0, across = 1 - along;
    const auto part = [](auto& v, int axis) -> auto& { return axis == 0 ? v.x : v.y; };
    const bool stretch[] = {m_stretchWidth, m_stretchHeight};

    // Spacing is taken off first, since stretching must not eat into it.
    float used = m_spacing * float(children.size() - 1);
    int flexible = 0;
    for (const Child& child : children) {
        if (stretch[along] && !child.fixed[along])
            ++flexible;
        else
            used += part(child.size, along);
    }
    float free = part(inner, along) - used;
    if (flexible > 0) {
        // With 300 inside, a spacing of 10, one child fixed at 80 and two flexible ones, 100 is
        // used and each flexible child gets 100. When there is too little room they shrink to
        // zero, not below.
        const float each = std::max(0.0f, free / float(flexible));
        for (Child& child : children) {
            // `flexible` is above zero only if this axis stretches, so checking `fixed` is enough
            // here.
            if (!child.fixed[along])
                part(child.size, along) = each;
        }
        free = 0;
    }

    // Offsets grow downwards while share.y grows upwards, hence the 1 - share.y. Without flexible
    // children `free` may be negative; a centred line then sticks out equally at both ends.
    float at = free * (m_vertical ? 1 - share.y : share.x);
    for (Child& child : children) {
        // Across the line there is nothing to divide: a stretched child takes the full inner size.
        if (stretch[across] && !child.fixed[across])
            part(child.size, across) = part(inner, across);
        const float beside = (part(inner, across) - part(child.size, across)) * (m_vertical ? share.x : 1 - share.y);
        const Vec2 corner = m_vertical ? Vec2{beside, at} : Vec2{at, beside};
        Place(*child.rect, {m_padding.left + corner.x, m_padding.top + corner.y, child.size.x, child.size.y});
        at += part(child.size, along) + m_spacing;
    }
}

// ---- Grids

void GridLayout::SetCell(Vec2 size, Vec2 spacing)
{
    m_cell = size;
    m_spacing = spacing;
    Changed();
}

void GridLayout::SetColumns(int columns)
{
    m_columns = columns;
    Changed();
}

void GridLayout::SetAlign(Anchor align)
{
    m_align = align;
    Changed();
}

int GridLayout::Columns(size_t children) const
{
    if (m_columns > 0)
        return m_columns;
    const float width = GetNode().Rect() ? GetNode().Rect()->Size().x - m_padding.left - m_padding.right : 0;
    // The last cell needs no spacing after it, so one spacing is added to the width: 320 with
    // cells of 100 and a spacing of 10 gives 330 / 110 = 3 columns. The 0.01 absorbs rounding, and
    // the lower bound of 1 prevents a division by zero.
    const int fit = int((width + m_spacing.x + 0.01f) / std::max(1.0f, m_cell.x + m_spacing.x));
    // At least 1, because Arrange divides by the result even in a narrow grid.
    return std::clamp(fit, 1, std::max(1, int(children)));
}

Vec2 GridLayout::ContentSize() const
{
    const int count = int(Arranged().size());
    // Rows are rounded up: seven children in three columns make (7 + 2) / 3 = 3. Without children
    // both counts are 0, and the check avoids dividing by zero.
    const int columns = std::min(Columns(size_t(count)), count), rows = columns ? (count + columns - 1) / columns : 0;
    const auto length = [](int cells, float cell, float spacing) {
        return cells > 0 ? float(cells) * (cell + spacing) - spacing : 0;
    };
    return {length(columns, m_cell.x, m_spacing.x) + m_padding.left + m_padding.right,
            length(rows, m_cell.y, m_spacing.y) + m_padding.top + m_padding.bottom};
}

void GridLayout::Arrange()
{
    const std::vector<Child> children = Arranged();
    const int count = int(children.size()), columns = Columns(children.size());
    const Vec2 whole = GetNode().Rect() ? GetNode().Rect()->Size() : Vec2();
    const Vec2 share = ShareOf(m_align), pitch = m_cell + m_spacing;
    // ContentSize already includes the padding, so only the room left over is shared out before
    // the upper padding is added.
    const float top = (whole.y - ContentSize().y) * (1 - share.y) + m_padding.top;
    const float width = whole.x - m_padding.left - m_padding.right;
    for (int i = 0; i < count; ++i) {
        // Each row is aligned by its own number of cells, so a short last row can be centred. One
        // cell of 100 in a width of 320 starts at 110.
        const int row = i / columns, inRow = std::min(columns, count - row * columns);
        const float left = (width - (float(inRow) * pitch.x - m_spacing.x)) * share.x + m_padding.left;
        Place(*children[size_t(i)].rect,
              {left + float(i % columns) * pitch.x, top + float(row) * pitch.y, m_cell.x, m_cell.y});
    }
}

// ---- Wishes

void LayoutElement::OnEnable()
{
    // Arranged heeds only enabled elements, so switching one on or off can change the parent's
    // arrangement and has to be reported.
    CanvasTree::Of(GetWorld()).Resized(GetNode());
}

void LayoutElement::OnDisable()
{
    CanvasTree::Of(GetWorld()).Resized(GetNode());
}

void LayoutElement::SetIgnored(bool ignored)
{
    if (m_ignored == ignored)
        return;
    m_ignored = ignored;
    CanvasTree::Of(GetWorld()).Resized(GetNode());
}

void LayoutElement::SetPreferred(Vec2 size)
{
    if (m_preferred == size)
        return;
    m_preferred = size;
    CanvasTree::Of(GetWorld()).Resized(GetNode());
}

void SizeFitter::OnEnable()
{
    CanvasTree::Of(GetWorld()).Add(*this);
}

void SizeFitter::OnDisable()
{
    CanvasTree::Of(GetWorld()).Remove(*this);
}

void SizeFitter::SetAxes(bool width, bool height)
{
    m_width = width;
    m_height = height;
    CanvasTree::Of(GetWorld()).Resized(GetNode());
}

void SizeFitter::FitNow()
{
    RectTransform* rect = GetNode().Rect();
    if (!rect)
        return;
    // Unless the width is fitted too, the present width is passed on, so that a label's height
    // allows for its line breaks.
    const std::optional<Vec2> contents = ContentsOf(GetNode(), m_width ? std::optional<float>() : rect->Size().x);
    // A node without contents keeps its size instead of collapsing to zero.
    if (!contents)
        return;
    // An axis that is not fitted keeps its present size. The comparison below makes a repeated fit
    // with the same contents write nothing.
    const Vec2 size{m_width ? contents->x : rect->Size().x, m_height ? contents->y : rect->Size().y};
    if (size != rect->Size())
        rect->SetSize(size);
}

} // namespace fernhill::engine
