#pragma once

#include "engine/canvas/Controls.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// One reward in any window: its picture, its count, and a tip button where the picture doesn't tell what is inside.
// Layouts use the style `reward item`; each of the three parts may be missing.
class UIRewardItemModule final : public Component {
public:
    void Refresh(const MergeReward& reward); // also switches it on
    void SetActive(bool active) { GetNode().SetActive(active); }
    const MergeReward& GetReward() const { return m_reward; }
    void OnClickTip();

    Ref<Image> imageIcon;
    Ref<Label> textCount;
    Ref<Button> buttonCardTip;
    Vec2 offset{0, 100}; // from here to the tip

private:
    COMPONENT(UIRewardItemModule, Component, imageIcon, textCount, buttonCardTip, offset)
    void OnCreate() override;

    MergeReward m_reward;
};

} // namespace fernhill
