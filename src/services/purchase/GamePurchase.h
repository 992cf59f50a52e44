#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/time/DateTime.h"
#include "services/purchase/ExchangeRates.h"
#include "services/purchase/OrderRecords.h"
#include "services/purchase/PurchaseSetting.h"
#include "services/registry/GameSDKManager.h"

#include <deque>

namespace fernhill {

// The purchase layer between the offers and the store: it checks an order, records it on the backend if there is one,
// asks the store and keeps the player's totals. It belongs to the application. A backend that doesn't answer holds no
// order up: the record follows.
//
//     GamePurchase::Buy(order).OnComplete({*this, [this](const PurchaseOrder& finished) { ... }}).Start();
//
// Every attempt ends in exactly one call of its callback. What the callback credits for a `Complete` order is saved in
// one snapshot with the order's id and the totals. An order that is confirmed but not in the save (the game was killed,
// or the callback's owner is gone) comes through `OnSupplement` instead.
class GamePurchase final : public Single<GamePurchase>, public Object {
public:
    enum class OrderState { None, Waiting, Complete, Cancel, Error, PaymentDeclined, ExistPending };
    enum class OrderType { Normal, Subscription };
    enum class PurchaseApiState { None, Initing, InitSuccess, InitFailue };
    enum class PurchaseState { None, Purchasing, Fail, Success };
    friend ENUM_NAMES(OrderState, None, Waiting, Complete, Cancel, Error, PaymentDeclined, ExistPending)
    friend ENUM_NAMES(OrderType, Normal, Subscription)
    friend ENUM_NAMES(PurchaseApiState, None, Initing, InitSuccess, InitFailue)

    struct PurchaseOrder {
        std::string title;
        std::string orderId = NewOrderId();
        std::string purchaseId;
        std::vector<std::shared_ptr<PurchaseSetting::IReward>> gives; // see game/shop/store/RewardGive.h
        OrderState state = OrderState::None;
        OrderType type = OrderType::Normal;
        float price = 0;      // the table's, in USD
        float localPrice = 0; // the store's, in `currencyCode`
        bool isSupplement = false;
        std::string currencyCode;
        std::string purchaseSource = "Deafult";
        int64_t offerEnd = 0; // see PaidOffer

        float GetUSDPrice() const; // by the exchange rates; the table's price without them

        DESCRIBED(PurchaseOrder, void, title, orderId, purchaseId, gives, state, type, price, localPrice, isSupplement,
                  currencyCode, purchaseSource, offerEnd)
    };
    using OrderCallback = Callback<const PurchaseOrder&>;

    // One attempt to buy.
    class PurchasePrepare {
    public:
        PurchasePrepare& GenerateOrder(PurchaseOrder order) { return m_order = std::move(order), *this; }
        PurchasePrepare& OnComplete(OrderCallback callback) { return m_onComplete = std::move(callback), *this; }
        PurchaseOrder& Order() { return m_order; }

        // The purchase layer runs the attempt, so this object may go. A refusal calls back before this returns.
        void Start() const;

        // --- Nobody uses this yet: for a purchase that looks again before it pays.
        PurchasePrepare& OnValidate(std::function<bool()> check) { return m_onValidate = std::move(check), *this; }

    private:
        PurchaseOrder m_order;
        OrderCallback m_onComplete;
        std::function<bool()> m_onValidate; // for a store that validates receipts; the play-money store doesn't ask
    };

    // A store. It calls LoadSDK when it is constructed and LoadPurchaseItems when it starts.
    class IPurchaseInterface : public GameSDKManager::GameSDK {
    public:
        virtual void AddProduct(const PurchaseSetting::PurchaseItem& item) = 0;
        virtual std::string GetLocalPurchasePriceStr(const std::string& purchaseId) const = 0;    // blank when unknown
        virtual float GetLocalPurchasePrice(const std::string& purchaseId) const = 0;             // 0 when unknown
        virtual bool CanPay(const PurchaseSetting::PurchaseItem& /*item*/) const { return true; } // as far as it knows
        virtual std::string GetCurrencyCode() const = 0;
        virtual PurchaseApiState GetInitState() const = 0;
        virtual PurchaseState GetPurchaseState() const = 0;
        virtual bool IsSubscribe() const = 0;
        virtual void Restore(Callback<bool, const std::string&> onRestore) = 0;

        virtual IPurchaseInterface& OnComplete(OrderCallback callback) = 0; // for the next Purchase
        virtual void Purchase(PurchaseOrder order) = 0;

        // Runs `credit` for a confirmed order, books and reports the order, and closes it once that is saved.
        virtual void Deliver(const PurchaseOrder& order, const std::function<void()>& credit) = 0;
    };

