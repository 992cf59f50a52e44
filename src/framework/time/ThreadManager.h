#pragma once

#include "engine/base/Callback.h"
#include "framework/Engine.h"
#include "framework/wiring/SingletonClass.h"

#include <functional>
#include <memory>

namespace fernhill {

// Runs jobs on other threads and calls back on the main one. Delivers only while the map runs; what should go on
// everywhere awaits OnWorker instead.
class ThreadManager final : public SingletonClass<ThreadManager> {
public:
    ~ThreadManager();

    // The callback comes also when the job fails, which is logged.
    void RunAsync(std::function<void()> threadProc, Callback<> threadEndCb = {});

    // From any thread.
    void RunInMainThread(Callback<> threadEndCb);

    // Once a frame: calls back for all that has ended, newest first.
    void Update();

    // The program ends: gives jobs that still write files these seconds to finish. False when some have not.
    bool WaitForJobs(double seconds);

private:
    friend class SingletonClass<ThreadManager>;
    struct Binds; // keeps the threading headers out of everybody's way

    ThreadManager();

    std::unique_ptr<Binds> m_threadBinds;
};

} // namespace fernhill
