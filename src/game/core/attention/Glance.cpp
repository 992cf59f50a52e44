#include "game/core/attention/Glance.h"

#include "engine/base/time/FrameTime.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "engine/scene/World.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/attention/MapPopManager.h"

namespace fernhill {

void Glance::Begin(double needed)
{
    m_needed = std::max(m_needed, needed);
}

void Glance::Update()
{
    constexpr double InARow = 1.5;  // seconds
    constexpr double Pause = 0.5;   // seconds that end a row
    constexpr float SamePlace = 20; // pixels
    const Ref<TouchRouter> touches = TouchRouter::Of(World::Current());
    const double now = FrameTime(), before = std::exchange(m_frame, now); // a press has come in between
    bool presses = false;
    for (const Finger& finger : touches->GetInput().Fingers()) {
        if (finger.phase != Finger::Phase::Began)
            continue;
        presses = true;
        if (before > m_press + Pause || (finger.position - m_place).Length() > SamePlace)
            m_row = now;
        m_press = now;
        m_place = finger.position;
    }

    const bool isOnBoard = EventStateManager::Instance->HasEvent(EventStateManager::EventType::MergePlaying);
    if (std::exchange(m_isOnBoard, isOnBoard) != isOnBoard)
        Begin(isOnBoard ? Expected : Unexpected); // it covers the town at once, but slides away slowly
    const double needed = std::exchange(m_needed, 0);
    if (const double latest = std::max(needed, std::exchange(m_lastNeeded, needed)); latest > 0) {
        m_seenAt = now; // in the next frame again: it is drawn at the end of this one, however long that takes
        m_freeAt = std::max(m_freeAt, now + latest);
    }
    const bool isSeen = before >= (m_row < m_seenAt ? m_seenAt + InARow : m_freeAt);
    if (presses && !isSeen && !MapPopManager::Instance->IsSurprising()) {
        touches->Cancel();
        m_row = 0; // quick ones that follow aren't meant either
    }
}

} // namespace fernhill
