#pragma once

#include <optional>
#include <string_view>

namespace fernhill {

// Older installations kept some totals in the preferences. Gives such a number and deletes it there.
std::optional<double> TakeOldPreference(std::string_view key);

} // namespace fernhill
