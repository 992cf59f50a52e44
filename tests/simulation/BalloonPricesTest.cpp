/*
 * Simulates players who merge their way to level 15 and collects the price of each balloon offer
 * they meet. The player acts until nothing is left to do, then takes a break, and an offer is
 * asked for once enough time has been played. The test at the end checks the share of cheap offers
 * over several seeds.
 */
#include "game/core/player/LocalUser.h"
#include "game/events/balloon/BalloonOffer.h"
#include "game/events/balloon/HotAirBalloonManager.h"
#include "simulation/Player.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>

namespace fernhill::simulation {
namespace {

// The prices of the balloons that a sensible player meets at levels 6 to 15.
std::vector<int> PricesMet(RulesGame& game, uint64_t seed)
{
    constexpr int SecondsPerAction = 2, SecondsPerBreak = 8 * 3600, BreaksPerDay = 3;
    game.StartNewPlayer(seed);
    HotAirBalloonManager balloon;
    Player player;
    std::vector<int> prices;
    // The limit on breaks ends the loop for a player who is stuck below the last level.
    for (int played = 0, breaks = 0; LocalUser::Current()->MergeLevel() <= 15 && breaks < 300;) {
        const Player::Choice choice = player.Choose();
        if (choice)
            choice->Perform(game);
        else if (++breaks % BreaksPerDay == 0)
            HotAirBalloonManager::PerDayLogic();
        game.Flights().RunAll();
        game.Pass(choice ? SecondsPerAction : SecondsPerBreak);
        // A break of eight hours adds only these two seconds, as the interval is measured in time
        // played.
        played += SecondsPerAction;
        if (!HotAirBalloonManager::IsOpenAble() || played < HotAirBalloonManager::GetInterval())
            continue;
        if (const std::vector<int> items = balloon.GetItemId(); !items.empty()) {
            prices.push_back(BalloonOffer::Cost(items));
            // Reset only after a real offer; when no items were found, the next round asks again.
            played = 0;
        }
    }
    return prices;
}

TEST(BalloonPrices, ManyEarlyOffersButNotAllCanBeHadForAnAdvert)
{
    RulesGame game;
    // It is enough that the variable is set; its value is not read.
    const int players = std::getenv("FERNHILL_LONG_TESTS") ? 10 : 2;
    double offers = 0, cheap = 0;
    for (int seed = 1; seed <= players; ++seed) {
        const std::vector<int> prices = PricesMet(game, uint64_t(seed));
        offers += double(prices.size());
        cheap += double(std::ranges::count_if(prices, [](int price) { return price <= 20; }));
    }
    std::cout << cheap << " of " << offers << " offers cost 20 or less\n";
    EXPECT_GT(cheap / offers, 0.4);
    EXPECT_LT(cheap / offers, 0.8);
}

} // namespace
} // namespace fernhill::simulation
