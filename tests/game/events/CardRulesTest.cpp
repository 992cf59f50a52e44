/*
 * Checks how doubles of cards are paid as stars and how a package of cards is drawn. Each test
 * builds a one-group album from a list of stars and an archive from a list of counts, with card
 * ids equal to list positions, so the lists can be compared directly afterwards. Payment is also
 * tried on random albums against an exhaustive search, and draws are repeated because they are
 * random.
 */
#include "engine/base/values/Random.h"
#include "game/events/cards/rules/CardSeasonArchive.h"
#include "game/events/cards/rules/CardSeasonConfig.h"

#include <gtest/gtest.h>

#include <numeric>

namespace fernhill::tests {
namespace {

using StarCard = CardSeasonConfig::StarCard;
using StarWeight = CardSeasonConfig::StarWeight;

// One group whose cards have these stars.
CardSeasonConfig Album(const std::vector<int>& stars)
{
    CardSeasonConfig config;
    CardSeasonConfig::CardGroup& group = config.cardGroups.emplace_back();
    group.groupId = 1;
    for (int id = 0; const int star : stars)
        group.cards.push_back({id++, star});
    // Init comes after the last card, when the group is complete.
    config.Init();
    return config;
}

CardSeasonArchive Holding(const CardSeasonConfig& config, const std::vector<int>& counts, int overStar = 0)
{
    CardSeasonArchive archive;
    archive.overStar = overStar;
    // A count of 0 adds nothing, which is how a test leaves a card missing.
    for (int id = 0; const int count : counts) {
        for (int copy = 0; copy < count; ++copy)
            archive.AddCard(1, id, config.cardGroups[0].cards[size_t(id)].star);
        ++id;
    }
    return archive;
}

std::vector<int> Counts(const CardSeasonArchive& archive)
{
    std::vector<int> counts;
    for (const auto& card : archive.cardGroups.at(0).cards)
        counts.push_back(card.count);
    return counts;
}

// The least total of doubles that reaches the price.
int LeastTotal(const std::vector<int>& stars, const std::vector<int>& counts, int need, size_t card = 0)
{
    // Large enough to lose against any real total, and small enough that the stars added on the
    // way back up can't overflow an int.
    constexpr int Never = 1 << 20;
    if (card == stars.size())
        return need <= 0 ? 0 : Never;
    int least = Never;
    // Stops one short of the count, since the last copy can't be spent. With stars {1, 3}, counts
    // {3, 2} and a need of 4, the best is one of each, 1 + 3.
    for (int copies = 0; copies < counts[card]; ++copies)
        least =
            std::min(least, copies * stars[card] + LeastTotal(stars, counts, need - copies * stars[card], card + 1));
    return least;
}

TEST(CardStars, AnExchangeTakesDearDoublesFirstAndNoMoreThanNeeded)
{
    const CardSeasonConfig config = Album({1, 3});
    // Worth 7 stars: 2 left over, two doubles of 1 and one double of 3.
    CardSeasonArchive archive = Holding(config, {3, 2}, 2);
    // The 2 left over go first. The other 4 are paid with the 3 and a single 1, which leaves one
    // double worth 1.
    EXPECT_TRUE(archive.ConsumeStar(6));
    EXPECT_EQ(Counts(archive), (std::vector{2, 1}));
    EXPECT_EQ(archive.overStar, 0);
    EXPECT_EQ(archive.StarCount(), 1);
    EXPECT_FALSE(archive.ConsumeStar(2)) << "the last copy of a card stays";
}

TEST(CardStars, AnExchangeNeverLosesAStarOrALastCopy)
{
    Random random(4);
    for (int round = 0; round < 500; ++round) {
        std::vector<int> stars, counts;
        for (int i = random.Range(1, 6); i > 0; --i) {
            stars.push_back(random.Range(1, 6));
            counts.push_back(random.Range(1, 5));
        }
        const CardSeasonConfig config = Album(stars);
        CardSeasonArchive archive = Holding(config, counts, random.Range(0, 4));
        // Prices reach past what the archive is worth, so refusals are tried too, and these must
        // change nothing.
        const int before = archive.StarCount(), spare = archive.overStar, price = random.Range(1, before + 3);
        const bool isPaid = archive.ConsumeStar(price);
        ASSERT_EQ(isPaid, price <= before);
        ASSERT_EQ(archive.StarCount(), isPaid ? before - price : before);
        ASSERT_GE(std::ranges::min(Counts(archive)), 1);
        // What is paid beyond the price is kept as overStar. If 2 stars are needed and only a
        // double of 3 is there, 1 stays. The search proves that no smaller overpayment was
        // possible.
        if (isPaid && price > spare)
            ASSERT_EQ(archive.overStar, LeastTotal(stars, counts, price - spare) - (price - spare));

        archive.Init(config); // what a restart computes
        ASSERT_EQ(archive.StarCount(), isPaid ? before - price : before);
    }
}

TEST(CardStars, StartingAgainKeepsThemAll)
{
    const CardSeasonConfig config = Album({2, 5});
    CardSeasonArchive archive = Holding(config, {4, 2}, 3);
    archive.cardPackages = {1};
    archive.sendFtuePackage = archive.claimed = true;
    archive.ResetData();
    // The 3 left over, three doubles of 2 and one double of 5. First copies bring no stars, though
    // they are given up as well.
    EXPECT_EQ(archive.StarCount(), 3 + 6 + 5);
    EXPECT_EQ(archive.CardCount(), 0);
    EXPECT_TRUE(archive.cardPackages.empty());
    // This mark outlives the reset while claimed does not, so the first package isn't sent twice.
    EXPECT_TRUE(archive.sendFtuePackage);
    EXPECT_FALSE(archive.claimed);
}

TEST(CardDraw, GivesTheNewCardFirstThenTheFixedOnesThenThoseByWeight)
{
    const CardSeasonConfig config = Album({1, 1, 1, 2, 2, 3, 3, 3});
    // Five cards in all: one that is missing, one with three stars from starCards, and three left
    // to the weights.
    CardSeasonConfig::CardPackage package{.cardCount = 5, .property = CardSeasonConfig::IncludeNewCard};
    package.starCards = {{3, 1}};
    package.starWeights = {{1, 60}, {2, 30}, {3, 10}};
    const CardSeasonArchive allButOne = Holding(config, {1, 1, 1, 1, 0, 1, 1, 1});
    for (int round = 0; round < 50; ++round) {
        const std::vector<int> cards = config.OpenPackage(package, allButOne);
        ASSERT_EQ(cards.size(), 5u);
        // 104 is group 1, card 4.
        EXPECT_EQ(cards[0], 104) << "the only one that is missing, however rare";
        EXPECT_EQ(config.GetCard(cards[1])->star, 3);
    }
    const CardSeasonArchive complete = Holding(config, {1, 1, 1, 1, 1, 1, 1, 1});
    // With nothing missing, the place of the new card is filled in another way and the package
    // keeps its size.
    EXPECT_EQ(config.OpenPackage(package, complete).size(), 5u);
}

TEST(CardDraw, RepeatsACardOnlyWhenItsStarsHaveRunOut)
{
    const CardSeasonConfig config = Album({1, 2, 2});
    CardSeasonConfig::CardPackage package{.cardCount = 3};
    package.starCards = {{2, 4}, {5, 1}}; // more than there are, and none
    package.starWeights = {{1, 1}};
    // The fixed cards alone make four, more than cardCount, so the weights add none. Nothing comes
    // for five stars, as the album has no such card.
    std::vector<int> cards = config.OpenPackage(package, {});
    ASSERT_EQ(cards.size(), 4u);
    EXPECT_NE(cards[0], cards[1]);
    // With two cards of two stars, the first pair uses up both, and only then does a second round
    // begin.
    EXPECT_NE(cards[2], cards[3]);
}

} // namespace
} // namespace fernhill::tests
