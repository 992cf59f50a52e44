#pragma once

#include "engine/base/Callback.h"

#include <functional>
#include <memory>

namespace fernhill::engine {

// "Call me when it is over." Runs exactly once: at the end, when the thing it waits for is stopped,
// hidden or destroyed, and when that thing does not exist. One that is destroyed unrun is put into the
// frame's queue and runs from there while its owner lives; Drop() gives it up on purpose.
// Move-only, so what its function holds (a Lock, most often) goes with it.
class Completion {
public:
    Completion() = default;
    Completion(std::nullptr_t) {}

    // For functions that capture nothing that can die.
    template <class F>
        requires(std::invocable<F&> && !std::is_same_v<std::remove_cvref_t<F>, Completion>)
    Completion(F function) : Completion(Owner::Program(), std::move(function))
    {
    }

    template <class F>
        requires std::invocable<F&>
    Completion(Owner owner, F function)
    {
        if (CanBeCalled(function))
            m_body = std::make_unique<Function<F>>(owner, std::move(function));
    }

    Completion(Completion&&) noexcept = default;
    Completion& operator=(Completion&& other) noexcept;
    ~Completion();

    // Runs it now; a second call does nothing.
    void operator()();

    // Gives it up: it will not run, and what it holds is released.
    void Drop() { m_body.reset(); }

    explicit operator bool() const { return m_body != nullptr; }

    // False once it has run or its owner is gone.
    bool Alive() const { return m_body && m_body->owner.Alive(); }

private:
    struct Body {
        explicit Body(Owner owner) : owner(owner) {}
        virtual ~Body() = default;
        virtual void Run() = 0;
        Owner owner;
    };

    template <class F>
    struct Function final : Body {
        Function(Owner owner, F f) : Body(owner), function(std::move(f)) {}
        void Run() override { function(); }
        F function;
    };

    void Queue() noexcept;

    std::unique_ptr<Body> m_body;
};

} // namespace fernhill::engine
