/*
 * Takes an attempt to buy from the check of its order to the store, and delivers late orders.
 * Start hands order and callback to Begin, which ends the attempt at once or passes it to
 * AskStore, with a short wait for the order's record if there is a backend. From AskStore on the
 * store holds the callback. Late orders queue up in OnSupplementComplete until Update finds the
 * store ready and no attempt running. LoadSDK must have set the store before LoadPurchaseItems or
 * Restore is called.
 */
#include "services/purchase/GamePurchase.h"

#include "engine/base/time/FrameTime.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"

#include <random>

namespace fernhill {

namespace {

constexpr char Tag[] = "GamePurchase";

// Why the order can't be started; empty when it can.
std::string_view FaultOf(const GamePurchase::PurchaseOrder& order)
{
    // The first fault found is the one reported. The messages say in turn that the price must be
    // above 0, and that the purchase id, the title and the order id must not be empty.
    if (order.price <= 0)
        return "价格不能小于等于0!";
    if (IsBlank(order.purchaseId))
        return "真正的计费点ID不能为空!";
    if (IsBlank(order.title))
        return "订单标题不能为空!";
    if (IsBlank(order.orderId))
        return "订单ID不能为空!";
    return {};
}

} // namespace

// A version 4 GUID. It doesn't use the game's random numbers, which repeat with their seed.
std::string GamePurchase::NewOrderId()
{
    constexpr std::string_view Digits = "0123456789abcdef";
    std::random_device source;
    std::string id = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& letter : id) {
        // The 4 stays as the version. Each x takes one of 16 digits, while y takes 8, 9, a or b,
        // which mark the GUID's variant.
        if (letter == 'x')
            letter = Digits[source() % 16];
        else if (letter == 'y')
            letter = Digits[8 + source() % 4];
    }
    return id;
}

// ---- Set-up

void GamePurchase::LoadSDK(IPurchaseInterface& iapSdk)
{
    if (Instance->purchaseApi)
        return;
    LoadData();
    Instance->purchaseApi = iapSdk;
    Instance->m_tasks.Start(Instance->m_exchangeRates.CheckExchangeRate(), "exchangerates");
}

void GamePurchase::LoadPurchaseItems()
{
    for (const PurchaseSetting::PurchaseItem& item : PurchaseSetting::GetPurchaseItems())
        Instance->purchaseApi->AddProduct(item);
}

void GamePurchase::OnInitComplete(PurchaseApiState state)
{
    if (Instance->m_purchaseAlanytics)
        Instance->m_purchaseAlanytics->OnInit(state);
}

bool GamePurchase::IsStoreReady() const
{
    return purchaseApi && purchaseApi->GetInitState() == PurchaseApiState::InitSuccess;
}

// ---- Questions to the store

GamePurchase::PurchaseState GamePurchase::GetPurchaseState()
{
    return Instance && Instance->purchaseApi ? Instance->purchaseApi->GetPurchaseState() : PurchaseState::None;
}

bool GamePurchase::IsBuying()
{
    // An attempt that waits for its record counts too, although the store hasn't heard of it yet.
    return Instance && (Instance->m_recording || GetPurchaseState() == PurchaseState::Purchasing);
}

bool GamePurchase::CanPay(int purchaseCode)
{
    const PurchaseSetting::PurchaseItem* const item = PurchaseSetting::GetPurchaseItem(purchaseCode);
    return item && Instance && Instance->IsStoreReady() && Instance->purchaseApi->CanPay(*item);
}

bool GamePurchase::IsSubscribe()
{
    GamePurchase& self = *Instance;
    // A yes is remembered in m_isSubscribed, which then answers without asking the store.
    return self.m_isSubscribed = self.m_isSubscribed || (self.purchaseApi && self.purchaseApi->IsSubscribe());
}

void GamePurchase::Restore(Callback<bool, const std::string&> onRestore)
{
    Instance->purchaseApi->Restore(std::move(onRestore));
}

// ---- An attempt

GamePurchase::PurchasePrepare GamePurchase::Buy(PurchaseOrder order)
{
    return PurchasePrepare().GenerateOrder(std::move(order));
}

GamePurchase::PurchasePrepare GamePurchase::Buy(int purchaseCode, std::string purchaseSource)
{
    const PurchaseSetting::PurchaseItem* const item = PurchaseSetting::GetPurchaseItem(purchaseCode);
    if (!item)
        throw GameError(Format("The store has no item with the code {0}", purchaseCode));
    // The fields left out keep their defaults, so each call also draws a new order id.
    return Buy({.title = item->name,
                .purchaseId = item->purchaseId,
                .price = item->price,
                .purchaseSource = std::move(purchaseSource)});
}

void GamePurchase::PurchasePrepare::Start() const
{
    Instance->Begin({m_order, m_onComplete});
}

void GamePurchase::Attempt::End(OrderState state)
{
    order.state = state;
    // Guarded keeps an exception in the callback from breaking off the code that ended the
    // attempt.
    Guarded(Tag, [this] { onComplete(order); });
}

void GamePurchase::Attempt::Fail(std::string_view reason)
{
    GameDebug::LogError(Tag, reason);
    End(OrderState::Error);
}

void GamePurchase::Attempt::EndStarted(OrderState state)
{
    // The state is set before the event, so that its listeners already see how the order ended;
    // the callback comes after them.
    order.state = state;
    OnBeforeComplete(order);
    End(state);
}

