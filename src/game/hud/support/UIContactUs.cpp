/*
 * Runs the contact window, which offers the help centre, a field for codes and the player's id.
 * What is typed goes unchanged to RewardCodes, which does the checking and shows the result. The
 * id and the count of unread messages are read anew before the window shows.
 */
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
    m_buttonCenter->OnClick(&OpenHelpCenter);
    m_buttonCode->OnClick([this] { RewardCodes::Instance->Enter(m_inputCode->Text()); });
    UIDBtn->OnClick(&CopyUserId);
    m_inputCode->SetPlaceholder(Localization::Get("UIContactUs_CodeField"));
}

void UIContactUs::OnPreShow()
{
    const std::string userId = GameApp::Instance->Cloud().GetUserId();
    SetActive(UID, !userId.empty());
    UID->SetText("UID:" + userId);
    RefreshSupportDot();
}

void UIContactUs::OnUpdate()
{
    // Asked on each update, since the backend's answer can arrive at any time; the button comes
    // back without an event from RewardCodes.
    m_buttonCode->SetInteractable(!RewardCodes::Instance->IsWaiting());
}

void UIContactUs::RefreshSupportDot()
{
    const int unread = Support().GetUnReadMessageCount();
    m_imageSupportDot->SetActive(unread > 0);
    m_textSupportDot->SetText(ToText(unread));
}

void UIContactUs::OpenHelpCenter()
{
    // Opening the centre counts as having read the messages, so the count is cleared first.
    Support().ClearUnReadMessageCount();
    Support().ShowGeneralCenter().Forget("UIContactUs");
}

} // namespace fernhill
