/*
 * Turns the text picture of a heap into a StagePart and rejects pictures that break its rules.
 * ReadHeap cuts the text into lines and each line into one row per layer, and ReadRow adds the
 * tiles and stacks it finds there to the part. A RunningStage built from the finished part then
 * gives the tile count and the bounds. The checks need those bounds to turn cells into TileArea
 * rectangles, so they come after the last line is read.
 */
#include "content/stages/Heap.h"

#include "game/tile_match/rules/TileTray.h"

namespace fernhill::content {

namespace {

constexpr std::string_view Arrows = "^v<>"; // in the order of TileDirection

// One line of one layer; a character is one cell wide and two high.
void ReadRow(const Source& picture, std::string_view row, TilePosition pos, StagePart& part)
{
    // A mark is two characters wide, so the body steps once more after reading one: in "..[]<3"
    // the tile has x 2 and the stack x 4.
    for (pos.x = 0; pos.x < int(row.size()); ++pos.x) {
        if (row[size_t(pos.x)] == '.')
            continue;
        const std::string_view mark = row.substr(size_t(pos.x), 2);
        // A line covers two units of y, and "()" lies one unit lower than "[]": in the second
        // line, where y is 2, it gets y 3.
        const TilePosition cell{pos.x, pos.y + (mark == "()"), pos.z};
        const size_t arrow = Arrows.find(mark.front());
        if (!cell.IsAvailable())
            picture.Fail("the cell " + cell.ToString() + " is outside the grid");
        // A mark cut short by the end of the row has one character, which can't be both arrow and
        // digit, so it ends in the last branch.
        if (mark == "[]" || mark == "()")
            part.BlockSettings[size_t(pos.z)](cell.x, cell.y) = MireoBlockLayer::Undealt;
        else if (arrow != Arrows.npos && mark.back() >= '1' && mark.back() <= '9')
            part.BlindBlockGroup.push_back({.viewPos = cell, .count = mark.back() - '0', .dir = TileDirection(arrow)});
        else
            picture.Fail("'" + std::string(mark) + "' is neither a tile nor a stack");
        ++pos.x;
    }
}

void CheckOnLawn(const Source& picture, const TileArea& area)
{
    if (area.left < Lawn.left || area.right > Lawn.right || area.top < Lawn.top || area.bottom > Lawn.bottom)
        picture.Fail("the heap leaves the screen or reaches the pass stacks");
}

void CheckTiles(const Source& picture, const RunningStage& part)
{
    const std::vector<RunningStage::Tile> tiles = part.Tiles();
    for (auto tile = tiles.begin(); tile != tiles.end(); ++tile) {
        const TileArea area = TileArea::Of(tile->pos, part.Bounds());
        CheckOnLawn(picture, area);
        // Tiles may cover those of other layers. The loop stops at the first tile of another
        // layer, so it relies on Tiles() listing a layer's tiles together.
        for (auto other = tile + 1; other != tiles.end() && other->pos.z == tile->pos.z; ++other) {
            if (area.Overlaps(TileArea::Of(other->pos, part.Bounds())))
                picture.Fail("the tiles " + tile->pos.ToString() + " and " + other->pos.ToString() + " overlap");
        }
    }
}

void CheckStacks(const Source& picture, const RunningStage& part)
{
    // Holds the tiles of all layers and, as the loop goes on, the fans already checked, so two
    // stacks can't overlap either.
    std::vector<TileArea> taken;
    for (const RunningStage::Tile& tile : part.Tiles())
        taken.push_back(TileArea::Of(tile.pos, part.Bounds()));
    for (const BlindBlockGroup& stack : part.BlindBlockGroups()) {
        if (stack.viewPos.z != 0)
            picture.Fail("the stack " + stack.viewPos.ToString() + " is not on the bottom layer");
        const TileArea fan = TileArea::Of(stack, part.Bounds());
        CheckOnLawn(picture, fan);
        if (std::ranges::any_of(taken, [&](const TileArea& area) { return fan.Overlaps(area); }))
            picture.Fail("the stack " + stack.viewPos.ToString() + " touches a tile");
        taken.push_back(fan);
    }
}

} // namespace

StagePart ReadHeap(const Source& picture)
{
    StagePart part;
    int y = 0;
    for (const std::string& line : Split(picture.text, '\n', false)) {
        const std::vector<std::string> rows = Split(line, ' ', false);
        if (y > 0 && rows.size() != part.BlockSettings.size())
            picture.Fail("every line needs a row for each layer");
        // The first line sets the number of layers; later lines must match it.
        part.BlockSettings.resize(rows.size());
        for (size_t z = 0; z < rows.size(); ++z)
            ReadRow(picture, rows[z], {0, y, int(z)}, part);
        y += 2;
    }

    const RunningStage heap(part);
    // Zero is asked for separately, since it would pass as a multiple.
    if (const int count = heap.GetBlockCount(); count == 0 || count % TileTray::Triple != 0)
        picture.Fail(Format("{0} tiles are no multiple of 3", count));
    CheckTiles(picture, heap);
    CheckStacks(picture, heap);
    return part;
}

TileArea TileArea::Of(TilePosition pos, const StageBounds& bounds)
{
    const float x = bounds.GetXPos(pos.x), y = -bounds.GetYPos(pos.y);
    return {x - GameUitil::BLOCKWIDTHHALF, y - GameUitil::BLOCKHEIGHTHALF, x + GameUitil::BLOCKWIDTHHALF,
            y + GameUitil::BLOCKHEIGHTHALF};
}

TileArea TileArea::Of(const BlindBlockGroup& stack, const StageBounds& bounds)
{
    TileArea area = Of(stack.viewPos, bounds);
    // The first tile lies at viewPos and the others add a step each: a stack of 4 reaches three
    // distances further, on the side of its direction only.
    const float fan = float(stack.count - 1) * GameUitil::BlindBlockDistance;
    switch (stack.dir) {
    case TileDirection::Up: area.top -= fan; break;
    case TileDirection::Down: area.bottom += fan; break;
    case TileDirection::Left: area.left -= fan; break;
    case TileDirection::Right: area.right += fan; break;
    }
    return area;
}

bool TileArea::Overlaps(const TileArea& other) const
{
    // The comparisons are strict, so areas that merely share an edge don't overlap.
    return left < other.right && other.left < right && top < other.bottom && other.top < bottom;
}

} // namespace fernhill::content
