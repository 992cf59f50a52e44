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
    const bool isSeen = !m_hasChanged && FrameTime() >= m_seenAt + m_needed;
    m_needed = isSeen ? needed : std::max(m_needed, needed);
    m_hasChanged = true;
}

void Glance::Update()
{
    constexpr double InARow = 1.5;  // seconds
    constexpr double Pause = 0.6;   // seconds that end a row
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
    const bool hasChanged = std::exchange(m_hasChanged, false);
    if (std::exchange(m_wasChanged, hasChanged) || hasChanged) // it is drawn at the end of this frame, however long
        m_seenAt = now;
    const bool isSeen = before >= m_seenAt + (m_row < m_seenAt ? InARow : m_needed);
    if (presses && !isSeen && !MapPopManager::Instance->IsSurprising()) {
        touches->Cancel();
        m_row = 0; // quick ones that follow aren't meant either
    }
}

} // namespace fernhill
