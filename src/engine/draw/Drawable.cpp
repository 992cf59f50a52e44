/*
 * Passes changes of sprites and sorting groups on to the renderer and works out the box in which a
 * sprite is drawn. The setters first compare the new value with the old, so setting the same value
 * again touches nothing. Draw then reads the stored fields and hands the sprite to the painter,
 * whole, sliced or tiled.
 */
#include "engine/draw/Batches.h"

namespace fernhill::engine {
namespace {

int Checked(int order, const Component& component)
{
    // The order has to survive a round trip through 16 bits: 32767 passes, while 32768 would wrap
    // to -32768 and throws.
    if (order != int16_t(order))
        throw GameError("\"" + component.GetNode().Name() + "\" can't have the sorting order " + std::to_string(order));
    return order;
}

} // namespace

void Drawable::SetSortingOrder(int order)
{
    if (m_sortingOrder == order)
        return;
    // Checked throws before the assignment, so a refused order leaves the old one in place.
    m_sortingOrder = Checked(order, *this);
    Touch();
}

void SortingGroup::SetOrder(int order)
{
    if (m_order == order)
        return;
    m_order = Checked(order, *this);
    GetWorld().Touch();
}

// ---- Sprites

template <class T>
void SpriteRenderer::Change(T& field, T value)
{
    if (field == value)
        return;
    field = std::move(value);
    // The value is stored even while the component is inactive; only the Touch is left out.
    if (IsActiveAndEnabled())
        Touch();
}

void SpriteRenderer::SetSprite(Sprite sprite)
{
    Change(m_sprite, std::move(sprite));
}

void SpriteRenderer::SetSprite(std::string_view name)
{
    SetSprite(SpriteLibrary::Find(name));
}

void SpriteRenderer::SetColor(Color color)
{
    Change(m_color, color);
}

void SpriteRenderer::SetMode(Mode mode)
{
    // Freezes the natural size before the mode changes, so a later sprite doesn't resize the box.
    // Without a sprite it stays zero, and Size() goes on following the sprite.
    if (m_mode == Mode::Simple && m_size == Vec2())
        m_size = Size();
    Change(m_mode, mode);
}

void SpriteRenderer::SetSize(Vec2 size)
{
    Change(m_size, size);
}

void SpriteRenderer::SetMaterial(std::shared_ptr<Material> material)
{
    Change(m_material, std::move(material));
}

Vec2 SpriteRenderer::Size() const
{
    const bool own = m_mode != Mode::Simple && m_size != Vec2();
    return own ? m_size : m_sprite ? m_sprite->size * UnitsPerPixel : Vec2();
}

void SpriteRenderer::Draw(Painter& painter)
{
    const SpriteData* sprite = m_sprite.get();
    if (!sprite)
        return;
    if (m_mode == Mode::Simple) {
        const Vec2 size = sprite->size * UnitsPerPixel;
        Box box{-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y};
        // Mirrors about the pivot: a box from -1 to 3 becomes x 1 with width -4, which runs from 1
        // to -3.
        if (m_flipX)
            box = {-box.x, box.y, -box.width, box.height};
        if (m_flipY)
            box = {box.x, -box.y, box.width, -box.height};
        return painter.DrawWhole(*sprite, GetNode().ToWorld(), box, m_color, m_material.get());
    }

    // Borders and tiles are counted in pixels, so the box is too.
    Matrix place = GetNode().ToWorld();
    // Flipping through the matrix leaves the box with a positive width and height.
    for (auto& row : place.m) {
        row[0] *= m_flipX ? -UnitsPerPixel : UnitsPerPixel;
        row[1] *= m_flipY ? -UnitsPerPixel : UnitsPerPixel;
    }
    const Vec2 size = Size() / UnitsPerPixel;
    const Box box{-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y};
    if (m_mode == Mode::Sliced)
        painter.Draw(*sprite, place, box, m_color, m_material.get());
    else
        painter.DrawTiled(*sprite, place, box, m_color, m_material.get());
}

} // namespace fernhill::engine
