/*
 * Tests the daily challenge from the board's entry to the paid diamonds: tasks in two ladders, the
 * gift between them, and week rewards reached by coins. ChallengeGame feeds it by real merges and
 * orders or by bare events on BoardHub, then Settle waits until checks and celebrations are over,
 * and the tests compare diamonds, coins and finished tasks. Several tests overwrite
 * Table::Instance so that each payment has a known size. Others move the clock or kill the game to
 * see that a reward comes once.
 */
#include "engine/base/values/Random.h"
#include "game/car/rules/MapMaterialManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/tables/ABTestSettingData.h"
#include "game/events/challenge/ChallengeCheck.h"
#include "game/events/challenge/UIWeekChallengeItem.h"
#include "game/events/challenge/WeekChallengeManager.h"
#include "play/board_ui/BoardGame.h"
#include "play/shop/ShopGame.h"
#include "support/Orders.h"

namespace fernhill::tests {

namespace {

using Table = WeekChallengeSettingData;
using RewardType = MergeReward::RewardType;
using enum Table::ChallengeType;

constexpr char Window[] = "UIWeekChallenge";

MergeRewards Diamonds(int count)
{
    return {.mergeRewards = {{RewardType::Diamond, count}}};
}

class ChallengeGame : public ShopGame {
public:
    explicit ChallengeGame(Pictures pictures = NoPictures) : ShopGame(9, pictures) {}

    static WeekChallengeManager& Challenge() { return *WeekChallengeManager::Instance; }
    // Dereferenced at once, so it needs an open board; Settle asks Existing() first for that
    // reason.
    static UIMergeTop& Panel() { return *UIMergeTop::Existing(); }
    static UIWeekChallengeItem& Entry() { return *Panel().GetEntry<UIWeekChallengeItem>("WeekChallenge"); }
    static std::string PanelText(std::string_view name)
    {
        return Panel().WeekTipPoint()->FindDeep(name)->Get<Label>()->Text();
    }
    static size_t Finished() { return Challenge().GetFinishedTask().size(); }

    // Overwrites the shared table for each weekday, keeping only dayOfWeek, and fixes the gift at
    // 1000 diamonds.
    static void SetEveryDay(const std::vector<Table::ChallengeItem>& first,
                            const std::vector<Table::ChallengeItem>& second)
    {
        for (Table::DayChallenge& day : Table::Instance->dayConfig)
            day = {day.dayOfWeek, first, second, Diamonds(1000)};
    }
    // Reports merges to the hub without touching the board, so it works with the board closed as
    // well; Merge below drags two real items together.
    static void CountMerges(int count)
    {
        for (int i = 0; i < count; ++i)
            BoardHub::Instance->OnMerge();
    }

    void Merge()
    {
        BoardGame::ClearBoard();
        BoardGame::Put({2, 4}, BoardGame::Wheat);
        BoardGame::Put({3, 4}, BoardGame::Wheat);
        Drag({2, 4}, {3, 4});
    }

    void ServeOrder() { GiveWantedAndServe(*this, Panel().TaskItems().front()->TaskItem()); }

    // Postponed checks have run, and celebrations are over.
    void Settle()
    {
        // Must come first: without it the wait below could end before a postponed check has
        // started its celebration.
        Run(1.1);
        RunUntil([] { return !UIMergeTop::Existing() || !Entry().IsCelebrating(); });
    }

    void StartAgain(TimeSpan later = TimeSpan::Seconds(1))
    {
        Kill(later);
        Enter();
        CloseOthers();
    }
};

TEST(ChallengeStory, BothLaddersOfAMondayAndTheGiftBetweenThem)
{
    ChallengeGame game(Game::WithPictures);
    game.OpenBoard();
    game.CloseOthers();
    // One short, so the single merge below brings the count to 60 and finishes a task while the
    // note is on screen.
    game.Challenge().dayData.mergeCount = 59;
    game.Merge();
    game.Run(0.7);
    game.Picture("Challenge_Note");
    game.Run(1.5);
    game.Picture("Challenge_NoteDone");
    game.Settle();
    game.Picture("Challenge_Entry_FirstLadder");
    game.Challenge().OnDev();
    game.PressHud("UIMergeTop/UIWeekChallengeItem");
    EXPECT_EQ(game.TextOf("DayProgressText"), "1/3");
    game.Picture("Challenge_Window");
    game.Press("DayBox");
    game.Picture("Challenge_GiftTip");
    game.Run(3);
    game.Press("BtnClose");

    game.ServeOrder(); // the fifth, with the twentieth star
    game.Settle();
    ASSERT_TRUE(game.Challenge().IsGiftReady());
    game.Picture("Challenge_Entry_Gift");
    const int energy = HeartManager::Instance->HeartCount();
    game.PressHud("UIMergeTop/CollectBtn");
    game.CollectRewards();
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 20);
    game.Run(1.5);
    game.Picture("Challenge_Entry_SecondLadder");

