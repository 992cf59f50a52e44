/*
 * Plays the battle pass from the player's side: a simulated game earns rosettes, claims rewards,
 * buys tickets and lets seasons run out, while the tests look at the window on top, the season's
 * record and the wallet. Experience comes in by collecting prizes on the board or directly through
 * the manager, and the clock is then moved on to bring a season to its end. Killing or restarting
 * the game in between shows what was saved. The fixture at the end plays random seasons and
 * compares the coins received with its own account of the levels reached.
 */
#include "play/pass/PassGame.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/items/ItemIds.h"
#include "game/core/schedule/ActivityManager.h"
#include "game/core/text/Localization.h"
#include "game/shop/pass/PassDrops.h"

namespace fernhill::tests {

namespace {

using Ticket = BattlePassManager::Ticket;
using RewardType = MergeReward::RewardType;

constexpr int Loaf = 103;

int MaxEnergy()
{
    return HeartManager::Instance->MaxCount();
}

// Looks for bows alone; other items of the pass's chains would not be noticed.
bool HasPassItem()
{
    return BoardGame::Board().GetAreaItemCount(PassGame::Bow) > 0;
}

TEST(PassStory, PrizesAreCollectedRewardsClaimedAndATicketBought)
{
    PassGame game(Game::WithPictures);
    game.OpenBoard();
    game.Collect(PassGame::FirstPrize); // 50 rosettes: two levels exactly
    EXPECT_EQ(BoardGame::Board().GetMergeItem({2, 6}), nullptr);

    // The window comes up by itself after the level-up. Its label is one above the stored level: a
    // season at level 1 shows "2", and at level 3, which is checked further down, it shows "4".
    game.RunUntil([&] { return game.Pop() == "UIBattlePass"; });
    EXPECT_EQ(game.TextOf("LvText"), "2") << "the old level shows until the animation has run";
    game.Run(0.5);
    game.WaitForControl();
    EXPECT_EQ(game.TextOf("LvText"), "4");
    EXPECT_EQ(game.TextOf("ExpText"), "0/40");

    const int diamonds = game.User().Diamond();
    // This reward is paid at once and leaves nothing pending for the reward window. Three levels
    // are reached and one reward is taken, so two still wait.
    game.Press("RewardObj2/Free");
    EXPECT_FALSE(GameRewardManager::Instance->HasReward());
    EXPECT_EQ(game.Manager().WaittingCollectRewardCount(), 2);
    // A second press on the same reward pays nothing and brings up a tip instead.
    game.Press("RewardObj2/Free");
    EXPECT_EQ(game.TextOf("TipsTextRoot/LT/TipsText"), Localization::Get("UIBattlePass_RewardGot"));
    game.Picture("Pass_TextTip");
    game.Press("ButtonClose"); // only closes the tip
    game.ScrollTo("Paid_4");
    game.Press("Paid_4");
    game.Picture("Pass_BoxTip");
    game.Press("ButtonClose");
    game.Picture("Pass_Window");

    game.Press("ButtonBPHelp");
    game.Picture("Pass_Info");
    game.Press("BPUnderBtn");
    game.Press("ButtonPurchase");
    game.Picture("Pass_Tickets");
    game.Press("m_buttonHelp");
    game.Picture("Pass_TicketTip");
    game.Press("BPUnderBtn");
    // Read just before the purchase, because energy is compared as a difference and not as a fixed
    // amount.
    const int energy = HeartManager::Instance->HeartCount();
    game.Touch("m_buttonBuyVip");
    TakePurchase(game);
    game.CollectRewards();
    game.WaitFor("UIBattlePass");
    EXPECT_EQ(game.User().Diamond(), diamonds + 100);
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 100 + 50);

    game.Press("Paid_1");
    // The ticket brought 100 diamonds and this paid reward adds 15. The same total is expected
    // after the kill below, so a reward that was lost or paid twice would show.
    EXPECT_EQ(game.User().Diamond(), diamonds + 115);
    game.Run(1.5);
    game.Picture("Pass_WithTicket");
    game.Press("ButtonUpgrade");
    game.Picture("Pass_Upgrade");
    game.Press("m_buttonClose");
    game.Press("ButtonClose");
    game.Picture("Pass_Entries");
    game.Open("UIBattlePassTicket");
    game.Picture("Pass_SingleTicket");
    game.Open("UIGetMoreHeart");
    game.Picture("Pass_EnergyWindow");
    game.Press("BattlePassBuyBtn");
    EXPECT_EQ(game.Pop(), "UIBattlePassUpgrade");

