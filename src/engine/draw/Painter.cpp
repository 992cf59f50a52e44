/*
 * Turns sprites, boxes of a texture and indexed triangles into quads for the batches. A draw call
 * drops what can't be seen, then gets its tint and its placement on the screen, lets the batches
 * choose a texture by how many texture pixels fall on a unit, and adds its quads last. Sprites
 * without borders and tiles end up in Quad, while a sprite with borders adds up to nine pieces of
 * its own. The painter keeps nothing between calls: clips, view and pending quads live in the
 * batches it refers to.
 */
#include "engine/draw/Batches.h"

namespace fernhill::engine {
namespace {

// Texture pixels for each unit of the sprite's full size, margins included.
Vec2 PixelsOfOneUnit(const SpriteData& sprite)
{
    // The area holds the margins too, so they count in the divisor: an area 240 wide for a size of
    // 100 with margins of 10 and 10 gives 2 pixels per unit.
    return {sprite.area.width / (sprite.size.x + sprite.margin.left + sprite.margin.right),
            sprite.area.height / (sprite.size.y + sprite.margin.top + sprite.margin.bottom)};
}

// With a material even a colour of alpha 0 is drawn, as the shader decides what becomes of the
// tint.
bool IsSeen(const SpriteData& sprite, Color color, const Material* material)
{
    return sprite.texture && !sprite.texture->IsLost() && (color.a > 0 || material);
}

// One axis of a nine-sliced sprite, from its start to its end.
struct Axis {
    // Index 0 is the near side (left or top), 1 the far side. The size is without margins.
    float margins[2], borders[2], size;
    float pixel, pixelsPerUnit; // of its area
};

// The borders of its three slices, in the box and in texture pixels.
struct Cuts {
    // Four cuts bound three slices; the outermost ones include the margins.
    float at[4], pixels[4];
};

// `room`: the factor by which borders shrink in a box that is too small for them.
Cuts CutsOf(const Axis& axis, float from, float length, float room)
{
    const auto& [nearMargin, farMargin] = axis.margins;
    const auto& [nearBorder, farBorder] = axis.borders;
    // A negative length runs the other way, and this sign turns all offsets with it, so that
    // margins still reach outwards and borders inwards.
    const float to = from + length, way = length < 0 ? -1 : 1;
    room *= way;
    const auto pixel = [&](float place) { return axis.pixel + (nearMargin + place) * axis.pixelsPerUnit; };
    // With size 100, margins 10, borders 20, one pixel per unit and an area from 0, a box from 0
    // to 300 is cut at -10, 20, 280 and 310, the texture at 0, 30, 90 and 120. Only the middle
    // slice is stretched.
    return {{from - way * nearMargin, from + room * nearBorder, to - room * farBorder, to + way * farMargin},
            {axis.pixel, pixel(nearBorder), pixel(axis.size - farBorder), pixel(axis.size + farMargin)}};
}

} // namespace

void Painter::Draw(const SpriteData& sprite, const Matrix& toWorld, Box box, Color color, const Material* material)
{
    if (sprite.border == Edges())
        return DrawWhole(sprite, toWorld, box, color, material);
    if (!IsSeen(sprite, color, material))
        return;

    const Texture& texture = *sprite.texture;
    const Edges &border = sprite.border, &margin = sprite.margin;
    const Vec2 perUnit = PixelsOfOneUnit(sprite);
    const uint32_t tint = Batches::Tint(color, material);
    const Batches::Placement at = m_batches.Place(toWorld);
    m_batches.SetArea(texture, sprite.area, material);
    const Texture& shown = m_batches.Fitting(texture, at, perUnit.x * perUnit.y);
    // The corners shrink as a whole, or the ends of a thin bar would not be round.
    const auto share = [](float length, float borders) { return borders > 0 ? std::abs(length) / borders : 1; };
    // Borders of 20 on each side in a box 100 wide and 10 high: the shares are 2.5 and 0.25, so
    // all borders shrink to 5 and the middle row gets no height.
    const float room =
        std::min({1.0f, share(box.width, border.left + border.right), share(box.height, border.top + border.bottom)});
    const Cuts x =
        CutsOf({{margin.left, margin.right}, {border.left, border.right}, sprite.size.x, sprite.area.x, perUnit.x},
               box.x, box.width, room);
    // From the top down, like the texture's rows.
    const Cuts y =
        CutsOf({{margin.top, margin.bottom}, {border.top, border.bottom}, sprite.size.y, sprite.area.y, perUnit.y},
               box.Top(), -box.height, room);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            // The vertical cuts run from the top down, so this row's lower edge is the next cut. A
            // mirrored box gives negative sizes here, which are kept.
            const Box piece{x.at[column], y.at[row + 1], x.at[column + 1] - x.at[column], y.at[row] - y.at[row + 1]};
            Box pixels{x.pixels[column], y.pixels[row], x.pixels[column + 1] - x.pixels[column],
                       y.pixels[row + 1] - y.pixels[row]};
            // Only the texture side is tested for negative sizes: they arise when the borders
            // together exceed the sprite's size, and the middle slice then has nothing to show.
            if (piece.width == 0 || piece.height == 0 || pixels.width <= 0 || pixels.height <= 0)
                continue;
            // Stretched slices start half a pixel inside, so that filtering doesn't stretch their neighbours, too.
            if (column == 1 && std::abs(piece.width) * perUnit.x > pixels.width)
                pixels = {pixels.x + 0.5f, pixels.y, pixels.width - 1, pixels.height};
            // A slice of just one pixel shrinks to nothing at that pixel's centre, so its colour
            // alone fills the piece.
            if (row == 1 && std::abs(piece.height) * perUnit.y > pixels.height)
                pixels = {pixels.x, pixels.y + 0.5f, pixels.width, pixels.height - 1};
            m_batches.Add(at, piece, Batches::UvOf(texture, pixels), tint, shown, material);
        }
    }
}

