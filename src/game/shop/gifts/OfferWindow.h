#pragma once

#include "game/core/items/MergeReward.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindow.h"

#include <optional>

namespace fernhill {

// The window of a pack that is sold for money: its rewards, price, discount and time left. A subclass names the parts
// of its layout (styles in content/styles/offers.yaml) and says what is on offer.
class OfferWindow : public UIWindow {
protected:
    // Child names. An empty one: the layout has no such part.
    struct Parts {
        std::string close = "ButtonClose";
        int firstSlot = 0, slotCount = 0; // "Item_" and a number
        std::string diamonds, energy;     // texts that count these rewards; the slots then take only items
        std::string cost = "Cost";        // the price without a discount
        std::string time = "TimeText", available = "AvailableText";
        bool hasDiscount = true; // "Tag", "DiscountText", "DiscountItem", "TextReal" and "TextFake"
    };

    struct Goods {
        std::vector<MergeReward> rewards;
        int purchaseCode = 0;
        std::optional<float> discountPercent; // the share of the full price that is charged
        int left = 1, limit = 1;              // purchases today
    };

    explicit OfferWindow(const Parts& parts);

    virtual Goods GetGoods() const = 0; // asked at every show
    virtual std::string GetTimeStr() const { return {}; }
    virtual void OnBuy() = 0;

    void OnPreShow() override;
    void OnUpdate() override;

private:
    void OnCreate() override;
    void OnPreHide() override;
    void OnBackKey() override { CloseThis(); }

    void ShowRewards(const std::vector<MergeReward>& rewards);
    void ShowPrice(const Goods& goods);

    Child<Button> m_underBtn{this, "UnderBtn"}, m_buyBtn{this, "BuyBtn"}, m_closeBtn;
    Children<UIRewardItemModule> m_slots;
    Child<Label> m_diamondText, m_heartText, m_costText, m_timeText, m_availableText;
    Child<Node> m_normalItem, m_tag, m_discountItem;
    Child<Label> m_discountText, m_realCostText, m_fakeCostText;
};

} // namespace fernhill
