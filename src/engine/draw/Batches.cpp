/*
 * Gathers the quads of one or more views into batches of equal look, sorts them batch by batch
 * into one vertex buffer and draws them with OpenGL. Begin opens a view, the Add methods and clips
 * fill it, and End or EndMirrored uploads, submits and then drops everything, so the next picture
 * starts again with Begin. Quads, places, batches, clips and passes refer to each other by index,
 * which is why they are cleared together. MakeMarks describes each quad by a print and a pixel
 * box, and partial redraws rely on those marks.
 */
#include "engine/draw/Batches.h"

#include "engine/draw/Writings.h"

#include <bit>
#include <cstddef>
#include <cstring>

namespace fernhill::engine {
namespace {

// Four corners a quad: the last one has index 16383 * 4 + 3 = 65535.
constexpr uint32_t QuadsOfOneCall = 16384; // what 16-bit indices reach
constexpr float LargePixels = 128 * 128;
constexpr int LargePage = 512 * 512;
constexpr float FewTurned = 0.05f; // share of the target

} // namespace

// Needs a current OpenGL context. Quads and places start with equal sizes and must stay so,
// because Next checks the size of the quads before it writes to both.
Batches::Batches() : m_quads(1024), m_places(1024)
{
    std::vector<uint16_t> indices;
    indices.reserve(QuadsOfOneCall * 6);
    // Quad 1 gets the indices 4, 5, 6, 6, 7, 4. When its last two corners are equal, the second
    // triangle has no area and one triangle remains.
    for (uint32_t quad = 0; quad < QuadsOfOneCall; ++quad) {
        for (const uint32_t corner : {0u, 1u, 2u, 2u, 3u, 0u})
            indices.push_back(uint16_t(quad * 4 + corner));
    }
    glGenVertexArrays(1, &m_array);
    // The array object keeps the index buffer binding and the enabled attributes, so Upload has to
    // bind just this and the corner buffer.
    glBindVertexArray(m_array);
    glGenBuffers(1, &m_corners);
    glGenBuffers(1, &m_indices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint16_t)), indices.data(),
                 GL_STATIC_DRAW);
    for (GLuint i = 0; i < 3; ++i)
        glEnableVertexAttribArray(i);

    const auto* card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    m_withoutCard = card && std::strstr(card, "llvmpipe");

    const std::vector<std::byte> white(4 * 4 * 4, std::byte(255));
    m_white = Texture::FromPixels(4, 4, white, true);
}

Batches::~Batches()
{
    glDeleteVertexArrays(1, &m_array);
    glDeleteBuffers(1, &m_corners);
    glDeleteBuffers(1, &m_indices);
}

// Resetting the look makes the first quad go through ChooseBatch, which doesn't look back beyond
// the view's first batch. Otherwise it could join a batch of the view before.
void Batches::Begin(const View& view)
{
    m_view = view;
    m_look = {};
    m_area = {};
    m_whole = m_wanted = nullptr;
    // Takes the index that the next line fills, so these two must stay in this order.
    m_openClips.assign(1, int(m_clips.size()));
    m_clips.push_back({-1, -1, 1, 1, PixelsOf(-1, -1, 1, 1)});
    m_passes.push_back({view, m_clips.back().pixels, m_batches.size()});
    // Clip space is 2 by 2, so its area is 4. In a region of 1024 by 512 pixels the limit is 4 *
    // 16384 / 524288 = 0.125, which is what 128 by 128 pixels cover there. The lower bound of 1
    // avoids a division by zero.
    m_large = 4 * LargePixels / std::max(view.region.width * view.region.height, 1.0f);
}

// The open clips still hold an index into the cleared list afterwards, so Begin must come before
// the next quad or clip.
void Batches::Drop()
{
    for (const Batch& batch : m_batches)
        batch.look.texture->m_drawnIn = Texture::s_picture; // seen, though not drawn again
    m_passes.clear();
    m_batches.clear();
    m_clips.clear();
    m_marks.clear();
    m_used = 0;
}

