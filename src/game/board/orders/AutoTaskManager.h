#pragma once

#include "framework/data/SerializableContainers.h"
#include "game/core/tables/BoardTables.h"

namespace fernhill {

// Issues the orders that are in no fixed sequence: generated ones in slots, cover orders for surplus items, each
// chain's own orders, and what buildings need. Owned by MergeTaskManager.
class AutoTaskManager {
public:
    static constexpr int AUTO_TASK_ID = 20000;          // + slot; cover orders + 10 * counter
    static constexpr int CHAIN_TASK_ID = 30000;         // * producer group + position
    static constexpr int BUILDINGNEED_TASK_ID = 900000; // + building group * 10 + index
    static constexpr int MaterialCarSlot = 4;           // its range serves the car; never on show

    using Collects = std::vector<MergeTask::CollectItem>;

    struct TaskInfo {
        TaskItemPtr item;
        std::vector<int> lastCollects; // groups that the slot's previous order wanted

        DESCRIBED(TaskInfo, void, item, lastCollects)
    };
    struct ChainTask {
        int index = 0;
        TaskItemPtr item; // null after the last

        DESCRIBED(ChainTask, void, index, item)
    };
    struct UserData {
        std::vector<TaskInfo> tasks; // by slot
        int taskId = 0;              // counts cover orders from 1 to 99
        std::vector<TaskItemPtr> coverTasks;
        SerializableDictionary<int, ChainTask> chainTasks; // by producer group

        int GetCoverTaskId();

        DESCRIBED(UserData, void, tasks, taskId, coverTasks, chainTasks)
    };

    // How well an item group suits a new order.
    struct ValueInfo {
        int groupId = 0;
        int ownValue = 0;        // owned less what orders ask for
        int maxCollectValue = 0; // of the dearest item that an order asks for
        float penaltyScore = 0;  // the own value less the penalty
    };

    void Init(); // loads, puts the saved orders on show and fills the slots
    void SaveUserData();

    void FinishTask(const TaskItemPtr& item);
    static int GetTaskDifficulty(const MergeTask::TaskItem& item) { return item.id % AUTO_TASK_ID + 1; }

    // --- Slots
    void RefreshAutoTask(); // fills the empty ones, then tries cover orders
    void CreateTask(int index);
    static bool IsTaskActive(const AutoTaskSettingData::TaskRange& range);
    static bool IsFinishMainTask();

    // --- Other kinds
    void TryCreateCoverTasks();
    void TryCreateCoverTask(const MergeTask::TaskItem& finishTask);
    void TryCreateCoverTask(int itemId);
    void TryCreateChainTask(const ChainSettingData::ChainTree* tree); // once for each chain
    static int BuildingTaskId(int groupID, int index) { return BUILDINGNEED_TASK_ID + groupID * 10 + index; }
    static void CreateBuildingNeedTask(int needItemID, int groupID, int index, int needNum, std::string sImageIcon);
    static void RemoveBuildingNeedTask(int groupID, int index);

    // --- Choosing items, also for the material car. `ignored` names the chains' list of groups never to ask for.
    Collects ChooseCollects(int index, std::vector<int> ChainSettingData::ChainTree::* ignored) const; // may be empty
    std::vector<MergeReward> GetCollectItemsByMaterialTask() const; // what the car needs, one piece each
    static int GetOwnValue(int groupId, int maxValue, int& maxCollectValue);
    float GetPenaltyScore(int groupId, int index, const std::vector<int>& coverGroups) const;
    static int GetChainOtherGroup(int groupId); // another group from the same producers, or -1
    static bool CanBeMade(int mergeId);         // by a producer that the player has and keeps, at its present level
    bool IsInCurrentTasks(int index, int groupId) const;
    static bool IsInTaskCollect(const MergeTask::TaskItem& order, int groupId);

    // --- What an order of a slot pays
    static int GetTaskStarValue(const Collects& wanted, int index);
    static int GetCoverTaskStarValue(const Collects& wanted);
    static int GetTileCoinValue(const Collects& wanted, int index);

private:
    std::vector<ValueInfo> FindCandidates(int index, std::vector<int> ChainSettingData::ChainTree::* ignored) const;
    int ChooseSecondItem(int index, std::vector<ValueInfo> candidates, int valueLeft) const; // 0 for none
    void RefreshChainTask(const MergeTask::TaskItem& item);

    UserData m_userData;
};

} // namespace fernhill
