#pragma once

#include "content/town/TownPlan.h"

namespace fernhill::content {

// What the key `traffic` of a map gives.
engine::Value TrafficLightOf(const TownPlan& plan); // a node of the scene
engine::Value PatrolScriptOf(const TownPlan& plan); // the template that drives vans, boats or sledges

} // namespace fernhill::content
