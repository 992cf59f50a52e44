#pragma once

#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

struct Vertex {
    Vec2 position; // in the node's own space
    Vec2 uv;       // 0 to 1 in the texture, from the top left
    Color color;
};

// A Drawable's drawing interface. Calls are batched by texture and material.
// A box may have a negative width or height: then the picture is mirrored.
class Painter {
public:
    // A sprite's visible box fills `box`; margins reach beyond it. Stretched by its borders when it has some.
    void Draw(const SpriteData& sprite, const Matrix& toWorld, Box box, Color color,
              const Material* material = nullptr);
    // The same, but stretched as a whole.
    void DrawWhole(const SpriteData& sprite, const Matrix& toWorld, Box box, Color color,
                   const Material* material = nullptr);
    // Tiles from the lower left corner, cut off at the right and at the top; without margins.
    void DrawTiled(const SpriteData& sprite, const Matrix& toWorld, Box box, Color color,
                   const Material* material = nullptr);
    // Any quad of a texture: uv in pixels from the top left.
    void Quad(const Texture& texture, Box uv, const Matrix& toWorld, Box box, Color color,
              const Material* material = nullptr);
    void Triangles(const Texture* texture, const Matrix& toWorld, std::span<const Vertex> vertices,
                   std::span<const uint16_t> indices, const Material* material = nullptr);

    // Only what lies inside is drawn until Pop; nested clips cut each other. Upright boxes only.
    void PushClip(Box world);
    void PopClip();

    // How many pixels one unit of a node is high.
    float PixelsPerUnit(const Matrix& toWorld) const;
    // The transform snapped so that this point of an upright node lies on a pixel boundary: a picture that
    // was made for exactly this size stays sharp.
    Matrix OnPixels(const Matrix& toWorld, Vec2 point) const;

private:
    friend class Renderer;
    friend class SpriteRenderer;
    class Batches& m_batches;
    explicit Painter(Batches& batches) : m_batches(batches) {}
};

// A component that shows something. World pictures are sorted by layer order and distance, interface pictures
// follow the tree of their canvas. Touch() when the picture would look different.
class Drawable : public Component {
public:
    Drawable() { m_visible = Visible::Picture; }
    virtual void Draw(Painter& painter) = 0;

    // Sorting order in the world: higher ones cover lower ones.
    int SortingOrder() const { return m_sortingOrder; }
    void SetSortingOrder(int order); // 16 bits
    // Drawn by its canvas instead of the world's sorted list.
    virtual bool IsInterface() const { return false; }

protected:
    void Touch() { GetWorld().Touch(); }
    int m_sortingOrder = 0;
};

// Everything below this node is sorted as one.
class SortingGroup final : public Component {
public:
    SortingGroup() { m_visible = Visible::Group; }
    int Order() const { return m_order; }
    void SetOrder(int order); // 16 bits; may change at any time

private:
    COMPONENT(SortingGroup, Component, FIELD(m_order, "order"))
    int m_order = 0;
};

// A sprite in the world: pixels / 100, so that a scale of 100 gives design pixels.
class SpriteRenderer final : public Drawable {
public:
    static constexpr float UnitsPerPixel = 0.01f;

    const Sprite& GetSprite() const { return m_sprite; }
    void SetSprite(Sprite sprite);
    void SetSprite(std::string_view name);
    Color GetColor() const { return m_color; }
    void SetColor(Color color);
    enum class Mode { Simple, Sliced, Tiled };
    void SetMode(Mode mode);
    Vec2 Size() const; // world units before the node's scale; survives a change of the sprite unless Simple
    void SetSize(Vec2 size);
    const std::shared_ptr<Material>& GetMaterial() const { return m_material; }
    void SetMaterial(std::shared_ptr<Material> material);

    void Draw(Painter& painter) override;

private:
    friend ENUM_NAMES(Mode, Simple, Sliced, Tiled)
    COMPONENT(SpriteRenderer, Component, FIELD(m_sprite, "sprite"), FIELD(m_color, "color"),
              FIELD(m_sortingOrder, "order"), FIELD(m_mode, "mode"), FIELD(m_size, "size"), FIELD(m_flipX, "flipX"),
              FIELD(m_flipY, "flipY"), FIELD(m_material, "material"))

    template <class T>
    void Change(T& field, T value);

    Sprite m_sprite;
    Color m_color;
    bool m_flipX = false, m_flipY = false;
    Mode m_mode = Mode::Simple;
    Vec2 m_size;
    std::shared_ptr<Material> m_material;
};

} // namespace fernhill::engine
