/*
 * Rasterises single glyphs with Cairo and keeps the results for the rest of the program, until the
 * cache is trimmed. Of rounds stroke and shift to coarse steps, looks the glyph up by these, and
 * calls Draw only for a new key. The total of pixels grows with each new mask, and Trim empties
 * the whole cache once that total reaches its limit.
 */
#include "engine/draw/GlyphMasks.h"

#include "engine/draw/TextBody.h"

namespace fernhill::engine {
namespace {

// Counts pixels, not bytes: a coverage pixel takes one byte, a coloured one four.
constexpr size_t MostPixels = 8 << 20;
// Shifts are kept in quarters of a pixel, strokes in eighths.
constexpr float ShiftSteps = 4, StrokeSteps = 8;

// The scale is kept as the bits of its float, so only exactly equal scales share a mask.
struct Key {
    uint32_t font, glyph, scale, stroke, shift;
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    size_t operator()(const Key& k) const
    {
        uint64_t hash = 0;
        for (const uint32_t part : {k.font, k.glyph, k.scale, k.stroke, k.shift})
            hash = (hash ^ part) * 0x9e3779b97f4a7c15ull;
        // Folds the upper half into the lower, since multiplication carries differences only
        // upwards.
        return hash ^ hash >> 32;
    }
};

struct Masks {
    std::unordered_map<Key, GlyphMask, KeyHash> all;
    size_t pixels = 0;
};

// The cache is never destroyed, so masks stay usable while other static objects are torn down.
Masks& Kept()
{
    static Masks* const masks = new Masks;
    return *masks;
}

struct Release {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* cairo) const { cairo_destroy(cairo); }
    void operator()(cairo_scaled_font_t* font) const { cairo_scaled_font_destroy(font); }
};

std::unique_ptr<cairo_scaled_font_t, Release> Scaled(const TextFont& font, float scale)
{
    static cairo_font_options_t* const options = [] {
        cairo_font_options_t* const made = cairo_font_options_create();
        cairo_font_options_set_hint_style(made, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(made, CAIRO_HINT_METRICS_OFF);
        cairo_font_options_set_antialias(made, CAIRO_ANTIALIAS_GRAY);
        return made;
    }();
    cairo_matrix_t size = font.size, upright;
    cairo_matrix_init_identity(&upright);
    // Only the linear part is scaled; the offsets x0 and y0 stay as they are.
    for (double* part : {&size.xx, &size.xy, &size.yx, &size.yy})
        *part *= scale;
    return std::unique_ptr<cairo_scaled_font_t, Release>(cairo_scaled_font_create(font.face, &size, &upright, options));
}

GlyphMask Draw(const TextFont& font, uint32_t index, float scale, float stroke, float shift)
{
    const auto scaled = Scaled(font, scale);
    cairo_glyph_t glyph{index, 0, 0};
    cairo_text_extents_t ink;
    cairo_scaled_font_glyph_extents(scaled.get(), &glyph, 1, &ink);
    GlyphMask mask;
    // A glyph without ink, such as a space, gives an empty mask, which is cached like the others.
    if (ink.width <= 0 || ink.height <= 0)
        return mask;

    // Half of the stroke lies outside the outline, and one more pixel leaves room for soft edges.
    // With bearing 0.5, width 6, shift 0.25 and no stroke, left is floor(-0.25) = -1, the right
    // edge is ceil(7.75) = 8, and the mask is 9 wide.
    const double around = stroke / 2 + 1;
    mask.left = int(std::floor(ink.x_bearing + shift - around));
    mask.top = int(std::floor(ink.y_bearing - around));
    mask.width = int(std::ceil(ink.x_bearing + ink.width + shift + around)) - mask.left;
    mask.height = int(std::ceil(ink.y_bearing + ink.height + around)) - mask.top;

    const cairo_format_t format = font.colored ? CAIRO_FORMAT_ARGB32 : CAIRO_FORMAT_A8;
    const std::unique_ptr<cairo_surface_t, Release> surface(
        cairo_image_surface_create(format, mask.width, mask.height));
    const std::unique_ptr<cairo_t, Release> cairo(cairo_create(surface.get()));
    // Moves the glyph so that the mask's left and top edges fall on pixel 0 of the surface.
    glyph.x = shift - mask.left;
    glyph.y = -mask.top;
    cairo_set_scaled_font(cairo.get(), scaled.get());
    if (font.colored) {
        cairo_show_glyphs(cairo.get(), &glyph, 1);
    } else {
        cairo_glyph_path(cairo.get(), &glyph, 1);
        if (stroke > 0) {
            cairo_set_line_width(cairo.get(), stroke);
            cairo_set_line_join(cairo.get(), CAIRO_LINE_JOIN_ROUND);
            // Keeps the path, which the fill below still needs.
            cairo_stroke_preserve(cairo.get());
        }
        cairo_fill(cairo.get());
    }
    cairo_surface_flush(surface.get());

    const unsigned char* const data = cairo_image_surface_get_data(surface.get());
    const int stride = cairo_image_surface_get_stride(surface.get());
    // Copies row by row because Cairo may pad its rows beyond the width.
    for (int y = 0; y < mask.height && data; ++y) {
        const unsigned char* const row = data + y * stride;
        if (font.colored)
            mask.colors.insert(mask.colors.end(), reinterpret_cast<const uint32_t*>(row),
                               reinterpret_cast<const uint32_t*>(row) + mask.width);
        else
            mask.cover.insert(mask.cover.end(), row, row + mask.width);
    }
    return mask;
}

} // namespace

const GlyphMask& GlyphMasks::Of(int font, uint32_t glyph, float scale, float stroke, float shift)
{
    // Shifts are cut off, strokes rounded: shift 0.3 becomes step 1 or 0.25, stroke 1.3 becomes
    // step 10 or 1.25.
    const uint32_t shifts = uint32_t(shift * ShiftSteps), strokes = uint32_t(std::lround(stroke * StrokeSteps));
    const auto [place, isNew] =
        Kept().all.try_emplace({uint32_t(font), glyph, std::bit_cast<uint32_t>(scale), strokes, shifts});
    if (isNew) {
        // Draws with the rounded values, so a mask depends on its key alone and not on who asked
        // first.
        place->second = Draw(FontOf(font), glyph, scale, float(strokes) / StrokeSteps, float(shifts) / ShiftSteps);
        Kept().pixels += size_t(place->second.width) * size_t(place->second.height);
    }
    // The reference survives later insertions into the map, but not Trim.
    return place->second;
}

void GlyphMasks::Trim()
{
    if (Kept().pixels < MostPixels)
        return;
    Kept().all.clear();
    Kept().pixels = 0;
}

} // namespace fernhill::engine
