#pragma once

#include "game/core/items/Position.h"

#include <array>

namespace fernhill {

// All cells of a merge board in board order: column by column, each from the top. Searches walk them in this order, and
// the first one found wins a tie.
inline constexpr auto BoardCells = [] {
    std::array<Position, Position::BlockCountX * Position::BlockCountY> cells;
    for (int i = 0; i < int(cells.size()); ++i)
        cells[i] = {i / Position::BlockCountY, i % Position::BlockCountY};
    return cells;
}();

} // namespace fernhill
