#pragma once

#include "engine/scene/Tween.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "game/tile_match/pets/PetFrame.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// A won stage: the pet's bar grows, the rewards show, and the player goes on or back. All is credited already.
class UIStageFinish final : public UIWindow {
    std::string GetUIName() const override { return "UIStageFinish"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override { PlayAnimation(); }
    void OnPreHide() override;
    void OnBackKey() override;

    void OnClickContinue();
    void PlayAnimation();
    Tween FillBar(float to);
    void Refresh();

    PetFrame m_frame{this};
    Child<Node> m_levelUp{this, "LevelUp"};
    Children<UIRewardItemModule> m_rewardItems{this, "RewardItem_", 1, 3};
    Child<Button> m_buttonContinue{this, "m_buttonContinue"}, m_buttonBack{this, "m_buttonBack"};
};

} // namespace fernhill
