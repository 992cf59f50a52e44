#pragma once

#include "game/board_ui/bar/popups/NotePopUp.h"

// The small windows of the season pass that sell nothing.
namespace fernhill {

// After a season: credits what was not collected, as soon as the player sees it.
class UIBattlePassEnd final : public UIWindow {
    std::string GetUIName() const override { return "UIBattlePassEnd"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    Child<Button> btnCollect{this, "CollectBtn"};
};

// How the pass works.
class UIBattlePassInfo final : public NotePopUp {
public:
    UIBattlePassInfo() : NotePopUp("UIBattlePassInfo", {"BPUnderBtn"}) {}

private:
    void OnPreShow() override;

    Child<Node> m_continueObj{this, "BPContinue"};
    bool m_isBlinking = false;
};

// What the two tickets bring.
class UIBattlePassSuperTip final : public NotePopUp {
public:
    UIBattlePassSuperTip() : NotePopUp("UIBattlePassSuperTip", {"BPUnderBtn"}) {}
};

} // namespace fernhill
