#pragma once

#include "game/ranking/race/RankingScore.h"

namespace fernhill {

// Points for energy that is spent on the board. Each block of LocalRankingSettingData::useEnergy holds one award at a
// random point; the blocks begin anew with each start of the game.
class RankingScoreUseEnergy final : public RankingScore {
public:
    explicit RankingScoreUseEnergy(std::string id) : RankingScore(std::move(id)) {}

    void AddListener() override;

    int GetScoreByEnergy(int count); // counts it; the points that it brings, most often 0

private:
    void OnUseEnergy(Position cell, int count);

    int useCount = 0;       // energy in this block
    int sendIndex = -1;     // where its award lies; not drawn yet
    bool sendRound = false; // the award was given
};

} // namespace fernhill
