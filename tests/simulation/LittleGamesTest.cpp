/*
 * Checks the calendar of the little games and then how they play. The rotation test only asks the
 * manager for the turn of each day and plays nothing. The weeks test has keen and calm players
 * play whole weeks through PlayWeeks, and compares the medians over the players with the aims for
 * each game. Without FERNHILL_LONG_TESTS one player of each kind plays a single week.
 */
#include "game/little_games/game/LittleGameManager.h"
#include "simulation/Career.h"
#include "simulation/LittleWeek.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>

namespace fernhill::simulation {
namespace {

bool IsLong()
{
    return std::getenv("FERNHILL_LONG_TESTS") != nullptr;
}

// An ASSERT needs a function that returns void, and it leaves only this function: the caller goes
// on after a failure.
void WaitForGame(RulesGame& game)
{
    for (int frame = 0; !LittleGameManager::Instance->IsActive() && frame < 60'000; ++frame) {
        game.Pass(0.01); // its bundle is loading
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(LittleGameManager::Instance->IsActive());
}

TEST(LittleGameRotation, HasAGameOnEveryDayOfFiveYears)
{
    using Kind = LittleGameTheme::Kind;
    constexpr int OpenLevel = 8, Days = 5 * 366;
    RulesGame game(RulesGame::Rooms::BoardAndLittleGames);
    game.StartNewPlayer(1);
    const DateTime start = GameApp::ProtectLocalTime().Midnight(); // a Monday
    std::string last;
    for (int day = 0; day < Days; ++day) {
        const auto turn = LittleGameManager::Instance->GetTurn(start.AddDays(day), OpenLevel);
        ASSERT_TRUE(turn) << day;
        // Each turn ends on the Monday after the day asked for: day 10 gives 10 - 3 + 7 = 14.
        EXPECT_EQ(turn->endTime, start.AddDays(day - day % 7 + 7)) << day;
        if (day % 7 > 0)
            continue;
        // Two games of other kinds than MergeChain may not follow each other. The empty name
        // stands for the time before the first week and counts as calm.
        const auto isCalm = [](const std::string& name) {
            return name.empty() || LittleGameTheme::Find(name)->GetKind() == Kind::MergeChain;
        };
        EXPECT_TRUE(isCalm(last) || isCalm(turn->config->name)) << last << ", " << turn->config->name;
        last = turn->config->name;
    }
}

// The shipped games one after the other, from the Monday after the player has reached their level.
std::vector<LittleWeek> PlayWeeks(uint64_t seed, int weeks, int sittingsPerDay)
{
    constexpr int OpenLevel = 8;
    RulesGame game(RulesGame::Rooms::BoardAndLittleGames);
    Career::Play(game, seed, OpenLevel);
    const DateTime now = GameApp::ProtectLocalTime();
    // Goes to a Monday's midnight, with Sunday as day 0. From a Wednesday (8 - 3) % 7 = 5 days are
    // added to that day's midnight, and taking off the present time leaves the seconds to pass.
    game.Pass((now.Midnight().AddDays((8 - now.DayOfWeek()) % 7) - now).TotalSeconds());

    LittleGameManager::Instance->Settlement({}); // of the week in which the level came

    std::vector<LittleWeek> played;
    for (int week = 0; week < weeks; ++week) {
        WaitForGame(game);
        played.push_back(LittleWeek::Play(game, sittingsPerDay));
        EXPECT_EQ(game.Errors(), std::vector<std::string>()) << played.back().game;
        EXPECT_LT(played.back().longestClog, 2) << played.back().game;
    }
    return played;
}

// Picks one number from each player's week and takes the middle one. For an even number of players
// it is the upper of the two: with 24 it is the 13th smallest.
template <class Value>
int Median(const std::vector<std::vector<LittleWeek>>& players, size_t week, Value&& value)
{
    std::vector<int> values;
    for (const auto& weeks : players)
        values.push_back(value(weeks[week]));
    std::ranges::sort(values);
    return values[values.size() / 2];
}

// Both kinds of player use the same seeds and differ only in their sittings a day, four or two.
TEST(LittleGameWeeks, AreFinishedByTheKeenAndClogNobodysBoard)
{
    const int players = IsLong() ? 24 : 1, weeks = IsLong() ? 9 : 1;
    std::vector<std::vector<LittleWeek>> keen, calm;
    for (int seed = 1; seed <= players; ++seed) {
        keen.push_back(PlayWeeks(uint64_t(seed), weeks, 4));
        calm.push_back(PlayWeeks(uint64_t(seed), weeks, 2));
    }
    for (size_t week = 0; week < size_t(weeks); ++week) {
        // Makes a function that reads the progress at a day's index as a whole percentage, so
        // 0.667 becomes 67. Index 6 is the seventh day.
        const auto day = [](int index) {
            return [index](const LittleWeek& played) { return int(std::lround(played.progress[size_t(index)] * 100)); };
        };
        // Each median is taken by itself, so the figures in a row may come from different players.
        const int finished = Median(keen, week, [](const LittleWeek& played) { return played.FinishedOnDay(); });
        const int reached = Median(calm, week, day(6));
        const int spent = Median(keen, week, [](const LittleWeek& played) { return played.energySpent; });
        const int earned = Median(keen, week, [](const LittleWeek& played) { return played.energyEarned; });
        // The first keen player's game names the row for everybody, so all players must meet the
        // same game in a given week.
        std::cout << Format("| {0} | {1} | {2} | {3} | {4} | {5} | {6} |\n", keen[0][week].game,
                            Median(keen, week, day(0)), Median(keen, week, day(2)), finished, reached, spent, earned);
        EXPECT_NEAR(finished, 5.5, 1.5) << keen[0][week].game; // the aims in content/README.md, with some room
        EXPECT_NEAR(reached, 67, 15) << keen[0][week].game;
        // A game may give back some energy but must not pay for itself.
        EXPECT_LT(earned, spent);
    }
}

} // namespace
} // namespace fernhill::simulation
