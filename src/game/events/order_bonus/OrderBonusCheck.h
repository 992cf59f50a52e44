#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct TaskDailyRewardSettingData;

// What the happy hour could not work with, one line each.
std::vector<std::string> CheckOrderBonus(const TaskDailyRewardSettingData& table);

} // namespace fernhill
