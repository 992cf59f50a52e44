/*
 * Checks the rules of the races one at a time, with RacePlayer moved by hand. A test picks a day
 * on which the wanted race is open, may change the settings table before the races are created,
 * and then adds points, passes time or writes into the saved record. Kill is the usual way to see
 * what a save holds: it builds new managers from it. Some races take no points until ConfirmStart
 * has answered their notice, so the order of these calls matters.
 */
#include "simulation/RacePlayer.h"

#include "game/board/rewards/HeartManager.h"
#include "game/ranking/race/RankingScoreUseEnergy.h"

namespace fernhill::simulation {

namespace {

using enum EActivityType;
using Table = LocalRankingSettingData;
using Skin = Table::RankingSkinConfig;

constexpr double Minute = 60;
// The tests find B1 open on Tuesday, B2 on Thursday and B3 on Saturday. One second past midnight
// puts the start clearly inside the day.
const DateTime Monday = DateTime::Of(2026, 6, 1, 0, 0, 1), Tuesday = Monday.AddDays(1), Saturday = Monday.AddDays(5);
// No orders are served on the side, so scores change only by energy and by what a test does.
const Habits ByHand{.energyPerOrder = 0};

// Every robot steps after 30 s and then every ten minutes.
void SetRobots(Table& table, int firstPercent, int points)
{
    for (Table::RobotConfig& robot : table.robots) {
        // Equal bounds take chance out of it. The first score is a percentage of the level's
        // target, the later ones are plain points.
        robot = {.id = robot.id,
                 .intervalFirstMin = 30,
                 .intervalFirstMax = 30,
                 .scoreFirstMin = firstPercent,
                 .scoreFirstMax = firstPercent,
                 .intervalMin = 10,
                 .intervalMax = 10,
                 .scoreMin = points,
                 .scoreMax = points};
    }
}

Skin& SkinOf(Table& table, const std::string& id)
{
    // The id must exist in the table, as the result of the search is used unchecked.
    return *std::ranges::find(table.rankingSkins, id, &Skin::id);
}

const Manager::RankingUser& Rival(EActivityType race)
{
    // The robot with id 1. The reference points into the race's record, so it is fetched again for
    // each check.
    return *std::ranges::find(RacePlayer::Race(race).CurrentData.rankingUsers, 1, &Manager::RankingUser::id);
}

} // namespace

TEST(RaceRules, TheWindowOfAWeekOpensUntilItsThreshold)
{
    RacePlayer player(ByHand, Monday, 1, [](Table& table) {
        // The race lasts 72 hours and can be entered while more than 24 remain: 72 - 24 = 48, so
        // it opens at 47.99 hours and no longer at 48.
        for (const char* id : {"B2_Derby", "B2_Beach"}) {
            SkinOf(table, id).openDayOfWeek = 0; // Sunday
            SkinOf(table, id).duration = 72;
            SkinOf(table, id).openThreshold = 24;
        }
    });
    const DateTime sunday = DateTime::Of(2026, 6, 7);
    for (const auto& [hours, isOpen] : {std::pair(-0.01, false), {0, true}, {47.99, true}, {48, false}, {71, false}}) {
        const auto race = Manager::GetOpenLocalRanking(B2, sunday.AddSeconds(hours * Hour));
        EXPECT_EQ(race.has_value(), isOpen) << hours;
        // The end counts from Sunday's opening and not from the moment of asking, so who comes
        // late has less time.
        if (race)
            EXPECT_EQ((race->finish - sunday).TotalDays(), 3) << hours;
    }
    // The week, and with it the turn, changes on Monday.
    const auto skinAt = [&](double days) { return Manager::GetOpenLocalRanking(B2, sunday.AddDays(days))->skin->id; };
    // Sunday noon and Monday noon lie in the same window but in different weeks, so the skins
    // differ. Two weeks after the first, the turn is back at the same skin.
    EXPECT_NE(skinAt(0.5), skinAt(1.5));
    EXPECT_EQ(skinAt(0.5), skinAt(14.5));

    // At level 11 just one of the two skins is open to the player, so it comes in both weeks. At
    // 10 there is none.
    DB::SetInt("MergeLevel", 11);
    EXPECT_EQ(skinAt(0.5), "B2_Derby");
    EXPECT_EQ(skinAt(1.5), "B2_Derby");
    DB::SetInt("MergeLevel", 10);
    EXPECT_FALSE(Manager::GetOpenLocalRanking(B2, sunday));
}

TEST(RaceRules, ARobotReplaysTheStepsThatNobodySaw)
{
    // A fifth of 1250 is 250; a fifth of 99 is 19.8 and becomes 19.
    for (const auto& [target, first] : {std::pair(1250, 250), {99, 19}}) { // 20 percent, cut
        RacePlayer player(ByHand, Tuesday, 1, [target](Table& table) {
            SetRobots(table, 20, 4);
            // Both skins get the target, so it does not matter whose turn it is.
            for (const char* id : {"B1_Soapbox", "B1_Tractor"})
                SkinOf(table, id).rankingType.levelConfigs.front().score = target;
        });
        player.ConfirmStart(B1);
        // Steps fall due at 0:30, 10:30, 20:30 and 30:30, which makes four: the first share and
        // three times 4 points, so 262 or 31.
        player.Pass(35 * Minute);
        player.Race(B1).UpdateRobot();
        EXPECT_EQ(Rival(B1).updateTimes, 4);
        EXPECT_EQ(Rival(B1).score, first + 3 * 4);
    }
}

TEST(RaceRules, ARobotRushesOnlyAfterAllHaveStepped)
{
    // Scheduled steps bring no points here, so any gain of the rival comes from a rush.
    RacePlayer player(ByHand, Tuesday, 1, [](Table& table) { SetRobots(table, 0, 0); });
    player.ConfirmStart(B1);
    Manager& duel = player.Race(B1);
    duel.AddScore(40);
    player.Pass(Minute);
    duel.UpdateRobot(); // its first step
    EXPECT_EQ(Rival(B1).score, 0);
    // No time has passed since the first step, so this call can only rush. It takes the rival to
    // within 2 to 6 points of the player's 40.
    duel.UpdateRobot();
    EXPECT_GE(Rival(B1).score, 34);
    EXPECT_LE(Rival(B1).score, 38);

    const int score = Rival(B1).score;
    duel.AddScore(15);
    EXPECT_EQ(Rival(B1).score, score) << "the next one comes after 300 seconds";
    // One second more than the 300 between two rushes.
    player.Pass(301);
    duel.UpdateRobot();
    EXPECT_GT(Rival(B1).score, score);
}

// The player reaches the target and leaves before the window comes that pays it.
TEST(RaceRules, AWonLevelIsOfferedAtTheNextStartUnlessItsRaceIsOver)
{
    RacePlayer player(ByHand, Tuesday);
    // Reaches the target without DoUserWin, so the level is won but not settled when the process
    // ends.
    player.Race(B1).DebugAddScore(player.Race(B1).GetCurrentLevelMaxScore());
    player.Kill();
    EXPECT_TRUE(player.UI(B1).isMainQueued);

    const int energy = HeartManager::Instance->HeartCount();
    // Moves the clock without Pass, so the old session does not get to see the end of the race.
    Frame::Current().Time().SetVirtualUtc(GameApp::ProtectUTCTime().AddDays(3));
    player.Kill();
    player.Pass(1);
    EXPECT_FALSE(player.Race(B1).IsActive());
    // The win has lapsed with its race and brings no energy.
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy);
}

