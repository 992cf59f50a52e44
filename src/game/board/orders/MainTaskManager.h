#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/items/MergeTask.h"

namespace fernhill {

// The player's place in the fixed sequence of main orders: chapters of groups that wait for each other.
// Owned by MergeTaskManager.
class MainTaskManager final : public Single<MainTaskManager> {
public:
    static constexpr int FinishedChapterId = 99;

    static bool IsActive(); // main orders are left

    MainTaskManager(); // puts the running orders on show

    void FinishTask(int id);
    int GetCurrentChapterId() const;
    int GetCurrentGroupId() const { return int(m_userTaskData.finishGroups.size()) + 1; }

private:
    void LoadUserData();
    void SaveUserData() const;
    void InitRunningData() const;
    void DropObsoleteOrders();
    void StartReadyGroups();
    bool Advance(); // past the groups without orders; false when no order is left
    bool GoToNextChapter();
    void LogFinishChapterGroupEvent() const;

    MergeTask::UserTaskData m_userTaskData;
};

} // namespace fernhill
