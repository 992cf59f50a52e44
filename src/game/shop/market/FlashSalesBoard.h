#pragma once

#include "game/shop/market/FlashSalesManager.h"
#include "ui/windows/UIBase.h"

#include <deque>

namespace fernhill {

// The shop's board of the flash sale: its slots, its timer and the two ways to new goods.
class FlashSalesBoard final : public UIBase {
public:
    static constexpr int SlotCount = 6;

    explicit FlashSalesBoard(Ref<Node> node);

    void RefreshView();
    void OnUpdate() override;

private:
    class FlashSalesUIItem final : public UIBase {
    public:
        FlashSalesUIItem(Ref<Node> node, int index);
        void Refresh(); // hides it when the sale has no such slot

    private:
        void Buy();
        void ShowInfo() const;

        int m_index;
        FlashSalesManager::FlashItem m_item; // as it is shown
        Child<Image> inside{this, "B"}, icon{this, "Img"};
        Child<Button> buyBtn{this, "BuyBtn"}, infoBtn{this, "InfoBtn"};
        Child<Label> price{buyBtn, "Text"}, leftCount{this, "LeftCount"};
        Child<Node> soldOut{this, "SoldOut"};
    };

    void RefreshButtons();
    void OnRefresh();

    Children<Node> m_slots{this, "Item", 1, SlotCount};
    std::deque<FlashSalesUIItem> flashSaleUIItems;
    Child<Button> refreshBtn{this, "RefreshBtn"}, adsBtn{this, "RefreshAdsBtn"};
    Child<Node> refreshFree{refreshBtn, "RefreshFlashSaleFree"}, refreshCost{refreshBtn, "RefreshFlashSaleCost"};
    Child<Label> refreshTime{this, "TimeText"}, m_refreshPrice{refreshCost, "Text"};
};

} // namespace fernhill
