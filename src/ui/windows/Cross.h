#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The button that closes a window without an answer; none when the window wants one.
inline Ref<Button> CrossOf(const UIWindow& window)
{
    for (const Ref<Button>& button : window.transform->GetAllInChildren<Button>()) {
        if (button->GetNode().Tag() == "Cross")
            return button;
    }
    return nullptr;
}

} // namespace fernhill
