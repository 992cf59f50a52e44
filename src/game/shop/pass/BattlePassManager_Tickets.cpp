/*
 * Sells season tickets and delivers them. A purchase starts in BuyTicket and comes back through
 * OnTicketBought, which has Supplement change the season record and credit the rewards, then shows
 * them or ends the reward flow. With no season record Supplement stores the ticket in the
 * database, and DeliverKeptTickets hands it out once a record exists.
 */
#include "game/shop/pass/BattlePassManager.h"

#include "framework/app/GameApp.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/tables/RewardTables.h"
#include "game/shop/pass/UIBattlePass.h"
#include "game/shop/purchase/ShopManager.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr char KeptTicketsKey[] = "BattlePass_KeptTickets";
constexpr char TicketSource[] = "Payment:BuyBattlePass";
constexpr int TicketEnergy = 50;

// Clears the whole window stack first, then reopens the pass only if it is still active, since the
// season may have ended during the payment.
void ReturnToPass()
{
    Windows().ClearWindowStack();
    if (BattlePassManager::IsActive())
        Windows().Pop<UIBattlePass>();
}

} // namespace

// The rewards are a reference into the settings table, not a copy. Vip takes the default branch
// and brings no exp.
BattlePassManager::TicketTerms BattlePassManager::TermsOf(Ticket ticket)
{
    const BattlePassSettingData& table = *BattlePassSettingData::Instance;
    switch (ticket) {
    case Ticket::Super: return {table.superBuyCode, table.superRewards, table.superExp};
    case Ticket::Upgrade: return {table.upgradeBuyCode, table.upgradeRewards, table.upgradeExp};
    default: return {table.vipBuyCode, table.vipRewards, 0};
    }
}

void BattlePassManager::BuyTicket(Ticket ticket)
{
    PaidOffer offer = ShopManager::BuyBattlePass(TermsOf(ticket).purchaseCode);
    offer.purchaseSource = ShopManager::SourceOf("BattlePass", ShopManager::SourceDetail::EnergyWindow);
    ShopManager::Buy(std::move(offer), TicketSource, {this, [this, ticket] { OnTicketBought(ticket); }});
}

void BattlePassManager::OnTicketBought(Ticket ticket)
{
    // CurrentData is read only after true, which Supplement returns only when a record exists.
    if (Supplement(ticket))
        ShuShuSDK::Track_bp_progress("Buy", CurrentData->level);
    GameRewardManager& rewards = *GameRewardManager::Instance;
    if (rewards.HasReward())
        return rewards.OnAllComplete({this, &ReturnToPass}).Show(GameRewardManager::WindowMode::Pop);
    // Nothing was credited, for instance because the ticket was kept, so the flow is ended here
    // instead of by its window.
    rewards.Finished();
    ReturnToPass();
}

bool BattlePassManager::Supplement(Ticket ticket)
{
    if (!CurrentData) {
        // Appends to the list, so several kept tickets, even equal ones, all survive.
        std::vector<Ticket> kept = DB::GetList<Ticket>(KeptTicketsKey);
        kept.push_back(ticket);
        DB::SetList(KeptTicketsKey, kept);
        return false;
    }

    const TicketTerms terms = TermsOf(ticket);
    ticket == Ticket::Vip ? CurrentData->GetVip() : CurrentData->GetSuperVip();
    // Upgrade credits its own rewards from the table. Vip and Super claim row 0 of the paid track
    // instead, the card that PassCard draws as the ticket's pack.
    if (ticket == Ticket::Upgrade)
        MergeRewards{.mergeRewards = terms.rewards}.Accept("Payment:BattlePassVIP");
    else
        AcceptReward(0, false, ticket == Ticket::Super);
    if (ticket != Ticket::Vip)
        AddExp(terms.exp);
    HeartManager::Instance->RefreshMaxHeart();
    if (ticket != Ticket::Upgrade)
        HeartManager::Instance->AddHeart(TicketEnergy, TicketSource, true);

    LogLevel("BattlePassBuy");
    GameRewardManager::Instance->SaveAtFrameEnd();
    RefreshView();
    return true;
}

void BattlePassManager::DeliverKeptTickets()
{
    if (!CurrentData || !DB::HasKey(KeptTicketsKey) || Windows().CurrentPop() || !GameApp::Instance->CanControl())
        return;
    const std::vector<Ticket> kept = DB::GetList<Ticket>(KeptTicketsKey);
    // Deleted before the loop, so that a ticket which Supplement stored again would not be wiped.
    DB::DeleteKey(KeptTicketsKey);
    for (const Ticket ticket : kept)
        Supplement(ticket);
    ShopManager::ShowRewards();
}

} // namespace fernhill
