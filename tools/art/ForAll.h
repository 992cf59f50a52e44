#pragma once

#include <cstddef>
#include <functional>

namespace fernhill::art {

// A parallel for over 0 to `count`. An exception is rethrown once all threads have ended.
void ForAll(std::size_t count, const std::function<void(std::size_t)>& work);

} // namespace fernhill::art
