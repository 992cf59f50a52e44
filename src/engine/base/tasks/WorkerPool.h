#pragma once

#include <memory>

namespace fernhill::engine {

class Frame;

// A few threads for work that would delay a frame; used through OnWorker. They start when first
// needed and are joined when the Frame is destroyed; jobs that have not begun by then are dropped.
class WorkerPool {
public:
    class Job {
    public:
        virtual ~Job() = default;
        virtual void Run() = 0;     // on a worker
        virtual void Deliver() = 0; // on the main thread, where the job is also destroyed
    };

    explicit WorkerPool(Frame& frame);
    ~WorkerPool();
    static WorkerPool& Current();

    void Add(std::shared_ptr<Job> job);
    bool IsBusy() const; // a job waits or runs
    void Join();

private:
    struct Crew; // keeps the threading headers out of this one
    std::unique_ptr<Crew> m_crew;
};

} // namespace fernhill::engine
