#pragma once

#include "engine/base/records/Record.h"

#include <functional>

namespace fernhill {

// The eight directions to a neighbouring cell, in the boards' numbering.
enum class TDirection : int {
    None = -2,
    EDir_InSitu = -1,
    EDir_Up = 0,
    EDir_Right = 1,
    EDir_Down = 2,
    EDir_Left = 3,
    EDir_RightUp = 4,
    EDir_RightDown = 5,
    EDir_LeftDown = 6,
    EDir_LeftUp = 7,
};

// A cell of a merge board: column from the left, row from the top.
struct Position {
    static constexpr int BlockCountX = 7, BlockCountY = 9; // of the main board
    static constexpr int direction[8][2] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    static const Position UnAvailablePos; // no cell

    int x = 0, y = 0;

    constexpr Position() = default;
    constexpr Position(int x, int y) : x(x), y(y) {}

    // Lies on the main board.
    constexpr bool IsAvailable() const { return IsAvailable(x, y); }
    static constexpr bool IsAvailable(int x, int y) { return x >= 0 && x < BlockCountX && y >= 0 && y < BlockCountY; }

    static constexpr int GetSqrtDistance(Position a, Position b) // squared
    {
        return (a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y);
    }

    // The cell so many steps away, also beyond the board.
    constexpr Position GoTo(TDirection way, int step) const
    {
        if (way < TDirection::EDir_Up)
            return *this;
        const int (&one)[2] = direction[int(way)];
        return {x + one[0] * step, y + one[1] * step};
    }

    constexpr bool operator==(const Position&) const = default;
    constexpr Position operator+(Position o) const { return {x + o.x, y + o.y}; }

    // --- Nobody uses these yet: for cells that change in place, or that a table writes as one number.
    static constexpr Position FromInt(int v) { return {v % 100, v / 100}; }
    constexpr void Set(int newX, int newY) { *this = Position(newX, newY); }
    // Packed as x + 100 * y, as some tables hold it.
    constexpr int ToInt() const { return x + y * 100; }
    constexpr void MakeItUnAvailable();
};
RECORD(Position, x, y)

inline constexpr Position Position::UnAvailablePos{-999999, -999999};

constexpr void Position::MakeItUnAvailable()
{
    x = UnAvailablePos.x;
}

} // namespace fernhill

template <>
struct std::hash<fernhill::Position> {
    size_t operator()(fernhill::Position p) const { return std::hash<int64_t>()(int64_t(p.y) << 32 | uint32_t(p.x)); }
};
