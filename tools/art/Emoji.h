#pragma once

#include "art/Canvas.h"

#include <string>

namespace fernhill::art {

struct EmojiLook {
    double shade = .3;  // strength of the soft shadow below
    double turn = 0;
    bool mirrored = false;
};

// A colour emoji with its middle at x, y; `size` is the width of the full picture. Throws when the font has no
// single coloured picture for it.
void DrawEmoji(Canvas& canvas, const std::string& emoji, double x, double y, double size, const EmojiLook& look = {});

} // namespace fernhill::art
