#pragma once

#include "game/core/items/Position.h"

namespace fernhill::simulation {

class RulesGame;

// A sensible player on the board of the little game that is live. It spends no diamonds.
class LittlePlayer {
public:
    explicit LittlePlayer(RulesGame& game) : m_game(game) {}

    // Does one thing. False when only waiting, energy or new items help.
    bool Act();
    int EnergySpent() const { return m_energySpent; }

private:
    bool LetItemsOut();
    bool Merge();
    bool UseResource(bool isPressed); // pressed for room: also those that could still be merged
    bool OpenGift();
    bool Produce();
    bool TakeFreeEnergy();

    RulesGame& m_game;
    int m_energySpent = 0;
};

} // namespace fernhill::simulation
