#pragma once

#include "game/board_ui/orders/OrderSlots.h"
#include "game/board_ui/orders/OrdersPanelEntry.h"

namespace fernhill {

// Where the points of a collecting mission fly. No such mission runs yet: nobody shows the entry or fills it.
class UIMissionItem_Collect final : public OrdersPanelEntry {
public:
    explicit UIMissionItem_Collect(UIMergeTop& window);

    Ref<Node> GetTransform() const override { return m_card.GetObject(); }

    // The row scrolls to it first.
    void OnCollectMission(Position cell, Completion onComplete, Callback<> onStart);

    void ShowRewards(const std::vector<MergeReward>& rewards); // up to two

private:
    struct Card : UIBase {
        using UIBase::UIBase;

        Child<Image> m_imageRole{this, "m_imageRole"}, m_imageProgress{this, "m_imageProgress"};
        Child<Node> m_imageTarget{this, "m_imageTarget"};
        Child<Label> m_textScore{this, "m_textScore"};
        Child<Button> m_buttonMissionReward{this, "m_imageReward"};
        Child<Button> m_buttonFinish{this, "m_buttonFinish"}, m_buttonInfo{this, "m_buttonInfo"};
    };

    UIMergeTop& m_window;
    Card m_card;
    std::array<UIMergeTop::UIRewardItem, 2> rewardItems;
};

} // namespace fernhill
