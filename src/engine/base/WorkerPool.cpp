/*
 * Runs queued jobs on one to four threads and posts each finished job to the frame for delivery.
 * Add, Work and Join share the queue, the idle count and the ending flag under one mutex.
 */
#include "engine/base/WorkerPool.h"

#include "engine/base/Frame.h"

namespace fernhill::engine {

WorkerPool& WorkerPool::Current()
{
    return Frame::Current().Workers();
}

void WorkerPool::Add(std::shared_ptr<Job> job)
{
    const std::lock_guard guard(m_mutex);
    if (m_ending)
        return;
    m_jobs.push_back(std::move(job));
    // With 8 cores this gives 5 - 1 = 4 threads; an unknown count of 0 gives 2 - 1 = 1.
    const size_t most = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
    // Woken threads count as idle until they hold the mutex again, so the count is compared with
    // the whole queue, not with zero.
    if (m_idle < m_jobs.size() && m_threads.size() < most)
        m_threads.emplace_back([this] { Work(); });
    m_news.notify_one();
}

void WorkerPool::Work()
{
    std::unique_lock guard(m_mutex);
    for (;;) {
        ++m_idle;
        m_news.wait(guard, [this] { return m_ending || !m_jobs.empty(); });
        --m_idle;
        if (m_ending)
            return;
        std::shared_ptr<Job> job = std::move(m_jobs.front());
        m_jobs.pop_front();

        guard.unlock();
        job->Run();
        m_frame.Post([job = std::move(job)] { job->Deliver(); }); // handed over whole: it must not die here
        guard.lock();
    }
}

void WorkerPool::Join()
{
    // Outlives the lock's block, so jobs that never began are destroyed with the mutex released.
    std::deque<std::shared_ptr<Job>> dropped;
    {
        const std::lock_guard guard(m_mutex);
        m_ending = true;
        dropped.swap(m_jobs);
    }
    m_news.notify_all();
    for (std::thread& thread : m_threads)
        thread.join();
    m_threads.clear();
}

} // namespace fernhill::engine
