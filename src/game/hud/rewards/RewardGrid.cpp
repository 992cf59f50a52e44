/*
 * Sorts summed rewards for display and spreads a number of cards over rows as evenly as it can.
 */
#include "game/hud/rewards/RewardGrid.h"

#include "game/core/items/RewardSums.h"

#include <algorithm>

namespace fernhill {

namespace {

int GetRewardOrder(const MergeReward& reward)
{
    constexpr int Exp = int(MergeReward::RewardType::Exp), Others = 100;
    const int type = int(reward.type);
    // Counts down to 0 at Exp, which reverses the types before it; later types start above 100 and
    // keep their order.
    return type <= Exp ? Exp - type : Others + type;
}

} // namespace

std::vector<MergeReward> RewardGrid::Merge(const std::vector<MergeReward>& rewards)
{
    std::vector<MergeReward> merged = SumUp(rewards);
    std::ranges::sort(merged, {}, &GetRewardOrder);
    return merged;
}

std::vector<int> RewardGrid::Rows(int count, bool isWide)
{
    constexpr int MostInShortRows = 12;
    const int length = isWide ? 7 : count <= MostInShortRows ? 4 : 5;
    // Thirty cards would need six rows of 5, but the cap makes it five rows of 6. Zero cards give
    // zero rows, so the loop never divides by zero.
    const int rows = std::min((count + length - 1) / length, MostRows);
    std::vector<int> cards;
    for (int row = 0; row < rows; ++row)
        cards.push_back(count / rows + (row < count % rows ? 1 : 0));
    return cards;
}

} // namespace fernhill
