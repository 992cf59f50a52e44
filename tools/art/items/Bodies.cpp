#include "art/items/Bodies.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace fernhill::art {
namespace {

// Towards the light, one unit long, also where the canvas is turned or mirrored.
Point Light(Canvas& canvas)
{
    double x = -.6, y = -.8;
    cairo_device_to_user_distance(canvas.Cairo(), &x, &y);
    const double length = std::hypot(x, y);
    return {x / length, y / length};
}

// Inside a clip: fills softly what the shape leaves free when it moves towards the light; or away from it.
void ShadeEdge(Canvas& canvas, const Outline& outline, double depth, Colour colour, double strength)
{
    constexpr int Layers = 6;
    const Point light = Light(canvas);
    for (int layer = 1; layer <= Layers; ++layer) {
        const Together edge(canvas, 1 - std::pow(1 - strength, 1. / Layers));
        canvas.Cover(colour);
        const double by = depth * layer / Layers;
        const Inside moved(canvas, light.x * by, light.y * by);
        cairo_set_operator(canvas.Cairo(), CAIRO_OPERATOR_DEST_OUT);
        outline();
        canvas.Fill(White);
    }
}

Box Extent(Canvas& canvas)
{
    double left, top, right, bottom;
    cairo_path_extents(canvas.Cairo(), &left, &top, &right, &bottom);
    return {left, top, right - left, bottom - top};
}

} // namespace

void DrawBody(Canvas& canvas, const Tone& tone, const Outline& outline, double depth)
{
    outline();
    canvas.Stroke(tone.dark, 2 * Rim);
    outline();
    const Box box = Extent(canvas);
    const Point light = Light(canvas);
    canvas.Fill(Glow(box.MiddleX() + light.x * box.width * .25, box.MiddleY() + light.y * box.height * .25,
                     std::max(box.width, box.height) * .85,
                     {{0, tone.light}, {.55, tone.main}, {1, Mix(tone.main, tone.dark, .3)}}));
    const Inside clipped(canvas, outline);
    ShadeEdge(canvas, outline, depth, Mix(tone.main, tone.dark, .75), .6);
    ShadeEdge(canvas, outline, -depth * .45, Mix(tone.light, White, .5), .7);
}

void SoftPath(Canvas& canvas, std::span<const Point> corners, double softness)
{
    for (size_t i = 0; i < corners.size(); ++i) {
        const Point& corner = corners[i];
        const auto towards = [&](const Point& other, double by) {
            const double share = by / std::hypot(other.x - corner.x, other.y - corner.y);
            return Point{std::lerp(corner.x, other.x, share), std::lerp(corner.y, other.y, share)};
        };
        const Point &before = corners[(i + corners.size() - 1) % corners.size()],
                    &after = corners[(i + 1) % corners.size()];
        const Point from = towards(before, softness), to = towards(after, softness);
        const Point leaving = towards(before, softness / 3), arriving = towards(after, softness / 3);
        i == 0 ? canvas.Move(from.x, from.y) : canvas.Line(from.x, from.y);
        canvas.Curve(leaving.x, leaving.y, arriving.x, arriving.y, to.x, to.y);
    }
    canvas.Close();
}

void StarPath(Canvas& canvas, double x, double y, double radius)
{
    std::array<Point, 10> corners;
    for (size_t i = 0; i < corners.size(); ++i) {
        const double angle = -Pi / 2 + double(i) * Pi / 5, reach = i % 2 ? radius * .56 : radius;
        corners[i] = {x + reach * std::cos(angle), y + reach * std::sin(angle)};
    }
    SoftPath(canvas, corners, radius * .2);
}

void DrawCord(Canvas& canvas, const Tone& tone, const Outline& line, double thickness)
{
    const Point light = Light(canvas);
    const auto stroke = [&](double shift, Colour colour, double width) {
        const Inside moved(canvas, light.x * shift, light.y * shift);
        line();
        canvas.Stroke(colour, width);
    };
    stroke(0, tone.dark, thickness + 2 * Rim);
    stroke(0, Mix(tone.main, tone.dark, .35), thickness);
    stroke(thickness * .08, tone.main, thickness * .8);
    stroke(thickness * .19, Mix(tone.main, tone.light, .6), thickness * .4);
    stroke(thickness * .24, tone.light, thickness * .17);
}

