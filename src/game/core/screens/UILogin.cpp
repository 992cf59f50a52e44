#include "game/core/screens/UILogin.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "engine/device/Device.h"
#include "framework/app/GameApp.h"
#include "game/core/app/GameSession.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Localization.h"
#include "game/core/util/Util.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

void Tell(const std::string& text)
{
    GameSession::Instance->Hubs().tell.Run(text);
}

} // namespace

void UILogin::OnCreate()
{
    m_loginBtn->OnClick({this, &UILogin::OnClickLogin});
    m_languageBtn->OnClick([] { Tell(Localization::Get("UI_Login_OnlyLanguage")); });
    m_supportBtn->OnClick(&OnClickSupport);
    m_version->SetText(Format(Localization::Get("UI_Login_Version"), GameApp::Version()));
}

void UILogin::OnPreShow()
{
    AgileManager::Mode2("ShowLoginBtn", m_loginBtn->GetNode())->Play();
}

// Whoever helps the player has to know which game it is about.
void UILogin::OnClickSupport()
{
    ClipboardHelper::Copy(Format("Fernhill {0}, {1}", GameApp::Version(), GlobalVars::GetDeviceId()));
    Tell(Localization::Get("UI_Login_SupportCopied"));
}

// A waiting upgrade comes with the game, unless it would cost the player mobile data.
void UILogin::OnClickLogin()
{
    if (GameBundleManagerExtensions::HasUpgradeBundle()) {
        if (Device::Reachability() != Device::Network::Local)
            return;
        GameBundleManager::SetAgreeUpgrade(true);
    }
    OnLogin();
}

void UILogin::OnLogin()
{
    if (std::exchange(m_lock, true))
        return;
    Util::PlaySound("UILoginButton");
    ClosePop();
    GameApp::Instance->ChangeState(std::make_unique<MapState>());
}

} // namespace fernhill
