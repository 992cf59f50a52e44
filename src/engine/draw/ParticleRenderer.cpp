/*
 * Draws the living particles of a node, each as a rotated sprite with an optional ribbon behind
 * it. Draw first calls LookUp, which keeps the plan's sprites and material until the plan or the
 * sprite library changes. DrawTrail reads the same cached plan and material, so it may only run
 * after that. Particles are placed in the space of their node's Particles, trails in a trail space
 * of their own, and both reach the screen through the painter.
 */
#include "engine/draw/ParticleRenderer.h"

#include <numbers>

namespace fernhill::engine {

// Looks the pictures up again after atlases were loaded or unloaded. One that is missing now keeps its old picture.
void ParticleRenderer::LookUp(std::shared_ptr<const ParticlePlan> plan)
{
    if (m_plan == plan && m_library == SpriteLibrary::Changes())
        return;
    // Only another plan empties the slots. This has to be compared before the plan is moved into
    // the member.
    if (m_plan != plan)
        m_frames.assign(plan->frames.size(), nullptr);
    m_plan = std::move(plan);
    m_library = SpriteLibrary::Changes();
    for (size_t i = 0; i < m_frames.size(); ++i) {
        if (const Sprite found = SpriteLibrary::Find(m_plan->frames[i]))
            m_frames[i] = found;
    }
    m_material = m_plan->material.empty() ? nullptr : Material::Create(m_plan->material);
}

void ParticleRenderer::Draw(Painter& painter, float alpha)
{
    const Ref<Particles> particles = GetNode().Get<Particles>();
    if (!particles || !particles->Plan() || particles->Living().empty())
        return;
    LookUp(particles->Plan());

    const Matrix space = particles->Space();
    const std::vector<Particles::Particle>& living = particles->Living();
    for (size_t i = 0; i < living.size(); ++i) {
        const Particles::Particle& particle = living[i];
        const Color color = particle.color.WithAlpha(particle.color.a * alpha);
        // A frame outside the plan's list, or one whose picture was never found, gives null; such
        // a particle can still have a trail.
        const SpriteData* const sprite =
            size_t(particle.frame) < m_frames.size() ? m_frames[size_t(particle.frame)].get() : nullptr;
        // Drawn before the particle, so that its picture covers the start of the ribbon, and
        // before the check below, as a ribbon needs no picture.
        if (m_plan->trail > 0)
            DrawTrail(painter, *particles, i, sprite, color);
        // The width divides in the height's formula below.
        if (!sprite || sprite->size.x <= 0)
            continue;
        // The transform that a rotated and scaled child node would have.
        Matrix place = space;
        const double angle = particle.angle * (std::numbers::pi / 180), cos = std::cos(angle), sin = std::sin(angle);
        for (int row = 0; row < 3; ++row) {
            const double x = space.m[row][0], y = space.m[row][1];
            // The axes are read from the unrotated space while the copy is written, so the
            // position isn't rotated along. At 90 degrees the x axis becomes the old y axis, and
            // the y axis the old x axis reversed.
            place.t[row] += x * particle.position.x + y * particle.position.y + space.m[row][2] * particle.position.z;
            place.m[row][0] = x * cos + y * sin;
            place.m[row][1] = y * cos - x * sin;
        }
        const float width = particle.size, height = width * sprite->size.y / sprite->size.x;
        // The box is shifted so that the pivot lies on the particle's position: size 2, a sprite
        // of 100 by 50 and a pivot in the middle give -1, -0.5, 2, 1.
        painter.DrawWhole(*sprite, place, {-sprite->pivot.x * width, -sprite->pivot.y * height, width, height}, color,
                          m_material.get());
    }
}

// A ribbon that grows thinner and fades towards its end.
void ParticleRenderer::DrawTrail(Painter& painter, const Particles& particles, size_t index, const SpriteData* sprite,
                                 Color tint) const
{
    constexpr int points = Particles::TrailPoints;
    const std::span<const Vec3> trail = particles.Trail(index);
    // No ribbon until the trail has all its points.
    if (trail.size() < size_t(points))
        return;
    const Particles::Particle& particle = particles.Living()[index];
    const Matrix& space = particles.TrailSpace();
    // The particle's width counts in its own space, which may be scaled differently.
    const Matrix own = particles.Space();
    // Compares the lengths of both x axes; the lower bound avoids a division by zero for a space
    // scaled to nothing.
    const double scale =
        std::hypot(own.m[0][0], own.m[1][0]) / std::max(std::hypot(space.m[0][0], space.m[1][0]), 1e-9);
    const float half = float(particle.size * m_plan->trailWidth * scale) / 2;

    // The ribbon takes the picture's middle column from the middle to its edge; without a picture it is plain.
    const Texture* const texture = sprite && !sprite->texture->IsLost() ? sprite->texture.get() : nullptr;
    const auto uv = [&](float across) -> Vec2 {
        if (!texture)
            return {};
        const Box& area = sprite->area;
        // All points take the same two places in the picture's middle row, so it isn't repeated
        // along the ribbon.
        return {(area.x + area.width * across) / float(texture->Width()),
                (area.y + area.height / 2) / float(texture->Height())};
    };
    Vertex corners[points * 2];
    uint16_t indices[(points - 1) * 6];
    for (int i = 0; i < points; ++i) {
        // From the next point to the previous one; the first and the last point stand in for the
        // neighbour they lack.
        const Vec2 way = Vec2(trail[size_t(std::max(i - 1, 0))]) - Vec2(trail[size_t(std::min(i + 1, points - 1))]);
        // With five points the share goes 1, 0.75, 0.5, 0.25, 0 and scales both width and alpha.
        const float length = way.Length(), share = 1 - float(i) / (points - 1);
        // At right angles to the way. Points that coincide have no direction and get no width.
        const Vec2 side = length > 0 ? Vec2{-way.y, way.x} * (half * share / length) : Vec2();
        const Color color = tint.WithAlpha(tint.a * share);
        corners[i * 2] = {Vec2(trail[size_t(i)]) + side, uv(0.1f), color};
        corners[i * 2 + 1] = {Vec2(trail[size_t(i)]) - side, uv(0.9f), color};
        if (i + 1 == points)
            break;
        const uint16_t first = uint16_t(i * 2);
        // The two triangles share their long edge in the order that Painter::Triangles joins into
        // one quad.
        const uint16_t piece[] = {first, uint16_t(first + 1), uint16_t(first + 3),
                                  first, uint16_t(first + 3), uint16_t(first + 2)};
        std::copy_n(piece, 6, indices + i * 6);
    }
    painter.Triangles(texture, space, corners, indices, m_material.get());
}

} // namespace fernhill::engine
