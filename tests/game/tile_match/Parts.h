/*
 * Builds small stage parts for the tests: HeldPart lays tiles with fixed colours, FlatPart spreads
 * them over one layer, and UndealtPart turns such a layer into one whose colours are still to be
 * dealt.
 */
#pragma once

#include "game/tile_match/rules/RunningStage.h"

namespace fernhill::tests {

inline StagePart HeldPart(const std::vector<RunningStage::Tile>& tiles, std::vector<BlindBlockGroup> stacks = {})
{
    StagePart part{.Seed = 1, .ColorCount = 9, .HoldingStage = true, .BlindBlockGroup = std::move(stacks)};
    for (const auto& [pos, color] : tiles) {
        // The list grows to the highest layer used, so tiles may come in any order and layers
        // between may stay empty.
        part.BlockSettings.resize(std::max(part.BlockSettings.size(), size_t(pos.z + 1)));
        part.BlockSettings[size_t(pos.z)](pos.x, pos.y) = color;
    }
    return part;
}

// Where the tile of this index lies in a FlatPart.
inline TilePosition FlatPlace(int index)
{
    // Eight to a row and two cells apart, so no tile is within one cell of another: index 9 lies
    // at {2, 2, 0}.
    return {index / 8 * 2, index % 8 * 2, 0};
}

// Open tiles side by side.
inline StagePart FlatPart(const std::vector<int>& colors)
{
    std::vector<RunningStage::Tile> tiles;
    for (const int color : colors)
        tiles.push_back({FlatPlace(int(tiles.size())), color});
    return HeldPart(tiles);
}

inline StagePart UndealtPart(int tiles, int colors)
{
    StagePart part = FlatPart(std::vector<int>(size_t(tiles), MireoBlockLayer::Undealt));
    part.ColorCount = colors;
    part.HoldingStage = false;
    return part;
}

} // namespace fernhill::tests
