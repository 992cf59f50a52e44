#pragma once

#include <cstddef>
#include <functional>

namespace fernhill::art {

// Does the work for every number below `count`, on all processors. An error reaches the caller once all have ended.
void ForAll(std::size_t count, const std::function<void(std::size_t)>& work);

} // namespace fernhill::art
