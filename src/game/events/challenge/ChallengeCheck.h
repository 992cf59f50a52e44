#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct EnergyABTestConfig;
struct WeekChallengeSettingData;

// The faults of the challenge's table and of the day lists of the A/B levels, for the content check.
std::vector<std::string> CheckChallenge(const WeekChallengeSettingData& table, const EnergyABTestConfig& abTest);

} // namespace fernhill
