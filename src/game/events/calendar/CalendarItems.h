#pragma once

#include "engine/scene/ClipPlayer.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// The calendar's leaf for one step of the run.
class SevenRewardItem final : public UIBase {
public:
    SevenRewardItem(Ref<Node> root, int index);

    void Refresh();
    void HideRewards(); // they are in the reward window now
    void PlayStamp(Completion onComplete);
    size_t SlotCount() const { return m_rewards.size(); }
    Button& Leaf() const { return *m_leaf; } // works while it is lit

private:
    Child<Label> m_title{this, "TimeTitle"};
    Child<Node> m_adsTitle{this, "AdsTitle"}, m_effect{this, "Effect"}, m_hasGetReward{this, "HasGetReward"};
    Child<Image> m_bg{this, "Bg"};
    Child<Button> m_leaf{this, "Bg"};
    std::vector<Ref<UIRewardItemModule>> m_rewards;
    int m_index;
};

// One of the month's boxes, standing on the bar at its target.
class MonthRewardItem final : public UIBase {
public:
    MonthRewardItem(Ref<Node> root, int index);

    void Refresh();
    void PlayUnlock(Completion onComplete);
    Button& Box() const { return *m_box; }

private:
    Child<Button> m_box{this, "Box"};
    Child<Label> m_targetText{this, "targetText"};
    int m_index, m_target;
};

} // namespace fernhill
