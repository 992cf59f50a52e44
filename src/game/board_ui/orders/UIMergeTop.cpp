/*
 * Keeps the order cells of the row in step with the orders that come, change and end. A new
 * order's cell waits in m_newItems until RefreshNewItem moves it to taskItems; the cell of a
 * removed order is queued in m_removeItems while it still shows, and Vanish takes it out. Many
 * events only set a flag, and OnUpdate acts on the flags once a frame: first a new screen size,
 * then sorting, then a scroll that had to wait.
 */
#include "game/board_ui/orders/UIMergeTop.h"

#include "framework/states/StateObjectPool.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/player/GlobalVars.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr float ScrollDelay = 0.2f; // seconds after a sort request
// Held from the start of a cell's vanishing to its end, which is how IsServing knows about cells
// that have already left taskItems.
constexpr auto Vanishing = EventStateManager::EventType::FinishMergeTask;

} // namespace

Ref<UIMergeTop> UIMergeTop::Existing()
{
    const UIWindowManager& windows = *UIWindowManager::Instance;
    return windows.Get<UIMergeTop>(UIWindowManager::GetWindowName<UIMergeTop>());
}

void UIMergeTop::OnCreate()
{
    m_row.Build();
    CreateEntries();
    BindButtons();
    Listen();
    // Orders that began before Listen have sent their event already, so they are added by hand.
    // Their cells are only pending here, and OnPreShow gives them a place.
    if (MergeTaskManager::Instance) {
        for (const TaskItemPtr& order : MergeTaskManager::Instance->GetCurrentTasks())
            OnTaskAdd(order);
    }
}

void UIMergeTop::Listen()
{
    ScreenAdaption::Instance->AddListener({this, [this] { m_isResized = true; }});
    OrderHub& orders = *OrderHub::Instance;
    m_orderEvents.push_back(orders.OnTaskAdd.Subscribe({this, &UIMergeTop::OnTaskAdd}));
    m_orderEvents.push_back(orders.OnTaskRemove.Subscribe({this, &UIMergeTop::OnTaskRemove}));
    m_orderEvents.push_back(orders.OnNewTask.Subscribe({this, &UIMergeTop::RefreshNewTaskItem}));
    m_orderEvents.push_back(orders.OnSideTaskChange.Subscribe({this, [this] { RefreshEntry("MaterialCar"); }}));

    // A hidden panel needs none of these: it refreshes everything before it shows.
    const auto whileShown = [this](std::string_view message, void (UIMergeTop::*handler)()) {
        // Activite() is asked when the message arrives, not when the listener is added.
        MessageCenter::AddListener(message, Callback<>(this, [this, handler] {
                                       if (Activite())
                                           (this->*handler)();
                                   }));
    };
    whileShown(MessageName::ON_STAR_ADD, &UIMergeTop::RefreshActiveButtons);
    whileShown(MessageName::ON_STAR_USE, &UIMergeTop::RefreshActiveButtons);
    whileShown(MessageName::ON_MATERIAL_CHANGE, &UIMergeTop::RefreshActiveButtons);
    whileShown(MessageName::ON_PUZZLE_BLOCK_CHANGE, &UIMergeTop::RefreshActiveButtons);
    whileShown(MessageName::ON_SHOP_REFRESH, &UIMergeTop::RefreshActiveButtons);
    whileShown(MessageName::ON_TASK_DAILY_REWARD_STATE_CHANGE, &UIMergeTop::RefreshAllUsingTaskItem);
    whileShown(MessageName::ON_LOCALRANKING_CHANGE, &UIMergeTop::TrySortItem);
    whileShown(MessageName::ON_LEVEL_CHANGE, &UIMergeTop::OnLevelChange);

    // This listener and those below also run while the panel is hidden.
    MessageCenter::AddListener(MessageName::ON_LANGUAGE_CHANGE, Callback<>(this, &UIMergeTop::RefreshAllUsingTaskItem));
    const Callback<> refreshLittleGame(this, &UIMergeTop::RefreshLittleGame);
    MessageCenter::AddListener(MessageName::ON_LITTLE_CTRL_OPEN, refreshLittleGame);
    MessageCenter::AddListener(MessageName::ON_LITTLE_CTRL_OVER, refreshLittleGame);
    MessageCenter::AddListener(MessageName::ON_FINISH_TASK, MessageCenter::Message(this, &UIMergeTop::OnFinishTask));
}

