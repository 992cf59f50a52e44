#pragma once

#include "engine/base/records/MathFields.h"
#include "engine/scene/Component.h"

namespace fernhill::engine {

// A shape that can be touched in the world, whatever is drawn there.
class Collider : public Component {
public:
    virtual bool Contains(Vec2 world) const = 0;

    // All active ones at a point of the world, in the order of the tree.
    static std::vector<Ref<Collider>> At(const World& world, Vec2 point);

private:
    COMPONENT(Collider, Component)
};

// Sizes are in the node's local space.
class BoxCollider final : public Collider {
public:
    Vec2 Size() const { return m_size; }
    void SetSize(Vec2 size) { m_size = size; }
    Vec2 Offset() const { return m_offset; } // of its middle
    void SetOffset(Vec2 offset) { m_offset = offset; }
    bool Contains(Vec2 world) const override;

private:
    COMPONENT(BoxCollider, Collider, FIELD(m_size, "size"), FIELD(m_offset, "offset"))
    Vec2 m_size{1, 1}, m_offset;
};

class PolygonCollider final : public Collider {
public:
    void SetPoints(std::vector<Vec2> points) { m_points = std::move(points); }
    bool Contains(Vec2 world) const override;

private:
    COMPONENT(PolygonCollider, Collider, FIELD(m_points, "points"))
    std::vector<Vec2> m_points;
};

} // namespace fernhill::engine
