#pragma once

#include <array>
#include <string>
#include <vector>

namespace fernhill::simulation {

class RulesGame;

// One little game from its Monday to its settlement, played in so many sittings a day. Half of each sitting's energy
// goes into the orders, which pay the items to play with; all of it when the game has energy of its own.
struct LittleWeek {
    static constexpr int Days = 7;

    std::string game;
    std::array<float, Days> progress{};    // 0 to 1, after each day
    int energySpent = 0, energyEarned = 0; // on the little board
    int longestClog = 0;                   // sittings in a row in which nothing could be done on a full board

    int FinishedOnDay() const; // 0 when it wasn't

    // Goes on from the game's present day. The player has at least the level at which little games open.
    static LittleWeek Play(RulesGame& game, int sittingsPerDay);
};

} // namespace fernhill::simulation
