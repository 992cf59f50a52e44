/*
 * Moves items between the board and the places that store them, sells them, and runs the baskets
 * that collect producers of one group. A dropped item goes through PutAway, which picks the
 * producers' store, the material bag or a bag slot. Items in bag slots stay in the item counts, so
 * moves in and out of them leave the counts alone. The last sale is remembered with its cell, so
 * that it can be undone. A basket has two halves tied by containerBagGroupId: the item on the
 * board and its list in userMergeData.containerBag.
 */
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "services/analytics/AnalyticsManager.h"

#include <ranges>

namespace fernhill {

namespace {

constexpr int BaseProducerSellLevel = 11; // of the player
constexpr int EnoughMaterialBoxes = 3;

bool IsPassGroup(int groupId)
{
    return groupId == ItemGroups::PassItem || groupId == ItemGroups::SecondPassItem;
}

bool HasStoreSlot(int groupId)
{
    // Two states count as a slot; with another one PutAway treats a top producer like an ordinary
    // item.
    const auto state = ContainerStoreManager::Instance->GetItemState(groupId);
    return state == ContainerStoreManager::ItemState::NewGrid || state == ContainerStoreManager::ItemState::OutStore;
}

int SellPrice(const MergeBoard::Item& item)
{
    return MergeDataManager::Instance->GetSellPrice(item.groupId, item.mergeLevel);
}

} // namespace

// ---- The bag

bool MergeLogic::DropOnBag(Position from)
{
    if (!ItemBagManager::Instance->IsItemBagOpen()) {
        mergeView->OnPushToBag(false);
        mergeView->ShowTips("UI_BagNotUnlock");
        return false;
    }
    if (!PutAway(from))
        return false;
    TutorialGate::Current().OnDone(Skill::PutIntoBag);
    if (GetMergeItem(from)) // a basket has sent a producer to the store
        mergeView->ResetSelectBlock(from, true);
    mergeView->OnPushToBag(true);
    mergeView->ResetHelpPos();
    ClearSelection(true);
    return true;
}

// Into the place that fits it: the producers' store, the material bag or a slot of the bag.
bool MergeLogic::PutAway(Position from)
{
    const Item& item = *GetMergeItem(from);
    ContainerStoreManager& store = *ContainerStoreManager::Instance;
    // A basket doesn't leave the board itself: the producer inside is sent, and -1, -1 is passed
    // because that producer lies on no cell.
    if (IsBasket(item))
        return HasStoreSlot(item.containerBagGroupId) && store.MoveToStore(item.containerBagGroupId, -1, -1);
    // Asked before the bag, so a top producer with a store slot doesn't use up a bag slot. If the
    // store refuses it, the bag isn't tried.
    if (BelongsInStore(item))
        return store.MoveToStore(item.groupId, from.x, from.y);
    if (MaterialItemManager::IsMaterialItem(item)) {
        MaterialItemManager::Instance->MoveToStore(item, from);
        return true;
    }

    BagGrid* grid = ItemBagManager::Instance->GetEmptyGrid();
    if (!grid) {
        mergeView->OnPushToBag(false);
        return false;
    }
    PushToBag(from, *grid);
    TutorialGate::Current().Report(TutorialGate::Step::DragItemToBag);
    return true;
}

bool MergeLogic::BelongsInStore(const Item& item)
{
    return item.GetMergeItemType() == UserMergeData::MergeItemType::Container && IsMaxLevel(item) &&
           HasStoreSlot(item.groupId);
}

bool MergeLogic::FitsIntoBagSlot(Position cell) const
{
    const Item* item = GetFreeItem(cell);
    // Follows the order of PutAway: true means that PutAway would get as far as the bag slot. A
    // change to one has to be made in the other.
    return item && !IsBasket(*item) && !BelongsInStore(*item) && !MaterialItemManager::IsMaterialItem(*item) &&
           ItemBagManager::Instance->IsItemBagOpen() && ItemBagManager::Instance->GetEmptyGrid();
}

void MergeLogic::PushToBag(Position cell, BagGrid& grid)
{
    if (grid.item || !GetFreeItem(cell))
        return;
    // Taken without counting it down, because the player still owns the item; RemoveFromBag
    // subtracts it when it really goes.
    grid.item = TakeUncounted(cell);
    mergeView->RefreshItem(cell);
    OnItemMoved();
}

bool MergeLogic::PushToArea(BagGrid& grid)
{
    const Position cell = GetEmptyAreaPos();
    // False covers both an empty slot and a full board, and in either case slot and board stay as
    // they are.
    const bool success = grid.item && cell.IsAvailable();
    if (success) {
        PutUncounted(cell, *std::exchange(grid.item, std::nullopt));
        mergeView->RefreshItem(cell);
        OnItemMoved();
        TutorialGate::Current().OnDone(Skill::TakeFromBag);
    }
    mergeView->OnPushToBag(success);
    return success;
}

// The counts stay, but an item in the bag frees no locked cell and doesn't go to the material car.
void MergeLogic::OnItemMoved()
{
    OnItemCountChange();
    mergeView->OnItemCountChange();
    GameAudioManager::PlaySound("sound_bag");
}

void MergeLogic::RemoveFromBag(BagGrid& grid)
{
    // The slot must hold an item. Bagged items are still counted, hence the -1 here.
    ChangeCount(*std::exchange(grid.item, std::nullopt), -1);
    OnItemCountChange();
}

// ---- Selling

bool MergeLogic::CanRemove(const Item& item) const
{
    const LocalUser& user = *LocalUser::Current();
    if (user.MergeLevel() < MergeAppSettingData::Instance->SellLevel || !IsUsable(item) || item.giftLock ||
        item.giftCd > 0 || IsBasket(item))
        return false;
    // At player level 10 a base producer is refused. From 11 on it must also have an empty
    // containerCdPart, and then it still has to pass the rules below.
    if (ChainSettingData::Instance->IsBaseContainer(item.groupId) &&
        (user.MergeLevel() < BaseProducerSellLevel || !item.containerCdPart.empty()))
        return false;
    if (IsContainerGroup(item.groupId))
        return CanRemoveProducer(item);

    const MergeDataManager& data = *MergeDataManager::Instance;
    // Among the special items just the endless energy can be sold, below its top level and if
    // UsedInfiniteHeart holds for the player.
    if (const auto* special = data.GetSpecialConfig(item.groupId, item.mergeLevel))
        return special->item == MergeData::SpecialGameItem::InfiniteHeart && !IsMaxLevel(item) &&
               user.UsedInfiniteHeart();
    return !data.GetGiftConfig(item.groupId, item.mergeLevel) &&
           !data.GetCollectConfig(item.groupId, item.mergeLevel) &&
           !MaterialItemManager::IsMaterialGroup(item.groupId) &&
           !MaterialItemManager::GetMaterialBox(item.groupId, item.mergeLevel);
}

// Only when the player can do without it: a top one of the chain is there, or another producer makes more of them.
bool MergeLogic::CanRemoveProducer(const Item& item) const
{
    // An item at the top level depends on the second condition alone, since OwnsTopProducer could
    // otherwise find the very item that is to be sold.
    return (!IsMaxLevel(item) && OwnsTopProducer(item.groupId)) ||
           !MergeDataManager::Instance->GetFromGroupList(item.groupId).empty();
}

bool MergeLogic::OwnsTopProducer(int groupId) const
{
    const int topLevel = MergeDataManager::Instance->GetGroupMaxLevel(groupId);
    const UserMergeData::ContainerBag* basket = GetBasket(groupId);
    // The basket's list and the store are asked separately. In the basket the level is enough,
    // because DropIntoBasket takes in producers of the basket's own group.
    return HasMergeItem(MergeDataManager::GetMergeId(groupId, topLevel)) ||
           (basket && std::ranges::count(basket->mergeItemList, topLevel, &Item::mergeLevel) > 0) ||
           ContainerStoreManager::Instance->GetInStoreItem(groupId);
}

bool MergeLogic::IsContainerGroup(int groupId)
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    // One producing level makes the whole chain a producer chain, so lower levels without a
    // container config follow the producer rules as well.
    for (int level = data.GetGroupMaxLevel(groupId); level >= 1; --level) {
        if (data.GetContainerConfig(groupId, level))
            return true;
    }
    return false;
}

