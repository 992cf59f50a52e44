#include "game/board_ui/orders/TaskNpcIDManager.h"

#include "engine/base/values/Lists.h"
#include "framework/save/DB.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/util/GameRandom.h"

namespace fernhill {

namespace {

constexpr char SaveKey[] = "DB_TaskUINpcID";

bool HasPortrait(int npcId)
{
    return npcId >= 1 && npcId <= TaskNpcIDManager::NpcCount;
}

} // namespace

TaskNpcIDManager::TaskNpcIDManager() : m_listNpcs(DB::GetList<TaskNpc>(SaveKey))
{
    std::erase_if(m_listNpcs, [](const TaskNpc& entry) { return !HasPortrait(entry.m_npcID); });
    RefreshLists();
}

void TaskNpcIDManager::RefreshLists()
{
    std::vector<int> preferred{1, 2, 3};
    if (std::vector<int> chapter = TownHub::Instance->ChapterNpcs(); !chapter.empty()) {
        m_listDefaultFirst = std::move(chapter);
        preferred.clear();
    }
    m_listNotUseFirst.clear();
    m_listNotUseSecond.clear();
    for (int npcId = 1; npcId <= NpcCount; ++npcId) {
        const bool isPreferred = Contains(preferred, npcId) || Contains(m_listDefaultFirst, npcId);
        (isPreferred ? m_listNotUseFirst : m_listNotUseSecond).push_back(npcId);
    }
    for (const TaskNpc& entry : m_listNpcs)
        Take(entry.m_npcID);
}

int TaskNpcIDManager::CreateNpcID(int taskId)
{
    if (const auto known = std::ranges::find(m_listNpcs, taskId, &TaskNpc::m_taskID); known != m_listNpcs.end())
        return known->m_npcID;
    const int npcId = GetNewIDFromList();
    Take(npcId);
    m_listNpcs.push_back({taskId, npcId});
    SaveNpcID();
    return npcId;
}

int TaskNpcIDManager::GetNewIDFromList()
{
    const std::vector<int>& free = m_listNotUseFirst.empty() ? m_listNotUseSecond : m_listNotUseFirst;
    return free.empty() ? 1 : free[size_t(GameRandom::Range(0, int(free.size())))];
}

void TaskNpcIDManager::Take(int npcId)
{
    std::erase(m_listNotUseFirst, npcId);
    std::erase(m_listNotUseSecond, npcId);
}

void TaskNpcIDManager::RemoveTask(int taskId)
{
    const auto entry = std::ranges::find(m_listNpcs, taskId, &TaskNpc::m_taskID);
    if (entry == m_listNpcs.end())
        return;
    const int npcId = entry->m_npcID;
    m_listNpcs.erase(entry);
    std::vector<int>& free = Contains(m_listDefaultFirst, npcId) ? m_listNotUseFirst : m_listNotUseSecond;
    if (!Contains(free, npcId))
        free.push_back(npcId);
    SaveNpcID();
}

size_t TaskNpcIDManager::GetArrival(int taskId) const
{
    return size_t(std::ranges::find(m_listNpcs, taskId, &TaskNpc::m_taskID) - m_listNpcs.begin());
}

void TaskNpcIDManager::SaveNpcID() const
{
    DB::SetList(SaveKey, m_listNpcs);
}

} // namespace fernhill
