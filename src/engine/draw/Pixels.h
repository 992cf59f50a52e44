#pragma once

#include "engine/draw/LargeMemory.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

// A picture in main memory: premultiplied BGRA, rows from top to bottom.
struct Pixels {
    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), values(size_t(width) * size_t(height), 0) {}
    static Pixels Unwritten(int width, int height); // for a picture that is filled at once

    // Throws GameError when the bytes are not a compressed picture of that size.
    static Pixels Decompress(int width, int height, std::string_view compressed);
    std::string Compress() const;

    Pixels Halved() const; // each pixel is the mean of four; odd sizes round up
    bool IsOpaque() const;

    // Takes over a neighbour's colour where no channel differs by more than 1. Nobody sees that, and soft gradients
    // compress by a seventh.
    void EvenOut();

    // Copies a rectangle of another picture to (x, y). It must lie inside both.
    void Copy(const Pixels& from, int fromX, int fromY, int copyWidth, int copyHeight, int x, int y);

    int width = 0, height = 0;
    std::vector<uint32_t, LargeMemory<uint32_t>> values;
};

} // namespace fernhill::engine
