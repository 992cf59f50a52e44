#include "game/shop/gifts/EnergyGiftManager.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/gifts/EnergyGiftSettingData.h"
#include "game/shop/purchase/ShopManager.h"

namespace fernhill {

namespace {
constexpr char CountKey[] = "EnergyGiftCount";
} // namespace

bool EnergyGiftManager::CanBuy()
{
    const EnergyGiftSettingData& gift = *EnergyGiftSettingData::Instance;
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
    SetBuyCount(BuyCount() + 1);
    ShopManager::ShowRewards();
    HudManager::Instance->RefreshData();
}

std::string EnergyGiftManager::GetTimeStr()
{
    const DateTime now = GameApp::ProtectLocalTime();
    return GetCountdownStr(now.Midnight().AddDays(1) - now);
}

void EnergyGiftManager::OnUpdate()
{
    const int today = GameApp::ProtectLocalTime().DayOfYear(), before = std::exchange(dayOfYear, today);
    if (before < 0 || before == today)
        return;
    SetBuyCount(0);
    if (HudManager::Instance)
        HudManager::Instance->RefreshButton("EnergyGiftBtn");
}

} // namespace fernhill
