#pragma once

#include <utility>
#include <vector>

namespace fernhill::engine {

// Like std::erase_if, but returns the removed elements: the destructors of callbacks and completions may
// modify the list, so they must run after the removal.
template <class T, class Test>
std::vector<T> TakeIf(std::vector<T>& list, Test test)
{
    std::vector<T> taken;
    auto kept = list.begin();
    for (auto it = list.begin(); it != list.end(); ++it) {
        if (test(*it))
            taken.push_back(std::move(*it));
        else if (kept++ != it)
            kept[-1] = std::move(*it);
    }
    list.erase(kept, list.end());
    return taken;
}

} // namespace fernhill::engine
