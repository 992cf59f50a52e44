#pragma once

#include "ui/UIWindow.h"

namespace fernhill {

// The start screen; its button leads onto the map.
class UILogin final : public UIWindow {
public:
    void OnLogin(); // once

private:
    Child<Button> m_loginBtn{this, "BtnLogin"};
    Child<Label> m_version{this, "Version"};

    std::string GetUIName() const override { return "UILogin"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnClickLogin();

    bool m_lock = false;
};

} // namespace fernhill
