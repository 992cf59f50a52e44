#pragma once

#include "game/board/items/UserMergeData.h"

namespace fernhill {

// Fits a loaded item to the item table, which may have changed since the save: drops the products that no longer
// exist. False when the item itself has left the game.
bool RepairItem(UserMergeData::MergeItem& item);

// Empties the cell when its item has left the game.
void RepairCell(UserMergeData::Cell& cell);

// A grid of another size keeps the cells that the board has.
void FitToBoard(UserMergeData::ArrayMergeItem& cells);

// Fills a producer that is neither full nor waiting.
void RefillIdleProducer(UserMergeData::MergeItem& item);

} // namespace fernhill
