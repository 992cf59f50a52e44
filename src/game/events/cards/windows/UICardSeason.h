#pragma once

#include "engine/canvas/Scrolling.h"
#include "game/events/cards/windows/CardView.h"
#include "ui/windows/UI.h"

namespace fernhill {

// The season: its groups with their progress, and the reward for the whole album. After that reward, closing the window
// offers to collect the album again.
class UICardSeason final : public UI {
    std::string GetUIName() const override { return "UICardSeason"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override;
    void OnScrollGroupCell(int index, Node& cell);
    void OpenGroup(int index);

    Child<Label> m_textTitle{this, "m_textTitle"}, m_textTime{this, "m_textTime"};
    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonHelp{this, "m_buttonHelp"}, m_buttonBox{this, "m_buttonBox"};
    Child<RecyclingList> m_groupListView{this, "GroupListView"};
    Child<Node> m_progress{this, "SeasonProgressBG"};
    Child<Image> m_imageProgress{m_progress, "m_imageProgress"};
    Child<Label> m_textProcess{m_progress, "m_textProcess"};
    Child<Node> m_panelReward{this, "m_panelReward"}, m_panelFinish{this, "m_panelFinish"};
    Children<UIRewardItemModule> m_rewardItems{this, "RewardItem_", 1, 4};
    Children<Image> m_pictures{this, "Picture_", 1, 3};
};

} // namespace fernhill
