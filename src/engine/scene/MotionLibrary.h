#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

struct Clip;
struct AnimatorPlan;
struct ParticlePlan;

// Shared, immutable assets by name.
template <class T>
class Shelf {
public:
    using Item = std::shared_ptr<const T>;

    void Add(Item item) // replaces one of the same name
    {
        const auto place = Place(item->name);
        if (place != m_items.end() && (*place)->name == item->name)
            *place = std::move(item);
        else
            m_items.insert(place, std::move(item));
    }

    void Remove(std::string_view name) // current users keep it alive
    {
        const auto place = Place(name);
        if (place != m_items.end() && (*place)->name == name)
            m_items.erase(place);
    }

    Item Find(std::string_view name) const
    {
        const auto place = const_cast<Shelf*>(this)->Place(name);
        return place != m_items.end() && (*place)->name == name ? *place : nullptr;
    }

    const std::vector<Item>& Items() const { return m_items; } // by name

private:
    auto Place(std::string_view name)
    {
        return std::lower_bound(m_items.begin(), m_items.end(), name,
                                [](const Item& item, std::string_view other) { return item->name < other; });
    }

    std::vector<Item> m_items;
};

// What components find by name when a layout mentions it. Filled by the bundles room.
class MotionLibrary {
public:
    static Shelf<Clip>& Clips();
    static Shelf<AnimatorPlan>& Plans();
    static Shelf<ParticlePlan>& Particles();
};

} // namespace fernhill::engine
