#pragma once

#include "engine/base/values/Math.h"

#include <vector>

namespace fernhill {

using engine::Vec2;

// The measures of a landscape screen: on the left the bench, with counters, orders and buttons, on the right the
// board's tray. All follows from the window's size. Units are design pixels of the layouts.
struct WideScreen {
    static constexpr float LeastAspect = 1.2f; // width / height from which a window is landscape
    static constexpr float Height = 1600, Margin = 24;
    static constexpr float LeastPixels = 0.4f; // of a unit: print of 28 is 11 pixels high then

    static WideScreen Of(Vec2 window); // in pixels
    static WideScreen Current();       // of the game's window

    float width = 0;      // of the screen
    float pixels = 0;     // of one unit
    float trayScale = 0;  // of the board's own units
    Vec2 trayMiddle;      // from the screen's middle, to the right and up
    float benchScale = 0; // 1, unless the room beside the tray is narrow
    Vec2 bench;           // its size in units of its own
};

// Cards beside the board, in rows as high as a card with its portrait and button.
struct CardRows {
    static constexpr float First = 74, Pitch = 450, CardHeight = 330; // from the box's upper edge to the first cards

    // Orders stand in their order, and features each in the first row that has room after the orders. When the rows
    // don't fit, all shrink down to a scale; after that the box scrolls. At that scale the widest feature, the lorry
    // with its button, chooses its row first.
    static CardRows Of(const std::vector<float>& orders, const std::vector<float>& features, Vec2 box,
                       float leastScale);

    float scale = 1;
    float height = 0;         // of all rows, in the cards' units
    size_t count = 0;         // of rows
    std::vector<Vec2> places; // upper left corners, orders first; y counts down
};

} // namespace fernhill
