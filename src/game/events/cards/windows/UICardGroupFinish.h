#pragma once

#include "engine/scene/ClipPlayer.h"
#include "game/events/cards/windows/CardFlowWindow.h"
#include "game/events/cards/windows/CardView.h"

namespace fernhill {

// A group is complete: shows its reward, which is credited by then, and lets it fly away.
class UICardGroupFinish final : public CardFlowWindow {
public:
    UICardGroupFinish() : CardFlowWindow(CardSeasonManager::Screen::GroupFinish) {}

private:
    std::string GetUIName() const override { return "UICardGroupFinish"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    bool RefreshView() override;
    void ShowGroup();
    void PlaySendRewards();

    Child<ClipPlayer> m_animation{this, "Stage"};
    Child<Button> m_buttonMask{this, "m_buttonMask"};
    Child<Image> m_imageIcon{this, "m_imageIcon"};
    Child<Label> m_textName{this, "m_textName"};
    Children<UIRewardItemModule> m_rewardItems{this, "RewardItem_", 1, 4};

    std::optional<CardSeasonConfig::CardGroup> m_group; // while its rewards are on show
    bool m_isPlaying = false;
};

} // namespace fernhill
