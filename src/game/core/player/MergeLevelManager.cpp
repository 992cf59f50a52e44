/*
 * Reads the level table from JSON and also answers for levels that it doesn't cover. Levels count
 * from 1, rows from 0. If the asset is missing the table stays empty, thresholds are 0 and
 * LocalUser stops levelling.
 */
#include "game/core/player/MergeLevelManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/errors/Log.h"

namespace fernhill {

MergeLevelManager::MergeLevelManager() : Single("重复的单例：MergeLevelManager")
{
    const std::shared_ptr<const TextAsset> asset = GameBundleManager::GetTextAsset("MergeLevel");
    if (!asset || !ReadJson(asset->text, m_mergeLevel))
        Log::Error("MergeLevelManager", "没有找到等级配置数据，请在编辑器配置等级数据！");
}

int MergeLevelManager::GetLevelExp(int level) const
{
    constexpr int LastLevelThatGrows = 100, Growth = 30;
    const auto& levels = GetAllLevelConfig();
    const int count = int(levels.size());
    if (levels.empty() || level < 1)
        return 0;
    if (level <= count)
        return levels[size_t(level - 1)].exp;
    // With 60 rows ending at 500, level 70 needs 500 + 10 * 30 = 800, and from level 100 on it
    // stays at 1700. A longer table adds no growth.
    return levels.back().exp + std::max(0, std::min(level, LastLevelThatGrows) - count) * Growth;
}

std::vector<MergeReward> MergeLevelManager::GetLevelReward(int level, bool onlyConfig) const
{
    constexpr size_t Usual = 9; // the level whose rewards stand in for all that have none
    const auto& levels = GetAllLevelConfig();
    const size_t index = size_t(std::max(level, 1) - 1);
    if (onlyConfig)
        return index < levels.size() ? levels[index].rewards : std::vector<MergeReward>();
    // The strict comparison leaves out the last row, which gets the substitute below.
    if (index + 1 < levels.size() && !levels[index].rewards.empty())
        return levels[index].rewards;
    if (levels.empty())
        return {};
    // A table of fewer than ten rows uses its last one.
    std::vector<MergeReward> rewards = levels[std::min(Usual, levels.size() - 1)].rewards;
    std::erase_if(rewards, [](const MergeReward& reward) { return reward.type == MergeReward::RewardType::MergeItem; });
    return rewards;
}

} // namespace fernhill
