#pragma once

#include "engine/base/Callback.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <string>

namespace fernhill::engine {

// The header of waiting for the outside: web replies, bundles, worker threads.
//
//     Task<Book> LoadBook(std::string name)          // parameters by value
//     {
//         const Bytes bytes = co_await Web::Get(name);
//         co_return co_await OnWorker([bytes] { return Parse(bytes); });
//     }
//
// A task runs at once up to its first wait; an awaitable that is done continues at once; the rest resumes
// on the main thread in the frame's Tasks stage. Errors reach whoever awaits. A Task that is destroyed
// before it has ended is cancelled: its frame is freed at its wait.
template <class T = void>
class Task;

// Gives tasks and tells their end: what an interface with a call-back becomes for those who wait.
// Dropping an unanswered source cancels the waiter and frees its frame.
template <class T = void>
class TaskSource;

// To be written by the base room:
//   task.IsDone(), task.Result(), task.Then(Callback<T>), std::move(task).Forget("tag")
//   TaskSource<T>: GetTask(), SetResult(value), SetError(exception_ptr)
//   co_await NextFrame(); co_await Until(condition); co_await WaitSeconds(s, unscaled);
//   co_await OnWorker(function)  (its result comes back on the main thread)
//   co_await WhenAll(std::vector<Task<T>>)
//   class TaskScope: an Object's own tasks; Start(Task<>) - when the scope goes, waiting tasks are freed

} // namespace fernhill::engine
