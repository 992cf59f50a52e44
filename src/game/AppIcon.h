#pragma once

#include <string>

namespace fernhill::engine {
class Window;
}

namespace fernhill {

// The program's icon: a sprout on a hill. Drawn in code, so the window has it even when the content is missing.
struct AppIcon {
    static void SetOn(engine::Window& window);
    static bool WritePng(const std::string& file); // 256 x 256, for the desktop's menu
};

} // namespace fernhill
