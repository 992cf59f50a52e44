#pragma once

#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Shows the gift for coming back. Every way of closing it claims the gift.
class UIReturnGift final : public UIWindow {
public:
    static constexpr int Slots = 5;

private:
    std::string GetUIName() const override { return "UIReturnGift"; }
    void BeforeCreate() override;
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    Children<UIRewardItemModule> m_rewardItems{this, "Item_", 1, Slots};
    Child<Button> m_close{this, "ButtonClose"}, m_claim{this, "ButtonClaim"};
};

} // namespace fernhill
