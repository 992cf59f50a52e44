/*
 * Connects drawn parts and masks with the canvas tree of their world, tests touches against them,
 * and draws textures and plain colours. Enabling or disabling marks the node as changed, so that
 * its branch of the draw list is walked again; whatever alters the preferred size is reported
 * through Resized, for the layouts.
 */
#include "engine/canvas/Graphic.h"

#include "engine/canvas/CanvasTree.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

RectTransform& Graphic::Rect() const
{
    RectTransform* rect = GetNode().Rect();
    return rect ? *rect : GetNode().Add<RectTransform>();
}

void Graphic::OnEnable()
{
    // Called for its side effect: it adds the rectangle if the node has none.
    Rect();
    CanvasTree::Of(GetWorld()).Changed(GetNode());
    Resized();
}

void Graphic::OnDisable()
{
    CanvasTree::Of(GetWorld()).Changed(GetNode());
}

void Graphic::Resized()
{
    CanvasTree::Of(GetWorld()).Resized(GetNode());
}

void Graphic::SetColor(Color color)
{
    if (m_color == color)
        return;
    m_color = color;
    Touch();
}

void Graphic::SetMaterial(std::shared_ptr<Material> material)
{
    if (m_material == material)
        return;
    m_material = std::move(material);
    Touch();
}

// Tests in the plane of the screen: only the x and y axes of the transform count.
bool Graphic::Hits(Vec2 world) const
{
    const Matrix& place = GetNode().ToWorld();
    const double area = place.m[0][0] * place.m[1][1] - place.m[0][1] * place.m[1][0];
    // A part scaled to nothing or turned edge-on has no area to hit, and the division below would
    // fail.
    if (std::abs(area) < 1e-12)
        return false;
    const double x = world.x - place.t[0], y = world.y - place.t[1];
    // Undoes the two axes by the inverse of their 2x2 matrix. With scale 2 and origin (100, 50),
    // the point (110, 50) gives x = 10 * 2 / 4 = 5.
    const Vec2 local{float((x * place.m[1][1] - y * place.m[0][1]) / area),
                     float((y * place.m[0][0] - x * place.m[1][0]) / area)};

    const Box box = Rect().LocalBox();
    const Edges& pad = m_touchPadding;
    // Padding moves the lower left corner out and widens by both sides: a width of 100 from 0,
    // with 10 left and 20 right, reaches from -10 to 120.
    return Box{box.x - pad.left, box.y - pad.bottom, box.width + pad.left + pad.right,
               box.height + pad.top + pad.bottom}
        .Contains(local);
}

// ---- Masks

Box Mask::Area() const
{
    const RectTransform* rect = GetNode().Rect();
    return rect ? rect->WorldBox() : Box();
}

void Mask::OnEnable()
{
    // A node's entry in the draw list holds its mask too, so it has to be looked at again.
    CanvasTree::Of(GetWorld()).Changed(GetNode());
}

void Mask::OnDisable()
{
    CanvasTree::Of(GetWorld()).Changed(GetNode());
}

// ---- Textures and plain colours

void RawImage::SetTexture(std::shared_ptr<Texture> texture)
{
    m_texture = std::move(texture);
    Touch();
    // The natural size follows the texture, so layouts may have to run again.
    Resized();
}

Vec2 RawImage::NaturalSize() const
{
    // Only the shown part counts: half the width of a 200 by 100 texture is 100 by 100.
    return m_texture ? Vec2{float(m_texture->Width()), float(m_texture->Height())} * m_uv.Size() : Vec2();
}

void RawImage::Draw(Painter& painter)
{
    if (!m_texture)
        return;
    const Vec2 whole{float(m_texture->Width()), float(m_texture->Height())};
    // The uv box counts from the bottom, the painter's area from the top. In a texture 100 high,
    // the lowest quarter starts at (1 - 0.25) * 100 = 75.
    const Box area{m_uv.x * whole.x, (1 - m_uv.Top()) * whole.y, m_uv.width * whole.x, m_uv.height * whole.y};
    painter.Quad(*m_texture, area, GetNode().ToWorld(), Rect().LocalBox(), Tint(), m_material.get());
}

void ColorBox::Draw(Painter& painter)
{
    const Box box = Rect().LocalBox();
    const Color color = Tint();
    const Vertex corners[] = {{{box.x, box.y}, {}, color},
                              {{box.Right(), box.y}, {}, color},
                              {{box.Right(), box.Top()}, {}, color},
                              {{box.x, box.Top()}, {}, color}};
    // Both triangles share the diagonal from corner 0 to 2 and turn the same way.
    const uint16_t order[] = {0, 1, 2, 0, 2, 3};
    painter.Triangles(nullptr, GetNode().ToWorld(), corners, order, m_material.get());
}

} // namespace fernhill::engine
