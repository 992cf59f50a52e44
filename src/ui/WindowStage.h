#pragma once

#include "bundles/GameBundleManager.h"
#include "framework/Program.h"
#include "ui/AgileDB.h"
#include "ui/UIWindowManager.h"

namespace fernhill {

// A screen for windows alone, without the game around them: to look at one while it is being written, and for pictures
// in tests. Its time moves only with Run.
class WindowStage {
public:
    explicit WindowStage(Vec2 size = {1080, 2400}, bool drawing = true);
    ~WindowStage();

    void Run(double seconds);
    void Load(const std::string& bundle);
    bool Picture(const std::string& file); // as PNG; false when it can't be drawn or written

private:
    void Wait(Task<> task);

    Program m_program;
    std::optional<GameBundleManager> m_bundles;
    std::optional<UIWindowManager> m_windows;
};

} // namespace fernhill
