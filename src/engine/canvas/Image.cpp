/*
 * Draws an image's sprite into its rectangle and keeps the state that decides how. The setters
 * store a value and call Touch; Draw fits the box and hands the sprite to the painter, or to
 * DrawFilled in the filled mode. DrawFilled either resizes a bordered sprite or clips the
 * picture's polygon with straight lines: one cut for a bar, two for each piece of a sector. Boxes
 * have y upwards, whereas texture coordinates run downwards.
 */
#include "engine/canvas/Graphic.h"

#include <numbers>

namespace fernhill::engine {
namespace {

// A convex polygon of a picture, which can be clipped by lines.
class Piece {
public:
    Piece(Box box, Box uv, Color color)
    {
        // The corners go round from the lower left; Cut and the fan in Draw both need them in
        // order along the edge.
        Add({{box.x, box.y}, {uv.x, uv.Top()}, color});
        Add({{box.Right(), box.y}, {uv.Right(), uv.Top()}, color});
        Add({{box.Right(), box.Top()}, {uv.Right(), uv.y}, color});
        Add({{box.x, box.Top()}, {uv.x, uv.y}, color});
    }

    // Clips at a line through `point`. The side towards `keep` stays.
    void Cut(Vec2 point, Vec2 keep)
    {
        // `keep` is a direction, not a second point: the sign of the dot product tells the side,
        // and a corner exactly on the line stays.
        const auto side = [&](const Vertex& v) {
            const Vec2 way = v.position - point;
            return way.x * keep.x + way.y * keep.y;
        };
        const Piece whole = *this;
        m_count = 0;
        for (size_t i = 0; i < whole.m_count; ++i) {
            const Vertex& a = whole.m_corners[i];
            const Vertex& b = whole.m_corners[(i + 1) % whole.m_count];
            const float from = side(a), to = side(b);
            if (from >= 0)
                Add(a);
            if ((from >= 0) != (to >= 0)) {
                // The signs differ here, so the divisor cannot be zero. With 3 at `a` and -1 at
                // `b`, t is 3 / 4.
                const float t = from / (from - to);
                Add({Lerp(a.position, b.position, t), Lerp(a.uv, b.uv, t), a.color});
            }
        }
    }

    void Draw(Painter& painter, const Texture& texture, const Matrix& toWorld, const Material* material) const
    {
        // Every triangle starts at corner 0, which fills a convex shape only. Five corners use the
        // first nine indices.
        static constexpr uint16_t fan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6};
        if (m_count >= 3)
            painter.Triangles(&texture, toWorld, {m_corners, m_count}, {fan, (m_count - 2) * 3}, material);
    }

private:
    void Add(const Vertex& corner)
    {
        if (m_count < std::size(m_corners))
            m_corners[m_count++] = corner;
    }

    // A cut adds at most one corner to a convex shape, so the two cuts of a sector turn four into
    // six at most.
    Vertex m_corners[7];
    size_t m_count = 0;
};

// Sine gives x and cosine y, so 0 degrees points up and 90 to the right.
Vec2 Clockwise(float degrees) // from the top
{
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return {std::sin(angle), std::cos(angle)};
}

} // namespace

void Image::SetSprite(Sprite sprite)
{
    if (m_sprite == sprite)
        return;
    m_sprite = std::move(sprite);
    Touch();
    Resized();
}

void Image::SetSprite(std::string_view name)
{
    SetSprite(SpriteLibrary::Find(name));
}

void Image::SetNativeSize()
{
    if (m_sprite)
        Rect().SetSize(m_sprite->size);
}

void Image::SetFill(Fill fill, bool reversed)
{
    m_mode = Mode::Filled;
    m_fill = fill;
    m_reversed = reversed;
    Touch();
}

void Image::SetFillAmount(float amount)
{
    // Clamped before the comparison, so 1.5 on a full image changes nothing.
    amount = std::clamp(amount, 0.0f, 1.0f);
    if (m_fillAmount == amount)
        return;
    m_fillAmount = amount;
    Touch();
}

Vec2 Image::NaturalSize() const
{
    return m_sprite ? m_sprite->size : Vec2();
}