void GamePurchase::Begin(Attempt attempt)
{
    PurchaseOrder& order = attempt.order;
    // This refusal and the next come before OnOrderStart, so they raise no event and only the
    // callback hears of them.
    if (IsBuying())
        return attempt.End(OrderState::ExistPending);
    if (const std::string_view fault = FaultOf(order); !fault.empty())
        return attempt.Fail(fault);

    const PurchaseApiState storeState = purchaseApi ? purchaseApi->GetInitState() : PurchaseApiState::None;
    Guarded(Tag, [&] { OnOrderStart(storeState); });
    if (storeState != PurchaseApiState::InitSuccess) {
        const bool hasFailed = storeState == PurchaseApiState::InitFailue;
        GameDebug::LogError(Tag, hasFailed ? "sdk error! init fail!" : "sdk initing!");
        // Starting a failed store again gives a later attempt a chance; this one still ends in an
        // error. Without a store the state is None, so purchaseApi isn't used here.
        if (hasFailed)
            m_tasks.Start(purchaseApi->Init(), Tag);
        return attempt.EndStarted(OrderState::Error);
    }

    order.state = OrderState::Waiting;
    order.currencyCode = purchaseApi->GetCurrencyCode();
    order.localPrice = purchaseApi->GetLocalPurchasePrice(order.purchaseId);
    if (order.localPrice == 0)
        return attempt.Fail("local price is 0!");
    if (!GameApp::Instance->Cloud().IsConfigured())
        return AskStore(std::move(attempt));
    // The order is a reference into the attempt, so the record must be made before the attempt is
    // moved away. GetUSDPrice needs the currency and local price set above.
    m_records.Add({order.purchaseId, ToObjectJson(order), order.GetUSDPrice()});
    m_recording = std::move(attempt);
    m_tasks.Start(AskStoreOnceRecorded(), Tag);
}

Task<> GamePurchase::AskStoreOnceRecorded()
{
    constexpr double Patience = 3; // seconds
    // The end is fixed when the wait begins: from 100 s of real time it is 103 s. Whichever comes
    // first, the sent record or the end, lets the order go on.
    co_await Until([this, end = RealTime() + Patience] { return !m_records.IsSending() || RealTime() >= end; });
    // This empties m_recording before the store is asked, so from here on IsBuying depends on the
    // store's own state.
    AskStore(*std::exchange(m_recording, std::nullopt));
}

void GamePurchase::AskStore(Attempt attempt)
{
    Guarded(Tag, [&] { OnBuyStart(attempt.order); });
    // The callback is for the next Purchase, so it has to be set first.
    purchaseApi->OnComplete(std::move(attempt.onComplete)).Purchase(std::move(attempt.order));
}

// ---- The end of an order

void GamePurchase::OnBeforeComplete(const PurchaseOrder& order)
{
    Guarded(Tag, [&] { Instance->OnBeforeBuyComplete(order); });
}

void GamePurchase::OnAnalysis(const PurchaseOrder& order, const std::string& receipt)
{
    GamePurchase& self = *Instance;
    if (GameApp::DevelopMode() && !self.TestAnalytics)
        return GameDebug::LogError(
            Tag, Format("OnAnalysis:Develop Mode skip analysis! orderstate = {0}", EnumName(order.state)));
    // Outside develop mode, or with TestAnalytics on, SetPurchaseAnalytics must have been called
    // before an order is reported. The message says that no analytics interface is set.
    if (!self.m_purchaseAlanytics)
        throw GameError("没有设置内购数据分析接口!");
    self.OnBuyAnalytics(order, receipt);
    self.m_purchaseAlanytics->OnPurchaseAnalytics(order, receipt);
}

// ---- Late orders

void GamePurchase::SetSupplementCondition(std::function<bool()> condition)
{
    Instance->m_supplementCondition = std::move(condition);
}

void GamePurchase::OnSupplementComplete(PurchaseOrder order)
{
    GameDebug::Log(Tag, "try supplement:" + order.purchaseId);
    order.isSupplement = true;
    Instance->m_lateOrders.push_back(std::move(order));
}

void GamePurchase::Update()
{
    if (!Instance || !Instance->IsStoreReady())
        return;
    Instance->m_records.Update();
    if (!Instance->m_lateOrders.empty() && !IsBuying())
        Instance->DeliverLateOrder();
}

void GamePurchase::DeliverLateOrder()
{
    // Without a condition nothing is delivered. The order stays queued and Update tries again, so
    // the message, that the condition for late orders isn't met, is logged only once.
    if (!m_supplementCondition || !m_supplementCondition()) {
        if (!std::exchange(m_hasLoggedWait, true))
            GameDebug::Log(Tag, "补单条件不满足！");
        return;
    }
    // Without a listener nobody would credit the order, so it stays queued. The message warns that
    // lost orders have no handler and the player may lose what was bought.
    if (!OnSupplement.HasListeners()) {
        if (!std::exchange(m_hasLoggedNoListener, true))
            GameDebug::LogError(Tag, "检测到没有掉单处理!用户有概率丢失内购数据!");
        return;
    }
    const PurchaseOrder order = std::move(m_lateOrders.front());
    m_lateOrders.pop_front();
    // The callback refers to the local order, so Deliver has to run it before returning and must
    // not keep it.
    purchaseApi->Deliver(order, [&] { OnSupplement(order); });
}

} // namespace fernhill
