#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// The start screen; its button leads onto the map.
class UILogin final : public UIWindow {
public:
    void OnLogin(); // later calls do nothing

private:
    Child<Button> m_loginBtn{this, "BtnLogin"};
    Child<Button> m_languageBtn{this, "BtnLanguage"};
    Child<Button> m_supportBtn{this, "BtnSupport"};
    Child<Label> m_version{this, "Version"};

    std::string GetUIName() const override { return "UILogin"; }
    void OnCreate() override;
    void OnPreShow() override;
    Task<> OnPreShowAsync() override;
    void OnBackKey() override {} // there is nowhere to go back to
    void OnClickLogin();
    void OpenFromHere(std::string_view window);

    bool m_lock = false;
};

} // namespace fernhill
