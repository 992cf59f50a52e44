/*
 * Holds the unfinished tasks of a scope, times waits in seconds and awaits a list of tasks in
 * order. Ended tasks stay in a scope until its next Start or StopAll.
 */
#include "engine/base/tasks/Task.h"

#include "engine/base/time/Clocks.h"
#include "engine/base/values/TakeIf.h"

namespace fernhill::engine {

void TaskScope::Start(CoroutineOwner task, std::string tag)
{
    if (!task)
        return;
    task.m_outcome->LogErrorAs(std::move(tag));
    TakeIf(m_tasks, [](const CoroutineOwner& t) { return t.IsDone(); });
    if (!task.IsDone())
        m_tasks.push_back(std::move(task));
}

void TaskScope::StopAll()
{
    while (!m_tasks.empty()) {
        const CoroutineOwner last = std::move(m_tasks.back()); // its end may come back here
        m_tasks.pop_back();
    }
}

bool TaskScope::IsIdle() const
{
    return std::all_of(m_tasks.begin(), m_tasks.end(), [](const CoroutineOwner& t) { return t.IsDone(); });
}

bool WaitSeconds::Begin(const Clocks& clocks)
{
    // Until now this held the duration: 0.5 seconds begun at time 12 become 12.5. Returning false
    // makes even a wait of zero last until the next frame.
    m_until += m_unscaled ? clocks.UnscaledTime() : clocks.Time();
    return false;
}

bool WaitSeconds::IsOver(const Clocks& clocks)
{
    constexpr double Hair = 1e-6; // a sum of frame times may miss the mark by it
    return (m_unscaled ? clocks.UnscaledTime() : clocks.Time()) >= m_until - Hair;
}

Task<> WhenAll(std::vector<Task<>> tasks)
{
    for (Task<>& task : tasks)
        co_await task;
}

} // namespace fernhill::engine
