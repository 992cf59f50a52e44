/*
 * Numbers the cells of a cut, finds them by place, and shapes the pieces: each side between two
 * cells is drawn once, and the neighbour gets its opposite.
 */
#include "game/events/jigsaw/board/JigsawShapes.h"

namespace fernhill {

namespace {

// Negating swaps knob (1) and hole (-1) and leaves the border at 0.
ConnectorType Opposite(ConnectorType side)
{
    return ConnectorType(-int(side));
}

ConnectorType Draw(Random& random)
{
    return random.Range(0, 2) == 0 ? ConnectorType::TAB : ConnectorType::BLANK;
}

} // namespace

Vec2 JigsawGrid::CenterOf(int cell) const
{
    const Vec2 size = CellSize();
    // With 3 rows, cell 7 is in column 7 / 3 = 2 and row 7 % 3 = 1.
    return {size.x * (float(cell / rows) + 0.5f) - area.x / 2, size.y * (float(cell % rows) + 0.5f) - area.y / 2};
}

int JigsawGrid::CellAt(Vec2 point) const
{
    const Vec2 size = CellSize();
    // floor, as a cast would pull places just outside, such as -.5, into column 0.
    const int column = int(std::floor((point.x + area.x / 2) / size.x)),
              row = int(std::floor((point.y + area.y / 2) / size.y));
    const bool isInside = column >= 0 && column < columns && row >= 0 && row < rows;
    return isInside ? column * rows + row : -1;
}

std::vector<BlockInfo> CreateBlocksInfo(const JigsawGrid& grid, Vec2 picture, Random& random)
{
    const Vec2 cell = grid.CellSize();
    std::vector<BlockInfo> blocks;
    for (int column = 0; column < grid.columns; ++column) {
        for (int row = 0; row < grid.rows; ++row) {
            BlockInfo block;
            // The left neighbour lies a whole column back in the list, so the loops must keep this
            // order.
            if (column > 0)
                block.left = Opposite(blocks[blocks.size() - size_t(grid.rows)].right);
            if (column + 1 < grid.columns)
                block.right = Draw(random);
            if (row > 0)
                block.bottom = Opposite(blocks.back().top);
            if (row + 1 < grid.rows)
                block.top = Draw(random);
            // The lower left corner of the two by two cells; for cells at the border it can lie
            // outside the picture, which makes uv negative.
            const Vec2 corner = grid.CenterOf(int(blocks.size())) + picture / 2 - cell;
            block.uv = {corner.x / picture.x, corner.y / picture.y, 2 * cell.x / picture.x, 2 * cell.y / picture.y};
            blocks.push_back(block);
        }
    }
    return blocks;
}

} // namespace fernhill
