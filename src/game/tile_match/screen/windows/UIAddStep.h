#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

class TileTray;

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

    void ShowTray(const TileTray& tray);
    void OnClickContinue();
    static int GetMoveTilesCount();

    Child<Button> m_buttonMask{this, "ButtonMask"}, m_giveUpBtn{this, "GiveUpBtn"}, m_continueBtn{this, "ContinueBtn"};
    Child<Label> m_continueText{m_continueBtn, "Text"}, m_cost{this, "AddStepCost"};
    Child<Node> m_lifted{this, "Lifted"}, m_tray{this, "Tray"}; // the tray as it will be after a continue
    Children<Node> m_liftedTiles{m_lifted, "Tile", 1, 3}, m_trayTiles{m_tray, "Tile", 4, 5};
    Children<Image> m_liftedFaces{m_liftedTiles, "Face"}, m_trayFaces{m_trayTiles, "Face"};
    bool m_addStep = false; // paid; the continue acts once the window has hidden
};

} // namespace fernhill
