#pragma once

#include "game/board/items/UserMergeData.h"

#include <deque>

namespace fernhill {

// What every kind saves about its game; each kind derives its own record. One game at a time, under the game's name.
struct LittleGameArchive {
    int64_t endTicks = 0; // of the trusted local clock
    bool popupToday = false;
    bool buyEnergyGift = false, claimFreeEnergyGift = false;
    int m_nBuyGift = 0, m_nFreeGift = 0; // how often they were taken
};
RECORD(LittleGameArchive, endTicks, popupToday, buyEnergyGift, claimFreeEnergyGift, m_nBuyGift, m_nFreeGift)

// The little board: its cells, and the items that wait to be played.
struct LittleAreaArchive {
    int m_nBallAddCount = 0; // so many waiting items were swept off the board; one tap brings them all back
    UserMergeData::ArrayMergeItem mergeItems{Position::BlockCountX, Position::BlockCountY};
    std::vector<int> rewardItems;     // merge ids in the board's own bubble, the last one first
    std::vector<int> m_savePlayItems; // the queue as it is stored
    std::deque<int> m_queuePlayItems; // merge ids, the next one first
};
RECORD(LittleAreaArchive, m_nBallAddCount, mergeItems, rewardItems, m_savePlayItems)

} // namespace fernhill
