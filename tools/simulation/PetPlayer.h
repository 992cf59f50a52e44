#pragma once

#include "game/tile_match/pets/PetManager.h"

namespace fernhill::simulation {

// Grows the pets with the coins that orders pay. A won heap costs what it does on average, with lost games and
// boosters. Lives within one session of a RulesGame.
class PetPlayer {
public:
    void Play(); // as many heaps as the coins pay for
    int LevelsGained() const { return m_levels; }
    int CoinsPutIn() const { return m_coins; } // less what the games paid

private:
    PetManager m_pets;
    int m_heaps = 0, m_levels = 0, m_coins = 0;
};

} // namespace fernhill::simulation
