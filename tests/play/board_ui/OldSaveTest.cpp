/*
 * Plants an item id the game no longer knows in the places where a save can keep it: a maker's
 * stock, the board, the bag, an order and the maker's pool of products. SaveGame stores what was
 * changed in live objects, the archives are written directly after it, and the board is then
 * opened again on that data to see what loading has left.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/ProduceManager.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/storage/ItemBagManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "play/board_ui/BoardGame.h"

namespace fernhill::tests {

// Tools once were group 7.
TEST(OldSave, ItemsThatHaveLeftTheGameAreDroppedEverywhere)
{
    constexpr int OldGroup = 7, OldTool = 701, Toolbox = 602;
    constexpr Position Maker{3, 3}, Loose{1, 1};
    BoardGame game;
    ASSERT_FALSE(MergeDataManager::Instance->IsAvailableItem(OldTool));
    game.Put({5, 5}, BoardGame::BakersBasket); // new orders need a chain in use
    game.Put(Maker, Toolbox);
    game.Put(Loose, BoardGame::Wheat);
    MergeBoard::Item& maker = *game.Board().GetMergeItem(Maker);
    // The length stays and only the contents change. The last two checks can then tell a maker
    // that got new stock from one that was merely emptied.
    maker.products.assign(maker.products.size(), OldTool);
    maker.prepareProducts = {OldTool, OldTool};
    game.Board().GetMergeItem(Loose)->groupId = OldGroup;
    ItemBagManager::Instance->GetEmptyGrid()->item.emplace(OldGroup, 1);
    GameApp::Instance->SaveGame(true);

    // These come after SaveGame, so that its own writing cannot replace them.
    AutoTaskManager::UserData orders;
    orders.tasks.push_back(
        {.item = std::make_shared<MergeTask::TaskItem>(MergeTask::TaskItem{
             .id = AutoTaskManager::AUTO_TASK_ID, .collects = {{OldTool, 1}}, .type = MergeTask::TaskType::Auto})});
    ArchiveLoader::Save("AutoTask_UserData", orders);
    ProduceManager::ProduceArchive deals;
    deals.pools[Toolbox].products[OldTool] = 50;
    ArchiveLoader::Save("ProduceArchive", deals);
    DB::Save();
    game.Kill();
    game.OpenBoard();

    EXPECT_FALSE(game.Board().GetMergeItem(Loose));
    EXPECT_FALSE(ItemBagManager::Instance->GetItemGrid(OldGroup, 1));
    EXPECT_FALSE(MergeTaskManager::Instance->IsWanted(OldTool));
    const std::vector<int>& products = game.Board().GetMergeItem(Maker)->products;
    EXPECT_FALSE(products.empty());
    EXPECT_EQ(std::ranges::count(products, OldTool), 0);
}

} // namespace fernhill::tests
