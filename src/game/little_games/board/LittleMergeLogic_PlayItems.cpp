/*
 * Moves items between the bubble with the waiting play items and the board. A tap takes them from
 * the front of the archive's queue and places them on free cells. The way back has two separate
 * parts: GameCtrl.AddPlayItem does the bookkeeping, and FlyToBubble only shows the flight.
 * TryMoveItemToBallBubble locks touch, breaks the bubbles and lets the coroutine Sweep clear the
 * board around the first ball.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameCtrl.h"
#include "game/little_games/game/LittleGameScreens.h"

namespace fernhill {

namespace {

MergeReward OneItem(int mergeId)
{
    return {MergeReward::RewardType::MergeItem, 1, mergeId};
}

} // namespace

// ---- Out of the bubble

bool LittleMergeLogic::AddBallBubbleToArea()
{
    LittleAreaArchive& archive = GameCtrl.AreaArchive;
    if (archive.m_queuePlayItems.empty() || !GameCtrl.CanTapBubble())
        return false;
    // With 5 items waiting, a stored count of 0 gives 1, 3 gives 3 and 8 gives 5. The exchange
    // resets the count, so it holds for one tap. The queue isn't empty here, which clamp needs for
    // a valid upper bound.
    int count = std::clamp(std::exchange(archive.m_nBallAddCount, 0), 1, int(archive.m_queuePlayItems.size()));
    for (; count > 0; --count) {
        const Position cell = GetEmptyAreaPos();
        // If the board fills up midway, the items placed so far stay and the rest keep their place
        // in the queue, since an item is popped only once it has a cell.
        if (!cell.IsAvailable()) {
            LittleGameScreens::Current().ShowBubbleTip("tip_boardisfull");
            return false;
        }
        const int mergeId = archive.m_queuePlayItems.front();
        archive.m_queuePlayItems.pop_front();
        Place(cell, mergeId);
    }
    return true;
}

bool LittleMergeLogic::AddBubbleToArea()
{
    std::vector<int>& waiting = GameCtrl.AreaArchive.rewardItems;
    // Nothing waiting counts as success, so false means only that there is no free cell.
    if (waiting.empty())
        return true;
    const Position cell = GetEmptyAreaPos();
    if (!cell.IsAvailable())
        return false;
    // Taken from the end of the list, unlike the play items.
    const int mergeId = waiting.back();
    waiting.pop_back();
    Place(cell, mergeId);
    return true;
}

void LittleMergeLogic::Place(Position cell, int mergeId)
{
    SetMergeItem(cell, mergeId);
    FlyIn(cell);
}

// ---- Into the bubble

// Puts the item back into the queue of play items, from which the next tap brings it.
void LittleMergeLogic::Overflow(int mergeId)
{
    GameCtrl.AddPlayItem(OneItem(mergeId), true, {}, false);
}

// The rest of a burst turns into new items to play with.
void LittleMergeLogic::OverflowBurst(Position cell, int mergeId)
{
    GameCtrl.AddPlayItem(OneItem(mergeId), false, {}, true);
    FlyToBubble(cell, mergeId, {});
}

void LittleMergeLogic::FlyToBubble(Position from, int mergeId, Completion arrived)
{
    LittleGameScreens::Current().MoveItemToBallBubble(MergeDataManager::Instance->GetItemIcon(mergeId),
                                                      GetGridPos(from), std::move(arrived));
}

void LittleMergeLogic::TryMoveItemToBallBubble(Position firstBall)
{
    constexpr double CoinsAreSeen = 0.5;
    // Sweep and the callback of each flight hold a copy, so the lock lives until the last item has
    // arrived; that is why the callback's body can be empty.
    const auto untilAllArrived = std::make_shared<Lock>(HoldTouch());
    ClearSelection(false);
    const double delay = BreakBubbles() ? CoinsAreSeen : 0;
    m_sweep = GameApp::StartCoroutineWork(Sweep(Mark(firstBall), delay, untilAllArrived));
}

// Begins in the next frame, when the merge or tap that made the ball is over.
Routine LittleMergeLogic::Sweep(ItemMark firstBall, double delay, std::shared_ptr<Lock> untilAllArrived)
{
    if (delay > 0)
        co_await Seconds(delay);
    BreakBubbles(); // of that merge

    for (const Position cell : FindCells([&](const Item& item) { return IsUsable(item); })) {
        const Item& item = *GetMergeItem(cell);
        // The serial finds the ball even if it is in another cell by now.
        if (item.serial == firstBall.serial)
            continue;
        // Read before ClearCell, because item refers to what is in the cell.
        const int mergeId = item.MergeId();
        GameCtrl.AddPlayItem(OneItem(mergeId), false, {}, false);
        ClearCell(cell);
        FlyToBubble(cell, mergeId, [untilAllArrived] {});
    }
}

bool LittleMergeLogic::BreakBubbles()
{
    // Collected first, so breaking bubbles doesn't disturb the search.
    const std::vector<Position> bubbles = FindCells([](const Item& item) { return item.IsBubble(); });
    std::ranges::for_each(bubbles, [this](Position cell) { BreakBubble(cell); });
    return !bubbles.empty();
}

} // namespace fernhill
