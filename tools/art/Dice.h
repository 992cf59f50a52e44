#pragma once

#include <cstdint>
#include <string_view>

namespace fernhill::art {

// Deterministic random variation, the same on every machine.
class Dice {
public:
    explicit Dice(unsigned seed) : m_state(seed * 2654435761u + 12345) {}

    double Between(double low, double high) { return low + (high - low) * (Next() / 4294967296.); }

private:
    std::uint32_t Next()
    {
        m_state ^= m_state << 13;
        m_state ^= m_state >> 17;
        return m_state ^= m_state << 5;
    }

    std::uint32_t m_state;
};

// The same for the same name.
constexpr unsigned SeedOf(std::string_view name, unsigned start = 0)
{
    for (const char letter : name)
        start = start * 31 + unsigned(letter);
    return start;
}

} // namespace fernhill::art
