/*
 * Connects the shop to the rest of the game by storing functions in hubs, so that other code can
 * open the window, count gifts or sell from the flash sale without knowing these classes.
 * InstallMarket does the general part and then passes the same hubs on to InstallFlashSales. The
 * stored functions look their managers up at each call instead of keeping pointers.
 */
#include "game/shop/market/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/shop/ShopLessons.h"
#include "game/shop/market/DailyRewardManager.h"
#include "game/shop/market/UIShop.h"
#include "game/shop/purchase/OpenOffer.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// The orders panel and the resource panel may ask before the manager exists.
const FlashSalesManager* ActiveSale()
{
    // A manager that exists but is not active counts as no sale, so the functions below need just
    // one check.
    const FlashSalesManager* const sale = FlashSalesManager::Instance.Get();
    return sale && sale->IsActive() ? sale : nullptr;
}

void InstallFlashSales(GameHubs& hubs)
{
    hubs.mapManagers.Fill("FlashSalesManager", &Build<FlashSalesManager>);
    hubs.save.Fill("FlashSalesManager", IfThere(&FlashSalesManager::SaveUserData));
    hubs.levelUp.Fill("FlashSalesManager", [](int) { IfThere (&FlashSalesManager::DetectActive)(); });
    HudHub::Instance->ShopTipIcon.Fill([] { return ActiveSale() ? ActiveSale()->GetTipIcon() : std::string(); });

    BoardScreenHub& screens = *BoardScreenHub::Instance;
    screens.FlashSalePrice.Fill([](int mergeId) {
        // The price goes out by value, since a slot pointer lasts only until the next refresh.
        // Without a sale or a matching slot the answer is nullopt.
        const FlashSalesManager::FlashItem* const item =
            ActiveSale() ? ActiveSale()->GetFlashItemById(mergeId) : nullptr;
        return item ? std::optional(item->price) : std::nullopt;
    });
    screens.FlashSaleHasGroupItem.Fill([](int mergeId) { return ActiveSale() && ActiveSale()->HasGroupItem(mergeId); });
    // Passes on the price that the player saw, so that Sell can refuse when the slot has changed
    // since.
    screens.SellFlashItem.Fill(
        [](int mergeId, int price) { return FlashSalesManager::Instance->Sell(mergeId, price); });
}

} // namespace

void InstallMarket(GameHubs& hubs)
{
    RegisterWindow<UIShop>();
    ContentHub::Instance->bundles.push_back({.names = {"ui/ui_shop"}, .withMap = Always(true), .autoLoadAtlas = false});
    RegisterKinds<IFtueTrigger, ftue::DailyRewardTrigger>();
    RegisterKinds<IFtueBehaviour, ftue::OpenShopView>();

    HudHub::Instance->open.Fill("UIShop", [] { Windows().Pop<UIShop>(); });
    hubs.offers.Fill("Shop", [](bool popSub, auto) { return OpenOffer<UIShop>(popSub); });
    hubs.startManagers.Fill("DailyRewardManager", &Build<DailyRewardManager>);
    HudHub::Instance->ShopDotCount.Fill([] {
        DailyRewardManager::Instance->CheckRewardState(); // midnight may have passed
        return DailyRewardManager::Instance->GetDailyRewardCount();
    });
    InstallFlashSales(hubs);
}

} // namespace fernhill
