/*
 * Drives the board's timed actions from one per-frame update: repeated taps while a producer is
 * held, automatic merges, and repeated tapping of one chosen cell. An automatic merge finds a
 * pair, selects the item to move, waits, slides it and hands the drop to NoExchange.
 * m_isAutoMoving stays set along that chain and keeps a second one from starting. The chain
 * carries marks rather than bare positions, because the board can change while it waits.
 */
#include "framework/helpers/GameDebug.h"
#include "game/board/play/MergeBoard.h"
#include "game/core/debug/DebugSwitch.h"

namespace fernhill {

namespace {

// Seconds.
constexpr float HoldDelay = 0.9f, HoldInterval = 0.2f;
constexpr float AutoMergeInterval = 0.19f, AutoProductInterval = 0.5f;
constexpr float AutoMoveTime = 0.25f; // at speed 1

// Advances a repeating timer; true when it has run out and starts again.
bool HasElapsed(float& timer, float interval, float seconds)
{
    // Time beyond the interval is dropped: with an interval of 0.2, two steps of 0.15 reach 0.3
    // and restart at 0, not at 0.1.
    if ((timer += seconds) <= interval)
        return false;
    timer = 0;
    return true;
}

} // namespace

void MergeBoard::InitAutoData()
{
    m_ieAutoMove.Stop();
    // A stopped routine no longer gets to clear this flag; left set, it would block DoMergeOne.
    m_isAutoMoving = false;
    m_fTickAuto = 0;
    EndHold();
}

void MergeBoard::UpdateAuto()
{
    if (!AcceptsTouches())
        return;
    const float seconds = Frame::Current().Time().Delta();
    UpdateHold(seconds);
    if (DebugSwitch::Instance->AutoMergeOpen && HasElapsed(m_fTickAuto, AutoMergeInterval, seconds))
        DoMergeOne();
    // The attempt comes last, so it runs only when the interval is up, and a failed one drops the
    // cell and ends the repetition.
    if (DebugSwitch::Instance->AutoProduct && HasElapsed(m_autoProductTime, AutoProductInterval, seconds) &&
        !ContainerProduce(m_autoProductPos))
        m_autoProductPos = Position::UnAvailablePos;
}

void MergeBoard::ToggleAutoProduct(Position cell)
{
    if (GameApp::DevelopMode() && DebugSwitch::Instance->AutoProduct)
        m_autoProductPos = cell == m_autoProductPos ? Position::UnAvailablePos : cell;
}

// ---- Holding a producer

void MergeBoard::BeginHold(Position cell)
{
    if (GetWorkingProducer(cell))
        m_nAutoPressed = Hold::Pressed;
}

void MergeBoard::EndHold()
{
    m_nAutoPressed = Hold::None;
    m_fTickAutoPressed = 0;
}

void MergeBoard::UpdateHold(float seconds)
{
    if (m_nAutoPressed == Hold::None || !CanUseEnergy(1))
        return;
    // The timer restarts here, so the first repeated tap comes over 1.1 seconds after the press:
    // 0.9 of delay, then another 0.2.
    if (m_nAutoPressed == Hold::Pressed && HasElapsed(m_fTickAutoPressed, HoldDelay, seconds))
        m_nAutoPressed = Hold::Repeating;
    else if (m_nAutoPressed == Hold::Repeating && HasElapsed(m_fTickAutoPressed, HoldInterval, seconds))
        DoDoubleClickLogic(m_touchBeginPos);
}

// ---- Merging

bool MergeBoard::GetAutoItems(Position& itemAPos, Position& itemBPos) const
{
    struct First {
        int mergeId;
        Position cell;
    };
    // One slot per board cell is enough, since a cell adds at most one entry.
    std::array<First, BoardCells.size()> firsts; // of each id
    auto end = firsts.begin();

    for (const Position cell : BoardCells) {
        const Item* item = GetMergeItem(cell);
        if (!item || item->IsBubble() || !IsUncovered(*item))
            continue;
        const auto first = std::ranges::find(firsts.begin(), end, item->MergeId(), &First::mergeId);
        if (first == end) {
            *end++ = {item->MergeId(), cell};
            continue;
        }
        const Item& other = *GetMergeItem(first->cell);
        if ((!item->IsFree() && !other.IsFree()) || IsMaxLevel(*item) || !CanMergeItem(other, cell) ||
            CheckItemIsTaskNeed(*item))
            continue;
        // The first result is the item that moves, so it must be free; when both are free, the one
        // met earlier moves.
        itemAPos = other.IsFree() ? first->cell : cell;
        itemBPos = other.IsFree() ? cell : first->cell;
        return true;
    }
    return false;
}

void MergeBoard::DoMergeOne()
{
    Position a, b;
    if (m_nAutoPressed == Hold::Pressed || m_isAutoMoving || m_isDragging || !GetAutoItems(a, b))
        return;
    m_isAutoMoving = true;
    mergeView->ResetHelpTime();
    mergeView->HideHelp();
    SelectByTap(a);
    m_ieAutoMove = GameApp::StartCoroutineWork(ToDoAutoMove(Mark(a), Mark(b)));
}

Routine MergeBoard::ToDoAutoMove(ItemMark a, ItemMark b)
{
    // Used for the pause and again for the slide: at speed 2 each takes 0.125 seconds.
    const float seconds = AutoMoveTime / DebugSwitch::Instance->AutoMergeSpeed;
    co_await Seconds(seconds);
    if (!GetMarked(a) || !GetMarked(b)) {
        m_isAutoMoving = false;
        co_return;
    }
    OnDragBoosterStart(a.cell);
    SetSelectPos(a.cell, true);
    mergeView->PlayMergeTipEffect(b.cell);
    mergeView->SlideBlock(a.cell, b.cell, seconds, {this, [this, a, b] { FinishAutoMove(a, b); }});
}

void MergeBoard::FinishAutoMove(ItemMark a, ItemMark b)
{
    m_isAutoMoving = false;
    mergeView->StopMergeTipEffect();
    OnDragBoosterEnd();
    // NoExchange also returns true when it has sent the item back itself, so this covers only a
    // vanished target or a drop it did not handle.
    if (GetMarked(a) && !(GetMarked(b) && NoExchange(a.cell, b.cell, false)))
        SendBack(a.cell);
}

void MergeBoard::DumpBlock() const
{
    for (const Position cell : FindCells([](const Item&) { return true; })) {
        const Item& item = *GetMergeItem(cell);
        GameDebug::Log("打印所有块信息",
                       Format(">>>>>  item[{0},{1}]  group: {2}   merge:{3}   open:{4}    lock:{5}   mergeId:{6}",
                              cell.x, cell.y, item.groupId, item.mergeLevel, item.openLevel, item.lockLevel,
                              item.MergeId()));
    }
}

} // namespace fernhill