void Image::Draw(Painter& painter)
{
    if (!m_sprite || !m_sprite->texture || m_sprite->size.x <= 0 || m_sprite->size.y <= 0)
        return;
    Box box = Rect().LocalBox();
    if (m_keepsAspect) { // the pivot says where in the box: [0.5, 0] stands on its lower edge
        // The smaller ratio lets the whole sprite fit. A 200 x 100 sprite in a 100 x 100 box gets
        // the scale 0.5 and leaves 50 units of height, which the pivot divides.
        const float scale = std::min(box.width / m_sprite->size.x, box.height / m_sprite->size.y);
        const Vec2 size = m_sprite->size * scale, room = (box.Size() - size) * Rect().Pivot();
        box = {box.x + room.x, box.y + room.y, size.x, size.y};
    }

    switch (m_mode) {
    case Mode::Auto:
    case Mode::Sliced: painter.Draw(*m_sprite, GetNode().ToWorld(), box, Tint(), m_material.get()); break;
    case Mode::Simple: painter.DrawWhole(*m_sprite, GetNode().ToWorld(), box, Tint(), m_material.get()); break;
    case Mode::Tiled: painter.DrawTiled(*m_sprite, GetNode().ToWorld(), box, Tint(), m_material.get()); break;
    case Mode::Filled: DrawFilled(painter, box); break;
    }
}

void Image::DrawFilled(Painter& painter, Box box) const
{
    if (m_fillAmount <= 0)
        return;
    // The comparison relies on Horizontal and Vertical standing first in Fill.
    if (const Edges& ends = m_sprite->border; m_fill <= Fill::Vertical && ends != Edges()) {
        // A sprite with borders is resized instead of clipped, so that a bar's end stays round.
        const bool across = m_fill == Fill::Horizontal;
        const Vec2 corners{ends.left + ends.right, ends.top + ends.bottom};
        const float room =
            std::min(1.0f, across ? box.height / std::max(corners.y, 1.0f) : box.width / std::max(corners.x, 1.0f));
        // The filled length never drops below both end borders, shrunk when the bar is thinner
        // than they are. With borders of 10 on all sides and a box of 100 x 10, room is 0.5, so 5
        // % is drawn 10 wide instead of 5.
        const Vec2 size{across ? std::max(box.width * m_fillAmount, corners.x * room) : box.width,
                        across ? box.height : std::max(box.height * m_fillAmount, corners.y * room)};
        const Vec2 corner = m_reversed ? Vec2{box.Right() - size.x, box.Top() - size.y} : Vec2{box.x, box.y};
        return painter.Draw(*m_sprite, GetNode().ToWorld(), {corner.x, corner.y, size.x, size.y}, Tint(),
                            m_material.get());
    }
    const Texture& texture = *m_sprite->texture;
    const float width = float(texture.Width()), height = float(texture.Height());
    const Box& area = m_sprite->area;
    const Piece whole(m_sprite->WithMargin(box),
                      {area.x / width, area.y / height, area.width / width, area.height / height}, Tint());
    const auto draw = [&](const Piece& piece) { piece.Draw(painter, texture, GetNode().ToWorld(), m_material.get()); };
    if (m_fillAmount >= 1)
        return draw(whole);

    if (m_fill == Fill::Horizontal || m_fill == Fill::Vertical) {
        // Reversed at 0.3, the cut lies at 0.7 and the far side stays. The point's other
        // coordinate has no effect, because `keep` is zero on that axis.
        const float share = m_reversed ? 1 - m_fillAmount : m_fillAmount;
        const float way = m_reversed ? 1 : -1;
        Piece piece = whole;
        piece.Cut({box.x + box.width * share, box.y + box.height * share},
                  m_fill == Fill::Horizontal ? Vec2{way, 0} : Vec2{0, way});
        return draw(piece);
    }

    // A sector round one point; more than half a turn is drawn in two pieces, since each must be convex.
    struct Turn {
        Vec2 middle;
        // In degrees clockwise from the top: where the sector starts, and its angle when full.
        float from, whole;
    };
    const Turn turn = m_fill == Fill::Radial90    ? Turn{{box.x, box.y}, 0, 90}
                      : m_fill == Fill::Radial180 ? Turn{{box.Center().x, box.y}, -90, 180}
                                                  : Turn{box.Center(), 0, 360};
    // Reversed, the start moves and the end stays: a quarter of Radial360 runs from 270 to 360.
    float from = turn.from + (m_reversed ? turn.whole * (1 - m_fillAmount) : 0);
    const float to = from + turn.whole * m_fillAmount;
    while (from < to) {
        const float next = std::min(to, from + 180);
        const Vec2 start = Clockwise(from), end = Clockwise(next);
        Piece piece = whole;
        // Keeps what lies clockwise of the start; the next cut keeps what lies counter-clockwise
        // of the end. From 0 to 90 these directions are right and up, which leaves the upper right
        // quarter.
        piece.Cut(turn.middle, {start.y, -start.x});
        piece.Cut(turn.middle, {-end.y, end.x});
        draw(piece);
        from = next;
    }
}

} // namespace fernhill::engine
