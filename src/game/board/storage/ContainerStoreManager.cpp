/*
 * Moves the top producer of a retired chain between the board or bag and the slot of its chain,
 * and saves the slots. CheckDisuseItem, TryUnlockStoreGrid and TryAddNewGrid bring a slot forward
 * step by step until it is shown; after that MoveToStore and MoveToArea switch it between InStore
 * and OutStore. These changes go through SetItemState, which also moves the reward along until
 * ClaimReward can pay it out.
 */
#include "game/board/storage/ContainerStoreManager.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/items/SaveRepair.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/storage/ItemBagManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/ModuleSwitch.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr char KEY_CONTAINER_DATA[] = "ContainerStoreData";

// A free item with this id: from the given cell, else the first on the board, else the first in the bag.
UserMergeData::Cell TakeItem(int mergeId, Position preferred)
{
    MergeLogic& board = *MergeLogic::Instance;
    if (const std::vector<Position> cells = board.FindAllItemPos(mergeId); !cells.empty()) {
        // The given cell counts only if this item really lies there; otherwise the first cell
        // found is used.
        const Position from = std::ranges::find(cells, preferred) != cells.end() ? preferred : cells.front();
        return board.ClearCell(from);
    }

    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    ItemBagManager::BagGrid* grid = ItemBagManager::Instance->GetItemGrid(groupId, level);
    // An empty cell tells the caller that the item is neither on the board nor in the bag.
    if (!grid)
        return {};
    UserMergeData::Cell item = std::exchange(grid->item, {});
    // An item from the bag does not pass through ClearCell, so the board's count is lowered here.
    board.RemoveItemCount(mergeId, 1);
    return item;
}

} // namespace

ContainerStoreManager::ContainerStoreManager()
    : Single("重复的单例：ContainerStoreManager"), m_storeItem(ArchiveLoader::Load<DictStoreItem>(KEY_CONTAINER_DATA))
{
    // Gives the chains of the table an entry, so that the searches by state can find them.
    for (const ChainSettingData::ChainTree& tree : ChainSettingData::Instance->chainTree)
        m_storeItem.Add(tree.containerGroupId, {});
    for (auto& [groupId, entry] : m_storeItem) {
        RepairOwnCell(entry.item);
        // An item in the slot outweighs the saved state: an entry saved as OutStore that still
        // holds its producer becomes InStore. Checked after the repair, which works on that same
        // cell.
        if (entry.item && entry.item->groupId == groupId)
            SetItemState(groupId, ItemState::InStore);
    }
    // Shows slots that were unlocked in the last session but not yet turned into NewGrid.
    TryAddNewGrid();
}

void ContainerStoreManager::SaveUserData()
{
    ArchiveLoader::Save(KEY_CONTAINER_DATA, m_storeItem);
}

bool ContainerStoreManager::IsActive() const
{
    return ModuleSwitch::Instance->ContainerStore.IsActive() && HasDisusedItem();
}

bool ContainerStoreManager::HasDisusedItem() const
{
    // Relies on the order of ItemState: OutStore and InStore come after NewGrid and count as shown
    // too.
    return std::ranges::any_of(m_storeItem,
                               [](const auto& slot) { return slot.second.itemState >= ItemState::NewGrid; });
}

int ContainerStoreManager::GetNewItemCount() const
{
    return int(std::ranges::count_if(m_storeItem,
                                     [](const auto& slot) { return slot.second.itemState == ItemState::NewGrid; }));
}

int ContainerStoreManager::GetUnlockGroup() const
{
    return FirstGroupIn(ItemState::Unlock);
}

int ContainerStoreManager::GetDisusedGroup() const
{
    return FirstGroupIn(ItemState::Disused);
}

int ContainerStoreManager::FirstGroupIn(ItemState state) const
{
    for (const auto& [groupId, entry] : m_storeItem) {
        if (entry.itemState == state)
            return groupId;
    }
    return -1;
}

std::vector<int> ContainerStoreManager::GetAllStoreGroups() const
{
    std::vector<int> groups;
    for (const auto& [groupId, entry] : m_storeItem)
        groups.push_back(groupId);
    return groups;
}

ContainerStoreManager::ItemState ContainerStoreManager::GetItemState(int groupId) const
{
    const StoreItem* entry = GetItem(groupId);
    // A group without an entry passes as a chain still in use.
    return entry ? entry->itemState : ItemState::Using;
}

const UserMergeData::MergeItem* ContainerStoreManager::GetInStoreItem(int groupId) const
{
    const StoreItem* entry = GetItem(groupId);
    return entry && entry->item ? &*entry->item : nullptr;
}

