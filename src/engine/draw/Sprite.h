#pragma once

#include "engine/base/records/Record.h"
#include "engine/draw/Texture.h"

#include <vector>

namespace fernhill::engine {

class Archive;

// A named piece of a texture. Shared and unchangeable; a null Sprite shows nothing.
struct SpriteData {
    std::string name;
    std::shared_ptr<Texture> texture;
    Box area;               // pixels in the texture, y from the top
    Vec2 size;              // design pixels of the visible box, without the margin
    Edges margin;           // shadow and glow around the visible box
    Edges border;           // what keeps its size when the sprite is stretched, counted from the visible box
    Vec2 pivot{0.5f, 0.5f}; // of the visible box

    // What the whole picture fills when its visible part fills `box`, however stretched.
    Box WithMargin(Box box) const
    {
        const float x = box.width / size.x, y = box.height / size.y;
        return {box.x - margin.left * x, box.y - margin.bottom * y, box.width + (margin.left + margin.right) * x,
                box.height + (margin.top + margin.bottom) * y};
    }
};
using Sprite = std::shared_ptr<const SpriteData>;

// The sprites that can be found by name, grouped by atlas. Filled by the bundles room.
class SpriteLibrary {
public:
    static void Add(std::string atlas, std::vector<Sprite> sprites);
    static void Remove(std::string_view atlas); // sprites that are in use keep their texture
    static Sprite Find(std::string_view name);  // none when unknown
    static Sprite Find(std::string_view atlas, std::string_view name);
    static Sprite FindInAnyCase(std::string_view name);
    static bool HasAtlas(std::string_view atlas);
    static uint64_t Changes(); // counts the calls of Add and Remove
};

// In layouts a sprite is its name. One whose atlas isn't loaded yet has no texture and shows nothing, but keeps
// its name; wrong names are found when the content is compiled.
template <>
struct TextForm<Sprite> {
    static std::string Write(const Sprite& sprite) { return sprite ? sprite->name : std::string(); }
    static bool Read(std::string_view text, Sprite& sprite)
    {
        sprite = SpriteLibrary::Find(text);
        if (!sprite && !text.empty())
            sprite = std::make_shared<const SpriteData>(SpriteData{.name = std::string(text)});
        return true;
    }
};

// What the content compiler writes for one atlas: the record AtlasFile as "NAME.spriteatlas", and each page compressed,
// at full and at half size.
std::string PageEntry(std::string_view atlas, size_t page, bool isHalf);

struct AtlasSprite {
    std::string name;
    int page = 0;
    int x = 0, y = 0, width = 0, height = 0; // with margin
    std::vector<float> margin, border;       // left, top, right, bottom; empty = none
    std::vector<float> pivot;                // empty = the middle
};
RECORD(AtlasSprite, name, page, x, y, width, height, margin, border, pivot)

struct AtlasPage {
    int width = 0, height = 0;
    bool opaque = false;
};
RECORD(AtlasPage, width, height, opaque)

struct AtlasFile {
    std::string name;
    std::vector<AtlasPage> pages;
    std::vector<AtlasSprite> sprites;
};
RECORD(AtlasFile, name, pages, sprites)

// Its sprites with their textures, ready for SpriteLibrary::Add. The pixels stay in the archive until they are drawn.
// Throws GameError when the archive has no valid atlas of that name.
std::vector<Sprite> LoadAtlas(const std::shared_ptr<const Archive>& archive, std::string_view name);

} // namespace fernhill::engine
