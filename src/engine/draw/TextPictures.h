#pragma once

#include "engine/draw/Texture.h"

#include <vector>

namespace fernhill::engine {

struct TextBody;

// A text as pixels, made for one scale. Lies with many others in a shared texture, so that texts are drawn together.
struct TextPicture {
    std::shared_ptr<Texture> page;
    Box area;                // pixels in the page, from the top
    float left = 0, top = 0; // pixels from the text box's upper left corner
    float scale = 0;         // pixels for one unit
    uint64_t used = 0;       // the frame that last drew it
    int context = 0;
};

// Makes them, keeps them as long as they are drawn, and longer while there is room.
class TextPictures {
public:
    static void BeginFrame();
    // Holds during this frame. None for a text without ink.
    static const TextPicture* Of(TextBody& body, float scale);
    // The one whose scale comes nearest, of those that are there.
    static const TextPicture* Nearest(TextBody& body, float scale);
    static void Free(TextBody& body);
};

} // namespace fernhill::engine
