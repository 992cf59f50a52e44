#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/time/Frame.h"

namespace fernhill {

// Runs the completion from the frame's queue instead of at once. Stopping an animation runs its callbacks inside the
// call, and the board's rules must not be entered again while they are changing a cell.
inline Completion Queued(Completion completion)
{
    return [later = std::move(completion)]() mutable { Frame::Current().Queue(std::move(later)); };
}

} // namespace fernhill
