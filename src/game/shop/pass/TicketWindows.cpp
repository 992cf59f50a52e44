/*
 * Sells the tickets of the pass. A card fills itself from the terms of its ticket, and its button
 * hands the purchase to BattlePassManager. OnCreate binds the clicks, while OnPreShow asks for the
 * prices again at every opening. Windows with a card share this through TicketWindow, and a
 * subclass that overrides one of these hooks calls the base version first. The single-ticket
 * window stands apart and lists its rewards as numbered copies of pattern nodes.
 */
#include "game/shop/pass/TicketWindows.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/text/Localization.h"
#include "game/shop/pass/PassNotices.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

namespace {

using Ticket = BattlePassManager::Ticket;
using RewardType = MergeReward::RewardType;

// The id is parsed for every type but used for merge items alone. A type without a name here logs
// an error and yields an empty text.
std::string NameOf(const MergeReward& reward)
{
    const auto [groupId, level] = MergeDataManager::ParseMergeId(reward.mergeId);
    switch (reward.type) {
    case RewardType::MergeItem: return Localization::Get(MergeDataManager::Instance->GetItemName(groupId, level));
    case RewardType::Heart: return Localization::Get("UI_Energy");
    case RewardType::Diamond: return Localization::Get("UI_Diamond");
    default: Log::Error("UIBattlePassTicket", "需要补充奖励类型的名称"); return {};
    }
}

// Number 1 turns a pattern named RewardItem into RewardItem1. The copy is switched on explicitly,
// so the pattern itself can stay hidden.
Node& AddNumberedCopy(const Node& pattern, Ref<Node> parent, int number)
{
    Node& copy = pattern.Copy(parent);
    copy.SetName(pattern.Name() + ToText(number));
    copy.SetActive(true);
    return copy;
}

} // namespace

// ---- The card

TicketCard::TicketCard(NamesChildren* window, Ticket ticket)
    : m_ticket(ticket),
      m_items(window, Word() + "Item_", 1, 2),
      m_buttonBuy(window, "m_buttonBuy" + Word()),
      m_textPrice(window, "m_text" + Word() + "Price")
{
}

// The constructor calls this while it is still setting up members, so m_ticket has to stay
// declared before the children. Vip gives m_buttonBuyVip and m_textVipPrice; any other ticket,
// Upgrade included, uses the Super names.
std::string TicketCard::Word() const
{
    return m_ticket == Ticket::Vip ? "Vip" : "Super";
}

void TicketCard::Bind() const
{
    m_buttonBuy->OnClick([ticket = m_ticket] { BattlePassManager::Instance->BuyTicket(ticket); });
}

void TicketCard::Refresh() const
{
    const BattlePassManager::TicketTerms terms = BattlePassManager::TermsOf(m_ticket);
    // Walks the slots, not the rewards: with one reward and two slots the second is hidden, and
    // rewards beyond the last slot are not shown.
    for (size_t i = 0; i < m_items.size(); ++i)
        i < terms.rewards.size() ? m_items[i]->Refresh(terms.rewards[i]) : m_items[i]->SetActive(false);
    m_textPrice->SetText(GamePurchase::GetStorePurchaseString(terms.purchaseCode));
}

// ---- Choice and upgrade

void TicketWindow::OnCreate()
{
    m_card.Bind();
    m_buttonMask->OnClick([this] { CloseThis(); });
    m_buttonClose->OnClick([this] { CloseThis(); });
}

void TicketWindow::OnPreShow()
{
    m_card.Refresh();
    m_textExpAdd->SetText("x" + ToText(BattlePassManager::TermsOf(m_ticket).exp));
}

void UIBattlePassSuperTicket::OnCreate()
{
    TicketWindow::OnCreate();
    m_vipCard.Bind();
    m_buttonHelp->OnClick([] { Windows().PopSub<UIBattlePassSuperTip>(); });
}

void UIBattlePassSuperTicket::OnPreShow()
{
    TicketWindow::OnPreShow();
    m_vipCard.Refresh();
}

// ---- The single ticket

void UIBattlePassTicket::OnCreate()
{
    btnBuy->OnClick([] { BattlePassManager::Instance->BuyTicket(Ticket::Vip); });
    backBtn->OnClick([this] { CloseThis(); });
    closeBtn->OnClick([this] { CloseThis(); });
    CreateRewardLists();
}

void UIBattlePassTicket::CreateRewardLists()
{
    // Row 0 of the paid track gets its own list, since the sum below starts at row 1. The copies
    // are made in OnCreate, so another showing of the same window adds no second set.
    for (int number = 1; const MergeReward& reward : BattlePassManager::GetRewardByLv(0, false).mergeRewards) {
        Node& item = AddNumberedCopy(*m_itemPattern, m_itemPattern->Parent(), number++);
        SetSprite(item.Get<Image>(), reward.GetRewardIcon());
        FindComponent<Label>(item, "TextCount")->SetText(reward.GetCountStr());
        FindComponent<Label>(item, "TextName")->SetText(NameOf(reward));
    }
    for (int number = 1; const MergeReward& reward : SumOfPaidTrack()) {
        Node& sum = AddNumberedCopy(*m_sumPattern, m_content, number++);
        SetSprite(FindComponent<Image>(sum, "RewardImg"), reward.GetRewardIcon());
        FindComponent<Label>(sum, "RewardCount")->SetText(reward.GetCountStr());
    }
}

std::vector<MergeReward> UIBattlePassTicket::SumOfPaidTrack()
{
    // Zero entries keep diamonds and energy in front, whatever the track gives first. 5 diamonds
    // in row 1 and 10 in row 4 meet in one entry of 15.
    std::vector<MergeReward> sums{{RewardType::Diamond, 0}, {RewardType::Heart, 0}};
    for (int lv = 1; lv < BattlePassData::MaxLevel; ++lv) {
        for (const MergeReward& reward : BattlePassManager::GetRewardByLv(lv, false).mergeRewards) {
            const auto same = std::ranges::find_if(sums, [&](const MergeReward& sum) { return sum.IsSame(reward); });
            // A reward that matches no entry starts a new one if it is a merge item; other types
            // without an entry are left out.
            if (same != sums.end())
                same->count += reward.count;
            else if (reward.type == RewardType::MergeItem)
                sums.push_back(reward);
        }
    }
    // A starting entry that met no reward is still zero and would show up as an empty prize.
    std::erase_if(sums, [](const MergeReward& sum) { return sum.count <= 0; });
    return sums;
}

void UIBattlePassTicket::OnPreShow()
{
    constexpr float Discount = 0.15f; // of what the whole track would cost
    const int code = BattlePassManager::TermsOf(Ticket::Vip).purchaseCode;
    m_realCost->SetText(GamePurchase::GetStorePurchaseString(code));
    m_fakeCost->SetText(GamePurchase::GetStoreBeforeDiscountString(code, Discount));
}

} // namespace fernhill
