#pragma once

#include <memory>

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

    explicit WorkerPool(Frame& frame);
    ~WorkerPool();
    static WorkerPool& Current();

    void Add(std::shared_ptr<Job> job);
    void Join();

private:
    struct Crew; // keeps the threading headers out of everybody's way
    std::unique_ptr<Crew> m_crew;
};

} // namespace fernhill::engine