void ContainerStoreManager::SetInStoreItem(int groupId, UserMergeData::Cell item)
{
    // Leaves the state alone, so a caller that fills a slot has to set InStore as well; MoveToArea
    // needs both. For an unknown group the item is dropped.
    if (StoreItem* entry = m_storeItem.Find(groupId))
        entry->item = std::move(item);
}

void ContainerStoreManager::SetItemState(int groupId, ItemState state)
{
    StoreItem& entry = m_storeItem[groupId];
    // Keeps the early states from going back: marking a chain as Disused again when it is already
    // InStore does nothing. OutStore and InStore skip this test, because they alternate.
    if (state <= ItemState::NewGrid && entry.itemState >= state)
        return;
    entry.itemState = state;
    // The reward opens with the slot and becomes claimable when the producer is first stored.
    // Later moves find it at WaitClaim or Claimed and leave it there.
    if (state == ItemState::NewGrid && entry.rewardState == RewardState::Locked)
        entry.rewardState = RewardState::Unlock;
    else if (state == ItemState::InStore && entry.rewardState == RewardState::Unlock)
        entry.rewardState = RewardState::WaitClaim;
}

void ContainerStoreManager::CheckDisuseItem(const std::vector<int>& groups)
{
    for (const int groupId : groups)
        SetItemState(groupId, ItemState::Disused);
}

void ContainerStoreManager::TryUnlockStoreGrid()
{
    // Ends because each pass takes the group it found out of Disused.
    for (int groupId = GetDisusedGroup(); groupId != -1; groupId = GetDisusedGroup())
        SetItemState(groupId, ItemState::Unlock);
}

void ContainerStoreManager::TryAddNewGrid()
{
    // Takes only slots in Unlock; a chain that is still Disused has to pass through
    // TryUnlockStoreGrid first.
    for (int groupId = GetUnlockGroup(); groupId != -1; groupId = GetUnlockGroup()) {
        SetItemState(groupId, ItemState::NewGrid);
        AnalyticsManager::LogEvent<AnalyticsGA>("ContainerStoreUnlock:" + ToText(groupId));
        ShuShuSDK::Track_disuse_tree(groupId, "StoreUnlock", "");
    }
}

bool ContainerStoreManager::MoveToStore(int groupId, int posX, int posY)
{
    // Remembered because SetItemState overwrites it, and NewGrid here means that the producer is
    // stored for the first time.
    const ItemState before = GetItemState(groupId);
    if (before != ItemState::OutStore && before != ItemState::NewGrid)
        return false;
    const int topLevel = MergeDataManager::Instance->GetGroupMaxLevel(groupId);
    UserMergeData::Cell item = TakeItem(MergeDataManager::GetMergeId(groupId, topLevel), {posX, posY});
    // Nothing has changed up to here, so a failed search leaves slot and state as they were.
    if (!item)
        return false;

    SetItemState(groupId, ItemState::InStore);
    SetInStoreItem(groupId, std::move(item));
    if (before == ItemState::NewGrid) {
        AnalyticsManager::LogEvent<AnalyticsGA>("ContainerStorePutIn:" + ToText(groupId));
        ShuShuSDK::Track_disuse_tree(groupId, "StorePutIn", "");
    }
    TutorialGate::Current().OnDone(Skill::StoreProducer);
    return true;
}

bool ContainerStoreManager::MoveToArea(int groupId)
{
    MergeLogic& board = *MergeLogic::Instance;
    const Position cell = board.GetEmptyAreaPos();
    // All conditions are tested before the first change. With a full board the producer stays in
    // its slot.
    if (GetItemState(groupId) != ItemState::InStore || !GetInStoreItem(groupId) || !cell.IsAvailable())
        return false;
    SetItemState(groupId, ItemState::OutStore);
    // The exchange empties the slot as the item goes to the board, so the producer is not in both
    // places.
    board.SetMergeItem(cell, *std::exchange(m_storeItem[groupId].item, {}));
    return true;
}

bool ContainerStoreManager::ClaimReward(int groupId)
{
    StoreItem* entry = m_storeItem.Find(groupId);
    if (!entry || entry->rewardState != RewardState::WaitClaim)
        return false;
    // Marked before the diamonds are given, so that a second call finds Claimed and pays nothing.
    entry->rewardState = RewardState::Claimed;
    GameRewardManager::Instance
        ->Append(MergeReward::RewardType::Diamond, ChainSettingData::Instance->inStoreReward, "ContainerStore")
        .Finished();
    return true;
}

} // namespace fernhill
