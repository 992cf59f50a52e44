/*
 * Draws merge materials for boxes and counts the materials in the player's bag. ProductItemId
 * fills a small working set of groups, then tries the priority group, then draws from the levels
 * left in the whole set; the lists shrink with each draw and are saved, so the sequence goes on in
 * the next session. The bag side counts items by merge id and sends ON_MATERIAL_CHANGE when a
 * count is written.
 */
#include "game/board/storage/MaterialItemManager.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/MessageName.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/Tiers.h"
#include "game/core/util/GameRandom.h"

namespace fernhill {

namespace {

constexpr char PATH_ARCHIVE[] = "MaterialItemArchive";
constexpr int PRIORITY_TIMES = 3; // a group's last level comes within so many draws

const MaterialItemConfig& Config()
{
    return *MaterialItemConfig::Instance;
}

int TakeAt(std::vector<int>& list, int index)
{
    // The index must lie inside the list. Erasing keeps the order of the rest.
    const int taken = list[size_t(index)];
    list.erase(list.begin() + index);
    return taken;
}

} // namespace

MaterialItemManager::MaterialItemManager()
    : Single("重复的单例：MaterialItemManager"), m_archive(ArchiveLoader::Load<MaterialItemArchive>(PATH_ARCHIVE))
{
}

void MaterialItemManager::SaveUserData()
{
    ArchiveLoader::Save(PATH_ARCHIVE, m_archive);
}

// ---- Boxes

int MaterialItemManager::ProductItemId()
{
    // Without materials FillWorkingSet would have nothing to take from.
    if (Config().materials.empty())
        return -1;
    FillWorkingSet();
    const int mergeId = DrawPriority();
    return mergeId != -1 ? mergeId : DrawUniform();
}

void MaterialItemManager::FillWorkingSet()
{
    std::vector<int>& waiting = m_archive.allMaterials;
    while (int(m_archive.usingMaterials.size()) < Config().productTypes) {
        // The waiting list is refilled only when used up, so each material gets its turn before
        // the next round begins.
        if (waiting.empty())
            waiting = Config().materials;
        m_archive.usingMaterials.push_back(TakeAt(waiting, GameRandom::Range(0, int(waiting.size()))));
    }
}

int MaterialItemManager::DrawPriority()
{
    const int groupId = m_archive.priorityMaterial;
    // 0 means that no group has priority, and then nothing is counted. Otherwise the first and
    // second draws succeed half of the time, and the third succeeds without asking chance.
    if (groupId == 0 || (++m_archive.priorityTimes < PRIORITY_TIMES && GameRandom::Range(0, 2) != 1))
        return -1;
    m_archive.priorityMaterial = m_archive.priorityTimes = 0;

    MaterialItemArchive::MaterialPool* pool = m_archive.itemPool.Find(groupId);
    // The priority is already cleared, so ProductItemId falls back to DrawUniform.
    if (!pool || pool->items.empty())
        return -1;
    std::vector<int>& working = m_archive.usingMaterials;
    // The group's last level is going out, so it leaves the working set and the next
    // FillWorkingSet brings in another.
    if (const auto place = std::ranges::find(working, groupId); place != working.end())
        working.erase(place);
    // Leaves the pool empty; DrawUniform fills it again when the group returns.
    return MergeDataManager::GetMergeId(groupId, std::exchange(pool->items, {}).front());
}

int MaterialItemManager::DrawUniform()
{
    std::vector<int>& working = m_archive.usingMaterials;
    int total = 0;
    for (const int groupId : working) {
        std::vector<int>& levels = m_archive.itemPool[groupId].items;
        if (levels.empty())
            levels = Config().productLevels;
        total += int(levels.size());
    }

    // One number picks a place in all lists laid end to end, so groups with more levels left are
    // drawn more often. With 3, 2 and 4 levels the total is 9; a 4 skips the first group, becomes
    // 1 and takes the second level of the second group.
    int drawn = GameRandom::Range(0, total);
    for (auto place = working.begin(); place != working.end(); ++place) {
        const int groupId = *place;
        std::vector<int>& levels = m_archive.itemPool[groupId].items;
        if (drawn >= int(levels.size())) {
            drawn -= int(levels.size());
            continue;
        }
        const int level = TakeAt(levels, drawn);
        // A used-up group leaves the set and takes its priority with it. One with a single level
        // left gets priority, unless another group already has it.
        if (levels.empty()) {
            working.erase(place);
            if (m_archive.priorityMaterial == groupId)
                m_archive.priorityMaterial = m_archive.priorityTimes = 0;
        } else if (levels.size() == 1 && m_archive.priorityMaterial == 0) {
            m_archive.priorityMaterial = groupId;
            m_archive.priorityTimes = 0;
        }
        return MergeDataManager::GetMergeId(groupId, level);
    }
    // Reached when no group had a level to give, as with an empty productLevels.
    return -1;
}

const MaterialItemConfig::MaterialBox* MaterialItemManager::GetMaterialBox(int groupId, int level)
{
    return FindEntry(Config().materialBoxes, &MaterialItemConfig::MaterialBox::itemId,
                     MergeDataManager::GetMergeId(groupId, level));
}

// ---- The bag

void MaterialItemManager::AddMaterial(int groupId, int level, int count)
{
    // Adds to the count under the item's merge id, so levels of one group are counted apart.
    m_archive.bagMaterials[MergeDataManager::GetMergeId(groupId, level)] += count;
    MessageCenter::SendMessage(MessageName::ON_MATERIAL_CHANGE);
}

void MaterialItemManager::UseMaterial(int itemId, int count)
{
    int* owned = m_archive.bagMaterials.Find(itemId);
    // A material that was never in the bag changes nothing and sends no message. A known one stops
    // at 0 and keeps its entry.
    if (!owned)
        return;
    *owned = std::max(*owned - count, 0);
    MessageCenter::SendMessage(MessageName::ON_MATERIAL_CHANGE);
}

void MaterialItemManager::MoveToStore(const UserMergeData::MergeItem& item, Position position)
{
    const int groupId = item.groupId, level = item.mergeLevel; // the item ends with its cell
    // Cleared before the bag grows, so that listeners adding up board and bag do not count the
    // item twice.
    MergeLogic::Instance->ClearCell(position);
    AddMaterial(groupId, level, 1);
}

void MaterialItemManager::AddMaterialByDev(int count)
{
    for (const int groupId : Config().materials)
        AddMaterial(groupId, MergeDataManager::Instance->GetGroupMaxLevel(groupId), count);
}

int MaterialItemManager::GetMaterialCount(int materialId) const
{
    const int* owned = m_archive.bagMaterials.Find(materialId);
    // -1 means never owned, 0 means used up. Callers that calculate with the count raise it to 0
    // first.
    return owned ? *owned : -1;
}

int MaterialItemManager::GetMaterialCount() const
{
    return std::max(GetMaterialCount(MATERIAL_ITEM_ID), 0);
}

int MaterialItemManager::GetTotalMaterialValue(int itemId) const
{
    const auto [groupId, topLevel] = MergeDataManager::ParseMergeId(itemId);
    MergeLogic& board = *MergeLogic::Instance;
    // Measured in items of level 0, where each level is worth twice the one below. For a top level
    // of 3, 2 in the bag make 16, one of level 2 on the board adds 4 and one waiting reward of
    // level 1 adds 2: 22 in all.
    int value = std::max(GetMaterialCount(itemId), 0) << topLevel;
    for (int level = 0; level <= topLevel; ++level)
        value += board.GetAreaItemCount(MergeDataManager::GetMergeId(groupId, level)) << level;
    for (const UserMergeData::RewardItem& waiting : board.GetRewardItems()) {
        if (MergeDataManager::GetMergeGroupId(waiting.mergeId) == groupId)
            value += 1 << MergeDataManager::GetMergeLevel(waiting.mergeId);
    }
    return value;
}

// ---- The table

int MaterialItemManager::GetMaterialsCount()
{
    return int(Config().materials.size());
}

int MaterialItemManager::GetMaterialIdByIndex(int index)
{
    if (index < 0 || index >= GetMaterialsCount())
        return -1;
    const int groupId = Config().materials[size_t(index)];
    // The table lists groups; the id returned is that of the group's top level.
    return MergeDataManager::GetMergeId(groupId, MergeDataManager::Instance->GetGroupMaxLevel(groupId));
}

bool MaterialItemManager::IsMaterialGroup(int groupId)
{
    return std::ranges::find(Config().materials, groupId) != Config().materials.end();
}

bool MaterialItemManager::IsMaterialItem(const UserMergeData::MergeItem& item)
{
    // Lower levels of a material group do not count, as they can still be merged.
    return IsMaterialGroup(item.groupId) &&
           item.mergeLevel == MergeDataManager::Instance->GetGroupMaxLevel(item.groupId);
}

bool MaterialItemManager::IsMaterialBagOpen()
{
    return LocalUser::Current()->MergeLevel() >= Config().openBagLevel;
}

} // namespace fernhill