void DrawEye(Canvas& canvas, double x, double y, double radius)
{
    canvas.Oval(x, y, radius, radius * 1.1).Fill(Ink);
    canvas.Oval(x - radius * .3, y - radius * .4, radius * .38, radius * .4).Fill(White);
}

void DrawMouth(Canvas& canvas, double x, double y, double width, Colour colour)
{
    const double low = y + width * .42;
    canvas.Move(x - width / 2, y).Curve(x - width / 4, low, x + width / 4, low, x + width / 2, y).Stroke(colour, 3.2);
}

void DrawFace(Canvas& canvas, double x, double y, double apart, Colour mouth)
{
    for (const double side : {-apart / 2, apart / 2}) {
        canvas.Oval(x + side, y, apart * .36, apart * .4).Fill(White);
        DrawEye(canvas, x + side * .92, y + apart * .04, apart * .26);
        canvas.Oval(x + side * 1.65, y + apart * .5, apart * .2, apart * .13).Fill(Icing.main.Fade(.75));
    }
    DrawMouth(canvas, x, y + apart * .45, apart * .42, mouth);
}

void DrawShine(Canvas& canvas, double x, double y, double length, double turn)
{
    canvas.Oval(x, y, length / 2, length / 5, turn).Fill(White.Fade(.8));
}

void DrawBall(Canvas& canvas, const Tone& tone, double x, double y, double radius)
{
    DrawBody(canvas, tone, [&] { canvas.Oval(x, y, radius, radius); }, radius * .6);
    const Point light = Light(canvas);
    DrawShine(canvas, x + light.x * radius * .55, y + light.y * radius * .55, radius * .6);
}

void DrawLeaf(Canvas& canvas, double x, double y, double length, double turn, const Tone& tone, double width)
{
    const Inside here(canvas, x, y, 1, turn);
    const double half = length * width * .72, low = -length * .2, high = -length * .72;
    const auto blade = [&] {
        canvas.Move(0, 0).Curve(-half, low, -half, high, 0, -length).Curve(half, high, half, low, 0, 0);
    };
    DrawBody(canvas, tone, blade, length * .14);
    canvas.Move(0, -length * .08).Line(0, -length * .76).Stroke(tone.dark.Fade(.55), 2.2);
}

void DrawPetals(Canvas& canvas, int count, double length, double width, double tip, const Tone& tone, double turn)
{
    const double half = width * .66, end = half * tip * .4;
    const double shoulder = half * (.55 + .65 * tip), high = -length * (.72 + .28 * tip), low = -length * .3;
    const auto outline = [&] {
        canvas.Move(0, 0).Curve(-half, low, -shoulder, high, -end, -length).Line(end, -length);
        canvas.Curve(shoulder, high, half, low, 0, 0);
    };
    for (int petal = 0; petal < count; ++petal) {
        const Inside here(canvas, 0, 0, 1, turn + petal * 2 * Pi / count);
        DrawBody(canvas, tone, outline, width * .22);
    }
}

void DrawPlate(Canvas& canvas, double y, double radius, const Tone& tone, bool isGilded)
{
    const Tone& edge = isGilded ? Gilt : tone;
    canvas.Oval(0, y + radius * .13, radius * .6, radius * .24).Fill(tone.dark);
    canvas.Oval(0, y + 3, radius + Rim, radius * .3 + Rim).Fill(edge.dark);
    canvas.Oval(0, y, radius + Rim, radius * .3 + Rim).Fill(edge.dark);
    canvas.Oval(0, y + 1.5, radius, radius * .3).Fill(isGilded ? edge.main : Mix(tone.main, tone.dark, .35));
    canvas.Oval(0, y - .5, radius - 1, radius * .3 - 1.5).Fill(tone.light);
    canvas.Oval(0, y + 1, radius * .74, radius * .2).Fill(Mix(tone.main, tone.dark, .18));
}

