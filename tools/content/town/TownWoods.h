#pragma once

#include "content/town/TownPlan.h"

namespace fernhill::content {

// Grass, at least `clearance` from the edge of every path, plaza, water, track and field.
bool IsMeadow(const TownPlan& plan, Vec2 point, float clearance);

// Where trees stand close, away from the edge of a wood.
bool IsDeepInWood(const TownPlan& plan, Vec2 point);

// Trees and bushes for all that stays free: woods with edges and clearings around the town, a few trees between the
// houses. When a chapter opens new ground, some give way, and others grow at the wood's new edge.
struct Woods {
    std::vector<TownPlan::Picture> lasting, before, after;
};
Woods WoodsOf(const TownPlan& plan);

} // namespace fernhill::content
