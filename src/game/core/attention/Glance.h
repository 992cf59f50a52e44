#pragma once

#include "engine/base/values/Math.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// A press does only what the player could mean: buttons take none until he has had time to see them. That is a moment
// after his own click has opened a window, longer for what comes by itself, and longest where he clicks on quickly at
// one place.
class Glance final : public Single<Glance> {
public:
    static constexpr double Expected = 0.2, Unexpected = 0.5; // seconds

    void Update();                          // every frame
    void Begin(double needed = Unexpected); // something else is on the screen now

private:
    bool m_isOnBoard = false;
    double m_needed = 0, m_lastNeeded = 0; // seconds, for what has changed in this frame and in the last one
    double m_seenAt = 0, m_freeAt = 0;     // frame time: since when the player sees it, and when buttons take presses

    double m_frame = 0; // the last frame's time
    Vec2 m_place;       // of the last press, on the screen
    double m_press = 0; // its frame time
    double m_row = 0;   // that of the first of a row of quick ones at this place
};

} // namespace fernhill
