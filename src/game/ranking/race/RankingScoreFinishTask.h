#pragma once

#include "game/core/items/MergeTask.h"
#include "game/ranking/race/RankingScore.h"

namespace fernhill {

// Points for one marked order at a time. When it is served, another one is marked.
class RankingScoreFinishTask final : public RankingScore {
public:
    explicit RankingScoreFinishTask(std::string id);

    void AddListener() override;
    void OnRaceChange() override { RefreshTask(); }

    const TaskItemPtr& TaskItem() const { return m_taskItem; } // none while there is none to mark
    int Score() const { return m_score; }
    std::string Icon() const { return GetIcon(m_id); }
    std::string TaskIcon() const; // the mark on the order's card

    // The marked order is being served, and its points will be shown: they count when this runs. Without such a show
    // they count at once.
    Completion TakeTaskScore();
    void RefreshTask(); // finds the marked order again, or marks another

    // --- Nobody uses this yet: for a window that shows which order is marked.
    int TaskId() const { return m_taskId; }

private:
    void OnTaskServed(const TaskItemPtr& order);
    void AddTaskScore();
    void CreateTaskItem();
    void SetTask(TaskItemPtr order);

    const int m_score;
    int m_taskId;          // saved; -1: none
    int m_lastTaskId = -1; // the last one that paid
    TaskItemPtr m_taskItem;
    bool m_isFlying = false; // it was served, and its points haven't landed yet
};

} // namespace fernhill
