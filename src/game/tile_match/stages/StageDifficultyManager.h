#pragma once

#include "engine/base/records/Record.h"
#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <functional>
#include <vector>

namespace fernhill {

// Adjusts the colour count of a stage's last part to how often the player had to open the last ten stages.
class StageDifficultyManager final : public Single<StageDifficultyManager> {
public:
    enum class StageDifficulty { Normal, ADifficulty, BDifficulty, CDifficulty, DDifficulty };
    friend ENUM_NAMES(StageDifficulty, Normal, ADifficulty, BDifficulty, CDifficulty, DDifficulty)

    explicit StageDifficultyManager(std::function<int()> petStage); // the selected pet's stage number

    void Init(); // reads the saved counts

    // Counts an open and returns the adjusted count. `stageNum` is the number that the stage was loaded by.
    int GetCurStageColorCount(int stageNum, int colorCount);
    void AddStageOpenCount();
    void OnStageFailed(); // a quick loss doesn't count as an open

    // --- Nobody uses these yet: for stages that fit the player's skill.
    int GetUserNoob() const; // by the average alone: 0 for grade A, 1 for B, 2 for C
    bool IsBeCounted() const;
    int CurStageOpenCount() const { return m_CurStageOpenCount; }

private:
    void SetCurStageOpenCount(int count);
    bool HasTenCounts() const;
    float Average() const;
    int GetChangeColorCount(int stageNum, int colorCount);
    void LogChange(int colorCount, int change) const;
    static StageDifficulty SetCurStageDifficulty(float beforeTenDif, int stageNum);
    static int GetFailColor(int colorCount);

    std::function<int()> m_petStage;
    int m_stageNum = 0; // the pet's stage whose opens are being counted
    DateTime m_openTime;
    int m_CurStageOpenCount = 0;
    StageDifficulty m_curStageDifficulty = StageDifficulty::Normal;
    std::vector<int> m_beforeTenOpenCount; // the oldest first
};

} // namespace fernhill
