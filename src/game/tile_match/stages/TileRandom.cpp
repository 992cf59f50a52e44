#include "game/tile_match/stages/TileRandom.h"

#include "engine/base/values/Random.h"

namespace fernhill {

TileRandom::TileRandom() : m_seed(int(engine::Random(engine::Random::Shared()).Bits())) // a copy: it must not advance
{
}

void TileRandom::SetSeed(int seed)
{
    if (seed != 0)
        m_seed = seed;
}

// Splitmix32: a counter, mixed so that neighbouring seeds give unrelated deals.
uint32_t TileRandom::Bits()
{
    uint32_t z = uint32_t(m_seed) + 0x9e3779b9u;
    m_seed = int(z);
    z = (z ^ (z >> 16)) * 0x21f0aaadu;
    z = (z ^ (z >> 15)) * 0x735a2d97u;
    return z ^ (z >> 15);
}

int TileRandom::Range(int min, int max)
{
    const uint64_t count = max > min ? uint64_t(int64_t(max) - min) : 0;
    return int(min + int64_t((Bits() * count) >> 32));
}

float TileRandom::Next(float min, float max)
{
    constexpr float Steps = float((1 << 24) - 1);
    return min + (max - min) * (float(Bits() >> 8) / Steps);
}

} // namespace fernhill
