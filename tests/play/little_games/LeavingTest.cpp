/*
 * Plays little games up to the moment when they are left, run out of time or meet a new player
 * level, and checks which windows still come and in what order. The fixture's constructor enters
 * the game from the town, so each test begins on a board in play. From there a test drives the
 * live controller directly or with clicks and moves time on with game.Run. The order of windows is
 * checked by waiting for one, closing it and waiting for the next.
 */
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/map/HudManager.h"
#include "game/little_games/board/UIMergeItemBarLittleGame.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"
#include "play/little_games/LittleGamePlay.h"
#include "support/Customer.h"

namespace fernhill::tests {
namespace {

// What a game still has to show when its board is left, when its time is up, or beside a new player level.
class Leaving : public LittleGamePlay {
protected:
    // The start moves on by 7 days per week, so 3 begins 21 days after the base date. Tests here
    // cast the live game to LittleGameCtrl_CollectItem, and that reference cast throws if the week
    // runs another kind.
    explicit Leaving(int week = 3) : LittleGamePlay(week, Game::NoPictures) { EnterFromTown(); }

    void WaitFor(const std::string& popUp)
    {
        // 40 steps of 0.25 make at most 10 seconds. A failed ASSERT returns from this helper only,
        // not from the test that called it.
        constexpr int Patience = 40;
        for (int i = 0; i < Patience && Game::Pop() != popUp; ++i)
            game.Run(0.25);
        ASSERT_EQ(Game::Pop(), popUp);
        game.Run(1);
    }
    // Adds 5 at a time until the level changes, so no test needs to know what a level costs.
    static void GainPlayerLevel()
    {
        const int level = LocalUser::Current()->MergeLevel();
        while (LocalUser::Current()->MergeLevel() == level)
            LocalUser::Current()->AddMergeExp(5, "Test", false);
    }
    // CollectRewards does nothing when no reward window is open; waiting first turns a missing
    // window into a failure.
    void TakeRewards()
    {
        WaitFor("UINewItem");
        CollectRewards();
    }
};

TEST_F(Leaving, ACatchStillShowsItsLevelInTown)
{
    auto& fishing = dynamic_cast<LittleGameCtrl_CollectItem&>(Live());
    LittleGameCatch caught;
    // `at` throws past the last config, so the search ends even if no item raises the level.
    for (size_t i = 0; !caught.isLevelUp; ++i)
        caught = fishing.CollectItem(fishing.GetCollectConfigs().at(i).itemId);
    LittleGameScreens::Current().ShowCatch({2, 3}, caught);
    WaitFor("UICollectItemGenerate");
    Windows().CurrentPop()->TriggerBackKey();
    Live().ExitGame();
    TakeRewards();
    game.Run(2);
    EXPECT_FALSE(PerformanceManager::Instance->HasPerformance()) << "the town waits for ever";
}

TEST_F(Leaving, TheBackKeyFirstClosesWhatLiesOverACell)
{
    constexpr Position Cell{2, 2};
    MergeBoard::Item bubble;
    bubble.rewardFromId = 101;
    // The end is still ahead when the cell is tapped, so the item is waiting and its tip opens.
    bubble.rewardCd = GameApp::ProtectUTCTime().AddSeconds(50).ticks;
    Board().SetMergeItem(Cell, bubble);
    game.Tap(Cell);
    const Ref<Node> tip = Windows().Get<UIMergeItemBarLittleGame>()->transform->FindDeep("BlockTipBoard");
    ASSERT_TRUE(tip->IsActiveInTree());
    PressEscape(game);
    EXPECT_TRUE(!tip->IsActive() && Board().IsPlaying());
    PressEscape(game);
    EXPECT_FALSE(Board().IsPlaying());
}

TEST_F(Leaving, NoButtonWorksWhileACatchFliesToItsCard)
{
    auto& fishing = dynamic_cast<LittleGameCtrl_CollectItem&>(Live());
    LittleGameScreens::Current().ShowCatch({1, 1}, fishing.CollectItem(fishing.GetCollectConfigs().at(0).itemId));
    WaitFor("UICollectItemGenerate");
    game.Click("UICollectItemGenerate/m_buttonCollect");
    // Long enough for the window to close, too short for the catch to arrive: the lock must still
    // hold here.
    game.Run(0.4);
    EXPECT_TRUE(Board().IsTouchLocked());
    game.Click("UICollectItemMenu/m_buttonBack");
    PressEscape(game);
    EXPECT_TRUE(Board().IsPlaying());
    game.Run(5);
    EXPECT_FALSE(Board().IsTouchLocked() || PerformanceManager::Instance->HasPerformance());
    PressEscape(game);
    EXPECT_FALSE(Board().IsPlaying());
}

TEST_F(Leaving, WithoutACatchItsWindowJustCloses)
{
    Windows().Pop(UIWindowManager::Instance->TryGetWindow("UICollectItemGenerate"));
    game.Run(1);
    EXPECT_EQ(Game::Pop(), "");
}

// The next tap comes while the scene beside the board still brings the last item.
TEST_F(Leaving, AQuickSecondTapDoesNotCutTheCatchShort)
{
    const Position producer = Board().GetAvalibleBlockPos(), cell = Board().GetEmptyAreaPos();
    Board().SetMergeItem(cell, Live().Config.m_nItemGroupID * 100);
    Board().View().RefreshCollectItem(producer, cell, {});
    game.Run(0.1);
    bool isOver = false;
    // This call comes 0.1 seconds after the first. The callback must still be pending 0.3 seconds
    // later and done after 3 more.
    Board().View().RefreshCollectTarget(producer, Live().Config.m_nItemGroupID * 100, [&] { isOver = true; });
    game.Run(0.3);
    EXPECT_FALSE(isOver);
    game.Run(3);
    EXPECT_TRUE(isOver);
}

class LeavingTheGoal : public Leaving {
protected:
    LeavingTheGoal() : Leaving(1) {}
};

TEST_F(LeavingTheGoal, ANewPlayerLevelWaitsForThePrizes)
{
    Live().AddBallExp({2, 3}, 10);
    GainPlayerLevel();
    TakeRewards();
    WaitFor("UILevelUp");
}

TEST_F(Leaving, ANewPlayerLevelWaitsForTheCatch)
{
    auto& fishing = dynamic_cast<LittleGameCtrl_CollectItem&>(Live());
    const auto& targets = fishing.GetCollectConfigs();
    // With a first level at 3, the loop would collect configs 0 and 1 and TryCatch config 2, so
    // the level comes with the catch that opens the window.
    const int need = fishing.Levels().Levels().front().exp;
    for (int i = 0; i < need - 1; ++i)
        fishing.CollectItem(targets.at(size_t(i)).itemId);
    fishing.TryCatch({2, 3}, targets.at(size_t(need - 1)).itemId);
    GainPlayerLevel();
    WaitFor("UICollectItemGenerate");
    Windows().CurrentPop()->TriggerBackKey();
    TakeRewards();
    WaitFor("UILevelUp");
}

TEST_F(LeavingTheGoal, StarsInFlightStillShowTheirLevel)
{
    Live().AddBallExp({2, 3}, 10);
    game.Run(0.2);
    Live().ExitGame();
    TakeRewards();

    EnterFromTown();
    Live().AddBallExp({2, 3}, 100);
    game.Run(0.2);
    // Read while the stars still fly; finding the same value after the restart shows that points
    // count before they land.
    const float progress = Live().GetProgress();
    game.Restart();
    game.RunToMap();
    EXPECT_EQ(Live().GetProgress(), progress);
}

TEST_F(LeavingTheGoal, StarsThatLandUnderOtherRewardsHoldNothingUp)
{
    GameRewardManager& rewards = *GameRewardManager::Instance;
    rewards.Append(MergeReward::RewardType::Diamond, 1, "Test")
        .OnAllComplete([] {})
        .Show(GameRewardManager::WindowMode::Pop);
    Live().AddBallExp({2, 3}, 1);
    TakeRewards();
    Live().AddBallExp({2, 3}, 10);
    TakeRewards();
}

TEST_F(Leaving, TheSettlementComesBackAndClearsTheBoardAway)
{
    const std::string old = Live().Name;
    Live().gameArchive().endTicks = GameApp::ProtectLocalTime().AddSeconds(2).ticks;
    Live().RefreshCountDown({});
    WaitFor("UICollectItemSettlement");

    MergeReward(MergeReward::RewardType::Diamond, 5).Accept("Test"); // of a goal or catch in the last second
    GameRewardManager::Instance->Show(GameRewardManager::WindowMode::Pop);
    TakeRewards();
    WaitFor("UICollectItemSettlement");

    game.Click("UICollectItemSettlement/m_buttonOk");
    game.Run(2);
    // Board() dereferences the instance, which may be gone by now, so the pointer is tested first.
    EXPECT_FALSE(LittleMergeLogic::Instance && Board().IsPlaying());
    EXPECT_FALSE(Windows().IsActive<UIMergeItemBarLittleGame>()) << "over the town";
    // Another game may already run; only the old one, still active and over, fails this.
    EXPECT_FALSE(LittleGameManager::Instance->IsActive() && Live().Name == old && Live().IsOver());
}

TEST_F(Leaving, TheTownStillOpensAGameWhoseTimeIsUp)
{
    Live().ExitGame();
    game.Run(2);
    // The game ends after the player has left it, so the settlement has to come from the town's
    // button.
    Live().gameArchive().endTicks = GameApp::ProtectLocalTime().ticks;
    HudManager::Instance->RefreshButton("m_buttonLittleGame");
    game.Click("UIHud/m_buttonLittleGame");
    WaitFor("UICollectItemSettlement");
}

} // namespace
} // namespace fernhill::tests
