#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct InfiniteRewardSettingData;

// What the ladder could not work with, one line each. Needs a game with its tables loaded.
std::vector<std::string> CheckLadder(const InfiniteRewardSettingData& table);

} // namespace fernhill
