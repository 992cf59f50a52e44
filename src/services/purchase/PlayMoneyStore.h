#pragma once

#include "services/purchase/OrderJournal.h"

#include <map>

namespace fernhill {

// The store of a desktop: it asks the player and takes the price from the pocket money, never real money.
//
// A confirmed order is delivered, paid and counted exactly once, whenever the game is killed. It enters the journal
// before anybody hears of it; its id enters the save together with the goods, the price and the totals; and it leaves
// the journal when that save is on disk. At a start, what the journal holds becomes late orders; one whose id the save
// has is only closed.
class PlayMoneyStore final : public GamePurchase::IPurchaseInterface {
public:
    using PurchaseItem = PurchaseSetting::PurchaseItem;
    using PurchaseOrder = GamePurchase::PurchaseOrder;
    using OrderState = GamePurchase::OrderState;
    using PurchaseApiState = GamePurchase::PurchaseApiState;
    using PurchaseState = GamePurchase::PurchaseState;

    // Asks the player, who can spend so many stars; `Complete` confirms the order, any other state ends it.
    using Checkout = std::function<Task<OrderState>(PurchaseItem, int purse)>;

    explicit PlayMoneyStore(Checkout checkout);
    void SetCheckout(Checkout checkout) { m_checkout = std::move(checkout); }

    Task<> Init() override;
    bool IsInitialized() const override { return m_initState == PurchaseApiState::InitSuccess; }
    void Update() override {}

    void AddProduct(const PurchaseItem& item) override { m_products.emplace(item.purchaseId, item); }
    std::string GetLocalPurchasePriceStr(const std::string& purchaseId) const override;
    float GetLocalPurchasePrice(const std::string& purchaseId) const override;
    bool CanPay(const PurchaseItem& item) const override;
    std::string GetCurrencyCode() const override { return "XTS"; } // the ISO code for test money
    PurchaseApiState GetInitState() const override { return m_initState; }
    PurchaseState GetPurchaseState() const override { return m_purchaseState; }

    // It keeps no account: nothing runs on, and there is nothing to restore.
    bool IsSubscribe() const override { return false; }
    void Restore(Callback<bool, const std::string&> onRestore) override { onRestore(true, {}); }

    IPurchaseInterface& OnComplete(GamePurchase::OrderCallback callback) override;
    void Purchase(PurchaseOrder order) override;
    void Deliver(const PurchaseOrder& order, const std::function<void()>& credit) override;

private:
    int Purse() const; // the pocket money, less what confirmed orders will still take
    Task<> Sell(PurchaseOrder order, GamePurchase::OrderCallback onComplete);
    Task<OrderState> Confirm(PurchaseOrder order);

    Checkout m_checkout;
    std::map<std::string, PurchaseItem> m_products; // by product id
    OrderJournal m_journal;
    PurchaseApiState m_initState = PurchaseApiState::None;
    PurchaseState m_purchaseState = PurchaseState::None;
    GamePurchase::OrderCallback m_onComplete;
    TaskScope m_tasks;
};

} // namespace fernhill
