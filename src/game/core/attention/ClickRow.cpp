#include "game/core/attention/ClickRow.h"

#include "engine/base/time/FrameTime.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "engine/scene/World.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

void ClickRow::Update()
{
    constexpr double Pause = 0.6;   // seconds that end a row
    constexpr float SamePlace = 20; // pixels
    for (const Finger& finger : TouchRouter::Of(World::Current())->GetInput().Fingers()) {
        if (finger.phase != Finger::Phase::Began)
            continue;
        const double now = FrameTime();
        if (now > m_last + Pause || (finger.position - m_place).Length() > SamePlace)
            m_begin = now;
        m_last = now;
        m_place = finger.position;
    }
}

bool ClickRow::IsOlderThan(const UIWindow& opened)
{
    constexpr double Glance = 0.6; // seconds
    const double openedAt = FrameTime() - opened.ActiveDuration();
    return m_begin < openedAt && openedAt < m_last && m_last < openedAt + Glance;
}

} // namespace fernhill