void MergeLogic::RemoveSelectItem()
{
    if (const Item* item = GetMergeItem(m_selectPos); !item || !CanRemove(*item))
        return;
    // Kept for GetRemovedItemBack. The next sale overwrites both, so just the latest one can be
    // undone.
    m_removedPos = m_selectPos;
    m_removedItem = ClearCell(m_removedPos);
    PlayEffect("Effect_ItemGone", m_removedPos);

    if (const int price = SellPrice(*m_removedItem); price > 0) {
        LocalUser::Current()->AddStar(price, "CellItem", false);
        mergeView->PlayCollectResEffect(m_removedPos, MergeReward::RewardType::Star, price, {}, {});
    }
    AnalyticsManager::LogEvent<AnalyticsGA>("MergeGame:SellItem:" +
                                            MergeDataManager::Instance->GetItemNickName(m_removedItem->groupId));
}

bool MergeLogic::GetRemovedItemBack()
{
    if (!m_removedItem)
        return false;
    // Paid before the board changes. A player who lacks the stars gets false and can try again
    // later, as m_removedItem is still set.
    if (const int price = SellPrice(*m_removedItem);
        price > 0 && !LocalUser::Current()->UseStar(price, "GetCellItemBack"))
        return false;

    // A plain newcomer gives way. Anything else would lose its state in the gift area, so it keeps the cell.
    Position cell = m_removedPos;
    if (const Item* newcomer = GetMergeItem(cell)) {
        if (newcomer->GetMergeItemType() == UserMergeData::MergeItemType::Normal)
            Overflow(newcomer->MergeId());
        else
            cell = GetNearestEmptyPos(cell);
    }
    // The exchange empties m_removedItem, so a sale can be undone once and a second call returns
    // false.
    SetMergeItem(cell, *std::exchange(m_removedItem, std::nullopt));
    AnalyticsManager::LogEvent<AnalyticsGA>("MergeGame:UndoSellItem");
    ClearSelection(false);
    return true;
}

