#pragma once

#include "engine/base/values/Math.h"
#include "engine/base/values/Random.h"
#include "framework/Engine.h"

#include <vector>

namespace fernhill {

// How a picture is cut. Cells are numbered column by column from the lower left one.
struct JigsawGrid {
    int rows = 1, columns = 1;
    Vec2 area{1, 1}; // the cut part, which lies in the middle of the picture

    Vec2 CellSize() const { return {area.x / float(columns), area.y / float(rows)}; }
    Vec2 CenterOf(int cell) const; // from the middle of the area
    int CellAt(Vec2 point) const;  // -1 beside the area
};

enum class ConnectorType { BLANK = -1, EDGE = 0, TAB = 1 }; // a hole, the picture's border, a knob

struct BlockInfo {
    ConnectorType left = ConnectorType::EDGE, right = left, top = left, bottom = left;
    Box uv; // the picture's part of two by two cells round this one, in shares of the picture from its lower left
            // corner
};

// The pieces by cell: neighbours fit, and the border is straight.
std::vector<BlockInfo> CreateBlocksInfo(const JigsawGrid& grid, Vec2 picture, Random& random);

} // namespace fernhill
