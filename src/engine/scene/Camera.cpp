/*
 * Keeps a world's cameras in a sorted list, holds their view settings, and converts points between
 * screen and world. Enlist and Leave maintain the list that All and Main read. Both conversions
 * rest on Region, the viewport's part of the target texture or else of the screen.
 */
#include "engine/scene/Camera.h"

#include "engine/scene/World.h"

namespace fernhill::engine {

namespace {
// Counts the cameras of all worlds, to settle the order among equals.
int s_arrivals = 0;
}

void Camera::OnFieldsRead()
{
    if (m_sees.empty())
        return;
    m_layerMask = 0;
    // Each name sets one bit: indices 0 and 3 give the mask 9. The names are used up, so a later
    // reading without names keeps the mask.
    for (const std::string& layer : std::exchange(m_sees, {}))
        m_layerMask |= 1u << GetWorld().LayerIndex(layer);
}

void Camera::OnCreate()
{
    m_arrival = ++s_arrivals;
}

void Camera::Enlist()
{
    std::vector<Ref<Camera>>& cameras = GetWorld().m_cameras;
    const auto before = [](const Ref<Camera>& camera, const Camera& other) {
        // By order, then by arrival. A camera switched off and on thus returns to its old place
        // among those of equal order.
        return std::pair(camera->m_order, camera->m_arrival) < std::pair(other.m_order, other.m_arrival);
    };
    cameras.insert(std::lower_bound(cameras.begin(), cameras.end(), *this, before), *this);
    Touch();
}

void Camera::Leave()
{
    std::erase(GetWorld().m_cameras, Ref<Camera>(this));
    Touch();
}

void Camera::SetOrder(int order)
{
    if (order == m_order)
        return;
    // Taken out before m_order changes, because the search in Enlist needs a sorted list.
    const bool listed = IsActiveAndEnabled();
    if (listed)
        Leave();
    m_order = order;
    if (listed)
        Enlist();
}

void Camera::Touch()
{
    GetWorld().Touch();
}
template void Camera::Change(float&, const float&);
template void Camera::Change(uint32_t&, const uint32_t&);
template void Camera::Change(Box&, const Box&);

void Camera::SetClear(Clear mode, engine::Color color)
{
    Change(m_clear, mode);
    Change(m_clearColor, color);
}

void Camera::SetTarget(Ref<RenderTexture> target, Vec2 size, bool everyFrame)
{
    m_target = target;
    m_targetSize = size;
    m_everyFrame = everyFrame;
    Touch();
}

void Camera::RenderOnce()
{
    m_once = true;
    Touch();
}

bool Camera::TakeTurn()
{
    // The exchange stands first, so a single request is used up even when the camera renders every
    // frame.
    return std::exchange(m_once, false) || m_everyFrame;
}

Vec2 Camera::TargetSize() const
{
    return m_target ? m_targetSize : GetWorld().ScreenSize();
}

Box Camera::Region() const
{
    const Vec2 size = TargetSize();
    // At least one pixel, because a window that is being opened or minimised may have no height.
    return {m_viewport.x * size.x, m_viewport.y * size.y, m_viewport.width * size.x,
            std::max(m_viewport.height * size.y, 1.0f)};
}

float Camera::Aspect() const
{
    const Box region = Region();
    return region.width / region.height;
}

Vec3 Camera::ScreenToWorld(Vec2 screen) const
{
    const Box region = Region();
    // With a half height of 5.4 and 1080 pixels, a pixel is 0.01 units, so 100 pixels right of the
    // centre are 1 unit.
    const double unitsPerPixel = 2.0 * m_halfHeight / region.height;
    // Rotation only: the node's scale must not change the size of a pixel, and its position is
    // added below.
    const Matrix place = Matrix::Of({}, GetNode().WorldAngles(), Vec3::All(1));
    const Matrix& at = GetNode().ToWorld();
    double offset[3];
    place.Apply((screen.x - region.Center().x) * unitsPerPixel, (screen.y - region.Center().y) * unitsPerPixel, 0,
                offset);
    return {float(at.t[0] + offset[0]), float(at.t[1] + offset[1]), 0};
}

Vec2 Camera::WorldToScreen(Vec3 world) const
{
    const Box region = Region();
    const double pixelsPerUnit = region.height / (2.0 * m_halfHeight);
    const Matrix back = Matrix::Of({}, GetNode().WorldAngles(), Vec3::All(1)).Inverse();
    const Matrix& at = GetNode().ToWorld();
    double offset[3];
    back.Apply(world.x - at.t[0], world.y - at.t[1], 0, offset);
    return {float(region.Center().x + offset[0] * pixelsPerUnit), float(region.Center().y + offset[1] * pixelsPerUnit)};
}

// Finds the point that the other camera shows at the same place on the screen, and keeps the
// depth.
Vec3 Camera::ToOther(Vec3 world, const Camera& other) const
{
    const Vec3 there = other.ScreenToWorld(WorldToScreen(world));
    return {there.x, there.y, world.z};
}

const std::vector<Ref<Camera>>& Camera::All(const World& world)
{
    return world.m_cameras;
}

Ref<Camera> Camera::Main(const World& world)
{
    // With several tagged cameras the first in the list's order wins.
    for (const Ref<Camera>& camera : world.m_cameras) {
        if (camera && camera->GetNode().Tag() == "MainCamera")
            return camera;
    }
    return {};
}

} // namespace fernhill::engine
