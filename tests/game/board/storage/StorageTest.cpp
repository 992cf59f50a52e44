/*
 * Checks the bag, the producer store and the material stock on the data alone, without touches.
 * Config values are set before Start(), and some tests also write the saved state first, so the
 * managers begin from it. Reload() in the middle of a sequence shows that slots, parked producers
 * and half-drawn material pools go on where they stopped.
 */
#include "game/board/BoardDataTest.h"

namespace fernhill::tests {
namespace {

using Storage = BoardDataTest;
using StoreState = ContainerStoreManager::ItemState;

TEST_F(Storage, BagSlotsGetDearerUpToTheCapacityAndKeepTheirItems)
{
    ItemBagConfig::Instance->capacity = 5;
    ItemBagConfig::Instance->priceList = {10, 20};
    Start();
    ItemBagManager::BagGrid* first = ItemBagManager::Instance->GetEmptyGrid();
    std::vector<int> prices;
    for (int i = 0; i < 4; ++i) {
        prices.push_back(ItemBagManager::Instance->GetGridPrice());
        ItemBagManager::Instance->UnlockGrid();
    }
    // The pointer was taken before the slots were added, so growing the bag must not move its
    // grids.
    first->item = Item(Bread, 3);
    Reload();
    // Past the end of the price list its last price holds. The four calls stop at the capacity of
    // 5.
    EXPECT_EQ(prices, (std::vector{10, 20, 20, 20}));
    EXPECT_EQ(ItemBagManager::Instance->GetGridCount(), 5);
    EXPECT_EQ(ItemBagManager::Instance->GetItemGrid(Bread, 3), ItemBagManager::Instance->GetBagGrid(0));
    EXPECT_EQ(ItemBagManager::Instance->GetEmptyGrid(), ItemBagManager::Instance->GetBagGrid(1));
}

TEST_F(Storage, TheStoreParksAProducerFromBagOrBoardAndPaysOnce)
{
    Put(202).lockLevel = 1;
    Start();
    ItemBagManager::Instance->GetEmptyGrid()->item.emplace(Oven, TopProducer).refillProducts = {105};
    // The Oven was written straight into the grid, past the code that keeps the counts.
    Logic().RefreshItemCount();
    ContainerStoreManager::Instance->SetItemState(Oven, StoreState::Unlock);
    EXPECT_FALSE(ContainerStoreManager::Instance->MoveToStore(Oven, 0, 0)); // the slot isn't shown yet
    Reload();

    ASSERT_TRUE(ContainerStoreManager::Instance->MoveToStore(Oven, 0, 0));
    EXPECT_TRUE(Logic().GetMergeItem(0, 0)); // the locked one stays
    // Neither the parked producer nor the locked one on the board counts.
    EXPECT_EQ(Logic().GetAreaItemCount(202), 0);
    Reload();

    ContainerStoreManager& store = *ContainerStoreManager::Instance;
    const int diamonds = LocalUser::Current()->Diamond();
    store.SetItemState(Oven, StoreState::Disused); // no way back
    EXPECT_TRUE(store.ClaimReward(Oven));
    ASSERT_TRUE(store.MoveToArea(Oven));
    EXPECT_FALSE(store.MoveToArea(Oven));
    // The locked producer still holds {0, 0}, so this one lands on the next cell, with its refill
    // products.
    EXPECT_EQ(Logic().GetMergeItem(0, 1)->refillProducts, std::vector{105});
    EXPECT_EQ(Logic().GetAreaItemCount(202), 1);

    Logic().SetSelectPos({0, 1}, false);
    EXPECT_TRUE(store.MoveToStore(Oven, -1, -1));
    EXPECT_FALSE(Logic().SelectPos().IsAvailable()) << "the frame goes with the producer";
    EXPECT_FALSE(Logic().GetMergeItem(0, 1));
    // Parking the producer again doesn't renew the reward.
    EXPECT_FALSE(store.ClaimReward(Oven));
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds + 1);
}

TEST_F(Storage, MaterialBoxesFinishTheGroupsTheyBegin)
{
    MaterialItemConfig::Instance->productTypes = 2;
    // One deal of a group is two items of level 0 and one of level 1. Within a deal the count of
    // level 0 less twice that of level 1 stays between -2 and 2, and a finished deal brings it
    // back to 0.
    MaterialItemConfig::Instance->productLevels = {0, 0, 1};
    Start();
    std::map<int, int> drawn;
    for (int i = 1; i <= 300; ++i) {
        ++drawn[MaterialItemManager::Instance->ProductItemId()];
        // 50 isn't a multiple of three, so the first reload falls within a deal and the rest of it
        // has to come from the save.
        if (i % 50 == 0)
            Reload();
        for (const int id : {7200, 7300}) // never more than one unfinished deal
            ASSERT_LE(std::abs(drawn[id] - 2 * drawn[id + 1]), 2) << "after " << i;
    }
    // The lookups above have put all four ids into the map, so this shows that no other id was
    // drawn.
    EXPECT_EQ(drawn.size(), 4u);
    EXPECT_GT(std::min(drawn[7201], drawn[7301]), 35);
}

TEST_F(Storage, AGroupsLastLevelComesWithinThreeDraws)
{
    MaterialItemConfig::Instance->productTypes = 2;
    MaterialItemConfig::Instance->productLevels.assign(1000, 0);
    // Group 73 has a single level 1 item left in its pool, while a fresh pool would be a thousand
    // of level 0. Only its priority makes sure that it is drawn so soon.
    DB::SetString("MaterialItemArchive", R"({"usingMaterials": [72, 73], "priorityMaterial": 73,
        "itemPool": {"keys": [73], "values": [{"items": [1]}]}})");
    Start();
    std::set<int> drawn;
    for (int i = 0; i < 3; ++i)
        drawn.insert(MaterialItemManager::Instance->ProductItemId());
    EXPECT_TRUE(drawn.contains(7301));
}

TEST_F(Storage, BrokenMaterialStatesDrawWhatTheyCan)
{
    MaterialItemConfig::Instance->productTypes = 1;
    MaterialItemConfig::Instance->productLevels = {1};
    DB::SetString("MaterialItemArchive", R"({"usingMaterials": [72], "priorityMaterial": 73, "priorityTimes": 2})");
    Start();
    EXPECT_EQ(MaterialItemManager::Instance->ProductItemId(), 7201); // the priority group has no pool
    MaterialItemConfig::Instance->materials.clear();
    EXPECT_EQ(MaterialItemManager::Instance->ProductItemId(), -1);
}

TEST_F(Storage, MaterialCountsTellNeverOwnedFromSpent)
{
    Put(7202);
    Put(7201);
    Start();
    MaterialItemManager& materials = *MaterialItemManager::Instance;
    materials.UseMaterial(7202, 1);
    // -1 means never owned, and using one doesn't change that. After an item was owned, spending
    // too many stops at 0.
    EXPECT_EQ(materials.GetMaterialCount(7202), -1);
    materials.MoveToStore(*Logic().GetMergeItem(0, 0), {0, 0});
    // The stored 7202 is worth 4, so it was counted from zero and not from -1; the 7201 still on
    // the board adds 2.
    EXPECT_EQ(materials.GetTotalMaterialValue(7202), 4 + 2);
    materials.UseMaterial(7202, 5);
    EXPECT_EQ(materials.GetMaterialCount(7202), 0);
}

} // namespace
} // namespace fernhill::tests
