#include "game/shop/visits/RateUsManager.h"

#include "framework/save/DB.h"

namespace fernhill {

RateUsManager::RateUsManager()
    : m_rateStar(DB::GetInt("RateStar")), m_rateIndex(DB::GetInt("RateIndex")), m_ratedUser(DB::GetInt("RatedUser"))
{
}

void RateUsManager::SetRateStar(int stars)
{
    m_rateStar = stars;
    DB::SetInt("RateStar", stars);
}

void RateUsManager::SetRateIndex(int index)
{
    m_rateIndex = index;
    DB::SetInt("RateIndex", index);
}

void RateUsManager::SetRatedUser(int rated)
{
    m_ratedUser = rated;
    DB::SetInt("RatedUser", rated);
}

} // namespace fernhill
