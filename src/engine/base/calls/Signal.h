#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/values/TakeIf.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace fernhill::engine {

// Unsubscribes a listener on destruction; usually a member of the listener.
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

// An event with many listeners, called by order, then in subscription order. A listener added during a raise gets
// the next one; a removed one is not called any more. A listener may destroy the signal.
template <class... Args>
class Signal {
public:
    // Listens as long as the subscription lives.
    [[nodiscard]] Subscription Subscribe(Callback<Args...> listener, int order = 0)
    {
        auto hold = std::make_shared<Callback<Args...>>(std::move(listener));
        Join({hold, nullptr, order});
        return Subscription(std::move(hold));
    }

    // Listens until removed or until the callback's owner is gone.
    void Add(Callback<Args...> listener, int order = 0)
    {
        auto hold = std::make_shared<Callback<Args...>>(std::move(listener));
        Join({hold, hold, order});
    }

    void Remove(const Callback<Args...>& listener)
    {
        if (!m_list)
            return;
        for (Listener& l : m_list->listeners) {
            if (const auto callback = l.callback.lock(); callback && *callback == listener) {
                l.callback.reset();
                const auto last = std::move(l.own); // its captures may call back here when they are destroyed
                m_list->hasGaps = true;
                return;
            }
        }
    }

    void Clear() { m_list.reset(); }

    void operator()(Args... args)
    {
        Each([&](const Callback<Args...>& listener) { listener(args...); });
    }

    // Raises it through a wrapper, for callers that catch each listener's errors.
    template <class Call>
    void Each(Call&& call)
    {
        if (!m_list)
            return;
        Walk walk(*m_list);
        const uint64_t newest = m_list->joined;
        while (walk.list && walk.next < walk.list->listeners.size()) {
            const Listener& listener = walk.list->listeners[walk.next++];
            if (listener.number > newest)
                continue;
            if (const auto callback = listener.callback.lock(); callback && callback->Alive())
                call(*callback);
            else
                walk.list->hasGaps = true;
        }
    }

    bool HasListeners() const
    {
        return m_list && std::any_of(m_list->listeners.begin(), m_list->listeners.end(),
                                     [](const Listener& l) { return l.Listens(); });
    }

private:
    struct Listener {
        std::weak_ptr<const Callback<Args...>> callback;
        std::shared_ptr<const Callback<Args...>> own; // owns the callback when there is no Subscription
        int order = 0;
        uint64_t number = 0;

        bool Listens() const
        {
            const auto alive = callback.lock();
            return alive && alive->Alive();
        }
    };

    struct List;

    // A raise in progress; keeps its position while the list changes.
    struct Walk {
        explicit Walk(List& l) : list(&l), outer(l.walk) { l.walk = this; }
        Walk(const Walk&) = delete;
        ~Walk()
        {
            if (!list)
                return;
            list->walk = outer;
            if (list->hasGaps)
                list->Sweep();
        }
        List* list;
        Walk* outer;
        size_t next = 0;
    };

    struct List {
        ~List()
        {
            for (; walk; walk = walk->outer)
                walk->list = nullptr;
        }

        // Removes dead listeners; never during a raise.
        void Sweep()
        {
            if (walk)
                return;
            hasGaps = false;
            TakeIf(listeners, [](const Listener& l) { return !l.Listens(); });
        }

        std::vector<Listener> listeners;
        Walk* walk = nullptr;
        uint64_t joined = 0;
        bool hasGaps = false;
    };

    void Join(Listener listener)
    {
        if (!m_list)
            m_list = std::make_unique<List>();
        if (m_list->listeners.size() == m_list->listeners.capacity())
            m_list->Sweep();
        listener.number = ++m_list->joined;

        auto& listeners = m_list->listeners;
        const auto place = std::upper_bound(listeners.begin(), listeners.end(), listener.order,
                                            [](int order, const Listener& l) { return order < l.order; });
        const size_t index = size_t(place - listeners.begin());
        listeners.insert(place, std::move(listener));
        for (Walk* walk = m_list->walk; walk; walk = walk->outer)
            walk->next += index < walk->next;
    }

    std::unique_ptr<List> m_list; // most signals of most objects have no listener
};

// A query: the last subscriber answers; without one the caller's default is returned.
template <class Answer, class... Args>
class Question {
public:
    void SetAnswer(Owner owner, std::function<Answer(Args...)> answer)
    {
        std::erase_if(m_answers, [](const auto& a) { return !a.first.Alive(); });
        m_answers.emplace_back(owner, std::make_shared<const std::function<Answer(Args...)>>(std::move(answer)));
    }

    Answer Ask(Answer byDefault, Args... args) const
    {
        for (auto it = m_answers.rbegin(); it != m_answers.rend(); ++it) {
            if (it->first.Alive()) {
                const auto answer = it->second; // a copy: the call may subscribe another
                return (*answer)(std::forward<Args>(args)...);
            }
        }
        return byDefault;
    }

private:
    std::vector<std::pair<Owner, std::shared_ptr<const std::function<Answer(Args...)>>>> m_answers;
};

} // namespace fernhill::engine
