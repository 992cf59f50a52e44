/*
 * Declares four small windows beside the jigsaw screen. None holds game state of its own: their
 * members are handles to controls found by name, and what they show is read from the manager, the
 * hubs and the texts when a window is about to appear. Closing buttons and the back key share
 * OnBackKey, so both ways out behave alike.
 */
#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Invites to the jigsaws, once a day.
class UIPuzzleStart final : public UIWindow {
    std::string GetUIName() const override { return "UIPuzzleStart"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonPlay{this, "m_buttonPlay"};
    // The strings name the nodes to look up, not the members: these two differ from their members'
    // names, so renaming a member leaves its string as it is.
    Child<Label> m_textTitle{this, "TextTitle"}, m_textTip{this, "Tip"};
};

// Says where more pieces come from, and leads there.
class UIGetMorePuzzle final : public UIWindow {
    std::string GetUIName() const override { return "UIGetMorePuzzle"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonPlay{this, "m_buttonPlay"};
    Child<Button> m_buttonMission{this, "m_buttonMission"}, m_buttonBattlePass{this, "m_buttonBattlePass"};
    Child<Button> m_buttonLittleGame{this, "m_buttonLittleGame"};
    Child<Image> m_imageLittleGame{this, "m_imageLittleGame"}, m_imageLittleGameEnergy{this, "m_imageLittleGameEnergy"};
    Child<Label> m_textLittleGameEnergy{this, "m_textLittleGameEnergy"};
};

// Sells hints, or gives them for an advert.
class UIGetPuzzleHelp final : public UIWindow {
    std::string GetUIName() const override { return "UIGetPuzzleHelp"; }
    void OnCreate() override;
    void OnPreShow() override;
    // Resets the flags that OnPreShow sets on the resource panel, which the jigsaw screen uses
    // too.
    void OnPreHide() override;
    void OnBackKey() override { CloseThis(); }

    void OnClickBuy();
    // Runs as the callback of ShowAds, so the hints come from here and not from the tap.
    void OnWatched();
    void CloseWithHints();

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonBuy{this, "m_buttonBuy"}, m_buttonAds{this, "m_buttonAds"};
    Child<Label> m_textPrice{this, "m_textPrice"}, m_textCount{this, "m_textCount"};
    Child<Label> m_textFreeCount{this, "m_textFreeCount"};
};

// The rules, in pictures.
class UIPuzzleHelp final : public UIWindow {
    std::string GetUIName() const override { return "UIPuzzleHelp"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonClose{this, "m_buttonClose"};
    Child<Label> m_textTitle{this, "m_textTitle"};
};

} // namespace fernhill
