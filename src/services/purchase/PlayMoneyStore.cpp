#include "services/purchase/PlayMoneyStore.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "framework/save/SaveCycle.h"
#include "services/purchase/PocketMoney.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "PlayMoneyStore";
constexpr char DeliveredKey[] = "DeliveredOrders";
constexpr size_t RememberedOrders = 200;

// False when the save has the order already. Ids outlive this journal: the save travels, and another computer's journal
// may still hold them.
bool MarkDelivered(const std::string& orderId)
{
    std::vector<std::string> delivered = DB::GetStringArray(DeliveredKey);
    if (Contains(delivered, orderId))
        return false;
    if (delivered.size() >= RememberedOrders)
        delivered.erase(delivered.begin());
    delivered.push_back(orderId);
    DB::SetStringArray(DeliveredKey, delivered);
    return true;
}

// In the form of a real store's receipt: "Payload" and its "json" are JSON texts themselves.
std::string ReceiptOf(const GamePurchase::PurchaseOrder& order)
{
    Value purchase, payload, receipt;
    purchase.Set("orderId", order.orderId);
    purchase.Set("productId", order.purchaseId);
    purchase.Set("charged", 0);
    purchase.Set("note", "Play money. Nothing was charged.");
    payload.Set("json", purchase.ToJson());
    payload.Set("signature", "none");
    receipt.Set("Store", "PlayMoney");
    receipt.Set("TransactionID", order.orderId);
    receipt.Set("Payload", payload.ToJson());
    return receipt.ToJson();
}

} // namespace

PlayMoneyStore::PlayMoneyStore(Checkout checkout) : m_checkout(std::move(checkout))
{
    GamePurchase::LoadSDK(*this);
}

// Fails while the journal can't be read; the next purchase tries again.
Task<> PlayMoneyStore::Init()
{
    GamePurchase::LoadPurchaseItems();
    const bool isLoaded = Guarded(Tag, [this] { m_journal.Load(); });
    if (isLoaded)
        std::ranges::for_each(m_journal.Orders(), &GamePurchase::OnSupplementComplete);
    m_initState = isLoaded ? PurchaseApiState::InitSuccess : PurchaseApiState::InitFailue;
    GamePurchase::OnInitComplete(m_initState);
    co_return;
}

std::string PlayMoneyStore::GetLocalPurchasePriceStr(const std::string& purchaseId) const
{
    const auto product = m_products.find(purchaseId);
    return product == m_products.end() ? std::string() : product->second.priceStr;
}

float PlayMoneyStore::GetLocalPurchasePrice(const std::string& purchaseId) const
{
    const auto product = m_products.find(purchaseId);
    return product == m_products.end() ? 0 : product->second.price;
}

int PlayMoneyStore::Purse() const
{
    const std::vector<std::string> delivered = DB::GetStringArray(DeliveredKey);
    int stars = PocketMoney::Balance();
    for (const PurchaseOrder& order : m_journal.Orders()) {
        if (!Contains(delivered, order.orderId))
            stars -= PocketMoney::StarsFor(order.price);
    }
    return std::max(stars, 0);
}

bool PlayMoneyStore::CanPay(const PurchaseItem& item) const
{
    return PocketMoney::StarsFor(item.price) <= Purse();
}

GamePurchase::IPurchaseInterface& PlayMoneyStore::OnComplete(GamePurchase::OrderCallback callback)
{
    m_onComplete = std::move(callback);
    return *this;
}

void PlayMoneyStore::Purchase(PurchaseOrder order)
{
    m_purchaseState = PurchaseState::Purchasing;
    m_tasks.Start(Sell(std::move(order), std::exchange(m_onComplete, nullptr)), Tag);
}

Task<> PlayMoneyStore::Sell(PurchaseOrder order, GamePurchase::OrderCallback onComplete)
{
    order.state = co_await Confirm(order);
    const bool isConfirmed = order.state == OrderState::Complete;
    m_purchaseState = isConfirmed ? PurchaseState::Success : PurchaseState::Fail;

    const auto answer = [&] {
        GamePurchase::OnBeforeComplete(order);
        onComplete(order);
    };
    if (!isConfirmed) {
        Guarded(Tag, answer);
        GamePurchase::OnAnalysis(order, {});
    } else if (onComplete.Alive()) {
        Deliver(order, answer);
    } else {
        GamePurchase::OnSupplementComplete(order);
    }
}

// An order counts as confirmed only once the journal holds it.
Task<GamePurchase::OrderState> PlayMoneyStore::Confirm(PurchaseOrder order)
{
    try {
        order.state = co_await m_checkout(m_products.at(order.purchaseId), Purse());
        if (order.state == OrderState::Complete)
            m_journal.Add(order);
    } catch (const std::exception& error) {
        GameDebug::LogError(Tag, error.what());
        order.state = OrderState::Error;
    }
    co_return order.state;
}

// The save is asked only now: another one may have been adopted while a late order waited. When saving fails, the
// order stays in the journal and comes here again after the next start.
void PlayMoneyStore::Deliver(const PurchaseOrder& order, const std::function<void()>& credit)
{
    const bool isSaved = GameApp::Instance->Saves().SaveTogether([&] {
        if (!MarkDelivered(order.orderId))
            return;
        PocketMoney::Pay(PocketMoney::StarsFor(order.price));
        Guarded(Tag, credit);
        Guarded(Tag, [&] { GamePurchase::OnPurchaseSuccess(order); });
        Guarded(Tag, [&] { GamePurchase::OnAnalysis(order, ReceiptOf(order)); });
    });
    if (isSaved)
        Guarded(Tag, [&] { m_journal.Remove(order.orderId); });
}

} // namespace fernhill
