#pragma once

namespace fernhill {

// The most that one reward code may give. The server refuses to make a larger one, and the game to credit it.
struct CodeLimits {
    static constexpr int Items = 100, Points = 1'000'000;
};

} // namespace fernhill
