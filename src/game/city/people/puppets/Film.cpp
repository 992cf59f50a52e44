/*
 * Films a camera's picture into a texture about as large as it appears on the map, and wraps that
 * as a sprite. Fit comes first, because Shoot draws with the camera that Fit remembers. Release
 * drops the sprite, so the next Fit makes a new one.
 */
#include "game/city/people/puppets/Film.h"

#include "engine/draw/Painter.h"
#include "game/city/map/MapGlobal.h"

#include <cmath>

namespace fernhill {

namespace {

// Between 1.4 and 2 texture pixels a screen pixel: sharp while it moves, and within what linear filtering can
// shrink.
float NeededHeight(const Camera& camera)
{
    const Camera& map = *MapGlobal::MapCamera;
    const float onScreen = map.TargetSize().y * camera.HalfHeight() / Film::PixelsPerMapUnit / map.HalfHeight();
    // Rounds down to a half power of two, then doubles: 100 pixels give 2^6.5 * 2, about 181, as
    // does everything from 91 to 127. Small changes of zoom thus keep the texture.
    return std::exp2(std::floor(2 * std::log2(std::max(onScreen, 1.f))) / 2 + 1);
}

} // namespace

bool Film::Fit(Camera& camera, Vec2 largestSize, const std::string& name)
{
    const Vec2 wanted = largestSize * std::min(1.f, NeededHeight(camera) / largestSize.y);
    const int width = int(wanted.x), height = int(wanted.y);
    if (m_sprite && m_sprite->texture->Height() == height)
        return false;

    const std::shared_ptr<RenderTexture> texture = RenderTexture::Create(width, height);
    m_camera = camera;
    camera.SetTarget(*texture, false);
    camera.RenderOnce();
    const Vec2 seen = Vec2{camera.Aspect(), 1} * (2 * camera.HalfHeight());
    // The pivot is the origin from which the camera's position is measured: a camera 100 above it
    // that sees a height of 400 gives 0.5 - 100 / 400 = 0.25.
    const Vec2 feet = -Vec2(camera.GetNode().Position());
    m_sprite =
        std::make_shared<const SpriteData>(SpriteData{.name = name,
                                                      .texture = texture,
                                                      .area = {0, 0, float(width), float(height)},
                                                      .size = seen,
                                                      .pivot = {0.5f + feet.x / seen.x, 0.5f + feet.y / seen.y}});
    return true;
}

void Film::Shoot(bool isNeededEachFrame) const
{
    if (isNeededEachFrame || m_camera->GetWorld().Time().FrameCount() % 2 == 0)
        m_camera->RenderOnce();
}

void Film::Release()
{
    if (m_camera)
        m_camera->SetEnabled(false); // without a target it would draw into the window
    m_sprite.reset();
}

} // namespace fernhill
