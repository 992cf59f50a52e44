#include "game/little_games/rotation/LittleGameManager.h"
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

void WaitForGame(RulesGame& game)
{
    for (int frame = 0; !LittleGameManager::Instance->IsActive() && frame < 5000; ++frame) {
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
        EXPECT_EQ(turn->endTime, start.AddDays(day - day % 7 + 7)) << day;
        if (day % 7 > 0)
            continue;
        const auto isCalm = [](const std::string& name) {
            return name.empty() || LittleGameTheme::Find(name)->GetKind() == Kind::MergeChain;
        };
        EXPECT_TRUE(isCalm(last) || isCalm(turn->config->name)) << last << ", " << turn->config->name;
        last = turn->config->name;
    }
}

// Each plays the shipped games one after the other, so many sittings a day.
TEST(LittleGameWeeks, AreFinishedByTheKeenAndClogNobodysBoard)
{
    constexpr int OpenLevel = 8;
    for (const int sittings : {4, 2}) {
        RulesGame game(RulesGame::Rooms::BoardAndLittleGames);
        Career::Play(game, 1, OpenLevel);
        const int days = (8 - GameApp::ProtectLocalTime().DayOfWeek()) % 7; // to Monday
        game.Pass((GameApp::ProtectLocalTime().Midnight().AddDays(days) - GameApp::ProtectLocalTime()).TotalSeconds());
        for (int i = 0; i < (IsLong() ? 9 : 1); ++i) {
            WaitForGame(game);
            const LittleWeek week = LittleWeek::Play(game, sittings);
            std::cout << "| " << week.game << " | " << sittings << " |";
            for (const float progress : week.progress)
                std::cout << " " << int(progress * 100) << " |";
            std::cout << " " << week.energySpent << " | " << week.energyEarned << " | " << week.longestClog << " |\n";
            EXPECT_EQ(game.Errors(), std::vector<std::string>()) << week.game;
            EXPECT_LT(week.longestClog, 2) << week.game;
        }
    }
}

} // namespace
} // namespace fernhill::simulation
