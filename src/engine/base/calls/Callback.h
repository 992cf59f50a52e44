#pragma once

#include "engine/base/calls/Ref.h"

#include <functional>
#include <memory>

namespace fernhill::engine {

// False for an empty std::function, callback or function pointer; true for every lambda.
template <class F>
bool CanBeCalled(const F& function)
{
    if constexpr (std::is_constructible_v<bool, const F&>)
        return static_cast<bool>(function);
    else
        return true;
}

// A stored function with identity: copies are equal, and so are two made from the same object
// and method; a lambda equals only its own copies. Calling an empty one, or one whose owner
// is gone, does nothing.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    // For lambdas that capture nothing that can be destroyed.
    template <class F>
        requires(std::invocable<F&, Args...> && !std::is_same_v<std::remove_cvref_t<F>, Callback>)
    Callback(F function) : Callback(Owner::Program(), std::move(function))
    {
    }

    template <class F>
        requires std::invocable<F&, Args...>
    Callback(Owner owner, F function)
    {
        if (CanBeCalled(function))
            m_body = std::make_shared<Lambda<F>>(owner, std::move(function));
    }

    template <class T, std::derived_from<T> Derived>
    Callback(Derived* object, void (T::*method)(Args...)) : m_body(std::make_shared<Method<T>>(object, method))
    {
    }

    explicit operator bool() const { return m_body != nullptr; }

    void operator()(Args... args) const
    {
        const std::shared_ptr<Body> body = m_body; // the call may replace this very callback
        if (body && body->owner.Alive())
            body->Run(std::forward<Args>(args)...);
    }

    // False once its owner is gone: it can be dropped from a list.
    bool Alive() const { return m_body && m_body->owner.Alive(); }

    // Identity, not equality.
    bool IsCopyOf(const Callback& other) const { return m_body == other.m_body; }

    friend bool operator==(const Callback& a, const Callback& b)
    {
        return a.m_body == b.m_body || (a.m_body && b.m_body && a.m_body->Same(*b.m_body));
    }

private:
    struct Body {
        explicit Body(Owner owner) : owner(owner) {}
        virtual ~Body() = default;
        virtual void Run(Args... args) = 0;
        virtual bool Same(const Body&) const { return false; }
        Owner owner;
    };

    template <class F>
    struct Lambda final : Body {
        Lambda(Owner owner, F f) : Body(owner), function(std::move(f)) {}
        void Run(Args... args) override { function(std::forward<Args>(args)...); }
        F function;
    };

    template <class T>
    struct Method final : Body {
        Method(T* o, void (T::*m)(Args...)) : Body(o), object(o), method(m) {}
        void Run(Args... args) override { (object->*method)(std::forward<Args>(args)...); }
        bool Same(const Body& other) const override
        {
            const auto* same = dynamic_cast<const Method*>(&other);
            return same && same->owner == this->owner && same->method == method;
        }
        T* object;
        void (T::*method)(Args...);
    };

    std::shared_ptr<Body> m_body;
};

// Calls a one-shot callback kept in a field and clears the field, unless the call put a new one there.
template <class... Args, class... Given>
void SafeCall(Callback<Args...>& field, Given&&... args)
{
    const Callback<Args...> called = field;
    if (!called)
        return;
    called(std::forward<Given>(args)...);
    if (field.IsCopyOf(called))
        field = nullptr;
}

} // namespace fernhill::engine
