/*
 * Draws laid-out texts into bitmaps on the CPU and keeps these side by side on shared texture
 * pages. TextPictures::Of has Make combine the glyph masks on a Canvas, find room on a page and
 * upload the pixels. Nearest and Of mark a picture with the current frame, and when room runs out,
 * those not used lately are freed. The pages and a list of raw pointers to the bodies with
 * pictures are shared state, so a body must call Free before it goes away.
 */
#include "engine/draw/TextPictures.h"

#include "engine/draw/Gl.h"
#include "engine/draw/GlyphMasks.h"
#include "engine/draw/TextBody.h"

namespace fernhill::engine {
namespace {

constexpr int PageWidth = 1024, PageHeight = 1024; // a new page in the middle of a game should cost little
constexpr float HeavyStroke = 0.045f;              // of the font's size
// Rounding heights up lets texts of slightly different height use the same shelves.
constexpr int Grain = 8;                           // of the shelves' heights
constexpr int Rim = 1; // a transparent border, so that texture filtering can't reach what earlier texts have left

// ---- The room in a page: shelves of one height each, with texts side by side

struct Span {
    int x, width;
};

// Take shortens a free span from its left end and leaves it in the list even when its width
// reaches 0.
struct Shelf {
    int y, height;
    std::vector<Span> free;
};

struct Page {
    std::shared_ptr<Texture> texture;
    std::vector<Shelf> shelves;
    int taken = 0; // number of texts on this page
};

struct Pages {
    std::vector<Page> all;
    // Each body is listed once, from its first picture until it has none left.
    std::vector<TextBody*> owners; // the bodies that have pictures on these pages
    uint64_t frame = 1;
    // The GL context in which the pages were created.
    int context = 0;
};

Pages& Shared()
{
    static Pages* const pages = new Pages;
    return *pages;
}

// Looks for the lowest shelf that is high enough and has a free span, else opens a new shelf below
// the last. Returns false, with the area unchanged, if the page has no room.
bool Take(Page& page, int width, int height, Box& area)
{
    // A height of 37 becomes 40. Shelves up to half as high again, here 60, are acceptable; higher
    // ones would waste too much.
    const int wanted = (height + Grain - 1) / Grain * Grain;
    Shelf* best = nullptr;
    size_t at = 0;
    for (Shelf& shelf : page.shelves) {
        if (shelf.height < wanted || shelf.height > wanted + wanted / 2 || (best && shelf.height >= best->height))
            continue;
        const auto span =
            std::find_if(shelf.free.begin(), shelf.free.end(), [&](const Span& s) { return s.width >= width; });
        if (span != shelf.free.end()) {
            best = &shelf;
            at = size_t(span - shelf.free.begin());
        }
    }
    if (!best) {
        const int y = page.shelves.empty() ? 0 : page.shelves.back().y + page.shelves.back().height;
        if (y + wanted > page.texture->Height() || width > page.texture->Width())
            return false;
        best = &page.shelves.emplace_back(Shelf{y, wanted, {{0, page.texture->Width()}}});
        at = 0;
    }
    Span& span = best->free[at];
    area = {float(span.x), float(best->y), float(width), float(height)};
    span.x += width;
    span.width -= width;
    ++page.taken;
    return true;
}

void GiveBack(Page& page, Box area)
{
    // With the last text gone, the shelves go too, so the page can be divided into other heights.
    if (--page.taken == 0) {
        page.shelves.clear();
        return;
    }
    // Shelves are recognized by their y, so the area must be exactly the one that Take gave out.
    const auto shelf =
        std::find_if(page.shelves.begin(), page.shelves.end(), [&](const Shelf& s) { return s.y == int(area.y); });
    std::vector<Span>& free = shelf->free;
    const Span back{int(area.x), int(area.width)};
    const auto next = std::find_if(free.begin(), free.end(), [&](const Span& s) { return s.x >= back.x; });
    const auto place = free.insert(next, back);
    // Joins the returned span with free neighbours, or the shelf would break up into pieces too
    // narrow for long texts. Returning 100 to 150 between free spans 50 to 100 and 150 to 400
    // leaves one from 50 to 400.
    if (place + 1 != free.end() && place->x + place->width == (place + 1)->x) {
        place->width += (place + 1)->width;
        free.erase(place + 1);
    }
    if (place != free.begin() && (place - 1)->x + (place - 1)->width == place->x) {
        (place - 1)->width += place->width;
        free.erase(place);
    }
}

void GiveBack(const TextPicture& picture)
{
    // Pages of an earlier context have already been dropped.
    if (!picture.page || picture.context != Shared().context)
        return;
    // Adds the rim that Make took off, which restores the area given out by Take.
    const Box area{picture.area.x - Rim, picture.area.y - Rim, picture.area.width + 2 * Rim,
                   picture.area.height + 2 * Rim};
    for (Page& page : Shared().all) {
        if (page.texture == picture.page)
            return GiveBack(page, area);
    }
}

// Frees the pictures of texts that neither this frame nor the last one has drawn.
void FreeUnused()
{
    Pages& pages = Shared();
    std::erase_if(pages.owners, [&](TextBody* body) {
        std::erase_if(body->pictures, [&](const TextPicture& picture) {
            // In frame 10, a picture used in frame 9 stays and one used in frame 8 goes.
            if (picture.used + 1 >= pages.frame)
                return false;
            GiveBack(picture);
            return true;
        });
        return body->pictures.empty();
    });
    // A sole page is kept even when empty, to save creating it again.
    if (pages.all.size() > 1)
        std::erase_if(pages.all, [](const Page& page) { return page.taken == 0; });
}

void FindRoom(int width, int height, TextPicture& picture)
{
    Pages& pages = Shared();
    // The first round takes the pages as they are; only if that fails are unused pictures freed
    // for a second one.
    for (const bool again : {false, true}) {
        for (Page& page : pages.all) {
            if (Take(page, width, height, picture.area)) {
                picture.page = page.texture;
                return;
            }
        }
        if (!again && !pages.all.empty())
            FreeUnused();
    }
    // A very long text has a page of its own.
    pages.all.push_back(
        {Texture::Empty(std::max(PageWidth, width), std::max(PageHeight, (height + Grain - 1) / Grain * Grain)),
         {},
         0});
    // Can't fail: the new page is at least as wide as the text, and its height is rounded up just
    // as Take does it.
    Take(pages.all.back(), width, height, picture.area);
    picture.page = pages.all.back().texture;
}

// ---- Putting letters together

uint32_t Premultiplied(Color c)
{
    // Half-transparent pure red gives 0x80800000. The call with 1 yields the alpha itself.
    const auto part = [&](float value) { return uint32_t(std::clamp(value * c.a, 0.0f, 1.0f) * 255 + 0.5f); };
    return part(c.b) | part(c.g) << 8 | part(c.r) << 16 | part(1) << 24;
}

// Scales two channels at a time: the mask leaves room for the carry between them.
uint32_t Times(uint32_t pixel, uint32_t share) // share: 0 to 256
{
    return ((pixel & 0xff00ff) * share >> 8 & 0xff00ff) | ((pixel >> 8 & 0xff00ff) * share & 0xff00ff00);
}

uint32_t Over(uint32_t above, uint32_t below)
{
    // Spreads alpha from 0 to 255 over 0 to 256, so that an opaque pixel leaves 0 of what is below
    // and a transparent one the full 256.
    return above + Times(below, 256 - (above >> 24) - (above >> 31));
}

class Canvas {
public:
    Canvas(int width, int height) : m_width(width), m_height(height), m_pixels(size_t(width) * size_t(height)) {}

