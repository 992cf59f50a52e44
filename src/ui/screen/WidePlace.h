#pragma once

#include "engine/canvas/Layout.h"
#include "ui/screen/Adaptation.h"

namespace fernhill {

// Where its node stands on a landscape screen; on an upright one it stands as its layout says:
//
//     +WidePlace: {corner: [1, 1], middle: [-104, -92]}   # from the upper right corner; size and scale are optional
//     +WidePlace: {corner: [0, 1], middle: [0, -92], fills: [170, 0]}   # all of the width but this, left and right
class WidePlace final : public AdaptationBase {
    COMPONENT(WidePlace, AdaptationBase, FIELD(m_corner, "corner"), FIELD(m_middle, "middle"), FIELD(m_size, "size"),
              FIELD(m_scale, "scale"), FIELD(m_fills, "fills"), FIELD(m_most, "most"))
    void WhenScreenChange() override;

    struct Place {
        Vec2 anchorMin, anchorMax, position, size;
        Vec3 scale;
    };
    Vec2 m_corner;            // of the parent, as shares of its size
    Vec2 m_middle;            // counted from there to the right and up
    Vec2 m_size;              // (0, 0) = as on an upright screen
    float m_scale = 0;        // likewise
    Vec2 m_fills;             // what it leaves free to its left and right, when it fills the width
    float m_most = HUGE_VALF; // its width when it fills
    std::optional<Place> m_upright;
};

// Arranges a menu on a landscape screen, where its LineLayout rests: in columns of `rows` children, each `pitch` below
// the last, and each column `step` to the right of the one before.
class WideColumns final : public AdaptationBase {
public:
    WideColumns() : AdaptationBase(LateUpdates) {}

private:
    COMPONENT(WideColumns, AdaptationBase, FIELD(m_rows, "rows"), FIELD(m_pitch, "pitch"), FIELD(m_step, "step"))
    void WhenScreenChange() override;
    void OnLateUpdate() override;

    int m_rows = 6;
    float m_pitch = 194, m_step = 170;
};

} // namespace fernhill
