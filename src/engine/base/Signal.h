#pragma once

#include "engine/base/Callback.h"

#include <memory>
#include <vector>

namespace fernhill::engine {

// Ends a listener's registration when it goes; most often a member of the listener.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<void> hold) : m_hold(std::move(hold)) {}
    Subscription(Subscription&&) = default;
    Subscription& operator=(Subscription&&) = default;

    void End() { m_hold.reset(); }
    explicit operator bool() const { return m_hold != nullptr; }

private:
    std::shared_ptr<void> m_hold;
};

// Many listeners to one event, called in the order they came. Raised over a snapshot:
// who joins during a call hears the next one, who left is not called any more.
template <class... Args>
class Signal {
public:
    // Listens as long as the subscription lives.
    [[nodiscard]] Subscription Subscribe(Callback<Args...> listener)
    {
        auto hold = std::make_shared<char>();
        m_listeners.push_back({std::move(listener), hold, true});
        return Subscription(std::move(hold));
    }

    // Listens until removed or until the callback's owner is gone.
    void Add(Callback<Args...> listener) { m_listeners.push_back({std::move(listener), {}, false}); }

    void Remove(const Callback<Args...>& listener)
    {
        for (auto it = m_listeners.begin(); it != m_listeners.end(); ++it) {
            if (it->callback == listener) {
                m_listeners.erase(it);
                return;
            }
        }
    }

    void Clear() { m_listeners.clear(); }

    void operator()(Args... args)
    {
        if (m_listeners.empty())
            return;
        std::erase_if(m_listeners, [](const Listener& l) { return !l.Listens(); });
        const std::vector<Listener> snapshot = m_listeners;
        for (const Listener& listener : snapshot) {
            if (listener.Listens() && StillThere(listener))
                listener.callback(args...);
        }
    }

    bool HasListeners() const
    {
        return std::any_of(m_listeners.begin(), m_listeners.end(), [](const Listener& l) { return l.Listens(); });
    }

private:
    struct Listener {
        Callback<Args...> callback;
        std::weak_ptr<void> hold;
        bool held = false;

        bool Listens() const { return callback.Alive() && (!held || !hold.expired()); }
    };

    bool StillThere(const Listener& listener) const
    {
        return std::any_of(m_listeners.begin(), m_listeners.end(),
                           [&](const Listener& l) { return l.callback == listener.callback; });
    }

    std::vector<Listener> m_listeners;
};

// An event that asks: the last one who joined gives the answer, the caller's default holds when nobody did.
template <class Answer, class... Args>
class Question {
public:
    void SetAnswer(Owner owner, std::function<Answer(Args...)> answer) { m_answers.push_back({owner, std::move(answer)}); }

    Answer Ask(Answer byDefault, Args... args) const
    {
        const auto answers = m_answers;
        Answer result = std::move(byDefault);
        for (const auto& [owner, answer] : answers) {
            if (owner.Alive())
                result = answer(args...);
        }
        return result;
    }

private:
    std::vector<std::pair<Owner, std::function<Answer(Args...)>>> m_answers;
};

} // namespace fernhill::engine
