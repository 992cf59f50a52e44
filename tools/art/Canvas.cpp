/*
 * Wraps cairo and Pango for drawing pictures: shapes are added to a current path, which is then
 * filled, stroked or used as a clip. The filling calls without "Keep" in their name also clear the
 * path, so the next shape starts afresh. Scoped objects change the place, the clip or the opacity
 * for the drawing done while they live. Effects on whole drawings first draw into a second canvas,
 * change its pixels and copy the result back.
 */
#include "art/Canvas.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

void AddStop(cairo_pattern_t* pattern, double at, Colour c)
{
    cairo_pattern_add_color_stop_rgba(pattern, at, c.red, c.green, c.blue, c.alpha);
}

// Spreads the colours evenly: three lie at 0, 0.5 and 1. It needs at least two, since one would
// divide 0 by 0. The pattern isn't destroyed here; its reference passes to the Paint.
Paint Gradient(cairo_pattern_t* pattern, std::initializer_list<Colour> colours)
{
    const double last = static_cast<double>(colours.size()) - 1;
    double index = 0;
    for (const Colour& colour : colours)
        AddStop(pattern, index++ / last, colour);
    return Paint(pattern);
}

Paint Gradient(cairo_pattern_t* pattern, std::initializer_list<Stop> stops)
{
    for (const Stop& stop : stops)
        AddStop(pattern, stop.at, stop.colour);
    return Paint(pattern);
}

struct LayoutRelease {
    void operator()(PangoLayout* layout) const { g_object_unref(layout); }
};
using Layout = std::unique_ptr<PangoLayout, LayoutRelease>;

// Pango keeps one font map a thread, so drawing needs no lock.
Layout MakeLayout(Canvas& canvas, std::string_view text, double size)
{
    Layout layout(pango_cairo_create_layout(canvas.Cairo()));
    PangoFontDescription* font = pango_font_description_from_string("Quicksand, Noto Sans Bold");
    // An absolute size is in canvas units, so text doesn't depend on a screen resolution as it
    // would with points.
    pango_font_description_set_absolute_size(font, size * PANGO_SCALE);
    pango_layout_set_font_description(layout.get(), font);
    // The layout has made its own copy of the description.
    pango_font_description_free(font);
    // The length is passed because a string_view needn't end with a zero.
    pango_layout_set_text(layout.get(), text.data(), static_cast<int>(text.size()));
    return layout;
}

} // namespace

Paint::Paint(Colour c) : Paint(cairo_pattern_create_rgba(c.red, c.green, c.blue, c.alpha)) {}

// Both ends have x 0, so the colour changes with y alone. Above `top` and below `bottom` cairo
// continues the end colours.
Paint Down(double top, double bottom, std::initializer_list<Colour> colours)
{
    return Gradient(cairo_pattern_create_linear(0, top, 0, bottom), colours);
}

Paint Down(double top, double bottom, std::initializer_list<Stop> stops)
{
    return Gradient(cairo_pattern_create_linear(0, top, 0, bottom), stops);
}

// Both circles share the centre and the inner one has radius 0, so the first colour is in the
// middle and the last at `radius`.
Paint Glow(double x, double y, double radius, std::initializer_list<Colour> colours)
{
    return Gradient(cairo_pattern_create_radial(x, y, 0, x, y, radius), colours);
}

Paint Glow(double x, double y, double radius, std::initializer_list<Stop> stops)
{
    return Gradient(cairo_pattern_create_radial(x, y, 0, x, y, radius), stops);
}

// The room a shadow needs around its box, with one pixel to spare. A blur of 10 and a drop of 3
// give 6, 3, 6 and 9: the drop takes from the top and adds to the bottom. A large drop can't make
// a side negative.
Border Shade::Reach() const
{
    const auto room = [](double reach) { return static_cast<int>(std::ceil(std::max(0., reach))) + 1; };
    return {room(blur / 2), room(blur / 2 - drop), room(blur / 2), room(blur / 2 + drop)};
}

