/*
 * Checks and closes a state's windows, looked up by name so that missing ones are skipped.
 */
#include "framework/StateUI.h"

namespace fernhill {

bool State::StateUI::HasActiveUI() const
{
    return std::ranges::any_of(m_uilist, [](const std::string& name) {
        const Ref<UIWindow> window = Windows().TryGetWindow(name);
        return window && window->Activite() && !window->IsHud();
    });
}

void State::StateUI::Dispose()
{
    // Emptied first, so that closing a window can't change the list being walked.
    for (const std::string& name : std::exchange(m_uilist, {})) {
        if (const Ref<UIWindow> window = Windows().TryGetWindow(name))
            window->DestoryWindow();
    }
}

} // namespace fernhill
