#pragma once

#include "engine/draw/Texture.h"

#include <vector>

namespace fernhill::engine {

struct TextBody;

// A text rasterised for one scale. Many share a texture, so that texts are batched.
struct TextPicture {
    std::shared_ptr<Texture> page;
    Box area;                // pixels in the page, from the top
    float left = 0, top = 0; // pixels from the text box's upper left corner
    float scale = 0;         // pixels for one unit
    uint64_t used = 0;       // the frame that last drew it
    int context = 0;
};

// The cache of text pictures: keeps those that are drawn, and others while there is room.
class TextPictures {
public:
    static void BeginFrame();
    // Valid during this frame. None for a text without visible glyphs.
    static const TextPicture* Of(TextBody& body, float scale);
    // The cached picture with the nearest scale.
    static const TextPicture* Nearest(TextBody& body, float scale);
    static void Free(TextBody& body);
};

} // namespace fernhill::engine
