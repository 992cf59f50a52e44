#pragma once

#include "engine/draw/Painter.h"
#include "engine/draw/Text.h"

namespace fernhill {

// One line of text among the sprites of the world, centred on its node and measured like them: pixels / 100.
class TileLabel final : public Drawable {
public:
    const std::string& Text() const { return m_text; }
    void SetText(std::string_view text);
    float Width() const { return m_layout.Size().x * SpriteRenderer::UnitsPerPixel; }

    void Draw(Painter& painter) override;

private:
    COMPONENT(TileLabel, Component, FIELD(m_styleName, "style"), FIELD(m_size, "size"))

    std::string m_text, m_styleName;
    float m_size = 0; // 0 = the style's
    TextLayout m_layout;
};

} // namespace fernhill
