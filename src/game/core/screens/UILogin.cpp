#include "game/core/screens/UILogin.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "engine/device/Device.h"
#include "framework/app/GameApp.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/wiring/MessageCenter.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Localization.h"
#include "ui/animation/AgileManager.h"
#include "ui/widgets/pictures/StartPicture.h"

namespace fernhill {

void UILogin::OnCreate()
{
    m_loginBtn->OnClick({this, &UILogin::OnClickLogin});
    m_languageBtn->OnClick([this] { OpenFromHere("UIChangeLanguage"); });
    m_supportBtn->OnClick([this] { OpenFromHere("UISupport"); });

    const Callback<> showVersion(
        this, [this] { m_version->SetText(Format(Localization::Get("UI_Login_Version"), GameApp::Version())); });
    showVersion();
    MessageCenter::AddListener(GameMessage::ON_LANGUAGE_CHANGE, showVersion);
}

void UILogin::OnPreShow()
{
    if (ShowMode() != WindowMode::Normal)
        AgileManager::Mode2("ShowLoginBtn", m_loginBtn->GetNode())->Play();
}

// By now the clips have started.
Task<> UILogin::OnPreShowAsync()
{
    KeepSailsTurning(transform);
    co_return;
}

// As a pop-up this screen would give way to the other window, so it becomes a plain window first.
void UILogin::OpenFromHere(std::string_view window)
{
    if (ShowMode() != WindowMode::Normal) {
        Hide(false); // so that it doesn't fade out
        CloseThis();
        UIWindowManager::Instance->ShowWithoutAnim<UILogin>();
    }
    HudHub::Instance->open[window]();
}

// A waiting upgrade comes with the game, unless it would cost the player mobile data. Without a network, the game
// starts with the content at hand.
void UILogin::OnClickLogin()
{
    if (GameBundleManagerExtensions::HasUpgradeBundle()) {
        if (Device::Reachability() == Device::Network::Carrier)
            return;
        GameBundleManager::SetAgreeUpgrade(true);
    }
    OnLogin();
}

void UILogin::OnLogin()
{
    if (std::exchange(m_lock, true))
        return;
    GameAudioManager::PlaySound("UILoginButton");
    CloseThis();
    GameApp::Instance->ChangeState(std::make_unique<MapState>());
}

} // namespace fernhill
