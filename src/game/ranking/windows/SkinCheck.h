#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct LocalRankingSettingData;

// What the windows name for each race of the table and its skin lacks: pictures, texts and the figure to dress. For the
// content check, with all bundles loaded.
std::vector<std::string> CheckRaceSkins(const LocalRankingSettingData& table);

} // namespace fernhill
