/*
 * Plays a little game with random moves and checks after each one that no item was lost or
 * doubled. Every check rests on the same census: Count tallies the items on the board and in the
 * queue, an action follows, and Change gives the difference, which must match what that action may
 * do. The constructor brings a new player to a week of his own and enters its game; the test then
 * draws moves, saves and restarts. A saved state and its census are taken together, so that a
 * restart can be compared with the moment of saving.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/player/LocalUser.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameManager.h"
#include "simulation/LittlePlayer.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>
#include <thread>

namespace fernhill::simulation {
namespace {

using Item = MergeBoard::Item;

const MergeDataManager& Items()
{
    return *MergeDataManager::Instance;
}

LittleMergeLogic& Board()
{
    return *LittleMergeLogic::Instance;
}

LittleGameCtrl& Live()
{
    return *LittleGameManager::Instance->GameCtrl;
}

// One game after the other, each from a fresh board, by a player who does all that the board allows in any order.
// Flights end late, and now and then the program is closed or killed.
class LittleBoardPlay : public testing::TestWithParam<int> {
protected:
    using Goods = std::map<int, int>; // by merge id; a bubble is the negative id of its item

    // The parameter chooses the seed and the day. Cases lie exactly seven days apart: parameter 0
    // plays on day 1, parameter 3 on day 3 * 7 + 1 = 22. A game lasts a week, so each case falls
    // into another turn.
    LittleBoardPlay()
    {
        constexpr int OpenLevel = 8;
        game.StartNewPlayer(uint64_t(GetParam()) + 1);
        while (LocalUser::Current()->MergeLevel() < OpenLevel)
            LocalUser::Current()->AddMergeExp(10, "Test", false);
        GameRewardManager::Instance->Finished();
        game.Pass((GetParam() * 7 + 1) * 86400.0);
        LittleGameManager::Instance->TryCreateGameCtrl();
        // Loading needs real time as well as game time, hence the sleep beside Pass. The limit of
        // 60,000 frames keeps the test from hanging if the game does not become active.
        for (int frame = 0; !LittleGameManager::Instance->IsActive() && frame < 60'000; ++frame) {
            game.Pass(0.01); // its bundle is loading
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        Enter();
    }

    // Also needed after each restart. The flights of the main board are run to their end before
    // the little game is entered, and Land then leaves its board open to touch.
    void Enter()
    {
        MergeLogic::Instance->HideMergeArea(true);
        game.Flights().RunAll();
        Live().EnterGame();
        Land();
    }
    // Running the waiting actions may queue further ones or leave the board locked until time has
    // passed, so both are repeated until the queue is empty and the lock is gone.
    void Land()
    {
        while (Board().Waiting().Size() > 0 || Board().IsTouchLocked()) {
            Board().Waiting().RunAll();
            game.Pass(0.3);
        }
    }

    // Items without ground are left out. A bubble gets a key of its own, so one around item 1203
    // counts under -1203 and is not mistaken for the item itself.
    static Goods Count()
    {
        Goods goods;
        for (const Position cell : BoardCells) {
            const Item* item = Board().GetMergeItem(cell);
            if (item && item->HasGround())
                ++goods[item->IsBubble() ? -item->rewardFromId : item->MergeId()];
        }
        // Queued items count like those on the board, so moving one from the queue to a cell
        // leaves the census as it was.
        for (const int waiting : Live().AreaArchive.m_queuePlayItems)
            ++goods[waiting];
        return goods;
    }

    // What has come and gone, without bubbles that have become coins.
    static Goods Change(const Goods& before)
    {
        // Starts from the present count and subtracts the earlier one. An id that has vanished is
        // created at 0 by the subscript and ends up negative.
        Goods change = Count();
        for (const auto& [id, count] : before)
            change[id] -= count;
        // A lost bubble is charged to the coin piles: -1203 at -1 and one new coin pile give 1 - 1
        // = 0, and both entries drop out. A bubble that vanished without leaving a coin shows up
        // as a missing coin pile. Inserting into a map while walking it keeps the iterators valid.
        for (auto& [id, count] : change) {
            if (id < 0 && count < 0)
                change[ItemIds::CoinPile] += std::exchange(count, 0);
        }
        // Zeros must go, as the callers compare the whole map with the entries they expect.
        std::erase_if(change, [](const auto& entry) { return entry.second == 0; });
        return change;
    }

    // Merges one pair that the board itself suggests, and does nothing if there is none or the
    // board is locked. The id is read before the drag, which uses up both items.
    void Merge()
    {
        Position from, to;
        if (Board().IsTouchLocked() || !Board().GetAutoItems(from, to))
            return;
        const Goods before = Count();
        const int mergeId = Board().GetMergeItem(to)->MergeId();
        Board().Drag(from, to);
        Goods change = Change(before);
        // A merge may also bring one bubble with the new item in it, or one coin pile. Exactly one
        // of each is forgiven; a second would stay in the map and fail the comparison.
        if (const auto bubble = change.find(-(mergeId + 1)); bubble != change.end() && bubble->second == 1)
            change.erase(bubble);
        if (const auto coin = change.find(ItemIds::CoinPile); coin != change.end() && coin->second == 1)
            change.erase(coin);
        EXPECT_EQ(change, (Goods{{mergeId, -2}, {mergeId + 1, 1}}));
    }

    // Taps a cell twice and judges the change by the kind of item. Whatever the verdict needs is
    // read beforehand, since the taps may remove the item or use up the producer. A producer that
    // cannot produce is judged like an ordinary item, and gifts are not checked for what they
    // bring.
    void Tap(Position cell)
    {
        const Item* item = Board().GetFreeItem(cell);
        if (!item || Board().IsTouchLocked())
            return;
        const int mergeId = item->MergeId();
        const auto* producer = Items().GetContainerConfig(mergeId / 100, mergeId % 100);
        const auto* resource = Items().GetCollectConfig(mergeId / 100, mergeId % 100);
        const bool produces = producer && Board().CanProduce(cell);
        const int energy = Live().Heart->HeartCount();
        const Goods before = Count();
        Board().SetSelectPos(cell, false);
        Board().Tap(cell), Board().Tap(cell);

        Goods change = Change(before);
        if (producer && produces) {
            ExpectProduction(*producer, mergeId, change);
            // At least one production is paid for and at most two. With 50 energy and a producer
            // that costs 1, the result must lie between 48 and 449.
            EXPECT_LE(Live().Heart->HeartCount(), energy - producer->energy + 400); // a reward may come with it
            EXPECT_GE(Live().Heart->HeartCount(), energy - 2 * producer->energy);
        } else if (resource) {
            EXPECT_EQ(change, (Goods{{mergeId, -1}}));
        } else if (!Items().GetGiftConfig(mergeId / 100, mergeId % 100)) {
            EXPECT_EQ(change, Goods()) << mergeId;
        }
    }

    // The producer itself may vanish once. Everything else must be a gain, and must be one of its
    // products, a play item or what it leaves behind when it is used up.
    static void ExpectProduction(const MergeData::ContainerItem& producer, int producerId, const Goods& change)
    {
        for (const auto& [id, count] : change) {
            const bool isProduct = std::ranges::count(producer.products, id, &MergeData::ProductItem::mergeId) > 0;
            const bool isPlayItem = id / 100 == Live().Config.m_nItemGroupID; // the rest of a burst
            if (id == producerId)
                EXPECT_EQ(count, -1);
            else
                EXPECT_TRUE(count > 0 && (isProduct || isPlayItem || id == producer.overItem.mergeId)) << id;
        }
    }

    // Counts the free items cell by cell and compares them with the tally the board keeps. An id
    // that stays in the tally with a count of 0 fails too, because the recount has no such entry.
    void ExpectSound() const
    {
        EXPECT_EQ(game.Errors(), std::vector<std::string>());
        Goods owned, counted;
        for (const Position cell : BoardCells) {
            if (const Item* item = Board().GetFreeItem(cell))
                ++owned[item->MergeId()];
        }
        for (const auto& [mergeId, count] : Board().ItemCounts())
            counted[mergeId] = count;
        EXPECT_EQ(counted, owned);
    }

    RulesGame game{RulesGame::Rooms::BoardAndLittleGames};
};

TEST_P(LittleBoardPlay, LosesAndDoublesNothing)
{
    const int steps = std::getenv("FERNHILL_LONG_TESTS") ? 4000 : 300;
    Random random(uint64_t(GetParam()) + 1);
    // Saved before the first move, so that a restart drawn before any save has a state to return
    // to.
    std::string saved = game.Save();
    Goods savedGoods = Count();
    int restarts = 0;
    for (int step = 0; step < steps && !HasFailure(); ++step) {
        SCOPED_TRACE(Format("{0}, step {1}", Live().Name, step));
        // Of 100 lots, 30 merge, 45 tap, 15 bring in a play item, 4 let flights land, 5 save and 1
        // restarts. That makes about three restarts in 300 steps. The seed is fixed for each case,
        // so changing these bounds or the draws gives another course of play.
        const int lot = random.Range(0, 100);
        if (lot < 30) {
            Merge();
        } else if (lot < 75) {
            Tap(BoardCells[size_t(random.Range(0, int(BoardCells.size())))]);
        } else if (lot < 90) {
            const Goods before = Count();
            Board().AddBallBubbleToArea();
            EXPECT_EQ(Change(before), Goods());
        } else if (lot < 94) {
            Land();
            EXPECT_FALSE(Board().IsTouchLocked());
        } else if (lot < 99) {
            saved = game.Save();
            savedGoods = Count();
        } else {
            game.Restart(saved);
            Enter();
            EXPECT_EQ(Change(savedGoods), Goods());
            ++restarts;
        }
        if (GameRewardManager::Instance->HasReward())
            GameRewardManager::Instance->Finished();
        // Energy and play items are topped up so that play does not run dry. This comes after the
        // step's own comparison and before the next census, so it never appears as a change.
        Live().Heart->SetHeartCount(std::max(Live().Heart->HeartCount(), 50));
        if (Live().AreaArchive.m_queuePlayItems.empty())
            Live().AddPlayItem({MergeReward::RewardType::LittleGameItem, 6, Live().Config.m_nItemGroupID * 100}, false,
                               {}, true);
        ExpectSound();
    }
    EXPECT_GT(restarts, 0);
    std::cout << Live().Name << " " << Live().GetProgress() << "\n";
}

INSTANTIATE_TEST_SUITE_P(AllGames, LittleBoardPlay, testing::Range(0, 9));

} // namespace
} // namespace fernhill::simulation
