/*
 * Turns the outcome of an order into analytics events. OnPurchaseAnalytics sorts out unfinished
 * orders and blank receipts first, each with a single event; what remains goes through
 * ReportSuccess, which sends the revenue records, separates first from later purchases and marks
 * supplements. It reads GamePurchase's totals, so an order must be counted there before it is
 * reported here.
 */
#include "services/purchase/MergePurchaseAnalytics.h"

#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr char LaterPurchasesKey[] = "Ov_PURCHASE_RISE"; // USD of all but the first

void ReportSuccess(const GamePurchase::PurchaseOrder& order, const std::string& receipt)
{
    MergePurchaseAnalytics::LogMarketUSDPurchase(order, receipt);
    // The order is already in the count, so 1 means that it is the first. Later ones are summed:
    // purchases of 1.99, 4.99 and 9.99 USD leave 14.98 under the key.
    if (GamePurchase::PurchaseCount() == 1)
        AnalyticsManager::LogEvent<AnalyticsGA>("Payment:First:" + order.purchaseSource);
    else
        DB::SetFloat(LaterPurchasesKey, DB::GetFloat(LaterPurchasesKey) + order.GetUSDPrice());
    if (order.isSupplement)
        AnalyticsManager::LogEvent<AnalyticsGA>("Payment:Supplement", 1);
}

} // namespace

void MergePurchaseAnalytics::OnInit(GamePurchase::PurchaseApiState apiState)
{
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("PurchaseSDK:{0}", EnumName(apiState)));
}

void MergePurchaseAnalytics::OnPurchaseAnalytics(const GamePurchase::PurchaseOrder& order, const std::string& receipt)
{
    if (order.state != GamePurchase::OrderState::Complete)
        return AnalyticsManager::LogEvent<AnalyticsGA>(Format("Payment:{0}", EnumName(order.state)), 1);
    // A complete order without a receipt ends here, so it reaches neither the revenue records nor
    // the sum of later purchases.
    if (IsBlank(receipt))
        return AnalyticsManager::LogEvent<AnalyticsGA>("Payment:TookenNull_Complete");
    // Sent before the detailed report, so the success is logged even if a step of that report
    // throws.
    AnalyticsManager::LogEvent<AnalyticsGA>("Payment:Success");
    // An exception becomes an event and doesn't reach the caller. Steps done before it are not
    // undone: revenue may have gone out although the sum in DB was not raised.
    if (!Guarded("Purchase:", [&] { ReportSuccess(order, receipt); }))
        AnalyticsManager::LogEvent<AnalyticsGA>("Payment:InnerError", 1);
}

void MergePurchaseAnalytics::LogMarketUSDPurchase(const GamePurchase::PurchaseOrder& order, const std::string& receipt)
{
    // One conversion serves the four revenue records and the tracked purchase, so they all carry
    // the same amount.
    const float usd = order.GetUSDPrice();
    const AnalyticsManager::RevenueEvent revenue{.eventName = "purchase",
                                                 .value = usd,
                                                 .currency = "USD",
                                                 .orderId = order.orderId,
                                                 .source = order.purchaseSource,
                                                 .title = order.title,
                                                 .type = std::string(EnumName(order.type)),
                                                 .purchaseId = order.purchaseId,
                                                 .receipt = receipt};
    AnalyticsManager::LogPurchaseRevenue<AnalyticsGA>(revenue);
    AnalyticsManager::LogPurchaseRevenue<AnalyticsFirebase>(revenue);
    AnalyticsManager::LogPurchaseRevenue<AnalyticsAF>(revenue);
    AnalyticsManager::LogPurchaseRevenue<AnalyticsFB>(revenue);

    const std::string time = ShuShuSDK::TimeText(GameApp::ProtectLocalTime());
    ShuShuSDK::SetUser_first_pay_time(time);
    ShuShuSDK::SetUser_last_pay_time(time);
    ShuShuSDK::SetUser_total_pay(GamePurchase::TotalPurchase());
    // The flag is true while the count is below 2, which includes this order: true at 1, false
    // from 2 on.
    ShuShuSDK::Track_Purchase(order.title, GamePurchase::PurchaseCount() < 2, usd, "USD");
}

} // namespace fernhill
