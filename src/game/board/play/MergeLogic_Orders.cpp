/*
 * Matches the items on the board and in the bag against the current orders and the car's needs,
 * and hands in orders that are covered. OnItemCountChange rebuilds CanCollectID and CanFinishID,
 * which CanCollect and CanFinishTask merely read, so it has to run after items or orders change.
 * HandIn checks an order, takes its items, pays the rewards, removes the order and then refreshes
 * those lists.
 */
#include "engine/base/values/Lists.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

// Whether an entry of some order passes the test.
template <class Test>
bool AnyEntry(std::span<const TaskItemPtr> orders, Test&& test)
{
    // Locked orders are tested as well; a caller that minds has to check IsLocked itself.
    return std::ranges::any_of(orders, [&](const TaskItemPtr& order) {
        return std::ranges::any_of(order->collects, test, &MergeTask::CollectItem::mergeId);
    });
}

bool Wants(const MergeTask::TaskItem& order, int mergeId)
{
    return std::ranges::find(order.collects, mergeId, &MergeTask::CollectItem::mergeId) != order.collects.end();
}

// Entries are an order's CollectItems or the car's MergeRewards.
template <class Entries>
int CountIn(const Entries& entries, int mergeId)
{
    // Adds up entries with the same id: A x1, B x2, A x2 gives 3 for A.
    int count = 0;
    for (const auto& entry : entries)
        count += entry.mergeId == mergeId ? entry.count : 0;
    return count;
}

} // namespace

std::span<const TaskItemPtr> MergeLogic::Orders()
{
    if (!MergeTaskManager::Instance) // it is built after the board
        return {};
    return MergeTaskManager::Instance->GetCurrentTasks();
}

// ---- Counts

void MergeLogic::RefreshItemCount()
{
    // The bag's items come on top of what the base class has counted, so board and bag can cover
    // an order together.
    MergeBoard::RefreshItemCount();
    for (const BagGrid& grid : ItemBagManager::Instance->GetGrids()) {
        if (grid.item)
            ChangeCount(*grid.item, 1);
    }
}

void MergeLogic::OnItemCounted(int mergeId)
{
    MergeItemAnalytics(mergeId);
    OnItemCountChange();
    if (MergeTaskManager::Instance)
        MergeTaskManager::Instance->TryCreateCoverTask(mergeId);
}

// Samples the higher items: every fourth of level 5, every second of level 6, all from level 7 on.
void MergeLogic::MergeItemAnalytics(int mergeId)
{
    constexpr int FirstLevel = 5, UnsampledLevel = 7, LevelCount = 20;
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    const MergeDataManager& data = *MergeDataManager::Instance;
    if (level < FirstLevel || level >= LevelCount || data.GetSpecialConfig(groupId, level) ||
        data.GetCollectConfig(groupId, level))
        return;
    // Level 5 gives 1 << 2 = 4, level 6 gives 2, and from level 7 on the shift stays at 0, hence
    // 1. The event carries the threshold as its amount, so eight items of level 5 are logged as
    // two events of 4.
    const int threshold = 1 << std::max(UnsampledLevel - level, 0);
    if (int& made = m_mergeAnalytics[mergeId]; ++made >= threshold) {
        made = 0;
        AnalyticsManager::LogSumEvent<AnalyticsGA>(Format("MergerItem:{0}:{1}", groupId, level), threshold, threshold);
    }
}

// ---- Matching the orders

template <class Entries>
bool MergeLogic::OwnsAll(const Entries& entries) const
{
    // Compares with the total over all entries of the id, so one item can't satisfy two entries.
    // Between orders nothing is set aside: a single item can cover two orders at once. An empty
    // list counts as covered.
    return std::ranges::all_of(
        entries, [&](const auto& entry) { return GetAreaItemCount(entry.mergeId) >= CountIn(entries, entry.mergeId); });
}

