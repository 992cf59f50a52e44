#include "game/board/items/SaveRepair.h"

#include "framework/helpers/GameDebug.h"
#include "game/board/items/MergeDataManager.h"

namespace fernhill {

bool RepairItem(UserMergeData::MergeItem& item)
{
    const MergeDataManager& items = *MergeDataManager::Instance;
    if (item.groupId == -1)
        return items.IsAvailableItem(item.rewardFromId);

    for (std::vector<int>* list : {&item.products, &item.refillProducts, &item.autoProducts, &item.prepareProducts})
        std::erase_if(*list, [&](int mergeId) { return !items.IsAvailableItem(mergeId); });

    // In old saves, items of these two groups were producers.
    if (item.groupId == 13 || item.groupId == 18) {
        if (!items.GetContainerConfig(item.groupId, item.mergeLevel))
            item.products.clear();
        return true;
    }
    if (items.IsAvailableItem(item.groupId, item.mergeLevel))
        return true;
    GameDebug::Log("UserMergeData",
                   Format("游戏区保存的元素已经被删除 group:{0} level:{1}", item.groupId, item.mergeLevel));
    return false;
}

void RepairCell(UserMergeData::Cell& cell)
{
    if (cell && !RepairItem(*cell))
        cell.reset();
}

} // namespace fernhill
