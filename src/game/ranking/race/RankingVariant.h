#pragma once

#include "framework/Engine.h"

#include <array>
#include <cstdint>
#include <string>

namespace fernhill {

// The five kinds of race. Saves and tables hold the numbers.
enum class EActivityType { A1 = 11, A2 = 12, B1 = 21, B2 = 22, B3 = 23 };

// What tells the kinds apart.
struct RankingVariant {
    enum class SortType : uint8_t { ID, Score };  // order of the participants after ranking
    enum class WinCond : uint8_t { Score, Time }; // a level ends at its target, or when its round is over

    EActivityType type;
    const char* code; // "A1", part of the ids of its skins and of its saved key
    int userCount;    // the player and the robots
    SortType sortType;
    WinCond winCond;
    const char* bundle;
    const char* window; // these three are names of windows
    const char* notice; // empty: it has none
    const char* help;
    const char* chest; // picture of a place's chest; {0} is the place

    bool HasRounds() const { return winCond == WinCond::Time; } // timed, and each start needs the player's word

    static const std::array<RankingVariant, 5>& All();
    static const RankingVariant* Find(int activityType); // null for an unknown number
    static const RankingVariant& Of(EActivityType type);
};

} // namespace fernhill
