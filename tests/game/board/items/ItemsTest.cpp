/*
 * Checks the item side of the board: what producers and factories deal, where items come from,
 * what they are worth, and how a saved board is put in order when it is loaded. Tests prepare the
 * tables and `board`, call Start, some of them Reload as well, and then ask the managers. Put
 * fills the cells (0, 0), (0, 1) and so on, so the order of the Put calls tells which cell a check
 * means.
 */
#include "game/board/BoardDataTest.h"

namespace fernhill::tests {
namespace {

using Items = BoardDataTest;
using Counts = std::map<int, int>;

Counts CountOf(const std::vector<int>& ids)
{
    Counts counts;
    for (const int id : ids)
        ++counts[id];
    return counts;
}

TEST_F(Items, APoolDealsEveryProductAsOftenAsItsWeightAlsoAcrossARestart)
{
    // 5 + 3 + 1 makes a pool of nine, drawn as 4 before the restart and 5 after it. The counts
    // come out exactly only if the rest of the pool was saved.
    items.containerConfig[200].products = {{100, 5}, {101, 3}, {102, 1}};
    items.containerConfig[201].products = {{100, 1}, {101, 1}, {102, 1}}; // two of three refills are empty
    Start();
    for (int cycle = 0; cycle < 20; ++cycle) {
        std::vector<int> dealt = MergeDataManager::GetContainerProducts(Oven, 0, 4);
        Reload();
        std::ranges::copy(MergeDataManager::GetContainerProducts(Oven, 0, 5), std::back_inserter(dealt));
        EXPECT_EQ(CountOf(dealt), (Counts{{100, 5}, {101, 3}, {102, 1}}));
        EXPECT_EQ(CountOf(MergeDataManager::GetContainerProducts(Oven, 1, 3)), (Counts{{100, 1}, {101, 1}, {102, 1}}));
    }
    EXPECT_TRUE(errors.empty());
    // Bread is no producer, so the answer is -1 and one error is reported.
    EXPECT_EQ(ProduceManager::Instance->Produce(Bread, 0), -1);
    EXPECT_EQ(errors.size(), 1u);
}

TEST_F(Items, FactoryContentsKeepTheirSharesAndFillTheRestAtRandom)
{
    for (int i = 0; i < 20; ++i) {
        // Of 4 products, 5 in 8 is 2.5 and 3 in 8 is 1.5. The whole parts, 2 and 1, are certain,
        // and the fourth product is left to chance.
        Counts counts = CountOf(MergeDataManager::GetProducts({{100, 5}, {101, 3}}, 4));
        EXPECT_GE(counts[100], 2);
        EXPECT_GE(counts[101], 1);
        EXPECT_EQ(counts[100] + counts[101], 4);
    }
}

TEST_F(Items, SourcesAreProducersAndGiftsOfThisLevelOrLowerAndMaterialBoxes)
{
    items.giftConfig[5400].products = {{101, 1}};
    items.giftConfig[5401] = {.products = {{101, 1}}, .noComeFrom = true};
    Start();
    const MergeDataManager& data = *MergeDataManager::Instance;
    EXPECT_EQ(data.GetFromList(Bread, 0, false), (std::vector{200}));
    // A 100 merges up to 101, so the 200 is a source as well. 5401 is left out by noComeFrom, and
    // the flag in the next check leaves out gifts.
    EXPECT_EQ(data.GetFromList(Bread, 1, false), (std::vector{200, 201, 5400}));
    EXPECT_EQ(data.GetFromList(Bread, 1, true), (std::vector{200, 201}));
    EXPECT_EQ(data.GetFromList(Planks, 0, true), (std::vector{7700, 7701}));
    EXPECT_EQ(data.GetFromList(Flower, 0, true), (std::vector{200, 400}));
    EXPECT_EQ(data.GetFromGroupList(Flower), (std::vector{Oven, Pot}));
}

TEST_F(Items, AMissingTableStopsTheStartAndLeavesTheSaveAlone)
{
    EXPECT_THROW(MergeDataManager(), GameError);
    EXPECT_THROW(MergeDataManager{MergeData()}, GameError);
    EXPECT_THROW(MergeTaskManager(), GameError);
    EXPECT_FALSE(DB::HasKey("FinishMainChapter"));
}

TEST_F(Items, ValuesFollowTheBestProducerUnderTheNewModel)
{
    SwitchOn(ModuleSwitch::Instance->NewValueConfig);
    values.difficulties = {
        {.groupId = Bread, .starRate = 2, .rootGroup = Oven, .baseValue = 2, .value0 = 1, .value1 = 1.5f}};
    values.transactions = {{103, 10}};
    Put(201);
    Put(400);
    Start();
    const ItemValueManager& value = *ItemValueManager::Instance;
    // 1.5 * 2 ^ 3 with the level 1 oven. The base value is 2 * 2 ^ 3 = 16, and 12 / 16 is the 0.75
    // used below.
    EXPECT_EQ(value.GetDifficultyValue(103), 12);
    EXPECT_EQ(value.GetBaseDifficultyValue(103), 16);
    EXPECT_EQ(value.GetTransactionValue(103), 8);     // 10 * 0.75
    EXPECT_EQ(value.GetTaskStarValue({{103, 4}}), 2); // 64 / 60
    // 103 is worth 12 and 104 twice that, so 20 lies between them and the flag decides which one
    // is taken.
    EXPECT_EQ(MergeDataManager::Instance->GetNearTaskValueItem(Bread, 20, false), 103);
    EXPECT_EQ(MergeDataManager::Instance->GetNearTaskValueItem(Bread, 20, true), 104);
    EXPECT_TRUE(errors.empty());
    EXPECT_EQ(value.GetDifficultyValue(305), 32); // has no row
    EXPECT_EQ(errors.size(), 1u);
}

TEST_F(Items, StarsAreRoundedToTwoDigitsWithHalvesToEven)
{
    // 155 lies halfway between 150 and 160, and 165 between 160 and 170; both go to 160, whose
    // second digit is even.
    const std::pair<int, int> cases[] = {{0, 0},       {99, 99},     {101, 100},   {155, 160},     {165, 160},
                                         {1250, 1200}, {1350, 1400}, {2450, 2400}, {12345, 12000}, {-1234, -1000}};
    for (const auto& [value, rounded] : cases)
        EXPECT_EQ(MergeTaskManager::CovertStarValue(value), rounded) << value;
}

// ---- The load check

TEST_F(Items, TheLoadCheckDropsUnknownItemsAndKeepsBubbles)
{
    Put(9900);
    Put(100 + TopItem + 1);
    for (const int inside : {103, 9900}) {
        Item& bubble = Put(0);
        // A bubble has group -1 and carries its item in rewardFromId, so the load check has to
        // judge it by that id.
        bubble.groupId = -1;
        bubble.rewardFromId = inside;
        bubble.rewardCd = GameApp::ProtectUTCTime().AddSeconds(60).ticks;
    }
    board.rewardItems = {{9900}, {9901}, {1601}, {105, {9900, 101}}};
    Start();
    Reload();
    EXPECT_FALSE(Logic().GetMergeItem(0, 0));
    EXPECT_FALSE(Logic().GetMergeItem(0, 1));
    ASSERT_TRUE(Logic().GetMergeItem(0, 2));
    EXPECT_EQ(Logic().GetMergeItem(0, 2)->rewardFromId, 103);
    EXPECT_FALSE(Logic().GetMergeItem(0, 3));
    EXPECT_EQ(Logic().GetRewardItems(), (std::vector<UserMergeData::RewardItem>{{401}, {105, {101}}}));
}

TEST_F(Items, TheLoadCheckRaisesDiscoveriesAndRefillsIdleProducers)
{
    Put(100);
    Put(101).lockLevel = 1;
    Put(102).lockLevel = 2;
    Put(103).openLevel = 5;
    Put(104);
    board.mergedInfos[104] = UserMergeData::Claimed;
    Put(200).products = {100};
    Put(400).containerCdPart = {1};
    Start();
    // The free 100 is raised to 2, lock level 1 gives 1, and the items with lock level 2 or an
    // open level give 0. The claimed 104 is not lowered from 3.
    for (const auto& [mergeId, state] : Counts{{100, 2}, {101, 1}, {102, 0}, {103, 0}, {104, 3}})
        EXPECT_EQ(Logic().GetUserMergedInfo(mergeId), state) << mergeId;
    // The 200 held one product and is filled up to its 10, while the 400 has a cooldown part and
    // stays empty.
    EXPECT_EQ(Logic().GetMergeItem(0, 5)->products.size(), 10u);
    EXPECT_TRUE(Logic().GetMergeItem(0, 6)->products.empty());
}

TEST_F(Items, AMissingBasketTakesTheFirstFreePlainItemsCellOnAFullBoard)
{
    // Cell 0 is locked and cell 1 holds a producer, so the 102 in cell 2 makes room for the basket
    // and moves to the rewards.
    Put(100).lockLevel = 1;
    Put(200);
    for (int i = 2; i < 63; ++i)
        Put(102);
    board.containerBag = {
        {.bagGroupId = Pot, .mergeItemList = {Item(99, 0), Item(Pot, 1)}}}; // the first has left the game
    Start();
    Reload(); // it is placed once
    EXPECT_EQ(Logic().userMergeData.containerBag[0].mergeItemList.size(), 1u);
    EXPECT_EQ(Logic().GetMergeItem(0, 0)->MergeId(), 100);
    EXPECT_EQ(Logic().GetMergeItem(0, 2)->containerBagGroupId, Pot);
    EXPECT_EQ(Logic().GetRewardItems(), (std::vector<UserMergeData::RewardItem>{{102}}));
    EXPECT_EQ(Logic().GetUserMergedInfo(401), UserMergeData::Obtained);
}

TEST_F(Items, ProducersMergeInsideABasketWithoutTouchingTheCounts)
{
    Put(200);
    board.containerBag = {{.bagGroupId = Oven}};
    Start();
    UserMergeData::ContainerBag& basket = *Logic().userMergeData.GetContainerBag(Oven);
    for (const size_t stock : {3u, 5u, 1u}) {
        Item producer(Oven, 0);
        producer.products.assign(stock, 100);
        basket.AddMergeItem(producer);
    }
    // One pair merges and the third producer stays, so a second call finds nothing to merge. The
    // new 201 holds 5 products from the pair and 10 fresh ones.
    EXPECT_EQ(basket.AutoMerge(), std::vector{201});
    EXPECT_EQ(basket.AutoMerge(), std::vector<int>());
    ASSERT_EQ(basket.mergeItemList.size(), 2u);
    EXPECT_EQ(basket.GetItem()->mergeLevel, 1);
    EXPECT_EQ(basket.GetItem()->products.size(), 15u); // the larger stock, and a new load
    // Counts the oven on the board but not the one left in the basket.
    EXPECT_EQ(Logic().GetAreaItemCount(200), 1);
    EXPECT_EQ(Logic().GetAreaItemCount(201), 0);
}

} // namespace
} // namespace fernhill::tests
