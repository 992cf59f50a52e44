/*
 * Keeps the running totals of purchases in memory and in the save. LoadData first merges totals
 * left in the old preferences into DB, then fills m_totals from DB. After that OnPurchaseSuccess
 * changes the memory copy and writes each changed value back, so the two stay equal. LoadData and
 * OnPurchaseSuccess need a live Instance, while GetTotals also answers without one.
 */
#include "services/purchase/GamePurchase.h"

#include "framework/app/GameApp.h"
#include "framework/data/CloudFlag.h"
#include "framework/save/DB.h"
#include "services/OldPreferences.h"

namespace fernhill {

namespace {

constexpr char ByConfigPriceKey[] = "TotalPayByConfigPrice", UsdKey[] = "TotalPurchase", CountKey[] = "PurchaseCount";
constexpr char LastItemKey[] = "LastPurchaseItem", LastTimeKey[] = "LastPurchaseTime";
constexpr char FirstTimeKey[] = "FirstPurchaseTime";

DateTime LoadTime(std::string_view key)
{
    return {ParseInt64(DB::GetString(key)).value_or(0)};
}

// Old amounts are added to the stored ones, not written over them: 4.99 from before and 1.99 in DB
// give 6.98. LoadData must call this before it reads the keys, or the session would start without
// the old amounts.
void TakeOverOldTotals()
{
    for (const char* key : {ByConfigPriceKey, UsdKey}) {
        if (const std::optional<double> old = TakeOldPreference(key))
            DB::SetFloat(key, DB::GetFloat(key) + float(*old));
    }
    if (const std::optional<double> old = TakeOldPreference(CountKey))
        DB::SetInt(CountKey, DB::GetInt(CountKey) + int(*old));
}

} // namespace

const GamePurchase::Totals& GamePurchase::GetTotals()
{
    static const Totals none;
    return Instance ? Instance->m_totals : none;
}

void GamePurchase::LoadData()
{
    TakeOverOldTotals();
    Instance->m_totals = {.usd = DB::GetFloat(UsdKey),
                          .byConfigPrice = DB::GetFloat(ByConfigPriceKey),
                          .count = DB::GetInt(CountKey),
                          .lastItem = DB::GetString(LastItemKey),
                          .lastTime = LoadTime(LastTimeKey),
                          .firstTime = LoadTime(FirstTimeKey)};
}

void GamePurchase::OnPurchaseSuccess(const PurchaseOrder& order)
{
    Totals& totals = Instance->m_totals;
    totals.byConfigPrice += order.price;
    totals.usd += order.GetUSDPrice();
    totals.lastTime = Frame::Current().Time().DeviceLocal();
    totals.lastItem = order.purchaseId;
    ++totals.count;

    DB::SetFloat(ByConfigPriceKey, totals.byConfigPrice);
    DB::SetFloat(UsdKey, totals.usd);
    DB::SetString(LastTimeKey, ToText(totals.lastTime.ticks));
    DB::SetString(LastItemKey, totals.lastItem);
    DB::SetInt(CountKey, totals.count);
    // The key decides, not the count: a save that has purchases but no first time takes the time
    // of this one.
    if (!DB::HasKey(FirstTimeKey)) {
        totals.firstTime = totals.lastTime;
        DB::SetString(FirstTimeKey, ToText(totals.firstTime.ticks));
    }
    Instance->OnAfterBuySuccess(order);
}

bool GamePurchase::IsEarlyPurchaseUser()
{
    constexpr int DefaultLimitDays = 15;
    if (PurchaseCount() <= 0)
        return false;
    // With the default limit, a first purchase 3.5 days after registering counts and one after
    // 15.5 days doesn't. A first time at or before the registration gives no positive span and is
    // refused.
    const double days = (FirstPurchaseTime() - GameApp::RegisterTime).TotalDays();
    return days > 0 && days <= CloudFlag::GetInt("PurchaseLimitDay", DefaultLimitDays);
}

} // namespace fernhill
