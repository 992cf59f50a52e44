#pragma once

#include "art/Canvas.h"

namespace fernhill::art {

// The cells of all boards, as the game lays them out.
inline constexpr double CellSize = 130, CellPitch = 135; // from one cell to the next
inline constexpr Box CellFace{1, 4, CellSize - 2, CellSize - 5};
inline constexpr double TrayRim = 34; // around the cells of the large board

} // namespace fernhill::art
