#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/calls/Signal.h"
#include "engine/base/tasks/Coroutine.h"
#include "engine/base/time/Clocks.h"

#include <array>
#include <mutex>

namespace fernhill::engine {

class WorkerPool;

// The steps of one frame, in the order they run.
enum class Stage {
    Input,  // gestures first, then interface clicks
    Tasks,  // finished tasks resume; posted work runs
    Start,  // components that are new
    Update, // the application, then the components
    Motion, // tweens, clips, animators, particles, scripts, in creation order
    Routines,
    Late,        // late component updates
    Completions, // queued completions
    Layout,
    Save, // the save store takes its snapshot
    Free, // destroyed objects are freed
    Draw,
    Count
};

// The main loop's step: owns the clocks and runs the stages. Every room subscribes to
// the stages it needs; tests step the same function with a fixed time.
class Frame {
public:
    Frame();
    ~Frame(); // discards what is still queued

    // The active frame; components and coroutines reach the clocks and the queue through it.
    static Frame& Current();
    static Frame* TryCurrent();

    Clocks& Time() { return m_clocks; }

    // One whole frame. Errors that reach a stage are logged and end only that listener's work.
    void Step(double seconds);
    void StepTasks(); // between two frames, for who must wait for a task while the game stands still

    // Subscribes to a stage; lower orders run first, equal ones in subscription order.
    [[nodiscard]] Subscription On(Stage stage, Callback<> work, int order = 0);

    // Runs the work on the main thread at the next Tasks stage. The only thing here that other threads may call.
    void Post(std::function<void()> work);

    // A completion that was destroyed unrun waits here for the Completions stage. One that is queued
    // by another one still runs in the same frame, up to a limit.
    void Queue(Completion completion);

    // Discards all queued completions whose owner is gone; called when a session ends.
    void DropOrphans();

    // Suspended coroutines.
    StepQueue& Tasks() { return m_tasks; }
    WorkerPool& Workers() { return *m_workers; }

private:
    void Run(Stage stage);
    void RunPosted();
    void RunCompletions();

    Frame* m_previous;
    Clocks m_clocks;
    std::array<Signal<>, size_t(Stage::Count)> m_stages;
    std::mutex m_postMutex;
    std::vector<std::function<void()>> m_posted, m_postedNow;
    std::vector<Completion> m_completions, m_completionsNow;
    StepQueue m_tasks;
    std::unique_ptr<WorkerPool> m_workers;
    bool m_isStepping = false;
    bool m_isEnding = false;
};

} // namespace fernhill::engine
