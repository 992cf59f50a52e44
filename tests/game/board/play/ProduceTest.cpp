/*
 * Tests of what pieces yield when they are tapped or left alone, and of paying to shorten their
 * waits. A piece is laid out with Put, tapped with Use, and Wait moves the game clock on which
 * cooldowns, gifts, bubbles and factories depend. Waits are stored as end times in ticks, so the
 * fixture turns them into seconds left or builds the end time to compare with. Energy starts at
 * 100, which makes the cost of taps readable as a difference. Skipping and buying work on the
 * selected piece, while adverts work on a mark that was taken earlier.
 */
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/tables/BoardTables.h"
#include "support/BoardTest.h"

namespace fernhill::tests {

namespace {

constexpr Position A{0, 0}, Middle{3, 4}, C{6, 8};

class BoardProduce : public BoardTest {
protected:
    // Middle has to be occupied, since the pointer is dereferenced unchecked.
    static Item& Producer() { return *Board().GetMergeItem(Middle); }
    // The stored values are end times, so the result shrinks as the clock moves on. The order of
    // the parts is kept.
    static Ids PartsLeft() // whole seconds
    {
        Ids seconds;
        for (const int64_t end : Producer().containerCdPart)
            seconds.push_back(int((DateTime{end} - GameApp::ProtectUTCTime()).TotalSeconds()));
        return seconds;
    }
    // Tests compare this with stored end times tick for tick, which works as long as the game
    // clock stands still between the two.
    static int64_t In(double seconds) { return GameApp::ProtectUTCTime().AddSeconds(seconds).ticks; }
};

TEST_F(BoardProduce, AProducerFillsTheNearestCellsAndComesBackPartByPart)
{
    Put(Middle, Tree);
    Use(Middle, 3);
    EXPECT_EQ(Board().FindAllItemPos(Fruit), (Cells{{2, 4}, {3, 3}, {3, 5}}));
    // A Tree holds four products, so the fourth tap works and the fifth brings the tip at no cost:
    // 100 - 4 = 96.
    Use(Middle, 2);
    EXPECT_EQ(Energy(), 96);
    EXPECT_EQ(LastTip(), "tip_outofcharge");
    EXPECT_EQ(PartsLeft(), (Ids{60, 120}));

    // Each of the two parts brings back half of the stock: two products after 60 seconds, four
    // after 120, with the restart in between changing nothing.
    Wait(61);
    EXPECT_EQ(Producer().products.size(), 2u);
    Restart();
    Wait(60);
    EXPECT_EQ(Producer().products.size(), 4u);
}

TEST_F(BoardProduce, WaitsDoNotGrowWithAClockThatIsSetBack)
{
    ContainerCdSettingData::Instance->configs = {{3, 10, 30, {Tree / 100}}};
    Put(Middle, Tree), Put(A, Chest), Put(C, Factory);
    Use(Middle, 3), Use(A);
    PutBubble({0, 8}, Fruit);
    // With the clock an hour back, end times left as they were would turn 60 seconds into 3660.
    // Each kind of wait is expected at its full length again instead.
    Wait(-3600);
    EXPECT_EQ(PartsLeft(), (Ids{60, 120}));
    EXPECT_EQ(Producer().containerCd, In(30));
    EXPECT_EQ(Board().GetMergeItem(A)->giftCd, In(3600));
    EXPECT_EQ(Board().GetMergeItem(C)->factoryDelay, In(10));
    EXPECT_EQ(Board().GetMergeItem({0, 8})->rewardCd, In(60));
}

TEST_F(BoardProduce, LimitedProducersEndAsTheirTableSaysAndCostOneTap)
{
    const struct {
        int producer;
        bool isFull;
        // What lies on Middle afterwards, the Fruit that Count finds, the rewards that wait for
        // room, and the energy spent. On a full board a Sack refuses the tap for free, while a
        // Pinata still bursts, costs its one energy and leaves rewards waiting.
        int leaves, fruit, waiting, cost;
    } cases[] = {
        {Sack, false, Empty, 1, 0, 1}, {Pot, false, Tool, 1, 0, 1},    {Pinata, false, Empty, 4, 0, 1},
        {Sack, true, Sack, 0, 0, 0},   {Pinata, true, Empty, 0, 3, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0}, full: {1}", c.producer, c.isFull));
        Reset();
        Put(Middle, c.producer);
        if (c.isFull)
            FillBoard(Tool + 1);
        Use(Middle);
        EXPECT_EQ(At(Middle), c.leaves);
        EXPECT_EQ(Count(Fruit), c.fruit);
        EXPECT_EQ(Board().GetRewardItemCount(), c.waiting);
        EXPECT_EQ(Energy(), 100 - c.cost);
    }
}

TEST_F(BoardProduce, WithoutEnergyNothingChangesAndMoreIsOffered)
{
    int windows = 0;
    BoardHub::Instance->OpenGetMoreHeart.Fill([&] { ++windows; });
    Put(Middle, Tree);
    HeartManager::Instance->SetHeartCount(0);
    Use(Middle);
    User().UseDiamond(User().Diamond(), "Test");
    Use(Middle); // some of it is free
    EXPECT_EQ(windows, 2);
    int shops = 0;
    // Counts the call and answers true, as the increased counter is above zero.
    hubs.offers.Fill("Shop", [&](bool, auto) { return ++shops > 0; });
    // With no free refill left and no diamonds to pay the price, the tap leads to the shop offer
    // instead of the energy window. The stock of four is untouched throughout.
    HeartConfig::Instance->freeTimes = 0;
    HeartConfig::Instance->priceGroup = {{10, 100}};
    Use(Middle);
    EXPECT_EQ(std::pair(windows, shops), std::pair(2, 1));
    EXPECT_EQ(Producer().products.size(), 4u);

    Put(A, Endless);
    // While Endless is active, a tap works even with an energy of zero.
    Use(A);
    Use(Middle);
    EXPECT_EQ(Count(Fruit), 1);
}

TEST_F(BoardProduce, QuickTapsForceAPause)
{
    // Three taps within 10 seconds force a pause of 30. The fourth tap is refused although a Tree
    // + 1 still has products.
    ContainerCdSettingData::Instance->configs = {{3, 10, 30, {Tree / 100}}};
    Put(Middle, Tree + 1);
    Use(Middle, 4);
    EXPECT_EQ(Count(Fruit), 3);
    EXPECT_EQ(LastTip(), "tip_outofcharge");
    Wait(31);
    // Two taps, then more than 10 seconds: the next tap is the first of a new window and not the
    // third, so containerCd stays 0. That makes 3 + 2 + 1 Fruits.
    Use(Middle, 2);
    Wait(11); // a new window counts from zero
    Use(Middle);
    EXPECT_EQ(Count(Fruit), 6);
    EXPECT_EQ(Producer().containerCd, 0);
}

TEST_F(BoardProduce, ABoostedTapCostsMoreAndFeedsTheHatEverySixthPoint)
{
    ModuleSwitch::Instance->EnergyBooster.cloudKey = "EnergyBooster";
    ModuleSwitch::Instance->EnergyBooster.state = true;
    SetLevel(22);
    EnergyBoosterManager::DetectActive();
    Put(Middle, Tree), Put(A, Hat);
    // A boosted tap costs 2 and gives Fruit + 1. The third tap brings the total to six points, so
    // the Hat adds a piece of its own on {0, 1}: four pieces for 6 energy.
    Use(Middle, 2);
    EXPECT_EQ(Count(Fruit + 1), 2);
    Use(Middle);
    EXPECT_EQ(Count(Fruit + 1), 4);
    EXPECT_EQ(At({0, 1}), Fruit + 1);
    EXPECT_EQ(Energy(), 94);
    // Fruit was skipped by the boost but is still recorded as obtained.
    EXPECT_EQ(Board().GetUserMergedInfo(Fruit), UserMergeData::Obtained);

    Wait(601);
    EXPECT_EQ(At(A), Coins);
}

TEST_F(BoardProduce, AHatThatIsWonInTownWaitsForTheBoard)
{
    Hide();
    Board().AddRewardItem({MergeReward::RewardType::MergeItem, 1, Hat}, true, "Test");
    Frame::Current().Time().SetVirtualUtc(GameApp::ProtectUTCTime().AddSeconds(3600));
    Restart();
    Wait(0);
    // An hour has passed since the Hat was won, yet its 600 seconds are complete, because they
    // start when it reaches the board.
    EXPECT_EQ(Board().GetMergeItem(A)->boosterItemTime, In(600));
}

TEST_F(BoardProduce, ARefillIsUsedBeforeTheStock)
{
    Put(Middle, Tree), Put(A, Refill);
    Drag(A, Middle);
    // The three taps are served by the refill, so the stock is still full.
    Use(Middle, 3);
    EXPECT_EQ(Count(Fruit), 3);
    EXPECT_EQ(Producer().products.size(), 4u);
    EXPECT_EQ(Count(Refill), 0);
}

// ---- Items that work by themselves

TEST_F(BoardProduce, AnAutomaticProducerFillsItsNeighboursInOrder)
{
    Put(Middle, Sprinkler);
    Wait(1);
    // The order differs from that of a tapped producer: {3, 3} is left out here and filled a
    // minute later, together with {2, 5} and {4, 5}.
    EXPECT_EQ(Board().FindAllItemPos(Tool), (Cells{{2, 4}, {3, 5}, {4, 4}}));
    Use(Middle);
    EXPECT_EQ(Energy(), 100);
    Wait(61);
    EXPECT_EQ(Board().FindAllItemPos(Tool), (Cells{{2, 4}, {2, 5}, {3, 3}, {3, 5}, {4, 4}, {4, 5}}));
}

TEST_F(BoardProduce, OnlyTheProducerThatFliesInWaitsForItsLanding)
{
    Put(C, Sprinkler);
    Board().AddRewardItem({MergeReward::RewardType::MergeItem, 1, Sprinkler}, true, "");
    Board().AddRewardToArea();
    // This call leaves the move in flight until Settle. The first update therefore brings just the
    // three Tools of the Sprinkler on C, and the second adds three for the one that has landed.
    Board().Drag(A, Middle);
    Board().SecondUpdate();
    EXPECT_EQ(Count(Tool), 3);
    Settle();
    Board().SecondUpdate();
    EXPECT_EQ(Count(Tool), 6);
}

TEST_F(BoardProduce, AFactoryWaitsForItsDelayAndForRoom)
{
    Put(A, Factory), Put({1, 1}, Coins);
    Put(C, Factory, 2); // a covered one is not used up
    // The delay is 10 seconds, and nothing has come out yet after 11; from then on a Tool follows
    // with each update. Coins on {1, 1} leave two free cells beside A, and the third Tool comes
    // after the tap, when A turns into Fruit.
    Wait(9), Wait(2);
    EXPECT_EQ(Count(Tool), 0);
    Wait(1), Wait(1);
    EXPECT_EQ(Count(Tool), 2);
    Use(A);
    Wait(1);
    EXPECT_EQ(Count(Tool), 3);
    EXPECT_EQ(At(A), Fruit);
    EXPECT_EQ(At(C), Factory);
}

TEST_F(BoardProduce, ATranslatorTakesOnlyTheMaterialThatItCalled)
{
    Put(Middle, Mill), Put(A, Fruit);
    Tap(Middle);
    // More taps while the material is on its way must not call a second one, so a single action is
    // waiting.
    Board().Tap(Middle), Board().Tap(Middle);
    EXPECT_EQ(Board().Waiting().Size(), 1u);
    // The piece on A changes during the flight, and the Mill leaves the new one alone and stays
    // unused.
    Put(A, Fruit + 4);
    Settle();
    EXPECT_EQ(At(A), Fruit + 4);
    EXPECT_EQ(Count(Tool), 0);

    Put(C, Fruit);
    Use(Middle);
    EXPECT_EQ(Count(Fruit), 0);
    EXPECT_EQ(Count(Tool), 2);
    EXPECT_EQ(At(Middle), Empty);
}

TEST_F(BoardProduce, BoxesHandOutTheirContentForFreeAndGo)
{
    Put(Middle, BingoBox);
    Use(Middle);
    EXPECT_EQ(std::exchange(errors, {}).size(), 1u); // no order to choose from
    AddOrder({{Fruit + 4, 1}});
    Use(Middle, 4);
    EXPECT_EQ(Ids({Count(Fruit + 1), Count(Fruit + 2), At(Middle)}), (Ids{2, 2, Empty}));

    Put(Middle, MaterialBox);
    Use(Middle, 2);
    EXPECT_EQ(Ids({Count(Plank), At(Middle), Energy()}), (Ids{2, Empty, 100}));
}

TEST_F(BoardProduce, GrowingCostsEnergyAndMaterialsAreCollected)
{
    Put(A, Sprout), Put(C, Plank + 1);
    Use(A), Use(C);
    // Growing the Sprout takes 5 energy; the Plank + 1 leaves the board for the material store at
    // no cost.
    EXPECT_EQ(Ids({At(A), At(C), Energy()}), (Ids{Sprout + 1, Empty, 95}));
    EXPECT_EQ(MaterialItemManager::Instance->GetMaterialCount(Plank + 1), 1);
}

// ---- Paying for time

TEST_F(BoardProduce, SkipPricesGrowSlowerThanTheWait)
{
    // Free as long as a free chance is left, so the chances are set to 0 before prices are
    // compared. Ten minutes cost 8 and one minute 2, four times the price for ten times the wait;
    // an end time that is reached or past costs nothing.
    EXPECT_EQ(Board().GetContainerTimePrice(In(600)), 0);
    User().SetFreeCDChance(0);
    for (const auto& [seconds, price] : {std::pair(60, 2), {600, 8}, {3600, 28}, {14400, 78}, {0, 0}, {-5, 0}}) {
        EXPECT_EQ(Board().GetContainerTimePrice(In(seconds)), price) << seconds;
        EXPECT_EQ(Board().GetGiftTimePrice(In(seconds)), price) << seconds;
    }
}

TEST_F(BoardProduce, SkippingAPartBringsTheLaterOnesForward)
{
    const int diamonds = User().Diamond();
    Put(Middle, Tree);
    Tap(Middle);
    // No part is running, so no diamonds are taken; the final balance shows just the 2 of the last
    // call.
    Board().SkipCd(5); // nothing runs
    Use(Middle, 4);
    Wait(20);
    // One diamond more than the player owns: the purchase source is noted, and the parts stay as
    // they are.
    Board().SkipCd(diamonds + 1);
    EXPECT_EQ(GlobalVars::PurchaseSource, "MainGameSkipCd");
    EXPECT_EQ(PartsLeft(), (Ids{40, 100}));

    Board().SkipCd(2);
    // The skipped part had 40 seconds to go, and the later one moves forward by as much: 100 - 40
    // = 60.
    EXPECT_EQ(PartsLeft(), (Ids{60}));
    EXPECT_EQ(Producer().products.size(), 2u);
    EXPECT_EQ(User().Diamond(), diamonds - 2);
}

TEST_F(BoardProduce, AnAdvertHelpsTheProducerThatItWasWatchedFor)
{
    Put(Middle, Tree).containerCdPart = {In(30 * 60), In(60 * 60)};
    Put(A, Tree).containerCdPart = {In(60)};
    const MergeBoard::ItemMark watched = Board().Mark(Middle);
    // Selects the other Tree, so a reduction that followed the selection would hit A instead of
    // the marked piece.
    Tap(A);

    Board().ReduceCd(20, watched);
    EXPECT_EQ(PartsLeft(), (Ids{600, 2400}));
    // The first part has 600 seconds left, less than the 1200 of the advert. It ends, and the
    // later part gains just those 600: 2400 - 600 = 1800.
    Board().ReduceCd(20, watched);
    EXPECT_EQ(PartsLeft(), (Ids{1800}));
    EXPECT_EQ(Board().GetMergeItem(A)->containerCdPart.size(), 1u);
}

TEST_F(BoardProduce, OneGiftUnlocksAtATimeEvenInTheBag)
{
    Put(A, Chest), Put(Middle, Chest);
    Use(A);
    Board().DragToBag(A);
    Restart();
    Use(Middle);
    EXPECT_EQ(LastTip(), "tip_waitforotrherchest");

    // The gift in the bag takes 3600 seconds and is done by now, so the one on Middle may start.
    // Three adverts of 20 minutes cover its whole hour.
    Wait(3601);
    Use(Middle);
    for (int advert = 0; advert < 3; ++advert) {
        EXPECT_TRUE(Board().HasUnlockingGift());
        Board().ReduceGiftTime(20, Board().Mark(Middle));
    }
    Use(Middle, 2);
    EXPECT_EQ(Ids({Count(Fruit), At(Middle)}), (Ids{2, Empty}));

    // The gift from the bag finished its wait there and can be emptied as soon as it is back on
    // the board.
    Board().PushToArea(*ItemBagManager::Instance->GetBagGrid(0));
    Wait(1);
    Use(A);
    EXPECT_EQ(Count(Fruit), 3);
}

TEST_F(BoardProduce, ABubbleSurvivesARestartAndIsBoughtOnce)
{
    PutBubble(A, Fruit + 4);
    Restart();
    Tap(A);
    const int diamonds = User().Diamond();
    Board().KeepBubbleData(Fruit + 4);
    // The second purchase finds no bubble on A any more: one Fruit + 4 and 7 diamonds, not 14.
    Board().BuyBubble(7), Board().BuyBubble(7);
    EXPECT_EQ(Ids({At(A), Count(Fruit + 4), User().Diamond()}), (Ids{Fruit + 4, 1, diamonds - 7}));
}

TEST_F(BoardProduce, ABubbleThatBurstDuringTheAdvertStillGivesItsItem)
{
    PutBubble(A, Fruit + 4);
    Tap(A);
    Board().KeepBubbleData(Fruit + 4);
    // A bubble lasts 60 seconds, so it has turned into Coins before the purchase arrives. The kept
    // data still yields the item, in the gift area because A is taken.
    Wait(61);
    Board().BuyBubble(0);
    EXPECT_EQ(At(A), Coins);
    EXPECT_EQ(GiftArea(), Ids{Fruit + 4});
}

TEST_F(BoardProduce, BubblesCostByKindAfterTheFreeOnes)
{
    EXPECT_EQ(MergeLogic::GetBuyBubblePrice(Fruit / 100, 4), 0);
    // Uses up the free purchases, after which the group decides the price, and within Fruit the
    // level as well: 9 at level 3, 16 at level 4.
    User().SetBubbleFreeTimes(2);
    for (const auto& [id, price] :
         {std::pair(Spark + 2, 10), {PassItem + 4, 3}, {Scissors, 10}, {Fruit + 3, 8 + 1}, {Fruit + 4, 16}})
        EXPECT_EQ(MergeLogic::GetBuyBubblePrice(id / 100, id % 100), price) << id;
}

} // namespace

} // namespace fernhill::tests
