#include "game/hud/settings/UISetting.h"
#include "play/ranking/RaceGame.h"

namespace fernhill::tests {

namespace {

constexpr char Window[] = "UILocalRankingB3", Notice[] = "UILocalRankingB3_Notice";

class HarvestCup : public RaceGame {
public:
    HarvestCup() : RaceGame(EActivityType::B3, 12, WithPictures) {}

    void StartRound()
    {
        WaitFor(Notice);
        Press("BtnOK");
        WaitFor(Window);
        Press("ButtonClose");
        EXPECT_TRUE(Race().CanAddScore());
    }

    // The hour is over, and the result comes up.
    void EndRound()
    {
        Pass(TimeSpan::Seconds(3700));
        Run(1.1);
        EXPECT_FALSE(Race().CanAddScore());
        WaitFor(Window);
        EXPECT_TRUE(Part("FinishRoot")->IsActive());
    }
};

} // namespace

TEST(RaceStory, HarvestCup)
{
    HarvestCup game;

    // Not now. The button offers the round again.
    game.WaitFor(Notice);
    game.Press("ButtonClose");
    EXPECT_FALSE(game.Race().HasConfirmStart());
    game.WaitFor("");
    game.PressHud("UIHud/ButtonLocalRankingB3");
    game.StartRound();
    game.EarnPoints();
    game.Run(3); // a second award may still fly

    // After a restart in the middle of it, the round goes on.
    const int points = game.Self().score;
    game.StartAgain(TimeSpan::Seconds(600));
    EXPECT_EQ(game.Self().score, points);
    game.WaitFor("");
    game.PressHud("UIHud/ButtonLocalRankingB3");
    game.Run(0.6);
    EXPECT_TRUE(game.TextOf("TextRefreshCd").starts_with("4")) << "of 60 minutes";
    game.Press("ButtonClose");

    // A paying place: its chest, once. The keenest neighbour may still have come past.
    game.Race().DebugAddScore(2000);
    game.EndRound();
    game.Picture("Race_Cup_Won");
    const int energy = HeartManager::Instance->HeartCount();
    const int prize = game.Race().GetRewards()->mergeRewards.front().count;
    game.Press("BtnFinish");
    game.RunUntil([&] { return game.Pop() == "UINewItem"; });
    game.CollectRewards();
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + prize);
    EXPECT_EQ(game.Race().GetCurrentLevel(), 1);

    // Without a point: the next round comes all the same.
    game.StartRound();
    game.EndRound();
    game.Picture("Race_Cup_Lost");
    game.Press("BtnFinish");
    EXPECT_EQ(game.Race().GetCurrentLevel(), 2);

    game.StartRound();
    game.Race().DebugAddScore(5000);
    game.EndRound();
    game.Press("BtnFinish");
    game.RunUntil([&] { return game.Pop() == "UINewItem"; });
    game.CollectRewards();
    EXPECT_TRUE(game.Race().IsUserWinAll());
    EXPECT_FALSE(HarvestCup::HasHudButton("ButtonLocalRankingB3"));
}

TEST(RaceStory, TheCupsButtonAnswersWhileItsNoticeWaits)
{
    RaceGame game(EActivityType::B3, 12);
    game->limitsPopUps = true;
    for (const char* other : {"1", "2", "3"}) {
        MapPopManager::Instance->Add(other)
            .SetPriority(MapPopManager::PopPriority::High)
            .SetOrder(1000)
            .SetCondition([] { return true; })
            .SetPop([] { Windows().Pop<UISetting>(); });
    }
    game.WaitFor("");
    game.Run(1);
    game.PressHud("UIHud/ButtonLocalRankingB3");
    EXPECT_EQ(game.Pop(), Notice);
}

} // namespace fernhill::tests