    game.User().AddDiamond(100, "Test");
    game.User().UseDiamond(20, "Test"); // counts for the task after the next
    game.Challenge().dayData.mergeCount = 149;
    game.Merge();
    game.Settle();
    // Three tasks of the first ladder and two of the second: the 150th merge finishes one, and the
    // 20 diamonds already spent finish the next at once.
    EXPECT_EQ(game.Finished(), 5);
    game.PressHud("UIMergeTop/UIWeekChallengeItem");
    game.Picture("Challenge_Window_SecondLadder");
    game.Press("BtnClose");
    game.Challenge().OnDev();
    game.ServeOrder();
    game.Run(1.5);
    EXPECT_TRUE(game.Entry().GetTransform()->IsActive()) << "the last task is celebrated first";
    game.Picture("Challenge_LastNote");
    game.Settle();
    game.Picture("Challenge_Entry_AllDone");
    EXPECT_FALSE(game.Entry().GetTransform()->IsActive());

    const int diamonds = game.User().Diamond();
    game.StartAgain();
    // The gift was collected before the restart, so asking again must add no diamonds, and one
    // more merge must not pay a finished task again.
    game.Challenge().GetDailyChallengeRewrad();
    game.CountMerges(1);
    game.Settle();
    EXPECT_EQ(game.User().Diamond(), diamonds);
    EXPECT_EQ(game.Challenge().weekData.weekCoin, 90);
    EXPECT_FALSE(GameRewardManager::Instance->HasReward());
    game.Open(Window);
    game.Picture("Challenge_Window_AllDone");
    game.Press("BtnClose");

