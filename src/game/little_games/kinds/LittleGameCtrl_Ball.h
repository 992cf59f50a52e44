#pragma once

#include "game/little_games/game/LittleGameCtrl.h"
#include "game/little_games/kinds/LevelTrack.h"

namespace fernhill {

struct LittleGameArchive_Ball : LittleGameArchive {
    int exp = 0, level = 0; // inside the current level; finished levels
    int goalTimes = 0;
    int mergeTimes = 0;
    UserMergeData::MergeItem container; // a producer beside the board; none in group -1
    int goalStep = 0;                   // which ball is in play, from 1; 0 for none
    std::vector<int> collectItems;      // made so far
};
RECORD_OF(LittleGameArchive_Ball, LittleGameArchive, exp, level, goalTimes, mergeTimes, container, goalStep,
          collectItems)

// Merge up to a ball and tap it until the last one bursts into the goal. Goals and stars fill levels. While a ball is
// in play, all other items wait in the bubble.
class LittleGameCtrl_Ball final : public LittleGameKind<LittleGameConfig_Ball, LittleGameArchive_Ball> {
public:
    explicit LittleGameCtrl_Ball(const LittleGameConfig_Ball& config);

    const LevelTrack& Levels() const { return m_levels; }
    int GetGoalStep() const { return m_archive.goalStep; }
    bool IsCollected(int itemId) const; // made at least once in this game

    // --- What the board asks
    float GetProgress() const override { return m_levels.GetRewardProgress(); }
    void OnAddItem(Position cell, const Item& item) override;
    bool CanTapBubble() const override { return GetGoalStep() == 0; }
    void OnBurst(Position cell) override; // a goal
    void AddBallExp(Position cell, int count) override;
    Item* GetContainer() override;

private:
    void SetGoalStep(int step);
    void OnBallMade(Position cell, int index);
    void OnCollected(const Item& item);

    LevelTrack m_levels;
};

} // namespace fernhill
