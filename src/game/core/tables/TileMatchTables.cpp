/*
 * Finds a booster's price in the table's list, where a booster's first entry counts.
 */
#include "game/core/tables/TileMatchTables.h"

#include "game/core/tables/Tiers.h"

namespace fernhill {

int TileMatchConfig::GetBoosterPrice(GameItem booster) const
{
    const BoosterPrice* found = FindEntry(boostersPrice, &BoosterPrice::booster, booster);
    return found ? found->price : 0;
}

} // namespace fernhill
