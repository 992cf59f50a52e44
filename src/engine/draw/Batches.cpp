#include "engine/draw/Batches.h"

#include <cstddef>
#include <cstring>

namespace fernhill::engine {
namespace {

constexpr uint32_t QuadsOfOneCall = 16384; // what 16-bit indices reach
constexpr float LargePixels = 128 * 128;
constexpr int LargePage = 512 * 512;

} // namespace

Batches::Batches() : m_quads(1024)
{
    std::vector<uint16_t> indices;
    indices.reserve(QuadsOfOneCall * 6);
    for (uint32_t quad = 0; quad < QuadsOfOneCall; ++quad) {
        for (const uint32_t corner : {0u, 1u, 2u, 2u, 3u, 0u})
            indices.push_back(uint16_t(quad * 4 + corner));
    }
    glGenVertexArrays(1, &m_array);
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

void Batches::Begin(const View& view)
{
    m_view = view;
    m_used = 0;
    m_batches.clear();
    m_look = {};
    m_area = {};
    m_whole = m_wanted = nullptr;
    m_clips.assign(1, {-1, -1, 1, 1});
    m_openClips.assign(1, 0);
    m_large = 4 * LargePixels / std::max(view.region.width * view.region.height, 1.0f);
}

// While a worker unpacks the fitting texture, the next larger one that is loaded replaces it. In the window a smaller
// one may do so, too, so that zooming in doesn't wait. A small window loads a full-size page only when it stays wanted:
// one item that is enlarged for a moment would load 16 MB.
const Texture& Batches::StandIn(const Texture& texture)
{
    if (!texture.NeedsUnpacking())
        return texture;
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
    if (isFullPage)
        gl::Touch(); // asks for another frame, which shows whether it is still wanted
    else if (!smaller)
        return texture;
    if (!isFullPage || IsWantedForLong(texture))
        Unpack(texture);
    return smaller ? *smaller : texture.Smaller(1);
}

bool Batches::IsWantedForLong(const Texture& texture)
{
    constexpr uint64_t Long = 20;
    const uint64_t now = Texture::s_picture;
    std::erase_if(m_wantedPages, [now](const Wanted& one) { return one.last + 1 < now; });
    const auto place = std::ranges::find(m_wantedPages, &texture, &Wanted::texture);
    if (place == m_wantedPages.end()) {
        m_wantedPages.push_back({&texture, now, now});
        return false;
    }
    place->last = now;
    return now - place->since >= Long;
}

void Batches::Grow()
{
    m_quads.resize(m_quads.size() * 2);
}

void Batches::Add(const Quad& quad, const Texture& texture, const Material* material)
{
    const auto& c = quad.corners;
    const auto [left, right] = std::minmax({c[0].x, c[1].x, c[2].x, c[3].x});
    const auto [bottom, top] = std::minmax({c[0].y, c[1].y, c[2].y, c[3].y});
    if (Quad* const place = Next({left, bottom, right, top}, texture, material, c[0].tint, 0))
        *place = quad;
}

void Batches::SetArea(const Texture& texture, Box pixels, const Material* material)
{
    if (!material || !m_programs.Of(*material).NeedsArea()) {
        m_area = {};
        return;
    }
    const float width = float(texture.Width()), height = float(texture.Height());
    m_area = {pixels.x / width, pixels.y / height, pixels.width / width, pixels.height / height};
}

// ---- Clips

void Batches::PushClip(Box world)
{
    const auto toPicture = [&](double x, double y) {
        const float dx = float(x - m_view.x), dy = float(y - m_view.y);
        return Vec2{dx * m_view.right[0] + dy * m_view.right[1], dx * m_view.up[0] + dy * m_view.up[1]};
    };
    const Vec2 a = toPicture(world.x, world.y),
               b = toPicture(double(world.x) + world.width, double(world.y) + world.height);
    const Clip& around = m_clips[size_t(m_openClips.back())];
    const Clip clip{std::max(around.left, std::min(a.x, b.x)), std::max(around.bottom, std::min(a.y, b.y)),
                    std::min(around.right, std::max(a.x, b.x)), std::min(around.top, std::max(a.y, b.y))};
    m_clips.push_back(clip);
    m_openClips.push_back(int(m_clips.size()) - 1);
}

void Batches::PopClip()
{
    if (m_openClips.size() > 1)
        m_openClips.pop_back();
}

void Batches::SetClip(const Clip& clip) const
{
    const Box& region = m_view.region;
    const auto x = [&](float share) { return GLint(std::lround(region.x + (share + 1) / 2 * region.width)); };
    const auto y = [&](float share) { return GLint(std::lround(region.y + (share + 1) / 2 * region.height)); };
    glScissor(x(clip.left), y(clip.bottom), std::max(x(clip.right) - x(clip.left), 0),
              std::max(y(clip.top) - y(clip.bottom), 0));
}

// ---- Drawing

void Batches::Point(uint32_t firstQuad) const
{
    const auto at = [start = firstQuad * sizeof(Quad)](size_t offset) {
        return reinterpret_cast<const void*>(start + offset);
    };
    constexpr GLsizei stride = sizeof(Quad::Corner);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(Quad::Corner, x)));
    glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, GL_TRUE, stride, at(offsetof(Quad::Corner, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride, at(offsetof(Quad::Corner, tint)));
}

void Batches::End()
{
    m_sprites += int(m_used);
    m_batchCount += int(m_batches.size());
    if (m_used == 0)
        return;

    glBindVertexArray(m_array);
    glBindBuffer(GL_ARRAY_BUFFER, m_corners);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(m_used * sizeof(Quad)), m_quads.data(), GL_STREAM_DRAW);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    SetClip(m_clips[0]);

