/*
 * Decides what happens when one item is dropped on another and carries out the merge. NoExchange
 * is the entry for a drop: it passes unequal items on, refuses pairs that must not merge, and
 * otherwise lets MergeItem remove the source and raise the target in place. The const checks
 * CanMergeItem and WouldMerge answer the same question without changing the board. Item counts are
 * adjusted around the level change, and the notice about them comes only after the merged item
 * stands.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board/play/TutorialGate.h"
#include "game/core/tables/BoardTables.h"

namespace fernhill {

namespace {

using Item = MergeBoard::Item;

bool IsTimedGift(const Item& item)
{
    const auto* gift = MergeDataManager::Instance->GetGiftConfig(item.groupId, item.mergeLevel);
    return gift && gift->lockTime > 0;
}

// Gifts that have to be unlocked merge only until one of them is open.
bool IsEitherGiftOpen(const Item& a, const Item& b)
{
    const auto isOpen = [](const Item& gift) { return !gift.giftLock && gift.giftCd == 0; };
    // Testing one item for the lock time is enough, because callers have already found both ids
    // equal. A gift still counting down is not open, so it may merge.
    return IsTimedGift(a) && (isOpen(a) || isOpen(b));
}

} // namespace

bool MergeBoard::CanActOn(const Item& dragged, const Item& target)
{
    return !IsBasket(dragged) && !dragged.IsBubble() && !target.IsBubble() &&
           !MergeDataManager::Instance->GetGrowConfig(dragged.groupId, dragged.mergeLevel);
}

bool MergeBoard::CanMergeItem(const Item& item, Position target) const
{
    // The top level is not checked here, so callers that need that limit test IsMaxLevel
    // themselves. The target may still be locked as long as it is uncovered.
    const Item* other = GetMergeItem(target);
    return other && other != &item && other->MergeId() == item.MergeId() && IsUncovered(*other) &&
           CanActOn(item, *other) && !IsEitherGiftOpen(item, *other);
}

bool MergeBoard::WouldMerge(Position from, Position to) const
{
    const Item* item = GetFreeItem(from);
    return item && CanMergeItem(*item, to) && !IsMaxLevel(*item);
}

// Returns true when the drop has been dealt with, which includes refusals and a pending question
// to the player. False means nothing was done and the caller still has to place the dragged item.
// Pass false for checkTask to merge without asking.
bool MergeBoard::NoExchange(Position beginPos, Position targetPos, bool checkTask)
{
    const Item* item = GetFreeItem(beginPos);
    const Item* target = GetMergeItem(targetPos);
    if (!item || !target || item == target || !IsUncovered(*target) || !CanActOn(*item, *target))
        return false;
    if (item->MergeId() != target->MergeId())
        return DropOnOtherItem(beginPos, targetPos);

    if (IsMaxLevel(*item)) {
        SendBack(beginPos);
        ShowRefusal("tip_maxlevel", targetPos, "sound_mergefail");
    } else if (IsEitherGiftOpen(*item, *target)) {
        SendBack(beginPos);
    } else if (!checkTask || !AsksBeforeMerge(beginPos, targetPos)) {
        MergeItem(beginPos, targetPos);
        TutorialGate::Current().Report(TutorialGate::Step::WaitingMerge);
        GenMergedRewards(targetPos);
        Select(targetPos);
        mergeView->ResetHelpPos();
    }
    return true;
}

void MergeBoard::MergeItem(Position selectPosition, Position targetPosition)
{
    // The counts change without notice until the new item stands: orders never see a half-done merge.
    Item source = *TakeUncounted(selectPosition);
    // Two items of one level leave the counts as two and come back as one of the next level: one
    // down here, one down and one up around RaiseLevel.
    ChangeCount(source, -1);
    Item& merged = *GetMergeItem(targetPosition);
    if (!merged.IsFree() && ChangeLock(targetPosition, 0))
        mergeView->PlayUnlockGrid(targetPosition);

    // The id follows the level, so the old one has to be counted out before RaiseLevel changes it.
    ChangeCount(merged, -1);
    RaiseLevel(merged, source);
    ChangeCount(merged, 1);

    mergeView->RefreshItem(selectPosition);
    mergeView->MergeItem(targetPosition, merged);
    mergeView->OnAreaNotFull();
    Discover(targetPosition, merged);
    LoosenNeighbours(targetPosition);
    OnItemCounted(merged.MergeId());
    OnMerged(targetPosition);
}

void MergeBoard::RaiseLevel(Item& merged, Item& source)
{
    if (merged.giftCd > 0 || source.giftCd > 0) { // an unlock under way is cancelled
        merged.giftCd = 0;
        merged.giftLock = true;
    }
    ++merged.mergeLevel;
    merged.serial = Item().serial; // what was waiting for the old item must not act on this one
    // An item that was still flying in has this off, and its landing callback no longer finds it
    // under the new serial, so it is switched on here.
    merged.m_bCanWork = true;
    InitMergedItem(merged, source);
}

bool MergeBoard::KeepStock(Item& merged, const Item& source, std::optional<int> extraLoad)
{
    constexpr int LastSmallLevel = 4;
    merged.prepareProducts.clear(); // they were drawn for the level below
    Append(merged.refillProducts, source.refillProducts);
    // The level has to be 4 or below for the stock to carry over; false tells the caller that only
    // the refill products were kept.
    if (!extraLoad || merged.mergeLevel > LastSmallLevel)
        return false;

    // The larger stock wins and the two are not added: 3 and 5 products give 5, before the extra
    // load is filled in.
    if (source.products.size() > merged.products.size())
        merged.products = source.products;
    merged.containerCdPart.clear();
    merged.FillContainerByCount(*extraLoad);
    return true;
}

void MergeBoard::LoosenNeighbours(Position cell)
{
    using enum TDirection;
    for (const TDirection way : {EDir_Up, EDir_Down, EDir_Left, EDir_Right}) {
        const Position neighbour = cell.GoTo(way, 1);
        const Item* item = GetMergeItem(neighbour);
        // Only a neighbour in the Lock state is moved on, to lock level 1; the effect plays only
        // if the change took place.
        if (item && item->GetLockType() == UserMergeData::LockType::Lock && ChangeLock(neighbour, 1))
            mergeView->PlayUnlockGrid(neighbour);
    }
}

void MergeBoard::GenCoin(Position mergedPos, int groupId, int level)
{
    if (!MergeCoinSettingData::Instance->CanPopCoin(groupId, level))
        return;
    // With no empty cell the coin is dropped without a message.
    if (const Position cell = GetNearestEmptyPos(mergedPos); cell.IsAvailable()) {
        SetMergeItem(cell, ItemIds::CoinPile);
        mergeView->MergeReward(mergedPos, cell);
    }
}

} // namespace fernhill
