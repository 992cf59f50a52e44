#pragma once

#include "game/city/map/camera/MapDrag.h"
#include "ui/effects/NumberEffect.h"

namespace fernhill {

// Second names for camera moves and counted numbers. A move without a duration completes inside the call.
struct GameExtensions {
    static void MoveTo(MapDrag& target, Vec2 position, float duration, Completion onComplete = {})
    {
        target.MoveTo(position, duration, std::move(onComplete));
    }

    // `zoom` is a camera size. Pinch and wheel are ignored until the end.
    static void ZoomTo(MapDrag& target, float zoom, float duration, Completion onComplete = {})
    {
        target.ZoomTo(zoom, duration, std::move(onComplete));
    }

    static void DONumber(Ref<Label> target, double number, double duration, Completion onComplete = {},
                         double oldValue = 0)
    {
        NumberEffect::DONumber(target, number, duration, std::move(onComplete), oldValue);
    }
};

} // namespace fernhill
