/*
 * Steps the main loop: the clocks advance first, then the stages run in the order of the enum.
 * Work from other threads enters through Post and runs in the Tasks stage; completions enter
 * through Queue and run in the Completions stage. A new Frame becomes the current one and its
 * destructor restores the one before, so nested frames must end in reverse order.
 */
#include "engine/base/time/Frame.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/tasks/WorkerPool.h"
#include "engine/base/values/TakeIf.h"

namespace fernhill::engine {

namespace {
Frame* s_current = nullptr;

// Completions that queue each other without end must not stop the frame.
constexpr int RoundsInOneFrame = 1000;
} // namespace

Frame::Frame() : m_previous(s_current), m_workers(std::make_unique<WorkerPool>(*this))
{
    s_current = this;
}

Frame::~Frame()
{
    // From here on Queue drops what it is given, so nothing that ends below is stored again.
    m_isEnding = true;
    // Before the posted work is cleared: a job still running posts its delivery when it finishes,
    // and that must be discarded too.
    m_workers->Join();
    for (Signal<>& stage : m_stages)
        stage.Clear();
    m_completions.clear();
    m_posted.clear();
    m_tasks.Clear(); // last: the end of all others may wake a task
    s_current = m_previous;
}

Frame& Frame::Current()
{
    if (!s_current)
        throw GameError("There is no frame: the program has not started or has ended");
    return *s_current;
}

Frame* Frame::TryCurrent()
{
    return s_current;
}

void Frame::Step(double seconds)
{
    if (m_isStepping)
        throw GameError("A frame was stepped from inside itself");
    m_isStepping = true;
    m_clocks.Advance(seconds);
    for (int stage = 0; stage < int(Stage::Count); ++stage)
        Run(Stage(stage));
    m_isStepping = false;
}

void Frame::StepTasks()
{
    if (m_isStepping)
        throw GameError("Tasks were stepped from inside a frame");
    m_isStepping = true;
    // Counts as a frame with deltas of 0, while frame time stands still.
    m_clocks.Advance(0);
    Run(Stage::Tasks);
    m_isStepping = false;
}

Subscription Frame::On(Stage stage, Callback<> work, int order)
{
    return m_stages[size_t(stage)].Subscribe(std::move(work), order);
}

void Frame::Run(Stage stage)
{
    if (stage == Stage::Tasks) {
        RunPosted();
        m_tasks.Step();
    } else if (stage == Stage::Completions) {
        RunCompletions();
    }
    // Listeners come after the stage's own work above, so they see its results.
    m_stages[size_t(stage)].Each([](const Callback<>& work) { Guarded("Frame", work); });
}

void Frame::Post(std::function<void()> work)
{
    const std::lock_guard guard(m_postMutex);
    m_posted.push_back(std::move(work));
}

void Frame::RunPosted()
{
    {
        // Locked for the swap only, so that work can call Post without a deadlock. What it posts
        // runs at the next Tasks stage.
        const std::lock_guard guard(m_postMutex);
        m_postedNow.swap(m_posted);
    }
    for (const auto& work : m_postedNow)
        Guarded("Frame", work);
    m_postedNow.clear();
}

void Frame::Queue(Completion completion)
{
    if (m_isEnding)
        completion.Drop();
    else
        m_completions.push_back(std::move(completion));
}

void Frame::RunCompletions()
{
    // What a round queues goes into the other list and forms the next round, so the loop below
    // never walks a list that grows. After the last round the rest waits for the next frame.
    for (int round = 0; round < RoundsInOneFrame && !m_completions.empty(); ++round) {
        m_completionsNow.swap(m_completions);
        for (Completion& completion : m_completionsNow)
            Guarded("Completion", completion);
        m_completionsNow.clear();
    }
}

void Frame::DropOrphans()
{
    TakeIf(m_completions, [](const Completion& c) { return !c.Alive(); });
}

} // namespace fernhill::engine