TEST(RaceRules, PlacesAreTakenInOrderOfArrival)
{
    RacePlayer player(ByHand, Monday.AddDays(3), 1, [](Table& table) { SetRobots(table, 0, 0); });
    Manager& derby = player.Race(B2);
    // One robot arrives before the player and one after; the other two stay on the way.
    derby.DebugRobotWin();
    derby.AddScore(derby.GetCurrentLevelMaxScore());
    derby.DebugRobotWin();
    std::vector<int> places;
    for (const auto& user : derby.CurrentData.rankingUsers)
        places.push_back(user.ranking);
    // The player is the first entry and took place 2, between the robots with 1 and 3.
    EXPECT_EQ(places, (std::vector<int>{2, 1, 3, 4, 5}));
    EXPECT_EQ(derby.GetSelf()->score, derby.GetCurrentLevelMaxScore());
    // Both can be true at once, so code that settles a level has to ask for the player's win
    // first, as ShowMain does.
    EXPECT_TRUE(derby.IsUserWin() && derby.IsRobotWin());

    derby.DoUserWin();
    // The new level starts at score 0 and is not won, so there is nothing to settle.
    derby.DoUserWin(); // a second call changes nothing
    EXPECT_EQ(derby.GetCurrentLevel(), 1);
    EXPECT_EQ(derby.GetSelf()->score, 0);
}