void Painter::DrawWhole(const SpriteData& sprite, const Matrix& toWorld, Box box, Color color, const Material* material)
{
    if (!IsSeen(sprite, color, material))
        return;
    // The area includes the margins, so the box has to grow by them as well, or the visible part
    // would come out too small.
    Quad(*sprite.texture, sprite.area, toWorld, sprite.margin == Edges() ? box : sprite.WithMargin(box), color,
         material);
}

void Painter::DrawTiled(const SpriteData& sprite, const Matrix& toWorld, Box box, Color color, const Material* material)
{
    // A size of 0 would never advance the loops below.
    if (!IsSeen(sprite, color, material) || sprite.size.x <= 0 || sprite.size.y <= 0)
        return;
    constexpr float Inset = 1; // pixels; keeps texture filtering from blending in the sprite's neighbours in the atlas
    const Vec2 perUnit = PixelsOfOneUnit(sprite);
    // The top left corner of the visible part, in texture pixels.
    const Vec2 inner{sprite.area.x + sprite.margin.left * perUnit.x, sprite.area.y + sprite.margin.top * perUnit.y};
    for (float y = 0; y < box.height; y += sprite.size.y) {
        for (float x = 0; x < box.width; x += sprite.size.x) {
            const float width = std::min(sprite.size.x, box.width - x),
                        height = std::min(sprite.size.y, box.height - y);
            // Texture rows count from the top, so a tile that is cut off at the top skips its
            // first rows. With a sprite 100 high, a box of 250 and one pixel per unit, the third
            // row is 50 high and starts 50 pixels further down, plus the inset.
            const Box pixels{inner.x + Inset, inner.y + (sprite.size.y - height) * perUnit.y + Inset,
                             std::max(width * perUnit.x - 2 * Inset, 0.0f),
                             std::max(height * perUnit.y - 2 * Inset, 0.0f)};
            Quad(*sprite.texture, pixels, toWorld, {box.x + x, box.y + y, width, height}, color, material);
        }
    }
}

void Painter::Quad(const Texture& texture, Box uv, const Matrix& toWorld, Box box, Color color,
                   const Material* material)
{
    if (texture.IsLost())
        return;
    const uint32_t tint = Batches::Tint(color, material);
    const Batches::Placement at = m_batches.Place(toWorld);
    // Set before the quad is added, since a material's shader may ask where the picture lies.
    if (material)
        m_batches.SetArea(texture, uv, material);
    // A mirrored box has a negative width or height, but the ratio must be positive: 200 by 100
    // pixels on 100 by -50 units are 4 pixels per square unit.
    const Texture& shown = m_batches.Fitting(texture, at, uv.width * uv.height / std::abs(box.width * box.height));
    m_batches.Add(at, box, Batches::UvOf(texture, uv), tint, shown, material);
}

