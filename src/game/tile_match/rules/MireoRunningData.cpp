/*
 * Builds the running parts of a stage from its data, deals the part that is entered and writes the
 * whole back for saving.
 */
#include "game/tile_match/rules/MireoRunningData.h"

namespace fernhill {

void MireoRunningData::InitRunningData(const StageData& data, int forcePart, int lastPartColors)
{
    ClearData();
    stageData = data;
    std::erase_if(stageData.stageParts, std::mem_fn(&StagePart::IsEmpty));
    for (const StagePart& part : stageData.stageParts)
        runningData.emplace_back(part);
    // Looks at the unfiltered data: if its last part is empty, the last one kept retains its own
    // colour count. This has to precede StartPart, which deals with that count.
    if (!data.stageParts.back().IsEmpty() && !runningData.back().IsDealt())
        runningData.back().SetColorCount(lastPartColors);
    StartPart(forcePart);
}

int MireoRunningData::PartToResume(const StageData& data)
{
    int lastHeld = 0, index = 0;
    for (const StagePart& part : data.stageParts) {
        if (part.IsEmpty())
            continue;
        if (part.HoldingStage)
            lastHeld = index;
        // Empty parts take no number, because InitRunningData drops them: held, empty, held gives
        // 1.
        ++index;
    }
    return lastHeld;
}

void MireoRunningData::StartPart(int part)
{
    currentPart = part;
    CurrentData().PrepareOptimizationParameter();
    CurrentData().GenerateRandomColor();
}

StageData MireoRunningData::Save() const
{
    StageData saved = stageData;
    saved.stageParts.resize(runningData.size());
    for (size_t part = 0; part < runningData.size(); ++part) {
        // A part that was not entered keeps the data it came with, so it is still dealt when its
        // turn comes.
        if (runningData[part].IsDealt())
            saved.stageParts[part] = runningData[part].ToStagePart();
    }
    return saved;
}

bool MireoRunningData::IsPartFinish() const
{
    return CurrentData().GetBlockCount() == 0 && !m_passBlockList.HasPassBlock();
}

} // namespace fernhill
