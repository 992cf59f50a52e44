/*
 * Turns one seed into four words of state and steps them for each 64 bits drawn; whole numbers and
 * fractions are cut from the top bits. An empty whole-number range returns before drawing, so it
 * leaves the sequence where it was.
 */
#include "engine/base/values/Random.h"

#include <bit>
#include <random>

namespace fernhill::engine {

void Random::Seed(uint64_t seed)
{
    // Neighbouring seeds must not give similar games, so the state is mixed from it (splitmix64).
    for (uint64_t& word : m_state) {
        uint64_t z = seed += 0x9e3779b97f4a7c15u;
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9u;
        z = (z ^ (z >> 27)) * 0x94d049bb133111ebu;
        word = z ^ (z >> 31);
    }
}

uint64_t Random::Bits()
{
    const uint64_t result = std::rotl(m_state[1] * 5, 7) * 9;
    const uint64_t t = m_state[1] << 17;
    m_state[2] ^= m_state[0];
    m_state[3] ^= m_state[1];
    m_state[1] ^= m_state[2];
    m_state[0] ^= m_state[3];
    m_state[2] ^= t;
    m_state[3] = std::rotl(m_state[3], 45);
    return result;
}

int Random::Range(int min, int max)
{
    if (max <= min)
        return min;
    // Widened first, since max - min can exceed an int. With a count of 6, upper bits of
    // 0x80000000 give 3.
    const uint64_t count = uint64_t(int64_t(max) - min);
    return int(min + int64_t(((Bits() >> 32) * count) >> 32));
}

float Random::Range(float min, float max)
{
    // A float holds 24 bits exactly.
    constexpr float Steps = float((1 << 24) - 1);
    return min + (max - min) * (float(Bits() >> 40) / Steps);
}

Random& Random::Shared()
{
    static Random random{std::random_device()()};
    return random;
}

} // namespace fernhill::engine
