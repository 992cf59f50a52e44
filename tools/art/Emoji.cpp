#include "art/Emoji.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

namespace fernhill::art {
namespace {

// The font holds bitmaps of 136 x 128, shown one to one at this size.
constexpr int FontSize = 109, FullWidth = 136, Side = 160;

// `detail` is how many pixels are drawn for each of the font's.
Surface DrawGlyph(const std::string& emoji, int detail)
{
    Canvas canvas(Side * detail, Side * detail);
    if (const OwnEmoji* const own = FindOwnEmoji(emoji)) {
        constexpr double WithRim = .92; // so that the rim lies inside the font's box, too
        Inside here(canvas, canvas.Width() / 2., canvas.Height() / 2., WithRim * detail);
        own->draw(canvas);
        return canvas.Take();
    }
    PangoLayout* layout = pango_cairo_create_layout(canvas.Cairo());
    PangoFontDescription* font = pango_font_description_from_string("Noto Color Emoji");
    pango_font_description_set_absolute_size(font, FontSize * PANGO_SCALE);
    pango_layout_set_font_description(layout, font);
    pango_font_description_free(font);
    pango_layout_set_text(layout, emoji.c_str(), -1);

    PangoRectangle ink, extents;
    pango_layout_get_pixel_extents(layout, &ink, &extents);
    const bool drawn = pango_layout_get_unknown_glyphs_count(layout) == 0 && extents.width > 120 && extents.width < 150;
    canvas.Move(Side / 2. - ink.width / 2. - ink.x, Side / 2. - ink.height / 2. - ink.y);
    pango_cairo_show_layout(canvas.Cairo(), layout);
    g_object_unref(layout);
    if (!drawn)
        throw std::runtime_error("the emoji font has no single picture for '" + emoji + "'");
    return canvas.Take();
}

// One store a thread: cairo surfaces are not made to be read from several threads at once.
cairo_surface_t* Glyph(const std::string& emoji, int detail = 1)
{
    thread_local std::map<std::pair<std::string, int>, Surface> glyphs;
    Surface& glyph = glyphs[{emoji, detail}];
    if (!glyph)
        glyph = DrawGlyph(emoji, detail);
    return glyph.get();
}

// The game's own stay sharp when they are enlarged.
int DetailFor(Canvas& canvas, const std::string& emoji)
{
    double x = 1, y = 0;
    cairo_user_to_device_distance(canvas.Cairo(), &x, &y);
    return FindOwnEmoji(emoji) ? std::max(1, int(std::ceil(std::hypot(x, y)))) : 1;
}

constexpr double Corner = -Side / 2.;

// Eight copies of the picture's shape on a circle, `drop` below the middle.
void StampAround(Canvas& canvas, cairo_surface_t* picture, double radius, double drop, double alpha)
{
    for (int i = 0; i < 8; ++i)
        canvas.Stamp(picture, Corner + radius * std::cos(i * Pi / 4), Corner + drop + radius * std::sin(i * Pi / 4),
                     Rgb(0x6B3A17).Fade(alpha));
}

void Draw(Canvas& canvas, const std::string& emoji, double shade, bool isOutlined)
{
    cairo_surface_t* picture = Glyph(emoji);
    if (shade > 0)
        StampAround(canvas, picture, 3.2, 6, shade / 4.2);
    if (isOutlined && !FindOwnEmoji(emoji)) // the game's own have a rim
        StampAround(canvas, picture, 2, 0, .3);
    const int detail = DetailFor(canvas, emoji);
    const Inside fine(canvas, 0, 0, 1. / detail);
    canvas.Draw(Glyph(emoji, detail), Corner * detail, Corner * detail);
}

} // namespace

void DrawEmoji(Canvas& canvas, const std::string& emoji, double x, double y, double size, double shade)
{
    Inside here(canvas, x, y, size / FullWidth);
    Draw(canvas, emoji, shade, false);
}

void DrawOutlinedEmoji(Canvas& canvas, const std::string& emoji, double x, double y, double size, double shade)
{
    Inside here(canvas, x, y, size / FullWidth);
    Draw(canvas, emoji, shade, true);
}

void DrawEmojiRim(Canvas& canvas, const std::string& emoji, double x, double y, double size, double width)
{
    constexpr int Copies = 20;
    Inside here(canvas, x, y, size / FullWidth);
    for (int i = 0; i < Copies; ++i) {
        const double angle = 2 * Pi * i / Copies;
        canvas.Stamp(Glyph(emoji), Corner + width * std::cos(angle), Corner + width * std::sin(angle), White);
    }
}

} // namespace fernhill::art