void UIMergeTop::OnPreShow()
{
    m_extras.Open();
    RefreshEnergyBooster();
    RefreshItems();
    RefreshSkin();
    for (const Entry& entry : m_entries)
        entry.widget->Refresh();
    // Comes before RefreshNewItem, so that the sort there no longer counts the cells that leave.
    OnTaskRemoveRefreshTask(); // orders that ended in the town
    RefreshNewItem();
    MoveScrollToOrders(false);
}

void UIMergeTop::OnUpdate()
{
    if (m_isResized) {
        // ArrangeRow reads m_isResized, so the flag is cleared only after it.
        ArrangeRow();
        MoveScrollToOrders(false);
        m_isResized = false;
    }
    // A new screen size is handled above even while a lesson suspends the row; the rest of the
    // update, with that of the cells and entries, stands still.
    if (m_bNotUpdate)
        return;
    // With the mouse over the row, SortLater turns m_needSortItem into m_sortsLater. That brings
    // each later frame here again, until one finds the mouse gone and no order being served, and
    // SortItem clears both flags.
    if (m_needSortItem || m_sortsLater)
        IsServing() || KeepsPlaces() ? SortLater() : SortItem();
    // HasSorted is checked after the sort above, because that may have set the cards sliding, and
    // a scroll needs their final places.
    if (m_scrollsLater && !KeepsPlaces() && HasSorted()) {
        m_scrollsLater = false;
        m_isVisiting ? ReturnToOrders() : ShowServe();
    }
    m_row.Update();
    for (const Entry& entry : m_entries)
        entry.widget->Update();
    for (const Cell& cell : taskItems)
        cell->OnUpdate();
    // Refreshed each frame for the countdown. This also hides the button once the game is no
    // longer offered; from then on only RefreshActiveButtons and RefreshLittleGame can bring it
    // back.
    if (littleBtn->GetNode().IsActive())
        RefreshLittleButton();
}

// ---- Orders come and go

void UIMergeTop::OnTaskAdd(const TaskItemPtr& item)
{
    const Ref<Node> node =
        State::StateObjectPool::Current().CreateObject(defaultItem, GameObjectPool::CacheLevel::NoRelease);
    m_newItems.push_back(std::make_shared<UITaskItem>(*this, node, item));
}

void UIMergeTop::RefreshNewItem()
{
    // While an order is being served, new cells stay pending. The end of its vanishing calls
    // RefreshNewTaskItem, which leads here again.
    if (!IsServing()) {
        const std::vector<Cell> added = std::exchange(m_newItems, {});
        taskItems.insert(taskItems.end(), added.begin(), added.end());
        // Called directly and not through the flag, so that a mouse over the row doesn't hold back
        // an order that comes. It runs before Appear, which then finds each cell in its place.
        SortItem();
        for (const Cell& cell : added)
            cell->Appear();
    }
    MergeLogic::Instance->OnItemCountChange();
}

// The row closes when the last of several served orders has left it, so that none moves away from a click.
bool UIMergeTop::IsServing() const
{
    // The event covers the cells that are vanishing, awaitsItems those whose last item is still in
    // flight.
    return EventStateManager::Instance->HasEvent(Vanishing) || std::ranges::any_of(taskItems, &UITaskItem::awaitsItems);
}

void UIMergeTop::RefreshNewTaskItem()
{
    if (!Activite())
        return;
    RefreshNewItem();
    // ShowServe decides only when the delay is over, by the state that the orders have then.
    Timer::AddDelayFunc(ScrollDelay, {this, [this] { ShowServe(); }});
}

void UIMergeTop::OnTaskRemove(const TaskItemPtr& item)
{
    // A pending cell has never been shown and can go at once. A shown one stays in taskItems, so
    // that items can still fly to it, until OnTaskRemoveRefreshTask runs.
    if (const auto pending = std::ranges::find(m_newItems, item, &UITaskItem::TaskItem); pending != m_newItems.end()) {
        (*pending)->Release();
        m_newItems.erase(pending);
    } else if (const Cell shown = GetTaskItem(item)) {
        m_removeItems.push_back(shown);
    }
}

