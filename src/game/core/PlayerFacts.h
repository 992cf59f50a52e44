#pragma once

#include "engine/base/Signal.h"
#include "framework/Engine.h"

namespace fernhill {

// What tables and other rules of this room ask about the player. Whoever knows answers;
// until then it is a player who has just begun.
struct PlayerFacts {
    static int MergeLevel() { return CurrentMergeLevel.Ask(1); }
    static inline Question<int> CurrentMergeLevel;
    static inline Question<int> EnergyBubbleGenTimes; // energy bubbles on this login day
    static inline Question<std::vector<int>> CurrentChains; // producers whose chains are open, in order
    static inline Question<int> LastChapter; // of the town's story

    static inline Question<int> PurchaseCount;
    static inline Question<float> TotalPurchase;
    static inline Question<bool> IsEarlyPurchaseUser; // bought soon after the first start

    static inline Question<bool> IsBattlePassActive;
};

} // namespace fernhill
