#pragma once

#include "game/events/bingo/BingoWindow.h"

namespace fernhill {

// Opens the week's event, and closes a finished one. Who leaves it finds the event behind its button.
class UIBingoStart final : public BingoWindow {
private:
    std::string GetUIName() const override { return "UIBingoStart"; }
    void Bind(Ref<Node> skin) override;
    void OnPreShow() override;
    void OnClickStart();
    void Leave();

    struct Skin : UIBase {
        using UIBase::UIBase;
        Child<Label> m_textTip{this, "m_textTip"}, m_textStart{this, "m_textStart"};
        Child<Button> m_buttonStart{this, "m_buttonStart"}, m_buttonClose{this, "m_buttonClose"};
    };
    std::optional<Skin> m_view;
};

} // namespace fernhill