// While a worker unpacks the fitting texture, the next larger one that is loaded replaces it. In the window a smaller
// one may do so, too, so that zooming in doesn't wait. A small window loads a full-size page only when it stays wanted:
// one item that is enlarged for a moment would load 16 MB.
const Texture& Batches::StandIn(const Texture& texture)
{
    if (!texture.NeedsUnpacking())
        return texture;
    // Walks from the whole picture down through its halves, so the last match is the nearest
    // larger size. If the texture isn't in that chain, the walk ends at null and no larger one is
    // used.
    const Texture *larger = nullptr, *one = m_whole;
    for (; one && one != &texture; one = one->m_half.get()) {
        if (one->HasPixels() || one->m_unpacking)
            larger = one;
    }
    if (one && larger) {
        Unpack(texture);
        return *larger;
    }
    if (!m_view.isFleeting)
        return texture;

    const Texture* smaller = texture.m_half.get();
    while (smaller && !smaller->HasPixels())
        smaller = smaller->m_half.get();
    const bool isFullPage =
        Texture::s_prefersHalves && texture.m_halvings == 0 && texture.m_width * texture.m_height > LargePage;
    // With nothing smaller at hand the texture itself has to do, even if drawing must wait for it.
    if (!isFullPage && !smaller)
        return texture;
    if (!isFullPage) {
        Unpack(texture);
    } else if (!IsWantedForLong(texture)) {
        gl::Touch(); // asks for another frame, which shows whether it is still wanted
    } else if (HasRoomFor(texture)) {
        // Remembered so that HasRoomFor can hold back the next page while this one is still being
        // unpacked.
        m_lastPage = &texture;
        Unpack(texture);
    }
    // A full page without a loaded smaller size falls back to its half, whether or not its own
    // unpacking has begun.
    return smaller ? *smaller : texture.Smaller(1);
}

// Full pages come one after the other, while all together don't take too much. What is unpacked or dropped asks for
// another frame, and so for the next one.
bool Batches::HasRoomFor(const Texture& page) const
{
    // In bytes, at four per texel. A page of 2048 by 2048 takes 16 MB, so it fits while at most
    // 104 MB are resident.
    constexpr size_t Room = 120 << 20;
    const size_t size = size_t(page.m_width) * size_t(page.m_height) * sizeof(uint32_t);
    return !(m_lastPage && m_lastPage->m_unpacking) && Texture::ResidentBytes() + size <= Room;
}

bool Batches::IsWantedForLong(const Texture& texture)
{
    constexpr uint64_t Long = 20;
    const uint64_t now = Texture::s_picture;
    // A page must be asked for in each picture to keep its place: one last wanted in picture 10
    // stays in picture 11 and is forgotten in picture 12, after which its wait starts anew.
    std::erase_if(m_wantedPages, [now](const Wanted& one) { return one.last + 1 < now; });
    const auto place = std::ranges::find(m_wantedPages, &texture, &Wanted::texture);
    if (place == m_wantedPages.end()) {
        m_wantedPages.push_back({&texture, now, now});
        return false;
    }
    place->last = now;
    // A page first wanted in picture 100 passes in picture 120 at the earliest.
    return now - place->since >= Long;
}

void Batches::Grow()
{
    // Moves the quads, so a pointer from Next must be filled before another quad is added.
    m_quads.resize(m_quads.size() * 2);
    m_places.resize(m_quads.size());
}

// Of the newest quads only, so that long lists stay quick.
void Batches::ChooseBatch(const Look& look, const Edge& edge)
{
    constexpr uint32_t Reach = 128;
    m_look = look;
    // Batches are opened in order, so once one is too old, those before it are too, and the search
    // can end.
    for (size_t i = m_batches.size(); i-- > m_passes.back().firstBatch && m_used - m_batches[i].opened <= Reach;) {
        if (m_batches[i].look != look)
            continue;
        // A quad in a later batch is drawn after batch i. If the new quad overlaps it, joining
        // batch i would put the new one underneath. Edges that merely touch don't count as
        // overlap.
        const auto isCovered = [&](const Placed& other) {
            return other.batch > i && other.edge.left < edge.right && edge.left < other.edge.right &&
                   other.edge.bottom < edge.top && edge.bottom < other.edge.top;
        };
        // No older batch can do either: the same covering quad also lies in a later batch than
        // that one.
        if (std::any_of(m_places.begin() + m_batches[i].opened, m_places.begin() + m_used, isCovered))
            break;
        m_batch = uint32_t(i);
        return;
    }
    m_batch = uint32_t(m_batches.size());
    m_batches.push_back({.look = look, .opened = m_used});
}

