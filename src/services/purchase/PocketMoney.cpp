/*
 * Keeps the player's play money in the save as a whole number of stars between 0 and Limit.
 * Changes go through SetBalance, which clamps them, and Balance clamps again when reading.
 */
#include "services/purchase/PocketMoney.h"

#include "engine/base/values/Text.h"
#include "framework/save/DB.h"

#include <algorithm>
#include <cmath>

namespace fernhill {

namespace {

constexpr char BalanceKey[] = "PocketMoney", StarsKey[] = "TotalGetStars";
constexpr int CentsPerUnit = 100, StarsPerCent = PocketMoney::StarsPerUnit / CentsPerUnit;

void SetBalance(int64_t stars)
{
    DB::SetInt(BalanceKey, int(std::clamp<int64_t>(stars, 0, PocketMoney::Limit)));
}

} // namespace

void PocketMoney::Open()
{
    if (!DB::HasKey(BalanceKey))
        SetBalance(Start + std::clamp<int64_t>(DB::GetLong(StarsKey), 0, Limit));
}

int PocketMoney::Balance()
{
    return std::clamp(DB::GetInt(BalanceKey), 0, Limit);
}

void PocketMoney::Earn(int stars)
{
    // The sum is made in 64 bits, so a huge tip can't overflow before the clamp.
    SetBalance(int64_t(Balance()) + std::max(stars, 0));
}

void PocketMoney::Pay(int stars)
{
    SetBalance(int64_t(Balance()) - stars);
}

int PocketMoney::StarsFor(float price)
{
    // Rounds to cents first, since a float 4.99 lies slightly below its value: 499 cents at 14
    // stars make 6986.
    return int(std::lround(double(price) * CentsPerUnit)) * StarsPerCent;
}

std::string PocketMoney::TextOf(int stars)
{
    const int cents = stars / StarsPerCent;
    return Format("ƒ{0}.{1:D2}", cents / CentsPerUnit, cents % CentsPerUnit);
}

} // namespace fernhill
