// Simulated players race for weeks. FERNHILL_LONG_TESTS=1 simulation_tests --gtest_filter='RaceWeeks*' prints the table
// of content/README.md.

#include "RacePlayer.h"

#include <iostream>

namespace fernhill::simulation {

namespace {

const bool IsLong = std::getenv("FERNHILL_LONG_TESTS");
const DateTime FirstDay = DateTime::Of(2026, 6, 1, 0, 0, 1); // a Monday

} // namespace

TEST(RaceWeeks, EveryDayHasOneAndSkinsTakeTurns)
{
    for (const DateTime start : {FirstDay, DateTime::Of(2031, 6, 2, 0, 0, 1)}) {
        RacePlayer player({.name = "daily", .energy = IsLong ? 230 : 40}, start, 3);
        player.Play(IsLong ? 56 : 15);
        EXPECT_EQ(player.idleDays, std::set<DateTime>());
        for (const auto& [race, skins] : player.skins) {
            for (size_t i = 1; i < skins.size(); ++i)
                EXPECT_NE(skins[i], skins[i - 1]);
        }
        EXPECT_EQ(player.game.Errors(), std::vector<std::string>());
    }
}

TEST(RaceWeeks, Pace)
{
    if (!IsLong)
        GTEST_SKIP() << "only with FERNHILL_LONG_TESTS";
    for (const Habits& habits : {Habits{.name = "daily"}, Habits{.name = "absent", .daysOff = 35},
                                 Habits{.name = "idle", .energy = 0, .energyPerOrder = 0}}) {
        std::map<std::string, std::vector<Result>> all;
        for (uint64_t seed = 1; seed <= 6; ++seed) {
            RacePlayer player(habits, FirstDay, seed);
            player.Play(56);
            for (const auto& [race, levels] : player.results) {
                all[race].resize(std::max(all[race].size(), levels.size()));
                for (size_t i = 0; i < levels.size(); ++i) {
                    all[race][i].played += levels[i].played;
                    all[race][i].won += levels[i].won;
                    for (size_t place = 0; place < levels[i].places.size(); ++place)
                        all[race][i].places[place] += levels[i].places[place];
                }
            }
        }
        std::cout << "\n" << habits.name << ": won of played (first places), by level; 48 weeks\n";
        for (const auto& [race, levels] : all) {
            std::cout << "| " << race;
            for (const Result& level : levels)
                std::cout << Format(" | {0} of {1} ({2})", level.won, level.played, level.places[1]);
            std::cout << " |\n";
        }
    }
}

} // namespace fernhill::simulation
