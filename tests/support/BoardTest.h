#pragma once

#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/play/NullScreens.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/player/LocalUser.h"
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

MergeData TestItems();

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

    private:
        std::vector<std::string>& m_tips;
    };

    BoardTest();

    void TearDown() override
    {
        ExpectTrueCounts();
        EXPECT_EQ(errors, std::vector<std::string>());
    }

    // --- Sessions
    // A new session with an empty board and bag, for the next case of a table.
    void Reset();
    void Restart();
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
    void Wait(double seconds);

    // --- Setting up
    static MergeLogic& Board() { return *MergeLogic::Instance; }
    static LocalUser& User() { return *LocalUser::Current(); }
    static void SetLevel(int level) { DB::SetInt("MergeLevel", level); }
    static Item& Put(Position cell, int mergeId, int lockLevel = 0);
    static Item& PutBubble(Position cell, int inside);
    static void FillBoard(int mergeId);
    static TaskItemPtr AddOrder(std::vector<MergeTask::CollectItem> wants, int stars = 10);

    // --- Playing
    static void Settle() { Board().Waiting().RunAll(); }
    static void Drag(Position from, Position to) { Board().Drag(from, to), Settle(); }
    static void Tap(Position cell) { Board().Tap(cell), Settle(); }
    // Selects the item if need be, then taps it.
    static void Use(Position cell, int times = 1);

    // --- Looking
    static int At(Position cell); // a bubble is the negative id of its item
    static int Count(int mergeId) { return Board().GetAreaItemCount(mergeId); }
    static int Energy() { return HeartManager::Instance->HeartCount(); }
    static Ids GiftArea();
    std::string LastTip() const { return tips.empty() ? "" : tips.back(); }

    static void ExpectTrueCounts();

    std::vector<std::string> tips; // shown on cells
    // Changes to these two count from the next Reset.
    MergeData items = TestItems();
    std::function<std::unique_ptr<MergeView>()> makeView = [this] { return std::make_unique<TipsView>(tips); };

private:
    void StartSession();
};

} // namespace fernhill::tests
