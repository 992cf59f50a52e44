#pragma once

#include "game/board/Install.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/ProduceManager.h"
#include "game/board/items/UnknownItems.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/play/NullScreens.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/tables/CoreTables.h"
#include "support/SessionTest.h"

namespace fernhill {

inline void PrintTo(Position cell, std::ostream* out)
{
    *out << "(" << cell.x << ", " << cell.y << ")";
}

} // namespace fernhill

namespace fernhill::tests {

// One item of every kind, as merge ids. `Fruit + 2` is the third of its chain.
enum TestItem : int {
    Fruit = 100,     // up to level 5
    Tool = 200,      // up to level 3
    Sapling = 300,   // merges into Tree
    Tree = 301,      // 4 Fruit, back in 2 parts of 60 s; Tree + 1 is the top and holds 6
    Sprinkler = 500, // automatic: 3 Tool every 60 s
    Pinata = 600,    // 1 Fruit, then bursts into 3
    Sack = 700,      // 1 Fruit, then gone
    Pot = 800,       // 1 Fruit, then a Tool
    Factory = 900,   // after 10 s: 3 Tool, then a Fruit
    Mill = 1000,     // once: a Fruit into 2 Tool
    Sprout = 1100,   // grows one level for 5 energy
    BingoBox = 1200,
    Key = 2100,   // level 3 frees the lower ones
    Chest = 2200, // 2 Fruit, locked for an hour; up to level 1
    Crate = 2300, // another gift; up to level 1
    Honey = 2500, // 2 Fruit, never locked; up to level 1
    Spark = 2400, // 5 energy; up to level 2
    Scissors = 3100,
    Refill = 3200, // 3 products
    PassItem = 4900,
    Endless = 5000,
    Camera = 5100, // copies up to level 2
    Coins = 5200,  // 1 star
    Hat = 5300,
    Basket = 5400,
    Plank = 7200, // a material at level 1
    MaterialBox = 7700,
    Card = 7800,
};

inline MergeData TestItems()
{
    using Over = MergeData::ContainerItem::OverType;
    using Special = MergeData::SpecialGameItem;
    using Collect = MergeData::CollectType;
    MergeData data;
    for (const int top : std::initializer_list<int>{
             Fruit + 5,  Tool + 3, Tree + 1, Sprinkler, Pinata,    Sack,      Pot,         Factory, Mill,
             Sprout + 1, BingoBox, Key + 4,  Chest + 1, Crate + 1, Spark + 2, Scissors,    Refill,  PassItem + 4,
             Endless,    Camera,   Coins,    Hat,       Basket,    Plank + 1, MaterialBox, Card,    Honey + 1})
        data.groupConfig[top / 100].maxLevel = top % 100;

    data.containerConfig[Tree] = {.energy = 1, .times = 4, .cd = 120, .products = {{Fruit, 1}}, .cdPart = 2};
    data.containerConfig[Tree + 1] = {.energy = 1, .times = 6, .cd = 120, .products = {{Fruit, 1}}, .cdPart = 2};
    data.containerConfig[Sprinkler] = {
        .energy = 1, .isAuto = true, .autoTimes = 3, .autoCd = 60, .autoProducts = {{Tool, 1}}};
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
    for (const int gift : std::initializer_list<int>{Honey, Honey + 1})
        data.giftConfig[gift] = {.type = MergeData::ProductType::ByCount, .products = {{Fruit, 2}}};
    data.collectConfig[Spark] = {Collect::Energy, 5};
    data.collectConfig[Coins] = {Collect::Star, 1};
    data.collectConfig[Plank + 1] = {Collect::Material, 1};
    for (const auto& [id, kind] : {std::pair(Scissors, Special::Scissor),
                                   {Refill, Special::Refill},
                                   {Endless, Special::InfiniteHeart},
                                   {Camera, Special::CopyCam},
                                   {Hat, Special::MagicHat},
                                   {Card, Special::UniversalCard}})
        data.specialConfig[id] = {kind};
    return data;
}

// The main board without a screen: empty, shown, with the items above, a bag of two slots and a player of level 20.
// The gestures complete all flights; `Board()` leaves them waiting. A test ends with right counts and no logged error.
//
//     Put({0, 0}, Fruit), Put({1, 0}, Fruit);
//     Drag({0, 0}, {1, 0});
//     EXPECT_EQ(At({1, 0}), Fruit + 1);
class BoardTest : public SessionTest {
protected:
    using Item = UserMergeData::MergeItem;
    using Ids = std::vector<int>;
    using Cells = std::vector<Position>;
    static constexpr int Empty = 0;

    class TipsView final : public NullMergeView {
    public:
        explicit TipsView(std::vector<std::string>& tips)
            : NullMergeView(Board().Waiting(), {&Board(), &MergeLogic::TryUnlockGrid}), m_tips(tips)
        {
        }
        void ShowBlockTips(std::string_view icon, Position, std::string_view, std::string_view) override
        {
            m_tips.emplace_back(icon);
        }
        void ShowOpenLevel(Position, int level) override { m_tips.push_back("level " + ToText(level)); }

    private:
        std::vector<std::string>& m_tips;
    };

