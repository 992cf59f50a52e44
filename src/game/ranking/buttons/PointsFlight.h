#pragma once

#include "engine/base/calls/Completion.h"
#include "game/core/items/Position.h"
#include "game/ranking/race/RankingVariant.h"

#include <string>

namespace fernhill {

// Points fly from a cell of the board to the race's button above it. When that is scrolled away, they pop up over the
// cell instead.
void FlyRankingPoints(EActivityType race, const std::string& icon, int points, Position from, Completion landed);

} // namespace fernhill
