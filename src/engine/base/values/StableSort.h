#pragma once

#include <algorithm>
#include <functional>

namespace fernhill::engine {

// Sorts a short list and keeps equal elements in their order. Unlike std::stable_sort it doesn't allocate.
template <class List, class Less = std::ranges::less, class SortKey = std::identity>
void StableSort(List& list, Less less = {}, SortKey key = {})
{
    for (auto next = list.begin(); next != list.end(); ++next)
        std::rotate(std::ranges::upper_bound(list.begin(), next, std::invoke(key, *next), less, key), next, next + 1);
}

} // namespace fernhill::engine
