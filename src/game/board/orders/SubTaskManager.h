#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/wiring/Instance.h"
#include "game/core/items/MergeTask.h"

namespace fernhill {

// The side order: asks for a few items that lie on the board, and returns after a cooldown. Owned by MergeTaskManager.
class SubTaskManager final : public Single<SubTaskManager>, public Object {
public:
    struct SubTaskData {
        MergeTask::TaskItem taskItem; // wants nothing while there is none
        int finishedCount = 0;        // today
        bool PlayedEnter = false;

        DESCRIBED(SubTaskData, void, taskItem, finishedCount, PlayedEnter)
    };

    static bool IsActive() { return false; } // the feature is switched off

    SubTaskManager(); // puts the saved or a new side order on show, unless the cooldown runs

    bool HasTask() const { return !m_subTaskData.taskItem.collects.empty(); }
    void FinishTask();

    static MergeReward GetReward(int value);
    static bool InRange(int groupId, int level); // an open chain lets side orders ask for this item

    // --- Nobody uses these yet: for a button that skips the side order, and its entrance.
    void SkipTask();
    void OnPlayedShow();

private:
    void InitRunningData(bool isCallBack);
    void LoadData();
    void SaveData() const;
    void CreateTask();
    void AddCurrentTask();
    void EndTask();
    void WaitForCooldown();

    SubTaskData m_subTaskData;
    TaskItemPtr m_shown;
};

} // namespace fernhill
