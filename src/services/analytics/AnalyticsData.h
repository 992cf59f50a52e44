#pragma once

#include "engine/base/values/OrderedMap.h"
#include "framework/Engine.h"

#include <string>
#include <variant>
#include <vector>

namespace fernhill {

// The properties of an event or of the player.
using AnalyticsValue = std::variant<int64_t, float, double, bool, std::string, std::vector<std::string>>;
using AnalyticsData = OrderedMap<std::string, AnalyticsValue>;

// Properties({{"level", 3}, {"name", name}})
AnalyticsData Properties(std::initializer_list<std::pair<const char*, AnalyticsValue>> properties);

std::string AnalyticsText(const AnalyticsValue& value); // a list is joined by commas

} // namespace fernhill
