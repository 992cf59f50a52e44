#pragma once

#include "content/town/TownPlan.h"

namespace fernhill::content {

// Short ways to write the node trees of a map.
engine::Value Fields(std::initializer_list<engine::Value::Member> members);
engine::Value Numbers(std::initializer_list<float> numbers); // to a tenth
engine::Value MapNode(const std::string& name, Vec2 at = {}, const char* layer = "Map");
engine::Value& AddChild(engine::Value& parent, engine::Value child); // valid until the parent gets another one
engine::Value& AddComponent(engine::Value& node, const char* type, engine::Value fields = engine::Value::Object());

// The templates that stand on a map's marks.
engine::Value BuildingTemplate(const TownPlan& plan, const TownPlan::Building& building, int number); // 0 = the ruin
engine::Value DebrisTemplate(const TownPlan::Debris& debris);
engine::Value SceneryTemplate(const std::string& name, std::span<const TownPlan::Picture> plants);

} // namespace fernhill::content
