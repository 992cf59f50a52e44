// How long a jigsaw lasts.

#include "framework/app/GameApp.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/items/MergeReward.h"
#include "game/core/player/LocalUser.h"
#include "simulation/Career.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>
#include <iostream>

namespace fernhill::simulation {
namespace {

// Pieces a week that a daily player wins elsewhere: two bingo cards (BingoWeeks), a little game's track, six groups of
// cards in a season of four weeks (CardsPace), and the first steps of the races.
constexpr double Bingo = 2 * 8, LittleGame = 13, Cards = 6 * 4.5 / 4, Races = 5;

TEST(JigsawPace, ADailyPlayerFinishesAJigsawAWeek)
{
    if (!std::getenv("FERNHILL_LONG_TESTS"))
        GTEST_SKIP() << "plays for weeks";
    constexpr int Players = 4, FromLevel = 15, LastLevel = 27, LargePuzzle = 48;
    RulesGame game;
    double days = 0;
    int pieces = 0;
    RewardHub::Instance->credit.Fill("Puzzle", [&](MergeReward& reward, const std::string&) {
        pieces += LocalUser::Current()->MergeLevel() >= FromLevel ? reward.count : 0;
    });
    for (int seed = 1; seed <= Players; ++seed) {
        const Career career = Career::Play(game, uint64_t(seed), LastLevel, Career::Gifts::Taken);
        EXPECT_EQ(career.errors, 0);
        days += double(career.levels[LastLevel].sitting - career.levels[FromLevel].sitting) / Career::SittingsPerDay;
    }
    const double deedsAndPass = pieces / days * 7, perWeek = deedsAndPass + Bingo + LittleGame + Cards + Races;
    const auto round = [](double value) { return std::round(value * 10) / 10; };
    std::cout << Format("| {0} | {1} | {2} | {3} | {4} | {5} | {6} |\n", round(deedsAndPass), Bingo, LittleGame,
                        round(Cards), Races, round(perWeek), round(LargePuzzle / perWeek * 7));
    EXPECT_NEAR(LargePuzzle / perWeek * 7, 7, 1.5);
}

} // namespace
} // namespace fernhill::simulation