template <class Entries>
void MergeLogic::MatchOrder(const Entries& entries)
{
    const bool isCovered = OwnsAll(entries);
    for (const auto& entry : entries) {
        const int useful = std::min(GetAreaItemCount(entry.mergeId), CountIn(entries, entry.mergeId));
        CanCollectID.insert(CanCollectID.end(), size_t(useful), entry.mergeId);
        if (isCovered)
            CanFinishID.push_back(entry.mergeId);
    }
}

void MergeLogic::OnItemCountChange()
{
    CanCollectID.clear();
    CanFinishID.clear();
    for (const TaskItemPtr& order : Orders()) {
        if (!MergeTaskManager::IsLocked(*order))
            MatchOrder(order->collects);
    }
    MatchOrder(BoardHub::Instance->CarNeeds());
    RefreshUnlockGridIds();

    using std::ranges::is_permutation;
    // The Tmp_ lists hold what the view was last told. Order is ignored but repeats count, so a
    // change from one useful item to two reaches the view, while a mere reshuffle doesn't.
    if (!is_permutation(CanCollectID, Tmp_canCollectID) || !is_permutation(CanFinishID, Tmp_canFinishID) ||
        !is_permutation(CanUnlockGridID, Tmp_canUnlockGridID)) {
        Tmp_canCollectID = CanCollectID;
        Tmp_canFinishID = CanFinishID;
        Tmp_canUnlockGridID = CanUnlockGridID;
        mergeView->OnItemCountChange();
    }
    mergeView->RefreshBg();
}

bool MergeLogic::IsCovered(const MergeTask::TaskItem& order) const
{
    return OwnsAll(order.collects);
}

bool MergeLogic::CanCollect(int mergeId) const
{
    return Contains(CanCollectID, mergeId);
}

bool MergeLogic::CanFinishTask(int mergeId) const
{
    return Contains(CanFinishID, mergeId);
}

bool MergeLogic::IsTaskGroupItem(int groupId, int level) const
{
    return AnyEntry(Orders(), [&](int wanted) {
        // Strictly above the given level, so a caller that passes -1 asks about the whole group.
        return MergeDataManager::GetMergeGroupId(wanted) == groupId && MergeDataManager::GetMergeLevel(wanted) > level;
    });
}

bool MergeLogic::IsTaskNeedItem(int groupId, int level, bool containsLowLevel) const
{
    const int mergeId = MergeDataManager::GetMergeId(groupId, level);
    const auto isItem = [&](int wanted) { return wanted == mergeId; };
    // The car's needs count by exact id only, even with containsLowLevel.
    return AnyEntry(Orders(), isItem) || (containsLowLevel && IsTaskGroupItem(groupId, level)) ||
           std::ranges::any_of(BoardHub::Instance->CarNeeds(), isItem, &MergeReward::mergeId);
}

bool MergeLogic::CheckItemIsTaskNeed(const Item& item) const
{
    return std::ranges::any_of(Orders(), [&](const TaskItemPtr& order) {
        return Wants(*order, item.MergeId()) && !MergeTaskManager::IsLocked(*order);
    });
}

// ---- Handing in

bool MergeLogic::CanHandIn(const TaskItemPtr& order) const
{
    // Orders can be tapped while reserved items wait to be taken away, and must not spend them a second time.
    const bool isTakingAway = m_mlState == MergeLogicState::MapBuildingUseMergeItem;
    if (isTakingAway && !m_listMapBuildingUseItems.empty())
        return false;
    // Membership is tested first, so an order that has left the list is turned away before its
    // pointer is followed.
    return Contains(Orders(), order) && !MergeTaskManager::IsLocked(*order) && IsCovered(*order);
}

// Takes the pointer by value, so that HandIn doesn't work on a reference into the list from which
// the order is removed.
bool MergeLogic::FinishTask(TaskItemPtr order)
{
    return HandIn(order, true);
}

bool MergeLogic::FinishTaskNoAnim(TaskItemPtr order)
{
    return HandIn(order, false);
}

