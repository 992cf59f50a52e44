#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Sells the card that ends the adverts between scenes for some days.
class UIExemptAdsCard final : public UIWindow {
    std::string GetUIName() const override { return "UIExemptAdsCard"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_quitButton{this, "QuitButton"}, m_buyButton{this, "BuyButton"};
    Child<Label> m_price{this, "Text_now"}, m_tips{this, "TextTips"};
    Child<Node> m_rewardContent{this, "RewardContent"}, m_rewardTemplate{this, "rewardItem"};
    std::vector<Ref<Node>> m_items; // reused at every show
};

} // namespace fernhill
