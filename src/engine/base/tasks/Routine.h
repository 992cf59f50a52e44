#pragma once

#include "engine/base/tasks/Task.h"

namespace fernhill::engine {

// A script stepped once a frame that belongs to a component and ends with it:
//
//     Routine Blink(Ref<Image> image)
//     {
//         for (;;) {
//             image->SetEnabled(!image->Enabled());
//             co_await Seconds(0.5);
//         }
//     }
//     ...
//     StartRoutine(Blink(image));    // in a component
//
// It runs to its first wait inside the start call, then one step a frame in the Routines stage. It waits for
// NextStep, Seconds, RealSeconds, Until, a Task, another routine or its handle. An error ends
// that routine only and is logged. A routine that awaits another resumes however that one ends.
class [[nodiscard]] Routine : public CoroutineOwner {
public:
    class promise_type : public Coroutine {
    public:
        promise_type() : Coroutine(std::make_shared<Outcome>()) { m_isRunning = false; }

        Routine get_return_object()
        {
            m_handle = std::coroutine_handle<promise_type>::from_promise(*this);
            return Routine(SharedOutcome());
        }
        std::suspend_always initial_suspend() const { return {}; }
        void return_void() const {}
    };

    // Runs as a part of the routine that awaits it, and ends with that one.
    OutcomeAwaiter AwaitedBy(Coroutine& who) &&;

private:
    friend class RoutineRunner;
    using CoroutineOwner::CoroutineOwner;
};

// Tells whether a routine still runs, and stops it. Copied like a number, may outlive the routine.
class RoutineHandle {
public:
    RoutineHandle() = default;

    bool IsRunning() const { return m_outcome && !m_outcome->HasEnded(); }
    explicit operator bool() const { return IsRunning(); }

    // At once when it is suspended; from inside itself, at its next wait.
    void Stop() const
    {
        if (m_outcome)
            m_outcome->Stop();
    }

    OutcomeAwaiter AwaitedBy(Coroutine& who) const { return {who, m_outcome, true}; }
    bool operator==(const RoutineHandle&) const = default;

private:
    friend class RoutineRunner;
    explicit RoutineHandle(std::shared_ptr<Outcome> outcome) : m_outcome(std::move(outcome)) {}

    std::shared_ptr<Outcome> m_outcome;
};

// The routines of one component, stepped by it once a frame and ended with it.
class RoutineRunner {
public:
    RoutineHandle Start(Routine routine);
    void Stop(const RoutineHandle& routine) { routine.Stop(); }
    void StopAll() { m_routines.StopAll(); }
    void Step() { m_queue.Step(); }
    bool IsIdle() const { return m_routines.IsIdle(); }

private:
    StepQueue m_queue;
    TaskScope m_routines;
};

using NextStep = NextFrame;

class Seconds : public WaitSeconds {
public:
    explicit Seconds(double seconds) : WaitSeconds(seconds) {}
};

// Does not follow the time scale.
class RealSeconds : public WaitSeconds {
public:
    explicit RealSeconds(double seconds) : WaitSeconds(seconds, true) {}
};

} // namespace fernhill::engine
