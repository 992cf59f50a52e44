#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>

namespace fernhill {

// The generator that deals tiles and loop stages. Its whole state is its seed. The stored seeds and solutions of all
// stages depend on its algorithm, so that must never change.
class TileRandom {
public:
    TileRandom(); // seeded from the game's shared generator
    explicit TileRandom(int seed) : m_seed(seed) {}

    void SetSeed(int seed); // 0 is ignored

    int Range(int min, int max);      // `max` is excluded
    float Next(float min, float max); // both are possible
    int Next() { return Range(0, 10000); }

    template <class List>
    void Shuffle(List& list)
    {
        for (int last = int(list.size()) - 1; last > 0; --last)
            std::swap(list[std::size_t(last)], list[std::size_t(Range(0, last + 1))]);
    }

    // --- Nobody uses this yet: for a deal that is saved halfway.
    int GetSeed() const { return m_seed; } // advances with every draw

private:
    uint32_t Bits();

    int m_seed;
};

} // namespace fernhill
