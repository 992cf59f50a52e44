/*
 * Stores the chains' average difficulty as a price factor whenever a room is unlocked, and hands
 * it out while the module is on.
 */
#include "game/board/orders/StarTaxManager.h"

#include "game/board/orders/ChainManager.h"
#include "game/core/tables/ModuleSwitch.h"

namespace fernhill {

namespace {
constexpr char SaveKey[] = "CurrentTaxPercent";
} // namespace

bool StarTaxManager::IsActive()
{
    return ModuleSwitch::Instance->TaxCoin.IsActive();
}

float StarTaxManager::GetTaxPercent()
{
    return IsActive() ? CurrentTaxPercent() : 1;
}

void StarTaxManager::OnUnlockNewRoom()
{
    // Stored even while the module is off, so turning it on applies the factor of the latest
    // unlock.
    SetCurrentTaxPercent(ChainManager::Instance->GetAverangeDifficult());
}

float StarTaxManager::CurrentTaxPercent()
{
    return DB::GetFloat(SaveKey, 1);
}

void StarTaxManager::SetCurrentTaxPercent(float percent)
{
    DB::SetFloat(SaveKey, percent);
}

} // namespace fernhill