    game.Kill();
    game.Enter();
    EXPECT_EQ(MaxEnergy(), 150);
    EXPECT_EQ(game.Season().level, 3);
    EXPECT_EQ(game.Manager().WaittingCollectRewardCount(), 3);
    EXPECT_EQ(game.User().Diamond(), diamonds + 115);

    game.NeedNoReturnGift();
    game.Pass(TimeSpan::Days(30));
    game.WaitFor("UIBattlePassEnd");
    game.Picture("Pass_End");
    EXPECT_EQ(MaxEnergy(), 100);
    // Three diamonds were still unclaimed when the season ended. They are already credited while
    // the window is up, before anything in it is pressed: 115 + 3.
    EXPECT_EQ(game.User().Diamond(), diamonds + 118);
}

// The row of orders must stand still while the prize flies to a pass item that is scrolled out of
// sight.
TEST(PassStory, APrizeFliesToTheRowsEdgeWhileAnOrderCanBeServed)
{
    PassGame game(Game::WithPictures);
    // A narrow window, so that the row is longer than the screen and has to scroll.
    game->GetProgram().GetWindow().Resize(500, 1000);
    game.OpenBoard();
    UIMergeTop& panel = *UIMergeTop::Existing();
    for (int id = 7000; id < 7003; ++id) {
        MergeTaskManager::Instance->AddCurrentTask(
            std::make_shared<MergeTask::TaskItem>(MergeTask::TaskItem{.id = id, .collects = {{Loaf, 1}}}));
    }
    panel.RefreshNewTaskItem();
    // With a loaf on the board the added orders can be served, which is the state this test is
    // about.
    BoardGame::Put({3, 6}, Loaf);
    game.Run(2);
    const Ref<Node> order = panel.TaskItems().back()->GetObject();
    panel.MoveScroll(order, false);
    const float place = Canvas::OnScreen(*order).x;
    // If the pass item were in view, the prize would have no reason to fly to the edge and the
    // test would prove nothing.
    ASSERT_FALSE(panel.IsInView(*World::Current().Find("UIBattlePassItem")));
    game.Collect(PassGame::Bow);
    // Three seconds are checked frame by frame, so a row that jumps and returns to its place fails
    // too.
    for (int frame = 0; frame < 180; ++frame) {
        game.Run(1 / 60.0);
        ASSERT_NEAR(Canvas::OnScreen(*order).x, place, 1) << "frame " << frame;
        if (frame == 36)
            game.Picture("Pass_FlightToEdge");
    }
}

TEST(Pass, TheLevelUpFlowEndsWheneverTheWindowCloses)
{
    PassGame game;
    // Moments in seconds at which the level-up is cut short, from just after the window opens to
    // late in its animation. The failing one is printed with the expectation.
    for (const double seconds : {0.05, 0.27, 0.5, 1.1, 1.35, 1.6}) {
        // The target is one above the present level, which gives each round a new level-up to
        // show.
        game.Manager().OnGetExp(game.CostUpTo(game.Season().level + 1));
        Windows().Pop(UIWindowTypes::Find("UIBattlePass")->create());
        game.Run(seconds);
        Windows().ClearWindowStack();
        Windows().ClosePop();
        game.Run(0.5);
        // A flow that was cut off without cleaning up would leave the input locked or another
        // window on top.
        EXPECT_TRUE(GameApp::Instance->CanControl() && game.Pop().empty()) << seconds;
    }
}

TEST(Pass, EveryFifthLevelOffersTheTicketsAndItsBoxOpensTheRewardWindow)
{
    PassGame game;
    SetPocketMoney();
    game.Manager().OnGetExp(game.CostUpTo(5));
    game.Open("UIBattlePass");
    game.WaitFor("UIBattlePassSuperTicket");
    game.Press("m_buttonClose");
    EXPECT_TRUE(GameApp::Instance->CanControl());

    game.ScrollTo("RewardObj4");
    game.Press("RewardObj4/Free");
    // The reward of this row is a box, so it goes through the reward window, unlike the small
    // rewards that are paid on the spot.
    EXPECT_TRUE(IsWindowUp("UINewItem"));
    PressEscape(game); // opens the box, and doesn't close the pass below it
    game.CollectRewards();
    EXPECT_EQ(game.Pop(), "UIBattlePass");

    game.Pass(TimeSpan::Days(30));
    game.WaitFor("UIBattlePassEnd");
    game.Press("CollectBtn");
    game.CollectRewards();
    // With the remaining rewards collected, no further window may follow.
    EXPECT_EQ(game.Pop(), "");
}

TEST(Pass, OvernightTheTipStaysAwayAndTheSeasonsEndWaitsForTheFinger)
{
    PassGame game;
    game.NeedNoReturnGift();
    game.Manager().OnGetExp(game.CostUpTo(2));
    // The level-up is marked as shown by hand, since no pass window plays it here. The next line
    // does the same for the tip.
    game.Manager().waittingPlayLevelUpEffect = false;
    game.Manager().OnPopTipWindow();
    game.OpenBoard();
    EXPECT_FALSE(game.Manager().NeedPopTipWindow());
    game.Pass(TimeSpan::Days(1));
    game.CloseOthers();
    EXPECT_FALSE(game.Manager().NeedPopTipWindow()) << "until the next start";

    BoardGame::Put({2, 6}, PassGame::Bow);
    // The finger stays down from here until the touch ends below. The season runs out in the
    // meantime, and its window must not interrupt the drag.
    game->Carry({2, 6}, game->ScreenPointOf(Position{4, 6}));
    game.Pass(TimeSpan::Days(30));
    // Long enough for the season check to have run, so the empty screen means that the window
    // waits and not that the end went unnoticed.
    game.Run(3);
    EXPECT_EQ(game.Pop(), "");
    game->Touch(Finger::Phase::Ended, game->ScreenPointOf(Position{4, 6}));
    game.CloseBoard();
    game.WaitFor("UIBattlePassEnd");
}

TEST(Pass, PrizesThatAPressLedPastAreShownAgainAndCreditedOnceAlsoAfterAKill)
{
    PassGame game;
    game.NeedNoReturnGift();
    game.Manager().OnGetExp(game.CostUpTo(3)); // energy, three diamonds and a box
    game.CloseOthers();
    const int diamonds = game.User().Diamond();
    game.Pass(TimeSpan::Days(30));
    // Presses a button of the map as soon as the end window is on top. The window goes away
    // without crediting anything, so the prizes have to be offered again.
    const auto pressPast = [&] {
        game.RunUntil([&] { return game.Pop() == "UIBattlePassEnd"; });
        game.Click("UIHud/m_buttonMerge");
        game.Run(0.1);
        EXPECT_EQ(game.Pop(), "");
        EXPECT_EQ(game.User().Diamond(), diamonds);
    };
    pressPast();
    game.Kill();
    game.Enter();
    // The unpaid prizes were saved, so the window returns after the kill and can be passed by once
    // more.
    pressPast();
    game.WaitFor("UIBattlePassEnd");
    // Now the window is left to finish coming up, and the three diamonds arrive once despite its
    // two earlier appearances.
    EXPECT_EQ(game.User().Diamond(), diamonds + 3);
    game.Press("CollectBtn");
    EXPECT_TRUE(IsWindowUp("UINewItem"));
    game.CollectRewards();
    game.Kill();
    game.Enter();
    // The end window is exempt from closing, so if it wrongly came back it would still be on top
    // in the next check.
    game.CloseOthers("UIBattlePassEnd");
    EXPECT_EQ(game.Pop(), "");
    EXPECT_EQ(game.User().Diamond(), diamonds + 3);
}

TEST(Pass, TheLastLevelClearsThePrizesAndOpensTheWindow)
{
    PassGame game;
    game.Manager().Supplement(Ticket::Super);
    GameRewardManager::Instance->Finished();
    game.OpenBoard();
    // One point short of the last level, so that a single bow is enough to reach it.
    game.Manager().OnGetExp(game.CostUpTo(20) - 1);
    // This bow is not the one collected. It lies on the board when the last level is reached and
    // has to disappear with it.
    BoardGame::Put({4, 6}, PassGame::Bow);
    game.Collect(PassGame::Bow);
    EXPECT_FALSE(HasPassItem());
    game.Run(0.5);
    game.WaitForControl();
    EXPECT_EQ(game.TextOf("LvText"), Localization::Get("UI_Max"));
    game.Press("ButtonClose");
    BoardGame::ExpectTilesAtRest();
}

TEST(Pass, BetweenSeasonsNoneStartsAndATicketWaitsForTheNext)
{
    using Row = GenData::ActivityConfig;
    // Three schedules that give no new season right after the 30 days: one without dates, one
    // whose interval is longer than its duration, and one that belongs to a group.
    const Row noSchedule, withGap{.openDate = "2026.6.1", .duration = 30, .interval = 60},
        withTurns{.openDate = "2026.6.1", .duration = 30, .interval = 30, .group = 1};
    for (const Row& row : {noSchedule, withGap, withTurns}) {
        SCOPED_TRACE(row.interval);
        PassGame game;
        game.Manager().OnGetExp(game.CostUpTo(2));
        *ActivityManager::Instance->GetConfig(ActivityIdentifier::BattlePass) = {row, 2};
        game.Pass(TimeSpan::Days(30));
        game.WaitFor("UIBattlePassEnd");
        game.Press("CollectBtn");
        game.CollectRewards();
        const int energy = HeartManager::Instance->HeartCount();
        game.Run(3);
        EXPECT_FALSE(BattlePassManager::IsActive() || game.HasHudButton("BattlePassBtn"));
        // The ticket's accept comes after this, so the energy has to stay as it was while no
        // season runs.
        EXPECT_EQ(HeartManager::Instance->HeartCount(), energy);

        // Accepted while no season is active. The ticket must be kept and take effect in the
        // season that starts after the restart, with its reward window and the higher energy
        // limit.
        MergeReward(RewardType::BP, 1).Accept("Test");
        game.Restart();
        game.RunToMap();
        game.WaitFor("UINewItem");
        EXPECT_TRUE(game.Season().IsVip());
        EXPECT_FALSE(game.Manager().waittingPlayLevelUpEffect);
        EXPECT_EQ(MaxEnergy(), 150);
    }
}

TEST(Pass, LoadedRecordsAreFittedToTheirTables)
{
    PassGame game;
    // Values outside their tables: an end of zero, a level above the last and the largest int as
    // experience. With the level cut to 20 and two free rewards marked as taken, 18 remain.
    DB::SetString("UserBattlePassData", R"({"finishTicks":0,"level":77,"exp":2147483647,"getRewards":[3,1]})");
    DB::SetString("UserPiggyBankData", R"({"currentLevel":9,"endTick":700000000000000000,"currentDiamond":99999})");
    game.Restart();
    game.Enter();
    EXPECT_EQ(game.Season().finishTicks, DateTime::Of(2026, 6, 30, 0).ticks);
    EXPECT_EQ(game.Manager().WaittingCollectRewardCount(), 18);
    EXPECT_EQ(game.Bank().CurrentLevel(), 2);
    EXPECT_EQ(game.Bank().CurDiamond(), 1500);
    // Adding to the largest int would overflow, so a positive result shows that the loaded
    // experience was cut down first.
    game.Manager().OnGetExp(100);
    EXPECT_GT(game.Season().exp, 0);
}

TEST(Pass, TheSeasonsTakeTurnsWithPrizesAndRosettesUnlessTheTableNamesRosettes)
{
    constexpr int Rosette = MergeDataManager::GetMergeId(ItemGroups::SecondPassItem, 0);
    PassGame game;
    // A draw may yield 0, which means that nothing dropped, so it is repeated until there is an
    // item.
    const auto draw = [] {
        int item = 0;
        while (item == 0)
            item = BoardHub::Instance->DrawPassItem(50);
        return item;
    };
    // A reference into the loaded table: the loop swaps its contents for a single rosette and puts
    // them back, so that the second season draws from the original prizes again.
    auto& drops = BattlePassSettingData::Instance->freeUser.configs.front().typeProbability;
    std::set<int> chains;
    for (int season = 0; season < 2; ++season) {
        const int item = draw();
        EXPECT_TRUE(MergeDataManager::Instance->IsAvailableItem(item));
        chains.insert(MergeDataManager::GetMergeGroupId(item));
        const auto prizes = std::exchange(drops, {{.probability = {{.itemId = Rosette, .probability = 1}}}});
        EXPECT_EQ(draw(), Rosette);
        drops = prizes;
        game.Pass(TimeSpan::Days(30));
        game.Run(1.1);
    }
    // Had both seasons used the same chain, the set would hold one entry.
    EXPECT_EQ(chains, (std::set{ItemGroups::PassItem, ItemGroups::SecondPassItem}));
}

TEST(Pass, DamagedRecordsAreKeptAsideAndANewSeasonAndPigStart)
{
    PassGame game;
    DB::SetString("UserBattlePassData", R"({"paid":true,"lev)");
    DB::SetString("UserPiggyBankData", R"({"currentLevel":2,"curr)");
    Log::SetSink(nullptr); // they are reported
    game.Restart();
    game.Enter();
    EXPECT_EQ(game.Season().level, 1);
    EXPECT_FALSE(game.Season().IsPaid());
    EXPECT_EQ(game.Bank().CurrentLevel(), 0);
    // The unreadable text is kept unchanged under a second key, while the new season takes over
    // the usual one.
    EXPECT_EQ(DB::GetString("UserBattlePassData_damaged"), R"({"paid":true,"lev)");
    EXPECT_EQ(DB::GetString("UserPiggyBankData_damaged"), R"({"currentLevel":2,"curr)");
}

TEST(Pass, DropsFollowTicketLevelAndValueAndFallBackToTheLastBand)
{
    const PassGame game;
    ASSERT_TRUE(ReadJson(R"({"generateValueLine": 4, "paidUser": {"configs": []}, "freeUser": {"configs": [
        {"levelRange": 9, "genProbability": [{"maxValue": 10, "probability": 0}, {"maxValue": 20, "probability": 100}],
         "typeProbability": [{"maxValue": 10, "probability": [{"itemId": 1, "probability": 0}]},
                             {"maxValue": 20, "probability": [{"itemId": 1}, {"itemId": 2, "probability": 5}]}]},
        {"levelRange": 12, "genProbability": [{"maxValue": 1, "probability": 100}],
         "typeProbability": [{"maxValue": 1, "probability": [{"itemId": 3, "probability": 1}]}]}]}})",
                         *BattlePassSettingData::Instance));
    // A value belongs to the first band whose maximum it does not exceed: 10 gets the first, with
    // no chance, 11 the second. 99 and level 50 lie beyond the tables and use the last entries.
    // Value 3 is under the line of 4, so nothing drops, though an item could still be named. The
    // paid table is empty and yields -1.
    const struct {
        bool paid;
        int level, value;
        bool drops;
        int item;
    } cases[] = {{false, 9, 10, false, -1}, {false, 9, 11, true, 2},  {false, 9, 99, true, 2},
                 {false, 50, 4, true, 3},   {false, 50, 3, false, 3}, {true, 9, 11, false, -1}};
    for (const auto& [paid, level, value, drops, item] : cases) {
        const PassDrops rule({.paid = paid}, level);
        EXPECT_EQ(rule.NeedGen(value), drops) << level << " " << value;
        EXPECT_EQ(rule.GetGenItem(value), item) << level << " " << value;
    }
}

