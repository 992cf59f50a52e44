/*
 * Decides what stands where in the orders row, and when it may move or scroll. SortItem ranks the
 * cells, puts them between the features' entries and hands all of them to m_row; ArrangeRow then
 * lays them out beside the side buttons. While the mouse is over the row, sorts and animated
 * scrolls only leave m_sortsLater and m_scrollsLater behind, and OnUpdate catches up later.
 * Scrolls wait for a sort to finish, since a card's place isn't final before that.
 */
#include "game/board_ui/orders/UIMergeTop.h"

#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/board_ui/orders/TaskNpcIDManager.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/core/attention/EventStateManager.h"

namespace fernhill {

// ---- Entries

void UIMergeTop::CreateEntries()
{
    const BoardScreenHub& hub = *BoardScreenHub::Instance;
    CreateEntries(hub.sideEntries, EntryPlace::Side);
    CreateEntries(hub.entriesBeforeOrders, EntryPlace::BeforeOrders);
    CreateEntries(hub.entriesAfterOrders, EntryPlace::AfterOrders);
    CreateEntries(hub.overlayEntries, EntryPlace::Overlay);
}

void UIMergeTop::CreateEntries(const BoardScreenHub::PanelEntries& places, EntryPlace place)
{
    for (const auto& create : places) {
        const std::string& path = create.Name();
        // A creator may return nothing, and its place then stays empty. The name is what follows
        // the last dot: "Panel.MaterialCar" becomes "MaterialCar". Without a dot, rfind gives
        // npos, adding 1 wraps it to 0, and the whole path is the name.
        if (std::shared_ptr<OrdersPanelEntry> widget = create(*this))
            m_entries.push_back({path.substr(path.rfind('.') + 1), place, std::move(widget)});
    }
}

OrdersPanelEntry* UIMergeTop::FindEntry(std::string_view name) const
{
    const auto found = std::ranges::find(m_entries, name, &Entry::name);
    return found == m_entries.end() ? nullptr : found->widget.get();
}

bool UIMergeTop::TakesBackKey() const
{
    // A pop-up has the first claim to the back key.
    return !Windows().CurrentPop() && std::ranges::any_of(m_entries, [](const Entry& entry) {
        return entry.place == EntryPlace::Overlay && entry.widget->GetTransform()->IsActive();
    });
}

void UIMergeTop::OnBackKey()
{
    for (const Entry& entry : m_entries) {
        if (entry.place == EntryPlace::Overlay)
            entry.widget->Refresh();
    }
}

void UIMergeTop::RefreshEntry(std::string_view name)
{
    if (OrdersPanelEntry* const entry = FindEntry(name))
        entry->Refresh();
}

void UIMergeTop::ShowEntry(Node& entry, bool shown)
{
    // Features can call this on each refresh, as a sort is requested only when something changes.
    if (entry.IsActive() == shown)
        return;
    entry.SetActive(shown);
    TrySortItem();
}

void UIMergeTop::OnEntryReplaced()
{
    TrySortItem();
    // With the mouse over the row, the requested sort would wait. The row is therefore laid out
    // now, without ranking the orders anew, unless one is being served.
    if (KeepsPlaces() && !IsServing())
        ArrangeRow();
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

bool UIMergeTop::IsAtRest() const
{
    // m_sortsLater counts here but not in HasSorted. Otherwise a scroll would wait for as long as
    // the mouse stays, while a lesson must not point at a place that will still change.
    return !m_sortsLater && HasSorted();
}

bool UIMergeTop::HasSorted() const
{
    return !m_needSortItem && !IsServing() && !IsSorting();
}

void UIMergeTop::SetNotUpdate(bool suspended)
{
    const bool wasSuspended = std::exchange(m_bNotUpdate, suspended);
    m_row.SetScrollable(!suspended);
    // Only the end of a suspension counts, so passing false twice doesn't scroll. With both flags
    // set, OnUpdate calls ReturnToOrders.
    if (wasSuspended && !suspended && Activite())
        m_isVisiting = m_scrollsLater = true; // back from what the lesson has shown
}

// A click must not hit another order or side button than the one that was aimed at. Lessons point to where things will
// stay.
bool UIMergeTop::KeepsPlaces() const
{
    return State() == UIWindowState::Show && m_row.IsUnderMouse() &&
           !EventStateManager::Instance->HasEvent(EventStateManager::EventType::Ftue);
}

// What has just come stays out of sight until it gets its place.
void UIMergeTop::SortLater()
{
    // Each request is handled once. OnUpdate comes here every frame while the sort is put off, and
    // the refresh below needn't run each time.
    if (!std::exchange(m_needSortItem, false))
        return;
    m_sortsLater = true;
    RefreshAllUsingTaskItem();
    m_row.KeepPlaces(SideButtons());
}

// The most complete order first. Equal ones stand in the order in which they came, also after a restart.
void UIMergeTop::SortItem()
{
    m_needSortItem = m_sortsLater = false;
    RefreshAllUsingTaskItem();
    const TaskNpcIDManager& portraits = *TaskNpcIDManager::Instance;
    // Percentages are negated to put the highest first. Cells with 100, 50 and 50 percent and
    // arrivals 2, 0 and 1 get the keys (-100, 2), (-50, 0) and (-50, 1). The arrival is needed
    // because this sort isn't stable and could swap equal cells.
    std::ranges::sort(taskItems, {}, [&](const Cell& cell) {
        return std::pair(-cell->FinishedPercent(), portraits.GetArrival(cell->TaskItem()->id));
    });
    std::vector<Ref<Node>> cards = EntryNodes(EntryPlace::BeforeOrders);
    std::ranges::transform(taskItems, std::back_inserter(cards), &UITaskItem::GetObject);
    std::ranges::copy(EntryNodes(EntryPlace::AfterOrders), std::back_inserter(cards));
    m_row.SetCards(cards);
    ArrangeRow();
}

std::vector<Ref<Node>> UIMergeTop::SideButtons() const
{
    std::vector<Ref<Node>> buttons{buildBtn->GetNode(), giftBtn->GetNode(), puzzleBtn->GetNode(), littleBtn->GetNode()};
    std::ranges::copy(EntryNodes(EntryPlace::Side), std::back_inserter(buttons));
    // Hidden buttons are left out, so that they take up no room in the column.
    std::erase_if(buttons, [](const Ref<Node>& button) { return !button->IsActive(); });
    return buttons;
}

void UIMergeTop::ArrangeRow()
{
    FootEntries::Arrange(m_extras, Windows().Get<UIMergeBottom>()->Entries());
    m_row.Arrange(SideButtons(), State() == UIWindowState::Show && !m_isResized);
}

// ---- Scrolling

void UIMergeTop::MoveScrollToOrders(bool withAnim, Completion onComplete)
{
    // Searched from the back, as complete orders stand in front: with 100, 100 and 40 percent this
    // finds the second cell.
    const auto last = std::find_if(taskItems.rbegin(), taskItems.rend(), std::mem_fn(&UITaskItem::IsFinished));
    if (last == taskItems.rend())
        return MoveScroll(0, withAnim, std::move(onComplete));
    MoveScroll((*last)->GetObject(), withAnim, std::move(onComplete));
}

void UIMergeTop::MoveScroll(int index, bool withAnim, Completion onComplete)
{
    // A negative index counts as 0, and where there is no such child the first one is taken.
    const Ref<Node> child = Content()->Child(size_t(std::max(index, 0)));
    MoveScroll(child ? child : Content()->Child(0), withAnim, std::move(onComplete));
}

void UIMergeTop::MoveScroll(Ref<Node> cell, bool withAnim, Completion onComplete)
{
    Start(Scroll(cell, withAnim, std::move(onComplete)));
}

Task<> UIMergeTop::Scroll(Ref<Node> cell, bool withAnim, Completion onComplete)
{
    // Also ends when the panel is hidden, so that the completion isn't held up by a sort that
    // won't run.
    co_await Until([this] { return !Activite() || HasSorted(); });
    if (withAnim && KeepsPlaces()) {
        // Only the wish to scroll is kept, not the target: OnUpdate later picks one by the orders'
        // state at that time. The completion runs now, so that the caller isn't kept waiting for
        // the mouse.
        m_scrollsLater = true;
        co_return onComplete();
    }
    m_isVisiting = false;
    m_row.ScrollTo(cell, withAnim, std::move(onComplete));
}

void UIMergeTop::VisitEntry(Ref<Node> entry, Completion onComplete)
{
    Start(Visit(entry, std::move(onComplete)));
}

Task<> UIMergeTop::Visit(Ref<Node> entry, Completion onComplete)
{
    co_await Until([this] { return !Activite() || HasSorted(); });
    // Unlike a scroll to the orders, a visit is dropped and not put off, but its completion still
    // runs.
    if (KeepsPlaces() || ShowsServe())
        co_return onComplete();
    m_isVisiting = true;
    m_row.ScrollTo(entry, true, std::move(onComplete));
}

void UIMergeTop::EndVisit()
{
    // Adds a return only if a visit took place, and keeps a scroll that is already waiting.
    m_scrollsLater |= m_isVisiting;
}

void UIMergeTop::ReturnToOrders()
{
    m_isVisiting = false;
    // With complete orders the row goes to the last of them, and without orders to its beginning.
    // Otherwise it begins with the first order, which leaves the entries before it out of the way.
    if (taskItems.empty() || std::ranges::any_of(taskItems, &UITaskItem::IsFinished))
        MoveScrollToOrders(true);
    else
        m_row.BeginWith(taskItems.front()->GetObject());
}

void UIMergeTop::ShowServe()
{
    // When there is neither a complete order nor "Build", the row stays where the player has left
    // it.
    if (buildBtnShowed || std::ranges::any_of(taskItems, &UITaskItem::IsFinished))
        MoveScrollToOrders(true);
}

bool UIMergeTop::ShowsServe() const
{
    return std::ranges::any_of(
        taskItems, [this](const Cell& cell) { return cell->IsFinished() && IsInView(*cell->FinishButton()); });
}

} // namespace fernhill
