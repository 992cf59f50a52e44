/*
 * Keeps one order marked and pays m_score when it is served. SetTask saves the id of the marked
 * order, so the mark outlasts a restart. The served signal, or the completion from TakeTaskScore,
 * leads to AddTaskScore, which clears the mark, pays and looks for the next order. While points
 * fly, m_isFlying prevents both a second payment and a new mark.
 */
#include "game/ranking/race/RankingScoreFinishTask.h"

#include "engine/base/values/Lists.h"
#include "engine/base/values/Text.h"
#include "framework/save/DB.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/util/GameRandom.h"
#include "game/ranking/race/LocalRankingSettingData.h"

namespace fernhill {

namespace {

using TaskType = MergeTask::TaskType;

constexpr int NoTask = -1;

std::string KeyOf(const std::string& id)
{
    return "RankTaskId_" + id;
}

} // namespace

// `id` has been moved into the base by the time the key is built, hence m_id.
RankingScoreFinishTask::RankingScoreFinishTask(std::string id)
    : RankingScore(std::move(id)),
      m_score(LocalRankingSettingData::Instance->taskScore),
      m_taskId(DB::GetInt(KeyOf(m_id), NoTask))
{
    RefreshTask();
}

void RankingScoreFinishTask::AddListener()
{
    // The signal is static, so it can be heard before there is a manager, and makes up for a
    // RefreshTask that found none.
    m_signals.push_back(MergeTaskManager::OnTaskInit.Subscribe({this, &RankingScoreFinishTask::RefreshTask}));
    m_signals.push_back(OrderHub::Instance->OnTaskServed.Subscribe({this, &RankingScoreFinishTask::OnTaskServed}));
}

std::string RankingScoreFinishTask::TaskIcon() const
{
    return "task_bg_" + ToLower(m_id);
}

Completion RankingScoreFinishTask::TakeTaskScore()
{
    m_isFlying = true;
    TakeOff(m_score);
    return {this, [this] { AddTaskScore(); }};
}

// During a flight the marked order ends in RefreshTask too, which then does nothing; the landing
// pays.
void RankingScoreFinishTask::OnTaskServed(const TaskItemPtr& order)
{
    if (order == m_taskItem && !m_isFlying)
        AddTaskScore();
    else
        RefreshTask();
}

void RankingScoreFinishTask::AddTaskScore()
{
    // The flag has to fall first, or RefreshTask below would return at once. The id is kept before
    // SetTask clears it.
    const bool hasFlown = std::exchange(m_isFlying, false);
    m_lastTaskId = m_taskId;
    SetTask(nullptr);
    hasFlown ? Land(m_score) : Add(m_score);
    RefreshTask();
}

// By identity: the order that follows in a slot has the same id.
void RankingScoreFinishTask::RefreshTask()
{
    if (!MergeTaskManager::Instance || m_isFlying)
        return;
    const std::vector<TaskItemPtr>& orders = MergeTaskManager::Instance->GetCurrentTasks();
    if (m_taskItem && Contains(orders, m_taskItem))
        return;
    // After a restart, or when the order object was replaced, only the id is left to go by.
    const auto saved = std::ranges::find(orders, m_taskId, [](const TaskItemPtr& order) { return order->id; });
    if (saved != orders.end())
        SetTask(*saved);
    else
        CreateTaskItem();
}

void RankingScoreFinishTask::CreateTaskItem()
{
    // A copy, so that erasing leaves the manager's list alone.
    std::vector<TaskItemPtr> candidates = MergeTaskManager::Instance->GetCurrentTasks();
    std::erase_if(candidates, [this](const TaskItemPtr& order) {
        return order->id == m_lastTaskId || (order->type != TaskType::Main && order->type != TaskType::Auto) ||
               MergeTaskManager::IsLocked(*order);
    });
    // If no order was marked, a saved id stays as it is and no message is sent.
    if (!candidates.empty())
        SetTask(candidates[size_t(GameRandom::Range(0, int(candidates.size())))]);
    else if (m_taskItem)
        SetTask(nullptr);
}

void RankingScoreFinishTask::SetTask(TaskItemPtr order)
{
    m_taskItem = std::move(order);
    m_taskId = m_taskItem ? m_taskItem->id : NoTask;
    DB::SetInt(KeyOf(m_id), m_taskId);
    MessageCenter::SendMessage(MessageName::ON_LOCALRANKING_CHANGE);
}

} // namespace fernhill
