#pragma once

#include "content/town/GroundLayers.h"

#include <map>

namespace fernhill::content {

bool IsAtSea(const TownPlan& plan, Vec2 point);
bool IsOnBeach(const TownPlan& plan, Vec2 point, float clearance = 0);
float DistanceToShore(const TownPlan& plan, Vec2 point); // from either side; huge without a sea

// From the bottom up. Neither adds anything to a map without them.
void AddBeaches(GroundLayers& ground, const TownPlan& plan);
void AddSea(GroundLayers& ground, const TownPlan& plan);

// By the building that mends a stretch.
void AddPromenades(GroundLayers& ground, const std::map<int, std::vector<Line>>& stretches, bool isMended);
void AddPlanks(GroundLayers& ground, std::span<const Box> planks, bool isMended);
void AddFootprints(GroundLayers& ground, std::span<const Line> trails, const std::string& colour = "#D9BF85");
std::vector<Box> PlanksOf(const Box& pier); // across its longer side

} // namespace fernhill::content
