#pragma once

#include "content/town/TownPlan.h"

namespace fernhill::content {

// Grass, at least `clearance` from the edge of every path, plaza, water, track and field.
bool IsMeadow(const TownPlan& plan, Vec2 point, float clearance);

// How deep in a wood a point lies: below 0 outside, 0 at its edge, 1 where it is darkest.
float DepthOfWood(const TownPlan& plan, Vec2 point);

// Trees and bushes for all that stays free: woods with edges and clearings around the town, a few trees between the
// houses.
std::vector<TownPlan::Picture> WoodsOf(const TownPlan& plan);

} // namespace fernhill::content
