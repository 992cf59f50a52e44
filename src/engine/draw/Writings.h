#pragma once

#include "engine/draw/Texture.h"

#include <vector>

namespace fernhill::engine {

// Where textures got new pixels since the window's last picture. What shows them there looks different, though nothing
// else has changed.
class Writings {
public:
    static void Note(const Texture& texture, Box pixels);
    static void Note(const Texture& texture) { Note(texture, All(texture)); }
    static bool Reach(const Texture& texture, Box pixels);
    static bool Reach(const Texture& texture) { return Reach(texture, All(texture)); }
    static void Clear() { s_all.clear(); }

private:
    struct Writing {
        const Texture* texture;
        Box pixels; // from the top left
    };
    static Box All(const Texture& texture) { return {0, 0, float(texture.Width()), float(texture.Height())}; }
    static constexpr size_t Most = 256; // with so many, everything counts as written
    static inline std::vector<Writing> s_all;
};

inline void Writings::Note(const Texture& texture, Box pixels)
{
    if (s_all.size() < Most)
        s_all.push_back({&texture, pixels});
}

inline bool Writings::Reach(const Texture& texture, Box pixels)
{
    return s_all.size() == Most || std::ranges::any_of(s_all, [&](const Writing& one) {
               return one.texture == &texture && one.pixels.x < pixels.Right() && pixels.x < one.pixels.Right() &&
                      one.pixels.y < pixels.Top() && pixels.y < one.pixels.Top();
           });
}

} // namespace fernhill::engine
