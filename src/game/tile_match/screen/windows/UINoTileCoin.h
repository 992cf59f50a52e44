#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Says what tile coins are for and where they come from.
class UINoTileCoin final : public UIWindow {
    std::string GetUIName() const override { return "UINoTileCoin"; }
    void OnBackKey() override { CloseThis(); }
    void OnCreate() override
    {
        for (Button* const button : {m_buttonMask.Get(), m_buttonPlay.Get(), m_buttonClose.Get()})
            button->OnClick([this] { OnBackKey(); });
    }

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonPlay{this, "m_buttonPlay"};
    Child<Button> m_buttonClose{this, "m_buttonClose"};
};

} // namespace fernhill
