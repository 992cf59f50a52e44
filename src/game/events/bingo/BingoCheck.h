#pragma once

#include "game/events/bingo/BingoConfig.h"

namespace fernhill {

// What bingo could not work with, one line each. Needs a game with its tables loaded.
std::vector<std::string> CheckBingo(const BingoConfig& table);

} // namespace fernhill
