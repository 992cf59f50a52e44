#pragma once

#include <cstddef>
#include <cstdlib>
#include <new>
#include <utility>

namespace fernhill::engine {

// Memory for what is filled at once, freed by std::free. The system hands it out in pages of 2 MB where it can, and the
// rest in one go: fetched page by page at the first write, fresh memory takes longer than unpacking a picture into it.
void* AllocateLarge(size_t size, size_t alignment = alignof(std::max_align_t));

// For std::vector, which clears its memory only when it gets a value to fill it with.
template <class T>
struct LargeMemory {
    using value_type = T;

    LargeMemory() = default;
    template <class Other>
    explicit LargeMemory(const LargeMemory<Other>&)
    {
    }
    T* allocate(size_t count) { return static_cast<T*>(AllocateLarge(count * sizeof(T))); }
    void deallocate(T* memory, size_t) { std::free(memory); }
    void construct(T* place) { ::new (static_cast<void*>(place)) T; }
    template <class... Values>
    void construct(T* place, Values&&... values)
    {
        ::new (static_cast<void*>(place)) T(std::forward<Values>(values)...);
    }
    bool operator==(const LargeMemory&) const = default;
};

} // namespace fernhill::engine
