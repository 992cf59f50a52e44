#pragma once

#include "engine/draw/Painter.h"
#include "framework/Engine.h"

namespace fernhill {

// Clips world sprites to its axis-aligned box: those whose sorting order lies between back and front.
class SpriteMask final : public Drawable {
public:
    int BackSortingOrder() const { return SortingOrder(); }
    int FrontSortingOrder() const { return m_front; }
    void SetRange(int back, int front);

    void Draw(Painter& painter) override;

private:
    COMPONENT(SpriteMask, Component, FIELD(m_size, "size"), FIELD(m_sortingOrder, "back"), FIELD(m_front, "front"))
    class End; // ends the clip in the draw order
    void OnEnable() override;
    void OnDisable() override;

    Vec2 m_size{1, 1}; // in local units
    int m_front = 1;
};

// Keeps the order range of the mask on its node just wide enough for its sprites.
class SpriteRendererMaskHelper final : public Component {
public:
    void Refresh();                                                // after their orders have changed
    static void Refresh(SpriteMask& mask, Ref<SpriteRenderer> sr); // widens the range for one more sprite

private:
    COMPONENT(SpriteRendererMaskHelper, Component, FIELD(m_spriteRenderer, "sprite"),
              FIELD(m_spriteRenderers, "sprites"))
    Ref<SpriteRenderer> m_spriteRenderer;
    std::vector<Ref<SpriteRenderer>> m_spriteRenderers;
};

} // namespace fernhill
