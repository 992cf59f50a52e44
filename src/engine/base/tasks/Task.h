#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/tasks/Coroutine.h"
#include "engine/base/tasks/WorkerPool.h"

#include <optional>
#include <variant>
#include <vector>

namespace fernhill::engine {

// Waiting for the outside: web replies, bundles, worker threads.
//
//     Task<Book> LoadBook(std::string name)          // parameters by value
//     {
//         const Bytes bytes = co_await Web::Get(name);
//         co_return co_await OnWorker([bytes] { return Parse(bytes); });
//     }
//
// A task runs at once up to its first wait; an awaitable that is done continues at once; the rest resumes
// on the main thread in the frame's Tasks stage. Errors are rethrown in the awaiter, or logged when there is
// none. A Task that is destroyed before it has ended is cancelled: its frame is freed at its wait, and
// so are the frames of its awaiters.

template <class T>
struct Result : Outcome {
    T& Value()
    {
        Check();
        return *value;
    }
    std::optional<T> value;
};
template <>
struct Result<void> : Outcome {
    void Value() { Check(); }
};

template <class T>
class TaskPromise;

// Calls back with the result, or with nothing when there is none.
template <class T>
struct TaskCallbackOf {
    using Type = Callback<T>;
};
template <>
struct TaskCallbackOf<void> {
    using Type = Callback<>;
};

template <class T = void>
class [[nodiscard]] Task : public CoroutineOwner {
public:
    using promise_type = TaskPromise<T>;
    using Callback = typename TaskCallbackOf<T>::Type;

    Task() = default;

    // Throws the task's error, also when it has not ended.
    std::add_lvalue_reference_t<T> Result() const { return Typed().Value(); }

    // Detaches it; an error is logged under the tag.
    void Forget(std::string tag) &&
    {
        m_outcome->LogErrorAs(std::move(tag));
        m_outcome.reset();
    }

    // Detaches it and calls back with its result.
    void Then(Callback callback) &&;

    // Awaiting an rvalue moves the result out; an lvalue gives a reference.
    auto AwaitedBy(Coroutine& who) && { return Awaiter<T>(who, m_outcome); }
    auto AwaitedBy(Coroutine& who) const& { return Awaiter<std::add_lvalue_reference_t<T>>(who, m_outcome); }

private:
    friend class TaskPromise<T>;
    template <class>
    friend class TaskSource;

    explicit Task(std::shared_ptr<Outcome> outcome) : CoroutineOwner(std::move(outcome)) {}

    engine::Result<T>& Typed() const
    {
        if (!m_outcome)
            throw GameError("An empty task was asked for its result");
        return static_cast<engine::Result<T>&>(*m_outcome);
    }

    template <class Given>
    struct Awaiter : OutcomeAwaiter {
        Awaiter(Coroutine& who, std::shared_ptr<Outcome> outcome) : OutcomeAwaiter(who, std::move(outcome), false) {}
        Given await_resume() const
        {
            auto& result = static_cast<engine::Result<T>&>(*m_outcome);
            if constexpr (std::is_void_v<T>)
                result.Value();
            else
                return static_cast<Given&&>(result.Value());
        }
    };
};

template <class T>
class TaskPromise : public Coroutine {
public:
    TaskPromise() : Coroutine(std::make_shared<Result<T>>()) {}

    Task<T> get_return_object()
    {
        m_handle = std::coroutine_handle<TaskPromise>::from_promise(*this);
        return Task<T>(SharedOutcome());
    }
    std::suspend_never initial_suspend() const { return {}; }
    void return_value(T value) { static_cast<Result<T>&>(*SharedOutcome()).value.emplace(std::move(value)); }
};

template <>
class TaskPromise<void> : public Coroutine {
public:
    TaskPromise() : Coroutine(std::make_shared<Result<void>>()) {}

    Task<> get_return_object()
    {
        m_handle = std::coroutine_handle<TaskPromise>::from_promise(*this);
        return Task<>(SharedOutcome());
    }
    std::suspend_never initial_suspend() const { return {}; }
    void return_void() const {}
};

// A promise: turns a callback interface into a Task. Only the first answer counts.
// Dropping an unanswered source cancels the waiter and frees its frame. Main thread only;
// never keep one in the frame of the coroutine that waits for it.
template <class T = void>
class TaskSource {
public:
    TaskSource() : m_result(std::make_shared<Result<T>>()) {}
    TaskSource(TaskSource&&) noexcept = default;
    TaskSource& operator=(TaskSource&& other) noexcept
    {
        TaskSource taken(std::move(other));
        std::swap(m_result, taken.m_result);
        return *this;
    }
    ~TaskSource()
    {
        if (IsOpen())
            m_result->End(Outcome::State::Cancelled);
    }

