#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Asks before a stage is given up, and shows the tile coins that come back.
class UIGiveUp final : public UIWindow {
    std::string GetUIName() const override { return "UIGiveUp"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    void OnClickSure();

    Child<Button> underBtn{this, "UnderBtn"}, buttonClose{this, "ButtonClose"};
    Child<Button> continueBtn{this, "ContinueBtn"}, giveUpBtn{this, "GiveUpBtn"};
    Child<Label> m_textCoin{this, "m_textCoin"};
    Child<Node> m_imageCoin{this, "m_imageCoin"};
};

} // namespace fernhill
