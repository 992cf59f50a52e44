#pragma once

#include "game/core/items/MergeReward.h"

#include <vector>

namespace fernhill {

// How the reward window arranges its cards.
struct RewardGrid {
    static constexpr int MostRows = 5;

    // Equal rewards become one. Experience comes first, then energy, diamonds, stars, and the others by their type.
    static std::vector<MergeReward> Merge(const std::vector<MergeReward>& rewards);

    // Cards in each row, longer rows first: 13 gives 5, 4, 4, and on a landscape screen 7, 6.
    static std::vector<int> Rows(int count, bool isWide = false);
};

} // namespace fernhill
