#pragma once

#include "engine/base/values/Math.h"
#include "framework/Engine.h"

namespace fernhill {

// How the map slides on after a swipe. The speed s(x) = k / (x + n) - m starts at the finger's and is 0 after t
// seconds.
class Glide {
public:
    static constexpr float DragRate = 300;

    void Start(Vec2 velocity);
    void Stop() { isAcceleration = false; }
    bool IsRunning() const { return isAcceleration; }
    float Duration() const { return t; }

    // The way of this frame, summed in steps of a millisecond so that it doesn't depend on the frame rate.
    Vec2 Advance(float seconds);

private:
    bool isAcceleration = false;
    Vec2 speedVec; // the direction
    float k = 0, n = 0, m = 0, t = 0, x = 0;
    float m_unusedTime = 0; // less than a step
};

} // namespace fernhill
