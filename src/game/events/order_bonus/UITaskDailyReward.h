#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Announces the happy hour, which starts when this window has gone.
class UITaskDailyReward final : public UIWindow {
    std::string GetUIName() const override { return "UITaskDailyReward"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnPreHide() override { m_touchBegin = {}; }
    void OnHideOver() override;
    void OnBackKey() override { CloseThis(); }

    void ShowTip();

    Child<Button> m_buttonTip{this, "m_buttonTip"}, m_buttonCollect{this, "m_buttonCollect"};
    Child<Label> m_textTime{this, "m_textTime"};
    Child<Node> m_panelTip{this, "m_panelTip"};

    Subscription m_touchBegin;
    float m_tipTime = 0; // seconds since the tip appeared
    bool m_isSeen = false;
};

} // namespace fernhill
