#include "game/hud/support/UIContactUs.h"

#include "framework/app/GameApp.h"
#include "framework/states/StateUI.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/hud/support/RewardCodes.h"
#include "services/support/AIHelperSDK.h"

namespace fernhill {

namespace {

AIHelperSDK& Support()
{
    return *GameSDKManager::Get<AIHelperSDK>();
}

void CopyUserId()
{
    Tip::Show("Copy_Success");
    ClipboardHelper::Copy(GameApp::Instance->Cloud().GetUserId());
}

} // namespace

void UIContactUs::OnCreate()
{
    m_buttonClose->OnClick([this] { CloseThis(); });
    m_buttonMask->OnClick([this] { CloseThis(); });
    m_buttonCenter->OnClick({this, &UIContactUs::OnSupportCenter});
    m_buttonCode->OnClick([this] { RewardCodes::Instance->Enter(m_inputCode->Text()); });
    UIDBtn->OnClick(&CopyUserId);
    m_inputCode->SetPlaceholder(Localization::Get("UIContactUs_CodeField"));
}

// Without a backend there are neither ids nor reward codes. Developers type their hidden codes there.
void UIContactUs::OnPreShow()
{
    const Backend& backend = GameApp::Instance->Cloud();
    UID->SetText("UID:" + backend.GetUserId());
    UID->GetNode().SetActive(backend.IsConfigured());
    m_codes->SetActive(backend.IsConfigured() || GameApp::DevelopMode());
    RefreshSupportDot();
}

void UIContactUs::OnUpdate()
{
    m_buttonCode->SetInteractable(!RewardCodes::Instance->IsWaiting());
}

void UIContactUs::RefreshSupportDot()
{
    const int unread = Support().GetUnReadMessageCount();
    m_imageSupportDot->SetActive(unread > 0);
    m_textSupportDot->SetText(ToText(unread));
}

void UIContactUs::OnSupportCenter()
{
    Support().ClearUnReadMessageCount();
    Start(Support().ShowGeneralCenter());
}

} // namespace fernhill
