#pragma once

namespace fernhill::engine {

// How soon the next picture is needed. Nobody needs 60 a second of a walk across the square, but of a window that
// opens, of a flight and of a camera on its way: the player waits for the end of what ends, and what goes on for ever
// is scenery.
struct Pace {
    static inline bool isFollowed = true; // in this frame something moves that will come to its end
};

} // namespace fernhill::engine