    BoardTest()
    {
        Random::Shared() = Random(1);
        CoreTables::ForEach([]<class T> { SetTables<T>(); });
        MergeAppSettingData& settings = *MergeAppSettingData::Instance;
        settings.refillItemConfig = {3};
        settings.copyCamConfig = {2};
        settings.magicHatDuration = settings.infiniteEnergyDuration = 600;
        settings.bubbleInitialProbability = 100;
        BubbleSettingData::Instance->config.bubbleExistTime = 60;
        ChainSettingData::Instance->chainTree.emplace_back().containerGroupId = Tree / 100;
        ItemBagConfig::Instance->freeCount = ItemBagConfig::Instance->capacity = 2;
        MaterialItemConfig& materials = *MaterialItemConfig::Instance;
        materials.productTypes = 1;
        materials.materials = {Plank / 100};
        materials.materialBoxes = {{MaterialBox, 2}};
        materials.productLevels = {0};

        InstallBoard(hubs);
        BoardHub::Instance->CreateView.Fill([this] { return makeView(); });
        game.onUpdate = [this] { hubs.boardTick.Run(); };
        SetLevel(20);
        Reset();
    }

    void TearDown() override
    {
        ExpectTrueCounts();
        EXPECT_EQ(errors, std::vector<std::string>());
    }

    // --- Sessions
    // A new session with an empty board and bag, for the next case of a table.
    void Reset()
    {
        if (MergeLogic::Instance)
            ExpectTrueCounts();
        const UserMergeData empty;
        UserMergeData::SaveUserData(&empty);
        StartSession();
        HeartManager::Instance->SetHeartCount(100);
        tips.clear();
    }
    void Restart()
    {
        hubs.save.Run();
        StartSession();
    }
    void Show()
    {
        Board().ShowMergeArea();
        Step();
    }
    void Hide()
    {
        Board().HideMergeArea(true);
        Step();
    }
    // Moves the calendar, and ticks once.
    void Wait(double seconds)
    {
        Frame::Current().Time().SetVirtualUtc(GameApp::ProtectUTCTime().AddSeconds(seconds));
        Board().SecondUpdate();
        Settle();
    }

    // --- Setting up
    static MergeLogic& Board() { return *MergeLogic::Instance; }
    static LocalUser& User() { return *LocalUser::Current(); }
    static void SetLevel(int level) { DB::SetInt("MergeLevel", level); }
    static Item& Put(Position cell, int mergeId, int lockLevel = 0)
    {
        if (lockLevel == 0) {
            Board().SetMergeItem(cell, mergeId);
        } else {
            Item locked(mergeId / 100, mergeId % 100);
            locked.lockLevel = lockLevel;
            Board().SetMergeItem(cell, locked);
        }
        return *Board().GetMergeItem(cell);
    }
    static Item& PutBubble(Position cell, int inside)
    {
        Item bubble;
        bubble.rewardFromId = inside;
        bubble.rewardCd = GameApp::ProtectUTCTime().AddSeconds(60).ticks;
        Board().SetMergeItem(cell, bubble);
        return *Board().GetMergeItem(cell);
    }
    static void FillBoard(int mergeId)
    {
        while (Board().HasEmptyPos())
            Put(Board().GetEmptyAreaPos(), mergeId);
    }
    static TaskItemPtr AddOrder(std::vector<MergeTask::CollectItem> wants, int stars = 10)
    {
        const auto order = std::make_shared<MergeTask::TaskItem>();
        order->type = MergeTask::TaskType::Main;
        order->collects = std::move(wants);
        order->rewards = {{MergeReward::RewardType::Star, stars}};
        MergeTaskManager::Instance->AddCurrentTask(order);
        Board().OnItemCountChange();
        return order;
    }

    // --- Playing
    static void Settle() { Board().Waiting().RunAll(); }
    static void Drag(Position from, Position to) { Board().Drag(from, to), Settle(); }
    static void Tap(Position cell) { Board().Tap(cell), Settle(); }
    // Selects the item if need be, then taps it.
    static void Use(Position cell, int times = 1)
    {
        if (Board().SelectPos() != cell)
            Tap(cell);
        while (times-- > 0)
            Tap(cell);
    }

    // --- Looking
    static int At(Position cell) // a bubble is the negative id of its item
    {
        const Item* item = Board().GetMergeItem(cell);
        return !item ? Empty : item->IsBubble() ? -item->rewardFromId : item->MergeId();
    }
    static int Count(int mergeId) { return Board().GetAreaItemCount(mergeId); }
    static int Energy() { return HeartManager::Instance->HeartCount(); }
    static Ids GiftArea()
    {
        Ids ids;
        for (const auto& entry : Board().GetRewardItems())
            ids.push_back(entry.mergeId);
        return ids;
    }
    std::string LastTip() const { return tips.empty() ? "" : tips.back(); }

    static void ExpectTrueCounts()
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

    std::vector<std::string> tips; // shown on cells
    // Changes to these two count from the next Reset.
    MergeData items = TestItems();
    std::function<std::unique_ptr<MergeView>()> makeView = [this] { return std::make_unique<TipsView>(tips); };

private:
    template <class... Managers>
    void Create()
    {
        (session->Create<Managers>(), ...);
    }

    void StartSession()
    {
        session.emplace(hubs);
        session->Create<MergeLevelManager>(MergeLevel{std::vector(10, MergeLevel::LevelConfig{1000})});
        Create<EventStateManager, MapPopManager, ShopPopManager, LocalUser, ProduceManager>();
        session->Create<MergeDataManager>(items);
        Create<UnknownItems, ItemValueManager, ContainerStoreManager, GameRewardManager, MaterialItemManager,
               EnergyBoosterManager, ItemBagManager, MergeLogic, ChainManager>();
        session->Create<MergeTaskManager>(MergeTask());
        Board().InitGame();
        Create<HeartManager>();
        Show();
    }
};

} // namespace fernhill::tests
