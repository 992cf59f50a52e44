#pragma once

#include "game/core/tables/LittleGameSettingData.h"

namespace fernhill {

class LittleGameTheme;

// The levels of a ball or collect game: points fill them, and each pays its rewards at once. Whoever asked for the
// points shows the rewards.
class LevelTrack {
public:
    // `exp` and `level` are fields of the game's saved record.
    LevelTrack(std::string gameName, const LittleGameTheme& theme, const std::vector<LittleGameLevel>& levels, int& exp,
               int& level);

    // False when all levels were finished before: then nothing is added.
    bool AddExp(int amount);

    int GetLevel() const { return m_level; } // finished levels
    bool IsFinished() const { return m_level >= int(m_levels.size()); }
    float GetLevelProgress() const;          // of the current level; 1 once all are finished
    std::string GetLevelProgressStr() const; // "34 / 60"
    std::string GetLevelStr() const;
    float GetRewardProgress() const; // through all levels

    int GetRewardBoxId() const; // of the current level, or the last one
    int GetRewardBoxId(int index) const;
    const std::vector<MergeReward>* GetLevelRewards() const; // null once all are finished
    int GetLastLevelExp() const;                             // of the level before the current one
    const std::vector<LittleGameLevel>& Levels() const { return m_levels; }

private:
    const LittleGameLevel& Current() const; // or the last one
    void FinishLevel();

    const std::string m_gameName;
    const LittleGameTheme& m_theme;
    const std::vector<LittleGameLevel>& m_levels;
    int &m_exp, &m_level;
};

} // namespace fernhill
