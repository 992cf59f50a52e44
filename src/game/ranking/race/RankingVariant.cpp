/*
 * Holds the fixed table of race kinds and finds a row by its number. The rows last as long as the
 * program, so pointers and references to them stay valid, and RaceCheck can compare them by
 * address.
 */
#include "game/ranking/race/RankingVariant.h"

#include <algorithm>

namespace fernhill {

const std::array<RankingVariant, 5>& RankingVariant::All()
{
    using enum EActivityType;
    using enum SortType;
    // SortType and WinCond both have a Score, so WinCond's values get names of their own.
    constexpr WinCond ByScore = WinCond::Score, ByTime = WinCond::Time;
    // For place 3 the chest is "chest_3" in B2 and "chest3" in B3, while B1 has one picture
    // without a place.
    static constexpr std::array<RankingVariant, 5> variants{{
        {A1, "A1", 1, ID, ByScore, "ui/ui_localranking_a1", "UILocalRankingA1", "", "UILocalRankingHelpA1", ""},
        {A2, "A2", 1, ID, ByScore, "ui/ui_localranking_a2", "UILocalRankingA2", "", "UILocalRankingHelpA2", ""},
        {B1, "B1", 2, ID, ByScore, "ui/ui_localranking_b1", "UILocalRankingB1", "UILocalRankingB1_Notice",
         "UILocalRankingHelpB1", "double_box"},
        {B2, "B2", 5, ID, ByScore, "ui/ui_localranking_b2", "UILocalRankingB2", "UILocalRankingB2_Notice",
         "UILocalRankingHelpB2", "chest_{0}"},
        {B3, "B3", 10, SortType::Score, ByTime, "ui/ui_localranking_b3", "UILocalRankingB3", "UILocalRankingB3_Notice",
         "UILocalRankingHelpB3", "chest{0}"},
    }};
    return variants;
}

const RankingVariant* RankingVariant::Find(int activityType)
{
    const auto found = std::ranges::find(All(), EActivityType(activityType), &RankingVariant::type);
    return found != All().end() ? &*found : nullptr;
}

// The type must be one of the five, as Find's result is used unchecked.
const RankingVariant& RankingVariant::Of(EActivityType type)
{
    return *Find(int(type));
}

} // namespace fernhill
