#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

#include <cstdint>
#include <vector>

namespace fernhill {

// What stands in a cell in place of the wanted item's merge id once it is done.
struct BingoGridState {
    static constexpr int COMMIT = -1; // handed in
    static constexpr int BINGO = -2;  // the same, and part of a complete line or the last of its card

    static constexpr bool IsDone(int cell) { return cell < 0; }
};

// The player's state in this week's event.
struct BingoArchive {
    bool popStart = false;  // the start window has been shown
    int64_t startTicks = 0; // of the trusted local clock
    int skinId = -1;
    int groupIndex = -1; // chosen by the player; -1 until then
    int roundIndex = 0;
    bool initGrid = false;  // the round's card has been filled
    std::vector<int> grids; // its cells, row by row
};
RECORD(BingoArchive, popStart, startTicks, skinId, groupIndex, roundIndex, initGrid, grids)

} // namespace fernhill
