#pragma once

#include "engine/draw/Changes.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Programs.h"

namespace fernhill::engine {

// A camera's projection and its target region.
struct View {
    double x = 0, y = 0;     // the middle
    float right[2] = {1, 0}; // world units to clip space, by the world's axes
    float up[2] = {0, 1};
    Box region;                  // pixels of the target from the lower left corner, or from the upper one when flipped
    bool isFleeting = false;     // drawn anew while anything changes
    bool isThrifty = false;      // see ThriftyView
    std::optional<Color> ground; // fills the region first
};

// Four vertices, as the GPU gets them.
struct Quad {
    struct Corner {
        float x, y; // -1 to 1 from edge to edge
        uint16_t u, v;
        uint32_t tint; // premultiplied
    };
    Corner corners[4];
};

// Collects what the cameras of one target draw, in order, and submits it in few large draw calls: a quad joins an
// earlier batch of its look when it covers nothing that was drawn since. Everything is a quad: a triangle is one whose
// last two corners are equal.
class Batches {
public:
    Batches();
    ~Batches();
    Batches(const Batches&) = delete;

    void Begin(const View& view); // on top of the views before
    // Draws all views into a framebuffer and forgets them.
    void End(GLuint frame);
    // The same upside down, which is how a texture holds its rows like the window does. With parts, only what lies
    // inside of them; these need marks.
    void EndMirrored(GLuint frame, int height, std::span<const PixelBox> parts);
    void Drop();                                 // forgets them without drawing
    const std::vector<PictureMark>& MakeMarks(); // of all views so far
    bool HasCard() const { return !m_withoutCard; }
    bool Shows(const Texture& texture) const; // in the last view

    // A node's axes in clip space.
    struct Placement {
        float x, y, rightX, rightY, upX, upY;
    };
    Placement Place(const Matrix& toWorld) const;
    const View& Of() const { return m_view; }

    // What is the same for all quads of a batch.
    struct Look {
        const Texture* texture = nullptr;
        const Material* material = nullptr; // none: plain
        enum Way : uint8_t { Blended, Opaque, Untinted, OpaqueUntinted } way = Blended;
        int clip = 0;
        Box area; // only for materials that need it

        bool operator==(const Look&) const = default;
    };
    struct Uv {
        uint16_t left, top, right, bottom;
    };
    static Uv UvOf(const Texture& texture, Box pixels);
    static uint32_t Tint(Color color, const Material*& material); // also encodes the simple materials in the tint
    // The mip level to draw, when `pixels` texels cover one square unit of the node.
    const Texture& Fitting(const Texture& texture, const Placement& at, float pixels);

    void Add(const Placement& at, Box box, Uv uv, uint32_t tint, const Texture& texture, const Material* material);
    void Add(const Quad& quad, const Texture& texture, const Material* material);
    void SetArea(const Texture& texture, Box pixels, const Material* material); // for what comes next
    const Texture& White() const { return *m_white; }
    static void Unpack(const Texture& texture); // on a worker, at just this size

    void PushClip(Box world);
    void PopClip();
    void EndClips() { m_openClips.resize(1); } // after an error has left some open

    int Sprites() const { return m_sprites; }
    int Count() const { return m_batchCount; }
    void ResetCounts() { m_sprites = m_batchCount = 0; }

private:
    const Texture& StandIn(const Texture& texture);
    bool IsWantedForLong(const Texture& texture);
    bool HasRoomFor(const Texture& page) const;
    struct Batch {
        Look look;
        uint32_t opened;             // how many quads there were before it
        uint32_t first = 0, end = 0; // in the order of submission
        uint64_t print = 0;
    };
    struct Pass {
        View view;
        PixelBox pixels;
        size_t firstBatch;
    };
    struct Clip {
        float left, bottom, right, top; // -1 to 1
        PixelBox pixels;
    };
    struct Edge {
        float left, bottom, right, top;
    };
    struct Placed { // a quad
        Edge edge;
        uint32_t batch;
    };

