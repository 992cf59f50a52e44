#pragma once

#include "engine/base/time/Frame.h"

namespace fernhill::engine {

// The active frame's clocks, in seconds since the start.

// Stands still within a frame, and follows the time scale.
inline double FrameTime()
{
    return Frame::Current().Time().Time();
}

// Also advances within a frame.
inline double RealTime()
{
    return Frame::Current().Time().RealTime();
}

} // namespace fernhill::engine
