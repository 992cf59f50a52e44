#pragma once

#include "engine/base/Math.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

// Draws one window of the game without a display, as a new player sees it.
struct ShowWindow {
    std::string name;         // a window; or UIMainLoading, UILoading, MapState for what has no window
    std::string file;         // a PNG
    Vec2 size{1080, 2400};    // pixels
    double seconds = 1;       // after it has opened

    int Run() const;          // an exit code
};

} // namespace fernhill
