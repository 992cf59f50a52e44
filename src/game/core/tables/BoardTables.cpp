/*
 * Answers lookups on the board's tables: chains, cooldowns, box counts, coin drops and discovery
 * rewards. A search that finds no entry gives null, but an order below all tiers still gets one
 * box and a missing reward tier throws. The returned pointers lead into the tables' own vectors,
 * so changing those vectors can leave them dangling.
 */
#include "game/core/tables/BoardTables.h"

#include "engine/base/values/Random.h"
#include "engine/base/values/Text.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/tables/Tiers.h"

namespace fernhill {

const ChainSettingData::ChainTree* ChainSettingData::GetTree(int groupId) const
{
    return FindEntry(chainTree, &ChainTree::containerGroupId, groupId);
}

const ChainSettingData::ChainTree* ChainSettingData::TreeWith(int groupId) const
{
    const auto found = std::ranges::find_if(chainTree, [groupId](const ChainTree& tree) {
        return tree.containerGroupId == groupId || std::ranges::count(tree.coverGroupId, groupId) > 0;
    });
    return found != chainTree.end() ? &*found : nullptr;
}

std::vector<const ChainSettingData::ChainTree*> ChainSettingData::GetCurrentTrees() const
{
    std::vector<const ChainTree*> trees;
    // A chain without a tree still pushes null, which keeps positions in step with
    // CurrentChains(), so callers must check each pointer.
    for (const int groupId : PlayerFacts::Instance->CurrentChains())
        trees.push_back(GetTree(groupId));
    return trees;
}

const ContainerCdSettingData::CdConfig* ContainerCdSettingData::GetCdConfig(int groupId) const
{
    const auto found = std::ranges::find_if(configs, [&](const CdConfig& config) { return config.Contains(groupId); });
    return found != configs.end() ? &*found : nullptr;
}

int AutoTaskSettingData::TaskRange::GetBoxCount(int taskValue) const
{
    // The first entry that fits wins, so the order of the list matters. With 100 for 3 boxes
    // before 50 for 2, a value of 70 skips the first and gives 2.
    for (const MaterialConfig& config : materialConfigs) {
        if (config.taskValue <= taskValue)
            return config.boxCount;
    }
    return 1;
}

bool MergeCoinSettingData::CanPopCoin(int groupId, int level) const
{
    const Item* lowest = FindEntry(items, &Item::groupId, groupId);
    return lowest && level >= lowest->level && PlayerFacts::Instance->MergeLevel() >= openLevel;
}

MergeReward MergeItemSortSettingData::GetManualReward(int, int level) const
{
    const AtlasReward* tier = TierFor(atlasRewards, &AtlasReward::level, level);
    if (!tier || tier->rewards.empty())
        throw GameError("MergeItemSortSettingData has no reward for level " + ToText(level));
    // The throw above guarantees at least one reward to index here.
    return tier->rewards[size_t(Random::Shared().Range(0, int(tier->rewards.size())))];
}

} // namespace fernhill
