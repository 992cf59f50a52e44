#pragma once

#include "framework/Engine.h"

namespace fernhill {

// A seedable random generator. Every draw also reseeds the shared generator.
class MyRandom {
public:
    MyRandom(); // seeded from the shared generator
    explicit MyRandom(int aSeed) : m_seed(aSeed) {}

    int GetSeed() const { return m_seed; } // of the next draw
    void SetSeed(int seed) { m_seed = seed; }

    float Next(float min, float max); // `max` is included
    int Next(int aMin, int aMax);     // `aMax` is excluded
    int Range(int aMin, int aMax) { return Next(aMin, aMax); }
    int Next() { return Next(0, 10000); }

private:
    template <class N>
    N Draw(N min, N max);

    int m_seed;
};

} // namespace fernhill
