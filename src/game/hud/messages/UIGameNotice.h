#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// News that must be read: its button works only after five seconds. What the button does also closes the notice.
class UIGameNotice final : public UIWindow {
public:
    // --- Nobody uses this yet: for news about the game itself, as new terms or the end of a server.
    void SetData(std::string_view tips, Callback<> onSure);

private:
    std::string GetUIName() const override { return "UIGameNotice"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override { m_buttonSure->Click(); }
    void ShowWait();

    Child<Label> m_textTips{this, "TextTips"};
    Child<Button> m_buttonSure{this, "ButtonSure"};
    Child<Label> m_buttonText{this, "ButtonText"};

    Callback<> m_onSure;
    float m_duration = 0; // it has been read for so long
};

} // namespace fernhill
