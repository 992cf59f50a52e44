#pragma once

#include "game/core/items/MergeReward.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Celebrates a new level and shows its rewards, which are credited already. It is a performance of the map: that ends
// when the last reward has arrived, or when the window is hidden without a tap.
class UILevelUp final : public UIWindow {
public:
    void ShowLevelUp(Completion onHideOver = {});    // one that still waits covers further levels
    void ShowOwed();                                 // if the game was closed before the last one was left
    std::vector<MergeReward> WaitingRewards() const; // not collected yet, also before the window opens

    // The top item of a producer group, as the level windows show a new slot of the container store; none for -1.
    static std::optional<MergeReward> ContainerStoreReward(int group);

private:
    std::string GetUIName() const override { return "UILevelUp"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnPreHide() override;
    void OnBackKey() override;

    void PopWhenFree(std::shared_ptr<Completion> onHideOver);
    void RefreshCards();
    void ArrangeRows();
    void PlayFanfare();
    void PLayRewardsEffect(Completion arrived);

    Child<Button> underBtn{this, "Board"}, m_buttonClaim{this, "ClaimText"};
    Child<Label> levelText{this, "TextLevel"};
    Child<ClipPlayer> m_aniNewRoot{this, "NewRoot"};
    Child<Node> m_items{this, "Items"};
    Children<Node> m_rows{this, "Row_", 0, 2};
    Children<Node> giftItems{this, "ItemObj_", 0, 7};
    Child<Node> m_containerStoreItem{this, "ItemObj_ContainerStore"};
    Child<Label> m_containerStoreName{m_containerStoreItem, "Name"};

    std::vector<MergeReward> m_rewards;
    std::vector<Ref<Node>> m_cards; // those that are shown
    Completion m_onPerformanceOver;
};

} // namespace fernhill
