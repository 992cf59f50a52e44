#include "play/board_ui/BoardGame.h"
#include "play/ranking/RaceGame.h"
#include "services/analytics/AnalyticsSink.h"

namespace fernhill::tests {

namespace {

constexpr char Window[] = "UILocalRankingB1", Notice[] = "UILocalRankingB1_Notice";

// A car race against one neighbour, by energy.
class Duel : public RaceGame {
public:
    Duel() : RaceGame(EActivityType::B1, 1, WithPictures) {}

    LocalRankingManager::LocalRankingUserData::RankingUser& Rival() const
    {
        return Race().CurrentData.rankingUsers.at(1);
    }

    // The notice rolls until it stops on the opponent, and the race opens.
    void Answer()
    {
        WaitUntilClickable(*this, Notice);
        Press("BtnOK");
        RunUntil([] { return Pop() == Window; });
        WaitUntilClickable(*this, Window);
    }
};

} // namespace

TEST(RaceStory, SoapboxDuel)
{
    Duel game;
    game.WaitFor(Notice);
    game.Answer();
    game.Run(3); // longer than a glance
    EXPECT_EQ(game.GetProgram().GetSound().Music(), "RaceMusic");
    game.CloseOthers();

    // Real taps on a producer: each ten energy hold one award, which flies to the button.
    game.OpenBoard();
    game.CloseOthers();
    BoardGame::Board().ClearAreaData();
    BoardGame::Board().RefreshArea();
    BoardGame::Put({3, 4}, BoardGame::BakersBasket);
    game.Run(0.5);
    for (int taps = 0; taps < 11; ++taps) {
        game.Tap({3, 4});
        game.Run(0.3);
    }
    game.Picture("Race_PointsFly");
    game.Run(2);
    const int points = game.Self().score;
    EXPECT_GE(points, 8);
    EXPECT_LE(points, 24);

    // Points stay over a restart.
    game.Restart();
    game.Enter();
    game.WaitForRace(game.Race().ActivityType());
    EXPECT_EQ(game.Self().score, points);
    game.CloseOthers();
    game.Picture("Race_HudButtons"); // Monday's race goes on, too

    // A won level pays from its chest.
    std::vector<std::string> reports;
    const Subscription listening = AnalyticsSink::Instance->OnSend.Subscribe([&](const AnalyticsEvent& event) {
        if (event.name == "hd_progress")
            reports.push_back(Format("{0} {1} {2}", AnalyticsText(*event.data.Find("progress_id")),
                                     AnalyticsText(*event.data.Find("progress_complete")),
                                     AnalyticsText(*event.data.Find("ranking"))));
    });
    const int energy = HeartManager::Instance->HeartCount();
    game.Race().DebugAddScore(60 - points);
    game.WaitFor(Window); // the car drives on to the finish
    game.RunUntil([&] { return game.Pop() == "UINewItem"; });
    game.CollectRewards();
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 15);
    EXPECT_EQ(reports, std::vector{game.Race().CurrentData.Identifier + " 1 1"});

    // The next opponent follows, and doesn't wait for the player.
    game.RunUntil([&] { return game.Pop() == Notice; });
    EXPECT_EQ(std::pair(game.Race().GetCurrentLevel(), game.Self().score), std::pair(1, 0));
    game.Answer();
    game.Run(2.5); // the tip has gone
    game.Press("ButtonClose");
    game.CloseOthers();
    game.Pass(Duel::Hours(3));
    game.Race().UpdateRobot();
    EXPECT_GT(game.Rival().score, 0);

    // A lost one begins anew, against somebody else.
    game.Race().DebugAddScore(30);
    game.Race().DebugRobotWin();
    const std::string winner = game.Rival().name;
    game.PressHud("UIHud/ButtonLocalRankingB1");
    game.RunUntil([&] { return game.Pop() == Notice; });
    EXPECT_NE(game.Rival().name, winner);
    EXPECT_EQ(std::pair(game.Race().GetCurrentLevel(), game.Self().score), std::pair(1, 0));
    game.Answer();

    game.Pass(TimeSpan::Days(2));
    game.Run(2.5);
    EXPECT_FALSE(game.Race().IsActive());
    EXPECT_FALSE(Duel::HasHudButton("ButtonLocalRankingB1"));
    EXPECT_TRUE(Duel::HasHudButton("ButtonLocalRankingB2")) << "it is Thursday";
}

} // namespace fernhill::tests
