/*
 * Declares a window that binds a fixed grid of prefab nodes, ten level rows with four reward slots
 * each, and leaves it to OnPreShow to fill or hide them.
 */
#pragma once

#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindow.h"

#include <array>

namespace fernhill {

// All levels of a ball game with their prizes.
class UIBallRewardTip final : public UIWindow {
    std::string GetUIName() const override { return "UIBallRewardTip"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Label> m_textTitle{this, "m_textTitle"};
    Child<Image> m_imageBg{this, "m_imageBg"}, m_imageProgress{this, "m_imageProgress"};
    // Declared before the labels and the slots, which are looked up inside these rows and so need
    // them built first.
    Children<Node> m_levelItems{this, "LevelItem_", 1, 10};
    Children<Label> m_textLevels{m_levelItems, "TextLevel"};
    // The slot comes first and the level second: m_rewards[2][0] is the third reward of the first
    // level.
    std::array<Children<UIRewardItemModule>, 4> m_rewards{Children<UIRewardItemModule>{m_levelItems, "RewardItem_1"},
                                                          Children<UIRewardItemModule>{m_levelItems, "RewardItem_2"},
                                                          Children<UIRewardItemModule>{m_levelItems, "RewardItem_3"},
                                                          Children<UIRewardItemModule>{m_levelItems, "RewardItem_4"}};
};

} // namespace fernhill