    game.OpenBoard();
    game.Pass(TimeSpan::Days(1));
    game.Run(1.1);
    EXPECT_TRUE(game.Entry().GetTransform()->IsActive()) << "a new day";
}

TEST(Challenge, TasksAndWeekRewardsPassedAtOnceArePaidOnceEach)
{
    ChallengeGame game;
    // Spending 5 finishes both tasks of the first ladder, worth 1 + 2 diamonds and 130 + 300 = 430
    // coins. The car sent earlier has been counted, so its task in the second ladder pays 4 at
    // once. The coins pass all five week rewards, 5 * 100 = 500 diamonds, and so the car task's 50
    // coins are not added. The merge task is the one left playing.
    game.SetEveryDay({{UseDiamond, 5, Diamonds(1), 130}, {UseDiamond, 5, Diamonds(2), 300}},
                     {{SendMaterialCarNum, 1, Diamonds(4), 50}, {DoMerge, 1, Diamonds(8), 50}});
    for (Table::WeekItem& prize : Table::Instance->weekConfig.weekRewards)
        prize.rewards = Diamonds(100);
    game.User().AddDiamond(5, "Test");
    const int diamonds = game.User().Diamond();

    BoardHub::Instance->OnCarSent();
    game.Challenge().GetDailyChallengeRewrad(); // too early
    game.User().UseDiamond(5, "Test");
    EXPECT_EQ(game.User().Diamond(), diamonds - 5 + 1 + 2 + 4 + 500);
    EXPECT_EQ(game.Challenge().weekData.weekCoin, 430) << "no coins after the last week reward";
    EXPECT_EQ(game.Challenge().GetPlayingTask().size(), 1);
}

TEST(Challenge, ATaskWaitsForOtherRewardsAlsoOverAKill)
{
    ChallengeGame game;
    // Twenty stars are enough for a task, but the reward window is still open, so the task stays
    // unfinished until after the restart.
    GameRewardManager::Instance->Append(RewardType::Star, 20, "Test").Show(UIWindowManager::WindowMode::Pop);
    game.Run(2);
    EXPECT_EQ(game.Pop(), "UINewItem");
    EXPECT_EQ(game.Finished(), 0);
    game.StartAgain();
    game.Settle();
    EXPECT_EQ(game.Finished(), 1);
}

TEST(Challenge, ACarTaskWaitsUntilTheCarsWindowHasClosed)
{
    ChallengeGame game;
    game.SetEveryDay({{SendMaterialCarNum, 1, Diamonds(7), 10}}, {});
    game.OpenBoard();
    game.CloseOthers();
    MapMaterialManager::Instance->SetOpen();
    game.Run(1);
    const int diamonds = game.User().Diamond();

    game.Open("UIMaterialCarOrder");
    MapMaterialManager::Instance->m_saveData.StartOrder();
    game.Run(2);
    // The order has started, yet nothing is paid while the cars window is open; closing it lets
    // the same task pay its 7 diamonds.
    EXPECT_EQ(game.Finished(), 0);
    game.CloseOthers();
    game.Settle();
    EXPECT_EQ(game.Finished(), 1);
    EXPECT_EQ(game.User().Diamond(), diamonds + 7);
}

TEST(Challenge, EachQueuedCelebrationShowsTheWeekAsItWasThen)
{
    ChallengeGame game;
    // Two merges finish both tasks together, 30 + 30 = 60 coins, and the display stops at the last
    // reward's 50. The first celebration must still go from 0 to 30, not straight to the final
    // number.
    game.SetEveryDay({{DoMerge, 1, Diamonds(1), 30}, {DoMerge, 2, Diamonds(1), 30}}, {});
    Table::Instance->weekConfig.weekRewards.resize(1); // at 50
    game.OpenBoard();
    game.CloseOthers();
    game.CountMerges(2);
    for (const auto& [before, after] : {std::pair("0", "30"), {"30", "50"}}) {
        game.RunUntil([&] { return game.Panel().WeekTipPoint()->Find("FinishTaskBoard")->IsActive(); });
        EXPECT_EQ(game.PanelText("WeekProgressTextFront"), before);
        game.Run(2.6);
        EXPECT_EQ(game.PanelText("WeekProgressTextFront"), after);
        EXPECT_EQ(game.PanelText("WeekProgressTextBack"), "50");
    }
}

TEST(Challenge, AWeekFiveYearsOnOffersWhatTheFirstDid)
{
    ChallengeGame game;
    const auto week = [&] {
        std::vector<std::string> days;
        // The clock moves in the loop's step, after the day's checks, so seven rounds end on the
        // first day of the next week.
        for (int day = 0; day < 7; ++day, game.Pass(TimeSpan::Days(1))) {
            game.Run(1.1);
            EXPECT_TRUE(WeekChallengeManager::IsActive());
            EXPECT_EQ((DateTime{game.Challenge().weekData.endTick} - GameApp::ProtectLocalTime()).Days(), 6 - day);
            days.push_back(ToRecordJson(game.Challenge().GetPlayingTask().at(0)));
        }
        return days;
    };
    const std::vector<std::string> first = week();
    // 7 * 260 = 1820 days, whole weeks, so the second run starts on the same weekday as the first.
    game.Pass(TimeSpan::Days(7 * 260));
    EXPECT_EQ(week(), first);
}

// Every task, gift and prize pays a different number of diamonds, and the test keeps its own account.
TEST(Challenge, EveryRewardComesExactlyOnceOverManyDays)
{
    const auto payInDiamonds = [] {
        // Tasks pay 1, 2 and 4, the gift 1000, and week prizes 50,000 and up, so a wrong balance
        // shows which payment was missed or doubled.
        ChallengeGame::SetEveryDay({{DoMerge, 1, Diamonds(1), 10}, {DoMerge, 2, Diamonds(2), 10}},
                                   {{DoMerge, 3, Diamonds(4), 60}});
        for (Table::WeekItem& prize : Table::Instance->weekConfig.weekRewards)
            prize.rewards = Diamonds(prize.needCount * 1000);
    };
    ChallengeGame game;
    payInDiamonds();
    Random random(19);
    int coins = 0, expected = game.User().Diamond();
    // Adds the task and each week prize it reaches. With 100 coins and a task of 60, 120 lies
    // within 100 < need <= 160, so 120,000 diamonds are added. From 400 coins on, a task brings no
    // more coins, but its diamonds still count.
    const auto earn = [&](int diamonds, int taskCoins) {
        expected += diamonds;
        for (const int need : {50, 120, 200, 300, 400})
            expected += coins < need && need <= coins + taskCoins ? need * 1000 : 0;
        coins += coins < 400 ? taskCoins : 0;
    };

    // A season or a race that has ended shows its prize in the next pause, and tasks are paid after that.
    const auto takeOtherPrizes = [&game] {
        game.CloseOthers();
        for (int second = 0; second < 30 && GameRewardManager::Instance->HasReward(); ++second) {
            game.Run(1);
            game.CloseOthers();
        }
    };

    const int days = std::getenv("FERNHILL_LONG_TESTS") ? 400 : 9;
    for (int day = 0; day < days; ++day) {
        // The test starts on the first day of a week, so coins begin at zero again on days 0, 7,
        // 14 and so on.
        coins = day % 7 == 0 ? 0 : coins;
        const int merges = day % 13 == 5 ? 0 : random.Range(1, 6);
        const bool isOnBoard = day % 5 == 1, isKilled = day % 12 == 6;
        game.NeedNoReturnGift();
        takeOtherPrizes();
        if (isOnBoard)
            game.OpenBoard();
        game.CloseOthers();
        game.CountMerges(merges);
        for (int task = 0; task < std::min(merges, 3); ++task)
            earn(1 << task, task == 2 ? 60 : 10);
        // The random pause lets the kill or the closing of the board fall at different moments of
        // a celebration.
        game.Run(random.Range(0.05f, isOnBoard ? 4.f : 0.1f));
        if (isKilled && merges > 0) {
            game.StartAgain();
            // SetEveryDay changed the table in memory only, so the payments are set up again after
            // the restart.
            payInDiamonds();
        } else if (isOnBoard) {
            game.CloseBoard(); // in the middle of a celebration
        }
        game.Settle();
        if (day % 3 == 0) {
            // The gift needs both tasks of the first ladder, thus two merges. It is asked for
            // twice, and the second call must bring nothing.
            expected += merges >= 2 ? 1000 : 0;
            game.Challenge().GetDailyChallengeRewrad();
            game.CollectRewards();
            game.Challenge().GetDailyChallengeRewrad();
        }
        takeOtherPrizes();
        ASSERT_EQ(game.User().Diamond(), expected) << "day " << day;
        ASSERT_EQ(game.Challenge().weekData.weekCoin, coins) << "day " << day;
        ASSERT_FALSE(GameRewardManager::Instance->HasReward()) << "day " << day;

        if (day % 2 == 1) {
            game.Pass(TimeSpan::Days(1));
        } else {
            // On even days the window stays open over the change of day and must show the new
            // day's two tasks, none done.
            game.Open(Window);
            game.Pass(TimeSpan::Days(1));
            game.Run(1);
            ASSERT_EQ(game.TextOf("DayProgressText"), "0/2") << "day " << day;
            game.CloseOthers();
        }
    }
}

TEST(Challenge, TheContentCheckFindsEachFault)
{
    ChallengeGame game;
    const std::function<void(Table&, EnergyABTestConfig&)> faults[] = {
        [](Table& table, auto&) { table.dayConfig.pop_back(); },
        [](Table& table, auto&) { table.dayConfig[0].ladder1.clear(); },
        [](Table& table, auto&) { table.dayConfig[0].ladder1[0].needCount = 0; },
        [](Table& table, auto&) { table.dayConfig[0].ladder2[0].needCount = 60; },
        [](Table& table, auto&) { table.dayConfig[0].ladder2[1].type = SendMaterialCarNum; },
        [](Table& table, auto&) { table.weekConfig.weekRewards[1].id = 1; },
        [](Table& table, auto&) { table.weekConfig.weekRewards[1].needCount = 50; },
        [](Table& table, auto&) { table.weekConfig.weekRewards[4].needCount = 631; },
        [](Table& table, auto& abTest) {
            abTest.energyLevels = {{.WeekChallengeDayConfig = {table.dayConfig.begin() + 1, table.dayConfig.end()}}};
        },
    };
    for (const auto& spoil : faults) {
        // Works on a copy, so that each fault is alone and must give exactly one message; the
        // pointer difference printed is the fault's index in the array.
        Table table = *Table::Instance;
        EnergyABTestConfig abTest;
        spoil(table, abTest);
        EXPECT_EQ(CheckChallenge(table, abTest).size(), 1) << &spoil - faults;
    }

    Table twins = *Table::Instance;
    twins.dayConfig[0].ladder1[1] = twins.dayConfig[0].ladder1[0];
    EXPECT_TRUE(CheckChallenge(twins, {}).empty()) << "the first ladder's tasks run side by side";
}

} // namespace

} // namespace fernhill::tests
