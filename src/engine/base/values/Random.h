#pragma once

#include <cstdint>
#include <span>
#include <utility>

namespace fernhill::engine {

// A random generator with a fixed algorithm (xoshiro256**), so that a seed gives the same game everywhere.
class Random {
public:
    explicit Random(uint64_t seed = 1) { Seed(seed); }

    void Seed(uint64_t seed);

    // A whole number from min up to but not including max; min when the range is empty.
    int Range(int min, int max);

    // A number from min to max, both possible.
    float Range(float min, float max);

    uint64_t Bits();

    template <class List>
    void Shuffle(List& list)
    {
        for (int i = int(list.size()) - 1; i > 0; --i)
            std::swap(list[size_t(i)], list[size_t(Range(0, i + 1))]);
    }

    // The game's shared generator; seeded from the device at start, and with a fixed number by tests.
    static Random& Shared();

private:
    uint64_t m_state[4];
};

} // namespace fernhill::engine
