#pragma once

#include "engine/base/calls/Signal.h"
#include "framework/wiring/Instance.h"
#include "game/core/items/MergeTask.h"

namespace fernhill {

class AutoTaskManager;
class MainTaskManager;
class SubTaskManager;

// The orders on show. Owns their issuers and tells the right one when an order is finished. The board checks and pays
// orders; the orders panel follows the signals of OrderHub.
class MergeTaskManager final : public Single<MergeTaskManager> {
public:
    using TaskItem = MergeTask::TaskItem;
    using TaskType = MergeTask::TaskType;

    static inline Signal<> OnTaskInit, OnTaskFinish;

    MergeTaskManager(); // with the game's table; throws when it is missing
    explicit MergeTaskManager(MergeTask table);
    ~MergeTaskManager();

    void InitCurrentTasks(); // every issuer adds its saved orders; part of the construction
    void SaveUserData();

    // --- The table
    const MergeTask& GetMergeTask() const { return m_mergeTask; }
    const TaskItem* GetTaskItem(int id) const;

    // --- Current orders, in the order they came
    const std::vector<TaskItemPtr>& GetCurrentTasks() const { return m_currentTasks; }
    void AddCurrentTasks(std::vector<int> idList, TaskType type);
    void AddCurrentTasks(int id, TaskType type); // a copy from the table, unless it is on show
    void AddCurrentTask(TaskItemPtr item);
    void RemoveCurrentTasks(TaskItemPtr item); // also releases its portrait
    void FinishTask(TaskItemPtr taskItem);     // after the board has taken the items and paid
    void TryCreateCoverTask(int mergeId);      // the count of this item has grown
    void RefreshLittleGameTask();              // what orders pay to the little game, which has changed
    void AddTileCoins();                       // to the orders on show: the player has got a first pet
    bool IsWanted(int mergeId) const;          // by some current order
    bool IsGroupWanted(int groupId) const;
    bool HasDisuseTask(int groupId) const; // some order wants an item of this producer's chain

    AutoTaskManager& AutoTask() { return *m_autoTask; }
    void TryCreateSubTaskManager();
    int GetCurrentChapterId() const; // 99 after the last main order

    // --- About one order
    static bool IsLocked(const TaskItem& taskItem);
    static bool IsMaterialTask(const TaskItem& taskItem); // its first reward is a material box
    static int GetTaskValue(const TaskItem& task);
    static float GetValueInStars(const std::vector<MergeTask::CollectItem>& collectItems); // before any factor
    static int GetTaskValueByRatio(const std::vector<MergeTask::CollectItem>& collectItems, float ratio); // at least 1
    static int CovertStarValue(int value); // two significant digits, halves to even

    // --- Nobody uses these yet: for tools that look at a group of orders.
    const MergeTask::TaskChapter* GetInfiniteTaskGroup(int level) const;
    const MergeTask::TaskChapter* GetSpContainerTaskGroup(int id) const;
    int GetCurrentGroupId() const; // 999 then

private:
    void TellIssuer(const TaskItemPtr& taskItem);
    static void SetPlayItems(TaskItem& order);

    MergeTask m_mergeTask;
    std::vector<TaskItemPtr> m_currentTasks;
    std::unique_ptr<MainTaskManager> m_mainTask; // these two only while they are active
    std::unique_ptr<SubTaskManager> m_subTask;
    std::unique_ptr<AutoTaskManager> m_autoTask;
};

} // namespace fernhill
