#pragma once

#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/Child.h"

#include <span>

namespace fernhill {

class UIMergeTop;

// The parcel on an automatic order during the happy hour, with the time that is left. A tap opens the tip.
class TaskDailyReward final : public OrderCellEntry, public NamesChildren {
public:
    TaskDailyReward(UIMergeTop& window, Node& transform);

    void Refresh(const MergeTask::TaskItem& order) override;
    void PlayReward() override;
    void Update() override;

private:
    void Show(int index);
    void Hide();
    void ShowTip();

    UIMergeTop& m_window;
    Ref<Node> m_transform;
    Child<Image> m_imageIcon{this, "m_imageIcon"};
    Child<Button> m_button{this, "m_imageIcon"};
    Child<Label> m_textTime{this, "m_textTime"};
    int m_index = -1; // the reward index; -1 while hidden
};

// The bubble that lists what a parcel may hold. The next touch closes it.
class DailyRewardTip final : public OrdersPanelEntry, public NamesChildren {
public:
    explicit DailyRewardTip(Ref<Node> transform);

    Ref<Node> GetTransform() const override { return m_transform; }
    void Refresh() override { Hide(); }

    void Show(std::span<const MergeReward> rewards, const Node& anchor);
    void Hide() { m_transform->SetActive(false); }

private:
    void KeepOnScreen();

    Ref<Node> m_transform;
    Child<Node> m_content{this, "Content"};
    Children<UIRewardItemModule> m_rewardItems{this, "Item_", 1, 4};
    Subscription m_touchBegin;
};

} // namespace fernhill
