/*
 * Sets up a small merge board for tests, with its own item table and no screen. The constructor
 * fills the settings and installs the board into the hubs once; after that, StartSession builds
 * the managers anew for each session. Reset begins one from empty saved data, while Restart saves
 * first and so carries the board over. The helpers place items directly or play through taps, and
 * ExpectTrueCounts compares the board's running counts with a fresh count.
 */
#include "support/BoardTest.h"

#include "game/board/Install.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/ProduceManager.h"
#include "game/board/items/UnknownItems.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/tables/CoreTables.h"

namespace fernhill::tests {

namespace {

// The comma fold creates the managers from left to right, so the order of the template arguments
// is the order of creation.
template <class... Managers>
void Create(GameSession& session)
{
    (session.Create<Managers>(), ...);
}

} // namespace

// Builds the table from which each session gets its items. A merge id is the group times 100 plus
// the level, and the tables are keyed by the whole id, so two levels of a chain can behave
// differently.
MergeData TestItems()
{
    using Over = MergeData::ContainerItem::OverType;
    using Special = MergeData::SpecialGameItem;
    using Collect = MergeData::CollectType;
    MergeData data;
    // Lists the top item of each group. Fruit + 5 is 105 and gives group 1 the top level 5; Tree +
    // 1 is 302 and gives group 3 the top level 2, with Sapling as its level 0.
    for (const int top : std::initializer_list<int>{
             Fruit + 5,  Tool + 3, Tree + 1, Sprinkler, Pinata,    Sack,      Pot,         Factory, Mill,
             Sprout + 1, BingoBox, Key + 4,  Chest + 1, Crate + 1, Spark + 2, Scissors,    Refill,  PassItem + 4,
             Endless,    Camera,   Coins,    Hat,       Basket,    Plank + 1, MaterialBox, Card,    Honey + 1})
        data.groupConfig[top / 100].maxLevel = top % 100;

    data.containerConfig[Tree] = {.energy = 1, .times = 4, .cd = 120, .products = {{Fruit, 1}}, .cdPart = 2};
    data.containerConfig[Tree + 1] = {.energy = 1, .times = 6, .cd = 120, .products = {{Fruit, 1}}, .cdPart = 2};
    data.containerConfig[Sprinkler] = {
        .energy = 1, .isAuto = true, .autoTimes = 3, .autoCd = 60, .autoProducts = {{Tool, 1}}};
    // Three producers that are used up after one product and differ in what happens then, so that
    // a test can tell the endings apart.
    data.containerConfig[Pinata] = {.energy = 1, .times = 1, .products = {{Fruit, 3}}, .overType = Over::Explode};
    data.containerConfig[Sack] = {.energy = 1, .times = 1, .products = {{Fruit, 1}}, .overType = Over::Destory};
    data.containerConfig[Pot] = {
        .energy = 1, .times = 1, .products = {{Fruit, 1}}, .overType = Over::BecomeNew, .overItem = {Tool, 1}};
    data.factoryConfig[Factory] = {.delay = 10, .count = 3, .products = {{Tool, 1}}, .becomeItem = {Fruit, 1}};
    data.translatorConfig[Mill] = {.times = 1, .material = {Fruit, 1}, .count = 2, .products = {{Tool, 1}}};
    data.growConfig[Sprout] = {5};
    data.bingoBoxConfig[BingoBox] = {.capacity = 4, .targetCount = 1, .products = {{0, {1, 1, 0}}}};
    for (const int gift : std::initializer_list<int>{Chest, Chest + 1, Crate, Crate + 1})
        data.giftConfig[gift] = {.type = MergeData::ProductType::ByCount, .lockTime = 3600, .products = {{Fruit, 2}}};
    // Without a lockTime, unlike the gifts above, so tests can open these without waiting.
    for (const int gift : std::initializer_list<int>{Honey, Honey + 1})
        data.giftConfig[gift] = {.type = MergeData::ProductType::ByCount, .products = {{Fruit, 2}}};
    data.collectConfig[Spark] = {Collect::Energy, 5};
    data.collectConfig[Coins] = {Collect::Star, 1};
    // Only level 1 has an entry; a plain Plank can't be collected as a material.
    data.collectConfig[Plank + 1] = {Collect::Material, 1};
    // Only the first pair spells out its type. The list's element type is deduced from it, and the
    // braces after it convert to that type.
    for (const auto& [id, kind] : {std::pair(Scissors, Special::Scissor),
                                   {Refill, Special::Refill},
                                   {Endless, Special::InfiniteHeart},
                                   {Camera, Special::CopyCam},
                                   {Hat, Special::MagicHat},
                                   {Card, Special::UniversalCard}})
        data.specialConfig[id] = {kind};
    return data;
}

// Runs before each test. The settings and the player's level must be in place before Reset starts
// the first session.
BoardTest::BoardTest()
{
    // A fixed seed, so that each test sees the same random choices whatever ran before it.
    Random::Shared() = Random(1);
    CoreTables::ForEach([]<class T> { SetTables<T>(); });
    MergeAppSettingData& settings = *MergeAppSettingData::Instance;
    settings.refillItemConfig = {3};
    settings.copyCamConfig = {2};
    settings.magicHatDuration = settings.infiniteEnergyDuration = 600;
    settings.bubbleInitialProbability = 100;
    BubbleSettingData::Instance->config.bubbleExistTime = 60;
    ChainSettingData::Instance->chainTree.emplace_back().containerGroupId = Tree / 100;
    // Both slots are free from the start, so the bag has none to unlock.
    ItemBagConfig::Instance->freeCount = ItemBagConfig::Instance->capacity = 2;
    MaterialItemConfig& materials = *MaterialItemConfig::Instance;
    materials.productTypes = 1;
    materials.materials = {Plank / 100};
    materials.materialBoxes = {{MaterialBox, 2}};
    materials.productLevels = {0};

    InstallBoard(hubs);
    // Asks makeView at the time a view is created, not now, so a test can still replace it and
    // start a new session.
    BoardHub::Instance->CreateView.Fill([this] { return makeView(); });
    game.onUpdate = [this] { hubs.boardTick.Run(); };
    SetLevel(20);
    Reset();
}

// Checks the counts of the ending case first, as its board is gone afterwards. The constructor
// also comes here, when there may be no board yet to check.
void BoardTest::Reset()
{
    if (MergeLogic::Instance)
        ExpectTrueCounts();
    const UserMergeData empty;
    // Has to come before StartSession, or the new session would find the old board.
    UserMergeData::SaveUserData(&empty);
    StartSession();
    // Only possible after StartSession, which creates the HeartManager. The tips are cleared last,
    // so that none from the start remain.
    HeartManager::Instance->SetHeartCount(100);
    tips.clear();
}

// Saves and starts again from what was saved. Unlike Reset it leaves the energy and the tips
// alone, so a test can check that they survive.
void BoardTest::Restart()
{
    hubs.save.Run();
    StartSession();
}

// The clock jumps in one go. After Wait(120), code that compares times sees two minutes, but code
// that counts ticks sees a single one.
void BoardTest::Wait(double seconds)
{
    Frame::Current().Time().SetVirtualUtc(GameApp::ProtectUTCTime().AddSeconds(seconds));
    Board().SecondUpdate();
    Settle();
}

// Returns the item as the board holds it, looked up again after placing, so a test can go on to
// change its fields.
BoardTest::Item& BoardTest::Put(Position cell, int mergeId, int lockLevel)
{
    if (lockLevel == 0) {
        Board().SetMergeItem(cell, mergeId);
    } else {
        // Splits the id into group and level: 203 becomes group 2, level 3.
        Item locked(mergeId / 100, mergeId % 100);
        locked.lockLevel = lockLevel;
        Board().SetMergeItem(cell, locked);
    }
    return *Board().GetMergeItem(cell);
}

BoardTest::Item& BoardTest::PutBubble(Position cell, int inside)
{
    Item bubble;
    bubble.rewardFromId = inside;
    // The end is stored as ticks of the clock, 60 seconds from now, the same time as
    // bubbleExistTime in the constructor.
    bubble.rewardCd = GameApp::ProtectUTCTime().AddSeconds(60).ticks;
    Board().SetMergeItem(cell, bubble);
    return *Board().GetMergeItem(cell);
}

// Fills only the empty cells; items already there stay. Each Put takes one cell, which ends the
// loop.
void BoardTest::FillBoard(int mergeId)
{
    while (Board().HasEmptyPos())
        Put(Board().GetEmptyAreaPos(), mergeId);
}

TaskItemPtr BoardTest::AddOrder(std::vector<MergeTask::CollectItem> wants, int stars)
{
    const auto order = std::make_shared<MergeTask::TaskItem>();
    order->type = MergeTask::TaskType::Main;
    order->collects = std::move(wants);
    order->rewards = {{MergeReward::RewardType::Star, stars}};
    MergeTaskManager::Instance->AddCurrentTask(order);
    // The order comes after the items, so no count has changed. Telling the board so anyway lets
    // it match the new order with what already lies there.
    Board().OnItemCountChange();
    return order;
}

// The selecting tap is not one of the times: three uses of an unselected item make four taps, and
// three if it was selected.
void BoardTest::Use(Position cell, int times)
{
    if (Board().SelectPos() != cell)
        Tap(cell);
    while (times-- > 0)
        Tap(cell);
}

// Gives 0 for an empty cell, 102 for Fruit + 2, and -102 for a bubble that holds one.
int BoardTest::At(Position cell)
{
    const Item* item = Board().GetMergeItem(cell);
    return !item ? Empty : item->IsBubble() ? -item->rewardFromId : item->MergeId();
}

BoardTest::Ids BoardTest::GiftArea()
{
    Ids ids;
    for (const auto& entry : Board().GetRewardItems())
        ids.push_back(entry.mergeId);
    return ids;
}

// Locked items and bubbles count only if GetFreeItem returns them. An id that has fallen to 0 must
// be gone from ItemCounts, as the fresh count has no entry for it.
void BoardTest::ExpectTrueCounts()
{
    std::map<int, int> owned;
    for (const Position cell : BoardCells) {
        if (const Item* item = Board().GetFreeItem(cell))
            ++owned[item->MergeId()];
    }
    for (const auto& grid : ItemBagManager::Instance->GetGrids()) {
        if (grid.item)
            ++owned[grid.item->MergeId()];
    }
    EXPECT_EQ((std::map<int, int>(Board().ItemCounts().begin(), Board().ItemCounts().end())), owned);
}

// Replaces the session and creates its managers in a fixed order: the item data before the board,
// and the orders before InitGame. Items is handed over here, which is why a change to it has no
// effect on a running session. Showing the board comes last, when HeartManager exists too.
void BoardTest::StartSession()
{
    session.emplace(hubs);
    session->Create<MergeLevelManager>(MergeLevel{std::vector(10, MergeLevel::LevelConfig{1000})});
    Create<EventStateManager, MapPopManager, ShopPopManager, LocalUser, ProduceManager>(*session);
    session->Create<MergeDataManager>(items);
    Create<UnknownItems, ItemValueManager, ContainerStoreManager, GameRewardManager, MaterialItemManager,
           EnergyBoosterManager, ItemBagManager, MergeLogic, ChainManager>(*session);
    session->Create<MergeTaskManager>(MergeTask());
    Board().InitGame();
    Create<HeartManager>(*session);
    Show();
}

} // namespace fernhill::tests
