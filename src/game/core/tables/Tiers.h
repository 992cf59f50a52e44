#pragma once

#include <algorithm>
#include <type_traits>
#include <vector>

namespace fernhill {

// The first tier whose upper bound is at least the key, else the last tier. Null for an empty list.
template <class Tier>
const Tier* TierFor(const std::vector<Tier>& tiers, int Tier::* bound, int key)
{
    const auto found = std::find_if(tiers.begin(), tiers.end(), [&](const Tier& tier) { return tier.*bound >= key; });
    return found != tiers.end() ? &*found : tiers.empty() ? nullptr : &tiers.back();
}

// The first entry of a list with this id; none when there is none.
template <class Entry, class Id>
const Entry* FindEntry(const std::vector<Entry>& entries, Id Entry::* id, const std::type_identity_t<Id>& wanted)
{
    const auto found = std::find_if(entries.begin(), entries.end(), [&](const Entry& e) { return e.*id == wanted; });
    return found != entries.end() ? &*found : nullptr;
}

} // namespace fernhill
