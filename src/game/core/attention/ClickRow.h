#pragma once

#include "engine/base/values/Math.h"

namespace fernhill {

// Quick clicks at one place, such as a double-click, taps on a producer or through a talk. What appears there meanwhile
// isn't meant: it takes none of them until the player has had time to see it.
class ClickRow {
public:
    static void Update();                       // every frame
    static bool IsOlderThan(double appearedAt); // in frame time

private:
    static inline Vec2 m_place;                   // of the last click, on the screen
    static inline double m_begin = 0, m_last = 0; // frame time
};

} // namespace fernhill