    void Put(const GlyphMask& mask, int x, int y, uint32_t color)
    {
        Each(mask, x, y, [&](uint32_t& pixel, size_t from) {
            // Colored glyphs bring their own premultiplied pixels and ignore the given color.
            // Otherwise a cover of 255 becomes 256, so full cover keeps the color exact.
            if (!mask.colors.empty())
                pixel = Over(mask.colors[from], pixel);
            else if (const uint32_t cover = mask.cover[from])
                pixel = Over(Times(color, cover + (cover >> 7)), pixel);
        });
    }

    const uint32_t* Pixels() const { return m_pixels.data(); }

private:
    template <class F>
    void Each(const GlyphMask& mask, int x, int y, F&& use)
    {
        if (mask.cover.empty() && mask.colors.empty())
            return;
        x += mask.left;
        y += mask.top;
        // Cuts off what lies outside the canvas: at x = -3, the first column used is 3.
        const int left = std::max(0, -x), right = std::min(mask.width, m_width - x);
        for (int row = std::max(0, -y); row < std::min(mask.height, m_height - y); ++row) {
            uint32_t* const pixels = &m_pixels[size_t(y + row) * size_t(m_width)] + x;
            for (int column = left; column < right; ++column)
                use(pixels[column], size_t(row) * size_t(mask.width) + size_t(column));
        }
    }

