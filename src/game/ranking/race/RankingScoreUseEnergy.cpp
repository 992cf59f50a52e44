/*
 * Turns spent energy into an occasional award, which flies from the cell where the energy was
 * spent and counts when it lands.
 */
#include "game/ranking/race/RankingScoreUseEnergy.h"

#include "game/board/play/MergeLogic.h"
#include "game/core/util/GameRandom.h"
#include "game/ranking/race/LocalRankingSettingData.h"

namespace fernhill {

void RankingScoreUseEnergy::AddListener()
{
    m_signals.push_back(MergeLogic::OnUseEnergy.Subscribe({this, &RankingScoreUseEnergy::OnUseEnergy}));
}

void RankingScoreUseEnergy::OnUseEnergy(Position cell, int count)
{
    // Energy spent while the race takes no points doesn't count towards a block.
    const int points = CanAddScore() ? GetScoreByEnergy(count) : 0;
    if (points <= 0)
        return;
    // Before the flight, so that the landing's negative number can't come first.
    TakeOff(points);
    PlayGetScore(points, cell, {this, [this, points] { Land(points); }});
}

// Energy beyond the end of a block is dropped.
int RankingScoreUseEnergy::GetScoreByEnergy(int count)
{
    const LocalRankingSettingData& table = *LocalRankingSettingData::Instance;
    useCount += count;
    // With useEnergy 10 and useCount 8, spending 5 makes 13: the new block starts at 0, not 3.
    if (useCount >= table.useEnergy) {
        useCount = 0;
        sendIndex = -1;
        sendRound = false;
    }
    if (sendRound)
        return 0;
    if (sendIndex < 0)
        sendIndex = GameRandom::Range(0, table.useEnergy);
    if (useCount < sendIndex)
        return 0;
    sendRound = true;
    return GameRandom::Range(table.minEnergyScore, table.maxEnergyScore + 1);
}

} // namespace fernhill