// The context is made from the surface, so the class has to declare m_surface before m_cairo.
Canvas::Canvas(int width, int height)
    : m_surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)), m_cairo(cairo_create(m_surface))
{
    cairo_set_line_cap(m_cairo, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(m_cairo, CAIRO_LINE_JOIN_ROUND);
}

Canvas::~Canvas()
{
    cairo_destroy(m_cairo);
    cairo_surface_destroy(m_surface);
}

// Flushes so that the pixels can be read, and adds a reference so that the picture outlives the
// canvas. It is no copy: later drawing on this canvas shows in it.
Surface Canvas::Take()
{
    cairo_surface_flush(m_surface);
    return Surface(cairo_surface_reference(m_surface));
}

Canvas& Canvas::Move(double x, double y)
{
    cairo_move_to(m_cairo, x, y);
    return *this;
}

Canvas& Canvas::Line(double x, double y)
{
    cairo_line_to(m_cairo, x, y);
    return *this;
}

Canvas& Canvas::Curve(double x1, double y1, double x2, double y2, double x, double y)
{
    cairo_curve_to(m_cairo, x1, y1, x2, y2, x, y);
    return *this;
}

Canvas& Canvas::Close()
{
    cairo_close_path(m_cairo);
    return *this;
}

Canvas& Canvas::Lines(std::initializer_list<std::pair<double, double>> points)
{
    // Without a current point the first line_to acts as a move, so the lines aren't joined to an
    // earlier shape.
    cairo_new_sub_path(m_cairo);
    for (const auto& [x, y] : points)
        cairo_line_to(m_cairo, x, y);
    return *this;
}

Canvas& Canvas::Rect(const Box& box, double radius)
{
    // The radius can't exceed half the shorter side: a box of 100 by 40 with radius 30 gets 20. A
    // negative radius counts as 0.
    const double r = std::clamp(radius, 0., std::max(0., std::min(box.width, box.height) / 2));
    if (r == 0) {
        cairo_rectangle(m_cairo, box.x, box.y, box.width, box.height);
        return *this;
    }
    // Keeps the first arc from being joined to an earlier point. Cairo links the arcs with
    // straight sides, and Close adds the top one.
    cairo_new_sub_path(m_cairo);
    cairo_arc(m_cairo, box.Right() - r, box.y + r, r, -Pi / 2, 0);
    cairo_arc(m_cairo, box.Right() - r, box.Bottom() - r, r, 0, Pi / 2);
    cairo_arc(m_cairo, box.x + r, box.Bottom() - r, r, Pi / 2, Pi);
    cairo_arc(m_cairo, box.x + r, box.y + r, r, Pi, 1.5 * Pi);
    return Close();
}

// Adds a unit circle under a stretched matrix. Points are transformed as they are added and the
// path survives the restore, so a later stroke has an even width. Neither radius may be 0, as
// cairo refuses a matrix that can't be inverted.
Canvas& Canvas::Oval(double x, double y, double radiusX, double radiusY, double turn)
{
    cairo_save(m_cairo);
    cairo_translate(m_cairo, x, y);
    cairo_rotate(m_cairo, turn);
    cairo_scale(m_cairo, radiusX, radiusY);
    cairo_new_sub_path(m_cairo);
    cairo_arc(m_cairo, 0, 0, 1, 0, 2 * Pi);
    cairo_close_path(m_cairo);
    cairo_restore(m_cairo);
    return *this;
}

// Starts no new part of the path, so a line joins it to the current point if there is one.
Canvas& Canvas::Arc(double x, double y, double radius, double from, double to)
{
    cairo_arc(m_cairo, x, y, radius, from, to);
    return *this;
}

Canvas& Canvas::Star(double x, double y, double radius, int points, double inner)
{
    cairo_new_sub_path(m_cairo);
    // Outer and inner corners take turns from the top: five points give ten corners, 36 degrees
    // apart.
    for (int i = 0; i < 2 * points; ++i) {
        const double angle = -Pi / 2 + i * Pi / points, reach = i % 2 ? radius * inner : radius;
        cairo_line_to(m_cairo, x + reach * std::cos(angle), y + reach * std::sin(angle));
    }
    return Close();
}

void Canvas::FillAndKeep(const Paint& paint)
{
    cairo_set_source(m_cairo, paint.Pattern());
    cairo_fill_preserve(m_cairo);
}

void Canvas::Fill(const Paint& paint)
{
    FillAndKeep(paint);
    cairo_new_path(m_cairo);
}

void Canvas::StrokeAndKeep(const Paint& paint, double width)
{
    cairo_set_source(m_cairo, paint.Pattern());
    cairo_set_line_width(m_cairo, width);
    cairo_stroke_preserve(m_cairo);
}

void Canvas::Stroke(const Paint& paint, double width)
{
    StrokeAndKeep(paint, width);
    cairo_new_path(m_cairo);
}

// The edge comes last, so its whole width lies over the filling.
void Canvas::FillAndStroke(const Paint& paint, const Paint& edge, double width)
{
    FillAndKeep(paint);
    Stroke(edge, width);
}

// The filling comes last and covers the inner half of the edge: with an opaque paint, a width of 6
// shows 3 outside.
void Canvas::StrokeAndFill(const Paint& edge, double width, const Paint& paint)
{
    StrokeAndKeep(edge, width);
    Fill(paint);
}

// The narrow line lies on the wide one: 10 and 6 leave an edge of 2 on each side.
void Canvas::StrokeTwice(const Paint& edge, double outer, const Paint& paint, double inner)
{
    StrokeAndKeep(edge, outer);
    Stroke(paint, inner);
}

// Stays in force for later strokes until the state is restored. The round caps lengthen each dash
// by half the line width at both ends, so `off` has to be larger than the width for gaps to show.
void Canvas::Dash(double on, double off)
{
    const double pattern[] = {on, off};
    cairo_set_dash(m_cairo, pattern, 2, 0);
}

// Uses up the path. A clip can only get smaller, so it needs a saved state around it to be undone.
void Canvas::Clip()
{
    cairo_clip(m_cairo);
}

void Canvas::Cover(const Paint& paint)
{
    cairo_set_source(m_cairo, paint.Pattern());
    cairo_paint(m_cairo);
}

// Start it without a path, because the first Fill would take that path along.
void Canvas::Shadow(const Box& box, double radius, const Shade& shade)
{
    // Twelve boxes from large to small, each with a share of the strength, look like one blurred box.
    constexpr int Layers = 12;
    // Twelve layers of share a cover 1 - (1 - a)^12, which is solved for a here: a strength of 0.5
    // needs about 0.056 a layer.
    const Paint layer = shade.colour.Fade(1 - std::pow(1 - shade.strength, 1. / Layers));
    for (int i = 0; i < Layers; ++i) {
        // Runs evenly from half the blur outside to half the blur inside: a blur of 22 gives 11,
        // 9, 7 and so on to -11. The corners grow and shrink along with it.
        const double grow = shade.blur / 2 * (1 - 2. * i / (Layers - 1));
        Rect(box.Down(shade.drop).Inset(-grow), std::max(0., radius + grow)).Fill(layer);
    }
}

void Canvas::Draw(cairo_surface_t* picture, double x, double y, double alpha)
{
    cairo_set_source_surface(m_cairo, picture, x, y);
    // The filter belongs to the source just set, so it has to come after that call.
    cairo_pattern_set_filter(cairo_get_source(m_cairo), CAIRO_FILTER_BEST);
    cairo_paint_with_alpha(m_cairo, alpha);
}

// Takes just the picture's alpha, as a mask, and paints it in one colour.
void Canvas::Stamp(cairo_surface_t* picture, double x, double y, Colour colour)
{
    cairo_set_source_rgba(m_cairo, colour.red, colour.green, colour.blue, colour.alpha);
    cairo_mask_surface(m_cairo, picture, x, y);
}

Inside::Inside(Canvas& canvas, double x, double y, double scale, double turn) : m_cairo(canvas.Cairo())
{
    cairo_save(m_cairo);
    // Moving comes first, so that scale and turn work around (x, y).
    cairo_translate(m_cairo, x, y);
    cairo_scale(m_cairo, scale, scale);
    cairo_rotate(m_cairo, turn);
}

// The other constructor has saved the state by now, so the clip made from the outline belongs to
// that saved level.
Inside::Inside(Canvas& canvas, const std::function<void()>& outline) : Inside(canvas)
{
    outline();
    canvas.Clip();
}

// What is drawn while this lives goes to a separate layer and is painted once at the end.
// Overlapping shapes therefore don't show through each other, as they would if each had the alpha
// itself. An Inside made meanwhile has to end first, since cairo needs saves and groups to nest.
Together::Together(Canvas& canvas, double alpha) : m_cairo(canvas.Cairo()), m_alpha(alpha)
{
    cairo_push_group(m_cairo);
}

Together::~Together()
{
    cairo_pop_group_to_source(m_cairo);
    cairo_paint_with_alpha(m_cairo, m_alpha);
}

namespace {

// Draws at the canvas's place and size; `repaint` changes each pixel (blue, green, red, alpha) before it is shown.
template <class Repaint>
void DrawRepainted(Canvas& canvas, const std::function<void(Canvas&)>& draw, const Repaint& repaint)
{
    Canvas coloured(canvas.Width(), canvas.Height());
    cairo_matrix_t place;
    cairo_get_matrix(canvas.Cairo(), &place);
    // Gives the second canvas the same place and scale. Clip, dash and the like are not carried
    // over.
    cairo_set_matrix(coloured.Cairo(), &place);
    draw(coloured);

    const Surface picture = coloured.Take();
    unsigned char* pixel = cairo_image_surface_get_data(picture.get());
    // Rows of 4-byte pixels have no gaps in cairo, so one loop can run through the whole picture.
    for (int left = canvas.Width() * canvas.Height(); left > 0; --left, pixel += 4)
        repaint(pixel);
    // Cairo has to be told that the pixels were changed behind its back.
    cairo_surface_mark_dirty(picture.get());

    Inside here(canvas);
    // The place is already in the picture and must not be applied twice. The canvas's clip still
    // holds.
    cairo_identity_matrix(canvas.Cairo());
    canvas.Draw(picture.get(), 0, 0);
}

} // namespace

void DrawGreyed(Canvas& canvas, const std::function<void(Canvas&)>& draw, const Greying& greying)
{
    const double tints[] = {greying.tint.blue, greying.tint.green, greying.tint.red};
    DrawRepainted(canvas, draw, [&](unsigned char* pixel) {
        // A red of 200 alone has a light of 60. With `keep` at 0 all three become 60; at 0.5 red
        // becomes 130 and the others 30.
        const double light = .11 * pixel[0] + .59 * pixel[1] + .30 * pixel[2];
        for (int i = 0; i < 3; ++i) {
            const double grey = light + (pixel[i] - light) * greying.keep;
            // Colours in the picture are already multiplied by alpha, so the tint is too;
            // transparent pixels stay empty.
            pixel[i] =
                static_cast<unsigned char>(std::lround(grey * (1 - greying.veil) + tints[i] * pixel[3] * greying.veil));
        }
    });
}

void DrawInHue(Canvas& canvas, const std::function<void(Canvas&)>& draw, double degrees)
{
    // The three shares add up to 1, so grey stays as it is. At 120 degrees `same` and `next` are 0
    // and `last` is 1: green takes the value of red, so red turns green.
    const double angle = degrees * Pi / 180, same = (1 + 2 * std::cos(angle)) / 3;
    const double next = (1 - std::cos(angle)) / 3 - std::sin(angle) / std::sqrt(3), last = 1 - same - next;
    DrawRepainted(canvas, draw, [&](unsigned char* pixel) {
        // Copied first, because each new value needs all three old ones.
        const double blue = pixel[0], green = pixel[1], red = pixel[2];
        const auto mix = [&](double own, double following, double other) {
            const double value = own * same + following * next + other * last;
            // A mix can fall below 0 or rise above alpha, which a colour multiplied by alpha must
            // not exceed.
            return static_cast<unsigned char>(std::lround(std::clamp<double>(value, 0, pixel[3])));
        };
        pixel[0] = mix(blue, red, green);
        pixel[1] = mix(green, blue, red);
        pixel[2] = mix(red, green, blue);
    });
}

double TextWidth(Canvas& canvas, std::string_view text, double size)
{
    const Layout layout = MakeLayout(canvas, text, size);
    PangoRectangle extents;
    // Asks for the logical extents, which include the space around the letters, in whole pixels.
    pango_layout_get_pixel_extents(layout.get(), nullptr, &extents);
    return extents.width;
}

void TextPath(Canvas& canvas, std::string_view text, double x, double y, double size, Align align)
{
    const Layout layout = MakeLayout(canvas, text, size);
    const double baseline = pango_layout_get_baseline(layout.get()) / static_cast<double>(PANGO_SCALE);
    const double shift = align == Align::Middle ? TextWidth(canvas, text, size) / 2 : 0;
    // Pango places the top of the layout at the current point, so the baseline is subtracted. It
    // then lies 0.35 of the size below y, 14 for a size of 40, which puts capitals roughly in the
    // middle around y.
    canvas.Move(x - shift, y + size * .35 - baseline);
    pango_cairo_layout_path(canvas.Cairo(), layout.get());
}

void Write(Canvas& canvas, std::string_view text, double x, double y, double size, Colour colour, Align align)
{
    TextPath(canvas, text, x, y, size, align);
    // The stroke in the same colour makes the letters bolder: at size 40 it is 1.8 wide, 0.9 of it
    // outside the outline.
    canvas.StrokeAndFill(colour, size * .045, colour);
}

} // namespace fernhill::art
