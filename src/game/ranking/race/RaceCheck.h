#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct LocalRankingSettingData;

// The faults of the races' table, for the content check.
std::vector<std::string> CheckRaces(const LocalRankingSettingData& table);

} // namespace fernhill