    Quad* Next(const Edge& edge, const Texture& texture, const Material* material, uint32_t tint, float size);
    void Grow();
    void ChooseBatch(const Look& look, const Edge& edge);
    void Arrange();
    PixelBox PixelsOf(float left, float bottom, float right, float top) const;
    uint64_t PrintOf(const Look& look) const;
    static bool IsRewritten(const Look& look, const Quad& quad);
    struct Settings;
    void Upload(GLuint frame);
    void Submit(const PixelBox* part = nullptr, int mirroredHeight = 0);
    void DrawWithin(size_t batch, Settings& settings);
    void DrawQuads(size_t batch, uint32_t first, uint32_t end, Settings& settings);
    void Set(const Look& look, Settings& settings);
    void Point(uint32_t firstQuad) const;

    View m_view; // the last one
    std::vector<Pass> m_passes;
    std::vector<Quad> m_quads;
    std::vector<Placed> m_places;
    uint32_t m_used = 0;
    std::vector<Batch> m_batches;
    uint32_t m_batch = 0;             // that of the last quad
    std::vector<PictureMark> m_marks; // of the grounds, then of the quads
    std::vector<Quad> m_arranged;     // batch by batch
    std::vector<uint32_t> m_order;    // where each of them stands in m_quads
    Look m_look;
    Box m_area;
    const Texture* m_whole = nullptr;                      // of which a fitting size was asked for last
    const Texture *m_wanted = nullptr, *m_shown = nullptr; // of the last quad: the stand-in, or the same
    std::vector<Clip> m_clips;
    std::vector<int> m_openClips; // the first is the whole view
    struct Wanted {
        const Texture* texture;
        uint64_t since, last; // pictures
    };
    std::vector<Wanted> m_wantedPages; // full ones, by a small window
    Ref<const Texture> m_lastPage;     // of these, that was unpacked
    float m_large = 0;                 // share of the screen from which a quad gets a batch of its own

