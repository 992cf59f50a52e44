#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Tells that the store has a newer version, and leads there.
class UINewVersion final : public UIWindow {
    std::string GetUIName() const override { return "UINewVersion"; }
    void OnCreate() override;
    void OnBackKey() override { CloseThis(); }
    void OnClickUpdate();

    Child<Button> m_buttonUpdate{this, "m_buttonUpdate"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonOK{this, "ButtonOK"}; // in place of both, when the project names no store
};

// Links to the terms and the privacy policy. Where the GDPR applies, accepting is the consent for adverts and the
// window can also be closed without it.
class UIPrivacyPolicy final : public UIWindow {
public:
    // --- Nobody uses this yet: for a first start in countries with other terms.
    void SetPrivacyPolicy(bool isGdpr, std::string urlService, std::string urlPrivacy); // before it is shown

private:
    std::string GetUIName() const override { return "UIPrivacyPolicy"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;
    void OnClickAccept();

    Child<Button> buttonAccept{this, "ButtonAccept"}, buttonClose{this, "ButtonClose", Optional};
    Child<Button> buttonService{this, "ButtonService"}, buttonPrivacy{this, "ButtonPrivacy"};

    bool m_isGdpr = false;
    std::string m_urlService, m_urlPrivacy;
};

// Explains the platform's question about tracking before it is asked, and records the player's answer.
class UIIOSGoToTracking final : public UIWindow {
public:
    void GoToTracking(); // the prompt stays open below the platform's question

private:
    std::string GetUIName() const override { return "UIIOSGoToTracking"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonOK{this, "ButtonOK"}, m_buttonClose{this, "ButtonClose"}, m_buttonMask{this, "ButtonMask"};
};

} // namespace fernhill
