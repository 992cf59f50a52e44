#pragma once

#include <string>
#include <vector>

namespace fernhill {

// For the content check: the faults of the car's two tables. Needs a game on the map.
std::vector<std::string> CheckCarTables();

} // namespace fernhill
