#pragma once

#include "content/sound/Score.h"

namespace fernhill::content {

// Where two voices stand a semitone or a minor ninth apart for longer than a passing note, as text with bar and beat.
// Strings count for as long as they ring.
std::vector<std::string> Clashes(const Score& score);

// The same for the notes of merges, which may sound at any time on a board: C, D, E, G and A.
std::vector<std::string> ClashesWithMerges(const Score& score);

} // namespace fernhill::content
