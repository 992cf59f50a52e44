#pragma once

#include "game/shop/market/DailyDealBoard.h"
#include "game/shop/market/FlashSalesBoard.h"
#include "game/shop/market/PaidGoods.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The shop: one list of the flash sale, the daily gifts, packages and diamond packs. Closing it leads to the starter
// gift once a day.
class UIShop final : public UIWindow {
public:
    void Refresh(bool extraView); // extraView: all packages instead of the first two
    void SetTop();                // also stops the list
    void ResetContent() { m_scroll->SetNormalizedPosition({0, 1}); }

    // --- Nobody uses this yet: for a lesson that begins when the shop is open.
    void SetShowOver(Callback<> callback) { onShowOver = std::move(callback); } // runs once, when it has opened

private:
    std::string GetUIName() const override { return "UIShop"; }
    void BeforeCreate() override;
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void OnBackKey() override;

    void CreateDiamondPacks();
    void CreatePackages();
    void RefreshPackages(bool extraView);
    void RefreshFlashSale();
    void OnShopRefresh() { Refresh(false); }
    void PlaceFreshGoods();

    Child<Button> closeBtn{this, "BtnClose"};
    Child<ScrollView> m_scroll{this, "ScrollView"};
    Child<Node> content{m_scroll, "Content"};
    Child<Node> m_freshGoods{this, "FreshGoods"}; // where the flash sale stands in two columns
    Child<Label> m_freshLater{this, "FreshLater"};
    Child<Node> m_flashSales{this, "FlashSales"}, m_dailyDeals{this, "DailyDeals"};
    Child<Node> packageDefaultPrefab{this, "PackageItem"}, moreOffersItem{this, "MoreOffersItem"};
    Child<Button> buttonExtra{this, "BtnMoreOffers"};
    Children<Node> m_diamondSlots{this, "DiamondItem", 1, DiamondPackView::MostPacks};

    std::optional<FlashSalesBoard> flashSaleBoard;
    std::optional<DailyDealBoard> dailyBoard;
    std::deque<PackageView> packageItems;
    std::deque<DiamondPackView> diamondItems;
    Callback<> onShowOver;
};

} // namespace fernhill
