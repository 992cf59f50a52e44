#pragma once

#include <cmath>

namespace fernhill {

enum class Rounding { Down, Up };

// A price or percentage as a whole number. Tables hold single-precision values, so what lies within 0.001 of a whole
// number counts as that number: (1 - 0.4f) * 100 is 60, not 61.
inline int RoundToWhole(double value, Rounding direction)
{
    constexpr double Tolerance = 0.001;
    return int(direction == Rounding::Up ? std::ceil(value - Tolerance) : std::floor(value + Tolerance));
}

} // namespace fernhill
