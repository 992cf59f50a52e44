#pragma once

#include "engine/base/calls/Completion.h"
#include "game/core/items/MergeTask.h"
#include "game/core/items/Position.h"

namespace fernhill {

// What the main board's rules ask of the orders panel. The panel offers itself through BoardHub::Panels; the item bar
// is reached through the MergeView.
class MergePanels {
public:
    virtual ~MergePanels() = default;

    virtual void TrySortItem() = 0;

    // One handed-in piece flies into the order's entry. It has left its cell, and the order is paid right after the
    // pieces. `isLast` comes once an order, with the last piece of the last entry.
    virtual void PlayCollect(int collectIndex, const TaskItemPtr& order, Position collectPos, bool fromBag,
                             bool isLast) = 0;
    virtual void OnTaskRemoveRefreshTask() = 0; // an order has ended without such a flight

    // The player has tapped an item that these covered orders want: as if the finish button of the first one on the
    // panel was pressed. False when it shows none of them yet.
    virtual bool OnClickCollect(const std::vector<TaskItemPtr>& orders) = 0;

    // A reserved item has left its cell and flies into this slot of the material car.
    virtual void PlayCarCollect(int slot, int mergeId, Position from, Completion onComplete) = 0;
};

} // namespace fernhill
