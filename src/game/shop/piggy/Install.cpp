/*
 * Connects the piggy bank to the rest of the game by filling slots of the hubs with its functions.
 * InstallPiggyBank registers the windows, the settings table, the bundle and the manager's hooks,
 * then leaves the slots of the board to JoinBoard. The handlers written here look up the manager
 * when they are called, not when they are installed.
 */
#include "game/shop/piggy/Install.h"

#include "framework/states/StateUI.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/ShopHub.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "game/shop/piggy/PiggyWindows.h"
#include "game/shop/piggy/UIPiggyBankItem.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

PiggyBankManager& Bank()
{
    return *PiggyBankManager::Instance;
}

void JoinBoard()
{
    // Stars that come in while the bank is inactive are not passed on to it.
    BoardHub::Instance->OnOrderStars.Add([](int stars) {
        if (PiggyBankManager::IsActive())
            Bank().OnGetStar(stars);
    });
    BoardHub::Instance->OnDiamondsShort.Fill(&PiggyBankManager::ResetPopFull);

    BoardScreenHub& screen = *BoardScreenHub::Instance;
    screen.sideEntries.Fill("PiggyBank", [](UIMergeTop& panel) { return std::make_shared<UIPiggyBankItem>(panel); });
    screen.IsPiggyBankActive.Fill(&PiggyBankManager::IsActive);
    screen.FillPiggyBank.Fill([](Completion done) {
        UIMergeTop::Existing()->GetEntry<UIPiggyBankItem>("PiggyBank")->OnCollectPiggyStart(std::move(done));
    });
    // A refresh can be asked for when no board panel exists, and then there is nothing to redraw.
    HudHub::Instance->RefreshPiggyBank.Fill([] {
        if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
            panel->RefreshEntry("PiggyBank");
    });
}

// Progress and icon are taken at the time of the call, while the countdown is a function and stays
// current afterwards. A bank that can't show gives a default HudButton.
HudButton GetHudButton()
{
    if (!PiggyBankManager::CanShow())
        return {};
    return {.visible = true,
            .progress = Bank().CurProgress(),
            .icon = PiggyBankManager::GetPigIcon(Bank().CurrentLevel()),
            .countdown = [] { return Bank().GetTimeLeft(); },
            .tap = [] { Windows().Pop<UIPiggyBank>(); }};
}

// Returns whether a window was opened. The checks run from left to right, so canPay is asked last,
// with the purchase id of a bank that is for sale.
bool OfferPig(bool popSub, bool (*canPay)(int))
{
    if (!PiggyBankManager::CanShow() || !Bank().IsForSale() || !canPay(Bank().CurPurchaseId()))
        return false;
    popSub ? Windows().PopSub<UIPiggyBank>() : Windows().Pop<UIPiggyBank>();
    return true;
}

} // namespace

void InstallPiggyBank(GameHubs& hubs)
{
    RegisterWindow<UIPiggyBank>();
    RegisterWindow<UIPiggyBankInfo>();
    RegisterWindow<UIPiggyBankFull>();
    RegisterWindow<UIPiggyBankUpgrade>();

    // Reads OpenLevel when asked, not here, because the settings table is registered further down.
    const auto isNear = [] { return PlayerFacts::IsNear(PiggyBankSettingData::Instance->OpenLevel); };
    ContentHub& content = *ContentHub::Instance;
    content.AddTable<PiggyBankSettingData>();
    content.bundles.push_back({.names = {"ui/ui_piggybank"}, .withMap = &PiggyBankManager::IsActive, .soon = isNear});

    hubs.startManagers.Fill("PiggyBankManager", Build<PiggyBankManager>);
    hubs.mapTick.Fill("PiggyBankManager", IfThere(&PiggyBankManager::OnUpdate));
    // The number that comes with a new day is ignored, as the daily logic takes none.
    hubs.newDay.Fill("PiggyBankManager", [](int) { PiggyBankManager::PerDayLogic(); });
    hubs.offers.Fill("PiggyBank", &OfferPig);
    HudHub::Instance->buttons["PiggyBankBtn"] = &GetHudButton;
    ShopHub::Instance->supplement.Fill("PiggyBank", IfThere(&PiggyBankManager::Supplement));
    JoinBoard();
}

} // namespace fernhill
