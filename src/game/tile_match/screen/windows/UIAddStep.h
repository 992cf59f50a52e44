#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The offer when the tray is full: for diamonds three tiles move to the pass stacks. The only other way out is to
// give up.
class UIAddStep final : public UIWindow {
    std::string GetUIName() const override { return "UIAddStep"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnHideOver() override;
    void OnUpdate() override;
    void OnBackKey() override;

    void OnClickContinue();
    static int GetMoveTilesCount();

    Child<Button> m_buttonMask{this, "ButtonMask"}, m_giveUpBtn{this, "GiveUpBtn"}, m_continueBtn{this, "ContinueBtn"};
    Child<Label> m_continueText{m_continueBtn, "Text"}, m_cost{this, "AddStepCost"};
    bool m_addStep = false; // paid; the continue acts once the window has hidden
};

} // namespace fernhill
