#pragma once

#include "framework/data/SerializableContainers.h"
#include "game/core/items/ItemIds.h"
#include "game/core/items/Position.h"

#include <optional>

namespace fernhill {

// The saved main board: its cells, the items discovered so far, the gift area and the producer baskets.
struct UserMergeData {
    // Values of `mergedInfos`; they only rise.
    enum Discovery : int { Unknown, Seen, Obtained, Claimed };

    enum class MergeItemType { Normal, Container, Booster, Gift, Bubble, ContainerBag };
    enum class LockType { EmptyGrid = -1, Normal, WeakLock, Lock, LevelLock };

    // One item on a board, in the bag, a basket or the store. Times are ticks of the trusted UTC clock, 0 when not
    // running; product lists hold merge ids, the next one first.
    struct MergeItem {
        MergeItem() = default;
        MergeItem(int groupId, int mergeLevel) : groupId(groupId), mergeLevel(mergeLevel) {}

        int groupId = -1; // -1 in a bubble
        int mergeLevel = 0;
        int openLevel = 0; // above 0: the cell is closed until the player has this level
        int lockLevel = 0; // 0 free, 1 visible but not usable, from 2 covered

        int autoContainerTimes = 0;           // products left in an automatic producer's cycle
        std::vector<int64_t> containerCdPart; // ends of the running cooldown parts
        int64_t autoContainerCd = 0;
        bool giftLock = false;
        int64_t giftCd = 0;
        int rewardFromId = 0; // the item in a bubble
        int64_t rewardCd = 0; // when the bubble bursts

        std::vector<int> products;
        std::vector<int> refillProducts; // from a refill booster, used first
        std::vector<int> autoProducts;
        std::vector<int> prepareProducts; // dealt from the pool in advance

        int64_t boosterItemTime = 0; // end of a magic hat
        int boosterProgress = 0;
        int containerBagGroupId = -1; // of a basket
        int materialTimes = 0;        // products that a material box has given
        int64_t factoryDelay = 0;
        int translateTimes = 0; // uses left

        int64_t containerGenCd = 0; // tap throttle: end of the counting window,
        int containerGenTimes = 0;  // taps in it,
        int64_t containerCd = 0;    // end of the forced pause
        int m_nCellX = 0, m_nCellY = 0;

        // Not saved. The serial stays with the item when it is moved or assigned; Copy() makes a new item.
        uint64_t serial = NextSerial();
        bool m_bCanWork = true; // false while an automatic producer flies in

        int MergeId() const { return groupId * 100 + mergeLevel; }
        bool IsBubble() const { return rewardCd > 0 || rewardFromId > 0; }
        bool HasGround() const { return GetLockType() != LockType::EmptyGrid; }
        bool IsAbsent() const
        {
            return groupId == -1 && rewardFromId <= 0 && HasGround();
        } // how an empty cell is saved
        bool IsFree() const { return GetLockType() == LockType::Normal; }
        LockType GetLockType() const
        {
            return openLevel > 0 ? LockType::LevelLock : lockLevel < 2 ? LockType(lockLevel) : LockType::Lock;
        }
        MergeItemType GetMergeItemType() const;
        MergeItem Copy() const; // without level lock, throttle, and the state of boxes, factories and translators

        // --- Filling a producer from its pool; it stops when the pool yields nothing
        static float GetProduceCountTime(); // remote factor on the size of a load
        void RefillPrepareList(int producerGroup, int level, int addCount);
        void FillContainerByCount(int count); // `products`
        void FillContainerByItem(int count);  // `refillProducts`
        void FillContainerByPart(int part);   // so many cooldown parts, 0 for all; never above a full load

    private:
        static uint64_t NextSerial();
        void Fill(std::vector<int>& list, int count);

        DESCRIBED(MergeItem, void, groupId, mergeLevel, openLevel, lockLevel, autoContainerTimes, containerCdPart,
                  autoContainerCd, giftLock, giftCd, rewardFromId, rewardCd, products, refillProducts, autoProducts,
                  prepareProducts, boosterItemTime, boosterProgress, containerBagGroupId, materialTimes, factoryDelay,
                  translateTimes, containerGenCd, containerGenTimes, containerCd, m_nCellX, m_nCellY)
    };

    // An item that waits in the gift area.
    struct RewardItem {
        int mergeId = 0;
        std::vector<int> products; // what it starts with, instead of its usual content

        bool operator==(const RewardItem&) const = default;

        DESCRIBED(RewardItem, void, mergeId, products)
    };

    // A basket: producers of one group in one cell, of which one is shown and works. They are not in the item counts.
    struct ContainerBag {
        int bagGroupId = 0;
        std::vector<MergeItem> mergeItemList;
        int curSelectIndex = 0;

        void AddMergeItem(const MergeItem& item); // adds a Copy() and sorts
        void Sort();                              // highest level first, then most refills; selects the first
        std::vector<int> AutoMerge();             // all pairs; gives the ids that were made
        int TryMerge();                           // one pair; 0 when there is none
        MergeItem* GetItem();                     // the selected one; null in an empty basket
        MergeItem* GetItem(int index);            // past the end: selects and gives the first
        void ResetIndex() { curSelectIndex = 0; }

        DESCRIBED(ContainerBag, void, bagGroupId, mergeItemList, curSelectIndex)
    };

    using Cell = std::optional<MergeItem>;
    using ArrayMergeItem = SerializableArray<Cell>;
    using DictMergedInfo = SerializableDictionary<int, int>;

    ArrayMergeItem mergeItems{Position::BlockCountX, Position::BlockCountY}; // by x and y
    DictMergedInfo mergedInfos;                                              // Discovery by merge id
    std::vector<RewardItem> rewardItems;                                     // the next one first
    std::vector<ContainerBag> containerBag;

    static UserMergeData LoadUserData(); // the saved board, or the first one; checked
    static UserMergeData LoadAreaData(); // the first board, checked; throws when its table is missing
    static void SaveUserData(const UserMergeData* data);

    void CheckUserData();    // drops unknown items, raises discoveries, refills idle producers
    void CheckBusketExist(); // gives every filled basket a cell
    ContainerBag* GetContainerBag(int bagGroupId);

    // --- Nobody uses this yet: for a new deal of products for everybody, as after a change of their weights.
    void RefeshAllContainer(); // deals the waiting products of all producers anew
};
RECORD(UserMergeData, mergeItems, mergedInfos, rewardItems, containerBag)

} // namespace fernhill