TEST(RaceRules, EachBlockOfEnergyHoldsOneAward)
{
    RacePlayer player(ByHand, Monday);
    RankingScoreUseEnergy source("B1_Soapbox");
    int awards = 0;
    for (int energy = 0; energy < 1000; ++energy) {
        // Asked for one unit at a time, so that two awards cannot merge into one result.
        const int points = source.GetScoreByEnergy(1);
        awards += points > 0;
        EXPECT_TRUE(points == 0 || (points >= 8 && points <= 12)) << points;
    }
    // One award in each ten units makes 100 in 1000. The tolerance leaves room for a block cut off
    // at an end.
    EXPECT_NEAR(awards, 100, 1);
}

TEST(RaceRules, FiftyRobotsHaveFiftyNamesAcrossARestart)
{
    RacePlayer player(ByHand, Monday);
    std::set<std::string> names;
    for (int i = 0; i < 50; ++i) {
        // Names given out before the restart must not come again after it: 30 and 20 have to add
        // up to 50 different ones.
        if (i == 30)
            player.Kill();
        names.insert(FakeNameManager::Instance->GetFakeName());
    }
    EXPECT_EQ(names.size(), 50u);
}

TEST(RaceRules, AMarkedOrderPaysOnceAndAnotherIsMarked)
{
    RacePlayer player(ByHand, Monday);
    // Looked up on each call, because a Kill replaces the object and a served order moves the
    // mark.
    const auto mark = [&] { return player.Races().GetRankingScoreFinishTask(); };
    // Adds no replacement, unlike PlainOrders::Serve, so the board shrinks with each call.
    const auto serve = [&](const TaskItemPtr& order) {
        MergeTaskManager::Instance->RemoveCurrentTasks(order);
        OrderHub::Instance->OnTaskServed(order);
    };

    TaskItemPtr order = mark()->TaskItem();
    player.Kill();
    EXPECT_EQ(player.Race(A1).GetSelf()->score, 0);
    EXPECT_EQ(mark()->TaskId(), order->id) << "the mark is saved";

    order = mark()->TaskItem();
    serve(order); // nobody shows it
    EXPECT_EQ(player.Race(A1).GetSelf()->score, 50);
    EXPECT_NE(mark()->TaskId(), order->id);

    player.Race(A1).DoUserWin();
    order = mark()->TaskItem();
    // Taking the points hands them to the callback: serving the order then adds nothing, the first
    // landing pays 50 and the second nothing.
    Completion landed = mark()->TakeTaskScore();
    serve(order);
    EXPECT_EQ(player.Race(A1).GetSelf()->score, 0);
    landed();
    landed();
    EXPECT_EQ(player.Race(A1).GetSelf()->score, 50);

    order = mark()->TaskItem();
    MergeTaskManager::Instance->RemoveCurrentTasks(order); // taken back
    // The order left the board without being served, so the update marks another one and pays
    // nothing.
    player.Race(A1).UpdateRobot();
    EXPECT_NE(mark()->TaskItem(), order);
    EXPECT_EQ(player.Race(A1).GetSelf()->score, 50);
}

TEST(RaceRules, PointsThatLandAfterTheRaceAreLost)
{
    RacePlayer player(ByHand, Tuesday);
    // Forty units hold about four awards, so at least three are in the air even if a block is cut
    // off.
    for (int energy = 0; energy < 40; ++energy)
        player.Spend(1);
    EXPECT_GE(player.InTheAir(), 3u);
    // Puts the end into the past, so the next update closes this race and opens another. The old
    // callbacks must not pay into that one.
    player.Race(B1).SetFinishTime(-1);
    player.Pass(1);
    ASSERT_EQ(player.Race(B1).CurrentData.activeTimes, 2) << "the next one has begun";
    player.Land();
    EXPECT_EQ(player.Race(B1).GetSelf()->score, 0);
}