    bool groundDone = !m_withoutCard;
    uint32_t pointed = ~0u;
    const Program* program = nullptr;
    Look now;
    for (size_t i = 0; i < m_batches.size(); ++i) {
        const Batch& batch = m_batches[i];
        const Look& look = batch.look;
        const bool first = i == 0;
        const Program& wanted = look.material               ? m_programs.Of(*look.material)
                                : look.way & Look::Untinted ? m_programs.Untinted()
                                                            : m_programs.Plain();
        if (program != &wanted) {
            program = &wanted;
            program->Use();
        }
        if (look.material) {
            m_programs.Give(*program, *look.material);
            program->SetArea(look.area);
            const int halvings = look.texture->m_halvings; // materials measure in pixels of the full size
            program->SetPixel(
                {1 / float(look.texture->Width() << halvings), 1 / float(look.texture->Height() << halvings)});
        }
        const bool opaque = look.way & Look::Opaque;
        if (first || opaque != bool(now.way & Look::Opaque))
            opaque ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
        // The software driver draws upright pictures fast, unless rotated ones are queued for the same part of the
        // screen: so the background is flushed by itself.
        if (!groundDone && !opaque) {
            groundDone = true;
            if (!first)
                glFlush();
        }
        if (look.clip != now.clip)
            SetClip(m_clips[size_t(look.clip)]);
        if (look.texture != now.texture)
            glBindTexture(GL_TEXTURE_2D, look.texture->Handle());
        now = look;

        const uint32_t end = i + 1 < m_batches.size() ? m_batches[i + 1].first : m_used;
        for (uint32_t quad = batch.first; quad < end;) {
            const uint32_t page = quad / QuadsOfOneCall * QuadsOfOneCall;
            if (std::exchange(pointed, page) != page)
                Point(page);
            const uint32_t last = std::min(end, page + QuadsOfOneCall);
            glDrawElements(GL_TRIANGLES, GLsizei((last - quad) * 6), GL_UNSIGNED_SHORT,
                           reinterpret_cast<const void*>(size_t(quad - page) * 6 * sizeof(uint16_t)));
            quad = last;
        }
    }
}

} // namespace fernhill::engine
