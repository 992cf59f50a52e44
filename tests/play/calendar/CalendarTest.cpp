/*
 * Tests the sign-in calendar through its window and its manager: free and advert claims, the boxes
 * after so many days, killed games, clock changes and the check of the content tables. Two
 * counters run side by side: m_sustainSignDays goes up to 7 and m_totalSignDays up to 30, and each
 * then begins again. The tests set them with DevAddSign or by claiming, move the clock with Pass
 * or StartAgain, and compare the diamonds before and after. Windows and boxes can follow a claim
 * in later steps, which Settle waits out.
 */
#include "engine/base/values/Random.h"
#include "game/core/tables/RewardTables.h"
#include "game/core/text/Localization.h"
#include "game/events/calendar/CalendarCheck.h"
#include "game/events/calendar/RewardCalenderManager.h"
#include "play/shop/ShopGame.h"

namespace fernhill::tests {

namespace {

constexpr char Window[] = "UIRewardCalender";

class CalendarGame : public ShopGame {
public:
    explicit CalendarGame(Pictures pictures = NoPictures) : ShopGame(5, pictures) {}

    static RewardCalenderManager& Calendar() { return *RewardCalenderManager::Instance; }
    static RewardCalenderManager::SignInData& Data() { return Calendar().CurrentData; }
    static int Energy() { return HeartManager::Instance->HeartCount(); }
    static bool Shows(std::string_view part) { return Part(part)->IsActiveInTree(); }

    // Taps through reward windows until the steps after a claim are over, with their boxes.
    void Settle()
    {
        constexpr double Look = 0.4, LongestPause = 3.2;
        for (double quiet = 0; quiet < LongestPause; Run(Look)) {
            if (IsWindowUp("UINewItem"))
                Click("UINewItem/Board");
            // A waiting reward sets the quiet time back to 0. About eight looks in a row without
            // one are needed, because the steps after a claim can lie some seconds apart.
            quiet = GameRewardManager::Instance->HasReward() ? 0 : quiet + Look;
        }
    }

