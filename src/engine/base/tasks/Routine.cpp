/*
 * Starts routines, either in the queue of the coroutine that awaits them or in a runner's own.
 */
#include "engine/base/tasks/Routine.h"

namespace fernhill::engine {

OutcomeAwaiter Routine::AwaitedBy(Coroutine& who) &&
{
    if (m_outcome && !who.IsStopped()) {
        m_outcome->LogErrorAs("Routine");
        m_outcome->Start(*who.Home());
    }
    return {who, m_outcome, true};
}

RoutineHandle RoutineRunner::Start(Routine routine)
{
    const RoutineHandle handle(routine.m_outcome);
    // The scope owns it before its first step, so a StopAll during that step reaches it.
    m_routines.Start(std::move(routine), "Routine");
    if (handle)
        handle.m_outcome->Start(m_queue); // may already end this runner
    return handle;
}

} // namespace fernhill::engine
