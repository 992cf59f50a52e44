// Simulated players race for weeks. FERNHILL_LONG_TESTS=1 simulation_tests --gtest_filter='RaceWeeks*' prints the table
// of content/README.md.

#include "simulation/RaceVisitor.h"

#include <iostream>

namespace fernhill::simulation {

namespace {

// It only matters that the variable is set: a value of 0 turns the long run on as well.
const bool IsLong = std::getenv("FERNHILL_LONG_TESTS");
const DateTime FirstDay = DateTime::Of(2026, 6, 1, 0, 0, 1); // a Monday

} // namespace

TEST(RaceWeeks, EveryDayHasOneAndSkinsTakeTurns)
{
    // Both days are Mondays, five years apart, so the turns must hold in any week and not just in
    // the first.
    for (const DateTime start : {FirstDay, DateTime::Of(2031, 6, 2, 0, 0, 1)}) {
        RacePlayer player({.name = "daily", .energy = IsLong ? 230 : 40}, start, 3);
        // Fifteen days cover two full weeks and the day after, enough for weekly races to change
        // their skin.
        player.Play(IsLong ? 56 : 15);
        EXPECT_EQ(player.idleDays, std::set<DateTime>());
        for (const auto& [race, skins] : player.skins) {
            for (size_t i = 1; i < skins.size(); ++i)
                EXPECT_NE(skins[i], skins[i - 1]);
        }
        EXPECT_EQ(player.game.Errors(), std::vector<std::string>());
    }
}

TEST(RaceWeeks, TheGamesOwnWindowsSettleLevels)
{
    RaceVisitor player({.name = "new", .hours = {13}, .energy = 120}, FirstDay, 1);
    player.Play(2);
    ASSERT_FALSE(player.results.empty());
    // Checks the first level of the race that sorts first by name, one win being enough.
    EXPECT_GT(player.results.begin()->second.front().won, 0);
}

TEST(RaceWeeks, ADailyPlayerWinsOftenAndAnIdleOneNever)
{
    if (!IsLong)
        GTEST_SKIP() << "only with FERNHILL_LONG_TESTS";
    std::map<std::string, Result> sums; // by variant
    const auto play = [&sums](const Habits& habits, uint64_t players) {
        constexpr int Weeks = 8;
        std::map<std::string, std::vector<Result>> all;
        for (uint64_t seed = 1; seed <= players; ++seed) {
            RaceVisitor player(habits, FirstDay, seed);
            player.Play(7 * Weeks);
            for (const auto& [race, levels] : player.results) {
                all[race].resize(std::max(all[race].size(), levels.size()));
                for (size_t i = 0; i < levels.size(); ++i) {
                    all[race][i] += levels[i];
                    // The first two letters of a skin name its variant: "Daily " and "B1_Soapbox"
                    // add up under "Daily B1", which is why the names end in a space.
                    sums[habits.name + race.substr(0, 2)] += levels[i];
                }
            }
        }
        std::cout << "\n" << habits.name << "\n";
        for (const auto& [race, levels] : all) {
            std::cout << "| " << race;
            for (const Result& level : levels)
                std::cout << Format(" | {0} of {1} ({2})", level.won, level.played, level.first);
            std::cout << " |\n";
        }
    };
    play({.name = "Daily "}, 6);
    play({.name = "Absent ", .daysOff = 35}, 2);
    // Without energy the loop of a sitting does not run, so this player only opens and closes
    // windows.
    play({.name = "Idle ", .energy = 0, .energyPerOrder = 0}, 2);

    // If nothing was played, 0 by 0 gives NaN, which fails the comparisons below.
    const auto share = [](int part, int all) { return double(part) / double(all); };
    const Result duels = sums["Daily B1"];
    EXPECT_NEAR(share(duels.won, duels.played), 0.67, 0.1);
    for (const std::string race : {"B2", "B3"}) {
        const Result daily = sums["Daily " + race];
        EXPECT_GT(share(daily.won, daily.played), 0.6) << race;
        EXPECT_LT(share(daily.first, daily.won), 0.75) << race;
    }
    for (const std::string race : {"A1", "A2", "B1", "B2", "B3"})
        EXPECT_EQ(sums["Idle " + race].won, 0) << race;
}

} // namespace fernhill::simulation