bool MergeLogic::HandIn(const TaskItemPtr& order, bool isAnimated)
{
    if (!CanHandIn(order))
        return false;
    const std::vector<Piece> pieces = TakePieces(*order);
    mergeView->ResetHelpPos();

    // Pieces lie in board order, not entry order. Searching from the back finds the last piece of
    // the highest entry: for entries 0, 1, 1, 0 that is the third. Without pieces this is the end,
    // but then the loop never reads it.
    const auto last = std::ranges::max_element(pieces.rbegin(), pieces.rend(), {}, &Piece::entry);
    for (const Piece& piece : pieces) {
        if (isAnimated)
            Panels().PlayCollect(piece.entry, order, piece.cell, !piece.cell.IsAvailable(), &piece == &*last);
    }
    SendTaskRewards(*order);
    MergeTaskManager::Instance->FinishTask(order);
    // With no piece in flight none is flagged as last, so the panels are told directly.
    if (!isAnimated || pieces.empty())
        Panels().OnTaskRemoveRefreshTask();
    // Only now are both the items and the order gone, so the lists built here match the new state.
    OnItemCountChange();
    mergeView->OnAreaNotFull();
    return true;
}

std::vector<MergeLogic::Piece> MergeLogic::TakePieces(const MergeTask::TaskItem& order)
{
    // Counts down a copy, so the order itself stays intact for the rewards. A shortage isn't
    // reported: CanHandIn must have found enough items before.
    std::vector<MergeTask::CollectItem> missing = order.collects;
    std::vector<Piece> pieces;
    const auto takes = [&](const Item* item, Position cell) {
        const auto entry = std::ranges::find_if(missing, [&](const MergeTask::CollectItem& wanted) {
            return wanted.count > 0 && item && IsUsable(*item) && item->MergeId() == wanted.mergeId;
        });
        if (entry == missing.end())
            return false;
        --entry->count;
        pieces.push_back({int(entry - missing.begin()), cell});
        return true;
    };

    // The board pays before the bag, and an item pays for just one entry. The test must run before
    // the cell is cleared, because it reads the item. Pieces from the bag get an unavailable
    // position, by which HandIn tells them apart.
    for (const Position cell : BoardCells) {
        if (takes(GetMergeItem(cell), cell))
            ClearCell(cell);
    }
    for (BagGrid& grid : ItemBagManager::Instance->GetGrids()) {
        if (grid.item && takes(&*grid.item, Position::UnAvailablePos))
            RemoveFromBag(grid);
    }
    return pieces;
}

bool MergeLogic::FinishTaskByClick(int mergeId)
{
    std::vector<TaskItemPtr> covered;
    std::ranges::copy_if(Orders(), std::back_inserter(covered),
                         [&](const TaskItemPtr& order) { return Wants(*order, mergeId) && CanHandIn(order); });
    return !covered.empty() && Panels().OnClickCollect(covered);
}

// Takes no items, sends no rewards itself and doesn't ask CanHandIn.
void MergeLogic::ForceFinishTask(TaskItemPtr order)
{
    MergeTaskManager::Instance->FinishTask(std::move(order));
    Panels().OnTaskRemoveRefreshTask();
    OnItemCountChange();
}

void MergeLogic::SendTaskRewards(const MergeTask::TaskItem& order)
{
    GameRewardManager& rewards = *GameRewardManager::Instance;
    // A Main order in chapter 3 is booked under MainTask_3, its little items under plain MainTask.
    const std::string source = std::string(EnumName(order.type)) + "Task";
    const std::string chapter =
        order.type == MergeTask::TaskType::Main ? "_" + ToText(MergeTaskManager::Instance->GetCurrentChapterId()) : "";

    for (const MergeReward& reward : order.rewards) {
        rewards.Append(reward, source + chapter);
        if (reward.type == MergeReward::RewardType::Star)
            BoardHub::Instance->OnOrderStars(reward.count);
    }
    for (const MergeReward& reward : order.m_rewardLittleItem)
        rewards.Append(reward, source);
    BoardHub::Instance->OnOrderPaid(order.id);
    rewards.Finished();
}

} // namespace fernhill
