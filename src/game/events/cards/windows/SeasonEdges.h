#pragma once

#include "ui/windows/UI.h"

namespace fernhill {

// Small windows at the edges of a card season.

// Once for a player: the cards are here, and the first package lies in the gift area.
class UICardSeasonUnlock final : public UI {
    std::string GetUIName() const override { return "UICardSeasonUnlock"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonOK{this, "m_buttonOK"};
};

// Once a season.
class UICardSeasonStart final : public UI {
    std::string GetUIName() const override { return "UICardSeasonStart"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override { CloseThis(); }
    static void OpenSeason();

    Child<Label> m_textTitle{this, "m_textTitle"}, m_textTime{this, "m_textTime"};
    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonHelp{this, "m_buttonHelp"}, m_buttonOpen{this, "m_buttonOpen"};
    Children<Image> m_pictures{this, "Picture_", 1, 3}; // some of its groups
};

// The player's season is over. Closing it settles the season.
class UICardSeasonEnd final : public UI {
    std::string GetUIName() const override { return "UICardSeasonEnd"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override;

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Children<Image> m_pictures{this, "Picture_", 1, 3};
};

} // namespace fernhill
