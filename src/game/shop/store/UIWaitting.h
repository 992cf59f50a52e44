#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Covers the screen while a purchase runs. Show it before the order starts, with
// `Windows().Get<UIWaitting>()->ShowNormal()`, and hide it at every end, with `Windows().Hide<UIWaitting>()`.
class UIWaitting final : public UIWindow {
public:
    void ShowNormal();
    void MakeWayForStore(); // the store asks now: it shows nothing and only blocks touches

    // --- Nobody uses this yet: for a store that may never answer.
    void SetTimeOut(float seconds); // the cancel button comes after this time

private:
    std::string GetUIName() const override { return "UIWaitting"; }
    void OnCreate() override;
    void OnUpdate() override { UpdateTimeOut(); }
    void OnHideOver() override { m_timeOutTime = 0; }
    void UpdateTimeOut();
    void OnCancel();

    Child<Label> topMessage{this, "Msg"}, underMessage{this, "Msg_1"};
    Child<Node> normalBoard{this, "NormalBoard"};
    Child<Button> btnCancel{this, "CancelBtn"};
    double m_timeOutTime = 0; // real time; 0 while no time-out is armed
};

} // namespace fernhill
