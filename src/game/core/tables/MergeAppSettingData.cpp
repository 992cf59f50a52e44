/*
 * Chooses the hint delay for a player's level from the tiers in helpIntervals.
 */
#include "game/core/tables/MergeAppSettingData.h"

#include "game/core/tables/Tiers.h"

namespace fernhill {

float MergeAppSettingData::GetHelpInterval(int playerLevel) const
{
    const HelpInterval* tier = TierFor(helpIntervals, &HelpInterval::level, playerLevel);
    if (!tier)
        return 10;
    // A zero interval defers to the last entry: with {5, 0} and {10, 8}, the first tier yields 8.
    return tier->interval != 0 ? tier->interval : helpIntervals.back().interval;
}

} // namespace fernhill
