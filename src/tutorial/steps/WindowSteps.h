#pragma once

#include "tutorial/FtueStep.h"

namespace fernhill {
class UIWindow;
}

// Steps that drive any window by its name. A window that doesn't exist ends the tutorial.
namespace fernhill::ftue {

// Locks or unlocks the input of all windows, until the end of the run at most.
void LockWindows(FtueRun& run, bool locked);

// Opens or closes a window, and waits until its animation is over.
class Sys_WindowView final : public FtueStep {
public:
    enum class ActionMode { Pop, Show, Hide };
    friend ENUM_NAMES(ActionMode, Pop, Show, Hide)

    std::string WindowName;
    ActionMode action = ActionMode::Pop;

    DESCRIBED(Sys_WindowView, FtueStep, WindowName, action)

private:
    void Begin() override;
    void Update() override;

    Ref<UIWindow> m_window;
};

// Presses a button of a window.
class Sys_WindowAction final : public InstantStep {
public:
    std::string WindowName, buttonName;

    DESCRIBED(Sys_WindowAction, InstantStep, WindowName, buttonName)

private:
    void Act() override;
};

// The same, at the first tap anywhere while the window exists.
class Sys_WaittingWindowAction final : public FtueStep {
public:
    std::string WindowName, buttonName;

    DESCRIBED(Sys_WaittingWindowAction, FtueStep, WindowName, buttonName)

private:
    void OnTap(Vec2 screenPosition) override;
};

class Sys_SetWindowUserActionState final : public InstantStep {
public:
    bool lockAction = false;

    DESCRIBED(Sys_SetWindowUserActionState, InstantStep, lockAction)

private:
    void Act() override { LockWindows(Run(), lockAction); }
};

// Plays a named animation on a part of a window, to its end.
class Sys_AgilePlay final : public FtueStep {
public:
    std::string windowName, agileTarget, agile;

    DESCRIBED(Sys_AgilePlay, FtueStep, windowName, agileTarget, agile)

private:
    void Begin() override;
};

} // namespace fernhill::ftue
