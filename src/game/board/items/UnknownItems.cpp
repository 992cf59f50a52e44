/*
 * Holds a saved list of items that the table doesn't know, to which Keep() adds and from which
 * TakeKnown() hands back those whose id has become available.
 */
#include "game/board/items/UnknownItems.h"

#include "engine/base/values/TakeIf.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/player/ArchiveLoader.h"

namespace fernhill {

namespace {

constexpr char SaveKey[] = "UnknownMergeItems";

struct KeptItems {
    std::vector<UserMergeData::RewardItem> items;
};
RECORD(KeptItems, items)

} // namespace

UnknownItems::UnknownItems() : m_items(ArchiveLoader::Load<KeptItems>(SaveKey).items) {}

void UnknownItems::SaveUserData()
{
    ArchiveLoader::Save(SaveKey, KeptItems{m_items});
}

void UnknownItems::Keep(RewardItem item)
{
    if (Instance)
        Instance->m_items.push_back(std::move(item));
}

std::vector<UnknownItems::RewardItem> UnknownItems::TakeKnown()
{
    if (!Instance)
        return {};
    // Tests the item's own id only, so its products may still be unknown; MigrateRewards() in
    // UserMergeData.cpp deals with those.
    return TakeIf(Instance->m_items,
                  [](const RewardItem& item) { return MergeDataManager::Instance->IsAvailableItem(item.mergeId); });
}

} // namespace fernhill
