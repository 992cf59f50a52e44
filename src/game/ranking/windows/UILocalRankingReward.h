#pragma once

#include "engine/scene/ClipPlayer.h"
#include "ui/effects/EffectManager.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The chest of a won place. It bursts open and makes room for the reward window, which shows what was credited; the
// player can't skip it.
class UILocalRankingReward final : public UIWindow {
public:
    void SetIcon(const std::string& icon); // the chest's picture

private:
    std::string GetUIName() const override { return "UILocalRankingReward"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnPreHide() override;
    void OnBackKey() override {}
    void Open();

    Child<Node> BigBox{this, "BigBox"}, TapToContinue{this, "TapToContinue"};
    Child<Image> DigBox01{this, "DigBox01"};
    Child<ClipPlayer> DigBox_Open{this, "DigBox_Open"};
    Child<Button> NextBtn{this, "NextBtn"};

    using Effect = std::shared_ptr<ParticleEffect>;
    Effect m_tapHint, m_glow, m_fireworks;
    bool m_isPlaying = false;
};

} // namespace fernhill
