#pragma once

#include <utility>
#include <vector>

namespace fernhill::engine {

// Like std::erase_if, but hands back what it took out: callbacks and completions may call back into
// the very list when they go, so they must have left it before.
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
