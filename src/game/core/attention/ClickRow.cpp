/*
 * Groups touches that follow each other closely in time and place into one row, and tells whether
 * something appeared in the middle of that row.
 */
#include "game/core/attention/ClickRow.h"

#include "engine/base/time/FrameTime.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "engine/scene/World.h"

namespace fernhill {

void ClickRow::Update()
{
    constexpr double Pause = 1;     // seconds that end a row
    constexpr float SamePlace = 20; // pixels
    for (const Finger& finger : TouchRouter::Of(World::Current())->GetInput().Fingers()) {
        if (finger.phase != Finger::Phase::Began)
            continue;
        const double now = FrameTime();
        // Both limits count from the previous click, not from the row's first, so steady tapping
        // can keep a row going indefinitely.
        if (now > m_last + Pause || (finger.position - m_place).Length() > SamePlace)
            m_begin = now;
        m_last = now;
        m_place = finger.position;
    }
}

bool ClickRow::IsOlderThan(double appearedAt)
{
    constexpr double Glance = 0.6; // seconds
    // Example: with clicks at 10.0 and 10.3, a thing that appeared at 10.1 gives true; a further
    // click at 10.8 is past 10.7 and gives false.
    return m_begin < appearedAt && appearedAt < m_last && m_last < appearedAt + Glance;
}

} // namespace fernhill
