/*
 * Declares a window that keeps no copy of the player's values but reads them anew before it is
 * shown.
 */
#pragma once

#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The player's level, the experience towards the next one, and what that will bring.
class UIMergeLevel final : public UIWindow {
public:
    // Can also be called from outside to bring an open window up to date.
    void RefreshLevelBtn();

private:
    std::string GetUIName() const override { return "UIMergeLevel"; }
    void OnCreate() override;
    void OnPreShow() override { RefreshLevelBtn(); }
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonMask{this, "ButtonMask"}, m_buttonClose{this, "ButtonClose"};
    Child<Image> m_imageExp{this, "ImageExp"};
    Child<Node> m_progress{this, "Progress"};
    // Looked up below m_progress, which must stay declared first, as members are built in that
    // order.
    Child<Image> m_progressFill{m_progress, "Fill"};
    Child<Label> m_textExp{this, "TextExp"}, m_textLevel{this, "TextLevel"};
    Children<UIRewardItemModule> m_rewardItems{this, "Reward", 1, 3};
    Child<UIRewardItemModule> m_containerStoreItem{this, "Reward_ContainerStore"};
};

} // namespace fernhill
