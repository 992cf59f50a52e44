/*
 * Looks up a state's windows by their listed names each time, since a listed window may be gone by
 * now.
 */
#include "framework/states/StateUI.h"

#include "framework/app/GameApp.h"

namespace fernhill {

bool State::StateUI::HasActiveUI() const
{
    return std::ranges::any_of(m_uilist, [](const std::string& name) {
        const Ref<UIWindow> window = Manager().TryGetWindow(name);
        return window && window->Activite() && !window->IsHud();
    });
}

void State::StateUI::Dispose()
{
    // The list is emptied first, so nothing that runs during the destruction changes the set being
    // walked.
    for (const std::string& name : std::exchange(m_uilist, {})) {
        if (const Ref<UIWindow> window = Manager().TryGetWindow(name))
            window->DestoryWindow();
    }
}

State::StateUI& Windows()
{
    return GameApp::Instance->CurentState()->UI();
}

} // namespace fernhill
