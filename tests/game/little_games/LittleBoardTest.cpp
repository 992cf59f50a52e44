/*
 * Plays on the little board of a game with its own energy: merging, producing, refilling, gifts,
 * bubbles, the queue of waiting items and the change to and from the main board. Tests lay items
 * straight onto cells, tap or drag them, move the clock and then read cells, queue and energy.
 * Those that change the item tables run Reset, Start and Enter again, and those that write into
 * the archive relaunch, so that the board is built from the new data.
 */
#include "game/core/tables/BubbleSettingData.h"
#include "game/little_games/LittleGameTest.h"

namespace fernhill::tests {

namespace {

constexpr Position A{0, 0}, B{1, 0}, Middle{3, 4};

class LittleBoard : public LittleGameTest {
protected:
    LittleBoard()
    {
        // The game has to be in the table before Start creates the manager, and Enter needs the
        // game which that manager has chosen.
        AddGame("Forest").heartType = HeartType::Local;
        MergeData::ContainerItem& shower = items.containerConfig[Sprinkler];
        shower.autoCdPrice = 10;
        Reset();
        Start();
        Enter();
    }
    static int OwnEnergy() { return Fair().Heart->HeartCount(); }
    // The filler is one level above what the Sprinkler makes, so it doesn't count as
    // LittleCount(Tool).
    static void FillLittle()
    {
        while (Little().HasEmptyPos())
            Lay(Little().GetEmptyAreaPos(), Tool + 1);
    }
    static int LittleCount(int mergeId) { return Little().GetAreaItemCount(mergeId); }
};

TEST_F(LittleBoard, PlaysWithItsOwnEnergyAndFillsTheBook)
{
    const int energy = Energy();
    Lay(Middle, Tree);
    Use(Middle, 2);
    // Two uses cost 2 of the 100 points of this game, and the main energy stays as it was.
    EXPECT_EQ(std::pair(Energy(), OwnEnergy()), std::pair(energy, 98));
    EXPECT_EQ(Little().FindAllItemPos(Fruit), (Cells{{2, 4}, {3, 3}}));

    Little().Drag({2, 4}, {3, 3});
    EXPECT_EQ(On({3, 3}), Fruit + 1);
    // wasKnown was noted while the item was being made, so it is still false although the book
    // lists the item by now.
    EXPECT_FALSE(Fair().wasKnown);
    EXPECT_EQ(Board().GetUserMergedInfo(Fruit + 1), UserMergeData::Obtained);

    Lay(A, Spark);
    Use(A);
    EXPECT_EQ(On(A), Empty);
    // A Spark pays its 5 into the main energy, even on a board that plays with its own.
    EXPECT_EQ(std::pair(Energy(), OwnEnergy()), std::pair(energy + 5, 98));

    Fair().Heart->SetHeartCount(0);
    Use(Middle);
    // The two fruits from before were merged, so a single one here would mean that the tree worked
    // without energy.
    EXPECT_EQ(LittleCount(Fruit), 0);
}

TEST_F(LittleBoard, HolesTakeNothing)
{
    // A lock level of -1 makes the cell a hole. It is written into the archive, so the board has
    // to be loaded again to know it.
    Fair().AreaArchive.mergeItems(B.x, B.y).emplace().lockLevel = -1;
    Relaunch();
    Enter();
    EXPECT_EQ(Little().GetEmptyAreaPos(), A);
    Lay(A, Sprinkler);
    Step();
    EXPECT_EQ(LittleCount(Tool), 2); // beside the hole: below, and below to the right
    Little().Drag(A, B);
    EXPECT_EQ(On(A), Sprinkler);
    Little().Tap(B);
    // Neither dropping on the hole nor tapping it may take the selection away from the Sprinkler.
    EXPECT_EQ(Little().SelectPos(), A);
}

TEST_F(LittleBoard, AutomaticProducersGetOneChargeAfterTheOther)
{
    Lay(A, Sprinkler);
    Step();
    // A corner cell has three neighbours, and each gets a Tool.
    EXPECT_EQ(LittleCount(Tool), 3);
    EXPECT_EQ(LittleMergeLogic::GetAutoSkipPrice(*Little().GetMergeItem(A)), 9);
    for (const Position cell : Little().FindAllItemPos(Tool))
        Little().ClearCell(cell);
    Pass(61);
    // After 61 seconds one charge is back, not all three. The relaunch doesn't stop the refilling,
    // and 120 seconds more bring the other two.
    EXPECT_EQ(LittleCount(Tool), 1);
    Relaunch();
    Enter();
    Pass(120);
    EXPECT_EQ(LittleCount(Tool), 3);
    Use(A); // never by a tap
    EXPECT_EQ(OwnEnergy(), 100);
}

TEST_F(LittleBoard, AProducerThatLiesThereWithoutStockIsFilled)
{
    constexpr Position Far{5, 7};
    // These producers are put into the archive without any products, so loading has to stock them:
    // the Tree gets products, and the Sprinkler can work at once.
    for (const auto& [cell, producer] : {std::pair(A, Sprinkler), {Far, Tree}})
        Fair().AreaArchive.mergeItems(cell.x, cell.y).emplace(producer / 100, producer % 100);
    Relaunch();
    Enter();
    Step();
    EXPECT_FALSE(Little().GetMergeItem(Far)->products.empty());
    EXPECT_EQ(LittleCount(Tool), 3);
    EXPECT_EQ(Board().GetUserMergedInfo(Sprinkler), UserMergeData::Obtained);
}

TEST_F(LittleBoard, SmallProducersLoseNothingInAMerge)
{
    Lay(A, Tree).products.resize(1);
    Lay(B, Tree).products.resize(3);
    Little().Drag(A, B);
    EXPECT_EQ(Little().GetMergeItem(B)->products.size(), 9u); // 3, and the 6 of the new level
}

TEST_F(LittleBoard, WhatStartsEmptyFillsBeforeItIsUsedUp)
{
    MergeData::ContainerItem& barn = items.containerConfig[Tree + 1];
    barn.overType = MergeData::ContainerItem::OverType::Destory;
    barn.emptyInit = true;
    barn.cdPart = 1;
    Reset();
    Start();
    Enter();
    Lay(A, Tree), Lay(B, Tree);
    Little().Drag(A, B);
    Use(B, 6);
    // The barn begins empty, and being empty must not count as used up, or it would vanish at the
    // first taps. After the refill its 6 fruits come out, and then it goes.
    EXPECT_EQ(std::pair(LittleCount(Fruit), On(B)), std::pair(0, Tree + 1));
    Pass(121);
    Use(B, 6);
    EXPECT_EQ(std::pair(LittleCount(Fruit), On(B)), std::pair(6, Empty));
}

TEST_F(LittleBoard, LargeProducersStartAnewButKeepBothRefills)
{
    items.groupConfig[Tree / 100].maxLevel = 6;
    // Level 5 and the level it merges into both need an entry; they borrow that of the Tree.
    items.containerConfig[Tree + 4] = items.containerConfig[Tree + 5] = items.containerConfig[Tree];
    Reset();
    Start();
    Enter();
    Lay(A, Tree + 4).refillProducts = {Tool}, Lay(B, Tree + 4).refillProducts = {Tool};
    Little().Drag(A, B);
    // The merged producer has a new stock of 4 and no sum of the two, while the refills of both
    // are put together.
    EXPECT_EQ(Little().GetMergeItem(B)->products.size(), 4u);
    EXPECT_EQ(Little().GetMergeItem(B)->refillProducts, (Ids{Tool, Tool}));
}

TEST_F(LittleBoard, MergedGiftsAreClosedAndFilledAnew)
{
    // The contents are replaced by Tools, so the fruits found after the merge show that the new
    // gift was filled from the table.
    Lay(A, Chest).products = {Tool}, Lay(B, Chest).products = {Tool};
    Use(A);
    EXPECT_TRUE(Little().StartUnlockGift());
    Little().SetSelectPos(B, false);
    EXPECT_FALSE(Little().StartUnlockGift()); // one at a time

    Little().Drag(A, B);
    // The first gift was already opening, but the merged one is locked again and has to be started
    // anew.
    EXPECT_TRUE(Little().GetMergeItem(B)->giftLock);
    EXPECT_EQ(Little().GetMergeItem(B)->products, (Ids{Fruit, Fruit}));
    EXPECT_TRUE(Little().StartUnlockGift());
    EXPECT_EQ(LittleMergeLogic::GetTimePrice(Little().GetMergeItem(B)->giftCd), 72);
    Pass(1801);
    Little().ReduceGiftTime(20, Little().Mark(B)); // an advert opens it in its last half hour
    EXPECT_EQ(Little().GetMergeItem(B)->giftCd, 0);
    Use(B, 2);
    EXPECT_EQ(LittleCount(Fruit), 2);
    EXPECT_EQ(On(B), Empty);
}

TEST_F(LittleBoard, OnAFullBoardTapsAreRefusedAndABurstsRestIsPlayedLater)
{
    Lay(A, Pinata);
    FillLittle();
    Use(A);
    EXPECT_EQ(On(A), Pinata);
    EXPECT_EQ(OwnEnergy(), 100);

    Little().ClearCell(Middle);
    Use(A);
    EXPECT_EQ(On(A), Empty);
    EXPECT_EQ(On(Middle), Fruit);
    // The burst gives 4 items and finds one free cell: the fruit takes it, and the three tickets
    // wait. The Pinata costs 1 energy, as a single use does.
    EXPECT_EQ(Waiting(), (Ids{Ticket, Ticket, Ticket}));
    EXPECT_EQ(Fair().bursts, 1);
    EXPECT_EQ(OwnEnergy(), 99);

    EXPECT_TRUE(Little().AddBallBubbleToArea());
    // The cell the Pinata left took the first ticket, so the board is full again and the second
    // one has to stay in the queue.
    EXPECT_FALSE(Little().AddBallBubbleToArea());
    EXPECT_EQ(On(A), Ticket);
    EXPECT_EQ(Waiting().size(), 2u);
}

TEST_F(LittleBoard, ACatchNeedsAFreeCellButTakesNone)
{
    Fair().catcher = Tree;
    Lay(A, Tree);
    FillLittle();
    Use(A);
    // The catch would need no cell, yet a full board refuses the tap before anything is caught.
    EXPECT_EQ(Fair().caught, Ids());
    Little().ClearCell(Middle);
    Use(A, 2);
    EXPECT_EQ(Fair().caught, (Ids{Fruit, Fruit}));
    EXPECT_EQ(On(Middle), Empty);
    EXPECT_EQ(OwnEnergy(), 98);
}

TEST_F(LittleBoard, SweptItemsComeBackLastFirstOnOneTap)
{
    Lay(A, Tool), Lay({0, 1}, Fruit), Lay({0, 2}, Ticket), Lay({0, 3}, Fruit, 2);
    Item bubble;
    // A bubble is an item with the id of its content in rewardFromId and the end of its time in
    // rewardCd, as UTC ticks.
    bubble.rewardFromId = Tree;
    bubble.rewardCd = GameApp::ProtectUTCTime().AddSeconds(60).ticks;
    Little().SetMergeItem(Middle, bubble);
    // Sweeps the board except for the ticket at the given cell. The locked fruit stays as well,
    // and the bubble turns into Coins, which join the queue.
    Little().TryMoveItemToBallBubble({0, 2});
    EXPECT_TRUE(Little().IsTouchLocked());
    EXPECT_EQ(On(Middle), Coins);
    run->Run(0.6);
    EXPECT_FALSE(Little().IsTouchLocked());
    EXPECT_EQ(Waiting(), (Ids{Coins, Fruit, Tool}));
    EXPECT_EQ(On({0, 2}), Ticket);

    EXPECT_TRUE(Little().AddBallBubbleToArea());
    EXPECT_EQ(Waiting(), Ids());
    // What was swept last comes back first, into the first free cells. The kept ticket and the
    // locked fruit hold {0, 2} and {0, 3}, so the Tool lands on {0, 4}.
    EXPECT_EQ(std::tuple(On({0, 0}), On({0, 1}), On({0, 4})), std::tuple(Coins, Fruit, Tool));
}

TEST_F(LittleBoard, MergesMayLeaveTheSameItemInABubble)
{
    BubbleSettingData::ConfigGroup& config = BubbleSettingData::Instance->config_b;
    config.canGenBubbleGroup.groups = {Fruit / 100};
    config.bubbleExistTime = 60;
    constexpr int Merged = Fruit + 4;
    Lay(A, Merged - 1), Lay(B, Merged - 1);
    Little().Drag(A, B);
    // The merge into B frees A, and the bubble with a second copy appears there.
    EXPECT_EQ(On(A), -Merged);

    Little().Drag(A, B); // bubbles change places
    EXPECT_EQ(On(B), -Merged);
    Little().SetSelectPos(B, false);
    // Remembers the content for the time of the advert. The bubble is gone after 61 seconds, but
    // the item can still be bought and goes into the queue.
    Little().KeepBubbleData(Merged);
    Pass(61); // it bursts while its advert runs
    EXPECT_EQ(On(B), Coins);
    Little().BuyBubble(0);
    EXPECT_EQ(Waiting(), Ids{Merged});
}

TEST_F(LittleBoard, BubblesLastEquallyLongInAllTimeZones)
{
    BubbleSettingData::Instance->config_b.bubbleExistTime = 60;
    for (const int hours : {-8, 0, 8}) {
        SCOPED_TRACE(hours);
        // The UTC time stays the same and only the local offset changes, so an end measured in
        // local time would be hours off.
        Frame::Current().Time().UseVirtualTime(GameApp::ProtectUTCTime(), TimeSpan::Seconds(3600.0 * hours));
        Item bubble;
        bubble.rewardFromId = Fruit;
        bubble.rewardCd = GameApp::ProtectUTCTime().AddSeconds(60).ticks;
        Little().SetMergeItem(Middle, bubble);
        Pass(50);
        EXPECT_EQ(On(Middle), -Fruit);
        Pass(11);
        EXPECT_EQ(On(Middle), Coins);
    }
}

TEST_F(LittleBoard, ShowsAndHidesWithoutDisturbingTheMainBoard)
{
    EXPECT_EQ(MergeBoard::Playing(), &Little());
    Fair().ExitGame();
    Fair().EnterGame(); // while it is still hiding
    // Entering during the hiding doesn't take effect at once; Settle runs the postponed steps.
    EXPECT_FALSE(Little().IsPlaying());
    Settle();
    EXPECT_TRUE(Little().IsPlaying());

    Fair().ExitGame();
    Settle();
    Show();
    EXPECT_EQ(MergeBoard::Playing(), &Board());
    // Ending the game removes its board but must leave the main board playing.
    Games().Settlement({});
    EXPECT_TRUE(Board().IsPlaying());
    EXPECT_FALSE(LittleMergeLogic::Instance);
}

} // namespace

} // namespace fernhill::tests
