#pragma once

#include "ui/windows/Child.h"

namespace fernhill {

// The way of the hot-air balloon across the board's screen. The balloon itself is reached through BoardScreenHub.
class BalloonFlight {
public:
    explicit BalloonFlight(NamesChildren* bar)
        : m_start(bar, "BalloonStart"), m_end(bar, "BalloonEnd"), m_ground(bar, "BalloonGround")
    {
    }

    void StartDownBalloon();
    void SlowBalloon();
    void CrashBalloon(float delay); // to the ground; then its window opens
    void StopBalloon() { playingBalloon = needShowBalloonUI = false; }
    void PauseBalloon() { pauseBalloon = true; }
    void ContinueBalloon() { pauseBalloon = false; }

    void Update();

private:
    void Fly(Vec3 from, Vec3 to, float seconds);

    Child<Node> m_start, m_end, m_ground;
    Vec3 fromPos, toPos;
    float startTime = 0, duration = 0;
    bool playingBalloon = false, pauseBalloon = false, needShowBalloonUI = false;
};

} // namespace fernhill
