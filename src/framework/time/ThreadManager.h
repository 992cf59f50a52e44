#pragma once

#include "engine/base/calls/Callback.h"
#include "framework/Engine.h"
#include "framework/wiring/SingletonClass.h"

#include <functional>
#include <memory>

namespace fernhill {

// Runs jobs on worker threads and calls back on the main thread. Callbacks are delivered only while the town is shown;
// use OnWorker for results that are needed elsewhere.
class ThreadManager final : public SingletonClass<ThreadManager> {
public:
    ~ThreadManager();

    // The callback also runs when the job throws; the error is logged.
    void RunAsync(std::function<void()> threadProc, Callback<> threadEndCb = {});

    // Once a frame: runs the callbacks of finished jobs, newest first.
    void Update();

    // At the exit: waits this long for running jobs. False when some are still running.
    bool WaitForJobs(double seconds);

    // --- Nobody uses this yet: for work on another thread that ends with a change of the scene.
    // From any thread.
    void RunInMainThread(Callback<> threadEndCb);

private:
    friend class SingletonClass<ThreadManager>;
    struct Binds; // pimpl: hides the threading headers

    ThreadManager();

    std::unique_ptr<Binds> m_threadBinds;
};

} // namespace fernhill
