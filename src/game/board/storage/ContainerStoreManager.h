#pragma once

#include "framework/wiring/Instance.h"
#include "game/board/items/UserMergeData.h"

namespace fernhill {

// One slot for the top producer of each retired chain. Slots are named by the producer's group.
class ContainerStoreManager final : public Single<ContainerStoreManager> {
public:
    // The states up to NewGrid only advance; the last two alternate.
    enum class ItemState : uint8_t {
        Using,
        Disused, // the chain is retired
        Unlock,  // at a level-up
        NewGrid, // the slot is shown
        OutStore,
        InStore,
    };
    enum class RewardState : uint8_t { Locked, Unlock, WaitClaim, Claimed };

    struct StoreItem {
        ItemState itemState = ItemState::Using;
        RewardState rewardState = RewardState::Locked;
        UserMergeData::Cell item;

        DESCRIBED(StoreItem, void, itemState, rewardState, item)
    };
    using DictStoreItem = SerializableDictionary<int, StoreItem>;

    ContainerStoreManager();
    void SaveUserData();

    bool IsActive() const;       // switched on, and HasDisusedItem
    bool HasDisusedItem() const; // some slot is shown
    int GetUnlockGroup() const;  // the first in that state, or -1
    int GetDisusedGroup() const;
    std::vector<int> GetAllStoreGroups() const;
    const StoreItem* GetItem(int groupId) const { return m_storeItem.Find(groupId); }
    ItemState GetItemState(int groupId) const;
    const UserMergeData::MergeItem* GetInStoreItem(int groupId) const;
    void SetInStoreItem(int groupId, UserMergeData::Cell item);

    // --- Opening slots
    void SetItemState(int groupId, ItemState state);
    void CheckDisuseItem(const std::vector<int>& groups); // these chains are retired
    void TryUnlockStoreGrid();                            // at a level-up
    void TryAddNewGrid();                                 // when the level-up window closes

    // --- What the player does; false when nothing happened
    bool MoveToStore(int groupId, int posX, int posY); // from that cell, else any cell, else the bag
    bool MoveToArea(int groupId);
    bool ClaimReward(int groupId);

    // --- Nobody uses this yet: for a dot on the store that counts new producers.
    int GetNewItemCount() const; // slots in NewGrid

private:
    int FirstGroupIn(ItemState state) const;

    DictStoreItem m_storeItem;
};

} // namespace fernhill
