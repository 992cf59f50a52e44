#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Fixed slots for the windows that should open when a game has ended.
struct GamePopManager {
    static bool HasWindow(const Ref<UIWindow>& window)
    {
        return window && std::ranges::count(m_onGameEndNeedPopWindow, window) > 0;
    }
    static bool RemoveWindow(const Ref<UIWindow>& window)
    {
        if (!HasWindow(window))
            return false;
        *std::ranges::find(m_onGameEndNeedPopWindow, window) = nullptr;
        return true;
    }
    static void ClearWindow() { m_onGameEndNeedPopWindow = {}; }

    static inline std::array<Ref<UIWindow>, 15> m_onGameEndNeedPopWindow;
};

} // namespace fernhill
