/*
 * Checks which little game is live at what time, how a game ends and pays its leftovers, how its
 * items reach the waiting queue, and how its own energy refills and is bought. Time is virtual, so
 * days pass in one step. The manager acts on the clock both while the game runs and when it is
 * created again, which is why many tests move the time and then relaunch.
 */
#include "game/board/items/ItemValueManager.h"
#include "game/little_games/LittleGameTest.h"

namespace fernhill::tests {

namespace {

class LittleGames : public LittleGameTest {};

TEST_F(LittleGames, TakeTurnsFromMondayOn)
{
    // 72 hours of play and 96 of pause make a week, so Forest runs from the 1st to the 4th,
    // Sandbeach from the 8th, and Forest again from the 15th.
    AddGame("Forest", 72, 96);
    AddGame("Sandbeach", 72, 96);
    AddGame("SnowFestival").openLevel = 21;
    AddGame("FarmApple").active = false;
    Start();
    const struct {
        DateTime now;
        const char* game; // none between two games, and before the first
        DateTime end;
    } cases[] = {
        {DateTime::Of(2024, 1, 3), "Forest", DateTime::Of(2024, 1, 4)},
        {DateTime::Of(2024, 1, 5), "", {}},
        {DateTime::Of(2024, 1, 7, 23), "", {}},
        {DateTime::Of(2024, 1, 10), "Sandbeach", DateTime::Of(2024, 1, 11)},
        {DateTime::Of(2024, 1, 17), "Forest", DateTime::Of(2024, 1, 18)},
        {DateTime::Of(2023, 12, 31, 23, 59), "", {}},
    };
    for (const auto& c : cases) {
        // At level 20 the game that opens at 21 and the inactive one take no turn and leave no gap
        // in the rotation.
        const auto turn = Games().GetTurn(c.now, 20);
        EXPECT_EQ(turn ? turn->config->name : "", c.game) << c.now.ToString();
        EXPECT_EQ(turn ? turn->endTime : DateTime(), c.end) << c.now.ToString();
    }
    // At level 21 SnowFestival joins as the third game and gets the third week, which was Forest's
    // at level 20.
    EXPECT_EQ(Games().GetTurn(DateTime::Of(2024, 1, 17), 21)->config->name, "SnowFestival");
    EXPECT_FALSE(Games().GetTurn(DateTime::Of(2024, 1, 3), 7));
}

TEST_F(LittleGames, BadOnesAreLeftOut)
{
    AddGame("Nowhere");
    AddGame("Football"); // a theme of ball games
    AddGame("Forest").m_nTaskGiveItemNumN2 = 0;
    AddGame("Sandbeach").collectItems.resize(1);
    AddGame("FarmGrape").heartConfig.priceGroup.emplace_back();
    AddGame("SnowFestival").freeRewards.clear();
    AddGame("FarmApple");
    Start();
    EXPECT_EQ(Games().ActiveGame(), "FarmApple");
    // Each of the six spoiled games has to report one error. Taking the errors out leaves the list
    // empty.
    EXPECT_EQ(std::exchange(errors, {}).size(), 6u);
}

TEST_F(LittleGames, LastUntilTheyAreSettledAndTheNextOneBegins)
{
    AddGame("Forest").m_listItemsBeginGive = {Ticket + 1, Ticket};
    AddGame("Sandbeach");
    Start();
    EXPECT_EQ(Waiting(), (Ids{Ticket + 1, Ticket}));
    Enter();
    Lay({0, 0}, Spark), Lay({1, 0}, Spark), Lay({2, 0}, Spark, 2);
    Lay({3, 0}, Chest).products = {Spark, Fruit};

    Relaunch();
    // The starting items are given once; a relaunch must not add them again.
    EXPECT_EQ(Waiting(), (Ids{Ticket + 1, Ticket}));
    EXPECT_EQ(Fair().Made(), 3);

    // Five days after Wednesday noon, Sandbeach would be due.
    Pass(5 * 86400);                           // Monday
    EXPECT_EQ(Games().ActiveGame(), "Forest"); // until its leftovers are paid
    EXPECT_TRUE(Fair().IsOver());
    MergeReward(MergeReward::RewardType::LittleGameItem, 1, Ticket + 2).Accept("Test"); // too late for this game
    GameRewardManager::Instance->Finished();
    Relaunch();
    const std::vector<MergeReward> left = Fair().GetSettlementRewards();
    ASSERT_EQ(left.size(), 1u);
    // 15 is three Sparks of 5 each: the two open ones and the one inside the chest. The locked
    // Spark and the fruit pay nothing.
    EXPECT_EQ(std::pair(left[0].type, left[0].count), std::pair(MergeReward::RewardType::Heart, 15));

    const int energy = Energy();
    Games().Settlement(left);
    EXPECT_EQ(Energy(), energy + 15);
    EXPECT_EQ(Games().ActiveGame(), "Sandbeach");
    EXPECT_FALSE(Fair().IsOver());
    // The next game must not inherit the board of the one before.
    EXPECT_EQ(Fair().AreaArchive.mergeItems(0, 0), std::nullopt);

    Relaunch();
    EXPECT_EQ(Games().ActiveGame(), "Sandbeach");
    // Only the item that came too late for Forest has moved on; the two that were still waiting
    // there are gone.
    EXPECT_EQ(Waiting(), Ids{Ticket + 2});
}

// The player has bought a gift and forgotten its free half.
TEST_F(LittleGames, PayAnUnclaimedHalfOfAGiftWhenTheyAreSettled)
{
    const MergeReward energy(MergeReward::RewardType::Heart, 7),
        tickets(MergeReward::RewardType::LittleGameItem, 2, Ticket + 1);
    for (const bool isClaimed : {false, true}) {
        // The table outlives the round, so it is emptied, and the clock is set back from the
        // Monday the last round reached.
        LittleGameSettingData::Instance->configs.clear();
        AddGame("Forest").freeRewards = {energy, tickets, energy};
        AddGame("Sandbeach");
        SetTime(DateTime::Of(2024, 1, 3, 12));
        Reset();
        Start();
        // These two wait in the old game and are lost with it, so the two found in the next game
        // can only come from the free half.
        Fair().AddPlayItem(tickets, false, {}, true);
        Fair().gameArchive().m_nBuyGift = 1;
        Fair().gameArchive().m_nFreeGift = isClaimed;
        Pass(5 * 86400);
        Relaunch();
        // With the free half claimed nothing is owed, so the relaunch alone moves on to the next
        // game.
        if (isClaimed) {
            EXPECT_EQ(Games().ActiveGame(), "Sandbeach") << "there was nothing to pay";
            continue;
        }
        const int before = Energy();
        Games().Settlement(Fair().GetSettlementRewards());
        // The free half holds 7 energy twice.
        EXPECT_EQ(Energy(), before + 14);
        EXPECT_EQ(Games().ActiveGame(), "Sandbeach");
        EXPECT_EQ(Waiting(), (Ids{Ticket + 1, Ticket + 1}));
    }
}

TEST_F(LittleGames, ItemsComeAsTheirOwnAndWaitWhileNoGameIsLive)
{
    // The game runs from Monday for 24 hours, and the fixture's clock stands at Wednesday noon.
    AddGame("Forest", 24);
    Start(); // its end has passed
    EXPECT_FALSE(Games().IsActive());
    MergeReward(MergeReward::RewardType::LittleGameItem, 2, 2203).Accept("Test");
    GameRewardManager::Instance->Finished();

    for (int day = 0; day < 5; ++day) {
        EXPECT_FALSE(Games().IsActive());
        // Half a day leads to Thursday's midnight and four whole days to Monday's. The check above
        // sees Wednesday to Sunday, when no game is live.
        Pass(day == 0 ? 12 * 3600 : 86400); // to the next midnight, with the game open
    }
    ASSERT_TRUE(Games().IsActive()) << "it is Monday";
    // An item of another group is turned into the game's own and keeps its level: 2203 becomes
    // 3103.
    EXPECT_EQ(Waiting(), (Ids{3103, 3103}));
    const auto add = [](int mergeId, int count, bool last) {
        Fair().AddPlayItem({MergeReward::RewardType::MergeItem, count, mergeId}, false, {}, last);
    };
    add(3105, 1, true), add(2203, 1, false), add(Fruit, 0, true);
    // Without the last flag an item goes to the front of the queue, with it to the end. A plain
    // merge item keeps its id, and a count of 0 adds nothing.
    EXPECT_EQ(Waiting(), (Ids{2203, 3103, 3103, 3105}));
    EXPECT_EQ(Fair().AreaArchive.m_nBallAddCount, 1);
}

TEST_F(LittleGames, OrdersPayItemsToTheGameThatIsLive)
{
    LittleGameConfig& config = AddGame("Forest");
    config.m_nTaskGiveItemNumN1 = 2;
    AddOrder({{Fruit + 3, 1}, {Fruit + 2, 1}});
    const int easy = ItemValueManager::Instance->GetDifficultyValue(Fruit + 3);
    Start();
    const auto order = MergeTaskManager::Instance->GetCurrentTasks().front();
    ASSERT_EQ(order->m_rewardLittleItem.size(), 1u) << easy;
    EXPECT_EQ(order->m_rewardLittleItem[0].mergeId, Ticket);

    config.m_nTaskGiveItemNumN1 = 1000; // a new order like this one would pay nothing
    MergeTaskManager::Instance->RefreshLittleGameTask();
    // The refresh must leave an order that already has its pay alone, even though the rule has
    // changed.
    ASSERT_EQ(order->m_rewardLittleItem.size(), 1u);

    Put({0, 0}, Fruit + 3), Put({1, 0}, Fruit + 2);
    // Read before the order is finished, to compare it with what arrives in the queue.
    const int count = order->m_rewardLittleItem[0].count;
    EXPECT_TRUE(Board().FinishTask(order));
    EXPECT_EQ(Waiting(), Ids(size_t(count), Ticket));
}

// ---- Energy

class LittleGameEnergy : public LittleGameTest {
protected:
    void StartWithOwnEnergy()
    {
        AddGame("Forest").heartType = HeartType::Local;
        Start();
    }
    // Works only for a game whose heartType is Local, as StartWithOwnEnergy sets it.
    static LittleGameHeart_Local& Heart() { return dynamic_cast<LittleGameHeart_Local&>(*Fair().Heart); }
};

TEST_F(LittleGameEnergy, RefillsAlsoWhileTheGameIsClosed)
{
    StartWithOwnEnergy();
    EXPECT_TRUE(Heart().IsFullHeart());
    Heart().UseHeart("Test", 10, true);
    const struct {
        double away; // seconds
        int energy;
    } cases[] = {{0, 90}, {200, 92}, {600, 98}, {99999, 100}};
    for (const auto& c : cases) {
        SetTime(GameApp::ProtectUTCTime().AddSeconds(c.away));
        Relaunch();
        EXPECT_EQ(Heart().HeartCount(), c.energy) << c.away;
    }
    Heart().UseHeart("Test", 1, true);
    Step();
    Pass(90);
    EXPECT_EQ(Heart().HeartCount(), 100);
}

TEST_F(LittleGameEnergy, KeepsTheTimeToItsNextPoint)
{
    StartWithOwnEnergy();
    Heart().UseHeart("Test", 10, true);
    Step();
    const struct {
        double away; // seconds
        const char* left;
        int energy;
    } cases[] = {{30.5, "00:59", 90}, {40, "00:19", 90}, {100, "00:09", 91}};
    for (const auto& c : cases) {
        SetTime(GameApp::ProtectUTCTime().AddSeconds(c.away));
        Relaunch();
        EXPECT_EQ(Heart().HeartCount(), c.energy);
        EXPECT_EQ(Heart().GetHeartTimeStr(), c.left) << c.away;
    }
    Pass(10);
    EXPECT_EQ(Heart().HeartCount(), 92);
    Pass(1);
    EXPECT_EQ(Heart().GetHeartTimeStr(), "01:27") << "also while no board is played";
}

TEST_F(LittleGameEnergy, FirstPurchasesOfAGameAreFreeAndPricesStartAnewEachDay)
{
    StartWithOwnEnergy();
    Ids prices;
    const auto buy = [&] {
        // The price is noted before the purchase, which raises the next one.
        prices.push_back(Heart().GetBuyPrice());
        Heart().OnBuyHeart();
    };
    for (int i = 0; i < 5; ++i)
        buy();
    Relaunch();
    // The new day leads back to 10, the first paid price, and not to the free purchases, which a
    // game grants once.
    hubs.newDay.Run(1);
    buy();
    EXPECT_EQ(prices, (Ids{0, 0, 10, 20, 30, 10}));

    Heart().OnWatchAds(), Heart().OnWatchAds();
    // Two adverts use up the number for a day, and the next day allows them again.
    EXPECT_EQ(Heart().GetAdsResult(), ShowResult::CountErr);
    hubs.newDay.Run(1);
    EXPECT_NE(Heart().GetAdsResult(), ShowResult::CountErr);
}

} // namespace

} // namespace fernhill::tests
