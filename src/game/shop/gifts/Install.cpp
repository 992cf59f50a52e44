/*
 * Connects the four gifts to the game by filling named slots in its hubs. Each gets its window, an
 * offer that opens the window when its tests pass, and a HUD button described by a function, so
 * that visibility is worked out when asked. The energy and weekly gifts also have a manager built
 * at start and ticked on the map; the starter gift follows the map's start, level-ups and new days
 * instead. The handlers look their managers up when they run, because at install time these aren't
 * built yet.
 */
#include "game/shop/gifts/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/ShopHub.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/gifts/EnergyGiftManager.h"
#include "game/shop/gifts/EnergyGiftSettingData.h"
#include "game/shop/gifts/GiftWindows.h"
#include "game/shop/gifts/StartGiftManager.h"
#include "game/shop/gifts/WeeklyGiftManager.h"
#include "game/shop/purchase/OpenOffer.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// WeeklyGiftButton puts the gift type's number in {0}, so type 1 gives h_scissorgift_icon1. A new
// type needs a picture and a place in this range.
const NameFamily WeeklyIcons{NameFamily::Picture, "h_scissorgift_icon{0}", NameFamily::Numbers(0, 2)};

using WeeklyGift = WeeklyGiftManager::WeeklyGift;

// Turns opening a window type into a plain function without arguments or result, whose address a
// button can take as its tap.
template <class Window>
void PopUp()
{
    Windows().Pop<Window>();
}

void StartStarterCountDown()
{
    // Tried when the map's managers start and at each level-up, since the gift may become active
    // at either; while it isn't, nothing is started.
    if (StartGiftManager::IsActive())
        StartGiftManager::StartCountDown();
}

// Also refreshes the town's buttons, which appear at a certain level.
void OnLevelUp(int /*level*/)
{
    StartStarterCountDown();
    // A level-up can come while there is no HUD. The countdown above has been dealt with by then,
    // whether or not there are buttons to refresh.
    if (!HudManager::Instance)
        return;
    HudManager::Instance->RefreshButton("StartGiftBtn");
    HudManager::Instance->RefreshButton("EnergyGiftBtn");
    HudManager::Instance->RefreshButton("WeeklyGiftBtn");
}

// A late order of a gift that comes every day doesn't count as today's.
void CountNothing(const std::string& /*source*/, int64_t /*offerEnd*/) {}

void InstallStarterGift(GameHubs& hubs)
{
    RegisterWindow<UIStarterGift>();
    hubs.mapManagers.Fill("StartGiftManager", [](GameSession&) { StartStarterCountDown(); });
    hubs.levelUp.Fill("StartGiftManager", &OnLevelUp);
    hubs.newDay.Fill("StartGiftManager", [](int) { StartGiftManager::PredayLogic(); });
    // The condition is a function, so it is evaluated when asked and not at install: once the gift
    // is closed, its art no longer comes with the map.
    ContentHub::Instance->bundles.push_back(
        {.names = {"ui/ui_startergift"}, .withMap = [] { return !StartGiftManager::Closed(); }});
    // The order of the tests matters: OpenOffer acts, so it comes last, and a gift that can't be
    // bought or paid for opens nothing. The result tells the caller whether an offer came up.
    hubs.offers.Fill("StarterGift", [](bool popSub, auto canPay) {
        return StartGiftManager::CanBuy() && canPay(StartGiftSettingData::Instance->purchaseId) &&
               OpenOffer<UIStarterGift>(popSub);
    });
    // The key is the purchase source, StartGift, not the offer's name, StarterGift. Unlike the
    // daily gifts, a late order counts here: it marks the gift as bought.
    ShopHub::Instance->supplementBySource["StartGift"] = [](auto&&...) { StartGiftManager::MarkAsBought(); };
    HudHub::Instance->buttons["StartGiftBtn"] = [] {
        return HudButton{.visible = StartGiftManager::CanBuy(), .tap = &PopUp<UIStarterGift>};
    };
}