// A counting sort that keeps the order within each batch. The end field serves first as the count,
// then as the write position, and is left one past the batch's last quad.
void Batches::Arrange()
{
    for (Batch& batch : m_batches)
        batch.end = 0;
    for (uint32_t quad = 0; quad < m_used; ++quad)
        ++m_batches[m_places[quad].batch].end;
    uint32_t next = 0;
    // With counts of 2 and 3 the batches start at 0 and 2, and the next loop moves their ends to 2
    // and 5.
    for (Batch& batch : m_batches) {
        batch.first = next;
        next += std::exchange(batch.end, next);
    }
    m_arranged.resize(m_quads.size());
    m_order.resize(m_quads.size());
    m_turned = 0;
    for (uint32_t quad = 0; quad < m_used; ++quad) {
        const auto& c = m_quads[quad].corners;
        const auto& [edge, batch] = m_places[quad];
        // True when the bottom edge isn't level or the right edge isn't upright. The bounding box
        // counts, divided by the 4 units of clip space: one of 1 by 0.4 adds 0.1. Overlapping
        // quads add up.
        if (c[0].y != c[1].y || c[1].x != c[2].x)
            m_turned += (edge.right - edge.left) * (edge.top - edge.bottom) / 4;
        const uint32_t place = m_batches[batch].end++;
        m_arranged[place] = m_quads[quad];
        m_order[place] = quad;
    }
}

void Batches::Add(const Quad& quad, const Texture& texture, const Material* material)
{
    const auto& c = quad.corners;
    const auto [left, right] = std::minmax({c[0].x, c[1].x, c[2].x, c[3].x});
    const auto [bottom, top] = std::minmax({c[0].y, c[1].y, c[2].y, c[3].y});
    // The size 0 stays below the limit for large quads, so this one is blended and tinted, which
    // its four possibly different tints need. Null means it is clipped away or has no extent.
    if (Quad* const place = Next({left, bottom, right, top}, texture, material, c[0].tint, 0))
        *place = quad;
}

void Batches::SetArea(const Texture& texture, Box pixels, const Material* material)
{
    // ChooseBatch compares whole looks, so an area left over from another material would split
    // batches for nothing.
    if (!material || !m_programs.Of(*material).NeedsArea()) {
        m_area = {};
        return;
    }
    const float width = float(texture.Width()), height = float(texture.Height());
    // In shares of the texture: 32 pixels from x = 64 in a width of 256 become 0.25 and 0.125.
    m_area = {pixels.x / width, pixels.y / height, pixels.width / width, pixels.height / height};
}

// ---- Clips

void Batches::PushClip(Box world)
{
    const auto toPicture = [&](double x, double y) {
        // Subtracted as doubles before narrowing, which keeps precision far from the world's
        // origin.
        const float dx = float(x - m_view.x), dy = float(y - m_view.y);
        return Vec2{dx * m_view.right[0] + dy * m_view.right[1], dx * m_view.up[0] + dy * m_view.up[1]};
    };
    const Vec2 a = toPicture(world.x, world.y),
               b = toPicture(double(world.x) + world.width, double(world.y) + world.height);
    const Clip& around = m_clips[size_t(m_openClips.back())];
    // Cut with the clip around it, so an inner clip can't reach beyond the outer one. The corners
    // are sorted first because an axis of the view may be flipped.
    Clip clip{std::max(around.left, std::min(a.x, b.x)), std::max(around.bottom, std::min(a.y, b.y)),
              std::min(around.right, std::max(a.x, b.x)), std::min(around.top, std::max(a.y, b.y))};
    clip.pixels = PixelsOf(clip.left, clip.bottom, clip.right, clip.top);
    // Clips stay in the list after PopClip, since batches refer to them by index until Drop.
    m_clips.push_back(clip);
    m_openClips.push_back(int(m_clips.size()) - 1);
}

void Batches::PopClip()
{
    // The view's own clip stays, as Next reads the last open one without a check.
    if (m_openClips.size() > 1)
        m_openClips.pop_back();
}

