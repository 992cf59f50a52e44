#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct LittleAreaArchive;
struct LittleGameConfig;
struct LittleGameSettingData;

// What the little games could not work with, one line each. Needs a game with its tables and the themes' bundles
// loaded.
std::vector<std::string> CheckLittleGames(const LittleGameSettingData& table);

// The same for one game's items and the first layout of its board.
std::vector<std::string> CheckLittleBoard(const LittleGameConfig& game, const LittleAreaArchive& layout);

} // namespace fernhill
