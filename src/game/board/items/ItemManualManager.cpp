/*
 * Keeps the numbers of the item book in step with the merge states that MergeLogic holds. The
 * constructor fixes which groups belong to which tab; LoadData then recounts from the saved
 * states, and OnItemMerged and OnItemClaimed adjust the counts one item at a time. While the
 * manual reward switch is on, all three end by raising OnClaimDataChange. The setting table and
 * MergeDataManager must exist before construction, and MergeLogic before LoadData.
 */
#include "game/board/items/ItemManualManager.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/ModuleSwitch.h"

#include <numeric>

namespace fernhill {

namespace {

bool HasManualRewards()
{
    return ModuleSwitch::Instance->ManualReward.IsActive();
}

const std::vector<int>& Or(const std::vector<int>& listed, const std::vector<int>& all)
{
    return listed.empty() ? all : listed;
}

void ClaimGroup(int groupId)
{
    for (int level = 0; level <= MergeDataManager::Instance->GetGroupMaxLevel(groupId); ++level) {
        if (MergeLogic::Instance->GetUserMergedInfo(groupId, level) != UserMergeData::Obtained)
            continue;
        // The state changes before the reward is accepted, so another pass over the group skips
        // this level.
        MergeLogic::Instance->SetUserMergedInfo(groupId, level, UserMergeData::Claimed);
        MergeItemSortSettingData::Instance->GetManualReward(groupId, level).Accept("AtlasReward");
    }
}

} // namespace

ItemManualManager::ItemManualManager() : Single("重复的单例：ItemManualManager")
{
    const MergeItemSortSettingData& sorted = *MergeItemSortSettingData::Instance;
    const MergeDataManager& items = *MergeDataManager::Instance;
    // An empty table list lets the tab take all groups of its kind; littleGame has no such
    // fallback. The order must match enum Tab, because Groups and Count use it as the index.
    m_groups = {Or(sorted.item, items.GetNormalGroups()), Or(sorted.container, items.GetContainerGroups()),
                Or(sorted.gift, items.GetGiftGroups(true)), Or(sorted.booster, items.GetSpecialGroups()),
                sorted.littleGame};
}

bool ItemManualManager::IsOpen()
{
    return LocalUser::Current()->MergeLevel() >= MergeItemSortSettingData::Instance->openLevel;
}

int ItemManualManager::TotalCount() const
{
    return std::accumulate(m_counts.begin(), m_counts.end(), 0);
}

std::optional<size_t> ItemManualManager::TabOf(int itemId) const
{
    for (size_t tab = 0; tab < TabCount; ++tab) {
        if (std::ranges::count(m_groups[tab], MergeDataManager::GetMergeGroupId(itemId)) > 0)
            return tab;
    }
    return {};
}

void ItemManualManager::AddCount(int itemId, int state)
{
    const std::optional<size_t> tab = TabOf(itemId);
    if (!tab || state < UserMergeData::Obtained)
        return;
    ++m_collectCount;
    if (state == UserMergeData::Obtained)
        ++m_counts[*tab];
}

void ItemManualManager::LoadData()
{
    // Cleared before the switch is tested, so the counts read 0 while it is off, and a repeated
    // load does not count twice.
    m_counts = {};
    m_collectCount = 0;
    if (!HasManualRewards())
        return;
    for (const auto& [itemId, state] : MergeLogic::Instance->userMergeData.mergedInfos)
        AddCount(itemId, state);
    OnClaimDataChange();
}

void ItemManualManager::OnItemMerged(int itemId)
{
    if (!HasManualRewards())
        return;
    // To be called once for an item, when it is first made: each call raises both numbers.
    AddCount(itemId, UserMergeData::Obtained);
    OnClaimDataChange();
}

void ItemManualManager::OnItemClaimed(int itemId)
{
    if (!HasManualRewards())
        return;
    // Only the waiting rewards drop. m_collectCount stays, since the item was still made.
    if (const std::optional<size_t> tab = TabOf(itemId))
        --m_counts[*tab];
    OnClaimDataChange();
}

void ItemManualManager::ClaimAllRewards()
{
    for (const std::vector<int>& groups : m_groups)
        std::ranges::for_each(groups, &ClaimGroup);
    if (GameRewardManager::Instance->HasReward())
        GameRewardManager::Instance->Show(UIWindowManager::WindowMode::Normal);
}

} // namespace fernhill
