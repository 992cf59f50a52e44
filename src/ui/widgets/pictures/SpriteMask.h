#pragma once

#include "engine/draw/Painter.h"
#include "framework/Engine.h"

namespace fernhill {

// Cuts pictures of the world to its upright box: those whose sorting order lies between back and front.
class SpriteMask final : public Drawable {
public:
    int BackSortingOrder() const { return SortingOrder(); }
    int FrontSortingOrder() const { return m_front; }
    void SetRange(int back, int front);

    void Draw(Painter& painter) override;

private:
    COMPONENT(SpriteMask, Component, FIELD(m_size, "size"), FIELD(m_sortingOrder, "back"), FIELD(m_front, "front"))
    class End; // stands where the cut ends
    void OnEnable() override;
    void OnDisable() override;

    Vec2 m_size{1, 1}; // the node's own measure
    int m_front = 1;
};

// Keeps the mask beside it just wide enough for the sprites it is to cut.
class SpriteRendererMaskHelper final : public Component {
public:
    void Refresh();                                                // after their orders have changed
    static void Refresh(SpriteMask& mask, Ref<SpriteRenderer> sr); // takes one more in

private:
    COMPONENT(SpriteRendererMaskHelper, Component, FIELD(m_spriteRenderer, "sprite"),
              FIELD(m_spriteRenderers, "sprites"))
    Ref<SpriteRenderer> m_spriteRenderer;
    std::vector<Ref<SpriteRenderer>> m_spriteRenderers;
};

} // namespace fernhill
