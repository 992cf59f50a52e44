#include "game/core/app/MergeApp.h"

#include "game/core/device/MergeAudioController.h"
#include "game/core/player/GlobalVars.h"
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
    using State = UIWindowManager::UIWindowState;
    UIWindowAnimation::DefaultAnimation = "20211130022507960UIStage";
    windows.SetDefaultRenderCamera(GlobalVars::cameraUI);
    Services().Fill("Windows", [&windows] { windows.Update(); });

    const auto isReady = [this] { return CurentState() && CurentState()->IsComplete(); };
    windows.OnWindowStateValidate.SetAnswer(*this, [=](UIWindow&) { return isReady(); });
    windows.OnClickValidate.SetAnswer(*this, [this](UIWindow& window) { return !m_hubs.clickRefused.Any(window); });
    windows.OnValidateWindowBackKey.SetAnswer(
        *this, [=, this](UIWindow& window) { return isReady() && !m_hubs.backKeyRefused.Any(window); });
    windows.OnWindowButtonBeforeClick.Add(Callback<UIWindow&, Button&>(
        [](UIWindow&, Button&) { GameAudioManager::PlaySound(MergeAudioController::DefaultClickSound); }));
    windows.OnWindowStateChange.Add({*this, [this](UIWindow& window) {
                                         if (window.State() == State::Hiding)
                                             window.transform->SetScale(1);
                                         if (!IsPopUp(window))
                                             return;
                                         if (window.State() == State::Showing)
                                             m_hubs.popUpShowing.Run(window);
                                         else if (window.State() == State::Hiding)
                                             m_hubs.popUpHiding.Run(window);
                                     }});
}

} // namespace fernhill
