#include "game/city/map/camera/MapDrag.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapBound.h"
#include "game/city/map/ground/MapBottomRTT.h"
#include "game/city/map/visibility/DynamicLoadManager.h"
#include "game/city/map/visibility/MapTree.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/tables/MapTables.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

const GameNewMapSettingData& Settings()
{
    return *GameNewMapSettingData::Instance;
}

} // namespace

void MapDrag::Init()
{
    _mapCamera = MapGlobal::MapCamera;
    zoom = MapGlobal::lastMapZoom * UsualZoom() * Settings().m_nMapCameraZoomFirstValue /
           Settings().m_nMapCameraZoomDefaule;
    UpdateZoom();
    RefreshMapBound();
}

void MapDrag::OnDisable()
{
    m_touch.reset();
    StopMoving();
}

void MapDrag::OnUpdate()
{
    const float seconds = GetWorld().Time().Delta();
    TimeLongTap(seconds);
    if (m_glide.IsRunning())
        SetPosition(Position() - m_glide.Advance(seconds));
}

// After scripts and tweens have moved the camera.
void MapDrag::OnLateUpdate()
{
    if (!_mapCamera)
        return;
    if (!m_moveTween.IsRunning())
        SetPosition(Confine(Position(), HalfView()));
    UpdateView();
    DynamicLoadManager::Instance->SetUnloadEnable(!m_touch && !m_glide.IsRunning() && !storyMode);
}

void MapDrag::UpdateView()
{
    const Vec2 position = Position();
    if (MapGlobal::MapBottom) {
        MapGlobal::MapBottom->SetEnable(IsPlayingDynamicBuildAnim());
        MapGlobal::MapBottom->UpdateCameraPos(position);
    }
    MapGlobal::treeRoot->UpdateCamera(position, HalfView());
    DynamicLoadManager::Instance->UpdateDynamicLoad();
    PeopleHub::Instance->ClipRoles();
}

// ---- Zoom

float MapDrag::UsualZoom()
{
    return ScreenAdaption::Instance->Height() / ScreenAdaption::Instance->GameHeight;
}

void MapDrag::UpdateZoom()
{
    _mapCamera->SetHalfHeight(zoom * Settings().m_nMapCameraZoomDefaule);
}

bool MapDrag::ChangeZoom(float z)
{
    const GameNewMapSettingData& sizes = Settings();
    const float largest = farthest > 0 ? farthest : sizes.m_nMapCameraZoomMax;
    const float wanted = zoom + z;
    m_zoomTween.Kill();
    zoom = std::clamp(wanted, sizes.m_nMapCameraZoomMin / sizes.m_nMapCameraZoomDefaule,
                      largest / sizes.m_nMapCameraZoomDefaule);
    UpdateZoom();
    return zoom != wanted;
}

void MapDrag::ZoomTo(float size, float time, Completion done)
{
    const auto set = [this](float now) {
        zoom = now / Settings().m_nMapCameraZoomDefaule;
        UpdateZoom();
    };
    m_zoomTween.Kill();
    if (time <= 0) {
        set(size);
        return done();
    }
    m_zoomGoal = size;
    m_zoomTween = Tween::Value(*this, [this] { return GetMapCameraSize(); }, set, size, time);
    m_zoomTween.SetEase(Ease::InOutSine).OnComplete(std::move(done));
}

float MapDrag::GetZoomDelta() const
{
    return GetMapCameraSize() / Settings().m_nMapCameraZoomDefaule;
}

// ---- Place

Vec2 MapDrag::Position() const
{
    return _mapCamera->GetNode().Position();
}

void MapDrag::SetPosition(Vec2 position)
{
    Node& camera = _mapCamera->GetNode();
    if (position != Position())
        camera.SetPosition({position, camera.Position().z});
}

Vec2 MapDrag::HalfView() const
{
    return Vec2{_mapCamera->Aspect(), 1} * GetMapCameraSize();
}

Vec2 MapDrag::Confine(Vec2 camera, Vec2 halfView) const
{
    return storyMode || ignorEdge ? camera : mapBound->Confine(camera, halfView);
}

void MapDrag::SetStoryMode(bool b)
{
    constexpr float ReturnTime = 0.4f;
    const bool hasEnded = std::exchange(storyMode, b) && !b;
    StopMoving();
    if (hasEnded) // a script may have left the camera outside the bounds
        MoveTo(Position(), ReturnTime);
}

void MapDrag::SetIgnoresEdge(bool ignores, float returnTime)
{
    if (std::exchange(ignorEdge, ignores) && !ignores && !storyMode)
        MoveTo(Position(), returnTime);
}

void MapDrag::SetCameraCenter(Vec2 center)
{
    StopMoving();
    SetPosition(Confine(-center, HalfView()));
    UpdateView();
    DynamicLoadManager::LoadVisibleDynamicObject();
}

void MapDrag::MoveTo(Vec2 point, float seconds, Completion done)
{
    StopMoving();
    const Vec2 comingView = HalfView() * (ComingCameraSize() / GetMapCameraSize()); // a nearer one gets further out
    const Vec2 target = Confine(point, comingView);
    if (seconds <= 0 || target == Position()) {
        SetPosition(target);
        return done();
    }
    Node& camera = _mapCamera->GetNode();
    m_moveTween = Tween::MoveLocal(camera, {target, camera.Position().z}, seconds);
    m_moveTween.SetEase(Ease::InOutSine).OnComplete(std::move(done));
}

void MapDrag::UpdateToCurrentCamera()
{
    StopMoving();
}

void MapDrag::StopMoving()
{
    m_glide.Stop();
    m_moveTween.Kill();
}

void MapDrag::RefreshMapBound()
{
    mapBound->RefreshCurBoundInfo();
}

bool MapDrag::IsNearScreen(Vec3 world) const
{
    constexpr float Reach = 1.5f; // halves of the screen from its middle
    const Vec2 away = world - _mapCamera->GetNode().WorldPosition(), most = HalfView() * Reach;
    return std::abs(away.x) <= most.x && std::abs(away.y) <= most.y;
}

void MapDrag::ClickDynamicBuild(float sec)
{
    rttCameraRefreshTillTime = std::max(rttCameraRefreshTillTime, GetWorld().Time().UnscaledTime() + sec);
}

bool MapDrag::IsPlayingDynamicBuildAnim() const
{
    return GetWorld().Time().UnscaledTime() < rttCameraRefreshTillTime;
}

} // namespace fernhill
