#pragma once

#include "content/Source.h"
#include "game/tile_match/rules/RunningStage.h"

namespace fernhill::content {

// Reads the text picture of a part's layers and stacks, as content/stages/README.md describes it, and fails when the
// part could not be cleared or shown. Seed and colour count are left to the caller.
StagePart ReadHeap(const Source& picture);

// What a tile, or a stack with its fan, covers of the board; in design pixels from the middle, y downwards.
struct TileArea {
    float left, top, right, bottom;

    static TileArea Of(TilePosition pos, const StageBounds& bounds);
    static TileArea Of(const BlindBlockGroup& stack, const StageBounds& bounds);
    bool Overlaps(const TileArea& other) const;
};

// What a heap may cover: the screen less a margin, between the title and the pass stacks.
inline constexpr TileArea Lawn{-530, -610, 530, 610};

} // namespace fernhill::content