PixelBox Batches::PixelsOf(float left, float bottom, float right, float top) const
{
    const Box& region = m_view.region;
    const auto x = [&](float share) { return int(std::lround(region.x + (share + 1) / 2 * region.width)); };
    const auto y = [&](float share) { return int(std::lround(region.y + (share + 1) / 2 * region.height)); };
    // When two clips don't meet, left may exceed right. The box then gets a size of zero, and the
    // scissor lets nothing through.
    return {x(left), y(bottom), std::max(x(right), x(left)), std::max(y(top), y(bottom))};
}

// ---- Marks

namespace {

uint64_t Mix(uint64_t print, uint64_t value)
{
    print = (print ^ value) * 0x9e3779b97f4a7c15u;
    // Multiplying carries bits only upwards, so the upper half is folded back into the lower one.
    return print ^ print >> 32;
}

template <class T>
uint64_t MixAll(uint64_t print, const T& value)
{
    // Works on raw bytes, so a type with padding would give random prints. A Quad has 64 bytes and
    // takes eight rounds.
    static_assert(sizeof(T) % sizeof(uint64_t) == 0);
    uint64_t parts[sizeof(T) / sizeof(uint64_t)];
    std::memcpy(parts, &value, sizeof value);
    for (const uint64_t part : parts)
        print = Mix(print, part);
    return print;
}

} // namespace

uint64_t Batches::PrintOf(const Look& look) const
{
    uint64_t print = Mix(0, reinterpret_cast<uint64_t>(look.texture));
    if (look.material) {
        print = MixAll(Mix(print, std::hash<std::string>()(look.material->m_kind)), look.area);
        for (const auto& [name, value] : look.material->m_floats)
            print = Mix(print, std::bit_cast<uint32_t>(value));
        for (const auto& [name, value] : look.material->m_colors)
            print = MixAll(print, value);
        for (const auto& [name, texture] : look.material->m_textures)
            print = Mix(print, reinterpret_cast<uint64_t>(texture.get()));
    }
    // The clip's pixels rather than its index, which shifts as soon as another clip is pushed
    // earlier in the picture.
    return MixAll(print, m_clips[size_t(look.clip)].pixels);
}

// Whether a picture's pixels are new since the window was drawn, though nothing else may have changed.
bool Batches::IsRewritten(const Look& look, const Quad& quad)
{
    // The print holds a texture's address, not its content, so new pixels need this separate
    // question. A material's textures are asked about without a rectangle.
    if (look.material) {
        for (const auto& [name, texture] : look.material->m_textures) {
            if (texture && Writings::Reach(*texture))
                return true;
        }
    }
    const auto& c = quad.corners;
    const auto [left, right] = std::minmax({c[0].u, c[1].u, c[2].u, c[3].u});
    const auto [top, bottom] = std::minmax({c[0].v, c[1].v, c[2].v, c[3].v});
    // Turns the 16-bit coordinates back into texels: 16384 in a width of 256 is about 64.
    const float x = float(look.texture->Width()) / 65535, y = float(look.texture->Height()) / 65535;
    return Writings::Reach(*look.texture,
                           {float(left) * x, float(top) * y, float(right - left) * x, float(bottom - top) * y});
}

// Compares addresses, so a size that stands in for this texture doesn't count as it. Needs a view
// begun since the last Drop.
bool Batches::Shows(const Texture& texture) const
{
    const auto shows = [&](const Batch& batch) {
        const Material* const material = batch.look.material;
        return batch.look.texture == &texture ||
               (material && std::ranges::any_of(material->m_textures,
                                                [&](const auto& named) { return named.second.get() == &texture; }));
    };
    return std::any_of(m_batches.begin() + ptrdiff_t(m_passes.back().firstBatch), m_batches.end(), shows);
}