TEST(RaceRules, PointsInTheAirSurviveAKill)
{
    {
        RacePlayer player(ByHand, Tuesday);
        while (player.InTheAir() == 0)
            player.Spend(1);
        // The callback is gone, so the points can only come from what the race saved when they
        // took off. The second Kill shows that this record is used up.
        player.Kill();
        const int points = player.Race(B1).GetSelf()->score;
        EXPECT_GE(points, 8);
        player.Kill();
        EXPECT_EQ(player.Race(B1).GetSelf()->score, points) << "they land once";
    }
    RacePlayer player(ByHand, Monday);
    // Kept but not called: the 50 points have to arrive through the restart alone.
    const Completion landed = player.Races().GetRankingScoreFinishTask()->TakeTaskScore();
    player.Kill();
    EXPECT_EQ(player.Race(A1).GetSelf()->score, 50);
}

TEST(RaceRules, ATimedRoundIsConfirmedHeldAndFollowedByTheNext)
{
    RacePlayer player(ByHand, Saturday);
    Manager& cup = player.Race(B3);
    // Before the start is confirmed the round does not run and takes no points.
    EXPECT_FALSE(cup.CanAddScore());
    player.UI(B3).notice = nullptr; // declined
    cup.DoClickHUD();
    ASSERT_TRUE(player.UI(B3).notice) << "the button offers it again";
    player.ConfirmStart(B3);
    cup.AddScore(500);
    cup.UpdateRobot();

    player.Pass(61 * Minute);
    EXPECT_FALSE(cup.CanAddScore()) << "the round is over";
    // Lets the robots make the steps due within the hour, so that their score is final before it
    // is compared.
    cup.UpdateRobot();
    const int rival = Rival(B3).score;
    player.Pass(3 * 24 * Hour); // beyond the race's end
    // A finished round that has not been settled keeps its race open past the end.
    EXPECT_TRUE(cup.IsActive() && cup.IsRoundTimeout());
    player.Kill();
    // The old reference belongs to the session that the Kill ended.
    Manager& held = player.Race(B3);
    ASSERT_TRUE(held.IsActive() && held.IsRoundTimeout());
    EXPECT_EQ(Rival(B3).score, rival) << "robots stop at the round's end";
    EXPECT_EQ(held.GetSelf()->ranking, 1);

    held.DoUserWin();
    EXPECT_EQ(held.GetCurrentLevel(), 1);
    // With the round settled nothing holds the race any more, so the next update ends it.
    player.Pass(1);
    EXPECT_FALSE(held.IsActive());
}

TEST(RaceRules, AWinnerIsNotToldThatTheRaceHasBegun)
{
    RacePlayer player(ByHand, Tuesday);
    Manager& duel = player.Race(B1);
    // Takes the notice away without calling it, so the start is still unconfirmed when the level
    // is won.
    ASSERT_TRUE(std::exchange(player.UI(B1).notice, nullptr)) << "it still waits for its turn";
    duel.DebugAddScore(duel.GetCurrentLevelMaxScore());
    duel.DoUserWin();
    ASSERT_EQ(duel.GetCurrentLevel(), 1);
    EXPECT_FALSE(player.UI(B1).notice);
    player.Kill();
    EXPECT_FALSE(player.UI(B1).notice);
}

TEST(RaceRules, ARoundGoesOnBeyondTheEndOfItsRace)
{
    RacePlayer player(ByHand, Saturday);
    // The round runs from 47:30 to 48:30 hours. At 48:01 the race itself is over but still takes
    // points, and at 48:31 the round is over too.
    player.Pass(47.5 * Hour);
    player.ConfirmStart(B3);
    player.Pass(Hour / 2 + Minute);
    EXPECT_TRUE(player.Race(B3).CanAddScore());
    player.Kill();
    EXPECT_TRUE(player.Race(B3).CanAddScore());
    player.Pass(Hour / 2);
    ASSERT_TRUE(player.Race(B3).IsRoundTimeout());
    player.Race(B3).DoUserWin();
    player.Pass(1);
    EXPECT_FALSE(player.Race(B3).IsActive());
}

