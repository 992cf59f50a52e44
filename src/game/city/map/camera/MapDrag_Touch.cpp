#include "game/city/map/camera/MapDrag.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Collider.h"
#include "framework/states/StateUI.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/visibility/MapRenderUnit.h"

namespace fernhill {

namespace {

constexpr float LongTapStart = 0.1f, LongTapTime = 1; // seconds
constexpr float VelocitySmoothing = 0.6f;             // share of the newest frame; pointers report unevenly
constexpr float SlowestGlide = 40;                    // map units a second
constexpr float WheelTime = 0.18f;                    // that a step of the wheel takes

bool IsOnMap(const Finger& finger)
{
    return !finger.beganOverInterface && finger.phase != Finger::Phase::Ended &&
           finger.phase != Finger::Phase::Cancelled;
}

} // namespace

void MapDrag::OnStart()
{
    Input& input = TouchRouter::Of(GetWorld())->GetInput();
    m_input.push_back(input.OnFingerDown.Subscribe({*this, [this](const Finger& finger) { OnTouchDown(finger); }}));
    m_input.push_back(input.OnFingerUpdate.Subscribe({*this, [this](const Finger& finger) { OnTouchMove(finger); }}));
    m_input.push_back(input.OnFingerUp.Subscribe({*this, [this](const Finger& finger) { OnTouchUp(finger); }}));
    m_input.push_back(input.OnZoom.Subscribe(
        {*this, [this](float factor, Vec2 centre) {
             if (m_touch)
                 return OnPinch(factor, centre);
             // A wheel's steps are coarse: each eases in, and adds to those before.
             const auto zoomOn = [this, factor, centre, done = 0.f](float now) mutable {
                 OnPinch(std::pow(factor, now - std::exchange(done, now)), centre);
             };
             Tween::Value(*this, [] { return 0.f; }, zoomOn, 1, WheelTime).SetEase(Ease::OutQuad);
         }}));
}

bool MapDrag::TakesInput() const
{
    return MapGlobal::MapEnable && IsActiveAndEnabled();
}

void MapDrag::OnTouchDown(const Finger& finger)
{
    if (!TakesInput() || finger.beganOverInterface)
        return;
    StopMoving();
    if (!m_touch)
        m_touch = Touch{.finger = finger.index, .startPos = finger.position, .window = Windows().CurrentPop()};
    // Also with the finger that an earlier pinch has left on the map.
    if (std::ranges::count_if(TouchRouter::Of(GetWorld())->GetInput().Fingers(), IsOnMap) < 2)
        return;
    m_touch->isPinch = true;
    CancelLongTap();
}

void MapDrag::OnTouchMove(const Finger& finger)
{
    if (!m_touch || finger.index != m_touch->finger || !finger.moved || m_touch->isPinch || !TakesInput())
        return;
    CancelLongTap();
    const bool begins = !std::exchange(m_touch->isSwipe, true);
    const float screenRate = 2 * GetMapCameraSize() / GetWorld().ScreenSize().y; // the ground stays under the finger
    SetPosition(Position() - (begins ? finger.position - finger.start : finger.delta) * screenRate);

    const float seconds = GetWorld().Time().UnscaledDelta();
    const bool isLifted = finger.phase == Finger::Phase::Ended && finger.delta == Vec2();
    if (seconds > 0 && !isLifted)
        m_touch->velocity =
            Lerp(m_touch->velocity, finger.delta * (screenRate / seconds), begins ? 1 : VelocitySmoothing);
}

void MapDrag::OnTouchUp(const Finger& finger)
{
    if (!m_touch || finger.index != m_touch->finger)
        return;
    const Touch touch = *std::exchange(m_touch, {});
    MapGlobal::HideBuildingUpgrade();
    if (!TakesInput() || touch.isPinch || finger.phase == Finger::Phase::Cancelled)
        return;
    if (touch.velocity.Length() >= SlowestGlide)
        m_glide.Start(touch.velocity);
    if (const Ref<PressableObject> pressed = touch.isSwipe ? nullptr : PressableAt(finger.position))
        pressed->PlayPressAnim();
}

// The point under the fingers or the pointer stays where it is.
void MapDrag::OnPinch(float factor, Vec2 centre)
{
    if (!TakesInput() || m_isZoomLocked || m_zoomTween.IsRunning())
        return;
    const Vec2 before = _mapCamera->ScreenToWorld(centre);
    ChangeZoom(zoom / factor - zoom);
    SetPosition(Position() + before - Vec2(_mapCamera->ScreenToWorld(centre)));
}

void MapDrag::CancelLongTap()
{
    if (!std::exchange(m_touch->isLongTapCancled, true))
        MapGlobal::HideBuildingUpgrade();
}

void MapDrag::TimeLongTap(float seconds)
{
    if (!m_touch || m_touch->isLongTapCancled)
        return;
    if (!TakesInput() || Windows().CurrentPop() != m_touch->window) // it would replace one that has opened meanwhile
        return CancelLongTap();
    const float before = std::exchange(m_touch->time, m_touch->time + seconds);
    const bool starts = before <= LongTapStart && m_touch->time > LongTapStart, fires = m_touch->time > LongTapTime;
    const Ref<PressableObject> pressed = starts || fires ? PressableAt(m_touch->startPos) : nullptr;
    if (pressed && starts)
        pressed->OnLongTapStart(m_touch->startPos);
    if (!pressed || !fires)
        return;
    m_touch.reset(); // lifting the finger is no tap any more
    pressed->OnLongTap();
}

Ref<PressableObject> MapDrag::PressableAt(Vec2 screen) const
{
    Ref<PressableObject> front;
    if (Canvas::At(GetWorld(), screen))
        return front;
    for (const Ref<Collider>& collider : Collider::At(GetWorld(), _mapCamera->ScreenToWorld(screen))) {
        const Ref<PressableObject> object = collider->GetNode().Get<PressableObject>();
        if (object && (!front || object->SortingOrder() > front->SortingOrder()))
            front = object;
    }
    return front;
}

} // namespace fernhill