void DrawBowl(Canvas& canvas, double y, double radius, const Tone& tone, const std::function<void()>& drawContent)
{
    canvas.Oval(0, y, radius + Rim, radius * .3 + Rim).Fill(tone.dark);
    canvas.Oval(0, y, radius, radius * .3).Fill(Mix(tone.main, tone.dark, .5));
    drawContent();
    const double brim = y + radius * .38, foot = y + radius * .93;
    DrawBody(canvas, tone, [&] {
        canvas.Move(-radius, y).Curve(-radius * .8, brim, radius * .8, brim, radius, y);
        canvas.Curve(radius, y + radius * .65, radius * .6, foot, radius * .4, foot).Line(-radius * .4, foot);
        canvas.Curve(-radius * .6, foot, -radius, y + radius * .65, -radius, y);
    });
    canvas.Move(3 - radius, y + 5).Curve(-radius * .8, brim + 6, radius * .8, brim + 6, radius - 3, y + 5);
    canvas.Stroke(White.Fade(.85), 5);
}

void DrawBow(Canvas& canvas, double x, double y, double loop, const Tone& tone)
{
    const Inside here(canvas, x, y, loop / 32);
    const auto end = [&] { canvas.Lines({{2, 0}, {10, 24}, {15, 19}, {22, 22}, {8, 0}}).Close(); };
    const auto half = [&] { canvas.Move(0, 0).Curve(10, -18, 34, -20, 32, -2).Curve(32, 14, 10, 12, 0, 0); };
    BothSides(canvas, [&] { DrawBody(canvas, tone, end, 4); });
    BothSides(canvas, [&] { DrawBody(canvas, tone, half, 6); });
    DrawBody(canvas, tone, [&] { canvas.Oval(0, -1, 7, 7.5); }, 4);
}

void ApplePath(Canvas& canvas)
{
    canvas.Move(0, -34).Curve(18, -50, 60, -46, 60, -4).Curve(60, 36, 34, 66, 14, 60).Curve(6, 57, -6, 57, -14, 60);
    canvas.Curve(-34, 66, -60, 36, -60, -4).Curve(-60, -46, -18, -50, 0, -34);
}

void DrawApple(Canvas& canvas, const Tone& skin)
{
    DrawBody(canvas, skin, [&] { ApplePath(canvas); }, 17);
    canvas.Move(-24, -33).Curve(-12, -20, 12, -20, 24, -33).Curve(12, -28, -12, -28, -24, -33).Fill(skin.dark);
    DrawCord(canvas, Stalk, [&] { canvas.Move(0, -27).Curve(0, -42, 2, -52, 8, -62); }, 8);
    DrawLeaf(canvas, 3, -38, 54, 1.15, Foliage, .64);
    canvas.Move(-45, 2).Curve(-46, -16, -38, -28, -28, -31).Stroke(White.Fade(.75), 9);
}

void DrawStrawberry(Canvas& canvas, double x, double y, double size, double turn)
{
    const Inside here(canvas, x, y, size / 40, turn);
    DrawBody(canvas, RedFruit, [&] {
        canvas.Move(0, 42).Curve(-12, 38, -26, 18, -20, 4).Curve(-14, -6, 14, -6, 20, 4).Curve(26, 18, 12, 38, 0, 42);
    });
    for (const auto& [seedX, seedY] : {std::pair(-10., 10.), {4., 9.}, {-3., 21.}, {11., 20.}, {3., 31.}})
        canvas.Oval(seedX, seedY, 1.7, 2.6).Fill(Grain.light);
    for (const double side : {-1.1, 1.1, -.4, .4})
        DrawLeaf(canvas, 0, 1, 17, side * 1.6, Foliage, .55);
}

} // namespace fernhill::art