// Every row pays tile coins, which nothing else does here; the test keeps its own account of what was reached.
class YearsOfSeasons : public testing::Test {
protected:
    // Each reward has its own value. Over 20 levels the free ones add up to 210, less than the
    // smallest paid one of 1000, so a difference within one season tells which kind went wrong.
    static int Worth(int lv, bool free) { return (lv + 1) * (free ? 1 : 1000); }

    static void MarkRewards()
    {
        BattlePassSettingData& table = *BattlePassSettingData::Instance;
        for (int lv = 0; lv < BattlePassData::MaxLevel; ++lv) {
            table.freeRewards[size_t(lv)].mergeRewards = {{RewardType::TileCoin, Worth(lv, true)}};
            table.paidRewards[size_t(lv)].mergeRewards = {{RewardType::TileCoin, Worth(lv, false)}};
        }
        table.vipRewards = table.paidRewards.front().mergeRewards;
    }

    // Until the season check has run and every window that it or the absence brought is gone.
    void Settle()
    {
        // The wait comes before the condition, because settlement rewards appear only once the
        // season check has noticed the end.
        do {
            game.Run(1.1);
            Windows().ClearWindowStack();
            Windows().ClosePop();
            GameRewardManager::Instance->Finished();
        } while (game.Manager().HasSettlementRewards());
    }

