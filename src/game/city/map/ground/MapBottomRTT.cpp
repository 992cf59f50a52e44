#include "game/city/map/ground/MapBottomRTT.h"

#include "framework/platform/DeviceInfo.h"
#include "game/city/map/MapGlobal.h"

namespace fernhill {

namespace {

constexpr float LargestSide = 4096; // pixels that every device can do

// How much larger than the screen the texture is.
float Factor()
{
    return DeviceInfo::Instance->Memory == DeviceInfo::MemoryLevel::Low ? 1.3f : 1.4f;
}

} // namespace

Vec2 MapBottomRTT::CalcSize() const
{
    const Vec2 wanted = GetWorld().ScreenSize() * Factor();
    const float share = std::min(1.f, LargestSide / std::max({wanted.x, wanted.y, 1.f}));
    return {std::max(std::floor(wanted.x * share), 1.f), std::max(std::floor(wanted.y * share), 1.f)};
}

void MapBottomRTT::CreateRenderTexture(Vec2 size)
{
    renderTexture = RenderTexture::Create(int(size.x), int(size.y));
    bottomCamera->SetTarget(*renderTexture, false);
    bottomCamera->SetEnabled(true);
    bottomSprite->SetSprite(std::make_shared<const SpriteData>(
        SpriteData{.name = "MapBottomRTT", .texture = renderTexture, .area = {0, 0, size.x, size.y}, .size = size}));
    m_isStale = true;
}

void MapBottomRTT::ReleaseRenderTexture()
{
    if (bottomCamera)
        bottomCamera->SetEnabled(false);
    if (bottomSprite)
        bottomSprite->SetSprite(Sprite());
    renderTexture.reset();
}

void MapBottomRTT::UpdateCameraPos(Vec2 pos, Vec2 speed)
{
    if (const Vec2 size = CalcSize(); !renderTexture || bottomCamera->TargetSize() != size)
        CreateRenderTexture(size);

    const float viewSize = MapGlobal::MapCamera->HalfHeight();
    const Vec2 halfView = Vec2{MapGlobal::MapCamera->Aspect(), 1} * viewSize;
    const Vec2 offset = pos - m_centre, range = m_halfCovered - halfView;
    const bool hasLeft = std::abs(offset.x) > range.x || std::abs(offset.y) > range.y;
    const bool hasZoomed = std::exchange(m_lastSize, viewSize) == viewSize && viewSize != m_drawnSize;
    if (std::exchange(m_isStale, false) || m_isAlwaysDrawn || hasLeft || hasZoomed)
        Redraw(pos, speed, halfView);
}

// Most of the margin lies ahead of the motion.
void MapBottomRTT::Redraw(Vec2 pos, Vec2 speed, Vec2 halfView)
{
    constexpr float ShareAhead = 0.8f;
    const Vec2 direction = speed == Vec2() ? Vec2() : speed / speed.Length();
    m_drawnSize = halfView.y;
    m_halfCovered = Vec2{bottomCamera->Aspect(), 1} * (halfView.y * Factor());
    m_centre = pos + (m_halfCovered - halfView) * direction * ShareAhead;

    bottomCamera->SetHalfHeight(m_halfCovered.y);
    bottomCamera->GetNode().SetPosition(m_centre);
    bottomCamera->RenderOnce();
    Node& shown = bottomSprite->GetNode();
    shown.SetPosition(m_centre);
    shown.SetScale(2 * m_halfCovered.y / (float(renderTexture->Height()) * SpriteRenderer::UnitsPerPixel));
}

} // namespace fernhill
