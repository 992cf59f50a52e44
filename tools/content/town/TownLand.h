#pragma once

#include "content/town/TownPlan.h"

namespace fernhill::content {

// The fields of a map's MapTerrain component: meadow, rivers, rails, paths and flowers, from the bottom up.
engine::Value TerrainOf(const TownPlan& plan);

// All that can be seen of a map, also on wide screens.
Box LandOf(const TownPlan& plan);

} // namespace fernhill::content
