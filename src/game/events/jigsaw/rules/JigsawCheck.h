#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct JigsawPuzzleSettingData;
struct PetConfig;

// What the jigsaws could not work with, one line each. Needs a game with its tables loaded.
std::vector<std::string> CheckJigsaws(const JigsawPuzzleSettingData& table, const PetConfig& pets);

} // namespace fernhill
