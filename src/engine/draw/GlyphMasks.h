#pragma once

#include <cstdint>
#include <vector>

namespace fernhill::engine {

// One rasterised glyph: its coverage, or its own colours.
struct GlyphMask {
    int left = 0, top = 0, width = 0, height = 0; // from its place on the base line, downwards
    std::vector<uint8_t> cover;
    std::vector<uint32_t> colors; // premultiplied; only of emoji
};

// Caches glyphs by size and stroke, since rasterising outlines is slow.
class GlyphMasks {
public:
    // `scale` converts font units to pixels; `stroke` pixels are added round the outline; `shift` is the
    // sub-pixel offset to the right.
    static const GlyphMask& Of(int font, uint32_t glyph, float scale, float stroke, float shift);
    // Call between two texts: frees memory when the cache is too large.
    static void Trim();
};

} // namespace fernhill::engine
