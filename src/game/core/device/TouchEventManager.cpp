#include "game/core/device/TouchEventManager.h"

namespace fernhill {

TouchEventManager::TouchEventManager(Input& input) : m_input(input)
{
    m_events.push_back(input.OnFingerDown.Subscribe({this, &TouchEventManager::TouchBegin}));
    m_events.push_back(input.OnFingerTap.Subscribe({this, &TouchEventManager::TouchTap}));
    m_events.push_back(input.OnFingerUpdate.Subscribe({this, &TouchEventManager::TouchUpdate}));
    m_events.push_back(input.OnFingerUp.Subscribe({this, &TouchEventManager::TouchEnd}));
}

void TouchEventManager::TouchBegin(const Finger& finger)
{
    m_touchInfos[finger.index] = {finger.position};
    OnTouchBegin(finger);
}

void TouchEventManager::TouchUpdate(const Finger& finger)
{
    const auto touch = m_touchInfos.find(finger.index);
    if (touch == m_touchInfos.end())
        return;
    const Vec2 way = finger.position - touch->second.startPoint;
    touch->second.isMoving |= std::abs(way.x) > m_offset || std::abs(way.y) > m_offset;
    const bool isMoving = touch->second.isMoving;
    OnTouchStay(finger);
    if (isMoving)
        OnTouchMove(finger);
}

void TouchEventManager::TouchEnd(const Finger& finger)
{
    if (m_touchInfos.erase(finger.index))
        OnTouchEnd(finger);
}

void TouchEventManager::TouchTap(const Finger& finger)
{
    const auto touch = m_touchInfos.find(finger.index);
    if (touch != m_touchInfos.end() && !touch->second.isMoving)
        OnTouchTap(finger);
}

} // namespace fernhill
