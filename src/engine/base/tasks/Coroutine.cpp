/*
 * Moves suspended coroutines between two kinds of list: a StepQueue, which polls them, and the
 * waiters of an Outcome, which wakes them. A step resumes a coroutine whose wait is over, and its
 * next unfinished co_await links it again through a WaitFor. When a coroutine ends, its Outcome
 * sends the waiters to their home queues, so they resume on their own turn and not inside the call
 * that ended it.
 */
#include "engine/base/tasks/Coroutine.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/Frame.h"

namespace fernhill::engine {

namespace {
// Coroutines that wake each other without end must not stop the frame.
constexpr int RoundsInOneStep = 10'000;
} // namespace

void Link::Leave()
{
    if (!m_next)
        return;
    m_previous->m_next = m_next;
    m_next->m_previous = m_previous;
    m_previous = m_next = nullptr;
}

void LinkList::Append(Link& link)
{
    link.Leave();
    link.m_previous = m_ends.m_previous;
    link.m_next = &m_ends;
    m_ends.m_previous->m_next = &link;
    m_ends.m_previous = &link;
}

Outcome::~Outcome()
{
    LogError();
}

void Outcome::End(State state)
{
    m_state = state;
    m_coroutine = nullptr;
    if (!m_tag.empty())
        LogError();
    // Each Wake takes the waiter out of this list, by joining a queue or by being destroyed, so
    // the loop ends.
    while (Link* waiter = m_waiters.First())
        static_cast<Coroutine*>(waiter)->Wake(state == State::Cancelled);
}

void Outcome::Fail(std::exception_ptr error)
{
    m_error = std::move(error);
    End(State::Failed);
}

void Outcome::LogErrorAs(std::string tag)
{
    m_tag = std::move(tag);
    if (HasEnded())
        LogError();
}

void Outcome::Check()
{
    if (m_state == State::Done)
        return;
    if (!m_error)
        throw GameError(HasEnded() ? "A cancelled task has no result" : "The task has no result yet");
    m_errorSeen = true;
    std::rethrow_exception(m_error);
}

void Outcome::Start(StepQueue& home)
{
    if (m_coroutine)
        m_coroutine->Start(home);
}

void Outcome::Stop()
{
    if (m_coroutine)
        m_coroutine->Stop();
}

void Outcome::LogError()
{
    if (!m_error || m_errorSeen)
        return;
    m_errorSeen = true;
    const std::string tag = m_tag.empty() ? "Task" : m_tag;
    try {
        Guarded(tag, [this] { std::rethrow_exception(m_error); });
    } catch (...) { // a task ends where nothing may be thrown
        Log::Error(tag, "An error that is no std::exception");
    }
}

bool FrameWait::await_ready()
{
    // Not ready, so that await_suspend runs and WaitFor frees the stopped coroutine.
    if (m_who->IsStopped())
        return false;
    const Clocks& clocks = Frame::Current().Time();
    m_askedIn = clocks.FrameCount();
    return Begin(clocks) && !m_who->IsStopped();
}

void FrameWait::await_suspend(std::coroutine_handle<>)
{
    m_who->WaitFor(*this);
}

bool FrameWait::Ask()
{
    const Clocks& clocks = Frame::Current().Time();
    // A wait begun in frame 7 is first asked in frame 8, however many rounds the queue makes in
    // between.
    if (m_askedIn == clocks.FrameCount())
        return false;
    m_askedIn = clocks.FrameCount();
    try {
        return IsOver(clocks);
    } catch (...) {
        m_error = std::current_exception(); // rethrown in the coroutine that waits
        return true;
    }
}

Coroutine::Coroutine(std::shared_ptr<Outcome> outcome) : m_outcome(std::move(outcome))
{
    m_outcome->m_coroutine = this;
}

void Coroutine::Stop()
{
    if (m_isRunning)
        m_isStopped = true;
    else
        Destroy();
}

void Coroutine::Destroy()
{
    Leave();
    // This object lives in the frame, so the copy keeps the outcome until the frame is gone.
    // Ending it first means that a Stop from a local's destructor no longer finds the coroutine.
    const std::shared_ptr<Outcome> outcome = m_outcome;
    outcome->End(Outcome::State::Cancelled);
    m_handle.destroy();
}

void Coroutine::Start(StepQueue& home)
{
    m_home = &home;
    TakeTurn();
}

StepQueue* Coroutine::Home() const
{
    if (m_home)
        return m_home;
    Frame* frame = Frame::TryCurrent();
    return frame ? &frame->Tasks() : nullptr;
}

void Coroutine::WaitFor(FrameWait& wait)
{
    if (m_isStopped)
        return Destroy();
    m_wait = &wait;
    m_isRunning = false;
    Join(*Home());
}

void Coroutine::WaitFor(Outcome& outcome, bool alsoWhenCancelled)
{
    if (m_isStopped || outcome.HasEnded())
        return Destroy();
    m_alsoWhenCancelled = alsoWhenCancelled;
    m_isRunning = false;
    outcome.m_waiters.Append(*this);
    // It is linked now, but in no queue; an old place would make Join leave it where it is.
    m_place = nullptr;
}

void Coroutine::Join(StepQueue& queue)
{
    if (m_place == &queue && IsLinked())
        return; // keeps its turn
    queue.m_waiting.Append(*this);
    m_place = &queue;
}

void Coroutine::Wake(bool cancelled)
{
    // A cancelled waiter is not freed here but by TakeTurn at its next turn, unless it also
    // accepts a cancelled end.
    m_isStopped = cancelled && !m_alsoWhenCancelled;
    StepQueue* home = Home();
    if (!home)
        return Destroy(); // the program is ending
    Join(*home);
    home->m_hasWoken = true;
}

void Coroutine::TakeTurn()
{
    m_isRunning = true; // also during Ask(), which may stop this coroutine
    const bool goesOn = !m_wait || m_wait->Ask();
    if (m_isStopped)
        return Destroy();
    if (!goesOn) {
        m_isRunning = false;
        return;
    }
    m_wait = nullptr;
    m_handle.resume(); // nothing may be touched after this: it may have ended
}

std::suspend_never Coroutine::final_suspend() noexcept
{
    if (m_error)
        m_outcome->Fail(m_error);
    else
        m_outcome->End(Outcome::State::Done);
    return {};
}

void StepQueue::Step()
{
    if (m_turn)
        return; // called by one of its own
    // With A and B queued, the list goes from A B turn to B turn A to turn A B, where the round
    // stops. One woken meanwhile lands behind the marker and runs in the next round.
    Link turn;  // those before it still wait for their turn
    m_turn = &turn;
    int rounds = 0;
    do {
        m_hasWoken = false;
        m_waiting.Append(turn);
        while (m_waiting.First() != &turn) {
            auto& coroutine = static_cast<Coroutine&>(*m_waiting.First());
            m_waiting.Append(coroutine);
            coroutine.TakeTurn();
            // Clear unlinks the marker, which is on the stack and so can still be read when the
            // queue is gone.
            if (!turn.IsLinked())
                return; // it has ended this queue
        }
    } while (m_hasWoken && ++rounds < RoundsInOneStep);
    m_turn = nullptr;
}

void StepQueue::Clear()
{
    while (Link* first = m_waiting.First()) {
        // Stop only flags a running coroutine, so without this it would stay first and the loop
        // would not end.
        first->Leave();
        if (first != m_turn)
            static_cast<Coroutine*>(first)->Stop();
    }
    m_turn = nullptr;
}

OutcomeAwaiter::OutcomeAwaiter(Coroutine& who, std::shared_ptr<Outcome> outcome, bool alsoWhenCancelled)
    : m_who(who), m_outcome(std::move(outcome)), m_alsoWhenCancelled(alsoWhenCancelled)
{
    if (!m_outcome && !alsoWhenCancelled)
        throw GameError("An empty task was awaited");
}

bool OutcomeAwaiter::await_ready() const
{
    if (!m_outcome)
        return true; // a routine that never ran has ended
    // A cancelled task counts as not ready, which leads to WaitFor and so frees the awaiting
    // coroutine.
    const bool hasCome = m_alsoWhenCancelled
                             ? m_outcome->HasEnded()
                             : m_outcome->HasEnded() && m_outcome->GetState() != Outcome::State::Cancelled;
    return hasCome && !m_who.IsStopped();
}

} // namespace fernhill::engine
