/*
 * Offers three ways into the support centre: general, offers and saves. The back button closes
 * this window, while the close button also clears the window stack first.
 */
#include "game/hud/support/UISupport.h"

#include "framework/states/StateUI.h"
#include "services/support/AIHelperSDK.h"

namespace fernhill {

void UISupport::OnCreate()
{
    m_buttonBack->OnClick({this, &UISupport::OnBackKey});
    m_buttonClose->OnClick([this] {
        Windows().ClearWindowStack();
        CloseThis();
    });
    m_buttonGeneral->OnClick([this] { Start(GameSDKManager::Get<AIHelperSDK>()->ShowGeneralCenter()); });
    // The entrance is a topic's name, which the local help centre turns into its tab; renaming a
    // topic in HelpAnswers means changing it here too.
    m_buttonRecharge->OnClick([this] { Start(GameSDKManager::Get<AIHelperSDK>()->ShowCenter("Offers")); });
    m_buttonAccount->OnClick([this] { Start(GameSDKManager::Get<AIHelperSDK>()->ShowCenter("Save")); });
}

void UISupport::OnBackKey()
{
    UIWindow::OnBackKey();
    CloseThis();
}

} // namespace fernhill
