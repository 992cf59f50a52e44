#include "engine/device/Desktop.h"
#include "game/board_ui/orders/UIMergeTop.h"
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

TEST(RaceInterruption, APrizeWaitsUntilNobodyTapsAndMeanwhileAllPointsCount)
{
    RaceGame game(EActivityType::B1, 8, Game::WithPictures);
    game.WaitFor("");
    game.OpenBoard();
    game.WaitFor("");
    BoardGame::ClearBoard();
    BoardGame::Put({3, 4}, BoardGame::BakersBasket);
    game.Run(0.5);
    game.Race().DebugAddScore(game.Race().GetCurrentLevelMaxScore());
    const auto tap = [&](int times) {
        for (int i = 0; i < times; ++i) {
            game.Tap({3, 4});
            game.Run(0.4);
            ASSERT_EQ(game.Pop(), "") << "tap " << i;
        }
    };
    tap(15);
    const Ref<Node> button = UIMergeTop::Existing()->transform->FindDeep("ButtonLocalRankingB1");
    EXPECT_TRUE(button->FindDeep("Dot")->IsActive());
    game.Picture("Race_Waits");
    MapPopManager::Instance->BeginPause(); // an order was served
    tap(5);
    for (int frame = 0; frame < 120; ++frame) { // the mouse goes somewhere else
        Desktop::mouse = Vec2(float(frame), 10);
        game.Run(1 / 60.0);
        ASSERT_EQ(game.Pop(), "");
    }
    game.RunUntil([&] { return game.Pop() == "UILocalRankingReward"; });
    Desktop::mouse.reset();
    game.RunUntil([&] { return game.Pop() == "UINewItem"; });
    EXPECT_GE(game.Self().score, 8) << "an award at least, in the next level";
    game.Run(0.3);
    game.Press("Board"); // meant for the board below
    EXPECT_EQ(game.Pop(), "UINewItem") << "the player has hardly seen what was won";
    game.CollectRewards();
    game.Run(5);
    EXPECT_EQ(game.Pop(), "") << "two windows are enough";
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

// Other windows have opened, so the start isn't announced yet.
class EarlyPlayer : public RaceGame {
public:
    explicit EarlyPlayer(EActivityType variant, int day) : RaceGame(variant, day)
    {
        MapPopManager::Instance->CountWindow();
        MapPopManager::Instance->CountWindow();
        WaitFor("");
    }

    void ExpectNoLateStart(std::string_view notice)
    {
        for (int second = 0; second < 130; ++second) {
            ASSERT_NE(Pop(), notice) << "after " << second << " s";
            if (!Pop().empty())
                Windows().ClosePop();
            Run(1);
        }
    }
};

TEST(RaceInterruption, ALevelWonBeforeTheStartWasAnnouncedNeedsNoStart)
{
    EarlyPlayer game(EActivityType::B1, 9);
    game.Race().DebugAddScore(60);
    game.WaitFor("UINewItem");
    game.CollectRewards();
    game.PressHud("UIHud/ButtonLocalRankingB1");
    game.RunUntil([&] { return game.Pop() == "UILocalRankingB1_Notice"; }); // the next opponent
    WaitUntilClickable(game, "UILocalRankingB1_Notice");
    game.Press("BtnOK");
    game.RunUntil([&] { return game.Pop() == "UILocalRankingB1"; });
    game.ExpectNoLateStart("UILocalRankingB1_Notice");
}

TEST(RaceInterruption, NobodyLosesADuelBeforeItsStartWasAnnounced)
{
    EarlyPlayer game(EActivityType::B1, 8);
    game.Race().CurrentData.hasPopUpStart = false; // the notice may have been quicker than the other windows
    game.Race().Save();
    game.StartAgain(TimeSpan::Days(1));
    game.WaitFor("UILocalRankingB1_Notice");
    game.Press("BtnOK");
    game.WaitFor("UILocalRankingB1");
    game.Run(5);
    EXPECT_EQ(game.Pop(), "UILocalRankingB1");
}

TEST(RaceInterruption, WhoeverHasLookedAtARoundAndLeftIsNotAskedAgainAtOnce)
{
    EarlyPlayer game(EActivityType::B3, 5);
    for (int look = 0; look < 2; ++look) {
        game.PressHud("UIHud/ButtonLocalRankingB3");
        game.RunUntil([&] { return game.Pop() == "UILocalRankingB3_Notice"; });
        WaitUntilClickable(game, "UILocalRankingB3_Notice");
        game.Press("ButtonClose");
        game.Run(1);
        game.ExpectNoLateStart("UILocalRankingB3_Notice");
    }
    EXPECT_FALSE(game.Race().HasConfirmStart());
}

} // namespace fernhill::tests