// Must run before EndMirrored, which flips the quads. DrawWithin depends on the order: one mark
// per view, then the quads as they were added.
const std::vector<PictureMark>& Batches::MakeMarks()
{
    m_marks.clear();
    for (const Pass& pass : m_passes) {
        // Tells a view without a ground from one that is filled with transparent black.
        const Color none{-1, -1, -1, -1};
        m_marks.push_back({MixAll(MixAll(0, pass.view.ground.value_or(none)), pass.pixels), pass.pixels});
    }
    for (Batch& batch : m_batches)
        batch.print = PrintOf(batch.look);
    for (size_t quad = 0, pass = 0; quad < m_used; ++quad) {
        const auto& [edge, index] = m_places[quad];
        // A loop, because a view may have drawn nothing: with first batches 0, 3 and 3, batch 3
        // belongs to the third view.
        while (pass + 1 < m_passes.size() && m_passes[pass + 1].firstBatch <= index)
            ++pass;
        const Batch& batch = m_batches[index];
        const PixelBox& view = m_passes[pass].pixels;
        const auto pixel = [](float share, int from, int to) {
            // The clamp keeps quads far outside within the range of an int.
            return float(from) + (std::clamp(share, -2.0f, 2.0f) + 1) / 2 * float(to - from);
        };
        // Rounded outwards so that partly covered pixels belong to the box: 10.3 to 12.1 becomes
        // 10 to 13.
        const PixelBox box{int(std::floor(pixel(edge.left, view.left, view.right))),
                           int(std::floor(pixel(edge.bottom, view.bottom, view.top))),
                           int(std::ceil(pixel(edge.right, view.left, view.right))),
                           int(std::ceil(pixel(edge.top, view.bottom, view.top)))};
        m_marks.push_back({MixAll(batch.print, m_quads[quad]), box.Cut(m_clips[size_t(batch.look.clip)].pixels),
                           IsRewritten(batch.look, m_quads[quad])});
    }
    return m_marks;
}

// ---- Drawing

void Batches::Point(uint32_t firstQuad) const
{
    // Moves the start of the attributes to this quad, so that 16-bit indices can reach quads
    // beyond the first 16384. The corner buffer must be bound, since each attribute records the
    // buffer of that moment.
    const auto at = [start = firstQuad * sizeof(Quad)](size_t offset) {
        return reinterpret_cast<const void*>(start + offset);
    };
    constexpr GLsizei stride = sizeof(Quad::Corner);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(Quad::Corner, x)));
    glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, GL_TRUE, stride, at(offsetof(Quad::Corner, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride, at(offsetof(Quad::Corner, tint)));
}

void Batches::EndMirrored(GLuint frame, int height, std::span<const PixelBox> parts)
{
    // Before Upload, which copies the quads into the order of submission. Viewport and scissor are
    // mirrored separately, by BottomOf.
    for (uint32_t quad = 0; quad < m_used; ++quad) {
        for (Quad::Corner& corner : m_quads[quad].corners)
            corner.y = -corner.y;
    }
    Upload(frame);
    if (parts.empty())
        Submit(nullptr, height);
    for (const PixelBox& part : parts)
        Submit(&part, height);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    Drop();
}

void Batches::End(GLuint frame)
{
    Upload(frame);
    Submit();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    Drop();
}

void Batches::Upload(GLuint frame)
{
    m_sprites += int(m_used);
    Arrange();
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glEnable(GL_SCISSOR_TEST);
    glBindVertexArray(m_array);
    glBindBuffer(GL_ARRAY_BUFFER, m_corners);
    if (m_used > 0)
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(m_used * sizeof(Quad)), m_arranged.data(), GL_STREAM_DRAW);
    // For premultiplied colours. A tint with alpha 0 leaves the target's share at 1, which makes
    // it additive.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// What OpenGL is set to while a list is submitted.
struct Batches::Settings {
    const PixelBox* part;
    int mirroredHeight; // 0: upright
    bool isGroundDone;
    const Program* program = nullptr;
    std::optional<Look> look;
    // Stands for no page yet: real values are multiples of 16384.
    uint32_t pointed = ~0u;

    // In a height of 600, a box from 100 to 250 starts at 350 when mirrored.
    int BottomOf(const PixelBox& box) const { return mirroredHeight ? mirroredHeight - box.top : box.bottom; }
    void SetScissor(PixelBox box) const
    {
        if (part)
            box = box.Cut(*part);
        // OpenGL rejects negative sizes and would keep the previous scissor.
        glScissor(box.left, BottomOf(box), std::max(box.right - box.left, 0), std::max(box.top - box.bottom, 0));
    }
};