    int m_width, m_height;
    std::vector<uint32_t> m_pixels;
};

struct Placed {
    const GlyphMask *fill, *edge; // edge: none without one
    int x, y;
    uint32_t color;
};

// Collects the masks and their common bounds first, since the canvas needs its size before
// anything is drawn. Positions are in pixels relative to the text's origin.
TextPicture Make(const TextBody& body, float scale)
{
    // Comes before the first mask is looked up, because the list below keeps pointers to masks
    // until the canvas is complete.
    GlyphMasks::Trim();
    const TextStyle& style = body.style;
    const float fontScale = body.fontScale * scale;
    const bool edged = style.edge > 0 || style.drop > 0;
    static std::vector<Placed> glyphs;
    glyphs.clear();
    int left = INT_MAX, top = INT_MAX, right = INT_MIN, bottom = INT_MIN;
    const int drop = int(std::lround(style.drop * scale));
    for (const TextBody::Glyph& glyph : body.glyphs) {
        const TextFont& font = FontOf(glyph.font);
        // At x = 12.3 the glyph goes to pixel 12 and the mask is asked for with a shift of 0.3,
        // which keeps the spacing even. Vertically, whole pixels are used.
        const float x = glyph.x * scale, whole = std::floor(x);
        const float stroke = glyph.heavy ? HeavyStroke * float(font.size.xx) * fontScale : 0;
        Placed placed{&GlyphMasks::Of(glyph.font, glyph.index, fontScale, stroke, x - whole), nullptr, int(whole),
                      int(std::lround(glyph.y * scale)), Premultiplied(glyph.color)};
        // Also needed for a drop shadow alone, which is drawn with the edge mask. Colored glyphs
        // get neither edge nor shadow.
        if (edged && !font.colored)
            placed.edge =
                &GlyphMasks::Of(glyph.font, glyph.index, fontScale, stroke + 2 * style.edge * scale, x - whole);
        const GlyphMask& largest = placed.edge ? *placed.edge : *placed.fill;
        // Blank glyphs such as spaces must not widen the bounds.
        if (largest.width == 0)
            continue;
        left = std::min(left, placed.x + largest.left);
        top = std::min(top, placed.y + largest.top);
        right = std::max(right, placed.x + largest.left + largest.width);
        bottom = std::max(bottom, placed.y + largest.top + largest.height + drop);
        glyphs.push_back(placed);
    }
    // Nothing visible: the picture has no page, which Of turns into a null pointer.
    if (glyphs.empty())
        return {};

    // A transparent line around it makes the edges smooth.
    --left, --top, ++right, ++bottom;
    left -= Rim, top -= Rim, right += Rim, bottom += Rim;
    const int width = right - left, height = bottom - top;
    Canvas canvas(width, height);
    // Shadows, edges and letters are drawn in separate passes, so that no edge or shadow covers a
    // neighbouring letter.
    if (style.drop > 0) {
        for (const Placed& glyph : glyphs) {
            if (glyph.edge)
                canvas.Put(*glyph.edge, glyph.x - left, glyph.y - top + drop, Premultiplied(style.dropColor));
        }
    }
    if (style.edge > 0) {
        for (const Placed& glyph : glyphs) {
            if (glyph.edge)
                canvas.Put(*glyph.edge, glyph.x - left, glyph.y - top, Premultiplied(style.edgeColor));
        }
    }
    for (const Placed& glyph : glyphs)
        canvas.Put(*glyph.fill, glyph.x - left, glyph.y - top, glyph.color);

    TextPicture picture{.left = float(left + Rim), .top = float(top + Rim), .scale = scale, .context = gl::Context()};
    FindRoom(width, height, picture);
    // Uploads the rim as well, which overwrites what was there before. Only then is the area
    // narrowed to the part to be shown.
    picture.page->Write(int(picture.area.x), int(picture.area.y), width, height, canvas.Pixels(), width * 4);
    picture.area = {picture.area.x + Rim, picture.area.y + Rim, float(width - 2 * Rim), float(height - 2 * Rim)};
    return picture;
}

} // namespace

void TextPictures::BeginFrame()
{
    Pages& pages = Shared();
    // Pictures are judged unused by this counter, so it has to advance once per frame.
    ++pages.frame;
    if (pages.context == gl::Context())
        return;
    // A new window has a new GL context: the old textures are gone.
    for (TextBody* body : pages.owners)
        body->pictures.clear();
    pages.owners.clear();
    pages.all.clear();
    pages.context = gl::Context();
}

// Marks the picture as used even if its scale differs; the caller decides whether it is close
// enough. Null if there is none. The pointer holds until the body's pictures change.
const TextPicture* TextPictures::Nearest(TextBody& body, float scale)
{
    TextPicture* nearest = nullptr;
    for (TextPicture& picture : body.pictures) {
        if (!nearest || std::abs(picture.scale - scale) < std::abs(nearest->scale - scale))
            nearest = &picture;
    }
    if (nearest)
        nearest->used = Shared().frame;
    return nearest;
}

const TextPicture* TextPictures::Of(TextBody& body, float scale)
{
    if (TextPicture picture = Make(body, scale); picture.page) {
        picture.used = Shared().frame;
        // Asked only after Make, which may free this body's old pictures and take it off the list
        // while looking for room.
        if (body.pictures.empty())
            Shared().owners.push_back(&body);
        body.pictures.push_back(std::move(picture));
        return &body.pictures.back();
    }
    return nullptr;
}

void TextPictures::Free(TextBody& body)
{
    if (body.pictures.empty())
        return;
    for (const TextPicture& picture : body.pictures)
        GiveBack(picture);
    // Without this, the list would keep a pointer to a destroyed body.
    std::erase(Shared().owners, &body);
}

} // namespace fernhill::engine