void UIMergeTop::OnTaskRemoveRefreshTask()
{
    // The list is emptied before the loop, since the loop puts back what has to wait. Of two
    // queued cells, one with awaitsItems set, that one is queued again and the other vanishes.
    for (const Cell& cell : std::exchange(m_removeItems, {})) {
        if (cell->awaitsItems) // its own last item calls again when it lands
            m_removeItems.push_back(cell);
        else
            Vanish(cell);
    }
}

void UIMergeTop::Vanish(const Cell& cell)
{
    // From here on no search or sort finds the cell, though its node still shows.
    std::erase(taskItems, cell);
    if (State() != UIWindowState::Show)
        return cell->Release(), TrySortItem();

    // The callback holds its own copy of the cell, which may be the last one. The lock opens
    // before RefreshNewTaskItem, or IsServing would still be true and the new cells would stay
    // pending. When two orders vanish together, the first to end still finds the other's hold, and
    // only the second closes the row.
    cell->Vanish({this, [this, cell, lock = EventStateManager::Instance->Hold(Vanishing)]() mutable {
                      lock.Open();
                      cell->Release();
                      RefreshNewTaskItem(); // in its place
                  }});
}

void UIMergeTop::RefreshAllUsingTaskItem()
{
    for (const Cell& cell : taskItems)
        cell->RefreshView();
    for (const Entry& entry : m_entries)
        entry.widget->CheckFinished();
}

// Brings buttons and one more order, and opens locked ones.
void UIMergeTop::OnLevelChange()
{
    RefreshActiveButtons();
    RefreshEnergyBooster();
    RefreshNewItem();
}

void UIMergeTop::OnFinishTask(const MessageValue& cell)
{
    TrySortItem();
    // The order may have been served during the delay, so the cell is checked again before the row
    // scrolls to it.
    Timer::AddDelayFunc(ScrollDelay, {this, [this, finished = cell.Get<Ref<UITaskItem>>(0)] {
                                          if (finished && finished->IsFinished()) // still to be served
                                              MoveScroll(finished->GetObject(), true);
                                      }});
}

void UIMergeTop::RefreshLittleGame()
{
    // Pending cells are refreshed too, unlike in RefreshAllUsingTaskItem.
    for (const std::vector<Cell>* cells : {&taskItems, &m_newItems}) {
        for (const Cell& cell : *cells)
            cell->RefreshView();
    }
    RefreshLittleButton();
    TrySortItem();
}

void UIMergeTop::PlayTrigger(int groupId, int level)
{
    for (const Cell& cell : taskItems)
        cell->PlayTrigger(groupId, level);
}

// ---- Finding cells

UIMergeTop::Cell UIMergeTop::GetTaskItem(const TaskItemPtr& taskItem) const
{
    // By identity: the order that follows in the same slot has the same id.
    const auto found = std::ranges::find(taskItems, taskItem, &UITaskItem::TaskItem);
    return found == taskItems.end() ? nullptr : *found;
}

Vec3 UIMergeTop::GetCollectPosition(const TaskItemPtr& taskItem, int collectIndex) const
{
    const Cell cell = GetTaskItem(taskItem);
    // An order whose cell is still pending counts as one without a cell.
    return cell ? cell->GetCollectPos(collectIndex) : Vec3();
}

Vec2 UIMergeTop::GetTaskScreenPoint(const TaskItemPtr& taskItem) const
{
    const Cell cell = GetTaskItem(taskItem);
    return cell ? GlobalVars::cameraUI->WorldToScreen(cell->GetObject()->WorldPosition()) : Vec2();
}

UIMergeTop::Cell UIMergeTop::FindBallCell() const
{
    const auto found = std::ranges::find_if(
        taskItems, [](const Cell& cell) { return BoardScreenHub::Instance->IsBalloonOrder(*cell->TaskItem()); });
    return found == taskItems.end() ? nullptr : *found;
}

TaskItemPtr UIMergeTop::GetBallTaskItem() const
{
    const Cell cell = FindBallCell();
    return cell ? cell->TaskItem() : nullptr;
}

int UIMergeTop::GetBallTaskRole() const
{
    const Cell cell = FindBallCell();
    // Portraits are numbered from 1, so 0 can't be mistaken for one.
    return cell ? cell->NpcIndex() : 0;
}

} // namespace fernhill
