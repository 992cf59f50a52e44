/*
 * Tests of what a drag of one piece onto another does to the board: plain merges, merges into
 * locked cells, producers, gifts, drops, special items and auto-play. A test lays out pieces with
 * Put, whose optional third argument is the lock level, drags, and reads the result back through
 * At, Count and Board(). An id holds its group in id / 100 and its level in id % 100, so a merge
 * of two equal pieces shows up as id + 1. Windows are replaced by filling BoardHub hooks with
 * lambdas, which lets a test hold back an answer and give it later.
 */
#include "game/core/attention/MapPopManager.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/BubbleSettingData.h"
#include "support/BoardTest.h"

namespace fernhill::tests {

namespace {

constexpr Position A{1, 1}, B{4, 4}, C{6, 8};

using BoardMerge = BoardTest;

TEST_F(BoardMerge, FreesAWeakLockAndLoosensTheCoveredNeighbours)
{
    Put(A, Fruit), Put(C, Fruit);
    Put(B, Fruit, 1);
    // The merge on B takes {4, 3} from lock 2 to 1, which also makes Tool Seen. {3, 4} wants
    // player level 30, so it reads 3 after the merge and its Tool + 1 stays Unknown; the lock
    // drops to 1 once the level is reached and the board has been hidden.
    Put({4, 3}, Tool, 2), Put({5, 5}, Tool, 2);
    Put({3, 4}, Tool + 1, 2).openLevel = 30;
    EXPECT_TRUE(Board().CanUnlockGrid(Fruit));

    Drag(A, B);
    EXPECT_EQ(Count(Fruit), 1);
    EXPECT_EQ(Count(Fruit + 1), 1);
    EXPECT_FALSE(Board().CanUnlockGrid(Fruit));
    EXPECT_EQ(Board().GetGridLockLevel({4, 3}), 1);
    EXPECT_EQ(Board().GetGridLockLevel({5, 5}), 2); // diagonal
    EXPECT_EQ(Board().GetGridLockLevel({3, 4}), 3);
    EXPECT_EQ(Board().GetUserMergedInfo(Tool), UserMergeData::Seen);
    EXPECT_EQ(Board().GetUserMergedInfo(Tool + 1), UserMergeData::Unknown);

    SetLevel(30);
    Hide();
    EXPECT_EQ(Board().GetGridLockLevel({3, 4}), 1);
}

TEST_F(BoardMerge, TheThirdKeyFreesTheLowerOnesAndTheyCount)
{
    Put(C, Key + 1, 2);
    Put({0, 0}, Key + 4);
    // Count leaves out locked pieces, so 0 means that Key + 1 is still covered although a higher
    // key lies on the board. Merging two Key + 2 gives Key + 3, and that merge frees it.
    EXPECT_EQ(Count(Key + 1), 0);
    Put(A, Key + 2), Put(B, Key + 2);
    Drag(A, B);
    EXPECT_EQ(Count(Key + 1), 1);
}

TEST_F(BoardMerge, ANewPlayerIsAskedBeforeAnOrderLosesAnItem)
{
    Callback<> confirm;
    BoardHub::Instance->AskMessageBox.Fill([&](const std::string&, Callback<>, Callback<> yes) { confirm = yes; });
    SetLevel(3);
    AddOrder({{Fruit, 1}});
    Put(A, Fruit), Put(B, Fruit, 1);

    // The merge would use up a Fruit that the order wants, so the drag changes nothing until the
    // answer. The first answer finds another piece on A and is ignored; the second finds both
    // pieces as they were and merges them.
    Drag(A, B);
    EXPECT_EQ(At(B), Fruit);
    Put(A, Fruit); // another one by the time of the answer
    confirm();
    EXPECT_EQ(At(B), Fruit);

    Drag(A, B);
    confirm();
    EXPECT_EQ(At(B), Fruit + 1);

    // Tells whether the drag merged at once, without an answer.
    const auto merges = [&](int targetLock) {
        Put(A, Fruit), Put(B, Fruit, targetLock);
        Drag(A, B);
        return At(B) == Fruit + 1;
    };
    EXPECT_TRUE(merges(0)) << "nothing is locked in";
    EXPECT_FALSE(merges(1));
}

TEST_F(BoardMerge, ANewProducerIsFullAndAnnouncedOnce)
{
    std::vector<std::pair<int, bool>> announced;
    BoardHub::Instance->ShowNewContainer.Fill(
        [&](int, int level, bool isFirst) { announced.emplace_back(level, isFirst); });
    const auto merge = [&](int id) {
        Put(A, id), Put(B, id);
        Drag(A, B);
        MapPopManager::Instance->PopWindow();
    };
    // The first pair announces level 1, the second pair of Saplings announces nothing, and the
    // Tree pair announces level 2. The Tree + 1 that is left on B holds a full stock of six.
    merge(Sapling), merge(Sapling), merge(Tree);
    EXPECT_EQ(announced, (std::vector<std::pair<int, bool>>{{1, true}, {2, false}}));
    EXPECT_EQ(Board().GetMergeItem(B)->products.size(), 6u);
}

TEST_F(BoardMerge, AMergedProducerKeepsTheRefillsOfBoth)
{
    constexpr int Mighty = Tree + 5; // above the levels whose stock is kept, too
    // Mighty merges into Mighty + 1, so the top level of the group is raised to that, and both
    // levels borrow the table row of Tree.
    items.groupConfig[Tree / 100].maxLevel = Mighty % 100 + 1;
    items.containerConfig[Mighty] = items.containerConfig[Mighty + 1] = items.containerConfig[Tree];
    for (const int producer : Ids{Tree, Mighty}) {
        for (const bool inBasket : {false, true}) {
            Reset();
            for (const Position cell : {A, B}) {
                Item& half = Put(cell, producer);
                half.refillProducts = {Spark};
                half.prepareProducts = {Tool}; // drawn for the old level
            }
            if (inBasket) {
                // The basket needs its group id and a containerBag entry for the same group. The
                // first drag stores one half, the second merges into it, and GetProducer then
                // finds the producer inside the basket.
                Put(C, Basket).containerBagGroupId = Tree / 100;
                Board().userMergeData.containerBag.push_back({Tree / 100});
                Drag(A, C), Drag(B, C);
            } else {
                Drag(A, B);
            }
            const Item& merged = *Board().GetProducer(*Board().GetMergeItem(inBasket ? C : B));
            EXPECT_EQ(merged.MergeId(), producer + 1);
            EXPECT_EQ(merged.refillProducts, (Ids{Spark, Spark})) << producer << inBasket;
            EXPECT_EQ(std::ranges::count(merged.products, int(Tool)), 0) << producer << inBasket;
        }
    }
}

TEST_F(BoardMerge, GiftsMergeOnlyWhileClosedAndAreLockedAgain)
{
    Put(A, Chest), Put(B, Chest), Put(C, Chest);
    Board().OpenGift(C);
    // Both pieces are Chests, so a merge would show as an empty C.
    Drag(C, B);
    EXPECT_EQ(At(C), Chest);

    Use(A);
    ASSERT_TRUE(Board().HasUnlockingGift());
    // An unlocking that is under way on A does not prevent the merge but ends with it.
    Drag(B, A);
    EXPECT_EQ(At(A), Chest + 1);
    EXPECT_TRUE(Board().GetMergeItem(A)->giftLock);
    EXPECT_FALSE(Board().HasUnlockingGift());
}

TEST_F(BoardMerge, AMergedGiftHoldsWhatItsLevelGivesAndTheProducersOfBoth)
{
    for (const int gift : {Chest, Crate}) {
        Put(A, gift).products = {Sapling, Tool};
        Put(B, gift).products = {Tree, Tool};
        Drag(A, B);
        Ids content = Board().GetMergeItem(B)->products;
        // The order of the content doesn't matter here. Sapling and Tree are carried over, both
        // Tools are dropped, and the two Fruits come from the new level.
        std::ranges::sort(content);
        EXPECT_EQ(content, (Ids{Fruit, Fruit, Sapling, Tree})) << gift;
    }
}

TEST_F(BoardMerge, OpenGiftsKeepWhatIsLeftInThem)
{
    Put(A, Honey).products = {Tool};
    Put(B, Honey).products = {Fruit};
    Drag(A, B);
    EXPECT_EQ(At(B), Honey + 1);
    // Nothing is redrawn for this kind: the Fruit of the target comes first, then the Tool of the
    // dragged piece.
    EXPECT_EQ(Board().GetMergeItem(B)->products, (Ids{Fruit, Tool}));
}

TEST_F(BoardMerge, DropsABubbleThenAPassItemThenCoins)
{
    BubbleSettingData::Instance->config.canGenBubbleGroup.groups = {Fruit / 100};
    MergeCoinSettingData::Instance->items = {{Fruit / 100, 4}};
    BoardHub::Instance->DrawPassItem.Fill([](int) { return PassItem; });
    // Two Fruit + 3 give Fruit + 4, and a bubble of it, which At shows as a negative id, appears
    // when an order wants Fruit + 5. The drops take {3, 4}, {4, 3} and {4, 5} in turn, so without
    // the bubble the other two move up one cell. On a full board the bubble takes A, which the
    // drag has just emptied, the pass item goes to the gift area and no coins appear.
    const auto drops = [&](bool isWanted, bool isFull) {
        Reset();
        if (isWanted)
            AddOrder({{Fruit + 5, 1}});
        Put(A, Fruit + 3), Put(B, Fruit + 3);
        if (isFull)
            FillBoard(Tool);
        Drag(A, B);
        return isFull ? Ids{At(A), GiftArea().at(0), Count(Coins)} : Ids{At({3, 4}), At({4, 3}), At({4, 5})};
    };
    EXPECT_EQ(drops(true, false), (Ids{-(Fruit + 4), PassItem, Coins}));
    EXPECT_EQ(drops(false, false), (Ids{PassItem, Coins, Empty}));
    EXPECT_EQ(drops(true, true), (Ids{-(Fruit + 4), PassItem, 0}));
}

// ---- Special items

TEST_F(BoardMerge, ScissorsAndCameraWorkOnAFullBoard)
{
    Put(A, Scissors), Put(C, Camera), Put(B, Fruit + 3);
    FillBoard(Tool);
    // The used tool makes room for the new piece: the Scissors leave one Fruit + 2 on B and one on
    // A, and the Camera puts its copy of B on C.
    Drag(A, B);
    Drag(C, B);
    EXPECT_EQ(Board().FindAllItemPos(Fruit + 2), (Cells{A, B, C}));
}

TEST_F(BoardMerge, ScissorsMakeTwoNewItemsOfAnOpenGiftAndKeepARefill)
{
    Put(A, Scissors), Put(B, Tree + 1).refillProducts = {Tool, Tool};
    Drag(A, B);
    EXPECT_EQ(Count(Tree), 2);
    EXPECT_EQ(Board().GetMergeItem(B)->refillProducts, (Ids{Tool, Tool}));

    Put(A, Scissors), Put(C, Chest + 1);
    Board().OpenGift(C);
    Drag(A, C);
    EXPECT_EQ(Count(Chest), 2);
    EXPECT_TRUE(Board().GetMergeItem(C)->giftLock);
}

TEST_F(BoardMerge, TheUniversalCardIsUsedUpOnlyWhenConfirmed)
{
    Callback<> confirm;
    BoardHub::Instance->AskUniversalCard.Fill([&](int, int, Callback<> yes) { confirm = yes; });
    Put(A, Card), Put(B, Fruit);
    Drag(A, B);
    Step();
    EXPECT_EQ(Sent("SpecialItem:Use:UniversalCard").first, 1);
    EXPECT_EQ(At(A), Card);

    // The second answer has to do nothing, or B would rise to Fruit + 2 without a card.
    confirm();
    confirm();
    EXPECT_EQ(At(A), Empty);
    EXPECT_EQ(At(B), Fruit + 1);
}

TEST_F(BoardMerge, ADraggedSpecialItemMarksItsTargetsUntilItIsReleased)
{
    struct MarksView final : NullMergeView {
        using NullMergeView::NullMergeView;
        void PlayBlockEffect(Position cell, std::string_view, bool, bool, Completion) override
        {
            shown.push_back(cell);
        }
        void HideBlockEffect(Position cell) override { std::erase(shown, cell); }
        Cells shown;
    };
    // Set before the Reset in the loop so that the board gets a MarksView, which the static_cast
    // below relies on.
    makeView = [] { return std::make_unique<MarksView>(Board().Waiting(), nullptr); };

    // Scissors skip the lowest Fruit, the Camera skips Fruit + 3 and the producer, and a Refill
    // marks just the producer. The locked Tool + 1 is a target for none of them.
    const std::pair<int, Cells> cases[] = {
        {Scissors, {{0, 1}, {0, 2}, {0, 3}}}, {Camera, {{0, 0}, {0, 1}}}, {Refill, {{0, 3}}}, {Card, {}}};
    for (const auto& [special, targets] : cases) {
        Reset();
        Put({0, 0}, Fruit), Put({0, 1}, Fruit + 2), Put({0, 2}, Fruit + 3), Put({0, 3}, Tree), Put({0, 4}, Tool + 1, 1);
        Put(B, special);
        const Cells& shown = static_cast<MarksView&>(Board().View()).shown;
        Board().BeginTouch({B});
        Board().MoveTouch({B});
        EXPECT_EQ(shown, targets) << special;
        Board().EndTouch({});
        EXPECT_EQ(shown, Cells());
    }
}

// ---- Auto-play

TEST_F(BoardMerge, AutoPlayMergesIntoLocksAndSparesWhatOrdersWant)
{
    AddOrder({{Tool, 1}});
    Put({0, 0}, Tool), Put({0, 1}, Tool), Put({0, 2}, Sprout), Put({0, 3}, Sprout);
    Put(A, Fruit, 1), Put(B, Fruit);

    // The free Fruit on B goes into the lock on A. Afterwards GetAutoItems finds no pair although
    // two Tools lie side by side, because the order wants one of them.
    for (int i = 0; i < 2; ++i) {
        Board().DoMergeOne();
        run->Run(0.5);
    }
    EXPECT_EQ(At(A), Fruit + 1);
    EXPECT_EQ(Count(Tool), 2);
    Position a, b;
    EXPECT_FALSE(Board().GetAutoItems(a, b));
}

TEST_F(BoardMerge, AHeldProducerKeepsProducingInDevelopMode)
{
    const bool wasDevelopMode = GameApp::DevelopMode();
    // The mode is static and would leak into later tests, so it is put back at the end. The checks
    // are EXPECT and not ASSERT, which would return before that.
    GameApp::SetDevelopMode(true);
    Put(B, Tree + 1);
    Board().BeginTouch({B});
    run->Run(0.8);
    EXPECT_EQ(Count(Fruit), 0);
    run->Run(1);
    const int made = Count(Fruit);
    EXPECT_GE(made, 2);
    Board().EndTouch({B});
    run->Run(1);
    EXPECT_EQ(Count(Fruit), made);
    GameApp::SetDevelopMode(wasDevelopMode);
}

} // namespace

} // namespace fernhill::tests
