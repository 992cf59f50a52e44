#pragma once

#include "cloud/social/TownKey.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Makes a town key or signs in with one, and shows the key of a player who is signed in. A sign-in goes on when the
// window is closed.
class UISaveProgress final : public UIWindow {
    std::string GetUIName() const override { return "UISaveProgress"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override { CloseThis(); }

    void RefreshView();
    void ShowPanel(const Node& panel);
    void OnClickGoogle();
    void OnClickSignIn();
    void OnClickCopy();
    void OnClickOtherKey();
    void SignIn(TownKey key, bool isTyped);
    void OnLoginSuccess();
    void OnLoginFail();
    static void Tell(std::string_view title, std::string_view tip);

    Child<Button> m_buttonClose{this, "ButtonClose"};
    Child<Node> m_panelLogin{this, "PanelLogin"}, m_panelLoading{this, "PanelLoading"};
    Child<Node> m_panelSuccess{this, "PanelSuccess"}, m_panelFailed{this, "PanelFailed"};
    Child<Button> m_buttonGoogle{this, "ButtonGoogle"}, m_buttonSignIn{this, "ButtonSignIn"};
    Child<TextField> m_keyField{this, "KeyField"};
    Child<Node> m_mistyped{this, "Mistyped"};
    Child<Label> m_keyText{this, "KeyText"}, m_promise{m_panelSuccess, "Body"};
    Child<Node> m_tick{m_panelSuccess, "Tick"};
    Child<Button> m_buttonCopy{this, "ButtonCopy"}, m_buttonOtherKey{this, "ButtonOtherKey"};
    Child<Button> m_buttonContinue{this, "ButtonContinue"}, m_buttonRetry{this, "ButtonRetry"};

    std::optional<TownKey> m_lastTried;
    bool m_isTyped = false; // else it was made here
};

} // namespace fernhill
