/*
 * Advances the drive by one frame per Step: the state's clock runs on, StepState ramps the speed
 * or the zoom and may change the state, then Scroll moves the three layers by the current speed.
 * Enter sets the clock back to 0, so a ramp counts from the start of its state. Wait, ScaleTo and
 * Finish don't scroll.
 */
#include "game/car/windows/CarDrive.h"

#include <algorithm>
#include <cmath>

namespace fernhill {

namespace {

constexpr float TopSpeed = 500, HurriedArrival = 200;
constexpr float ZoomOutTime = 2.5f, StartTime = 1, SpeedUpTime = 3, SlowDownTime = 2, ZoomInTime = 2;
constexpr float StopAt = 0.3f; // of its width: where the destination's panel comes to rest

} // namespace

void CarDrive::Enter(AniState state, float zoom)
{
    m_stateAni = state;
    m_zoom = zoom;
    m_tickAni = 0;
}

void CarDrive::Approach()
{
    Enter(AniState::AniScaleTo, 1);
    // Takes the leftmost panel that starts at least one width in, else the rightmost one. With
    // panels at -100, 583 and 1266 and a width of 683, 583 is too near, so 1266 is taken.
    m_nImageIndexScene = int(std::ranges::max_element(scene.x) - scene.x.begin());
    for (int i = 0; i < Panels; ++i) {
        const float x = scene.x[size_t(i)];
        if (x >= scene.width && x < scene.x[size_t(m_nImageIndexScene)])
            m_nImageIndexScene = i;
    }
}

bool CarDrive::IsChangingSpeed() const
{
    return m_stateAni == AniState::ScaleTo || m_stateAni == AniState::Start || IsSpeeding();
}

CarDrive::Event CarDrive::Step(float seconds, bool isBack)
{
    m_tickAni += seconds;
    const Event event = StepState(isBack);
    if (m_stateAni == AniState::Wait || m_stateAni == AniState::ScaleTo || m_stateAni == AniState::Finish)
        return event;

    // Runs after the ramp, so it uses this frame's speed; an arrival replaces the ramp's event.
    Scroll(seconds * m_fCarV);
    if (m_nImageIndexScene < 0 || scene.x[size_t(m_nImageIndexScene)] >= StopAt * scene.width)
        return event;
    Enter(AniState::Finish, CloseUp);
    return Event::Arrived;
}

bool CarDrive::Ramp(float& value, float from, float to, float duration) const
{
    // Capped at 1, so a long frame can't overshoot: 1.5 s into SpeedUpTime gives a speed of 300, 3
    // s or more gives 500.
    value = std::lerp(from, to, std::min(m_tickAni / duration, 1.f));
    return m_tickAni >= duration;
}

CarDrive::Event CarDrive::StepState(bool isBack)
{
    switch (m_stateAni) {
    case AniState::ScaleTo:
        if (!Ramp(m_zoom, CloseUp, 1, ZoomOutTime))
            break;
        m_fCarV = 0;
        Enter(AniState::Start, 1);
        return Event::ZoomedOut;
    case AniState::Start:
        if (!Ramp(m_fCarV, 0, Cruise, StartTime))
            break;
        Drive();
        return Event::Cruising;
    case AniState::Acceleate:
        if (Ramp(m_fCarV, Cruise, TopSpeed, SpeedUpTime))
            Enter(AniState::AniAcceleate, 1);
        break;
    case AniState::AniAcceleate:
        if (!Ramp(m_fCarV, TopSpeed, isBack ? HurriedArrival : Cruise, SlowDownTime))
            break;
        Drive();
        return isBack ? Event::SlowedDownAtGoal : Event::Cruising;
    case AniState::AniScaleTo:
        if (Ramp(m_zoom, 1, CloseUp, ZoomInTime))
            Enter(AniState::Running, CloseUp);
        break;
    case AniState::Wait:
    case AniState::Running:
    case AniState::Finish: break;
    }
    return Event::None;
}

void CarDrive::Scroll(float distance)
{
    m_distance += distance * road.pace;
    for (Layer* layer : {&sky, &scene, &road}) {
        for (float& x : layer->x) {
            x -= distance * layer->pace;
            // A whole round of three widths keeps the spacing: -690 becomes 1359 in the scene.
            if (x <= -layer->width)
                x += Panels * layer->width;
        }
    }
}

} // namespace fernhill
