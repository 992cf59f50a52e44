/*
 * Plugs the season pass into the rest of the game. InstallPass registers its windows and lesson
 * kinds, has the manager built, ticked and told of new days, and fills the hubs' slots with
 * callbacks. Other systems then reach the pass through those slots: the board asks for drops and
 * adds exp, the HUD asks for its button, and the shop and the rewards deliver tickets. The
 * callbacks look up the manager when they run, not when they are installed.
 */
#include "game/shop/pass/Install.h"

#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/app/hubs/ShopHub.h"
#include "game/core/items/ItemIds.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/ActivityManager.h"
#include "game/shop/pass/PassCheck.h"
#include "game/shop/pass/PassDrops.h"
#include "game/shop/pass/PassLesson.h"
#include "game/shop/pass/PassNotices.h"
#include "game/shop/pass/TicketWindows.h"
#include "game/shop/pass/UIBattlePass.h"
#include "game/shop/pass/UIBattlePassItem.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

using Ticket = BattlePassManager::Ticket;

// Dereferences the instance without a check, so call it only where the manager exists, as it does
// once IsActive() has returned true.
BattlePassManager& Pass()
{
    return *BattlePassManager::Instance;
}

// Also false once the last level is reached, which stops both the drops and the exp from the
// board.
bool TakesExp()
{
    return BattlePassManager::IsActive() && !Pass().FinishPass();
}

// Every other season drops rosettes in place of the show prizes that the table names.
int ItemOfSeason(int itemId)
{
    // The distance between the two item groups, as an id offset. Adding it changes the group and
    // keeps the item's place within it.
    constexpr int ToRosettes = MergeDataManager::GetMergeId(ItemGroups::SecondPassItem - ItemGroups::PassItem, 0);
    const Period season = ActivityManager::Instance->GetRun(ActivityIdentifier::BattlePass);
    // Divides the start by the season's length and takes the parity, which flips when the next run
    // starts one length later. With 30-day seasons, a start on day 90 gives 3, so rosettes, and
    // one on day 120 gives 4, so show prizes. The max avoids a division by zero for a run without
    // length.
    const bool hasRosettes = season.start.ticks / std::max(season.Length().ticks, int64_t(1)) % 2 == 1;
    const bool isPrize = MergeDataManager::GetMergeGroupId(itemId) == ItemGroups::PassItem;
    return isPrize && hasRosettes ? itemId + ToRosettes : itemId;
}

void JoinBoard()
{
    PlayerFacts::Instance->IsBattlePassActive.Fill(&BattlePassManager::IsActive);
    // Returns 0 for no drop, whether the pass takes no exp, the draw fails or no item is found.
    BoardHub::Instance->DrawPassItem.Fill([](int itemValue) {
        if (!TakesExp())
            return 0;
        // Built anew for each call, so a ticket bought or a level gained counts from the next
        // merge on.
        const PassDrops drops(*Pass().CurrentData, LocalUser::Current()->MergeLevel());
        // NeedGen draws at random, so ask it once per merge: a second call would be a second
        // chance. GetGenItem then makes its own draw.
        const int prizeId = drops.NeedGen(itemValue) ? drops.GetGenItem(itemValue) : 0;
        return prizeId > 0 ? ItemOfSeason(prizeId) : 0;
    });
    BoardHub::Instance->AddPassExp.Fill([](int exp) {
        if (TakesExp())
            Pass().OnGetExp(exp);
        // Asked again after the gain, which may have reached the last level. The caller then gets
        // false although this exp was still added.
        return TakesExp();
    });
    BoardScreenHub::Instance->sideEntries.Fill(
        "BattlePass", [](UIMergeTop& panel) { return std::make_shared<UIBattlePassItem>(panel); });
    BoardScreenHub::Instance->OnCollectBP.Fill([](Ref<Node> from, Position cell) {
        // Expects the board panel and its pass entry to exist already; neither is checked.
        UIMergeTop::Existing()->GetEntry<UIBattlePassItem>("BattlePass")->PlayCollect(from, cell);
    });
}

HudButton GetHudButton()
{
    if (!BattlePassManager::IsActive())
        return {};
    // The dot and the progress are values of this moment, while the countdown is a function that
    // reads the time left at each call. A finished pass shows a full bar.
    return {.visible = true,
            .dot = Pass().WaittingCollectRewardCount(),
            .progress = Pass().FinishPass() ? 1 : Pass().GetLevelProgress(),
            .countdown = [] { return Pass().GetTimeLeft(); },
            .tap = [] { Windows().Pop<UIBattlePass>(); }};
}