// ---- Baskets

UserMergeData::ContainerBag* MergeLogic::GetBasket(int bagGroupId) const
{
    return const_cast<UserMergeData&>(userMergeData).GetContainerBag(bagGroupId); // like GetMergeItem
}

Position MergeLogic::FindBasket(int bagGroupId) const
{
    return FindCell([&](const Item& item) { return IsBasket(item) && item.containerBagGroupId == bagGroupId; });
}

// A basket that comes as a reward takes the newest chain in use that has none: more of its producers are on their way.
void MergeLogic::AssignBasket(Item& basket)
{
    const std::vector<int> chains = ChainManager::Instance->GetCurrentChains();
    for (const int groupId : chains | std::views::reverse) {
        if (!GetBasket(groupId)) {
            basket.containerBagGroupId = groupId;
            // With the new list GetBasket finds this group from now on, so the next basket gets
            // another chain.
            userMergeData.containerBag.push_back({groupId});
            return;
        }
    }
}

MergeBoard::Item* MergeLogic::GetProducer(Item& item) const
{
    if (!IsBasket(item))
        return &item;
    // A tap on a basket works on the producer that its list hands out. The result may be null, so
    // callers have to check it.
    UserMergeData::ContainerBag* basket = GetBasket(item.containerBagGroupId);
    return basket ? basket->GetItem() : nullptr;
}

bool MergeLogic::DropIntoBasket(Position from, Position basketPos)
{
    const Item& item = *GetMergeItem(from);
    const Item& target = *GetMergeItem(basketPos);
    UserMergeData::ContainerBag* basket =
        IsBasket(target) && target.containerBagGroupId == item.groupId ? GetBasket(item.groupId) : nullptr;
    if (!basket)
        return false;

    // Added before ClearCell, because item refers to the cell that is emptied next.
    basket->AddMergeItem(item);
    ClearCell(from);
    const std::vector<int> made = basket->AutoMerge();
    for (const int mergeId : made) {
        const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
        // While a tutorial runs the announcement is left out, but the producer is entered as
        // obtained all the same.
        if (!TutorialGate::Current().IsRunning())
            AnnounceProducer(groupId, level);
        SetUserMergedInfo(groupId, level, UserMergeData::Obtained);
    }
    mergeView->RefreshItem(basketPos);
    if (!made.empty())
        mergeView->PlayBlockEffect(basketPos, "Effect_Container_Merge", true, false, {});
    mergeView->PlayBlockAnimation(basketPos, "Ani_ContainerClick");
    Select(basketPos);
    return true;
}

