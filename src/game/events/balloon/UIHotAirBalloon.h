#pragma once

#include "game/events/balloon/BalloonCargo.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The balloon's offer: its items for diamonds or, when they are cheap, for an advert, beside the order they are for.
class UIHotAirBalloon final : public UIWindow {
public:
    void SetItem(std::vector<int> id) { itemList = std::move(id); }
    int GetCost() const;

private:
    std::string GetUIName() const override { return "UIHotAirBalloon"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnHideOver() override;
    void OnBackKey() override { CloseThis(); }

    void ShowItems();
    void ShowOrder();
    void OnAds();
    void OnBuy();
    void OnWatched();
    void ShowReward();

    Child<Button> m_closeBtn{this, "ButtonClose"}, m_underBtn{this, "UnderBtn"};
    Child<Button> m_adsBtn{this, "AdsBtn"}, m_buyBtn{this, "BuyBtn"};
    Child<Label> m_costText{m_buyBtn, "Text"};
    Children<Node> m_items{this, "Item", 1, 3}; // one for a single item, two for a pair
    Children<Image> m_itemImgs{m_items, "ItemImg"};
    Children<Label> m_levelTexts{m_items, "levelText"};
    Child<Node> m_taskItem{this, "TaskItem"}, m_cardPlace{m_taskItem, "CardPlace"};
    BalloonCargo m_cargo{this};

    std::vector<int> itemList; // empty once the offer is taken
};

} // namespace fernhill
