#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// The settings' way to help: the help centre, a field for reward codes, and the player's id.
class UIContactUs final : public UIWindow {
    Child<Button> m_buttonClose{this, "ButtonClose"}, m_buttonMask{this, "m_buttonMask"};
    Child<Button> m_buttonCenter{this, "BtEmail"}, m_buttonCode{this, "BtRewardCode"};
    Child<TextField> m_inputCode{this, "InputCode"};
    Child<Label> UID{this, "UserId"}; // shown only with an account
    Child<Button> UIDBtn{this, "UserId"};
    Child<Node> m_imageSupportDot{this, "m_imageSupportDot"};
    Child<Label> m_textSupportDot{this, "m_textSupportDot"};

    std::string GetUIName() const override { return "UIContactUs"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override { CloseThis(); }

    void RefreshSupportDot();
    static void OpenHelpCenter();
};

} // namespace fernhill
