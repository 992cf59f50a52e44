/*
 * Turns the recipes of pictures into atlases: pages of pixels and a JSON list that says where on
 * them each picture lies. The constructor sorts the recipes by atlas. TakeOver then fetches
 * unchanged pictures from the last bundle, Draw renders those that are still missing, and Add
 * packs an atlas and writes it. They share m_drawn, so TakeOver only saves work if it comes before
 * Draw, and Add needs each picture of its atlas to be there.
 */
#include "content/Atlases.h"

#include "art/ForAll.h"
#include "engine/base/records/Json.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <cstring>
#include <numeric>
#include <ranges>

namespace fernhill::content {

using engine::Value;

namespace {

constexpr int PageSize = 2048;
constexpr const char* Form = "zstd, evened out "; // how pixels are kept; another one makes all of them anew
constexpr int Gap = 2;                            // between pictures, so that smooth edges don't mix

Value Edges(const art::Border& border)
{
    Value edges = Value::List();
    for (int width : {border.left, border.top, border.right, border.bottom})
        edges.Add(width);
    return edges;
}

bool IsNothing(const art::Border& border)
{
    return !border.left && !border.top && !border.right && !border.bottom;
}

// The upper outline of what is already on a page; the next picture goes where it comes to lie lowest.
class Skyline {
public:
    // A picture rests on the highest column beneath it, and the leftmost of equally low places
    // wins. If columns 0 to 299 are filled up to 100 and the rest are empty, a picture of 200 by
    // 50 goes to x 300, y 0. Without room it returns false and leaves x, y and the outline as they
    // were.
    bool Insert(int width, int height, int& x, int& y)
    {
        int bestX = -1, bestY = PageSize;
        for (int left = 0; left + width <= PageSize; ++left) {
            // One step to the right on level ground drops a column whose height is still under the
            // picture and takes in a new one, so the picture can't come to lie lower.
            if (left > 0 && m_heights[size_t(left)] == m_heights[size_t(left - 1)])
                continue; // as good as the place before
            const int top = *std::max_element(m_heights.begin() + left, m_heights.begin() + left + width);
            if (top < bestY && top + height <= PageSize)
                bestX = left, bestY = top;
        }
        if (bestX < 0)
            return false;
        x = bestX;
        y = bestY;
        // Hollows under the picture are given up: only the upper edge is remembered.
        std::fill_n(m_heights.begin() + bestX, width, bestY + height);
        return true;
    }

private:
    std::vector<int> m_heights = std::vector<int>(PageSize, 0);
};

} // namespace

Atlases::Atlases(const std::filesystem::path& artFolder, const std::filesystem::path& artCode, Names& names)
    : m_codeVersion(Form + HashOfFiles(artCode))
{
    for (art::Recipe& recipe : art::ReadRecipes(artFolder)) {
        names.Add("picture", recipe.name);
        for (const std::string& alias : recipe.aliases)
            names.Add("picture", alias);
        // A recipe that names no atlas gets one of its own, under the picture's name.
        const std::string atlas = recipe.atlas.empty() ? recipe.name : recipe.atlas;
        names.Add("atlas", atlas);
        m_atlases[atlas].push_back(std::move(recipe));
    }
    // A second pass, because the vectors grow in the first one and would move the recipes away
    // from pointers taken there. For the same reason m_atlases must not change afterwards.
    for (const auto& [atlas, recipes] : m_atlases) {
        for (const art::Recipe& recipe : recipes) {
            // If a name occurs twice, the first recipe met keeps it.
            m_recipes.try_emplace(recipe.name, &recipe);
            for (const std::string& alias : recipe.aliases)
                m_recipes.try_emplace(alias, &recipe);
        }
    }
}

// Takes aliases as well as names, and gives null for an unknown one.
const art::Recipe* Atlases::Find(std::string_view picture) const
{
    const auto found = m_recipes.find(picture);
    return found == m_recipes.end() ? nullptr : found->second;
}

std::vector<std::string> Atlases::All() const
{
    std::vector<std::string> names;
    for (const auto& [name, recipes] : m_atlases)
        names.push_back(name);
    return names;
}

void Atlases::AddOrigins(const std::string& atlas, Origins& origins) const
{
    for (const art::Recipe& recipe : m_atlases.at(atlas)) {
        // The origin changes with the drawing code, the form of the pixels, the atlas and the
        // recipe, so a picture that moves to another atlas counts as new.
        origins[recipe.name] = HashOf(m_codeVersion + atlas + "\n" + recipe.fingerprint);
        // An alias has no pixels of its own; its origin is the name of the picture it stands for.
        for (const std::string& alias : recipe.aliases)
            origins[alias] = recipe.name;
    }
}

void Atlases::TakeOver(const std::string& atlas, const LastBundle& last, const Origins& origins)
{
    const auto isSame = [&](const art::Recipe& recipe) { return last.Has(recipe.name, origins); };
    std::set<std::string> same;
    for (const art::Recipe& recipe : m_atlases.at(atlas) | std::views::filter(isSame))
        same.insert(recipe.name);
    // Nothing to fetch, so the old pages needn't be unpacked.
    if (same.empty())
        return;
    const engine::Archive& archive = last.Content();
    const Value file = Value::Parse(archive.Read(atlas + ".spriteatlas"));
    std::vector<Pixels> pages;
    for (const Value& page : file["pages"].Items()) {
        // The number of pages read so far is also the index of the next one. The false asks for
        // the page in full size, not for its halved copy.
        pages.push_back(Pixels::Decompress(page["width"].AsInt(), page["height"].AsInt(),
                                           archive.Read(engine::PageEntry(atlas, pages.size(), false))));
    }
    for (const Value& sprite : file["sprites"].Items()) {
        const std::string name = sprite["name"].AsText();
        // Skips changed pictures, and also the entries of aliases, since only the recipes' own
        // names are in the set.
        if (!same.contains(name))
            continue;
        Pixels& picture = m_drawn[name] = Pixels(sprite["width"].AsInt(), sprite["height"].AsInt());
        // Cuts the picture out of its page, the reverse of the copying in Add.
        picture.Copy(pages.at(size_t(sprite["page"].AsInt())), sprite["x"].AsInt(), sprite["y"].AsInt(), picture.width,
                     picture.height, 0, 0);
    }
}

Atlases::Pixels Atlases::Render(const art::Recipe& recipe)
{
    const art::Surface surface = recipe.draw();
    // Cairo may hold back drawing until it is flushed, and the pixels are read directly below.
    cairo_surface_flush(surface.get());
    Pixels pixels(cairo_image_surface_get_width(surface.get()), cairo_image_surface_get_height(surface.get()));
    // Rows of 32-bit pixels have no padding.
    std::memcpy(pixels.values.data(), cairo_image_surface_get_data(surface.get()),
                pixels.values.size() * sizeof(uint32_t));
    // Done here and not in Add: pictures from the last bundle have been through it before they
    // were stored.
    pixels.EvenOut();
    return pixels;
}

void Atlases::Draw(const std::set<std::string>& atlases)
{
    // Points at values inside m_drawn while more are added, so that has to be a map whose values
    // stay where they are.
    std::vector<std::pair<const art::Recipe*, Pixels*>> wanted;
    for (const std::string& atlas : atlases) {
        for (const art::Recipe& recipe : m_atlases.at(atlas)) {
            // The empty picture is entered at once. A name that is already there, taken over or
            // wanted by another atlas, is therefore not drawn again.
            if (const auto [picture, isNew] = m_drawn.try_emplace(recipe.name); isNew)
                wanted.emplace_back(&recipe, &picture->second);
        }
    }

    // Each call fills a picture of its own and leaves the map alone, so the order of the calls
    // doesn't matter.
    art::ForAll(wanted.size(), [&wanted](size_t i) { *wanted[i].second = Render(*wanted[i].first); });
}

// Places the tallest pictures first, each on the first page with room for it. The places come back
// in the order of the pictures, not in that of packing. The list of pages must be empty at the
// start, since its indices have to match those of the skylines.
std::vector<Atlases::Place> Atlases::Pack(const std::vector<const Pixels*>& pictures,
                                          std::vector<std::pair<int, int>>& pages)
{
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), size_t(0));
    std::sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        // The index decides between equal heights, because std::sort may swap equals; the same
        // pictures thus give the same pages each time.
        return std::pair(-pictures[a]->height, a) < std::pair(-pictures[b]->height, b);
    });

    std::vector<Place> places(pictures.size());
    std::vector<Skyline> skylines;
    for (const size_t i : order) {
        const Pixels& picture = *pictures[i];
        Place& place = places[i];
        // With the gap, a picture 2046 wide still fits a shared page, and one of 2047 doesn't.
        if (picture.width + Gap > PageSize || picture.height + Gap > PageSize) { // a page for itself
            place.page = int(pages.size());
            pages.emplace_back(picture.width, picture.height);
            skylines.emplace_back();
            int x, y;
            // Fills the whole outline, so that no later picture is put on this page.
            skylines.back().Insert(PageSize, PageSize, x, y);
            continue;
        }
        size_t page = 0;
        while (page < skylines.size() &&
               !skylines[page].Insert(picture.width + Gap, picture.height + Gap, place.x, place.y))
            ++page;
        if (page == skylines.size()) {
            // Can't fail: what is too large for an empty page was dealt with above.
            skylines.emplace_back().Insert(picture.width + Gap, picture.height + Gap, place.x, place.y);
            pages.emplace_back(0, 0);
        }
        place.page = int(page);
        // In steps that can be halved: the game also keeps smaller copies of a page.
        const auto reach = [](int end) { return (end + 15) / 16 * 16; };
        // Pages are only as large as their pictures need: an end at 100 makes 112, and the
        // furthest possible one, 2046, makes 2048. The gap after the last picture isn't counted.
        pages[page].first = std::max(pages[page].first, reach(place.x + picture.width));
        pages[page].second = std::max(pages[page].second, reach(place.y + picture.height));
    }
    return places;
}

