/*
 * Plays one day through the happy hour, the sign-in, the week challenge, the balloon and the
 * ladder, then kills the game and looks for anything that pays twice. The steps share one game and
 * build on each other: the happy hour must be running when orders are served, and the second
 * ladder of tasks counts on from the first. Each step reads the purse or the energy just before
 * its reward and compares the difference. The last step compares the holdings as a whole.
 */
#include "game/board/orders/ChainManager.h"
#include "game/events/balloon/BalloonOffer.h"
#include "game/events/challenge/UIWeekChallengeItem.h"
#include "game/events/challenge/WeekChallengeManager.h"
#include "game/events/order_bonus/TaskDailyRewardSettingData.h"
#include "play/board_ui/BoardGame.h"
#include "play/extras/ExtrasGame.h"

namespace fernhill::tests {
namespace {

// A Monday with all five events in one game. The challenge's counters are wound to one below each task's need, and a
// touch makes the last step.
class OneDay : public testing::Test {
protected:
    static constexpr int Extra = 1000; // diamonds in every parcel, so that no other source can pass for one

    static WeekChallengeManager& Challenge() { return *WeekChallengeManager::Instance; }
    static UIWeekChallengeItem& Entry() { return *ExtrasGame::Panel().GetEntry<UIWeekChallengeItem>("WeekChallenge"); }
    // Counts on across both ladders of tasks: 3 after the first one, 6 after the second.
    static size_t FinishedTasks() { return Challenge().GetFinishedTask().size(); }
    static int Energy() { return HeartManager::Instance->HeartCount(); }
    static int Diamonds() { return ExtrasGame::User().Diamond(); }

    void StartHappyHour()
    {
        game.Restart();
        game.Enter();
        // The fill keeps the number of rewards in each band, so whichever of them an order draws,
        // it is worth 1000 diamonds.
        for (auto& band : TaskDailyRewardSettingData::Instance->taskRewards)
            std::ranges::fill(band.rewards, MergeReward(MergeReward::RewardType::Diamond, Extra));
        ASSERT_NO_FATAL_FAILURE(game.AwaitHappyHour());
        game.Press("m_buttonCollect");
        game.CloseOthers();
        game.CloseBoard();
        game.Run(1);
    }

    void SignInWithAdvert()
    {
        const int energy = Energy();
        game.PressHud("UIHud/m_buttonDailyReward");
        ASSERT_EQ(game.Pop(), "UIRewardCalender");
        game.Touch("ClaimDoubleAdsBtn");
        WatchAdvert(game);
        game.CollectRewards();
        game.RunUntil([&] { return game.Pop().empty(); });
        // The advert doubles the day's 20 energy, so 40 arrive.
        EXPECT_EQ(Energy(), energy + 2 * 20);
    }

    void ClimbFirstLadderAndCollectGift()
    {
        game.Board().ClearAreaData();
        game.OpenBoard();
        game.CloseOthers();
        BoardGame::Put({1, 1}, BoardGame::BakersBasket); // new orders need a chain in use
        // The basket was put down directly, so the chain manager is told of it here. The division
        // drops the last two digits of the item's id: 1234 would give chain 12.
        ChainManager::Instance->CheckChainState(BoardGame::BakersBasket / 100);

        Challenge().OnDev();
        // One merge and one served order are enough for the three tasks of the first ladder.
        MergeInRow(3);
        ServeOrderWithParcel();
        ASSERT_EQ(FinishedTasks(), 3u);
        const int energy = Energy();
        game.Panel().MoveScroll(0, false); // to the challenge, at the row's left end
        game.Run(0.1);
        game.PressHud("UIMergeTop/CollectBtn");
        game.CollectRewards();
        EXPECT_EQ(Energy(), energy + 20);
    }

    // The balloon's price finishes the second task, while its item is being shown.
    void ClimbSecondLadderWithBalloon()
    {
        // OnDev comes anew before each touch, so the tasks finish one at a time: the merge makes
        // 4, the balloon 5, the order 6.
        Challenge().OnDev();
        MergeInRow(4);
        ASSERT_EQ(FinishedTasks(), 4u);
        Challenge().OnDev();
        ASSERT_NO_FATAL_FAILURE(BuyFromBalloon());
        ASSERT_EQ(FinishedTasks(), 5u);
        Challenge().OnDev();
        ServeOrderWithParcel();
        ASSERT_EQ(FinishedTasks(), 6u);
    }

    void TakeThreePacks()
    {
        game.CloseBoard();
        game.CloseOthers();
        const int diamonds = Diamonds();
        game.PressHud("UIHud/InfiniteRewardBtn");
        ASSERT_EQ(game.Pop(), "UIInfiniteReward");
        game.TakeFreePack();
        game.TakeFreePack();
        game.Touch("Reward0/PayBtn");
        TakePurchase(game);
        game.FinishSlide();
        // The two free packs and the paid one bring 48 diamonds together. The paid one counts as a
        // step of the ladder too, which is why 3 are expected after the kill.
        EXPECT_EQ(Diamonds(), diamonds + 3 + 45);
    }

