#pragma once

#include "art/Canvas.h"

#include <string>
#include <string_view>

namespace fernhill::art {

// A colour emoji with its middle at x, y; `size` is the width of the full picture, `shade` the strength of the
// soft shadow below it. Throws when the font has no single coloured picture for it.
void DrawEmoji(Canvas& canvas, const std::string& emoji, double x, double y, double size, double shade = .3);

// The same, the font's with a thin dark line around it, which keeps pale things apart from a pale ground.
void DrawOutlinedEmoji(Canvas& canvas, const std::string& emoji, double x, double y, double size, double shade);

// A white rim for the emoji that is drawn over it; `width` is in the font's pixels.
void DrawEmojiRim(Canvas& canvas, const std::string& emoji, double x, double y, double size, double width);

// What the game draws itself in place of the font's picture, 136 x 128 around 0, 0. A pair of emoji names what no font
// has, such as a barn for apples.
struct OwnEmoji {
    std::string_view emoji;
    void (*draw)(Canvas&);
};

// Null for all that the font draws.
const OwnEmoji* FindOwnEmoji(std::string_view emoji);

} // namespace fernhill::art
