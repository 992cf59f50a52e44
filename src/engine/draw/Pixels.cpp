/*
 * Stores, compresses and prepares pictures whose 32-bit pixels lie row by row, without gaps, with
 * alpha in the top byte. Methods that make a new picture size it with Unwritten and then fill all
 * of it. Failures of the compression library become a GameError.
 */
#include "engine/draw/Pixels.h"

#include "engine/base/errors/GameError.h"

#include <algorithm>
#include <zstd.h>

namespace fernhill::engine {

namespace {

constexpr int CompressionLevel = 5; // higher ones gain little and slow down every content build

// Two channels are summed at once, with room between them for the carry.
uint32_t Mean(uint32_t a, uint32_t b, uint32_t c, uint32_t d)
{
    // Adding 2 before the division by 4 rounds to the nearest: 1, 2, 2, 2 gives 9 / 4 = 2. Four
    // times 255 plus 2 is 1022, which needs 10 bits and stays clear of the next channel, 16 bits
    // up.
    constexpr uint32_t Mask = 0xff00ff, Rounding = 0x020002;
    const uint32_t even = (a & Mask) + (b & Mask) + (c & Mask) + (d & Mask) + Rounding;
    const uint32_t odd = (a >> 8 & Mask) + (b >> 8 & Mask) + (c >> 8 & Mask) + (d >> 8 & Mask) + Rounding;
    return (even >> 2 & Mask) | (odd >> 2 & Mask) << 8;
}

bool LookAlike(uint32_t a, uint32_t b)
{
    if (a == b)
        return true;
    const auto isNear = [&](int shift) {
        const int difference = int(a >> shift & 255) - int(b >> shift & 255);
        return difference >= -1 && difference <= 1;
    };
    // Alpha has to match exactly; the other channels may differ by 1.
    return a >> 24 == b >> 24 && isNear(0) && isNear(8) && isNear(16);
}

} // namespace

Pixels Pixels::Unwritten(int width, int height)
{
    Pixels pixels;
    pixels.width = width;
    pixels.height = height;
    pixels.values.resize(size_t(width) * size_t(height));
    return pixels;
}

Pixels Pixels::Decompress(int width, int height, std::string_view compressed)
{
    Pixels pixels = Unwritten(width, height);
    const size_t size = pixels.values.size() * sizeof(uint32_t);
    // The library reports errors as huge sizes, so one comparison catches these as well as data
    // for a picture of another size.
    if (ZSTD_decompress(pixels.values.data(), size, compressed.data(), compressed.size()) != size)
        throw GameError("A compressed picture is damaged");
    return pixels;
}

std::string Pixels::Compress() const
{
    const size_t size = values.size() * sizeof(uint32_t);
    // The bound is enough for the worst case; the unused rest is cut off below.
    std::string compressed(ZSTD_compressBound(size), '\0');
    const size_t used = ZSTD_compress(compressed.data(), compressed.size(), values.data(), size, CompressionLevel);
    if (ZSTD_isError(used))
        throw GameError(std::string("A picture can't be compressed: ") + ZSTD_getErrorName(used));
    return compressed.substr(0, used);
}

Pixels Pixels::Halved() const
{
    // Rounded up, so 5 by 3 becomes 3 by 2 and a side of 1 stays 1.
    Pixels half = Unwritten((width + 1) / 2, (height + 1) / 2);
    const int whole = width / 2;
    uint32_t* to = half.values.data();
    for (int y = 0; y < height; y += 2) {
        const uint32_t* const upper = values.data() + size_t(y) * size_t(width);
        // An odd last row is averaged with itself, as is an odd last column below.
        const uint32_t* const lower = y + 1 < height ? upper + width : upper;
        for (int x = 0; x < whole; ++x)
            to[x] = Mean(upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
        to += whole;
        if (width % 2)
            *to++ = Mean(upper[width - 1], upper[width - 1], lower[width - 1], lower[width - 1]);
    }
    return half;
}

bool Pixels::IsOpaque() const
{
    return std::ranges::all_of(values, [](uint32_t pixel) { return pixel >> 24 == 255; });
}

void Pixels::EvenOut()
{
    uint32_t* pixel = values.data();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x, ++pixel) {
            // Compares with the neighbour as already evened out, so differences don't add up: 10,
            // 11, 12 becomes 10, 10, 12, and no channel moves by more than 1. Longer runs of equal
            // pixels compress better.
            if (x > 0 && LookAlike(*pixel, pixel[-1]))
                *pixel = pixel[-1];
            else if (y > 0 && LookAlike(*pixel, pixel[-width]))
                *pixel = pixel[-width];
        }
}

// Both rectangles must lie wholly inside their pictures; x and y are the upper left corner in this
// one.
void Pixels::Copy(const Pixels& from, int fromX, int fromY, int copyWidth, int copyHeight, int x, int y)
{
    for (int row = 0; row < copyHeight; ++row) {
        std::copy_n(&from.values[size_t(fromY + row) * size_t(from.width) + size_t(fromX)], copyWidth,
                    &values[size_t(y + row) * size_t(width) + size_t(x)]);
    }
}

} // namespace fernhill::engine