    void ExpectNothingLeftAfterKill()
    {
        // Compared again only at the very end, after the sign-in window, the board and one more
        // merge, so a reward that is repeated late shows up as well.
        const auto holdings = [] { return std::tuple(Diamonds(), Energy(), Challenge().weekData.weekCoin); };
        const auto before = holdings();
        game.Kill(TimeSpan::Seconds(1));
        game.Enter();
        EXPECT_FALSE(game.Bonus().IsWaiting());
        EXPECT_EQ(game.Ladder().GotRewardCount(), 3);
        game.CloseOthers();

        game.PressHud("UIHud/m_buttonDailyReward");
        for (const char* claim : {"ClaimBtn", "ClaimDoubleAdsBtn", "ClaimAdsBtn"})
            EXPECT_FALSE(game.Part(claim)->IsActiveInTree()) << claim;
        game.Press("m_buttonClose"); // which would claim

        game.OpenBoard();
        game.CloseOthers();
        MergeInRow(5);
        EXPECT_FALSE(Entry().GetTransform()->IsActive());
        EXPECT_FALSE(Challenge().IsGiftReady());
        EXPECT_FALSE(game.Balloon().IsPlaying());
        EXPECT_EQ(DB::GetInt("TotalHotAirBalloon"), 1);
        EXPECT_EQ(holdings(), before);
        game.ExpectNoFlow();
    }

    ExtrasGame game{10};

private:
    // Postponed tasks have finished, and their celebrations are over.
    void Settle()
    {
        // The wait comes first because a postponed task may not have begun to celebrate yet. The
        // loop then gives up after 30 more seconds, so an endless celebration fails the test and
        // does not hang it.
        game.Skip(1.3);
        for (int second = 0; second < 30 && Entry().IsCelebrating(); ++second)
            game.Skip(1);
        EXPECT_FALSE(Entry().IsCelebrating());
    }

    void MergeInRow(int row)
    {
        // The merged item stays at column 3, so each call in a game takes a row of its own.
        BoardGame::Put({2, row}, BoardGame::Wheat);
        BoardGame::Put({3, row}, BoardGame::Wheat);
        game.Drag({2, row}, {3, row});
        Settle();
        game.CloseOthers();
    }

    void ServeOrderWithParcel()
    {
        const TaskItemPtr order = game.AutomaticOrder();
        GiveWanted(*order);
        game.CloseOthers();
        game.Run(1);
        // Read after the wanted items are given and the windows closed, so only the serving
        // counts. A second parcel would make the quotient 2.
        const int diamonds = Diamonds();
        TapServe(game, order);
        Settle();
        EXPECT_EQ((Diamonds() - diamonds) / Extra, 1);
    }

    void BuyFromBalloon()
    {
        game.AwaitBalloon();
        ASSERT_TRUE(game.Balloon().IsPlaying());
        // Noted before the purchase, while the balloon still holds its order.
        const std::vector<int> offered = BalloonOffer::ItemsFor(*game.Balloon().TaskItem());
        game.OpenBalloon();
        const int diamonds = Diamonds(), cost = std::stoi(game.TextOf("BuyBtn/Text"));
        game.Touch("BuyBtn");
        WaitUntilClickable(game, "UINewItem");
        EXPECT_TRUE(GameRewardManager::Instance->HasReward()) << "the task has not emptied the reward window";
        game.CollectRewards();
        Settle();
        // Exact, unlike the check for a parcel: the task that the price finishes must not add
        // diamonds.
        EXPECT_EQ(Diamonds(), diamonds - cost);
        for (const int mergeId : offered)
            EXPECT_TRUE(game.Board().HasRewardItem(mergeId)) << mergeId;
    }
};

TEST_F(OneDay, AllFiveEventsPayOnceAndNothingAgainAfterAKill)
{
    // An ASSERT inside a step ends that step alone; the wrapper ends the test, since later steps
    // would start from a wrong state.
    ASSERT_NO_FATAL_FAILURE(StartHappyHour());
    ASSERT_NO_FATAL_FAILURE(SignInWithAdvert());
    ASSERT_NO_FATAL_FAILURE(ClimbFirstLadderAndCollectGift());
    ASSERT_NO_FATAL_FAILURE(ClimbSecondLadderWithBalloon());
    ASSERT_NO_FATAL_FAILURE(TakeThreePacks());
    // Three tasks at 10 coins and three at 20 make 90.
    EXPECT_EQ(Challenge().weekData.weekCoin, 3 * 10 + 3 * 20);
    ExpectNothingLeftAfterKill();
}

} // namespace
} // namespace fernhill::tests
