/*
 * Hands each call about a little game's energy on to HeartManager, so a game with this class draws
 * on that one shared amount. Nothing is stored here, so a value may change between two calls when
 * other code uses the manager.
 */
#include "game/little_games/game/LittleGameHeart.h"

#include "game/board/rewards/HeartManager.h"

namespace fernhill {

int LittleGameHeart_Global::HeartCount() const
{
    // The one call that doesn't go through Instance; the other methods need the manager to exist.
    return HeartManager::CurrentOrSavedCount();
}

void LittleGameHeart_Global::SetHeartCount(int count)
{
    HeartManager::Instance->SetHeartCount(count);
}

bool LittleGameHeart_Global::CanUseHeart(int count) const
{
    return HeartManager::Instance->CanUseHeart(count);
}

// Doesn't ask CanUseHeart and reports nothing back, so a caller that depends on there being enough
// energy has to ask first.
void LittleGameHeart_Global::UseHeart(const std::string& resource, int count, bool refresh)
{
    HeartManager::Instance->UseHeart(resource, count, refresh);
}

void LittleGameHeart_Global::AddHeart(int count, const std::string& resource, bool refresh)
{
    HeartManager::Instance->AddHeart(count, resource, refresh);
}

bool LittleGameHeart_Global::IsFullHeart() const
{
    return HeartManager::Instance->IsFullHeart();
}

std::string LittleGameHeart_Global::GetHeartTimeStr() const
{
    return HeartManager::Instance->GetHeartTimeStr();
}

int LittleGameHeart_Global::GetBuyPrice() const
{
    return HeartManager::Instance->GetBuyPrice();
}

int LittleGameHeart_Global::GetBuyGetCount() const
{
    return HeartManager::Instance->GetBuyGetCount();
}

void LittleGameHeart_Global::OnBuyHeart()
{
    HeartManager::Instance->OnBuyHeart();
}

std::string LittleGameHeart_Global::GetAdsLogicPoint() const
{
    return HeartManager::Instance->GetAdsLogicPoint();
}

ShowResult LittleGameHeart_Global::GetAdsResult() const
{
    return HeartManager::Instance->GetAdsResult();
}

int LittleGameHeart_Global::GetAdsHeartCount() const
{
    return HeartManager::Instance->GetAdsHeartCount(false);
}

void LittleGameHeart_Global::OnWatchAds()
{
    HeartManager::Instance->OnWatchAds();
}

} // namespace fernhill
