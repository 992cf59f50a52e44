#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// The experience that each level needs, and its rewards.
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
    static constexpr char RewardSource[] = "LevelReward"; // the level window shows what is credited with it

    MergeLevelManager(); // with the game's table
    explicit MergeLevelManager(MergeLevel levels) : m_mergeLevel(std::move(levels)) {}

    const std::vector<MergeLevel::LevelConfig>& GetAllLevelConfig() const { return m_mergeLevel.levelConfigs; }
    int GetLevelExp(int level) const; // 0 when the table is empty

    // The rewards for completing this level. The table's last level and those beyond it get the tenth level's rewards
    // without its items, unless the caller asks for the table's own values.
    std::vector<MergeReward> GetLevelReward(int level, bool onlyConfig) const;

private:
    MergeLevel m_mergeLevel;
};

} // namespace fernhill
