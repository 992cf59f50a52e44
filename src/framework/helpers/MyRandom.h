#pragma once

#include "framework/Engine.h"

namespace fernhill {

// Chance that can be repeated from a number. Every draw also sets the course of the game's shared chance.
class MyRandom {
public:
    MyRandom(); // goes on from the shared one
    explicit MyRandom(int aSeed) : m_seed(aSeed) {}

    int GetSeed() const { return m_seed; } // of the next draw
    void SetSeed(int seed) { m_seed = seed; }

    float Next(float min, float max); // both possible
    int Next(int aMin, int aMax);     // without aMax
    int Range(int aMin, int aMax) { return Next(aMin, aMax); }
    int Next() { return Next(0, 10000); }

private:
    template <class N>
    N Draw(N min, N max);

    int m_seed;
};

} // namespace fernhill
