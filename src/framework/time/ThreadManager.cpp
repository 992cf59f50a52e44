/*
 * Keeps one list of jobs and callbacks that callers, worker threads and the main thread share
 * under one lock. RunAsync lists an entry and hands a job to the pool; the job marks the entry as
 * ended, and Update takes out such entries and runs their callbacks. WaitForJobs watches the same
 * marks.
 */
#include "framework/time/ThreadManager.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/tasks/WorkerPool.h"
#include "engine/base/values/TakeIf.h"

#include <chrono>
#include <condition_variable>
#include <mutex>

namespace fernhill {

namespace {

struct ThreadBind {
    std::function<void()> threadProc;
    Callback<> callback;
    bool isEnd = false;
};

} // namespace

struct ThreadManager::Binds {
    std::mutex lock; // guards all below, also the ends of the binds
    std::condition_variable ended;
    std::vector<std::shared_ptr<ThreadBind>> list;
};

ThreadManager::ThreadManager() : m_threadBinds(std::make_unique<Binds>()) {}

// Defined here because the unique_ptr needs the complete Binds to delete it.
ThreadManager::~ThreadManager() = default;

void ThreadManager::RunAsync(std::function<void()> threadProc, Callback<> threadEndCb)
{
    struct Job final : WorkerPool::Job {
        Job(Binds& binds, std::shared_ptr<ThreadBind> bind) : binds(binds), bind(std::move(bind)) {}
        ~Job() override
        {
            const std::lock_guard guard(binds.lock);
            if (!bind->isEnd) // the program ends before its turn has come
                std::erase(binds.list, bind);
        }
        void Run() override
        {
            // Runs without the lock, so a long job holds up neither Update nor other jobs.
            Guarded("ThreadManager", bind->threadProc);
            const std::lock_guard guard(binds.lock);
            bind->isEnd = true;
            binds.ended.notify_all();
        }
        void Deliver() override {}
        // A plain reference: the Binds must outlive the job.
        Binds& binds;
        std::shared_ptr<ThreadBind> bind;
    };

    auto bind = std::make_shared<ThreadBind>(std::move(threadProc), std::move(threadEndCb));
    {
        const std::lock_guard guard(m_threadBinds->lock);
        m_threadBinds->list.push_back(bind);
    }
    WorkerPool::Current().Add(std::make_shared<Job>(*m_threadBinds, std::move(bind)));
}

void ThreadManager::RunInMainThread(Callback<> threadEndCb)
{
    const std::lock_guard guard(m_threadBinds->lock);
    // Listed as already ended, so the next Update delivers it and WaitForJobs doesn't wait for it.
    m_threadBinds->list.push_back(std::make_shared<ThreadBind>(nullptr, std::move(threadEndCb), true));
}

void ThreadManager::Update()
{
    std::vector<std::shared_ptr<ThreadBind>> ended;
    {
        const std::lock_guard guard(m_threadBinds->lock);
        ended = TakeIf(m_threadBinds->list, [](const auto& bind) { return bind->isEnd; });
    }
    // The lock is free again, so a callback may call RunAsync, which takes it. With jobs 1 and 3
    // ended, the callback of 3 comes first, and 2 stays listed.
    for (auto bind = ended.rbegin(); bind != ended.rend(); ++bind)
        Guarded("ThreadManager", [&] { (*bind)->callback(); });
}

bool ThreadManager::WaitForJobs(double seconds)
{
    std::unique_lock guard(m_threadBinds->lock);
    // Releases the lock while it waits, so that jobs can mark their ends. An empty list gives true
    // at once.
    return m_threadBinds->ended.wait_for(guard, std::chrono::duration<double>(seconds), [this] {
        return std::ranges::all_of(m_threadBinds->list, [](const auto& bind) { return bind->isEnd; });
    });
}

} // namespace fernhill
