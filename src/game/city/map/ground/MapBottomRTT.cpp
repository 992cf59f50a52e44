/*
 * Keeps a picture of the ground in step with the map camera. UpdateCameraPos makes the texture
 * when none fits, then leaves the picture alone, lets Follow shift it or lets Redraw start over.
 * Both end in Film, which aims the ground camera and places the sprite. m_centre and m_halfCovered
 * describe what the texture holds, so they must change together with its contents.
 */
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
    // A wanted 8192 by 4096 is halved to 4096 by 2048. The 1 in the divisor prevents a division by
    // zero for an empty screen.
    const float share = std::min(1.f, LargestSide / std::max({wanted.x, wanted.y, 1.f}));
    return {std::max(std::floor(wanted.x * share), 1.f), std::max(std::floor(wanted.y * share), 1.f)};
}

void MapBottomRTT::CreateRenderTexture(Vec2 size)
{
    renderTexture = RenderTexture::Create(int(size.x), int(size.y), true);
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

void MapBottomRTT::UpdateCameraPos(Vec2 pos)
{
    if (const Vec2 size = CalcSize(); !renderTexture || bottomCamera->TargetSize() != size)
        CreateRenderTexture(size);

    const float viewSize = MapGlobal::MapCamera->HalfHeight();
    // How far the view may stray: drawn with factor 1.4 at half height 100, the texture reaches
    // 140 and leaves 40. Zooming out to 150 makes this negative, which forces a redraw even during
    // the zoom.
    const Vec2 offset = pos - m_centre, range = m_halfCovered - Vec2{MapGlobal::MapCamera->Aspect(), 1} * viewSize;
    const bool hasLeftSide = std::abs(offset.x) > range.x, hasLeftHeight = std::abs(offset.y) > range.y;
    // True only once the zoom has rested for a frame, so a running zoom doesn't redraw each time.
    const bool hasZoomed = std::exchange(m_lastSize, viewSize) == viewSize && viewSize != m_drawnSize;
    if (std::exchange(m_isStale, false) || m_isAlwaysDrawn || hasZoomed || (hasLeftSide && hasLeftHeight) ||
        ((hasLeftSide || hasLeftHeight) && !Follow(offset, hasLeftHeight)))
        Redraw(pos);
}

void MapBottomRTT::Redraw(Vec2 pos)
{
    const Vec2 size{float(renderTexture->Width()), float(renderTexture->Height())};
    m_drawnSize = MapGlobal::MapCamera->HalfHeight();
    m_halfCovered = Vec2{size.x / size.y, 1} * (m_drawnSize * Factor());
    m_centre = pos;
    Film({0, 0, 1, 1});
    bottomSprite->GetNode().SetScale(2 * m_halfCovered.y / (size.y * SpriteRenderer::UnitsPerPixel));
}

// Keeps what is drawn, by whole pixels. False when that isn't possible or leaves little.
bool MapBottomRTT::Follow(Vec2 offset, bool isUpright)
{
    constexpr float MostNew = 0.5f;
    const float pixel = 2 * m_halfCovered.y / float(renderTexture->Height());
    const int length = isUpright ? renderTexture->Height() : renderTexture->Width();
    const int way = int(std::lround((isUpright ? offset.y : offset.x) / pixel));
    const float share = std::abs(float(way)) / float(length);
    // Shift comes last because it changes the texture: a refusal by the other tests must leave it
    // untouched.
    if (share > MostNew || bottomCamera->IsWaiting() ||
        !renderTexture->Shift(isUpright ? 0 : -way, isUpright ? way : 0))
        return false;

    // Moving up by 200 of 1000 pixels gives share 0.2 and start 0.8, the top fifth. Moving down or
    // left, the strip starts at 0.
    const float start = way > 0 ? 1 - share : 0;
    // Moves by the rounded way, so the centre matches the shifted pixels and the remainder stays
    // in the next offset.
    m_centre += (isUpright ? Vec2{0, 1} : Vec2{1, 0}) * (float(way) * pixel);
    Film(isUpright ? Box{0, start, 1, share} : Box{start, 0, share, 1});
    return true;
}

// Draws a part of the texture, in shares of it from the lower left corner.
void MapBottomRTT::Film(Box part)
{
    bottomCamera->SetViewport(part);
    bottomCamera->SetHalfHeight(m_halfCovered.y * part.height);
    // For a top fifth, the part's centre 0.9 becomes 0.8: the camera stands 0.8 of the half height
    // above m_centre.
    bottomCamera->GetNode().SetPosition(m_centre + m_halfCovered * (part.Center() * 2 - Vec2{1, 1}));
    bottomCamera->RenderOnce();
    bottomSprite->GetNode().SetPosition(m_centre);
}

} // namespace fernhill
