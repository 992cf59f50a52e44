#pragma once

#include "engine/base/records/Record.h"
#include "engine/base/values/Text.h"
#include "game/tile_match/stages/GameUitil.h"

namespace fernhill {

// A cell of the half-tile grid: column, row (downwards) and layer (0 is the bottom).
struct TilePosition {
    int x = 0, y = 0, z = 0;

    static const TilePosition UnAvailablePos;

    auto operator<=>(const TilePosition&) const = default;

    // Inside the grid; the second form also tests the layer.
    bool IsAvailable() const { return x >= 0 && x < GameUitil::BlockCountX && y >= 0 && y < GameUitil::BlockCountY; }
    bool IsAvailable(int layerCount) const { return IsAvailable() && z >= 0 && z < layerCount; }

    std::string ToString() const { return Format("({0},{1},{2})", x, y, z); }

    // --- Nobody uses these yet: for places that change in place, and hash tables of them.
    int GetHashCode() const { return int(((17u * 31 + unsigned(x)) * 31 + unsigned(y)) * 31 + unsigned(z)); }
    void Set(int newX, int newY, int newZ) { *this = {newX, newY, newZ}; }
    void MakeItUnAvailable() { Set(-1, -1, -1); }
};
RECORD(TilePosition, x, y, z)

inline constexpr TilePosition TilePosition::UnAvailablePos{-99999, -99999, -99999};

} // namespace fernhill
