#pragma once

#include "engine/draw/Painter.h"
#include "game/core/items/Position.h"

#include <array>

namespace fernhill {

class LittleMergeLogic;

// Floor and rim of a little board. They follow its cells, which leave holes and an uneven outline, and take over a
// hundred small pictures. These never change, so they are drawn once into a texture: without a graphics card, drawing
// them in each frame of a drag takes as long as all the rest.
class LittleBoardFloor final : public Object {
public:
    LittleBoardFloor(const LittleMergeLogic& board, const Node& area, Vec3 areaPosition);
    ~LittleBoardFloor() override;

    void Show(); // as the cells are now; it follows the screen's size
    void Hide(); // frees the texture

private:
    // A piece of the rim, as the area has it; for a straight one also how it bends where the edge ends.
    struct RimPiece {
        Ref<Node> straight, end;
    };

    void LayTiles();
    void ProcessAngles4Dir();                               // lays the rim
    void PlaceQuarter(Position place, int right, int down); // +1 or -1 each
    void DrawIntoTexture();

    const LittleMergeLogic& m_board;
    const Vec3 m_areaPosition;
    const Ref<SpriteRenderer> m_picture;
    std::array<RimPiece, 20> m_angle4DirInstances; // templates
    Ref<Node> m_stage;                             // holds the single pictures until they are drawn
};

} // namespace fernhill
