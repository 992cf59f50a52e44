#pragma once

#include "game/tile_match/rules/RunningStage.h"
#include "game/tile_match/rules/TileTray.h"

namespace fernhill {

// The board of a stage in play: all its parts and the pass stacks. A plain value.
class MireoRunningData {
public:
    using RunningStage = fernhill::RunningStage;

    // Starts in part `forcePart`. `lastPartColors` replaces the colour count of the last part, unless that is held.
    void InitRunningData(const StageData& data, int forcePart, int lastPartColors);
    void ClearData() { *this = {}; }
    static int PartToResume(const StageData& data); // the last held one, or the first

    // The stage as it lies now. Parts that are not dealt yet stay as they were authored.
    StageData Save() const;

    const RunningStage& CurrentData() const { return runningData.at(size_t(currentPart)); }
    RunningStage& CurrentData() { return runningData.at(size_t(currentPart)); }
    const std::vector<RunningStage>& GetStageData() const { return runningData; }
    const StageData& Stage() const { return stageData; }
    int CurrentPart() const { return currentPart; }
    int PartCount() const { return int(runningData.size()); }

    const PassStacks& PassBlocks() const { return m_passBlockList; }
    PassStacks& PassBlocks() { return m_passBlockList; }
    int GetPassBlockColor(int index) const { return m_passBlockList.GetPassBlockColor(index); }

    bool IsPartFinish() const; // no tile is left in the part or on the pass stacks
    bool IsStageFinish() const { return currentPart + 1 == PartCount() && IsPartFinish(); }

    void OnChangePart() { StartPart(currentPart + 1); }

    // --- Nobody uses these yet: for a developer's button back to the last part of a stage.
    void OnChangeLastPart() { StartPart(currentPart - 1); }
    RunningStage& CreateRunningData() { return runningData.emplace_back(); }

private:
    void StartPart(int part);

    StageData stageData; // without its empty parts
    std::vector<RunningStage> runningData;
    int currentPart = 0;
    PassStacks m_passBlockList;
};

} // namespace fernhill
