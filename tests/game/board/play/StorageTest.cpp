/*
 * Moves items between board cells, the gift area, the bag, baskets, the producer store and the
 * material stock, and sells or restores them. A test places items with Put, acts through Board()
 * calls or the Drag, Tap and Use helpers, then compares cells, counts and the GiftArea() list. A
 * Restart() in between shows what the save carries over. The two sale tables call Reset() for each
 * case, so that no case sees the items of the one before.
 */
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/tables/BoardTables.h"
#include "support/BoardTest.h"

namespace fernhill::tests {

namespace {

constexpr Position First{0, 0}, A{1, 1}, B{4, 4}, C{6, 8};
// An item id is its group times 100 plus its level, so the division drops the level and Tree % 100
// gives it back.
constexpr int TreeGroup = Tree / 100;

class BoardStorage : public BoardTest {
protected:
    static void Give(int mergeId, int count = 1)
    {
        Board().AddRewardItem({MergeReward::RewardType::MergeItem, count, mergeId}, true, "Test");
    }
    // A basket is two things tied by a group id: an item on the board and an entry in the save.
    // The result refers to that entry, so a test that changes it changes the basket the board
    // works with.
    static UserMergeData::ContainerBag& PutBasket(Position cell)
    {
        Put(cell, Basket).containerBagGroupId = TreeGroup;
        return Board().userMergeData.containerBag.emplace_back(UserMergeData::ContainerBag{TreeGroup});
    }
};

TEST_F(BoardStorage, TheGiftAreaGivesBasketsFirstThenTheNewest)
{
    Put(C, Sapling); // a chain for the basket
    Give(Fruit), Give(Basket), Give(Tool, 2);
    MergeReward filled(MergeReward::RewardType::MergeItem, 1, Tree);
    filled.products = {{Tool + 2, 1}};
    Board().AddRewardItem(filled, true, "");
    // The newest gift stands in front, but the Basket passes them all although it came second.
    EXPECT_EQ(GiftArea(), (Ids{Basket, Tree, Tool, Tool, Fruit}));

    Board().AddRewardToArea(), Board().AddRewardToArea();
    EXPECT_EQ(At(First), Basket);
    EXPECT_EQ(Board().GetMergeItem({0, 1})->products, Ids{Tool + 2});
    FillBoard(Coins);
    // A refused push must leave the queue as it was, or the item would be lost.
    EXPECT_FALSE(Board().AddRewardToArea());
    EXPECT_EQ(GiftArea(), (Ids{Tool, Tool, Fruit}));
}

TEST_F(BoardStorage, ABasketFromTheGiftAreaTakesTheProducersOfTheNewestChainInUse)
{
    auto& chains = ChainSettingData::Instance->chainTree;
    // The added chain goes in front of the table's own, and its Sprinkler is on the board too, so
    // the basket has a choice. It must take the group of the Sapling, which comes later in the
    // table.
    chains.insert(chains.begin(), 1, {})->containerGroupId = Sprinkler / 100;
    Reset();
    Put(C, Sprinkler), Put(A, Sapling);
    Give(Basket);
    Board().AddRewardToArea();
    Restart();
    Drag(A, First);
    EXPECT_EQ(At(A), Empty);
    EXPECT_EQ(Board().GetProducer(*Board().GetMergeItem(First))->MergeId(), Sapling);
}

TEST_F(BoardStorage, HatsPushOutTheCheapestItemsAndTheRestWaits)
{
    AddOrder({{Tool + 3, 1}});
    Put(First, Tool), Put(A, Fruit + 3), Put(B, Fruit + 1);
    FillBoard(Coins);
    Give(Hat, 5);
    // Three of the five hats take the cells of Tool, Fruit + 3 and Fruit + 1, whose items move to
    // the gift area. The Coins stay, and the last two hats wait.
    EXPECT_EQ(Board().FindAllItemPos(Hat), (Cells{First, A, B}));
    EXPECT_EQ(GiftArea(), (Ids{Hat, Hat, Tool, Fruit + 3, Fruit + 1}));
}

TEST_F(BoardStorage, ItemsInTheBagKeepTheirStateAndStillCount)
{
    Put(A, Tree), Put(B, Fruit), Put(C, Tool);
    Use(A);
    for (const Position cell : {A, B, C})
        Board().DragToBag(cell);
    EXPECT_EQ(Ids({At(A), At(B), At(C), Count(Tree)}), (Ids{Empty, Empty, Tool, 1})); // two slots

    Restart();
    EXPECT_TRUE(Board().PushToArea(*ItemBagManager::Instance->GetBagGrid(0)));
    EXPECT_EQ(Board().GetMergeItem(First)->products.size(), 3u);
    FillBoard(Coins);
    EXPECT_FALSE(Board().PushToArea(*ItemBagManager::Instance->GetBagGrid(1)));

    // The push above emptied slot 0, so what refuses the Tool now is the level at which the bag
    // opens.
    ItemBagConfig::Instance->openLevel = 21;
    Board().DragToBag(C);
    EXPECT_EQ(At(C), Tool);
}

TEST_F(BoardStorage, ItemsOfNewerContentWaitInTheSaveUntilTheTablesKnowThem)
{
    constexpr int Kite = 9900, Lantern = 9800;
    // Copied before the two groups are added, so a restart with it meets saved ids that its tables
    // don't know.
    const MergeData older = items;
    items.groupConfig[Kite / 100].maxLevel = items.groupConfig[Lantern / 100].maxLevel = 3;
    const MergeData newer = items;
    Reset();
    Put(First, Kite + 1), Put(A, Kite + 2), Put(B, Fruit);
    Put(C, Lantern, 1); // not the player's yet
    Board().DragToBag(A);
    Give(Lantern + 3);
    UserMergeData::ContainerBag& basket = PutBasket({5, 5});
    basket.mergeItemList = {Item(Kite / 100, 3)};
    Put({2, 0}, Crate).products = {Lantern, Fruit};
    Put({3, 0}, Crate).products = {Lantern + 1};

    // Each content is loaded twice, because a second save and load must neither lose the waiting
    // items nor give them out again.
    for (const MergeData& content : {older, older, newer, newer}) {
        items = content;
        Restart();
        const bool isKnown = content.groupConfig.Contains(Kite / 100);
        // They arrive in the gift area, not where they were: from the bag, the cell First, the two
        // crates, the basket and the gift area. The locked Lantern at C is dropped; otherwise
        // Lantern would be listed twice.
        EXPECT_EQ(GiftArea(), isKnown ? (Ids{Kite + 2, Kite + 1, Lantern, Lantern + 1, Kite + 3, Lantern + 3}) : Ids{});
        EXPECT_EQ(Ids({At(First), At(B), At(C)}), (Ids{Empty, Fruit, Empty}));
        EXPECT_EQ(Board().GetMergeItem({2, 0})->products, Ids{Fruit});
        EXPECT_EQ(At({3, 0}), Empty) << "nothing is left in it";
    }
}

TEST_F(BoardStorage, TheBagButtonSendsMaterialsAndRetiredProducersToTheirOwnPlaces)
{
    ContainerStoreManager::Instance->SetItemState(TreeGroup, ContainerStoreManager::ItemState::NewGrid);
    Put(A, Tree + 1), Put(B, Plank + 1);
    Board().DragToBag(A), Board().DragToBag(B);
    EXPECT_TRUE(ContainerStoreManager::Instance->GetInStoreItem(TreeGroup));
    EXPECT_EQ(MaterialItemManager::Instance->GetMaterialCount(Plank + 1), 1);
    EXPECT_EQ(Board().ItemCounts().Size(), 0u);
}

TEST_F(BoardStorage, OnlyWhatThePlayerCanDoWithoutIsSold)
{
    // Some rows stand on both sides of a limit: Fruit is sold from level 4, Tree from level 11 and
    // then only beside a Tree + 1.
    const struct {
        int item, playerLevel;
        bool ownsTopTree, canSell;
    } cases[] = {
        {Fruit, 3, false, false},  {Fruit, 4, false, true},     {Chest, 20, false, false},
        {Spark, 20, false, false}, {Hat, 20, false, false},     {Basket, 20, false, false},
        {Plank, 20, false, false}, {Tree, 20, false, false},    {Tree, 10, true, false},
        {Tree, 11, true, true},    {Tree + 1, 20, true, false}, {MaterialBox, 20, false, false},
    };
    for (const auto& c : cases) {
        Reset();
        SetLevel(c.playerLevel);
        if (c.ownsTopTree)
            Put(C, Tree + 1);
        Put(A, c.item);
        Tap(A);
        Board().RemoveSelectItem();
        EXPECT_EQ(At(A) == Empty, c.canSell) << c.item << " at level " << c.playerLevel;
    }
}

TEST_F(BoardStorage, ALesserProducerIsSoldOnlyWhileATopOneIsThere)
{
    // Each function leaves the top producer at C, moves it or removes it. Bag, basket and store
    // still count as having it, so only the cleared cell blocks the sale.
    const std::pair<bool, std::function<void()>> cases[] = {
        {false, [] { Board().ClearCell(C); }}, // it was sold itself, for example
        {true, [] {}},
        {true, [] { Board().DragToBag(C); }},
        {true, [] { PutBasket(B), Drag(C, B); }},
        {true,
         [] {
             ContainerStoreManager::Instance->SetItemState(TreeGroup, ContainerStoreManager::ItemState::NewGrid);
             Board().DragToBag(C);
         }},
    };
    for (const auto& [canSell, park] : cases) {
        Reset();
        Put(C, Tree + 1);
        park();
        Put(A, Tree);
        Tap(A);
        Board().RemoveSelectItem();
        EXPECT_EQ(At(A) == Empty, canSell) << &park - &cases[0].second;
    }
}

TEST_F(BoardStorage, ASaleIsUndoneOnceAndOnlyForItsStars)
{
    User().UseStar(User().Star(), "Test");
    Put(A, Fruit + 3);
    Tap(A);
    Board().RemoveSelectItem();
    EXPECT_EQ(User().Star(), 3);

    // The sale paid 3 stars; with one spent, the 2 left can't pay it back.
    User().UseStar(1, "Test");
    EXPECT_FALSE(Board().GetRemovedItemBack());
    EXPECT_EQ(At(A), Empty);

    // Now 2 + 4 = 6 stars cover the 3, and the refused try has not used up the undo. The Tool in
    // the old cell has to make way to the gift area.
    User().AddStar(4, "Test", false);
    Put(A, Tool);
    EXPECT_TRUE(Board().GetRemovedItemBack());
    EXPECT_FALSE(Board().GetRemovedItemBack());
    EXPECT_EQ(Ids({At(A), User().Star()}), (Ids{Fruit + 3, 3}));
    EXPECT_EQ(GiftArea(), Ids{Tool});
}

TEST_F(BoardStorage, TheWayToAnItemLeadsToABasketWithItsProducer)
{
    UserMergeData::ContainerBag& basket = PutBasket(B);
    Put(A, Tree);
    EXPECT_EQ(Board().GetTipPosition(Fruit), Cells{A});
    basket.mergeItemList.emplace_back(TreeGroup, Tree % 100);
    EXPECT_EQ(Board().GetTipPosition(Fruit), (Cells{A, B}));
}

TEST_F(BoardStorage, ABasketMergesItsProducersAndWorksThroughTheShownOne)
{
    const auto& basket = PutBasket(B);
    for (const int id : {Sapling, Sapling}) {
        Put(A, id);
        Drag(A, B);
    }
    // The second Sapling merges with the first inside the basket, and what is in a basket isn't
    // counted.
    ASSERT_EQ(basket.mergeItemList.size(), 1u);
    EXPECT_EQ(Ids({Count(Sapling), Count(Tree)}), (Ids{0, 0}));

    // The fifth use yields nothing until the wait is over; after it, three uses bring only two
    // more.
    Use(B, 5);
    EXPECT_EQ(Count(Fruit), 4);
    Wait(61);
    Use(B, 3);
    EXPECT_EQ(Count(Fruit), 6);
}

TEST_F(BoardStorage, TakingAProducerOutKeepsTheShownOneShown)
{
    auto& basket = PutBasket(B);
    for (const int id : Ids{Tree + 1, Tree}) {
        Put(A, id);
        Drag(A, B);
    }
    Board().SelectBasketItem(TreeGroup, 1);
    FillBoard(Coins);
    EXPECT_FALSE(Board().PopOutBasketItem(TreeGroup, 0));
    EXPECT_EQ(basket.GetItem()->MergeId(), Tree);

    Board().ClearCell(C);
    EXPECT_TRUE(Board().PopOutBasketItem(TreeGroup, 0));
    // Taking out index 0 moves the Tree from index 1 to 0, so the shown index has to move along or
    // it would point past the end.
    EXPECT_EQ(basket.GetItem()->MergeId(), Tree);
    EXPECT_EQ(Ids({At(C), Count(Tree + 1)}), (Ids{Tree + 1, 1}));
}

TEST_F(BoardStorage, FeaturesTakeTheirItemsFromBoardBagAndGiftArea)
{
    for (const int id : {PassItem, Fruit}) {
        Put(A, id);
        Board().DragToBag(A);
        Give(id);
    }
    Put(A, PassItem + 1), Put(B, Fruit);
    Board().ClearBattlePassItem();
    EXPECT_EQ(Board().ItemCounts().Size(), 1u);
    EXPECT_EQ(GiftArea(), Ids{Fruit});

    EXPECT_TRUE(Board().RemoveItemByBingo(Fruit));
    EXPECT_EQ(At(B), Empty);
    // Three Fruits are left, at B, in the bag and in the gift area, yet the third call finds none:
    // one of the last two places isn't searched.
    EXPECT_TRUE(Board().RemoveItemByBingo(Fruit));
    EXPECT_FALSE(Board().RemoveItemByBingo(Fruit));
}

} // namespace

} // namespace fernhill::tests
