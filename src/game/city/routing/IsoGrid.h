#pragma once

#include "engine/base/values/Math.h"

namespace fernhill {

// The routing grid's cells are diamonds on the map. The content compiler shares these conversions with the game.
struct IsoGrid {
    static constexpr float TileWidth = 100, TileHeight = 50;
    static constexpr float OriginY = 25; // of the grid point (0, 0)
    static constexpr int SubCells = 5;   // along each axis of a cell

    static constexpr engine::Vec2 DirectionOnMap(engine::Vec2 step)
    {
        return {(step.x - step.y) * TileWidth / 2, -(step.x + step.y) * TileHeight / 2};
    }

    static constexpr engine::Vec2 ToMap(engine::Vec2 point) { return DirectionOnMap(point) + engine::Vec2{0, OriginY}; }

    static constexpr engine::Vec2 ToGrid(engine::Vec2 position)
    {
        const float across = position.x / TileWidth, down = (OriginY - position.y) / TileHeight;
        return {down + across, down - across};
    }
};

} // namespace fernhill
