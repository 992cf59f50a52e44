#pragma once

namespace fernhill {

// What UIChangeBuilding and the catalogue both do with a variant of a building group.
namespace VariantActions {

void PlayUnlockAnim(int group, int index);
void CountChange(); // every fifth change uploads the player's data

bool SendTask(int group, int index);     // makes its item price a board order; false when that is refused
void ShowHowToPay(int group, int index); // pops the price item's chain, else UINoStar

} // namespace VariantActions

} // namespace fernhill
