#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct AdsPlaySetting;
struct RewardCalenderSettingData;

// The faults of the calendar's table and of its advert rule, for the content check. Needs the window's layout.
std::vector<std::string> CheckCalendar(const RewardCalenderSettingData& table, const AdsPlaySetting& adverts);

} // namespace fernhill
