#pragma once

#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Shows the gift for coming back, and tells what has ended meanwhile. Every way of closing it claims the gift.
class UIReturnGift final : public UIWindow {
public:
    static constexpr int Slots = 5;

private:
    std::string GetUIName() const override { return "UIReturnGift"; }
    void BeforeCreate() override;
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    Child<Label> m_line{this, "Line"};
    Children<UIRewardItemModule> m_rewardItems{this, "Item_", 1, Slots};
    Child<Button> m_close{this, "ButtonClose"}, m_claim{this, "ButtonClaim"};
    std::vector<std::string> m_news; // names of what began anew; kept while another window covers this one
};

} // namespace fernhill
