/*
 * Adds up the tiles of a running stage by colour, wherever they lie, and expects each total to be
 * a multiple of three and no colour to be above the highest allowed.
 */
#pragma once

#include "game/tile_match/rules/MireoLogic.h"

#include <gtest/gtest.h>
#include <map>

namespace fernhill::tests {

// A stage can only be won while three of each picture are left, or six, nine ...
inline void ExpectWholeTriples(const MireoLogic& logic)
{
    std::map<int, int> totals;
    const auto count = [&totals](const std::vector<int>& colors) {
        for (const int color : colors)
            ++totals[color];
    };
    for (const RunningStage::Tile& tile : logic.Part().Tiles())
        ++totals[tile.color];
    for (const BlindBlockGroup& stack : logic.Part().BlindBlockGroups())
        count(stack.blocks);
    for (int stack = 0; stack < PassStacks::StackCount; ++stack)
        count(logic.RunningData().PassBlocks()[stack]);
    count(logic.CollectColor());
    // Empty places are counted like a colour; left in, their number would have to divide by three
    // too.
    totals.erase(PassStacks::Hole);
    for (const auto& [color, total] : totals) {
        EXPECT_EQ(total % TileTray::Triple, 0) << "colour " << color;
        EXPECT_LE(color, GameUitil::MaxColorCount);
    }
}

} // namespace fernhill::tests
