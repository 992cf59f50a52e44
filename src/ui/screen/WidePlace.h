#pragma once

#include "engine/canvas/Layout.h"
#include "ui/screen/Adaptation.h"

namespace fernhill {

// Where a node stood on the upright screen.
struct UprightPlace {
    explicit UprightPlace(const Node& node);
    void Restore(Node& node) const; // all but its scale

    Vec2 anchorMin, anchorMax, position, size;
};

// Where its node stands on a landscape screen; on an upright one, or disabled, it stands as its layout says:
//
//     +WidePlace: {corner: [1, 1], move: [-104, -92]}   # its middle, from the parent's upper right corner
//     +WidePlace: {corner: [0, 1], pin: [0, 0.5], move: [170, -92], share: [1, 0], less: [170, 0]}   # all that is left
//     +WidePlace: {scale: 1.2}   # where its layout says, but larger
class WidePlace final : public AdaptationBase {
public:
    void Refresh() { OnScreenChange(); } // after a change of the parent's size, or of its own flag

private:
    COMPONENT(WidePlace, AdaptationBase, FIELD(m_corner, "corner"), FIELD(m_pin, "pin"), FIELD(m_move, "move"),
              FIELD(m_size, "size"), FIELD(m_scale, "scale"), FIELD(m_share, "share"), FIELD(m_less, "less"),
              FIELD(m_most, "most"), FIELD(m_isScaled, "scales"))
    void WhenScreenChange() override;
    bool OnlyScales() const; // a row or column may place it

    Vec2 m_corner;            // of the parent, as shares of its size from its lower left corner
    Vec2 m_pin{0.5f, 0.5f};   // the point of its own rectangle that stands there, likewise
    Vec2 m_move;              // from the corner, to the right and up
    Vec2 m_size;              // 0 = as it is
    float m_scale = -1;       // likewise, when negative
    Vec2 m_share, m_less;     // its size as shares of the parent's, and what it leaves of them
    float m_most = HUGE_VALF; // its width, then
    bool m_isScaled = false;  // it gets that width by its scale
    std::optional<UprightPlace> m_upright;
    Vec3 m_uprightScale;
};

// Arranges a menu on a landscape screen, where its LineLayout rests: in columns of `rows` children, each `pitch` below
// the last, and each column `step` to the right of the one before. With `fromLast`, a row that grows to the left keeps
// its order.
class WideColumns final : public AdaptationBase {
public:
    WideColumns() : AdaptationBase(LateUpdates) {}

private:
    COMPONENT(WideColumns, AdaptationBase, FIELD(m_rows, "rows"), FIELD(m_pitch, "pitch"), FIELD(m_step, "step"),
              FIELD(m_fromLast, "fromLast"))
    void WhenScreenChange() override;
    void OnLateUpdate() override;

    int m_rows = 6;
    float m_pitch = 194, m_step = 170;
    bool m_fromLast = false;
};

} // namespace fernhill
