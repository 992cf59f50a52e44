#pragma once

namespace fernhill {

// What UIChangeBuilding and the catalogue both do with a variant of a building group.
namespace VariantActions {

// Pays for it if it is priced, and selects it. Price, ownership and selection go into the same save.
void Commit(int group, int index);
void PlayUnlockAnim(int group, int index);
void CountChange(); // every fifth change uploads the player's data

bool SendTask(int group, int index);     // makes its item price a board order; false when that is refused
void ShowHowToPay(int group, int index); // pops the price item's chain, else UINoStar

} // namespace VariantActions

} // namespace fernhill
