#pragma once

#include "framework/wiring/Instance.h"
#include "game/board/items/UserMergeData.h"

namespace fernhill {

struct ItemBagArchive {
    struct BagGrid {
        UserMergeData::Cell item;

        DESCRIBED(BagGrid, void, item)
    };

    int unlockTimes = 0; // slots bought
    std::vector<BagGrid> grids;
};
RECORD(ItemBagArchive, unlockTimes, grids)

// The bag beside the board: slots that hold one item each. The board moves items in and out and keeps the counts.
class ItemBagManager final : public Single<ItemBagManager> {
public:
    using BagGrid = ItemBagArchive::BagGrid;

    ItemBagManager();
    void SaveUserData();

    bool IsItemBagOpen() const;

    // Slots keep their address for the whole session. Null when there is no such slot.
    std::span<BagGrid> GetGrids() { return m_archive.grids; }
    int GetGridCount() const { return int(m_archive.grids.size()); }
    BagGrid* GetBagGrid(int index);
    BagGrid* GetEmptyGrid();
    BagGrid* GetItemGrid(int groupId, int level);

    // --- Buying slots
    bool IsUnlockAllGrid() const;
    int GetGridPrice() const; // of the next one, in diamonds
    std::string GetGridPriceStr() const;
    void UnlockGrid(); // the caller has taken the diamonds

private:
    ItemBagArchive m_archive;
};

} // namespace fernhill
