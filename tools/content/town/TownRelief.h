#pragma once

#include "content/town/GroundLayers.h"

namespace fernhill::content {

// Mountains: rock faces between terraces, steps where paths climb them, snow that melts around mended houses, the
// valley far below and the peaks behind. None of it is added to a map without its key.

bool IsOnCliff(const TownPlan& plan, Vec2 point, float clearance = 0);
bool IsSnowed(const TownPlan& plan, Vec2 point, bool withDrifts); // those melt when the ruins in them are mended
Box FootOf(const TownPlan::Patch& cliff);                         // the ground that it stands on
std::vector<TownPlan::Patch> CliffsOf(const TownPlan& plan);      // their pictures, from the back to the front

void AddSnow(GroundLayers& ground, const TownPlan& plan, const Box& land);
void AddRocks(GroundLayers& ground, const TownPlan& plan); // along rivers
void AddCliffs(GroundLayers& ground, const TownPlan& plan);
void AddSteps(GroundLayers& ground, const TownPlan& plan);
void AddHorizons(GroundLayers& ground, const TownPlan& plan, const Box& land);

} // namespace fernhill::content
