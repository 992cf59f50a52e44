#pragma once

#include "engine/draw/LargeMemory.h"
#include "game/core/items/Position.h"

#include <vector>

namespace fernhill {

// A value for each cell from (0, 0) to (width - 1, height - 1).
template <class T>
class Grid {
public:
    Grid() = default;
    Grid(int width, int height) : m_width(width), m_height(height), m_cells(size_t(width) * size_t(height), T()) {}

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    bool Contains(Position p) const { return p.x >= 0 && p.x < m_width && p.y >= 0 && p.y < m_height; }

    T& operator[](Position p) { return m_cells[Index(p)]; }
    const T& operator[](Position p) const { return m_cells[Index(p)]; }
    T At(Position p) const { return Contains(p) ? (*this)[p] : T(); } // also outside the grid

private:
    size_t Index(Position p) const { return size_t(p.x) * size_t(m_height) + size_t(p.y); }

    int m_width = 0, m_height = 0;
    std::vector<T, engine::LargeMemory<T>> m_cells; // a search in the town fills megabytes at once
};

using WalkGrid = Grid<uint8_t>; // 1: walkable

} // namespace fernhill
