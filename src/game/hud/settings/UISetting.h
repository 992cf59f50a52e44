/*
 * Declares the settings window, whose controls are bound to layout nodes by name. Showing it goes
 * through RefreshBtn, which is public so that other code can bring an open window up to date.
 */
#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Sound, music, vibration, the language, the way to support, and the version.
class UISetting final : public UIWindow {
public:
    void RefreshBtn();

private:
    std::string GetUIName() const override { return "UISetting"; }
    void OnCreate() override;
    void OnPreShow() override { RefreshBtn(); }
    void OnUpdate() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonClose{this, "m_buttonClose"}, m_buttonMask{this, "m_buttonMask"};
    Child<Button> m_languageBtn{this, "LanguageBtn"}, m_supportBtn{this, "SupportBtn"};
    Child<Button> m_buttonSaveProgress{this, "ButtonSaveProgress"};
    // Found under the save button, so it has to be declared after it: members are built in the
    // order of their declaration.
    Child<Label> m_saveProgressHint{m_buttonSaveProgress, "Hint"};
    Child<Label> m_textLanguage{this, "TextLanguage"};
    Child<Node> m_imageSupportDot{this, "m_imageSupportDot"};
    // Same node as m_versionText: one is its button, the other its label.
    Child<Button> m_devBtn{this, "VersionText"};
    Child<Label> m_versionText{this, "VersionText"};
};

} // namespace fernhill
