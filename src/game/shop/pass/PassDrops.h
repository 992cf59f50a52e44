#pragma once

#include "game/core/tables/RewardTables.h"

namespace fernhill {

struct BattlePassData;

// Which pass item a merge drops: by the ticket, the player's level and the value of the merged item.
class PassDrops {
public:
    static constexpr int NoItem = -1;

    PassDrops(const BattlePassData& season, int playerLevel);

    bool NeedGen(int itemValue) const; // a random draw
    int GetGenItem(int itemValue) const;

private:
    const BattlePassSettingData::GenConfig* m_config; // null when the table has no row
};

} // namespace fernhill
