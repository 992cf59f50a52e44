#pragma once

#include "engine/base/Task.h"

namespace fernhill::engine {

// A script stepped once a frame that belongs to a component and ends with it:
//
//     Routine Blink(Ref<Image> image)
//     {
//         for (;;) {
//             image->SetEnabled(!image->Enabled());
//             co_await Seconds(0.5f);
//         }
//     }
//     ...
//     StartRoutine(Blink(image));    // in a component
//
// It runs to its first wait inside the start call, then one step a frame in the Routines stage.
// To be written by the base room:
//   class Routine (move-only coroutine), class RoutineHandle (Stop, IsRunning; a Ref-like value),
//   class RoutineRunner (what a component owns: Start(Routine), Stop(handle), StopAll(), Step())
//   waits: co_await NextStep(); EndOfFrame(); Seconds(s); RealSeconds(s); another RoutineHandle; a Task<T>
// Stopped from outside, from inside itself, or before it ever ran; an error ends that routine only.

} // namespace fernhill::engine