void InstallNoviceGift(GameHubs& hubs)
{
    RegisterWindow<UINoviceGift>();
    hubs.offers.Fill("NoviceGift", [](bool popSub, auto canPay) { // ShopPopManager tests the limit
        return canPay(ShopSettingData::Instance->noviceGiftItem.purchaseCode) && OpenOffer<UINoviceGift>(popSub);
    });
    HudHub::Instance->buttons["NoviceGiftBtn"] = [] {
        // A true LimitCheck hides the button, hence the negation.
        return HudButton{.visible = !ShopSettingData::Instance->noviceGiftItem.LimitCheck(),
                         .tap = &PopUp<UINoviceGift>};
    };
}

void InstallEnergyGift(GameHubs& hubs)
{
    RegisterWindow<UIEnergyGift>();
    ContentHub::Instance->AddTable<EnergyGiftSettingData>();
    ContentHub::Instance->bundles.push_back({.names = {"ui/ui_energygift"}, .withMap = Always(true)});
    hubs.startManagers.Fill("EnergyGiftManager", &Build<EnergyGiftManager>);
    // This tick carries the daily reset of the purchase count, so without it a used-up gift would
    // not come back by itself.
    hubs.mapTick.Fill("EnergyGiftManager", IfThere(&EnergyGiftManager::OnUpdate));
    hubs.offers.Fill("EnergyGift", [](bool, auto canPay) {
        // The caller's popSub is ignored; this offer passes false in any case.
        return EnergyGiftManager::CanBuy() && canPay(EnergyGiftSettingData::Instance->purchaseId) &&
               OpenOffer<UIEnergyGift>(false);
    });
    ShopHub::Instance->supplementBySource["EnergyGift"] = &CountNothing;
    HudHub::Instance->buttons["EnergyGiftBtn"] = [] {
        return HudButton{.visible = EnergyGiftManager::CanBuy(),
                         .countdown = &EnergyGiftManager::GetTimeStr,
                         .tap = &PopUp<UIEnergyGift>};
    };
}

HudButton WeeklyGiftButton()
{
    const WeeklyGiftManager& weekly = *WeeklyGiftManager::Instance;
    // Has to come first, because the icon below reads the current gift, which must exist for that.
    if (!weekly.IsOffered())
        return {};
    // The countdown and the tap fetch the manager again instead of capturing the local reference,
    // as they are called after this function has returned.
    return {.visible = true,
            .icon = WeeklyIcons(int(weekly.CurrentGift()->type)),
            .countdown = [] { return WeeklyGiftManager::Instance->GetTimeStr(); },
            .tap = [] { WeeklyGiftManager::Instance->PopWindow(false); }};
}

void InstallWeeklyGift(GameHubs& hubs)
{
    RegisterWindow<UIRefillGift>();
    RegisterWindow<UIScissorGift>();
    RegisterWindow<UIMixGift>();
    ContentHub::Instance->bundles.push_back({.names = {"ui/ui_weeklygift"}, .withMap = Always(true)});
    hubs.startManagers.Fill("WeeklyGiftManager", &Build<WeeklyGiftManager>);
    hubs.mapTick.Fill("WeeklyGiftManager", IfThere(&WeeklyGiftManager::OnUpdate));
    hubs.offers.Fill("WeeklyGift", [](bool popSub, auto canPay) {
        const WeeklyGiftManager& weekly = *WeeklyGiftManager::Instance;
        if (!weekly.IsOffered() || !canPay(weekly.CurrentGift()->purchaseId))
            return false;
        // The manager picks which of the three windows to open, so OpenOffer with its fixed window
        // type doesn't fit, and the success is reported by hand.
        weekly.PopWindow(popSub);
        return true;
    });
    // The sources are the names of the enum values, so renaming a value also changes the key its
    // late orders are found under.
    for (const auto kind : {WeeklyGift::RefillGift, WeeklyGift::ScissorGift, WeeklyGift::MixGift})
        ShopHub::Instance->supplementBySource[std::string(EnumName(kind))] = &CountNothing;
    HudHub::Instance->buttons["WeeklyGiftBtn"] = &WeeklyGiftButton;
}

} // namespace

void InstallGifts(GameHubs& hubs)
{
    InstallStarterGift(hubs);
    InstallNoviceGift(hubs);
    InstallEnergyGift(hubs);
    InstallWeeklyGift(hubs);
}

} // namespace fernhill
