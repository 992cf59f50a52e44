#pragma once

#include "engine/base/calls/Callback.h"

#include <functional>
#include <memory>

namespace fernhill::engine {

// A callback for the end of an operation. Runs exactly once: at the end, when the operation is stopped,
// hidden or destroyed, and when its target does not exist. One that is destroyed unrun is put into the
// frame's queue and runs from there while its owner lives; Drop() discards it on purpose.
// Move-only, so its captures (most often a Lock) are released with it.
class Completion {
public:
    Completion() = default;
    Completion(std::nullptr_t) {}

    // For functions that capture nothing that can be destroyed.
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

    // Discards it: it will not run, and its captures are released.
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
