#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// The start screen's way to help: one button for each topic of the help centre.
class UISupport final : public UIWindow {
    Child<Button> m_buttonBack{this, "ButtonBack"}, m_buttonClose{this, "ButtonClose"};
    Child<Button> m_buttonGeneral{this, "ButtonGeneral"};
    Child<Button> m_buttonRecharge{this, "ButtonRecharge"};
    Child<Button> m_buttonAccount{this, "ButtonAccount"};

    std::string GetUIName() const override { return "UISupport"; }
    void OnCreate() override;
    void OnBackKey() override;
};

} // namespace fernhill
