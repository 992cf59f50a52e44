/*
 * Decides when the lessons about the daily gift and the energy booster may begin, and carries out
 * steps of them. The triggers just read the state of the game, and all their conditions must hold
 * at once.
 */
#include "game/shop/ShopLessons.h"

#include "framework/states/StateUI.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/shop/booster/BoosterWindows.h"
#include "game/shop/market/DailyRewardManager.h"
#include "game/shop/market/UIShop.h"
#include "game/tutorial/triggers/Triggers.h"

namespace fernhill::ftue {

bool DailyRewardTrigger::Validate()
{
    // The order matters: IsActive is asked before the manager's instance is used for the claim.
    return !Windows().CurrentPop() && IsBoardPlaying() && DailyRewardManager::IsActive() &&
           !DailyRewardManager::Instance->IsClaimed(0);
}

bool OpenBoosterTrigger::Validate()
{
    return IsMapReady() && IsBoardPlaying() && EnergyBoosterManager::IsActive();
}

void OpenShopView::Act()
{
    Windows().Get<UIShop>()->SetTop();
}

void PopBoosterInfo::Act()
{
    UIEnergyBoosterInfo::ShowFTUEMode();
}

void ChangeBoosterMode::Act()
{
    Log::Error("ChangeBoosterMode", "这个Ftue需要重构");
}

} // namespace fernhill::ftue
