#include "game/board/items/UserMergeData.h"

#include "engine/base/StableSort.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/play/TutorialGate.h"

namespace fernhill {

namespace {

using MergeItem = UserMergeData::MergeItem;

// Low levels keep the larger stock and get a new load on top; the others start with one full load.
void LoadMergedProducer(MergeItem& kept, MergeItem& gone, const MergeData::ContainerItem& producer)
{
    constexpr int LastLevelThatKeepsStock = 4;
    if (kept.mergeLevel > LastLevelThatKeepsStock) {
        kept.products.clear();
        kept.FillContainerByPart(0);
        return;
    }
    if (gone.products.size() > kept.products.size())
        kept.products = std::move(gone.products);
    kept.containerCdPart.clear();
    kept.FillContainerByCount(int(MergeItem::GetProduceCountTime() * float(producer.times)));
    std::ranges::copy(gone.refillProducts, std::back_inserter(kept.refillProducts));
}

void Merge(MergeItem& kept, MergeItem& gone)
{
    MergeLogic& board = *MergeLogic::Instance;
    const int groupId = kept.groupId, level = ++kept.mergeLevel;
    if (const auto* producer = MergeDataManager::Instance->GetContainerConfig(groupId, level)) {
        LoadMergedProducer(kept, gone, *producer);
        if (!TutorialGate::Current().IsRunning() && board.GetUserMergedInfo(groupId, level) == UserMergeData::Unknown &&
            level >= board.GetMaxInfoLevel(groupId))
            board.ShowNewContainerUI(groupId, level);
    }
    board.SetUserMergedInfo(groupId, level, UserMergeData::Obtained);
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

bool UserMergeData::ContainerBag::AutoMerge()
{
    bool merged = false;
    while (TryMerge())
        merged = true;
    return merged;
}

bool UserMergeData::ContainerBag::TryMerge()
{
    for (auto kept = mergeItemList.begin(); kept != mergeItemList.end(); ++kept) {
        if (kept->mergeLevel >= MergeDataManager::Instance->GetGroupMaxLevel(kept->groupId))
            continue;
        const auto gone = std::ranges::find(kept + 1, mergeItemList.end(), kept->mergeLevel, &MergeItem::mergeLevel);
        if (gone == mergeItemList.end())
            continue;
        Merge(*kept, *gone);
        mergeItemList.erase(gone);
        return true;
    }
    return false;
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
    ResetIndex();
    return &mergeItemList.front();
}

} // namespace fernhill
