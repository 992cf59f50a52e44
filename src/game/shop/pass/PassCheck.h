#pragma once

#include <string>
#include <vector>

namespace fernhill {

// For the content check: what is wrong with the tables and schedules of the season pass and the piggy bank. One line a
// fault. Their purchase codes are checked with those of the shop.
std::vector<std::string> CheckPassAndPiggyTables();

} // namespace fernhill
