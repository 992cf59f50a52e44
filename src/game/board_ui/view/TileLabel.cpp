#include "game/board_ui/view/TileLabel.h"

#include "engine/canvas/Graphic.h"

namespace fernhill {

namespace {
constexpr Box Room{-450, -40, 900, 80}; // pixels around the node
}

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
    m_layout.Draw(painter, GetNode().ToWorld() * inPixels, Room, Color());
}

} // namespace fernhill