    void StartAgain(TimeSpan later = TimeSpan::Seconds(60))
    {
        Kill(later);
        Enter();
        CloseOthers();
    }
};

TEST(CalendarStory, AWeekOfMorningsOpensTheFirstBox)
{
    CalendarGame game(Game::WithPictures);
    game.Picture("Calendar_Hud");
    game.PressHud("UIHud/m_buttonDailyReward");
    game.Picture("Calendar_FirstDay");
    PressEscape(game);
    EXPECT_FALSE(game.Calendar().IsClaimToday()) << "the back key claims nothing";

    const int energy = game.Energy();
    game.PressHud("UIHud/m_buttonDailyReward");
    game.Touch("ClaimDoubleAdsBtn");
    SkipAdvert(game);
    game.Run(0.5);
    game.Touch("ClaimDoubleAdsBtn");
    WatchAdvert(game);
    // The skipped advert must have paid nothing, or the gain would be more than 40.
    EXPECT_EQ(game.Energy(), energy + 40);
    game.Run(1);
    EXPECT_EQ(game.Pop(), Window) << "the reward window lies over it";
    EXPECT_FALSE(game.Part("ClaimBtn")->Get<Button>()->IsInteractable());
    game.Picture("Calendar_Reward");
    game.Settle();
    EXPECT_EQ(game.Pop(), "");
    EXPECT_NE(DB::GetString("RewardCalender_SignIn").find("\"SignDate\":\"2026-06-01"), std::string::npos);

    game.StartAgain();
    game.PressHud("UIHud/m_buttonDailyReward");
    EXPECT_TRUE(game.Shows("TextClaimTip"));
    EXPECT_FALSE(game.Shows("ClaimBtn") || game.Shows("ClaimDoubleAdsBtn") || game.Shows("ClaimAdsBtn"));

    const int diamonds = game.User().Diamond();
    game.Pass(TimeSpan::Days(1));
    game.Touch("RewardItem_1/Bg"); // the lit day does what its button does
    game.CollectRewards();
    EXPECT_EQ(game.TextOf("TextTotal"), Format(Localization::Get("UIRewardCalender_Total"), 2));
    game.Settle();
    EXPECT_TRUE(game.Shows("RewardItem_1/AdsTitle") && game.Shows("ClaimAdsBtn"));
    game.Picture("Calendar_AdvertOffer");
    game.Touch("RewardItem_1/Bg"); // the day stays lit for its advert
    WatchAdvert(game);
    game.Settle();
    EXPECT_EQ(game.User().Diamond(), diamonds + 5 + 5);

    // Both counters stand at 6, so the next claim is the seventh day and earns the first box.
    game.Calendar().DevAddSign(6, 6);
    game.Open(Window);
    game.Press("Image_3/Box");
    game.Picture("Calendar_BoxTip");
    game.Press("m_buttonClose"); // only closes the tip
    // Unlike the back key, the close button takes the day's free reward along.
    game.Touch("m_buttonClose");
    game.CollectRewards();
    game.Run(0.8);
    game.Picture("Calendar_SunFlight");
    game.RunUntil([] { return GameRewardManager::Instance->HasReward(); });
    game.Run(0.95);
    game.Picture("Calendar_BoxFlight");
    WaitUntilClickable(game, "UINewItem");
    EXPECT_EQ(game.Pop(), "UINewItem") << "a box's reward window takes the calendar's place";
    game.Picture("Calendar_Box");
    game.Settle();
    EXPECT_EQ(game.User().Diamond(), diamonds + 10 + 20 + 10);
    EXPECT_EQ(RewardCalenderSettingData::Instance->monthSignRewards[0].iconId, 0);
}

TEST(Calendar, BoxesMissedThroughAKillArePaidBeforeTheTotalRestarts)
{
    CalendarGame game;
    game.Calendar().DevAddSign(0, 29);
    // The third box is marked as not paid, and the claim below brings the total to 30, which earns
    // the last one. The kill comes 0.1 seconds later, before the boxes are paid, so the next start
    // owes both: 25 and 50.
    game.Data().m_getRewardReocrd[2] = false;
    game.Calendar().ClaimFree({});
    game.Run(0.1);
    game.StartAgain(TimeSpan::Days(1));
    const int diamonds = game.User().Diamond();
    EXPECT_EQ(game.Data().m_totalSignDays, 30);

    game.Open(Window);
    game.Settle();
    EXPECT_EQ(game.User().Diamond(), diamonds + 25 + 50);
    EXPECT_EQ(game.Calendar().Today().m_totalSignDays, 0);
    ASSERT_EQ(game.Pop(), Window);
    EXPECT_TRUE(game.Shows("ClaimBtn") && game.Shows("Image_3"));
}

TEST(Calendar, ADeviceClockThatRunsAheadNeverLeadsPastTheLastStep)
{
    CalendarGame game;
    game.Calendar().DevAddSign(6, 29);
    game.Calendar().ClaimFree({});
    game.CollectRewards();
    const int diamonds = game.User().Diamond();

    game.Pass(TimeSpan::Days(1));
    // The device is a day on while the trusted time stands still. The claim must then lead from
    // steps 7 and 30 to 1 and 1, not to 8 and 31.
    game.GetProgram().GetFrame().Time().SetTrustedOffset(TimeSpan::Days(-1));
    game.Calendar().ClaimFree({});
    EXPECT_EQ(game.Data().m_sustainSignDays, 1);
    EXPECT_EQ(game.Data().m_totalSignDays, 1);
    EXPECT_EQ(game.User().Diamond(), diamonds + 50) << "the last box was still due";
}

TEST(Calendar, AClockThatWasAMonthAheadForAnEveningCostsNothing)
{
    CalendarGame game;
    game.Calendar().DevAddSign(3, 3);
    game.Calendar().ClaimByAdvert({});
    game.Settle();
    // The window is opened under each clock and left without a claim. Only looking must not store
    // that the run was broken, so the clock's return finds the fourth day and its advert claim
    // unchanged.
    for (const int days : {30, -30}) {
        game.StartAgain(TimeSpan::Days(days));
        game.Open(Window);
        PressEscape(game);
    }
    EXPECT_EQ(game.Data().m_sustainSignDays, 4);
    EXPECT_TRUE(game.Data().claimAdsReward);
}

// Every step and box pays a different number of diamonds, and the test keeps its own account.
TEST(Calendar, EveryRewardComesExactlyOnceOverManyDays)
{
    // Steps pay 1 to 7 and boxes 700, 1400, 2100 and 3000, so a reward that is missing or paid
    // twice shows in the sum. The amounts are set again after a restart, before the window is
    // opened.
    const auto payInDiamonds = [] {
        RewardCalenderSettingData& table = *RewardCalenderSettingData::Instance;
        for (int step = 1; MergeRewards& bundle : table.sevenSignRewards)
            bundle.mergeRewards = {{MergeReward::RewardType::Diamond, step++}};
        for (size_t box = 0; box < table.monthSignRewards.size(); ++box)
            table.monthSignRewards[box].mergeRewards = {
                {MergeReward::RewardType::Diamond, 100 * table.monthSignTargetDays[box]}};
    };
    CalendarGame game;
    payInDiamonds();
    Random random(19);
    int run = 0, total = 0, expected = game.User().Diamond();
    const int days = std::getenv("FERNHILL_LONG_TESTS") ? 400 : 9;
    for (int day = 0; day < days; ++day, game.Pass(TimeSpan::Days(1))) {
        // A missed day breaks the run of seven but leaves the total as it is. The first one is day
        // 8.
        if (day % 23 == 8) {
            run = 0;
            continue;
        }
        // Remainder and plus one wrap the counters: 7 leads to 1, and 30 leads to 1. On the
        // seventh claim the run and the total are both 7, which adds 7 + 700.
        run = run % 7 + 1;
        total = total % 30 + 1;
        expected += run + (total == 7 || total == 14 || total == 21 || total == 30 ? 100 * total : 0);

        game.NeedNoReturnGift();
        game.Open(Window);
        const int way = random.Range(0, 8);
        if (way == 0) {
            game.Touch("ClaimDoubleAdsBtn");
            SkipAdvert(game);
            game.Run(0.5);
        }
        // Closing the window pays like a plain claim, and so does way 0, whose skipped advert
        // leaves the free button in use. Only way 1 earns the step twice.
        game.Touch(way == 1 ? "ClaimDoubleAdsBtn" : way == 2 ? "m_buttonClose" : "ClaimBtn");
        if (way == 1) {
            WatchAdvert(game);
            expected += run;
        }
        // The game is killed at a random moment after the claim. Day 6 is the seventh claim and is
        // even, so its box can be cut off while nothing has been collected. Opening the window
        // again has to bring the rest.
        if (day % 11 == 6) {
            if (day % 2)
                game.CollectRewards();
            game.Run(random.Range(0.05f, 3.5f));
            game.StartAgain();
            payInDiamonds();
            game.Open(Window);
        }
        game.Settle(); // most often the window stays open, and midnight passes under it

        ASSERT_EQ(game.User().Diamond(), expected) << "day " << day;
        ASSERT_EQ(game.Data().m_sustainSignDays, run) << "day " << day;
        ASSERT_FALSE(Windows().CurrentPop() && Windows().CurrentPop()->IsEventLocked()) << "day " << day;
    }
}

TEST(Calendar, TheContentCheckFindsEachFault)
{
    using Table = RewardCalenderSettingData;
    CalendarGame game;
    const std::function<void(Table&, AdsPlaySetting&)> faults[] = {
        [](Table& table, auto&) { table.sevenSignRewards.pop_back(); },
        [](Table& table, auto&) { table.monthSignRewards.pop_back(); },
        [](Table& table, auto&) { table.monthSignTargetDays = {7, 7, 21, 30}; },
        [](Table& table, auto&) { table.monthSignTargetDays = {7, 14, 21, 31}; },
        [](Table& table, auto&) { table.sevenSignRewards[0].mergeRewards.resize(2); },
        [](Table&, auto& adverts) { adverts.GetUnit("DailySign")->purchaseCondition.watchCD = 60; },
        [](Table&, auto& adverts) { adverts.GetUnit("DailySign")->normalCondition.stageStart = 6; },
        [](Table&, auto& adverts) { adverts.normalConfig.perDayPlayTimes = 20; },
    };
    for (const auto& spoil : faults) {
        Table table = *Table::Instance;
        AdsPlaySetting adverts = *AdsPlaySetting::Instance;
        spoil(table, adverts);
        EXPECT_EQ(CheckCalendar(table, adverts).size(), 1) << &spoil - faults;
    }
}

TEST(Calendar, ADayThatBeginsDuringPlayOffersBothRewards)
{
    CalendarGame game;
    game.Calendar().ClaimFree({});
    game.Settle();
    // With this both rewards of the first day are taken, so the two counted after midnight can
    // only be the new day's.
    game.Data().claimAdsReward = true;
    game.Pass(TimeSpan::Days(1));
    game.Run(1);
    EXPECT_EQ(game.Calendar().GetRewardCount(), 2);
}

} // namespace

} // namespace fernhill::tests
