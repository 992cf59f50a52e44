/*
 * Turns a packed atlas from an archive into sprites, and keeps the table in which they are found
 * by name. LoadAtlas registers nothing itself: its result can be found once it is handed to
 * SpriteLibrary::Add. The table holds the same sprites twice, by atlas and by bare name, so Add
 * and Remove must change both sides together. Loading doesn't unpack pixels; each texture gets
 * functions that do so when called.
 */
#include "engine/draw/Sprite.h"

#include "engine/base/errors/GameError.h"
#include "engine/base/errors/Log.h"
#include "engine/device/Archive.h"
#include "engine/draw/Pixels.h"

namespace fernhill::engine {
namespace {

using Atlas = std::map<std::string, Sprite, std::less<>>;

// Each list in byName holds at least one sprite, in the order of adding, and each of these also
// stands in its atlas.
struct Library {
    std::map<std::string, Atlas, std::less<>> atlases;
    std::map<std::string, std::vector<Sprite>, std::less<>> byName; // the first one counts
    uint64_t changes = 0;
};

Library& All()
{
    static Library library;
    return library;
}

// A list without exactly four values counts as no edges.
Edges EdgesOf(const std::vector<float>& sides)
{
    return sides.size() == 4 ? Edges{sides[0], sides[1], sides[2], sides[3]} : Edges();
}

// None when the archive has no such entry.
Texture::Source PageSource(std::shared_ptr<const Archive> archive, std::string entry, AtlasPage page, int halvings)
{
    if (!archive->Has(entry))
        return {};
    // Holds the archive, so that it lives as long as a texture may ask for pixels. The size rounds
    // up: 101 pixels halved once are (101 + 1) >> 1 = 51. This sum is right for 0 and 1 halvings
    // only.
    return [archive, entry, page, halvings] {
        return Pixels::Decompress((page.width + halvings) >> halvings, (page.height + halvings) >> halvings,
                                  archive->Read(entry));
    };
}

} // namespace

void SpriteLibrary::Add(std::string atlas, std::vector<Sprite> sprites)
{
    // An atlas that is added again replaces the old one, and its sprites then queue behind those
    // of the same name from other atlases.
    Remove(atlas);
    Atlas& place = All().atlases[std::move(atlas)];
    for (const Sprite& sprite : sprites) {
        // Of two equal names in one atlas the first stays. The other must stay out of byName too,
        // since Remove goes by the atlas and would leave it there.
        if (!place.emplace(sprite->name, sprite).second)
            continue;
        std::vector<Sprite>& known = All().byName[sprite->name];
        known.push_back(sprite);
        if (known.size() > 1)
            Log::Warning("Sprites", "\"" + sprite->name + "\" stands in more than one atlas; the first one counts");
    }
    ++All().changes;
}

void SpriteLibrary::Remove(std::string_view atlas)
{
    const auto found = All().atlases.find(atlas);
    if (found == All().atlases.end())
        return;
    for (const auto& [name, sprite] : found->second) {
        const auto known = All().byName.find(name);
        std::erase(known->second, sprite);
        // Find calls front() unchecked, so no empty list may stay.
        if (known->second.empty())
            All().byName.erase(known);
    }
    All().atlases.erase(found);
    ++All().changes;
}

Sprite SpriteLibrary::Find(std::string_view name)
{
    const auto found = All().byName.find(name);
    return found == All().byName.end() ? nullptr : found->second.front();
}

Sprite SpriteLibrary::Find(std::string_view atlas, std::string_view name)
{
    const auto place = All().atlases.find(atlas);
    if (place == All().atlases.end())
        return nullptr;
    const auto found = place->second.find(name);
    return found == place->second.end() ? nullptr : found->second;
}

Sprite SpriteLibrary::FindInAnyCase(std::string_view name)
{
    if (Sprite exact = Find(name))
        return exact;
    const auto isSameLetter = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    // Goes in sorted order: if "Coin" and "COIN" are known, "coin" gives "COIN".
    for (const auto& [known, sprites] : All().byName) {
        if (std::ranges::equal(known, name, isSameLetter))
            return sprites.front();
    }
    return nullptr;
}

bool SpriteLibrary::HasAtlas(std::string_view atlas)
{
    return All().atlases.contains(atlas);
}

uint64_t SpriteLibrary::Changes()
{
    return All().changes;
}

std::string PageEntry(std::string_view atlas, size_t page, bool isHalf)
{
    return std::string(atlas) + "." + std::to_string(page) + (isHalf ? ".half" : ".pixels");
}

std::vector<Sprite> LoadAtlas(const std::shared_ptr<const Archive>& archive, std::string_view name)
{
    const std::string path(name);
    const auto file = FromRecordJson<AtlasFile>(archive->Read(path + ".spriteatlas"));
    if (!file)
        throw GameError("There is no atlas \"" + std::string(name) + "\"");

    std::vector<std::shared_ptr<Texture>> pages;
    for (const AtlasPage& page : file->pages) {
        // Only the full size is required; without the half one, source(1) is empty. Until
        // push_back runs, pages.size() is this page's number.
        if (!archive->Has(PageEntry(name, pages.size(), false)))
            throw GameError("The atlas \"" + path + "\" lacks a page");
        const auto source = [&](int halvings) {
            return PageSource(archive, PageEntry(name, pages.size(), halvings), page, halvings);
        };
        pages.push_back(Texture::Stored(page.width, page.height, page.opaque, source(0), source(1)));
    }

    std::vector<Sprite> sprites;
    for (const AtlasSprite& entry : file->sprites) {
        if (entry.page < 0 || size_t(entry.page) >= pages.size())
            throw GameError("The sprite \"" + entry.name + "\" lies on a page that its atlas doesn't have");
        const auto sprite = std::make_shared<SpriteData>();
        const Edges margin = EdgesOf(entry.margin);
        sprite->name = entry.name;
        sprite->texture = pages[size_t(entry.page)];
        sprite->area = {float(entry.x), float(entry.y), float(entry.width), float(entry.height)};
        // A picture 100 wide with side margins of 10 and 6 has a visible width of 84.
        sprite->size = {float(entry.width) - margin.left - margin.right,
                        float(entry.height) - margin.top - margin.bottom};
        sprite->margin = margin;
        sprite->border = EdgesOf(entry.border);
        if (entry.pivot.size() == 2)
            sprite->pivot = {entry.pivot[0], entry.pivot[1]};
        sprites.push_back(sprite);
    }
    return sprites;
}

} // namespace fernhill::engine
