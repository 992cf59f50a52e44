/*
 * Counts each thread's calls of the replaced `new` for Allocations() to report; freeing doesn't
 * lower the count.
 */
#include "benchmark/Allocations.h"

#include <cstdlib>
#include <new>

namespace {
thread_local size_t s_allocations = 0;
}

#if !__has_feature(address_sanitizer)

void* operator new(size_t size)
{
    ++s_allocations;
    // malloc(0) may return null, which would look like a failure here.
    if (void* const memory = std::malloc(size ? size : 1))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept
{
    std::free(memory);
}

#endif

size_t fernhill::benchmark::Allocations()
{
    return s_allocations;
}