// Owners of the super ticket get no offer, as there is nothing left to sell them.
std::optional<HudHub::PassOffer> GetEnergyWindowOffer()
{
    if (!BattlePassManager::IsActive() || Pass().IsSuperVip())
        return {};
    const std::vector<MergeReward>& rewards = BattlePassSettingData::Instance->superRewards;
    const auto energy = std::ranges::find(rewards, MergeReward::RewardType::Heart, &MergeReward::type);
    // The text shows the first energy reward of the super ticket and stays empty if there is none.
    // Which window opens is decided on the tap, so a player who has bought a Vip ticket since then
    // is shown the upgrade.
    return HudHub::PassOffer{.heartText = energy != rewards.end() ? energy->GetCountStr() : std::string(), .open = [] {
                                 if (Pass().IsPaidUser())
                                     Windows().PopSub<UIBattlePassUpgrade>();
                                 else
                                     Windows().PopSub<UIBattlePassSuperTicket>();
                             }};
}

// Returns true only if it opened a window. Whether the player can pay is judged by the purchase
// code of the Vip ticket.
bool OfferTickets(bool popSub, bool (*canPay)(int))
{
    if (!BattlePassManager::IsActive() || Pass().IsPaidUser() ||
        !canPay(BattlePassManager::TermsOf(Ticket::Vip).purchaseCode))
        return false;
    popSub ? Windows().PopSub<UIBattlePassSuperTicket>() : Windows().Pop<UIBattlePassSuperTicket>();
    return true;
}

void SellTickets(GameHubs& hubs)
{
    hubs.offers.Fill("BattlePass", &OfferTickets);
    HudHub::Instance->GetPassOffer.Fill(&GetEnergyWindowOffer);
    Slots<>& supplement = ShopHub::Instance->supplement;
    // The result of Supplement can be ignored here: without a season it has stored the ticket
    // itself.
    supplement.Fill("BattlePass", [] { Pass().Supplement(Ticket::Vip); });
    supplement.Fill("SuperBattlePass", [] { Pass().Supplement(Ticket::Super); });
    supplement.Fill("UpgradeBattlePass", [] { Pass().Supplement(Ticket::Upgrade); });
    RewardHub::Instance->credit.Fill("BP", [](MergeReward&, const std::string&) {
        // A ticket given as a reward adds nothing for a player who already has one. IsPaidUser is
        // also false without a season record, and Supplement then keeps the ticket for later.
        if (!Pass().IsPaidUser())
            Pass().Supplement(Ticket::Vip);
    });
    RewardHub::Instance->HasPaidBattlePass.Fill(&BattlePassManager::HasEnergyBonus);
}

} // namespace

void InstallPass(GameHubs& hubs)
{
    ContentHub::Instance->checks.push_back(&CheckPassAndPiggyTables);
    ContentHub::Instance->bundles.push_back(
        {.names = {"ui/ui_battlepass"},
         .soon = [] { return PlayerFacts::IsNear(BattlePassSettingData::Instance->OpenLevelB); }});
    RegisterWindow<UIBattlePass>();
    RegisterWindow<UIBattlePassSuperTicket>();
    RegisterWindow<UIBattlePassUpgrade>();
    RegisterWindow<UIBattlePassTicket>();
    RegisterWindow<UIBattlePassEnd>();
    RegisterWindow<UIBattlePassInfo>();
    RegisterWindow<UIBattlePassSuperTip>();
    RegisterKinds<IFtueTrigger, ftue::BattlePassTrigger>();
    RegisterKinds<IFtueBehaviour, ftue::PopUIBattlePass>();

    hubs.mapManagers.Fill("BattlePassManager", Build<BattlePassManager>);
    hubs.mapTick.Fill("BattlePassManager", IfThere(&BattlePassManager::OnUpdate));
    hubs.newDay.Fill("BattlePassManager", [](int) { BattlePassManager::PerDayLogic(); });
    HudHub::Instance->buttons["BattlePassBtn"] = &GetHudButton;
    HudHub::Instance->links.Fill("UIBattlePass", &GetHudButton);
    JoinBoard();
    SellTickets(hubs);
}

} // namespace fernhill
