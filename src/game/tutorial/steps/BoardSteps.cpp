/*
 * Decides whether the action that a step waits for can still be done. BoardStep::Update asks
 * IsPossible and aborts the lesson if the answer is no; the double click and the drag to the bag
 * look up their cells in Begin, which therefore has to run first.
 */
#include "game/tutorial/steps/BoardSteps.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/hud/messages/UIMessageBox.h"
#include "game/tutorial/steps/OverlaySteps.h"

namespace fernhill::ftue {

namespace {

bool CanBeUsed(const MergeBoard& board, Position cell)
{
    const MergeBoard::Item* const item = board.GetFreeItem(cell);
    // An item without a container entry can be used whenever it is free; a container only while it
    // can produce.
    return item &&
           (!MergeDataManager::Instance->GetContainerConfig(item->groupId, item->mergeLevel) || board.CanProduce(cell));
}

} // namespace

void BoardStep::Update()
{
    if (!IsWaiting())
        return;
    const MergeBoard* const board = MergeBoard::Playing();
    if (!board || Windows().CurrentPop() || UIWindowManager::Instance->IsActive<UIMessageBox>())
        Run().Abort("the board can't be touched");
    else if (!IsPossible(*board))
        Run().Abort("its action is impossible");
}

bool WaitingMerge::IsPossible(const MergeBoard& board) const
{
    return board.WouldMerge(from, to);
}

bool WaittingGenerate::IsPossible(const MergeBoard& board) const
{
    return board.CanProduce(pos);
}

bool WaitingSelectMergeItem::IsPossible(const MergeBoard& board) const
{
    return std::ranges::any_of(BoardCells, [&](Position cell) {
        const MergeBoard::Item* const item = board.GetMergeItem(cell);
        // Both conditions must hold for one cell: an item with the right id elsewhere isn't
        // enough.
        return item && CanClick(cell) && CanClickItem(item->MergeId());
    });
}

void WaitingDoubleClickItem::Begin()
{
    const MergeBoard* const board = MergeBoard::Playing();
    m_pos = board ? board->GetMergeBlock(id) : std::vector<Position>();
    // Without a board the list is empty, so the null pointer isn't touched and the answer is
    // false.
    m_canBeUsed = std::ranges::any_of(m_pos, [board](Position cell) { return CanBeUsed(*board, cell); });
}

void DragItemToBag::Begin()
{
    m_pos = MergeBoard::Playing() ? TakeOverlay(Run()).RefreshHighLightBagFtueObject() : Position::UnAvailablePos;
}

bool DragItemToBag::IsPossible(const MergeBoard&) const
{
    return MergeLogic::Instance->IsPlaying() && MergeLogic::Instance->FitsIntoBagSlot(m_pos);
}

} // namespace fernhill::ftue
