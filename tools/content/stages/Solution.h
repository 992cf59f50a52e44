#pragma once

#include "game/tile_match/stages/TilePosition.h"

namespace fernhill::content {

// The taps that clear one part of a stage file with this many colours. The compiler lists them all in Solutions.json
// beside the bundles, for tests.
struct Solution {
    int stage = 0, part = 0, colours = 0;
    std::vector<TilePosition> taps;
};
RECORD(Solution, stage, part, colours, taps)

} // namespace fernhill::content
