/*
 * Checks how equal rewards are added up and sorted, and how cards are spread over rows.
 */
#include "game/hud/rewards/RewardGrid.h"

namespace fernhill::tests {

TEST(RewardGrid, MergesEqualRewardsAndPutsExperienceFirst)
{
    using enum MergeReward::RewardType;
    std::vector<std::pair<MergeReward::RewardType, int>> merged;
    // The stars add up to 8, while the merge items stay apart because their ids 101 and 102
    // differ.
    for (const MergeReward& reward : RewardGrid::Merge(
             {{Puzzle, 1}, {Star, 5}, {MergeItem, 2, 101}, {Star, 3}, {Heart, 1}, {MergeItem, 2, 102}, {Exp, 4}}))
        merged.emplace_back(reward.type, reward.count);
    EXPECT_EQ(merged, (decltype(merged){{Exp, 4}, {Heart, 1}, {Star, 8}, {MergeItem, 2}, {MergeItem, 2}, {Puzzle, 1}}));
}

TEST(RewardGrid, SpreadsCardsOverAtMostFiveRows)
{
    // Spare cards go to the first rows, as in 13 = 5 + 4 + 4. At 26 the first row grows to 6
    // instead of a sixth row beginning.
    const std::map<int, std::vector<int>> rows{
        {0, {}},         {4, {4}},           {5, {3, 2}},           {10, {4, 3, 3}},
        {13, {5, 4, 4}}, {16, {4, 4, 4, 4}}, {25, {5, 5, 5, 5, 5}}, {26, {6, 5, 5, 5, 5}}};
    for (const auto& [count, expected] : rows)
        EXPECT_EQ(RewardGrid::Rows(count), expected) << count;
    EXPECT_EQ(RewardGrid::Rows(13, true), (std::vector<int>{7, 6}));
}

} // namespace fernhill::tests
