#include "game/city/map/camera/MapBound.h"

#include "game/city/missions/MissionManager.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

Vec2 MapLinePrograming::Confine(Vec2 camera, Vec2 halfView) const
{
    const Vec2 start = GetNode().Position(), along = point ? Vec2(point->Position()) - start : Vec2();
    if (along.x == 0)
        return camera;
    const Vec2 side{checkPoint % 2 == 0 ? -1.f : 1.f, checkPoint < 2 ? 1.f : -1.f};
    const Vec2 corner = camera + halfView * side - start;
    const float k = along.y / along.x, above = corner.y - k * corner.x;
    return above * side.y > 0 ? camera - Vec2{-k, 1} * (above / (1 + k * k)) : camera;
}

void MapBound::RefreshCurBoundInfo()
{
    if (boundByChapter.empty())
        return;
    const int chapter = std::clamp(MissionManager::Instance->DisplayCurrentChapter(), 1, int(boundByChapter.size()));
    curBoundInfo = boundByChapter[size_t(chapter - 1)];
}

Vec2 MapBound::Confine(Vec2 camera, Vec2 halfView) const
{
    if (!curBoundInfo)
        return camera;
    for (const Ref<MapLinePrograming>& line : curBoundInfo->lineProgrammings)
        camera = line->Confine(camera, halfView);
    // No house stays below the buttons, which cover so many screen units at either side.
    const float buttons = ScreenAdaption::Instance->IsWide() ? 390 : 180;
    const float covered = buttons * 2 * halfView.y / ScreenAdaption::Instance->Height();
    Vec2 room = curBoundInfo->size / 2 - halfView + Vec2{covered, 0};
    room.x = std::max(room.x, 0.f); // a window wider than the map shows it in the middle
    const Vec2 low = curBoundInfo->center - room, high = curBoundInfo->center + room;
    return {std::clamp(camera.x, low.x, high.x), std::max(std::min(camera.y, high.y), low.y)};
}

} // namespace fernhill
