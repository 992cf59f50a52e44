#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct LittleGameConfig;

// Why a little game can't be played; the manager leaves such a game out. Needs the item table.
std::vector<std::string> FaultsOf(const LittleGameConfig& config);

} // namespace fernhill
