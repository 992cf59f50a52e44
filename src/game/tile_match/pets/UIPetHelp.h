#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// A window whose whole content stands in its layout.
class PicturedHelp : public UIWindow {
    void OnCreate() override
    {
        m_buttonClose->OnClick([this] { OnBackKey(); });
    }
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonClose{this, "m_buttonClose"};
};

// How pets grow, in pictures.
class UIPetHelp final : public PicturedHelp {
    std::string GetUIName() const override { return "UIPetHelp"; }
};

} // namespace fernhill
