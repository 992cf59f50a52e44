/*
 * Connects the window manager to the game's state and hubs. JoinWindows installs the answers that
 * allow or refuse opening, clicks and the back key, and OnWindowStateChange passes pop-ups on to
 * the hubs while noting in m_hidingWindows when each window began to hide. DisposeWindows clears
 * everything away when a session is restarted.
 */
#include "game/core/app/MergeApp.h"

#include "framework/app/Notice.h"
#include "framework/states/StateUI.h"
#include "game/core/device/MergeAudioController.h"
#include "game/core/player/GlobalVars.h"
#include "ui/screen/WideWindow.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UIWindow.h"
#include "ui/windows/UIWindowAnimation.h"

namespace fernhill {

namespace {

bool IsPopUp(const UIWindow& window)
{
    const std::string place = window.GetPrefabRenderNodePath();
    return place == "UI/PopUp" || place == "UI/PopUpMatchWidth";
}

} // namespace

void MergeApp::JoinWindows(UIWindowManager& windows)
{
    UIWindowAnimation::DefaultAnimation = "20211130022507960UIStage";
    windows.SetDefaultRenderCamera(GlobalVars::cameraUI);
    Services().Fill("Windows", [&windows] { windows.Update(); });

    const auto isReady = [this] { return CurentState() && CurentState()->IsComplete(); };
    // Until the current state is complete, windows are refused here and the back key below.
    windows.OnWindowStateValidate.SetAnswer(*this, [=](UIWindow&) { return isReady(); });
    // One refusal from the hub is enough to block the click.
    windows.OnClickValidate.SetAnswer(*this, [this](UIWindow& window) { return !m_hubs.clickRefused.Any(window); });
    windows.OnValidateWindowBackKey.SetAnswer(*this, [=, this](UIWindow& window) {
        return isReady() && !Notice::IsOpen(m_world) && !m_hubs.backKeyRefused.Any(window);
    });
    windows.OnWindowButtonBeforeClick.Add(Callback<UIWindow&, Button&>(
        [](UIWindow&, Button&) { GameAudioManager::PlaySound(MergeAudioController::DefaultClickSound); }));
    windows.OnWindowStateChange.Add({this, &MergeApp::OnWindowStateChange});
}

void MergeApp::DisposeWindows()
{
    UIWindowManager& windows = *UIWindowManager::Instance;
    windows.ClearWindowStack();
    UIManager::Instance->ReleaseAll();
    Windows().Dispose();
    for (size_t i = 0; i < windows.GetUIWindows().size(); ++i) // also those that belong to no state
        windows.GetUIWindows()[i]->DestoryWindow();
    // A lock set during the old session would otherwise outlast the windows it was meant for.
    UIWindowManager::SetLockAllEvent(false);
}

void MergeApp::OnWindowStateChange(UIWindow& window)
{
    using State = UIWindowManager::UIWindowState;
    if (window.State() == State::Hiding) {
        window.transform->SetScale(WideWindow::RestScale(*window.transform));
        // emplace keeps an existing entry, so a repeated Hiding doesn't restart the window's time.
        m_hidingWindows.emplace(window.Id(), m_world.Time().Time());
        if (IsPopUp(window))
            m_hubs.popUpHiding.Run(window);
        return;
    }
    // Reached for every state except Hiding, so a window that is shown again while it hides is
    // forgotten, too.
    m_hidingWindows.erase(window.Id());
    if (window.State() == State::Showing && IsPopUp(window))
        m_hubs.popUpShowing.Run(window);
}

bool MergeApp::HasHidingWindow() const
{
    constexpr double LongestHide = 1; // seconds
    const double now = m_world.Time().Time();
    // A window that began to hide at 10.0 counts at 10.8 but not at 11.2, even if its entry is
    // still there.
    return std::ranges::any_of(m_hidingWindows, [now](const auto& entry) { return now - entry.second <= LongestHide; });
}

} // namespace fernhill
