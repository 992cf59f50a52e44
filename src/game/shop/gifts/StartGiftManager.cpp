/*
 * Sells the starter pack and keeps its state in three DB keys: the countdown's end, the bought
 * flag and the flag that its window was shown. Buy passes the pack to ShopManager with OnBought as
 * the callback, and OnBought shows the rewards and then calls MarkAsBought. Closing the pack is
 * also what lets WeeklyGiftManager open, as its IsOpenAble reads Closed.
 */
#include "game/shop/gifts/StartGiftManager.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/time/SavedTime.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/gifts/WeeklyGiftManager.h"
#include "game/shop/purchase/ShopManager.h"

namespace fernhill {

namespace {
constexpr char EndKey[] = "StartGiftInTime";
constexpr char ClosedKey[] = "StartGiftClosed";
constexpr char PopTipKey[] = "StartGift_PopTip";
} // namespace

bool StartGiftManager::IsActive()
{
    return !Closed() && LocalUser::Current()->MergeLevel() >= StartGiftSettingData::Instance->openLevel;
}

bool StartGiftManager::Closed()
{
    return DB::GetInt(ClosedKey) == 1;
}

void StartGiftManager::SetClosed(bool closed)
{
    DB::SetInt(ClosedKey, closed);
}

void StartGiftManager::Buy()
{
    const StartGiftSettingData& gift = *StartGiftSettingData::Instance;
    ShopManager::Buy({.purchaseCode = gift.purchaseId,
                      .gives = gift.rewards.mergeRewards,
                      .purchaseSource = ShopManager::SourceOf("StartGift", ShopManager::SourceDetail::EnergyWindow)},
                     "Payment:StarterGift", &OnBought);
}

void StartGiftManager::OnBought()
{
    // The box icon is set first, because ShowRewards then opens the display that uses it.
    GameRewardManager::Instance->BoxId(StartGiftSettingData::Instance->rewards.iconId);
    ShopManager::ShowRewards();
    MarkAsBought();
}

void StartGiftManager::MarkAsBought()
{
    // The flag goes first: the HUD refresh and the message below can lead to code that asks Closed
    // or IsActive. The weekly gift also counts as shown from here until its PerDayLogic clears
    // that mark.
    SetClosed(true);
    WeeklyGiftManager::OnPopTipWindow();
    if (HudManager::Instance)
        HudManager::Instance->RefreshData();
    MessageCenter::SendMessage(MessageName::ON_SHOP_REFRESH);
}

void StartGiftManager::StartCountDown()
{
    // The stored end is kept once it exists. With a duration of 3600, a first call at 10:00 stores
    // 11:00, and a call at 10:30 leaves that as it is.
    if (!Closed() && !DB::HasKey(EndKey))
        DB::SetLong(EndKey, GameApp::ProtectLocalTime().AddSeconds(StartGiftSettingData::Instance->duration).ticks);
}

bool StartGiftManager::IsCountingDown()
{
    return SavedTime(EndKey) > GameApp::ProtectLocalTime();
}

std::string StartGiftManager::GetTimeStr()
{
    return GetCountdownStr(SavedTime(EndKey) - GameApp::ProtectLocalTime());
}

bool StartGiftManager::PopedToday()
{
    return DB::GetInt(PopTipKey) == 1;
}

void StartGiftManager::SetPopedTipWindow(bool shown)
{
    DB::SetInt(PopTipKey, shown);
}

} // namespace fernhill