// Throws if a picture of the atlas has been neither taken over nor drawn.
void Atlases::Add(const std::string& atlas, engine::ArchiveWriter& bundle) const
{
    const std::vector<art::Recipe>& recipes = m_atlases.at(atlas);
    std::vector<const Pixels*> pictures;
    for (const art::Recipe& recipe : recipes)
        pictures.push_back(&m_drawn.at(recipe.name));

    std::vector<std::pair<int, int>> sizes;
    const std::vector<Place> places = Pack(pictures, sizes);

    std::vector<Pixels> pages;
    for (const auto& [width, height] : sizes)
        pages.emplace_back(width, height);

    Value sprites = Value::List();
    for (size_t i = 0; i < recipes.size(); ++i) {
        const art::Recipe& recipe = recipes[i];
        const Pixels& picture = *pictures[i];
        const Place& place = places[i];
        pages[size_t(place.page)].Copy(picture, 0, 0, picture.width, picture.height, place.x, place.y);

        Value sprite = Value::Object();
        sprite.Set("name", recipe.name);
        sprite.Set("page", place.page);
        sprite.Set("x", place.x);
        sprite.Set("y", place.y);
        sprite.Set("width", picture.width);
        sprite.Set("height", picture.height);
        if (!IsNothing(recipe.margin))
            sprite.Set("margin", Edges(recipe.margin));
        if (!IsNothing(recipe.border)) { // the game counts it from the visible box
            const art::Border &b = recipe.border, &m = recipe.margin;
            // With a border of 30 and a margin of 10 on the left, 20 is written.
            sprite.Set("border", Edges({b.left - m.left, b.top - m.top, b.right - m.right, b.bottom - m.bottom}));
        }
        const double visibleWidth = picture.width - recipe.margin.left - recipe.margin.right;
        const double visibleHeight = picture.height - recipe.margin.top - recipe.margin.bottom;
        // From pixels of the whole picture to a share of its visible box: with a width of 100,
        // margins of 10 and a pivot at 30 it is (30 - 10) / 80 = 0.25.
        const double pivotX = (recipe.pivotX - recipe.margin.left) / visibleWidth;
        // Recipes count down from the top and the file counts up from the bottom, so a pivot on
        // the upper edge of the visible box becomes 1.
        const double pivotY = 1 - (recipe.pivotY - recipe.margin.top) / visibleHeight;
        // A pivot in the middle is left out of the file, as are margins and borders of zero.
        if (std::abs(pivotX - 0.5) > 1e-4 || std::abs(pivotY - 0.5) > 1e-4) {
            Value pivot = Value::List();
            pivot.Add(float(pivotX));
            pivot.Add(float(pivotY));
            sprite.Set("pivot", std::move(pivot));
        }
        for (const std::string& alias : recipe.aliases) {
            // The copy keeps page and place, so an alias costs an entry in the list but no pixels.
            // The original is moved away only after this loop.
            Value again = sprite;
            again.Set("name", alias);
            sprites.Add(std::move(again));
        }
        sprites.Add(std::move(sprite));
    }

    Value file = Value::Object();
    file.Set("name", atlas);
    Value& pageList = file.Set("pages", Value::List());
    for (size_t i = 0; i < pages.size(); ++i) {
        Value page = Value::Object();
        page.Set("width", sizes[i].first);
        page.Set("height", sizes[i].second);
        page.Set("opaque", pages[i].IsOpaque());
        pageList.Add(std::move(page));
    }
    file.Set("sprites", std::move(sprites));

    bundle.Add(atlas + ".spriteatlas", file.ToJson());
    for (size_t i = 0; i < pages.size(); ++i) {
        // Each page is stored twice, in full size and halved; the flag in the entry's name tells
        // them apart.
        bundle.Add(engine::PageEntry(atlas, i, false), pages[i].Compress());
        bundle.Add(engine::PageEntry(atlas, i, true), pages[i].Halved().Compress());
    }
}

} // namespace fernhill::content
