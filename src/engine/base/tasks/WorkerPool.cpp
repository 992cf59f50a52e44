/*
 * Runs jobs on a few threads and hands each finished one back to the frame. Add queues a job under
 * the crew's mutex, a thread takes it in Work, runs it and posts its delivery to the Frame. Once
 * Join has set the ending flag, Add drops new jobs.
 */
#include "engine/base/tasks/WorkerPool.h"

#include "engine/base/time/Frame.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace fernhill::engine {

struct WorkerPool::Crew {
    explicit Crew(Frame& f) : frame(f) {}
    void Work();

    Frame& frame;
    std::mutex mutex;
    std::condition_variable news;
    std::deque<std::shared_ptr<Job>> jobs;
    std::vector<std::thread> threads;
    size_t idle = 0;
    bool isEnding = false;
};

WorkerPool::WorkerPool(Frame& frame) : m_crew(std::make_unique<Crew>(frame)) {}

WorkerPool::~WorkerPool()
{
    Join();
}

WorkerPool& WorkerPool::Current()
{
    return Frame::Current().Workers();
}

void WorkerPool::Add(std::shared_ptr<Job> job)
{
    const std::lock_guard guard(m_crew->mutex);
    if (m_crew->isEnding)
        return;
    m_crew->jobs.push_back(std::move(job));
    // The count may be reported as 0, so it is clamped first: 0 gives 1 thread, 4 give 3 and 8
    // give 4.
    const size_t most = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
    // An idle thread counts as idle until it wakes, so the queue's length is compared: two waiting
    // jobs and one idle thread start a second thread.
    if (m_crew->idle < m_crew->jobs.size() && m_crew->threads.size() < most)
        m_crew->threads.emplace_back([crew = m_crew.get()] { crew->Work(); });
    m_crew->news.notify_one();
}

bool WorkerPool::IsBusy() const
{
    const std::lock_guard guard(m_crew->mutex);
    return !m_crew->jobs.empty() || m_crew->idle < m_crew->threads.size();
}

void WorkerPool::Crew::Work()
{
    std::unique_lock guard(mutex);
    for (;;) {
        ++idle;
        news.wait(guard, [this] { return isEnding || !jobs.empty(); });
        --idle;
        if (isEnding)
            return;
        std::shared_ptr<Job> job = std::move(jobs.front());
        jobs.pop_front();

        // Unlocked while the job runs, or Add and the other threads would wait for it.
        guard.unlock();
        job->Run();
        frame.Post([job = std::move(job)] { job->Deliver(); }); // handed over whole: it must not die here
        guard.lock();
    }
}

void WorkerPool::Join()
{
    // Outlives the guard, so a dropped job's destructor runs without the mutex held.
    std::deque<std::shared_ptr<Job>> dropped;
    {
        const std::lock_guard guard(m_crew->mutex);
        m_crew->isEnding = true;
        dropped.swap(m_crew->jobs);
    }
    m_crew->news.notify_all();
    for (std::thread& thread : m_crew->threads)
        thread.join();
    // The destructor calls Join again; a thread can't be joined twice.
    m_crew->threads.clear();
}

} // namespace fernhill::engine
