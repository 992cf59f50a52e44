/*
 * Declares the window for the selected pet. It holds only views of its layout; levels, rewards and
 * claims stay in PetManager, so each refresh reads them from there.
 */
#pragma once

#include "engine/canvas/Controls.h"
#include "engine/canvas/Scrolling.h"
#include "game/tile_match/pets/PetFrame.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The selected pet with the rewards of its levels, and the way into its next stage.
class UIPetInfo final : public UIWindow {
    // Defined in the source file, which keeps the reward slots' header out of this one.
    struct UILevelCell;

    std::string GetUIName() const override { return "UIPetInfo"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    static void OnClickHead();
    void OnClickChallenge();
    void OnClickClaim(int level);
    // Fills a cell for the row at this index, which stands for level index + 1.
    void OnScrollCell(int index, Node& cell);
    void RefreshRewardRedDot();

    PetFrame m_frame{this};
    Child<Button> m_buttonClose{this, "m_buttonClose"}, m_buttonMask{this, "m_buttonMask"};
    Child<Button> m_buttonHead{this, "m_buttonHead"}, m_buttonHelp{this, "m_buttonHelp"};
    Child<Button> m_buttonChallenge{this, "m_buttonChallenge"};
    Child<Node> m_imagePetRedDot{this, "m_imagePetRedDot"}, m_imageTileRedDot{this, "m_imageTileRedDot"};
    Child<Node> m_grown{this, "Grown"};
    Child<RecyclingList> m_rewardListView{this, "RewardListView"};
};

} // namespace fernhill
