/*
 * Picks the next move of a simulated player by looking at the live board, orders, missions, lorry
 * and bag, and returns it as an Action without carrying it out. Choose tries its steps by
 * priority, and the first that finds something wins. Most steps share the same few helpers: Spare
 * protects what others wait for, Lowest and FindProducer search the cells, and At and DragOnto
 * turn a failed search into no choice. Between choices the player remembers little more than how
 * many orders it has chosen to serve, which decides how the orders are ranked for producing.
 */
#include "simulation/Player.h"

#include "engine/base/values/StableSort.h"
#include "game/board/items/ItemManualManager.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/MergeAppSettingData.h"

namespace fernhill::simulation {

namespace {

using Choice = Player::Choice;
using Item = MergeBoard::Item;
using enum Action::Kind;

// Gifts come out from 3 empty cells on, the whole bag is emptied from 10 on, and below 12 surplus
// boosters are used up even if no order gains by it.
constexpr int RoomForGifts = 3, RoomToEmptyTheBag = 10, RoomToWork = 12; // empty cells
constexpr int BoostersKept = 2;                                          // of each
constexpr int BookRewardsWorthALook = 8;
constexpr int OldestOrderEvery = 3; // the others are the ones nearest to their end

const MergeDataManager& Items()
{
    return *MergeDataManager::Instance;
}

const std::vector<TaskItemPtr>& Orders()
{
    return MergeTaskManager::Instance->GetCurrentTasks();
}

// Owned beyond what all orders and the lorry want; below 0 while some are missing.
int Spare(int mergeId)
{
    // With three items owned, one wanted by the lorry and two orders wanting one and two, the
    // result is 3 - 1 - 1 - 2 = -1.
    int spare = Board().GetAreaItemCount(mergeId);
    const auto subtract = [&](const auto& wishes) {
        for (const auto& wish : wishes)
            spare -= wish.mergeId == mergeId ? wish.count : 0;
    };
    subtract(BoardHub::Instance->CarNeeds());
    for (const TaskItemPtr& order : Orders())
        subtract(order->collects);
    return spare;
}

// An order for surplus items that would take one that another order or the lorry waits for.
bool RobsTheOthers(const MergeTask::TaskItem& order)
{
    // Spare has already taken off this order's own wishes. If it wants one item and another order
    // wants one too, two owned give 0 and it may be served; a single one gives -1 and it has to
    // wait.
    return order.type == MergeTask::TaskType::Cover &&
           std::ranges::any_of(order.collects, [](const auto& wish) { return Spare(wish.mergeId) < 0; });
}

bool IsMissing(const MergeTask::TaskItem& order, int mergeId)
{
    return Board().GetAreaItemCount(mergeId) <
           std::ranges::count(order.collects, mergeId, &MergeTask::CollectItem::mergeId);
}

// About the energy that the order still takes.
int WorkLeft(const MergeTask::TaskItem& order)
{
    int work = 0;
    for (const MergeTask::CollectItem& wish : order.collects) {
        if (!IsMissing(order, wish.mergeId))
            continue;
        const auto [groupId, level] = MergeDataManager::ParseMergeId(wish.mergeId);
        // Counted in items of level 0, of which a level 3 item takes 8. One of level 2 and one of
        // level 1 on the board leave 8 - 4 - 2 = 2.
        int missing = 1 << level;
        for (int lower = 0; lower < level; ++lower)
            missing -= Board().GetAreaItemCount(MergeDataManager::GetMergeId(groupId, lower)) << lower;
        // The floor of 1 keeps a missing item from counting as no work when its lower levels would
        // already add up to it, since the merges are still to be done.
        work += std::max(missing, 1) * ItemValueManager::Instance->GetBaseDifficultyValue(groupId, 0);
    }
    return work;
}

bool IsTopLevel(int mergeId)
{
    // A merge id is the group times 100 plus the level: 1205 is level 5 of group 12.
    return mergeId % 100 >= Items().GetGroupMaxLevel(mergeId / 100);
}

bool IsReady(const Item& producer)
{
    // Besides an ended cooldown it takes something to give: products at hand, products to refill
    // from, or automatic rounds that are left.
    return producer.containerCd == 0 &&
           (!producer.products.empty() || !producer.refillProducts.empty() || producer.autoContainerTimes > 0);
}

// The first free cell on which a producer of this group works, also from a basket.
template <class Test>
Position FindProducer(int groupId, Test&& test)
{
    for (const Position cell : BoardCells) {
        Item* item = Board().GetMergeItem(cell);
        if (!item || (item->groupId != groupId && item->containerBagGroupId != groupId) || !item->IsFree())
            continue;
        // The test gets the producer that the board names for the item, not the item itself, while
        // the returned cell is the item's own. That is the cell to tap.
        if (const Item* producer = Board().GetProducer(*item); producer && test(*producer))
            return cell;
    }
    return Position::UnAvailablePos;
}

// The free item with the lowest rank; those without a rank are left out.
template <class Rank>
Position Lowest(Rank&& rankOf)
{
    Position lowest = Position::UnAvailablePos;
    std::optional<int> lowestRank;
    for (const Position cell : BoardCells) {
        const Item* item = Board().GetFreeItem(cell);
        const std::optional<int> rank = item ? rankOf(*item) : std::nullopt;
        // On equal ranks the first cell in the order of BoardCells stays, so the same board gives
        // the same answer. Callers that want the highest level pass the level negated.
        if (rank && (!lowestRank || rank < lowestRank)) {
            lowest = cell;
            lowestRank = rank;
        }
    }
    return lowest;
}

Choice At(Action::Kind kind, Position cell)
{
    // Searches answer UnAvailablePos when they find nothing, so their result can be handed over
    // unchecked.
    return cell.IsAvailable() ? Choice({kind, cell}) : std::nullopt;
}

Choice DragOnto(Position cell, Position target)
{
    return cell.IsAvailable() && target.IsAvailable() ? Choice({Drag, cell, target}) : std::nullopt;
}

// By the lorry, which takes nothing from the bag.
bool IsLoaded(int mergeId)
{
    return std::ranges::any_of(BoardHub::Instance->CarNeeds(),
                               [mergeId](const MergeReward& need) { return need.mergeId == mergeId; });
}

Choice PayAnyMission()
{
    for (const MissionManager::Mission* mission : MissionManager::Instance->CurrentMissions()) {
        if (MissionManager::CanPay(*mission))
            return Action{.kind = PayMission, .mission = mission};
    }
    return {};
}

bool LacksMaterials()
{
    // Without current missions this is false, as all_of holds for an empty list.
    return !std::ranges::all_of(MissionManager::Instance->CurrentMissions(),
                                [](const auto* mission) { return MissionManager::HasMaterials(*mission); });
}

Choice ReadBook()
{
    // The order counts: the manager's instance is touched only once the book is known to be open.
    const bool isWorthIt =
        ItemManualManager::IsOpen() && ItemManualManager::Instance->TotalCount() >= BookRewardsWorthALook;
    return isWorthIt ? Choice({ClaimBook}) : std::nullopt;
}

Choice RetireProducer(int groupId)
{
    // Only a group whose store slot is in state NewGrid can go, and only with its top level on the
    // board: for group 12 with a highest level of 7, that is item 1207.
    const ContainerStoreManager::StoreItem* slot = ContainerStoreManager::Instance->GetItem(groupId);
    const bool isWaiting = slot && slot->itemState == ContainerStoreManager::ItemState::NewGrid &&
                           Board().HasMergeItem(groupId * 100 + Items().GetGroupMaxLevel(groupId));
    return isWaiting ? Choice({.kind = ToStore, .number = groupId}) : std::nullopt;
}

} // namespace

Player::Player()
{
    // Makes a table from item group to producer group, as long as the highest covered group needs.
    // Groups in the gaps stay 0, the value that marks an item as outside the chains.
    for (const ChainSettingData::ChainTree& tree : ChainSettingData::Instance->chainTree) {
        for (const int groupId : tree.coverGroupId) {
            m_producerGroups.resize(std::max(m_producerGroups.size(), size_t(groupId) + 1));
            m_producerGroups[size_t(groupId)] = tree.containerGroupId;
        }
    }
}

int Player::ProducerGroupOf(int groupId) const
{
    // The cast turns a negative group into a huge index, so it gives 0 like a group past the end.
    return size_t(groupId) < m_producerGroups.size() ? m_producerGroups[size_t(groupId)] : 0;
}

Choice Player::Choose()
{
    // Comes first, because the steps below read m_room instead of counting again.
    m_room = Board().GetEmptyAreaCount();
    Choice choice;
    // Evaluation stops at the first step that yields an action, so this order is the priority.
    // What is ready is served, paid and merged before energy is spent, and MakeRoom stands last
    // because Produce gives up on a full board.
    const bool hasChosen = (choice = ServeOrder()) || (choice = PayAnyMission()) || (choice = Merge()) ||
                           (choice = UseItems()) || (choice = Unpack()) || (choice = ReadBook()) ||
                           (choice = MakeRoom());
    return hasChosen ? choice : Produce();
}

Choice Player::ServeOrder()
{
    for (const TaskItemPtr& order : Orders()) {
        if (Board().IsCovered(*order) && !MergeTaskManager::IsLocked(*order) && !RobsTheOthers(*order)) {
            // Counts when the order is chosen, not when it has been served. OrdersByUrgency takes
            // its way of ranking from this number.
            ++m_served;
            return Action{.kind = Serve, .order = order};
        }
    }
    return {};
}

// The auto-play leaves all items of a wanted kind alone; those that are spare merge too.
Choice Player::Merge() const
{
    if (Position from, to; Board().GetAutoItems(from, to))
        return Action{Drag, from, to};
    for (const TaskItemPtr& order : Orders()) {
        for (const auto& [mergeId, count] : order->collects) {
            // Two must be spare, since a merge uses up both: with three owned and one wanted, two
            // may go. With two owned and one wanted, the merge would take the wanted one.
            if (Spare(mergeId) < 2 || IsTopLevel(mergeId))
                continue;
            if (const std::vector<Position> cells = Board().FindAllItemPos(mergeId); cells.size() >= 2)
                return Action{Drag, cells[0], cells[1]};
        }
    }
    return {};
}

// ---- Items outside the chains

Choice Player::UseItems() const
{
    for (const Position cell : BoardCells) {
        const Item* item = Board().GetMergeItem(cell);
        // Chain items are left to Merge, the orders and MakeRoom; this step is for what has no
        // producer group.
        if (!item || !item->IsFree() || IsOfChain(item->groupId))
            continue;
        if (Choice choice = Use(cell, *item))
            return choice;
    }
    return {};
}

Choice Player::Use(Position cell, const Item& item) const
{
    const int groupId = item.groupId, level = item.mergeLevel;
    const auto tapIf = [&](bool works) { return works ? At(Tap, cell) : std::nullopt; };
    const HeartManager& energy = *HeartManager::Instance;

    // Decided before the item's group is looked at, so a bubble is never used as what it holds. It
    // is bought only when that is free.
    if (item.IsBubble())
        return Action{BuyBubble, cell}.Price() == 0 ? At(BuyBubble, cell) : std::nullopt;
    // Feeds the basket with a free item of the group that it collects. All candidates rank 0, so
    // the first one found is taken.
    if (groupId == ItemGroups::Basket)
        return DragOnto(Lowest([&](const Item& other) {
                            return other.groupId == item.containerBagGroupId ? std::optional(0) : std::nullopt;
                        }),
                        cell);
    if (const auto* producer = Items().GetContainerConfig(groupId, level)) {
        // Producers of this kind are not tapped here. Produce taps them when an order misses one
        // of their items; all that this step does with them is send them to the store.
        if (producer->overType == MergeData::ContainerItem::OverType::CD)
            return RetireProducer(groupId);
        return tapIf(m_room > 0 && IsReady(item) && energy.CanUseHeart(producer->energy));
    }
    if (Items().GetCollectConfig(groupId, level))
        return At(Tap, cell);
    // A locked gift is tapped only while no other one is unlocking, and needs no room for that. An
    // unlocked one must have waited out giftCd and needs an empty cell.
    if (Items().GetGiftConfig(groupId, level))
        return tapIf(item.giftLock ? !Board().HasUnlockingGift() : item.giftCd == 0 && m_room > 0);
    if (const auto* special = Items().GetSpecialConfig(groupId, level))
        return UseSpecial(cell, item, *special);
    if (const auto* grow = Items().GetGrowConfig(groupId, level))
        return tapIf(energy.CanUseHeart(grow->energy));
    // Takes only material that nobody waits for. A translator that already holds products skips
    // this branch and is tapped for them at the end of the method.
    if (const auto* translator = Items().GetTranslatorConfig(groupId, level); translator && item.products.empty()) {
        const int material = translator->material.mergeId;
        return item.translateTimes > 0 && Spare(material) > 0 ? DragOnto(Board().FindItemPos(material), cell)
                                                              : std::nullopt;
    }
    const bool isBox = MaterialItemManager::GetMaterialBox(groupId, level) || Items().GetBingoBoxConfig(groupId, level);
    return tapIf(m_room > 0 && (isBox || (!item.products.empty() && item.factoryDelay == 0)));
}

Choice Player::UseSpecial(Position cell, const Item& item, const MergeData::SpecialItem& special) const
{
    using enum MergeData::SpecialGameItem;
    constexpr int AnyLevel = 99;
    // Below its unlock level the item stays where it is and can still merge.
    if (item.mergeLevel < special.unlockLevel)
        return {};
    // Nobody buys them, so they are used up before they fill the board.
    const bool isSpare = m_room < RoomToWork && Board().GetAreaItemCount(item.MergeId()) > BoostersKept;
    switch (special.item) {
    case InfiniteHeart: return At(Tap, cell);
    case Scissor:
        // Orders come first: if one misses 1203, a spare 1204 is cut. Only a surplus scissor goes
        // on to the lowest chain item above level 0, where it does the least harm.
        if (Choice choice = DragOntoWish(cell, 1, AnyLevel); choice || !isSpare)
            return choice;
        return DragOnto(cell, Lowest([&](const Item& other) {
                            const bool mayBeCut = IsOfChain(other.groupId) && other.mergeLevel > 0;
                            return mayBeCut ? std::optional(other.mergeLevel) : std::nullopt;
                        }));
    case UniversalCard: return DragOntoWish(cell, -1, AnyLevel);
    // The target lies one level below the missing item, and the level of the camera itself limits
    // how high it may be.
    case CopyCam: return DragOntoWish(cell, -1, MergeAppSettingData::Instance->copyCamConfig[size_t(item.mergeLevel)]);
    case Refill:
        // Goes to the producer of the highest level, hence the negated rank. Normally it must be
        // unable to give anything; a surplus refill is spent even on one that is ready.
        return DragOnto(cell, Lowest([&](const Item& other) {
                            const bool isEmpty = !other.containerCdPart.empty() && (isSpare || !IsReady(other));
                            return isEmpty ? std::optional(-other.mergeLevel) : std::nullopt;
                        }));
    default: return {};
    }
}

// Onto an item so many levels above one that an order misses.
Choice Player::DragOntoWish(Position cell, int levelsAbove, int highestLevel) const
{
    for (const TaskItemPtr& order : Orders()) {
        for (const auto& [mergeId, count] : order->collects) {
            const int targetId = mergeId + levelsAbove;
            // The target must be spare as well, or helping one order would take an item from
            // another.
            if (targetId % 100 > highestLevel || Spare(targetId) < 1 || !IsMissing(*order, mergeId))
                continue;
            if (Choice choice = DragOnto(cell, Board().FindItemPos(targetId)))
                return choice;
        }
    }
    return {};
}

// ---- Room

Choice Player::Unpack() const
{
    // Returns before gifts and bag are looked at, so neither can fill the last cells that
    // producing and merging need.
    if (m_room < RoomForGifts)
        return {};
    if (Board().GetRewardItemCount() > 0)
        return Action{TakeGift};
    const auto slots = ItemBagManager::Instance->GetGrids();
    for (int index = 0; index < int(slots.size()); ++index) {
        // With less room, only two kinds leave the bag: items that can merge at once because two
        // are spare, and items for the lorry of which none can be found on the board.
        const UserMergeData::Cell& item = slots[size_t(index)].item;
        if (item && (m_room >= RoomToEmptyTheBag || (Spare(item->MergeId()) >= 2 && !IsTopLevel(item->MergeId())) ||
                     (IsLoaded(item->MergeId()) && !Board().FindItemPos(item->MergeId()).IsAvailable())))
            return Action{.kind = FromBag, .number = index};
    }
    return {};
}

// The finest item goes into the bag; once that is full, the cheapest one that no order needs is sold.
Choice Player::MakeRoom() const
{
    constexpr int Needed = 100; // ranks after all levels
    const bool giftsWait = Board().GetRewardItemCount() > 0;
    // While gifts wait, this clears up to the same 3 cells that Unpack asks for; with a lower
    // limit here they could wait forever. Otherwise one empty cell is enough.
    if (m_room >= (giftsWait ? RoomForGifts : 1))
        return {};
    if (ItemBagManager::Instance->IsItemBagOpen() && ItemBagManager::Instance->GetEmptyGrid()) {
        const Position finest = Lowest([&](const Item& item) {
            // Items with two or more to spare stay out, since Merge can still turn them into
            // fewer, and so do those that the lorry could not reach in the bag.
            const bool mayGo = IsOfChain(item.groupId) && Spare(item.MergeId()) < 2 && !IsLoaded(item.MergeId());
            return mayGo ? std::optional(-item.mergeLevel) : std::nullopt;
        });
        if (finest.IsAvailable())
            return At(ToBag, finest);
    }
    return At(Sell, Lowest([&](const Item& item) -> std::optional<int> {
                  // Containers and whatever the board refuses to remove are never sold. Needed
                  // items rank behind all others: one of level 2 gets 102, so an unneeded one of
                  // level 9 goes before it.
                  if (MergeLogic::IsContainerGroup(item.groupId) || !Board().CanRemove(item))
                      return {};
                  return item.mergeLevel + (Board().IsTaskNeedItem(item.groupId, item.mergeLevel, true) ? Needed : 0);
              }));
}

// ---- Producing

std::vector<const MergeTask::TaskItem*> Player::OrdersByUrgency()
{
    const bool lacksMaterials = LacksMaterials();
    std::vector<std::pair<int, const MergeTask::TaskItem*>> ranked;
    // The lorry's needs are dressed up as an order so that Produce can treat them alike. It is a
    // member because the returned list points to it, which also means that the list holds only
    // until the next call.
    m_lorrysOrder.collects.clear();
    if (lacksMaterials) {
        for (const MergeReward& need : BoardHub::Instance->CarNeeds())
            m_lorrysOrder.collects.push_back({need.mergeId, need.count});
        ranked.emplace_back(-1, &m_lorrysOrder);
    }
    for (const TaskItemPtr& order : Orders()) {
        if (MergeTaskManager::IsLocked(*order))
            continue;
        // With 0, 3, 6 orders served, the rank is the place in the list, so the oldest comes first
        // and no costly order waits forever. In between, the one with the least work leads: work
        // of 40 and 12 puts the second first.
        const int rank = m_served % OldestOrderEvery == 0 ? int(ranked.size()) : WorkLeft(*order);
        ranked.emplace_back(lacksMaterials && MergeTaskManager::IsMaterialTask(*order) ? -1 : rank, order.get());
    }
    // Has to be stable: the lorry and the orders for materials share rank -1, and the lorry,
    // entered first, must stay in front.
    StableSort(ranked, {}, [](const auto& entry) { return entry.first; });
    std::vector<const MergeTask::TaskItem*> orders;
    for (const auto& [rank, order] : ranked)
        orders.push_back(order);
    return orders;
}

Choice Player::Produce()
{
    if (m_room == 0)
        return {};
    // Without energy a tap achieves nothing. Energy is taken only when it costs no diamonds;
    // otherwise there is no choice and time has to pass.
    if (!HeartManager::Instance->CanUseHeart(1))
        return Action{BuyEnergy}.Price() == 0 ? Choice({BuyEnergy}) : std::nullopt;

    // Remembers a producer for the most urgent missing item that has one, but the search goes on,
    // as a less urgent order may have one that is ready. Only when none is ready is the rest
    // skipped, and only with a free chance.
    Position resting = Position::UnAvailablePos;
    for (const MergeTask::TaskItem* order : OrdersByUrgency()) {
        for (const auto& [mergeId, count] : order->collects) {
            if (!IsMissing(*order, mergeId))
                continue;
            const int groupId = ProducerGroupOf(mergeId / 100);
            if (Choice tap = At(Tap, FindProducer(groupId, IsReady)))
                return tap;
            if (!resting.IsAvailable())
                resting = FindProducer(groupId, [](const Item&) { return true; });
        }
    }
    return LocalUser::Current()->FreeCDChance() > 0 ? At(BuySkip, resting) : std::nullopt;
}

} // namespace fernhill::simulation
