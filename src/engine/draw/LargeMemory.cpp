#include "engine/draw/LargeMemory.h"

#include <algorithm>
#include <cerrno>
#include <malloc.h>
#include <new>
#include <sys/mman.h>

namespace fernhill::engine {

namespace {

constexpr size_t SmallPage = 4096, LargePage = 2 << 20, LargeFrom = 1 << 20;

void* TryAllocate(size_t size, size_t alignment) noexcept
{
    if (size < LargeFrom)
        return ::memalign(alignment, size);
    void* const memory = ::memalign(std::max(alignment, size < LargePage ? SmallPage : LargePage), size);
    if (memory) { // both are hints
        const size_t wholePages = size & ~(SmallPage - 1);
        ::madvise(memory, wholePages, MADV_HUGEPAGE);
        ::madvise(memory, wholePages, MADV_POPULATE_WRITE);
    }
    return memory;
}

} // namespace

void* AllocateLarge(size_t size, size_t alignment)
{
    if (void* const memory = TryAllocate(size, alignment))
        return memory;
    throw std::bad_alloc();
}

} // namespace fernhill::engine

// Mesa's software driver allocates its textures with this function and clears them at once. A program's own definition
// is called in place of the C library's. The sanitizers bring theirs.
#if !__has_feature(address_sanitizer)
extern "C" int posix_memalign(void** memory, size_t alignment, size_t size) noexcept
{
    if (alignment % sizeof(void*) != 0 || alignment == 0 || (alignment & (alignment - 1)) != 0)
        return EINVAL;
    void* const block = fernhill::engine::TryAllocate(size, alignment);
    if (!block)
        return ENOMEM;
    *memory = block;
    return 0;
}
#endif
