/*
 * Plays whole days at fast time and compares the game's purse with sums that the fixture adds up
 * itself. A day runs through the happy hour, now and then a balloon, then the ladder; what they
 * owe is checked and spent before the clock jumps to a later day. Kills strike in between, and the
 * books outlast them because they live in the fixture. A failed ASSERT leaves only the helper it
 * stands in, so the test's loops look at HasFailure between days.
 */
#include "game/core/tables/RewardTables.h"
#include "game/events/order_bonus/TaskDailyRewardSettingData.h"
#include "play/extras/ExtrasGame.h"

namespace fernhill::tests {
namespace {

// Days at fast time. The test keeps its own books of the diamonds that the happy hour and the ladder owe,
// and of the balloons it took.
class ExtrasForDays : public testing::Test {
protected:
    // The sizes lie far apart, so a wrong sum points to its source: in units of 1000, a missing
    // happy hour is off by 1 and a missing pack by 1000.
    static constexpr int Extra = 1000, FreePack = 1'000'000; // so that no other source of diamonds can pass for them
    static constexpr int DaysPerBalloon = 12;

    void PlayDay()
    {
        const DateTime today = GameApp::ProtectLocalTime().Midnight();
        UseOwnRewards();
        SCOPED_TRACE(today.ToString());
        PlayHappyHour();
        if (m_day++ % DaysPerBalloon == 1)
            PlayBalloon();
        PlayLadder(today);
        if (m_random.Range(0, 25) == 0)
            Kill();
        // Division forgives up to 999 diamonds from other sources. After a happy hour and a pack
        // 1,001,000 are owed, and a purse of 1,001,037 passes, as both sides give 1001. The 37
        // stay in the purse, so such leftovers must remain below 1000 over the whole run.
        EXPECT_EQ(game.User().Diamond() / Extra, m_owed / Extra);
        EXPECT_EQ(DB::GetInt("TotalHotAirBalloon"), m_balloonsTaken);
        game.User().UseDiamond(m_owed, "Test");
        m_owed = 0;
        PassNight(today.AddDays(m_random.Range(0, 6) == 0 ? m_random.Range(2, 5) : 1));
    }

    void PlayHappyHour()
    {
        ASSERT_NO_FATAL_FAILURE(game.AwaitHappyHour());
        game.Press("m_buttonCollect");
        game.CloseOthers();
        game.CloseBoard();
        ASSERT_TRUE(game.Bonus().IsActive());
        const MergeTask::TaskItem order{.id = 7001, .collects = {{game.Loaf, 1}}};
        EXPECT_EQ(game.Bonus().GetTaskReward(order.id + 1), nullptr) << "yesterday's is gone";
        game.Bonus().GetRewardIndex({.id = order.id + 1});
        game.Bonus().GetRewardIndex(order);
        for (int twice = 0; twice < 2; ++twice)
            game.Bonus().TrySendReward(order.id);
        GameRewardManager::Instance->Finished();
        m_owed += Extra;
        game.Pass(game.Hours(1.01));
        EXPECT_FALSE(game.Bonus().IsActive() || game.Bonus().IsWaiting());
    }

    // Always for the same order id, which may have two balloons a login day. Such a day begins with a start of the
    // game.
    void PlayBalloon()
    {
        Kill();
        game.CloseOthers();
        game.OpenBoard();
        game.CloseOthers();
        game.RemoveOrders();
        game.AddOrder(7003, {game.Loaf});
        game.AwaitBalloon();
        ASSERT_TRUE(game.Balloon().IsPlaying());
        game.OpenBalloon();
        // With the price added first, the purchase cancels out and needs no entry in the books.
        game.User().AddDiamond(std::stoi(game.TextOf("BuyBtn/Text")), "Test");
        game.Touch("BuyBtn");
        if (++m_balloonsTaken % 4 == 0)
            return Kill(); // before anything was shown
        game.CollectRewards();
        EXPECT_FALSE(game.Balloon().IsPlaying());
        game.CloseOthers();
        game.CloseBoard();
    }

    void PlayLadder(DateTime today)
    {
        // Two periods a week, Monday to Wednesday and Friday to Saturday. A Saturday gives 1, so
        // its period began the day before; Sunday and Thursday give -1, and the ladder must be
        // shut.
        constexpr int DaysIntoPeriod[] = {-1, 0, 1, 2, -1, 0, 1}; // from Sunday on
        const int days = DaysIntoPeriod[today.DayOfWeek()];
        ASSERT_EQ(game.Ladder().IsOpenAble(), days >= 0);
        if (days < 0)
            return;
        if (std::exchange(m_periodStart, today.AddDays(-days)) != m_periodStart)
            m_climbed = 0;
        ASSERT_EQ(game.Ladder().GotRewardCount(), m_climbed);

        game.CloseOthers();
        game.Open("UIInfiniteReward");
        // One free pack a day, two per period. On a third day the window is only opened, and it
        // stays open into the night.
        if (m_climbed == 2)
            return;
        game.Touch("Reward0/GetButton");
        // Booked right after the touch, so a kill before the reward window must not lose the pack.
        ++m_climbed;
        m_owed += FreePack;
        if (m_random.Range(0, 12) == 0)
            return Kill(); // before anything was shown
        game.CollectRewards();
        game.RunUntil([] { return !GameApp::Instance->GlobalFlowManager().IsRunning(); });
        EXPECT_FALSE(Windows().CurrentPop()->IsEventLocked());
    }

    // Mostly with the ladder's window open.
    void PassNight(DateTime next)
    {
        game.Pass(next.AddSeconds(m_random.Range(1, 20 * 3600)) - GameApp::ProtectLocalTime());
        if (game.Pop() == "UIBattlePassEnd") { // it pays
            game.CloseOthers();
            game.CollectRewards();
        }
        game.ExpectNoFlow();
    }

    void Kill()
    {
        game.Kill();
        game.Enter();
        UseOwnRewards();
    }

    static void UseOwnRewards()
    {
        ReturnGiftConfig::Instance->returnGifts.clear();
        for (auto& band : TaskDailyRewardSettingData::Instance->taskRewards)
            band.rewards = {{MergeReward::RewardType::Diamond, Extra}};
        for (auto& pack : InfiniteRewardSettingData::Instance->purchaseConfigs[0].config)
            pack.rewards = {{MergeReward::RewardType::Diamond, FreePack}};
        ExtrasGame::Ladder().OnInit();
    }

    ExtrasGame game{10};
    Random m_random{19};
    DateTime m_periodStart;
    int m_day = 0, m_balloonsTaken = 0, m_climbed = 0, m_owed = 0;
};

TEST_F(ExtrasForDays, EveryRewardComesOnceAndFiveYearsOnAllIsAsBefore)
{
    game.Bonus().DetectActive();
    // Even the short run meets a balloon: it comes on the second day played, and a night skips at
    // most five of the eight days.
    const DateTime last = GameApp::ProtectLocalTime().AddDays(std::getenv("FERNHILL_LONG_TESTS") ? 400 : 8);
    while (GameApp::ProtectLocalTime() < last && !HasFailure())
        PlayDay();

    game.Pass(TimeSpan::Days(5 * 365));
    for (int day = 0; day < 3 && !HasFailure(); ++day)
        PlayDay();
}

} // namespace
} // namespace fernhill::tests
