#pragma once

#include "engine/base/errors/GameError.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <string>

namespace fernhill::engine {

class Clocks;
class Coroutine;
class StepQueue;

// The shared base of Task.h and Routine.h. A suspended coroutine is in one list at a time: a queue that polls it
// once a frame, or the waiters of another coroutine. Cancelling it destroys its frame at the suspension point;
// no exception is thrown through it.

// An intrusive list node. It unlinks itself when it is destroyed.
class Link {
public:
    Link() = default;
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;
    ~Link() { Leave(); }

    bool IsLinked() const { return m_next != nullptr; }
    void Leave();

private:
    friend class LinkList;
    Link* m_previous = nullptr;
    Link* m_next = nullptr;
};

class LinkList {
public:
    LinkList() { m_ends.m_previous = m_ends.m_next = &m_ends; }

    Link* First() const { return m_ends.m_next == &m_ends ? nullptr : m_ends.m_next; }
    void Append(Link& link); // unlinks it from its previous list

private:
    Link m_ends;
};

// A task's shared state: whether and how it has ended.
class Outcome {
public:
    enum class State : uint8_t { Open, Done, Failed, Cancelled };

    Outcome() = default;
    ~Outcome(); // logs an error that was never retrieved

    State GetState() const { return m_state; }
    bool HasEnded() const { return m_state != State::Open; }

    void End(State state);
    void Fail(std::exception_ptr error);
    void LogErrorAs(std::string tag); // for a task whose result is never read
    void Check();                     // throws its error, also when there is no result
    void Start(StepQueue& home);      // starts the coroutine that produces it
    void Stop();

private:
    friend class Coroutine;
    void LogError();

    State m_state = State::Open;
    bool m_errorSeen = false;
    std::exception_ptr m_error;
    std::string m_tag;
    Coroutine* m_coroutine = nullptr;
    LinkList m_waiters;
};

// An awaitable that is polled once a frame, starting with the frame after the wait began.
class FrameWait {
public:
    FrameWait(const FrameWait&) = delete;
    FrameWait& operator=(const FrameWait&) = delete;
    virtual ~FrameWait() = default;

    FrameWait& AwaitedBy(Coroutine& who)
    {
        m_who = &who;
        return *this;
    }
    bool await_ready();
    void await_suspend(std::coroutine_handle<>);
    void await_resume() const
    {
        if (m_error)
            std::rethrow_exception(m_error);
    }

protected:
    FrameWait() = default;
    virtual bool IsOver(const Clocks& clocks) = 0;
    virtual bool Begin(const Clocks&) { return false; } // true: there is nothing to wait for

private:
    friend class Coroutine;
    bool Ask();

    Coroutine* m_who = nullptr;
    int m_askedIn = 0;
    std::exception_ptr m_error;
};

// Base of all promise types.
class Coroutine : private Link {
public:
    explicit Coroutine(std::shared_ptr<Outcome> outcome);

    // Destroys its frame: at once when it is suspended, else at its next suspension.
    void Stop();
    bool IsStopped() const { return m_isStopped; }

    // Runs a suspended one for the first time; it is stepped with this queue.
    void Start(StepQueue& home);
    StepQueue* Home() const; // the frame's own when it has no other; none when there is no frame

    void WaitFor(FrameWait& wait);
    void WaitFor(Outcome& outcome, bool alsoWhenCancelled);

    // Each awaitable provides its awaiter through AwaitedBy.
    template <class Awaited>
    decltype(auto) await_transform(Awaited&& awaited)
    {
        return std::forward<Awaited>(awaited).AwaitedBy(*this);
    }
    void unhandled_exception() { m_error = std::current_exception(); }
    std::suspend_never final_suspend() noexcept;

protected:
    const std::shared_ptr<Outcome>& SharedOutcome() const { return m_outcome; }

    std::coroutine_handle<> m_handle;
    bool m_isRunning = true;

private:
    friend class Outcome;
    friend class StepQueue;
    void TakeTurn();
    void Wake(bool cancelled);
    void Join(StepQueue& queue);
    void Destroy();

    std::shared_ptr<Outcome> m_outcome;
    std::exception_ptr m_error;
    StepQueue* m_home = nullptr;
    StepQueue* m_place = nullptr;
    FrameWait* m_wait = nullptr; // none: it resumes at its next step
    bool m_isStopped = false;
    bool m_alsoWhenCancelled = false;
};

// Coroutines that are stepped each frame, first in, first out.
class StepQueue {
public:
    StepQueue() = default;
    StepQueue(const StepQueue&) = delete;
    StepQueue& operator=(const StepQueue&) = delete;
    ~StepQueue() { Clear(); }

    // A coroutine that is woken by another's end resumes in the same step.
    void Step();
    void Clear(); // cancels the queued coroutines

private:
    friend class Coroutine;
    LinkList m_waiting;
    Link* m_turn = nullptr;
    bool m_hasWoken = false;
};

// Owns a coroutine and cancels it on destruction.
class CoroutineOwner {
public:
    CoroutineOwner() = default;
    CoroutineOwner(CoroutineOwner&&) noexcept = default;
    CoroutineOwner& operator=(CoroutineOwner&& other) noexcept
    {
        CoroutineOwner taken(std::move(other));
        std::swap(m_outcome, taken.m_outcome);
        return *this;
    }
    ~CoroutineOwner()
    {
        if (m_outcome)
            m_outcome->Stop();
    }

    explicit operator bool() const { return m_outcome != nullptr; }

    // It has a result, an error or was cancelled.
    bool IsDone() const { return m_outcome && m_outcome->HasEnded(); }

protected:
    friend class TaskScope;
    friend class RoutineRunner;
    explicit CoroutineOwner(std::shared_ptr<Outcome> outcome) : m_outcome(std::move(outcome)) {}

    std::shared_ptr<Outcome> m_outcome;
};

// Awaits an Outcome.
class OutcomeAwaiter {
public:
    OutcomeAwaiter(Coroutine& who, std::shared_ptr<Outcome> outcome, bool alsoWhenCancelled);

    bool await_ready() const;
    void await_suspend(std::coroutine_handle<>) { m_who.WaitFor(*m_outcome, m_alsoWhenCancelled); }
    void await_resume() const {}

protected:
    Coroutine& m_who;
    std::shared_ptr<Outcome> m_outcome;
    bool m_alsoWhenCancelled;
};

} // namespace fernhill::engine
