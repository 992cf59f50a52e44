#pragma once

#include "game/core/items/MergeReward.h"

#include <span>

namespace fernhill {

// Welcomes a player back after some days away, counted in UTC dates. A gift waits in the save until it is claimed.
class ReturnGiftManager {
public:
    static void CheckReturnGift(); // once a start or day; queues the window when a gift is due or still waits
    static std::span<const MergeReward> GetGiftRewards(); // of the waiting gift
    static bool ClaimGift();                              // false, and logged, when there is nothing to credit

private:
    static void PopReturnGift();
};

} // namespace fernhill
