#pragma once

#include "game/core/items/MergeReward.h"

namespace fernhill {

// Rewards whose place in RewardHub::credit is empty. They wait in the save, so that the player gets them once a version
// of the game has their feature.
class KeptRewards {
public:
    static void Keep(const MergeReward& reward, const std::string& source);

    // Credits, without a window, those whose place is filled now. Runs whenever the map has loaded.
    static void Deliver();
};

} // namespace fernhill
