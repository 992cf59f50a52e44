/*
 * Draws from the shared generator after seeding it with this object's own seed, so equal seeds
 * repeat the same draws.
 */
#include "framework/helpers/MyRandom.h"

#include "engine/base/values/Random.h"

namespace fernhill {

MyRandom::MyRandom() : m_seed(int(Random::Shared().Bits())) {}

template <class N>
N MyRandom::Draw(N min, N max)
{
    Random& shared = Random::Shared();
    shared.Seed(uint64_t(m_seed));
    const N drawn = shared.Range(min, max);
    // Taken from the same stream, so the next draw differs but stays repeatable.
    m_seed = int(shared.Bits());
    return drawn;
}

float MyRandom::Next(float min, float max)
{
    return Draw(min, max);
}

int MyRandom::Next(int aMin, int aMax)
{
    return Draw(aMin, aMax);
}

} // namespace fernhill
