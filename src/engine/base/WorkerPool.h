#pragma once

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace fernhill::engine {

class Frame;

// A few threads for the work that would make a frame late; reached through OnWorker. They start when
// first needed and are joined when the frame ends; what has not begun by then is dropped.
class WorkerPool {
public:
    class Job {
    public:
        virtual ~Job() = default;
        virtual void Run() = 0;     // on a worker
        virtual void Deliver() = 0; // on the main thread, where the job also dies
    };

    explicit WorkerPool(Frame& frame) : m_frame(frame) {}
    ~WorkerPool() { Join(); }
    static WorkerPool& Current();

    void Add(std::shared_ptr<Job> job);
    void Join();

private:
    void Work();

    Frame& m_frame;
    std::mutex m_mutex;
    std::condition_variable m_news;
    std::deque<std::shared_ptr<Job>> m_jobs;
    std::vector<std::thread> m_threads;
    size_t m_idle = 0;
    bool m_ending = false;
};

} // namespace fernhill::engine