    Programs m_programs;
    GLuint m_indices = 0, m_corners = 0, m_array = 0;
    std::shared_ptr<Texture> m_white;
    bool m_withoutCard = false; // software rendering
    float m_turned = 0;         // share of the target that rotated quads cover
    int m_sprites = 0, m_batchCount = 0;
};

inline Batches::Placement Batches::Place(const Matrix& w) const
{
    const auto& r = m_view.right;
    const auto& u = m_view.up;
    const float x = float(w.t[0] - m_view.x), y = float(w.t[1] - m_view.y);
    const float ax = float(w.m[0][0]), ay = float(w.m[1][0]), bx = float(w.m[0][1]), by = float(w.m[1][1]);
    return {x * r[0] + y * r[1],   x * u[0] + y * u[1],   ax * r[0] + ay * r[1],
            ax * u[0] + ay * u[1], bx * r[0] + by * r[1], bx * u[0] + by * u[1]};
}

inline Batches::Uv Batches::UvOf(const Texture& texture, Box pixels)
{
    const float x = 65535.0f / float(texture.m_width), y = 65535.0f / float(texture.m_height);
    return {uint16_t(pixels.x * x + 0.5f), uint16_t(pixels.y * y + 0.5f),
            uint16_t((pixels.x + pixels.width) * x + 0.5f), uint16_t((pixels.y + pixels.height) * y + 0.5f)};
}

inline uint32_t Batches::Tint(Color color, const Material*& material)
{
    uint32_t tint = ~0u;
    if (color != Color()) {
        const auto part = [](float value) { return uint32_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
        const float a = color.a;
        tint = part(color.r * a) | part(color.g * a) << 8 | part(color.b * a) << 16 | part(a) << 24;
    }
    if (material && material->m_simple != Material::Simple::No) {
        if (material->m_simple == Material::Simple::Add)
            tint &= 0xffffff; // additive blending: alpha 0
        material = nullptr;
    }
    return tint;
}

inline const Texture& Batches::Fitting(const Texture& texture, const Placement& at, float pixels)
{
    m_whole = &texture;
    float seen = std::abs(at.rightX * at.upY - at.rightY * at.upX) * m_view.region.width * m_view.region.height / 4;
    // A small window keeps the half size also for what is enlarged a little, or so much that it is smooth anyway: the
    // full page takes four times the memory.
    const float enough = m_view.isThrifty ? 2 : 2.5f; // half-size pictures are enlarged by 1.41 or 1.26 at the most
    if (Texture::s_prefersHalves && ((pixels >= enough * seen && pixels < 4 * seen) || pixels * 4 < seen))
        return texture.Smaller(1);
    int halvings = 0;
    for (; seen > 0 && pixels >= 4 * seen && halvings < 4; seen *= 4)
        ++halvings;
    return halvings ? texture.Smaller(halvings) : texture;
}

inline Quad* Batches::Next(const Edge& edge, const Texture& texture, const Material* material, uint32_t tint,
                           float size)
{
    const int open = m_openClips.back();
    const Clip& clip = m_clips[size_t(open)];
    const bool isOutside =
        edge.right <= clip.left || edge.left >= clip.right || edge.top <= clip.bottom || edge.bottom >= clip.top;
    if (isOutside || edge.left >= edge.right || edge.bottom >= edge.top) // with a scale of 0 it needs no texture
        return nullptr;

    if (m_wanted != &texture) {
        m_wanted = &texture;
        m_shown = &StandIn(texture);
    }
    Look::Way way = Look::Blended;
    if (size > m_large && !material)
        way =
            Look::Way((texture.m_opaque && tint >> 24 == 255 ? Look::Opaque : 0) | (tint == ~0u ? Look::Untinted : 0));
    // A quad wholly inside its clip needs no scissor, so it stays in the large batches.
    const bool inside = m_openClips.size() == 1 || (edge.left >= clip.left && edge.right <= clip.right &&
                                                    edge.bottom >= clip.bottom && edge.top <= clip.top);
    const int clipped = inside ? m_openClips.front() : open;
    if (m_batch + 1 != m_batches.size() || m_look.texture != m_shown || m_look.material != material ||
        m_look.way != way || m_look.clip != clipped || (material && m_look.area != m_area))
        ChooseBatch({m_shown, material, way, clipped, m_area}, edge);
    if (m_used == m_quads.size())
        Grow();
    m_places[m_used] = {edge, m_batch};
    return &m_quads[m_used++];
}

inline void Batches::Add(const Placement& at, Box box, Uv uv, uint32_t tint, const Texture& texture,
                         const Material* material)
{
    const float x = at.x + at.rightX * box.x + at.upX * box.y, y = at.y + at.rightY * box.x + at.upY * box.y;
    const float ax = at.rightX * box.width, ay = at.rightY * box.width;
    const float bx = at.upX * box.height, by = at.upY * box.height;
    const Edge edge{x + std::min(ax, 0.0f) + std::min(bx, 0.0f), y + std::min(ay, 0.0f) + std::min(by, 0.0f),
                    x + std::max(ax, 0.0f) + std::max(bx, 0.0f), y + std::max(ay, 0.0f) + std::max(by, 0.0f)};
    Quad* const quad = Next(edge, texture, material, tint, std::abs(ax * by - ay * bx));
    if (!quad)
        return;
    quad->corners[0] = {x, y, uv.left, uv.bottom, tint};
    quad->corners[1] = {x + ax, y + ay, uv.right, uv.bottom, tint};
    quad->corners[2] = {x + ax + bx, y + ay + by, uv.right, uv.top, tint};
    quad->corners[3] = {x + bx, y + by, uv.left, uv.top, tint};
}

} // namespace fernhill::engine
