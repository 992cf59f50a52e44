#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Tells where stars come from, and leads to the board.
class UINoStar final : public UIWindow {
    std::string GetUIName() const override { return "UINoStar"; }
    void OnCreate() override;
    void OnBackKey() override { ClosePop(); }

    Child<Button> m_underBtn{this, "UnderBtn"}, m_closeBtn{this, "CloseBtn"};
    Child<Button> m_playBtn{this, "PlayBtn"};
};

} // namespace fernhill
