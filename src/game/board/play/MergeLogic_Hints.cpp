/*
 * Picks the cells that hints point the player to: pairs to merge, items to tap, bubbles to open
 * and the places a wanted item can come from. The methods are const and answer from the current
 * board, the orders and the config tables. GetTipPosition climbs from an item to its producers; at
 * each step GetFromContainer chooses the producer group and GetSourcePos collects the cells. An
 * empty result or Position::UnAvailablePos means there is nothing to show.
 */
#include "engine/base/values/Lists.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/player/LocalUser.h"

#include <bit>

namespace fernhill {

namespace {

using Item = MergeBoard::Item;
using ItemType = UserMergeData::MergeItemType;
using LockType = UserMergeData::LockType;

constexpr int LastLevelWithLockHints = 5; // of the player
constexpr size_t HintedGroups = 3;        // orders are looked at until so many groups are wanted

bool IsUnlockedGift(const Item& item)
{
    return !item.giftLock && item.GetMergeItemType() == ItemType::Gift;
}

bool Gives(const MergeData::ContainerItem* producer, int mergeId)
{
    return producer && producer->Gives(mergeId);
}

} // namespace

// ---- Merging

std::vector<MergeLogic::CellPair> MergeLogic::GetMergeItemPos(bool onlyContainer) const
{
    // At most one pair comes out for an id, with the free item to drag first. A weakly locked
    // partner wins over a second free one, and such pairs lead the result.
    const MergeDataManager& data = *MergeDataManager::Instance;
    const bool hintsAtLocks = LocalUser::Current()->MergeLevel() <= LastLevelWithLockHints;
    std::vector<CellPair> ontoLocked, ontoFree;
    for (const auto& [mergeId, count] : ItemCounts()) {
        const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
        // Left alone are items an order or the car can use now, items without a next level, those
        // with a grow config and, on request, whatever isn't in a producer group.
        if (CanCollect(mergeId) || !data.IsAvailableItem(groupId, level + 1) || data.GetGrowConfig(groupId, level) ||
            (onlyContainer && !IsContainerGroup(groupId)))
            continue;
        const auto cellsWith = [&](LockType lock) {
            return FindCells([&](const Item& item) {
                return item.MergeId() == mergeId && item.GetLockType() == lock && !IsUnlockedGift(item);
            });
        };
        const std::vector<Position> free = cellsWith(LockType::Normal);
        const std::vector<Position> locked = hintsAtLocks ? cellsWith(LockType::WeakLock) : std::vector<Position>();
        if (!free.empty() && !locked.empty())
            ontoLocked.push_back({free[0], locked[0]});
        else if (free.size() >= 2)
            ontoFree.push_back({free[0], free[1]});
    }
    Append(ontoLocked, ontoFree);
    return ontoLocked;
}

// ---- Tapping

// The groups of what the first orders still lack. An order counts only up to its first entry that is owned.
std::vector<int> MergeLogic::GetWantedGroups() const
{
    std::vector<int> groups;
    for (const TaskItemPtr& order : Orders()) {
        // The limit is tested between orders, so one order can overshoot it: with two groups
        // found, an order that adds two more gives four.
        if (groups.size() >= HintedGroups)
            break;
        for (const MergeTask::CollectItem& entry : order->collects) {
            if (GetAreaItemCount(entry) >= entry.count)
                break;
            if (const int groupId = MergeDataManager::GetMergeGroupId(entry.mergeId); !Contains(groups, groupId))
                groups.push_back(groupId);
        }
    }
    return groups;
}

std::vector<Position> MergeLogic::GetContainerHelpPos(bool onlyTask) const
{
    if (HeartManager::Instance->HeartCount() < 1)
        return {};
    const std::vector<int> wanted = onlyTask ? GetWantedGroups() : std::vector<int>();
    const auto makesWanted = [&](const Item& item) {
        const auto* config = ProducerConfig(item);
        return config && std::ranges::any_of(config->products, [&](const MergeData::ProductItem& product) {
                   return Contains(wanted, MergeDataManager::GetMergeGroupId(product.mergeId));
               });
    };
    // Of several equal producers only one is shown. An id is noted after the other tests have
    // passed, so a copy that is locked or out of products doesn't hide one that could be tapped.
    std::vector<int> taken;
    return FindCells([&](const Item& item) {
        if (!item.IsFree() || !HasProducts(item) || Contains(taken, item.MergeId()) || (onlyTask && !makesWanted(item)))
            return false;
        taken.push_back(item.MergeId());
        return true;
    });
}

std::vector<Position> MergeLogic::GetGiftHelpPos() const
{
    if (!HasEmptyPos())
        return {};
    const bool isOneUnlocking = HasUnlockingGift();
    return FindCells([&](const Item& item) {
        // A locked gift counts only while no gift is unlocking; an open one counts either way, as
        // long as its giftCd is 0.
        return item.IsFree() && item.giftCd == 0 && !(item.giftLock && isOneUnlocking) &&
               MergeDataManager::Instance->GetGiftConfig(item.groupId, item.mergeLevel);
    });
}

std::vector<Position> MergeLogic::GetMaxLevelResourcePos() const
{
    return FindCells([](const Item& item) {
        return item.IsFree() && item.giftCd == 0 &&
               MergeDataManager::Instance->GetCollectConfig(item.groupId, item.mergeLevel) && IsMaxLevel(item);
    });
}

// ---- Bubbles

template <class Test>
std::optional<MergeLogic::CellPair> MergeLogic::FindWithBubble(Test&& isCandidate) const
{
    // The first candidate with a matching bubble wins. A bubble matches when its rewardFromId
    // names the candidate's exact id, level included.
    for (const Position cell : FindCells(isCandidate)) {
        const int mergeId = GetMergeItem(cell)->MergeId();
        const Position bubble = FindCell([&](const Item& item) { return item.rewardFromId == mergeId; });
        if (bubble.IsAvailable())
            return CellPair{cell, bubble};
    }
    return std::nullopt;
}

std::optional<MergeLogic::CellPair> MergeLogic::GetOpenBubbleTipPos() const
{
    return FindWithBubble(
        [&](const Item& item) { return item.GetLockType() == LockType::WeakLock && !HasMergeItem(item.MergeId()); });
}

std::optional<MergeLogic::CellPair> MergeLogic::GetMergeBubbleTipPos() const
{
    // IsTaskGroupItem asks for a level above the item's own: for a level 3 item an order for level
    // 4 of that group counts, an order for level 3 doesn't.
    return FindWithBubble(
        [&](const Item& item) { return IsUsable(item) && IsTaskGroupItem(item.groupId, item.mergeLevel); });
}

// ---- Where an item comes from

std::vector<Position> MergeLogic::GetTipPosition(int mergeId) const
{
    // Goes up from the item to its producer, to that one's producer and so on. Tables may do that in a circle.
    std::vector<int> visited;
    while (!Contains(visited, mergeId)) {
        visited.push_back(mergeId);
        const int producerGroup = GetFromContainer(mergeId);
        if (producerGroup < 0)
            break;
        if (std::vector<Position> cells = GetSourcePos(mergeId, producerGroup); !cells.empty())
            return cells;
        // No cell helps with this item, so the search goes on for the lowest item of the group
        // that would produce it.
        mergeId = MergeDataManager::GetMergeId(producerGroup, 0);
    }
    return {};
}

// Its producers and the lower items that can be merged; without any, the items that would merge into a producer.
std::vector<Position> MergeLogic::GetSourcePos(int mergeId, int producerGroup) const
{
    std::vector<Position> cells = GetCanProductPos(producerGroup, mergeId);
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    // For a level 3 item, pairs of level 0, 1 and 2 all help. One of the equals has to be free to
    // be dragged; then all of them are listed, not just two.
    for (int lower = 0; lower < level; ++lower) {
        const std::vector<Position> equals = GetMergeItemPos(groupId, lower);
        if (equals.size() >= 2 && std::ranges::any_of(equals, [&](Position cell) { return GetFreeItem(cell); }))
            Append(cells, equals);
    }
    return cells.empty() ? GetLockContainerPos(producerGroup, mergeId) : cells;
}

int MergeLogic::GetFromContainer(int mergeId) const
{
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    const std::vector<int> sources = MergeDataManager::Instance->GetFromList(groupId, level, true);
    // Two passes over all sources: a group that can give the item right now wins over one that
    // must be merged first, even if it comes later in the list. If neither pass finds cells, the
    // first source is still named, so that GetTipPosition can climb to it.
    for (const auto findCells : {&MergeLogic::GetCanProductPos, &MergeLogic::GetLockContainerPos}) {
        for (const int source : sources) {
            if (const int group = MergeDataManager::GetMergeGroupId(source);
                !(this->*findCells)(group, mergeId).empty())
                return group;
        }
    }
    return sources.empty() ? -1 : MergeDataManager::GetMergeGroupId(sources.front());
}

std::vector<Position> MergeLogic::GetCanProductPos(int groupId, int mergeId) const
{
    const auto gives = [mergeId](const Item& item) { return Gives(ProducerConfig(item), mergeId); };
    const UserMergeData::ContainerBag* basket = GetBasket(groupId);
    const bool isInBasket = basket && std::ranges::any_of(basket->mergeItemList, gives);
    return FindCells([&](const Item& item) {
        // A basket stands for what lies in it: its cell is listed if something inside gives the
        // item, whatever its own groupId.
        if (IsBasket(item))
            return isInBasket && item.containerBagGroupId == groupId;
        return item.groupId == groupId && item.IsFree() && gives(item);
    });
}

std::vector<Position> MergeLogic::GetLockContainerPos(int groupId, int mergeId) const
{
    const int top = MergeDataManager::Instance->GetGroupMaxLevel(groupId);
    std::vector<Position> cells;
    uint64_t worth = 0; // in items of level 0
    for (int level = top; level >= 0; --level) {
        for (const Position cell : GetMergeItemPos(groupId, level)) {
            if (GetMergeItem(cell)->containerCdPart.empty()) {
                cells.push_back(cell);
                worth += uint64_t(1) << level;
            }
        }
    }
    // Two equals merge into one of the next level, so an item of level n is worth 2^n. Levels 2, 1
    // and 1 add up to 8, whose bit width 4 minus 1 gives level 3, the highest these parts can
    // reach; a sum of 7 stops at level 2. Without cells the result is empty either way.
    const int reached = std::min(int(std::bit_width(worth)) - 1, top);
    return Gives(MergeDataManager::Instance->GetContainerConfig(groupId, reached), mergeId) ? cells
                                                                                            : std::vector<Position>();
}

// ---- Making room

Position MergeLogic::GetMinValueNoTaskPos() const
{
    std::vector<Position> cells =
        FindCells([&](const Item& item) { return item.GetMergeItemType() == ItemType::Normal && CanRemove(item); });
    std::erase_if(cells, [&](Position cell) { return IsReserved(cell); });
    // False sorts before true, so an item whose group no order wants goes first even if it sells
    // for more. Level -1 makes an order for any level of the group count. If only items of wanted
    // groups are left, the cheapest of those is returned.
    const auto cheapest = std::ranges::min_element(cells, {}, [&](Position cell) {
        const Item& item = *GetMergeItem(cell);
        return std::pair(IsTaskGroupItem(item.groupId, -1),
                         MergeDataManager::Instance->GetItemSellValue(item.MergeId()));
    });
    return cheapest == cells.end() ? Position::UnAvailablePos : *cheapest;
}

} // namespace fernhill
