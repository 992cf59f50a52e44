#pragma once

#include "art/Colour.h"
#include "art/Recipes.h"

#include <cairo.h>

#include <functional>
#include <initializer_list>
#include <memory>
#include <numbers>
#include <string_view>

namespace fernhill::art {

inline constexpr double Pi = std::numbers::pi;

struct Point {
    double x = 0, y = 0;
};

struct Box {
    double x, y, width, height;

    Box Inset(double all) const { return {x + all, y + all, width - 2 * all, height - 2 * all}; }
    Box Inset(double left, double top, double right, double bottom) const
    {
        return {x + left, y + top, width - left - right, height - top - bottom};
    }
    Box Down(double by) const { return {x, y + by, width, height}; }
    double Right() const { return x + width; }
    double Bottom() const { return y + height; }
    double MiddleX() const { return x + width / 2; }
    double MiddleY() const { return y + height / 2; }
};

struct Stop {
    double at;
    Colour colour;
};

// What a shape is filled with: one colour, or a gradient made by Down or Glow.
class Paint {
public:
    Paint(Colour colour);
    explicit Paint(cairo_pattern_t* owned) : m_pattern(owned, cairo_pattern_destroy) {}

    cairo_pattern_t* Pattern() const { return m_pattern.get(); }

private:
    std::shared_ptr<cairo_pattern_t> m_pattern;
};

// Changes from top to bottom, evenly or at the given stops.
Paint Down(double top, double bottom, std::initializer_list<Colour> colours);
Paint Down(double top, double bottom, std::initializer_list<Stop> stops);

// Changes from the middle outwards.
Paint Glow(double x, double y, double radius, std::initializer_list<Colour> colours);
Paint Glow(double x, double y, double radius, std::initializer_list<Stop> stops);

// A soft shadow: how far it falls, how far it spreads, how strong it is.
struct Shade {
    double drop, blur, strength;
    Colour colour = WarmShade;

    // The room it takes around its box.
    Border Reach() const;
};

inline constexpr Shade ButtonShade{7, 16, .26}, RoundShade{6, 14, .28}, PillShade{5, 14, .28}, CardShade{6, 18, .22},
    PanelShade{16, 44, .38}, BadgeShade{3, 8, .3};

// A picture being drawn. Path operations add to the path; Fill and Stroke use it up.
class Canvas {
public:
    Canvas(int width, int height);
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    Surface Take();
    cairo_t* Cairo() const { return m_cairo; }
    int Width() const { return cairo_image_surface_get_width(m_surface); }
    int Height() const { return cairo_image_surface_get_height(m_surface); }

    Canvas& Move(double x, double y);
    Canvas& Line(double x, double y);
    Canvas& Curve(double x1, double y1, double x2, double y2, double x, double y);
    Canvas& Close();
    Canvas& Lines(std::initializer_list<std::pair<double, double>> points);
    Canvas& Rect(const Box& box, double radius = 0);
    Canvas& Oval(double x, double y, double radiusX, double radiusY, double turn = 0);
    Canvas& Arc(double x, double y, double radius, double from, double to);
    Canvas& Star(double x, double y, double radius, int points = 5, double inner = .5);

    void Fill(const Paint& paint);
    void FillAndKeep(const Paint& paint);
    void Stroke(const Paint& paint, double width);
    void StrokeAndKeep(const Paint& paint, double width);
    void FillAndStroke(const Paint& paint, const Paint& edge, double width);
    void StrokeAndFill(const Paint& edge, double width, const Paint& paint);
    void StrokeTwice(const Paint& edge, double outer, const Paint& paint, double inner);
    void Dash(double on, double off);
    void Clip();

    // Fills everything inside the clip.
    void Cover(const Paint& paint);

    // A soft shadow below a rounded box.
    void Shadow(const Box& box, double radius, const Shade& shade);

    // A finished picture with its top left corner at x, y; or only its outline, filled with a colour.
    void Draw(cairo_surface_t* picture, double x, double y, double alpha = 1);
    void Stamp(cairo_surface_t* picture, double x, double y, Colour colour);

    void Translate(double x, double y) { cairo_translate(m_cairo, x, y); }
    void Scale(double x, double y) { cairo_scale(m_cairo, x, y); }
    void Turn(double angle) { cairo_rotate(m_cairo, angle); }

private:
    cairo_surface_t* m_surface;
    cairo_t* m_cairo;
};

// Moves the origin, scales and turns until the end of the block, and ends clips set inside it.
class Inside {
public:
    explicit Inside(Canvas& canvas, double x = 0, double y = 0, double scale = 1, double turn = 0);
    Inside(Canvas& canvas, const std::function<void()>& outline); // clips to the path that `outline` adds
    ~Inside() { cairo_restore(m_cairo); }
    Inside(const Inside&) = delete;
    Inside& operator=(const Inside&) = delete;

private:
    cairo_t* m_cairo;
};

// The left and the right half of what is drawn for the right one.
template <class DrawHalf>
void BothSides(Canvas& canvas, const DrawHalf& draw)
{
    for (const int side : {-1, 1}) {
        Inside half(canvas);
        canvas.Scale(side, 1);
        draw();
    }
}

// Everything drawn until the end of the block is shown together, faded as one.
class Together {
public:
    Together(Canvas& canvas, double alpha);
    ~Together();
    Together(const Together&) = delete;
    Together& operator=(const Together&) = delete;

private:
    cairo_t* m_cairo;
    double m_alpha;
};

// How much colour stays, and how strongly a warm grey lies over the rest.
struct Greying {
    double keep = .12, veil = .3;
    Colour tint = Rgb(0xB9AE9C);
};

// Draws at the canvas's place and size, but in grey.
void DrawGreyed(Canvas& canvas, const std::function<void(Canvas&)>& draw, const Greying& greying = {});

// The same with all colours turned on the colour wheel, from red towards green.
void DrawInHue(Canvas& canvas, const std::function<void(Canvas&)>& draw, double degrees);

enum class Align { Left, Middle };

double TextWidth(Canvas& canvas, std::string_view text, double size);

// Adds text to the path, the middle of its capitals at y.
void TextPath(Canvas& canvas, std::string_view text, double x, double y, double size, Align align = Align::Left);

// Text as written everywhere in the game: heavier than the font's bold, round at the corners.
void Write(Canvas& canvas, std::string_view text, double x, double y, double size, Colour colour,
           Align align = Align::Left);

} // namespace fernhill::art
