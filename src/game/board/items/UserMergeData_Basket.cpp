/*
 * Keeps the items stored in a basket sorted by level and merges pairs of equal level inside it.
 * AddMergeItem stores a copy, sorts and resets the selection; AutoMerge repeats TryMerge until no
 * pair is left. GetItem hands out pointers into the list itself, so they hold just until the list
 * changes.
 */
#include "game/board/items/UserMergeData.h"

#include "engine/base/values/StableSort.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"

namespace fernhill {

namespace {

using MergeItem = UserMergeData::MergeItem;

void Merge(MergeItem& kept, const MergeItem& gone)
{
    // The level rises first, so this lookup and a later refill use the new level.
    const auto* producer = MergeDataManager::Instance->GetContainerConfig(kept.groupId, ++kept.mergeLevel);
    const int load = producer ? int(MergeLogic::GetProduceCountTime() * float(producer->times)) : 0;
    if (!MergeBoard::KeepStock(kept, gone, load)) {
        // FillContainerByPart fills just the room left in products, so a full load needs an empty
        // list.
        kept.products.clear();
        kept.FillContainerByPart(0);
    }
}

} // namespace

void UserMergeData::ContainerBag::AddMergeItem(const MergeItem& item)
{
    mergeItemList.push_back(item.Copy());
    Sort();
}

void UserMergeData::ContainerBag::Sort()
{
    StableSort(mergeItemList, std::greater(),
               [](const MergeItem& item) { return std::pair(item.mergeLevel, item.refillProducts.size()); });
    ResetIndex();
}

std::vector<int> UserMergeData::ContainerBag::AutoMerge()
{
    // Merges cascade: levels 3, 2, 2 become 3, 3 and then 4, which returns two ids.
    std::vector<int> made;
    while (const int mergeId = TryMerge())
        made.push_back(mergeId);
    return made;
}

int UserMergeData::ContainerBag::TryMerge()
{
    for (auto kept = mergeItemList.begin(); kept != mergeItemList.end(); ++kept) {
        if (kept->mergeLevel >= MergeDataManager::Instance->GetGroupMaxLevel(kept->groupId))
            continue;
        // In a sorted list kept is the first of its level, so raising it leaves the levels
        // descending without a new sort.
        const auto gone = std::ranges::find(kept + 1, mergeItemList.end(), kept->mergeLevel, &MergeItem::mergeLevel);
        if (gone == mergeItemList.end())
            continue;
        Merge(*kept, *gone);
        mergeItemList.erase(gone);
        return kept->MergeId();
    }
    return 0;
}

UserMergeData::MergeItem* UserMergeData::ContainerBag::GetItem()
{
    return GetItem(curSelectIndex);
}

UserMergeData::MergeItem* UserMergeData::ContainerBag::GetItem(int index)
{
    if (mergeItemList.empty())
        return nullptr;
    if (index >= 0 && index < int(mergeItemList.size()))
        return &mergeItemList[size_t(index)];
    // An index out of range falls back to the first item and resets the selection.
    ResetIndex();
    return &mergeItemList.front();
}

} // namespace fernhill
