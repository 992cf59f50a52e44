#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct CardSeasonConfig;
struct CardSettingData;

// The faults of the schedule and of all seasons' tables, for the content check.
std::vector<std::string> CheckCards(const CardSettingData& schedule);
std::vector<std::string> CheckCardSeason(const CardSeasonConfig& season);

} // namespace fernhill
