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

// Items that the rules of both boards know by their id.
namespace ItemIds {
inline constexpr int CoinPile = 5200; // what bubbles and hats end as
inline constexpr int Basket = 5400;
inline constexpr int BarRefill = 3202; // the refill item that the item bar offers
} // namespace ItemIds

} // namespace fernhill