    void Play()
    {
        if (!game.Manager().FinishPass())
            game.Manager().OnGetExp(m_random.Range(0, 900));
        if (m_random.Range(0, 5) == 0)
            MergeReward(RewardType::BP, 1).Accept("Test");
        // Levels are picked blindly, so many claims hit a level that is not reached or already
        // taken. Those must pay nothing.
        for (int claim = 0; claim < 6; ++claim)
            game.Manager().AcceptReward(m_random.Range(0, BattlePassData::MaxLevel), claim % 2 == 0);
        GameRewardManager::Instance->SaveAtFrameEnd();
        // Recounted from zero, since a season can be played several times and its entry must not
        // add up. Unclaimed rewards count too, as the settlement pays them. Level 3 is worth 1 + 2
        // + 3 = 6, and 6006 with a ticket.
        int& reached = m_reached[game.Season().finishTicks] = 0;
        for (int lv = 0; lv < game.Season().level; ++lv)
            reached += Worth(lv, true) + (game.Season().IsPaid() ? Worth(lv, false) : 0);
        game.Run(0.05);
    }

    // A kill may come between a season's end and its window.
    void Leave()
    {
        // Usually up to 400 hours, but now and then the clock goes back by as much as three days
        // or jumps ahead over more than two seasons.
        const TimeSpan away =
            game.Hours(m_random.Range(0, 8) == 0 ? m_random.Range(-72, 2000) : m_random.Range(1, 400));
        game.Pass(away);
        if (m_random.Range(0, 5) > 0)
            return;
        game.Open("UISetting");
        // A random wait around the one second of the season check, so that the kill lands before
        // it in some rounds and after it in others.
        game.Run(m_random.Range(0.0f, 1.5f));
        game.Kill();
        game.RunToLogin();
        // The restart loads the tables again, so the coin rewards are put back before the map is
        // reached and a settlement can pay from them.
        MarkRewards();
        game.RunToMap();
        game.RunUntil([] { return BattlePassManager::IsActive(); });
    }

