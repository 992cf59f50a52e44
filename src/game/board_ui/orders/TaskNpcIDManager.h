#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <vector>

namespace fernhill {

// Gives each order one of the twelve portraits, so that orders on show have different ones. The current chapter's
// people come first, and an order keeps its portrait also over a restart.
class TaskNpcIDManager final : public Single<TaskNpcIDManager> {
public:
    static constexpr int NpcCount = 12; // numbered from 1

    struct TaskNpc {
        int m_taskID = 0, m_npcID = 0;
        DESCRIBED(TaskNpc, void, m_taskID, m_npcID)
    };

    TaskNpcIDManager();

    void RefreshLists(); // the chapter may have changed
    int CreateNpcID(int taskId);
    void RemoveTask(int taskId);
    size_t GetArrival(int taskId) const; // its place among the orders with a portrait, which came one after the other

private:
    int GetNewIDFromList();
    void Take(int npcId);
    void SaveNpcID() const;

    std::vector<TaskNpc> m_listNpcs;                        // saved; the latest order comes last
    std::vector<int> m_listDefaultFirst;                    // the chapter's people
    std::vector<int> m_listNotUseFirst, m_listNotUseSecond; // free: the preferred ones, and the others
};

} // namespace fernhill
