/*
 * Checks which orders are on show as a game goes on: those of the story, those that slots
 * generate, those of a new chain, the cover order for a surplus and the side order. Tests fill the
 * tables, call Start, finish orders by id and read the list, often again after a Reload. Chains
 * are tested along with them, since open orders keep a chain from retiring and chains decide what
 * may be asked for.
 */
#include "game/board/BoardDataTest.h"
#include "game/board/orders/SubTaskManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/app/hubs/PlayerFacts.h"

namespace fernhill::tests {
namespace {

using Collects = AutoTaskManager::Collects;
using ChainState = ChainManager::UserChainState;

// Items are worth 2 ^ level here.
class Orders : public BoardDataTest {
protected:
    // Gives each test a level 0 oven in the first cell, so there is a producer for bread from the
    // start.
    Orders() { Put(200); }

    static void AddSlot(AutoTaskSettingData::TaskRange range)
    {
        range.ratio = 1;
        AutoTaskSettingData::Instance->taskRanges.push_back(std::move(range));
    }
    static const MergeTask::TaskItem& Newest() { return *Tasks().GetCurrentTasks().back(); }
    // The fixture adds the trees for producers 2, 4, 6 and 8 in that order, so 4 / 2 - 1 finds the
    // pot at index 1.
    static ChainSettingData::ChainTree& Tree(int producer)
    {
        return ChainSettingData::Instance->chainTree[size_t(producer / 2 - 1)];
    }
    static ChainState StateOf(int producer) { return ChainManager::Instance->GetChain(producer)->state; }
};

// ---- Main orders

TEST_F(Orders, AGroupWaitsForAllBeforeItAndTheLastOrderEndsTheStory)
{
    for (int id = 1; id <= 5; ++id)
        orders.taskItems.push_back({.id = id, .collects = {{100, 1}}});
    // A group lists its id, the groups it waits for and its orders. Group 3 waits for groups 1 and
    // 2, so order 4 comes once 1, 2 and 3 are finished. The slot waits for the whole story, and
    // its 20000 follows order 5.
    orders.taskChapters = {{1, {{1, {}, {1, 2}}, {2, {}, {3}}, {3, {1, 2}, {4}}}}, {2, {{1, {}, {5}}}}};
    AddSlot({.waitMainTask = true, .minValue = 2});
    Start();
    const std::pair<int, std::vector<int>> steps[] = {{1, {2, 3}}, {3, {2}}, {2, {4}}, {4, {5}}, {5, {20000}}};
    for (const auto& [finished, left] : steps) {
        Finish(finished);
        EXPECT_EQ(OrderIds(), left);
        Reload();
        EXPECT_EQ(OrderIds(), left) << "after a restart";
    }
    EXPECT_FALSE(DB::HasKey("CurrentTasks"));
    EXPECT_EQ(Tasks().GetCurrentChapterId(), 99);
}

TEST_F(Orders, AnOrderThatHasLeftTheGameDoesNotHoldUpTheStory)
{
    for (int id = 1; id <= 3; ++id)
        orders.taskItems.push_back({.id = id, .collects = {{100, 1}}});
    orders.taskChapters = {{1, {{1, {}, {1, 2}}, {2, {1}, {3}}}}};
    Start();
    Finish(1);
    // Order 2 was the last one open in group 1. Without it the group has to count as done, or
    // order 3 would wait forever.
    std::erase_if(orders.taskItems, [](const MergeTask::TaskItem& order) { return order.id == 2; });
    Reload();
    EXPECT_EQ(OrderIds(), std::vector{3});

    orders.taskChapters[0].groups.pop_back();
    Reload();
    EXPECT_EQ(Tasks().GetCurrentChapterId(), 99);
}

TEST_F(Orders, EveryEndOfAnOrderReleasesItsPortrait)
{
    std::vector<int> released;
    OrderHub::Instance->ReleasePortrait.Fill([&](int id) { released.push_back(id); });
    AddSlot({.minValue = 2});
    Start();
    // The second and third arguments make the id: 900000 + 7 * 10 + 1.
    AutoTaskManager::CreateBuildingNeedTask(103, 7, 1, 2, "");
    Finish(900071);
    Finish(20000);
    EXPECT_EQ(released, (std::vector{900071, 20000}));
}

// ---- Generated orders

TEST_F(Orders, ASlotAsksForOneOfTheThreeBestStockedGroups)
{
    // By 2 ^ level the stock is 8 for flowers and for tools, 4 for bread and 2 for fish, so fish
    // is out. The first level worth at least 5 is level 3, with 8.
    for (const int id : {400, 600, 800, 102, 303, 503, 701})
        Put(id);
    AddSlot({.minValue = 5, .maxValue = 100});
    Start();
    std::set<int> asked;
    for (int i = 0; i < 100; ++i) {
        ASSERT_EQ(Newest().collects.size(), 1u);
        asked.insert(Newest().collects[0].mergeId);
        EXPECT_EQ(Newest().rewards[0].count, 3); // 8 / (0.5 * 3 + 1)
        Finish(20000);
    }
    EXPECT_EQ(asked, (std::set{103, 303, 503}));
}

TEST_F(Orders, TheSecondItemIsAByProductOfTheWorstShortage)
{
    orders.taskItems = {{.id = 1, .collects = {{105, 1}}}};
    orders.taskChapters = {{1, {{1, {}, {1}}}}};
    AddSlot({.minValue = 4, .maxValue = 100});
    AddSlot({.minValue = 4, .maxValue = 100});
    Start();
    // Order 1 wants a 105, worth 32, which makes bread the worst shortage, and the oven gives
    // flowers beside bread. 304 is worth 16.
    EXPECT_EQ(Tasks().GetCurrentTasks()[1]->collects, (Collects{{102, 1}, {304, 1}})); // the dearest below 32
    EXPECT_EQ(Newest().collects, (Collects{{102, 1}}));                                // flowers are wanted now
}

TEST_F(Orders, ByProductsComeOnlyFromProducersThatThePlayerKeeps)
{
    constexpr int Hamper = 47; // a gift, without a chain
    items.groupConfig[Hamper].maxLevel = 0;
    // The hamper and the chest give bread too, with fish or tools beside it. Neither may count, so
    // the oven's flowers have to be the answer in all 20 tries.
    items.containerConfig[Hamper * 100].products = {{Fish * 100, 9}, {Bread * 100, 1}};
    items.containerConfig[Chest * 100].products = {{Tool * 100, 9}, {Bread * 100, 1}}; // still to come
    Start();
    for (int i = 0; i < 20; ++i)
        ASSERT_EQ(AutoTaskManager::GetChainOtherGroup(Bread), Flower);
}

// The chest's second level also gives fish, whose own producer is still to come.
TEST_F(Orders, ASavedOrderNoLongerWantsWhatNoProducerOfThePlayerGives)
{
    items.containerConfig[Chest * 100 + 1].products.push_back({Fish * 100, 1});
    AddSlot({.minValue = 4, .maxValue = 4});
    // Writes the wanted items into the first order, restarts and returns what the load has made of
    // them.
    const auto wantedAfterRestart = [&](Collects wanted) {
        Tasks().GetCurrentTasks().at(0)->collects = std::move(wanted);
        Reload();
        return Newest().collects;
    };
    Put(Chest * 100);
    Start();
    const int stars = Newest().rewards.at(0).count;
    EXPECT_EQ(wantedAfterRestart({{102, 1}, {702, 1}}), (Collects{{102, 1}}));
    EXPECT_EQ(Newest().rewards.at(0).count, stars);
    // With its single item dropped the order has nothing left to ask for, so another one takes its
    // place.
    EXPECT_NE(wantedAfterRestart({{702, 1}}), (Collects{{702, 1}}));

    Give(702);
    EXPECT_EQ(wantedAfterRestart({{702, 1}}), (Collects{{702, 1}}));
    Logic().ClearCell(Logic().FindItemPos(702));
    // A 601 gives 700, which can be merged up to 702.
    Give(Chest * 100 + 1);
    EXPECT_EQ(wantedAfterRestart({{702, 1}}), (Collects{{702, 1}}));
}

TEST_F(Orders, EachPenaltyCountsOnce)
{
    AutoTaskSettingData& table = *AutoTaskSettingData::Instance;
    // Powers of ten give each penalty its own digit in the score.
    table.penaltyScore_ItemInLast = 1;
    table.penaltyScore_ChainInLast = 10;
    table.penaltyScore_ItemInOther = 100;
    table.penaltyScore_ChainInOther = 1000;
    AddSlot({.minValue = 2});
    Start();
    Finish(20000); // it wanted bread, and so does the next
    const std::vector<int> chain{Bread, Flower, Tool};
    EXPECT_EQ(Tasks().AutoTask().GetPenaltyScore(Bread, 0, chain), 1);
    for (const int wanted : {101, 102, 301, 501})
        AutoTaskManager::CreateBuildingNeedTask(wanted, wanted, 0, 1, "");
    // 1000 and 100 count once each, although several orders want bread or its chain, and 1 comes
    // from the last order. Flowers get 10 instead of 1, because the last order wanted another
    // group of the same chain.
    EXPECT_EQ(Tasks().AutoTask().GetPenaltyScore(Bread, 0, chain), 1101);
    EXPECT_EQ(Tasks().AutoTask().GetPenaltyScore(Flower, 0, chain), 1110);
}

TEST_F(Orders, ASlotWithoutACandidateStaysEmptyUntilThereIsOne)
{
    // With bread ignored and no pot on the board there is no group to ask for, until the 400
    // brings in flowers.
    Tree(Oven).taskIgnoreGroups = {Bread};
    AddSlot({.minValue = 8, .materialTask = true, .materialConfigs = {{16, 3}, {8, 2}}});
    Start();
    EXPECT_TRUE(OrderIds().empty());
    Give(400);
    Tasks().AutoTask().RefreshAutoTask();
    ASSERT_EQ(OrderIds(), std::vector{20000});
    EXPECT_TRUE(Newest().rewards[0].IsEquals({RewardType::MergeItem, 2, 7701}));
}

TEST_F(Orders, ASurplusBringsOneCoverOrderAfterTheMainOrders)
{
    SwitchOn(ModuleSwitch::Instance->NewValueConfig);
    AutoTaskSettingData::Instance->coverTaskRatio = 0.5f;
    values.difficulties = {{.groupId = Bread, .starRate = 1, .rootGroup = Oven, .baseValue = 1, .value0 = 1}};
    values.coverTasks = {{102, 2}};
    // The counter goes on from 98 to 99 and stands in the tens of the id: 20000 + 99 * 10. The
    // next one is 1, which makes 20010.
    DB::SetString("AutoTask_UserData", R"({"taskId": 98})");
    Start();
    Give(102);
    Give(102);
    EXPECT_TRUE(OrderIds().empty());
    LocalUser::Current()->SetFinishMainChapter(true);
    Give(102);
    Give(102);
    Reload();
    ASSERT_EQ(OrderIds(), std::vector{20990});
    EXPECT_EQ(Newest().collects, (Collects{{102, 1}, {102, 1}}));
    EXPECT_EQ(Newest().rewards[0].count, 2);
    ASSERT_TRUE(Logic().FinishTaskNoAnim(Tasks().GetCurrentTasks()[0]));
    Reload();
    EXPECT_EQ(OrderIds(), std::vector{20010}); // two were left; the counter has wrapped
}

// ---- Chains

TEST_F(Orders, ANewChainRunsThroughItsOwnOrdersOnce)
{
    Tree(Pot).taskItem = {{.collects = {{301, 1}}}, {.collects = {{302, 1}}}};
    Start();
    Give(400);
    Finish(120000);
    Reload();
    Finish(120001);
    // Both orders of the chain are done, so asking for them again must bring none, not even after
    // a restart.
    Tasks().AutoTask().TryCreateChainTask(&Tree(Pot));
    Reload();
    EXPECT_TRUE(OrderIds().empty());
}

TEST_F(Orders, ChainsRetireOneAtATimeWhenNobodyWantsThemAndTheProducerIsAtTheTop)
{
    for (const int producer : {Pot, Chest, Rod}) {
        Put(producer * 100);
        Tree(producer).disuseLevel = 5;
    }
    // 2 is the top level of a producer. Pot and chest reach it here, while the rod stays at 800
    // and so cannot retire.
    Put(402);
    Put(602);
    SetLevel(3);
    Start();
    ChainManager& chains = *ChainManager::Instance;
    chains.OnLevelUp();
    EXPECT_EQ(StateOf(Pot), ChainState::Using);

    SetLevel(4); // about to become 5
    // The pot makes flowers, so this order for a 301 holds back its chain until it is finished.
    AutoTaskManager::CreateBuildingNeedTask(301, 1, 0, 1, "");
    chains.OnLevelUp();
    EXPECT_EQ(StateOf(Pot), ChainState::WaitDisuse);
    EXPECT_EQ(StateOf(Chest), ChainState::Disused);
    EXPECT_EQ(ContainerStoreManager::Instance->GetUnlockGroup(), Chest);

    Finish(900010);
    // The first call can retire the pot; the rod still has to wait after the second.
    chains.TryDisuse();
    chains.TryDisuse();
    EXPECT_TRUE(chains.IsDisusedItem(Flower));
    EXPECT_EQ(StateOf(Rod), ChainState::WaitDisuse);
    EXPECT_EQ(chains.GetCurrentChains(), std::vector{Oven});
}

TEST_F(Orders, AChainDoesNotRetireWhileTheCarWaitsForItsItem)
{
    std::vector<MergeReward> needs{{MergeReward::RewardType::MergeItem, 1, 301}};
    // The span looks into needs, so clearing the vector below is what the next question sees.
    BoardHub::Instance->CarNeeds.Fill([&] { return std::span<const MergeReward>(needs); });
    Put(402);
    Tree(Pot).disuseLevel = 5;
    SetLevel(4);
    Start();
    ChainManager::Instance->OnLevelUp();
    EXPECT_EQ(StateOf(Pot), ChainState::WaitDisuse);
    needs.clear();
    ChainManager::Instance->TryDisuse();
    EXPECT_EQ(StateOf(Pot), ChainState::Disused);
}

TEST_F(Orders, DifficultyFallsWithABetterProducerAndSurvivesABrokenOne)
{
    // The level 2 oven gives nothing, and with a 201 on the board the score has to stay as it was.
    items.containerConfig[202].products.clear();
    Start();
    ChainManager& chains = *ChainManager::Instance;
    chains.OnContainerLevelUp(Oven);
    EXPECT_FLOAT_EQ(chains.GetDifficultScore(Oven), 0.9f / 2);
    Give(201);
    chains.OnContainerLevelUp(Oven);
    EXPECT_FLOAT_EQ(chains.GetDifficultScore(Oven), 0.9f / 2);
}

// ---- The side order

TEST_F(Orders, TheSideOrderTakesSpareItemsAndReturnsAfterItsCooldown)
{
    PlayerFacts::Instance->CurrentChains.Fill([] { return ChainManager::Instance->GetCurrentChains(); });
    SubTaskSettingData::Instance->firstReward = MergeReward(RewardType::Diamond, 3);
    Tree(Oven).subTaskId = {102};
    // Of the two forced items 100 has been obtained and 104 has not, so 100 joins the 102 and 104
    // is left out.
    Tree(Oven).forceSubTaskId = {100, 104};
    board.mergedInfos[100] = UserMergeData::Obtained;
    Put(102);
    Put(103);
    Start();
    // Start does not create this manager, so a test has to do it after Start and after each
    // Reload.
    session->Create<SubTaskManager>();
    EXPECT_EQ(Newest().collects, (Collects{{102, 1}, {100, 1}}));
    EXPECT_EQ(Newest().rewards[0].type, RewardType::Diamond);

    Finish(0);
    // 29 minutes are not enough; the 61 seconds below make it 1801 seconds, just past half an
    // hour.
    Reload(29 * 60);
    session->Create<SubTaskManager>();
    EXPECT_TRUE(OrderIds().empty());
    Pass(61);
    CountDownManager::Instance->Update();
    ASSERT_EQ(OrderIds().size(), 1u);
    // The 102 is worth 4 and the 100 is worth 1; 6.5 is rounded up to 7. The diamonds were for the
    // first order.
    EXPECT_TRUE(Newest().rewards[0].IsEquals({RewardType::Star, 7})); // 1.3 * (4 + 1)
}

} // namespace
} // namespace fernhill::tests
