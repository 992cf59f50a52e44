#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// What it takes to rise from each level to the next, and what that brings.
struct MergeLevel {
    struct LevelConfig {
        int exp = 0;
        std::vector<MergeReward> rewards;

        DESCRIBED(LevelConfig, void, exp, rewards)
    };

    std::vector<LevelConfig> levelConfigs; // from level 1
};
RECORD(MergeLevel, levelConfigs)

// The levels of the player, also those beyond the table.
class MergeLevelManager final : public Single<MergeLevelManager> {
public:
    MergeLevelManager(); // with the game's table
    explicit MergeLevelManager(MergeLevel levels) : m_mergeLevel(std::move(levels)) {}

    const std::vector<MergeLevel::LevelConfig>& GetAllLevelConfig() const { return m_mergeLevel.levelConfigs; }
    int GetLevelExp(int level) const; // 0 when the table is empty

    // For completing this level. Beyond the table, and for its last level, those of the tenth without its items;
    // only what the table says when that is asked for.
    std::vector<MergeReward> GetLevelReward(int level, bool onlyConfig) const;

private:
    MergeLevel m_mergeLevel;
};

} // namespace fernhill
