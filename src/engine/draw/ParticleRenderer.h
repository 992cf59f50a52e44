#pragma once

#include "engine/draw/Painter.h"
#include "engine/scene/Particles.h"

namespace fernhill::engine {

// Draws the particles of its node. Added automatically; a layout names it to give it a sorting order.
// Inside a canvas they are drawn in tree order, unless they are in a sorting group.
class ParticleRenderer final : public Drawable {
public:
    void Draw(Painter& painter) override { Draw(painter, 1); }
    void Draw(Painter& painter, float alpha);

    bool IsInCanvas() const { return m_isInCanvas; }
    void SetInCanvas(bool is) { m_isInCanvas = is; }

private:
    COMPONENT(ParticleRenderer, Component, FIELD(m_sortingOrder, "order"))
    void OnEnable() override { GetWorld().ChildrenChanged(GetNode()); }
    void OnDisable() override { GetWorld().ChildrenChanged(GetNode()); }
    void LookUp(std::shared_ptr<const ParticlePlan> plan);
    void DrawTrail(Painter& painter, const Particles& particles, size_t index, const SpriteData* sprite,
                   Color tint) const;

    std::shared_ptr<const ParticlePlan> m_plan; // the plan whose sprites are cached
    uint64_t m_library = 0;                     // SpriteLibrary::Changes() at that time
    std::vector<Sprite> m_frames;
    std::shared_ptr<Material> m_material;
    bool m_isInCanvas = false;
};

} // namespace fernhill::engine
