#pragma once

#include "engine/base/values/Math.h"

#include <optional>

namespace fernhill::engine {

// What a phone doesn't have: a mouse, whose presses and drags reach Input as those of a finger, and a window that can
// fill the screen.
struct Desktop {
    static inline std::optional<Vec2> mouse; // none while it is outside the window or fingers are used
    static inline bool isMouseDown = false;  // else what is down is a finger, which covers what lies under it

    static bool LeaveFullScreen(); // false when the window doesn't fill the screen
};

} // namespace fernhill::engine