    int Reached() const
    {
        int sum = 0;
        for (const auto& [season, worth] : m_reached)
            sum += worth;
        return sum;
    }

    PassGame game;

private:
    // A fixed seed, so that a failure can be repeated.
    Random m_random{18};
    std::map<int64_t, int> m_reached; // by the season's end
};

TEST_F(YearsOfSeasons, ASeasonAlwaysRunsAndEachReachedRewardIsPaidOnce)
{
    // 100 days cover several seasons; the environment variable stretches the run to five years.
    const DateTime end = GameApp::ProtectLocalTime().AddDays(std::getenv("FERNHILL_LONG_TESTS") ? 5 * 365 : 100);
    const int coins = game.User().TileCoin();
    MarkRewards();
    while (GameApp::ProtectLocalTime() < end) {
        Play();
        Leave();
        Settle();
        ASSERT_TRUE(BattlePassManager::IsActive());
        ASSERT_GT(game.Season().finishTicks, GameApp::ProtectLocalTime().ticks);
    }
    Play();
    // Longer than a season, so the last one ends as well and its unclaimed rewards are paid before
    // the accounts are compared.
    game.Pass(TimeSpan::Days(40));
    Settle();
    // Equality catches both a lost reward and one that was paid twice.
    EXPECT_EQ(game.User().TileCoin() - coins, Reached());
}

} // namespace

} // namespace fernhill::tests
