#pragma once

#include "engine/base/ErrorBorder.h"
#include "engine/base/Ref.h"
#include "framework/Engine.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

// An ordered list of named places that a hub owns and others fill: the hub fixes the order once and
// includes nobody; an empty place does nothing. One that fails is logged, and the others still run.
template <class... Args>
class Slots {
public:
    using Work = std::function<void(Args...)>;

    Slots(std::string hub, std::initializer_list<const char*> names) : m_hub(std::move(hub))
    {
        for (const char* name : names)
            m_places.push_back({name, m_hub + "." + name, Owner::Program(), nullptr});
    }

    // A name that the hub doesn't have is a fault of the program.
    void Fill(std::string_view name, Work work) { Fill(name, Owner::Program(), std::move(work)); }
    void Fill(std::string_view name, Owner owner, Work work)
    {
        for (Place& place : m_places) {
            if (place.name == name) {
                place.owner = owner;
                place.work = std::move(work);
                return;
            }
        }
        throw GameError(m_hub + " has no place named " + std::string(name));
    }

    void Run(Args... args) const
    {
        for (const Place& place : m_places) {
            if (place.work && place.owner.Alive())
                Guarded(place.tag, [&] { place.work(args...); });
        }
    }

private:
    struct Place {
        std::string name, tag;
        Owner owner;
        Work work;
    };

    std::string m_hub;
    std::vector<Place> m_places;
};

} // namespace fernhill
