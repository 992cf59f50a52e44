/*
 * Adds the shop's rows to the developer panels: the total paid, pocket money, pass points, the
 * piggy bank and adverts. AddShopDevRows is the way in and hands the hub on to the two helpers. A
 * row holds its labels and a command that goes straight to the manager concerned, and may also
 * read a state back for display. Advert commands that can't be carried out throw a DevRefusal with
 * the reason.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/core/states/MapState.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/Install.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "services/ads/AdsAdapter.h"
#include "services/ads/AdsPlaySetting.h"
#include "services/purchase/PocketMoney.h"

namespace fernhill {

namespace {

using enum DevelopHub::Section;

void SetPurchaseTotal(const DevInput& input)
{
    // Text that is no number counts as 0.
    const float total = ParseFloat(input.texts[0]).value_or(0);
    DB::SetFloat("TotalPurchase", total);
    // The count is just 0 or 1: a total of 4.99 is stored with one purchase, a total of 0 with
    // none. LoadData comes after both writes so that GamePurchase can take up the new values.
    DB::SetInt("PurchaseCount", total != 0);
    GamePurchase::LoadData();
}

// GameApp::Ads stays null until the adverts have started, so the commands fetch the adapter here
// and get a refusal instead of a null pointer.
AdsAdapter& Ads()
{
    if (!GameApp::Ads)
        throw DevRefusal("The adverts have not started.");
    return *GameApp::Ads;
}

void TryAdvert(const std::string& logicPoint)
{
    // The point is tracked before its advert is asked for, the same order as in
    // ExemptAdsManager::TryShowInsert. The empty callback means that watching the advert credits
    // nothing here.
    Ads().TrackLogicPoint(logicPoint);
    if (!Ads().ShowAds(logicPoint, {}))
        throw DevRefusal("No advert can be shown now.");
}

void LogAdvertRules(const DevInput&)
{
    AdsPlaySetting& setting = AdsAdapter::Setting();
    // Each unit is looked up again by its logic point, so the log shows what GetUnit answers and
    // not the entry of the list.
    for (const AdLogicUnit& unit : setting.logicUnits)
        Log::Info("UIDevelop", ToObjectJson(*setting.GetUnit(unit.logicPoint)));
}

void ForceCardOffer(const DevInput& input)
{
    // The flag goes first because ExemptAdsManager::IsOpenAble reads it, and the offer's button is
    // shown by that answer.
    ExemptAdsManager::Instance->DevForceOpen = input.isOn;
    HudManager::Instance->RefreshExemptAdsCardBtn();
    if (input.isOn)
        MapState::TryLoadBundle();
}

void AddAdvertRows(DevelopHub& hub)
{
    // The state is read through a test of the pointer and shows as off before the adverts have
    // started; switching goes through Ads() and is refused then.
    hub.Add(Adverts, {.control = "ToggleAds",
                      .label = "Adverts are removed",
                      .kind = DevRow::Kind::Toggle,
                      .isOn = [] { return GameApp::Ads && GameApp::Ads->RemovedPopAds(); },
                      .command = [](auto& input) { input.isOn ? Ads().TagPurchase() : Ads().UnTagPurchase(); }});
    hub.Add(Adverts, {.control = "ToggleInsertAds",
                      .label = "Always offer the ad-free card",
                      .kind = DevRow::Kind::Toggle,
                      .isOn = [] { return ExemptAdsManager::Instance->DevForceOpen; },
                      .command = &ForceCardOffer,
                      .closes = true});
    hub.Add(Adverts, {.control = "ButtonAdsVideo", .label = "Rewarded video", .verb = "Show", .command = [](auto&) {
                          TryAdvert("VideoTest");
                      }});
    hub.Add(Adverts, {.control = "ButtonAdsInsert", .label = "Interstitial", .verb = "Show", .command = [](auto&) {
                          TryAdvert("InsertTest");
                      }});
    hub.Add(Adverts, {.control = "ButtonAdsLog", .label = "Rules in force", .verb = "Log", .command = &LogAdvertRules});
}

void AddFeatureRows(DevelopHub& hub)
{
    hub.Add(Features, {.control = "ButtonAddBPExp",
                       .label = "Pass points",
                       .verb = "Add",
                       .fields = {{"InputAddBPExp"}},
                       .command = [](auto& input) { BattlePassManager::Instance->OnGetExp(input.Number()); }});
    hub.Add(Features, {.control = "ButtonAddPiggy",
                       .label = "Piggy bank diamonds",
                       .verb = "Add",
                       .fields = {{"InputAddPiggy"}},
                       .command = [](auto& input) { PiggyBankManager::Instance->OnDev(input.Number()); },
                       .closes = true});
    hub.Add(Features, {.control = "ButtonResetPiggy",
                       .label = "Piggy bank",
                       .verb = "Reset",
                       .command = [](auto&) { PiggyBankManager::Instance->ResetData(); },
                       .closes = true});
}

} // namespace

void AddShopDevRows()
{
    // The hub is dereferenced at once, so it must exist before this call. The managers named in
    // the rows are looked up inside the lambdas, when a row is read or used.
    DevelopHub& hub = *DevelopHub::Instance;
    // The readout comes from GamePurchase and not from the text that was typed, so it shows what
    // LoadData has taken up.
    hub.Add(Player,
            {.control = "ButtonChangePurchase",
             .label = "Total paid",
             .verb = "Set",
             .fields = {{"InputPurchaseCount", "0.00"}},
             .readout = {"CurrentPurchaseCount", [] { return Format("{0:F2} USD", GamePurchase::TotalPurchase()); }},
             .command = &SetPurchaseTotal});
    hub.Add(Player, {.control = "ButtonAddPocketMoney",
                     .label = "Pocket money",
                     .verb = "Fill",
                     .readout = {"CurrentPocketMoney", [] { return PocketMoney::TextOf(PocketMoney::Balance()); }},
                     .command = [](auto&) { PocketMoney::Earn(PocketMoney::Limit); }});
    AddFeatureRows(hub);
    AddAdvertRows(hub);
}

} // namespace fernhill
