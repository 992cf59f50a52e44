#pragma once

#include "game/events/calendar/CalendarItems.h"
#include "game/events/calendar/RewardCalenderManager.h"
#include "game/hud/rewards/RewardTip.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The calendar's window. The close buttons sign in first when the player hasn't; the back key only closes. After a
// claim: the reward window, a stamp on the leaf, a flight to the sun, the bar, and a box when one is due.
class UIRewardCalender final : public UIWindow {
public:
    std::string GetUIName() const override { return "UIRewardCalender"; }

private:
    struct Showing : Object {}; // owns the steps after a claim, which end with it

    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnPreHide() override;
    void OnBackKey() override { CloseThis(); }

    void Refresh();
    void RefreshTotal(); // the sign-ins of the month
    void RefreshButtons();
    void SetClaimed(bool claimed); // its buttons go dark
    void ShowTips_Box(int index);

    // --- Claiming
    void OnClickClose();
    void OnClickAdvert();
    void OnClickLitDay(); // does what the button for it does
    void Claim(void (RewardCalenderManager::*claim)(Completion));
    void GetRewardAfter(bool fly);
    void FlyToSignIcon();
    void GrowProgress();
    void EndClaim();
    SevenRewardItem& SignedDay();

    // --- Boxes
    void OpenBox(int index);
    void FlyBox(const Node& box);
    void ShowBoxRewards();

    Child<Node> m_monthBoard{this, "MonthRewardBoard"};
    Children<Node> m_dayNodes{this, "RewardItem_", 0, RewardCalenderManager::RunDays};
    Children<Node> m_boxNodes{this, "Image_", 0, RewardCalenderManager::BoxCount};
    Child<Node> m_signImage{m_monthBoard, "SignImage"};
    Child<Image> m_process{this, "Process"};
    Child<Label> m_textTotal{this, "TextTotal"};
    Child<Button> m_claimBtn{this, "ClaimBtn"}, m_claimDoubleAdsBtn{this, "ClaimDoubleAdsBtn"};
    Child<Button> m_claimAdsBtn{this, "ClaimAdsBtn"};
    Child<Button> m_underBtn{this, "UnderBtn"}, m_buttonClose{this, "m_buttonClose"};
    Child<Node> m_textClaimTip{this, "TextClaimTip"}, m_tipsRoot{this, "TipsRoot"};

    std::deque<SevenRewardItem> m_days; // never moved
    std::deque<MonthRewardItem> m_boxes;
    std::optional<RewardTip> m_tip;
    std::optional<Showing> m_showing{std::in_place};
    bool m_claimed = false;     // a claim or a box is being shown
    bool m_clickClose = false;  // a close button started it
    bool m_showsSigned = false; // differs from the manager's answer once midnight has passed
};

} // namespace fernhill
