/*
 * Checks the board's content against the running game: that every item of every group has a price,
 * and that the first board can be played through its lessons. The second test moves items by the
 * board's logic alone, without fingers or animation.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/player/LocalUser.h"
#include "support/Game.h"

namespace fernhill::tests {
namespace {

// An item without a value logs an error, which fails the test. Its picture and texts are the content check's.
TEST(BoardContent, EveryItemHasItsValue)
{
    Game game;
    game.RunToMap();
    const MergeDataManager& items = *MergeDataManager::Instance;
    for (const int groupId : items.GetMergeGroupList()) {
        for (int level = 0; level <= items.GetGroupMaxLevel(groupId); ++level)
            EXPECT_GT(items.GetBuyBubblePrice(groupId, level), 0);
    }
}

TEST(BoardContent, TheFirstBoardLeadsThroughTheFirstLessons)
{
    constexpr Position Wheat{2, 4}, OtherWheat{3, 4}, WebbedDough{4, 4}, Basket{3, 3};
    constexpr Position Crates[] = {{4, 3}, {4, 5}};
    Game game;
    game.RunToMap();
    MergeLogic& board = *MergeLogic::Instance;
    const auto merge = [&](Position from, Position to) { ASSERT_TRUE(board.NoExchange(from, to, false)); };

    // Each merge leaves its result on the target cell, where the next one picks it up: from {2, 4}
    // to {3, 4}, and from there into the web at {4, 4}.
    merge(Wheat, OtherWheat);
    merge(OtherWheat, WebbedDough);
    const TaskItemPtr first = MergeTaskManager::Instance->GetCurrentTasks().at(0);
    EXPECT_FALSE(board.IsCovered(*first)); // the basket has its lesson first

    for (const Position opened : Crates) {
        ASSERT_TRUE(board.ContainerProduce(Basket));
        // The basket may drop its item on any free cell, so the item is looked up by its id before
        // it goes onto a crate.
        merge(board.FindAllItemPos(100).at(0), opened);
    }
    merge(Crates[0], Crates[1]);
    // What came out of the two crates lies at {4, 5} now and joins the dough at {4, 4}, which
    // completes the first order.
    merge(Crates[1], WebbedDough);
    const int stars = LocalUser::Current()->Star();
    EXPECT_TRUE(board.FinishTaskNoAnim(first));
    EXPECT_GT(LocalUser::Current()->Star(), stars);
}

} // namespace
} // namespace fernhill::tests
