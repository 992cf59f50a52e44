#pragma once

#include "game/core/items/MergeData.h"

#include <string>

namespace fernhill {

// What tiles, the item bar and the help windows write about items and their waits.
struct ItemTexts {
    // --- Times; all are empty from 0 down
    static std::string MinutesAndSeconds(int64_t seconds); // "61m1s", "2m", "45s"
    static std::string Duration(int64_t seconds);          // "1h30m": parts that are 0 are left out
    static std::string Countdown(int64_t seconds);         // "25h0m0s", "1m0s", "59s"

    // --- Descriptions, in the player's language. `isMax`: the item is at the top of its chain.
    static std::string Level(int groupId, int mergeLevel);         // "Level 3/8"
    static std::string Describe(std::string_view key, bool isMax); // the key with "Max" behind it for those
    static std::string Special(MergeData::SpecialGameItem kind, int mergeLevel, bool isMax);
    static std::string Collect(const MergeData::CollectItem& config, int groupId, bool isMax);
};

} // namespace fernhill