void Batches::Submit(const PixelBox* part, int mirroredHeight)
{
    Settings settings{
        .part = part, .mirroredHeight = mirroredHeight, .isGroundDone = !m_withoutCard || part || m_turned < FewTurned};
    for (size_t i = 0; i < m_passes.size(); ++i) {
        const Pass& pass = m_passes[i];
        const PixelBox& pixels = pass.pixels;
        glViewport(pixels.left, settings.BottomOf(pixels), pixels.right - pixels.left, pixels.top - pixels.bottom);
        // Set before the clear, which heeds the scissor but not the viewport.
        settings.SetScissor(pixels);
        if (pass.view.ground) {
            const Color& c = *pass.view.ground;
            glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
            glClear(GL_COLOR_BUFFER_BIT);
        }
        const size_t end = i + 1 < m_passes.size() ? m_passes[i + 1].firstBatch : m_batches.size();
        for (size_t batch = pass.firstBatch; batch < end; ++batch) {
            if (part)
                DrawWithin(batch, settings);
            else
                DrawQuads(batch, m_batches[batch].first, m_batches[batch].end, settings);
        }
    }
}

// Runs of quads that reach into the part. A few others between them cost less than another call.
void Batches::DrawWithin(size_t batch, Settings& settings)
{
    constexpr uint32_t Gap = 8;
    const auto meets = [&](uint32_t quad) {
        // The quads are sorted by batch here, but the marks are in the order of adding, behind
        // those of the views.
        return m_marks[m_passes.size() + m_order[quad]].box.Meets(*settings.part);
    };
    const uint32_t end = m_batches[batch].end;
    for (uint32_t first = m_batches[batch].first; first < end; ++first) {
        if (!meets(first))
            continue;
        uint32_t after = first + 1;
        // The limit moves along with each hit. If quads 0, 5 and 20 meet the part, one call draws
        // 0 to 5 and another draws 20.
        for (uint32_t next = after; next < std::min(after + Gap, end); ++next) {
            if (meets(next))
                after = next + 1;
        }
        DrawQuads(batch, first, after, settings);
        // The loop then skips the quad at this place too, which was already found not to meet the
        // part.
        first = after;
    }
}

void Batches::DrawQuads(size_t batch, uint32_t first, uint32_t end, Settings& settings)
{
    Set(m_batches[batch].look, settings);
    ++m_batchCount;
    while (first < end) {
        // A run may cross a page: quads 16380 to 16389 become one call of 4 and one of 6.
        const uint32_t page = first / QuadsOfOneCall * QuadsOfOneCall;
        if (std::exchange(settings.pointed, page) != page)
            Point(page);
        const uint32_t last = std::min(end, page + QuadsOfOneCall);
        glDrawElements(GL_TRIANGLES, GLsizei((last - first) * 6), GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>(size_t(first - page) * 6 * sizeof(uint16_t)));
        first = last;
    }
}

void Batches::Set(const Look& look, Settings& settings)
{
    // A reference to the stored look, so that must be replaced last, after all comparisons.
    const std::optional<Look>& now = settings.look;
    if (now == look)
        return;
    const Program& wanted = look.material               ? m_programs.Of(*look.material)
                            : look.way & Look::Untinted ? m_programs.Untinted()
                                                        : m_programs.Plain();
    if (settings.program != &wanted) {
        settings.program = &wanted;
        wanted.Use();
    }
    if (look.material) {
        // Also when the program stays, because two materials may share one and differ in their
        // values.
        m_programs.Give(wanted, *look.material);
        wanted.SetArea(look.area);
        const int halvings = look.texture->m_halvings; // materials measure in pixels of the full size
        // The half size of a picture 512 wide has 256 texels and still gives 1 / 512.
        wanted.SetPixel({1 / float(look.texture->Width() << halvings), 1 / float(look.texture->Height() << halvings)});
    }
    const bool opaque = look.way & Look::Opaque;
    if (!now || opaque != bool(now->way & Look::Opaque))
        opaque ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
    // The software driver draws upright pictures fast, unless rotated ones are queued for the same part of the
    // screen: so the background is flushed by itself when there are many. A flush costs more than a few.
    if (!settings.isGroundDone && !opaque) {
        settings.isGroundDone = true;
        if (now)
            glFlush();
    }
    // Each view has clips of its own, so its first batch replaces the scissor that was set for the
    // clear.
    if (!now || look.clip != now->clip)
        settings.SetScissor(m_clips[size_t(look.clip)].pixels);
    if (!now || look.texture != now->texture)
        glBindTexture(GL_TEXTURE_2D, look.texture->Handle());
    settings.look = look;
}

} // namespace fernhill::engine
