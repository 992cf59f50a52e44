/*
 * Sells the energy gift against a stored count of today's purchases. Buy passes the order to
 * ShopManager with OnBought as its callback, which shows the rewards, raises the count and
 * refreshes the HUD. OnUpdate sets the count back to 0 once a day, and with that CanBuy can hold
 * again.
 */
#include "game/shop/gifts/EnergyGiftManager.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/time/Period.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/PerDayLogicManager.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/gifts/EnergyGiftSettingData.h"
#include "game/shop/purchase/ShopManager.h"

namespace fernhill {

namespace {
constexpr char CountKey[] = "EnergyGiftCount";
const std::string DayFlag = "EnergyGift";
} // namespace

bool EnergyGiftManager::CanBuy()
{
    const EnergyGiftSettingData& gift = *EnergyGiftSettingData::Instance;
    // With a limit of 3, counts 0 to 2 allow another purchase and 3 ends them for the day.
    return LocalUser::Current()->MergeLevel() >= gift.openLevel && BuyCount() < gift.perdayLimit;
}

int EnergyGiftManager::BuyCount()
{
    return DB::GetInt(CountKey);
}

void EnergyGiftManager::SetBuyCount(int count)
{
    DB::SetInt(CountKey, count);
}

void EnergyGiftManager::Buy()
{
    const EnergyGiftSettingData& gift = *EnergyGiftSettingData::Instance;
    ShopManager::Buy({.purchaseCode = gift.purchaseId,
                      .gives = gift.rewards,
                      .purchaseSource = ShopManager::SourceOf("EnergyGift", ShopManager::SourceDetail::AllBoards)},
                     "Payment:EnergyGift", &OnBought);
}

void EnergyGiftManager::OnBought()
{
    ShopManager::ShowRewards();
    // Stored before the HUD refresh, since the gift's button takes its visibility from CanBuy,
    // which reads this count.
    SetBuyCount(BuyCount() + 1);
    if (HudManager::Instance)
        HudManager::Instance->RefreshData();
}

std::string EnergyGiftManager::GetTimeStr()
{
    return GetCountdownStr(TimeLeftToday());
}

void EnergyGiftManager::OnUpdate()
{
    if (!PerDayLogicManager::IsFirstToday(DayFlag))
        return;
    PredayLogic();
    // The button may have vanished when the limit was reached, so it is judged again after the
    // reset.
    if (HudManager::Instance)
        HudManager::Instance->RefreshButton("EnergyGiftBtn");
}

} // namespace fernhill
