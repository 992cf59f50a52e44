#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct FtueSettingData;

// What would break a lesson or trap its player, one line each. Needs a game on the map with all bundles loaded; it
// creates every window, to look for the paths.
std::vector<std::string> CheckLessons(const FtueSettingData& table);

} // namespace fernhill