    Task<T> GetTask() const { return Task<T>(m_result); }

    // No answer has been given yet.
    bool IsOpen() const { return m_result && !m_result->HasEnded(); }

    template <class... Value>
    void SetResult(Value&&... value)
    {
        if (!IsOpen())
            return;
        if constexpr (std::is_void_v<T>)
            static_assert(sizeof...(value) == 0);
        else
            m_result->value.emplace(std::forward<Value>(value)...);
        Keep()->End(Outcome::State::Done);
    }

    void SetError(std::exception_ptr error)
    {
        if (IsOpen())
            Keep()->Fail(std::move(error));
    }

private:
    std::shared_ptr<Result<T>> Keep() const { return m_result; } // completing may destroy the source's owner

    std::shared_ptr<Result<T>> m_result;
};

// A component's, window's or manager's own tasks: when the scope goes, they are cancelled.
class TaskScope {
public:
    TaskScope() = default;
    TaskScope(const TaskScope&) = delete;
    TaskScope& operator=(const TaskScope&) = delete;
    ~TaskScope() { StopAll(); }

    void Start(CoroutineOwner task, std::string tag = "Task");
    void StopAll();
    bool IsIdle() const;

private:
    std::vector<CoroutineOwner> m_tasks;
};

// Resumes in the next frame.
class NextFrame : public FrameWait {
    bool IsOver(const Clocks&) override { return true; }
};

// Resumes once the condition holds; it is checked at once and then once a frame.
class Until : public FrameWait {
public:
    explicit Until(std::function<bool()> condition) : m_condition(std::move(condition)) {}

private:
    bool Begin(const Clocks&) override { return m_condition(); }
    bool IsOver(const Clocks&) override { return m_condition(); }
    std::function<bool()> m_condition;
};

// Waits for frame time, at least until the next frame.
class WaitSeconds : public FrameWait {
public:
    explicit WaitSeconds(double seconds, bool unscaled = false) : m_until(seconds), m_unscaled(unscaled) {}

private:
    bool Begin(const Clocks& clocks) override;
    bool IsOver(const Clocks& clocks) override;
    double m_until;
    bool m_unscaled;
};

// All results in the order of the tasks. The first error in that order is thrown, and the rest is cancelled.
template <class T>
Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks)
{
    std::vector<T> results;
    for (Task<T>& task : tasks) {
        T result = co_await std::move(task);
        results.push_back(std::move(result));
    }
    co_return results;
}
Task<> WhenAll(std::vector<Task<>> tasks);

// Runs the function on a worker thread; its result or error comes back on the main thread.
// The function's captures are destroyed on the main thread, too.
template <class F>
Task<std::invoke_result_t<F&>> OnWorker(F function)
{
    using T = std::invoke_result_t<F&>;
    struct Job final : WorkerPool::Job {
        explicit Job(F f) : function(std::move(f)) {}
        void Run() override
        {
            try {
                if constexpr (std::is_void_v<T>)
                    function();
                else
                    value.emplace(function());
            } catch (...) {
                error = std::current_exception();
            }
        }
        void Deliver() override
        {
            if (error)
                source.SetError(error);
            else if constexpr (std::is_void_v<T>)
                source.SetResult();
            else
                source.SetResult(std::move(*value));
        }
        F function;
        TaskSource<T> source;
        std::conditional_t<std::is_void_v<T>, std::monostate, std::optional<T>> value;
        std::exception_ptr error;
    };
    auto job = std::make_shared<Job>(std::move(function));
    Task<T> task = job->source.GetTask();
    WorkerPool::Current().Add(std::move(job));
    return task;
}

// The coroutine behind Then.
template <class T>
Task<> CallBack(Task<T> task, typename Task<T>::Callback callback)
{
    if constexpr (std::is_void_v<T>) {
        co_await std::move(task);
        callback();
    } else {
        T result = co_await std::move(task);
        callback(std::move(result));
    }
}

template <class T>
void Task<T>::Then(Callback callback) &&
{
    CallBack(std::move(*this), std::move(callback)).Forget("Task");
}

} // namespace fernhill::engine
