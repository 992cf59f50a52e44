/*
 * Connects the purchase code to the hubs: late orders go to ShopManager::OnSupplement, and the
 * ad-free card gets its window, table, bundle, HUD button and board entry. No window is opened
 * during installation; the hubs receive callbacks that read the player's state when they are
 * called. Both entry points note the purchase source and then share OpenAdsCard.
 */
#include "game/shop/purchase/Install.h"

#include "bundles/GameBundleManager.h"
#include "framework/states/StateUI.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/player/GlobalVars.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "game/shop/purchase/ShopManager.h"
#include "game/shop/purchase/UIExemptAdsCard.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

void OpenAdsCard()
{
    if (GameBundleManager::HasLoaded("ui/ui_exemptadscard")) // it may still be on its way
        Windows().Pop<UIExemptAdsCard>();
}

HudButton AdsCardButton()
{
    return {.visible = ExemptAdsManager::IsOpenAble(),
            .tap =
                [] {
                    // Noted before the window opens, because OrderOf in ShopManager.cpp falls back
                    // to this global when an offer names no source.
                    GlobalVars::PurchaseSource = "HUD";
                    OpenAdsCard();
                },
            .tick =
                [](Node&) {
                    if (!ExemptAdsManager::IsOpenAble())
                        HudManager::Instance->RefreshExemptAdsCardBtn();
                }};
}

} // namespace

void InstallPurchase()
{
    BootHub::Instance->purchases.Fill("ShopManager.OnSupplement", [](GameApp&) {
        GamePurchase::Instance->OnSupplement.Add(&ShopManager::OnSupplement);
    });

    RegisterWindow<UIExemptAdsCard>();
    const auto isNear = [] { return PlayerFacts::IsNear(ExemptAdsConfig::Instance->openLevel); };
    ContentHub& content = *ContentHub::Instance;
    content.AddTable<ExemptAdsConfig>();
    // Includes players who already have the card on offer, whom the level test alone could miss.
    const auto isNearOrOpen = [isNear] { return isNear() || ExemptAdsManager::IsOpenAble(); };
    content.bundles.push_back({.names = {"ui/ui_exemptadscard"}, .withMap = isNear, .soon = isNearOrOpen});

    // The function is stored, not its result, so the visibility can be worked out anew.
    HudHub::Instance->buttons["FreeCardBtn"] = &AdsCardButton;
    BoardScreenHub::Instance->IsAdsCardOffered.Fill(&ExemptAdsManager::IsOpenAble);
    BoardScreenHub::Instance->OpenAdsCard.Fill([] {
        GlobalVars::PurchaseSource = "PlayMerge";
        OpenAdsCard();
    });
}

} // namespace fernhill
