/*
 * Keeps entries in a vector in insertion order, and from IndexFrom entries on also a hash index
 * from key to position. Below that size the index is empty and IndexOf compares keys one by one.
 * Append and Remove keep the two in step. Iterators give access to the stored keys, but changing
 * one would leave the index wrong.
 */
#pragma once

#include "engine/base/errors/GameError.h"

#include <unordered_map>
#include <vector>

namespace fernhill::engine {

// A map that iterates in insertion order, which rules rely on. Small ones are searched linearly.
template <class Key, class Value>
class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;

    // The pointer holds only until an entry is added or removed, since the vector may move its
    // entries.
    Value* Find(const Key& key)
    {
        const size_t i = IndexOf(key);
        return i < m_entries.size() ? &m_entries[i].second : nullptr;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Contains(const Key& key) const { return Find(key) != nullptr; }

    // Looking up a missing key adds it with a default value; Find and At don't.
    Value& operator[](const Key& key)
    {
        if (Value* found = Find(key))
            return *found;
        Append(key, Value{});
        return m_entries.back().second;
    }

    const Value& At(const Key& key) const
    {
        if (const Value* found = Find(key))
            return *found;
        throw GameError("A map has no entry for this key");
    }

    // False when the key is already there; the old value stays.
    bool Add(const Key& key, Value value)
    {
        if (Contains(key))
            return false;
        Append(key, std::move(value));
        return true;
    }

    bool Remove(const Key& key)
    {
        const size_t i = IndexOf(key);
        if (i >= m_entries.size())
            return false;
        // At exactly 16 entries the removal leaves 15, which are searched linearly, so the whole
        // index goes.
        if (m_entries.size() > IndexFrom) {
            m_index.erase(key); // first: the key may be the entry's own
            // Later entries move down by one: removing position 3 of 20 turns 4 to 19 into 3 to
            // 18.
            for (size_t later = i + 1; later < m_entries.size(); ++later)
                --m_index[m_entries[later].first];
        } else {
            m_index.clear();
        }
        m_entries.erase(m_entries.begin() + ptrdiff_t(i));
        return true;
    }

    void Clear()
    {
        m_entries.clear();
        m_index.clear();
    }

    size_t Size() const { return m_entries.size(); }
    bool Empty() const { return m_entries.empty(); }
    auto begin() { return m_entries.begin(); }
    auto end() { return m_entries.end(); }
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }

    // Order counts: the same pairs inserted in another order are unequal.
    bool operator==(const OrderedMap& other) const { return m_entries == other.m_entries; }

private:
    static constexpr size_t IndexFrom = 16;

    // Returns the number of entries when the key is missing; callers test for that.
    size_t IndexOf(const Key& key) const
    {
        if (m_entries.size() >= IndexFrom) {
            const auto found = m_index.find(key);
            return found == m_index.end() ? m_entries.size() : found->second;
        }
        size_t i = 0;
        while (i < m_entries.size() && !(m_entries[i].first == key))
            ++i;
        return i;
    }

    // The key must not be in the map yet, as nothing here checks for a duplicate.
    void Append(const Key& key, Value value)
    {
        m_entries.emplace_back(key, std::move(value));
        if (m_entries.size() < IndexFrom)
            return;
        // Starts where the index ends: the 16th entry finds it empty and indexes 0 to 15, the 17th
        // adds only position 16.
        for (size_t i = m_index.size(); i < m_entries.size(); ++i) // indexes all entries once the map is large
            m_index.emplace(m_entries[i].first, i);
    }

    std::vector<Entry> m_entries;
    std::unordered_map<Key, size_t> m_index;
};

} // namespace fernhill::engine
