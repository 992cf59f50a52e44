#pragma once

#include "game/hud/rewards/UIRewardItemModule.h"
#include "game/shop/pass/BattlePassManager.h"
#include "ui/windows/UIWindow.h"

// The windows that sell the tickets of the season pass.
namespace fernhill {

// One ticket on sale, in a window's layout with the style `ticket card`.
class TicketCard {
public:
    TicketCard(NamesChildren* window, BattlePassManager::Ticket ticket);
    void Bind() const;
    void Refresh() const;

private:
    std::string Word() const; // in the names of its children

    BattlePassManager::Ticket m_ticket;
    Children<UIRewardItemModule> m_items;
    Child<Button> m_buttonBuy;
    Child<Label> m_textPrice;
};

// Shows the card of a ticket that brings points.
class TicketWindow : public UIWindow {
protected:
    explicit TicketWindow(BattlePassManager::Ticket ticket) : m_ticket(ticket), m_card(this, ticket) {}
    void OnCreate() override;
    void OnPreShow() override;

private:
    void OnBackKey() override { CloseThis(); }

    BattlePassManager::Ticket m_ticket;
    TicketCard m_card;
    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Label> m_textExpAdd{this, "m_textExpAdd"};
};

// The choice between the Golden and the Grand ticket.
class UIBattlePassSuperTicket final : public TicketWindow {
public:
    UIBattlePassSuperTicket() : TicketWindow(BattlePassManager::Ticket::Super) {}

private:
    std::string GetUIName() const override { return "UIBattlePassSuperTicket"; }
    void OnCreate() override;
    void OnPreShow() override;

    TicketCard m_vipCard{this, BattlePassManager::Ticket::Vip};
    Child<Button> m_buttonHelp{this, "m_buttonHelp"};
};

// From the Golden to the Grand ticket.
class UIBattlePassUpgrade final : public TicketWindow {
public:
    UIBattlePassUpgrade() : TicketWindow(BattlePassManager::Ticket::Upgrade) {}

private:
    std::string GetUIName() const override { return "UIBattlePassUpgrade"; }
};

// The Golden ticket alone, with the sum of all that its track holds. Nothing offers it at present.
class UIBattlePassTicket final : public UIWindow {
public:
    static std::vector<MergeReward> SumOfPaidTrack(); // without the first row: diamonds, energy, then each item

private:
    std::string GetUIName() const override { return "UIBattlePassTicket"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override { m_TextTime->SetText(BattlePassManager::Instance->GetDeltaTime()); }
    void OnBackKey() override { CloseThis(); }
    void CreateRewardLists();

    Child<Button> btnBuy{this, "ButtonBuy"}, backBtn{this, "UnderBtn"}, closeBtn{this, "ButtonClose"};
    Child<Label> m_realCost{this, "TextReal"}, m_fakeCost{this, "TextFake"}, m_TextTime{this, "TimeText"};
    Child<Node> m_itemPattern{this, "RewardItem"}, m_sumPattern{this, "RewardObj"}, m_content{this, "Content"};
};

} // namespace fernhill
