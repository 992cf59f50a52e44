#pragma once

#include "engine/base/time/DateTime.h"
#include "engine/base/values/Math.h"
#include "engine/base/values/Random.h"
#include "framework/Engine.h"

namespace fernhill {

struct GameMapUtils {
    static constexpr Vec3 ITEM_SCALE{100, 100, 1}; // of things that are made in tiles, on the map
    static constexpr int FIRST_FINGER_INDEX = 0, SECOND_FINGER_INDEX = 1, TWO_FINGER_COUNT = 2;

    static TimeSpan GetTodayLeftTime(); // until the last second of the player's day

    template <class List>
    static void Shuffle(List& list)
    {
        Random::Shared().Shuffle(list);
    }
};

} // namespace fernhill
