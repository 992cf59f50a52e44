#pragma once

#include <cstdint>
#include <vector>

namespace fernhill::engine {

// One letter as pixels: how much of each it covers, or its own colours.
struct GlyphMask {
    int left = 0, top = 0, width = 0, height = 0; // from its place on the base line, downwards
    std::vector<uint8_t> cover;
    std::vector<uint32_t> colors; // premultiplied; only of emoji
};

// Letters are drawn once for each size and thickness and put together to texts: drawing outlines is slow.
class GlyphMasks {
public:
    // `scale` makes the font's own size pixels; `stroke` pixels are added round the letter's line; `shift` is the
    // part of a pixel by which it stands further right.
    static const GlyphMask& Of(int font, uint32_t glyph, float scale, float stroke, float shift);
    // Between two texts: gives memory back when there are too many.
    static void Trim();
};

} // namespace fernhill::engine
