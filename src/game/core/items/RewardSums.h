#pragma once

#include "game/core/items/MergeReward.h"

#include <algorithm>
#include <vector>

namespace fernhill {

// Adds a reward to a list in which each kind stands once.
inline void AddUp(std::vector<MergeReward>& sums, const MergeReward& reward)
{
    const auto same = std::ranges::find_if(sums, [&](const MergeReward& sum) { return sum.IsSame(reward); });
    if (same == sums.end())
        sums.push_back(reward);
    else
        same->count += reward.count;
}

inline std::vector<MergeReward> SumUp(const std::vector<MergeReward>& rewards)
{
    std::vector<MergeReward> sums;
    for (const MergeReward& reward : rewards)
        AddUp(sums, reward);
    return sums;
}

} // namespace fernhill
