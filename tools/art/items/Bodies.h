#pragma once

#include "art/Canvas.h"

#include <functional>
#include <span>

// What the items on the board are made of, so that all look like one hand's: lit from the upper left, shaded on the
// other side, with a darker rim of their own hue. content/art/README.md has the rules.
namespace fernhill::art {

using Outline = std::function<void()>; // adds a shape to the canvas's path

inline constexpr double Rim = 3;

inline constexpr Tone Grain{Rgb(0xFFE88C), Rgb(0xF7BE3A), Rgb(0xB56C18)};
inline constexpr Tone Crust{Rgb(0xFFCB74), Rgb(0xE8963A), Rgb(0x9C4D1A)};
inline constexpr Tone Crumb{Rgb(0xFFF9E4), Rgb(0xFCE7B8), Rgb(0xCF9A55)};
inline constexpr Tone Sponge{Rgb(0xFFE9A6), Rgb(0xF9CB6C), Rgb(0xB4702A)};
inline constexpr Tone Cream{White, Rgb(0xFFF0DC), Rgb(0xC99A70)};
inline constexpr Tone Icing{Rgb(0xFFDCE6), Rgb(0xF98FB2), Rgb(0xB5446F)};
inline constexpr Tone Cocoa{Rgb(0xA9694A), Rgb(0x74402B), Rgb(0x54291E)};
inline constexpr Tone RedFruit{Rgb(0xFF8D78), Rgb(0xE9364A), Rgb(0x96182F)};
inline constexpr Tone BlueFruit{Rgb(0x8FA4EE), Rgb(0x4A5FC4), Rgb(0x283274)};
inline constexpr Tone Foliage{Rgb(0xC0E66E), Rgb(0x6FB63E), Rgb(0x2C7434)};
inline constexpr Tone Stalk{Rgb(0xC79A5E), Rgb(0x8A5A30), Rgb(0x54331C)};
inline constexpr Tone Timber{Rgb(0xF2C88C), Rgb(0xC98D50), Rgb(0x7C4A24)};
inline constexpr Tone China{White, Rgb(0xE6F0F7), Rgb(0x7F9DB6)};
inline constexpr Tone Glaze{Rgb(0xC4EAF7), Rgb(0x6CBADD), Rgb(0x2B6E96)};
inline constexpr Tone Gilt{Rgb(0xFFF4B4), Rgb(0xF8BE3C), Rgb(0xA8691A)};
inline constexpr Tone Steel{Rgb(0xF4F8FB), Rgb(0xB4C4D0), Rgb(0x566C7E)};
inline constexpr Tone Iron{Rgb(0x8C9AAA), Rgb(0x56657A), Rgb(0x2C3648)};
inline constexpr Tone Lacquer{Rgb(0xFF9A84), Rgb(0xE4493F), Rgb(0x8E1F28)};
inline constexpr Tone Enamel{Rgb(0x9BDA7C), Rgb(0x3F9A58), Rgb(0x1B5A3C)};
inline constexpr Tone Glass{White, Rgb(0xDDF0F6), Rgb(0x6D9DB4)};
inline constexpr Tone Fur{Rgb(0xF3C58C), Rgb(0xCF8E50), Rgb(0x80481F)};

// A soft body of any shape. `depth` is how far the shade reaches in from its lower right edge.
void DrawBody(Canvas& canvas, const Tone& tone, const Outline& outline, double depth = 10);

// Adds a shape with straight edges to the path; its corners are rounded over so long a part of the edges.
void SoftPath(Canvas& canvas, std::span<const Point> corners, double softness);

// A plump star with five points.
void StarPath(Canvas& canvas, double x, double y, double radius);

// A round rope along a line: dough, stalks, handles.
void DrawCord(Canvas& canvas, const Tone& tone, const Outline& line, double thickness);

// A ball with a spot of light: fruit, pearls.
void DrawBall(Canvas& canvas, const Tone& tone, double x, double y, double radius);

// An animal's or a toy's, dark with a spot of light.
void DrawEye(Canvas& canvas, double x, double y, double radius);

// A smile with its middle at x, y.
void DrawMouth(Canvas& canvas, double x, double y, double width, Colour colour);

// Seen from the front: two eyes so far apart, cheeks, and a mouth of this colour.
void DrawFace(Canvas& canvas, double x, double y, double apart, Colour mouth);

void DrawShine(Canvas& canvas, double x, double y, double length, double turn = -.6);

// Grows upwards from x, y, turned by so much; `width` is a share of its length.
void DrawLeaf(Canvas& canvas, double x, double y, double length, double turn, const Tone& tone = Foliage,
              double width = .5);

// Petals around 0, 0, each from the middle outwards; `tip` goes from 0, pointed, to 1, broad.
void DrawPetals(Canvas& canvas, int count, double length, double width, double tip, const Tone& tone, double turn = 0);

// China is seen from a little above: 10 wide is 3 deep. A plate's middle is at 0, y.
void DrawPlate(Canvas& canvas, double y, double radius, const Tone& tone, bool isGilded = false);

// A bowl with its opening at 0, y; `drawContent` may stand out of it.
void DrawBowl(Canvas& canvas, double y, double radius, const Tone& tone, const std::function<void()>& drawContent);

// A ribbon's bow with its knot at x, y; each loop is so long.
void DrawBow(Canvas& canvas, double x, double y, double loop, const Tone& tone);

// A whole apple around 0, 0, and the outline of it or of its half
void DrawApple(Canvas& canvas, const Tone& skin);
void ApplePath(Canvas& canvas);

// Hangs from its leaves at x, y.
void DrawStrawberry(Canvas& canvas, double x, double y, double size, double turn = 0);

} // namespace fernhill::art
