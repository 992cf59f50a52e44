#include "game/board_ui/orders/UIMergeTop.h"

#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/board_ui/orders/UITaskItem.h"

namespace fernhill {

namespace {

constexpr float itemPadding = 10, itemSpacing = 10;
constexpr size_t ButtonsPerColumn = 2, OrdersInView = 2;
constexpr float ShelfPadding = 20, ButtonPitch = 190;
constexpr float Slide = 0.2f, AtOnce = -1; // for LayoutContainerLine::Refresh
constexpr float SecondsPerRow = 0.2f;      // of a scroll from end to end
constexpr float ShortestScroll = 0.15f;    // a shorter one looks like a jump

// The line layouts count a child's place from the parent's edge.
void SetAnchor(Node& node, Vec2 anchor)
{
    node.Rect()->SetAnchors(anchor, anchor);
}

} // namespace

void UIMergeTop::CreateRow()
{
    using Axis = LayoutContainerLine::Axis;
    m_itemContainer.emplace(*content->Rect(), Axis::Horizontal, itemPadding, itemSpacing, true);
    m_columns = {m_buttonContent};
    m_columns.insert(m_columns.end(), m_moreButtonContents.begin(), m_moreButtonContents.end());
    for (const Ref<Node>& column : m_columns)
        m_buttonContainers.emplace_back(*column->Rect(), Axis::Vertical, 0, itemSpacing, false);

    const BoardScreenHub& hub = *BoardScreenHub::Instance;
    CreateEntries(hub.sideEntries, EntryPlace::Side);
    CreateEntries(hub.entriesBeforeOrders, EntryPlace::BeforeOrders);
    CreateEntries(hub.entriesAfterOrders, EntryPlace::AfterOrders);
    CreateEntries(hub.overlayEntries, EntryPlace::Overlay);
}

// ---- Entries

void UIMergeTop::CreateEntries(const BoardScreenHub::PanelEntries& places, EntryPlace place)
{
    for (const auto& create : places) {
        const std::string& path = create.Name();
        if (std::shared_ptr<OrdersPanelEntry> widget = create(*this))
            m_entries.push_back({path.substr(path.rfind('.') + 1), place, std::move(widget)});
    }
}

OrdersPanelEntry* UIMergeTop::FindEntry(std::string_view name) const
{
    const auto found = std::ranges::find(m_entries, name, &Entry::name);
    return found == m_entries.end() ? nullptr : found->widget.get();
}

void UIMergeTop::RefreshEntry(std::string_view name)
{
    if (OrdersPanelEntry* const entry = FindEntry(name))
        entry->Refresh();
}

std::vector<Ref<Node>> UIMergeTop::EntryNodes(EntryPlace place) const
{
    std::vector<Ref<Node>> nodes;
    for (const Entry& entry : m_entries) {
        if (const Ref<Node> node = entry.widget->GetTransform(); node && entry.place == place)
            nodes.push_back(node);
    }
    return nodes;
}

// ---- Sorting

void UIMergeTop::TrySortItem(bool withAnim)
{
    m_needSortItem = true;
    m_sortWithAnim &= withAnim;
}

void UIMergeTop::SetNotUpdate(bool suspended)
{
    const bool wasSuspended = std::exchange(m_bNotUpdate, suspended);
    m_scroll->SetEnabled(!suspended);
    if (wasSuspended && !suspended && Activite()) // the lesson had scrolled to what it showed
        MoveScrollToOrders(true);
}

void UIMergeTop::SortItem()
{
    const auto columns = [this] { return std::ranges::count_if(m_columns, &Node::IsActive); };
    const auto columnsBefore = columns();
    const bool showsOrders = !taskItems.empty() && IsInView(*taskItems.front()->GetObject());
    RefreshAllUsingTaskItem();
    SortTask();
    SetAllSiblingIndex();
    FillButtonColumns();
    m_itemContainer->Refresh(m_sortWithAnim || IsSorting() ? Slide : AtOnce); // a running slide isn't cut short
    m_needSortItem = false;
    m_sortWithAnim = true;
    if (showsOrders && columns() != columnsBefore && State() == UIWindowState::Show) { // they have moved away
        cellToMove = nullptr;
        MoveScrollToOrders(true);
    }
}

// The most complete first. An insertion sort: equal orders keep their places, and nothing is allocated.
void UIMergeTop::SortTask()
{
    for (auto next = taskItems.begin(); next != taskItems.end(); ++next) {
        const auto place = std::ranges::upper_bound(taskItems.begin(), next, (*next)->FinishedPercent(), std::greater(),
                                                    &UITaskItem::FinishedPercent);
        std::rotate(place, next, next + 1);
    }
}

void UIMergeTop::SetAllSiblingIndex()
{
    std::vector<Ref<Node>> row = EntryNodes(EntryPlace::BeforeOrders);
    for (const Cell& cell : taskItems)
        row.push_back(cell->GetObject());
    std::ranges::copy(EntryNodes(EntryPlace::AfterOrders), std::back_inserter(row));

    int index = int(m_columns.size());
    for (const Ref<Node>& node : row) {
        SetAnchor(*node, {0, 0.5f});
        node->SetSiblingIndex(index++);
    }
}

void UIMergeTop::FillButtonColumns()
{
    const float widthBefore = ButtonColumnsWidth();
    std::vector<Ref<Node>> buttons{buildBtn->GetNode(), giftBtn->GetNode(), puzzleBtn->GetNode(), littleBtn->GetNode()};
    std::ranges::copy(EntryNodes(EntryPlace::Side), std::back_inserter(buttons));
    std::erase_if(buttons, [](const Ref<Node>& button) { return !button->IsActive(); });

    for (size_t i = 0; i < buttons.size(); ++i) {
        const Ref<Node>& column = m_columns[std::min(i / ButtonsPerColumn, m_columns.size() - 1)];
        if (buttons[i]->Parent() != column)
            buttons[i]->SetParent(column, Keep::Local);
        buttons[i]->SetAsLastSibling();
        SetAnchor(*buttons[i], {0.5f, 0});
    }
    for (size_t i = 0; i < m_columns.size(); ++i) {
        m_columns[i]->SetActive(i * ButtonsPerColumn < buttons.size());
        m_buttonContainers[i].Refresh(AtOnce);
    }
    const auto extras = std::ranges::count_if(m_extras->GetNode().Children(), &Node::IsActive);
    m_extras->SetColumns(extras == 4 ? 2 : 3);
    m_shelf->SetActive(!buttons.empty());
    m_shelfRoom->SetActive(!buttons.empty());
    RectTransform& shelf = *m_shelf->Rect();
    shelf.SetSize({shelf.Size().x, ShelfPadding + ButtonPitch * float(std::min(buttons.size(), ButtonsPerColumn))});
    KeepOrdersInPlace(ButtonColumnsWidth() - widthBefore);
}

// Of the columns that scroll with the row, and of the room for the one that doesn't.
float UIMergeTop::ButtonColumnsWidth() const
{
    float width = 0;
    for (const Node* const column : content->Children().first(m_columns.size()))
        width += column->IsActive() ? column->Rect()->Size().x + itemSpacing : 0;
    return width;
}

// A column that comes or goes left of the view doesn't push the orders: the row scrolls along.
void UIMergeTop::KeepOrdersInPlace(float widened)
{
    if (widened == 0 || State() != UIWindowState::Show || taskItems.empty() ||
        !IsInView(*taskItems.front()->GetObject()))
        return;
    const auto move = [](RectTransform& part, float by) {
        part.SetAnchoredPosition(part.AnchoredPosition() + Vec2{by, 0});
    };
    move(*content->Rect(), -widened);
    for (const Node* const part : content->Children().subspan(m_columns.size())) {
        if (part->Rect()->AnchoredPosition() != LayoutContainerLine::DEFAULT_POSITION) // it gets its first place
            move(*part->Rect(), widened);
    }
}

// ---- Scrolling

void UIMergeTop::MoveScrollToOrders(bool withAnim, Completion onComplete)
{
    if (taskItems.empty())
        return MoveScroll(0, withAnim, std::move(onComplete));
    const size_t complete = size_t(std::ranges::count_if(taskItems, &UITaskItem::IsFinished)); // they stand first
    const Cell& last = taskItems[std::min(taskItems.size(), std::max(complete, OrdersInView)) - 1];
    MoveScroll(last->GetObject(), withAnim, std::move(onComplete));
}

void UIMergeTop::MoveScroll(int index, bool withAnim, Completion onComplete)
{
    const Ref<Node> child = content->Child(size_t(std::max(index, 0)));
    MoveScroll(child ? child : content->Child(0), withAnim, std::move(onComplete));
}

void UIMergeTop::MoveScroll(Ref<Node> cell, bool withAnim, Completion onComplete)
{
    Start(Scroll(cell, withAnim, std::move(onComplete)));
}

Task<> UIMergeTop::Scroll(Ref<Node> cell, bool withAnim, Completion onComplete)
{
    co_await Until([this] { return !Activite() || IsAtRest(); });
    if (!cell || cell == cellToMove || cell == m_buttonContent) // which stands still
        co_return onComplete();

    m_moveTween.Kill();
    cellToMove = cell;
    const Vec2 target{ScrollPositionOf(*cell), 0};
    const float way = std::abs(m_scroll->NormalizedPosition().x - target.x);
    const auto arrive = [this, cell](Completion& done) {
        if (cellToMove == cell)
            cellToMove = nullptr;
        done();
    };
    if (withAnim && way > 0) {
        m_moveTween = m_scroll->ScrollTo(target, std::max(way * SecondsPerRow, ShortestScroll));
        m_moveTween.OnComplete({this, [arrive, done = std::move(onComplete)]() mutable { arrive(done); }});
    } else {
        m_scroll->StopMoving();
        m_scroll->SetNormalizedPosition(target);
        arrive(onComplete);
    }
}

bool UIMergeTop::IsInView(const Node& part) const
{
    const float x = Canvas::OnScreen(part).Center().x;
    const float left = m_shelf->IsActive() ? Canvas::OnScreen(*m_shelf).Right() : 0;
    return x > left && x < Canvas::OnScreen(m_scroll->GetNode()).Right();
}

// Where the cell's right edge, with its gap, is at the right edge of the view; then on to the next whole card, so that
// none lies half below the buttons.
float UIMergeTop::ScrollPositionOf(const Node& cell) const
{
    const float view = m_scroll->GetNode().Rect()->Size().x;
    const float room = content->Rect()->Size().x - view;
    const auto edge = [](const Node& node, float side) {
        return node.Rect()->AnchoredPosition().x + side * node.Rect()->Size().x / 2;
    };
    const float start = edge(cell, 1) + itemPadding + itemSpacing - view;
    if (room <= 0 || !cell.IsActive() || start <= 0)
        return 0;
    const float buttons = itemPadding + (m_shelfRoom->IsActive() ? m_shelfRoom->Rect()->Size().x + itemSpacing : 0);
    float wholeCard = room;
    for (const Node* const card : content->Children()) {
        if (const float left = edge(*card, -1) - buttons; card->IsActive() && left >= start)
            wholeCard = std::min(wholeCard, left);
    }
    return wholeCard / room;
}

} // namespace fernhill
