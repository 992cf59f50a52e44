/*
 * Tests of how orders are covered, handed in and hinted at, and of pieces that are set aside for
 * buildings and the car. The fixture is itself the board's panels: the board calls it to show a
 * flight or to report a tap on a wanted piece, and it notes the flight as text or passes the tap
 * on to FinishTask. Flights for the car leave a completion behind, which runs when the test lets
 * them land. The hint tests change the position a little between two questions, so that the
 * difference in the answers shows which piece mattered.
 */
#include "game/core/app/hubs/OrderHub.h"
#include "support/BoardTest.h"

namespace fernhill::tests {

namespace {

constexpr Position A{1, 1}, B{4, 4}, C{6, 8};
using State = MergeLogic::MergeLogicState;

// Notes the flights that the board asks for.
class BoardOrders : public BoardTest, public MergePanels {
protected:
    BoardOrders()
    {
        // The hook hands out this fixture, so the board's calls end up in the overrides below.
        BoardHub::Instance->Panels.Fill([this] { return this; });
    }

    // Entry 1 taken from cell {4, 4} as the final piece is noted as "1 from 4, last": the text
    // holds just the x of the cell, so cells that differ only in y look the same.
    void PlayCollect(int entry, const TaskItemPtr&, Position cell, bool fromBag, bool isLast) override
    {
        flights.push_back(Format("{0} from {1}{2}", entry, fromBag ? "bag" : ToText(cell.x), isLast ? ", last" : ""));
    }
    // The completion is kept instead of run, so the test can look at the board while the pieces
    // are still flying.
    void PlayCarCollect(int slot, int, Position, Completion onComplete) override
    {
        flights.push_back(Format("car {0}", slot));
        landings.Add(std::move(onComplete));
    }
    // Takes the first order of the list, which therefore must not be empty.
    bool OnClickCollect(const std::vector<TaskItemPtr>& orders) override { return Board().FinishTask(orders.front()); }
    void TrySortItem() override {}
    void OnTaskRemoveRefreshTask() override {}

