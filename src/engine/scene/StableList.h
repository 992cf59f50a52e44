#pragma once

#include <memory>
#include <span>
#include <vector>

namespace fernhill::engine {

// Deferred deletion: freed at the end of the frame.
using Leftovers = std::vector<std::shared_ptr<const void>>;

// An ordered list that may change during iteration: a View stays unchanged until the end of the
// frame, because the first change after a view copies the list.
template <class T>
class StableList {
public:
    std::span<T* const> View() const
    {
        m_viewed = true;
        return m_items;
    }

    // For loops that can't change the list.
    const std::vector<T*>& Items() const { return m_items; }

    void Insert(size_t index, T* item, Leftovers& leftovers)
    {
        Freshen(leftovers, 1);
        m_items.insert(m_items.begin() + ptrdiff_t(index), item);
    }

    void Erase(size_t index, Leftovers& leftovers)
    {
        Freshen(leftovers, 0);
        m_items.erase(m_items.begin() + ptrdiff_t(index));
    }

    void Reserve(size_t count) { m_items.reserve(count); }

private:
    void Freshen(Leftovers& leftovers, size_t more)
    {
        if (!m_viewed)
            return;
        m_viewed = false;
        if (m_items.empty())
            return;
        std::vector<T*> fresh;
        fresh.reserve(m_items.size() + more);
        fresh.assign(m_items.begin(), m_items.end());
        leftovers.push_back(std::make_shared<std::vector<T*>>(std::move(m_items)));
        m_items = std::move(fresh);
    }

    std::vector<T*> m_items;
    mutable bool m_viewed = false;
};

} // namespace fernhill::engine
