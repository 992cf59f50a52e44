#pragma once

#include "engine/canvas/Graphic.h"
#include "game/events/jigsaw/board/JigsawShapes.h"

namespace fernhill {

// One piece: its part of the picture, cut to its knobs and holes. Its node has the size of the cell, and the knobs
// reach beyond it.
class JigsawPiece final : public Graphic {
public:
    enum class Rim { None, Held, Wrong };

    static void DefineMaterial();
    // Call Show first.

    void Show(Sprite picture, const BlockInfo& info);
    void SetRim(Rim rim);
    void SetLifted(bool lifted); // casts a shadow

    void Draw(Painter& painter) override;

private:
    COMPONENT(JigsawPiece, Graphic)

    Sprite m_picture;
    BlockInfo m_info;
    bool m_lifted = false;
    std::shared_ptr<Material> m_shadow;
};

// Thin lines between the cells.
class JigsawLines final : public Graphic {
public:
    void SetCells(int rows, int columns);
    void Draw(Painter& painter) override;

private:
    COMPONENT(JigsawLines, Graphic)
    int m_rows = 1, m_columns = 1;
};

} // namespace fernhill
