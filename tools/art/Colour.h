#pragma once

#include <string_view>

namespace fernhill::art {

struct Colour {
    double red = 0, green = 0, blue = 0, alpha = 1;

    constexpr Colour Fade(double share) const { return {red, green, blue, alpha * share}; }
};

constexpr Colour Rgb(unsigned hex)
{
    return {(hex >> 16 & 255) / 255., (hex >> 8 & 255) / 255., (hex & 255) / 255.};
}

// `from`, moved towards `to` by a share of 0 to 1.
constexpr Colour Mix(Colour from, Colour to, double share)
{
    const auto blend = [share](double a, double b) { return a + (b - a) * share; };
    return {blend(from.red, to.red), blend(from.green, to.green), blend(from.blue, to.blue), from.alpha};
}

// A family of three: lit from above, itself, and its own shade.
struct Tone {
    Colour light, main, dark;
};

inline constexpr Colour White = Rgb(0xFFFFFF);
inline constexpr Colour Ink = Rgb(0x4A2C1D), InkSoft = Rgb(0x7A5238), Bark = Rgb(0x74452A), Edge = Rgb(0xD9B27C);
inline constexpr Colour Paper = Rgb(0xFFF8E9), Linen = Rgb(0xFBEBCB), Biscuit = Rgb(0xF3DCB2);
inline constexpr Colour Mint = Rgb(0xDDF0C8), Mist = Rgb(0xD5EEF0), Blush = Rgb(0xFCDDD6), Butter = Rgb(0xFFF0BF),
                        Lilac = Rgb(0xE9DDF5);
inline constexpr Colour Night = Rgb(0x2B1B2E), Alert = Rgb(0xD92F3C), TickGreen = Rgb(0x3F9A36);
inline constexpr Colour GroundShade = Rgb(0x2F5E2C), WarmShade = Rgb(0x5A3218);

inline constexpr Tone Fern{Rgb(0x437F2D), Rgb(0x357627), Rgb(0x22531E)};
inline constexpr Tone Teal{Rgb(0x2B8094), Rgb(0x1E687C), Rgb(0x124857)};
inline constexpr Tone Berry{Rgb(0xD04757), Rgb(0xB53344), Rgb(0x7C2030)};
inline constexpr Tone Honey{Rgb(0xFFDC6B), Rgb(0xFBBB32), Rgb(0xC67B12)};
inline constexpr Tone Plum{Rgb(0x8C64B7), Rgb(0x7048A0), Rgb(0x4B2D6C)};
inline constexpr Tone Wood{Rgb(0xE7B777), Rgb(0xCF935A), Rgb(0xA96B3B)};
inline constexpr Tone Stone{Rgb(0xDDD5C9), Rgb(0xC8BEB0), Rgb(0x958978)};

// "#E4645A", a colour of the palette ("paper"), or one of a family ("honey", "honey light", "honey dark").
Colour ParseColour(std::string_view text);

// A family by its name, or one made from a single colour.
Tone ParseTone(std::string_view text);

} // namespace fernhill::art