TEST(RaceRules, ASkinThatCannotBePlayedNeverOpens)
{
    RacePlayer player(ByHand, Tuesday, 1, [](Table& table) {
        // Spoils both skins of B1 in different ways, so that none is left to open.
        SkinOf(table, "B1_Soapbox").scoreType = 7;
        SkinOf(table, "B1_Tractor").rankingType.levelCount = 9;
    });
    for (int second = 0; second < 5; ++second)
        player.Pass(1);
    EXPECT_FALSE(player.Race(B1).IsActive());
    // Five updates meet the same two skins, which must not log ten errors.
    EXPECT_LE(player.game.Errors().size(), 2u) << "each is logged once";
}

TEST(RaceRules, ARaceWithADamagedRecordEnds)
{
    using Data = Manager::LocalRankingUserData;
    // Each entry spoils one thing and leaves the rest intact, so no fault can hide behind another.
    const std::vector<std::function<void(Data&)>> faults{
        [](Data& data) { data.Identifier = "B2_Derby"; }, [](Data& data) { data.Identifier = "B1_Gone"; },
        [](Data& data) { data.rankingUsers.pop_back(); }, [](Data& data) { data.rankingUsers.back().id = 7; },
        [](Data& data) { data.currentLevel = -1; },
    };
    for (const auto& spoil : faults) {
        RacePlayer player(ByHand, Tuesday);
        // These points would show in the last check if the damaged record were carried on.
        player.Race(B1).AddScore(7);
        spoil(player.Race(B1).CurrentData);
        player.Race(B1).Save();
        player.Kill();
        player.Pass(1);
        EXPECT_EQ(player.game.Errors().size(), 1u);
        ASSERT_TRUE(player.Race(B1).IsActive()) << "a new one has opened";
        EXPECT_EQ(player.Race(B1).GetSelf()->score, 0);
    }
}

// One that waits for ever, as in saves of older versions, and one whose next step is due since the year 1.
TEST(RaceRules, ARivalWithAnImpossibleStepMovesAtTheNextStart)
{
    for (const int64_t step : {std::numeric_limits<int64_t>::max(), int64_t(0)}) {
        // Once in a duel and once in a timed round, since both must get their robots moving again.
        for (const auto& [race, day] : {std::pair(B1, Tuesday), {B3, Saturday}}) {
            RacePlayer player(ByHand, day);
            player.ConfirmStart(race);
            for (Manager::RankingUser& user : player.Race(race).CurrentData.rankingUsers)
                user.nextUpdateTicks = step;
            player.Race(race).Save();
            player.Kill();
            player.Pass(Minute);
            player.Race(race).UpdateRobot();
            EXPECT_GT(Rival(race).updateTimes, 0) << step;
        }
    }
}

TEST(RaceRules, NumbersOfADamagedSaveStopNoRace)
{
    RacePlayer player(ByHand, Tuesday);
    Manager::LocalRankingUserData& saved = player.Race(B1).CurrentData;
    // The first user is the player. One more point on top of the largest int must still count as a
    // win and not wrap round.
    saved.rankingUsers.front().score = std::numeric_limits<int>::max();
    player.Race(B1).Save();
    player.Kill();
    player.Race(B1).AddScore(1);
    EXPECT_TRUE(player.Race(B1).IsUserWin());

    // With the record cleared just the level is left, once too high and once negative; both have
    // to start again at 0.
    for (const int level : {99, -1}) { // between two races
        player.Race(B1).CurrentData.Clear();
        player.Race(B1).CurrentData.currentLevel = level;
        player.Race(B1).Save();
        player.Kill();
        ASSERT_TRUE(player.Race(B1).IsActive()) << level;
        EXPECT_EQ(player.Race(B1).GetCurrentLevel(), 0);
    }
}

} // namespace fernhill::simulation
