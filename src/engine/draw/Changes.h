#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace fernhill::engine {

// Pixels of the window, from its lower left corner; right and top are excluded.
struct PixelBox {
    int left = 0, bottom = 0, right = 0, top = 0;

    bool operator==(const PixelBox&) const = default;
    bool IsEmpty() const { return left >= right || bottom >= top; }
    int64_t Area() const { return IsEmpty() ? 0 : int64_t(right - left) * (top - bottom); }
    PixelBox With(const PixelBox& other) const; // the smallest box around both
    PixelBox Cut(const PixelBox& other) const;  // what both cover
    bool Meets(const PixelBox& other) const
    {
        return left < other.right && other.left < right && bottom < other.top && other.bottom < top;
    }
};

// What a quad has put into a picture.
struct PictureMark {
    uint64_t print; // equal prints look equal
    PixelBox box;
    bool isRewritten = false; // its texture has new pixels there, so it looks different all the same
};

// Finds what differs between the window's pictures, so that only those parts need to be drawn. It compares what is
// drawn, not who changed it: nothing has to tell which part of the screen it touches.
class Changes {
public:
    // The parts that differ from the picture before: none, a few boxes, or nullopt when most of it does.
    std::optional<std::span<const PixelBox>> Find(const std::vector<PictureMark>& picture, const PixelBox& window);
    void Forget() { m_before.clear(); } // the next picture differs wholly

private:
    bool FindDifferent(const std::vector<PictureMark>& picture, int64_t most);
    void Add(PixelBox box);

    std::vector<PictureMark> m_before;
    std::vector<PixelBox> m_parts;
};

} // namespace fernhill::engine
