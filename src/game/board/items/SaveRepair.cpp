/*
 * Adjusts loaded items to the present item table before the board works with them. RepairItem()
 * filters the product lists and judges the item itself. RepairOwnItem() builds on it and sets
 * aside what the player would otherwise lose, and the cell versions empty the cell when the answer
 * is false.
 */
#include "game/board/items/SaveRepair.h"

#include "framework/helpers/GameDebug.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/UnknownItems.h"

namespace fernhill {

bool RepairItem(UserMergeData::MergeItem& item)
{
    const MergeDataManager& items = *MergeDataManager::Instance;
    // A bubble has no group of its own, so the item inside decides. An empty cell that was saved
    // as an item fails here too.
    if (item.groupId == -1)
        return item.rewardFromId > 0 && items.IsAvailableItem(item.rewardFromId);

    for (std::vector<int>* list : {&item.products, &item.refillProducts, &item.autoProducts, &item.prepareProducts})
        std::erase_if(*list, [&](int mergeId) { return !items.IsAvailableItem(mergeId); });

    // In old saves, items of these two groups were producers.
    if (item.groupId == 13 || item.groupId == 18) {
        // These items stay even at a level that the table lacks; without a producer entry they
        // just lose their waiting products.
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

bool RepairOwnItem(UserMergeData::MergeItem& item)
{
    // Copied before RepairItem() filters the list, to tell afterwards what was dropped.
    const std::vector<int> content = item.products;
    const bool isKnown = RepairItem(item);
    // Bubbles and locked items aren't the player's yet, so nothing of them is set aside.
    if (item.groupId == -1 || !item.IsFree())
        return isKnown;
    if (!isKnown) {
        UnknownItems::Keep({item.MergeId(), content});
        return false;
    }

    const MergeDataManager& items = *MergeDataManager::Instance;
    // A gift with three products, one of them unknown, stays with two, and the third is kept as an
    // item by itself. Equal sizes mean that nothing was dropped, so a gift that was empty before
    // also stays.
    if (!items.GetGiftConfig(item.groupId, item.mergeLevel) || item.products.size() == content.size())
        return true;
    for (const int mergeId : content) {
        if (!items.IsAvailableItem(mergeId))
            UnknownItems::Keep({mergeId});
    }
    return !item.products.empty(); // an empty gift could never be opened
}

void RepairOwnCell(UserMergeData::Cell& cell)
{
    if (cell && !RepairOwnItem(*cell))
        cell.reset();
}

void FitToBoard(UserMergeData::ArrayMergeItem& cells)
{
    UserMergeData::ArrayMergeItem fitted(Position::BlockCountX, Position::BlockCountY);
    for (int x = 0; x < std::min(cells.Rows(), fitted.Rows()); ++x) {
        for (int y = 0; y < std::min(cells.Cols(), fitted.Cols()); ++y)
            fitted(x, y) = std::move(cells(x, y));
    }
    cells = std::move(fitted);
}

void RefillIdleProducer(UserMergeData::MergeItem& item)
{
    const auto* producer = MergeDataManager::Instance->GetContainerConfig(item.groupId, item.mergeLevel);
    // While a cooldown part runs, the producer is left to wait for it. With times 8 and 5 products
    // left, 3 are asked for.
    if (producer && producer->overType == MergeData::ContainerItem::OverType::CD && item.containerCdPart.empty())
        item.FillContainerByCount(producer->times - int(item.products.size()));
}

} // namespace fernhill
