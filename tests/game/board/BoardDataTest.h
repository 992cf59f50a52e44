/*
 * Builds the board's managers in a session over small tables, for tests of items and orders. A
 * test fills the tables and puts items on `board`; Start saves that board and creates the
 * managers, and from then on the running board is reached through Logic. Reload saves, ends the
 * session, moves the clock and starts again from the store, which shows what survives a restart.
 * Ids join group and level: 201 is level 1 of group 2.
 */
#pragma once

#include "framework/time/CountDownManager.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/ProduceManager.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/tables/CoreTables.h"
#include "support/SessionTest.h"

namespace fernhill::tests {

// The board's managers over a few items. A test fills the tables and `board`, then calls Start.
class BoardDataTest : public SessionTest {
protected:
    using Item = UserMergeData::MergeItem;
    using RewardType = MergeReward::RewardType;
    using TaskType = MergeTask::TaskType;

    // Groups. Each producer makes the items of the group before it; the oven also makes flowers.
    static constexpr int Bread = 1, Oven = 2, Flower = 3, Pot = 4, Tool = 5, Chest = 6, Fish = 7, Rod = 8;
    static constexpr int Planks = 72, Stone = 73, Box = 77;
    static constexpr int TopItem = 8, TopProducer = 2;

    BoardDataTest()
    {
        CoreTables::ForEach([]<class T> { SetTables<T>(); });
        // The countdown manager is not created by Start, so its list is loaded here and again in
        // Reload.
        CountDownManager::Instance->Load();
        CountDownManager::Instance->StartWork();
        for (const int producer : {Oven, Pot, Chest, Rod}) {
            // For the oven this gives bread levels 0 to 8 and ovens 200 to 202, where a 201 makes
            // 101.
            items.groupConfig[producer - 1].maxLevel = TopItem;
            items.groupConfig[producer].maxLevel = TopProducer;
            for (int level = 0; level <= TopProducer; ++level)
                items.containerConfig[producer * 100 + level] = {
                    .energy = 1, .times = 10, .cd = 60, .products = {{(producer - 1) * 100 + level, 9}}};
            ChainSettingData::Instance->chainTree.push_back(
                {.containerGroupId = producer, .coverGroupId = {producer - 1}});
        }
        // Against the weight of 9 for bread, one in ten products of a 200 is a flower; 201 and 202
        // give none.
        items.containerConfig[Oven * 100].products.push_back({Flower * 100, 1});
        for (const int group : {Planks, Stone, Box, ItemGroups::Basket})
            items.groupConfig[group].maxLevel = 2;
        MaterialItemConfig::Instance->materials = {Planks, Stone};
        MaterialItemConfig::Instance->materialBoxes = {{7700, 2}, {7701, 4}};
        ItemBagConfig::Instance->freeCount = 2;
        AutoTaskSettingData::Instance->defaultRatio = 1;
    }

    // Builds the managers in the game's order, from the save store.
    void Start()
    {
        // After a Reload the store already holds what the last session saved, and the board that
        // the test prepared must not overwrite it.
        if (!DB::HasKey("UserMergeData"))
            UserMergeData::SaveUserData(&board);
        session->Create<MapPopManager>();
        session->Create<LocalUser>();
        session->Create<ProduceManager>();
        // The tables are handed over anew at each Start, so a test can change them before a
        // Reload.
        session->Create<MergeDataManager>(items);
        session->Create<MergeLevelManager>(MergeLevel());
        session->Create<ItemValueManager>(values);
        session->Create<ContainerStoreManager>();
        session->Create<GameRewardManager>();
        session->Create<MaterialItemManager>();
        session->Create<ItemBagManager>();
        session->Create<MergeLogic>();
        session->Create<ChainManager>();
        session->Create<MergeTaskManager>(orders);
        session->Create<HeartManager>();
    }

    // Saves, and starts a new session so many seconds later.
    void Reload(double seconds = 0)
    {
        HeartManager::Instance->Save();
        Logic().SaveUserData();
        ProduceManager::Instance->SaveUserData();
        ChainManager::Instance->SaveUserData();
        Tasks().SaveUserData();
        ItemBagManager::Instance->SaveUserData();
        MaterialItemManager::Instance->SaveUserData();
        ContainerStoreManager::Instance->SaveUserData();
        // The session ends before the clock moves, so the time passes while no manager of it is
        // alive.
        session.reset();
        Pass(seconds);
        CountDownManager::Instance->Load();
        CountDownManager::Instance->StartWork();
        session.emplace(hubs);
        Start();
    }

    // Moves the clock and nothing else; a test that waits for the end of a countdown has to call
    // Update on the CountDownManager afterwards.
    static void Pass(double seconds)
    {
        Clocks& clocks = Frame::Current().Time();
        clocks.SetVirtualUtc(clocks.DeviceUtc().AddSeconds(seconds));
    }

    // Onto the board that Start loads, in the first empty cell.
    Item& Put(int mergeId)
    {
        // The board must still have a free cell. The result is the item itself, so a test can
        // change its fields before Start.
        const Position cell =
            *std::ranges::find_if(BoardCells, [&](Position p) { return !board.mergeItems(p.x, p.y); });
        return board.mergeItems(cell.x, cell.y).emplace(mergeId / 100, mergeId % 100);
    }

    // Onto the running board.
    static void Give(int mergeId) { Logic().SetMergeItem(Logic().GetEmptyAreaPos(), mergeId); }

    static void SwitchOn(ModuleSwitch::SwitchItem& feature)
    {
        feature.cloudKey = "Test";
        feature.state = true;
    }

    // Goes into the store and is read from there, so it also counts while the managers are
    // running.
    static void SetLevel(int level) { DB::SetInt("MergeLevel", level); }
    static MergeLogic& Logic() { return *MergeLogic::Instance; }
    static MergeTaskManager& Tasks() { return *MergeTaskManager::Instance; }

    static std::vector<int> OrderIds()
    {
        std::vector<int> ids;
        for (const TaskItemPtr& order : Tasks().GetCurrentTasks())
            ids.push_back(order->id);
        return ids;
    }

    static void Finish(int id)
    {
        const auto found = std::ranges::find(Tasks().GetCurrentTasks(), id, &MergeTask::TaskItem::id);
        // ASSERT_NE leaves this function before the end iterator is read, but the test that called
        // it goes on.
        ASSERT_NE(found, Tasks().GetCurrentTasks().end()) << "order " << id << " is not on show";
        Tasks().FinishTask(*found);
    }

    MergeData items;
    ItemValueManager::Tables values;
    MergeTask orders;
    UserMergeData board;
};

} // namespace fernhill::tests
