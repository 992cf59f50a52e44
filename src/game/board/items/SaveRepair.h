#pragma once

#include "game/board/items/UserMergeData.h"

namespace fernhill {

// Fits a loaded item to the item table, which may have changed since the save: drops the products that no longer
// exist. False when the table doesn't know the item itself.
bool RepairItem(UserMergeData::MergeItem& item);

// Empties the cell when the table doesn't know its item.
void RepairCell(UserMergeData::Cell& cell);

// The same for the player's own items outside little games: unknown ones are kept in UnknownItems, and those in gifts.
// False also for a gift that held nothing else.
bool RepairOwnItem(UserMergeData::MergeItem& item);
void RepairOwnCell(UserMergeData::Cell& cell);

// A grid of another size keeps the cells that the board has.
void FitToBoard(UserMergeData::ArrayMergeItem& cells);

// Fills a producer that is neither full nor waiting.
void RefillIdleProducer(UserMergeData::MergeItem& item);

} // namespace fernhill