void MergeLogic::SelectBasketItem(int bagGroupId, int index)
{
    UserMergeData::ContainerBag* basket = GetBasket(bagGroupId);
    if (!basket || index == basket->curSelectIndex || index < 0 || index >= int(basket->mergeItemList.size()) ||
        !ProducerConfig(basket->mergeItemList[size_t(index)]))
        return;
    basket->curSelectIndex = index;
    if (const Position cell = FindBasket(bagGroupId); cell.IsAvailable())
        mergeView->PlayChangeContainerBagItem(cell);
}

bool MergeLogic::PopOutBasketItem(int bagGroupId, int index)
{
    UserMergeData::ContainerBag* basket = GetBasket(bagGroupId);
    const Position basketPos = FindBasket(bagGroupId);
    if (!basket || !basketPos.IsAvailable() || index < 0 || index >= int(basket->mergeItemList.size()))
        return false;
    const Position cell = GetNearestEmptyPos(basketPos);
    if (!cell.IsAvailable())
        return false;

    const auto leaving = basket->mergeItemList.begin() + index;
    Item item = std::move(*leaving);
    basket->mergeItemList.erase(leaving);
    // The erase has moved the later entries down: with index 2 selected and 0 taken out, index 1
    // is now the same producer.
    if (index < basket->curSelectIndex)
        --basket->curSelectIndex;
    SetMergeItem(cell, std::move(item));
    mergeView->RefreshItem(basketPos);
    AnalyticsManager::LogEvent<AnalyticsGA>("ContainerBasket:ThrowOut");
    return true;
}

void MergeLogic::ResetContainerBasket()
{
    if (GlobalVars::ResetContainerBagPerDay())
        return;
    // Once the flag is set, further calls return at the top and leave the player's own choice of
    // producer alone.
    GlobalVars::SetResetContainerBagPerDay(true);
    for (UserMergeData::ContainerBag& basket : userMergeData.containerBag) {
        const auto ready = std::ranges::find_if(basket.mergeItemList, HasProducts);
        // Baskets already at index 0 stay as they are, and so do those in which no producer has
        // products.
        if (basket.curSelectIndex != 0 && ready != basket.mergeItemList.end())
            basket.curSelectIndex = int(ready - basket.mergeItemList.begin());
    }
    mergeView->RefreshArea();
}

// ---- What features take

void MergeLogic::ClearBattlePassItem()
{
    for (const Position cell : FindCells([](const Item& item) { return IsPassGroup(item.groupId); }))
        ClearCell(cell);
    // Pass items have to go from three places: the board, the bag and the gift area. The bag goes
    // through RemoveFromBag so that the counts follow.
    for (BagGrid& grid : ItemBagManager::Instance->GetGrids()) {
        if (grid.item && IsPassGroup(grid.item->groupId))
            RemoveFromBag(grid);
    }
    std::erase_if(userMergeData.rewardItems, [](const RewardItem& entry) {
        return IsPassGroup(MergeDataManager::GetMergeGroupId(entry.mergeId));
    });
    if (IsPlaying())
        mergeView->RefreshRewardItems();
}

bool MergeLogic::RemoveItemByBingo(int mergeId)
{
    for (const Position cell : FindAllItemPos(mergeId)) {
        // Reserved items are already set aside for a map building, so they are passed over; if no
        // other is on the board, the bag is tried.
        if (!IsReserved(cell)) {
            ClearCell(cell);
            return true;
        }
    }
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    BagGrid* grid = ItemBagManager::Instance->GetItemGrid(groupId, level);
    if (grid)
        RemoveFromBag(*grid);
    return grid != nullptr;
}

bool MergeLogic::IsMaterialBoxEnough() const
{
    // Boxes waiting in the gift area count as well: one there and two from GetAreaItemCount reach
    // the limit of 3.
    return std::ranges::count(GetRewardItems(), ItemIds::MaterialBox, &RewardItem::mergeId) +
               GetAreaItemCount(ItemIds::MaterialBox) >=
           EnoughMaterialBoxes;
}

} // namespace fernhill
