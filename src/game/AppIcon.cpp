/*
 * Draws the icon with cairo on a square of 100 units that is scaled to the pixels asked for, so
 * window and PNG show the same picture. The layers go from back to front: sky, hill, a dark
 * outline of stem and leaves, then the bright leaves. The helpers leave a path or a colour on the
 * pen for the next fill or stroke, so their order matters.
 */
#include "game/AppIcon.h"

#include "engine/device/Window.h"

#include <cairo.h>
#include <numbers>

namespace fernhill {

namespace {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
constexpr double Quarter = std::numbers::pi / 2;

void AddStop(cairo_pattern_t* gradient, double at, uint32_t rgb)
{
    // 0x8FD0EA gives 143, 208 and 234, divided by 255. Red isn't masked, so the top byte must be
    // zero.
    cairo_pattern_add_color_stop_rgb(gradient, at, (rgb >> 16) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0);
}

void SetGradient(cairo_t* pen, double top, double bottom, uint32_t from, uint32_t to)
{
    cairo_pattern_t* const gradient = cairo_pattern_create_linear(0, top, 0, bottom);
    AddStop(gradient, 0, from);
    AddStop(gradient, 1, to);
    cairo_set_source(pen, gradient);
    // The pen keeps its own reference, so this releases just ours.
    cairo_pattern_destroy(gradient);
}

void AddTile(cairo_t* pen)
{
    // Centres at 26 and 74 with radius 21 put the edges at 5 and 95. Cairo joins the arcs with
    // straight lines.
    constexpr double Near = 26, Far = 74, Radius = 21;
    cairo_arc(pen, Far, Far, Radius, 0, Quarter);
    cairo_arc(pen, Near, Far, Radius, Quarter, 2 * Quarter);
    cairo_arc(pen, Near, Near, Radius, 2 * Quarter, 3 * Quarter);
    cairo_arc(pen, Far, Near, Radius, 3 * Quarter, 4 * Quarter);
    cairo_close_path(pen);
}

// Grows from the top of the stem; a negative size points left.
void AddLeaf(cairo_t* pen, double size)
{
    // Y grows downwards, so this is negative for either sign: size 32 has its tip at (81, 22),
    // size -25 at (24, 29).
    const double up = -std::abs(size);
    cairo_move_to(pen, 49, 54);
    cairo_rel_curve_to(pen, -0.05 * size, 0.7 * up, 0.4 * size, 1.05 * up, size, up);
    cairo_rel_curve_to(pen, 0.03 * size, -0.6 * up, -0.35 * size, -1.05 * up, -size, -up);
    cairo_close_path(pen);
}

// On a square of 100 units.
Surface Draw(int size)
{
    Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, size, size), &cairo_surface_destroy);
    cairo_t* const pen = cairo_create(surface.get());
    cairo_scale(pen, size / 100.0, size / 100.0);
    cairo_set_line_cap(pen, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(pen, CAIRO_LINE_JOIN_ROUND);
    AddTile(pen);
    // Clipping also uses up the path; all that follows stays inside the tile.
    cairo_clip(pen);
    SetGradient(pen, 5, 75, 0x8FD0EA, 0xFFF4D2);
    cairo_paint(pen);

    // Only the top of this circle shows: it begins at 140 - 70 = 70.
    cairo_arc(pen, 50, 140, 70, 0, 4 * Quarter);
    SetGradient(pen, 70, 95, 0xA9DA72, 0x5FA348);
    cairo_fill(pen);

    cairo_move_to(pen, 51, 78);
    cairo_curve_to(pen, 48, 70, 48, 62, 49, 54);
    AddLeaf(pen, 32);
    AddLeaf(pen, -25);
    SetGradient(pen, 20, 80, 0x357627, 0x2A5E1F);
    cairo_set_line_width(pen, 7);
    cairo_stroke(pen);
    // The stroke used up the path, so the leaves are added again. Their fill covers the inner half
    // of the outline.
    AddLeaf(pen, 32);
    AddLeaf(pen, -25);
    SetGradient(pen, 22, 54, 0xB5E665, 0x58B23A);
    cairo_fill(pen);

    cairo_destroy(pen);
    // Finishes pending drawing before the pixels are read directly.
    cairo_surface_flush(surface.get());
    return surface;
}

} // namespace

void AppIcon::SetOn(Window& window)
{
    constexpr int Size = 128;
    // The surface lives until the end of this statement, so the pixels are valid just for this
    // call.
    window.SetIcon(Size, cairo_image_surface_get_data(Draw(Size).get()));
}

bool AppIcon::WritePng(const std::string& file)
{
    return cairo_surface_write_to_png(Draw(256).get(), file.c_str()) == CAIRO_STATUS_SUCCESS;
}

} // namespace fernhill
