#include "game/board_ui/view/TileLabel.h"

#include "engine/canvas/Graphic.h"

namespace fernhill {

namespace {
constexpr Box Room{-450, -40, 900, 80}; // pixels around the node

// Animations fade only sprites, so a text is as opaque as the sprite that it stands on: the last one before it.
float OpacityBelow(const Node& text)
{
    float opacity = 1;
    for (const Node* sibling : text.Parent()->Children()) {
        if (sibling == &text)
            break;
        if (const Ref<SpriteRenderer> sprite = sibling->Get<SpriteRenderer>())
            opacity = sprite->GetColor().a;
    }
    return opacity;
}

} // namespace

void TileLabel::SetText(std::string_view text)
{
    if (m_text == text)
        return;
    m_text = text;
    const TextStyle* const named = Label::FindStyle(m_styleName);
    TextStyle style = named ? *named : TextStyle();
    if (m_size > 0)
        style.size = m_size;
    m_layout.Set(m_text, style, Room.Size());
    Touch();
}

void TileLabel::Draw(Painter& painter)
{
    if (m_text.empty())
        return;
    const Matrix inPixels = Matrix::Of({}, {}, Vec3::All(SpriteRenderer::UnitsPerPixel));
    m_layout.Draw(painter, GetNode().ToWorld() * inPixels, Room, Color().WithAlpha(OpacityBelow(GetNode())));
}

} // namespace fernhill
