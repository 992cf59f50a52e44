/*
 * Holds the bag's slots and the number of slots bought, and loads and saves both as one archive.
 * The getters hand out pointers straight into the slot list, so callers change items in place, and
 * the list must not be reallocated while the manager lives. UnlockGrid adds a slot at the end and
 * moves the price on.
 */
#include "game/board/storage/ItemBagManager.h"

#include "game/board/items/SaveRepair.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {
constexpr char PATH_ARCHIVE[] = "ItemBagArchive";
} // namespace

ItemBagManager::ItemBagManager()
    : Single("重复的单例：MergeBagManager"), m_archive(ArchiveLoader::Load<ItemBagArchive>(PATH_ARCHIVE))
{
    const ItemBagConfig& config = *ItemBagConfig::Instance;
    // Only a bag without slots gets the free ones. A negative setting is raised to 0, since as a
    // size it would become enormous.
    if (m_archive.grids.empty())
        m_archive.grids.resize(size_t(std::max(config.freeCount, 0)));
    m_archive.grids.reserve(size_t(std::max(config.capacity, 0))); // buying a slot must not move the others
    for (BagGrid& grid : m_archive.grids)
        RepairOwnCell(grid.item);
}

void ItemBagManager::SaveUserData()
{
    ArchiveLoader::Save(PATH_ARCHIVE, m_archive);
}

bool ItemBagManager::IsItemBagOpen() const
{
    return LocalUser::Current()->MergeLevel() >= ItemBagConfig::Instance->openLevel;
}

ItemBagManager::BagGrid* ItemBagManager::GetBagGrid(int index)
{
    return index >= 0 && index < GetGridCount() ? &m_archive.grids[size_t(index)] : nullptr;
}

ItemBagManager::BagGrid* ItemBagManager::GetEmptyGrid()
{
    const auto found = std::ranges::find_if(m_archive.grids, [](const BagGrid& grid) { return !grid.item; });
    return found != m_archive.grids.end() ? &*found : nullptr;
}

ItemBagManager::BagGrid* ItemBagManager::GetItemGrid(int groupId, int level)
{
    const auto found = std::ranges::find_if(m_archive.grids, [&](const BagGrid& grid) {
        return grid.item && grid.item->groupId == groupId && grid.item->mergeLevel == level;
    });
    return found != m_archive.grids.end() ? &*found : nullptr;
}

bool ItemBagManager::IsUnlockAllGrid() const
{
    // Also true for a saved bag with more slots than the table now allows.
    return GetGridCount() >= ItemBagConfig::Instance->capacity;
}

int ItemBagManager::GetGridPrice() const
{
    const std::vector<int>& prices = ItemBagConfig::Instance->priceList;
    // With prices for 3 slots, the fourth and later purchases cost as much as the third.
    return prices.empty() ? 0 : prices[std::min(size_t(m_archive.unlockTimes), prices.size() - 1)];
}

std::string ItemBagManager::GetGridPriceStr() const
{
    return ToText(GetGridPrice());
}

void ItemBagManager::UnlockGrid()
{
    // Beyond the capacity there is no reserved room, and adding a slot could move the others away
    // from pointers already handed out.
    if (IsUnlockAllGrid())
        return;
    m_archive.grids.emplace_back();
    ++m_archive.unlockTimes;
    ShuShuSDK::Track_Unlock_storage_space(GetGridCount());
}

} // namespace fernhill
