/*
 * Finds the colliders under a point by asking each running one whether it contains it. The shapes
 * bring the world point into their node's local space first, so their own tests need no regard for
 * how the node is placed.
 */
#include "engine/scene/Collider.h"

#include "engine/scene/World.h"

namespace fernhill::engine {

std::vector<Ref<Collider>> Collider::At(const World& world, Vec2 point)
{
    std::vector<Ref<Collider>> found = world.FindComponents<Collider>();
    std::erase_if(found, [&](const Ref<Collider>& collider) {
        return !collider->IsActiveAndEnabled() || !collider->Contains(point);
    });
    return found;
}

bool BoxCollider::Contains(Vec2 world) const
{
    const Vec2 from = Vec2(GetNode().ToLocal(world)) - m_offset;
    return std::abs(from.x) <= m_size.x / 2 && std::abs(from.y) <= m_size.y / 2;
}

// A line from the point to the right crosses the outline an odd number of times.
bool PolygonCollider::Contains(Vec2 world) const
{
    const Vec2 point = GetNode().ToLocal(world);
    bool inside = false;
    for (size_t i = 0; i < m_points.size(); ++i) {
        const Vec2 a = m_points[i], b = m_points[(i + 1) % m_points.size()];
        // A level edge fails the first test, so the division never meets b.y equal to a.y.
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
            inside = !inside;
    }
    return inside;
}

} // namespace fernhill::engine
