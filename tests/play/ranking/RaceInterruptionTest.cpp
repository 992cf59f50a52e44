#include "game/core/attention/MapPopManager.h"
#include "game/hud/settings/UISetting.h"
#include "game/ranking/windows/RankingBinders.h"
#include "play/ranking/RaceGame.h"

namespace fernhill::tests {

// On a Wednesday, with a duel and a dressing race.
TEST(RaceInterruption, OtherWindowsAndADroppedRaceLeaveNothingBehind)
{
    constexpr char Window[] = "UILocalRankingB1", Notice[] = "UILocalRankingB1_Notice";
    RaceGame game(EActivityType::B1, 9, Game::WithPictures);

    // What waits in the queue comes after the race's window, not between it and its notice.
    game.WaitFor(Notice);
    MapPopManager::Instance->Add("UISetting")
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(1000)
        .SetCondition([] { return true; })
        .SetPop([] { Windows().Pop<UISetting>(); });
    game.Press("BtnOK");
    game.RunUntil([&] { return game.Pop() != Notice; });
    ASSERT_EQ(game.Pop(), Window);
    game.Run(1);
    game.Picture("Race_Duel_Start");
    game.Run(1.5); // the tip has gone
    game.Press("ButtonClose");
    game.RunUntil([&] { return game.Pop() == "UISetting"; });

    // A race that was dropped leaves no clothes to the next one.
    game.WaitForRace(EActivityType::A2);
    static_cast<LocalRankingUI_A2&>(*game.Race().CurrentUI).SetCloth(0, 1);
    game.Race().CurrentData.Clear();
    game.Race().Save();
    game.StartAgain();
    EXPECT_EQ(static_cast<LocalRankingUI_A2&>(*game.Race().CurrentUI).GetCloth(0), -1);

    // The race ends while another window covers its own.
    game.WaitForRace(EActivityType::B1);
    game.WaitFor("");
    game.PressHud("UIHud/ButtonLocalRankingB1");
    game.Run(1);
    ASSERT_EQ(game.Pop(), Window);
    Windows().PopSub<UISetting>();
    game.Run(1);
    game.Pass(TimeSpan::Days(1));
    game.RunUntil([&] { return !game.Race().IsActive(); });
    Windows().ClosePop();
    game.Run(1);
    EXPECT_NE(game.Pop(), Window);
}

TEST(RaceInterruption, WhoNeverRestsGetsThePrizeBetweenTwoTapsAndLosesNone)
{
    RaceGame game(EActivityType::B1, 8, Game::WithPictures);
    game.WaitFor("");
    game.OpenBoard();
    game.WaitFor("");
    BoardGame::ClearBoard();
    BoardGame::Put({3, 4}, BoardGame::BakersBasket);
    game.Run(1);
    game.Race().DebugAddScore(game.Race().GetCurrentLevelMaxScore());
    for (int taps = 0; game.Pop().empty() && taps < 50; ++taps) {
        game.Tap({3, 4});
        game.Run(0.3);
    }
    game.Tap({3, 4}); // meant for the board below
    EXPECT_EQ(game.Pop(), "UILocalRankingB1");

    game.RunUntil([&] { return game.Pop() == "UINewItem"; });
    game.Run(0.3);
    game.Press("Board");
    EXPECT_EQ(game.Pop(), "UINewItem") << "the player has hardly seen what was won";
    game.CollectRewards();
    game.RunUntil([&] { return game.Pop() == "UILocalRankingB1_Notice"; });
}

TEST(RaceInterruption, ARewardWindowThatReplacesTheNoticeStaysUntilItIsCollected)
{
    RaceGame game(EActivityType::B1, 9);
    game.WaitFor("UILocalRankingB1_Notice");
    GameRewardManager::Instance->Append(MergeReward::RewardType::Diamond, 1, "Test")
        .Show(GameRewardManager::WindowMode::Pop);
    game.Run(1);
    ASSERT_EQ(game.Pop(), "UINewItem");
    game.CollectRewards();
    game.RunUntil([&] { return game.Pop() == "UILocalRankingB1"; });
}

TEST(RaceInterruption, WhoeverHasLookedAtARoundAndLeftIsNotAskedAgainAtOnce)
{
    constexpr char Notice[] = "UILocalRankingB3_Notice";
    RaceGame game(EActivityType::B3, 5);
    game.WaitFor("");
    for (int look = 0; look < 2; ++look) {
        game.PressHud("UIHud/ButtonLocalRankingB3");
        game.RunUntil([&] { return game.Pop() == Notice; });
        WaitUntilClickable(game, Notice);
        game.Press("ButtonClose");
        game.CloseOthers(Notice);
        EXPECT_EQ(game.Pop(), "");
    }
    EXPECT_FALSE(game.Race().HasConfirmStart());
}

} // namespace fernhill::tests
