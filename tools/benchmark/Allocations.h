#pragma once

#include <cstddef>

// How often this thread has taken memory with `new`. Link Allocations.cpp for it; not with the address sanitizer, which
// brings its own `new`.
namespace fernhill::benchmark {

size_t Allocations();

} // namespace fernhill::benchmark
