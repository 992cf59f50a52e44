#pragma once

#include "game/tile_match/rules/RunningStage.h"
#include "game/tile_match/rules/TileTray.h"

namespace fernhill::content {

// The measure of a stage's difficulty: a player that sees only the open tiles and the tray, uses no boosters and
// doesn't plan. It completes a triple that it sees, else collects the colour of which it sees most, and digs from the
// top. It is also the solver: a play that it wins is a solution.
class SimplePlayer {
public:
    explicit SimplePlayer(RunningStage dealt) : m_dealt(std::move(dealt)) {}

    // The first plays are the same in every call, so a short count is a sample of a longer one.
    int CountWins(int plays);
    const std::string& Solution() const { return m_solution; } // of a won play; empty without one

private:
    bool Play(TileRandom& random);
    size_t Choose(const TileTray& tray, TileRandom& random) const;

    RunningStage m_dealt, m_part;
    std::vector<RunningStage::Tile> m_open;
    std::string m_moves, m_solution;
};

} // namespace fernhill::content