    class IPurchaseAlanytics {
    public:
        virtual ~IPurchaseAlanytics() = default;
        virtual void OnInit(PurchaseApiState apiState) = 0;
        virtual void OnPurchaseAnalytics(const PurchaseOrder& order, const std::string& receipt) = 0;
    };

    // --- Buying
    static PurchasePrepare Buy(PurchaseOrder order);
    static PurchasePrepare Buy(int purchaseCode, std::string purchaseSource); // an unknown code throws
    static bool IsBuying();                                                   // another attempt ends as ExistPending
    static PurchaseState GetPurchaseState();
    static bool CanPay(int purchaseCode); // the player has the money for it

    // --- Price texts
    static std::string GetStorePurchaseString(int purchaseCode);
    // The price before a discount to `discount` times the full price: "4.99" was "9.99".
    static std::string GetStoreBeforeDiscountString(int purchaseCode, float discount = 0.5f);
    static std::string FormatMoney(std::string_view money); // "1999.5" gives "1,999.5"

    // --- The player's totals; zero in a game without a purchase layer
    static float TotalPurchase() { return GetTotals().usd; } // above 0: a payer
    static float TotalPayByConfigPrice() { return GetTotals().byConfigPrice; }
    static int PurchaseCount() { return GetTotals().count; }
    static DateTime LastPurchaseTime() { return GetTotals().lastTime; } // the device's local time
    static DateTime FirstPurchaseTime() { return GetTotals().firstTime; }
    static bool IsEarlyPurchaseUser(); // first bought soon after the first start
    static void LoadData();            // from the save store, for each session

    // --- Events: `GamePurchase::Instance->OnSupplement.Add(...)` in a place of BootHub::purchases
    Signal<PurchaseApiState> OnOrderStart;   // nobody listens yet: for a store that shows its own progress
    Signal<const PurchaseOrder&> OnBuyStart; // the store is asked
    Signal<const PurchaseOrder&> OnBeforeBuyComplete, OnAfterBuySuccess;
    Signal<const PurchaseOrder&> OnSupplement; // credit this late order
    Signal<const PurchaseOrder&, const std::string&> OnBuyAnalytics;
    bool TestAnalytics = false; // report purchases in develop mode too

    // --- Set-up
    template <class T>
    static void SetPurchaseAnalytics()
    {
        Instance->m_purchaseAlanytics = std::make_unique<T>();
    }
    static void SetSupplementCondition(std::function<bool()> condition); // when late orders may be delivered
    static void Update(); // delivers one late order; the store itself is ticked by GameSDKManager

    // --- For the store
    static void LoadSDK(IPurchaseInterface& iapSdk); // only the first counts
    static void LoadPurchaseItems();
    static void OnInitComplete(PurchaseApiState state);
    static void OnBeforeComplete(const PurchaseOrder& order);
    static void OnPurchaseSuccess(const PurchaseOrder& order); // adds it to the totals
    static void OnAnalysis(const PurchaseOrder& order, const std::string& receipt);
    static void OnSupplementComplete(PurchaseOrder order); // queues a late order

    // --- Nobody uses these yet: for accounts, subscriptions, other currencies, and offers that follow a purchase.
    static float GetRealUSDPrice(float sourcePrice) { return sourcePrice; }
    static int64_t GetFirstPurchaseTime() { return FirstPurchaseTime().ticks; }
    static bool IsSubscribe();
    static void Restore(Callback<bool, const std::string&> onRestore);
    static const std::string& LastPurchaseItem() { return GetTotals().lastItem; }

private:
    struct Totals {
        float usd = 0, byConfigPrice = 0;
        int count = 0;
        std::string lastItem;
        DateTime lastTime, firstTime;
    };
    struct Attempt {
        PurchaseOrder order;
        OrderCallback onComplete;

        void End(OrderState state);
        void Fail(std::string_view reason);
        void EndStarted(OrderState state); // also raises OnBeforeBuyComplete
    };

    static const Totals& GetTotals();
    static std::string NewOrderId();
    bool IsStoreReady() const;
    void Begin(Attempt attempt);
    Task<> AskStoreOnceRecorded();
    void AskStore(Attempt attempt);
    void DeliverLateOrder();

    Ref<IPurchaseInterface> purchaseApi;
    std::unique_ptr<IPurchaseAlanytics> m_purchaseAlanytics;
    Totals m_totals;
    bool m_isSubscribed = false;
    ExchangeRates m_exchangeRates;
    OrderRecords m_records;
    std::optional<Attempt> m_recording; // waits for the backend
    std::function<bool()> m_supplementCondition;
    std::deque<PurchaseOrder> m_lateOrders;
    bool m_hasLoggedWait = false, m_hasLoggedNoListener = false;
    TaskScope m_tasks;
};

} // namespace fernhill