// Each index must be below the number of vertices. One or two indices left over at the end are
// ignored.
void Painter::Triangles(const Texture* texture, const Matrix& toWorld, std::span<const Vertex> vertices,
                        std::span<const uint16_t> indices, const Material* material)
{
    const Texture& whole = texture ? *texture : m_batches.White();
    if (whole.IsLost() || indices.size() < 3)
        return;
    const Batches::Placement at = m_batches.Place(toWorld);
    const Vec2 size{float(whole.Width()), float(whole.Height())};
    m_batches.SetArea(whole, {0, 0, size.x, size.y}, material);

    // The size of the first triangle on the screen picks the texture for all of them.
    const Vertex &a = vertices[indices[0]], &b = vertices[indices[1]], &c = vertices[indices[2]];
    // Twice a triangle's area; the factor cancels out in the ratio below.
    const auto area = [](Vec2 one, Vec2 other) { return std::abs(one.x * other.y - one.y * other.x); };
    const float pixels = area((b.uv - a.uv) * size, (c.uv - a.uv) * size);
    const float units = area(b.position - a.position, c.position - a.position);
    // A first triangle without area gives no ratio, so the texture is taken as it is.
    const Texture& shown = units <= 0 ? whole : m_batches.Fitting(whole, at, pixels / units);

    const Material* real = material;
    const auto corner = [&](uint16_t index) -> engine::Quad::Corner {
        const Vertex& v = vertices[index];
        // Shares become 16-bit numbers, 0.5 for example 32768. Without the clamp, values outside 0
        // to 1 would not fit; so textures don't repeat here.
        const auto uv = [](float share) { return uint16_t(std::clamp(share, 0.0f, 1.0f) * 65535 + 0.5f); };
        // Starts from the caller's material for each corner, so that nothing is carried over from
        // the corner before.
        real = material;
        return {at.x + at.rightX * v.position.x + at.upX * v.position.y,
                at.y + at.rightY * v.position.x + at.upY * v.position.y, uv(v.uv.x), uv(v.uv.y),
                Batches::Tint(v.color, real)};
    };
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        engine::Quad quad{{corner(indices[i]), corner(indices[i + 1]), corner(indices[i + 2]), {}}};
        // Two neighbours that share their long edge are one quad.
        if (i + 5 < indices.size() && indices[i + 3] == indices[i] && indices[i + 4] == indices[i + 2]) {
            // Indices 0 1 3, 0 3 2 become the quad 0 1 3 2. The second triangle is then used up,
            // hence the extra step of three.
            quad.corners[3] = corner(indices[i + 5]);
            i += 3;
        } else {
            // A lone triangle is a quad with two corners in the same place.
            quad.corners[3] = quad.corners[2];
        }
        m_batches.Add(quad, shown, real);
    }
}

void Painter::PushClip(Box world)
{
    m_batches.PushClip(world);
}

void Painter::PopClip()
{
    m_batches.PopClip();
}

float Painter::PixelsPerUnit(const Matrix& toWorld) const
{
    const Batches::Placement at = m_batches.Place(toWorld);
    const Box& region = m_batches.Of().region;
    // The screen spans 2 units from -1 to 1, hence the half. An up axis of length 0.01 in a region
    // 1000 pixels high gives 5 pixels; taking the length makes it work for rotated nodes, too.
    return std::hypot(at.upX * region.width, at.upY * region.height) / 2;
}

Matrix Painter::OnPixels(const Matrix& toWorld, Vec2 point) const
{
    const Batches::Placement at = m_batches.Place(toWorld);
    const View& view = m_batches.Of();
    // When the node or the view is rotated, x and y can't be shifted separately, so the transform
    // stays as it is.
    if (at.rightY != 0 || at.upX != 0 || view.right[1] != 0 || view.up[0] != 0)
        return toWorld;
    // From -1 to 1 on the screen to pixels of the region.
    const float x = (at.x + at.rightX * point.x + 1) / 2 * view.region.width,
                y = (at.y + at.upY * point.y + 1) / 2 * view.region.height;
    Matrix moved = toWorld;
    // The way back: in a region 1000 wide, 300.3 rounds to 300, which is -0.0006 on the screen,
    // and dividing by the view's scale makes it a distance in the world.
    moved.t[0] += (std::round(x) - x) * 2 / (view.region.width * view.right[0]);
    moved.t[1] += (std::round(y) - y) * 2 / (view.region.height * view.up[1]);
    return moved;
}

} // namespace fernhill::engine