    std::vector<std::string> flights;
    CompletionQueue landings;
};

TEST_F(BoardOrders, AnOrderIsCoveredByAsManyFreePiecesAsItWants)
{
    const std::vector<MergeTask::CollectItem> threeFruit[] = {{{Fruit, 3}}, {{Fruit, 1}, {Fruit, 2}}};
    for (const auto& wants : threeFruit) {
        Reset();
        const TaskItemPtr order = AddOrder(wants);
        // The locked Fruit on C doesn't count, so two of three are there: the Fruit is wanted, but
        // the order can't be finished, and the failed attempt takes nothing.
        Put(A, Fruit), Put(B, Fruit), Put(C, Fruit, 1);
        EXPECT_TRUE(Board().CanCollect(Fruit));
        EXPECT_FALSE(Board().CanFinishTask(Fruit));
        EXPECT_FALSE(Board().FinishTask(order));
        EXPECT_EQ(Count(Fruit), 2);

        Put({0, 0}, Fruit);
        EXPECT_TRUE(Board().CanFinishTask(Fruit));
        order->level = 21;
        // The level was changed behind the board's back, and this call makes it work out again
        // which orders count. At level 21 this one no longer does.
        Board().OnItemCountChange();
        EXPECT_FALSE(Board().CanCollect(Fruit));
        EXPECT_FALSE(Board().FinishTask(order));
    }
}

TEST_F(BoardOrders, HandingInTakesFromTheBoardFirstAndPaysOnce)
{
    int released = 0;
    OrderHub::Instance->ReleasePortrait.Fill([&](int) { ++released; });
    for (const int id : {Tool, Fruit}) {
        Put(A, id);
        Board().DragToBag(A);
    }
    Put(A, Fruit), Put(B, Fruit), Put(C, Fruit);
    const TaskItemPtr order = AddOrder({{Tool, 1}, {Fruit, 2}});
    const int stars = User().Star();

    EXPECT_TRUE(Board().FinishTask(order));
    // The Fruit entry is filled from A and B although the bag holds a Fruit too; the Tool exists
    // only in the bag and comes from there.
    EXPECT_EQ(flights, (std::vector<std::string>{"1 from 1", "1 from 4, last", "0 from bag"}));
    Put(A, Tool);
    EXPECT_FALSE(Board().FinishTask(order));
    // Count includes the bag: the two Fruits are the one on C and the one in the bag. The second
    // attempt failed despite a new Tool, so the stars and the portrait came once.
    EXPECT_EQ(Ids({User().Star() - stars, Count(Fruit), At(C), released}), (Ids{10, 2, Fruit, 1}));
}

TEST_F(BoardOrders, ATapOnAnItemFinishesTheFirstCoveredOrderThatWantsIt)
{
    // The rewards 1, 2 and 4 have a different sum for each set of finished orders, so a gain of 2
    // proves that just the second one was paid. The first still lacks its Tool.
    AddOrder({{Fruit, 1}, {Tool, 1}}, 1), AddOrder({{Fruit, 1}}, 2), AddOrder({{Fruit, 1}}, 4);
    const int stars = User().Star();
    Put(A, Fruit);
    Use(A);
    EXPECT_EQ(User().Star() - stars, 2);
    EXPECT_FALSE(Board().SelectPos().IsAvailable());
}

TEST_F(BoardOrders, TheWaitingCarCountsAsAnOrder)
{
    // Static because the hook returns a span, which doesn't own the array.
    static const MergeReward needs[] = {{MergeReward::RewardType::MergeItem, 2, Fruit}};
    BoardHub::Instance->CarNeeds.Fill([] { return std::span(needs); });
    Put(A, Fruit);
    EXPECT_TRUE(Board().IsTaskItem(Fruit / 100, 0));
    EXPECT_FALSE(Board().CanFinishTask(Fruit));
    Put(B, Fruit);
    EXPECT_TRUE(Board().CanFinishTask(Fruit));
}

// ---- Reserved items

TEST_F(BoardOrders, ReservedItemsAreSafeAcrossARestartAndGoWhenTheBoardIsShown)
{
    Put(A, Fruit), Put(B, Fruit);
    FillBoard(Coins);
    Hide();
    EXPECT_EQ(Board().GetItemNumOnGrid(Fruit, 1), 1);
    // The first call has claimed one Fruit, so asking for five finds just the other one.
    EXPECT_EQ(Board().GetItemNumOnGrid(Fruit, 5), 1);
    // Three is more than the two that were claimed, and A ends up unreserved. The call with 2
    // reserves both, which the checks after the restart rely on.
    Board().UseMergeItemByMapBuilding(3);
    EXPECT_FALSE(Board().IsReserved(A));
    Board().UseMergeItemByMapBuilding(2);

    Restart();
    EXPECT_FALSE(Board().RemoveItemByBingo(Fruit));
    Board().AddRewardItem({MergeReward::RewardType::MergeItem, 1, Hat}, true, "");
    Drag(A, B);
    EXPECT_FALSE(Board().FinishTask(AddOrder({{Fruit, 1}})));
    EXPECT_EQ(Count(Fruit), 2);

    // The reserved pieces leave once the shown board has run for a moment. The second restart
    // proves that the reservation went with them, since a new Fruit on A stays.
    run->Run(0.7);
    EXPECT_EQ(Count(Fruit), 0);
    EXPECT_EQ(Board().GetState(), State::Running);
    Put(A, Fruit);
    Restart();
    run->Run(0.7);
    EXPECT_EQ(At(A), Fruit);
}

TEST_F(BoardOrders, TheCarsActionRunsWhateverIsLeftOfItsItems)
{
    for (const Cells& emptied : {Cells{}, Cells{B}, Cells{A, B}}) {
        Reset();
        Put(A, Fruit), Put(B, Fruit);
        Board().GetItemNumOnGrid(Fruit, 2);
        Board().UseMergeItemByMapMaterialCar();
        for (const Position cell : emptied)
            Board().ClearCell(cell);

        int started = 0;
        Board().SetState(State::MapBuildingUseMergeItem, [&] { ++started; });
        run->Run(1);
        // One flight starts for each piece that is still there, and exchange empties the list for
        // the next round.
        EXPECT_EQ(std::exchange(flights, {}).size(), 2 - emptied.size());
        // With both pieces gone there is no landing to wait for, so the action has run already;
        // otherwise it runs when the flights land, and once even if there are two.
        EXPECT_EQ(started, emptied.size() == 2);
        landings.RunAll();
        EXPECT_EQ(started, 1);
        EXPECT_EQ(Board().GetState(), State::Running);
    }
}

// ---- Hints

TEST_F(BoardOrders, MergeHintsSpareOrderItemsAndPointAtLocksOnlyForNewPlayers)
{
    using Pairs = std::vector<MergeLogic::CellPair>;
    AddOrder({{Tool + 1, 1}});
    Put({0, 0}, Tool + 1), Put({0, 1}, Tool + 1), Put({0, 2}, Tool + 3), Put({0, 3}, Tool + 3);
    Put({0, 4}, Sapling), Put({0, 5}, Sapling);
    Put(A, Fruit, 1), Put(B, Fruit);
    const MergeLogic::CellPair saplings{Position{0, 4}, Position{0, 5}};

    // The Tool + 1 pair is left out because the order wants one. At level 5 the pair of B and the
    // locked A is added in front, with the free piece first, but not when the argument is true.
    EXPECT_EQ(Board().GetMergeItemPos(false), Pairs{saplings});
    SetLevel(5);
    EXPECT_EQ(Board().GetMergeItemPos(false), (Pairs{{B, A}, saplings}));
    EXPECT_EQ(Board().GetMergeItemPos(true), Pairs{saplings});
}

TEST_F(BoardOrders, TheProducerHintStopsAtAnOrdersFirstOwnedEntry)
{
    Put(A, Tree), Put(B, Tree), Put(C, Tool);
    AddOrder({{Tool, 1}, {Fruit + 2, 1}});
    // The Tool on C covers the first entry, and the search ends there without looking at Fruit +
    // 2. Once it is gone, one of the two Trees is named.
    EXPECT_EQ(Board().GetContainerHelpPos(true), Cells());
    Board().ClearCell(C);
    EXPECT_EQ(Board().GetContainerHelpPos(true), Cells{A});
    HeartManager::Instance->SetHeartCount(0);
    EXPECT_EQ(Board().GetContainerHelpPos(false), Cells());
}

TEST_F(BoardOrders, BubbleHintsPairABubbleWithTheItemThatItHelps)
{
    PutBubble(C, Fruit);
    Put(A, Fruit, 1);
    // The bubble would open the lock on A. A free Fruit on B can do that as well, so the hint
    // goes; the other hint needs an order for the merged Fruit + 1.
    EXPECT_EQ(Board().GetOpenBubbleTipPos(), (MergeLogic::CellPair{A, C}));
    Put(B, Fruit);
    EXPECT_FALSE(Board().GetOpenBubbleTipPos());
    EXPECT_FALSE(Board().GetMergeBubbleTipPos());
    AddOrder({{Fruit + 1, 1}});
    EXPECT_EQ(Board().GetMergeBubbleTipPos(), (MergeLogic::CellPair{B, C}));
}

TEST_F(BoardOrders, TheWayToAnItemLeadsToItsProducerOrToWhatWouldBecomeOne)
{
    Put(A, Sapling);
    EXPECT_EQ(Board().GetTipPosition(Fruit + 2), Cells());
    Put(B, Sapling, 1);
    // A single Sapling leads nowhere, but a locked second one completes the pair. Later the Tree
    // is named instead, along with the Fruit + 1 pair that would merge into the goal.
    EXPECT_EQ(Board().GetTipPosition(Fruit + 2), (Cells{A, B}));
    Put(C, Tree), Put({0, 0}, Fruit + 1), Put({0, 1}, Fruit + 1, 1);
    EXPECT_EQ(Board().GetTipPosition(Fruit + 2), (Cells{C, {0, 0}, {0, 1}}));
}

TEST_F(BoardOrders, OfSeveralProducersTheWayLeadsToTheOneOnTheBoard)
{
    for (const int producer : {Tree, Pinata, Sack}) { // in this order they are listed
        Reset();
        Put(A, producer);
        EXPECT_EQ(Board().GetTipPosition(Fruit), Cells{A}) << producer;
    }
}

TEST_F(BoardOrders, TheWayToAnItemLeadsToNoProducerThatIsTooLowForIt)
{
    // Tool now comes from Tree + 1 but not from Tree, so one Tree is no way to Tool + 1.
    items.containerConfig[Tree + 1].products.push_back({Tool, 1});
    Reset();
    Put(A, Tree);
    EXPECT_EQ(Board().GetTipPosition(Tool + 1), Cells());
    Put(B, Tree);
    EXPECT_EQ(Board().GetTipPosition(Tool + 1), (Cells{A, B})); // merged, they give it
    Put({0, 0}, Tree), Put({0, 1}, Tree);
    EXPECT_EQ(Board().GetTipPosition(Tool + 1).size(), 4u) << "enough for two of the top level";
    Put(C, Tree + 1);
    EXPECT_EQ(Board().GetTipPosition(Tool + 1), Cells{C});
}

TEST_F(BoardOrders, TheWayToAnItemEndsInACircleOfProducers)
{
    // Tree gives Sack and Sack gives Sapling, whose merges lead back to Tree. The search has to
    // end although the board is empty and the tables go round.
    items.containerConfig[Tree].products.push_back({Sack, 1});
    items.containerConfig[Sack].products.push_back({Sapling, 1});
    Reset();
    EXPECT_EQ(Board().GetTipPosition(Fruit), Cells());
}

} // namespace

} // namespace fernhill::tests
