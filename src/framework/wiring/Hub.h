#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/errors/ErrorBorder.h"
#include "framework/Engine.h"

#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

// A named slot where a higher room registers a function for a lower one. It is free again when its owner dies.
class Place {
public:
    explicit Place(std::string name) : m_name(std::move(name)) {}

    const std::string& Name() const { return m_name; } // "save.HeartManager"
    bool IsFilled() const { return m_isTaken && m_owner.Alive(); }

protected:
    void Take(Owner owner); // throws when the place is filled already

private:
    std::string m_name;
    Owner m_owner = Owner::Program();
    bool m_isTaken = false;
};

// A group of places, declared as its members: `Hook<int()> PurchaseCount{this, "PurchaseCount"};`
class Hub {
public:
    explicit Hub(std::string name) : m_name(std::move(name)) {}
    Hub(const Hub&) = delete;
    Hub& operator=(const Hub&) = delete;

    std::string NameOf(std::string_view member) const { return m_name + "." + std::string(member); }
    void List(const Place& place) { m_places.push_back(&place); }
    std::vector<std::string> EmptyPlaces() const;

private:
    std::string m_name;
    std::vector<const Place*> m_places;
};

// One place for one function. While it is empty, a call gives the neutral answer, and a Completion that was passed
// runs from the frame's queue.
template <class Signature>
class Hook;

template <class Result, class... Args>
class Hook<Result(Args...)> : public Place {
public:
    using Function = std::function<Result(Args...)>;

    explicit Hook(std::string name) : Place(std::move(name)) {}
    Hook(Hub* hub, std::string_view name) : Place(hub->NameOf(name)) { hub->List(*this); } // neutral: Result{}
    Hook(Hub* hub, std::string_view name, Function neutral) : Hook(hub, name) { m_neutral = std::move(neutral); }

    void Fill(Function function) { Fill(Owner::Program(), std::move(function)); }
    void Fill(Owner owner, Function function)
    {
        Take(owner);
        m_function = std::move(function);
    }

    Result operator()(Args... args) const
    {
        if (IsFilled())
            return m_function(std::forward<Args>(args)...);
        return m_neutral ? m_neutral(std::forward<Args>(args)...) : Result();
    }

private:
    Function m_function, m_neutral;
};

// The neutral answer of a Hook, where that is a constant: `Hook<int()> Level{this, "Level", Always(1)};`
template <class T>
auto Always(T answer)
{
    return [answer](auto&&...) { return answer; };
}

// Named places of one signature, in a fixed order.
template <class Result, class... Args>
class Hooks {
public:
    using Member = Hook<Result(Args...)>;

    Hooks(std::string name, std::initializer_list<const char*> places) : m_name(std::move(name))
    {
        for (const char* place : places)
            m_places.emplace_back(m_name + "." + place);
    }
    Hooks(Hub* hub, std::string_view name, std::initializer_list<const char*> places) : Hooks(hub->NameOf(name), places)
    {
        for (const Member& place : m_places)
            hub->List(place);
    }

    // An unknown name and a place that is filled already are errors.
    void Fill(std::string_view name, typename Member::Function work) { Fill(name, Owner::Program(), std::move(work)); }
    void Fill(std::string_view name, Owner owner, typename Member::Function work)
    {
        m_places[IndexOf(name)].Fill(owner, std::move(work));
    }

    const Member& operator[](std::string_view name) const { return m_places[IndexOf(name)]; }
    auto begin() const { return m_places.begin(); }
    auto end() const { return m_places.end(); }

private:
    size_t IndexOf(std::string_view name) const
    {
        for (size_t i = 0; i < m_places.size(); ++i) {
            if (std::string_view(m_places[i].Name()).substr(m_name.size() + 1) == name)
                return i;
        }
        throw GameError(m_name + " has no place named " + std::string(name));
    }

    std::string m_name;
    std::vector<Member> m_places;
};

// Work that runs in order; an empty place does nothing.
template <class... Args>
class Slots : public Hooks<void, Args...> {
public:
    using Hooks<void, Args...>::Hooks;

    // A place that throws is logged, and the others still run.
    void Run(Args... args) const
    {
        for (const auto& place : *this) {
            if (place.IsFilled())
                Guarded(place.Name(), [&] { place(args...); });
        }
    }
};

// Yes-or-no questions; an empty place answers no.
template <class... Args>
class Conditions : public Hooks<bool, Args...> {
public:
    using Hooks<bool, Args...>::Hooks;

    bool Holds(std::string_view name, Args... args) const { return (*this)[name](args...); }
    bool Any(Args... args) const
    {
        return std::any_of(this->begin(), this->end(), [&](const auto& place) { return place(args...); });
    }
};

} // namespace fernhill
